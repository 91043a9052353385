using Quarrymoor.Client.Tracking;
using Quarrymoor.Engine;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Client;

public sealed class ErrorTests
{
    [Theory]
    [InlineData(2, "0123456789", "GUI026 [GUI004]")]
    [InlineData(3, "", "GUI026 [GUI004]")]
    [InlineData(4, "", "GUI027 [GUI003]")]
    [InlineData(5, "", "GUI028 [GUI004]")]
    [InlineData(11, "", "GUI031 [GUI004]")]
    [InlineData(12, "", "GUI032 [GUI004]")]
    [InlineData(3001, "", "GUI029 [GUI004]")]
    [InlineData(3002, "", "GUI030 [GUI004]")]
    [InlineData(7, "0123456789", "Sorry. (01234567) [GUI004]")]
    [InlineData(0, "abc", "Sorry. (abc) [GUI004]")]
    [InlineData(0, null, "Sorry. () [GUI004]")]
    public void EveryFailureHasItsMessage(long code, string? request, string shown)
    {
        using var office = new Office("");
        var opened = new List<string>();
        office.Host.Get<Application>().AddressOpened += opened.Add;
        office.Secrets.Set("RememberMeToken", "token");
        office.Main.ThornBackend.HandleResponseData(new() { RequestId = request, Error = new("Sorry.", "why", code, null, 0) });
        Assert.Equal(shown, Assert.Single(office.Shown));
        Assert.Equal(code != 2, office.Secrets.Has("RememberMeToken"));
        office.Button!();
        Assert.Equal(code == 4 ? (0, "store://details?id=quarrymoor") : (1, ""), (office.Restarts, string.Concat(opened)));
    }
}

public sealed class TrackingTests
{
    private sealed record Nameless : DwhEventBase;

    /// <summary>From before the address was known, in their order; one that fails is lost and said so.</summary>
    [Fact]
    public void EventsArriveOneAfterTheOther()
    {
        using var backend = new ScriptedBackend();
        foreach (string name in new[] { "load_time", "fps" }) backend.Answer($"event/{name}", null);
        using var office = new Office(backend.Url);
        var warnings = new List<string>();
        office.Host.Log.Written += e => { if (e.Kind == LogKind.Warning) warnings.Add(e.Text); };
        Quarrymoor.Model.Framework.Log.Use(new Lines(warnings));
        var events = office.Main.EventTracking;
        office.Do(() =>
        {
            events.SendLoadTimeEvent(LoadAction.Preloader, LoadStep.ApplicationInitFinished);
            events.Send(new OutOfEnergy(new LocationId("yard")));
            events.Send(new Nameless());
            office.Host.Get<SceneList>().Register("CampScene", _ => { });
            office.Host.Get<SceneList>().Load("CampScene");
            return Task.CompletedTask;
        });
        office.Until(() => office.Host.Get<SceneList>().IsLoaded("CampScene"));
        office.Host.Get<SceneList>().Unload("CampScene");
        office.Until(() => !office.Host.Get<SceneList>().IsLoaded("CampScene"));
        Assert.Empty(backend.Asked);
        office.Do(async () => { await office.Main.GetEndpoints(); await office.Main.Login(); await office.Main.Finish(); });
        office.Until(() => backend.BodiesOf("event/fps").Any());

        var sent = backend.Asked.Where(a => a.Path.StartsWith("event/")).ToList();
        Assert.Equal(["event/load_time", "event/load_time", "event/out_of_energy", "event/fps"], sent.Take(4).Select(s => s.Path));
        Assert.Contains("\"StepName\":\"ApplicationInitStarted\",\"StepOrder\":0,\"IsFinal\":false,\"Time\":0,", sent[0].Body);
        Assert.Equal("{\"LocationId\":\"yard\"}", sent[2].Body);
        Assert.Equal("{\"Scene\":\"camp\",\"Fps\":60}", sent[3].Body);
        Assert.Contains(warnings, w => w.EndsWith("will not be send!"));
        Assert.Contains(warnings, w => w.StartsWith("DWH SendEvent failed! eventName=out_of_energy ex=404"));
    }

    private sealed class Lines(List<string> warnings) : Quarrymoor.Model.Framework.ILogSink
    {
        public void Write(Quarrymoor.Model.Framework.LogType type, string text) { if (type == Quarrymoor.Model.Framework.LogType.Warning) warnings.Add(text); }
    }
}
