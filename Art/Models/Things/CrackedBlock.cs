using System.Numerics;
using Quarrymoor.Art.Models.Ground;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.World.Location.Effects;

namespace Quarrymoor.Art.Models.Things;

/// <summary>A block of cracked stone that can be dug.</summary>
public sealed class CrackedBlock : Component, IBreaksIntoPieces
{
    private SceneObject? _whole;

    public CrackedStone Stone { get; set; } = null!;
    public bool Hard => Stone.Hard;
    public bool Broken => _whole == null;

    protected override void OnCreate() => Mend();

    /// <param name="digger">where the blow comes from</param>
    public void Break(Vector3 digger)
    {
        if (_whole == null) return;
        _whole.Destroy();
        _whole = null;
        Burst.Play(Object, Stone, Transform.Position - digger);
    }

    void IBreaksIntoPieces.Break(SceneObject effect, Vector3 digger) => Burst.Play(effect, Stone, effect.Transform.Position - digger);

    public void Mend() => _whole ??= Object.Add("Whole", o =>
    {
        o.Add<Standing>(s => s.Load = .7f);
        o.Show("Stone", Stone.Whole);
    });
}
