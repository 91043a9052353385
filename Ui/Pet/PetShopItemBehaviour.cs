/*
 * Draws one coat of the delver's den as a card, and holds the data behind it. The data carries the
 * definition, three flags and the callbacks of its owner; the card binds to it in Init and turns
 * the flags into colours, marks and buttons in Refresh. The card decides nothing itself: a tap
 * goes to the owner, who changes the flags and then calls Refresh.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.Lists;

namespace Quarrymoor.Ui.Pet;

/// <summary>A coat in the delver's den, and how it stands with it.</summary>
public sealed class PetShopItemData(PetSkinDefinition definition, Action<PetShopItemData> onSelect, Action<PetShopItemData> onAction)
{
    public PetSkinDefinition Definition => definition;
    public Action<PetShopItemData> OnSelect => onSelect;
    public Action<PetShopItemData> OnAction => onAction;
    /// <summary>
    /// The flags are plain values and tell nobody when they change. Whoever sets one has to call
    /// Refresh on the card, or it goes on showing the old state.
    /// </summary>
    public bool HasSkin { get; set; }
    public bool IsSelected { get; set; }
    public bool IsActive { get; set; }

    /// <summary>The card that shows it last.</summary>
    internal PetShopItemBehaviour? Item { get; set; }
}

/// <summary>One coat. What it costs stands on it; the button to buy or wear it comes when it is chosen.</summary>
public sealed class PetShopItemBehaviour : ThornEngineBehavior<PresentationContext>, ILayoutElementInitiator<PetShopItemData>
{
    /// <summary>
    /// The popup takes the cell of its grid from these two, so a change here moves the whole list.
    /// </summary>
    public const float Width = 200,
        Height = 246;
    private static readonly Vector4 PurchasedColor = Vector4.One,
        NonPurchasedColor = new(1, 1, 1, .7f);

    private Image _petSkinImage = null!,
        _activeGlowImage = null!,
        _selectedGlowImage = null!,
        _activeHolder = null!;
    private Label _name = null!;
    private ResourceBehaviour _resource = null!;
    private MultiMaterialBuyButtonBehaviour _buyButton = null!;
    private Button _selectButton = null!,
        _activateButton = null!;
    private GraphController _animGraphController = null!;

    public PetShopItemData Data { get; private set; } = null!;

    internal static PetShopItemBehaviour Build(UiBuilder ui)
    {
        var item = ui.Object.Add<PetShopItemBehaviour>();
        ui.Piece("card", Place.Fill(), card =>
        {
            // The card's own picture serves as the face of the select button, which makes the
            // whole card the place to tap. The glows and the coat's picture have Catches off, so
            // that they do not take the tap from it.
            var face = card.Object.Get<Image>()!;
            item._selectedGlowImage = card.Piece("field-focus", Place.Fill(-5));
            item._activeGlowImage = card.Piece("card", Place.Fill());
            item._activeGlowImage.Color = Inks.Leads;
            (item._activeGlowImage.Catches, item._selectedGlowImage.Catches) = (false, false);
            item._petSkinImage = card.Part<Image>("Picture", Place.Top(12, 108, 108), static i =>
                (i.KeepAspect, i.Catches) = (true, false)
            );
            item._name = card.Label("", Styles.Strong with { Wraps = false }, Place.Top(124, 180, 32), Align.Center);
            item._resource = card.Price(Place.Bottom(24, 110, 40));
            item._activeHolder = card.Icon("icons/check", Place.Bottom(16, 56, 56));
            item._selectButton = card.Object.Add<Button>(b => (b.Face, b.Sound, b.Bounces) = (face, "press", true));
            item._buyButton = card.BuyButton(Place.Bottom(12, 176, 68), prices: 1);
            // No coat is known yet when the card is built, so the click does nothing until Init
            // sets the real one.
            item._activateButton = card.Brass("PET_WEAR", Place.Bottom(12, 176, 68), static () => { });
            item._animGraphController = card.Object.Add<GraphController>(static g => g.Address = "Animations/Pet");
        });
        return item;
    }

    /// <summary>
    /// Ties card and data together in both directions. The clicks hold on to the data they were
    /// made with, so they are set anew here; otherwise a card given another coat would still report
    /// the former one.
    /// </summary>
    public void Init(PetShopItemData data)
    {
        (Data, data.Item) = (data, this);
        _selectButton.SetClick(() => data.OnSelect(data));
        _activateButton.SetClick(() => data.OnAction(data));
        Context.AssetManager.SetCatalogSpriteAsync(_petSkinImage, Context.AssetManager.GetPetSkinSpritePath(data.Definition.Id));
        LocalizationBehaviour.Handle(_name, $"PET_SKIN_{data.Definition.Id.Id}");
        // Uses the first price alone, as the buy button is built for one. Without a price, or with
        // an empty list, this part is skipped.
        if (data.Definition.Price is { All: [var price, ..] })
        {
            _resource.Init(price, showAmount: true);
            _buyButton.Init(BuyButtonType.Preferred, [price], () => data.OnAction(data));
            _buyButton.MarkWhatIsMissing();
        }
        // Not animated: a coat that is already worn when the list opens should not celebrate.
        Refresh(false);
    }

    public void Refresh(bool animate)
    {
        // Price, check mark and both buttons share the foot of the card, so the flags decide
        // between them. Not owned: the price, or once chosen the buy button. Owned but not worn:
        // nothing, or once chosen the wear button. Owned and worn: the check mark, chosen or not.
        var (isSelected, isActive, hasSkin) = (Data.IsSelected, Data.IsActive, Data.HasSkin);
        _activeGlowImage.Object.Active = _activeHolder.Object.Active = isActive;
        _selectedGlowImage.Object.Active = isSelected;
        _petSkinImage.Color = hasSkin ? PurchasedColor : NonPurchasedColor;
        _activateButton.Object.Active = hasSkin && isSelected && !isActive;
        _buyButton.Object.Active = !hasSkin && isSelected;
        _resource.Object.Active = !hasSkin && !isSelected;
        // Both can run in one call: a coat that is put on is chosen as well.
        if (animate && isSelected)
            _animGraphController.Run("OnSelectedEvent");
        if (animate && isActive)
            _animGraphController.Run("OnActivatedEvent");
    }
}
