using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.Map;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Places;

/// <summary>
/// The moor from above: its terraces as islands in a sea of fog, from the camp to where the next act begins. A wide window
/// has them in a row, a tall one above each other. It brings its own light and camera.
/// </summary>
public sealed class MapPlace : Component
{
    private static readonly string[] Way = ["camp", "gatehouse", "steps", "countinghouse", "mirrors", "lift", "sluice"];
    private static readonly Mood Air = Mood.Act1Day with { FogBegins = .05f, FogFull = -1.05f };

    private readonly List<Island> _islands = [];
    private readonly List<SceneObject> _paths = [];
    private bool? _tall;

    public Surroundings Surroundings { get; private set; } = null!;
    public Island this[string asset] => _islands.Find(i => i.Asset == asset)!;

    protected override void OnCreate()
    {
        foreach (string asset in Way) _islands.Add(Object.Add(asset).Add<Island>(i => (i.Asset, i.Known) = (asset, asset == "camp")));
        var camera = Object.Add("Camera").Add<Camera>();
        Surroundings = Object.Add("Surroundings").Add<Surroundings>(s => (s.Mood, s.Camera, s.Place, s.Islands) = (Air, camera, (new(-1, -1), new(19, 6)), true));
        Host.Get<Globals>()["_GPlace"] = new(0, 0, 100, 100);                   // the fog takes what lies low, and nothing because it is far
        Arrange();
    }

    protected override void Update()
    {
        Arrange();
        for (int i = 0; i < _paths.Count; i++)                                  // a way rises with the island that it leads to
            if (_paths[i].Transform.LocalPosition.Y != PathHeight(i)) _paths[i].Transform.LocalPosition = new(0, PathHeight(i), 0);
    }

    private float PathHeight(int i) => -1.1f * (1 - _islands[i + 1].Risen);

    private void Arrange()
    {
        bool tall = Surroundings.Camera.Aspect < 1;
        if (tall == _tall) return;
        _tall = tall;
        for (int i = 0; i < _islands.Count; i++)
            _islands[i].Place = tall ? new(i % 2 == 0 ? -1.9f : 1.9f, .1f * (i % 3), i * 2.75f) : new(i * 2.85f, .1f * (i % 3), i % 2 == 0 ? .6f : 5.2f);
        Surroundings.Sun.Center = tall ? new(0, 0, 8.2f) : new(8.55f, 0, 2.9f);
        if (tall) Surroundings.Aim(62, 52, Surroundings.Sun.Center);
        else Surroundings.Aim(34, 50, Surroundings.Sun.Center);
        LayPaths();
    }

    private void LayPaths()
    {
        foreach (var old in _paths) old.Destroy();
        _paths.Clear();
        for (int i = 0; i + 1 < _islands.Count; i++)
        {
            var b = new MeshBuilder();
            Vector3 from = _islands[i].Place, to = _islands[i + 1].Place, way = Space.Normalize(to - from) * 1.35f;
            Sights.Path(b, Palette.Act1, from + way - new Vector3(0, .34f, 0), to - way - new Vector3(0, .34f, 0), i);
            _paths.Add(Object.Show("Path", b.Build("path")).Object);
        }
    }
}
