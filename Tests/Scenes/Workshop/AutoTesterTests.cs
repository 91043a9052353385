/*
 * Lets the automatic tapper loose on a whole game, once for ten simulated minutes in which it must
 * find nothing, and once with an error planted in the log, which must switch it off. Both tests
 * start through Begin, which waits for the intro popup before the tapper is set going.
 */
using Quarrymoor.Engine;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Popups;
using Quarrymoor.Ui.Workshop;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Workshop;

public sealed class AutoTesterTests
{
    private static AutoTesterBehaviour Begin(Playing play)
    {
        play.Run.RunUntil(play.Has<IntroPopupBehaviour>, 60);
        var tester = AutoTesterBehaviour.Of(play.Host);
        tester.Begin();
        return tester;
    }

    /// <summary>Somebody new taps wherever the dice say.</summary>
    [Fact]
    public void TenMinutesOfTapsFindNothing()
    {
        using var play = new Playing();
        var tester = Begin(play);
        play.Run.Run(600);
        Assert.True(tester.AutoClickEnabled);
        // A tapper that did nothing would stay enabled too, so energy must have been spent.
        Assert.True(play.Presentation.GameModelContext.MaterialsModelReadOnly.Get_DEBUG_EnergyCosts().Count > 0, "Nobody has played.");
    }

    /// <summary>Also when it is logged on another thread.</summary>
    [Fact]
    public void AFaultIsFoundAndTheWayThereIsTold()
    {
        using var play = new Playing(expectsErrors: true);
        var lines = new List<string>();
        play.Host.Log.Written += entry =>
        {
            // The planted error is logged from a thread of its own, while the test reads the list.
            lock (lines)
                lines.Add(entry.Text);
        };
        var tester = Begin(play);
        string latest = "";
        play.Presentation.EventAggregator.Register<OnPopupOpenedEvent>(e =>
        {
            // Only the first popup after the intro counts, so the error is planted once.
            if (latest.Length > 0 || e.Popup is IntroPopupBehaviour)
                return;
            latest = e.Popup.GetType().Name;
            new Thread(() => play.Host.Log.Error("planted")).Start();
        });
        play.Run.RunUntil(() => !tester.AutoClickEnabled, 1800);
        Assert.Same(play.Run.Devices, play.Host.Get<Engine.Input.InputState>().Pointer);
        string told;
        lock (lines)
            told = Assert.Single(lines, static l => l.Contains("Latest popups:"));
        // the latest first
        Assert.InRange(
            told.IndexOf(latest, StringComparison.Ordinal),
            0,
            told.LastIndexOf("IntroPopupBehaviour", StringComparison.Ordinal)
        );
    }
}
