/*
 * Holds a tile's row in its stored form: numbers, flags and texts, nothing parsed. The rest of the
 * partial class reads these properties and turns them into ids, lists, enums and payloads. Many of
 * those results are kept after the first read, so a column that is set later may no longer reach
 * its typed counterpart. The walkability columns come in two sets, one for the tile as a whole and
 * one for its four sides.
 */
using Quarrymoor.Model.Definitions;

namespace Quarrymoor.Model.Location.Definitions;

// The columns as they are stored. Heights are hundredths of a cell; lists are JSON arrays. "Defined" ids name rows of the game's
// database by number, "dynamic" ones rows of this location by text.
public sealed partial class LocationTileDefinition
{
    [Column("id", Key = true)]
    public string IdRaw { get; internal set; } = "";

    [Column("location_id")]
    public string LocationIdRaw { get; internal set; } = "";

    /// <summary>
    /// Cast to TileTypeEnum without a check, and the TileKind is chosen from the result, so this
    /// number decides which rules the tile follows.
    /// </summary>
    [Column("tile_type_id")]
    public int TileTypeRaw { get; internal set; }

    [Column("position_x")]
    public int PositionX { get; internal set; }

    [Column("position_y")]
    public int PositionY { get; internal set; }

    [Column("position_z")]
    public int PositionZ { get; internal set; }

    /// <summary>
    /// Numeric ids of loot rewards. CollectLoot adds them after the dynamic ones, and they alone
    /// depend on whether the player's context uses segmented loot.
    /// </summary>
    [Column("defined_loot", Refers = typeof(LootDefinition))]
    public string? DefinedLootRaw { get; internal set; }

    /// <summary>
    /// Text ids of loot rows in this location. An id without a row adds nothing to the loot.
    /// </summary>
    [Column("dynamic_loot", Refers = typeof(LocationLootDefinition))]
    public string? DynamicLootRaw { get; internal set; }

    [Column("defined_interaction_price", Refers = typeof(InteractionPriceDefinition))]
    public string? DefinedInteractionPriceRaw { get; internal set; }

    [Column("dynamic_interaction_price", Refers = typeof(LocationInteractionPriceDefinition))]
    public string? DynamicInteractionPriceRaw { get; internal set; }

    [Column("initial_position")]
    public string? InitialPosition { get; internal set; }

    [Column("draggable")]
    public bool Draggable { get; internal set; }

    [Column("rotatable")]
    public bool Rotatable { get; internal set; }

    /// <summary>
    /// InitialRotation converts this text anew at each read, so a later change here does show
    /// there.
    /// </summary>
    [Column("initial_rotation")]
    public string? InitialRotationRaw { get; internal set; }

    /// <summary>
    /// One number for each of the four sides, unlike the two colour lists below, which describe
    /// what a filter does to a beam.
    /// </summary>
    [Column("left_light_color_id", Refers = typeof(LaserLightColorDefinition))]
    public int LaserLeftColorId { get; internal set; }

    [Column("front_light_color_id", Refers = typeof(LaserLightColorDefinition))]
    public int LaserFrontColorId { get; internal set; }

    [Column("right_light_color_id", Refers = typeof(LaserLightColorDefinition))]
    public int LaserRightColorId { get; internal set; }

    [Column("back_light_color_id", Refers = typeof(LaserLightColorDefinition))]
    public int LaserBackColorId { get; internal set; }

    /// <summary>
    /// The place in the list carries meaning: entry 0 here becomes entry 0 of to_light_color_ids,
    /// and so on. Insert, remove or reorder entries in both columns together.
    /// </summary>
    [Column("from_light_color_ids", Refers = typeof(LaserLightColorDefinition))]
    public string? LaserFromColorIdsRaw { get; internal set; }

    /// <summary>
    /// Partner of from_light_color_ids. If this list is shorter, a beam whose colour matches an
    /// entry beyond its end leaves with NONE.
    /// </summary>
    [Column("to_light_color_ids", Refers = typeof(LaserLightColorDefinition))]
    public string? LaserToColorIdsRaw { get; internal set; }

    /// <summary>
    /// Null stays null in TargetLocationId; other text is wrapped as an id without looking up
    /// whether that location exists.
    /// </summary>
    [Column("target_location_id")]
    public string? TargetLocationIdRaw { get; internal set; }

    [Column("entrance_id")]
    public string? EntranceTileIdRaw { get; internal set; }

    [Column("visit_tile_id")]
    public string? VisitTileIdRaw { get; internal set; }

    [Column("delay")]
    public float Delay { get; internal set; }

    [Column("water_valve_tile_id")]
    public string? WaterValveTileIdRaw { get; internal set; }

