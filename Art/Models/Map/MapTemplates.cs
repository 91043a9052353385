/*
 * Pairs map addresses with the code that fills a new object for each. All gives one template for
 * each key of Island's table, then the fixed ones. A recipe returns the component named in its
 * Template type, so whoever asks gets the part that can be driven: Shield gives its Clips, Puff
 * its handler, Sparks its Particles.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Location.Visuals;
using Quarrymoor.World.Map;

namespace Quarrymoor.Art.Models.Map;

/// <summary>What the map is made of, under the addresses that it asks for.</summary>
internal static class MapTemplates
{
    /// <summary>
    /// Built when the first path stone is made and shared by the rest. The top lies at y 0, so a
    /// stone is placed by its upper face.
    /// </summary>
    private static readonly Lazy<Mesh> Stone = new(() =>
    {
        var b = new MeshBuilder();
        b.Prism(Shape.Ring(.155f, 6), -.16f, 0, .03f, Palette.Act1.Floor, taper: -.02f);
        return b.Build("path stone");
    });

    /// <summary>
    /// A single burst that waits to be played: Rate is 0, Loop and PlayAtStart are off. It fades in
    /// over the first fifth of a life, .18 to .34 seconds, and out over the rest.
    /// </summary>
    private static readonly ParticleRecipe Mist = new()
    {
        Burst = 26,
        Rate = 0,
        Life = (.9f, 1.7f),
        Speed = (.5f, 1.3f),
        Spread = 80,
        Drag = .8f,
        Size = (.5f, 1.1f),
        Box = new(1.3f, .1f, .9f),
        Loop = false,
        PlayAtStart = false,
        SizeOverLife = new Curve((0, .5f), (1, 1.2f)),
        ColorOverLife = new Gradient((0, Tint.Of(0xE6E2F2, 0)), (.2f, Tint.Of(0xE6E2F2, .75f)), (1, Tint.Of(0xE6E2F2, 0))),
    };

    /// <summary>
    /// Waits to be played like Mist, but starts at full opacity, so it flashes up at once.
    /// </summary>
    private static readonly ParticleRecipe Glitter = new()
    {
        Burst = 30,
        Rate = 0,
        Life = (.7f, 1.3f),
        Speed = (1, 2.2f),
        Spread = 50,
        Gravity = 1.6f,
        Size = (.05f, .12f),
        Box = new(1, .2f, .7f),
        Loop = false,
        PlayAtStart = false,
        Adds = true,
        ColorOverLife = new Gradient((0, Tint.Of(0xFFC870, 1)), (.6f, Tint.Of(0xFFA83C, .9f)), (1, Tint.Of(0xE8643A, 0))),
    };

    public static IEnumerable<Template> All() =>
        [
            .. Island.Assets.Select(static asset => new Template<Island>(MapAddresses.Islands + asset, o =>
                o.Add<Island>(i => i.Asset = asset)
            )),
            new Template<Bank>(MapAddresses.Bank, static o => o.Add<Bank>()),
            new Template<Clips>(MapAddresses.Shield, Shield),
            new Template<MeshRenderer>(MapAddresses.PathPoint, static o => o.Show("Stone", Stone.Value)),
            new Template<ParticleSystemHandler>(MapAddresses.Mist, static o => Puff(o, Mist)),
            new Template<ParticleSystemHandler>(MapAddresses.Glitter, static o => Puff(o, Glitter)),
            new Template<Particles>(MapAddresses.HighlightMainQuest, static o => Sparks(o, 0xFFC870)),
            new Template<Particles>(MapAddresses.HighlightSideQuest, static o => Sparks(o, 0x7FD6B4)),
        ];

    private static ParticleSystemHandler Puff(SceneObject o, ParticleRecipe recipe) =>
        o.Add<ParticleSystemHandler>(h => h.ParticleSystemList.Add(o.Add<Particles>(p => p.Recipe = recipe)));

    /// <summary>Somebody asks for something here: a few lights rise from the ground.</summary>
    private static Particles Sparks(SceneObject o, uint color) =>
        o.Add<Particles>(p =>
            p.Recipe = new()
            {
                Rate = 5,
                Life = (1.8f, 2.8f),
                Speed = (.25f, .5f),
                Spread = 12,
                Size = (.04f, .09f),
                Box = new(1.1f, .1f, .8f),
                WarmStart = true,
                Adds = true,
                ColorOverLife = new Gradient((0, Tint.Of(color, 0)), (.25f, Tint.Of(color)), (1, Tint.Of(color, 0))),
            }
        );

    /// <summary>Two pillars in the air between the acts. The bars between them go up once, and never come down again.</summary>
    private static Clips Shield(SceneObject o)
    {
        var p = Palette.Act1;
        var b = new MeshBuilder();
        foreach (int side in new[] { -1, 1 })
        {
            // Each pillar is drawn around x 0 and Put shifts it to -.95 or .95, so both are made
            // from the same numbers.
            b.Put(new(side * .95f, 0, 0), default, () =>
            {
                b.Prism(Shape.Square(0, 0, .34f), 0, 1.9f, .04f, p.Wall);
                b.Prism(Shape.Square(0, 0, .42f), 1.9f, 2.05f, .04f, p.WallCap);
                b.Prism(Shape.Square(0, 0, .42f), -.12f, .1f, .04f, p.WallCap);
                b.Lathe(5, p.Wall.Vary(.6f), (.04f, -1.25f), (.26f, -.6f), (.42f, -.12f));
                // Glow stays on the builder for what follows, so it is set for the lamp alone and
                // put back before the roof.
                b.Glow = 1;
                b.Lathe(6, Lights.Lit, (.09f, 2.05f), (.15f, 2.34f), (0, 2.34f));
                b.Glow = 0;
                b.Lathe(6, p.Roof, (.18f, 2.34f), (.07f, 2.48f), (0, 2.56f));
            });
        }
        // Reaches x .75 on each side, .14 into the pillars, whose inner faces lie at .95 - .34 =
        // .61.
        b.Block(0, 1.62f, 0, 1.5f, .2f, .3f, p.Wall.Vary(1.05f), .03f);
        o.Show("Pillars", b.Build("act shield"));
        // A mesh of their own, since the bars move and the pillars do not.
        var bars = new MeshBuilder();
        for (int i = 0; i < 6; i++)
            bars.Block(-.52f + i * .208f, 0, 0, .07f, 1.6f, .07f, p.Iron, .01f);
        foreach (float y in new[] { .3f, .85f, 1.4f })
            bars.Block(0, y, 0, 1.26f, .07f, .05f, p.Iron.Vary(1.2f), .01f);
        // The clip below finds this object by the name Bars, so the two must match.
        o.Add("Bars").Show("Iron", bars.Build("act bars"));
        // The bars dip by .04, overshoot to 1.42 and settle at 1.36 after 1.1 seconds.
        return o.Add<Clips>(c =>
            c.Add(new Clip("Open", 1.1f, [new("Bars", Moved.Y, new Curve((0, 0), (.12f, -.04f), (.95f, 1.42f), (1.1f, 1.36f)))]))
        );
    }
}
