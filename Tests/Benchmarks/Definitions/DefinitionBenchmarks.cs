/*
 * Measures in two ways how long it takes to open the built data.sqlite and read its tables.
 * AllDefinitions goes through GameDefinitions; PlainReader, the baseline, lets the SQLite library
 * fill the nested classes below. Both open the file anew in each call and return a sum of row
 * counts, so that the reading has a result and can't be optimised away. Nothing compares the two
 * sums.
 */
using BenchmarkDotNet.Attributes;
using Quarrymoor.Content.Builder;
using Quarrymoor.Model.Definitions;
using SQLite;
using Table = SQLite.TableAttribute;

namespace Quarrymoor.Benchmarks.Definitions;

/// <summary>Budget: the whole game database in at most 50 ms, no slower than a plain reader of the same file.</summary>
public class DefinitionBenchmarks
{
    private readonly string _file = Path.Combine(ContentSources.Built, "data.sqlite");

    [Benchmark]
    public int AllDefinitions()
    {
        // Made within the measured call, so that opening counts as well; an instance kept between
        // calls could answer from what it had already read.
        using var definitions = new GameDefinitions("1", _file);
        return definitions.Get<MaterialDefinition>().Count
            + definitions.Get<PlayerLevelDefinition>().Count
            + definitions.Get<QuestDefinition>().Count
            + definitions.Get<AssetDefinitionCombined>().Count
            + definitions.Get<MapCompletionStarDefinition>().Count
            + definitions.Get<QuestObjectiveDefinition>().Count
            + definitions.Get<LootDefinition>().Count;
    }

    /// <summary>
    /// As the baseline it stands at 1.00 in the ratio column, so the ratio of AllDefinitions says
    /// directly how it compares with this.
    /// </summary>
    [Benchmark(Baseline = true)]
    public int PlainReader()
    {
        // Read-only, so the benchmark can't change the file, and a missing file is an error
        // instead of a new, empty database.
        using var connection = new SQLiteConnection(_file, SQLiteOpenFlags.ReadOnly);
        // Table only describes a query; ToList runs it and builds an object for each row. Count on
        // the table itself would let SQLite do the counting and leave the columns unread. Nine
        // tables are read here, for the seven kinds asked for above.
        return connection.Table<Material>().ToList().Count
            + connection.Table<Level>().ToList().Count
            + connection.Table<Quest>().ToList().Count
            + connection.Table<Asset>().ToList().Count
            + connection.Table<Star>().ToList().Count
            + connection.Table<Objective>().ToList().Count
            + connection.Table<Loot>().ToList().Count
            + connection.Table<Site>().ToList().Count
            + connection.Table<SitePrice>().ToList().Count;
    }

    // the same columns for both
    [Table("material")]
    public class Material
    {
        /// <summary>
        /// The library matches columns to properties by name and skips a column that has none: a
        /// property renamed here stays at 0 or null without an error, and the baseline has less to
        /// do.
        /// </summary>
        public int id { get; set; }
        public string? name { get; set; }
        public string? show_in_inventory { get; set; }
        public string? name_loca_key { get; set; }
        public string? desc_loca_key { get; set; }
        public string? material_sprite { get; set; }
        public string? color { get; set; }
        public int hint_loca_key { get; set; }
        public int location { get; set; }
        public int bag_category_id { get; set; }
    }

    [Table("player_level")]
    public class Level
    {
        public int level { get; set; }
        public int xp { get; set; }
        /// <summary>
        /// Rewards stay the text that the column holds: nothing here takes it apart, so the
        /// baseline measures reading alone.
        /// </summary>
        public string? rewards { get; set; }
    }

    [Table("quest")]
    public class Quest
    {
        public int id { get; set; }
        public int quest_line_id { get; set; }
        public string? name_loca_key { get; set; }
        public string? quest_sprite { get; set; }
        public string? type { get; set; }
        public string? rewards { get; set; }
        public int required_quest_id { get; set; }
        public string? is_visible { get; set; }
    }

    /// <summary>
    /// The widest of these rows, with 15 columns, 8 numbers and 7 texts; a column left out here
    /// saves the baseline one value in each row.
    /// </summary>
    [Table("combined_asset")]
    public class Asset
    {
        public int theme_id { get; set; }
        public int id { get; set; }
        public string? name { get; set; }
        public string? theme { get; set; }
        public string? theme_package { get; set; }
        public string? type { get; set; }
        public string? graphics { get; set; }
        public string? tags { get; set; }
        public int size_x { get; set; }
        public int size_z { get; set; }
        public int size_y { get; set; }
        public int pivot_x { get; set; }
        public int pivot_z { get; set; }
        public int pair_id { get; set; }
        public string? disabled_parts { get; set; }
    }

    [Table("map_completion_star")]
    public class Star
    {
        public int id { get; set; }
        public int map_id { get; set; }
        public int star_progression { get; set; }
        public int star_milestone { get; set; }
        public string? rewards { get; set; }
    }

    [Table("quest_objective")]
    public class Objective
    {
        public int id { get; set; }
        public int quest_step_id { get; set; }
        public string? name_loca_key { get; set; }
        public string? type { get; set; }
        public string? objective_type_sprite { get; set; }
        public string? actor_ids { get; set; }
        public string? quest_sprite { get; set; }
        public int required_material_id { get; set; }
        public int required_material_amount { get; set; }
    }

    [Table("loot")]
    public class Loot
    {
        public int id { get; set; }
        public string? rewards { get; set; }
        public string? Description { get; set; }
    }

    [Table("facility_building_slot")]
    public class Site
    {
        public int id { get; set; }
        public string? type { get; set; }
        /// <summary>
        /// SQLite has no type of its own for bool: the column holds a number, and the library reads
        /// 1 as true.
        /// </summary>
        public bool sort { get; set; }
        public int shop_removable_from_act { get; set; }
    }

    [Table("facility_building_slot_price")]
    public class SitePrice
    {
        public int id { get; set; }
        /// <summary>
        /// By its name the id of a Site; no query joins the two, each table is read by itself.
        /// </summary>
        public int facility_building_slot_id { get; set; }
        public int min_level { get; set; }
        public int max_level { get; set; }
        public string? gem_price { get; set; }
        public string? material_price { get; set; }
    }
}
