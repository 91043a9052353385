/*
 * Shows the map just after a new island was reached, as a series of named shots. Walk visits the
 * moor, opens the map and catches the island's rise in short steps, then taps its name, turns the
 * window and back, and moves the camera to the closed act. The tall variant repeats this in an
 * upright window with German texts.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Map;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Scenes.Map;

/// <summary>Somebody has walked through a gate and opens the map: the new island rises and tells about itself.</summary>
public class MapPlayDemonstration : Demonstration
{
    protected virtual string Language => "EN";

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run);
        game.Enter();
        game.Presentation.SettingsManager.SetLanguage(Language, save: false);
        game.Presentation.VisitLocation(new(TestContent.Moor));
        // The map is opened only when the moor is ready and no popup is left over it.
        Run.RunUntil(
            () =>
                game.Presentation.LocationInitializerManagerBehaviour is { } view
                && view.IsLocationInitialized()
                && view.GetLocationId().Id == TestContent.Moor
                && !game.Presentation.PopupManager.IsAnyVisibleInstance(),
            30
        );
        game.Presentation.LoadMap();
        Run.RunUntil(() => game.Presentation.MapManager.ActiveBehaviour != null && !game.Has<LoadingPopupBehaviour>(), 30);
        Run.Run(.2);
        yield return "just opened";
        // These are steps, not moments: with the .2 before, the shots lie at 1.4, 2.1, 2.45 and
        // 2.8 after the map has opened.
        foreach (double at in new[] { 1.2, .7, .35, .35 })
        {
            Run.Run(at);
            yield return new Shot($"it rises {at}").Differs();
        }
        Run.Run(2);
        yield return new Shot("names").Differs();
        Run.Tap(LocalizationProvider.Translate("LOCATION_HEATHERSTEPS"));
        Run.Run(1.6);
        yield return "about an island";
        // Width and height are swapped while the sheet is open, so 720 by 1280 becomes 1280 by
        // 720.
        Run.Host.Get<Application>().Resize(new(Size.Y, Size.X), false);
        Run.Run(1.6);
        yield return "the window was turned";
        Run.Host.Get<Application>().Resize(Size, false);
        Run.Run(1.6);
        yield return "and back";
        game.Presentation.PopupManager.CloseAll();
        Run.Run(.5);
        game.Presentation.MapManager.ActiveBehaviour!.MapCamera.SetCameraPositionX(15);
        Run.Run(.5);
        yield return new Shot("the closed act").Differs();
    }
}

public sealed class TallMapPlayDemonstration : MapPlayDemonstration
{
    public override Vector2 Size => new(720, 1280);
    protected override string Language => "DE";
}
