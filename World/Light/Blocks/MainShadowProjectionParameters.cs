using System.Numerics;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>The map of the sun's shadows: which square of the world it covers, and whether it is seen.</summary>
public sealed class MainShadowProjectionParameters : LightBlock
{
    public bool ShowShadows = true;

    /// <summary>The sun is reckoned in every frame, for a scene whose hours pass.</summary>
    public bool ConstantUpdate;

    /// <summary>
    /// The side of the square. What is larger is followed by the camera: see <see cref="WorldCameraProximityParameters"/>.
    /// </summary>
    public float CameraSize = 19;

    /// <summary>The square stands at whole parts of a unit, this many in each, so that borders of shadows don't creep.</summary>
    public float ShadowPositionPosterize = 24;

    /// <summary>From -0.1 to 0.1: how far a surface lies before its own shadow.</summary>
    public float ShadowMapBias;
    public Vector3 Center;

    /// <summary>Shaders reckon the shadow of a grate high above, which nobody sees.</summary>
    public const string Grate = "GRATE";

    /// <summary>The sun falls through it.</summary>
    public bool FallsThroughGrate;

    public override void ProcessParameters()
    {
        if (BaseSystem.Sun is not { } sun)
            return;
        float Stand(float at) => RuntimeCommonClasses.RoundFloat(at, ShadowPositionPosterize);
        (sun.Center, sun.Extent) = (new(Stand(Center.X), Center.Y, Stand(Center.Z)), CameraSize);
    }

    public override void ProcessGlobals()
    {
        Globals.Switch(Grate, FallsThroughGrate);
        Globals.Set("_GSMBiasR", ShadowMapBias);
        Globals.Set("_GDynShadow", ShowShadows && BaseSystem.UseDynamicShadows ? 1 : 0);
    }
}

/// <summary>Brings the shadow map after the camera when that has gone far.</summary>
public sealed class WorldCameraProximityParameters : LightBlock
{
    /// <summary>What the camera looks at.</summary>
    public Engine.Transform? WorldCameraTransform;
    public float RecomputeAfterDistance = 30;
    public int ComputeNFrame = 10;

    /// <summary>The map follows every step.</summary>
    public bool ConstantUpdate;

    /// <summary>A map that covers the whole place stays where it is.</summary>
    public void Process_Proximity()
    {
        if (WorldCameraTransform is not { } camera)
            return;
        var shadows = BaseSystem.MainShadowProjectionParams;
        var wanted = BaseSystem.Inside(camera.Position, shadows.CameraSize / 2);
        if (wanted == shadows.Center || !ConstantUpdate && Vector3.Distance(wanted, shadows.Center) < RecomputeAfterDistance)
            return;
        shadows.Center = wanted;
        shadows.ProcessParameters();
    }
}
