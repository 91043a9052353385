/*
 * Follows tracked events from Send to the requests at a ScriptedBackend, and checks that event
 * records lose nothing on their way into JSON. The events are sent while the Office has no
 * endpoints yet, so they have to wait; GetEndpoints, Login and Finish then let them go in their
 * order. The fps event comes from a scene that was loaded, ran for some frames and was unloaded.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Tracking;
using Quarrymoor.Engine;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Client;

public sealed class TrackingTests
{
    private sealed record Nameless : DwhEventBase;

    /// <summary>From before the address was known, in their order; one that fails is lost and said so.</summary>
    [Fact]
    public void EventsArriveOneAfterTheOther()
    {
        using var backend = new ScriptedBackend();
        // out_of_energy gets no answer here, which is why it ends in the 404 expected below.
        foreach (string name in new[] { "load_time", "fps" })
            backend.Answer($"event/{name}", null);
        using var office = new Office(backend.Url);
        var lines = new Lines();
        Model.Framework.Log.Use(lines);
        var events = office.Main.EventTracking;
        office.Do(() =>
        {
            events.SendLoadTimeEvent(LoadAction.Preloader, LoadStep.ApplicationInitFinished);
            events.Send(new OutOfEnergy(new LocationId("yard")));
            events.Send(new Nameless());
            office.Host.Get<ApplicationHolder>().Application = office;
            office.Host.Create("Frames").Add<FpsLoggerBehaviour>();
            office.Host.Get<SceneList>().Register("CampScene", _ => { });
            office.Host.Get<SceneList>().Load("CampScene");
            return Task.CompletedTask;
        });
        office.Until(() => office.Host.Get<SceneList>().IsLoaded("CampScene"));
        // Counts the host's own frames from the moment the scene is there; steps of 1/60 second
        // give the Fps of 60 expected below.
        for (int frame = 0, before = office.Host.Clock.Frame; frame < 30; frame = office.Host.Clock.Frame - before)
            office.Host.RunFrame(1 / 60.0);
        office.Host.Get<SceneList>().Unload("CampScene");
        office.Until(() => !office.Host.Get<SceneList>().IsLoaded("CampScene"));
        Assert.Empty(backend.Asked);
        office.Do(async () =>
        {
            await office.Main.GetEndpoints();
            await office.Main.Login();
            await office.Main.Finish();
        });
        // fps is the last in the queue, so once it has arrived the others have been tried.
        office.Until(() => backend.BodiesOf("event/fps").Any());

        var sent = backend.Asked.Where(a => a.Path.StartsWith("event/")).ToList();
        Assert.Equal(["event/load_time", "event/load_time", "event/out_of_energy", "event/fps"], sent.Take(4).Select(s => s.Path));
        // The test sent just ApplicationInitFinished. The started step, with order 0 and time 0,
        // is put before it, hence two load_time requests.
        Assert.Contains("\"StepName\":\"ApplicationInitStarted\",\"StepOrder\":0,\"IsFinal\":false,\"Time\":0,", sent[0].Body);
        Assert.Equal("{\"LocationId\":\"yard\"}", sent[2].Body);
        Assert.Equal("{\"Scene\":\"camp\",\"Fps\":60}", sent[3].Body);
        Assert.Contains(lines.All, w => w.EndsWith("will not be send!"));
        Assert.Contains(lines.All, w => w.StartsWith("DWH SendEvent failed! eventName=out_of_energy ex=404"));
    }

    [Fact]
    public void WhatRecordsHoldTravels()
    {
        // The type stands in both tuples so that a failure names the record. A property that
        // Json.Options leaves out makes the second count smaller.
        foreach (var record in typeof(DwhEventBase).Assembly.GetClassesAssignableTo(typeof(DwhEventBase)))
            Assert.Equal((record, record.GetProperties().Length), (record, Json.Options.GetTypeInfo(record).Properties.Count));
    }
}
