/*
 * Builds the parts of a figure by adding shapes to the caller's MeshBuilder, in fixed tones or in
 * colours from the Outfit. Boot and Arm are called by name; the other parts are private and
 * reached by position through the public lists. The methods return nothing, so what they add to
 * the builder is their whole result. The builder's At and Glow carry over from shape to shape, and
 * a method that sets them puts them back before it ends. Heads build on one another: Bun, Beard
 * and Wild start with Plain, which starts with Face.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.People;

/// <summary>The parts that people are made of, each drawn around its own joint, facing ahead (+z).</summary>
public static class Wardrobe
{
    /// <summary>
    /// Position of AddSpade in Hands; if that entry moves, this number has to move with it.
    /// </summary>
    public const int Spade = 0;

    private static readonly Tone Gloves = new(0xF7E3B4, 0xDCC290, 0xFFF6DC, 0xA88C68),
        Leather = new(0x8E5C48, 0x7A4A38, 0xB88068, 0x4A2C28),
        Binding = new(0x3A2418, 0x3A2418, 0x3A2418, 0x3A2418),
        Cream = new(0xFFF3D2, 0xF6E2B4, 0xFFFFF0, 0xC8A880),
        Linen = new(0xF4EDE0, 0xDCD0C0, 0xFFFFFF, 0xA89C98);
    private static readonly Tone Steel = new(0x9FB4C4, 0x7E93A6, 0xDCE8F0, 0x4E6276),
        Wood = new(0xAE7C54, 0x855845, 0xD6A67A, 0x553B3C),
        Lamp = new(0xFFF0DC, 0xFFB060, 0xFFF6DC, 0xFF9A48);

    /// <summary>
    /// The position in a list is a part's number, as Spade shows for Hands. A new part goes at the
    /// end, or those after it change their numbers.
    /// </summary>
    public static readonly IReadOnlyList<Action<MeshBuilder, Outfit>> Bodies = [Coat, Skirt, LongCoat, Smock],
        Heads = [Plain, Bun, Beard, Wild],
        Hats = [Felt, StovePipe, Straw, Cap],
        Backs = [Satchel, Kettle],
        Hands = [AddSpade, Lantern, Ledger],
        Tails = [CoatTails, Brush];

    internal static void Boot(MeshBuilder b, Outfit o)
    {
        b.Prism(Shape.Rounded(-.08f, -.1f, .08f, .17f, .04f), -.02f, .085f, .03f, Leather);
        b.Lathe(7, Leather.Vary(.94f), (.082f, .05f), (.085f, .18f), (.07f, .2f));
    }

    /// <summary>
    /// Hangs from the shoulder at y = 0. The sleeve ends at -.19, the cuff at -.2, and the glove
    /// reaches up to -.25 + .1 = -.15, so the three overlap and no gap shows at the wrist.
    /// </summary>
    internal static void Arm(MeshBuilder b, Outfit o)
    {
        b.Lathe(6, o.Cloth, (.062f, -.19f), (.05f, .01f), (0, .05f));
        b.Lathe(6, o.Cloth with { Side = o.Cloth.Edge, Shadow = o.Cloth.Edge }, (.07f, -.2f), (.068f, -.16f), (.05f, -.15f));
        b.Ball(new(0, -.25f, .01f), new(.095f, .1f, .1f), Gloves, 7, 5);
    }

    // ---- bodies: round below, flat from the side

    private static void Round(MeshBuilder b, Action shape)
    {
        // The scale stands before the old matrix, so it flattens along the part's own z: a radius
        // of .2 becomes a depth of .164. The old matrix has to come back afterwards, since Coat
        // goes on to add a scarf that keeps its full depth.
        var before = b.At;
        b.At = Matrix4x4.CreateScale(1, 1, .82f) * before;
        shape();
        b.At = before;
    }

    /// <summary>
    /// The radius must exceed that of the cloth at height y, or the strap sinks in: Coat passes
    /// .178 at .08, where its profile is about .172 wide.
    /// </summary>
    private static void Belt(MeshBuilder b, float radius, float y)
    {
        b.Lathe(9, Leather, (radius, y), (radius - .002f, y + .035f));
        b.Block(0, y - .008f, radius * .8f, .055f, .05f, .02f, Gloves, .006f);
    }

    private static void Coat(MeshBuilder b, Outfit o)
    {
        Round(b, () =>
        {
            b.Lathe(9, o.Cloth, (.2f, -.07f), (.17f, .09f), (.135f, .3f), (.07f, .33f), (0, .34f));
            b.Lathe(9, o.Cloth with { Side = o.Cloth.Edge }, (.204f, -.075f), (.2f, -.045f));
            Belt(b, .178f, .08f);
        });
        // the scarf: a pale one is a beard from above
        b.Lathe(8, o.Second, (.11f, .275f), (.125f, .31f), (.1f, .345f), (0, .35f));
        b.Put(new(0, .17f, .128f), new(0, 0, 38), () => b.Block(0, -.15f, 0, .024f, .3f, .02f, Wood, .005f));
    }

    /// <summary>A wide skirt with an apron, a scarf over the shoulders.</summary>
    private static void Skirt(MeshBuilder b, Outfit o)
    {
        b.Lathe(10, o.Second, (.225f, -.17f), (.195f, .02f), (.145f, .14f));
        b.Lathe(9, o.Cloth, (.145f, .13f), (.13f, .3f), (0, .33f));
        // The -12 degrees lean the top of the apron back, roughly as the skirt narrows on its way
        // up to the waist.
        b.Put(new(0, -.13f, .214f), new(-12, 0, 0), () => b.Block(0, 0, 0, .25f, .27f, .02f, Linen, .01f));
        b.Lathe(9, o.Second.Vary(1.14f), (.19f, .22f), (.165f, .29f), (.08f, .345f), (0, .35f));
    }

    /// <summary>
    /// Each button sits .014 further back than the one below it, from z = .195 to .153, because the
    /// coat narrows towards the shoulders. Being inside Round, buttons and cloth are flattened
    /// alike and stay together.
    /// </summary>
    private static void LongCoat(MeshBuilder b, Outfit o) => Round(b, () =>
        {
            b.Lathe(9, o.Cloth, (.2f, -.17f), (.165f, .08f), (.14f, .3f), (.07f, .33f), (0, .34f));
            for (int i = 0; i < 4; i++)
                b.Ball(new(0, -.06f + i * .09f, .195f - .014f * i), new(.014f), Gloves, 4, 3);
            b.Lathe(8, o.Second, (.13f, .26f), (.14f, .31f), (.1f, .35f), (0, .36f));
        });

    private static void Smock(MeshBuilder b, Outfit o) => Round(b, () =>
        {
            b.Lathe(9, o.Cloth, (.225f, -.12f), (.16f, .2f), (.135f, .3f), (.07f, .33f), (0, .34f));
            b.Block(.07f, -.02f, .19f, .1f, .09f, .03f, o.Cloth.Vary(.93f), .008f);
            b.Block(-.06f, .07f, .185f, .06f, .05f, .012f, Wood, .004f); // tea
            b.Lathe(8, o.Second, (.12f, .27f), (.125f, .31f), (.1f, .34f), (0, .35f));
        });

    // ---- heads

    private static void Face(MeshBuilder b, Outfit o)
    {
        // Shadow takes the Side colour, so the skin is shaded in one step less than the other
        // parts.
        b.Ball(new(0, .15f, 0), new(.16f, .16f, .152f), o.Skin with { Shadow = o.Skin.Side }, 9, 7);
        b.Ball(new(0, .125f, .165f), new(.04f), o.Skin.Vary(.96f), 6, 4);
        var eye = new Tone(o.Eyes, o.Eyes, o.Eyes, o.Eyes);
        foreach (float x in new[] { -.062f, .062f })
            b.Ball(new(x, .172f, .138f), new(.02f, .028f, .018f), eye, 5, 4);
    }

    private static void Plain(MeshBuilder b, Outfit o)
    {
        Face(b, o);
        // Set up and back so that it covers the crown but leaves the features free: it reaches
        // forward to -.042 + .145 = .103, the face to .152.
        b.Ball(new(0, .185f, -.042f), new(.165f, .155f, .145f), o.Hair, 9, 6);
        foreach (float x in new[] { -1f, 1f })
            b.Ball(new(x * .148f, .11f, -.01f), new(.035f, .075f, .06f), o.Hair, 5, 4);
    }

    /// <summary>With a pencil in it.</summary>
    private static void Bun(MeshBuilder b, Outfit o)
    {
        Plain(b, o);
        b.Ball(new(0, .31f, -.08f), new(.095f, .085f, .095f), o.Hair.Vary(1.04f), 7, 5);
        b.Put(new(0, .33f, -.08f), new(0, 0, 68), () => b.Lathe(5, Wood.Vary(1.2f), (.013f, -.17f), (.013f, .14f), (0, .19f)));
    }

    private static void Beard(MeshBuilder b, Outfit o)
    {
        Plain(b, o);
        b.Ball(new(0, .045f, .085f), new(.11f, .1f, .085f), o.Hair.Vary(1.08f), 7, 5);
    }

    private static void Wild(MeshBuilder b, Outfit o)
    {
        Plain(b, o);
        // The curls step round by 2.4 radians, about 137.5 degrees, so that nine of them spread
        // out without lining up. They cycle through three rings, with radius .12, .14 and .16 at
        // heights 0, .05 and .1. Each curl draws its size before its colour; another order of
        // draws gives other hair.
        var chance = new Chance(7, 7);
        for (int i = 0; i < 9; i++)
            b.Ball(
                new Vector3(0, .22f, -.04f) + MeshBuilder.Round(i * 2.4f, .12f + .02f * (i % 3), .05f * (i % 3)),
                new(chance.Between(.05f, .08f)),
                o.Hair.Vary(chance.Around(1, .1f)),
                5,
                4
            );
    }

    // ---- hats, around the middle of their brim

    private static void Felt(MeshBuilder b, Outfit o)
    {
        b.Glow = o.Hero ? .3f : 0; // found at once, also in green light
        b.Lathe(11, o.Second, (.1f, -.03f), (.342f, -.01f));
        // Glow lasts until it is set again, so it goes off for the dark binding, on for the rest
        // of the felt and off before the feather. Left on, it would run into the parts that
        // follow.
        b.Glow = 0;
        // Each ring of the brim starts at the radius and height where the last one ended, which
        // keeps it closed.
        b.Lathe(11, Binding, (.342f, -.01f), (.322f, .01f));
        b.Glow = o.Hero ? .3f : 0;
        b.Lathe(11, Cream, (.322f, .01f), (.28f, .016f));
        b.Lathe(11, o.Second, (.28f, .016f), (.16f, .03f));
        b.Lathe(9, Cream, (.172f, .028f), (.167f, .075f));
        // The centre, at .135, lies below the rim at .153 and so dents the crown. Its foot at .166
        // stays inside the band's .172, which keeps the band visible.
        b.Lathe(9, o.Second, (.166f, .07f), (.152f, .135f), (.125f, .153f), (0, .135f));
        b.Glow = 0;
        // a grey feather
        b.Put(new(-.16f, .05f, 0), new(-24, 0, 24), () =>
            b.Prism(Shape.Rectangle(-.006f, -.024f, .006f, .024f), 0, .19f, .002f, Linen.Vary(.85f), taper: .003f)
        );
    }

    private static void StovePipe(MeshBuilder b, Outfit o)
    {
        b.Lathe(10, o.Second, (.1f, -.02f), (.23f, -.01f), (.23f, .008f), (.14f, .02f));
        b.Lathe(9, o.Second.Vary(.6f), (.142f, .015f), (.142f, .055f));
        b.Lathe(9, o.Second, (.14f, .05f), (.155f, .29f), (.14f, .31f), (0, .3f));
    }

    private static void Straw(MeshBuilder b, Outfit o)
    {
        b.Lathe(12, Gloves, (.1f, -.02f), (.31f, -.03f), (.31f, -.012f), (.16f, .03f));
        b.Lathe(9, o.Second, (.163f, .02f), (.16f, .065f));
        b.Lathe(9, Gloves, (.158f, .06f), (.13f, .13f), (.07f, .16f), (0, .16f));
    }

    private static void Cap(MeshBuilder b, Outfit o)
    {
        b.Lathe(9, o.Second, (.17f, -.03f), (.18f, .05f), (.13f, .11f), (0, .13f));
        b.Put(new(0, -.02f, .15f), new(14, 0, 0), () =>
            b.Prism(Shape.Rounded(-.11f, -.03f, .11f, .1f, .05f), 0, .025f, .01f, o.Second.Vary(.75f))
        );
    }

    // ---- backs and hands

    private static void Satchel(MeshBuilder b, Outfit o)
    {
        b.Block(-.02f, -.13f, -.02f, .24f, .2f, .12f, Wood.Vary(.92f), .03f);
        // Centred at z = -.085, just behind the bag's rear face at -.02 - .06 = -.08, so the flap
        // shows from behind.
        b.Block(-.02f, -.04f, -.085f, .25f, .12f, .02f, Wood.Vary(1.06f), .01f);
    }

    private static void Kettle(MeshBuilder b, Outfit o)
    {
        b.Lathe(9, Steel, (.1f, -.14f), (.13f, -.04f), (.1f, .06f), (.04f, .08f), (0, .1f));
        b.Put(new(.1f, -.05f, 0), new(0, 0, -50), () => b.Lathe(5, Steel, (.03f, 0), (.02f, .12f)));
    }

    // ---- what hangs down behind

    private static void CoatTails(MeshBuilder b, Outfit o)
    {
        foreach (int side in new[] { -1, 1 })
            b.Put(new(.05f * side, -.16f, -.03f), new(-14, 0, 6 * side), () =>
                b.Prism(Shape.Rounded(-.045f, -.012f, .045f, .012f, .01f), 0, .18f, .006f, o.Cloth)
            );
    }

    /// <summary>For a fair: it belongs to a costume.</summary>
    private static void Brush(MeshBuilder b, Outfit o) => b.Put(default, new(-104, 0, 0), () =>
        {
            // Drawn upright, then turned by -104 degrees about x, so that up becomes backwards and
            // 14 degrees down.
            b.Lathe(7, o.Second, (.03f, 0), (.075f, .14f), (.07f, .24f));
            b.Lathe(7, Linen, (.07f, .24f), (.03f, .31f), (0, .33f));
        });

    /// <summary>Points ahead: the hand holds it near the end of the handle.</summary>
    private static void AddSpade(MeshBuilder b, Outfit o) => b.Put(default, new(90, 0, 0), () =>
        {
            // Drawn along y, which the 90 degree turn lays along +z: the handle runs from .2
            // behind the hand to .4 ahead, and the blade starts at .38 to overlap it.
            b.Lathe(5, Wood, (.024f, -.2f), (.024f, .4f));
            b.Block(0, -.24f, 0, .15f, .045f, .045f, Wood.Vary(1.1f));
            b.Prism(Shape.Rectangle(-.095f, -.016f, .095f, .016f), .38f, .6f, .004f, Steel);
            b.Prism(Shape.Rectangle(-.095f, -.016f, .095f, .016f), .6f, .68f, .004f, Steel with { Side = Steel.Edge }, taper: .015f);
        });

    private static void Lantern(MeshBuilder b, Outfit o)
    {
        b.Lathe(6, Steel.Vary(.7f), (.05f, -.3f), (.06f, -.27f));
        b.Glow = .9f;
        b.Lathe(6, Lamp, (.045f, -.27f), (.06f, -.14f));
        b.Glow = 0;
        b.Lathe(6, Steel.Vary(.7f), (.07f, -.14f), (.02f, -.08f), (.008f, 0), (0, 0));
    }

    private static void Ledger(MeshBuilder b, Outfit o) => b.Put(new(0, -.02f, .06f), new(-60, 0, 0), () =>
        {
            b.Block(0, -.02f, 0, .2f, .03f, .26f, o.Second, .006f);
            // Smaller than the cover, .18 by .24 against .2 by .26, so a rim shows around the
            // pages. They start at .008, just below the cover's top at .01.
            b.Block(.005f, .008f, 0, .18f, .012f, .24f, Linen, .003f);
        });
}
