using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Look;

/// <summary>A time of day in an act: sun, air, fog, and how the finished picture is graded.</summary>
public sealed record Mood(string Name, Vector3 Sun, Vector3 SunColor, Vector3 Sky, Vector3 Ground, uint FogShade, uint FogA, uint FogB, float FogBegins, float FogFull, float Clouds, Vector3 Grade, Vector3 Shadows, Vector3 Tint)
{
    public static readonly Mood
        Act1Day = new("act1-day", new(-.72f, .55f, -.12f), new(.92f, .75f, .42f), new(.33f, .34f, .60f), new(.64f, .49f, .43f), 0x8496BE, 0xC4D0E8, 0xF8EADC, -.45f, -2.1f, .34f, new(.36f, 1.14f, .45f), new(.01f, 0, .035f), new(1.04f, 1.01f, .96f)),
        Act1Evening = new("act1-evening", new(-.86f, .36f, -.10f), new(1, .50f, .24f), new(.20f, .20f, .42f), new(.34f, .22f, .32f), 0x5F6496, 0xA996BE, 0xF0B090, -.45f, -2.1f, .34f, new(.25f, 1.14f, .45f), new(.015f, 0, .03f), new(1.06f, 1, .95f)),
        Act2 = new("act2", new(-.52f, .80f, -.16f), new(.92f, 1.12f, .62f), new(.15f, .34f, .34f), new(.18f, .28f, .26f), 0x14343E, 0x2C6664, 0x4A8A74, -1, -3, 0, new(.3f, 1.1f, .9f), new(0, .012f, .02f), new(1.02f, 1.03f, .97f)),
        Act3Night = new("act3-night", new(-.66f, .62f, -.12f), new(.50f, .56f, .86f), new(.16f, .17f, .36f), new(.62f, .26f, .16f), 0x4A2C44, 0xA8543E, 0xE88A4C, -.3f, -2.1f, .2f, new(.3f, 1.14f, .45f), new(.02f, 0, .03f), new(.98f, 1, 1.05f));

    public static readonly IReadOnlyList<Mood> All = [Act1Day, Act1Evening, Act2, Act3Night];

    /// <summary>Lets it hold for everything that is drawn.</summary>
    /// <param name="place">the middle of the location and half its size: beyond it the fog thickens</param>
    public void Apply(Host host, Vector2 place, Vector2 half, Sun sun, Camera camera)
    {
        var globals = host.Get<Globals>();
        sun.Towards = Vector3.Normalize(Sun);
        globals.Set("_GSunColor", SunColor);
        globals.Set("_GSky", Sky);
        globals.Set("_GGround", Ground);
        globals["_GFogShade"] = Engine.Text.Tint.Of(FogShade);
        globals["_GFogA"] = Engine.Text.Tint.Of(FogA);
        globals["_GFogB"] = Engine.Text.Tint.Of(FogB);
        globals["_GFogY"] = new(FogBegins, FogFull, 0, 0);
        globals["_GPlace"] = new(place.X, place.Y, half.X, half.Y);
        globals.Set("_GClouds", Clouds);
        var finish = camera.Finish ??= new Material("finish") { TestsDepth = false, WritesDepth = false };
        finish["Grade"] = new(Grade, 0);
        finish["Shadows"] = new(Shadows, 0);
        finish["SunTint"] = new(Tint, 0);
        camera.ClearColor = Engine.Text.Tint.Of(FogA);
    }

    /// <summary>Up to four lamps light their surroundings.</summary>
    public static void SetLamp(Host host, int index, Vector3 at, float radius, Vector3 color)
    {
        host.Get<Globals>()[$"_GLamp{index}"] = new(at, radius);
        host.Get<Globals>()[$"_GLampColor{index}"] = new(color, 0);
    }
}
