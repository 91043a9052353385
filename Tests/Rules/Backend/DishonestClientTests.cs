/*
 * Sends hand-written requests to a test backend, past everything the game's client would check,
 * and looks at the answers, the log and what is kept afterwards. Where a session is needed, a
 * TestClient logs in and Post borrows its player id and token; Code turns the answer into a
 * number, 0 for success. A refused command does not make its whole request fail: the answer is
 * still 0, and the refusal shows in the answer's data or in the log. Tests of bad commands
 * therefore check the log or the state as well as the code. The last test needs no server and
 * steps a clock by hand.
 */
using System.Net;
using System.Text;
using System.Text.Json;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Rules.Player;
using Quarrymoor.Server;
using Xunit;

namespace Quarrymoor.Rules.Backend;

/// <summary>Requests that the game never sends, by somebody who is logged in.</summary>
public sealed class DishonestClientTests
{
    /// <summary>
    /// The token is the client's own in each case, while player can put somebody else's id beside
    /// it. A request id is sent only if one is given. The status is not looked at, so whatever
    /// comes back has to be JSON.
    /// </summary>
    private static async Task<JsonElement> Post(TestClient client, string path, string body, string? player = null, string? request = null)
    {
        var session = client.Backend.GetSessionData()!;
        using var http = new HttpClient();
        using var message = new HttpRequestMessage(HttpMethod.Post, client.Backend.GetUrl(path))
        {
            Content = new StringContent(body, Encoding.UTF8, "application/json"),
        };
        message.Headers.Add("THQL-Player-Id", player ?? session.PlayerId);
        message.Headers.Add("THQL-Game-Access-Token", session.AuthenticationToken);
        if (request != null)
            message.Headers.Add("THQL-Request-Id", request);
        using var response = await http.SendAsync(message);
        return JsonSerializer.Deserialize<JsonElement>(await response.Content.ReadAsStringAsync());
    }

    /// <summary>
    /// An error's code is read only when Success is false, since a successful answer need not have
    /// an Error.
    /// </summary>
    private static long Code(JsonElement answer) =>
        answer.GetProperty("Success").GetBoolean() ? 0 : answer.GetProperty("Error").GetProperty("Code").GetInt64();

    [Fact]
    public async Task NobodySpeaksForAnother()
    {
        await using var backend = new TestBackend();
        await backend.Start();
        using var somebody = new TestClient(backend.Server.ApiUrl, "somebody").Play();
        using var other = new TestClient(backend.Server.ApiUrl, "other").Play();
        string victim = somebody.Backend.GetSessionData()!.PlayerId;
        const string collection = ThornEndpoints.CommandProcessingCollection,
            gdpr = """{"Id":50,"Commands":[{"Command":"Gdpr:Accept","Parameters":{"Version":1}}]}""";

        // Somebody's own request goes through and is answered under the id "known", which the
        // third request then tries to fetch from another session.
        Assert.Equal(0, Code(await Post(somebody, collection, gdpr, request: "known")));
        // A valid token does not help: it belongs to another player than the one named in the
        // header.
        Assert.Equal(2, Code(await Post(other, collection, gdpr, victim)));
        Assert.Equal(2, Code(await Post(other, collection, gdpr, victim, "known"))); // not even the answer that was given
        Assert.Equal(
            101,
            Code(
                await Post(
                    other,
                    ThornEndpoints.RestoreUrl,
                    Json.Write(new RestoreRequestData(other.Backend.GetSessionData()!.RememberMeToken, new("email", "")))
                )
            )
        );
        using var http = new HttpClient();
        // The database by its plain name, the same by a way upwards with its slashes written as
        // %2F, and the notes: all must look as if they did not exist.
        foreach (string file in new[] { "backend", "..%2F..%2Fbackend", "notes" })
            Assert.Equal(
                HttpStatusCode.NotFound,
                (await http.GetAsync($"{backend.Server.ApiUrl}/files/{file}.sqlite", TestContext.Current.CancellationToken)).StatusCode
            );
    }

