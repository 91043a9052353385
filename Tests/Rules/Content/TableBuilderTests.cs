/*
 * Builds the game's real tables, changed by one detail where a rule is to be proved, and compares
 * the findings with what that rule should say. Build is the way in for most tests: it takes the
 * sources, lets the test alter them, runs TableBuilder into _file and hands back the errors.
 * Because the real content is the ground for the tests, a change to it can break an example here
 * although the builder is unchanged. The generator of constants and the reader of texts are called
 * directly, without Build.
 */
using Quarrymoor.Content.Builder;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Content;

/// <summary>The real tables build; each rule of the check is proved by one broken example.</summary>
public sealed class TableBuilderTests : IDisposable
{
    /// <summary>
    /// The file exists with no bytes before the first build, so FindsWhatIsBroken can read it
    /// beforehand and compare it afterwards.
    /// </summary>
    private readonly string _file = Path.GetTempFileName();

    public void Dispose() => File.Delete(_file);

    /// <summary>
    /// Leaves out warnings, so a test that expects nothing, or just one finding, is not upset by
    /// them. The change runs after the sources are fetched and before the builder sees them.
    /// Addresses writes to the same findings, so anything it reports counts as well. Without
    /// locations the builder is given no places, which is enough for tests about tables alone.
    /// </summary>
    private List<Finding> Build(Action<Dictionary<string, string>>? change = null, Dictionary<string, string>? locations = null)
    {
        var sources = ContentSources.Tables();
        change?.Invoke(sources);
        var findings = new Findings();
        TableBuilder.Build(sources, ContentSources.Addresses(findings), _file, findings, locations);
        return [.. findings.All.Where(f => !f.IsWarning)];
    }

    [Fact]
    public void TheGameHasAllItsTablesAndTwoBuildsAreEqual()
    {
        Assert.Empty(Build());
        // The second build writes over the first, so its bytes are kept before that. Anything that
        // varies between runs, such as a time or an unsteady order of rows, would make the two
        // differ.
        byte[] first = File.ReadAllBytes(_file);
        Assert.Empty(Build());
        Assert.Equal(first, File.ReadAllBytes(_file));
        Assert.Equal(70, TableSchema.GameDatabase.Count);

        // Reads the built file the way the game does, which shows that rows and rewards survive
        // the trip through the database. Items counts from zero, so [1] is the second thing in the
        // reward.
        using var definitions = new GameDefinitions("1", _file);
        Assert.Equal(new LocationId("gatehouseyard"), definitions.GetGameStartDefinition().LocationId);
        Assert.Equal(new ItemVO(MaterialIdEnum.COINS, 20), definitions.GetNextPlayerLevelDefinition(1)!.Reward!.Value.Items![1]);
    }

