using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>What a script has still to do, as it is saved.</summary>
/// <param name="Actions">in their order</param>
/// <param name="Loop">the decoration that does it again and again</param>
internal sealed record WaitingScript(ActionSequenceTypeEnum Sequence, List<WaitingAction> Actions, TileId? Loop = null)
{
    public static WaitingScript Of(ActionSequenceTypeEnum sequence, IEnumerable<ActionBase> actions) =>
        new(sequence, [.. actions.Select(static a => a.GetRest()).OfType<WaitingAction>()]);
}

/// <summary>An action that has not ended.</summary>
/// <param name="Place">see <see cref="ActionBase.Place"/></param>
/// <param name="State">how far it had come</param>
/// <param name="Called">what it had called, and what of that is still to come</param>
internal sealed record WaitingAction(string Row, int Place, ActionState State, List<WaitingScript>? Called = null);
