/*
 * Plays through the game with a client and a backend over loopback and checks that both hold the
 * same state, also after a restart, a change of device or an unfinished script. Most tests go the
 * same way: start a backend, play, visit the yard, arrive, act, settle, and then compare with what
 * the backend says. Commands take effect in the client at once and in the backend later, so Settle
 * has to come before any look at the other side. Logging in again with the same device name brings
 * back the same player. The last test does without the client and sends its requests by hand.
 */
using System.Net;
using System.Text;
using System.Text.Json;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Server.Storage;
using Xunit;
using static Quarrymoor.Model.GameModelContext;

namespace Quarrymoor.Rules.Backend;

/// <summary>The real client and the real backend over loopback.</summary>
public sealed class BackendTests
{
    /// <summary>
    /// The height is looked up at the time of the call, from the cells as they are then.
    /// </summary>
    private static GridPosition At(IReadOnlyLocationModel location, int x, int z) =>
        new(x, location.PathfindingModel.GetGridHeight(x, z), z);

    /// <summary>The player walks to a cell and digs from there.</summary>
    private static void Dig(IReadOnlyLocationModel location, string stone, int x, int z) =>
        Assert.True(
            location.ProcessDestroyTileCommand(CommandProcessorType.Server, At(location, x, z), new(stone), new("player"), isRemote: false),
            stone
        );

    [Fact]
    public async Task BothSidesAgreeAndNothingIsLostInARestart()
    {
        await using var backend = new TestBackend();
        await backend.Start();
        SortedDictionary<string, string> records;
        string token;
        using (var client = new TestClient(backend.Server.ApiUrl, "first device").Play())
        {
            // A device not seen before gets a new player, at level 1 and on a first login.
            Assert.Equal((1, true), (client.Model.PlayerModelReadOnly.Level, client.Model.PlayerModelReadOnly.IsFirstLogin));
            Assert.True(client.Run(new ChangeLanguageInput("DE")));
            var (yard, player) = (new LocationId(TestContent.Yard), new ActorId("player"));
            client.Run(new VisitLocationInput(yard));
            var location = client.Arrive();
            // The first talk comes before the wool is found, the second one, further down,
            // completes the quest.
            Assert.True(client.Run(new ActorFinishTalkToInput(yard, PathData.Empty, player, new("maud"))));
            client.Settle();
            // Going by their names, the stones lie one cell from where the player stands: stone7x2
            // is dug from 6, 2 and stone9x2 from 8, 2, on its far side. The last one clears 9, 1,
            // from where the chest is opened, so the order has to stay.
            foreach (var (stone, x, z) in new[] { ("stone5x1", 5, 0), ("stone7x2", 6, 2), ("stone9x2", 8, 2), ("stone9x1", 9, 2) })
                Dig(location, stone, x, z);
            // two tufts of wool: what Maud wants
            Assert.True(location.ProcessOpenChestCommand(CommandProcessorType.Server, At(location, 9, 1), new("chestsign"), player));
            client.Settle();
            Assert.True(client.Run(new ActorFinishTalkToInput(yard, PathData.Empty, player, new("maud"))));
            client.Settle();
            Assert.True(client.Model.QuestsModelReadOnly.IsQuestCompleted(new(1)));
            client.LogUntilItHasArrived("a line for the makers");
            Assert.Empty(client.Errors);
            // Taken while the client still lives and after everything was settled. They are the
            // measure for what comes back after the restart.
            records = client.Records();
            token = client.Backend.GetSessionData()!.RememberMeToken;
        }
        // Notes keeps no plain lines, so these words can come only from warnings and errors.
        Assert.DoesNotContain(backend.Log.Lines, l => l.Contains("refused") || l.Contains("failed"));

        // The backend adds the player's id to the line, 32 lowercase hexadecimal digits.
        Assert.Matches("\"message\":\"a line for the makers\".*\"playerId\":\"[0-9a-f]{32}\"", await backend.ReadNotes("logs"));

        await backend.Restart();
        // The token, not the device, names the player here: another device finds the same records.
        using (var again = new TestClient(backend.Server.ApiUrl, "second device").Play(LoginType.RememberMeToken, token))
        {
            var found = again.Records();
            foreach (var (name, json) in records)
                if (name is not ("player" or "energy_bar"))
                    Assert.Equal((name, json), (name, found[name]));
            Assert.Equal(("DE", false), (again.Model.PlayerModelReadOnly.Language, again.Model.PlayerModelReadOnly.IsFirstLogin));
        }
        // A third device without a token is somebody else and has no quest.
        using var other = new TestClient(backend.Server.ApiUrl, "third device").Play();
        Assert.Null(other.Model.QuestsModelReadOnly.GetQuest(new(1)));
    }

