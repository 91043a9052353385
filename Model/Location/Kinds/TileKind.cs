using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>What a tile counts for when somebody asks how much of a location is done.</summary>
public enum Progress
{
    Nothing,
    Tile,
    PremiumChest,
}

/// <summary>
/// What one kind of tile is to the rules: what it costs to cross, what a tap does, what is checked. Each kind is one class in this
/// folder, called like its value of <see cref="TileTypeEnum"/>, and is found by that name: nothing else lists kinds. How a kind looks
/// stands in the view of the same name, in World/Location/Tiles.
/// </summary>
public abstract class TileKind
{
    /// <summary>What a step costs: nothing is in the way, something that play can remove, or something that stays.</summary>
    protected const int Free = PathfindingTile.WALKABLE_COST,
        Removable = PathfindingTile.POTENTIALLY_WALKABLE_COST,
        Closed = PathfindingTile.NOT_WALKABLE_COST;

    private static readonly Dictionary<TileTypeEnum, TileKind> Kinds = typeof(TileKind)
        .Assembly.GetTypes()
        .Where(static t => t.IsSubclassOf(typeof(TileKind)) && !t.IsAbstract && t != typeof(UnknownKind))
        .ToDictionary(static t => Enum.Parse<TileTypeEnum>(t.Name), static t => (TileKind)Activator.CreateInstance(t)!);

    public static TileKind Of(TileTypeEnum type) => Kinds.GetValueOrDefault(type, UnknownKind.Instance);

    // ---- the way

    /// <summary>What a step onto its cell costs.</summary>
    /// <param name="state">null for ground, and where a location was not played yet</param>
    public virtual int CostToCross(LocationTileDefinition tile, TileSessionData? state) => Free;

    /// <summary>Closes the cell to some of those who move, beyond what the cost says.</summary>
    /// <returns>whether that is all: then the cost closes it to nobody else</returns>
    internal virtual bool Restrict(ref PathfindingTileWalkability cell, LocationTileDefinition tile, TileSessionData? state) => false;

    // ---- a tap

    /// <summary>What the player does when they have walked to it; null: they only walk.</summary>
    public virtual ActionBase? Work(in Tap tap) => null;

    /// <summary>All that such a work changes, at once.</summary>
    /// <returns>false when it was refused</returns>
    public virtual bool Use(in Hand hand) => false;

    /// <summary>It works again and again. All else is done for good when it was used once.</summary>
    public virtual bool IsSwitch => false;

    // ---- what became of it

    public virtual Progress Progress => Progress.Nothing;

    /// <summary>Dug, opened or taken: nothing is left to do there.</summary>
    public virtual bool IsDone(TileSessionData state) => false;

    /// <summary>It is not there any more.</summary>
    public virtual bool IsGone(TileSessionData state) => false;

    /// <summary>How it is found at the first visit, beyond what all tiles begin with.</summary>
    internal virtual void Begin(TileSessionData state, LocationTileDefinition tile) { }

    /// <summary>For tiles that can do more than hold their state.</summary>
    internal virtual TileModel? CreateModel(
        GameModelContext context,
        LocationModel location,
        LocationTileDefinition tile,
        TileSessionData state
    ) => null;
}

/// <summary>A number that no kind has: an obstacle, so that nobody gets lost in it.</summary>
internal sealed class UnknownKind : TileKind
{
    public static readonly UnknownKind Instance = new();

    public override int CostToCross(LocationTileDefinition tile, TileSessionData? state)
    {
        Framework.Log.Error($"Pathfinder error: unsupported tile type ({tile.TileTypeRaw}). Used as obstacle. ");
        return Closed;
    }
}
