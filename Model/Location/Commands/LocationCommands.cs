using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

/// <summary>Where somebody walked: the ground cell by cell, without the one they started on.</summary>
public readonly record struct PathData(List<TileId> TileDefinitionIds)
{
    public static PathData Empty => new([]);
    internal TileId? Last => TileDefinitionIds is { Count: > 0 } tiles ? tiles[^1] : null;
}

public interface ILocationInput : ICommandInputData
{
    LocationId LocationDefinitionId { get; }
}

public abstract record LocationTileBaseInput(LocationId LocationDefinitionId, TileId TileDefinitionId) : ILocationInput;

public abstract record LocationActorBaseInput(LocationId LocationDefinitionId, ActorId ActorDefinitionId) : ILocationInput;

/// <summary>Somebody walks before they do it.</summary>
public interface IWalkInput : ILocationInput
{
    PathData Path { get; }
    ActorId? LocationActorDefinitionId { get; }
}

/// <param name="TileDefinitionId">what is done something to</param>
/// <param name="Path">how the actor got there</param>
/// <param name="LocationActorDefinitionId">null when the script does it</param>
public abstract record LocationMoveBaseInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId? LocationActorDefinitionId
) : IWalkInput;

/// <summary>Base of everything that changes a location. What names something that is not there refuses, and changes nothing.</summary>
internal abstract class LocationCommandBase<TInput> : CommandBase<GameModelContext, TInput>
    where TInput : ILocationInput
{
    protected sealed override ICommandOutputData? Execute(TInput data)
    {
        if (
            Context.LocationsModel.GetLocationModel(data.LocationDefinitionId) is not { IsEmpty: false } location
            || !location.IsKnown(Ways(data))
            || !CanExecute(location, data)
        )
            return null;
        Walk(location, data);
        Execute_Internal(location, data);
        foreach (var happening in MakesHappen(location, data))
            location.Happens(happening);
        return CommandOutput.Ok;
    }

    protected virtual bool CanExecute(LocationModel location, TInput input) => true;

    /// <summary>Every cell on them must exist.</summary>
    private protected virtual PathData[] Ways(TInput input) => [];

    private protected virtual void Walk(LocationModel location, TInput input) { }

    protected abstract void Execute_Internal(LocationModel location, TInput input);

    /// <summary>What scripts may answer now that it has gone through.</summary>
    protected virtual IEnumerable<Happening> MakesHappen(LocationModel location, TInput input) => [];
}

internal abstract class LocationTileBaseCommand<TInput> : LocationCommandBase<TInput>
    where TInput : LocationTileBaseInput
{
    protected override bool CanExecute(LocationModel location, TInput input) => location.GetTileSessionData(input.TileDefinitionId) != null;
}

internal abstract class LocationActorBaseCommand<TInput> : LocationCommandBase<TInput>
    where TInput : LocationActorBaseInput
{
    protected override bool CanExecute(LocationModel location, TInput input) =>
        location.SessionData.GetActor(input.ActorDefinitionId) != null;
}

/// <summary>
/// Somebody walks somewhere first: they stand at the end of their path from now on. There they do something to a tile of one kind.
/// </summary>
internal abstract class LocationMoveBaseCommand<TInput, TKind> : LocationCommandBase<TInput>
    where TInput : LocationMoveBaseInput
    where TKind : TileKind
{
    protected override bool CanExecute(LocationModel location, TInput input) =>
        location.GetTileSessionData(input.TileDefinitionId) != null && DefinitionOf(location, input)?.Kind is TKind;

    private protected override PathData[] Ways(TInput input) => [input.Path];

    private protected override void Walk(LocationModel location, TInput input) =>
        location.SetCurrentTileOf(input.LocationActorDefinitionId, input.Path);

    protected static LocationTileDefinition DefinitionOf(LocationModel location, TInput input) =>
        location.LocationDefinitions!.GetLocationTileDefinition(input.TileDefinitionId)!;
}

public sealed partial class LocationModel
{
    internal bool IsKnown(PathData[] ways) =>
        Array.TrueForAll(ways, w =>
            w.TileDefinitionIds?.TrueForAll(t => t is not null && Definitions.GetLocationTileDefinition(t) != null) != false
        );

    /// <summary>Puts whoever walked where their path ends. Whoever is not the player frees the ground behind them.</summary>
    internal void SetCurrentTileOf(ActorId? actorId, PathData path)
    {
        if (path.Last is not { } last)
            return;
        if (actorId is null || SessionData.GetActor(actorId) == null || this.IsActorPlayer(actorId))
            SetCurrentActiveTile(last);
        else
            MoveActor(actorId, last);
    }
}