    /// <summary>
    /// Read as whole numbers, whereas water_heights is read as floats and may hold fractions.
    /// </summary>
    [Column("water_valve_walkable_positions")]
    public string? WaterValveWalkablePositionsRaw { get; internal set; }

    [Column("water_valve_initial_position")]
    public int WaterValveInitialPosition { get; internal set; }

    [Column("water_valve_last_position")]
    public int WaterValveLastPosition { get; internal set; }

    [Column("water_heights")]
    public string? WaterHeightsRaw { get; internal set; }

    [Column("tags")]
    public string? TagsRaw { get; internal set; }

    [Column("value")]
    public int Value { get; internal set; }

    /// <summary>
    /// One end of the range from which PickRandomValueForRandomCounterTile draws; MaxValue is the
    /// other, so change them with each other in mind.
    /// </summary>
    [Column("min_value")]
    public int MinValue { get; internal set; }

    [Column("max_value")]
    public int MaxValue { get; internal set; }

    [Column("is_exhaustive")]
    public bool IsExhaustive { get; internal set; }

    [Column("loca_key")]
    public string? LocaKey { get; internal set; }

    [Column("manual_input")]
    public string? ManualInput { get; internal set; }

    [Column("tile_ids")]
    public string? TileIdsRaw { get; internal set; }

    /// <summary>
    /// Null is read as fade. Other text goes to the enum parser, so renaming a VisionTypeEnum
    /// member also touches stored data.
    /// </summary>
    [Column("vision_type")]
    public string? VisionTypeRaw { get; internal set; }

    [Column("is_enabled")]
    public bool IsEnabled { get; internal set; }

    [Column("default_decoration_states", Refers = typeof(LocationDecorationStateDefinition))]
    public string? DefaultDecorationStatesRaw { get; internal set; }

    /// <summary>
    /// Without a value here, DefinedPrices is an empty list and not null, so readers can loop over
    /// it directly. The same holds for the other price and requirement columns.
    /// </summary>
    [Column("defined_price", Refers = typeof(InteractionPriceDefinition))]
    public string? DefinedPriceRaw { get; internal set; }

    [Column("dynamic_price", Refers = typeof(LocationInteractionPriceDefinition))]
    public string? DynamicPriceRaw { get; internal set; }

    [Column("defined_unlock_price", Refers = typeof(InteractionPriceDefinition))]
    public string? DefinedUnlockPriceRaw { get; internal set; }

    [Column("dynamic_unlock_price", Refers = typeof(LocationInteractionPriceDefinition))]
    public string? DynamicUnlockPriceRaw { get; internal set; }

    /// <summary>
    /// Points to the same kind of rows as a price, but is kept apart from the unlock price, so a
    /// tile can require one thing and cost another.
    /// </summary>
    [Column("defined_unlock_requirement", Refers = typeof(InteractionPriceDefinition))]
    public string? DefinedUnlockRequirementRaw { get; internal set; }

    [Column("dynamic_unlock_requirement", Refers = typeof(LocationInteractionPriceDefinition))]
    public string? DynamicUnlockRequirementRaw { get; internal set; }

    /// <summary>
    /// JSON whose shape the row does not name. The caller of GetPayload picks the type, which has
    /// to suit the tile's type.
    /// </summary>
    [Column("payload")]
    public string? Payload { get; internal set; }

    /// <summary>
    /// Consulted when the tile's kind counts tiles for progress. For a DestroyableTile of such a
    /// kind, false makes no difference: it counts anyway.
    /// </summary>
    [Column("is_included_in_progress")]
    public bool IsIncludedInProgress { get; internal set; }

    /// <summary>
    /// Wrapped as it is, 0 included, so ArtifactPartId is not null even where no number was stored.
    /// </summary>
    [Column("artifact_part_id")]
    public int ArtifactPartIdRaw { get; internal set; }

    [Column("valid_combinations")]
    public string? ValidCombinationsRaw { get; internal set; }

    /// <summary>
    /// Becomes Walkable of the front side. The flags for player, ghosts, lasers and draggables are
    /// handed out beside it and not combined with it, so a side can have Walkable false and Player
    /// true.
    /// </summary>
    [Column("is_walkable_front")]
    public bool IsWalkableFront { get; internal set; }

    [Column("is_walkable_back")]
    public bool IsWalkableBack { get; internal set; }

    [Column("is_walkable_left")]
    public bool IsWalkableLeft { get; internal set; }

    [Column("is_walkable_right")]
    public bool IsWalkableRight { get; internal set; }