    /// <summary>
    /// Each entry is a table, the rows to add at its end, and a part of the finding they must
    /// cause. The rows rely on the real content: 900 has to stay a free id where a row is new or
    /// said to be missing, material 2 has to exist to stand there twice, and level 30 has to leave
    /// a gap after the last real level. An entry may cause more findings than the one it names: the
    /// same map row stands here twice, once for its missing star and once for its missing place.
    /// </summary>
    public static TheoryData<string, string, string> Broken =>
        new()
        {
            { "material", "- { id: 1, colour: red }", "Unknown word \"colour\". Did you mean color?" },
            { "material", "- { name: stray }", "The row has no id." },
            { "material", "- { id: 2, name: again }", "2 stands here twice." },
            { "material", "- { id: many }", "id: \"many\" is no whole number." },
            { "material", "- { id: 900, name: x, name_loca_key: NO_SUCH_TEXT }", "The text NO_SUCH_TEXT is missing in de and en." },
            { "material", "- { id: 900, name: x, material_sprite: icons/none }", "There is no picture \"icons/none\"." },
            { "npc_emotion", "- { id: 900, graphics: art/nobody }", "There is no picture \"art/nobody\"." },
            { "language", "- { id: DE, loca_key: LANGUAGE_DE, flag: flag_moor }", "There is no picture \"flag_moor\"." },
            {
                "combined_asset",
                "- { theme_id: 1, id: 900, theme_package: terraces, type: Tile, graphics: trapdoor }",
                "There is no model \"terraces/Tile/trapdoor\"."
            },
            { "materials", "- { id: 1 }", "There is no such table." },
            { "player_level", "- { level: 30, xp: 1, reward: 1 coin }", "The levels must follow one another from 1 on." },
            { "player_level", "- { level: 21, xp: 1 }", "The row has no rewards." },
            { "player_level", "- { level: 21, xp: 1, reward: 5 shells }", "rewards: Nothing is named \"shells\"." },
            { "loot", "- { id: 900, reward: 5-3 coins }", "rewards: \"5-3\" is an empty range." },
            { "loot", "- { id: 900, reward: \"1: 1 coin | 9: 1 gem\" }", "rewards: A weight is 2 or more: the last unit is never drawn." },
            { "quest_step", "- { id: 900, quest_id: 77 }", "quest has no row 77." },
            { "quest", "- { id: 900, quest_line_id: 1, reward: 1 coin }", "quest 900 has no step." },
            {
                "quest_objective",
                "- { id: 900, quest_step_id: 1, type: Talk, actor_ids: [] }",
                "Type cannot be read: Requested value 'Talk' was not found."
            },
            { "facility_building_slot", "- { id: 900, type: regen }", "facility_building_slot 900 has no price." },
            {
                "location_replace",
                "- { location_id: a, replaced_by_location_id: b }\n- { location_id: b, replaced_by_location_id: a }",
                "The replacements run in a circle."
            },
            {
                "ui_lock",
                "- { id: Big, name: energy_bar, condition: none }",
                "The id Big has more than lower-case letters, digits and lines."
            },
            { "language", "- { id: cs, loca_key: LANGUAGE_EN }", "The language cs has no texts." },
            {
                "map",
                "- { id: 900, quest_id: 1, asset: gatehaus, location_name_loca_key: LOCATION_NOWHERE }",
                "The text LOCATION_NOWHERE is missing in de and en."
            },
            {
                "map",
                "- { id: 900, quest_id: 1, asset: gatehaus, location_name_loca_key: LOCATION_PUMP }",
                "No island is called \"gatehaus\". Did you mean gatehouse?"
            },
            { "material", "- { id: 900, name: x, color: blau }", "\"blau\" is no colour: write it as FFC93F." },
            { "spirit_probability_weight", "- { id: 1, spirit_id: 900, spirit_box_id: 1 }", "spirit has no row 900." },
            { "quest", "- { id: 900, type: sidee }", "type: There is no \"sidee\". Did you mean side?" },
            { "quest_line", "- : 5\n  id: 900", "Something is missing up to here, or there is too much." },
            {
                "map_island_loot",
                "- { id: 900, map_island_id: 1, payload: [{ ItemVO: {} }] }",
                "Unknown word \"ItemVO\". Did you mean ItemVo?"
            },
            { "quest_line", "- { id: 1, [ }", "" },
            { "quest", "- { id: 900, quest_line_id: 1, required_quest_id: 900 }", "Quest 900 waits for itself: the story ends here" },
            {
                "quest",
                "- { id: 900, required_quest_id: 901 }\n- { id: 901, required_quest_id: 900 }",
                "Quest 900 waits for 901, which comes only after it: the story ends here"
            },
            { "quest", "- { id: 900 }", "quest 900 has no island, so nobody ever begins it." },
            { "map", "- { id: 900, quest_id: 1 }", "The island 900 has no star 1" },
            { "map", "- { id: 900, quest_id: 1 }", "map 900 has no place, so nobody ever comes there." },
            { "map_completion_star", "- { id: 900, star_progression: 4 }", "star_progression: 4 is too much, 3 is the most." },
            { "map_completion_star", "- { id: 900, star_milestone: 166 }", "star_milestone: 166 is too much, 100 is the most." },
            { "player_level", "- { level: 900, xp: -25 }", "xp: -25 is too little, 0 is the least." },
            { "daily_task", "- { id: 900 }", "progress_amount: 0 is too little, 1 is the least." },
            { "daily_task", "- { id: 900, type_name: digg }", "type_name: There is no \"digg\". Did you mean dig?" },
            { "offer_shop", "- { id: 900, price: 0 coins }", "prices: 1 is the least of anything." },
            { "offer_shop", "- { id: 900, min_level: 9, max_level: 8 }", "min_level is 9 and max_level only 8, so its time never comes." },
            { "laboratory_slot", "- { id: 900, min_level: 1300 }", "player_level has no row 1300." },
            {
                "quest_objective",
                "- { id: 900, quest_step_id: 1, actor_ids: [mand] }",
                "Nobody in gatehouseyard is called \"mand\". Did you mean maud?"
            },
            { "quest_objective", "- { id: 900, quest_step_id: 1, actor_ids: [pell] }", "Nobody in gatehouseyard is called \"pell\"." },
            {
                "quest_objective",
                "- { id: 900, quest_step_id: 1, required_material_id: 101, required_material_amount: 200 }",
                "The quest asks for 200 wool, and whoever has found everything up to there has "
            },
            { "artifact_part", "- { id: 900, name: level lid }", "Nobody ever finds the level lid: no chest holds it, and no reward." },
            {
                "map_location",
                "- { id: 900, location_id: countinghuose, map_id: 1 }",
                "No place is called \"countinghuose\". Did you mean countinghouse?"
            },
            { "laboratory_slot", "- { id: 4 }", "The kettle house has room for 3 kettles." },
            {
                "spirit_box",
                "- { id: 900, act_id: 1, slot_position: Left, price: 1 coin }",
                "Another lantern of act 1 hangs there already."
            },
            {
                "spirit_box",
                "- { id: 900, act_id: 1, slot_position: center, price: 1 coin }",
                "Another lantern of act 1 hangs there already."
            },
            { "spirit_collection_slot", "- { id: 900, chapter_id: 1, spirit_positions: 0.55;0.3;1 }", "It covers the family 3." },
            { "spirit_collection_slot", "- { id: 900, chapter_id: 3, spirit_positions: 0.5;0.9;1 }", "It hangs beside the wall." },
        };

