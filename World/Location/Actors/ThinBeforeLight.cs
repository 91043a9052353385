using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Tiles;

namespace Quarrymoor.World.Location.Actors;

/// <summary>
/// Whoever has turned a mirror often stands before it, and a hat is wide: the figure lets it be seen, and where the light goes.
/// </summary>
public sealed class ThinBeforeLight : Component
{
    /// <summary>The part of the figure that is left out, and of a change that is left after a 60th of a second.</summary>
    private const float Thin = .5f,
        Left = .85f;

    /// <summary>Seconds after the last step or turn: who stands longer wants to be found, and the light has been seen.</summary>
    private const float Looks = 2.5f;

    /// <summary>Degrees: from above a hat hides nothing but who wears it.</summary>
    private const float Steep = 70;

    private readonly List<(MeshRenderer Renderer, Material Solid)> _solid = [];
    private (int X, int Z) _cell = (-1, -1);
    private bool _hidesLight;
    private float _now,
        _rested;

    protected override void Update()
    {
        if (Space.Cell(Transform.Position) is var cell && cell != _cell)
        {
            _cell = cell;
            _hidesLight = HidesLight();
        }
        _rested =
            Object.Get<LocationActorBehaviour>()!.GetAnimator()?.Tag == CharacterAnimationsConfig.IdleNodeName
                ? _rested + Host.Clock.Delta
                : 0;
        float wanted =
            _hidesLight
            && _rested < Looks
            && LocationActorBehaviour.Context.LocationInitializerManagerBehaviour?.LocationCamera.GetTilt() < Steep
                ? Thin
                : 0;
        if (_now == wanted)
            return;
        _now = wanted + (_now - wanted) * MathF.Pow(Left, Host.Clock.Delta * 60);
        if (MathF.Abs(_now - wanted) < .02f)
            _now = wanted;
        Show();
    }

    /// <summary>The camera looks from the front: what stands one cell farther is behind the figure.</summary>
    private bool HidesLight() =>
        Object
            .Get<LocationActorBehaviour>()!
            .LocationModel.GetTileSessionDataOnGridPosition(_cell.X, _cell.Z + 1)
            .Exists(static t => t is { IsRotatable: true, ReferenceToTile: LocationTileLaserBehaviour });

    private void Show()
    {
        if (_solid.Count == 0)
            foreach (var renderer in Object.AllBelow<MeshRenderer>(inactive: true))
                if (renderer.Materials is [{ Shader: "lit" } solid])
                {
                    _solid.Add((renderer, solid));
                    renderer.Material = solid.Copy("thin");
                }
        foreach (var (renderer, solid) in _solid)
            if (_now > 0)
                renderer.Material.Set("Thin", _now);
            else
                renderer.Material = solid;
        if (_now == 0)
            _solid.Clear();
    }
}
