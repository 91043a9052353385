/*
 * Shows the delver's name and picture beside a grid of its coats, where one can be chosen, bought
 * and worn. Each opening builds the list anew from the definitions and the model, and listens to
 * the model's events until OnClose. The cards call back through their PetShopItemData; the popup
 * sends the commands, changes the flags in the data and has the cards redrawn. The name and the
 * big picture follow by way of the events instead.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Pet;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.Lists;

namespace Quarrymoor.Ui.Pet;

/// <summary>The delver at home: its name, and its coats.</summary>
public sealed class PetPopupBehaviour : HousePopup
{
    public readonly record struct TutorialPetPopupOpenedEvent : IEvent;

    private readonly List<PetShopItemData> _itemData = [];
    private LayoutAnimatorPooled<PetShopItemBehaviour, PetShopItemData> _layoutAnimator = null!;
    /// <summary>
    /// Both point into the _itemData of the present opening. Null means that no coat is chosen yet,
    /// or that none in the list is worn.
    /// </summary>
    private PetShopItemData? _selectedPetShopItem,
        _activePetShopItem;
    private Label _sign = null!,
        _petNameText = null!;
    private Image _petAvatarImage = null!;
    private GraphController _animGraphController = null!;

    private static IReadOnlyPetModel Model => Context.GameModelContext.PetModelReadOnly;

    protected override void Build(UiBuilder ui)
    {
        _sign = ui.Page("", OnClosePopup, page => page.Wall("earth", Place.Fill(20), wall =>
            {
                wall.Piece("niche", Place.At(36, 44, 400, 400), niche =>
                        _petAvatarImage = niche.Part<Image>("Avatar", Place.Fill(52, 64, 52, 16), static i =>
                            (i.KeepAspect, i.Catches) = (true, false)
                        )
                    )
                    .Tall(Place.Top(44, 400, 400));
                wall.Piece("field", Place.At(36, 468, 316, 72), name =>
                        _petNameText = name.Label("", Styles.Heading, Place.Fill(24, 0, 16, 2))
                    )
                    .Tall(Place.Corner(new(.5f, 1), new(-42, -460), new(316, 72)));
                wall.Brass("", Place.At(364, 468, 72, 72), OnRenameButtonClick, "icons/pencil")
                    .Tall(Place.Corner(new(.5f, 1), new(164, -460), new(72, 72)));
                Grid list = null!;
                wall.Scroll(Place.Fill(468, 8, 20, 8), content => list = content.Object.Add<Grid>(static g =>
                        {
                            g.Cell = new(PetShopItemBehaviour.Width, PetShopItemBehaviour.Height);
                            g.Spacing = new(22, 22);
                            g.Padding = new(16, 34, 16, 16);
                            g.FitsWidth = true;
                            g.FitsHeight = true;
                            g.Columns = 3;
                        }))
                    .Tall(Place.Fill(0, 552, 0, 8), tall =>
                    {
                        // The tall layout keeps three columns and saves width between them: 3 x
                        // 200 + 2 x 12 = 624 instead of 3 x 200 + 2 x 22 = 644, before the
                        // padding.
                        list.Padding = tall ? new(10, 16, 10, 16) : new(16, 34, 16, 16);
                        list.Spacing = tall ? new(12, 22) : new(22, 22);
                        list.Ask();
                    });
                _layoutAnimator = new(list, list.Cell, PetShopItemBehaviour.Build, true, 1);
            }));
        Counters = ui.HouseCounters(
            (MaterialIdEnum.COINS, Resource.Tallies),
            (MaterialIdEnum.GEM, Resource.Lampstones),
            (MaterialIdEnum.DUST, Resource.Dust)
        );
        _animGraphController = Object.Add<GraphController>(static g => g.Address = "Animations/Pet");
        // The animation calls this when the picture is to change. It has to pass false: true would
        // start the same animation again instead of setting the sprite.
        _animGraphController.On("OnPetSkinAnimatedChange", _ => RefreshPetSkin(false));
    }

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        _itemData.Clear();
        // The old items are gone from the list, so nothing may point to them any longer. The worn
        // coat is found again in the loop; the choice starts empty.
        _selectedPetShopItem = _activePetShopItem = null;
        foreach (var skin in Context.GameModelContext.Definitions.GetPetSkinDefinitions())
        {
            bool isActive = Model.IsPetSkinActive(skin.Id),
                hasSkin = Model.HasPetSkin(skin.Id);
            // A coat is left out only if it is not worn, not owned and not on show in the shop.
            // One that is owned stays in the list even when the shop no longer shows it.
            if (!isActive && !hasSkin && !skin.IsVisibleInShop)
                continue;
            var item = new PetShopItemData(skin, OnShopItemSelect, OnShopItemAction) { HasSkin = hasSkin, IsActive = isActive };
            _itemData.Add(item);
            if (isActive)
                _activePetShopItem = item;
        }
        _layoutAnimator.SetInstances(_itemData, playFadeInAnimation: true);
        RefreshPetName();
        RefreshPetSkin(false);
        var events = Context.EventAggregator;
        events.Register<PetModel.PetNameChangedEvent>(OnPetNameChanged);
        events.Register<PetModel.PetActiveSkinChangedEvent>(OnPetActiveSkinChanged);
        events.Register<PetModel.PetSkinBoughtEvent>(OnPetSkinBought);
        // Comes last, so that whoever listens finds the list, the name and the picture already
        // set.
        events.Trigger(new TutorialPetPopupOpenedEvent());
    }

    /// <summary>
    /// Takes back each registration of OnOpenPopup. Without this a second opening would register
    /// the same handlers again, and a closed popup would still react.
    /// </summary>
    protected override void OnClose()
    {
        var events = Context.EventAggregator;
        events.Unregister<PetModel.PetNameChangedEvent>(OnPetNameChanged);
        events.Unregister<PetModel.PetActiveSkinChangedEvent>(OnPetActiveSkinChanged);
        events.Unregister<PetModel.PetSkinBoughtEvent>(OnPetSkinBought);
        base.OnClose();
    }

    /// <summary>Whatever is in it, it is no tag.</summary>
    public void RefreshPetName()
    {
        // The two labels differ for a delver without a name: the plate stays empty, the sign says
        // what it is.
        _petNameText.Tags = _sign.Tags = false;
        (_petNameText.Text, _sign.Text) = (Model.PetName ?? "", Model.GetCallName());
    }

    /// <param name="animate">it turns round, and has another coat when its face is seen again</param>
    public void RefreshPetSkin(bool animate)
    {
        // With animation nothing is loaded here: the graph is started, and its
        // OnPetSkinAnimatedChange comes back with false to set the sprite. Without a PetSkinId the
        // picture is left as it is.
        if (animate)
            _animGraphController.Run("OnPetSkinChanged");
        else if (Model.PetSkinId is { } skin)
            Context.AssetManager.SetCatalogSpriteAsync(_petAvatarImage, Context.AssetManager.GetPetSkinSpritePath(skin));
    }

    private void OnPetNameChanged(PetModel.PetNameChangedEvent _) => RefreshPetName();

    private void OnPetActiveSkinChanged(PetModel.PetActiveSkinChangedEvent _) => RefreshPetSkin(true);

    private void OnPetSkinBought(PetModel.PetSkinBoughtEvent _) => _animGraphController.Run("OnPetSkinBoughtEvent");

    /// <summary>
    /// Opens the naming form directly. The new name comes back as a PetNameChangedEvent, which
    /// refreshes the labels.
    /// </summary>
    private static void OnRenameButtonClick() => Context.PopupManager.Open(new FoundPet(IsKnown: true));

    // ---- the coats

    private void OnShopItemSelect(PetShopItemData item) => UpdateSelected(item);

    /// <summary>Buys a coat, or takes it from the hook; either way the delver wears it then.</summary>
    private void OnShopItemAction(PetShopItemData item)
    {
        if (item.HasSkin)
            Wear(item);
        else
            Context.Pay(item.Definition.Price, () =>
            {
                if (Context.Do(new PetPurchaseSkinInput(item.Definition.Id)))
                {
                    // The item holds a copy of what the model said at opening, so it has to be
                    // told of the purchase. This comes before Wear, whose refresh would otherwise
                    // still show the coat as not owned.
                    item.HasSkin = true;
                    Wear(item);
                }
            });
    }

    private void Wear(PetShopItemData item)
    {
        // If the model refuses, neither the choice nor the worn mark changes. A coat just bought
        // then stays owned without being worn.
        if (!Context.Do(new PetActivateSkinInput(item.Definition.Id)))
            return;
        UpdateSelected(item);
        UpdateActive(item);
    }

    /// <summary>
    /// An item that no card has taken over yet has nothing to redraw; the card reads the flags in
    /// its Init.
    /// </summary>
    private void RefreshVisualForItem(PetShopItemData item, bool animate) => item.Item?.Refresh(animate);

    /// <summary>
    /// Keeps at most one coat chosen: the one before loses its flag and is redrawn without
    /// animation. Choosing the same coat again skips that step and just plays its animation once
    /// more.
    /// </summary>
    private void UpdateSelected(PetShopItemData item)
    {
        if (_selectedPetShopItem is { } before && before != item)
        {
            before.IsSelected = false;
            RefreshVisualForItem(before, false);
        }
        (_selectedPetShopItem = item).IsSelected = true;
        RefreshVisualForItem(item, true);
    }

    /// <summary>
    /// The same for the worn coat. At the first change after opening, the one before is what
    /// OnOpenPopup found active, or null.
    /// </summary>
    private void UpdateActive(PetShopItemData item)
    {
        if (_activePetShopItem is { } before && before != item)
        {
            before.IsActive = false;
            RefreshVisualForItem(before, false);
        }
        (_activePetShopItem = item).IsActive = true;
        RefreshVisualForItem(item, true);
    }
}
