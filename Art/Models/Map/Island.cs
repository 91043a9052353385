using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Map;

namespace Quarrymoor.Art.Models.Map;

/// <summary>A place of the moor as the map shows it: a few cells of its ground, and the one thing that it is known by.</summary>
public sealed class Island : Component, IMapIsland
{
    private const float Under = 1.4f, RiseTime = 1.4f, Cell = .52f;

    private delegate void Furnish(Props props, SceneObject ground);
    /// <param name="Heights">as in a <see cref="Diorama"/></param>
    private sealed record Plan(string Map, string Heights, Furnish Furnish, Palette? Palette = null);

    private static readonly Dictionary<string, Plan> Plans = new()
    {
        ["camp"] = new("~'\"~\n\"...\n....\n'..\"", "", (props, ground) =>
        {
            Sights.Add(ground, "Tower", (b, p) => Camp.Landmarks.LampTower(b, p), new(1.1f, 0, 2.1f), .95f);
            Sights.Add(ground, "Tent", (b, p) => Camp.Landmarks.Tent(b, p, new(0x8C6596, 0x74507E, 0xB48CBC, 0x4C3458)), new(2.5f, 0, 2.1f), 1);
            props["campfire"].Place(ground, new(1.9f, 0, .5f)).Transform.LocalScale = new(1.5f);
        }),
        ["gatehouse"] = new("~...~\n#...#\n\"...'\n'...\"\n~\".\"~", "", (props, ground) =>
        {
            props["gatehouse"].Place(ground, new(2, 0, 3));
            props["gate"].Place(ground, new(2, 0, 2.74f));
            props["pennant"].Place(ground, new(.98f, 3.4f, 3.06f)).Get<Engine.Motion.Clips>()!.Play("Wave");
            props["lamppost"].Place(ground, new(3.1f, 0, 1.2f));
        }),
        ["steps"] = new("\"T..'\n'\"/\"\"\n\"..\"'\n\"/'\"\"\n~..\"~", "44444\n44344\n22222\n21222\n00000", (props, ground) => props["door"].Place(ground, new(2.5f, 1.5f, 4)).Transform.LocalScale = new(1.15f)),
        ["countinghouse"] = new("~'\"'~\n\"...\"\n.....\n'...\"", "", (props, ground) =>
        {
            Sights.Add(ground, "Counting house", Sights.CountingHouse, new(2, 0, 1.95f), 1.05f);
            Sights.Add(ground, "Abacus", Sights.Abacus, new(3.4f, 0, .45f), 1.1f, -18);
        }),
        ["mirrors"] = new("\"'..\"~\n......\n'....\"\n~\".\"'~", "", (props, ground) =>
        {
            foreach (var (x, z, turn) in new[] { (.6f, 2.5f, 225f), (2.5f, 1, 45), (4.4f, 2.5f, 225) }) props["mirror"].Place(ground, new(x, 0, z), turn).Transform.LocalScale = new(1.9f);
            Sights.Add(ground, "Beam", Sights.Beams, default, 1);
        }),
        ["lift"] = new("\"T.'\n\"..\"\n'..\"\n~.\"~", "5555\n5555\n0000\n0000", (props, ground) => props["lift"].Place(ground, new(1.5f, 0, 1.1f)).Transform.LocalScale = new(1.1f)),
        ["sluice"] = new("#####\n#...#\n:...'\n~:.:~", "22222\n00000\n00000\n00000", (props, ground) =>
        {
            props["grate"].Place(ground, new(2, .3f, 2.9f)).Transform.LocalScale = new(1.6f, 1.6f, 1);
            props["valve"].Place(ground, new(3.2f, 0, 1.6f)).Transform.LocalScale = new(1.5f);
        }, Palette.Act2),
        ["barrows"] = new("#.-.#\n#.-.#\n'.-..\n~...'", "00000\n00000\n00000\n00000", (props, ground) =>
        {
            props["wagon"].Place(ground, new(2.7f, 0, .5f), 70);
            foreach (var at in new Vector3[] { new(1, 0, 2.4f), new(3, 0, 2.7f) }) props["block"].Place(ground, at).Transform.LocalScale = new(1.15f);
        }, Palette.Act2),
        ["dimstair"] = new("###~\n#..#\n#/.'\n'/.~\n~..~", "4444\n4444\n4322\n0100\n0000", (props, ground) => props["walllamplit"].Place(ground, new(2, 1.5f, 3.4f)).Transform.LocalScale = new(1.8f), Palette.Act2),
        ["filters"] = new("##.##\n#...'\n.....\n~'.\"~", "", (props, ground) =>
        {
            props["lasersource"].Place(ground, new(.4f, 0, 1.2f), 90).Transform.LocalScale = new(1.5f);
            props["mirror"].Place(ground, new(2.4f, 0, 1.2f), 225).Transform.LocalScale = new(1.7f);
            props["lasertarget"].Place(ground, new(2.4f, 0, 2.8f), 180).Transform.LocalScale = new(1.5f);
        }, Palette.Act2),
        ["pump"] = new("~###~\n#...#\n:...:\n:.'.:\n~:::~", "02220\n22222\n00000\n00000\n00000", (props, ground) => props["valve"].Place(ground, new(2, .75f, 2.9f)).Transform.LocalScale = new(2.6f), Palette.Act2),
    };

