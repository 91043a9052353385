/*
 * Finds where in the window to tap for a tile or an actor known by name. The name leads to a place
 * in the world, which the view's camera projects to the window. Point then tests the way back: a
 * ray through that spot has to meet the same name first. Nothing is kept between reads, so results
 * follow the actor and the camera as they are at that moment.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Location;
using Quarrymoor.World.Location.Actors;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Tiles;
using Quarrymoor.World.Location.Visuals;
using static Quarrymoor.World.Location.Rig.LocationCameraFocusController;

namespace Quarrymoor.Game;

/// <summary>Where a finger has to go for a thing or a person of a place, for whoever plays by itself.</summary>
/// <param name="Name">of a tile or an actor</param>
public readonly record struct Aim(LocationInitializerManagerBehaviour View, string Name)
{
    private Vector3 Place
    {
        get
        {
            var location = View.Model!;
            // The name is tried as an actor first, which stands where its current tile is. If that
            // yields nothing, the name itself is taken as a tile's.
            return location.GetPositionWorld(
                location.GetActorModelReadOnly(new(Name))?.SessionData.CurrentActiveTileDefinitionId ?? new TileId(Name)
            );
        }
    }

    /// <summary>Its foot in the window, whatever lies over it.</summary>
    public Vector2 Middle => ToScreen(Place);

    /// <summary>A point of the window where a tap finds just that thing, or null.</summary>
    public Vector2? Point
    {
        get
        {
            var host = View.Host;
            // Climbs from the foot in steps of a tenth and returns the lowest spot that works, so
            // a thing whose foot is hidden can still be hit higher up.
            for (float above = 0; above < 1.2f; above += .1f)
            {
                var point = ToScreen(Place + new Vector3(0, above, 0));
                var (from, direction) = View.Camera.Ray(point);
                // Clamping changes a point outside the window, so equality means that it lies
                // inside.
                bool isFree =
                    Vector2.Clamp(point, Vector2.Zero, host.Get<Application>().Size) == point
                    && host.Get<InterfaceInput>().HitsAt(point).Count == 0;
                // The mask leaves out the scenery layer, so scenery in front does not count as
                // covering.
                if (
                    isFree
                    && NameOf(host.Get<Colliders>().Nearest(from, direction, ~(1 << ProjectConstants.SceneryLayer))?.Collider.Object)
                        == Name
                )
                    return point;
            }
            return null;
        }
    }

    /// <summary>
    /// Points read earlier belong to the old view; read them again once the camera has moved.
    /// </summary>
    public void LookThere() =>
        ThornEngineBehavior<PresentationContext>.Context.EventAggregator.Trigger(
            new OnLocationCameraFocusEvent
            {
                FocusTargetPosition = Place,
                SpeedType = CameraFocusSpeedTypeEnum.INSTANT,
                IsSpeed = true,
            }
        );

    /// <summary>
    /// The pattern always matches and only gives the result a name, so that the projection runs
    /// once.
    /// </summary>
    private Vector2 ToScreen(Vector3 point) => View.Camera.ToScreen(point) is var seen ? new(seen.X, seen.Y) : default;

    /// <summary>
    /// Null for a miss or for another kind of object, which then matches no tile or actor name.
    /// </summary>
    private static string? NameOf(SceneObject? hit) =>
        hit?.GetAbove<LocationObjectBaseBehaviour>() switch
        {
            LocationTileBaseBehaviour tile => tile.GetTileId().Id,
            LocationActorBehaviour actor => actor.ActorId.Id,
            _ => null,
        };
}
