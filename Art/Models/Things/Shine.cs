using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models.Things;

internal enum Flame { None, Glint, Lamp, Fire }

/// <summary>What shines about a thing: its accent, a lamp, or a fire with its smoke.</summary>
public sealed record Shine
{
    private static readonly ParticleRecipe Smoke = new()
    {
        Rate = 3, Life = (1.6f, 2.4f), Speed = (.35f, .5f), Spread = 12, Size = (.3f, .5f), Box = new(.08f, 0, .08f), WarmStart = true,
        SizeOverLife = new Curve((0, .3f), (1, 1)), ColorOverLife = new Gradient((0, Tint.Of(0xF0E4DC, 0)), (.25f, Tint.Of(0xF0E4DC, .22f)), (1, Tint.Of(0xE8E4E8, 0))),
    };

    private readonly Vector3 _at;
    private readonly Flame _flame;
    private readonly Vector4 _accent;

    internal Shine(Vector3 at, Flame flame, Vector4 accent) => (_at, _flame, _accent) = (at, flame, accent);

    /// <param name="hinge">where the object hangs in the thing</param>
    internal void On(SceneObject o, Vector3 hinge) => o.Add("Shine", s =>
    {
        s.Transform.LocalPosition = _at - hinge;
        if (_flame == Flame.Fire) s.Add<Particles>(p => p.Recipe = Smoke);
        s.Add<Halo>(h => (h.Color, h.Radius, h.Strength, h.Glints, h.Accents) = _flame switch
        {
            Flame.Lamp => (new Vector3(1, .74f, .4f), .44f, .45f, false, false),
            Flame.Fire => (new Vector3(1, .74f, .4f), .32f, .45f, false, false),
            _ => (new Vector3(_accent.X, _accent.Y, _accent.Z), .24f, .24f, _flame == Flame.Glint, true),
        });
    });
}