    /// <summary>On a backend for several people it is not enough to name what belongs to somebody else.</summary>
    [Fact]
    public async Task WhereSeveralPlayNobodyIsBelievedWithoutAProof()
    {
        // Has to be set before the start; the other tests leave it out and run with the backend's
        // usual setting.
        await using var backend = new TestBackend { IsShared = true };
        await backend.Start();
        using var somebody = new TestClient(backend.Server.ApiUrl, "somebody").Play();
        using var thief = new TestClient(backend.Server.ApiUrl, "thief").Play();
        string token = thief.Backend.GetSessionData()!.RememberMeToken;
        // First a device name that nobody has, to show that the thief's own token is good. The 103
        // that follows is then due to the name alone, which is somebody else's.
        Assert.Equal(
            0,
            Code(await Post(thief, ThornEndpoints.UpdateDeviceId, Json.Write(new UpdateDeviceIdRequestData(token, "my own second device"))))
        );
        Assert.Equal(
            103,
            Code(await Post(thief, ThornEndpoints.UpdateDeviceId, Json.Write(new UpdateDeviceIdRequestData(token, "somebody"))))
        );
        Assert.Equal(
            103,
            Code(
                await Post(
                    thief,
                    ThornEndpoints.RestoreUrl,
                    Json.Write(new RestoreRequestData(token, new(LoginType.PlatformAuthCode, "somebody's account")))
                )
            )
        );
        // The device still leads to the same player, so neither attempt has moved it.
        using var again = new TestClient(backend.Server.ApiUrl, "somebody").Play();
        Assert.Equal(somebody.Model.PlayerModelReadOnly.PlayerId, again.Model.PlayerModelReadOnly.PlayerId);
    }

    /// <summary>A page in a browser can reach every port of the machine.</summary>
    [Theory]
    [InlineData("nobody", "", HttpStatusCode.OK)]
    [InlineData("Origin", "https://elsewhere.example", HttpStatusCode.Forbidden)]
    [InlineData("Host", "elsewhere.example", HttpStatusCode.Forbidden)]
    [InlineData("Host", "localhost", HttpStatusCode.OK)]
    public async Task OnlyProgramsOfThisMachineAreHeard(string header, string value, HttpStatusCode status)
    {
        // The first case has no value and so sends no extra header; it shows that the plain
        // request is heard, and that the others fail for their header alone.
        await using var backend = new TestBackend();
        await backend.Start();
        using var http = new HttpClient();
        using var message = new HttpRequestMessage(HttpMethod.Post, $"{backend.Server.ApiUrl}/{ThornEndpoints.DwhEvents}/load_time")
        {
            Content = new StringContent("{}"),
        };
        // Added without validation, so that the value goes out just as the case has it.
        if (value.Length > 0)
            message.Headers.TryAddWithoutValidation(header, value);
        using var response = await http.SendAsync(message, TestContext.Current.CancellationToken);
        // The answer alone would not show whether the event was noted all the same: the file must
        // be there after a 200 and must not be there after a 403.
        Assert.Equal(
            (status, status == HttpStatusCode.OK),
            (response.StatusCode, File.Exists(Path.Combine(backend.Folder, "notes", "events.jsonl")))
        );
    }

    [Fact]
    public async Task NotesTakeOnlySoMuchRoomHoweverTheyAreCalled()
    {
        await using var backend = new TestBackend();
        await backend.Start();
        using var http = new HttpClient();
        // Fifteen texts of a million characters make 15 MB, more than the 12 MB allowed below, so
        // something has to go.
        string notes = Path.Combine(backend.Folder, "notes"),
            text = new('x', 1_000_000);
        // Each text comes under another event name, so a limit for each name would not be enough.
        // The responses are only disposed of; what counts is what lies in the folder.
        for (int i = 0; i < 15; i++)
            using (
                await http.PostAsync(
                    $"{backend.Server.ApiUrl}/{ThornEndpoints.DwhEvents}/event{i}",
                    new StringContent(text),
                    TestContext.Current.CancellationToken
                )
            ) { }
        // The sum over all files of the folder. The lower bound keeps a backend from passing that
        // simply throws everything away.
        Assert.InRange(new DirectoryInfo(notes).GetFiles().Sum(static f => f.Length), 5_000_000, 12_000_000);
        string last = await backend.ReadNotes("events");
        Assert.Contains("event14", last); // the oldest go
        // Safe to search for as plain text, since "event0" does not occur in "event10" to
        // "event14"; "event1" would.
        Assert.DoesNotContain("event0", last);
    }

