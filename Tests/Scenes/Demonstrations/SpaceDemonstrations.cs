/*
 * Sets up small scenes for the renderer and checks them by numbers as well as by pictures.
 * BuildStage, or Build where there is no 3D stage, puts the things in place; Walk then aims the
 * camera, changes something and yields shots. Walk is an iterator, so what follows a yield runs
 * only once the caller has dealt with that shot. Points to look at are worked out with
 * Camera.ToScreen after the view is set and before the shot is yielded, and the facts read the
 * picture at those points. A failed assertion ends the walk at once.
 */
using System.Numerics;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Xunit;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>A readable F on a wall that faces the viewer, a red post to the right, a green one ahead; then again with heading 90.</summary>
public sealed class SpaceDemonstration : Demonstration3D
{
    protected override void BuildStage(SceneObject root)
    {
        Floor(3);
        Put("Wall", new(0, 0, 1), b =>
        {
            b.Block(0, 0, 0, 2, 2, .3f, Stone);
            b.Box(new(-.4f, .4f, -.25f), new(-.15f, 1.7f, -.15f), .01f, Blue);
            b.Box(new(-.4f, 1.45f, -.25f), new(.45f, 1.7f, -.15f), .01f, Blue);
            b.Box(new(-.4f, .95f, -.25f), new(.25f, 1.2f, -.15f), .01f, Blue);
        });
        Box("Right", new(3, 0, 0), new(.3f, 2, .3f), Red);
        Box("Ahead", new(0, 0, 3), new(.3f, 2.8f, .3f), Green);
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        View(14, 25, 0, new(0, .5f, 0));
        var red = Camera.ToScreen(new(3, 1, 0));
        // Z on the screen grows with the distance: the green post at z = 3 must lie farther away
        // than the red one at z = 0. That holds only if heading 0 looks along positive z.
        Assert.True(red.X > 700 && Camera.ToScreen(new(0, 2.5f, 3)).Z > red.Z);
        yield return new Shot("heading 0").Asks("the red post stands right", (p, _) =>
            p[(int)red.X, (int)red.Y] is { R: > 120 } c && c.R > c.G * 1.5f
        );
        View(14, 25, 90, new(0, .5f, 0));
        // After the quarter turn the view runs along x, so the post at x = 3 moves from beyond
        // column 700 to between 600 and 680.
        Assert.InRange(Camera.ToScreen(new(3, 1, 0)).X, 600, 680);
        yield return new Shot("heading 90").Differs();
    }
}

/// <summary>A floor with a mark on exactly the cell that was tapped, from three sides.</summary>
public sealed class TapDemonstration : Demonstration3D
{
    protected override void BuildStage(SceneObject root)
    {
        Floor(4);
        // 81 colliders, one for each cell, lowered by half their height. The name holds the cell,
        // and Walk compares it with the cell it meant to tap.
        for (int x = -4; x <= 4; x++)
        for (int z = -4; z <= 4; z++)
            root.Add($"{x}, {z}", o =>
            {
                o.Transform.LocalPosition = new(x, -.1f, z);
                o.Add<Collider>(c => c.Size = new(1, .2f, 1));
            });
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        foreach (var (tilt, heading, x, z) in new[] { (50, 0, 2, -1), (35, 90, -3, 2), (60, 215, 1, 3) })
        {
            View(16, tilt, heading, default);
            // The tap goes beside the middle of the cell but stays within it: for cell 2, -1 it
            // aims at 2.3, -1.3. A mix-up of axes or a wrong rounding would then show in the name
            // or in Space.Cell.
            var screen = Camera.ToScreen(new(x + .3f, 0, z - .3f));
            var (from, way) = Camera.Ray(new(screen.X, screen.Y));
            // A ray that hits nothing has no value, so a miss throws here and ends the walk.
            var hit = Host.Get<Colliders>().Nearest(from, way)!.Value;
            Assert.Equal($"{x}, {z}", hit.Collider.Object.Name);
            Assert.Equal((x, z), Space.Cell(hit.Point));
            // With a width of .7 the mark reaches .35 from its middle, just past the .3 by which
            // the tap was moved, so the tapped pixel must be red.
            Box($"Mark {x}", new(x, 0, z), new(.7f, .15f, .7f), Red);
            yield return new Shot($"{x}, {z} from {heading}").Asks("the mark lies under the tap", (p, _) =>
                p[(int)screen.X, (int)screen.Y] is var c && c.R > c.G * 1.4f
            );
        }
    }
}

