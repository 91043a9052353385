/*
 * Shows the whole price of something the player cannot afford, and describes the first part of it
 * that is missing. Init compares the price with the materials in the model, and for a missing
 * material it also sends a command that asks for a special offer.
 */
using Quarrymoor.Client.Texts;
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
    private Label _about = null!;

    protected override void Build(UiBuilder ui) =>
        ui.Paper(
            600,
            464,
            "POPUP_NOT_ENOUGH_RESOURCES",
            p =>
            {
                p.Text("NOT_ENOUGH", Styles.Story with { Size = 30 }, Place.Top(50, 500, 64), Align.Center);
                _prices = p.Rewards(Place.Top(128, 520, 128));
                _about = p.Label("", Styles.Body with { Color = Inks.SoftInk, Least = 18 }, Place.Top(270, 520, 64), Align.Center);
                p.Brass("GUI010", Place.Bottom(36, 240, 72), OnClosePopup);
            },
            OnClosePopup
        );

    protected override void Init(MissingPrice price)
    {
        // The full amounts are listed, not the difference to what the player has.
        _prices.Init(price.Prices.All);
        var model = Context.GameModelContext;
        // Stops at the first entry that is short. For a price of 10 A and 5 B with 12 A and 3 B in
        // hand, A passes and B is taken. An entry that is not a material is never checked against
        // the stock and counts as missing at once.
        var missing = price.Prices.All.FirstOrDefault(i =>
            i.Id != ItemType.Material || !model.MaterialsModelReadOnly.HasEnough(new MaterialVO(i.Value, i.Amount))
        );
        // Name and description exist only for a material with a definition; in other cases the
        // text is emptied, which also clears what an earlier price left behind.
        _about.Text =
            missing.Id == ItemType.Material && model.Definitions.GetMaterialDefinition(missing.Value) is { } material
                ? $"{LocalizationProvider.Translate(material.LocaName)}\n{LocalizationProvider.Translate(material.LocaDesc)}"
                : "";
        // The amount test keeps out an empty entry, such as the default that FirstOrDefault
        // returns when nothing is short. Only this one material goes into the offer, even if
        // several are missing.
        if (missing is { Id: ItemType.Material, Amount: > 0 })
            model.Process(new SpecialOfferGenerateForMissingMaterialInput([missing.Value]), GameModelContext.CommandProcessorType.Server);
    }
}
