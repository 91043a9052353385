using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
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
        rules.Before<VisitLocationInput>((player, input) => player.Locations.Exists(input.LocationDefinitionId) && MapRules.MayTravelTo(player, input.LocationDefinitionId));
        rules.Before<EntranceUseInput>((player, input) => player.Locations.LeadsSomewhere(input.LocationDefinitionId, input.TileDefinitionId));
        rules.Before<EnableGhostWalkInput>(static (player, _) => player.Model.PlayerModelReadOnly.IsTester);
        rules.Before<TileDestroyRemoteInput>(static (player, _) => player.Model.PlayerModelReadOnly.IsTester);
        rules.Before<TileDestroyInput>((player, input) => IsA(TileTypeEnum.DestroyableTile, player, input) && Lend(player, input));
        rules.Before<TileDestroyRemoteInput>((player, input) => IsA(TileTypeEnum.DestroyableTile, player, input) && Lend(player, input));
        rules.Before<ChestOpenCommandInput>((player, input) => IsA(TileTypeEnum.Chest, player, input));
        rules.Before<PickUpTileInput>((player, input) => IsA(TileTypeEnum.Pickup, player, input));
        rules.After<VisitLocationInput>((player, _) => Enter(player));
        rules.After<EntranceUseInput>((player, _) => Enter(player));
        // the game takes the price of each cell on its own, and reports the whole way
        rules.After<MoveDraggableInput>((player, input) => Pay(player, input));
        rules.After<MoveLaserSourceInput>((player, input) => Pay(player, input));
        rules.After<MoveLaserTargetInput>((player, input) => Pay(player, input));
        rules.After<MoveLaserMirrorInput>((player, input) => Pay(player, input));
        rules.After<MoveLaserFilterInput>((player, input) => Pay(player, input));
        rules.After<DEBUG_ResetLocationInput>((player, input) => player.Locations.Forget(input.LocationDefinitionId));
    }

    private static void Pay(PlayerSession player, LocationMoveDraggableBaseInput input) =>
        player.Run(new ActionTileDragInput(input.LocationDefinitionId, input.TileDefinitionId, input.DraggablePath.TileDefinitionIds.Count));

    /// <summary>What holds something gives it in one way only: a stone that could also be opened like a chest would give it twice.</summary>
    private static bool IsA(TileTypeEnum kind, PlayerSession player, LocationMoveBaseInput input) => Find(player, input)?.TileType == kind;

    /// <summary>A stone that the game has dug is never refused for the last point of energy.</summary>
    private static bool Lend(PlayerSession player, TileDestroyInputBase input)
    {
        if (player.Model.GetLocation(input.LocationDefinitionId)!.GetTileSessionData(input.TileDefinitionId) is { IsDestroyed: false })
            player.Model.MaterialsModel.LendEnergy(MaterialsModelExtension.GetAllInteractionPriceAmount(player.Model, Find(player, input)!, MaterialIdEnum.ENERGY));
        return true;
    }

    private static LocationTileDefinition? Find(PlayerSession player, LocationMoveBaseInput input)
    {
        player.Locations.Touch(input.LocationDefinitionId);
        return player.Model.GetLocation(input.LocationDefinitionId)?.LocationDefinitions!.GetLocationTileDefinition(input.TileDefinitionId);
    }

    private static void Enter(PlayerSession player)
    {
        var id = player.Model.PlayerModelReadOnly.LastVisitedLocationDefinitionId!;
        player.Run(new MapIslandDataUpdateInput(id));                      // the game says this to itself only, but progress is counted by it
        player.Locations.Enter(id, player.Model.PlayerModelReadOnly.EntranceId);
    }
}
