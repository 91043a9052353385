/*
 * Records in a location what has become of its script actions: whether they are enabled, and how
 * often they have run. Both commands look an action up by its id and pass over an id that the
 * location does not know.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

public sealed record ActionsEnableDisableInput(LocationId LocationDefinitionId, List<string> ActionIds, bool Enable) : ILocationInput;

public sealed record ExecuteLocationAction(LocationId LocationDefinitionId, string LocationActionDefinitionId) : ILocationInput;

[Command("Client:ActionsEnableDisable")]
internal sealed class ActionsEnableDisableCommand : LocationCommandBase<ActionsEnableDisableInput>
{
    protected override void Execute_Internal(LocationModel location, ActionsEnableDisableInput input)
    {
        foreach (string id in input.ActionIds)
            location.GetActionModel(id)?.SetEnabledState(input.Enable);
    }
}

/// <summary>An action has run once more.</summary>
[Command("Client:ExecuteLocationAction")]
internal sealed class ExecuteLocationTileActionCommand : LocationCommandBase<ExecuteLocationAction>
{
    protected override void Execute_Internal(LocationModel location, ExecuteLocationAction input)
    {
        // Just the count goes up; the effects of the action are not carried out here.
        if (location.GetActionModel(input.LocationActionDefinitionId) is { } action)
            action.SessionData.CalledCount++;
    }
}
