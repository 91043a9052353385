/*
 * Carries the rows of a location from its database to LocationDefinitions, in two steps. ReadCore
 * creates the object with the location and its tiles, and ReadRest later fills in the other tables
 * on the same object. Rows can also be put together in memory, where tables that are not given
 * stay empty lists rather than null.
 */
using Quarrymoor.Model.Definitions;

namespace Quarrymoor.Model.Location.Definitions;

/// <summary>The rows of one location, table by table, in the order in which they are stored.</summary>
public sealed class LocationRows
{
    public LocationDefinition Location { get; init; } = new();
    /// <summary>
    /// Cannot be replaced after creation, but its content can shrink:
    /// RemoveTileDefinitionsWithoutSessionData removes tiles from this very list.
    /// </summary>
    public List<LocationTileDefinition> Tiles { get; init; } = [];
    /// <summary>
    /// Empty until ReadRest has run, like the lists below, so a question asked too early finds
    /// nothing instead of failing.
    /// </summary>
    public List<LocationAssetDefinition> Assets { get; internal set; } = [];
    public List<LocationSoundDefinition> Sounds { get; internal set; } = [];
    public List<LocationTileActionTriggerDefinition> TileTriggers { get; internal set; } = [];
    public List<LocationActionConditionDefinition> Conditions { get; internal set; } = [];
    public List<LocationActionDefinition> Actions { get; internal set; } = [];
    public List<LocationDecorationStateDefinition> DecorationStates { get; internal set; } = [];
    public List<LocationActorDefinition> Actors { get; internal set; } = [];
    public List<LocationActionTriggerDefinition> LocationTriggers { get; internal set; } = [];
    public List<LocationActorActionTriggerDefinition> ActorTriggers { get; internal set; } = [];
    public List<LocationTriggerAreaActionTriggerDefinition> AreaTriggers { get; internal set; } = [];
    public List<LocationTriggerAreaXTileDefinition> TriggerAreaTiles { get; internal set; } = [];
    public List<LocationActorStateDefinition> ActorStates { get; internal set; } = [];
    public List<LocationLootDefinition> Loot { get; internal set; } = [];
    public List<LocationInteractionPriceDefinition> Prices { get; internal set; } = [];

    /// <summary>
    /// Takes the first location row and ignores further ones; an empty table throws, since nothing
    /// else could be placed without it.
    /// </summary>
    public static LocationRows ReadCore(SQLiteDataService database) =>
        new()
        {
            Location = database.GetTable<LocationDefinition>() is [var row, ..]
                ? row
                : throw new InvalidDataException("The database holds no location."),
            Tiles = database.GetTable<LocationTileDefinition>(),
        };

    /// <summary>
    /// Puts new lists in place of the old, so a list fetched earlier stays as it was. SetAll has to
    /// follow, because its dictionaries are built from these lists. Location and Tiles are left
    /// alone, which keeps tiles that were already removed from coming back.
    /// </summary>
    public void ReadRest(SQLiteDataService database)
    {
        Assets = database.GetTable<LocationAssetDefinition>();
        Sounds = database.GetTable<LocationSoundDefinition>();
        TileTriggers = database.GetTable<LocationTileActionTriggerDefinition>();
        Conditions = database.GetTable<LocationActionConditionDefinition>();
        Actions = database.GetTable<LocationActionDefinition>();
        DecorationStates = database.GetTable<LocationDecorationStateDefinition>();
        Actors = database.GetTable<LocationActorDefinition>();
        LocationTriggers = database.GetTable<LocationActionTriggerDefinition>();
        ActorTriggers = database.GetTable<LocationActorActionTriggerDefinition>();
        AreaTriggers = database.GetTable<LocationTriggerAreaActionTriggerDefinition>();
        TriggerAreaTiles = database.GetTable<LocationTriggerAreaXTileDefinition>();
        ActorStates = database.GetTable<LocationActorStateDefinition>();
        Loot = database.GetTable<LocationLootDefinition>();
        Prices = database.GetTable<LocationInteractionPriceDefinition>();
    }
}
