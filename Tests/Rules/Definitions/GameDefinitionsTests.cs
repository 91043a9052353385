/*
 * Fills a small database with hand-picked rows and asks GameDefinitions and SQLiteDataService
 * about them. The constructor writes the tables, adds the rows and only then opens _definitions,
 * so each test starts from the same fresh file. The expected values come from the rows in that one
 * INSERT text; whoever changes a row there has to follow it through all the tests.
 */
using Microsoft.Data.Sqlite;
using Quarrymoor.Content.Builder;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Definitions;

/// <summary>Questions to a small database with the awkward cases in it.</summary>
public sealed class GameDefinitionsTests : IDisposable
{
    private readonly string _file = Path.GetTempFileName();
    private readonly GameDefinitions _definitions;

    public GameDefinitionsTests()
    {
        // Uses Write and not Build, because the rows below would not pass the builder's check.
        TableBuilder.Write(TableSchema.GameDatabase.Select(t => TableFile.Read(t, "", null, new ItemNames(), new Findings())), _file);
        // Without pooling the file is let go when this block ends, before GameDefinitions opens it
        // and long before it is deleted.
        using (var connection = new SqliteConnection($"Data Source={_file};Pooling=False"))
        {
            connection.Open();
            using var command = connection.CreateCommand();
            // The rows hold what real tables should not: two rewards with the same fame, a ring
            // from x to y and back, a building slot without price, spaces around a number and
            // types in mixed case.
            command.CommandText = """
                INSERT INTO out_of_energy_reward (id, fame_amount) VALUES (1, 0), (2, 100), (3, 100), (4, 250);
                INSERT INTO location_replace VALUES ('a', 'b'), ('b', 'c'), ('x', 'y'), ('y', 'x');
                INSERT INTO material (id, name, color) VALUES (2, 'gem', NULL), (5, 'fame', 'fff');
                INSERT INTO combined_asset (theme_id, id, name) VALUES (1, 7, 'arch'), (1, 8, 'bench'), (2, 9, 'bench');
                INSERT INTO loot (id, rewards) VALUES (1, '{"Items":[{"Id":"1","Value":"2","Amount":"1"}]}');
                INSERT INTO loot_segmented VALUES (1, 1, 1, 3, '{"Items":[{"Id":"1","Value":"5","Amount":"1"}]}'), (2, 1, 4, 4, NULL);
                INSERT INTO facility_building_slot (id, type) VALUES (1, 'regen'), (2, 'Capacity'), (3, 'Regen');
                INSERT INTO facility_building_slot_price (id, facility_building_slot_id, min_level, max_level) VALUES (1, 1, 5, 9), (2, 1, 1, 5), (3, 2, 1, 9);
                INSERT INTO quest (id, quest_line_id, required_quest_id, type) VALUES (1, 1, 0, 'SIDE'), (2, 1, 1, NULL);
                INSERT INTO map (id, quest_id) VALUES (10, 1), (11, 2);
                INSERT INTO game_settings VALUES ('location', 'Interaction_altitude_threshold', '2'), ('location', 'actor_altitude_threshold', ' 3 ');
                INSERT INTO energy_tank_slot (id, prices) VALUES (1, '{"Items":[{"Id":1,"Value":10002,"Amount":500}]}');
                INSERT INTO pet_level (level, ltf_cooldown_price, ltf_seconds_per_unit_price) VALUES (1, '{"Items":[{"Id":1,"Value":2,"Amount":10}]}', 60);
                """;
            command.ExecuteNonQuery();
        }
        _definitions = new GameDefinitions("1", _file);
    }

    public void Dispose()
    {
        // The database is closed first, since some systems do not delete a file that is still
        // open.
        _definitions.Dispose();
        File.Delete(_file);
    }

