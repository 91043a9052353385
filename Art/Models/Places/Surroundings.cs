using System.Numerics;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Light;

namespace Quarrymoor.Art.Models.Places;

/// <summary>Sun, air and clouds around a place, and the pools of light in it: everything that makes the light of a mood.</summary>
public sealed class Surroundings : Component
{
    /// <summary>The height at which its clouds lie.</summary>
    private const float Below = -5;
    private static readonly Mesh Sheet = MakeSheet();

    private int _lamps;

    /// <summary>The name of a preset.</summary>
    public string Mood { get; set; } = Look.Mood.Act1Day;

    /// <summary>The first and the last cell.</summary>
    public (Vector2 Low, Vector2 High) Place { get; set; } = (default, new(11, 11));
    public Camera Camera { get; set; } = null!;
    public bool HasClouds { get; set; } = true;
    public Sun Sun { get; private set; } = null!;
    public UnlitLightSystem Light { get; private set; } = null!;

    protected override void OnCreate()
    {
        var middle = (Place.Low + Place.High) / 2;
        Sun = Object.Add("Sun").Add<Sun>();
        Camera.Object.Show("Air", Sheet, new(0, 0, 10), Materials.Air, shadow: false);
        Light = Look.Mood.Light(Object, Mood, Sun, Camera, Place.Low, Place.High);
        var clouds = Light.FxAmbientBackgroundParams.FXAmbientPlaneHolder = Object.Add("Clouds");
        if (HasClouds)
            Clouds.Around(clouds, middle, Vector2.Max((Place.High - Place.Low - new Vector2(11)) / 2, Vector2.Zero));
        clouds.Transform.Position = new(0, Light.FxAmbientBackgroundParams.FxAmbientPlaneHolderDepth = Below, 0);
        Object.Add("Bird").Add<Bird>(b => b.Around = new(middle.X, 0, middle.Y));
        for (int i = 0; i < 4; i++)
            Look.Mood.SetLamp(Host, i, default, 0, default);
    }

    /// <summary>A lamp that lights its surroundings, unless the sun does it; there are four at most.</summary>
    public void Shine(Vector3 at, float radius, Vector3 color)
    {
        if (Mood != Look.Mood.Act1Day && _lamps < 4)
            Look.Mood.SetLamp(Host, _lamps++, at, radius, color);
    }

    /// <summary>Looks at a point from so far away, so steeply, with that heading.</summary>
    public void Aim(float distance, float tilt, Vector3 point, float heading = 0)
    {
        Camera.FieldOfView = 20;
        (Camera.Near, Camera.Far) = (MathF.Max(2, distance - 16), distance + 30);
        Camera.Transform.LocalEuler = new(tilt, heading, 0);
        Camera.Transform.LocalPosition = point - Camera.Transform.Forward * distance;
    }

    /// <summary>Strips from below to above, as many as the colours of the air need.</summary>
    private static Mesh MakeSheet()
    {
        const int Strips = 32;
        var vertices = new List<Vertex>();
        var triangles = new List<ushort>();
        for (int i = 0; i <= Strips; i++)
        {
            float y = 2f * i / Strips - 1;
            vertices.Add(new(new(-1, y, 0), default, Vector4.One));
            vertices.Add(new(new(1, y, 0), default, Vector4.One));
            if (i == 0)
                continue;
            int left = 2 * i - 2;
            triangles.AddRange([
                (ushort)left,
                (ushort)(left + 2),
                (ushort)(left + 3),
                (ushort)left,
                (ushort)(left + 3),
                (ushort)(left + 1),
            ]);
        }
        return new Mesh("air", [.. vertices], [.. triangles]);
    }
}
