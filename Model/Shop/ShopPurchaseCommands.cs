using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Shop;

public sealed record BasicShopOfferInput(int BasicShopOfferDefinitionId) : ICommandInputData;

/// <summary>A pack that is always for sale, paid with what the player carries. What costs money has no price here and is refused.</summary>
[Command("BasicShopOffer:Purchase")]
internal sealed class BasicShopOfferPurchaseCommand : CommandBase<GameModelContext, BasicShopOfferInput>
{
    protected override ICommandOutputData? Execute(BasicShopOfferInput data)
    {
        if (
            Context.Definitions.Find<PackShopDefinition>(data.BasicShopOfferDefinitionId) is not { Reward: { } reward } pack
            || pack.Prices is not { Items.Count: > 0 } price
            || !Context.TryPay(price, MaterialsSourceTypeEnum.OFFER)
        )
            return null;
        Context.ShopModel.PurchaseBasicOffer(pack.Id);
        Context.Analytics.TrackingSpendGems(price);
        Context.AddReward(reward, MaterialsSourceTypeEnum.OFFER);
        Context.Analytics.TrackingEarnGems(reward);
        return CommandOutput.Ok;
    }
}

public sealed record DailyOfferInput(int DailyOfferDefinitionId) : ICommandInputData;

/// <summary>
/// A pack of today's offer, as often as it may be bought. How long to wait in between only the screen asks, as clocks differ a little.
/// </summary>
[Command("DailyOffer:Purchase")]
internal sealed class DailyOfferPurchaseCommand : CommandBase<GameModelContext, DailyOfferInput>
{
    protected override ICommandOutputData? Execute(DailyOfferInput data)
    {
        if (
            Context.Definitions.Find<PackDailyDefinition>(data.DailyOfferDefinitionId) is not { } pack
            || Context.ShopModel.GetDailyOffer() is not { } today
            || today.ExpireAt < Context.ServerTime
            || today.Items.Find(i => i.OfferDefinitionId == pack.Id) is not { } item
            || item.PurchaseCount >= pack.PurchasableCount
            || pack.Reward is not { } reward
            || pack.Prices is not { Items.Count: > 0 } price
            || !Context.TryPay(price, MaterialsSourceTypeEnum.DAILY_OFFER)
        )
            return null;
        Context.Analytics.TrackingSpendGems(price);
        Context.ShopModel.PurchaseDailyOffer(pack.Id, Context.ServerTime);
        Context.AddReward(reward, MaterialsSourceTypeEnum.DAILY_OFFER);
        Context.Analytics.TrackingEarnGems(reward);
        return CommandOutput.Ok;
    }
}
