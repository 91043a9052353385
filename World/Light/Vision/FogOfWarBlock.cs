using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Light.Vision;

/// <summary>The cells of one vision, and how they are covered: a tint leaves a shape in the mist, a fade nothing.</summary>
public sealed class FogOfWarBlock(int passId)
{
    /// <summary>The number of its vision.</summary>
    public int PassID { get; } = passId;

    /// <summary>0 red, a tint; 1 green, a fade.</summary>
    public int PassTypeID { get; private set; } = -1;

    /// <summary>Takes away instead of adding.</summary>
    public bool IsSubstractive { get; private set; }

    /// <summary>How far the mist reaches beyond each cell, in cells.</summary>
    public float VisionBorder { get; internal set; }
    public bool IsVisible { get; internal set; } = true;
    public IReadOnlyList<(int X, int Z)> TilePositions { get; internal set; } = [];

    public void Set_BlendType(int visionTypeId, int blendModeId)
    {
        PassTypeID = visionTypeId;
        if (blendModeId is 0 or 1)
            IsSubstractive = blendModeId == 1;
    }

    internal void SetType(VisionTypeEnum type)
    {
        if (type == VisionTypeEnum.tint)
            Set_BlendType(0, 0);
        else if (type == VisionTypeEnum.fade)
            Set_BlendType(1, 0);
    }
}

/// <summary>What one vision hides.</summary>
/// <param name="PassID">the number of the vision</param>
/// <param name="IsInverted">the vision shows these cells instead, so they do not count as fogged</param>
public sealed record FOWTilesCollection(int PassID, IReadOnlyList<(int X, int Z)> InvisibleTiles, bool IsInverted);