    /// <summary>Maud wants wool, a script gives it, and the player tells her at once.</summary>
    [Fact]
    public async Task WhatAScriptGivesCountsForTheNextTalk()
    {
        await using var backend = new TestBackend();
        // Must come before Start, which reads the content folder. The script of the lever now
        // gives the loot of the chest where it used to open the gate.
        backend.ChangeContent(
            "UPDATE location_action SET name = 'process_loot', tile_id = 'chestsign' WHERE name = 'open_door'",
            $"location-{TestContent.Yard}.sqlite"
        );
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        var (yard, player) = (new LocationId(TestContent.Yard), new ActorId("player"));
        client.Run(new VisitLocationInput(yard));
        var location = client.Arrive();
        // The same command is run twice, once before the wool is there and once after.
        var talk = new ActorFinishTalkToInput(yard, PathData.Empty, player, new("maud"));
        Assert.True(client.Run(talk));
        client.Settle();
        // One stone fewer than in the test above: stone9x1 stays, the chest is not opened, and the
        // wool can come only from the script.
        foreach (var (stone, x, z) in new[] { ("stone5x1", 5, 0), ("stone7x2", 6, 2), ("stone9x2", 8, 2) })
            Dig(location, stone, x, z);
        Assert.True(location.ProcessEnableLeverCommand(CommandProcessorType.Server, At(location, 10, 2), new("lever"), player));
        // Nothing is settled between the script and the next talk. The backend has to count the
        // gift before it judges the talk, or it would refuse what the client allowed.
        client.PlayScripts(location);
        client.EventAggregator.DispatchAsyncEvents();
        Assert.True(client.Run(talk));
        client.Settle();
        Assert.True(client.Model.QuestsModelReadOnly.IsQuestCompleted(new(1)));
        Assert.Empty(client.Errors);
        // Compared as text, so that a failure shows the refused lines themselves.
        Assert.Equal("", string.Join('\n', backend.Log.Lines.Where(static l => l.Contains("refused"))));
    }

