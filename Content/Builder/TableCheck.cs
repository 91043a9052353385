/*
 * Checks the loaded tables against their schemas, against one another and against the known texts,
 * pictures, sounds and places. The constructor gathers the keys of the tables by type; after it
 * Run goes over each column of each table and then over the rules that span several tables, while
 * RunLocation checks only the tables of one location and uses those of the game to look names up.
 * Nothing is thrown for a finding: it goes to the table's Error with a line, and the check goes
 * on. A table that could not be read is spared findings about rows that seem missing.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Quarrymoor.Content.Builder.Locations;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Content.Builder;

/// <summary>The rules that the tables must keep together, told by the cells as they were written.</summary>
internal sealed partial class TableCheck
{
    private readonly Dictionary<string, TableFile> _tables;
    private readonly ContentAddresses _addresses;
    /// <summary>
    /// What a reference is looked up in: the type that a column or a payload member names leads to
    /// the table and to its keys, written as text.
    /// </summary>
    private readonly Dictionary<Type, (TableFile Table, HashSet<string> Keys)> _identified = [];

    /// <summary>Rows that do not call their own name an Id.</summary>
    private static readonly Dictionary<Type, Type> IdentifierOf = new()
    {
        [typeof(LocationSoundDefinition)] = typeof(SoundAssetId),
        [typeof(LocationTriggerAreaDefinition)] = typeof(TriggerAreaId),
    };

    /// <summary>
    /// Table names must differ, also between game and location, or ToDictionary throws.
    /// </summary>
    private TableCheck(IReadOnlyList<TableFile> tables, ContentAddresses addresses)
    {
        _tables = tables.ToDictionary(t => t.Schema.Name);
        _addresses = addresses;
        // A reference is one name, so only tables with a single key column can be its target.
        foreach (var table in tables)
            if (table.Schema.Keys.ToList() is [var key])
            {
                // Keys become text, so that the number 7 in one cell and the "7" in a list or
                // document meet.
                var keys = table.Rows.Select(r => $"{r[key.Name]}").ToHashSet();
                // A table can be found in two ways: by the type of its id, if it has one, and by
                // the type of its row.
                if (key.Name == "id" && (key.Identifier ?? IdentifierOf.GetValueOrDefault(table.Schema.Row)) is { } named)
                    _identified[named] = (table, keys);
                _identified[table.Schema.Row] = (table, keys);
            }
    }

    /// <summary>
    /// Needs the tables of the whole game, since the later steps take them by name and a missing
    /// one would throw. Keys and Range look at one table alone; Column already needs the keys of
    /// all tables, which the constructor has gathered.
    /// </summary>
    public static void Run(IReadOnlyList<TableFile> tables, ContentAddresses addresses)
    {
        var check = new TableCheck(tables, addresses);
        foreach (var table in tables)
        {
            Keys(table);
            foreach (var column in table.Schema.Columns)
            {
                Range(table, column);
                check.Column(table, column);
            }
        }
        check.Completeness();
        check.Relations();
        check.Story();
        check.Screens();
    }

    /// <summary>The tables of one location, beside those of the game.</summary>
    public static void RunLocation(IReadOnlyList<TableFile> game, IReadOnlyCollection<TableFile> location, ContentAddresses addresses)
    {
        // The game's tables are here to be referred to; the loops below report on those of the
        // location only.
        var check = new TableCheck([.. game, .. location], addresses);
        foreach (var table in location)
        {
            Keys(table);
            foreach (var column in table.Schema.Columns.Where(c => c.Name != "entrance_id"))
                check.Column(table, column); // that is a tile of another location
            foreach (var row in table.Rows)
            {
                // Keys that were taken out of documents are not in a column of their own, so
                // Column doesn't meet them.
                foreach (var (key, line) in row.Texts)
                    check.TextKey(table, line, key);
                if (row["target_location_id"] is string there && row["loca_key"] == null && addresses.Planned.Contains(there))
                    table.Error(row.Line, $"{there} is still to be built, so the way there needs a text that says so: loca_key: SIGN_PUMP");
                if (row["id"] is string id && !LocationId().IsMatch(id))
                    table.Error(row.Line, $"The id {id} has more than lower-case letters and digits.");
            }
        }
    }

    /// <summary>
    /// Several key columns are told as one, such as "3, EN". A single key that is missing gives an
    /// empty text and is no double; reading the row has already reported it.
    /// </summary>
    private static void Keys(TableFile table)
    {
        var seen = new HashSet<string>();
        foreach (var row in table.Rows)
        {
            string key = string.Join(", ", table.Schema.Keys.Select(k => row[k.Name]));
            if (key != "" && !seen.Add(key))
                table.Error(row.Line, $"{key} stands here twice.");
        }
    }

    /// <summary>A number keeps to the range of its column, and "min_level" to "max_level", where 0 is no limit.</summary>
    private static void Range(TableFile table, ColumnSchema column)
    {
        if (column.IsText)
            return;
        // "min_level" looks for "max_level". Where the table has no such column, its number is
        // read as 0, which is no limit.
        string? upper = column.Name.StartsWith("min_", StringComparison.Ordinal) ? "max_" + column.Name[4..] : null;
        foreach (var row in table.Rows)
        {
            // A cell that was left out counts as 0 and has to keep to the range, too. Then there
            // is no cell to point to, and the finding goes to the line of the row.
            double number = Number(row, column.Name);
            int line = row.Cells.TryGetValue(column.Name, out var cell) ? cell.Line : row.Line;
            if (number < column.Column.Least)
                table.Error(line, $"{column.Name}: {number} is too little, {column.Column.Least} is the least.");
            if (number > column.Column.Most)
                table.Error(line, $"{column.Name}: {number} is too much, {column.Column.Most} is the most.");
            // A min_level of 5 with a max_level of 3 is reported; with a max_level of 0 or 5 it is
            // not.
            if (upper != null && Number(row, upper) is not 0 and var most && number > most)
                table.Error(line, $"{column.Name} is {number} and {upper} only {most}, so its time never comes.");
        }
    }

    /// <summary>
    /// For columns of numbers only: a text that is no number would make Convert throw.
    /// </summary>
    private static double Number(TableRow row, string column) => Convert.ToDouble(row[column] ?? 0, CultureInfo.InvariantCulture);

    private void Column(TableFile table, ColumnSchema column)
    {
        // Only cells that were written are looked at. One cell can get several findings, because
        // the tests don't exclude one another.
        foreach (var row in table.Rows)
        {
            if (!row.Cells.TryGetValue(column.Name, out var cell))
                continue;
            var (value, line) = cell;
            if (value is string and not "")
            {
                string text = (string)value;
                if (column.IsTextKey)
                    TextKey(table, line, text);
                // The # may be there or not, but six or eight digits must follow. The length is
                // tested apart from Parse, so a short form such as "FFF" is refused here.
                if (column.IsColor && (text.TrimStart('#').Length is not (6 or 8) || Colors.Parse('#' + text.TrimStart('#')) == null))
                    table.Error(line, $"\"{text}\" is no colour: write it as FFC93F.");
                if (column.Typed?.PropertyType is { IsEnum: true } words && !Enum.TryParse(words, text, ignoreCase: true, out _))
                    table.Error(line, $"{column.Name}: There is no \"{text}\".{Suggestion.For(text, Enum.GetNames(words))}");
                if (column.Words?.Contains(text) == false)
                    table.Error(line, $"{column.Name}: There is no \"{text}\".{Suggestion.For(text, column.Words)}");
                // Without a list of pictures the comparison gives null, not false, and nothing is
                // reported. Words above and the lists of sounds, islands and models below work the
                // same way.
                if (column.Pictures is { } folder && _addresses.Pictures?.Contains(folder + text) == false)
                    table.Error(line, $"There is no picture \"{text}\".");
            }
            if (value is string and not "" && DocumentIn(table, row, column) is { } type)
                Document(table, column, line, type, (string)value);
            if (column.Refers is not { } target)
                continue;
            // NamesIn parses a JSON list at once when it is called, so the call has to stand
            // inside the try for a broken "[1,2" to become a finding.
            try
            {
                foreach (string name in NamesIn($"{value}"))
                    Reference(table, line, target, name);
            }
            catch (JsonException)
            {
                table.Error(line, $"{column.Name}: {value} is no list.");
            }
        }
    }

    /// <summary>One name, "1;2;3" or a JSON list.</summary>
    private static IEnumerable<string> NamesIn(string text) =>
        text.StartsWith('[') ? JsonNode.Parse(text)!.AsArray().Select(n => $"{n}") : text.Split(';');

    /// <summary>
    /// Looks one name up, for cells and for values inside documents. Types that no table stands for
    /// pass without a finding.
    /// </summary>
    private void Reference(TableFile table, int line, Type target, string name)
    {
        // Places are known from the addresses, not from a table. One that is only planned may be
        // named already.
        if (target == typeof(LocationId))
        {
            if (!_addresses.Locations.Contains(name) && !_addresses.Planned.Contains(name))
                table.Error(
                    line,
                    $"No place is called \"{name}\".{Suggestion.For(name, _addresses.Locations.Concat(_addresses.Planned))}"
                        + $" One that is still to be built stands in {ContentSources.Planned}."
                );
        }
        else if (
            name is not ("0" or "-1" or "")
            && _identified.TryGetValue(target, out var there)
            && !there.Table.IsUnreadable
            && !there.Keys.Contains(name)
        )
            table.Error(
                line,
                int.TryParse(name, out _) ? $"{there.Table.Schema.Name} has no row {name}."
                    : LocationTables.CellOfGround(name) is { } cell ? $"Nobody can stand on {cell}."
                    : $"Nothing here is called \"{name}\".{Suggestion.For(name, there.Keys)}"
            );
    }

    /// <summary>
    /// Tells all languages that lack the key in one finding, in sorted order, such as "missing in
    /// de and fr".
    /// </summary>
    private void TextKey(TableFile table, int line, string key)
    {
        var lacking = _addresses.Texts.Where(t => !t.Value.Contains(key)).Select(t => t.Key).Order().ToList();
        if (lacking.Count > 0)
            table.Error(line, $"The text {key} is missing in {string.Join(" and ", lacking)}.");
    }

    // ---- what must be there whatever else is

    private void Completeness()
    {
        // Two columns make up the name here, so both sides are joined with a slash before they are
        // compared.
        Needs("game_settings", GameSettingsDefinitionConstants.All.Select(k => $"{k.Module}/{k.Name}"), r => $"{r["module"]}/{r["name"]}");
        // GetNames sorts by value, so Skip(1) leaves out the member with the lowest one.
        Needs("ui_lock", Enum.GetNames<UiLockNameEnum>().Skip(1), r => r["name"] as string);
        // Enum members are cast to int, because the id cells give their numbers as text while a
        // member would give its name.
        Needs("video_reward", Enum.GetValues<VideoRewardType>().Select(v => $"{(int)v}"), r => $"{r["id"]}");
        Needs("offer_category", Enumerable.Range(0, 10).Select(i => $"{i}"), r => $"{r["id"]}");
        Needs("material", Enum.GetValues<MaterialIdEnum>().Select(m => $"{(int)m}"), r => $"{r["id"]}");
        Needs("tutorial_step", ["1", "2"], r => $"{r["id"]}");
        if (_tables["game_start"] is { Rows.Count: 0, IsUnreadable: false })
            _tables["game_start"].Error(1, "A new game has nowhere to begin.");

        // texts that are read without asking whether they are there
        foreach (
            var (name, column) in new[]
            {
                ("player_level", "rewards"),
                ("quest", "rewards"),
                ("artifact", "rewards"),
                ("offer_shop", "rewards"),
                ("offer_daily", "rewards"),
                ("offer_special_pack", "rewards"),
                ("spirit", "dusting_rewards"),
                ("energy_tank_slot", "prices"),
                ("quest_objective", "actor_ids"),
                ("pet_skin", "prices"),
            }
        )
        foreach (var row in _tables[name].Rows.Where(r => r[column] == null))
            _tables[name].Error(row.Line, $"The row has no {column}.");
    }

    private void Needs(string table, IEnumerable<string> wanted, Func<TableRow, string?> name)
    {
        if (_tables[table].IsUnreadable)
            return;
        var there = _tables[table].Rows.Select(name).ToHashSet();
        foreach (string missing in wanted.Where(w => !there.Contains(w)))
            _tables[table].Error(1, $"The row {missing} is missing.");
    }

    // ---- what rows ask of one another

    private void Relations()
    {
        // The complaint ends a sentence that begins with table and id: "quest 4 has no step."
        EachHas("quest", "quest_step", "quest_id", "has no step");
        EachHas("quest_step", "quest_objective", "quest_step_id", "has no objective");
        EachHas("facility_building_slot", "facility_building_slot_price", "facility_building_slot_id", "has no price");
        foreach (var row in _tables["quest"].Rows)
            if (row["type"] is string type && !Enum.TryParse<QuestTypeEnum>(type, ignoreCase: true, out _))
                _tables["quest"].Error(row.Line, $"type: There is no \"{type}\".{Suggestion.For(type, Enum.GetNames<QuestTypeEnum>())}");
        // The count goes on after a finding: with 1, 2, 4, 5 both 4 and 5 are reported, as 3 and 4
        // were expected. Rows without a number don't move it, and the order is that of the rows.
        int level = 1;
        foreach (var row in _tables["player_level"].Rows)
            if (row["level"] is long l && l != level++)
                _tables["player_level"].Error(row.Line, "The levels must follow one another from 1 on.");
        // Texts are kept under lower-case codes, while the id is written as EN.
        foreach (var row in _tables["language"].Rows)
            if (!_addresses.Texts.ContainsKey(((string?)row["id"] ?? "").ToLowerInvariant()))
                _tables["language"].Error(row.Line, $"The language {row["id"]} has no texts.");
        foreach (var row in _tables["sound"].Rows)
            if (_addresses.Sounds?.Contains((string?)row["path"] ?? "") == false)
                _tables["sound"].Error(row.Line, $"There is no sound \"{row["path"]}\".");
        foreach (var row in _tables["map"].Rows)
            if (_addresses.Islands?.Contains($"{row["asset"]}") == false)
                _tables["map"]
                    .Error(row.Line, $"No island is called \"{row["asset"]}\".{Suggestion.For($"{row["asset"]}", _addresses.Islands)}");
        foreach (var row in _tables["combined_asset"].Rows)
            if ($"{row["theme_package"]}/{row["type"]}/{row["graphics"]}" is var model && _addresses.Models?.Contains(model) == false)
                _tables["combined_asset"].Error(row.Line, $"There is no model \"{model}\".");
        foreach (var table in _tables.Values.Where(t => t != _tables["language"])) // those are codes: EN
        foreach (var row in table.Rows)
            if (row["id"] is string id && !PlainId().IsMatch(id))
                table.Error(row.Line, $"The id {id} has more than lower-case letters, digits and lines.");

        // Where each location leads to. If one is replaced twice, the first row counts.
        var next = _tables["location_replace"]
            .Rows.Where(r => r["location_id"] != null)
            .GroupBy(r => (string)r["location_id"]!)
            .ToDictionary(g => g.Key, g => (string?)g.First()["replaced_by_location_id"]);
        foreach (var row in _tables["location_replace"].Rows)
        {
            string? at = (string?)row["location_id"];
            // Follows the replacements for one step more than there are entries. For a to b to c
            // there are two entries and three steps to reach null, so one step fewer would report
            // a plain chain. Whoever is still somewhere after that runs in a circle or into one.
            for (int i = 0; at != null && i <= next.Count; i++)
                at = next.GetValueOrDefault(at);
            if (at != null)
                _tables["location_replace"].Error(row.Line, "The replacements run in a circle.");
        }
    }

    /// <summary>
    /// Reports the parent rows whose id no child row names in the given column. An unreadable child
    /// table would make all parents seem childless, so it is passed over.
    /// </summary>
    private void EachHas(string parent, string child, string column, string complaint)
    {
        if (_tables[child].IsUnreadable)
            return;
        var named = _tables[child].Rows.Select(r => r[column]).ToHashSet();
        foreach (var row in _tables[parent].Rows.Where(r => !named.Contains(r["id"])))
            _tables[parent].Error(row.Line, $"{parent} {row["id"]} {complaint}.");
    }

    /// <summary>
    /// Ids in the tables may have lines, such as "red_door"; those that RunLocation checks may not,
    /// which is why there are two patterns.
    /// </summary>
    [GeneratedRegex("^[a-z0-9_]+$")]
    private static partial Regex PlainId();

    [GeneratedRegex("^[a-z0-9]+$")]
    private static partial Regex LocationId();
}
