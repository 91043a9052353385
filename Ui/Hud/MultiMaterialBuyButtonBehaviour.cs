/*
 * Builds and runs a button that names what it costs, with an optional word beside a row of prices.
 * BuyButton makes a fixed number of price slots once, and Init fills them, sets the type and the
 * click. MarkWhatIsMissing has to come after Init, because Init clears its flag; from then on each
 * material change marks the prices again while the button is enabled. The type that the caller
 * chose stays in _type, while ShowAs changes only the look, so a button shown as Told can go back
 * to its own look.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Hud;

/// <summary>Told: pressed into the paper, a price that only stands there.</summary>
public enum BuyButtonType
{
    Preferred,
    Secondary,
    Disabled,
    Told,
}

/// <summary>A button that says what it costs: a word, or up to so many prices side by side.</summary>
public sealed class MultiMaterialBuyButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    private float _width;
    private bool _marksMissing;
    private BuyButtonType _type;

    public Button Button { get; set; } = null!;
    internal Stack Row { get; set; } = null!;
    public Label Label { get; set; } = null!;
    public IReadOnlyList<ResourceBehaviour> Prices { get; set; } = [];

    public void Init(BuyButtonType buttonType, IReadOnlyList<ItemVO> priceItems, Action? onClick, string? label = null)
    {
        // A button that is filled anew stops following the player's materials until
        // MarkWhatIsMissing is called for the new prices.
        _marksMissing = false;
        SetButtonType(buttonType);
        Label.Text = label ?? "";
        Label.Object.Active = label != null;
        // Slots without an item are hidden, not destroyed, so a later Init can use them again:
        // with 3 slots and 2 items, the third goes dark.
        for (int i = 0; i < Prices.Count; i++)
        {
            Prices[i].Object.Active = i < priceItems.Count;
            if (i < priceItems.Count)
                Prices[i].Init(priceItems[i], showAmount: true);
        }
        Button.SetClick(onClick);
    }

    protected override void OnEnable() => RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);

    protected override void OnDisable() => UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent _)
    {
        if (_marksMissing)
            MarkWhatIsMissing();
    }

    /// <summary>
    /// Of what the player has too little, the number is red for as long as that is so. Then it is a price in the paper, not a button that
    /// waits; a tap still says where to get the rest.
    /// </summary>
    public void MarkWhatIsMissing()
    {
        _marksMissing = true;
        bool isMissing = false;
        foreach (var price in Prices)
        {
            // A hidden slot may still hold the item of an earlier Init, so it must not count as
            // missing.
            if (!price.Object.Active || price.ItemVO.Id != ItemType.Material)
                continue;
            // Having exactly the price is enough: at a price of 50, an amount of 50 keeps the
            // colour and 49 turns it red.
            if (Context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(price.ItemVO.Value) < price.ItemVO.Amount)
            {
                // Red is not remembered as the label's own colour, so SetTextColor in the other
                // branch can bring the old one back.
                price.SetNotEnoughColor();
                isMissing = true;
            }
            else
                price.MaterialTextColor?.SetTextColor(price.ItemVO);
        }
        // Only the look changes here. Interactable stays as SetButtonType left it, which is why a
        // Preferred button shown as Told still takes a tap.
        ShowAs(isMissing ? BuyButtonType.Told : _type);
    }

    /// <summary>The window was turned, and the button has another width.</summary>
    protected override void LateUpdate()
    {
        // The width starts at 0, so the first real width asks the row as well, and after that only
        // a change does.
        if (_width == Button.Rect.Width)
            return;
        _width = Button.Rect.Width;
        Row.Ask();
    }

    public void SetButtonType(BuyButtonType buttonType)
    {
        _type = buttonType;
        ShowAs(buttonType);
        // Told given directly by a caller cannot be tapped, unlike the Told look that
        // MarkWhatIsMissing puts over another type.
        Button.Interactable = buttonType is BuyButtonType.Preferred or BuyButtonType.Secondary;
    }

    private void ShowAs(BuyButtonType buttonType)
    {
        string look = buttonType == BuyButtonType.Secondary ? "slate" : "brass";
        Label.Style = Label.Style with
        {
            Color = buttonType switch
            {
                BuyButtonType.Secondary => Inks.White,
                BuyButtonType.Disabled => Inks.OffBrass,
                _ => Inks.Ink,
            },
        };
        // Told gets a single picture and so has no look of its own for hover or press. The other
        // types share one picture for the off state, even when the rest is slate.
        Object.With(ui =>
            Button.Looks =
                buttonType == BuyButtonType.Told
                    ? new(ui.Picture("kit/inset"))
                    : new(
                        ui.Picture($"kit/{look}"),
                        ui.Picture($"kit/{look}-hover"),
                        ui.Picture($"kit/{look}-pressed"),
                        ui.Picture("kit/brass-off"),
                        3
                    )
        );
    }
}

public static class BuyButtonPieces
{
    /// <param name="prices">how many different things it may cost</param>
    public static MultiMaterialBuyButtonBehaviour BuyButton(this UiBuilder ui, in Place place, int prices = 3)
    {
        // The click does nothing until Init sets the real one.
        var button = ui.Brass("", place, static () => { });
        // Set inside the nested callbacks below, so these must have run before the method returns.
        MultiMaterialBuyButtonBehaviour buy = null!;
        button.Content!.Object.With(content =>
            content.Row(
                Place.Fill(16, 0, 16, 0),
                12,
                row =>
                {
                    var label = row.Label("", Styles.Button, Place.At(0, 0, 0, 40));
                    label.Object.Add<LayoutItem>();
                    // ToArray runs the lazy Select once and here, which puts the prices into the
                    // row after the label and in their order.
                    var costs = Enumerable.Range(0, prices).Select(_ => row.Price(Place.At(0, 0, 100, 40))).ToArray();
                    buy = button.Object.Add<MultiMaterialBuyButtonBehaviour>(b =>
                    {
                        b.Button = button;
                        b.Row = row.Object.Get<Stack>()!;
                        b.Label = label;
                        b.Prices = costs;
                    });
                },
                r => r.Align = Align.Center
            )
        );
        return buy;
    }
}
