/*
 * Opens a heavy chest beside the player, lets something cut in, and counts the artifact parts the
 * model then holds. The current session is kept in one field, and the helpers read through it, so
 * they follow when a test swaps in a reopened session. Each test ends by disposing whichever
 * session is current then. The part has to be there once after a restart, too.
 */
using System.Numerics;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Messages;
using Quarrymoor.Ui.Museum;
using Quarrymoor.World.Location;
using Xunit;

namespace Quarrymoor.Scenes.Camp;

/// <summary>A part of an artifact in a heavy chest right beside the player: it is taken when its popup comes.</summary>
public sealed class HeavyPartTests
{
    /// <summary>
    /// Built at the first use and shared by the cases. The first replacement puts an H on the map,
    /// the second says what H is; both go by exact text, and a pattern that is not found would
    /// leave the yard silently without its chest.
    /// </summary>
    private static readonly Lazy<string> Content = new(static () =>
        RichYard.Build("60 energy", change: static yard =>
            yard.Replace("~~--A.", "~~--AH")
                .Replace("  $: {", "  H: { tile: PremiumChest, name: heavy, asset: Tile/premiumchest, loot: 1 level lens }\n  $: {")
        )
    );

    /// <summary>
    /// Empty until a test has set it, so the properties below must not be read earlier.
    /// </summary>
    private Playing _play = null!;

    private LocationInitializerManagerBehaviour View => _play.Presentation.LocationInitializerManagerBehaviour!;
    /// <summary>
    /// Amounts are added up, so the same part given twice counts as 2.
    /// </summary>
    private int Parts => _play.Presentation.GameModelContext.ArtifactsModelReadOnly.GetParts().Sum(static p => p.Amount);
    private bool IsShown => _play.Has<ArtifactPartPopupBehaviour>();

    /// <summary>
    /// The chest is found by the name given in the content; the point lies .3 above its tile.
    /// </summary>
    private void TapChest()
    {
        var point = View.Camera.ToScreen(View.Model!.GetPositionWorld(new TileId("heavy")) + new Vector3(0, .3f, 0));
        _play.Run.Tap(new Vector2(point.X, point.Y));
    }

    /// <summary>
    /// The field changes hands before the old session is disposed and the new one entered. If
    /// entering fails, the finally block of the test still disposes the right one.
    /// </summary>
    private void GoOnAfterAKill()
    {
        var old = _play;
        _play = old.ReopenAfterAKill();
        old.Dispose();
        _play.Enter();
    }

    /// <summary>Whatever cuts in, the part is there once, and the view and the interface come back.</summary>
    [Theory, InlineData("take"), InlineData("escape"), InlineData("killed"), InlineData("camp")]
    public void ThePartIsGivenOnce(string end)
    {
        _play = new Playing(content: Content.Value);
        try
        {
            _play.Enter();
            // Kept from before the tap, since the view must look the same way again at the end,
            // even in a new session.
            float heading = View.LocationCamera.Heading;
            TapChest();
            _play.Run.RunUntil(() => IsShown);
            // Only this case lets the popup finish coming; the others cut in as soon as it is
            // there, or half a second later.
            if (end == "take")
                _play.Run.Run(2);
            switch (end)
            {
                case "take":
                    _play.Run.Shown("1 of 5 parts");
                    _play.Run.Tap("Take it");
                    break;
                case "escape":
                    _play.Run.Press(Engine.Input.Key.Escape);
                    break;
                case "camp":
                    _play.Presentation.LoadCamp();
                    break;
                default:
                    _play.Run.Run(.5);
                    GoOnAfterAKill();
                    break;
            }
            _play.Run.Run(6);
            Assert.Equal((1, false, true), (Parts, IsShown, _play.Presentation.IngameManager.IsUIVisible()));
            // In the camp the location has been left, and there is no view to compare.
            if (end != "camp")
                Assert.Equal(heading, View.LocationCamera.Heading);
            // A second start must neither show the popup nor add to the count of 1.
            _play = _play.Reopen();
            _play.Enter();
            _play.Run.Run(2);
            Assert.Equal((1, false), (Parts, IsShown));
        }
        finally
        {
            _play.Dispose();
        }
    }

    /// <summary>Something else stood on the screen when the chest opened, and then the game was killed.</summary>
    [Fact]
    public void APartThatNobodyHasSeenYetIsGivenLater()
    {
        _play = new Playing(content: Content.Value);
        try
        {
            _play.Enter();
            // The message has to be on the screen before the others who listen for the chest
            // react, hence the order of -1.
            _play.Presentation.EventAggregator.RegisterOnce<LocationModel.PremiumChestOpenedEvent>(
                _ => _play.Presentation.PopupManager.Open(new Message("GUI094", "GUI015")),
                customOrder: -1
            );
            TapChest();
            _play.Run.Run(2);
            Assert.Equal((0, false), (Parts, IsShown));
            // The chest stays listed as opened but unclaimed, and the next start has to find it
            // there.
            Assert.Single(View.Model!.GetOpenedAndUnclaimedPremiumChests());
            GoOnAfterAKill();
            _play.Run.Run(1);
            // The part already counts while its popup is still open: it is given with the popup's
            // coming, not with its closing.
            Assert.Equal((1, true), (Parts, IsShown));
        }
        finally
        {
            _play.Dispose();
        }
    }
}