/// <summary>Solid, cut out, transparent in front of each other, additive, glass; and a second material on top of a first.</summary>
public sealed class MaterialsDemonstration : Demonstration3D
{
    protected override void BuildStage(SceneObject root)
    {
        Floor(4);
        // Each call makes a new material, so the three panes keep their own tints. The additive
        // one is made once and used by two things.
        Material Glow(Blending blending, uint tint, float alpha)
        {
            var m = new Material("glow") { Blending = blending };
            m["Tint"] = Engine.Text.Tint.Of(tint, alpha);
            return m;
        }
        Box("Solid", new(-3.2f, 0, 0), new(1, 1.6f, 1), Red);
        // The name must be the one the material below asks for. The pattern repeats three times
        // per unit, and within each repeat a disc with a radius of .3 of its width is discarded.
        Host.Get<Assets>()
            .Add("holes", () =>
                new Shader(
                    "holes",
                    "#vertex\nout vec2 at;\nvoid vertex() { at = position.xy; place(world(position)); }\n#fragment\nin vec2 at;\nvoid fragment() { if (length(fract(at * 3.) - .5) < .3) discard; pixel = vec4(.3, .5, .7, 1.); }\n"
                )
            );
        Put(
            "Cut out",
            new(-1.7f, 0, 0),
            b => b.Box(new(-.6f, 0, -.05f), new(.6f, 1.6f, .05f), .01f, White),
            new Material("holes") { Blending = Blending.CutOut }
        );
        uint[] glass = [0x5C9FCB, 0xDB6F8D, 0x86AE4E];
        // From the farthest to the nearest pane, z goes 1, 0, -1 and the height 1.9, 1.55, 1.2,
        // while each moves .35 to the right. So every pane leaves part of the one behind it
        // uncovered, and both the single and the mixed colours can be seen.
        for (int i = 0; i < 3; i++)
            Put(
                $"Glass {i}",
                new(i * .35f, 0, 1 - i),
                b => b.Box(new(-.6f, 0, -.05f), new(.6f, 1.9f - i * .35f, .05f), .01f, White),
                Glow(Blending.Transparent, glass[i], .6f)
            );
        var light = Glow(Blending.Additive, 0x806020, 1);
        Put("Added", new(2, 0, 0), b => b.Box(new(-.5f, 0, -.5f), new(.5f, 1.6f, .5f), .01f, White), light);
        // The second material joins the first in the list instead of replacing it, so the same box
        // is drawn blue with the light on top.
        Box("Two", new(3.5f, 0, 0), new(1, 1.6f, 1), Blue).Materials.Add(light);
        // in one piece with the glass around it
        Put(
            "Glass with a core",
            new(0, 0, -2),
            b =>
            {
                // Glass and core are one mesh with one material. The core lies wholly inside: its
                // front is at -.2, the glass begins at -.3.
                b.Box(new(-.6f, 0, -.3f), new(.6f, .8f, .3f), .01f, White);
                b.Box(new(-.2f, .2f, -.2f), new(.2f, .6f, .2f), .01f, Red);
            },
            Glow(Blending.Glass, 0xFFFFFF, .5f)
        );
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        View(15, 28, 0, new(0, .6f, 0));
        var one = Stage.Child("Solid")!.Get<MeshRenderer>()!;
        Assert.NotSame(one.Own(), Materials.Lit);
        // Both points lie on the front of the glass, at z = -2 - .3. The first has the red core
        // behind it, which ends at x = .2; the second, at x = .4, has none. If the core shone
        // through, their green values would differ.
        var (core, beside) = (Camera.ToScreen(new(0, .4f, -2.3f)), Camera.ToScreen(new(.4f, .4f, -2.3f)));
        yield return new Shot("blending").Asks("nothing inside glass is seen", (p, _) =>
            Math.Abs(p[(int)core.X, (int)core.Y].G - p[(int)beside.X, (int)beside.Y].G) < 12
        );
        one.Own()["Tint"] = new(.5f, .7f, .35f, 1); // its own copy: the other solid things keep their colour
        yield return new Shot("one recoloured").Differs();
    }
}

