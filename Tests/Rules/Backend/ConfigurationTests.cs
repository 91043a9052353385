/*
 * Checks three separate things about how the game starts: what is read from a config.xml, which
 * product the build's configuration names, and in which order the state machine calls its
 * callbacks. The tests share nothing.
 */
using Quarrymoor.Client.Configuration;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Xunit;

namespace Quarrymoor.Rules.Backend;

public sealed class ConfigurationTests
{
    /// <summary>
    /// A missing file and one that breaks off give the same answer, nulls throughout, and no
    /// exception. An empty element counts as given: it yields an empty text, not null.
    /// </summary>
    [Theory]
    [InlineData(null, null, null)]
    [InlineData("<config><apiUrl>http://127.0.0.1:5080</apiUrl></config>", "http://127.0.0.1:5080", null)]
    [InlineData("<config><deviceId>desk</deviceId><apiUrl/></config>", "", "desk")]
    [InlineData("<config><apiUrl>half", null, null)]
    public void AFilePointsTheGameElsewhere(string? text, string? apiUrl, string? deviceId)
    {
        var folder = Directory.CreateTempSubdirectory("config-");
        if (text != null)
            File.WriteAllText(Path.Combine(folder.FullName, "config.xml"), text);
        Assert.Equal(new(apiUrl, deviceId), TestConfiguration.Read(folder.FullName));
        folder.Delete(recursive: true);
    }

    [Fact]
    public void TheBuildKnowsItsEnvironment()
    {
        using var run = new HeadlessHost();
        Assert.Equal("Quarrymoor", run.Host.Get<AppConfig>().GetCurrentEnv().ProductName);
    }

    [Fact]
    public void StatesAreLeftBeforeTheNextIsEntered()
    {
        var (machine, told) = (new StateMachineSimple(), new List<string>());
        void First() => told.Add("first");
        void Second()
        {
            // Switches on while it is itself still being entered, so "leave second" must come
            // after this line and before "third".
            told.Add("second");
            machine.SwitchToState(Third);
        }
        void Third() => told.Add("third");
        machine.MapState(First, d => told.Add($"{d}"), () => told.Add("leave first"));
        machine.MapState(Second, null, () => told.Add("leave second"));
        machine.MapState(Third);
        machine.OnStateChanged += id => told.Add($"{id}");
        // No state has been entered yet, so this update tells nothing.
        machine.Update(1);
        machine.SwitchToState(First);
        machine.Update(.5f);
        // Switching to the current state leaves and enters it again, which is why "leave first 0
        // first" stands in the middle. The ids 0, 1 and 2 follow the order of the MapState calls,
        // and each is announced before its state is entered.
        machine.SwitchToState(First);
        machine.SwitchToState(Second);
        Assert.Equal("0 first 0.5 leave first 0 first leave first 1 second leave second 2 third", string.Join(' ', told));
        // A method that was not mapped is refused, and the machine stays in the third state, whose
        // id is 2.
        Assert.Throws<KeyNotFoundException>(() => machine.SwitchToState(() => { }));
        Assert.Equal(2, machine.GetStateId(machine.GetCurrentState()));
    }
}
