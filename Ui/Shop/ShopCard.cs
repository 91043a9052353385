using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Ui.Shop;

/// <summary>One thing on the wagon.</summary>
/// <param name="Amount">how much of it, or how much more it brings</param>
/// <param name="Contents">what flies to its counter; a building goes into the store</param>
/// <param name="FromLevel">0: for everybody</param>
/// <param name="Left">how many more may be bought; null: any number</param>
/// <param name="Name">how lessons call its button</param>
public sealed record ShopCard(string NameLocaKey, string Amount, string Picture, RewardVO Price, ICommandInputData Buy,
    IReadOnlyList<ItemVO> Contents,
    int FromLevel = 0, int? Left = null, string? Name = null, Action? OnBought = null)
{
    public static ShopCard Of(PackShopDefinition pack) => new(pack.NameLocaKey, pack.Reward!.Value.All is [var one] ? $"{one.Amount}" : "",
        ShopCardBehaviour.Context.GameModelContext.Definitions.Get<OfferVisualDefinition>(pack.OfferVisualId[0]).Sprite, pack.Prices!.Value,
        new BasicShopOfferInput(pack.Id), pack.Reward.Value.All);

    public static ShopCard Of(FacilityDefinition facility, Action<FacilityId> onBought)
    {
        var model = ShopCardBehaviour.Context.GameModelContext;
        int owned = model.FacilitiesModelReadOnly.GetAllFacilities().Where(f => f.DefinitionId == facility.Id).Sum(static f => f.Amount)
            + model.FacilitySlotsModelReadOnly.GetAllSlots().Count(s => s.FacilityDefinition == facility.Id);
        return new(facility.NameLocaKey, $"+{facility.Amount}", facility.FacilitySprite, facility.PurchasePrice!.Value,
            new FacilityPurchaseInput(facility.Id), [],
            facility.FromLevel, facility.MaxAmount - owned, facility.FacilitySprite.Replace("art/", "shop_"), () => onBought(facility.Id));
    }
}
