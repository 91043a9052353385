using Quarrymoor.Model.Location;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Map;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Location;

/// <summary>Whoever enters a location gets its state: until then the game shows only that it is loading.</summary>
internal static class LocationRules
{
    public static void Add(CommandRules rules)
    {
        rules.Before<VisitLocationInput>(
            (player, input) =>
                player.Locations.Exists(input.LocationDefinitionId) && MapRules.MayTravelTo(player, input.LocationDefinitionId)
        );
        rules.Before<EntranceUseInput>(
            (player, input) => player.Locations.LeadsSomewhere(input.LocationDefinitionId, input.TileDefinitionId)
        );
        rules.Before<EnableGhostWalkInput>(static (player, _) => player.IsTester);
        // whoever is no tester any more gets rid of it
        rules.Before<DisableGhostWalkInput>(static (player, input) => player.IsTester || IsGhost(player, input));
        rules.Before<TileDestroyRemoteInput>(static (player, _) => player.IsTester);
        rules.Before<IWalkInput>(Walks);
        rules.Before<LocationMoveBaseInput>(Reaches);
        rules.Before<LocationMoveDraggableBaseInput>(Drags);
        rules.Before<TileDestroyInputBase>(Lend);
        rules.After<VisitLocationInput>((player, _) => Enter(player));
        rules.After<EntranceUseInput>((player, _) => Enter(player));
        // the game takes the price of each cell on its own, and reports the whole way
        rules.After<LocationMoveDraggableBaseInput>(Pay);
        rules.After<DEBUG_ResetLocationInput>((player, input) => player.Locations.Forget(input.LocationDefinitionId));
    }

    private static bool IsGhost(PlayerSession player, DisableGhostWalkInput input) =>
        Find(player, input)?.GetPlayerActorModelReadOnly()?.SessionData.IsGhostWalkEnabled == true;

    private static void Pay(PlayerSession player, LocationMoveDraggableBaseInput input) =>
        player.Run(
            new ActionTileDragInput(input.LocationDefinitionId, input.TileDefinitionId, input.DraggablePath.TileDefinitionIds.Count)
        );

    /// <summary>
    /// The player walks on their own feet, from where they stand. Whoever pushes something goes where that stood, and testers go through
    /// walls.
    /// </summary>
    private static bool Walks(PlayerSession player, IWalkInput input)
    {
        if (
            Find(player, input) is not { } location
            || !location.IsKnown([input.Path])
            || location.SessionData.GetActor(input.LocationActorDefinitionId) is not { } actor
            || !location.IsActorPlayer(actor.LocationActorDefinitionId)
        )
            return false;
        if (
            !actor.IsGhostWalkEnabled
            && input is not LocationMoveDraggableBaseInput
            && !location.CanWalk(actor.LocationActorDefinitionId, input.Path)
        )
            return false;
        location.PathfindingModel.ForgetWhatWasOpen();
        return true;
    }

    /// <summary>What is used lies beside the player, or below them.</summary>
    private static bool Reaches(PlayerSession player, LocationMoveBaseInput input) =>
        Find(player, input) is { } location
        && location.GetTileSessionData(input.TileDefinitionId) != null
        && (
            input is TileDestroyRemoteInput or LocationMoveDraggableBaseInput
            || location.SessionData.GetActor(input.LocationActorDefinitionId) is { } actor
                && (
                    actor.IsGhostWalkEnabled
                    || location.IsInReach(input.Path.Last ?? actor.CurrentActiveTileDefinitionId, input.TileDefinitionId)
                )
        );

    /// <summary>Only what the player holds goes with them, in one line.</summary>
    private static bool Drags(PlayerSession player, LocationMoveDraggableBaseInput input)
    {
        var location = Find(player, input)!;
        return location.SessionData.GetActor(input.LocationActorDefinitionId) is { IsGhostWalkEnabled: true }
            || location.GetTileSessionData(input.TileDefinitionId)!.GrabbedBy == input.LocationActorDefinitionId
                && location.CanDrag(input.LocationActorDefinitionId!, input.Path, input.TileDefinitionId, input.DraggablePath);
    }

    /// <summary>A stone that the game has dug is never refused for the last point of energy.</summary>
    private static bool Lend(PlayerSession player, TileDestroyInputBase input)
    {
        var location = Find(player, input)!;
        if (location.GetTileSessionData(input.TileDefinitionId) is { IsDestroyed: false })
            player.Model.MaterialsModel.LendEnergy(
                MaterialsModelExtension.GetAllInteractionPriceAmount(
                    player.Model,
                    location.LocationDefinitions!.GetLocationTileDefinition(input.TileDefinitionId)!,
                    MaterialIdEnum.ENERGY
                )
            );
        return true;
    }

    private static LocationModel? Find(PlayerSession player, ILocationInput input)
    {
        player.Locations.Touch(input.LocationDefinitionId);
        return player.Model.LocationsModel.GetLocationModel(input.LocationDefinitionId);
    }

    private static void Enter(PlayerSession player)
    {
        var id = player.Model.PlayerModelReadOnly.LastVisitedLocationDefinitionId!;
        // the game says this to itself only, but progress is counted by it
        player.Run(new MapIslandDataUpdateInput(id));
        player.Locations.Enter(id, player.Model.PlayerModelReadOnly.EntranceId);
    }
}
