/*
 * Holds the quest tables against what the drawn places contain and reports each mismatch at the
 * line of the row that causes it. Run goes through the objectives from top to bottom and keeps a
 * list of what was handed over so far, so the order of the rows counts. For each row it gathers
 * the quests that must be done before, then weighs the material found in their places and rewards
 * against what was already taken. Artifact parts come last and are searched for in all places at
 * once, whatever the quest.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>Whether the places hold what the story asks for: who is to be talked to, what is to be given, and all that is collected.</summary>
internal sealed class QuestCheck(IReadOnlyList<TableFile> game, IReadOnlyList<DrawnLocation> places)
{
    /// <summary>
    /// Tables by name: two of the same name throw here, and a name that is absent throws where it
    /// is looked up.
    /// </summary>
    private readonly Dictionary<string, TableFile> _game = game.ToDictionary(static t => t.Schema.Name);

    public void Run()
    {
        if (_game["map_location"].Rows.Exists(r => !places.Any(p => Equals(p.Plan.Id, r["location_id"]))))
            return; // one is missing, and with it what it holds
        var objectives = _game["quest_objective"];
        var locked = MaterialsOfLocks();
        // The take and give rows that have passed so far, each with its quest; other types of
        // objective leave the material with the player and never enter.
        var above = new List<(object? Quest, TableRow Row)>();
        foreach (var row in objectives.Rows)
        {
            // Null if the step or its quest is not known; PlacesOf then matches islands that name
            // no quest either.
            object? quest = Find("quest_step", row["quest_step_id"])?["quest_id"];
            People(row, [.. PlacesOf(quest)]);
            if (row["required_material_id"] is not long material)
                continue;
            bool takes = row["type"] is "take" or "give";
            if (takes && locked.Contains(material))
            {
                // Such a row is reported once and left out of the sums, so it does not lower what
                // later rows have to go by.
                objectives.Error(row.Line, $"A lock wants the material {material}, so no quest may take it.");
                continue;
            }
            var before = QuestsBefore(quest);
            // Rows of the same quest count as well as those of earlier quests: two rows of one
            // quest that each take 3 need 6 together.
            long taken = above
                .Where(a => Equals(a.Row["required_material_id"], material) && (before.Contains(a.Quest) || Equals(a.Quest, quest)))
                .Sum(static a => Amount(a.Row));
            // Distinct is needed because two quests may lead to the same place, whose chests are
            // emptied once. FoundIn assumes the worst throw, so an item of "2-4" adds 2. Rewards
            // are summed over the earlier quests alone, since this quest has not paid out while
            // its objectives are open.
            long found =
                before.Append(quest).SelectMany(PlacesOf).Distinct().Sum(p => FoundIn(p, material))
                + before.Sum(q => Find("quest", q)?.Read<RewardVO>("rewards").GetMaterialAmount((int)material) ?? 0);
            // With 5 found and 3 taken before, a row that asks for 3 fails, as 3 + 3 > 5, and the
            // message says that 2 are left.
            if (taken + Amount(row) > found)
                objectives.Error(
                    row.Line,
                    $"The quest asks for {Amount(row)} {Find("material", material)?["name"]}, and whoever has found everything up to there "
                        + $"has {Math.Max(0, found - taken)}."
                );
            // Added after the comparison, or the row would count against itself.
            if (takes)
                above.Add((quest, row));
        }
        Parts();
    }

    private static long Amount(TableRow objective) => objective["required_material_amount"] as long? ?? 0;

    /// <summary>
    /// Cells are boxed objects, so Equals compares their values where == would compare references.
    /// Null if no row has the id.
    /// </summary>
    private TableRow? Find(string table, object? id) => _game[table].Rows.Find(r => Equals(r["id"], id));

    /// <summary>
    /// Goes from the quest to its islands, to the locations on them, to the drawn places. A place
    /// comes up once for each row that leads to it, so whoever sums over the result has to remove
    /// duplicates.
    /// </summary>
    private IEnumerable<DrawnLocation> PlacesOf(object? quest) =>
        from island in _game["map"].Rows
        where Equals(island["quest_id"], quest)
        from at in _game["map_location"].Rows
        where Equals(at["map_id"], island["id"])
        from place in places
        where Equals(place.Plan.Id, at["location_id"])
        select place;

    private void People(TableRow objective, List<DrawnLocation> there)
    {
        // The people of all places of the quest together: it is enough that somebody stands in one
        // of them.
        var people = there.SelectMany(static p => p["location_actor"].Rows).Select(static r => $"{r["id"]}").ToHashSet();
        // A quest without places cannot be checked for people, so its names pass.
        foreach (string name in objective.Read<List<string>>("actor_ids") ?? [])
            if (there.Count > 0 && !people.Contains(name))
                _game["quest_objective"]
                    .Error(
                        objective.Line,
                        $"Nobody in {string.Join(" or ", there.Select(static p => p.Plan.Id))} is called \"{name}\"."
                            + Suggestion.For(name, people)
                    );
    }

    /// <summary>What a lock wants may exist only once: a quest that takes it would shut the player in.</summary>
    private HashSet<long> MaterialsOfLocks() =>
        places
            .SelectMany(static p => p["location_interaction_price"].Rows)
            .SelectMany(static r => r.Read<RewardVO>("prices").All)
            .Where(static i => i.Id == ItemType.Material && !i.IsEnergy)
            .Select(static i => (long)i.Value)
            .ToHashSet();

    /// <summary>All that are done when this one begins: it waits for one, and so does its act.</summary>
    private HashSet<object?> QuestsBefore(object? quest)
    {
        // If C requires B, and the act of B requires A, the result for C is B and A. Add returns
        // false for a quest that is already in the set, so a circle of requirements comes to an
        // end, too.
        var before = new HashSet<object?>();
        var next = new Stack<object?>([quest]);
        while (next.TryPop(out object? id))
            if (Find("quest", id) is { } row)
                foreach (var waiting in new[] { row, Find("quest_act", Find("quest_line", row["quest_line_id"])?["quest_act_id"]) })
                    if (waiting?["required_quest_id"] is { } required && before.Add(required))
                        next.Push(required);
        return before;
    }

    /// <summary>What everybody finds there who digs and opens everything, however the dice fall.</summary>
    private long FoundIn(DrawnLocation place, long material) =>
        LootOf(place)
            .Sum(i =>
                i.EDITOR_GetParsedItems()
                    .Select(c => c.Id == ItemType.Material && c.Value == material ? RandomValuesUtils.Number(c.Amount.Split('-')[0]) : 0)
                    .DefaultIfEmpty()
                    .Min()
            );

    /// <summary>
    /// Ids in dynamic_loot belong to the place's own table, numbers in defined_loot to the table of
    /// the whole game. An id without a row yields nothing, and loot that two tiles name is counted
    /// for both.
    /// </summary>
    private IEnumerable<LevelItemVO> LootOf(DrawnLocation place) =>
        place["location_tile"]
            .Rows.SelectMany(t =>
                (t.Read<List<string>>("dynamic_loot") ?? [])
                    .Select(id => place["location_loot"].Rows.Find(r => Equals(r["id"], id)))
                    .Concat((t.Read<List<long>>("defined_loot") ?? []).Select(id => Find("loot", id)))
            )
            .SelectMany(static r => r?.Read<LevelRewardVO>("rewards").Items ?? []);

    /// <summary>An artifact of which a part lies nowhere is never whole.</summary>
    private void Parts()
    {
        // Kind and value without amounts, since one find is enough. The type of the column is
        // checked because "rewards" can also hold a LevelRewardVO, as it does in the loot that
        // LootOf reads.
        var found = places
            .SelectMany(LootOf)
            .SelectMany(static i => i.EDITOR_GetParsedItems())
            .Select(static c => (c.Id, c.Value))
            .Concat(
                game.Where(static t => t.Schema.Columns.Any(static c => c.Name == "rewards" && c.Column.Holds == typeof(RewardVO)))
                    .SelectMany(static t => t.Rows)
                    .SelectMany(static r => r.Read<RewardVO>("rewards").All)
                    .Select(static i => (i.Id, i.Value))
            )
            .ToHashSet();
        foreach (var part in _game["artifact_part"].Rows)
            if (part["id"] is long id && !found.Contains((ItemType.ArtifactPart, (int)id)))
                _game["artifact_part"].Error(part.Line, $"Nobody ever finds the {part["name"]}: no chest holds it, and no reward.");
    }
}
