/*
 * Shows a CrackedStone in the scene and swaps it for a burst when it is dug. The child object in
 * _whole is the record of the state: it exists while the block stands and is null once it is
 * broken. Stone has to be set before OnCreate, which builds the child through Mend.
 */
using System.Numerics;
using Quarrymoor.Art.Models.Ground;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.World.Location.Effects;

namespace Quarrymoor.Art.Models.Things;

/// <summary>A block of cracked stone that can be dug.</summary>
public sealed class CrackedBlock : Component, IBreaksIntoPieces, IInteractiveAccent
{
    private SceneObject? _whole;
    private bool _reached;

    public CrackedStone Stone { get; set; } = null!;
    public bool Hard => Stone.Hard;
    public bool Broken => _whole == null;

    protected override void OnCreate() => Mend();

    /// <param name="digger">where the blow comes from</param>
    public void Break(Vector3 digger)
    {
        if (_whole == null)
            return;
        _whole.Destroy();
        _whole = null;
        Burst.Play(Object, Stone, Transform.Position - digger);
    }

    /// <summary>
    /// Only plays the burst, at the given effect object; this block itself stays as it is.
    /// </summary>
    void IBreaksIntoPieces.Break(SceneObject effect, Vector3 digger) => Burst.Play(effect, Stone, effect.Transform.Position - digger);

    /// <summary>Gold stands in the cracks of what one can walk to.</summary>
    public void ShowInteractive(bool value)
    {
        // Kept also while the block is broken, so that Mend brings it back with the right mesh.
        _reached = value;
        if (_whole?.Find("Stone")?.Get<Engine.Rendering.MeshRenderer>() is { } stone)
            stone.Mesh = value ? Stone.Reached : Stone.Whole;
    }

    public void Mend() => _whole ??= Object.Add("Whole", o =>
        {
            o.Add<Standing>(s => s.Load = .6f);
            o.Show("Stone", _reached ? Stone.Reached : Stone.Whole);
        });
}
