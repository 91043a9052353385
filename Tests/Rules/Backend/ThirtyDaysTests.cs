/*
 * Lets one player return to a backend whose clock the tests set by hand, and checks that daily
 * things, letters, gifts and recipes come when due and only once. Most of the tests begin with
 * StartForSomebodyWhoHasSeenEverything, which writes finished quests into the backend's database
 * between two starts. Clients then log in with the same device name and so get the same player.
 * Beat forces a heartbeat and settles the client, and it has to follow a change of _time before
 * the model is read for what the new time brings. CampBothSidesTests.Compare holds the client's
 * records against the backend's.
 */
using Microsoft.Data.Sqlite;
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Gifts;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Messages;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Rules.Camp;
using Quarrymoor.Rules.Player;
using Xunit;

namespace Quarrymoor.Rules.Backend;

/// <summary>A month of coming back, in stepped time: nothing is lost, nothing comes twice, and both sides have the same records.</summary>
public sealed class ThirtyDaysTests
{
    /// <summary>
    /// Three hours before midnight, so a few added hours already lead into the next date.
    /// </summary>
    private static readonly DateTime Evening = new(2030, 5, 1, 21, 0, 0, DateTimeKind.Utc);
    /// <summary>
    /// One entry for each quest line, numbered from 1: the first reads
    /// {"QuestLineDefinitionId":1,"CompletedQuests":[1,2,3]}. The doubled braces are the
    /// interpolation, the single ones belong to the JSON.
    /// </summary>
    private static readonly string AllQuests = string.Join(
        ",",
        new[] { "1,2,3", "4,5", "6,7,8", "9,10" }.Select((q, i) => $$"""{"QuestLineDefinitionId":{{i + 1}},"CompletedQuests":[{{q}}]}""")
    );

    /// <summary>
    /// The backend holds this same object as its clock, so setting Now moves its time at once.
    /// xUnit makes a new instance of the class for each case, so no case inherits another's time.
    /// </summary>
    private readonly SetTime _time = new() { Now = Evening };

