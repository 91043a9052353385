using System.Numerics;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>The map of the sun's shadows: which square of the world it covers, and whether it is seen.</summary>
public sealed class MainShadowProjectionParameters : LightBlock
{
    public bool ShowShadows = true;
    /// <summary>
    /// The side of the square. What is larger is followed by the camera: see <see cref="WorldCameraProximityParameters"/>.
    /// </summary>
    public float CameraSize = 19;
    /// <summary>From -0.1 to 0.1: how far a surface lies before its own shadow.</summary>
    public float ShadowMapBias;
    public Vector3 Center;
    /// <summary>The sun falls through a grate high above.</summary>
    public bool FallsThroughGrate;
    public Engine.SceneObject? Grate;

    public override void ProcessParameters()
    {
        if (BaseSystem.Sun is { } sun) (sun.Center, sun.Extent) = (Center, CameraSize);
        if (Grate != null) Grate.Active = FallsThroughGrate;
    }

    public override void ProcessGlobals()
    {
        Globals.Set("_GSMBiasR", ShadowMapBias);
        Globals.Set("_GDynShadow", ShowShadows && BaseSystem.UseDynamicShadows ? 1 : 0);
    }
}

/// <summary>Brings the shadow map after the camera when that has gone far.</summary>
public sealed class WorldCameraProximityParameters : LightBlock
{
    public Engine.Transform? WorldCameraTransform;
    public float RecomputeAfterDistance = 30;
    public int ComputeNFrame = 10;
    public bool ConstantUpdate;
    private Vector3 _last;
    private float _distance;

    public void Process_Proximity()
    {
        if (WorldCameraTransform is not { } camera) return;
        if (_distance >= RecomputeAfterDistance) Follow(camera.Position);
        _distance = Vector3.Distance(camera.Position, _last);
    }

    private void Follow(Vector3 to)
    {
        _last = to;
        var shadows = BaseSystem.MainShadowProjectionParams;
        shadows.Center = BaseSystem.Inside(to, shadows.CameraSize / 2);
        shadows.ProcessParameters();
    }
}
