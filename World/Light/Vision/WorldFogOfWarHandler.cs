/*
 * Holds one block for each vision number and works in two stages. The Vision_ methods only change
 * the blocks; the lists of hidden cells and the answer to taps stay as they were until
 * Compute_HiddenPositionList reckons them anew from all blocks. Whoever changes a vision must
 * therefore call it afterwards.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Light.Vision;

/// <summary>Keeps what lies under fog of war, and tells everybody which cells those are.</summary>
public sealed class WorldFogOfWarHandler
{
    private readonly List<FogOfWarBlock> _blocks = [];

    public IReadOnlyList<FogOfWarBlock> FOWBlocks => _blocks;

    /// <summary>The cells of each vision, none where it is hidden.</summary>
    public List<FOWTilesCollection> InvisibleTilesCollection { get; private set; } = [];

    /// <summary>Those of all visible ones together; a cell under two visions stands there twice.</summary>
    public List<(int X, int Z)> InvisibleTiles { get; private set; } = [];

    public void Vision_Update(int id, IReadOnlyList<(int X, int Z)> tilePositions, VisionTypeEnum visionType, float visionBorder)
    {
        if (Find(id) is not { } block)
            _blocks.Add(block = new(id));
        block.TilePositions = tilePositions;
        block.VisionBorder = visionBorder;
        block.IsVisible = true;
        // "hide" is neither tint nor fade, so SetType leaves the kind alone: a new block stays at
        // -1, an old one keeps what it had.
        block.SetType(visionType);
    }

    public void Vision_Add(int id) => Vision_Update(id, [], VisionTypeEnum.hide, 0);

    public void Vision_Show(int id)
    {
        if (Find(id) is { } block)
            block.IsVisible = true;
    }

    public void Vision_Hide(int id)
    {
        if (Find(id) is { } block)
            block.IsVisible = false;
    }

    public void Vision_Remove(int id)
    {
        if (Find(id) is { } block)
            _blocks.Remove(block);
    }

    public void Vision_ClearAll() => _blocks.Clear();

    public void Vision_SetType(int id, VisionTypeEnum type) => Find(id)?.SetType(type);

    public bool Vision_CheckIfExist(int id) => Find(id) != null;

    /// <summary>
    /// A place in the list, or -1; it shifts when an earlier vision is removed, so it should not be
    /// kept.
    /// </summary>
    public int Find_FOW(int id) => _blocks.FindIndex(b => b.PassID == id);

    private FogOfWarBlock? Find(int id) => _blocks.Find(b => b.PassID == id);

    /// <summary>The same as whoever taps finds them.</summary>
    public HiddenCells Hidden { get; private set; } = HiddenCells.None;

    public void Compute_HiddenPositionList(bool invertR, bool invertG)
    {
        InvisibleTilesCollection = _blocks.ConvertAll(b => new FOWTilesCollection(
            b.PassID,
            b.IsVisible ? b.TilePositions : [],
            b.PassTypeID == 0 ? !invertR : b.PassTypeID == 1 && !invertG
        ));
        InvisibleTiles = [.. _blocks.Where(static b => b.IsVisible).SelectMany(static b => b.TilePositions)];
        // Without invertR, tint covers all but its own cells: with only (2, 3) tinted, (5, 5) is
        // hidden by it. Without invertG and with no fade at all, every cell is hidden.
        Hidden = new(_blocks, !invertR, !invertG);
    }
}
