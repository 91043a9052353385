/*
 * Checks what the shop model sells, for how long an offer stands, and how verified payments turn
 * into rewards. The tests run on a TestGame with small offer tables of their own and look at the
 * materials, the raised events and the commands sent to the backend. Purchases with coins go
 * through BuyOffer directly, while payments are first reported by a command and then claimed by
 * transaction id, one at a time.
 */
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Values;
using Quarrymoor.Rules.Player;
using Xunit;

namespace Quarrymoor.Rules.Shop;

public sealed class BuyOfferTests
{
    /// <summary>
    /// The category decides what happens to a basic offer: the one in category 7 can be bought, the
    /// one in 1 is refused, and the one in 9 throws. Both daily offers may be bought twice.
    /// </summary>
    private static readonly (string, string)[] Tables =
    [
        ("offer_category", "- { id: 1 }\n- { id: 3 }\n- { id: 7 }\n- { id: 9 }"),
        (
            "offer_shop",
            """
            - { id: 1, offer_category_id: 7, price: 10 coins, reward: 1 gem }
            - { id: 2, offer_category_id: 1, price: 10 coins, reward: 1 gem }
            - { id: 3, offer_category_id: 9, price: 10 coins, reward: 1 gem }
            """
        ),
        (
            "offer_daily",
            """
            - { id: 1, offer_category_id: 3, price: 10 coins, reward: 1 gem, purchasable_count: 2 }
            - { id: 2, offer_category_id: 3, price: 10 coins, reward: 1 gem, purchasable_count: 2 }
            """
        ),
    ];

    [Fact]
    public void APackIsPaidOnceAndOnlyWhenItIsForSale()
    {
        using var game = new TestGame(
            new InitialData
            {
                ["material"] = new MaterialsSessionData
                {
                    Materials = [new() { MaterialDefinitionId = (int)MaterialIdEnum.COINS, Amount = 45 }],
                },
            },
            Tables
        );
        var (model, shop) = (game.Model, game.Model.ShopModel);
        // Only daily offer 1 is on today's list; offer 2 exists in the tables but must be refused.
        shop.SetDailyOffer(new() { ExpireAt = game.Time.Now.AddDays(1), Items = [new() { OfferDefinitionId = 1 }] });
        bool Basic(int id) => shop.BuyOffer(model.Definitions.Get<PackShopDefinition>(id));
        bool Daily(int id) => shop.BuyOffer(model.Definitions.Get<PackDailyDefinition>(id));

        // Run from left to right: pack 1 is sold, pack 2 is refused for its category and daily 2
        // because it is not listed. Daily 1 is sold twice, and the third time its
        // purchasable_count of 2 is used up.
        Assert.Equal([true, false, false, true, true, false], [Basic(1), Basic(2), Daily(2), Daily(1), Daily(1), Daily(1)]);
        Assert.Throws<ArgumentOutOfRangeException>(() => Basic(3));
        // Three sales at 10 coins leave 45 - 30 = 15 and bring 3 gems. Refused purchases and the
        // one that throws send nothing.
        Assert.Equal((15, 3, 3), (game.Amount(MaterialIdEnum.COINS), game.Amount(MaterialIdEnum.GEM), game.Sent.Count));
        var item = Assert.Single(shop.GetDailyOffer()!.Items);
        Assert.Equal((2, game.Time.Now), (item.PurchaseCount, item.PurchasedAt));
    }

    /// <param name="from">seconds from now until it begins; it ends after <paramref name="until"/></param>
    /// <param name="ended">how often that is said, however often somebody asks</param>
    [Theory, InlineData(0, 10, false, 0), InlineData(-1, 0, true, 0), InlineData(-10, -1, false, 1)]
    public void AnOfferStandsForItsTime(int from, int until, bool stands, int ended)
    {
        using var game = new TestGame(null, Tables);
        var (shop, now) = (game.Model.ShopModel, game.Time.Now);
        var (special, daily) = (game.Listen<ShopModel.OnSpecialOfferExpiredEvent>(), game.Listen<ShopModel.OnDailyOfferExpiredEvent>());
        shop.UpdateSpecialOffer(
            new()
            {
                SpecialOfferDefinitionId = 1,
                AvailableAt = now.AddSeconds(from),
                ExpireAt = now.AddSeconds(until),
            }
        );
        shop.SetDailyOffer(new() { ExpireAt = now.AddSeconds(until) });
        for (int i = 0; i < 2; i++)
        {
            // Both ends belong to the time: an offer that begins now stands, and one that ends
            // exactly now stands too. It is over only when its end lies before now.
            Assert.Equal((stands, until >= 0), (shop.IsSpecialOfferValid(1, now), shop.IsDailyOfferValid(now)));
            // The expiry events are queued, so they are delivered after each question; asking a
            // second time must not raise them again.
            game.EventAggregator.DispatchAsyncEvents();
        }
        // An expired daily offer also sends a single request for a new one.
        Assert.Equal((ended, ended, ended), (special.Count, daily.Count, game.Sent.Count(static s => s == "DailyOffer:Refresh")));
    }

    /// <summary>A payment is told of again and again until it is taken, and perhaps once more.</summary>
    [Fact]
    public void APaymentIsRewardedOnce()
    {
        using var game = new TestGame(null, Tables);
        var shop = game.Model.ShopModel;
        // Reports the same five payments each time, and the command must succeed although some
        // can't be rewarded. Payment 1 is no readable reference, 2 differs from 5 only by the 99,
        // and 3 names the table offer_hat, which is not among these.
        void Tell() =>
            Assert.True(
                game.Model.Process(
                    new UpdateVerifiedPaymentsInput(
                        new()
                        {
                            Verified =
                            [
                                new(null, 1, "nonsense"),
                                new(null, 2, "v1|offer_shop|1|99|1"),
                                new(null, 3, "v1|offer_hat|1|1|1"),
                                new(null, 5, "v1|offer_shop|1|1|1"),
                                new(null, 4, "v1|offer_daily|1|2|1"),
                            ],
                        }
                    ),
                    GameModelContext.CommandProcessorType.Client
                )
            );
        Tell();
        Tell();
        // Payments come in the order in which they were reported, not by number, so 5 is before 4.
        Assert.Equal(
            [5, 4],
            new[] { 5, 4 }.Select(_ =>
            {
                int next = shop.GetNextVerifiedPayment()!.TransactionId;
                // The first claim pays, the second for the same transaction is refused. The report
                // that follows still lists the payment and must not bring it back.
                Assert.Equal([true, false], [game.Run(new ClaimPaymentInput(next)), game.Run(new ClaimPaymentInput(next))]);
                Tell();
                return next;
            })
        );
        Assert.Null(shop.GetNextVerifiedPayment());
        // One gem for each of the two payments, and only the two successful claims were sent.
        Assert.Equal((2, 2), (game.Amount(MaterialIdEnum.GEM), game.Sent.Count));
        // each that nobody can reward is told once
        Assert.Equal([1, 1], new[] { "Payment 2 is", "Payment 3 is" }.Select(p => game.Complaints.Count(c => c.Contains(p))));
    }
}
