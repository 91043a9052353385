using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Light;

namespace Quarrymoor.Art.Look;

/// <summary>The times of day, by the names of their presets in the content.</summary>
public static class Mood
{
    public const string Act1Day = "act1-day",
        Act1Evening = "act1-evening",
        Act2 = "act2",
        Act3Night = "act3-night";

    /// <summary>From below the floor to above the roofs, and so far around it: where the lights of a place are seen.</summary>
    private const float Lowest = -.5f,
        Highest = 3.5f,
        Around = 2;

    /// <summary>Lets a preset hold for everything that is drawn.</summary>
    /// <param name="low">the first cell of the place</param>
    /// <param name="high">the last one</param>
    public static UnlitLightSystem Light(SceneObject on, string preset, Sun sun, Camera camera, Vector2 low, Vector2 high)
    {
        var system = on.Add<UnlitLightSystem>();
        system.Sun = sun;
        system.PictureParams.Camera = camera;
        system.PresetManager.Read(on.Host);
        var (size, middle) = (high - low + new Vector2(2 * Around), (low + high) / 2);
        (system.MainShadowProjectionParams.Center, system.MainShadowProjectionParams.CameraSize) = (
            new(middle.X, 0, middle.Y),
            Math.Clamp(MathF.Max(size.X, size.Y) + 4, 19, 42)
        );
        system.FxFogOfWarParams.RBlur = .01f;
        system.WorldCameraProximityParams.RecomputeAfterDistance = 6; // as far as a map of 42 reaches beyond the window
        if (system.PresetManager.PresetList.Count > 0)
            system.PresetManager.Load(system.PresetManager.IndexOf(preset), system);
        system.UvwParams.SetUVWDimensionPosition(new(size.X, Highest - Lowest, size.Y), new(middle.X, Lowest, middle.Y), new(.5f, 0, .5f));
        system.UvParams.SetUVDimensionPosition(new(size.X, 0, size.Y), new(middle.X, 0, middle.Y), new(.5f));
        system.Runtime_ForceUpdate_Parameters();
        return system;
    }

    /// <summary>Up to four lamps light their surroundings.</summary>
    public static void SetLamp(Host host, int index, Vector3 at, float radius, Vector3 color)
    {
        host.Get<Globals>()[$"_GLamp{index}"] = new(at, radius);
        host.Get<Globals>()[$"_GLampColor{index}"] = new(color, 0);
    }
}
