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
    private static readonly (string, string)[] Tables =
    [
        ("offer_category", "- { id: 1 }\n- { id: 3 }\n- { id: 7 }\n- { id: 9 }"),
        ("offer_shop", """
            - { id: 1, offer_category_id: 7, price: 10 coins, reward: 1 gem }
            - { id: 2, offer_category_id: 1, price: 10 coins, reward: 1 gem }
            - { id: 3, offer_category_id: 9, price: 10 coins, reward: 1 gem }
            """),
        ("offer_daily", """
            - { id: 1, offer_category_id: 3, price: 10 coins, reward: 1 gem, purchasable_count: 2 }
            - { id: 2, offer_category_id: 3, price: 10 coins, reward: 1 gem, purchasable_count: 2 }
            """),
    ];

    [Fact]
    public void APackIsPaidOnceAndOnlyWhenItIsForSale()
    {
        using var game = new TestGame(new InitialData
        {
            ["material"] = new MaterialsSessionData
                { Materials = [new() { MaterialDefinitionId = (int)MaterialIdEnum.COINS, Amount = 45 }] },
        }, Tables);
        var (model, shop) = (game.Model, game.Model.ShopModel);
        shop.SetDailyOffer(new() { ExpireAt = game.Time.Now.AddDays(1), Items = [new() { OfferDefinitionId = 1 }] });
        bool Basic(int id) => shop.BuyOffer(model.Definitions.Get<PackShopDefinition>(id));
        bool Daily(int id) => shop.BuyOffer(model.Definitions.Get<PackDailyDefinition>(id));

        Assert.Equal([true, false, false, true, true, false], [Basic(1), Basic(2), Daily(2), Daily(1), Daily(1), Daily(1)]);
        Assert.Throws<ArgumentOutOfRangeException>(() => Basic(3));
        Assert.Equal((15, 3, 3), (game.Amount(MaterialIdEnum.COINS), game.Amount(MaterialIdEnum.GEM), game.Sent.Count));
        var item = Assert.Single(shop.GetDailyOffer()!.Items);
        Assert.Equal((2, game.Time.Now), (item.PurchaseCount, item.PurchasedAt));
    }
}
