/*
 * Turns plans of locations into databases and proves that they can be played. Read draws every
 * plan into tables, checks them and adds the totals to the game's tables; Write then stores each
 * location, reads it back and plays it. Read has to come first, because Write takes the locations
 * it returns. Problems are gathered in the shared findings, and these decide at the end whether
 * the new databases replace the old ones.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>A location between its plan and its database.</summary>
/// <param name="SavedNames">what saved games know by name</param>
internal sealed record DrawnLocation(LocationPlan Plan, IReadOnlyCollection<TableFile> Tables, IReadOnlyCollection<string> SavedNames)
{
    /// <summary>
    /// Throws if the location has no table of that name.
    /// </summary>
    public TableFile this[string name] => Tables.First(t => t.Schema.Name == name);
}

/// <summary>
/// Makes "location-ID.sqlite" out of <c>locations/ID.yaml</c>, and tells the game's tables how much there is to do in each. Then it plays
/// every location: whatever the player does, all of it can be finished.
/// </summary>
internal static class LocationBuilder
{
    public static List<DrawnLocation> Read(
        IReadOnlyDictionary<string, string> sources,
        string folder,
        IReadOnlyList<TableFile> game,
        ItemNames items,
        Findings findings
    )
    {
        var things = new GameThings(game);
        var drawn = new List<DrawnLocation>();
        foreach (var (id, text) in sources)
        {
            // A plan that cannot be read is left out, and the others are still drawn.
            if (LocationPlan.Read(id, $"{folder}/{id}.yaml", text, findings) is not { } plan)
                continue;
            var tables = new LocationTables(plan, items, things, findings);
            tables.Build();
            var location = new DrawnLocation(plan, tables.All, tables.SavedNames);
            drawn.Add(location);
            CheckGround(location, findings);
            CallCheck.Run(location, findings);
            AddProgress(location, game, findings);
        }
        // Needs a loop of its own after all plans are drawn, since an entrance may lie in a
        // location that comes later. A target that was not drawn is passed over here.
        foreach (var location in drawn)
        foreach (var tile in location["location_tile"].Rows)
            if (
                tile["entrance_id"] is string entrance
                && drawn.Find(l => l.Plan.Id == tile["target_location_id"] as string) is { } there
                && !there["location_tile"].Rows.Exists(t => Equals(t["id"], entrance))
            )
                findings.Error(location.Plan.File, tile.Line, $"{there.Plan.Id} has no entrance \"{entrance}\".");
        // Only locations that a map or the daily puzzles lead to must have a solution in their
        // plan.
        var onMaps = game.Where(t => t.Schema.Name is "map_location" or "daily_puzzle_challenge_location")
            .SelectMany(t => t.Rows)
            .Select(r => r["location_id"])
            .ToHashSet();
        foreach (var location in drawn.Where(l => onMaps.Contains(l.Plan.Id) && l.Plan.Node("solution") == null))
            findings.Error(location.Plan.File, 1, "The plan does not say how to get out: solution: [lever, out]");
        return drawn;
    }

    /// <summary>Counted here, so that the plan and the totals cannot part.</summary>
    private static void AddProgress(DrawnLocation location, IReadOnlyList<TableFile> game, Findings findings)
    {
        var counted = location["location_tile"].Rows.Where(static r => r["is_included_in_progress"] is 1L).ToList();
        int chests = counted.Count(static r => KindOf(r) is Chest or PremiumChest);
        int parts = counted.Count(r => HoldsPart(location, r, findings));
        // Chests with a part of an artifact are counted apart: of 5 chests, 2 of them with parts,
        // 3 and 2 are stored. HoldsPart is true only for chests, so the difference cannot fall
        // below 0.
        var totals = new LocationProgress.ProgressData(counted.Count(static r => KindOf(r) is DestroyableTile), chests - parts, parts);
        game.First(t => t.Schema.Name == "location_progress")
            .Add(1, ("id", location.Plan.Id), ("location_id", location.Plan.Id), ("progress", Json.Write(totals)));
    }

    /// <summary>A chest with nothing else in it than a part of an artifact, whoever opens it.</summary>
    private static bool HoldsPart(DrawnLocation location, TableRow tile, Findings findings)
    {
        if (KindOf(tile) is not Chest)
            return false;
        // The loot of a chest has the same id as its tile.
        var loot = location["location_loot"].Rows.Find(l => Equals(l["id"], tile["id"]));
        // No loot, no reward or more than one reward all mean that this is not a chest for a part.
        if (loot?.Read<LevelRewardVO>("rewards").Items is not [var only])
            return false;
        var choices = only.EDITOR_GetParsedItems();
        int parts = choices.Count(static c => c.Id == ItemType.ArtifactPart);
        // A single reward may still be a draw between several choices. If only some of them are
        // parts, the total would depend on luck: with one part among two choices, the chest is
        // reported and still counted as holding a part.
        if (parts > 0 && parts < choices.Count)
            findings.Error(location.Plan.File, tile.Line, "Either every player finds a part of an artifact in this chest, or nobody does.");
        return parts > 0;
    }

    private static TileKind KindOf(TableRow tile) => TileKind.Of((TileTypeEnum)(long)tile["tile_type_id"]!);

    private static void CheckGround(DrawnLocation location, Findings findings)
    {
        // Cells that already have ground. Other tiles may share a cell, with the ground or with
        // each other.
        var ground = new HashSet<(long, long)>();
        foreach (var tile in location["location_tile"].Rows)
        {
            var at = ((long)tile["position_x"]!, (long)tile["position_z"]!);
            if (tile["tile_type_id"] is 0L && !ground.Add(at))
                findings.Error(location.Plan.File, tile.Line, $"Two grounds lie at {at.Item1}, {at.Item2}.");
            // Cells count from 0, so with a width of 10 the last valid x is 9.
            if (at.Item1 < 0 || at.Item2 < 0 || at.Item1 >= location.Plan.Width || at.Item2 >= location.Plan.Depth)
                findings.Error(location.Plan.File, tile.Line, $"{tile["id"]} lies outside, at {at.Item1}, {at.Item2}.");
        }
        if (ground.Contains((0, 0)))
            findings.Error(location.Plan.File, location.Plan.Node("map")!.Line(), "The cell 0, 0 must not be ground.");
    }

    /// <param name="proved">null: every place is played</param>
    public static void Write(
        IReadOnlyList<DrawnLocation> locations,
        string gameDatabase,
        string folder,
        ProvedPlaces? proved,
        Findings findings
    )
    {
        string FileOf(DrawnLocation location) => Path.Combine(folder, $"location-{location.Plan.Id}.sqlite");
        // Begin comes before the first location is proved and Save after the last; the parallel
        // loop between them returns only when all are done.
        proved?.Begin(gameDatabase);
        // Locations are written at the same time, each to a ".new" file of its own, so that the
        // database in use stays untouched until all results are known.
        Parallel.ForEach(locations, location => Write(location, FileOf(location) + ".new", gameDatabase, proved, findings));
        proved?.Save();
        // All or nothing: one error anywhere in the findings, even in another location or from an
        // earlier step, deletes every new file and keeps the old databases. Warnings don't count.
        foreach (string file in locations.Select(FileOf))
            if (findings.HasErrors)
                File.Delete(file + ".new");
            else
                File.Move(file + ".new", file, overwrite: true);
    }

    private static void Write(DrawnLocation location, string file, string gameDatabase, ProvedPlaces? proved, Findings findings)
    {
        TableBuilder.Write(location.Tables, file);
        using var database = new SQLiteDataService(file);
        var rows = LocationRows.ReadCore(database);
        rows.ReadRest(database);
        // Reads back what was just written and compares it by position: row i of the table belongs
        // to row i that was read. Both must therefore keep the same order, or rows would be held
        // against the wrong partner.
        foreach (
            var (table, read) in new (string, IReadOnlyList<SQLiteTable>)[]
            {
                ("location_tile", rows.Tiles),
                ("location_action", rows.Actions),
                ("location_action_condition", rows.Conditions),
                ("location_actor", rows.Actors),
                ("location_actor_state", rows.ActorStates),
                ("location_decoration_state", rows.DecorationStates),
                ("location_loot", rows.Loot),
                ("location_tile_action_trigger", rows.TileTriggers),
                ("location_action_trigger", rows.LocationTriggers),
            }
        )
            for (int i = 0; i < read.Count; i++)
                RowCheck.Ask(location[table], location[table].Rows[i], read[i]);
        // Playing rows that are already known to be wrong would only bring further errors. Errors
        // of other locations don't stop this one.
        if (findings.HasErrorsIn(location.Plan.File))
            return;
        bool Plays()
        {
            findings.Try(location.Plan.File, 1, () => Play(location.Plan, rows, gameDatabase, findings));
            return !findings.HasErrorsIn(location.Plan.File);
        }
        // Without proved places the location is played in any case; otherwise Prove is handed the
        // written file and the way to play it.
        if (proved == null)
            Plays();
        else
            proved.Prove(location.Plan.Id, file, Plays);
    }

    /// <summary>
    /// First plays the solution of the plan, then searches the states a player can reach. The
    /// search gets a PlayedLocation of its own, so it does not go on from where the solution ended.
    /// The solution has to run first, because the search takes what it has passed.
    /// </summary>
    private static void Play(LocationPlan plan, LocationRows rows, string gameDatabase, Findings findings)
    {
        using var first = new PlayedLocation(rows, gameDatabase);
        var solution = new SolutionCheck(plan, rows, first, findings);
        solution.Run();
        using var second = new PlayedLocation(rows, gameDatabase);
        new StateSearch(plan, rows, second, solution.Passed, findings).Run();
    }
}
