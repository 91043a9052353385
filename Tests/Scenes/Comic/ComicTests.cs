/*
 * Plays the opening story in a whole game and checks how it ends: by reading on, by impatient
 * taps, or by the testers' skip. Each test enters a fresh game and opens the story with a
 * callback, which is the sign that it has been told.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Comic;
using Xunit;

namespace Quarrymoor.Scenes.Comic;

public sealed class ComicTests
{
    /// <summary>Also the second time: whoever listened the first time must not hear it again.</summary>
    [Fact]
    public void TheStoryGoesThroughAllItsPicturesEachTime()
    {
        using var game = new Playing();
        game.Enter();
        int told = 0;
        for (int showing = 1; showing <= 2; showing++)
        {
            game.Presentation.PopupManager.Open(new OpeningStory(() => told++));
            for (int captions = 0; captions < 6; captions++)
            {
                // The first caption is given 11 seconds and the other five 8 each, 51 in all for
                // one showing.
                game.Run.Run(captions == 0 ? 11 : 8);
                // The callback must not come before the last caption is tapped away: during the
                // second showing the count is still 1.
                Assert.Equal(showing - 1, told);
                game.Run.Tap(LocalizationProvider.Translate("SPEECH_NEXT"));
            }
            game.Run.RunUntil(() => !game.Has<ComicsPopupBehaviour>());
            Assert.Equal(showing, told);
        }
    }

    /// <summary>One tap brings the caption, the next one leads on.</summary>
    [Fact]
    public void NobodyHasToWaitForAPicture()
    {
        using var game = new Playing();
        game.Enter();
        bool isOver = false;
        game.Presentation.PopupManager.Open(new OpeningStory(() => isOver = true));
        // 24 taps, one a second, have to be enough, less than half of the 51 seconds that the
        // patient reader above is given.
        for (int seconds = 0; seconds < 24; seconds++)
        {
            game.Run.Run(1);
            game.Run.Tap(new Vector2(300, 200));
        }
        Assert.True(isOver);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void OnlyTestersSkipIt(bool isTester)
    {
        using var game = new Playing();
        game.Enter();
        game.Presentation.GameModelContext.IsDeveloperMode = isTester;
        bool isOver = false;
        game.Presentation.PopupManager.Open(new OpeningStory(() => isOver = true));
        game.Run.Run(9);
        string skip = LocalizationProvider.Translate("COMIC_SKIP");
        // Compared with the flag itself, so one line demands the label for testers and forbids it
        // for the others.
        Assert.Equal(isTester, game.Host.Root.AllBelow<Label>().Exists(l => l.Text == skip));
        if (!isTester)
            return;
        game.Run.Tap(skip);
        // The callback has to come with the tap, before any more time runs; the popup itself may
        // take longer to go.
        Assert.True(isOver);
        game.Run.Run(10); // nothing of it goes on unseen
        Assert.False(game.Has<ComicsPopupBehaviour>());
    }
}
