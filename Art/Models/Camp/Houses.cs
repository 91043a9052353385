/*
 * Draws the houses of the camp into a builder that the caller hands over, standing on height 0
 * with the front towards -Z. Round parts are turned from profiles, the rest is put together from
 * blocks and the shared pieces of Handwork, and Put shifts and turns whatever its delegate draws.
 * House pairs each shape with a place, a lamp and windows, so measures changed here may have to
 * change in its table too. The lamps of the ring are drawn apart from it, because they are needed
 * both dark and lit.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.Things;

namespace Quarrymoor.Art.Models.Camp;

/// <summary>The houses of the camp. Each has one shape that nobody else has, so that it is known at the size of a thumb.</summary>
internal static class Houses
{
    /// <summary>A bottle of bricks: it keeps the lunch of a whole company warm.</summary>
    public static void Kiln(MeshBuilder b, Palette p)
    {
        // A profile is a list of radius and height, from the bottom up. This one is a base of
        // radius 1 that draws in to .93 at height .15.
        b.Lathe(14, p.Wall.Vary(.95f), (1, 0), (1, .1f), (.93f, .15f));
        // The radius stays near .9 up to height .78 and then shrinks to .36, which gives the neck
        // of the bottle.
        Handwork.Courses(
            b,
            Handwork.Brick,
            14,
            1,
            (.9f, .12f),
            (.92f, .34f),
            (.92f, .56f),
            (.91f, .78f),
            (.87f, 1),
            (.79f, 1.2f),
            (.68f, 1.39f),
            (.56f, 1.57f),
            (.46f, 1.75f),
            (.4f, 1.94f),
            (.37f, 2.14f),
            (.36f, 2.34f)
        );
        // A hoop has to be wider than the wall behind it, or it vanishes inside: .955 here against
        // about .91.
        b.Lathe(14, p.Iron, (.93f, .7f), (.955f, .71f), (.955f, .79f), (.9f, .8f));
        b.Lathe(14, p.Iron, (.47f, 1.7f), (.5f, 1.71f), (.48f, 1.78f), (.42f, 1.79f));
        // Starts at 2.32, a little below the end of the bricks at 2.34, so no gap shows. The last
        // points turn inwards and down, which makes the chimney look hollow.
        b.Lathe(12, Handwork.Brick.Vary(1.08f), (.36f, 2.32f), (.44f, 2.36f), (.44f, 2.46f), (.4f, 2.5f), (.28f, 2.5f), (.26f, 2.36f));
        // A dark disc .1 below the rim closes the hole.
        b.Lathe(12, p.Iron.Vary(.5f), (.27f, 2.4f), (0, 2.4f));
        b.Put(new(0, 0, -.9f), default, () => Handwork.Arch(b, p.Wall, Engine.Text.Tint.Of(0xE86A34), .52f, .34f, .8f));
        foreach (var (x, h) in new[] { (-.16f, .1f), (0, .16f), (.14f, .08f) })
            b.Block(x, 0, -.93f, .1f, h, .03f, p.Wood.Vary(.4f), .01f);
        // a bucket of ash
        b.Put(new(.86f, 0, -.62f), new(0, 40, 0), () => b.Lathe(8, p.Iron, (.1f, 0), (.15f, .2f), (.13f, .2f), (.09f, .06f)));
    }

    /// <summary>A kettle as large as a room, on a ring of bricks. Somebody lives below the lid.</summary>
    public static void KettleHouse(MeshBuilder b, Palette p)
    {
        var copper = Handwork.Copper;
        Handwork.Courses(b, Handwork.Brick, 13, 2, (.82f, 0), (.82f, .2f), (.81f, .4f), (.8f, .58f));
        b.Lathe(14, p.Iron, (.78f, .57f), (.9f, .59f), (.9f, .64f), (.8f, .66f));
        // Widest at height 1.04, where the band of the next line lies over it at 1.045.
        b.Lathe(14, copper, (.86f, .64f), (.99f, .82f), (1.03f, 1.04f), (.99f, 1.26f), (.84f, 1.46f), (.62f, 1.58f));
        b.Lathe(14, copper.Vary(.8f), (1.032f, 1), (1.045f, 1.02f), (1.045f, 1.06f), (1.03f, 1.08f));
        b.Lathe(12, copper.Vary(1.08f), (.64f, 1.56f), (.66f, 1.6f), (.6f, 1.66f), (.34f, 1.75f), (.1f, 1.79f));
        b.Lathe(8, p.Wood, (.06f, 1.78f), (.12f, 1.84f), (.11f, 1.93f), (.05f, 1.98f), (0, 1.98f));
        // Leans 46 degrees to the right. The profile folds back inside at the end, so the spout
        // looks open. The steam in House starts at its tip.
        b.Put(new(.86f, .86f, -.1f), new(0, 12, -46), () =>
            b.Lathe(9, copper.Vary(1.04f), (.2f, 0), (.17f, .26f), (.12f, .62f), (.15f, .7f), (.1f, .7f), (.08f, .6f))
        );
        const int Bows = 9;
        // Nine straight rods follow an arc from .13 to .87 of a half turn, about 23 to 157
        // degrees. Rods 3 to 5, at the top, are thicker and of wood: the grip.
        for (int i = 0; i < Bows; i++) // the handle
        {
            float a = MathF.PI * (.13f + .74f * i / Bows),
                c = MathF.PI * (.13f + .74f * (i + 1) / Bows);
            // A point on an ellipse .8 to each side and 1.05 high around height 1.3, so the handle
            // peaks near 2.35.
            Vector3 from = new(MathF.Cos(a) * .8f, 1.3f + MathF.Sin(a) * 1.05f, 0),
                to = new(MathF.Cos(c) * .8f, 1.3f + MathF.Sin(c) * 1.05f, 0);
            // A rod is drawn upright and then tipped towards the next point. A positive turn tips
            // it to the left, hence from.X - to.X. The extra .01 of length closes the joints. The
            // delegate reads i, so it relies on Put running it at once.
            b.Put(from, new(0, 0, MathF.Atan2(from.X - to.X, to.Y - from.Y) * 180 / MathF.PI), () =>
                b.Lathe(
                    6,
                    i is > 2 and < 6 ? p.Wood : p.Iron,
                    (i is > 2 and < 6 ? .065f : .04f, 0),
                    (i is > 2 and < 6 ? .065f : .04f, Vector3.Distance(from, to) + .01f)
                )
            );
        }
        b.Put(new(-.1f, 0, -.8f), new(0, 7, 0), () => Handwork.Arch(b, p.Wall, p.Door.Side, .34f, .3f));
        b.Put(new(.1f, .93f, -1), default, () => Handwork.Frame(b, p, .3f, .3f));
        // Two steps going down from the door: .1 high at -1, then .05 high at -1.14.
        for (int i = 0; i < 2; i++)
            b.Block(-.1f, 0, -1 - i * .14f, .5f, .1f - i * .05f, .16f, p.Floor, .015f);
    }

    /// <summary>Taller than wide and shut with glass: everything in it has a label.</summary>
    public static void Cabinet(MeshBuilder b, Palette p)
    {
        var wood = p.Door.Mix(p.Roof, .45f);
        b.Block(0, 0, 0, 1.5f, .16f, .96f, p.Wall, .03f);
        for (int i = 0; i < 2; i++)
            b.Block(0, 0, -.52f - i * .13f, .62f, .12f - i * .06f, .18f, p.Floor, .015f);
        b.Block(0, .16f, .04f, 1.3f, 1.62f, .72f, wood.Vary(.85f), .02f);
        // The middle post is half as wide as the outer ones. Between them each bay is open from
        // .03 to .56, which takes a pane of .5.
        foreach (float x in new[] { -.62f, 0, .62f })
            b.Block(x, .16f, -.34f, x == 0 ? .06f : .12f, 1.62f, .1f, wood.Vary(1.06f), .015f);
        // The rails part the front: wooden doors below .7, and from .8 to 1.68 the .88 that the
        // glass in House fills.
        foreach (float y in new[] { .16f, .7f, 1.68f })
            b.Block(0, y, -.34f, 1.3f, .1f, .09f, wood, .015f);
        for (int side = -1; side <= 1; side += 2)
        {
            b.Block(side * .31f, .26f, -.34f, .46f, .42f, .05f, wood.Vary(1.12f), .02f);
            b.Ball(new(side * .09f, .48f, -.4f), new(.032f), p.Iron, 6, 4);
        }
        b.Block(0, 1.78f, .03f, 1.5f, .1f, .92f, wood.Vary(1.1f), .03f);
        // Turned a quarter, so that the pointed end looks to the front. That is why depth comes
        // before width here.
        b.Put(new(0, 0, .03f), new(0, 90, 0), () => Handwork.Gable(b, p.Roof, .96f, 1.62f, 1.9f, .52f, 3));
        // Closes the pointed end, from the top of the cornice at 1.88 up to just below the ridge.
        b.Triangle(new(-.7f, 1.88f, -.4f), new(0, 2.36f, -.4f), new(.7f, 1.88f, -.4f), wood.Side, wood.Top, wood.Side);
        // a clock that shows a label
        b.Put(new(0, 2.07f, -.42f), new(-90, 0, 0), () => b.Lathe(10, p.WallCap, (.13f, 0), (.13f, .03f), (.1f, .05f), (0, .05f)));
        b.Put(new(0, 2.44f, -.2f), default, () => b.Ball(new(0, .1f, 0), new(.1f), p.Iron, 7, 5));
    }

    /// <summary>Split logs under a small roof, and the block where the next one waits.</summary>
    public static void Woodpile(MeshBuilder b, Palette p)
    {
        // Logs and roof draw from the same row of numbers, logs first. One more draw for a log
        // shifts the colours of all that follows.
        var chance = new Chance(3, 3, 72);
        // The back posts are .2 higher over a depth of .7, about 16 degrees, which fits the roof's
        // tilt of 17.
        foreach (var (x, z, h) in new[] { (-.8f, -.34f, 1.1f), (.8f, -.34f, 1.1f), (-.8f, .36f, 1.3f), (.8f, .36f, 1.3f) })
            b.Block(x, 0, z, .1f, h, .1f, p.Wood.Vary(.72f), .015f);
        // Rows of 7, 6, 7 and 6 logs. Odd rows start half a gap further right, .115 of .23, so
        // their logs lie in the hollows of the row below.
        for (int row = 0; row < 4; row++)
        for (int i = 0; i < 7 - row % 2; i++)
        {
            float r = chance.Between(.1f, .122f),
                x = -.69f + i * .23f + row % 2 * .115f;
            var bark = p.Wood.Vary(chance.Around(.72f, .12f));
            // Top colours the cut end. The factor also scales W, so W is set back to 1.
            var log = bark with { Top = (p.Wood.Edge * chance.Between(.92f, 1.04f)) with { W = 1 } };
            // The turn of -90 lays the log down with its end to the front. It starts at .38 and
            // reaches -.34 to -.44, so the ends stand unevenly.
            b.Put(new(x, .12f + row * .2f, .38f), new(-90, 0, 0), () => b.Lathe(7, log, (r, 0), (r, chance.Between(.72f, .82f)), (0, .8f)));
        }
        b.Put(new(0, 1.2f, 0), new(-17, 0, 0), () =>
        {
            // Each row begins .34 behind the last but is .4 deep and lies .022 higher, so it
            // overlaps the one in front by .06.
            for (int row = 0; row < 3; row++)
            for (int i = 0; i < 5; i++)
                b.Block(-.82f + i * .41f, row * .022f, -.42f + row * .34f, .4f, .05f, .4f, p.Roof.Vary(chance.Around(1, .06f)), .014f);
        });
        b.Put(new(.5f, 0, -.78f), default, () =>
        {
            b.Lathe(9, p.Wood.Vary(.8f) with { Top = p.Wood.Edge }, (.2f, 0), (.18f, .26f), (0, .26f));
            b.Put(new(.02f, .26f, 0), new(0, 30, 38), () =>
            {
                b.Lathe(5, p.Wood.Vary(1.05f), (.024f, 0), (.02f, .5f), (0, .52f));
                b.Block(.05f, -.02f, 0, .17f, .11f, .035f, p.Iron.Vary(1.5f), .01f);
            });
        });
        // These lie on their side and show both ends, so the profile starts and ends at radius 0.
        foreach (var (x, z, turn) in new[] { (.04f, -.72f, 25f), (.16f, -.9f, -40) })
            b.Put(new(x, .06f, z), new(0, turn, 90), () =>
                b.Lathe(6, p.Wood.Vary(.9f) with { Top = p.Wood.Edge }, (0, 0), (.07f, 0), (.07f, .3f), (0, .3f))
            );
    }

    /// <summary>Deep enough for an echo. The roof keeps the leaves out.</summary>
    public static void Well(MeshBuilder b, Palette p)
    {
        b.Lathe(12, p.Floor.Vary(.95f), (.72f, 0), (.72f, .05f), (.66f, .07f), (0, .07f));
        Handwork.Courses(b, p.Wall, 10, 4, (.55f, .05f), (.54f, .25f), (.53f, .45f));
        // Runs over the rim and down inside to .3, below the water at .4, so the wall has no
        // visible lower edge.
        b.Lathe(10, p.WallCap, (.53f, .44f), (.6f, .46f), (.6f, .53f), (.57f, .56f), (.42f, .56f), (.4f, .3f));
        // At this height the inner wall is about .41 wide, so a radius of .43 runs into the stone
        // and leaves no gap.
        b.Flat(Shape.Ring(.43f, 10), .4f, Engine.Text.Tint.Of(0x3E7F90));
        // A glint, .004 above the water so that the two surfaces don't flicker.
        b.Flat(Shape.Rectangle(-.2f, .05f, .02f, .12f), .404f, Engine.Text.Tint.Of(0xA8DCE0));
        foreach (float x in new[] { -.56f, .56f })
            b.Block(x, .4f, 0, .1f, 1.12f, .1f, p.Wood.Vary(.85f), .015f);
        // The axle is turned to lie from -.66 to .70, where the crank sits. Its thick part, from
        // -.22 to .22, is the drum for the rope.
        b.Put(new(-.66f, 1.1f, 0), new(0, 0, -90), () =>
            b.Lathe(7, p.Wood, (.04f, 0), (.04f, .42f), (.085f, .44f), (.085f, .88f), (.04f, .9f), (.04f, 1.36f), (0, 1.36f))
        );
        b.Block(.7f, .94f, 0, .035f, .2f, .035f, p.Iron, .006f);
        b.Block(.76f, .93f, 0, .14f, .04f, .04f, p.Wood.Vary(1.1f), .008f);
        // Reaches from the bucket's rim at .72 into the drum, whose underside is at about 1.015.
        b.Lathe(4, Handwork.Canvas.Vary(.8f), (.014f, .74f), (.014f, 1.04f));
        b.Put(new(0, .52f, 0), default, () =>
        {
            b.Lathe(8, p.Wood.Vary(1.08f), (.1f, 0), (.13f, .2f), (.11f, .2f), (.09f, .12f), (0, .12f));
            b.Lathe(8, p.Iron, (.118f, .08f), (.126f, .12f));
        });
        Handwork.Gable(b, p.Roof, 1.5f, 1.06f, 1.5f, .46f, 3);
    }

    /// <summary>Five lamps that bow to a bowl in the middle. The spirits come when they burn.</summary>
    public static void LanternRing(MeshBuilder b, Palette p)
    {
        b.Lathe(16, p.WallCap, (1.02f, 0), (1.02f, .07f), (.98f, .1f), (0, .1f));
        // Sixteen stones, each shortened by .02 radians at both ends so that a joint shows. Every
        // other one is a little lighter.
        for (int i = 0; i < 16; i++)
        {
            float a = i * MathF.Tau / 16 + .02f,
                c = (i + 1) * MathF.Tau / 16 - .02f;
            b.Quad(
                MeshBuilder.Round(a, .72f, .115f),
                MeshBuilder.Round(c, .72f, .115f),
                MeshBuilder.Round(c, .94f, .115f),
                MeshBuilder.Round(a, .94f, .115f),
                p.Floor.Vary(1 + .04f * (i % 2)).Top
            );
        }
        b.Lathe(8, p.Wall, (.22f, .1f), (.12f, .18f), (.1f, .36f), (.27f, .5f), (.29f, .56f), (.24f, .57f), (.2f, .5f));
        // Five poles 72 degrees apart. Lanterns uses the same angles, and both must change
        // together or the lamps hang beside their poles.
        for (int i = 0; i < 5; i++)
            b.Put(default, new(0, i * 72 + 36, 0), () =>
            {
                b.Block(0, .1f, .84f, .17f, .1f, .17f, p.WallCap, .02f);
                Vector3 from = new(0, .15f, .84f);
                for (int step = 0; step < 6; step++)
                {
                    // Grows with the square of the step: 0, 3.1, 12.4, 27.9, 49.6 and 77.5
                    // degrees. The pole stands straight at its foot and bows over at the top.
                    float bend = step * step * 3.1f;
                    var to = from + new Vector3(0, MathF.Cos(bend * MathF.PI / 180), -MathF.Sin(bend * MathF.PI / 180)) * .26f;
                    // Longer than the step of .26, so that the bent pieces overlap.
                    b.Put(from, new(-bend, 0, 0), () => b.Lathe(5, p.Iron, (.035f, 0), (.033f, .27f)));
                    from = to;
                }
            });
    }

    /// <summary>The lamps of the ring, alone: see <see cref="Handwork.Panes"/>.</summary>
    public static void Lanterns(MeshBuilder b, Palette p, bool lit)
    {
        var glass = lit ? Lights.Lit : new Tone(0xB4C6D0, 0x7E93A6, 0xDCE8EE, 0x5E7184);
        for (int i = 0; i < 5; i++)
            b.Put(default, new(0, i * 72 + 36, 0), () => b.Put(new(0, 1.06f, .33f), default, () =>
                {
                    b.Lathe(6, p.Iron, (.05f, -.04f), (.08f, 0));
                    // Glow stays on the builder until it is changed. It goes on for the glass
                    // alone and off again before the roof of the lamp.
                    b.Glow = lit ? 1 : 0;
                    b.Lathe(6, glass, (.065f, 0), (.1f, .19f), (0, .19f));
                    b.Glow = 0;
                    b.Lathe(6, p.Roof.Vary(1.1f), (.12f, .19f), (.07f, .26f), (.015f, .3f), (0, .34f));
                }));
        // The stone keeps a faint glow of .15 even when the ring is dark.
        b.Glow = lit ? 1 : .15f;
        b.Lathe(6, lit ? Lights.Lit : glass, (.05f, .5f), (.13f, .62f), (0, .78f)); // a lampstone in the bowl
        b.Glow = 0;
    }
}
