/*
 * Finds quests that can never begin, and rows for which a screen has no place. Story needs the
 * whole story and readable tables, and leaves the search for circles to Order, which plays the
 * quests through in rounds and then explains what is left over. Screens doesn't depend on that: it
 * counts rows per act, chapter or island, and Swings also compares their places on the wall. Both
 * are called by Run after the columns are checked, and report on the row that is one too many or
 * stuck.
 */
using System.Globalization;
using Quarrymoor.Model.Definitions;

namespace Quarrymoor.Content.Builder;

// Whether the story can be played to its end, and whether each row finds room on the screen that shows it.
internal sealed partial class TableCheck
{
    private void Story()
    {
        // With rows left out or unreadable, quests would seem to lack islands or predecessors that
        // are merely not loaded.
        if (!_addresses.HasWholeStory || new[] { "quest", "quest_line", "quest_act", "map" }.Any(t => _tables[t].IsUnreadable))
            return;
        EachHas("quest", "map", "quest_id", "has no island, so nobody ever begins it");
        EachHas("map", "map_location", "map_id", "has no place, so nobody ever comes there");
        Order();
    }

    /// <summary>
    /// A quest begins when the one that it requires is done, and its act may ask for one, too. Whatever waits for itself, or for something
    /// that waits for it, is where the story ends for ever.
    /// </summary>
    private void Order()
    {
        // Plays the story in rounds: done starts empty, and each round adds the quests that can
        // begin with what is done so far. If 2 requires 1, while 3 and 4 require each other, the
        // rounds add 1, then 2, then nothing, and 3 and 4 are stuck.
        var acts = Rows("quest_act");
        var lines = Rows("quest_line");
        var quests = Rows("quest");
        // Null when the quest has no line or the line no act; then only the quest's own
        // requirement counts.
        long? ActOf(TableRow quest) =>
            quest["quest_line_id"] is long line && lines.GetValueOrDefault(line)?["quest_act_id"] is long act ? act : null;
        var done = new HashSet<long>();
        // A required quest that has no row counts as done, so a wrong id is not told as a circle,
        // too.
        bool IsOpen(TableRow? row) =>
            row?["required_quest_id"] is not long required || !quests.ContainsKey(required) || done.Contains(required);
        bool CanBegin(TableRow quest) => IsOpen(quest) && (ActOf(quest) is not { } act || IsOpen(acts.GetValueOrDefault(act)));
        // Each round adds at least one quest that was not done, so the loop ends. The list fixes
        // the round before done grows.
        while (
            quests.Values.Where(q => !done.Contains((long)q["id"]!) && CanBegin(q)).Select(static q => (long)q["id"]!).ToList()
                is { Count: > 0 } next
        )
            done.UnionWith(next);

        // what only waits for such a quest is in order: the row that closes the circle names one that stands below it
        var order = quests.Keys.ToList();
        // With 3 and 4 in a circle and 5 waiting for 4, only 3 is reported: 4 and 5 name rows
        // above them. Equal places mean a quest that requires itself.
        bool isFound = false;
        foreach (var (id, quest) in quests)
            if (!IsOpen(quest) && quest["required_quest_id"] is long required && order.IndexOf(required) >= order.IndexOf(id))
            {
                _tables["quest"].Error(quest.Line, $"Quest {id} waits for {Itself(id, required)}: the story ends here for ever.");
                isFound = true;
            }
        foreach (var (id, act) in acts)
            if (
                !IsOpen(act)
                && act["required_quest_id"] is long required
                && quests.GetValueOrDefault(required) is { } last
                && ActOf(last) >= id
            )
            {
                _tables["quest_act"]
                    .Error(act.Line, $"Act {id} waits for quest {required}, which begins only after it: the story ends here for ever.");
                isFound = true;
            }
        // a circle through an act may follow the order of the rows everywhere
        if (!isFound && quests.Values.FirstOrDefault(q => !done.Contains((long)q["id"]!)) is { } never)
            _tables["quest"].Error(never.Line, $"Quest {never["id"]} and its act wait for each other: the story ends here for ever.");
    }

    private static string Itself(long id, long required) => id == required ? "itself" : $"{required}, which comes only after it";

    /// <summary>
    /// Rows by number. Rows without a numeric id are left out, and of rows with the same id the
    /// first one stands, since ToDictionary would throw on the second.
    /// </summary>
    private Dictionary<long, TableRow> Rows(string table) =>
        _tables[table]
            .Rows.Where(static r => r["id"] is long)
            .GroupBy(static r => (long)r["id"]!)
            .ToDictionary(static g => g.Key, static g => g.First());

    // ---- what a screen has room for