    /// <summary>Visits, digs, loses the server, digs on, leaves and comes back.</summary>
    [Fact]
    public async Task LocationsAreTheSameOnBothSides()
    {
        await using var backend = new TestBackend();
        await backend.Start();
        var (yard, player) = (new LocationId(TestContent.Yard), new ActorId("player"));
        using (var client = new TestClient(backend.Server.ApiUrl, "device").Play())
        {
            client.Run(new MapIslandUnlockInput(new(1)));
            client.Run(new VisitLocationInput(yard));
            var location = client.Arrive();
            // The visit is announced as well, so that scripts waiting for it run.
            client.PlayScripts(location, new Happening(TriggerEventTypeEnum.LocationWasVisited));
            Dig(location, "stone5x1", 5, 0);
            Dig(location, "stone7x2", 6, 2);
            client.Settle();
            // The whole state is compared as text, so both sides must agree in every field that is
            // written, and in its order.
            Assert.Equal(Json.Write(location.SessionData), client.AskForLocation(TestContent.Yard));
            Dig(location, "stone9x2", 8, 2);
            Dig(location, "stone9x1", 9, 2);
            Assert.True(location.ProcessOpenChestCommand(CommandProcessorType.Server, At(location, 9, 1), new("chestsign"), player));
            Assert.True(location.ProcessGrabDraggableCommand(CommandProcessorType.Server, At(location, 4, 7), player, new("block")));
            // This step goes through the client's processor and its result is not checked. The
            // drag that follows goes through the server's.
            location.ProcessActionDragCommand(CommandProcessorType.Client, new("block"), 3);
            // Both paths have three cells and run along x, one cell apart: 5, 6, 7 and 6, 7, 8.
            Assert.True(
                location.ProcessDragTileCommand(
                    CommandProcessorType.Server,
                    [At(location, 5, 7), At(location, 6, 7), At(location, 7, 7)],
                    new("block"),
                    player,
                    [At(location, 6, 7), At(location, 7, 7), At(location, 8, 7)]
                )
            );
            Assert.True(location.ProcessEnableLeverCommand(CommandProcessorType.Server, At(location, 10, 2), new("lever"), player));
            client.PlayScripts(location);
            Assert.True(location.ProcessUseEntranceCommand(CommandProcessorType.Server, At(location, 5, 11), new("out"), player));
            // The way out leads to the moor. Arrive asks the model where the player was last and
            // so needs no name.
            location = client.Arrive();
            Assert.Equal(TestContent.Moor, location.LocationDefinitionId.Id);
            Assert.True(location.ProcessWalkCommand(CommandProcessorType.Server, [At(location, 4, 2), At(location, 4, 3)], player));
            client.Run(new VisitLocationInput(yard));
            var back = client.Arrive();
            // not in the door through which they left: nobody is seen there
            Assert.Equal("g5x9", back.GetPlayerActorModelReadOnly()!.SessionData.CurrentActiveTileDefinitionId.Id);
            // by the script of an area, which this client left before it began
            Assert.Contains("pellwheel", client.AskForLocation(TestContent.Moor));
            // What was dug before the journey is still dug after it.
            Assert.True(back.GetTileSessionData(new("stone7x2"))!.IsDestroyed);
            Assert.True(back.GetTileSessionData(new("gate"))!.IsOpened); // by the script of the lever
            // whoever walks on before a quest is done plays on without one
            Assert.Null(client.Model.QuestsModelReadOnly.GetQuest(new(2)));
            // The wool was taken from the chest before the first talk, so two talks in a row are
            // enough to finish with the first quest.
            for (int talk = 0; talk < 2; talk++)
            {
                Assert.True(client.Run(new ActorFinishTalkToInput(yard, PathData.Empty, player, new("maud"))));
                client.Settle();
            }
            // and then finds the next one begun
            Assert.Equal(2, client.Model.QuestsModelReadOnly.GetActiveQuest()?.GetDefinition()!.Id.Id);
            // The tuple is filled from left to right, so our records are taken before the second
            // client logs in as the same player.
            var (ours, theirs) = (client.Records(), new TestClient(backend.Server.ApiUrl, "device").Play());
            using (theirs)
                foreach (var (name, json) in theirs.Records())
                    if (name is not ("player" or "energy_bar"))
                        Assert.Equal((name, ours[name]), (name, json));
        }
        Assert.DoesNotContain(backend.Log.Lines, l => l.Contains("refused") || l.Contains("failed"));

        await backend.Restart();
        using var again = new TestClient(backend.Server.ApiUrl, "device").Play();
        // Read as the backend writes it after a restart, without a visit by this client.
        Assert.Contains("\"TileDefinitionId\":\"stone9x2\",\"IsDestroyed\":true", again.AskForLocation(TestContent.Yard));
        // An id that names no location gets an answer without data.
        Assert.Equal("null", again.AskForLocation("..%2Fbackend"));
    }

