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
        var pack = Context.Definitions.Get<PackShopDefinition>(data.BasicShopOfferDefinitionId);
        if (pack.Reward is not { } reward || pack.Prices is not { Items.Count: > 0 } price
            || !Context.TryPay(price, MaterialsSourceTypeEnum.OFFER)) return null;
        Context.ShopModel.PurchaseBasicOffer(pack.Id);
        Context.Analytics.TrackingSpendGems(price);
        Context.AddReward(reward, MaterialsSourceTypeEnum.OFFER);
        Context.Analytics.TrackingEarnGems(reward);
        return CommandOutput.Ok;
    }
}
