using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.Map;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Light;

namespace Quarrymoor.Art.Models.Places;

/// <summary>
/// The moor from above: the terraces that the player knows as islands, a ring of gold round the next one, and beyond it only
/// cloud. A wide window has them in two rows, a tall one above each other. It brings its own light and camera.
/// </summary>
public sealed class MapPlace : Component
{
    private static readonly string[] Way = ["camp", "gatehouse", "steps", "countinghouse", "mirrors", "lift", "sluice"];
    /// <summary>How far apart the islands lie, and how far from the last one the edge of the picture.</summary>
    private const float Along = 3.2f, Across = 4, Aside = 2.2f, Tilt = 48, Nearest = 25.4f, Beyond = 2;

    private readonly List<Island> _islands = [];
    private SceneObject? _paths;
    private (bool Tall, int Known, float Aspect) _laid;

    public Surroundings Surroundings { get; private set; } = null!;
    public Island this[string asset] => _islands.Find(i => i.Asset == asset)!;

    protected override void OnCreate()
    {
        foreach (string asset in Way) _islands.Add(Object.Add(asset).Add<Island>(i => (i.Asset, i.Known) = (asset, asset == "camp")));
        var camera = Object.Add("Camera").Add<Camera>();
        Surroundings = Object.Add("Surroundings")
            .Add<Surroundings>(s =>
            (s.Mood, s.Camera, s.Place, s.HasClouds) = (Mood.Act1Day, camera, (new(-3, -3), new(Way.Length * Along, Way.Length * Along)),
            false));
        Arrange();
    }

    protected override void Update() => Arrange();

    /// <summary>Anew when an island was found or the window has got another shape.</summary>
    private void Arrange()
    {
        int known = _islands.FindLastIndex(static i => i.Known) + 1;
        float aspect = Surroundings.Camera.Aspect;
        if ((aspect < 1, known, aspect) is var now && now == _laid) return;
        _laid = now;
        int next = Math.Min(known, _islands.Count - 1);
        for (int i = 0; i < _islands.Count; i++)
        {
            _islands[i].IsNext = i == known;
            _islands[i].Place = now.Item1 ? new(i % 2 == 0 ? -Aside * .7f : Aside * .7f, 0, i * Along * .9f)
                : new(i * Along, 0, i % 2 == 0 ? 0 : Across);
            _islands[i].Object.Active = i <= next + Beyond;
        }
        Look(next, aspect);
        LayPaths(next, aspect);
        Host.Get<FakeLights>().Changed();
    }

    /// <summary>At everything from the camp to the next island.</summary>
    private void Look(int next, float aspect)
    {
        const float Slope = .353f;                                        // how high a picture is for each unit of distance
        Vector3 last = _islands[next].Place, middle = aspect < 1 ? new(0, 0, last.Z / 2) : new(last.X / 2 + .5f, 0, Across / 2 - .2f);
        float width = (aspect < 1 ? Aside * 1.4f : last.X) + 2 * Aside + 1, depth = (aspect < 1 ? last.Z : Across) * .75f + 4.5f;
        Surroundings.Sun.Center = middle;
        Surroundings.Aim(MathF.Max(Nearest, MathF.Max(width / aspect, depth) / Slope), Tilt, middle);
    }

    private void LayPaths(int next, float aspect)
    {
        _paths?.Destroy();
        _paths = Object.Add("Paths");
        var sky = _paths.Add("Sky", static o => o.Transform.LocalPosition = new(0, -5, 0));
        var middle = Surroundings.Sun.Center;
        Clouds.Around(sky, new(middle.X, middle.Z), aspect < 1 ? new(-6, 3) : new(next > 3 ? 3 : -3, -2));
        for (int i = 0; i < next; i++)
        {
            var b = new MeshBuilder();
            Vector3 from = _islands[i].Place, to = _islands[i + 1].Place, way = Space.Normalize(to - from) * 1.5f, low = new(0, .5f, 0);
            Sights.Path(b, Palette.Act1, from + way - low, to - way - low, i);
            _paths.Show("Path", b.Build("path"));
        }
    }
}
