/*
 * Draws the lamp tower, the tent, the washing line and the notice board into a builder that the
 * caller hands over. Tower, tent and board stand on height 0 with the front towards -Z; the line
 * hangs between two points that are given. The notice board is also one of the designs of House,
 * which adds its lamp. Flat faces are built corner by corner, and the order of the corners decides
 * which way a face looks, so mirrored parts list them in reverse.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Camp;

/// <summary>What the camp has besides its houses.</summary>
internal static class Landmarks
{
    /// <summary>It once lit the whole moor. Now it holds up the washing line.</summary>
    /// <param name="burning">how many of its storeys are lit again</param>
    public static void LampTower(MeshBuilder b, Palette p, int burning = 0)
    {
        b.Prism(Shape.Ring(.98f, 8, MathF.PI / 8), 0, .14f, .04f, p.WallCap);
        // Starts at .12, inside the lower step that ends at .14, so no gap shows between them.
        b.Prism(Shape.Ring(.78f, 8, MathF.PI / 8), .12f, .27f, .04f, p.WallCap.Vary(1.05f));
        // The wall narrows from .55 to .38 on the way up. The windows further down move inwards
        // with it.
        Handwork.Courses(
            b,
            p.Wall,
            8,
            6,
            (.55f, .25f),
            (.52f, .5f),
            (.495f, .75f),
            (.47f, 1),
            (.445f, 1.25f),
            (.42f, 1.5f),
            (.4f, 1.75f),
            (.38f, 2)
        );
        // The wall flares out to .6 here to carry the railing, whose posts stand at .54.
        b.Lathe(8, p.WallCap, (.4f, 1.98f), (.58f, 2.1f), (.6f, 2.2f), (.57f, 2.23f), (0, 2.23f));
        for (int i = 0; i < 8; i++)
        {
            b.Put(MeshBuilder.Round(i * MathF.Tau / 8, .54f, 2.2f), default, () => b.Lathe(4, p.Iron, (.02f, 0), (.018f, .24f)));
            float a = i * MathF.Tau / 8,
                c = (i + 1) * MathF.Tau / 8;
            // The outer face of the rail, from one post to the next. The quad after it is the
            // rail's upper face, .04 wide.
            b.Quad(
                MeshBuilder.Round(a, .55f, 2.4f),
                MeshBuilder.Round(a, .55f, 2.44f),
                MeshBuilder.Round(c, .55f, 2.44f),
                MeshBuilder.Round(c, .55f, 2.4f),
                p.Iron.Top
            );
            b.Quad(
                MeshBuilder.Round(a, .55f, 2.44f),
                MeshBuilder.Round(a, .51f, 2.44f),
                MeshBuilder.Round(c, .51f, 2.44f),
                MeshBuilder.Round(c, .55f, 2.44f),
                p.Iron.Edge
            );
        }
        // The glass at the top keeps this dull tone whatever burning says; only the windows light
        // up.
        var dead = new Tone(0xB4C6D0, 0x8AA0B4, 0xDCE8EE, 0x5E7184);
        b.Lathe(8, p.Iron, (.2f, 2.22f), (.3f, 2.3f));
        b.Lathe(8, dead, (.3f, 2.3f), (.39f, 2.62f), (.33f, 2.9f), (0, 2.9f));
        // Iron bars over the glass, .01 further out than its profile so that they don't sink into
        // it. Each takes two quads, because the glass bends at 2.62.
        for (int i = 0; i < 8; i++)
        {
            float a = i * MathF.Tau / 8;
            b.Quad(
                MeshBuilder.Round(a - .07f, .31f, 2.29f),
                MeshBuilder.Round(a - .06f, .4f, 2.62f),
                MeshBuilder.Round(a + .06f, .4f, 2.62f),
                MeshBuilder.Round(a + .07f, .31f, 2.29f),
                p.Iron.Side
            );
            b.Quad(
                MeshBuilder.Round(a - .06f, .4f, 2.62f),
                MeshBuilder.Round(a - .07f, .34f, 2.9f),
                MeshBuilder.Round(a + .07f, .34f, 2.9f),
                MeshBuilder.Round(a + .06f, .4f, 2.62f),
                p.Iron.Top
            );
        }
        Handwork.Cone(b, p.Roof, 8, .5f, 2.9f, .62f, 3);
        b.Put(new(0, 3.5f, 0), default, () =>
        {
            b.Ball(new(0, .05f, 0), new(.06f), p.Iron, 6, 4);
            b.Lathe(4, p.Iron, (.016f, .06f), (.01f, .36f));
        });
        b.Put(new(0, .25f, -.52f), default, () => Handwork.Arch(b, p.Wall.Vary(1.05f), p.Door.Side, .3f, .36f));
        // The middle window of the second storey is there even in a dark tower, and is lit from
        // burning 2 on.
        b.Put(new(0, 1.36f, -.42f), default, () =>
        {
            Handwork.Frame(b, p, .15f, .24f);
            Handwork.Panes(b, p, .15f, .24f, burning > 1);
        });
        // Storey 0 gets three windows, the others two. At storey 1 the middle place, height 1.36
        // and depth -.42, already belongs to the window above. Each storey is .5 higher and .04
        // further in. With burning 2 that makes 3 + 2 windows here, and with 0 none.
        for (int storey = 0; storey < burning; storey++)
            foreach (float turn in storey == 0 ? new[] { -45f, 0, 45 } : [-45, 45])
                b.Put(default, new(0, turn, 0), () => b.Put(new(0, .86f + storey * .5f, -.46f + storey * .04f), default, () =>
                    {
                        Handwork.Frame(b, p, .17f, .26f);
                        Handwork.Panes(b, p, .17f, .26f, true);
                    }));
    }

    /// <summary>A tent for one, open towards the viewer.</summary>
    public static void Tent(MeshBuilder b, Palette p, Tone cloth)
    {
        // Flaps, pole and mat are measured from these, so a longer or higher tent needs changes
        // only here.
        const float Half = .62f,
            High = 1.02f,
            Front = -.66f,
            Back = .66f;
        foreach (int side in new[] { -1, 1 })
            for (int i = 0; i < 4; i++)
            {
                // Four strips of .33 from front to back, the first from -.66 to -.33, in canvas
                // and cloth by turns.
                float z0 = Front + (Back - Front) * i / 4,
                    z1 = Front + (Back - Front) * (i + 1) / 4;
                var tone = i % 2 == 0 ? Handwork.Canvas : cloth;
                // The wall is bent on the way up. A straight one would be at .29 at this height;
                // .27 lets the cloth sag inwards.
                Vector3 low0 = new(side * Half, .04f, z0),
                    low1 = new(side * Half, .04f, z1),
                    bend0 = new(side * .27f, .56f, z0),
                    bend1 = new(side * .27f, .56f, z1),
                    top0 = new(0, High, z0),
                    top1 = new(0, High, z1);
                // The left side lists its corners the other way round, so that it too faces
                // outwards. Its upper half is also darker, Side in place of Top.
                if (side < 0)
                {
                    b.Quad(low1, bend1, bend0, low0, tone.Shadow, tone.Side, tone.Side, tone.Shadow);
                    b.Quad(bend1, top1, top0, bend0, tone.Side, tone.Edge, tone.Edge, tone.Side);
                }
                else
                {
                    b.Quad(low0, bend0, bend1, low1, tone.Shadow, tone.Side, tone.Side, tone.Shadow);
                    b.Quad(bend0, top0, top1, bend1, tone.Top, tone.Edge, tone.Edge, tone.Top);
                }
            }
        var dark = p.Wood.Shadow;
        // A dark sheet .05 behind the front edge and a little smaller than the opening stands for
        // the inside.
        b.Triangle(
            new(-Half + .05f, .03f, Front + .05f),
            new(0, High - .05f, Front + .05f),
            new(Half - .05f, .03f, Front + .05f),
            dark,
            dark,
            dark
        );
        // Each flap runs from the outer corner to the ridge and ends .24 from the middle, which
        // leaves .48 open. It comes forward by .1, so it stands clear of the dark sheet.
        foreach (int side in new[] { -1, 1 }) // the flaps, tied back
        {
            Vector3 outer = new(side * Half, .04f, Front),
                top = new(0, High, Front),
                inner = new(side * .24f, .04f, Front - .1f);
            if (side < 0)
                b.Triangle(outer, top, inner, cloth.Side, cloth.Edge, cloth.Top);
            else
                b.Triangle(inner, top, outer, cloth.Top, cloth.Edge, cloth.Side);
        }
        b.Put(new(0, 0, Front - .02f), default, () => b.Lathe(5, p.Wood, (.028f, 0), (.022f, High + .14f), (0, High + .16f)));
        foreach (int side in new[] { -1, 1 })
            b.Put(new(side * .86f, 0, Front + .1f), new(0, 0, side * 20), () =>
                b.Lathe(4, p.Wood.Vary(.8f), (.025f, 0), (.02f, .14f), (0, .15f))
            );
        b.Block(0, .0f, Front - .22f, .5f, .03f, .3f, cloth.Vary(.85f), .012f);
    }

    /// <summary>A rope that hangs through, with the week on it.</summary>
    public static void WashingLine(MeshBuilder b, Palette p, Vector3 from, Vector3 to)
    {
        const int Steps = 14;
        // 4t(1 - t) is 0 at both ends and 1 in the middle, so the rope meets its two points and
        // hangs .38 lower halfway. At a quarter it hangs .285 lower. The sag doesn't depend on the
        // distance.
        Vector3 On(float t) => Vector3.Lerp(from, to, t) - new Vector3(0, 4 * t * (1 - t) * .38f, 0);
        Tone[] cloths =
        [
            Handwork.Canvas,
            new(0x8C6596, 0x74507E, 0xB48CBC, 0x4C3458),
            Handwork.Canvas.Vary(.94f),
            new(0x5F908B, 0x4C7874, 0x8CBCB4, 0x34545C),
            new(0xBFDFF4, 0x94B8D4, 0xE8F6FF, 0x6888A4),
        ];
        for (int i = 0; i < Steps; i++)
        {
            Vector3 a = On((float)i / Steps),
                c = On((i + 1f) / Steps),
                thick = new(0, .022f, 0);
            b.Quad(a, a + thick, c + thick, c, p.Wood.Shadow);
            // Leaves the pieces 2, 4, 6, 8 and 10, one for each cloth. The ends stay bare, and the
            // odd pieces give room to the cloth before them.
            if (i is < 2 or > 11 || i % 2 == 1)
                continue;
            // Piece 2 takes the second cloth, and piece 10 comes round to the first: 10 / 2 % 5 =
            // 0.
            var cloth = cloths[i / 2 % cloths.Length];
            // The length changes with the piece: .46, .38, .30, .46 and .38. The last corner lies
            // at 1.25, past the end of the piece, which works because Lerp doesn't clamp.
            Vector3 down = new(0, -.3f - .08f * (i % 3), -.03f),
                first = Vector3.Lerp(a, c, .05f),
                last = Vector3.Lerp(a, c, 1.25f);
            // Sway stays on the builder as well, so it goes back to 0 below, or the next piece of
            // rope would move too.
            b.Sway = .18f;
            // Drawn twice with left and right exchanged, so that the cloth is seen from both
            // sides.
            foreach (bool back in new[] { false, true })
            {
                var (l, r) = back ? (last, first) : (first, last);
                // Only the lower corners get a sway of 1. The upper ones stay fixed to the rope.
                b.Triangle(l + down, l, r, cloth.Side, cloth.Edge, cloth.Edge, swayA: 1);
                b.Triangle(l + down, r, r + down, cloth.Side, cloth.Edge, cloth.Side, swayA: 1, swayC: 1);
            }
            b.Sway = 0;
        }
    }

    /// <summary>Notes of people who have asked for something. Most of them for quiet.</summary>
    public static void NoticeBoard(MeshBuilder b, Palette p)
    {
        foreach (float x in new[] { -.52f, .52f })
            b.Block(x, 0, 0, .09f, 1.2f, .09f, p.Wood.Vary(.8f), .015f);
        b.Block(0, .4f, 0, 1.1f, .72f, .06f, p.Wood.Vary(1.04f), .015f);
        Tone paper = new(0xF4EDE0, 0xF4EDE0, 0xFFFFFF, 0xC8BCB0),
            other = new(0xF0D8A0, 0xF0D8A0, 0xFFF0C8, 0xC0A070),
            third = new(0xBFDFF4, 0xBFDFF4, 0xE8F6FF, 0x88A8C0);
        // The notes hang at -.045, before the face of the board at -.03, each turned by a few
        // degrees.
        foreach (
            var (x, y, w, h, turn, tone) in new[]
            {
                (-.34f, .72f, .24f, .3f, 4f, paper),
                (-.04f, .76f, .26f, .24f, -5, other),
                (.3f, .68f, .24f, .34f, 3, paper),
                (-.3f, .46f, .28f, .2f, -4, third),
                (.04f, .47f, .2f, .24f, 6, paper),
            }
        )
            b.Put(new(x, y, -.045f), new(0, 0, turn), () => b.Block(0, 0, 0, w, h, .015f, tone, .003f));
        // The posts reach 1.2 and the roof begins at 1.16, so their ends are hidden in it.
        Handwork.Gable(b, p.Roof, 1.34f, .46f, 1.16f, .2f, 2);
    }
}