/// <summary>Four shaders before and after one colour changed for all of them.</summary>
public sealed class GlobalsDemonstration : Demonstration3D
{
    protected override void BuildStage(SceneObject root)
    {
        for (int i = 0; i < 4; i++)
        {
            // Each shader turns the same global colour into another one. From .9, .6, .2 they make
            // .9, .6, .2, then .75, .6, .4, then .1, .4, .8 and last .2, .6, .9. One change of the
            // global must therefore reach all four.
            string name = $"globals-{i}",
                formula = new[] { "_GShownColor.rgb", "_GShownColor.rgb * .5 + .3", "1. - _GShownColor.rgb", "_GShownColor.bgr" }[i];
            Host.Get<Assets>()
                .Add(name, () =>
                    new Shader(
                        name,
                        $"#vertex\nvoid vertex() {{ place(world(position)); }}\n#fragment\nvoid fragment() {{ pixel = vec4({formula}, 1.); }}\n"
                    )
                );
            Box(name, new(i * 2 - 3, 0, 0), new(1.4f, 1.4f, 1.4f), Stone, new Material(name));
        }
        Camera.Finish = null; // the colours as they are
        Host.Get<Globals>()["_GShownColor"] = new(.9f, .6f, .2f, 1);
        // None of the four shaders reads this one, so a global without a reader is covered as
        // well.
        Host.Get<Globals>()["_GNobodyAsks"] = Vector4.One;
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        // The middle of the front of the first box, whose shader gives the colour unchanged. The
        // expected values follow from it: .9 * 255 is about 230, or E6, .6 gives 99 and .2 gives
        // 33.
        var at = Camera.ToScreen(new(-3, .7f, -.7f));
        yield return new Shot("brass").Shows((int)at.X, (int)at.Y, 0xE69933, 6);
        Host.Get<Globals>()["_GShownColor"] = new(.2f, .5f, .8f, 1);
        yield return new Shot("blue").Shows((int)at.X, (int)at.Y, 0x3380CC, 6).Differs();
    }
}

/// <summary>The floor from above in a texture, right way round, beside the same blurred.</summary>
public sealed class SnapshotDemonstration : Demonstration3D
{
    /// <summary>
    /// The camera draws into the first, and the copy in Walk fills the second from it. Both are
    /// shown on the canvas, so they have to exist before BuildStage runs.
    /// </summary>
    private readonly RenderTarget _above = new("above", 512, 512),
        _blurred = new("blurred", 512, 512);
    private readonly Material _blur = new("blur") { TestsDepth = false, WritesDepth = false };
    private Camera _top = null!;

    protected override void BuildStage(SceneObject root)
    {
        Floor(3);
        Box("Right", new(2, 0, 0), new(.8f, .8f, .8f), Red);
        Box("Ahead", new(0, 0, 2), new(.8f, .8f, .8f), Green);
        _top = root.Add("Top")
            .Add<Camera>(c =>
            {
                c.Orthographic = true;
                // Half a height of 4 makes the square texture 8 units wide and high, from -4 to 4.
                // Walk relies on this when it turns places into pixels.
                c.HalfHeight = 4;
                c.Target = _above;
                c.Near = 1;
                c.Far = 30;
            });
        _top.Transform.LocalPosition = new(0, 10, 0);
        _top.Transform.LocalEuler = new(90, 0, 0);
        // Two texels of a texture 512 wide, as a share of its width.
        _blur["Step"] = new(2f / 512, 2f / 512, 0, 0);
        root.AddCanvas("Pictures", 0, ui =>
        {
            ui.Part<Engine.Interface.Image>("above", Engine.Interface.Place.BottomLeft(24, 24, 300, 300), i => i.Texture = _above.Texture);
            ui.Part<Engine.Interface.Image>("blurred", Engine.Interface.Place.BottomRight(24, 24, 300, 300), i =>
                i.Texture = _blurred.Texture
            );
        });
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        View(18, 35, 0, new(0, 0, 0));
        Host.Get<Snapshots>().Copy(_above.Texture, _blurred, _blur);
        // x runs right and z up, as seen from above
        yield return new Shot("from above")
            .Asks("the red one stands right in the texture", (p, _) =>
                p[24 + (int)(300 * (2 + 4) / 8f), 24 + 150] is var c && c.R > c.G * 1.4f
            )
            .Asks("the green one stands above", (p, _) => p[24 + 150, 24 + (int)(300 * (2 + 4) / 8f)] is var c && c.G > c.R);
        // With its camera switched off nothing draws into the texture any more, and the canvas
        // goes on showing what it holds.
        _top.Object.Active = false;
        yield return "the picture stays";
    }
}