    /// <summary>
    /// The first three bodies are wrong as a whole: cut off, null, and a number where the list
    /// should be. In the other three the command is good and only its event cannot be read: without
    /// a type, with an unknown one, or not even an object. One such event spoils the whole request.
    /// </summary>
    [Theory]
    [InlineData("{"), InlineData("null"), InlineData("""{"Commands":5}""")]
    [InlineData("""{"Commands":[{"Command":"Game:Heartbeat","Events":[{"Location":"testyard"}]}]}""")]
    [InlineData("""{"Commands":[{"Command":"Game:Heartbeat","Events":[{"$type":"Nothing"}]}]}""")]
    [InlineData("""{"Commands":[{"Command":"Game:Heartbeat","Events":[5]}]}""")]
    public async Task WhatCannotBeReadIsAnsweredSo(string body)
    {
        await using var backend = new TestBackend();
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        Assert.Equal(BackendErrorCode.Unreadable, Code(await Post(client, ThornEndpoints.CommandProcessingCollection, body)));
        // The sender is told, and the backend's log stays empty, as nothing went wrong on its own
        // side.
        Assert.Empty(backend.Log.Lines);
    }

    /// <summary>
    /// A request that is sent again gets the answer it had, and two devices may happen to use the
    /// same request id.
    /// </summary>
    [Fact]
    public async Task AnAnswerIsFoundAgainByTheSameDeviceOnly()
    {
        await using var backend = new TestBackend();
        await backend.Start();
        using var http = new HttpClient();
        // Logs in over plain HTTP, as there is no session yet that could tell the devices apart;
        // the device token in the header does that. The request id is the same in each call.
        async Task<string> LogIn(string device)
        {
            using var message = new HttpRequestMessage(HttpMethod.Post, $"{backend.Server.ApiUrl}/login")
            {
                Content = new StringContent(Json.Write(new LoginRequestData(LoginType.DeviceId, device))),
            };
            message.Headers.Add("THQL-Request-Id", "the first");
            message.Headers.Add("THQL-Device-Token", device);
            using var response = await http.SendAsync(message);
            return await response.Content.ReadAsStringAsync();
        }
        string mine = await LogIn("mine");
        // The other device comes in between on purpose: it must get an answer of its own, and must
        // not push out the first one, which is asked for again below.
        Assert.NotEqual(mine, await LogIn("yours"));
        Assert.Equal(mine, await LogIn("mine"));
    }

    /// <summary>Quests are done one after the other, and the map leads only where they have led already.</summary>
    [Fact]
    public async Task TheStoryCannotBeSkipped()
    {
        await using var backend = new TestBackend();
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        // Gives the player a place to be in, so that the commands are turned down for the story's
        // sake and not because the game has not begun.
        client.Run(new VisitLocationInput(new(TestContent.Yard)));
        client.Settle();
        // Each entry leaps ahead: steps and rewards not yet due, the second quest, the second
        // island and a place beyond the yard. The Select puts them into the form the endpoint
        // reads.
        object[] commands =
        [
            .. new (string, object)[]
            {
                ("QuestStep:Complete", new { QuestStepDefinitionId = 1 }),
                ("QuestStep:Complete", new { QuestStepDefinitionId = 2 }),
                ("Quest:ClaimCompletedRewards", new { QuestDefinitionId = 1 }),
                ("Quest:Accept", new { QuestDefinitionId = 2 }),
                ("MapIsland:Unlock", new { MapIslandDefinitionId = 2 }),
                ("Location:Visit", new { LocationDefinitionId = TestContent.Moor }),
            }.Select(static c => new { Command = c.Item1, Parameters = c.Item2 }),
        ];
        // With six commands the answer is a success that lists five refusals, while the log
        // checked below has all six.
        var answer = await Post(client, ThornEndpoints.CommandProcessingCollection, Json.Write(new { Id = 100, Commands = commands }));
        // of the last one the game hears by itself
        Assert.Equal((0, commands.Length - 1), (Code(answer), answer.GetProperty("Data").GetProperty("Refused").GetArrayLength()));
        Assert.Equal(commands.Length, backend.Log.Lines.Count(static l => l.EndsWith("was refused.")));
    }

