/*
 * Gathers the walkability columns of a tile into one value per side, so that callers need not
 * choose among the many columns themselves. The list properties parse their JSON at the first
 * request and keep the result. GetSide picks the seven members that belong to the requested side
 * and packs them into a SideWalkability; the shorter question whether a side is walkable goes
 * through it too. Nothing is decided here: weighing the flags against the lists is left to the
 * caller.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Definitions;

/// <summary>Who may pass one side of a ladder or of a linear blocker.</summary>
/// <param name="Tiles">only these draggables; null for all</param>
/// <param name="Tags">only draggables with exactly these tags; null for all</param>
public readonly record struct SideWalkability(
    bool Walkable,
    bool Player,
    bool Ghosts,
    bool Lasers,
    bool Draggables,
    List<TileId>? Tiles,
    List<string>? Tags
);

public sealed partial class LocationTileDefinition
{
    /// <summary>
    /// A null result is not kept, so a tile without such a list asks the parser again at each read.
    /// A parsed list is shared between callers, so adding to it would change the rule for later
    /// readers.
    /// </summary>
    public List<TileId>? IsWalkableForDraggableTiles =>
        field ??= DefinitionUtils.ParseStringIdsFromJsonArray<TileId>(IsWalkableForDraggableTilesRaw);
    public List<string>? IsWalkableForDraggableWithTags =>
        field ??= DefinitionUtils.ParseStringsFromJsonArray(IsWalkableForDraggableWithTagsRaw);
    /// <summary>
    /// The lists for the sides feed GetSide, whereas the two above belong to the whole tile and are
    /// not part of a side.
    /// </summary>
    public List<TileId>? IsFrontWalkableForDraggableTiles =>
        field ??= DefinitionUtils.ParseStringIdsFromJsonArray<TileId>(IsFrontWalkableForDraggableTilesRaw);
    public List<string>? IsFrontWalkableForDraggableWithTags =>
        field ??= DefinitionUtils.ParseStringsFromJsonArray(IsFrontWalkableForDraggableWithTagsRaw);
    public List<TileId>? IsBackWalkableForDraggableTiles =>
        field ??= DefinitionUtils.ParseStringIdsFromJsonArray<TileId>(IsBackWalkableForDraggableTilesRaw);
    public List<string>? IsBackWalkableForDraggableWithTags =>
        field ??= DefinitionUtils.ParseStringsFromJsonArray(IsBackWalkableForDraggableWithTagsRaw);
    public List<TileId>? IsRightWalkableForDraggableTiles =>
        field ??= DefinitionUtils.ParseStringIdsFromJsonArray<TileId>(IsRightWalkableForDraggableTilesRaw);
    public List<string>? IsRightWalkableForDraggableWithTags =>
        field ??= DefinitionUtils.ParseStringsFromJsonArray(IsRightWalkableForDraggableWithTagsRaw);
    public List<TileId>? IsLeftWalkableForDraggableTiles =>
        field ??= DefinitionUtils.ParseStringIdsFromJsonArray<TileId>(IsLeftWalkableForDraggableTilesRaw);
    public List<string>? IsLeftWalkableForDraggableWithTags =>
        field ??= DefinitionUtils.ParseStringsFromJsonArray(IsLeftWalkableForDraggableWithTagsRaw);

    /// <summary>
    /// Builds the whole side to read one flag, so it also parses that side's lists and throws for a
    /// value outside the four sides.
    /// </summary>
    public bool IsLinearBlockerAndLadderStateWalkable(LinearBlockerAndLadderTypeEnum typeEnum) => GetSide(typeEnum).Walkable;

    /// <summary>
    /// The arguments go by position, and the five flags are of one type, so a swapped pair would
    /// still compile. Keep the order Walkable, Player, Ghosts, Lasers, Draggables; the columns are
    /// declared in another order, with lasers before player.
    /// </summary>
    public SideWalkability GetSide(LinearBlockerAndLadderTypeEnum typeEnum) =>
        typeEnum switch
        {
            LinearBlockerAndLadderTypeEnum.front => new(
                IsWalkableFront,
                IsFrontWalkableForPlayer,
                IsFrontWalkableForGhosts,
                IsFrontWalkableForLasers,
                IsFrontWalkableForDraggables,
                IsFrontWalkableForDraggableTiles,
                IsFrontWalkableForDraggableWithTags
            ),
            LinearBlockerAndLadderTypeEnum.back => new(
                IsWalkableBack,
                IsBackWalkableForPlayer,
                IsBackWalkableForGhosts,
                IsBackWalkableForLasers,
                IsBackWalkableForDraggables,
                IsBackWalkableForDraggableTiles,
                IsBackWalkableForDraggableWithTags
            ),
            LinearBlockerAndLadderTypeEnum.right => new(
                IsWalkableRight,
                IsRightWalkableForPlayer,
                IsRightWalkableForGhosts,
                IsRightWalkableForLasers,
                IsRightWalkableForDraggables,
                IsRightWalkableForDraggableTiles,
                IsRightWalkableForDraggableWithTags
            ),
            LinearBlockerAndLadderTypeEnum.left => new(
                IsWalkableLeft,
                IsLeftWalkableForPlayer,
                IsLeftWalkableForGhosts,
                IsLeftWalkableForLasers,
                IsLeftWalkableForDraggables,
                IsLeftWalkableForDraggableTiles,
                IsLeftWalkableForDraggableWithTags
            ),
            _ => throw new ArgumentOutOfRangeException(nameof(typeEnum)),
        };
}
