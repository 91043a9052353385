/*
 * Shows a place for sale with two buy buttons, one for materials and one for gems, and turns a
 * click into an unlock command. Init takes the slot and draws the prices; while the panel is
 * enabled, a change in the player's materials draws them again. Both buttons are filled by Show,
 * which picks the price row, and both clicks end in Buy, which pays, sends the command and tells
 * the popup. Price and level are read from the model at each use, not stored.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;

namespace Quarrymoor.Ui.Facilities;

/// <summary>A place that can be bought, for finds or for lampstones.</summary>
public sealed class FacilitiesItemBuyPanelBehaviour : FacilitiesItemFace
{
    private MultiMaterialBuyButtonBehaviour _buyMaterialsButton = null!,
        _buyGemsButton = null!;
    private Label _or = null!;

    public FacilityBuildingSlotId SlotId { get; private set; } = null!;

    private static int Level => Context.GameModelContext.PlayerModelReadOnly.Level;
    private FacilityBuildingSlotPriceDefinition? CurrentPrice =>
        Context.GameModelContext.Definitions.GetFacilityBuildingSlotPrice(SlotId, Level);

    internal override void Build(UiBuilder ui) => ui.Piece("card", Place.Fill(), card =>
        {
            card.Text("FACILITY_NEW_PLACE", FacilityPieces.Title, Place.Top(22, 234, 36), Align.Center);
            card.Part<Image>("Picture", Place.Top(76, 138, 132), null, picture =>
            {
                picture.Object.Get<Image>()!.Color = default;
                picture.Piece("slot", Place.Fill());
                picture.Icon("icons/plus", Place.Center(56, 56)).Alpha = .45f;
            });
            card.Part<Group>("Buttons", Place.Fill(), null, buttons =>
            {
                _buyMaterialsButton = buttons.BuyButton(Place.Top(232, 230, 66));
                _buyMaterialsButton.Named($"{OwnerPopup.Name}_site");
                _or = buttons.Text("OR", Styles.Small, Place.Top(298, 200, 28), Align.Center);
                _buyGemsButton = buttons.BuyButton(Place.Top(326, 230, 60), prices: 1);
            });
        });

    protected override void OnEnable() => RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);

    protected override void OnDisable() => UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent _) => ShowPrices();

    internal override void Init(FacilitiesItemData data)
    {
        SlotId = data.SlotId;
        ShowPrices();
    }

    private void ShowPrices()
    {
        // A material event can arrive as soon as the panel is enabled, before Init has set the
        // slot; without one there is no price to look up.
        if (SlotId == null)
            return;
        Show(_buyMaterialsButton, static p => p.MaterialPrice, static p => p.IsMaterialPrice, OnMaterialsBuyButtonClicked);
        Show(_buyGemsButton, static p => p.GemPrice, static p => p.IsGemPrice, OnGemBuyButtonClicked);
        // "Or" makes sense only between two visible buttons, so this must follow both calls of
        // Show, which switch them on or off.
        _or.Object.Active = _buyMaterialsButton.Object.Active && _buyGemsButton.Object.Active;
    }

    /// <summary>What it costs now; else the first price of that kind, switched off, with the level that it waits for.</summary>
    private void Show(
        MultiMaterialBuyButtonBehaviour button,
        Func<FacilityBuildingSlotPriceDefinition, RewardVO?> price,
        Func<FacilityBuildingSlotPriceDefinition, bool> hasPrice,
        Action click
    )
    {
        bool isForSale = CurrentPrice is { } now && hasPrice(now);
        // At level 3, with gem rows from levels 6 and 9 and no gem price now, the row from 6 is
        // taken: the button is disabled, its price list is empty and its text ends in 6. A row
        // whose level is already reached but which is not for sale shows its price, still
        // disabled.
        var row = isForSale
            ? CurrentPrice
            : Context
                .GameModelContext.Definitions.GetAllFacilityBuildingSlotPrices(SlotId)
                .OrderBy(static p => p.MinLevel)
                .FirstOrDefault(hasPrice);
        // No row of this kind, or an empty price, hides the button; past this check the row is not
        // null.
        button.Object.Active = row != null && price(row) is { IsEmpty: false };
        if (!button.Object.Active)
            return;
        bool waits = Level < row!.MinLevel;
        button.Init(
            isForSale ? BuyButtonType.Preferred : BuyButtonType.Disabled,
            waits ? [] : price(row)!.Value.All,
            click,
            waits ? $"{LocalizationProvider.Translate("GUI005")} {row.MinLevel}" : null
        );
        if (isForSale)
            button.MarkWhatIsMissing();
    }

    /// <summary>
    /// The price is looked up again at the click. If this kind is no longer for sale, null goes to
    /// Buy, which then does nothing.
    /// </summary>
    private void OnMaterialsBuyButtonClicked() =>
        Buy(CurrentPrice is { IsMaterialPrice: true } p ? p.MaterialPrice : null, new FacilitySlotUnlockByMaterialsInput(SlotId));

    private void OnGemBuyButtonClicked() =>
        Buy(CurrentPrice is { IsGemPrice: true } p ? p.GemPrice : null, new FacilitySlotUnlockByGemsInput(SlotId));

    private void Buy(RewardVO? price, ICommandInputData command)
    {
        bool isBought = Context.GameModelContext.FacilitySlotsModelReadOnly.FindFacilitySlot(SlotId) != null; // and still fades
        if (isBought || price == null)
            return;
        // The command is sent only from the callback of Pay. If it is refused, Do has already
        // rebuilt the list, and the sequence of the purchase must not start.
        Context.Pay(price, () =>
        {
            if (OwnerPopup.Do(command))
                OwnerPopup.OnSlotBought(SlotId);
        });
    }
}