    /// <summary>The gate that a lever opened stands open, also when the next thing has nothing to do with that place.</summary>
    [Theory, InlineData("a command"), InlineData("a journey"), InlineData("a journey at once"), InlineData("nothing")]
    public async Task WhatAScriptHasDoneIsKept(string next)
    {
        // A piece of the location's JSON. It depends on the two fields standing side by side in
        // this order.
        const string Open = "\"TileDefinitionId\":\"gate\",\"IsOpened\":true";
        await using var backend = new TestBackend();
        await backend.Start();
        using (var client = new TestClient(backend.Server.ApiUrl, "device").Play())
        {
            client.Run(new MapIslandUnlockInput(new(1)));
            client.Run(new VisitLocationInput(new(TestContent.Yard)));
            var location = client.Arrive();
            foreach (var (stone, x, z) in new[] { ("stone5x1", 5, 0), ("stone7x2", 6, 2), ("stone9x2", 8, 2) })
                Dig(location, stone, x, z);
            Assert.True(location.ProcessEnableLeverCommand(CommandProcessorType.Server, At(location, 10, 2), new("lever"), new("player")));
            client.Settle();
            // In "a journey at once" the client leaves before it has played the script, and the
            // gate has to be open all the same.
            if (next != "a journey at once")
                client.PlayScripts(location);
            // Asked while the first client is still logged in and before any further command, so
            // that nothing later can have brought the script's work to the backend.
            if (next == "nothing")
            {
                client.Settle();
                Assert.Contains(Open, client.AskForLocation(TestContent.Yard));
                return;
            }
            // The language has nothing to do with the yard, and the stone room is another place.
            // Either is the next thing the backend hears of after the lever.
            Assert.True(
                client.Run(next == "a command" ? new ChangeLanguageInput("DE") : new VisitLocationInput(new(TestContent.StoneRoom)))
            );
            client.Settle();
        }
        Assert.DoesNotContain(backend.Log.Lines, l => l.Contains("refused") || l.Contains("failed"));
        // A new login reads what was kept, not what the first client had in memory.
        using var again = new TestClient(backend.Server.ApiUrl, "device").Play();
        Assert.Contains(Open, again.AskForLocation(TestContent.Yard));
    }

    /// <summary>Older games have written down in another way what their scripts had still to do.</summary>
    [Fact]
    public async Task WhatAnOlderGameHasLeftUndoneIsDone()
    {
        // With three dollar signs, three braces put in a value and fewer stand for themselves, as
        // JSON needs them. The script that opens the gate is nested under "Called" of the other
        // one, so both levels have to be understood.
        const string Left = $$$"""
            {"Location":"{{{TestContent.Yard}}}","Scripts":[{"Sequence":0,"Rows":["+setdecorationstatelookatgate"],"Places":[7],
            "Called":{"0":[{"Sequence":0,"Rows":["opendoorgate"],"Places":[8]}]}}]}
            """;
        await using var backend = new TestBackend();
        await backend.Start();
        using (var client = new TestClient(backend.Server.ApiUrl, "device").Play())
        {
            // Makes a player who has been to the yard, for whom the record can then be put in
            // place.
            client.Run(new MapIslandUnlockInput(new(1)));
            client.Run(new VisitLocationInput(new(TestContent.Yard)));
            client.Settle();
        }
        // The server is stopped before its store is opened from here, so that it neither holds the
        // file nor writes over the new record.
        await backend.Server.DisposeAsync();
        // The SELECT takes the player's id from the record named 'player', so the test need not
        // know it. A 'scripts' record that is there already is replaced.
        using (var store = new Store(backend.Folder))
            store.Run("INSERT OR REPLACE INTO record SELECT player, 'scripts', $0 FROM record WHERE name = 'player'", Left);
        await backend.Start();
        using var again = new TestClient(backend.Server.ApiUrl, "device").Play();
        // The client played no script, so it was the backend that finished the old one.
        Assert.Contains("\"TileDefinitionId\":\"gate\",\"IsOpened\":true", again.AskForLocation(TestContent.Yard));
    }

    [Fact]
    public async Task OnlyTestersWalkThroughWallsAndDigFromAfar()
    {
        await using var backend = new TestBackend();
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        var yard = new LocationId(TestContent.Yard);
        client.Run(new MapIslandUnlockInput(new(1)));
        client.Run(new VisitLocationInput(yard));
        client.Arrive();
        // The client's model says yes to all four. Ghost walk is left switched on at the end, so
        // that its absence in the backend's answer means something.
        Assert.True(
            client.Run(new EnableGhostWalkInput(yard))
                && client.Run(new DisableGhostWalkInput(yard))
                && client.Run(new EnableGhostWalkInput(yard))
                && client.Run(new TileDestroyRemoteInput(yard, new("stone8x6"), PathData.Empty, new("player")))
        );
        client.Settle();
        string there = client.AskForLocation(TestContent.Yard);
        // The backend took neither the walk through walls nor the stone dug from afar, whatever
        // the client believes.
        Assert.DoesNotContain("\"IsGhostWalkEnabled\":true", there);
        Assert.DoesNotContain("\"IsDestroyed\":true", there);
    }

