/*
 * Keeps the settings of two fogs, one by height and one by distance, and hands them to the
 * shaders. ProcessParameters gives each its own list from the preset manager, and GenerateRamps
 * draws the gradients in use into textures. ProcessGlobals then publishes each texture along with
 * five numbers.
 */
using System.Numerics;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>Fog that lies low, and fog that lies far from the middle of a place.</summary>
public sealed class WorldFogParameters : LightBlock
{
    private static readonly Vector4 Half = new(0, 0, 0, .5f);

    public readonly GradientOverride Height = new(.5f) { StartColor = Half, EndColor = Half },
        Distance = new(.5f) { StartColor = Half, EndColor = Half };

    /// <summary>It is thickest at the least height and gone at the greatest.</summary>
    public float HeightMaxValue = 5,
        HeightMinValue,
        HeightMultiply = 1,
        HeightAddition = 1,
        HeightUOffset;
    public float DistanceMaxValue = 5,
        DistanceMinValue,
        DistanceMultiply = 1,
        DistanceAddition = 1,
        DistanceUOffset;

    public override void ProcessParameters()
    {
        Height.Prepare(BaseSystem.PresetManager.HeightFog_List);
        Distance.Prepare(BaseSystem.PresetManager.DistanceFog_List);
    }

    public override void GenerateRamps()
    {
        // Multiply takes the product of both gradients' colours, alpha included: .5 along one side
        // and .5 along the other leave .25.
        Height.Used.Generate("FogHeight_Ramp", GenerateColorRamp.Multiply);
        Distance.Used.Generate("FogDistance_Ramp", GenerateColorRamp.Multiply);
    }

    public void ConvertOverridesToDefault()
    {
        Distance.ConvertToDefault();
        Height.ConvertToDefault();
    }

    public override void ProcessGlobals()
    {
        Publish("_GWFH", Height, HeightMaxValue, HeightMinValue, HeightMultiply, HeightAddition, HeightUOffset);
        Publish("_GWFD", Distance, DistanceMaxValue, DistanceMinValue, DistanceMultiply, DistanceAddition, DistanceUOffset);
    }

    /// <summary>
    /// The name is a prefix, so "_GWFH" gives "_GWFHMaxValue"; the endings are shared by both fogs.
    /// </summary>
    private void Publish(string name, GradientOverride ramp, float max, float min, float multiply, float addition, float offset)
    {
        // Before a ramp is drawn there is no texture, so its global stays as it was, while the
        // numbers are still set.
        if (ramp.Used.RampTexture is { } texture)
            Globals.Set(name + "Texture", texture);
        Globals.Set(name + "MaxValue", max);
        Globals.Set(name + "MinValue", min);
        Globals.Set(name + "Multiply", multiply);
        Globals.Set(name + "Additive", addition);
        Globals.Set(name + "UOffset", offset);
    }
}
