/*
 * Keeps a table of plans, one for each island, and builds from it in two ways. An instance looks
 * up its Asset in OnCreate, makes a small Diorama, lets the plan's Furnish put things on it and
 * adds the player's figure if HasPlayer is set. The static Outline runs the same Furnish without
 * any ground, keeps one mesh of the result and fits it into a fixed box. Positions in the plans
 * count cells of the ground; a scale of Cell brings them to map size.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.People;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Light;
using Quarrymoor.World.Map;

namespace Quarrymoor.Art.Models.Map;

/// <summary>A place of the moor as the map shows it: a few cells of its ground, and the one thing that it is known by.</summary>
public sealed class Island : Component, IMapIsland
{
    private const float Cell = .52f;

    /// <summary>
    /// Runs on a Diorama's ground and, for Outline, on a bare object with new Props, so a recipe
    /// may rely only on its two arguments.
    /// </summary>
    private delegate void Furnish(Props props, SceneObject ground);

    /// <param name="Heights">as in a <see cref="Diorama"/></param>
    private sealed record Plan(string Map, string Heights, Furnish Furnish, Palette? Palette = null)
    {
        /// <summary>
        /// Taken from the first row, so a map needs at least one line break and rows of one length:
        /// camp has 4 letters before the first break and 3 breaks, which gives 4 by 4.
        /// </summary>
        public int Width { get; } = Map.IndexOf('\n');
        public int Depth { get; } = Map.Count(static c => c == '\n') + 1;
    }

    /// <summary>
    /// MapTemplates makes a template for each key. Heights is either empty or has the rows and
    /// columns of Map. Positions in Furnish are plain numbers that do not follow Heights, so
    /// whoever raises the ground must raise the things on it too.
    /// </summary>
    private static readonly Dictionary<string, Plan> Plans = new()
    {
        ["camp"] = new("~'\"~\n\"...\n....\n'..\"", "", (props, ground) =>
        {
            Sights.Add(ground, "Tower", (b, p) => Camp.Landmarks.LampTower(b, p), new(1.1f, 0, 2.1f), .95f);
            Sights.Add(
                ground,
                "Tent",
                (b, p) => Camp.Landmarks.Tent(b, p, new(0x8C6596, 0x74507E, 0xB48CBC, 0x4C3458)),
                new(2.5f, 0, 2.1f),
                1
            );
            props["campfire"].Place(ground, new(1.9f, 0, .5f)).Transform.LocalScale = new(1.5f);
        }),
        ["gatehouse"] = new("~...~\n#...#\n\"...'\n'...\"\n~\".\"~", "", (props, ground) =>
        {
            props["gatehouse"].Place(ground, new(2, 0, 3)); // whoever has a map has opened its gate
            props["pennant"].Place(ground, new(.98f, 3.4f, 3.06f)).Get<Engine.Motion.Clips>()!.Play("Wave");
            props["lamppost"].Place(ground, new(3.1f, 0, 1.2f));
        }),
        ["steps"] = new("\"T..'\n'\"/\"\"\n\"..\"'\n\"/'\"\"\n~..\"~", "44444\n44344\n22222\n21222\n00000", (props, ground) =>
        {
            var door = props["door"].Place(ground, new(2.5f, 1.5f, 4));
            door.Transform.LocalScale = new(1.15f);
            door.Get<Engine.Motion.Clips>()!.Play("Open");
            Known(props["wool"], ground, new(3.6f, 1.5f, 4.2f), .8f);
        }),
        ["countinghouse"] = new("~'\"'~\n\"...\"\n.....\n'...\"", "", (props, ground) =>
        {
            Sights.Add(ground, "Counting house", Sights.CountingHouse, new(2, 0, 1.95f), 1.05f);
            Known(props["abacus"], ground, new(3.3f, 0, .4f), .55f);
        }),
        ["mirrors"] = new("\"'..\"~\n......\n'....\"\n~\".\"'~", "", (props, ground) =>
        {
            // The x and z of the mirrors are the inner corners of the path in Sights.Beams, which
            // is placed at the origin at scale 1 so that both count the same cells.
            foreach (var (x, z, turn) in new[] { (.6f, 2.5f, 225f), (2.5f, 1, 45), (4.4f, 2.5f, 225) })
                props["mirror"].Place(ground, new(x, 0, z), turn).Transform.LocalScale = new(1.9f);
            Sights.Add(ground, "Beam", Sights.Beams, default, 1);
            Known(props["largemirror"], ground, new(2.5f, 0, 3.1f), .8f);
        }),
        ["lift"] = new("\"T.'\n\"..\"\n'..\"\n~.\"~", "5555\n5555\n0000\n0000", (props, ground) =>
        {
            props["lift"].Place(ground, new(1.5f, 0, 1.1f)).Transform.LocalScale = new(1.1f);
            Known(props["largebell"], ground, new(2.4f, 1.875f, 3), .7f);
        }),
        ["sluice"] = new(
            "#####\n#...#\n:...'\n~:.:~",
            "22222\n00000\n00000\n00000",
            (props, ground) =>
            {
                props["grate"].Place(ground, new(2, .3f, 2.9f)).Transform.LocalScale = new(1.6f, 1.6f, 1);
                Known(props["largetap"], ground, new(2.2f, 1.4f, 3), .8f);
            },
            Palette.Act2
        ),
        ["barrows"] = new(
            "#.-.#\n#.-.#\n'.-..\n~...'",
            "00000\n00000\n00000\n00000",
            (props, ground) =>
            {
                props["wagon"].Place(ground, new(2.7f, 0, .5f), 70);
                Known(props["crane"], ground, new(3.6f, .7f, 3), .75f);
            },
            Palette.Act2
        ),
        ["dimstair"] = new(
            "###~\n#..#\n#/.'\n'/.~\n~..~",
            "4444\n4444\n4322\n0100\n0000",
            (props, ground) => Known(props["candle"], ground, new(1, 2.2f, 4), .8f),
            Palette.Act2
        ),
        ["filters"] = new(
            "##.##\n#...'\n.....\n~'.\"~",
            "",
            (props, ground) =>
            {
                // Source and mirror share z 1.2, mirror and target share x 2.4, so the path turns
                // a right angle at the mirror.
                props["lasersource"].Place(ground, new(.4f, 0, 1.2f), 90).Transform.LocalScale = new(1.5f);
                props["mirror"].Place(ground, new(2.4f, 0, 1.2f), 225).Transform.LocalScale = new(1.7f);
                props["lasertarget"].Place(ground, new(2.4f, 0, 2.8f), 180).Transform.LocalScale = new(1.5f);
                Known(props["spectacles"], ground, new(2, .7f, 3.3f), .85f);
            },
            Palette.Act2
        ),
        ["pump"] = new(
            "~###~\n#...#\n:...:\n:.'.:\n~:::~",
            "02220\n22222\n00000\n00000\n00000",
            (props, ground) => props["pumpwheel"].Place(ground, new(2, .75f, 2.9f)).Transform.LocalScale = new(.85f),
            Palette.Act2
        ),
    };

    /// <summary>
    /// Outline finds the shape to keep by this name. Camp, gatehouse and pump have no such child
    /// and fall back on the largest mesh.
    /// </summary>
    private const string Landmark = "Landmark";

    /// <summary>The tall thing that stands behind the place itself.</summary>
    private static void Known(Prop thing, SceneObject ground, Vector3 at, float scale) => ground.Add(Landmark, o =>
        {
            (o.Transform.LocalPosition, o.Transform.LocalScale) = (at, new(scale));
            thing.Place(o, default);
        });

    /// <summary>Every island that is drawn.</summary>
    public static IReadOnlyCollection<string> Assets => Plans.Keys;

    private Plan _plan = null!;
    private Diorama _ground = null!;
    private SceneObject? _hero;

    public string Asset { get; set; } = "gatehouse";
    /// <summary>
    /// May be set before the ground exists: PlaceHero then does nothing, and OnCreate calls it
    /// again. Once the figure is made, false only hides it.
    /// </summary>
    public bool HasPlayer
    {
        get;
        set
        {
            field = value;
            PlaceHero();
        }
    }
    /// <summary>
    /// Just before the front edge: with 5 rows the edge lies at -5 * .52 / 2 = -1.3 and the sign at
    /// -1.65. Needs the plan, so it can be read only after OnCreate.
    /// </summary>
    public Vector3 Sign => Transform.PointOut(new Vector3(0, -.95f, -_plan.Depth * Cell / 2 - .35f));

    protected override void OnCreate()
    {
        _plan = Plans[Asset];
        _ground = Object
            .Add("Ground", o => (o.Transform.LocalScale, o.Transform.LocalPosition) = (new(Cell), Corner(_plan)))
            .Add<Diorama>(d =>
            {
                d.Palette = _plan.Palette ?? Palette.Act1;
                d.Map = _plan.Map;
                d.Heights = _plan.Heights;
                d.Whole = true;
                d.Weight = .62f;
                // A length is the same in each run, which a string's hash code is not; camp, lift
                // and pump share the seed 4.
                d.Seed = Asset.Length;
            });
        _ground.Object.Find("Ground")!.Get<MeshRenderer>()!.Own().BothSides = true; // rock that is seen from its corners
        _plan.Furnish(_ground.Props, _ground.Object);
        PlaceHero();
    }

    /// <summary>
    /// Cells sit on whole numbers from 0, so the middle of 5 is 2, not 2.5: a 5 by 5 plan starts at
    /// -1.04, and cell 2 lands on 2 * .52 - 1.04 = 0.
    /// </summary>
    private static Vector3 Corner(Plan plan) => new Vector3(plan.Width - 1, 0, plan.Depth - 1) * (-Cell / 2);

    /// <summary>Where somebody can stand, as near to the viewer as there is.</summary>
    private void PlaceHero()
    {
        if (_hero != null)
            _hero.Active = HasPlayer;
        if (_hero != null || !HasPlayer || _ground == null)
            return;
        // The lowest score wins: a row costs 1, a cell sideways .3. Even in the widest plan, 6
        // cells, row 0 scores at most .9, so the nearer row wins and the middle decides only
        // within it. With 5 columns, 2 and 3 tie at .15 and the stable sort keeps 2. If nothing is
        // free, the default is cell (0, 0).
        var free = (
            from z in Enumerable.Range(0, _plan.Depth)
            from x in Enumerable.Range(0, _plan.Width)
            where _ground.IsFree(x, z)
            orderby z + .3f * MathF.Abs(x - _plan.Width / 2f)
            select (x, z)
        ).FirstOrDefault();
        _hero = _ground.Object.Add("Surveyor", o =>
        {
            o.Transform.LocalPosition = new(free.x, _ground.Terrain[free.x, free.z].Height, free.z);
            o.Transform.LocalEuler = new(0, 165, 0);
            o.Transform.LocalScale = new(1.15f);
            o.Add<Figure>(f => f.Being = Moor.Surveyor.Make());
        });
    }

    /// <summary>
    /// What an island is known by, or else its largest thing, as a pale shape that rises behind the cloud, whatever its size.
    /// </summary>
    public static SceneObject Outline(SceneObject parent, string asset)
    {
        const float Wide = 1.9f,
            High = 1.7f,
            Foot = -.95f,
            Behind = 1;
        var plan = Plans[asset];
        var outline = parent.Add("Outline");
        var things = outline.Add("Things", o => (o.Transform.LocalScale, o.Transform.LocalEuler) = (new(Cell), new(0, 24, 0)));
        plan.Furnish(new Props(plan.Palette ?? Palette.Act1) { Ink = 0 }, things);
        var all = things.AllBelow<MeshRenderer>();
        var largest = things.Find(Landmark)?.GetBelow<MeshRenderer>() ?? all.MaxBy(static r => r.Bounds.Radius)!;
        (largest.Material, largest.CastsShadow) = (Materials.Outline, false);
        // Goes through a copy, so that destroying a child cannot disturb the loop. The child that
        // holds the chosen mesh stays, and the loops below switch off the rest inside it.
        foreach (var other in things.Children.ToArray())
            if (!other.AllBelow<MeshRenderer>().Contains(largest))
                other.Destroy();
        foreach (var other in things.AllBelow<MeshRenderer>())
            other.Enabled = other == largest;
        foreach (var light in things.AllBelow<FakeLightHandler>())
            light.Enabled = false;
        foreach (var halo in things.AllBelow<Halo>())
            halo.Enabled = false;
        var (low, high) = Ends(largest, outline.Transform);
        // The tighter limit decides. A shape 2 wide and 1 high gets min(.95, 1.7) = .95; one 1
        // wide and 2 high gets min(1.9, .85) = .85 and fills the full height. The position then
        // brings the middle of its top to y .75 and z 1.
        float scale = MathF.Min(Wide / MathF.Max(high.X - low.X, high.Z - low.Z), High / (high.Y - low.Y));
        outline.Transform.LocalScale = new(scale);
        // the top of all of them is as high, or a wide thing would stay behind the cloud
        outline.Transform.LocalPosition =
            new Vector3(-(low.X + high.X) / 2, -high.Y, -(low.Z + high.Z) / 2) * scale + new Vector3(0, Foot + High, Behind);
        return outline;
    }

    /// <summary>How far a thing reaches, as its parent measures it.</summary>
    private static (Vector3 Low, Vector3 High) Ends(MeshRenderer thing, Transform within)
    {
        Vector3 low = new(float.MaxValue),
            high = new(float.MinValue);
        foreach (var vertex in thing.Mesh!.Vertices)
        {
            // Out to the world and back in, so the outline's own place and scale cancel out and
            // only what lies below it counts.
            var at = within.PointIn(thing.Transform.PointOut(vertex.Position));
            (low, high) = (Vector3.Min(low, at), Vector3.Max(high, at));
        }
        return (low, high);
    }
}
