using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Server.Location;

/// <summary>Older games have saved a <see cref="WaitingScript"/> like this.</summary>
/// <param name="Rows">with a + before what ran, and a = before what waited</param>
/// <param name="Called">by the index of the row</param>
internal sealed record OlderWaitingScript(
    ActionSequenceTypeEnum Sequence,
    List<string> Rows,
    TileId? Loop = null,
    List<int>? Places = null,
    Dictionary<int, List<OlderWaitingScript>>? Called = null
)
{
    public WaitingScript Renew() => new(Sequence, [.. Rows.Select(Renew)], Loop);

    private WaitingAction Renew(string row, int index) =>
        new(
            row.TrimStart('+', '='),
            Places?[index] ?? 0,
            row[0] switch
            {
                '+' => ActionState.Runs,
                '=' => ActionState.Waits,
                _ => ActionState.Queued,
            },
            Called?.GetValueOrDefault(index)?.ConvertAll(static s => s.Renew())
        );
}
