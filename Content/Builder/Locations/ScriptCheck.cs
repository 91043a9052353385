using Quarrymoor.Art.Models.Things;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>What the rows of a script ask of one another, whether they were written in words or in numbers.</summary>
internal sealed class ScriptCheck(LocationTables tables, LocationPlan plan, Findings findings)
{
    private readonly Dictionary<string, TableRow> _actions = tables["location_action"].Rows.DistinctBy(IdOf).ToDictionary(IdOf),
        _states = tables["location_decoration_state"].Rows.DistinctBy(IdOf).ToDictionary(IdOf);

    private static string IdOf(TableRow row) => $"{row["id"]}";

    public void Run()
    {
        Circles();
        foreach (var action in _actions.Values)
        foreach (var state in StatesOf(action))
            if (
                state.Read<ActionPayloadAnimation>("payload") is
                {
                    ActionTypeEnum: DecorationActionTypeEnum.Animation,
                    ActionPayloadAnimationTypeEnum: ActionPayloadAnimation.AnimationTypeEnum.AdvancedAsset
                } wanted
            )
                findings.Try(plan.File, action.Line, () => Movement(action, wanted.SlotId));
    }

    /// <summary>A number for which a model has no movement would silently do nothing.</summary>
    private void Movement(TableRow action, int slot)
    {
        foreach (string thing in action["tile_id"] is string one ? [one] : Names(action, "tile_ids"))
            if (Props.MovementsOf(tables.ModelOf(thing)) is var known && (slot < 0 || slot >= known.Count))
                findings.Error(
                    plan.File,
                    action.Line,
                    $"{thing} has no movement {slot}. "
                        + (
                            known.Count == 0
                                ? "It cannot move by itself."
                                : $"It has: {string.Join(", ", known.Select(static (m, i) => $"{i} {m}"))}."
                        )
                );
    }

    /// <summary>What calls itself never ends, and game and backend break off at different steps.</summary>
    private void Circles()
    {
        var done = new HashSet<string>();
        var open = new List<string>();
        foreach (string action in _actions.Keys)
            Visit(action);

        void Visit(string action)
        {
            if (open.Contains(action))
            {
                var (circle, row) = (open.SkipWhile(a => a != action).ToList(), _actions[open[^1]]);
                findings.Error(
                    plan.File,
                    row.Line,
                    circle.Count == 1
                        ? "This step calls itself, and would never end."
                        : $"This calls {action}, which has called it: it would never end."
                );
                return;
            }
            if (!_actions.TryGetValue(action, out var found) || !done.Add(action))
                return;
            open.Add(action);
            foreach (string next in CalledBy(found))
                Visit(next);
            open.RemoveAt(open.Count - 1);
        }
    }

    private IEnumerable<string> CalledBy(TableRow action) =>
        (Equals(action["name"], "call_actions") ? Names(action, "action_ids") : []).Concat(
            StatesOf(action)
                .Select(static s => s.Read<ActionPayloadSequence>("payload"))
                .Where(static s => s?.ActionTypeEnum == DecorationActionTypeEnum.Sequence)
                .SelectMany(static s => s!.Actions)
        );

    private IEnumerable<TableRow> StatesOf(TableRow action) =>
        Names(action, "decoration_states").Select(s => _states.GetValueOrDefault(s)).OfType<TableRow>();

    private static List<string> Names(TableRow row, string column) => row.Read<List<string>>(column) ?? [];
}