    /// <summary>Every island that is drawn.</summary>
    public static IReadOnlyCollection<string> Assets => Plans.Keys;

    private Diorama _ground = null!;
    private float _risen, _depth;
    private Vector3 _place;

    public string Asset { get; set; } = "gatehouse";
    public bool Known { get; set; }
    public Vector3 Sign => Transform.PointOut(new Vector3(0, -.25f, -_ground.Terrain.Depth * Cell / 2 - .25f));
    /// <summary>Where it stands when it is known.</summary>
    public Vector3 Place { get => _place; set { _place = value; Stand(); } }
    /// <summary>From 0, in the fog, to 1.</summary>
    public float Risen => _risen;

    protected override void OnCreate()
    {
        var plan = Plans[Asset];
        _ground = Object.Add("Ground", o => o.Transform.LocalScale = new(Cell)).Add<Diorama>(d => (d.Palette, d.Map, d.Heights, d.Whole, d.Rooted, d.Seed) = (plan.Palette ?? Palette.Act1, plan.Map, plan.Heights, true, true, Asset.Length));
        _ground.Transform.LocalPosition = new Vector3(_ground.Terrain.Width - 1, 0, _ground.Terrain.Depth - 1) * (-Cell / 2);
        _ground.Object.Find("Ground")!.Get<MeshRenderer>()!.Own().BothSides = true;              // rock that is seen from its corners
        plan.Furnish(_ground.Props, _ground.Object);
        _depth = Under + Cell * .375f * plan.Heights.Max(static c => (int?)Math.Max(c - '0', 0)).GetValueOrDefault();       // only what is tall looks out
        Object.Add<Collider>(c => (c.Size, c.Center) = (new(_ground.Terrain.Width * Cell, 2, _ground.Terrain.Depth * Cell), new(0, .4f, 0)));
        _risen = Known ? 1 : 0;
        Stand();
    }

    protected override void OnEnable() => Host.Get<MapIslands>().All.Add(this);
    protected override void OnDisable() => Host.Get<MapIslands>().All.Remove(this);

    protected override void Update()
    {
        float to = Known ? 1 : 0;
        if (_risen == to) return;
        _risen = Math.Clamp(_risen + MathF.CopySign(Host.Clock.Delta / RiseTime, to - _risen), 0, 1);
        Stand();
    }

    private void Stand() => Transform.LocalPosition = _place + new Vector3(0, -_depth * (1 - Engine.Motion.Ease.InOutQuad(_risen)), 0);
}
