/*
 * Builds a location's model from the state that the backend sends, and lets the player enter a
 * location. Init announces the new model, creates it over any older one, and then records the
 * location as visited. Visit clears the presentation of a model that is there already and hands
 * over to Arrival.Enter; the reset command has no work of its own here.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

/// <summary>A location with its saved state, as the backend sends it.</summary>
public sealed record InitLocationData(
    LocationId LocationDefinitionId,
    List<ActorSessionData> Actors,
    List<TileSessionData> Tiles,
    List<ActionSessionData>? Actions
) : ICommandData;

public sealed record VisitLocationInput(LocationId LocationDefinitionId) : ICommandInputData;

public sealed record DEBUG_ResetLocationInput(LocationId LocationDefinitionId) : ICommandInputData;

[BackendCommand("Location:Init")]
internal sealed class InitLocationBackendCommand : BackendCommandBase<GameModelContext, InitLocationData>
{
    protected override void Execute(InitLocationData data)
    {
        Log.Debug("InitLocationBackendCommand");
        // Actions may be null and is passed on as it came.
        var state = new LocationSessionData
        {
            LocationDefinitionId = data.LocationDefinitionId,
            Actors = data.Actors,
            Tiles = data.Tiles,
            Actions = data.Actions,
        };
        // Has to come before CreateLocationModel: listeners are told while the new model does not
        // exist yet.
        Context.EventAggregator.Trigger(new LocationModel.LocationModelIsAboutToBeCreatedEvent(data.LocationDefinitionId));
        Context.LocationsModel.CreateLocationModel(data.LocationDefinitionId, state, forceOverwrite: true);
        Context.VisitedLocationsModel.AddVisitedLocation(new(data.LocationDefinitionId));
    }
}

/// <summary>The player enters a location; nothing of an earlier visit is on the screen any more.</summary>
[Command("Location:Visit")]
internal sealed class VisitLocationCommand : CommandBase<GameModelContext, VisitLocationInput>
{
    protected override ICommandOutputData Execute(VisitLocationInput data)
    {
        // Without a model the reset is skipped. It stands before Enter, so that it cannot wipe
        // what the arrival sets up.
        Context.LocationsModel.GetLocationModel(data.LocationDefinitionId)?.ResetPresentationModel();
        Arrival.Enter(Context, data.LocationDefinitionId, null);
        return CommandOutput.Ok;
    }
}

/// <summary>The backend forgets what a tester has done in a location.</summary>
[Command("Location:Reset", SendImmediately = true)]
internal sealed class DEBUG_ResetLocationCommand : EmptyCommand<GameModelContext, DEBUG_ResetLocationInput>;
