using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Location.Actors;

/// <summary>
/// A gate is lower than a hat, and so is its light: whoever goes through makes themselves small. The lintel of a door is no higher than a
/// wall: whoever goes through is drawn before it.
/// </summary>
public sealed class BowUnderArch : Component
{
    private const float Small = .74f,
        Left = .8f;

    /// <summary>Behind a gatehouse, where a hat would rise over its roof.</summary>
    private const float Hidden = .5f;

    /// <summary>Cells nearer to the camera: farther than a lintel is deep, not as far as the next thing.</summary>
    private const float BeforeLintel = .55f;

    private readonly HashSet<(int X, int Z)> _gates = [],
        _roofs = [],
        _doors = [];

    /// <summary>On the way out: from above one sees its flag and its roof.</summary>
    public bool IsInGate => Space.Cell(Transform.Position) is var (x, z) && (_gates.Contains((x, z)) || _gates.Contains((x, z - 1)));

    protected override void OnCreate()
    {
        var location = Object.Get<LocationActorBehaviour>()!.LocationModel;
        var game = LocationActorBehaviour.Context.GameModelContext.Definitions;
        foreach (var thing in location.LocationDefinitions!.GetLocationAssetDefinitions())
            switch (thing.GetAssetDefinitionCombined(game)?.Name)
            {
                case "gatehouse" or "lanternarch":
                    _roofs.Add(Space.Cell(new(thing.x, 0, thing.z)));
                    break;
                case "gate":
                    _gates.Add(Space.Cell(new(thing.x, 0, thing.z)));
                    break;
                case "door":
                    _doors.Add(Space.Cell(new(thing.x, 0, thing.z)));
                    break;
            }
    }

    protected override void Update()
    {
        var (x, z) = Space.Cell(Transform.Position);
        Host.Get<Globals>().Set("_GDoorway", _doors.Contains((x, z)) ? BeforeLintel : 0);
        float now = Transform.LocalScale.Y,
            wanted = _roofs.Contains((x, z - 1)) ? Hidden
            : IsInGate ? Small
            : 1;
        if (MathF.Abs(now - wanted) > .001f)
            Transform.LocalScale = new(wanted + (now - wanted) * MathF.Pow(Left, Host.Clock.Delta * 60));
    }

    protected override void OnDisable() => Host.Get<Globals>().Set("_GDoorway", 0);
}