    /// <summary>
    /// This flag and the next five columns speak of the tile as a whole. GetSide does not read
    /// them, so changing them leaves the four sides as they were.
    /// </summary>
    [Column("is_walkable_for_player")]
    public bool IsWalkableForPlayer { get; internal set; }

    [Column("is_walkable_for_ghosts")]
    public bool IsWalkableForGhosts { get; internal set; }

    [Column("is_walkable_for_lasers")]
    public bool IsWalkableForLasers { get; internal set; }

    [Column("is_walkable_for_draggables")]
    public bool IsWalkableForDraggables { get; internal set; }

    [Column("is_walkable_for_draggable_tiles")]
    public string? IsWalkableForDraggableTilesRaw { get; internal set; }

    [Column("is_walkable_for_draggable_with_tags")]
    public string? IsWalkableForDraggableWithTagsRaw { get; internal set; }

    /// <summary>
    /// From here on the flags are stored by visitor and then by side, while GetSide gathers them by
    /// side. A new kind of visitor needs four columns and a place in SideWalkability.
    /// </summary>
    [Column("is_front_walkable_for_lasers")]
    public bool IsFrontWalkableForLasers { get; internal set; }

    [Column("is_back_walkable_for_lasers")]
    public bool IsBackWalkableForLasers { get; internal set; }

    [Column("is_left_walkable_for_lasers")]
    public bool IsLeftWalkableForLasers { get; internal set; }

    [Column("is_right_walkable_for_lasers")]
    public bool IsRightWalkableForLasers { get; internal set; }

    [Column("is_front_walkable_for_player")]
    public bool IsFrontWalkableForPlayer { get; internal set; }

    [Column("is_back_walkable_for_player")]
    public bool IsBackWalkableForPlayer { get; internal set; }

    [Column("is_left_walkable_for_player")]
    public bool IsLeftWalkableForPlayer { get; internal set; }

    [Column("is_right_walkable_for_player")]
    public bool IsRightWalkableForPlayer { get; internal set; }

    [Column("is_front_walkable_for_ghosts")]
    public bool IsFrontWalkableForGhosts { get; internal set; }

    [Column("is_back_walkable_for_ghosts")]
    public bool IsBackWalkableForGhosts { get; internal set; }

    [Column("is_left_walkable_for_ghosts")]
    public bool IsLeftWalkableForGhosts { get; internal set; }

    [Column("is_right_walkable_for_ghosts")]
    public bool IsRightWalkableForGhosts { get; internal set; }

    [Column("is_front_walkable_for_draggables")]
    public bool IsFrontWalkableForDraggables { get; internal set; }

    [Column("is_back_walkable_for_draggables")]
    public bool IsBackWalkableForDraggables { get; internal set; }

    [Column("is_left_walkable_for_draggables")]
    public bool IsLeftWalkableForDraggables { get; internal set; }

    [Column("is_right_walkable_for_draggables")]
    public bool IsRightWalkableForDraggables { get; internal set; }

    /// <summary>
    /// A list of ids that narrows which draggables may pass this side; it is separate from the flag
    /// is_front_walkable_for_draggables, and GetSide passes on both.
    /// </summary>
    [Column("is_front_walkable_for_draggable_tiles")]
    public string? IsFrontWalkableForDraggableTilesRaw { get; internal set; }

    [Column("is_back_walkable_for_draggable_tiles")]
    public string? IsBackWalkableForDraggableTilesRaw { get; internal set; }

    [Column("is_left_walkable_for_draggable_tiles")]
    public string? IsLeftWalkableForDraggableTilesRaw { get; internal set; }

    [Column("is_right_walkable_for_draggable_tiles")]
    public string? IsRightWalkableForDraggableTilesRaw { get; internal set; }

    /// <summary>
    /// The column name lacks the "with" that the property has. The name in the attribute is the
    /// stored one, so keep it when renaming the property.
    /// </summary>
    [Column("is_front_walkable_for_draggable_tags")]
    public string? IsFrontWalkableForDraggableWithTagsRaw { get; internal set; }

    [Column("is_back_walkable_for_draggable_tags")]
    public string? IsBackWalkableForDraggableWithTagsRaw { get; internal set; }

    [Column("is_left_walkable_for_draggable_tags")]
    public string? IsLeftWalkableForDraggableWithTagsRaw { get; internal set; }

    [Column("is_right_walkable_for_draggable_tags")]
    public string? IsRightWalkableForDraggableWithTagsRaw { get; internal set; }

    /// <summary>
    /// Independent of the four side flags: IsLinearBlockerAndLadderStateWalkable reads those and
    /// not this one.
    /// </summary>
    [Column("is_walkable")]
    public bool IsWalkable { get; internal set; }
}
