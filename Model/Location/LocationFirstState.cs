using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

/// <summary>
/// A location as a player finds it at their first visit. Nothing on the device works this out: the backend does, and tests do.
/// </summary>
public static class LocationFirstState
{
    /// <param name="entrance">the tile through which the player comes in; null: where the location begins</param>
    public static LocationSessionData Create(LocationDefinitions definitions, TileId? entrance = null)
    {
        var location = definitions.GetLocationDefinition();
        var tiles = definitions.GetLocationTileDefinitions();
        var ground = tiles.Where(t => t.TileType == TileTypeEnum.Walkable).ToDictionary(t => (t.PositionX, t.PositionZ), t => t.Id);
        var start = StartOf(definitions, entrance)
            ?? ground.GetValueOrDefault((location.StartPositionX, location.StartPositionZ))
            ?? throw new InvalidDataException(
                $"Nobody can stand where {location.IdRaw} begins: {location.StartPositionX}, {location.StartPositionZ}."
            );
        return new LocationSessionData
        {
            LocationDefinitionId = location.Id,
            Tiles = [.. tiles.Where(t => t.NeedSessionData()).Select(t => Tile(t, definitions, ground))],
            Actors = [.. definitions.GetLocationActorDefinitions().Select(a => Actor(a, start))],
            Actions = [],
        };
    }

    /// <summary>
    /// A state that was saved before the location was written anew: what has a new name keeps its state, what is new begins as written,
    /// what is gone is forgotten, and so is whoever stood on it.
    /// </summary>
    public static LocationSessionData Renew(LocationSessionData saved, LocationDefinitions definitions)
    {
        saved = Rename(saved, definitions.GetLocationDefinition().Payload.Renamed);
        var written = Create(definitions);
        bool Exists(TileId? tile) => tile is null || definitions.GetLocationTileDefinition(tile) != null;
        bool CanStay(ActorSessionData actor) =>
            Exists(actor.CurrentActiveTileDefinitionId)
            && (actor.State is not { } state || definitions.GetLocationActorStateDefinition(state) != null);
        return new LocationSessionData
        {
            LocationDefinitionId = written.LocationDefinitionId,
            Tiles = written.Tiles!.ConvertAll(t => saved.GetTile(t.TileDefinitionId) is { } kept && Exists(kept.Position) ? kept : t),
            Actors = written.Actors!.ConvertAll(a => saved.GetActor(a.LocationActorDefinitionId) is { } kept && CanStay(kept) ? kept : a),
            Actions = saved.Actions?.FindAll(a => definitions.GetLocationActionsDefinitions().Exists(d => d.Id == a.ActionDefinitionId)),
        };
    }

    /// <summary>In the text of the state, so that no mention is missed: names stand there alone between quotes.</summary>
    private static LocationSessionData Rename(LocationSessionData saved, Dictionary<string, string>? names) =>
        names == null
            ? saved
            : Json.Read<LocationSessionData>(
                names.Aggregate(Json.Write(saved), (text, name) => text.Replace($"\"{name.Key}\"", $"\"{name.Value}\""))
            )!;

    /// <summary>Where somebody stands who comes through an entrance.</summary>
    public static TileId? StartOf(LocationDefinitions definitions, TileId? entrance) =>
        entrance is null ? null : definitions.GetLocationTileDefinition(entrance)?.VisitTileId;

    private static ActorSessionData Actor(LocationActorDefinition actor, TileId start) =>
        new()
        {
            LocationActorDefinitionId = actor.Id,
            CurrentActiveTileDefinitionId = actor.Type == ActorTypeEnum.Player ? start : actor.StartTileId ?? start,
            Active = actor.IsActive || actor.Type == ActorTypeEnum.Player,
            State = actor.DefaultStateId == null ? null : new(actor.DefaultStateId),
            SpeechTextIndex = -1,
        };

    private static TileSessionData Tile(LocationTileDefinition tile, LocationDefinitions definitions, Dictionary<(int, int), TileId> ground)
    {
        var record = new TileSessionData
        {
            TileDefinitionId = tile.Id,
            IsEnabled = tile.IsEnabled,
            IsActivated = tile.IsEnabled,
            // an empty list locks too: then only a script opens it
            IsLocked =
                (
                    tile.DefinedUnlockPriceRaw
                    ?? tile.DynamicUnlockPriceRaw
                    ?? tile.DefinedUnlockRequirementRaw
                    ?? tile.DynamicUnlockRequirementRaw
                ) != null,
            Rotation = tile.InitialRotationRaw?.ToLowerInvariant(),
            IsDraggable = tile.Draggable,
            IsRotatable = tile.Rotatable,
            Value = tile.Value,
            WaterValvePosition = tile.WaterValveInitialPosition,
        };
        tile.Kind.Begin(record, tile);
        if (tile.Kind is MovableKind)
            record.Position =
                tile.InitialPosition != null ? new(tile.InitialPosition) : ground.GetValueOrDefault((tile.PositionX, tile.PositionZ));
        foreach (string id in tile.DefaultDecorationStates ?? [])
            SetDecorationState(record, id, definitions.GetLocationDecorationStateDefinition(id).DecorationActionTypeEnum);
        return record;
    }

    /// <summary>Each kind of state has its own place in the record.</summary>
    private static void SetDecorationState(TileSessionData record, string id, DecorationActionTypeEnum kind)
    {
        switch (kind)
        {
            case DecorationActionTypeEnum.Move or DecorationActionTypeEnum.MoveWithPath:
                record.PositionStateId = id;
                break;
            case DecorationActionTypeEnum.Rotate:
                record.RotationStateId = id;
                break;
            case DecorationActionTypeEnum.UnlitOverride:
                record.UnlitOverrideStateId = id;
                break;
            case DecorationActionTypeEnum.Pathway:
                record.PathwayStateId = id;
                break;
            case DecorationActionTypeEnum.StaticLight:
                record.StaticLightStateId = id;
                break;
            case DecorationActionTypeEnum.Sequence:
                record.SequenceStateId = id;
                break;
            case DecorationActionTypeEnum.Particles:
                record.ParticlesStateId = id;
                break;
            case DecorationActionTypeEnum.FollowTarget:
                record.FollowTargetStateId = id;
                break;
            case DecorationActionTypeEnum.SyncTransformWithTarget:
                record.RotationWithTargetStateId = id;
                break;
            case DecorationActionTypeEnum.AnimationStackHandler:
                record.AnimationStackHandlerStateId = id;
                break;
        }
    }
}
