/*
 * Builds furniture, doors, plants and a gatehouse as meshes, from hand-set numbers and the tones
 * of one palette. A property or method hands a name and a recipe to Make, which runs the recipe on
 * a fresh MeshBuilder at first use and later returns the stored mesh. Recipes steer the builder
 * through its state: Glow and Part hold for what is added after they are set, so the order of
 * calls decides what shines and what moves. Lathe takes pairs of radius and height; a last radius
 * of 0 closes the top.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models;

/// <summary>Things that stand around: each is a mesh with its foot at the origin, its front towards -z.</summary>
public sealed class Props(Palette palette)
{
    private static readonly Tone Lit = new(0xFFF0DC, 0xFFB060, 0xFFF6DC, 0xFF9A48), Dead = new(0xB4C6D0, 0x7E93A6, 0xDCE8EE, 0x5E7184), Paper = new(0xF4EDE0, 0xD8CCBC, 0xFFFFFF, 0xA89C98);
    /// <summary>
    /// Keyed by the name alone: the palette stays the same for the whole life of the object, so it
    /// need not be in the key.
    /// </summary>
    private readonly Dictionary<string, Mesh> _made = [];

    /// <summary>
    /// The name must tell apart whatever changes shape or colour: the two lamp posts are kept as
    /// "lamp post True" and "lamp post False". If two recipes shared a name, the second would get
    /// the mesh of the first.
    /// </summary>
    private Mesh Make(string name, Action<MeshBuilder> build)
    {
        if (_made.TryGetValue(name, out var known)) return known;
        var b = new MeshBuilder();
        build(b);
        // Stored after the recipe has finished, so one that throws leaves no entry and runs again
        // at the next call. Callers share the one mesh.
        return _made[name] = b.Build(name);
    }

    public Mesh LampPost(bool lit) => Make($"lamp post {lit}", b =>
    {
        b.Lathe(8, palette.Floor, (.18f, 0), (.18f, .1f), (.13f, .14f), (.11f, .16f), (0, .16f));
        b.Lathe(6, palette.Iron, (.06f, .14f), (.05f, .9f), (.085f, .96f), (.085f, 1f), (.05f, 1.02f), (.1f, 1.07f));
        b.Glow = lit ? 1 : 0;
        b.Lathe(6, lit ? Lit : Dead, (.10f, 1.07f), (.17f, 1.36f));
        // Without this the roof and the iron strips would shine like the lantern.
        b.Glow = 0;
        b.Lathe(6, palette.Roof, (.21f, 1.36f), (.2f, 1.40f), (.06f, 1.52f), (.03f, 1.57f), (0, 1.6f));
        // Six iron strips up the lantern, .012 outside its glass (.112 against .10, .182 against
        // .17). The angle narrows from .1 to .07 as the radius grows, which keeps a strip nearly
        // equally wide: .022 below, .025 above.
        for (int i = 0; i < 6; i++)
        {
            float a = i * MathF.Tau / 6;
            Vector3 P(float r, float y, float w) => new(r * MathF.Cos(a + w), y, r * MathF.Sin(a + w));
            b.Quad(P(.112f, 1.06f, -.1f), P(.182f, 1.37f, -.07f), P(.182f, 1.37f, .07f), P(.112f, 1.06f, .1f), palette.Iron.Side);
        }
    });

    public Mesh Bench => Make("bench", b =>
    {
        foreach (float x in new[] { -.38f, .38f }) { b.Block(x, 0, 0, .07f, .2f, .2f, palette.Wood.Vary(.8f)); }
        // The planks are .07 wide and .08 apart, which leaves gaps of .01. They lie at .2, just
        // where the legs end.
        for (int i = 0; i < 3; i++) b.Block(0, .2f, -.08f + i * .08f, .96f, .05f, .07f, palette.Wood.Vary(1 + .05f * (i % 2)));
        b.Block(0, .32f, .13f, .96f, .08f, .04f, palette.Wood.Vary(1.05f));
        foreach (float x in new[] { -.34f, .34f }) b.Block(x, .2f, .13f, .05f, .15f, .05f, palette.Wood.Vary(.85f));
    });

    public Mesh Table => Make("table", b =>
    {
        // The legs are .38 tall and the boards begin at .37, so that no gap shows between them.
        foreach (var (x, z) in new[] { (-.38f, -.22f), (.38f, -.22f), (-.38f, .22f), (.38f, .22f) }) b.Block(x, 0, z, .07f, .38f, .07f, palette.Wood.Vary(.85f));
        for (int i = 0; i < 4; i++) b.Block(0, .37f, -.225f + i * .15f, .92f, .06f, .145f, palette.Wood.Vary(1 + .06f * (i % 2)));
        // The top of the boards is .37 + .06 = .43, where the paper lies. It is .012 thick, so the
        // writing on it starts at .443, turned by the same 9 degrees. A change to the table's
        // height must move all three.
        b.Put(new(.08f, .43f, -.03f), new(0, 9, 0), () => b.Block(0, 0, 0, .5f, .012f, .34f, Paper, .004f));
        b.Put(new(.14f, .443f, 0), new(0, 9, 0), () => { for (int i = 0; i < 3; i++) b.Block(-.1f + i * .07f, 0, .04f * (i % 2), .16f, .003f, .014f, new Tone(0x6A4A68, 0x6A4A68, 0x6A4A68, 0x6A4A68), .001f); });
        b.Put(new(-.34f, .43f, .1f), default, () => b.Lathe(6, palette.Iron, (.04f, 0), (.045f, .08f), (0, .08f)));
    });

    public Mesh Crates => Make("crates", b =>
    {
        // Position and turn apply to the foot of the crate; its height is .8 of its size.
        void Crate(float x, float y, float z, float size, float turn) => b.Put(new(x, y, z), new(0, turn, 0), () =>
        {
            b.Block(0, 0, 0, size, size * .8f, size, palette.Wood.Vary(.82f));
            foreach (float side in new[] { -1f, 1f })
            {
                b.Block(side * size * .42f, 0, -size * .5f, size * .16f, size * .8f, .03f, palette.Wood);
                // One board at the bottom and one at the top, since .66 + .14 gives the height of
                // .8. They are .035 deep against .03 for the uprights, so they stand out in front
                // of them and do not share a surface.
                b.Block(0, side < 0 ? 0 : size * .66f, -size * .5f, size, size * .14f, .035f, palette.Wood.Vary(1.06f));
            }
        });
        Crate(-.12f, 0, .05f, .5f, 8);
        Crate(.3f, 0, -.05f, .34f, -12);
        // The small crate stands on the large one, whose top is at .5 * .8 = .4.
        Crate(-.06f, .4f, .08f, .32f, 24);
    });

    public Mesh Tripod => Make("tripod", b =>
    {
        for (int i = 0; i < 3; i++)
        {
            // The legs stand a third of a turn apart; the .5 turns all three together.
            float a = i * MathF.Tau / 3 + .5f;
            b.Put(new(.19f * MathF.Cos(a), 0, .19f * MathF.Sin(a)), default, () =>
            {
                // Measured from the foot of the leg, which stands .19 from the axis: the upper end
                // leans in to .19 - .17 = .02. side and deep are half a thickness, so the leg is
                // .05 square.
                Vector3 top = new(-.17f * MathF.Cos(a), .62f, -.17f * MathF.Sin(a)), side = new Vector3(-MathF.Sin(a), 0, MathF.Cos(a)) * .025f, deep = new Vector3(MathF.Cos(a), 0, MathF.Sin(a)) * .025f;
                // Four long faces without ends: the upper end lies inside the iron head, which
                // begins at .6, and the lower one on the ground.
                b.Quad(-side + deep, top - side + deep, top + side + deep, side + deep, palette.Wood.Side, palette.Wood.Top, palette.Wood.Top, palette.Wood.Side);
                b.Quad(side - deep, top + side - deep, top - side - deep, -side - deep, palette.Wood.Shadow);
                b.Quad(side + deep, top + side + deep, top + side - deep, side - deep, palette.Wood.Side);
                b.Quad(-side - deep, top - side - deep, top - side + deep, -side + deep, palette.Wood.Side);
            });
        }
        b.Lathe(6, palette.Iron, (.05f, .6f), (.06f, .66f), (0, .66f));
        b.Put(new(0, .71f, 0), new(-80, 30, 0), () => b.Lathe(6, palette.Iron.Vary(1.1f), (.05f, -.14f), (.05f, .08f), (.07f, .1f), (.07f, .17f), (0, .17f)));
    });

    public Mesh Tree(int seed) => Make($"tree {seed}", b =>
    {
        // The draws come in a fixed order, so one seed gives one tree. A draw added in between
        // changes the leaves and berries after it.
        var chance = new Chance(seed, 7);
        b.Put(default, new(0, 40 * seed, 10), () => b.Lathe(6, palette.Wood.Vary(.85f), (.15f, 0), (.09f, .3f), (.07f, .85f), (0, .9f)));
        var leaves = palette.Turf.Mix(palette.Moss, .2f);
        for (int i = 0; i < 7; i++)
        {
            float a = i * 2.1f, r = i == 0 ? 0 : .3f;
            // The first ball sits in the middle and .2 higher, the other six around it. The shift
            // of -.14 is the same for the berries below; change both together, or they leave the
            // crown.
            b.Ball(new(r * MathF.Cos(a) - .14f, 1.15f + .14f * chance.Next() + (i == 0 ? .2f : 0), r * MathF.Sin(a)), new Vector3(1, .85f, 1) * chance.Between(.27f, .38f), leaves.Vary(chance.Around(1.06f, .07f)), 8, 5);
        }
        var berry = new Tone(0xC8503C, 0xA83C34, 0xE87C5C, 0x74283A);
        for (int i = 0; i < 9; i++)
        {
            float a = i * 1.3f, y = chance.Between(.95f, 1.5f);
            // The berries follow the round of the crown: at height 1.2 they are .5 from its
            // middle, at 1.5 they are .5 * sqrt(1 - .09 * 5), about .37. The .1 is not reached
            // between .95 and 1.5; it keeps the root from a negative number if that range is
            // widened.
            b.Ball(new(.5f * MathF.Cos(a) * MathF.Sqrt(MathF.Max(.1f, 1 - (y - 1.2f) * (y - 1.2f) * 5)) - .14f, y, .5f * MathF.Sin(a)), new(.035f), berry, 5, 3);
        }
    });

    public Mesh Sign => Make("sign", b =>
    {
        b.Block(0, 0, 0, .07f, .62f, .07f, palette.Wood.Vary(.8f));
        // The two strips of writing stand out from the board, whose front is at -.025, by about
        // .01. They are built within the same Put, so they tilt with it.
        b.Put(new(0, .34f, -.04f), new(0, 0, -3), () => { b.Block(0, 0, 0, .56f, .28f, .05f, palette.Wood.Vary(1.08f)); b.Block(-.03f, .09f, -.03f, .34f, .02f, .012f, palette.Wood.Vary(.6f), .002f); b.Block(.02f, .16f, -.03f, .38f, .02f, .012f, palette.Wood.Vary(.6f), .002f); });
    });

    public Mesh Wagon => Make("wagon", b =>
    {
        b.Block(0, .3f, 0, 1.1f, .34f, .6f, palette.Wood);
        // Five stripes of .22 cover the 1.1 of the body, from -.55 to .55, in two colours by
        // turns.
        for (int i = 0; i < 5; i++) b.Put(new(-.44f + i * .22f, .98f, 0), default, () => b.Block(0, 0, 0, .22f, .08f, .74f, i % 2 == 0 ? Paper : new Tone(0xDB6F8D, 0xB85573, 0xF0A0B4, 0x8C3C58)));
        foreach (var (x, z) in new[] { (-.5f, -.28f), (.5f, -.28f), (-.5f, .28f), (.5f, .28f) }) b.Block(x, .6f, z, .05f, .4f, .05f, palette.Wood.Vary(.85f));
        // Three wheels, laid on their side by the 90 degrees. The radius equals the height of the
        // axle, .2, so they touch the ground. The profile begins and ends at radius 0, which
        // closes both faces.
        foreach (var (x, z) in new[] { (-.36f, -.34f), (.36f, -.34f), (-.36f, .34f) }) b.Put(new(x, .2f, z), new(90, 0, 0), () => b.Lathe(10, palette.Wood.Vary(.9f), (0, -.03f), (.2f, -.03f), (.2f, .03f), (0, .03f)));
        // At the fourth corner a block of stone, .3 tall, holds up the body instead of a wheel.
        b.Block(.36f, 0, .34f, .16f, .3f, .16f, palette.Floor);
    });

    /// <summary>Round tower, square stump, and between them an arch for a door .9 wide.</summary>
    public Mesh Gatehouse => Make("gatehouse", b =>
    {
        var wall = palette.Wall;
        b.Put(new(-1.05f, 0, .1f), default, () =>
        {
            var chance = new Chance(3, 9);
            for (int ring = 0; ring < 6; ring++)
                for (int i = 0; i < 10; i++)
                {
                    // Odd rings are turned by half a stone, 18 degrees, so that the upright joints
                    // of neighbouring rings do not meet.
                    float a = (i + (ring % 2) * .5f) * MathF.Tau / 10, c = a + MathF.Tau / 10, y = ring * .317f;
                    Vector3 P(float angle, float r, float h) => new(r * MathF.Cos(angle), h, r * MathF.Sin(angle));
                    var tone = wall.Vary(chance.Around(1, .05f));
                    b.Quad(P(a, .555f, y), P(a, .555f, y + .3f), P(c, .555f, y + .3f), P(c, .555f, y), tone.Shadow, tone.Side, tone.Side, tone.Shadow);
                    // The upper .017 of a stone slopes in from .555 to .535. With the .3 below it,
                    // that makes the .317 by which the rings rise.
                    b.Quad(P(a, .555f, y + .3f), P(a, .535f, y + .317f), P(c, .535f, y + .317f), P(c, .555f, y + .3f), tone.Edge);
                }
            b.Lathe(10, palette.Roof.Vary(.7f), (.5f, 1.88f), (.7f, 1.86f));
            for (int ring = 0; ring < 5; ring++)
            {
                // The radius shrinks with the ring, and a row is .25 tall but rises by .24, so it
                // reaches .01 into the next. The last row ends at radius .064 and height 3.07,
                // where the point of the roof, .1 wide from 3.04, closes the hole.
                float r0 = .72f * (1 - ring / 5.4f), r1 = .72f * (1 - (ring + .92f) / 5.4f), y = 1.86f + ring * .24f;
                for (int i = 0; i < 10; i++)
                {
                    float a = (i + (ring % 2) * .5f) * MathF.Tau / 10, c = a + MathF.Tau / 10;
                    Vector3 P(float angle, float r, float h) => new(r * MathF.Cos(angle), h, r * MathF.Sin(angle));
                    var tone = palette.Roof.Vary(chance.Around(1, .06f));
                    b.Quad(P(a, r0, y), P(a, r1, y + .25f), P(c, r1, y + .25f), P(c, r0, y), tone.Side, tone.Top, tone.Top, tone.Side);
                    // A narrow band below the slates, drawn in a little, gives their rim a
                    // thickness.
                    b.Quad(P(a, r0 * .97f, y - .045f), P(a, r0, y), P(c, r0, y), P(c, r0 * .97f, y - .045f), tone.Edge);
                }
            }
            b.Lathe(6, palette.Roof, (.1f, 3.04f), (.03f, 3.2f), (.012f, 3.55f), (0, 3.56f));
            b.Block(0, 1.25f, -.54f, .24f, .34f, .06f, palette.Iron);
            b.Glow = .9f;
            // The panes reach .015 further out than the iron frame behind them; otherwise the
            // frame would hide them.
            foreach (float x in new[] { -.05f, .05f }) b.Block(x, 1.3f, -.56f, .075f, .23f, .05f, Lit, .005f);
            b.Glow = 0;
        });
        b.Put(new(1.02f, 0, .1f), default, () =>
        {
            var chance = new Chance(5, 9);
            for (int row = 0; row < 5; row++)
                for (int side = 0; side < 4; side++)
                    b.Put(new(0, row * .3f, 0), new(0, side * 90, 0), () =>
                    {
                        // The joint lies at .05 in even rows and at -.12 in odd ones, so that
                        // joints do not run on upwards. In an even row the first plate ends at -.5
                        // + .49 + .05 = .04 and the second starts at .05, a gap of .01.
                        float split = row % 2 == 0 ? .05f : -.12f;
                        b.Plate(new(-.5f, 0, -.48f), new(.49f + split, 0, 0), new(0, .29f, 0), new(0, 0, -1), .02f, .018f, wall.Vary(1 + .04f * ((row * 3 + side) % 3 - 1)));
                        b.Plate(new(split, 0, -.48f), new(.5f - split, 0, 0), new(0, .29f, 0), new(0, 0, -1), .02f, .018f, wall.Vary(1 + .04f * ((row * 5 + side) % 3 - 1)));
                    });
            // A darker core behind the plates: it is what one sees through their joints.
            b.Box(new(-.48f, 0, -.46f), new(.48f, 1.5f, .46f), .02f, wall.Vary(.8f));
            // Stones of uneven height make a broken rim. They start at 1.48, a little inside the
            // top of the core at 1.5.
            foreach (var (x, z, h) in new[] { (-.4f, -.4f, .24f), (0, -.4f, .2f), (.4f, -.4f, .5f), (.4f, 0, .62f), (.4f, .4f, .4f), (-.4f, .4f, .16f) }) b.Block(x, 1.48f, z, .26f, h, .26f, palette.Wall.Vary(1 + .05f * x), .03f);
            b.Block(0, .92f, -.49f, .2f, .3f, .06f, palette.Iron.Vary(.8f));
            _ = chance;
        });
        // the arch: nine wedges over the door
        for (int i = 0; i < 9; i++)
        {
            // A wedge ends .02 radians before the next begins, which leaves a joint.
            float a = MathF.PI * i / 9, c = MathF.PI * (i + 1) / 9 - .02f;
            // The minus makes angle 0 the left foot of the arch. The height is pressed to .8, so
            // the opening is highest at .62 + .47 * .8 = .996.
            Vector3 P(float angle, float r, float z) => new(-r * MathF.Cos(angle), .62f + r * MathF.Sin(angle) * .8f, z);
            var tone = wall.Vary(i % 2 == 0 ? 1.05f : .97f);
            b.Quad(P(a, .47f, -.32f), P(a, .68f, -.32f), P(c, .68f, -.32f), P(c, .47f, -.32f), tone.Side, tone.Top, tone.Top, tone.Side);
            b.Quad(P(a, .68f, -.32f), P(a, .68f, .3f), P(c, .68f, .3f), P(c, .68f, -.32f), tone.Top);
            b.Quad(P(c, .47f, -.32f), P(c, .47f, .3f), P(a, .47f, .3f), P(a, .47f, -.32f), tone.Shadow);
        }
        // The posts under the arch end at .64, a little above its feet at .62, so that no gap
        // shows.
        foreach (float x in new[] { -.56f, .56f }) b.Block(x, 0, 0, .2f, .64f, .62f, wall.Vary(.97f));
    });

    /// <summary>A door in two halves would open: part 1 is the leaf, hung on its left edge.</summary>
    public Mesh Door(bool locked) => Make($"door {locked}", b =>
    {
        b.Part = 1;
        // Boards of .21 at steps of .215. The leaf starts at x 0 and not around the origin,
        // because that edge is where it hangs.
        for (int i = 0; i < 4; i++) b.Box(new(.02f + i * .215f, .02f, -.04f), new(.23f + i * .215f, .98f, .04f), .014f, palette.Door.Vary(1 + .045f * (i % 2 == 0 ? 1 : -1)));
        foreach (float y in new[] { .2f, .72f }) b.Box(new(0, y, -.06f), new(.88f, y + .07f, .06f), .01f, palette.Iron);
        // An unlocked door ends here; what follows is the lock, which belongs to part 1 and so
        // swings with the leaf.
        if (!locked) return;
        b.Glow = .2f;
        b.Put(new(.5f, .38f, -.06f), default, () =>
        {
            b.Block(0, 0, -.03f, .28f, .24f, .08f, palette.Accent);
            b.Block(0, .24f, -.02f, .18f, .09f, .05f, palette.Accent.Vary(.85f));
            // Switched off inside the recipe of the lock, so that the keyhole stays dark on the
            // glowing plate.
            b.Glow = 0;
            b.Block(0, .08f, -.08f, .05f, .1f, .02f, palette.Accent.Vary(.35f), .004f);
        });
    });

    /// <summary>Part 1 is the lid, hinged at the back; the clasp glows a little, so that it is seen in every light.</summary>
    public Mesh Chest(bool premium = false) => Make($"chest {premium}", b =>
    {
        var wood = premium ? new Tone(0x8A5C8C, 0x6B4675, 0xB88ABC, 0x4A3054) : palette.Wood;
        b.Box(new(-.33f, 0, -.23f), new(.33f, .25f, .23f), .02f, wood);
        foreach (float x in new[] { -.24f, .24f }) b.Box(new(x - .04f, 0, -.25f), new(x + .04f, .255f, .25f), .01f, palette.Iron);
        b.Part = 1;
        for (int i = 0; i < 4; i++)                                  // a round lid of four staves
        {
            float a = MathF.PI * i / 4, c = MathF.PI * (i + 1) / 4;
            // Angle 0 is the front rim of the lid, a half turn its back rim, both at .25, where
            // the box ends.
            Vector3 P(float angle, float x) => new(x, .25f + .19f * MathF.Sin(angle), -.23f * MathF.Cos(angle));
            var tone = wood.Vary(1.05f - .05f * (i % 2));
            // The two middle staves face upwards and take the top tone; the outer two take that of
            // the sides.
            b.Quad(P(a, -.33f), P(c, -.33f), P(c, .33f), P(a, .33f), i is 1 or 2 ? tone.Top : tone.Side);
            b.Triangle(P(c, -.33f), P(a, -.33f), new(-.33f, .25f, 0), tone.Side, tone.Side, tone.Shadow);
            b.Triangle(P(a, .33f), P(c, .33f), new(.33f, .25f, 0), tone.Side, tone.Side, tone.Shadow);
            // The bands continue those of the box: from -.28 to -.2 and from .2 to .28. They run
            // .015 outside the staves, so that they are not buried in the wood.
            foreach (float x in new[] { -.28f, .2f })
            {
                Vector3 Q(float angle, float e) => new(x + e, .25f + .205f * MathF.Sin(angle), -.245f * MathF.Cos(angle));
                b.Quad(Q(a, 0), Q(c, 0), Q(c, .08f), Q(a, .08f), palette.Iron.Top);
            }
        }
        b.Glow = .35f;
        // Still part 1, so the clasp rises with the lid. It hangs down to .17, over the front of
        // the box.
        b.Box(new(-.07f, .17f, -.29f), new(.07f, .32f, -.22f), .012f, palette.Accent);
        b.Glow = 0;
        b.Box(new(-.018f, .21f, -.3f), new(.018f, .26f, -.285f), .003f, palette.Accent.Vary(.3f));
    });

    /// <summary>Part 1 is the arm, turned around its foot; its knob is the one bright thing.</summary>
    public Mesh Lever => Make("lever", b =>
    {
        b.Block(0, 0, 0, .52f, .12f, .34f, palette.WallCap.Vary(1.05f), .03f);
        b.Block(0, .1f, 0, .3f, .05f, .1f, palette.Iron);
        b.Part = 1;
        // The rod begins at .08, inside the base, and ends at .44, inside the knob, so both open
        // ends are hidden.
        b.Lathe(6, palette.Iron, (.035f, .08f), (.028f, .44f));
        b.Glow = .25f;
        b.Ball(new(0, .5f, 0), new(.115f), palette.Accent, 8, 6);
    });

    public Mesh Button => Make("button", b =>
    {
        b.Lathe(8, palette.WallCap, (.3f, 0), (.3f, .07f), (.25f, .1f), (0, .1f));
        b.Part = 1;
        b.Glow = .2f;
        // The cap starts at .08, below the top of its plate at .1, and stands .09 above it. Being
        // part 1, it can move without the plate.
        b.Lathe(8, palette.Accent, (.17f, .08f), (.17f, .16f), (.14f, .19f), (0, .19f));
    });

    /// <summary>A flat rose in the floor, cut along the cells: it gives the eye a home.</summary>
    public Mesh CompassRose => Make("compass rose", b =>
    {
        var pale = new Tone(0xFFF3DE, 0xE8D8C4, 0xFFFFFF, 0x907E90);
        Vector4 light = Tint.Of(0xFBF0DE), dark = Tint.Of(0xBDB6BC), red = Tint.Of(0xE08A68), line = Tint.Of(0xE2B48C);
        // A ray is two triangles that share a raised middle line, one light and one dark, so the
        // flat star looks folded.
        void Ray(float turn, float length, float width, Vector4 left, Vector4 right) => b.Put(new(0, .02f, 0), new(0, turn, 0), () =>
        {
            Vector3 tip = new(0, 0, length), center = new(0, .012f, 0);
            b.Triangle(center, new(-width, 0, width), tip, left, left, left);
            b.Triangle(center, tip, new(width, 0, width), right, right, right);
        });
        for (int i = 0; i < 4; i++) Ray(45 + i * 90, .78f, .12f, light, dark);
        // The ray with turn 0 is the red one; its tip points towards +z.
        for (int i = 0; i < 4; i++) Ray(i * 90, 1.18f, .17f, i == 0 ? red : light, dark);
        for (int i = 0; i < 32; i++)
        {
            float a = i * MathF.Tau / 32, c = (i + 1) * MathF.Tau / 32;
            Vector3 P(float angle, float r) => new(r * MathF.Cos(angle), .016f, r * MathF.Sin(angle));
            // The ring begins at 1.22, beyond the longest tips at 1.18, so it does not meet the
            // rays. With a radius of 1.33 the rose reaches over neighbouring cells.
            b.Quad(P(a, 1.22f), P(c, 1.22f), P(c, 1.33f), P(a, 1.33f), line);
        }
        _ = pale;
    });

    public Mesh Column => Make("column", b =>
    {
        // Drums of .35 at steps of .36 leave thin joints. Each is pushed .01 further along x than
        // the one below, so the column leans by .03 at the top.
        for (int i = 0; i < 4; i++) b.Put(new(.01f * i, i * .36f, 0), default, () => b.Lathe(9, palette.Wall.Vary(1 - .03f * (i % 2)), (.24f, 0), (.23f, .33f), (.2f, .35f), (0, .35f)));
    });

    /// <summary>Paper on a rod: part 1 waves.</summary>
    public Mesh Pennant => Make("pennant", b =>
    {
        var red = new Tone(0xE0503C, 0xC84032, 0xF07C5C, 0x8C2C34);
        b.Part = 1;
        b.Triangle(new(0, 0, 0), new(0, .2f, 0), new(.42f, .1f, 0), red.Side, red.Top, red.Top);
        // The same triangle with its corners in the other order, so that the cloth can be seen
        // from behind as well.
        b.Triangle(new(0, .2f, 0), new(0, 0, 0), new(.42f, .1f, 0), red.Top, red.Side, red.Top);
    });
}
