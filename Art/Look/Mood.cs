using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Look;

/// <summary>A time of day in an act: sun, air, clouds, and how the finished picture is graded.</summary>
public sealed record Mood(string Name)
{
    /// <summary>Towards it.</summary>
    public required Vector3 Sun { get; init; }
    public required Vector3 SunColor { get; init; }
    /// <summary>The light that comes from above and from below.</summary>
    public required Vector3 Sky { get; init; }
    public required Vector3 Ground { get; init; }
    /// <summary>The colour of the air at the head and at the foot of the window, and that of a cloud in the light.</summary>
    public required uint AirTop { get; init; }
    public required uint AirFoot { get; init; }
    public required uint Cloud { get; init; }
    /// <summary>How much the shadows of drifting clouds darken the ground.</summary>
    public float CloudShadows { get; init; }
    /// <summary>Contrast, colour, dark corners.</summary>
    public required Vector3 Grade { get; init; }
    /// <summary>Added in the dark.</summary>
    public Vector3 Shadows { get; init; }
    /// <summary>At the corner from which the sun shines.</summary>
    public Vector3 Tint { get; init; } = Vector3.One;

    public static readonly Mood
        Act1Day = new("act1-day")
        {
            Sun = new(-.80f, .52f, -.16f), SunColor = new(.86f, .60f, .32f), Sky = new(.26f, .24f, .46f), Ground = new(.46f, .32f, .38f),
            AirTop = 0x3E6394, AirFoot = 0x82A6C2, Cloud = 0xD8DEE4, CloudShadows = .16f, Grade = new(.30f, 1.14f, .70f), Shadows = new(.01f, 0, .035f), Tint = new(1.04f, 1.01f, .96f),
        },
        Act1Evening = new("act1-evening")
        {
            Sun = new(-.86f, .36f, -.10f), SunColor = new(1, .50f, .24f), Sky = new(.20f, .20f, .42f), Ground = new(.34f, .22f, .32f),
            AirTop = 0x665C98, AirFoot = 0xD69C94, Cloud = 0xE8B4A4, CloudShadows = .16f, Grade = new(.25f, 1.14f, .60f), Shadows = new(.015f, 0, .03f), Tint = new(1.06f, 1, .95f),
        },
        Act2 = new("act2")
        {
            Sun = new(-.52f, .80f, -.16f), SunColor = new(.92f, 1.12f, .62f), Sky = new(.15f, .34f, .34f), Ground = new(.18f, .28f, .26f),
            AirTop = 0x10303C, AirFoot = 0x2F6E6A, Cloud = 0x6FB09C, Grade = new(.30f, 1.10f, .90f), Shadows = new(0, .012f, .02f), Tint = new(1.02f, 1.03f, .97f),
        },
        Act3Night = new("act3-night")
        {
            Sun = new(-.66f, .62f, -.12f), SunColor = new(.52f, .54f, .80f), Sky = new(.17f, .16f, .34f), Ground = new(.70f, .28f, .16f),
            AirTop = 0x241E40, AirFoot = 0x84404A, Cloud = 0xE0764A, Grade = new(.30f, 1.14f, .45f), Shadows = new(.02f, 0, .03f), Tint = new(.98f, 1, 1.05f),
        };

    public static readonly IReadOnlyList<Mood> All = [Act1Day, Act1Evening, Act2, Act3Night];

    /// <summary>Lets it hold for everything that is drawn.</summary>
    public void Apply(Host host, Sun sun, Camera camera)
    {
        var globals = host.Get<Globals>();
        sun.Towards = Vector3.Normalize(Sun);
        globals.Set("_GSunColor", SunColor);
        globals.Set("_GSky", Sky);
        globals.Set("_GGround", Ground);
        globals["_GAirTop"] = Engine.Text.Tint.Of(AirTop);
        globals["_GAirFoot"] = Engine.Text.Tint.Of(AirFoot);
        globals["_GCloud"] = Engine.Text.Tint.Of(Cloud);
        globals.Set("_GCloudShadows", CloudShadows);
        var finish = camera.Finish ??= new Material("finish") { TestsDepth = false, WritesDepth = false };
        finish["Grade"] = new(Grade, 0);
        finish["Shadows"] = new(Shadows, 0);
        finish["SunTint"] = new(Tint, 0);
        camera.ClearColor = Engine.Text.Tint.Of(AirFoot);
    }

    /// <summary>Up to four lamps light their surroundings.</summary>
    public static void SetLamp(Host host, int index, Vector3 at, float radius, Vector3 color)
    {
        host.Get<Globals>()[$"_GLamp{index}"] = new(at, radius);
        host.Get<Globals>()[$"_GLampColor{index}"] = new(color, 0);
    }
}
