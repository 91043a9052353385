using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

/// <summary>
/// Something that scripts may answer: about a tile, about somebody, about an area that somebody or something comes into or leaves, or
/// about the whole location. Each command says itself what it makes happen, and nobody else does. In the game scripts hear of it when
/// it is noticed, since levers and lifts take their time: see <see cref="Actions.TakesEffect"/>; in the backend at once.
/// </summary>
public readonly record struct Happening(TriggerEventTypeEnum What, TileId? Tile = null, ActorId? Actor = null, TriggerAreaId? Area = null);

public partial interface IReadOnlyLocationModel
{
    /// <summary>What commands have made happen since somebody last asked.</summary>
    IReadOnlyList<Happening> TakeHappenings();
}

public sealed partial class LocationModel
{
    private List<Happening> _happened = [];

    public IReadOnlyList<Happening> TakeHappenings()
    {
        if (_happened.Count == 0)
            return [];
        var taken = _happened;
        _happened = [];
        return taken;
    }

    internal void Happens(Happening happening) => _happened.Add(happening);

    /// <summary>A tile that counts is done, perhaps the last one.</summary>
    internal void HappensToTile(TriggerEventTypeEnum what, TileId tile)
    {
        Happens(new(what, tile));
        if (
            what is TriggerEventTypeEnum.TileWasDestroyed or TriggerEventTypeEnum.ChestWasOpened
            && Definitions.GetLocationTileDefinition(tile)!.IsTileIncludedInTilesLevelProgress()
            && GetRemainingTilesLevelProgress() < 1
        )
            Happens(new(TriggerEventTypeEnum.AllTilesWereDestroyed));
    }

    /// <summary>Somebody stands there from now on, and has left some areas and come into others by it.</summary>
    private void StandIn(ActorModel actor, LocationDefinitionGridTile ground)
    {
        actor.CompareTriggerAreas(ground, out var entered, out var left);
        ChangeAreas(entered, left, area => new(default, Actor: actor.SessionData.LocationActorDefinitionId, Area: area));
        actor.ReplaceTriggerAreas(ground.TriggerAreaIds);
    }

    private void ChangeAreas(
        List<LocationDefinitionGridTile.TriggerAreaIdPerTile>? entered,
        List<LocationDefinitionGridTile.TriggerAreaIdPerTile>? left,
        Func<TriggerAreaId, Happening> who
    )
    {
        foreach (var area in left ?? [])
            Happens(who(area.TriggerAreaId) with { What = TriggerEventTypeEnum.TriggerAreaWasLeft });
        foreach (var area in entered ?? [])
            Happens(who(area.TriggerAreaId) with { What = TriggerEventTypeEnum.TriggerAreaWasEntered });
    }
}
