using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Light;
using Quarrymoor.World.Map;

namespace Quarrymoor.Art.Models.Places;

/// <summary>
/// The air over the moor. What stands in it comes from the story: see Ui/Map. A wide window has the way from left to right in two rows, a
/// tall one upwards; the camera goes along it, and its clouds lag a little behind.
/// </summary>
public sealed class MapPlace : Component, IMapPlace
{
    /// <summary>How far apart the rows lie, and how far from the islands the edge of the picture.</summary>
    private const float Across = 4,
        Aside = 2.2f,
        Tilt = 48,
        Nearest = 26.2f,
        Longest = 60,
        Follows = .85f;

    /// <summary>A tall window has the islands a little nearer to each other.</summary>
    private const float Upwards = .9f;

    private SceneObject _sky = null!;
    private (float LooksAt, float Aspect) _shown;

    public Surroundings Surroundings { get; private set; } = null!;
    public float LooksAt { get; set; }
    public bool IsTall => Surroundings.Camera.Aspect < 1;

    public Vector3 PointAt(Vector2 place) =>
        IsTall ? new((place.Y - .5f) * Aside * 1.4f, 0, place.X * Upwards) : new(place.X, 0, place.Y * Across);

    protected override void OnCreate()
    {
        var camera = Object.Add("Camera").Add<Camera>();
        Surroundings = Object
            .Add("Surroundings")
            .Add<Surroundings>(s =>
            {
                s.Mood = Mood.Act1Day;
                s.Camera = camera;
                s.Place = (new(-8, -8), new(Longest, Longest));
                s.HasClouds = false;
            });
        _sky = Object.Add("Sky");
        Clouds.Around(_sky, default, new(1, -2));
        LateUpdate();
    }

    protected override void LateUpdate()
    {
        float aspect = Surroundings.Camera.Aspect;
        if ((LooksAt, aspect) is var now && now == _shown)
            return;
        bool turned = _shown.Aspect < 1 != aspect < 1;
        _shown = now;
        const float Slope = .353f; // how high a picture is for each unit of distance
        var middle = PointAt(new(LooksAt, .5f)) - new Vector3(0, 0, IsTall ? 0 : .4f);
        float width = IsTall ? Aside * 3.3f : 0;
        Surroundings.Sun.Center = middle;
        Surroundings.Aim(MathF.Max(Nearest, width / aspect / Slope), Tilt, middle);
        _sky.Transform.LocalPosition = middle * Follows + new Vector3(0, -5, 0);
        if (turned)
            Host.Get<FakeLights>().Changed();
    }
}