    /// <param name="gifts">for whoever was away for three days</param>
    [Theory, InlineData(1, true, 30, 0), InlineData(3, false, 9, 9)]
    public async Task EachDayThatSomebodyIsThereGivesOneCardAndThreeTasks(int everyDays, bool staysUp, int cards, int gifts)
    {
        await using var backend = await StartForSomebodyWhoHasSeenEverything();
        var (takenCards, takenGifts, tasks, letters) = (new List<int>(), 0, 0, new HashSet<string>());
        // With a step of 1, thirty evenings and the midnights after them touch 31 dates and give
        // 30 cards. With a step of 3 there are ten visits, on days 0 to 27, which give nine cards
        // and nine gifts.
        for (int day = 0; day < 30; day += everyDays)
        {
            _time.Now = Evening.AddDays(day);
            using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
            Live();
            if (staysUp)
            {
                // Five seconds past midnight with the same client, so the new day has to arrive
                // without a login.
                _time.Now = Evening.Date.AddDays(day + 1).AddSeconds(5);
                Live();
            }
            // yesterday's puzzle goes at the next start
            CampBothSidesTests.Compare(backend, client, $"day {day}", except: staysUp ? "daily_puzzle_challenge" : null);

            // One visit: do what the tasks ask for, collect all there is, and try most things
            // twice to see the second attempt fail. It runs twice for a client that stays up.
            void Live()
            {
                var model = client.Model;
                Beat(client);
                // enough for every task that asks for words
                client.Run(new VisitLocationInput(new(TestContent.Yard)));
                client.Arrive();
                for (int i = 0; i < 2; i++)
                    Assert.True(client.Run(new ActorFinishTalkToInput(new(TestContent.Yard), PathData.Empty, new("player"), new("maud"))));
                client.Run(new SpiritBoxPurchaseSpiritInput(new(1)));
                // The backend has to know of the talks and the purchase before the cards, tasks
                // and gifts below are read.
                Beat(client);
                Beat(client);
                if (model.DailyRewardsModelReadOnly.HasWaitingReward())
                {
                    takenCards.Add(model.DailyRewardsModelReadOnly.GetCurrentDefinitionId()!.Id);
                    Assert.True(client.Run(new DailyRewardCollectInputData()));
                    // A second card is answered with an exception, whereas tasks, gifts and
                    // letters just return false.
                    Assert.Throws<InvalidOperationException>(() => client.Run(new DailyRewardCollectInputData()));
                }
                // On the first date there are no tasks yet; on each later one there are three,
                // also right after midnight.
                Assert.Equal(_time.Now.Date > Evening.Date ? 3 : 0, model.DailyTaskModelReadOnly.GetCurrentTasks().Count);
                foreach (var task in model.DailyTaskModelReadOnly.GetAllPossibleTasksToCollect(model.Definitions))
                {
                    Assert.True(client.Run(new DailyTaskCollectInputData(task.DefinitionId)));
                    Assert.False(client.Run(new DailyTaskCollectInputData(task.DefinitionId)));
                    tasks++;
                }
                // Collecting one level can make the next one ready, so the loop asks until nothing
                // is left. The assertion also keeps a refused input from looping without end.
                while (model.AchievementsModelReadOnly.GetFirstCollectableAchievement() is { } honour)
                    Assert.True(client.Run(new AchievementLevelUpInputData(honour)));
                // ToArray copies the list first, so that claiming a gift cannot disturb the walk
                // through it. The letters below are copied for the same reason.
                foreach (var gift in model.GiftModelReadOnly.GetGifts().ToArray())
                {
                    Assert.True(client.Run(new GiftClaimInput(gift.Id)));
                    Assert.False(client.Run(new GiftClaimInput(gift.Id)));
                    takenGifts++;
                }
                foreach (var letter in model.MessageBoardModelReadOnly.GetMessages().Where(static m => !m.IsRead).ToArray())
                {
                    // Add returns false for an id already in the set, so a letter that turns up
                    // unread a second time within the month fails here.
                    Assert.True(letters.Add(letter.Id.Id));
                    Assert.True(client.Run(new MarkMessageAsReadInput(letter.Id)));
                    Assert.True(client.Run(new ClaimMessageRewardInput(letter.Id)));
                    Assert.False(client.Run(new ClaimMessageRewardInput(letter.Id)));
                }
                Beat(client);
                Assert.False(model.DailyRewardsModelReadOnly.HasWaitingReward());
                Assert.True(model.DailyPuzzleChallengesModelReadOnly.HasValidDailyPuzzleChallenge(_time.Now));
            }
        }
        Assert.DoesNotContain(backend.Log.Lines, static l => l.Contains("refused") || l.Contains("failed"));
        Assert.Equal((cards, gifts), (takenCards.Count, takenGifts));
        // The cards run from 1 to 28 and then start over, so the 29th and 30th are 1 and 2 again.
        // With two days missed between visits they still run 1 to 9: absence skips no card.
        Assert.Equal(Enumerable.Range(0, cards).Select(static i => i % 28 + 1), takenCards);
        Assert.True(tasks >= 2, $"{tasks} tasks were done");
        Assert.InRange(letters.Count, 4, 7); // not the last one: nobody has opened the gate behind the pump
    }

    /// <summary>Midnight alone is no second evening, and neither is another start.</summary>
    [Fact]
    public async Task WhoeverComesBackIsGreeted()
    {
        await using var backend = await StartForSomebodyWhoHasSeenEverything();
        // Hours after 21:00, so the visits fall at 21:00, 23:00, 02:00 and 10:00. The third is
        // already on the next date and yet brings no letter; the fourth comes eight hours after it
        // and does.
        foreach (var (hours, isGreeted) in new[] { (0, false), (2, false), (5, false), (13, true) })
        {
            _time.Now = Evening.AddHours(hours);
            await backend.Restart();
            using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
            Beat(client);
            Assert.Equal(
                (hours, isGreeted),
                (hours, client.Model.MessageBoardModelReadOnly.GetMessages().Any(static m => m.Id.Id == "LETTER_EVENING"))
            );
        }
    }