/// <summary>A beam, a curved path, and a burst that is young, middle-aged and nearly gone.</summary>
public sealed class LinesAndParticlesDemonstration : Demonstration3D
{
    private Particles _burst = null!;

    protected override void BuildStage(SceneObject root)
    {
        Floor(4);
        void Line(string name, Action<LineRenderer> set) => root.Add(name).Add(set);
        Vector3[] beam = [new(-4, .6f, 2), new(1, .6f, 2), new(1, .6f, -3)];
        // Three lines over the same points make one beam: a broad faint one that adds light, an
        // opaque body that does not, and a thin bright core that adds again.
        foreach (
            var (width, color, adds) in new[]
            {
                (.34f, new Vector4(1, .8f, .3f, .16f), true),
                (.17f, new Vector4(1, .76f, .28f, 1), false),
                (.05f, new Vector4(1, .95f, .8f, 1), true),
            }
        )
            Line($"Beam {width}", l =>
            {
                l.InWorld = true;
                l.Points.AddRange(beam);
                l.Width = width;
                l.FirstColor = color;
                l.LastColor = color;
                l.Adds = adds;
            });
        Line("Path", l =>
        {
            l.InWorld = true;
            // 25 points from x = -3 to 3. The height follows half a sine wave, from .05 at both
            // ends to .95 at i = 12, while z sways by up to .5 around -2.
            for (int i = 0; i <= 24; i++)
                l.Points.Add(new(-3 + i * .25f, .05f + .9f * MathF.Sin(i * MathF.PI / 24), -2 + MathF.Sin(i * .4f) * .5f));
            l.Width = new Curve((0, .05f), (.5f, .25f), (1, .05f));
            l.FirstColor = Engine.Text.Tint.Of(0x5C9FCB);
            l.LastColor = Engine.Text.Tint.Of(0xDB6F8D);
        });
        _burst = root.Add("Burst")
            .Add<Particles>(p =>
                p.Recipe = new ParticleRecipe
                {
                    Burst = 80,
                    Loop = false,
                    Duration = .1f,
                    Life = (.7f, 1),
                    Speed = (1.5f, 4),
                    Spread = 70,
                    Gravity = 5,
                    Size = (.12f, .3f),
                    ColorOverLife = new Gradient((0, new(1, .9f, .6f, 1)), (1, new(.9f, .4f, .2f, 0))),
                }
            );
        _burst.Transform.LocalPosition = new(2.5f, .1f, .5f);
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        View(15, 35, 0, new(0, .4f, 0));
        _burst.PlayAt(new(2.5f, .1f, .5f));
        // The waits add up to ages of .1, .45 and .85. The last lies between the shortest life of
        // .7 and the longest of 1, so some particles are gone and some must be left.
        foreach (var (name, wait) in new[] { ("young", .1), ("middle-aged", .35), ("nearly gone", .4) })
        {
            Run.Run(wait);
            Assert.True(_burst.Count > 0);
            yield return new Shot(name).Differs();
        }
        // By now 1.85 have passed, more than the .1 of the burst and the longest life together, so
        // it must have ended by itself: Loop is off.
        Run.Run(1);
        Assert.False(_burst.IsPlaying);
        yield return "gone";
    }
}

/// <summary>A price over a tile that is turned, a marker that follows somebody, and behind the camera nothing.</summary>
public sealed class WorldMarksDemonstration : Demonstration3D
{
    private MeshRenderer _tile = null!,
        _walker = null!;

    protected override void BuildStage(SceneObject root)
    {
        Floor(4);
        // The mark is a child of the thing it belongs to, so it moves along without any further
        // code. Its height counts from the foot of the thing: 1.4 over a tile .8 high leaves .6
        // between them.
        void Mark(SceneObject at, string text, string icon, float high) => at.Add("Mark", o =>
            {
                o.Transform.LocalPosition = new(0, high, 0);
                o.Add<WorldText>(t => (t.Text, t.Icon, t.Size) = (text, Host.Get<Assets>().Get<Picture>(icon), .5f));
            });
        _tile = Box("Tile", new(-1.5f, 0, 0), new(1, .8f, 1), Red);
        _walker = Box("Walker", new(1.5f, 0, -2), new(.5f, 1.2f, .5f), Blue);
        Mark(_tile.Object, "5", "icons/lunch", 1.4f);
        Mark(_walker.Object, "Maud", "icons/talk", 1.8f);
        Mark(Box("Behind", new(0, 0, -30), Vector3.One, Green).Object, "never", "icons/lock", 1);
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        View(14, 35, 0, new(0, .5f, 0));
        // A spot on the floor .65 beyond the walker's right side, in its shadow. The camera stays
        // where it is, so the same pixel can be read again after the walker has left, and it must
        // then be brighter by more than 40.
        var shadow = Camera.ToScreen(new(2.4f, 0, -2));
        int Light(IPicture picture) => picture[(int)shadow.X, (int)shadow.Y].G;
        yield return "marks";
        _tile.Transform.LocalEuler = new(0, 40, 0);
        _walker.Transform.LocalPosition = new(2.5f, 0, 2);
        yield return new Shot("turned and moved")
            .Differs()
            .Asks("the shadow went along", (picture, before) => Light(picture) > Light(before!) + 40);
    }
}

