namespace Quarrymoor.World.Light.Vision;

/// <summary>
/// The cells that the mist hides, by the same rule as its picture: what is inverted covers all but the cells of its visions, and those of
/// one kind are inverted together.
/// </summary>
public sealed class HiddenCells
{
    public static readonly HiddenCells None = new([], false, false);

    private readonly HashSet<(int X, int Z)> _tinted = [],
        _faded = [];
    private readonly bool _isTintInverted,
        _isFadeInverted;

    internal HiddenCells(IEnumerable<FogOfWarBlock> visions, bool isTintInverted, bool isFadeInverted)
    {
        _isTintInverted = isTintInverted;
        _isFadeInverted = isFadeInverted;
        foreach (var vision in visions)
        {
            if (!vision.IsVisible || vision.PassTypeID is not (0 or 1))
                continue;
            var cells = vision.PassTypeID == 0 ? _tinted : _faded;
            if (vision.IsSubstractive)
                cells.ExceptWith(vision.TilePositions);
            else
                cells.UnionWith(vision.TilePositions);
        }
    }

    public bool Contain((int X, int Z) cell) => _tinted.Contains(cell) != _isTintInverted || _faded.Contains(cell) != _isFadeInverted;
}
