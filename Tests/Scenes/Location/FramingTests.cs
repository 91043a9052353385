/*
 * Checks what the camera shows of a place: on arrival, while it is sent to look at something else,
 * and after zooming in and out. World points are turned into window points with ToScreen and
 * compared with the window, with the interface above them, or with where they were before. The
 * first test goes through the shipped places with one player and gathers what it cannot see; the
 * other two stay in one place and measure before and after a movement.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Pet;
using Quarrymoor.Model.Shop;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Daily;
using Quarrymoor.Scenes.Endurance;
using Quarrymoor.Scenes.Start;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Rig;
using Quarrymoor.World.Location.Tiles;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>
/// Each test sets the size of the window before it measures, because window points mean nothing
/// without it. The two theories take it lying and upright, the last test only upright.
/// </summary>
public sealed class FramingTests
{
    /// <summary>
    /// In each place that is shipped, for somebody who has all buttons already: whoever comes in sees all that can be tapped, what light
    /// goes to, and the ground up to its edges, beside the interface.
    /// </summary>
    [Theory, InlineData(1280, 720), InlineData(720, 1280)]
    public void NothingLiesUnderTheInterfaceAtFirst(int width, int height)
    {
        using var player = new EndlessPlayer(0);
        player.Begin();
        player.Play.Host.Get<Application>().Resize(new(width, height), false);
        // The pet and the special offer have to be there before the first place is looked at, so
        // that the interface is as full as it gets here. The offer does not come at once, hence
        // the wait for it below.
        BoardDemonstration.Push(
            player.Play.Presentation.GameModelContext,
            "Pet:Activate",
            new PetActivateData(
                new()
                {
                    Level = 1,
                    PetName = "Bo",
                    ActivePetSkinDefinitionId = new(1),
                    Skins = [new(new(1))],
                }
            )
        );
        var model = player.Play.Presentation.GameModelContext;
        model.Process(new SpecialOfferGenerateForOutOfEnergyInput(), GameModelContext.CommandProcessorType.Server);
        player.Play.Run.RunUntil(() => model.ShopModelReadOnly.GetSpecialOffers().Offers.Count > 0);
        // Gathers findings across the places instead of stopping at the first, so one failing run
        // names them together.
        var hidden = new List<string>();
        foreach (string place in GamePlace.All)
        {
            player.GoTo(place);
            player.Play.Run.Run(8);
            var view = player.Play.Presentation.LocationInitializerManagerBehaviour!;
            var (window, input) = (player.Play.Host.Get<Application>().Size, player.Play.Host.Get<InterfaceInput>());
            // Notes a point that cannot be seen. One outside the window is noted as such and not
            // asked about further: in a window 1280 wide, x = 1300 is out. Otherwise only the
            // topmost hit of the interface counts, and only if its path contains "Screens";
            // something else lying above the point is let pass.
            void Look(string what, Vector3 at)
            {
                var seen = view.Camera.ToScreen(at);
                if (seen.X < 0 || seen.Y < 0 || seen.X > window.X || seen.Y > window.Y)
                    hidden.Add($"{place}: {what} is out of the window");
                else if (input.HitsAt(new(seen.X, seen.Y)) is [var above, ..] && above.Path.Contains("Screens"))
                    hidden.Add($"{place}: {what} lies under {above.Path}");
            }
            // Tiles without a record or without an object in the scene are passed over. Lasers are
            // looked at even when they do not react to taps.
            foreach (var tile in view.Model!.LocationDefinitions!.GetLocationTileDefinitions())
                if (
                    view.Model.GetTileSessionData(tile.Id)?.ReferenceToTile is LocationTileBaseBehaviour thing
                    && (thing is LocationTileLaserBehaviour || thing.IsReactingToPlayerInput())
                )
                    Look($"{tile.Id}", thing.Transform.Position + new Vector3(0, .4f, 0));
            // Takes the two corners of a cell on its lower z side: a middle at x = 3, z = 4 gives
            // (2.5, 3.5) and (3.5, 3.5).
            foreach (var cell in view.AssetsHolder.Get<ICommonGround>()!.Middles)
            foreach (float side in new[] { -.5f, .5f })
                Look($"the ground at {Space.Cell(cell)}", cell + new Vector3(side, 0, -.5f));
        }
        Assert.True(hidden.Count == 0, string.Join('\n', hidden));
    }

    /// <summary>The way out is shown at the other end of the place: meanwhile nobody loses sight of their own feet.</summary>
    [Theory, InlineData(1280, 720), InlineData(720, 1280)]
    public void WhoIsShownSomethingStaysInThePicture(int width, int height)
    {
        using var play = new Playing(content: GamePlace.Folder("dimstair"));
        play.Run.RunUntil(play.Has<IntroPopupBehaviour>, 60);
        play.Run.Run(.5);
        play.AgreeAndSkipTheStory();
        play.Run.RunUntil(() => play.Stands, 60);
        play.Host.Get<Application>().Resize(new(width, height), false);
        play.Run.Run(6);
        var view = play.Presentation.LocationInitializerManagerBehaviour!;
        // Taken after six seconds, so that the movement of arriving is not mistaken for the one
        // asked for below.
        var rest = view.Camera.Transform.Position;
        play.Presentation.EventAggregator.Trigger(
            new LocationCameraFocusController.OnLocationCameraFocusEvent
            {
                FocusTargetPosition = view.Model!.GetPositionWorld(new("gate")),
                Time = .5f,
            }
        );
        play.Run.Run(1);
        // Without this a camera that ignored the event would pass, as the player was in the
        // picture before.
        Assert.NotEqual(rest, view.Camera.Transform.Position);
        // Half a cell off the player's position in z are the feet. They must keep 20 pixels from
        // the zero edge of the window.
        Assert.InRange(view.Camera.ToScreen(view.Player!.Transform.Position - new Vector3(0, 0, .5f)).Y, 20, height);
    }

    /// <summary>
    /// Small cells come nearer under the finger, and the wheel turned back shows the whole place as it was: nobody has to look for it.
    /// </summary>
    [Fact]
    public void WhoComesNearerFindsTheWayBack()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Test"), TestContent.Yard);
        run.Host.Get<Application>().Resize(new(720, 1280), false);
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        play.HearOut(run);
        run.Run(1);
        // The wheel is turned for a single step and then set back, or each further step would
        // count as another turn. The .6 seconds let the zoom play out before anything is measured.
        void Turn(float wheel)
        {
            run.Devices.Wheel = wheel;
            run.Step();
            run.Devices.Wheel = 0;
            run.Run(.6);
        }
        var (lever, first) = (play.OnScreen("lever"), play.OnScreen("sign"));
        run.Devices.Position = lever;
        Turn(1);
        Turn(1);
        // The distance between two things tells the zoom, and the lever under the pointer tells
        // that it went towards the pointer: it may drift by 20 pixels at most.
        Assert.True(Vector2.Distance(play.OnScreen("lever"), play.OnScreen("sign")) > 1.2f * Vector2.Distance(lever, first));
        Assert.InRange(Vector2.Distance(play.OnScreen("lever"), lever), 0, 20);
        // The pointer goes elsewhere first, so the way back must not depend on where it was when
        // zooming in.
        run.Devices.Position = new(100, 900);
        Turn(-1);
        Turn(-1);
        Assert.Equal(0, Vector2.Distance(play.OnScreen("lever"), lever), 1.5f);
    }
}