    /// <summary>Imke's letter brings what the first kettle wants, and a shard comes of it.</summary>
    [Fact]
    public async Task TheFirstKettleGivesAShardForALetter()
    {
        // The shared helper is not used here, because it hands out materials 104 and 106 itself,
        // and the kettle is to be seen as a new player finds it.
        await using var backend = new TestBackend { Clock = _time };
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        var kettle = client.Model.LaboratorySlotModelReadOnly.GetSlots()[0];
        Assert.Equal([(104, 1), (106, 1)], kettle.Resources.All.Select(static i => (i.Value, i.Amount)));
        Assert.Contains(kettle.Rewards.All, static i => i.IsShard);
    }

    /// <summary>Each kind of spirit counts once, however many there are of it.</summary>
    [Theory, InlineData(9, ""), InlineData(10, "TEN"), InlineData(39, "TEN"), InlineData(40, "TEN FORTY")]
    public async Task OsricWritesWhenTenAndFortyLightsAreBack(int spirits, string letters)
    {
        // Two of each kind: with 9 kinds the player has 18 spirits and still gets no letter, and
        // with 39 kinds 78 and still only the first.
        string all = string.Join(',', Enumerable.Range(1, spirits).Select(static s => $$"""{"DefinitionId":{{s}},"Amount":2}"""));
        await using var backend = await StartForSomebodyWhoHasSeenEverything(_time, records: ("spirit", $$"""{"Spirits":[{{all}}]}"""));
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        Beat(client);
        // Cuts the prefix off, so LETTER_TEN becomes TEN. An id shorter than the prefix would
        // throw here.
        var written = client.Model.MessageBoardModelReadOnly.GetMessages().Select(static m => m.Id.Id["LETTER_".Length..]);
        Assert.Equal(letters, string.Join(' ', written.Where(static l => l is "TEN" or "FORTY")));
    }

    /// <summary>Sixty portions lie in the box: three quarters of 80, and one too few for 82.</summary>
    [Theory, InlineData(80, true), InlineData(82, false)]
    public async Task NoKettleAsksForLunchWhileItIsShort(int capacity, bool asksForLunch)
    {
        // The sixty portions are in the starting rewards that the helper writes. Only the capacity
        // differs between the cases, and the helper's fixed draw keeps chance out of the next
        // recipe.
        await using var backend = await StartForSomebodyWhoHasSeenEverything(
            _time,
            $"UPDATE game_settings SET value = '{capacity}' WHERE name = 'default_energy_capacity';"
        );
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        Assert.True(client.Run(new LaboratoryCollectRecipeInput(new(1))));
        client.Settle();
        var next = client.Model.LaboratorySlotModelReadOnly.GetSlot(new(1))!.Resources;
        Assert.Equal(asksForLunch, next.HasMaterial((int)MaterialIdEnum.ENERGY));
    }

