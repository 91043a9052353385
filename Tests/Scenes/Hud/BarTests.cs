using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Map;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Messages;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Hud;

public sealed class BarTests
{
    /// <summary>
    /// A thumb finds each button at the same place on every screen. The one that leads to where the player is has given its place to the
    /// way back, and letters that nobody has read are there everywhere.
    /// </summary>
    [Theory, InlineData(1280, 720), InlineData(720, 1280)]
    public void EachButtonKeepsItsPlace(int width, int height)
    {
        using var game = new Playing(folder: LongWayDemonstration.Begin(ScreensDemonstration.ComeFar), content: ContentSources.Built);
        game.Host.Get<Application>().Resize(new(width, height), false);
        game.Enter();
        ScreensDemonstration.SeeAllNews(game);
        var places = new Dictionary<string, Vector2>();
        foreach (
            var (screen, go) in new (string, Action)[]
            {
                ("", static () => { }),
                ("GUI306", game.Presentation.LoadMap),
                ("GUI307", game.Presentation.LoadCamp),
            }
        )
        {
            go();
            game.Run.Run(.2);
            game.Run.RunUntil(() => !game.Has<LoadingPopupBehaviour>(), 30);
            ScreensDemonstration.SeeAllNews(game);
            var bar = Assert.Single(game.Host.Root.AllBelow<HUDBehaviour>());
            var buttons = new[] { bar.BagButton, bar.MapButton, bar.CampButton, bar.ShopButton, bar.ProfileButton, bar.LastLocationButton };
            foreach (var button in buttons.OfType<Button>())
            {
                string name = button.Object.GetBelow<Label>()!.Text;
                if (button == bar.LastLocationButton)
                    name = LocalizationProvider.Translate(screen);
                if (!places.TryAdd(name, button.Rect.Center))
                    Assert.Equal(places[name], button.Rect.Center);
            }
            int letters = game.Presentation.GameModelContext.MessageBoardModelReadOnly.CountUnreadMessages;
            Assert.Equal(letters > 0, bar.Object.GetBelow<MessageBoardButtonBehaviour>() != null);
        }
        Assert.Equal(5, places.Count);
    }

    /// <summary>
    /// The curtain lifts when it likes, and the way back lies where the way here lay: whoever taps on there still wants to come here.
    /// </summary>
    [Fact]
    public void WhoeverTapsOnDoesNotGoBack()
    {
        using var game = new Playing(folder: LongWayDemonstration.Begin(ScreensDemonstration.ComeFar), content: ContentSources.Built);
        game.Enter();
        ScreensDemonstration.SeeAllNews(game);
        var map = Assert.Single(game.Host.Root.AllBelow<HUDBehaviour>()).MapButton!.Rect.Center;
        foreach (var screen in new[] { ScreenEnum.Map, ScreenEnum.InGame })
        {
            game.Run.Tap(map);
            game.Run.RunUntil(game.Has<LoadingPopupBehaviour>, 5);
            game.Run.RunUntil(() => !game.Has<LoadingPopupBehaviour>(), 30);
            game.Run.Run(.5);
            game.Run.Tap(map);
            game.Run.Run(1);
            Assert.Equal((screen, false), (game.Presentation.ScreenManager.ActiveScreen, game.Has<LoadingPopupBehaviour>()));
            ScreensDemonstration.SeeAllNews(game);
        }
    }
}
