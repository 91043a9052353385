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
    public float Contrast = .3f, Saturation = 1.14f, DarkCorners = .7f;
    /// <summary>Added where the picture is dark, and over the corner from which the sky shines.</summary>
    public Vector4 Shadows, SunCorner = Vector4.One;
    /// <summary>The camera whose picture it is.</summary>
    public Camera? Camera;

    public override void ProcessGlobals()
    {
        Globals["_GCloud"] = CloudColor;
        Globals.Set("_GCloudShadows", CloudShadows);
        if (Camera == null) return;
        var finish = Camera.Finish ??= new Material("finish") { TestsDepth = false, WritesDepth = false };
        finish["Grade"] = new(Contrast, Saturation, DarkCorners, 0);
        finish["Shadows"] = Shadows;
        finish["SunTint"] = SunCorner;
    }
}
