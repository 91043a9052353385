using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Map;

/// <summary>
/// However somebody comes to a place, through a gate, by the map or at the start of the game: its island is found, so that whatever is
/// done there counts, and its quest begins and is followed, if the one before it is done.
/// </summary>
internal static class Arrival
{
    /// <param name="entrance">null: where the player stood, or where the place begins</param>
    public static void Enter(GameModelContext context, LocationId id, TileId? entrance)
    {
        context.MapModel.DiscoverIslandOf(id);
        context.QuestsModel.BeginQuestOf(id);
        if (context.DailyPuzzleChallengesModel.GetDailyPuzzleChallengeByLocationId(id) is { } puzzle)
            puzzle.LastVisitedLocationDefinition = id;
        bool isBack = !context.IsBackend && context.PlayerModelReadOnly.LastVisitedLocationDefinitionId == id;
        if (isBack && context.LocationsModel.GetLocationModel(id) is { } earlier)
            earlier.IsReplaced = true;
        context.PlayerModel.SetLocationId(id, entrance);
    }
}