    [Fact]
    public void TablesAnswerQuestionsOfTheirOwn()
    {
        using var service = new SQLiteDataService(_file);
        // Find answers a missing row with null, while Get throws, as the next line shows.
        Assert.Equal(
            (100, null, 0),
            (service.Get<OutOfEnergyRewardDefinition>(2).FameAmount, service.Find<OutOfEnergyRewardDefinition>(9), service.GetUserVersion())
        );
        Assert.Throws<KeyNotFoundException>(() => service.Get<OutOfEnergyRewardDefinition>(9));
        // The values fill the question marks in order: fame from 100 leaves 2, 3 and 4, and an id
        // above 2 leaves 3 and 4. The mark inside 'what?' is text and must not use up a value.
        Assert.Equal(
            [3, 4],
            service
                .Query<OutOfEnergyRewardDefinition>(
                    "SELECT id, 'what?' FROM out_of_energy_reward WHERE fame_amount >= ? AND id > ?",
                    100,
                    2
                )
                .Select(static r => r.Id)
        );
        Assert.Equal([MaterialIdEnum.GEM, MaterialIdEnum.FAME], service.GetTable<Known>().Select(static r => r.Material));
    }

    /// <summary>
    /// A row type may name fewer columns than its table has, turn a number into an enum and keep
    /// its setter private.
    /// </summary>
    [Table("material")]
    private sealed class Known : SQLiteTable
    {
        [Column("id")]
        public MaterialIdEnum Material { get; private set; }
    }

    [Fact]
    public void ListsInColumnsSayWhatIsWrongWithThem()
    {
        // An empty part between two others is kept as a text. A list of numbers that starts with
        // an empty part gives no numbers, even though 5 follows.
        Assert.Equal(["a", "", "b"], SQLiteTable.ParseStrings("a;;b"));
        Assert.Equal([], SQLiteTable.ParseInts(";5"));
        // The element is counted from zero, so x is 1, and the length is the number of parts, not
        // of letters.
        Assert.Contains(
            "Trying to parse 1. element [x] failed. Length: 3",
            Assert.Throws<FormatException>(() => SQLiteTable.ParseInts("3;x;5")).Message
        );
    }

    /// <summary>
    /// Enum.Parse would take a number and skip the space in front, so ParseEnum has to be stricter
    /// than that.
    /// </summary>
    [Theory, InlineData("5"), InlineData(" map_button"), InlineData("Map_button"), InlineData(null)]
    public void OnlyTheExactNameCounts(string? name) =>
        Assert.Throws<ArgumentException>(() => DefinitionUtils.ParseEnum<UiLockNameEnum>(name));

    [Fact]
    public void AnswersFollowTheTable()
    {
        // The row with the highest fame not above the asked one wins. For 120 and 249 that is 100,
        // which two rows have, and the lower id is taken; -1 lies below them all.
        Assert.Equal([2, 2, null], new[] { 120, 249, -1 }.Select(f => _definitions.GetOutOfEnergyRewardDefinitionByFame(f)?.Id));
        // Replacements are followed to the end, from a over b to c; d has none and stays itself.
        Assert.Equal(["c", "c", "d"], new[] { "a", "b", "d" }.Select(l => _definitions.GetReplaceLocation(new(l)).Id));
        // The answer keeps the order of the question, and one unknown id makes the whole question
        // fail.
        Assert.Equal([5, 2], _definitions.GetMaterialDefinitions([5, 2]).Select(m => m.Id));
        Assert.Throws<InvalidOperationException>(() => _definitions.GetMaterialDefinitions([5, 3]));
        Assert.Same(_definitions.GetMaterialDefinition(2), _definitions.GetItemVoDefinition(new(MaterialIdEnum.GEM, 1)));
        Assert.Throws<ArgumentOutOfRangeException>(() => _definitions.GetItemVoDefinitions(ItemType.Facility));
        // An island is found through its quest: 11 belongs to quest 2, which waits for quest 1.
        // Null asks for quests that wait for none, stored as 0.
        Assert.Equal([11], _definitions.GetMapIslandDefinitionsByRequiredQuestId(new(1)).Select(m => m.IdRaw));
        Assert.Equal([10], _definitions.GetMapIslandDefinitionsByRequiredQuestId(null).Select(m => m.IdRaw));
        // The type is read without regard to case, and a quest without one is a main quest.
        Assert.Equal([QuestTypeEnum.side, QuestTypeEnum.main], _definitions.GetQuestDefinitions().Select(q => q.QuestType));
        Assert.Throws<KeyNotFoundException>(() => _definitions.Get<SoundDefinition>(1));
        Assert.Equal([2, 3], _definitions.Get<OutOfEnergyRewardDefinition>(static r => r.FameAmount == 100).Select(static r => r.Id));
        Assert.Null(_definitions.Find<MaterialDefinition>(static m => m.Name == "brass"));
        // Asset 9 exists only in theme 2, so theme 1 has null in its place and the others keep
        // theirs.
        Assert.Equal(["bench", null, "arch"], _definitions.GetAssetDefinition(1, [8, 9, 7]).Select(static a => a?.Name));
        Assert.Equal(3, _definitions.GetGameSettingsDefinition(GameSettingsDefinitionConstants.ActorAltitudeThreshold).ValueAsInt);
        // The key was stored with a capital I, and the name has to match exactly, so this setting
        // counts as missing.
        Assert.Throws<InvalidOperationException>(() =>
            _definitions.GetGameSettingsDefinition(GameSettingsDefinitionConstants.InteractionAltitudeThreshold)
        );
        Assert.Equal(new(1, 0, 0, 1), _definitions.GetMaterialDefinition(2)!.Color);
    }

