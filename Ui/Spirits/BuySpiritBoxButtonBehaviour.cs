/*
 * A buy button for one kind of lantern, which pays, sends the purchase and then tells its owner.
 * Build makes the component around a MultiMaterialBuyButtonBehaviour, and Init must follow with
 * the box, since UpdateData asks the model about it. While enabled it listens for summonings, to
 * rest or wake with the model.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Spirits;

/// <summary>Pays for a lantern by itself. It rests while that lantern is being opened.</summary>
public sealed class BuySpiritBoxButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    private MultiMaterialBuyButtonBehaviour _button = null!;
    private SpiritBoxDefinition _box = null!;
    private Action _onBought = null!;

    internal static BuySpiritBoxButtonBehaviour Build(UiBuilder ui, in Place place)
    {
        var button = ui.BuyButton(place, prices: 1);
        return button.Object.Add<BuySpiritBoxButtonBehaviour>(b => b._button = button);
    }

    protected override void OnEnable() => RegisterEvent<SpiritsModel.ISpiritSummoning>(OnSpiritSummoning);

    protected override void OnDisable() => UnregisterEvent<SpiritsModel.ISpiritSummoning>(OnSpiritSummoning);

    public void Init(SpiritBoxId boxDefinitionId, Action onBought)
    {
        _box = Context.GameModelContext.Definitions.Get<SpiritBoxDefinition>(boxDefinitionId.Id);
        _onBought = onBought;
        // The button was built with room for one price, so the first is shown; a box must have at
        // least one.
        _button.Init(BuyButtonType.Preferred, [_box.Prices!.Value.All[0]], OnPurchaseButton);
        _button.MarkWhatIsMissing();
        UpdateData();
    }

    /// <summary>
    /// The event is not looked at: whichever lantern it concerns, the model is asked about this
    /// one.
    /// </summary>
    private void OnSpiritSummoning(SpiritsModel.ISpiritSummoning _) => UpdateData();

    private void UpdateData() =>
        _button.Button.Interactable = !Context.GameModelContext.SpiritsModelReadOnly.IsWaitingForSummoning(_box.Id);

    private void OnPurchaseButton() => Context.Pay(_box.Prices, () =>
        {
            // If the purchase is refused, the button stays as it is and the owner hears nothing.
            if (!Context.Do(new SpiritBoxPurchaseSpiritInput(_box.Id)))
                return;
            UpdateData();
            _onBought();
        });
}