    private void Screens()
    {
        Stars();
        foreach (var row in _tables["laboratory_slot"].Rows.Skip(LaboratorySlotDefinition.Most))
            _tables["laboratory_slot"].Error(row.Line, $"The kettle house has room for {LaboratorySlotDefinition.Most} kettles.");
        // A lantern without a position hangs in the center, and case doesn't matter: "left" and
        // "LEFT" are one place. The first row keeps it, the later ones are reported.
        foreach (
            var lanterns in _tables["spirit_box"]
                .Rows.GroupBy(static r => ($"{r["act_id"]}", $"{r["slot_position"] ?? "Center"}".ToUpperInvariant()))
        )
        foreach (var row in lanterns.Skip(1))
            _tables["spirit_box"]
                .Error(
                    row.Line,
                    $"Another lantern of act {lanterns.Key.Item1} hangs there already. Each act has room for Left, Center and Right."
                );
        foreach (var row in _tables["spirit_box"].Rows)
            if (SpiritsShownBy(row) is > SpiritBoxDefinition.MostShown and var shown)
                _tables["spirit_box"]
                    .Error(
                        row.Line,
                        $"{shown} spirits may be in it, and its sheet has room for {SpiritBoxDefinition.MostShown}: show_rarity_items."
                    );
        foreach (var chapter in _tables["spirit_collection_slot"].Rows.GroupBy(static r => $"{r["chapter_id"]}"))
            Swings([.. chapter]);
    }

    /// <summary>Without them a white square stands on the bar of the island.</summary>
    private void Stars()
    {
        var (islands, stars) = (_tables["map"], _tables["map_completion_star"]);
        if (stars.IsUnreadable)
            return;
        foreach (var island in islands.Rows)
        {
            // Cells hold whole numbers as long, and a boxed int never equals a boxed long, hence
            // the cast of star. Were Stars 3, an island with rows for 1 and 3 would be told that 2
            // is missing.
            var own = stars.Rows.Where(r => Equals(r["map_id"], island["id"])).Select(static r => r["star_progression"]);
            var missing = Enumerable.Range(1, MapCompletionStarDefinition.Stars).Where(star => !own.Contains((long)star)).ToList();
            if (missing.Count > 0)
                islands.Error(
                    island.Line,
                    $"The island {island["id"]} has no star {string.Join(", ", missing)}: each needs its row in map_completion_star."
                );
        }
    }

    /// <summary>
    /// Counts the spirits that have a weight in this box and a rarity named in show_rarity_items,
    /// such as "1;2". Going over the spirit table counts a spirit once, however many weights it
    /// has.
    /// </summary>
    private int SpiritsShownBy(TableRow box)
    {
        var rarities = $"{box["show_rarity_items"]}".Split(';');
        var inside = _tables["spirit_probability_weight"]
            .Rows.Where(r => Equals(r["spirit_box_id"], box["id"]))
            .Select(static r => r["spirit_id"])
            .ToHashSet();
        return _tables["spirit"].Rows.Count(s => inside.Contains(s["id"]) && rarities.Contains($"{s["rarity"]}"));
    }

    /// <summary>Each swing hangs over its own part of the wall.</summary>
    private void Swings(List<TableRow> chapter)
    {
        var table = _tables["spirit_collection_slot"];
        foreach (var row in chapter.Skip(SpiritCollectionSlotDefinition.MostInChapter))
            table.Error(row.Line, $"A chapter has room for {SpiritCollectionSlotDefinition.MostInChapter} families.");
        // The widths taken so far, filled in the order of the rows, so that of two families in one
        // place the later is reported.
        var taken = new List<(object? Id, float From, float To)>();
        foreach (var row in chapter)
        {
            var parts = $"{row["spirit_positions"]}".Split(';');
            if (parts.Length != 3 || Array.Exists(parts, static p => !float.TryParse(p, CultureInfo.InvariantCulture, out _)))
            {
                table.Error(row.Line, $"spirit_positions: \"{row["spirit_positions"]}\" is no place: write it as 0.5;0.35;1.");
                // A place that can't be read takes no room, so it can't cover another family
                // either.
                continue;
            }
            float[] place = Array.ConvertAll(parts, static p => float.Parse(p, CultureInfo.InvariantCulture));
            var (x, y, scale) = (place[0], place[1], place[2]);
            // With a Width of 0.4, the place 0.5;0.35;1 would reach from 0.3 to 0.7. Height is
            // measured from y up by above and down by below.
            float half = scale * SpiritCollectionSlotDefinition.Width / 2,
                above = scale * SpiritCollectionSlotDefinition.Above,
                below = scale * SpiritCollectionSlotDefinition.Below;
            // The wall goes from 0 to 1 both ways. The test is written as "not inside" because
            // "NaN" can be parsed, and every comparison with it is false, so it is reported as
            // well.
            if (!(scale > 0 && x >= half && x <= 1 - half && y >= below && y <= 1 - above))
                table.Error(row.Line, "It hangs beside the wall.");
            // Only the widths are compared, and edges may touch. Find gives a default entry when
            // nothing overlaps, whose Id is null and so doesn't match.
            if (taken.Find(t => x - half < t.To && x + half > t.From) is { Id: { } other })
                table.Error(row.Line, $"It covers the family {other}.");
            taken.Add((row["id"], x - half, x + half));
        }
    }
}
