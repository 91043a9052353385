using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Gifts;

/// <summary>A price that the player cannot pay.</summary>
public sealed record MissingPrice(RewardVO Prices) : IShownBy<NotEnoughResourcesPopupBehaviour>;

/// <summary>Says what something costs, to whoever has less.</summary>
public sealed class NotEnoughResourcesPopupBehaviour : PopupOf<MissingPrice>
{
    private RewardsPanelBehaviour _prices = null!;

    protected override void Build(UiBuilder ui) => ui.Paper(600, 400, "POPUP_NOT_ENOUGH_RESOURCES", p =>
    {
        p.Text("NOT_ENOUGH", Styles.Story with { Size = 30 }, Place.Top(50, 500, 64), Align.Center);
        _prices = p.Rewards(Place.Top(128, 520, 128));
        p.Brass("GUI010", Place.Bottom(36, 240, 72), OnClosePopup);
    }, OnClosePopup);

    protected override void Init(MissingPrice price)
    {
        _prices.Init(price.Prices.All);
        var model = Context.GameModelContext;
        var missing = price.Prices.All.FirstOrDefault(i => i.Id != ItemType.Material
            || !model.MaterialsModelReadOnly.HasEnough(new MaterialVO(i.Value, i.Amount)));
        if (missing is { Id: ItemType.Material, Amount: > 0 })
            model.Process(new SpecialOfferGenerateForMissingMaterialInput([missing.Value]), GameModelContext.CommandProcessorType.Server);
    }
}