    [Fact]
    public async Task AnAccountBringsAPlayerToAnotherDevice()
    {
        await using var backend = new TestBackend();
        await backend.Start();
        var account = new LoginRequestData(LoginType.PlatformAuthCode, "somebody");
        using var old = new TestClient(backend.Server.ApiUrl, "old device").Play();
        // Nobody has this account yet, so it is tied to the player of the old device.
        Assert.Equal(RestoreResult.Ok, old.Do(() => old.Backend.RestoreAccountAsync(account, silent: true)).Data!.Result);
        old.Run(new ChangeLanguageInput("DE"));
        old.Settle();

        using var fresh = new TestClient(backend.Server.ApiUrl, "new device").Play();
        // The new device already has a player of its own, whose id must be gone after the account
        // is restored.
        string first = fresh.Backend.GetSessionData()!.PlayerId;
        var found = fresh.Do(() => fresh.Backend.RestoreAccountAsync(account, silent: true)).Data!;
        // This player has done nothing yet and is given up without a question. The one on the
        // third device, below, has risen a level and gets a conflict.
        Assert.Equal(RestoreResult.AutoRestored, found.Result);
        // Plays again with the same client: the token brings the old player in place of the one
        // just made.
        fresh.Play(LoginType.RememberMeToken, found.RememberMeToken);
        Assert.Equal(
            ("DE", old.Backend.GetSessionData()!.PlayerId),
            (fresh.Model.PlayerModelReadOnly.Language, fresh.Model.PlayerModelReadOnly.PlayerId)
        );
        Assert.NotEqual(first, fresh.Model.PlayerModelReadOnly.PlayerId);

        old.Run(new AcceptGdprInput(1)); // the game went on elsewhere
        old.Settle();
        // The old device's session ended when the player logged in elsewhere. Its command is
        // refused with code 10, and that is the one error it gets.
        Assert.Equal(10, Assert.Single(old.Errors).Code);

        using var busy = new TestClient(backend.Server.ApiUrl, "third device").Play();
        // Works at once because the test content asks no experience for level 2.
        busy.Run(new PlayerLevelUpInput());
        busy.Settle();
        var both = busy.Do(() => busy.Backend.RestoreAccountAsync(account, silent: false)).Data!;
        // Nothing is chosen yet. The answer shows both players: the current one at level 2 and the
        // one of the account at level 1.
        Assert.Equal(
            (RestoreResult.Conflict, 2, 1),
            (both.Result, both.CurrentPlayer!.GameData.Level, both.RestoredPlayer!.GameData.Level)
        );
        // The choice is sent with the token of the restored player, which tells the backend whose
        // account is meant.
        var kept = busy.Do(() => busy.Backend.RestoreActionAsync(RestoreAction.Replace, both.RestoredPlayer.RememberMeToken)).Data!;
        Assert.Equal([LoginTypeEnum.PlatformAccount], kept.LoginTypes);
        // The same request that met a conflict before is now fine, so the account belongs to the
        // player of this device.
        Assert.Equal(RestoreResult.Ok, busy.Do(() => busy.Backend.RestoreAccountAsync(account, silent: false)).Data!.Result);
    }

