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
    private const float Under = 1.4f, RiseTime = 1.4f, AtOnce = .5f, Cell = .52f;

    private delegate void Furnish(Props props, SceneObject ground);
    /// <param name="Heights">as in a <see cref="Diorama"/></param>
    private sealed record Plan(string Map, string Heights, Furnish Furnish, Palette? Palette = null)
    {
        public int Width { get; } = Map.IndexOf('\n');
        public int Depth { get; } = Map.Count(static c => c == '\n') + 1;
    }

    private static readonly Dictionary<string, Plan> Plans = new()
    {
        ["camp"] = new("~'\"~\n\"...\n....\n'..\"", "", (props, ground) =>
        {
            Sights.Add(ground, "Tower", (b, p) => Camp.Landmarks.LampTower(b, p), new(1.1f, 0, 2.1f), .95f);
            Sights.Add(ground, "Tent", (b, p) =>
                Camp.Landmarks.Tent(b, p, new(0x8C6596, 0x74507E, 0xB48CBC, 0x4C3458)), new(2.5f, 0, 2.1f), 1);
            props["campfire"].Place(ground, new(1.9f, 0, .5f)).Transform.LocalScale = new(1.5f);
        }),
        ["gatehouse"] = new("~...~\n#...#\n\"...'\n'...\"\n~\".\"~", "", (props, ground) =>
        {
            props["gatehouse"].Place(ground, new(2, 0, 3));
            props["gate"].Place(ground, new(2, 0, 3));
            props["pennant"].Place(ground, new(.98f, 3.4f, 3.06f)).Get<Engine.Motion.Clips>()!.Play("Wave");
            props["lamppost"].Place(ground, new(3.1f, 0, 1.2f));
        }),
        ["steps"] = new("\"T..'\n'\"/\"\"\n\"..\"'\n\"/'\"\"\n~..\"~", "44444\n44344\n22222\n21222\n00000", (props, ground) =>
        props["door"].Place(ground, new(2.5f, 1.5f, 4)).Transform.LocalScale = new(1.15f)),
        ["countinghouse"] = new("~'\"'~\n\"...\"\n.....\n'...\"", "", (props, ground) =>
        {
            Sights.Add(ground, "Counting house", Sights.CountingHouse, new(2, 0, 1.95f), 1.05f);
            Sights.Add(ground, "Abacus", Sights.Abacus, new(3.4f, 0, .45f), 1.1f, -18);
        }),
        ["mirrors"] = new("\"'..\"~\n......\n'....\"\n~\".\"'~", "", (props, ground) =>
        {
            foreach (var (x, z, turn) in new[] { (.6f, 2.5f, 225f), (2.5f, 1, 45), (4.4f, 2.5f, 225) })
                props["mirror"].Place(ground, new(x, 0, z), turn).Transform.LocalScale = new(1.9f);
            Sights.Add(ground, "Beam", Sights.Beams, default, 1);
        }),
        ["lift"] = new("\"T.'\n\"..\"\n'..\"\n~.\"~", "5555\n5555\n0000\n0000", (props, ground) =>
        props["lift"].Place(ground, new(1.5f, 0, 1.1f)).Transform.LocalScale = new(1.1f)),
        ["sluice"] = new("#####\n#...#\n:...'\n~:.:~", "22222\n00000\n00000\n00000", (props, ground) =>
        {
            props["grate"].Place(ground, new(2, .3f, 2.9f)).Transform.LocalScale = new(1.6f, 1.6f, 1);
            props["valve"].Place(ground, new(3.2f, 0, 1.6f)).Transform.LocalScale = new(1.5f);
        }, Palette.Act2),
        ["barrows"] = new("#.-.#\n#.-.#\n'.-..\n~...'", "00000\n00000\n00000\n00000", (props, ground) =>
        {
            props["wagon"].Place(ground, new(2.7f, 0, .5f), 70);
            foreach (var at in new Vector3[] { new(1, 0, 2.4f), new(3, 0, 2.7f) })
                props["block"].Place(ground, at).Transform.LocalScale = new(1.15f);
        }, Palette.Act2),
        ["dimstair"] = new("###~\n#..#\n#/.'\n'/.~\n~..~", "4444\n4444\n4322\n0100\n0000", (props, ground) =>
        props["walllamplit"].Place(ground, new(2, 1.5f, 3.4f)).Transform.LocalScale = new(1.8f), Palette.Act2),
        ["filters"] = new("##.##\n#...'\n.....\n~'.\"~", "", (props, ground) =>
        {
            props["lasersource"].Place(ground, new(.4f, 0, 1.2f), 90).Transform.LocalScale = new(1.5f);
            props["mirror"].Place(ground, new(2.4f, 0, 1.2f), 225).Transform.LocalScale = new(1.7f);
            props["lasertarget"].Place(ground, new(2.4f, 0, 2.8f), 180).Transform.LocalScale = new(1.5f);
        }, Palette.Act2),
        ["pump"] = new("~###~\n#...#\n:...:\n:.'.:\n~:::~", "02220\n22222\n00000\n00000\n00000", (props, ground) =>
        props["valve"].Place(ground, new(2, .75f, 2.9f)).Transform.LocalScale = new(2.6f), Palette.Act2),
    };

    /// <summary>Every island that is drawn.</summary>
    public static IReadOnlyCollection<string> Assets => Plans.Keys;

    private SceneObject? _shown, _guessed, _hero;
    private Plan _plan = null!;
    private double _began;
    private float _risen;
    private Vector3 _place;

    public string Asset { get; set; } = "gatehouse";
    public bool Known { get; set; }
    /// <summary>The first that nobody knows shows one dark outline in a closed cloud; of all others there is only cloud.</summary>
    public bool IsNext { get; set { if (field != value) { _guessed?.Destroy(); _guessed = null; } field = value; } }
    public bool HasPlayer { get; set; }
    public Vector3 Sign => Transform.PointOut(new Vector3(0, -.95f, -_plan.Depth * Cell / 2 - .35f));
    public Vector3 Place { get => _place; set { _place = value; Stand(); } }
    /// <summary>From 0, below its cloud, to 1.</summary>
    public float Risen => _risen;

    protected override void OnCreate()
    {
        (_plan, _began) = (Plans[Asset], Host.Clock.Time);
        Object.Add<Collider>(c => (c.Size, c.Center) = (new(_plan.Width * Cell, 2, _plan.Depth * Cell), new(0, .4f, 0)));
    }

    protected override void OnEnable() => Host.Get<MapIslands>().All.Add(this);
    protected override void OnDisable() => Host.Get<MapIslands>().All.Remove(this);

    protected override void Update()
    {
        if (Known && _shown == null) _shown = Build();
        if (HasPlayer && Known && _hero == null) _hero = PlaceHero();
        if (!Known && _guessed == null) _guessed = Guess();
        float to = Known ? 1 : 0;
        if (_risen == to) return;
        bool known = Host.Clock.Time < _began + AtOnce;                                         // what was known before does not rise again
        _risen = known ? to : Math.Clamp(_risen + MathF.CopySign(Host.Clock.Delta / RiseTime, to - _risen), 0, 1);
        if (_risen == 1) { _guessed?.Destroy(); _guessed = null; }
        Stand();
    }

    private void Stand()
    {
        Transform.LocalPosition = _place;
        float risen = Engine.Motion.Ease.InOutQuad(_risen);
        if (_shown != null) _shown.Transform.LocalPosition = new(0, -Under * (1 - risen), 0);
        if (_guessed != null) _guessed.Transform.LocalScale = new(MathF.Max(.01f, 1 - risen));
    }

    private SceneObject Build()
    {
        var shown = Object.Add("Island");
        var ground = shown.Add("Ground", o => (o.Transform.LocalScale, o.Transform.LocalPosition) = (new(Cell), Corner)).Add<Diorama>(d =>
            (d.Palette, d.Map, d.Heights, d.Whole, d.Weight, d.Seed) =
            (_plan.Palette ?? Palette.Act1, _plan.Map, _plan.Heights, true, .62f, Asset.Length));
        ground.Object.Find("Ground")!.Get<MeshRenderer>()!.Own().BothSides = true;              // rock that is seen from its corners
        _plan.Furnish(ground.Props, ground.Object);
        return shown;
    }

    private Vector3 Corner => new Vector3(_plan.Width - 1, 0, _plan.Depth - 1) * (-Cell / 2);

    /// <summary>Where somebody can stand, as near to the viewer as there is.</summary>
    private SceneObject PlaceHero()
    {
        var ground = _shown!.Find("Ground")!.Get<Diorama>()!;
        var free =
            (from z in Enumerable.Range(0, _plan.Depth) from x in Enumerable.Range(0, _plan.Width) where ground.IsFree(x,
            z) orderby z + .3f * MathF.Abs(x - _plan.Width / 2f) select (x, z)).FirstOrDefault();
        return ground.Object.Add("Surveyor", o =>
        {
            (o.Transform.LocalPosition, o.Transform.LocalEuler, o.Transform.LocalScale) =
                (new(free.x, ground.Terrain[free.x, free.z].Height, free.z), new(0, 165, 0), new(1.15f));
            o.Add<Figure>(f => f.Being = Moor.Surveyor.Make());
        });
    }

    /// <summary>A bank of two clouds, the larger behind the outline, the smaller before it, and a ring of gold around it.</summary>
    private SceneObject Guess() => Object.Add("Cloud", o =>
    {
        Clouds.Place(o, Asset.Length, new(-.1f, -.55f, .45f), 4, Materials.Bank).Transform.LocalScale = new(2, 2.5f, 2);
        Clouds.Place(o, Asset.Length + 1, new(.15f, -.6f, -.55f), 3.4f, Materials.Bank).Transform.LocalScale = new(1.7f, 2.5f, 1.7f);
        if (!IsNext) return;
        o.Show("Ring", Ring, new(0, -.7f, 0), shadow: false);
        var outline = o.Add("Outline", g =>
            (g.Transform.LocalScale, g.Transform.LocalPosition) = (new(Cell), Corner - new Vector3(0, .3f, 0)));
        _plan.Furnish(new Props(_plan.Palette ?? Palette.Act1), outline);
        var things = outline.AllBelow<MeshRenderer>();
        var largest = things.MaxBy(static r => r.Bounds.Radius)!;
        outline.Transform.LocalEuler = new(0, 24, 0);
        (largest.Material, largest.CastsShadow) = (Materials.Outline, false);
        foreach (var other in things) other.Enabled = other == largest;
        foreach (var light in outline.AllBelow<FakeLightHandler>()) light.Enabled = false;
        foreach (var halo in outline.AllBelow<Halo>()) halo.Enabled = false;
    });

    private static readonly Mesh Ring = MakeRing();

    private static Mesh MakeRing()
    {
        const int Sides = 48;
        var b = new MeshBuilder { Glow = .1f };
        Vector4 inner = Tint.Of(0xFFD071), outer = Tint.Of(0xE09A3C);
        for (int i = 0; i < Sides; i++)
        {
            float a = i * MathF.Tau / Sides, c = (i + 1) * MathF.Tau / Sides;
            b.Quad(MeshBuilder.Round(a, 1.62f, 0), MeshBuilder.Round(c, 1.62f, 0), MeshBuilder.Round(c, 1.74f, 0),
                MeshBuilder.Round(a, 1.74f, 0), inner, inner, outer, outer);
        }
        return b.Build("ring");
    }
}