    [Fact]
    public void ACircleOfReplacementsEndsAndIsSaid()
    {
        // That the call returns at all shows that the ring is left; the one line in the log shows
        // that it was noticed.
        var lines = new List<string>();
        Log.Use(new Lines(lines));
        _definitions.GetReplaceLocation(new("x"));
        Assert.Contains("circle", Assert.Single(lines));
    }

    private sealed class Lines(List<string> lines) : ILogSink
    {
        public void Write(LogType type, string text) => lines.Add(text);
    }

    [Fact]
    public void ABrokenFileIsLetGo()
    {
        string broken = Path.GetTempFileName();
        File.WriteAllText(broken, new string('x', 5000));
        // The file is no database, so the constructor throws and nobody gets an object to dispose.
        // It must therefore close the file itself.
        Assert.Throws<SqliteException>(() => new GameDefinitions("1", broken));
        // On Linux each open file is a link in this folder, so a handle left open can be seen
        // directly.
        if (OperatingSystem.IsLinux())
            Assert.DoesNotContain(new DirectoryInfo("/proc/self/fd").GetFileSystemInfos(), f => f.LinkTarget == broken);
        File.Delete(broken);
    }

    [Fact]
    public void AnActsOwnLootGoesFirst()
    {
        // The rows of loot_segmented cover acts 1 to 3 and act 4. Act 3 gets the value 5 from the
        // first, while act 5 lies outside both and falls back to the plain loot with 2.
        Assert.Equal("5", _definitions.GetLootReward(1, true, new(3))!.Value.Items![0].Value);
        Assert.Null(_definitions.GetLootReward(1, true, new(4))); // an empty row stands for nothing, not for the plain one
        Assert.Equal("2", _definitions.GetLootReward(1, true, new(5))!.Value.Items![0].Value);
        Assert.Equal("2", _definitions.GetLootReward(1, false, null)!.Value.Items![0].Value);
    }

    [Fact]
    public void BuildingSitesWithoutPriceAreLeftOut()
    {
        // Slot 3 has no price and is missing. The other two both start at level 1, and the lower
        // id comes first.
        Assert.Equal([1, 2], _definitions.FacilitySlotsSortedByMinLevel.Select(s => s.Definition.IdRaw));
        Assert.Equal([2, 1], _definitions.FacilitySlotsSortedByMinLevel[0].Prices.Select(p => p.IdRaw));
        // Level 5 is the end of one price, 1 to 5, and the start of the other, 5 to 9; the one
        // that starts there wins.
        Assert.Equal(1, _definitions.GetFacilityBuildingSlotPrice(new(1), 5)!.IdRaw);
        Assert.Equal(
            [true, false],
            new[] { 500, 499 }.Select(_definitions.Get<EnergyTankSlotDefinition>(1).CanBuyAndHasEnoughCoinsForPurchase)
        );
        // Each begun minute costs 10, so 60 seconds are one unit and 61 are already two.
        Assert.Equal(
            [10, 10, 20],
            new[] { 1, 60, 61 }.Select(s => _definitions.GetPetLevelDefinition(1)!.GetPriceForLtfCooldownSpeedup(s).All[0].Amount)
        );
        Assert.Equal(1, _definitions.GetPetLevelDefinition(4)!.Level); // there were more once
    }
}
