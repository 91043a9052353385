using System.Net;
using System.Text;
using System.Text.Json;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Rules.Player;
using Quarrymoor.Server;
using Xunit;

namespace Quarrymoor.Rules.Backend;

/// <summary>Requests that the game never sends, by somebody who is logged in.</summary>
public sealed class DishonestClientTests
{
    private static async Task<JsonElement> Post(TestClient client, string path, string body, string? player = null, string? request = null)
    {
        var session = client.Backend.GetSessionData()!;
        using var http = new HttpClient();
        using var message = new HttpRequestMessage(HttpMethod.Post, client.Backend.GetUrl(path)) { Content = new StringContent(body, Encoding.UTF8, "application/json") };
        message.Headers.Add("THQL-Player-Id", player ?? session.PlayerId);
        message.Headers.Add("THQL-Game-Access-Token", session.AuthenticationToken);
        if (request != null) message.Headers.Add("THQL-Request-Id", request);
        using var response = await http.SendAsync(message);
        return JsonSerializer.Deserialize<JsonElement>(await response.Content.ReadAsStringAsync());
    }

    private static long Code(JsonElement answer) => answer.GetProperty("Success").GetBoolean() ? 0 : answer.GetProperty("Error").GetProperty("Code").GetInt64();

    [Fact]
    public async Task NobodySpeaksForAnother()
    {
        await using var backend = new TestBackend();
        await backend.Start();
        using var somebody = new TestClient(backend.Server.ApiUrl, "somebody").Play();
        using var other = new TestClient(backend.Server.ApiUrl, "other").Play();
        string victim = somebody.Backend.GetSessionData()!.PlayerId;
        const string collection = ThornEndpoints.CommandProcessingCollection, gdpr = """{"Id":50,"Commands":[{"Command":"Gdpr:Accept","Parameters":{"Version":1}}]}""";

        Assert.Equal(0, Code(await Post(somebody, collection, gdpr, request: "known")));
        Assert.Equal(2, Code(await Post(other, collection, gdpr, victim)));
        Assert.Equal(2, Code(await Post(other, collection, gdpr, victim, "known")));                // not even the answer that was given
        Assert.Equal(101, Code(await Post(other, ThornEndpoints.RestoreUrl, Json.Write(new RestoreRequestData(other.Backend.GetSessionData()!.RememberMeToken, new("email", ""))))));
        using var http = new HttpClient();
        foreach (string file in new[] { "backend", "..%2F..%2Fbackend", "notes" })
            Assert.Equal(HttpStatusCode.NotFound, (await http.GetAsync($"{backend.Server.ApiUrl}/files/{file}.sqlite", TestContext.Current.CancellationToken)).StatusCode);
    }

    [Fact]
    public async Task NonsenseHurtsNobodyAndNothingGivesTwice()
    {
        await using var backend = new TestBackend();
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        client.Run(new VisitLocationInput(new("gatehouseyard")));
        client.Settle();
        async Task<string> Do(int id, params object?[]? commands)
        {
            Assert.Equal(0, Code(await Post(client, ThornEndpoints.CommandProcessingCollection, Json.Write(new { Id = id, Commands = commands }))));
            return client.AskForLocation("gatehouseyard");
        }
        object Command(string name, object? parameters = null) => new { Command = name, Parameters = parameters };
        object Tile(string name, string tile, params string[] path) => Command("Location:" + name,
            new { LocationDefinitionId = "gatehouseyard", TileDefinitionId = tile, LocationActorDefinitionId = "player", Path = new { TileDefinitionIds = path } });

        string before = await Do(100, null);
        Assert.Equal(before, await Do(101, null, new { }, Command("Location:Visit"), Command("Location:Visit", new { LocationDefinitionId = "nowhere" }), Command("Location:Visit", new { LocationDefinitionId = "../data" }),
            Command("Location:DestroyTile"), Tile("OpenChest", "stone7x2"), Tile("PickUpTile", "stone7x2"), Tile("DestroyTile", "chestsign"), Tile("DestroyTile", "stone7x2", "nowhere"), Tile("DestroyTile", "nothing"),
            // hands don't reach that far, ways don't begin elsewhere or lead through stones, locks stay shut, and nobody else does it for the player
            Tile("EnableLever", "lever"), Tile("OpenChest", "chesttower"), Tile("DestroyTile", "stone7x2", "g6x2"), Tile("EnableLever", "lever", "g10x2"), Tile("UseEntrance", "out"),
            Tile("DoorUnlock", "gate"), Command("Location:OpenDoor", new { LocationDefinitionId = "gatehouseyard", TileDefinitionId = "gate", Path = new { TileDefinitionIds = Array.Empty<string>() } }),
            Command("Location:MoveTo", new { LocationDefinitionId = "gatehouseyard", LocationActorDefinitionId = "maud", Path = new { TileDefinitionIds = new[] { "g2x4" } } })));

        // single commands count each, also without a number
        foreach (string language in new[] { "DE", "EN", "DE" })
            Assert.Equal(0, Code(await Post(client, ThornEndpoints.CommandProcessing, Json.Write(Command("Game:ChangeLanguage", new { Language = language })))));
        using var again = new TestClient(backend.Server.ApiUrl, "device").Play();
        Assert.Equal(("DE", "gatehouseyard"), (again.Model.PlayerModelReadOnly.Language, again.Model.PlayerModelReadOnly.LastVisitedLocationDefinitionId?.Id));
    }

    [Fact]
    public void TheBackendsClockGoesOnWhenTheMachinesIsSetBack()
    {
        var machine = new SetTime();
        var (clock, start) = (new SteadyClock(machine), machine.Now);
        double Pass(double seconds)
        {
            machine.Now = machine.Now.AddSeconds(seconds);
            return (clock.GetUtcNow().UtcDateTime - start).TotalSeconds;
        }
        Assert.Equal([0, 5, 5, 7, 3607, 3607, 3608], new[] { 0.0, 5, -1000, 2, 3600, -4000, 1 }.Select(Pass));
    }
}
