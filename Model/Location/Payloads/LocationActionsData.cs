using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Payloads;

/// <summary>
/// serial: each action waits for the end of the one before, then for its own delay; parallel: all delays count from the start;
/// serial_start_with: each delay counts from the start of the action before.
/// </summary>
public enum ActionSequenceTypeEnum
{
    serial,
    parallel,
    serial_start_with,
}

/// <summary>The actions that something starts, with the seconds before each.</summary>
public sealed record LocationActionsData(List<string> Actions, List<float> Delays, ActionSequenceTypeEnum SequenceType)
{
    public int GetActionsCount() => Actions.Count;

    public (string Action, float Delay) GetAction(int index) => (Actions[index], index < Delays.Count ? Delays[index] : 0);

    public static LocationActionsData CreateFromJsonArray(
        string? actionsJsonArray,
        string? delaysJsonArray,
        string? sequenceRaw,
        bool delays_required
    )
    {
        var actions = Json.Read<List<string>>(actionsJsonArray ?? "") ?? [];
        var delays = Json.Read<List<float>>(delaysJsonArray ?? "") ?? [];
        if (delays_required && delays.Count < actions.Count)
        {
            Log.Error(
                $"Counts of actions > count of delays, filling with zero delays! actions:{actionsJsonArray} delays:{delaysJsonArray}"
            );
            while (delays.Count < actions.Count)
                delays.Add(0);
        }
        return new(actions, delays, DefinitionUtils.ParseEnum<ActionSequenceTypeEnum>(sequenceRaw));
    }
}