    /// <summary>
    /// Adds the rows to one table and looks for the finding in that table's file, at or below the
    /// first added line. Other findings may stand beside it, so the test asks for Contains and not
    /// for Single.
    /// </summary>
    [Theory, MemberData(nameof(Broken))]
    public void FindsWhatIsBroken(string table, string rows, string finding)
    {
        // A build with errors must leave the last good file as it was, so its text is kept for the
        // comparison at the end.
        string before = File.ReadAllText(_file);
        int line = 0;
        var found = Build(
            sources =>
            {
                line = sources.GetValueOrDefault(table, "").Count(c => c == '\n') + 1;
                sources[table] = sources.GetValueOrDefault(table, "") + rows;
            },
            ContentSources.Locations()
        );
        // The line may be greater than the first added one, since some entries add two rows and
        // the fault can show in the second.
        Assert.Contains(found, f => f.File == $"Content/tables/{table}.yaml" && f.Line >= line && f.Text.Contains(finding));
        Assert.Equal(before, File.ReadAllText(_file));
    }

    /// <summary>
    /// The unreadable row goes in front, so the table as a whole is lost. Other tables point to its
    /// rows, and without care each such pointer would be reported too; Single demands that only the
    /// cause is named.
    /// </summary>
    [Theory, InlineData("material"), InlineData("spirit"), InlineData("quest"), InlineData("npc_emotion"), InlineData("combined_asset")]
    public void OneTableThatCannotBeReadIsOneFinding(string table) =>
        Assert.Single(Build(sources => sources[table] = "- { id: 1, [ }\n" + sources[table], ContentSources.Locations()));

    [Fact]
    public void NamesBecomeConstants()
    {
        // The name is turned to capitals with a line before each inner capital, so ShopOpened
        // becomes SHOP_OPENED, while the value keeps its spelling.
        Assert.Contains(
            """
            public static class ShopCollection
            {
                public const string SHOP_OPENED = "ShopOpened";
                public const string LEFT = "left";
            }
            """,
            ConstCollectionGenerator.Write("Shop", ["ShopOpened", "left"])
        );
        // Only the first two names are compared, so later rows of npc_emotion may change freely.
        Assert.Equal(["maud", "pell"], ConstCollectionGenerator.NamesIn("npc_emotion", "name_id").Take(2));
        // Each list would give code that does not compile or means something else: a space, a
        // digit in front, a quote that ends the text early, and two names that both become
        // LEFT_HAND.
        foreach (string[] names in new string[][] { ["wet shard"], ["1st"], ["x\";"], ["leftHand", "left_hand"] })
            Assert.Throws<FormatException>(() => ConstCollectionGenerator.Write("Shop", names));
        Assert.Contains(
            "Did you mean quest?",
            Assert.Throws<FormatException>(static () => ConstCollectionGenerator.NamesIn("qest", "id")).Message
        );
    }

    [Fact]
    public void APlaceOnAMapTellsHowToGetOut()
    {
        var locations = ContentSources.Locations();
        // Keeps the plan up to its solution and drops everything from there on. Were the word not
        // in the plan, IndexOf would give -1 and the range would throw, so the test cannot pass on
        // an unchanged place.
        locations["onewayout"] = locations["onewayout"][..locations["onewayout"].IndexOf("solution:", StringComparison.Ordinal)];
        Assert.StartsWith("The plan does not say how to get out", Assert.Single(Build(locations: locations)).Text);
    }