    /// <summary>All parts are there, but nobody has opened the cabinet yet.</summary>
    [Theory, InlineData("", 1), InlineData("; DELETE FROM camp_unlock", 0)]
    public async Task NothingIsDoneInAHouseThatIsStillClosed(string change, int refused)
    {
        await using var backend = new TestBackend();
        // Five parts, numbered 1 to 5, one of each, as items of a reward.
        string parts = string.Join(
            ',',
            Enumerable.Range(1, 5).Select(static part => $$"""{"Id":{{(int)ItemType.ArtifactPart}},"Value":{{part}},"Amount":1}""")
        );
        // Level 2 costs nothing and pays out the parts, so a single command provides them. The
        // change is appended to the SQL: empty, it leaves the house closed; otherwise it removes
        // the unlock rules.
        backend.ChangeContent($$"""UPDATE player_level SET xp = 0, rewards = '{"Items":[{{parts}}]}' WHERE level = 2{{change}}""");
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        const string collect =
            """{"Id":9,"Commands":[{"Command":"Player:LevelUp"},{"Command":"Artifact:Collect","Parameters":{"ArtifactDefinitionId":1}}]}""";
        // Both commands go in one request and are worked off in this order, so the parts are there
        // when the artifact is collected.
        Assert.Equal(0, Code(await Post(client, ThornEndpoints.CommandProcessingCollection, collect)));
        // With the rules removed nothing is refused, which shows that the parts suffice and that
        // the one refusal in the other case comes from the closed house.
        Assert.Equal(refused, backend.Log.Lines.Count(static l => l.EndsWith("was refused.")));
    }

