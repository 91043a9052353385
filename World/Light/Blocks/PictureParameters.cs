using System.Numerics;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>What the finished picture of our game has besides: the colour of its clouds, its contrast, its dark corners.</summary>
public sealed class PictureParameters : LightBlock
{
    /// <summary>Of a cloud in the light.</summary>
    public Vector4 CloudColor = Vector4.One;

    /// <summary>How much the shadows of drifting clouds darken the ground.</summary>
    public float CloudShadows;
    public float Contrast = .3f,
        Saturation = 1.14f,
        DarkCorners = .7f;

    /// <summary>Added where the picture is dark, and over the corner from which the sky shines.</summary>
    public Vector4 Shadows,
        SunCorner = Vector4.One;

    /// <summary>The camera whose picture it is. Whoever takes its finish away sees the colours as they are.</summary>
    public Camera? Camera
    {
        get;
        set
        {
            field = value;
            if (value != null)
                value.Finish ??= new("finish") { TestsDepth = false, WritesDepth = false };
        }
    }

    public override void ProcessGlobals()
    {
        Globals["_GCloud"] = CloudColor;
        Globals.Set("_GCloudShadows", CloudShadows);
        Globals.Switch("CLOUD_SHADOWS", CloudShadows > 0); // reckoned at each corner of all that is seen
        if (Camera?.Finish is not { } finish)
            return;
        finish["Grade"] = new(Contrast, Saturation, DarkCorners, 0);
        finish["Shadows"] = Shadows;
        finish["SunTint"] = SunCorner;
    }
}
