/*
 * Adds the lights and smoke of a thing, chosen by its Flame. On is the way in: a Threshold or
 * Doorway gets a LitThreshold on the thing itself, and the other values go through AddShine, which
 * hangs a halo on the moving part. A flame with a range also gets a pool of light, which is a
 * child of the thing and so stays behind when the part moves.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Light;

namespace Quarrymoor.Art.Models.Things;

internal enum Flame
{
    None,
    Glint,
    Lamp,
    Fire,
    Oven,
    Threshold,
    Doorway,
}

/// <summary>What shines about a thing: its accent, a lamp, or a fire with its smoke.</summary>
public sealed record Shine
{
    /// <summary>
    /// One recipe serves every fire. Its opacity rises from 0 to .22 in the first quarter of a
    /// puff's life and is back at 0 by the end.
    /// </summary>
    private static readonly ParticleRecipe Smoke = new()
    {
        Rate = 3,
        Life = (1.6f, 2.4f),
        Speed = (.35f, .5f),
        Spread = 12,
        Size = (.3f, .5f),
        Box = new(.08f, 0, .08f),
        WarmStart = true,
        SizeOverLife = new Curve((0, .3f), (1, 1)),
        ColorOverLife = new Gradient((0, Tint.Of(0xF0E4DC, 0)), (.25f, Tint.Of(0xF0E4DC, .22f)), (1, Tint.Of(0xE8E4E8, 0))),
    };

    private readonly Vector3 _at;
    private readonly Flame _flame;
    private readonly Palette _palette;

    internal Shine(Vector3 at, Flame flame, Palette palette)
    {
        _at = at;
        _flame = flame;
        _palette = palette;
    }

    /// <param name="part">what moves of the thing: its accent moves with it, its light on the ground does not</param>
    /// <param name="hinge">where that hangs</param>
    internal void On(SceneObject thing, SceneObject part, Vector3 hinge)
    {
        if (_flame is Flame.Threshold or Flame.Doorway)
            thing.Add<LitThreshold>(l => l.IsGate = _flame == Flame.Threshold);
        else
            AddShine(part, hinge);
        // Doorway and None fall to the default, whose range of 0 means no pool below.
        var (range, color) = _flame switch
        {
            Flame.Threshold => (2.2f, new Vector4(.36f, .19f, .04f, 1)),
            Flame.Lamp => (1.7f, new Vector4(.34f, .15f, .03f, 1)),
            Flame.Fire => (2.6f, new Vector4(.26f, .11f, .02f, 1)),
            Flame.Oven => (2.7f, new Vector4(.40f, .15f, .03f, 1)),
            Flame.Glint => (.75f, new Vector4(.34f, .17f, .03f, 1)),
            _ => default,
        };
        if (range > 0)
            thing.Add("Pool", p =>
            {
                p.Transform.LocalPosition = _at with { Y = 0 };
                p.Add<FakeLightHandler>(l =>
                    (l.LightRange, l.LightColor, l.Accents) = (range, color * _palette.Lamplight, _flame == Flame.Glint)
                );
            });
    }

    private void AddShine(SceneObject o, Vector3 hinge) => o.Add("Shine", s =>
        {
            // The place is given from the thing's origin, but the parent here hangs at the hinge:
            // .5 up with a hinge at .3 leaves .2.
            s.Transform.LocalPosition = _at - hinge;
            if (_flame == Flame.Fire)
                s.Add<Particles>(p => p.Recipe = Smoke);
            // The last case serves both Glint and None: both take the palette's accent colour, but
            // only Glint glints.
            s.Add<Halo>(h =>
                (h.Color, h.Radius, h.Strength, h.Glints, h.Accents) = _flame switch
                {
                    Flame.Lamp => (new Vector3(1, .74f, .4f), .44f, .45f, false, false),
                    Flame.Fire => (new Vector3(1, .74f, .4f), .32f, .45f, false, false),
                    Flame.Oven => (new Vector3(1, .6f, .3f), .7f, .25f, false, false),
                    _ => (_palette.Accent.Side.AsVector3(), .24f, .24f, _flame == Flame.Glint, true),
                }
            );
        });
}
