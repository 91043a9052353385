/*
 * Sends 120 seeded random taps into a running game and checks where the player stands whenever the
 * game has come to rest. Each turn waits for an initialised location, picks one of its cells, taps
 * there or closes the popups, and lets a short, middling or long time pass. The position is
 * asserted only when no action is running or queued, so a busy turn goes by unchecked.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Scenes.Start;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>
/// Somebody taps here and there, fast and slowly, in the real game with its backend: nothing may break, and nobody may end up in a wall.
/// </summary>
public sealed class RestlessPlayerTests
{
    [Theory, InlineData(1), InlineData(2)]
    public void TapsEverywhere(int seed)
    {
        using var play = new Playing(); // a logged error fails it
        play.Enter();
        var random = new Random(seed);
        for (int n = 0; n < 120; n++)
        {
            play.Run.RunUntil(() => play.Presentation.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized(), 30);
            // Read anew for each tap: an earlier one may have led to another location, with
            // another size and other ground.
            var view = play.Presentation.LocationInitializerManagerBehaviour!;
            var (place, ground) = (view.Model!.LocationDefinitions!.GetLocationDefinition(), view.Model.PathfindingModel);
            int x = random.Next(place.SizeX),
                z = random.Next(place.SizeZ);
            // Aims 0, .3 or .6 above the ground, so that what stands in the cell can be hit as
            // well as its floor.
            var point = view.Camera.ToScreen(new(x, LocationModel.GridYToWorld(ground.GetGridHeight(x, z)) + .3f * random.Next(3), z));
            if (play.Host.Get<InterfaceInput>().HitsAt(new(point.X, point.Y)).Any())
                play.Presentation.PopupManager.CloseAll();
            else
                play.Run.Tap(new Vector2(point.X, point.Y));
            play.Run.Run(
                random.Next(3) switch
                {
                    0 => .2,
                    1 => 1.5,
                    _ => 5,
                }
            );
            // In the middle of a step the player is between two cells, and the exact comparison
            // below would fail.
            if (!view.Alive() || view.QueueManager.AggregateAllRunningActions().Count > 0 || !view.QueueManager.PlayerActionQueue.IsEmpty())
                continue;
            var at = view.Player!.Transform.Position;
            var cell = Space.Cell(at);
            Assert.True(ground.IsPositionWalkable(new(cell.X, 0, cell.Z), ActorTypeEnum.Player), $"In a wall at {at} after tap {n}");
            Assert.Equal(new Vector3(cell.X, LocationModel.GridYToWorld(ground.GetGridHeight(cell.X, cell.Z)), cell.Z), at);
        }
    }
}
