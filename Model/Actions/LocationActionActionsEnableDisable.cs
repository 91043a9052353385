/*
 * Switches the actions listed in the script's row on or off through one command to the location.
 */
namespace Quarrymoor.Model.Actions;

/// <summary>The script switches others on or off.</summary>
[ScriptAction("enable_action", "disable_action", Words = ["action_ids"])]
public sealed class LocationActionActionsEnableDisable(ActionBase.Parameters parameters) : LocationActionAtOnce(parameters)
{
    /// <summary>
    /// "enable_action" passes true, "disable_action" false.
    /// </summary>
    protected override void Change() =>
        Location.ProcessActionsEnableDisableCommand(
            GetCommandProcessorType(),
            ActionDefinition!.Actions.Actions,
            ThisActionName == "enable_action"
        );
}
