/*
 * Does every deed in a table once through the client and compares the tally with the one the
 * backend has kept in its diary record. Each row of Deeds has the name the backend counts under,
 * the place it happens in and the act itself, which returns whether it was accepted. The rows run
 * in order and in one session, so later ones can build on earlier ones: by their names, stones
 * that are dug first free the cells from which the next stone and the chest are reached. A new
 * deed therefore belongs behind whatever clears its way, and beside others of the same place.
 */
using System.Text.Json;
using Microsoft.Data.Sqlite;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Pet;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Xunit;
using static Quarrymoor.Model.GameModelContext;

namespace Quarrymoor.Rules.Backend;

/// <summary>What the backend counts, under the names that tasks and honours have for it.</summary>
public sealed class DeedTests
{
    private static readonly ActorId Player = new("player");

    /// <summary>
    /// The part of the diary record that matters here; whatever else its JSON holds is ignored when
    /// it is read.
    /// </summary>
    private sealed record Diary(Dictionary<string, int> Deeds);

    /// <summary>One thing after the other, each in the place that has it.</summary>
    private static readonly (string Deed, string Place, Func<TestClient, IReadOnlyLocationModel, bool> Do)[] Deeds =
    [
        ("dig", TestContent.Yard, static (_, l) =>
            l.ProcessDestroyTileCommand(CommandProcessorType.Server, At(l, 5, 0), new("stone5x1"), Player, isRemote: false)
        ),
        ("dig", TestContent.Yard, static (_, l) =>
            l.ProcessDestroyTileCommand(CommandProcessorType.Server, At(l, 6, 2), new("stone7x2"), Player, isRemote: false)
        ),
        ("dig", TestContent.Yard, static (_, l) =>
            l.ProcessDestroyTileCommand(CommandProcessorType.Server, At(l, 8, 2), new("stone9x2"), Player, isRemote: false)
        ),
        ("dig", TestContent.Yard, static (_, l) =>
            l.ProcessDestroyTileCommand(CommandProcessorType.Server, At(l, 9, 2), new("stone9x1"), Player, isRemote: false)
        ),
        ("chest", TestContent.Yard, static (_, l) =>
            l.ProcessOpenChestCommand(CommandProcessorType.Server, At(l, 9, 1), new("chestsign"), Player)
        ),
        ("read", TestContent.Yard, static (_, l) =>
            l.ProcessReadSignCommand(CommandProcessorType.Server, At(l, 8, 1), new("sign"), Player)
        ),
        ("lever", TestContent.Yard, static (_, l) =>
            l.ProcessEnableLeverCommand(CommandProcessorType.Server, At(l, 10, 2), new("lever"), Player)
        ),
        ("talk", TestContent.Yard, static (c, l) =>
            c.Run(new ActorFinishTalkToInput(l.LocationDefinitionId, PathData.Empty, Player, new("maud")))
        ),
        ("wake", TestContent.Yard, static (c, _) => c.Run(new SpiritBoxPurchaseSpiritInput(new(1)))),
        ("search", TestContent.Yard, static (c, _) => c.Run(new PetActivateLtfInput(new(1)))),
        // only the last of three stars says that nothing is left
        ("star", TestContent.Yard, static (c, _) =>
            new[] { 1, 3 }.All(star => c.Run(new MapIslandClaimCompletionStarRewardsInput(new(star))))
        ),
        ("turn", TestContent.LightRoom, static (_, l) =>
            l.ProcessRotateTileCommand(CommandProcessorType.Server, At(l, 4, 2), new("mirror"), Player, rotateToRight: true)
        ),
        ("move", TestContent.StoneRoom, static (c, l) =>
            c.Run(new GrabDraggableInput(l.LocationDefinitionId, new("moves"), Way("g2x1", "g2x2"), Player))
            && c.Run(new MoveDraggableInput(l.LocationDefinitionId, new("moves"), Way("g2x1"), Player, Way("g2x2")))
        ),
    ];

    /// <summary>
    /// Expected numbers come from the table itself, so a row added there is expected without a
    /// change here; only lunch, which no row names, is worked out separately.
    /// </summary>
    [Fact]
    public async Task EachDeedCountsOnceAndSoDoesEachLunch()
    {
        await using var backend = new TestBackend();
        // Content is changed before the backend starts. The 60 in the starting rewards is the same
        // 60 from which the spent energy is reckoned below, so the two must change together.
        backend.ChangeContent(
            """
            UPDATE game_start SET rewards = '{"Items":[{"Id":1,"Value":3,"Amount":60},{"Id":1,"Value":8,"Amount":400}]}';
            UPDATE game_settings SET value = '1' WHERE name = 'appears_at_level';
            UPDATE map_completion_star SET star_milestone = 1
            """
        );
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        client.Model.LoadDefinitionDatabase("2", Path.Combine(backend.ContentFolder, "data.sqlite"));
        IReadOnlyLocationModel? location = null;
        foreach (var (deed, place, act) in Deeds)
        {
            // A place is visited only when the row names another than the last: the yard once for
            // all its rows, then the two rooms. On the first pass the location is null, which
            // counts as different.
            if (location?.LocationDefinitionId.Id != place)
            {
                client.Run(new VisitLocationInput(new(place)));
                location = client.Arrive();
            }
            // The deed's name is the message, so a failure says which row was turned down.
            Assert.True(act(client, location), deed);
        }
        // Lunch is counted by the energy it costs: with 40 left, 20 are spent and 21 lunches are
        // expected, one of them for the push.
        int spent = 60 - client.Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY);
        client.Settle();
        Assert.DoesNotContain(backend.Log.Lines, static l => l.Contains("refused") || l.Contains("failed"));
        // Rows with the same name add up, so the four stones make dig 4. The star row sends two
        // commands but is one row, and must count once.
        var expected = Deeds.GroupBy(static d => d.Deed).ToDictionary(static d => d.Key, static d => d.Count());
        expected["lunch"] = spent + 1; // the price of a pushed cell is taken by its action
        // Sorted on both sides, because the order of a dictionary means nothing. A deed the
        // backend counted beyond the expected ones fails too.
        Assert.Equal(expected.OrderBy(static d => d.Key), Read(backend).Deeds.OrderBy(static d => d.Key));
    }

    private static Diary Read(TestBackend backend)
    {
        // Opens the database file beside the running backend. Without pooling the file is let go
        // when the connection is disposed and does not stay open in the background.
        using var database = new SqliteConnection($"Data Source={Path.Combine(backend.Folder, "backend.sqlite")};Pooling=False");
        database.Open();
        using var command = database.CreateCommand();
        command.CommandText = "SELECT json FROM record WHERE name = 'diary'";
        // If there is no diary yet, the scalar is null and this throws, so an absent record cannot
        // pass for an empty one.
        return JsonSerializer.Deserialize<Diary>((string)command.ExecuteScalar()!)!;
    }

    /// <summary>
    /// Commands want the cell with its height, which is looked up in the grid and not written into
    /// the table.
    /// </summary>
    private static GridPosition At(IReadOnlyLocationModel location, int x, int z) =>
        new(x, location.PathfindingModel.GetGridHeight(x, z), z);

    /// <summary>
    /// Names the cells of a path in walking order; a single name makes a path of one cell.
    /// </summary>
    private static PathData Way(params string[] cells) => new([.. cells.Select(static c => new TileId(c))]);
}
