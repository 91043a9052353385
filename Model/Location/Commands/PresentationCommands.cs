/*
 * Writes into a location's presentation model which objects on the screen stand for its tiles,
 * decorations, liftable things, sounds and actors. Each input carries a key, where one is needed,
 * and mostly the object itself. PresentationCommandBase finds the location and hands its
 * presentation model and the input to a small function that makes one call on the model.
 * PresentationBegin must run before the others while a location is being built, because it resets
 * the model and with it what was set earlier. None of these commands raises a happening for
 * scripts.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

// The view tells which things it shows. Always run as Client: things on the screen cannot be sent.

/// <summary>The location is about to be built on the screen: nothing that was built before stands there any more.</summary>
public sealed record PresentationBeginInput(LocationId LocationDefinitionId) : ILocationInput;

public sealed record PresentationSetLocationObjectByTileIdInput(
    LocationId LocationDefinitionId,
    TileId TileId,
    ILocationObjectBase Behaviour
) : ILocationInput;

/// <summary>
/// Names the key without the object, so the caller need not hold on to what it registered.
/// </summary>
public sealed record PresentationRemoveLocationObjectByTileIdInput(LocationId LocationDefinitionId, TileId TileId) : ILocationInput;

/// <summary>
/// A decoration's id has the same type as a tile's, so the compiler does not notice when one is
/// passed for the other. The two go to different methods of the model.
/// </summary>
public sealed record PresentationSetLocationObjectByDecorationIdInput(
    LocationId LocationDefinitionId,
    TileId DecorationId,
    ILocationObjectBase Behaviour
) : ILocationInput;

public sealed record PresentationRemoveLocationObjectByDecorationIdInput(LocationId LocationDefinitionId, TileId DecorationId)
    : ILocationInput;

/// <summary>
/// The hash is worked out by the caller. Setting and removing must use the same one for the same
/// position.
/// </summary>
public sealed record PresentationSetLiftableLocationObjectsByPositionInput(
    LocationId LocationDefinitionId,
    int Hash,
    ILocationObjectBase LocationObject
) : ILocationInput;

/// <summary>
/// Carries the object besides the hash, unlike removal by tile or decoration, so that the model is
/// told which object at that position is meant.
/// </summary>
public sealed record PresentationRemoveLiftableLocationObjectsByPositionHashInput(
    LocationId LocationDefinitionId,
    int Hash,
    ILocationObjectBase LocationObject
) : ILocationInput;

/// <summary>
/// Has no key: the model is given the draggable object for the location as a whole.
/// </summary>
public sealed record PresentationSetLocationDraggableObjectInput(LocationId LocationDefinitionId, ILocationObjectBase Behaviour)
    : ILocationInput;

public sealed record PresentationSetLocationSoundBySoundAssetIdInput(
    LocationId LocationDefinitionId,
    SoundAssetId SoundAssetId,
    ILocationSoundObject Behaviour
) : ILocationInput;

public sealed record PresentationSetLocationActorByActorIdInput(
    LocationId LocationDefinitionId,
    ActorId ActorId,
    ILocationActorObject Actor
) : ILocationInput;

/// <summary>
/// The player comes without an actor id and goes to a method of its own, apart from the actors that
/// are set by id.
/// </summary>
public sealed record PresentationSetLocationPlayerActorInput(LocationId LocationDefinitionId, ILocationActorObject Actor) : ILocationInput;

public sealed record PresentationSetVisionMapInput(LocationId LocationDefinitionId, TileId TileId, int VisionId) : ILocationInput;

/// <summary>
/// Derives straight from CommandBase and not from LocationCommandBase, so paths, tiles and actors
/// are not checked before the change runs.
/// </summary>
internal abstract class PresentationCommandBase<TInput>(Action<LocationPresentationModel, TInput> change)
    : CommandBase<GameModelContext, TInput>
    where TInput : ILocationInput
{
    protected override ICommandOutputData? Execute(TInput data)
    {
        // An unknown location gives null and nothing is changed. A location that is empty is let
        // through here, whereas LocationCommandBase refuses it.
        if (Context.LocationsModel.GetLocationModel(data.LocationDefinitionId) is not { } location)
            return null;
        // The model is asked of the location on each run and not kept, so that a command after a
        // reset does not write into one held from before.
        change(location.Presentation, data);
        return CommandOutput.Ok;
    }
}

/// <summary>
/// Stands outside PresentationCommandBase because it needs the location itself: the function there
/// is only given the presentation model.
/// </summary>
[Command("Client:PresentationBegin")]
internal sealed class PresentationBeginCommand : CommandBase<GameModelContext, PresentationBeginInput>
{
    protected override ICommandOutputData? Execute(PresentationBeginInput data)
    {
        // With an unknown location there is nothing to reset, and the answer is still Ok.
        Context.LocationsModel.GetLocationModel(data.LocationDefinitionId)?.ResetPresentationModel();
        return CommandOutput.Ok;
    }
}

[Command("Client:PresentationSetLocationObjectByTileIdCommand")]
internal sealed class PresentationSetLocationObjectByTileIdCommand()
    : PresentationCommandBase<PresentationSetLocationObjectByTileIdInput>(
        static (p, i) => p.SetLocationObjectByTileId(i.TileId, i.Behaviour)
    );

[Command("Client:PresentationRemoveLocationObjectByTileIdCommand")]
internal sealed class PresentationRemoveLocationObjectByTileIdCommand()
    : PresentationCommandBase<PresentationRemoveLocationObjectByTileIdInput>(static (p, i) => p.RemoveLocationObjectByTileId(i.TileId));

[Command("Client:PresentationSetLocationObjectByDecorationIdCommand")]
internal sealed class PresentationSetLocationObjectByDecorationIdCommand()
    : PresentationCommandBase<PresentationSetLocationObjectByDecorationIdInput>(
        static (p, i) => p.SetLocationObjectByDecorationId(i.DecorationId, i.Behaviour)
    );

[Command("Client:PresentationRemoveLocationObjectByDecorationIdCommand")]
internal sealed class PresentationRemoveLocationObjectByDecorationIdCommand()
    : PresentationCommandBase<PresentationRemoveLocationObjectByDecorationIdInput>(
        static (p, i) => p.RemoveLocationObjectByDecorationId(i.DecorationId)
    );

/// <summary>
/// The name in the attribute is written by hand and does not follow the class names next to it:
/// this one has no Command at its end, while the one for removal has.
/// </summary>
[Command("Client:PresentationSetLiftableLocationObjectsByPositionHash")]
internal sealed class PresentationSetLiftableLocationObjectsByPositionHash()
    : PresentationCommandBase<PresentationSetLiftableLocationObjectsByPositionInput>(
        static (p, i) => p.SetLiftableLocationObjectsByPositionHash(i.Hash, i.LocationObject)
    );

[Command("Client:PresentationRemoveLiftableLocationObjectsByPositionHashCommand")]
internal sealed class PresentationRemoveLiftableLocationObjectsByPositionHashCommand()
    : PresentationCommandBase<PresentationRemoveLiftableLocationObjectsByPositionHashInput>(
        static (p, i) => p.RemoveLiftableLocationObjectsByPositionHash(i.Hash, i.LocationObject)
    );

[Command("Client:PresentationSetLocationDraggableObjectCommand")]
internal sealed class PresentationSetLocationDraggableObjectCommand()
    : PresentationCommandBase<PresentationSetLocationDraggableObjectInput>(static (p, i) => p.SetLocationDraggableObject(i.Behaviour));

/// <summary>
/// The asset id is the key, so a sound is registered by what is played and not by where it stands.
/// </summary>
[Command("Client:PresentationSetLocationSoundBySoundAssetIdCommand")]
internal sealed class PresentationSetLocationSoundBySoundAssetIdCommand()
    : PresentationCommandBase<PresentationSetLocationSoundBySoundAssetIdInput>(
        static (p, i) => p.SetLocationSoundBySoundAssetId(i.SoundAssetId, i.Behaviour)
    );

[Command("Client:PresentationSetLocationActorByActorIdCommand")]
internal sealed class PresentationSetLocationActorByActorIdCommand()
    : PresentationCommandBase<PresentationSetLocationActorByActorIdInput>(static (p, i) => p.SetLocationActorByActorId(i.ActorId, i.Actor));

[Command("Client:PresentationSetLocationPlayerActorCommand")]
internal sealed class PresentationSetLocationPlayerActorCommand()
    : PresentationCommandBase<PresentationSetLocationPlayerActorInput>(static (p, i) => p.SetPlayerActor(i.Actor));

/// <summary>
/// The vision id is handed on with its tile as a bare number. Nothing is looked up or checked on
/// the way.
/// </summary>
[Command("Client:PresentationSetVisionMapCommand")]
internal sealed class PresentationSetVisionMapCommand()
    : PresentationCommandBase<PresentationSetVisionMapInput>(static (p, i) => p.SetVisionMap(i.TileId, i.VisionId));
