/*
 * Builds the meshes of a lamp post, a wall lamp, its separate wick and a campfire, mostly from
 * lathed profiles of radius and height. Glow is state of the builder and holds for what is added
 * next, so each method raises it just before the burning parts and sets it to 0 after them; a
 * value from before the call is not restored. The lamps choose between two tones by their lit
 * flag, while the wick and the fire take no flag and glow regardless.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Things;

/// <summary>What burns, or should. Glow on yellow turns lemon, so fire starts from orange.</summary>
internal static class Lights
{
    public static readonly Tone Lit = new(0xFFF0DC, 0xFFB060, 0xFFF6DC, 0xFF9A48);
    private static readonly Tone Dead = new(0xB4C6D0, 0x7E93A6, 0xDCE8EE, 0x5E7184);

    public static void LampPost(MeshBuilder b, Palette palette, bool lit)
    {
        b.Lathe(8, palette.Floor.Vary(1.03f), (.18f, 0), (.18f, .08f), (.15f, .11f), (.11f, .12f), (.1f, .18f), (0, .2f));
        b.Lathe(6, palette.Iron, (.06f, .14f), (.045f, .86f), (.075f, .9f), (.075f, .95f), (.04f, .98f), (.115f, 1.07f));
        b.Glow = lit ? 1 : 0;
        b.Lathe(6, lit ? Lit : Dead, (.10f, 1.07f), (.17f, 1.42f), (0, 1.42f));
        b.Glow = 0;
        b.Lathe(6, palette.Roof.Vary(1.12f), (.15f, 1.42f), (.145f, 1.45f), (.1f, 1.52f), (.025f, 1.55f), (0, 1.62f));
        for (int i = 0; i < 6; i++)
        {
            // Six bars 60 degrees apart flare from .112 to .18, which keeps them just outside the
            // glass as it widens from .10 to .17.
            float a = i * MathF.Tau / 6;
            b.Quad(
                MeshBuilder.Round(a - .1f, .112f, 1.06f),
                MeshBuilder.Round(a - .07f, .18f, 1.42f),
                MeshBuilder.Round(a + .07f, .18f, 1.42f),
                MeshBuilder.Round(a + .1f, .112f, 1.06f),
                palette.Iron.Side
            );
        }
    }

    /// <summary>On a bracket, for a wall behind it.</summary>
    public static void WallLamp(MeshBuilder b, Palette palette, bool lit)
    {
        b.Block(0, .34f, .46f, .12f, .34f, .06f, palette.Iron, .015f);
        b.Block(0, .6f, .36f, .04f, .04f, .24f, palette.Iron, .008f);
        // The offset lowers the whole lantern: glass from 1.12 to 1.36 ends up at .30 to .54,
        // under the arm at .6. Wick repeats this offset, so change both together.
        b.Put(new(0, -.82f, .25f), default, () =>
        {
            b.Glow = lit ? 1 : 0;
            b.Lathe(6, lit ? Lit : Dead, (.07f, 1.12f), (.12f, 1.36f), (0, 1.36f));
            b.Glow = 0;
            b.Lathe(6, palette.Roof.Vary(1.12f), (.13f, 1.36f), (.08f, 1.43f), (0, 1.46f));
            b.Lathe(6, palette.Iron, (.03f, 1.07f), (.08f, 1.12f));
        });
    }

    /// <summary>Fills the glass of a dead wall lamp.</summary>
    public static void Wick(MeshBuilder b, Palette palette)
    {
        b.Glow = 1;
        // Its sides are .01 wider than the dead glass at the same heights, so they enclose that
        // glass instead of sharing its surface.
        b.Put(new(0, -.82f, .25f), default, () => b.Lathe(6, Lit, (.08f, 1.12f), (.13f, 1.36f), (0, 1.36f)));
        b.Glow = 0;
    }

    /// <summary>High and red behind, low and pale before, from both sides.</summary>
    public static void Campfire(MeshBuilder b, Palette palette)
    {
        var chance = new Chance(8, 3);
        for (int i = 0; i < 8; i++)
            b.Ball(
                MeshBuilder.Round(i * MathF.Tau / 8, .3f, .03f),
                new Vector3(1, .8f, 1) * chance.Between(.055f, .08f),
                palette.Floor.Vary(chance.Around(.95f, .08f)),
                6,
                4
            );
        // Tilted 52 degrees from upright, a log of .38 reaches about .23 up and .30 sideways from
        // its foot on the ring of .2.
        for (int i = 0; i < 3; i++)
            b.Put(MeshBuilder.Round(i * MathF.Tau / 3 + .5f, .2f, .03f), new(0, -i * 120 - 119, 0), () =>
                b.Put(default, new(52, 0, 0), () => b.Lathe(5, palette.Wood.Vary(.6f), (.045f, 0), (.038f, .36f), (0, .38f)))
            );
        b.Glow = .3f;
        foreach (var (x, high, lean) in new[] { (-.15f, .5f, 10f), (.01f, .74f, 0), (.16f, .44f, -12) })
            AddTongue(b, 0xE8643A, new(x, 0, 0), high, .13f, lean);
        // The paler tongues are repeated at both signs of z, the lowest farthest out, so from
        // front and back alike they stand before the red ones at z 0.
        foreach (float side in new[] { -1f, 1f })
        {
            AddTongue(b, 0xFFA43C, new(-.06f, 0, side * .1f), .46f, .1f, 4);
            AddTongue(b, 0xFFA43C, new(.07f, 0, side * .1f), .32f, .09f, -6);
            AddTongue(b, 0xFFE49A, new(.01f, 0, side * .17f), .24f, .065f, 0);
        }
        b.Glow = 0;
    }

    /// <summary>
    /// Widest at a quarter of its height, then drawn to a point: high .74 and wide .13 give a
    /// radius of .13 at .185 and about .08 at .444.
    /// </summary>
    private static void AddTongue(MeshBuilder b, uint color, Vector3 at, float high, float wide, float lean) =>
        b.Put(at, new(0, 0, lean), () =>
            b.Lathe(6, new Tone(color, color, color, color), (wide * .7f, .02f), (wide, high * .25f), (wide * .62f, high * .6f), (0, high))
        );
}
