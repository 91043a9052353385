using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Ui.Popups;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Gifts;

/// <summary>The lunch box is empty in the middle of a job: the way to more.</summary>
public sealed class OutOfEnergyPopupBehaviour : PlainPopup
{
    protected override void Build(UiBuilder ui) => ui.Paper(600, 400, "POPUP_OUT_OF_ENERGY", p =>
    {
        p.Icon("icons/lunch", Place.Top(52, 96, 96)).Alpha = .45f;
        p.Text("OUT_OF_ENERGY", Styles.Story with { Size = 32 }, Place.Top(168, 500, 84), Align.Center);
        p.Brass("OUT_OF_ENERGY_SHOP", Place.Bottom(36, 320, 84), OnShopButtonClicked, "icons/wagon", main: true);
    }, OnClosePopup);

    private void OnShopButtonClicked()
    {
        OnClosePopup();
        Context.PopupManager.Open<ShopPopupBehaviour>();
    }
}
