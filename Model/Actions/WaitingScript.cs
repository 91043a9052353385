using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>What a script has still to do.</summary>
/// <param name="Rows">its actions in their order; <see cref="QueueManager.UnderWay"/> marks what has begun and has not ended, <see
/// cref="QueueManager.Waiting"/> a talk that waited for others</param>
/// <param name="Loop">the decoration that does it again and again</param>
/// <param name="Places">of the rows, see <see cref="ActionBase.Place"/></param>
/// <param name="Called">what those that are under way wait for, by their index</param>
internal sealed record WaitingScript(
    ActionSequenceTypeEnum Sequence,
    List<string> Rows,
    TileId? Loop = null,
    List<int>? Places = null,
    Dictionary<int, List<WaitingScript>>? Called = null
)
{
    public static WaitingScript Of(ActionSequenceTypeEnum sequence, IEnumerable<ActionBase> actions)
    {
        var rows = actions.Select(static a => a.GetRest()).OfType<WaitingRow>().ToList();
        var called = rows.Index()
            .Where(static r => r.Item.Called is { Count: > 0 })
            .ToDictionary(static r => r.Index, static r => r.Item.Called!);
        return new(
            sequence,
            [.. rows.Select(static r => r.Row)],
            Places: [.. rows.Select(static r => r.Place)],
            Called: called.Count > 0 ? called : null
        );
    }
}

internal readonly record struct WaitingRow(string Row, int Place, List<WaitingScript>? Called);