    /// <summary>
    /// The clock was ahead for a day or for a year: whatever rests does so no longer than ever, and no day fails to come.
    /// </summary>
    /// <param name="staysUp">and is still there when the next day begins</param>
    [Theory, InlineData(1, false), InlineData(365, false), InlineData(365, true)]
    public async Task NothingWaitsUntilAClockThatWasSetBackHasCaughtUp(int daysAhead, bool staysUp)
    {
        await using var backend = await StartForSomebodyWhoHasSeenEverything();
        // One login at the right time first, so that the player has records from before the clock
        // went wrong.
        using (new TestClient(backend.Server.ApiUrl, "device").Play()) { }
        _time.Now = Evening.AddDays(daysAhead);
        using (var ahead = new TestClient(backend.Server.ApiUrl, "device").Play())
        {
            // Collecting now leaves times in the records that will lie a day or a year in the
            // future once the clock is set back.
            Assert.True(ahead.Run(new LaboratoryCollectRecipeInput(new(1))));
            Assert.True(ahead.Run(new DailyRewardCollectInputData()));
            ahead.Settle();
        }
        // 22:00 on the first evening, and 09:00 on the morning after.
        var (now, morning) = (Evening.AddHours(1), Evening.AddHours(12));
        _time.Now = now;
        await backend.Restart();
        var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        // The recipe was collected far ahead, but its rest has to be counted from the corrected
        // time and may last two hours at most.
        Assert.InRange(client.Model.LaboratorySlotModelReadOnly.GetSlot(new(1))!.RecipeAvailableFrom, now, now.AddHours(2));
        Assert.NotEmpty(client.Model.MessageBoardModelReadOnly.GetMessages());
        // tomorrow's card has been had already; the next one comes when it is due
        _time.Now = morning;
        // Either a new login brings the next day, or the client that is already there has to
        // notice it by its heartbeats.
        if (!staysUp)
        {
            client.Dispose();
            client = new TestClient(backend.Server.ApiUrl, "device").Play();
        }
        using (client)
        {
            Beat(client);
            Beat(client);
            Assert.False(client.Model.DailyRewardsModelReadOnly.HasWaitingReward());
            Assert.True(client.Model.ShopModelReadOnly.IsDailyOfferValid(morning));
            Assert.True(client.Model.DailyPuzzleChallengesModelReadOnly.HasValidDailyPuzzleChallenge(morning));
            CampBothSidesTests.Compare(backend, client, "the day that was had", except: staysUp ? "daily_puzzle_challenge" : null);
        }
        // The second morning, for which no card has been had yet even if the clock was a year
        // ahead.
        _time.Now = morning = morning.AddDays(1);
        using var next = new TestClient(backend.Server.ApiUrl, "device").Play();
        Assert.True(next.Model.DailyRewardsModelReadOnly.HasWaitingReward());
        // All three must end at the coming midnight. An end still reckoned from the wrong clock
        // would lie as much as a year away.
        foreach (
            var end in new[]
            {
                next.Model.DailyTaskModelReadOnly.GetCurrentExpireAt(),
                next.Model.ShopModelReadOnly.GetDailyOffer()!.ExpireAt,
                next.Model.DailyPuzzleChallengesModelReadOnly.GetCurrentExpireAt(),
            }
        )
            Assert.Equal(morning.Date.AddDays(1), end);
    }

