namespace Quarrymoor.Model.Actions;

/// <summary>Follows every action from its making to its end, for whoever looks behind the scenes.</summary>
public interface IActionLog
{
    int NextCreationId();

    /// <param name="definitionId">the row of the script; null for what the game makes itself</param>
    void ActionCreated(int uniqueCreationActionId, string actionName, string? definitionId);
    void ActionExecuted(int uniqueCreationActionId, int uniqueExecutionActionId);
    void ActionCompleted(int uniqueCreationActionId);
    void ActionKilled(int uniqueCreationActionId);
}
