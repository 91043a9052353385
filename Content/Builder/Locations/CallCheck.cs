/*
 * Looks for actions of a location that lead back to themselves. Run first notes for each action
 * which ones it calls, directly or through the payload of a decoration state, and then walks these
 * calls from every action in turn. In a loop of two actions both get a finding, each with the way
 * as seen from itself.
 */
using Quarrymoor.Model.Location.Payloads;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>An action that calls itself, perhaps by way of others, would never end.</summary>
internal static class CallCheck
{
    public static void Run(DrawnLocation location, Findings findings)
    {
        var calls = location["location_action"].Rows.ToDictionary(static r => (string)r["id"]!, r => CalledBy(location, r).ToList());
        foreach (var row in location["location_action"].Rows)
            if (WayBack((string)row["id"]!, calls) is { } way)
                findings.Error(location.Plan.File, row.Line, $"This calls itself and would never end: {way}.");
    }

    /// <summary>
    /// Setting a decoration state runs the actions in its payload, so these count as calls too. An
    /// id without a state adds nothing here.
    /// </summary>
    private static IEnumerable<string> CalledBy(DrawnLocation location, TableRow action) =>
        action["name"] switch
        {
            "call_actions" => action.Read<List<string>>("action_ids") ?? [],
            "set_decoration_state" or "set_decoration_state_in_session_only" => (action.Read<List<string>>("decoration_states") ?? [])
                .Select(id => location["location_decoration_state"].Rows.Find(s => Equals(s["id"], id)))
                .SelectMany(static s => s?.Read<ActionPayloadSequence>("payload")?.Actions ?? []),
            _ => [],
        };

    /// <summary>
    /// Searches in depth and returns the way as text, or null. The set of seen actions keeps the
    /// search finite in loops that don't contain the start: if a calls b, and b and c call each
    /// other, the search from a ends at the second b with null, while the one from b returns "b, c,
    /// b".
    /// </summary>
    private static string? WayBack(string id, Dictionary<string, List<string>> calls)
    {
        var seen = new HashSet<string>();
        string? Follow(string at, string way)
        {
            foreach (string next in calls.GetValueOrDefault(at) ?? [])
                if (next == id)
                    return $"{way}, {next}";
                else if (seen.Add(next) && Follow(next, $"{way}, {next}") is { } found)
                    return found;
            return null;
        }
        return Follow(id, id);
    }
}