    /// <summary>Somebody has improved the game, and took things out of it that players have.</summary>
    [
        Theory,
        InlineData("offer_special"),
        InlineData("offer_special_pack"),
        InlineData("offer_daily"),
        InlineData("daily_reward"),
        InlineData("laboratory_slot"),
        InlineData("achievement")
    ]
    public async Task WhatIsNoLongerWrittenAboutIsMissedByNobody(string table)
    {
        await using var backend = await StartForSomebodyWhoHasSeenEverything();
        // Two visits on two dates fill the records with offers, tasks and cards, some of which
        // point at rows that are deleted below.
        using (var first = new TestClient(backend.Server.ApiUrl, "device").Play())
            Beat(first);
        _time.Now = Evening.AddDays(1);
        using (var before = new TestClient(backend.Server.ApiUrl, "device").Play())
            Beat(before);
        // The server is stopped before its content is changed, and the next Start reads what is
        // left. Every row with an odd id goes, so references to even ones must still work.
        await backend.Server.DisposeAsync();
        backend.ChangeContent($"DELETE FROM {table} WHERE id % 2 = 1");
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        // The client needs the thinned content too, or it would go on finding the deleted
        // definitions.
        client.Model.LoadDefinitionDatabase("2", Path.Combine(backend.ContentFolder, "data.sqlite"));
        var (model, shop, now) = (client.Model, client.Model.ShopModelReadOnly, client.Model.ServerTime);
        // The results of this call and the next do not matter: they only have to get through
        // records whose definitions are gone without throwing.
        shop.GetFirstSpecialOfferForBuy(model.Definitions, now);
        shop.GetAllSpecialOffersForShop(model.Definitions, now);
        // What remains in the daily offer must be both still defined and open for purchase.
        Assert.All(shop.GetDailyOffer()!.Items, i =>
            Assert.True(shop.IsAvailablePurchaseCount(model.Definitions.Get<PackDailyDefinition>(i.OfferDefinitionId), now))
        );
        model.LaboratorySlotModelReadOnly.CanBeAnyCollected();
        // There is nothing to compare here; the check fails if Get throws for an achievement the
        // player still has on record.
        Assert.All(model.AchievementsModelReadOnly.GetSessionData().Achievements, a =>
            model.Definitions.Get<AchievementDefinition>(a.AchievementDefinitionId.Id)
        );
        Assert.True(client.Run(new DailyRewardCollectInputData()));
        Assert.True(client.Run(new SpiritBoxPurchaseSpiritInput(new(1))));
        Beat(client);
        Assert.Empty(client.Errors);
    }

    private Task<TestBackend> StartForSomebodyWhoHasSeenEverything() => StartForSomebodyWhoHasSeenEverything(_time);

    /// <param name="sql">what else is different in the content</param>
    /// <param name="records">what else they have</param>
    internal static async Task<TestBackend> StartForSomebodyWhoHasSeenEverything(
        TimeProvider clock,
        string sql = "",
        params (string Name, string Json)[] records
    )
    {
        // Each draw gives 0, so whatever the backend draws by lot is the same in every run. The
        // caller owns the backend and has to dispose of it.
        var backend = new TestBackend { Clock = clock, Draw = static _ => 0 };
        // The sql is put straight in front of the UPDATE, so it has to end with a semicolon unless
        // it is empty.
        backend.ChangeContent(
            sql
                + """
                UPDATE game_start SET rewards = '{"Items":[{"Id":1,"Value":3,"Amount":60},{"Id":1,"Value":8,"Amount":400},{"Id":1,"Value":104,"Amount":1},{"Id":1,"Value":106,"Amount":1}]}'
                """
        );
        await backend.Start();
        string player;
        // The first login creates the player, whose id is needed as the key of the records written
        // below.
        using (var client = new TestClient(backend.Server.ApiUrl, "device").Play())
            player = client.Model.PlayerModelReadOnly.PlayerId;
        await backend.Server.DisposeAsync();
        // The server is down while its file is written to. Without pooling, disposing of the
        // connection really closes the file before the backend opens it again.
        using (var database = new SqliteConnection($"Data Source={Path.Combine(backend.Folder, "backend.sqlite")};Pooling=False"))
        {
            database.Open();
            // The quests are written first, so a record named "quest" passed by the caller would
            // replace them.
            foreach (var (name, json) in records.Prepend(("quest", $$"""{"QuestLines":[{{AllQuests}}]}""")))
            {
                using var command = database.CreateCommand();
                command.CommandText = "INSERT OR REPLACE INTO record VALUES ($player, $name, $json)";
                command.Parameters.AddWithValue("$player", player);
                command.Parameters.AddWithValue("$name", name);
                command.Parameters.AddWithValue("$json", json);
                command.ExecuteNonQuery();
            }
        }
        await backend.Start();
        return backend;
    }

    private static void Beat(TestClient client)
    {
        // The order matters: Settle comes second so that the model already holds what the
        // heartbeat brought when Beat returns.
        client.Backend.ForceHeartbeat();
        client.Settle();
    }
}
