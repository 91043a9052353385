/*
 * Rebuilds the generated part of a README text and hands back the whole text, without reading or
 * writing the file itself. Renew finds the two marks and puts the text from Write between them,
 * keeping everything outside. Write makes one table of example steps, then uses Group for actions
 * and conditions, which gathers names that take the same words after them, and ends with the
 * trigger events.
 */
using System.Text;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>
/// The part of the places' README that lists what scripts can say. It is written from the code by <c>./go names</c>, so that nothing is
/// missing there.
/// </summary>
public static class WordList
{
    /// <summary>
    /// Both marks are matched exactly, line feed included, so a README with CRLF line ends counts
    /// as having lost them.
    /// </summary>
    private const string Begin = "<!-- ./go names writes this list from the code -->\n",
        End = "<!-- here it ends -->\n";

    public static string File { get; } = Path.Combine(ContentSources.Root, "Content", "locations", "README.md");

    /// <returns>the README with its list as it should be</returns>
    public static string Renew(string readme)
    {
        int from = readme.IndexOf(Begin, StringComparison.Ordinal),
            to = readme.IndexOf(End, StringComparison.Ordinal);
        // A missing end mark gives -1, which is less than any found start, so the second test
        // covers it too. Both marks stay in the result, so it can be renewed again.
        return from < 0 || to < from
            ? throw new FormatException($"{File} has lost the marks of its list of words.")
            : string.Concat(readme.AsSpan(0, from + Begin.Length), Write(), readme.AsSpan(to));
    }

    private static string Write()
    {
        var text = new StringBuilder("\n| a step | what happens |\n|---|---|\n");
        foreach (var word in ScriptWords.Examples)
            text.Append($"| `{word.Example}` | {word.Says} |\n");
        text.Append("\n| behind these actions stands | |\n|---|---|\n");
        Group(text, ScriptedActions.Names, static n => Follows(ScriptedActions.Get(n)!));
        text.Append("\n| behind these conditions stands | |\n|---|---|\n");
        // Group works on strings, so each condition becomes its name here and is parsed back to
        // find its columns.
        Group(
            text,
            Enum.GetValues<LocationActionConditionTypeEnum>().Where(LocationScripts.IsWritten).Select(static c => $"{c}"),
            static c => string.Join(" ", LocationScripts.ColumnsOf(Enum.Parse<LocationActionConditionTypeEnum>(c)).Select(Plain))
        );
        text.Append("\nA script begins `on`: ");
        text.AppendJoin(", ", Enum.GetNames<TriggerEventTypeEnum>().Order(StringComparer.Ordinal).Select(static e => $"`{e}`"));
        return text.Append(".\n\n").ToString();
    }

    /// <summary>
    /// Declared words win over the per-tile wording: an action that declares "tile_id" and
    /// "counter" is listed under "thing number".
    /// </summary>
    private static string Follows(ScriptedAction action) =>
        action.Declared.Words is { Length: > 0 } words ? string.Join(" ", words.Select(Plain))
        : action.IsPerTile ? "things"
        : "things, or nothing";

    /// <summary>"actor_state_id" is what people call a state.</summary>
    private static string Plain(string column) =>
        column switch
        {
            "tile_id" => "thing",
            "actor_id" => "person",
            "actor_state_id" => "state",
            "action_ids" => "scripts",
            "decoration_states" => "states",
            "destination_tile_id" or "actor_destination_tile_id" => "ground",
            "quest_objective_id" => "quest, and what it asks for",
            "counter" or "value" => "number",
            "target_area_id" => "area",
            _ => column.Replace("_id", "").Replace('_', ' '),
        };

    /// <summary>
    /// Names with the same description share one row: if a and b both take "thing", the row is
    /// "thing" with a, b. Rows and names are sorted ordinally, so the order in which names arrive
    /// does not change the text.
    /// </summary>
    private static void Group(StringBuilder text, IEnumerable<string> names, Func<string, string> follows)
    {
        foreach (var group in names.GroupBy(follows).OrderBy(static g => g.Key, StringComparer.Ordinal))
            text.Append($"| {group.Key} | {string.Join(", ", group.Order(StringComparer.Ordinal).Select(static n => $"`{n}`"))} |\n");
    }
}