/// <summary>The same view at 1, ½ and ¼; the interface stays sharp in all.</summary>
public sealed class RenderScaleDemonstration : Demonstration
{
    private Yard _yard = null!;
    private Engine.Interface.Label _caption = null!;

    protected internal override void Build(SceneObject root)
    {
        _yard = root.Add<Yard>();
        root.AddCanvas("Caption", 0, ui =>
            _caption = ui.Label("", new(Engine.Text.Face.Bold, 32, Vector4.One), Engine.Interface.Place.At(24, 20, 800, 40))
        );
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        _yard.Surroundings.Aim(20, 50, new(5, 0, 4));
        foreach (float scale in new[] { 1, .5f, .25f })
        {
            // The scale belongs to the camera of the yard. The caption is on a canvas, so its
            // letters show whether the interface keeps its full resolution.
            _yard.Surroundings.Camera.RenderScale = scale;
            _caption.Text = $"Render scale {scale}";
            yield return new Shot($"{scale}").Differs();
        }
    }
}

/// <summary>A full floor: a thousand things, each drawn by itself.</summary>
public sealed class AThousandTilesDemonstration : Demonstration3D
{
    protected override void BuildStage(SceneObject root)
    {
        // Six meshes serve all thousand tiles. They grow from .2 to .5 in height and darken from 1
        // to .8.
        var shapes = Enumerable
            .Range(0, 6)
            .Select(i =>
            {
                var b = new MeshBuilder();
                b.Block(0, 0, 0, .94f, .2f + .06f * i, .94f, Stone.Vary(1 - .04f * i));
                return b.Build($"tile {i}");
            })
            .ToArray();
        for (int x = 0; x < 40; x++)
        for (int z = 0; z < 25; z++)
            root.Show($"{x}, {z}", shapes[(x * 7 + z * 3) % 6], new(x - 19.5f, 0, z - 12));
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        View(50, 45, 0, default);
        // 40 * 25 tiles need a renderer each; if they were joined into fewer, this would fail.
        Assert.True(Host.Get<Renderers>().All.Count >= 1000);
        yield return "a thousand";
    }
}

/// <summary>Every placeholder with its address; nothing stops for what is missing.</summary>
public sealed class MissingThingsDemonstration : Demonstration3D
{
    private Label _list = null!;

    protected override void BuildStage(SceneObject root)
    {
        Box("Shader", new(1.5f, 0, 0), Vector3.One, Stone, new Material("no-such-shader"));
        root.Show("Model", Host.Get<Assets>().Get<Mesh>("models/no-such-model"), new(3.5f, 0, 0));
        root.AddCanvas("Canvas", 0, ui =>
        {
            ui.Image("icons/no-such-icon", Engine.Interface.Place.At(40, 80, 200, 200));
            ui.Label(
                "A letter the font lacks: 漢",
                new(Engine.Text.Face.Bold, 32, Engine.Text.Tint.Of(0x3A2418)),
                Engine.Interface.Place.At(40, 300, 600, 40)
            );
        });
        // A sound cannot be seen, so only the list of missing things tells of it.
        Host.Get<Engine.Sound.Sounds>().Play("no-such-sound");
        _list = Caption("");
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        yield return "placeholders"; // drawing finds more that is missing
        _list.Text = string.Join("   ", Host.Get<Assets>().Missing);
        yield return new Shot("their addresses").Differs();
        // The checks come after both shots, so the pictures are there even if an address is
        // lacking. An entry is the kind of thing followed by the address that was asked for.
        foreach (string missing in new[] { "Picture icons/no-such-icon", "Mesh models/no-such-model", "SoundClip no-such-sound" })
            Assert.Contains(missing, Host.Get<Assets>().Missing);
    }
}
