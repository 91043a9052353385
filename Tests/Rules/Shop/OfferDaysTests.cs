/*
 * Plays the shop against a real test backend whose clock the tests set themselves. One test visits
 * the wagon over thirty days and notes on which dates the daily offer could be taken and when a
 * special one came; another asks for the next day's offer shortly before midnight; the last brings
 * up special offers one by one through what a player lacks. Client and backend share the one
 * clock, so a test moves time first and then lets the client settle before it looks at the model.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Values;
using Quarrymoor.Rules.Backend;
using Quarrymoor.Rules.Camp;
using Quarrymoor.Rules.Player;
using Xunit;

namespace Quarrymoor.Rules.Shop;

/// <summary>A month at the wagon, in stepped time.</summary>
public sealed class OfferDaysTests
{
    /// <summary>
    /// Three hours before midnight in UTC, so a visit has time before the day ends.
    /// </summary>
    private static readonly DateTime Evening = new(2030, 5, 1, 21, 0, 0, DateTimeKind.Utc);

    private readonly SetTime _time = new() { Now = Evening };

    /// <param name="staysUp">and is still there when the next day begins</param>
    /// <param name="offers">on which days something special came: it stands for a week, and comes back after one</param>
    [Theory, InlineData(1, true, 31, "0 14 28"), InlineData(3, false, 10, "0 15")]
    public async Task EachDayHasItsOwnThings(int everyDays, bool staysUp, int days, string offers)
    {
        await using var backend = await ThirtyDaysTests.StartForSomebodyWhoHasSeenEverything(_time);
        // Taken holds the dates on which the daily item was bought; came maps the end of a special
        // offer to the visit that first saw it.
        var (taken, came) = (new HashSet<DateTime>(), new Dictionary<DateTime, int>());
        // Daily visits touch 30 evenings, and staying up adds the last morning, which makes 31
        // dates. With a visit on each third day there are 10, and the special offer due on day 14
        // is first seen on day 15.
        for (int day = 0; day < 30; day += everyDays)
        {
            _time.Now = Evening.AddDays(day);
            using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
            Shop(client, day);
            if (staysUp)
            {
                // Five seconds into the next day. The heartbeat makes the running client hear from
                // the backend before the shop is checked again.
                _time.Now = Evening.Date.AddDays(day + 1).AddSeconds(5);
                client.Backend.ForceHeartbeat();
                client.Settle();
                Shop(client, day);
            }
            CampBothSidesTests.Compare(backend, client, $"day {day}", except: staysUp ? "daily_puzzle_challenge" : null);
        }
        Assert.DoesNotContain(backend.Log.Lines, static l => l.Contains("refused") || l.Contains("failed"));
        Assert.Equal((days, offers), (taken.Count, string.Join(' ', came.Values)));

        void Shop(TestClient client, int day)
        {
            var (shop, now) = (client.Model.ShopModelReadOnly, client.Model.ServerTime);
            Assert.True(shop.IsDailyOfferValid(now));
            Assert.Equal(_time.Now.Date.AddDays(1), shop.GetDailyOffer()!.ExpireAt);
            Assert.True(shop.GetDailyOffer()!.Items.Count > 5);
            // The first visit on a date buys the item, and after that it is refused. Whoever
            // stayed up bought it in the morning already, so the new client of that evening must
            // find it taken.
            if (taken.Add(_time.Now.Date))
                Assert.True(client.Run(new DailyOfferInput(1)));
            Assert.False(client.Run(new DailyOfferInput(1)));
            var special = shop.GetSpecialOffer(5)!;
            // Only the first sight of an offer counts; later visits find the same end and change
            // nothing.
            came.TryAdd(special.ExpireAt, day);
            // An offer that is over can still be read from the model, so its validity is compared
            // with its end.
            Assert.Equal(special.ExpireAt >= now, shop.IsSpecialOfferValid(5, now));
            client.Settle();
        }
    }

    /// <summary>The game may notice the end of a day before the backend, and asks; there is always an answer.</summary>
    [Theory, InlineData(5, 2), InlineData(3600, 1)]
    public async Task WhoAsksForTheNextDayGetsAnAnswer(int secondsBeforeMidnight, int day)
    {
        // Five seconds before midnight the answer is already the next day's offer, which ends a
        // day later; an hour before, it is still today's.
        _time.Now = Evening.Date.AddDays(1).AddSeconds(-secondsBeforeMidnight);
        await using var backend = new TestBackend { Clock = _time };
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        var received = 0;
        // Registered after the login, so an offer that came with it is not counted.
        client.EventAggregator.Register<ShopModel.OnDailyOfferReceivedEvent>(_ => received++);
        Assert.True(client.Run(new DailyOfferRefreshInput()));
        client.Settle();
        client.TickUpdate();
        Assert.Equal((1, Evening.Date.AddDays(day)), (received, client.Model.ShopModelReadOnly.GetDailyOffer()!.ExpireAt));
    }

    /// <summary>What somebody lacks, and what Pell thinks of it.</summary>
    [Fact]
    public async Task ASpecialOfferComesWhenItHelps()
    {
        await using var backend = new TestBackend { Clock = _time };
        // Opens special offers 1 and 2 to each level and copies offer 1 as 11, with 'location' as
        // its trigger. This has to happen before the backend starts.
        backend.ChangeContent(
            """
            UPDATE offer_special SET min_level = 0 WHERE id < 3;
            INSERT INTO offer_special (id, name, name_loca_key, duration, offer_special_pack, trigger_type, segment)
            SELECT id + 10, name, name_loca_key, duration, offer_special_pack, 'location', '' FROM offer_special WHERE id = 1
            """
        );
        await backend.Start();
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        // Runs one request, waits for the backend and gives the ids of the special offers that
        // stand, in their order, as in "2 1".
        string After(ICommandInputData asked)
        {
            Assert.True(client.Run(asked));
            client.Settle();
            return string.Join(
                ' ',
                client.Model.ShopModelReadOnly.GetSpecialOffers().Offers.Select(static o => o.SpecialOfferDefinitionId)
            );
        }
        // Missing coins bring nothing, missing material 101 brings offer 2, and missing energy
        // brings 1. Asking again adds nothing, nor does the notification for 1, which stands
        // already; the location brings 11.
        Assert.Equal("", After(new SpecialOfferGenerateForMissingMaterialInput([(int)MaterialIdEnum.COINS])));
        Assert.Equal("2", After(new SpecialOfferGenerateForMissingMaterialInput([101])));
        Assert.Equal("2 1", After(new SpecialOfferGenerateForOutOfEnergyInput()));
        Assert.Equal("2 1", After(new SpecialOfferGenerateForOutOfEnergyInput()));
        Assert.Equal("2 1", After(new SpecialOfferGenerateForClientNotificationInput(1)));
        Assert.Equal("2 1 11", After(new SpecialOfferGenerateFromLocationInput()));
        // Only an offer that the player has can be presented: 2 is there, 3 is not.
        Assert.True(client.Run(new SpecialOfferPresentInput(2)));
        Assert.False(client.Run(new SpecialOfferPresentInput(3)));
        client.Settle();
        CampBothSidesTests.Compare(backend, client, "at the end");
    }
}
