using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Light;

namespace Quarrymoor.Art.Models.Places;

/// <summary>Sun, air and clouds around a place, and the pools of light in it: everything that makes the light of a mood.</summary>
public sealed class Surroundings : Component
{
    /// <summary>From below the floor to above the roofs: where the lights of a place are seen.</summary>
    private const float Lowest = -.5f, Highest = 3.5f, Around = 2, ReachOfLights = .45f;
    private const int Texels = 512;

    private readonly Texture _pools = Texture.Empty("Pools of light", Texels, Texels);
    private int _lamps, _drawn = -1;

    public Mood Mood { get; set; } = Mood.Act1Day;
    /// <summary>The first and the last cell.</summary>
    public (Vector2 Low, Vector2 High) Place { get; set; } = (default, new(11, 11));
    public Camera Camera { get; set; } = null!;
    public bool HasClouds { get; set; } = true;
    public Sun Sun { get; private set; } = null!;

    private Vector2 Middle => (Place.Low + Place.High) / 2;

    protected override void OnCreate()
    {
        var size = Place.High - Place.Low;
        Sun = Object.Add("Sun").Add<Sun>(s => (s.Center, s.Extent) = (new(Middle.X, 0, Middle.Y), MathF.Max(19, MathF.Max(size.X, size.Y) + 7)));
        Camera.Object.Show("Air", Sheet, new(0, 0, 10), Materials.Air, shadow: false);
        Mood.Apply(Host, Sun, Camera);
        if (HasClouds) Clouds.Around(Object, Middle, Vector2.Max((size - new Vector2(11)) / 2, Vector2.Zero));
        Object.Add("Bird").Add<Bird>(b => b.Around = new(Middle.X, 0, Middle.Y));
        for (int i = 0; i < 4; i++) Mood.SetLamp(Host, i, default, 0, default);
    }

    private static readonly Mesh Sheet = new("air", [new(new(-1, -1, 0), default, Vector4.One), new(new(1, -1, 0), default, Vector4.One), new(new(1, 1, 0), default, Vector4.One), new(new(-1, 1, 0), default, Vector4.One)], [0, 3, 2, 0, 2, 1]);

    /// <summary>Lights that came, went or changed are drawn once.</summary>
    protected override void LateUpdate()
    {
        var lights = Host.Get<FakeLights>();
        if (_drawn == lights.Version) return;
        _drawn = lights.Version;
        DrawPools(lights);
    }

    private void DrawPools(FakeLights lights)
    {
        Vector3 low = new(Place.Low.X - Around, Lowest, Place.Low.Y - Around), size = new Vector3(Place.High.X + Around, Highest, Place.High.Y + Around) - low;
        _pools.SetPixels(StaticLightAtlas.Draw(lights.All, low, size, Texels, ReachOfLights));
        var globals = Host.Get<Globals>();
        globals.Set("_GTLTex", _pools);
        globals.Set("_GUVW", Vector3.One / size);
        globals.Set("_GUVWOffset", -low);
        globals.Set("_GFLStaticMultiply", 1);
    }

    protected override void OnDisable() => Host.Get<Globals>().Set("_GFLStaticMultiply", 0);

    /// <summary>A lamp that lights its surroundings, unless the sun does it; there are four at most.</summary>
    public void Shine(Vector3 at, float radius, Vector3 color)
    {
        if (Mood != Mood.Act1Day && _lamps < 4) Mood.SetLamp(Host, _lamps++, at, radius, color);
    }

    /// <summary>Looks at a point from so far away, so steeply, with that heading.</summary>
    public void Aim(float distance, float tilt, Vector3 point, float heading = 0)
    {
        Camera.FieldOfView = 20;
        (Camera.Near, Camera.Far) = (MathF.Max(2, distance - 16), distance + 30);
        Camera.Transform.LocalEuler = new(tilt, heading, 0);
        Camera.Transform.LocalPosition = point - Camera.Transform.Forward * distance;
    }
}
