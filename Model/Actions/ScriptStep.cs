using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

public enum ScriptStepType
{
    /// <summary>An action took effect.</summary>
    Began,

    /// <summary>Its turn came, and it was not allowed.</summary>
    Skipped,

    /// <summary>What it does at its end took effect: somebody has arrived.</summary>
    Ended,

    /// <summary>No command says it: the player came in, or is about to leave.</summary>
    Happened,

    /// <summary>Its turn came, and it waits for others while its queue may go on.</summary>
    Waits,
}

/// <summary>
/// What the scripts of a location have done in the game. The backend is told soon, and does the same in that order.
/// </summary>
/// <param name="Action">the row of the script</param>
/// <param name="Place">and where it stands, see <see cref="ActionBase.Place"/>; 0: wherever it waits</param>
/// <param name="Cell">where somebody was stopped on the way; none when they arrived</param>
public sealed record ScriptStep(
    LocationId Location,
    ScriptStepType Type,
    string? Action = null,
    Happening? Happening = null,
    GridPosition? Cell = null,
    int Place = 0
) : IEventLog;