    [Fact]
    public async Task NonsenseHurtsNobodyAndNothingGivesTwice()
    {
        await using var backend = new TestBackend();
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        client.Run(new VisitLocationInput(new(TestContent.Yard)));
        client.Settle();
        // Sends a batch, expects the request as such to succeed, and returns the yard as the
        // backend then has it. A lone null as argument is the list itself and sends no commands at
        // all; a null among others is one empty entry.
        async Task<string> Do(int id, params object?[]? commands)
        {
            Assert.Equal(
                0,
                Code(await Post(client, ThornEndpoints.CommandProcessingCollection, Json.Write(new { Id = id, Commands = commands })))
            );
            return client.AskForLocation(TestContent.Yard);
        }
        // Without parameters the command goes out with null in their place, which is one of the
        // things tried below.
        object Command(string name, object? parameters = null) => new { Command = name, Parameters = parameters };
        // A command on a tile of the yard, done by the player. Without cells the path is an empty
        // list, meaning that the player acts from where they stand.
        object Tile(string name, string tile, params string[] path) =>
            Command(
                "Location:" + name,
                new
                {
                    LocationDefinitionId = TestContent.Yard,
                    TileDefinitionId = tile,
                    LocationActorDefinitionId = "player",
                    Path = new { TileDefinitionIds = path },
                }
            );

        // The state to compare with; it comes from a batch whose list is null, which must do no
        // harm either.
        string before = await Do(100, null);
        // The whole state is compared as text, so a single command that took effect anywhere in
        // the yard would show. The game offers none of these: names that do not exist, the wrong
        // kind of tile, things out of reach, broken paths and deeds of others.
        Assert.Equal(
            before,
            await Do(
                101,
                null,
                new { },
                Command("Location:Visit"),
                Command("Location:Visit", new { LocationDefinitionId = "nowhere" }),
                Command("Location:Visit", new { LocationDefinitionId = "../data" }),
                Command("Location:DestroyTile"),
                Tile("OpenChest", "stone7x2"),
                Tile("PickUpTile", "stone7x2"),
                Tile("DestroyTile", "chestsign"),
                Tile("DestroyTile", "stone7x2", "nowhere"),
                Tile("DestroyTile", "nothing"),
                // hands don't reach that far, ways don't begin elsewhere or lead through stones, locks stay shut, and nobody else does it
                // for the player
                Tile("EnableLever", "lever"),
                Tile("OpenChest", "chesttower"),
                Tile("DestroyTile", "stone7x2", "g6x2"),
                Tile("EnableLever", "lever", "g10x2"),
                Tile("UseEntrance", "out"),
                Tile("DoorUnlock", "gate"),
                Command(
                    "Location:OpenDoor",
                    new
                    {
                        LocationDefinitionId = TestContent.Yard,
                        TileDefinitionId = "gate",
                        Path = new { TileDefinitionIds = Array.Empty<string>() },
                    }
                ),
                // nobody moves what they don't hold
                Command(
                    "Location:MoveDraggable",
                    new
                    {
                        LocationDefinitionId = TestContent.Yard,
                        LocationActorDefinitionId = "player",
                        TileDefinitionId = "block",
                        Path = new { TileDefinitionIds = new[] { "g5x7" } },
                        DraggablePath = new { TileDefinitionIds = new[] { "g6x7" } },
                    }
                ),
                Command(
                    "Location:MoveTo",
                    new
                    {
                        LocationDefinitionId = TestContent.Yard,
                        LocationActorDefinitionId = "maud",
                        Path = new { TileDefinitionIds = new[] { "g2x4" } },
                    }
                )
            )
        );

        // single commands count each, also without a number
        foreach (string language in new[] { "DE", "EN", "DE" })
            Assert.Equal(
                0,
                Code(
                    await Post(
                        client,
                        ThornEndpoints.CommandProcessing,
                        Json.Write(Command("Game:ChangeLanguage", new { Language = language }))
                    )
                )
            );
        // The language went to DE, EN and DE again, with no number on the commands. Had the third
        // been taken for a repetition of the first, it would have been skipped and EN would
        // remain. The yard is still the last place, so none of the false visits was kept.
        using var again = new TestClient(backend.Server.ApiUrl, "device").Play();
        Assert.Equal(
            ("DE", TestContent.Yard),
            (again.Model.PlayerModelReadOnly.Language, again.Model.PlayerModelReadOnly.LastVisitedLocationDefinitionId?.Id)
        );
    }

    [Fact]
    public void TheBackendsClockGoesOnWhenTheMachinesIsSetBackAndIsRightAgainWithIt()
    {
        var machine = new SetTime();
        var (clock, start) = (new SteadyClock(machine), machine.Now);
        // Moves the machine's clock by some seconds, or back, and returns how far the steady clock
        // has come since the start. Steps add up, so each expected number depends on all those
        // before it.
        double Pass(double seconds)
        {
            machine.Now = machine.Now.AddSeconds(seconds);
            return Math.Round((clock.GetUtcNow().UtcDateTime - start).TotalSeconds);
        }
        // Set back by 1000 at 5, the clock waits there and then goes on to 7. The machine is then
        // at -993, so the leap of 1000 only brings it back to 7 and the clock does not move. Now
        // both agree, and 2600 more count in full, to 2607. After the next setback the clock again
        // holds, then adds 1.
        Assert.Equal([0, 5, 5, 7, 7, 2607, 2607, 2608], new[] { 0.0, 5, -1000, 2, 1000, 2600, -4000, 1 }.Select(Pass));
        clock.Believe(leaps: false);
        // While leaps are not believed, 9000 forward and 9000 back both leave the clock where it
        // is, and only the single second counts.
        Assert.Equal([2608, 2609, 2609], new[] { 9000.0, 1, -9000 }.Select(Pass));
        clock.Believe(leaps: true);
        // The machine now stands at -1390 after the first second, against 2610 here, so it is 4000
        // behind. Of the 5000 that follow, 4000 make up for that and 1000 count, after which both
        // are at 3610.
        Assert.Equal([2610, 3610], new[] { 1.0, 5000 }.Select(Pass));
    }
}