    /// <summary>Requests by hand: what a broken or dishonest client gets.</summary>
    [Fact]
    public async Task EveryRequestGetsItsAnswerOnce()
    {
        await using var backend = new TestBackend();
        await backend.Start();
        using var http = new HttpClient();
        // An empty body gives a default element, from which no property can be read, so such
        // answers are judged by their status alone. Without a request id the header is left out.
        async Task<(HttpStatusCode Status, JsonElement Answer)> Post(string path, string body, string? request = null)
        {
            using var message = new HttpRequestMessage(HttpMethod.Post, $"{backend.Server.ApiUrl}/{path}")
            {
                Content = new StringContent(body, Encoding.UTF8, "application/json"),
            };
            if (request != null)
                message.Headers.Add("THQL-Request-Id", request);
            message.Headers.ExpectContinue = body.Length > 1_000_000; // so the refusal comes before the body breaks off
            using var response = await http.SendAsync(message);
            string text = await response.Content.ReadAsStringAsync();
            return (response.StatusCode, text.Length == 0 ? default : JsonSerializer.Deserialize<JsonElement>(text));
        }
        // Gives 0 for success and the error's code otherwise. It needs an answer in JSON.
        async Task<long> Code(string path, string body) =>
            (await Post(path, body)).Answer is var a && a.GetProperty("Success").GetBoolean()
                ? 0
                : a.GetProperty("Error").GetProperty("Code").GetInt64();

        const string login = """{"LoginType":"device_id","Identity":"me"}""";
        var first = (await Post("login", login, "1")).Answer.GetProperty("Data");
        // The same request id gets the same answer, down to the token, and not a second login.
        Assert.Equal(first.ToString(), (await Post("login", login, "1")).Answer.GetProperty("Data").ToString());
        http.DefaultRequestHeaders.Add("THQL-Player-Id", first.GetProperty("PlayerId").GetString());
        // The player's id alone is not enough and gives code 2. With the access token added, the
        // same call succeeds.
        Assert.Equal(2, await Code("start_game", ""));
        http.DefaultRequestHeaders.Add("THQL-Game-Access-Token", first.GetProperty("AuthenticationToken").GetString());
        Assert.Equal(0, await Code("start_game", ""));

        Assert.Equal(2, await Code("login", """{"LoginType":"remember_me_token","Identity":"guessed"}"""));
        // The JSON breaks off in the middle of a word, which has a code of its own, 101.
        Assert.Equal(101, await Code("command_processing_collection", """{"Id":1,"Comm"""));
        // Two million characters are over the limit and also over the million from which Post
        // waits for leave to send the body.
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, (await Post("login", new string(' ', 2_000_000))).Status);
        Assert.Equal(HttpStatusCode.NotFound, (await Post("nowhere", "")).Status);
        using (
            var secret = await http.GetAsync(backend.Server.ApiUrl + "/files/..%2Fbackend.sqlite", TestContext.Current.CancellationToken)
        )
            Assert.Equal(HttpStatusCode.NotFound, secret.StatusCode);

        // unknown, broken, device-only and tester's commands are skipped; the others count, once
        const string commands = """
            { "Id": 1, "Commands": [
                { "Command": "No:Such" }, { "Command": "Quest:Accept", "Parameters": { "QuestDefinitionId": "x" } }, { "Command": "Client:Test", "Parameters": { "MaterialIdEnum": 2 } },
                { "Command": "Quest:ResetModel" }, { "Command": "Quest:Accept", "Parameters": { "QuestDefinitionId": 2 } }, { "Command": "Gdpr:Accept", "Parameters": { "Version": 1 } },
                { "Command": "UiSeenEvent:Record", "Parameters": { "UiSeenEventDefinitionId": "1" } } ] }
            """;
        // Sent under a request id of its own, so that the same text can be sent again below as the
        // same request.
        string answer = (await Post("command_processing_collection", commands, "2")).Answer.ToString();
        Assert.Equal(5, backend.Log.Lines.Count);
        await backend.Restart(); // the answer was lost, and so was the server
        // The answer has to come from what was stored, as the server that first gave it is gone.
        Assert.Equal(answer, (await Post("command_processing_collection", commands, "2")).Answer.ToString());
        // No new warnings: the commands were not gone through a second time.
        Assert.Equal(5, backend.Log.Lines.Count);
        // The player's id and token go along, as they were added to the client's default headers.
        string records = await http.GetStringAsync(backend.Server.ApiUrl + "/player/progress", TestContext.Current.CancellationToken);
        // The text stops after the day, since the time of day cannot be foretold. The date is
        // today's in UTC.
        Assert.Contains(
            $$"""{"UiSeenEvents":[{"UiSeenEventDefinitionId":"1","RecordedAt":"{{TimeProvider.System.GetUtcNow():yyyy-MM-dd}}""",
            records
        );
        // Neither of the two attempts to accept a quest has left one behind.
        Assert.Contains("\"Quests\":[]", records);
    }
}
