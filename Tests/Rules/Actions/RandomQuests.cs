/*
 * Builds a database with a few extra quests for tests that need quests in random play. Content
 * copies the test database into a temporary folder on first use, inserts a quest for each row of
 * Steps and gives back the folder; later calls get the same one. The ids are computed from the
 * position in Steps, so the constants and All must agree with that scheme.
 */
using Microsoft.Data.Sqlite;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;

namespace Quarrymoor.Rules.Actions;

/// <summary>Quests whose steps ask for wool in every way, and for a word with Maud.</summary>
internal static class RandomQuests
{
    /// <summary>
    /// SomeStep and SomeObjective are the first step of quest 901 and its first objective: 901 * 10
    /// + 0 and 9010 * 10 + 0. They hold only as long as the ids are computed as in Write.
    /// </summary>
    public const int Wool = 101,
        SomeStep = 9010,
        SomeObjective = 90100;

    /// <summary>One quest a row: its steps, and what each of them asks for.</summary>
    private static readonly string[][] Steps =
    [
        ["have 2, talk", "take 1", "give 1"],
        ["take 2", "talk", "have 1"],
        ["give 1, give 1", "take 1, talk", "have 2"],
        ["have 1", "have 1, take 1", "give 2, talk"],
    ];

    private static readonly Lazy<string> Written = new(Write);

    public static QuestId[] All => [.. Steps.Select(static (_, i) => new QuestId(901 + i))];

    /// <summary>The game's tables with these quests.</summary>
    public static string Content => Written.Value;

    private static string Write()
    {
        // A new folder for each process, so the copy meets no older file, and it is deleted when
        // the process ends.
        string folder = Directory.CreateTempSubdirectory("quarrymoor-quests-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
        string file = Path.Combine(folder, "data.sqlite");
        File.Copy(TestContent.Database, file);
        // Without pooling the file is closed together with the connection, so it is not held open
        // when the folder is to be deleted.
        using var database = new SqliteConnection($"Data Source={file};Pooling=False");
        database.Open();
        void Add(string row)
        {
            using var command = new SqliteCommand($"INSERT INTO {row}", database);
            command.ExecuteNonQuery();
        }
        for (int q = 0; q < Steps.Length; q++)
        {
            int quest = All[q].Id;
            Add($"quest (id, quest_line_id, type) VALUES ({quest}, 1, 'main')");
            for (int s = 0; s < Steps[q].Length; s++)
            {
                // One digit each for step and objective: "take 1" of quest 901 is step 9011 and
                // objective 90110. More than ten of either would collide.
                int step = quest * 10 + s;
                Add($"quest_step (id, quest_id) VALUES ({step}, {quest})");
                string[] asked = Steps[q][s].Split(", ");
                for (int o = 0; o < asked.Length; o++)
                    Add(
                        "quest_objective (id, quest_step_id, type, actor_ids, required_material_id, required_material_amount) VALUES "
                            + (
                                asked[o].Split(' ') is [var kind, var amount]
                                    ? $"({step * 10 + o}, {step}, '{kind}', '[]', {Wool}, {amount})"
                                    : $"({step * 10 + o}, {step}, 'talk', '[\"maud\"]', NULL, NULL)"
                            )
                    );
            }
        }
        return folder;
    }
}
