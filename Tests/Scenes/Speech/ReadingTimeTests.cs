/*
 * Plays the game up to the first talk, turns two pages and closes the third, then reads the
 * backend's event file to see which pages were timed. Events reach the file some time after the
 * tap, so the test runs the game until page 1 is found there before it compares anything.
 */
using System.Text.RegularExpressions;
using Quarrymoor.Engine;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Speech;

public sealed class ReadingTimeTests
{
    /// <summary>The backend keeps how long each page stood that was turned; one that was closed is not counted.</summary>
    [Fact]
    public void EachPageIsTimedOnce()
    {
        using var play = new Playing();
        play.Run.RunUntil(play.Has<IntroPopupBehaviour>, 60);
        play.Run.Run(.5);
        play.AgreeAndSkipTheStory();
        play.Run.RunUntil(play.Has<SpeechPopupBehaviour>, 60);
        play.Run.Run(4);
        play.Run.Tap("icons/next");
        play.Run.Run(2);
        play.Run.Tap("icons/next");
        play.Run.Run(2);
        play.Presentation.PopupManager.Close<SpeechPopupBehaviour>();
        string notes = Path.Combine(play.Host.Get<Application>().DataFolder.Path, "backend", "notes", "events.jsonl");
        string Read() => string.Join('\n', File.ReadLines(notes).Where(static l => l.Contains("reading_time")));
        play.Run.RunUntil(() => Read().Contains("\"TextId\":\"1\""));
        // One more second gives a wrongly counted third page the time to turn up as well.
        play.Run.Run(1);
        var pages = Regex.Matches(Read(), "\"TextId\":\"(.)\".*?\"EstimatedTime\":(\\d+),\"RealTime\":(\\d+)");
        Assert.Equal(["0", "1"], pages.Select(static p => p.Groups[1].Value));
        // 51 letters, 20 ms each
        Assert.Equal("1020", pages[0].Groups[2].Value);
        // The page stood for the 4 seconds run above; the rest of the range leaves room for
        // opening and tapping.
        Assert.InRange(int.Parse(pages[0].Groups[3].Value), 3900, 4500);
    }
}
