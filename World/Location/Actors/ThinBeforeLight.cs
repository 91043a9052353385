using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Tiles;

namespace Quarrymoor.World.Location.Actors;

/// <summary>
/// Whoever has turned a mirror often stands before it, and a hat is wide: where the mirror is, the figure turns to glass for a while.
/// </summary>
public sealed class ThinBeforeLight : Component
{
    /// <summary>How clear the glass is, and what is left of a change after a 60th of a second.</summary>
    private const float Clear = .72f,
        Left = .85f;

    /// <summary>Seconds after the last step or turn: who stands longer wants to be found, and the light has been seen.</summary>
    private const float Looks = 2.5f;

    /// <summary>Degrees: from above a hat hides nothing but who wears it.</summary>
    private const float Steep = 70;

    /// <summary>The middle of a mirror, above its foot.</summary>
    private static readonly Vector3 Middle = new(0, .4f, 0);

    private readonly List<(MeshRenderer Renderer, Material Solid)> _solid = [];
    private (int X, int Z) _cell = (-1, -1);
    private Vector3? _mirror;
    private Vector3 _behind;
    private float _now,
        _rested;

    protected override void Update()
    {
        if (Space.Cell(Transform.Position) is var cell && cell != _cell)
        {
            _cell = cell;
            _mirror = FindMirror();
            _behind = _mirror ?? _behind;
        }
        _rested =
            Object.Get<LocationActorBehaviour>()!.GetAnimator()?.Tag == CharacterAnimationsConfig.IdleNodeName
                ? _rested + Host.Clock.Delta
                : 0;
        bool isPortrayed = Object.Get<TurnsToUs>()!.IsPortrayed; // nobody wants to see a mirror through their own face
        float wanted =
            _mirror != null
            && !isPortrayed
            && _rested < Looks
            && LocationActorBehaviour.Context.LocationInitializerManagerBehaviour?.LocationCamera.GetTilt() < Steep
                ? Clear
                : 0;
        if (_now == wanted)
            return;
        _now = wanted + (_now - wanted) * MathF.Pow(Left, Host.Clock.Delta * 60);
        if (isPortrayed || MathF.Abs(_now - wanted) < .02f)
            _now = wanted;
        Show();
    }

    /// <summary>The camera looks from the front: what stands one cell farther is behind the figure.</summary>
    private Vector3? FindMirror() =>
        Object
            .Get<LocationActorBehaviour>()!
            .LocationModel.GetTileSessionDataOnGridPosition(_cell.X, _cell.Z + 1)
            .Find(static t => t is { IsRotatable: true, ReferenceToTile: LocationTileLaserBehaviour })
            ?.ReferenceToTile
            is LocationTileLaserBehaviour mirror
            ? mirror.Transform.Position + Middle
            : null;

    private void Show()
    {
        if (_solid.Count == 0)
            foreach (var renderer in Object.AllBelow<MeshRenderer>(inactive: true))
                if (renderer.Materials is [{ Shader: "lit" } solid])
                {
                    _solid.Add((renderer, solid));
                    renderer.Material = solid.Copy("thin");
                    var glass = solid.Copy("thin");
                    glass.Blending = Blending.Glass;
                    glass.Set("Glass", 1);
                    renderer.Materials.Add(glass);
                }
        foreach (var (renderer, solid) in _solid)
            if (_now == 0)
                renderer.Material = solid;
            else
                foreach (var part in renderer.Materials)
                    part["Behind"] = new(_behind, _now);
        if (_now == 0)
            _solid.Clear();
    }
}