    [Fact]
    public void NoQuestTakesWhatALockWants()
    {
        // The row ends in a line break and goes after the last real one, so it needs 900 to be
        // free and quest step 1 to exist. One piece is already too much, because the rule looks at
        // the material and not at the amount.
        const string taking =
            "- { id: 900, quest_step_id: 1, type: take, actor_ids: [], required_material_id: 107, required_material_amount: 1 }\n";
        var found = Build(sources => sources["quest_objective"] += taking, ContentSources.Locations());
        Assert.Equal("A lock wants the material 107, so no quest may take it.", Assert.Single(found).Text);
    }

    [Fact]
    public void AnActCannotWaitForWhatBeginsInIt()
    {
        // Quest 6 belongs to act 2. Once the act waits for it, neither can begin, and the builder
        // must say so once and not again for each quest behind it.
        var found = Build(sources => sources["quest_act"] = sources["quest_act"].Replace("required_quest_id: 5", "required_quest_id: 6"));
        Assert.StartsWith("Act 2 waits for quest 6, which begins only after it", Assert.Single(found).Text);
    }

    /// <summary>Quest 5 waits for quest 6, its act for quest 5, and the rows stand in just that order.</summary>
    [Fact]
    public void ACircleThroughAnActIsFoundWhateverTheOrderOfItsRows()
    {
        // The circle runs from quest 5 to quest 6, from there to act 2 and from the act back to
        // quest 5. No quest names itself or its follower directly, so it is found only by walking
        // through the act as well.
        var found = Build(static sources =>
        {
            var rows = sources["quest"].Replace("required_quest_id: 4", "required_quest_id: 6").Split('\n').ToList();
            // Quest 6 loses its own wait for quest 5, so that only its act still leads back there.
            // Single throws if the row is not there exactly once, which keeps the test from
            // running on other content than it expects.
            string sixth = rows.Single(static r => r.Contains("{ id: 6,")).Replace("required_quest_id: 5, ", "");
            // The row is taken out before the place of quest 5 is looked up; the other way round
            // the index could be off by one. It then stands directly before quest 5, which it
            // would normally follow.
            rows.RemoveAll(static r => r.Contains("{ id: 6,"));
            rows.Insert(rows.FindIndex(static r => r.Contains("{ id: 5,")), sixth);
            sources["quest"] = string.Join('\n', rows);
        });
        Assert.EndsWith("the story ends here for ever.", Assert.Single(found).Text);
    }

    /// <summary>What the game has nothing for is read by the player, braces and all.</summary>
    [Theory]
    [InlineData("You have {0} of {1}", "Du hast {3} von {1}", "COUNT: There is nothing for {3}")]
    [InlineData("You have {0}", "Du hast etwas", "COUNT: {0} is missing")]
    [InlineData("You have {0}", "Du hast {0", "COUNT: A brace has no partner.")]
    [InlineData("<b>You have {0}</b>", "<b>Du hast {0}", "COUNT: Each <b> needs its </b>.")]
    [InlineData("At {0:HH:mm}, {1}", "{1} um {0:HH:mm}", null)]
    public void TextsHaveTheSamePlacesInEachLanguage(string english, string german, string? finding)
    {
        // Each file holds one key, COUNT, parted from its text by *#*. The finding is expected in
        // the German file, so English is the measure here. In the last case the places stand in
        // another order and one has a format, which is no difference.
        string folder = Directory.CreateTempSubdirectory().FullName;
        File.WriteAllText(Path.Combine(folder, "en.txt"), $"COUNT*#*{english}\n");
        File.WriteAllText(Path.Combine(folder, "de.txt"), $"COUNT*#*{german}\n");
        var findings = new Findings();
        TextFile.ReadAll(folder, findings);
        // The folder goes before anything is asserted, so a failing case leaves nothing behind.
        Directory.Delete(folder, recursive: true);
        // No expected finding means that there may be none at all, in either language.
        if (finding == null)
            Assert.Empty(findings.All);
        else
            Assert.Contains(findings.All, f =>
                f.File.EndsWith("de.txt", StringComparison.Ordinal) && f.Text.StartsWith(finding, StringComparison.Ordinal)
            );
    }

    [Fact]
    public void FindsWhatIsMissingAllAtOnce()
    {
        var found = Build(sources =>
        {
            // Takes away five whole tables at once. The builder has to go on after the first gap,
            // or the later ones would stay unseen until the next build.
            foreach (string table in new[] { "ui_lock", "video_reward", "game_settings", "game_start", "offer_category" })
                sources.Remove(table);
        });
        // Counts files and not findings, since one lost table can cause many: game_settings is
        // reported row by row, as the next line shows.
        Assert.Equal(5, found.Where(f => f.Text.Contains("missing") || f.Text.Contains("nowhere")).Select(f => f.File).Distinct().Count());
        Assert.Contains(found, f => f.Text == "The row location/laser_altitude_threshold is missing.");
    }
}
