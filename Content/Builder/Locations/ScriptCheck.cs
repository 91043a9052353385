/*
 * Looks up every animation that the actions of a location ask for and reports numbers that the
 * model of the moved thing does not have. Run follows each action to its decoration states and
 * picks those whose payload starts a movement; Movement then compares the slot with the list that
 * Props gives for the model. It reads finished rows, so the tables must be filled before it runs.
 */
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>Whether things can do what the rows of a script ask of them, whether that was written in words or in numbers.</summary>
internal sealed class ScriptCheck(LocationTables tables, LocationPlan plan, Findings findings)
{
    public void Run()
    {
        foreach (var action in tables["location_action"].Rows)
        foreach (var state in StatesOf(action))
            if (
                state.Read<ActionPayloadAnimation>("payload") is
                {
                    // Other kinds of payload carry no slot that could be compared with the
                    // movements of a model, so both types have to match.
                    ActionTypeEnum: DecorationActionTypeEnum.Animation,
                    ActionPayloadAnimationTypeEnum: ActionPayloadAnimation.AnimationTypeEnum.AdvancedAsset
                } wanted
            )
                findings.Try(plan.File, action.Line, () => Movement(action, wanted.SlotId));
    }

    /// <summary>A number for which a model has no movement would silently do nothing.</summary>
    private void Movement(TableRow action, int slot)
    {
        // A single tile_id wins over the list in tile_ids. Slots count from 0: a model with two
        // movements accepts 0 and 1, and 2 is reported.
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

    /// <summary>
    /// A name for which there is no state gives null, which OfType drops without a finding.
    /// </summary>
    private IEnumerable<TableRow> StatesOf(TableRow action) =>
        Names(action, "decoration_states")
            .Select(s => tables["location_decoration_state"].Rows.Find(r => Equals(r["id"], s)))
            .OfType<TableRow>();

    private static List<string> Names(TableRow row, string column) => row.Read<List<string>>(column) ?? [];
}
