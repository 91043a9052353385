/*
 * Changes actors in a location: switches them on and off, moves them, starts and ends their talks,
 * and sets their state, speech index and ghost walk. Commands built on OfActorCommandBase give it
 * a function that picks the actor's id from the input; it refuses when that actor is missing and
 * hands the found model to Execute. Those with a path also report it through Ways, and MakesHappen
 * names the script events that follow from a command. The ghost walk itself is carried out by the
 * part of LocationModel at the end.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

public sealed record ActorActivateInput(LocationId LocationDefinitionId, ActorId ActorDefinitionId)
    : LocationActorBaseInput(LocationDefinitionId, ActorDefinitionId);

public sealed record ActorDeactivateInput(LocationId LocationDefinitionId, ActorId ActorDefinitionId)
    : LocationActorBaseInput(LocationDefinitionId, ActorDefinitionId);

/// <param name="LocationActorDefinitionId">who talks</param>
/// <param name="TalkedToLocationActorDefinitionId">to whom</param>
public sealed record ActorStartTalkToInput(
    LocationId LocationDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId,
    ActorId TalkedToLocationActorDefinitionId
) : IWalkInput;

/// <summary>
/// Carries a path of its own, since finishing a talk may move the actor just as starting one does.
/// </summary>
public sealed record ActorFinishTalkToInput(
    LocationId LocationDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId,
    ActorId TalkedToLocationActorDefinitionId
) : IWalkInput;

public sealed record ChangeSpeechTextIndexInput(LocationId LocationDefinitionId, ActorId LocationActorDefinitionId, int SpeechTextIndex)
    : ILocationInput;

public sealed record SetActorStateInput(LocationId LocationDefinitionId, ActorId LocationActorDefinitionId, ActorStateId NewStateId)
    : ILocationInput;

public sealed record EnableGhostWalkInput(LocationId LocationDefinitionId) : ILocationInput;

public sealed record DisableGhostWalkInput(LocationId LocationDefinitionId) : ILocationInput;

public sealed record MoveToPositionInput(LocationId LocationDefinitionId, PathData Path, ActorId LocationActorDefinitionId) : IWalkInput;

[Command("Client:ActorActivate")]
internal sealed class ActorActiveCommand : LocationActorBaseCommand<ActorActivateInput>
{
    /// <summary>
    /// The flag is set inside ModifyActor, which receives the change as a function; the lambda is
    /// static and captures nothing, as the actor comes in as its argument.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, ActorActivateInput input) =>
        location.ModifyActor(input.ActorDefinitionId, static a => a.Active = true);
}

/// <summary>
/// Registered as AvatarDeactivate, unlike its class and its counterpart Client:ActorActivate, so a
/// search for the command by name has to use that text.
/// </summary>
[Command("Client:AvatarDeactivate")]
internal sealed class ActorDeactivateCommand : LocationActorBaseCommand<ActorDeactivateInput>
{
    protected override void Execute_Internal(LocationModel location, ActorDeactivateInput input) =>
        location.ModifyActor(input.ActorDefinitionId, static a => a.Active = false);
}

/// <summary>Base of the commands that name an actor in their own way.</summary>
internal abstract class OfActorCommandBase<TInput>(Func<TInput, ActorId> who) : LocationCommandBase<TInput>
    where TInput : ILocationInput
{
    /// <summary>
    /// A missing actor refuses the command here, before anything has moved or changed.
    /// Execute_Internal depends on this check, as it looks the actor up again and waives the null
    /// test.
    /// </summary>
    protected override bool CanExecute(LocationModel location, TInput input) => location.GetActorModel(who(input)) != null;

    protected override void Execute_Internal(LocationModel location, TInput input) =>
        Execute(location, location.GetActorModel(who(input))!, input);

    protected abstract void Execute(LocationModel location, ActorModel actor, TInput input);

    /// <summary>
    /// The actor is put straight onto the last cell of the path; the cells in between play no part
    /// here. A path without a last cell leaves the actor where they stand.
    /// </summary>
    protected static void MoveAlong(LocationModel location, ActorId actor, PathData path)
    {
        if (path.Last is { } last)
            location.MoveActor(actor, last);
    }
}

[Command("Location:StartTalkToActor")]
internal sealed class ActorStartTalkToCommand() : OfActorCommandBase<ActorStartTalkToInput>(static i => i.LocationActorDefinitionId)
{
    /// <summary>
    /// The base class learns of the path through this override; Execute below uses the same path
    /// for the move.
    /// </summary>
    private protected override PathData[] Ways(ActorStartTalkToInput input) => [input.Path];

    protected override void Execute(LocationModel location, ActorModel actor, ActorStartTalkToInput input)
    {
        // Position first, then the talk, then the event: a listener finds the talker moved and
        // already marked as talking.
        MoveAlong(location, input.LocationActorDefinitionId, input.Path);
        actor.SetIsTalkToActorStarted(true, input.TalkedToLocationActorDefinitionId);
        Context.EventAggregator.Trigger(
            new ActorModel.ActorTalkChangedEvent(true, input.LocationActorDefinitionId, input.TalkedToLocationActorDefinitionId)
        );
    }

    /// <summary>
    /// The script event names the actor who is talked to, not the one who walked up, so a trigger
    /// has to be tied to the former.
    /// </summary>
    protected override IEnumerable<Happening> MakesHappen(LocationModel location, ActorStartTalkToInput input) =>
        [new(TriggerEventTypeEnum.TalkToActorWasStarted, Actor: input.TalkedToLocationActorDefinitionId)];
}

[Command("Location:FinishTalkToActor")]
internal sealed class ActorFinishTalkToCommand() : OfActorCommandBase<ActorFinishTalkToInput>(static i => i.LocationActorDefinitionId)
{
    private protected override PathData[] Ways(ActorFinishTalkToInput input) => [input.Path];

    protected override void Execute(LocationModel location, ActorModel actor, ActorFinishTalkToInput input)
    {
        MoveAlong(location, input.LocationActorDefinitionId, input.Path);
        // With false the partner id is ignored and TalksTo becomes null, so the event below takes
        // both ids from the input and not from the actor.
        actor.SetIsTalkToActorStarted(false, input.TalkedToLocationActorDefinitionId);
        Context.EventAggregator.Trigger(
            new ActorModel.ActorTalkChangedEvent(false, input.LocationActorDefinitionId, input.TalkedToLocationActorDefinitionId)
        );
    }

    /// <summary>
    /// As at the start of a talk, the happening belongs to the partner and not to the talker.
    /// </summary>
    protected override IEnumerable<Happening> MakesHappen(LocationModel location, ActorFinishTalkToInput input) =>
        [new(TriggerEventTypeEnum.TalkToActorWasFinished, Actor: input.TalkedToLocationActorDefinitionId)];
}

[Command("Location:ChangeSpeechTextIndex")]
internal sealed class ChangeSpeechTextIndexCommand()
    : OfActorCommandBase<ChangeSpeechTextIndexInput>(static i => i.LocationActorDefinitionId)
{
    /// <summary>
    /// Writes into the live session data and triggers no model event of its own. The value lasts
    /// until the next SetState or the next command of this kind.
    /// </summary>
    protected override void Execute(LocationModel location, ActorModel actor, ChangeSpeechTextIndexInput input) =>
        actor.SessionData.SpeechTextIndex = input.SpeechTextIndex;

    /// <summary>
    /// Here the happening names the actor whose text changed, since the input knows no partner.
    /// </summary>
    protected override IEnumerable<Happening> MakesHappen(LocationModel location, ChangeSpeechTextIndexInput input) =>
        [new(TriggerEventTypeEnum.SpeechTextIndexWasChanged, Actor: input.LocationActorDefinitionId)];
}

[Command("Client:SetActorState")]
internal sealed class SetActorStateCommand() : OfActorCommandBase<SetActorStateInput>(static i => i.LocationActorDefinitionId)
{
    protected override void Execute(LocationModel location, ActorModel actor, SetActorStateInput input) => actor.SetState(input.NewStateId);

    /// <summary>
    /// Declared also when the new state equals the old one, as neither this command nor SetState
    /// compares the two.
    /// </summary>
    protected override IEnumerable<Happening> MakesHappen(LocationModel location, SetActorStateInput input) =>
        [new(TriggerEventTypeEnum.ActorStateWasChanged, Actor: input.LocationActorDefinitionId)];
}

[Command("Location:MoveTo")]
internal sealed class MoveToPositionCommand() : OfActorCommandBase<MoveToPositionInput>(static i => i.LocationActorDefinitionId)
{
    private protected override PathData[] Ways(MoveToPositionInput input) => [input.Path];

    /// <summary>
    /// Unlike the talk commands, this one overrides no MakesHappen: the move is the whole effect
    /// that it declares.
    /// </summary>
    protected override void Execute(LocationModel location, ActorModel actor, MoveToPositionInput input) =>
        MoveAlong(location, input.LocationActorDefinitionId, input.Path);
}

/// <summary>A tester walks through everything. The backend allows it to nobody else.</summary>
[Command("Location:EnableGhostWalk")]
internal sealed class EnableGhostWalkCommand : LocationCommandBase<EnableGhostWalkInput>
{
    /// <summary>
    /// SetGhostWalk reads the player's actor without a null test, so a location without one has to
    /// be refused here.
    /// </summary>
    protected override bool CanExecute(LocationModel location, EnableGhostWalkInput input) => location.GetPlayerActorModel() != null;

    protected override void Execute_Internal(LocationModel location, EnableGhostWalkInput input) => location.SetGhostWalk(true);
}

[Command("Location:DisableGhostWalk")]
internal sealed class DisableGhostWalkCommand : LocationCommandBase<DisableGhostWalkInput>
{
    /// <summary>
    /// Switching off needs the player's actor as much as switching on, since both go through
    /// SetGhostWalk.
    /// </summary>
    protected override bool CanExecute(LocationModel location, DisableGhostWalkInput input) => location.GetPlayerActorModel() != null;

    protected override void Execute_Internal(LocationModel location, DisableGhostWalkInput input) => location.SetGhostWalk(false);
}

public sealed partial class LocationModel
{
    internal void SetGhostWalk(bool enabled)
    {
        var player = GetPlayerActorModel()!.SessionData;
        player.IsGhostWalkEnabled = enabled;
        // Goes out after the flag is set, also when its value has not changed, and carries the
        // live session data, so listeners read the new value from it.
        _modelContext.EventAggregator.Trigger(new LocationModelActorChangedEvent(player));
    }
}
