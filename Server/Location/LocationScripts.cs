using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Location;

/// <summary>
/// The game runs a location's scripts on its own and reports only what the player did. So the backend runs them too, or the gate that
/// a lever opened would be shut at the next visit.
/// </summary>
internal static class LocationScripts
{
    public static void Add(CommandRules rules)
    {
        rules.After<TileDestroyInput>((player, input) => Destroyed(player, input));
        rules.After<TileDestroyRemoteInput>((player, input) => Destroyed(player, input));
        rules.After<ChestOpenCommandInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.ChestWasOpened, input.TileDefinitionId));
        rules.After<PremiumChestOpenCommandInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.ChestWasOpened, input.TileDefinitionId));
        rules.After<PickUpTileInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.TileWasPickedUp, input.TileDefinitionId));
        rules.After<DoorOpenInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.DoorWasOpened, input.TileDefinitionId));
        rules.After<ButtonPushInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.ButtonWasPushed, input.TileDefinitionId));
        rules.After<LeverEnableInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.LeverWasEnabled, input.TileDefinitionId));
        rules.After<LeverDisableInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.LeverWasDisabled, input.TileDefinitionId));
        rules.After<GrabDraggableInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.DraggableWasGrabbed, input.TileDefinitionId));
        rules.After<GrabDraggableInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.DraggableWasMoved, input.TileDefinitionId));
        rules.After<ReleaseDraggableInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.DraggableWasReleased, input.TileDefinitionId));
        rules.After<RotateInputBase>((player, input) => Happens(player, input, TriggerEventTypeEnum.TileWasRotated, input.TileDefinitionId));
        rules.After<ActivateLaserTargetInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.LaserTargetWasActivated, input.TileDefinitionId));
        rules.After<DeactivateLaserTargetInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.LaserTargetWasDeactivated, input.TileDefinitionId));
        rules.After<SignReadInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.SignWasRead, input.TileDefinitionId));
        rules.Before<MoveToPositionInput>(Arrives);                       // later nobody would know where they came from
        rules.After<ActorStartTalkToInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.TalkToActorWasStarted, input.TalkedToLocationActorDefinitionId));
        rules.After<ChangeSpeechTextIndexInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.SpeechTextIndexWasChanged, input.LocationActorDefinitionId));
        rules.After<ActorFinishTalkToInput>((player, input) => Happens(player, input, TriggerEventTypeEnum.TalkToActorWasFinished, input.TalkedToLocationActorDefinitionId));
    }

    private static void Destroyed(PlayerSession player, LocationMoveBaseInput input) => Happens(player, input, TriggerEventTypeEnum.TileWasDestroyed, input.TileDefinitionId);

    private static void Happens(PlayerSession player, ILocationInput input, TriggerEventTypeEnum what, TileId tile) => Play(player, input, s => s.Happens(what, tile));
    private static void Happens(PlayerSession player, ILocationInput input, TriggerEventTypeEnum what, ActorId actor) => Play(player, input, s => s.Happens(what, actor));

    private static bool Arrives(PlayerSession player, MoveToPositionInput input)
    {
        player.Locations.Touch(input.LocationDefinitionId);
        if (input.Path.TileDefinitionIds is [.., var last]) Play(player, input, s => s.Arrives(input.LocationActorDefinitionId, last));
        return true;
    }

    private static void Play(PlayerSession player, ILocationInput input, Action<ScriptPlayer> happens)
    {
        if (player.Model.GetLocation(input.LocationDefinitionId) is { } location) happens(new(location));
    }
}
