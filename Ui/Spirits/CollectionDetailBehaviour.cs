/*
 * Shows one family at a time: a large spirit on a seat, its name, story and worth, and a card for
 * each rarity. Build creates the pieces once, and Init then picks the family and the spirit to
 * begin with and passes it to Show, which fills the pieces. A tap on a card calls Show again, Move
 * calls Init for a neighbour in the same chapter, and a change in the number of spirits repeats
 * Init while the view is enabled. _collectionId and _rarityId carry the state between these calls.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Spirits;

/// <summary>One family: one of them large, with its story, and a card for each of the four.</summary>
public sealed class CollectionDetailBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// The card at index i stands for rarity i + 1, also when the family has no such spirit.
    /// </summary>
    private readonly List<CollectionRarityButtonBehaviour> _rarityButtons = [];
    private CollectionSpiritBehaviour _spirit = null!;
    private Label _titleText = null!,
        _descText = null!,
        _notFoundYetText = null!,
        _amountText = null!;
    private RarityStonesBehaviour _stones = null!;
    private SpiritWorthBehaviour _worth = null!;
    private SceneObject _rarityButtonsHolder = null!;
    private Button _goToSummonButton = null!;
    private SpiritCollectionSlotId _collectionId = null!;

    /// <summary>Whom the player looks at; null as long as nobody of the family has been met.</summary>
    private SpiritRarityId? _rarityId;
    /// <summary>
    /// The slots of the chapter in the order of the definitions, refilled by Init; Move walks
    /// through them.
    /// </summary>
    private List<SpiritCollectionSlotId> _collectionsInChapter = [];

    private static GameModelContext Model => Context.GameModelContext;

    // ---- how it looks

    internal static CollectionDetailBehaviour Build(UiBuilder ui)
    {
        var detail = ui.Object.Add<CollectionDetailBehaviour>();
        ui.Wall("boards", Place.At(20, 20, 480, 584), wall =>
            {
                wall.Box("Inside", Place.Fill(4), inside =>
                {
                    inside.Object.Add<Mask>();
                    inside.Box("Seat", Place.Bottom(64, 320, 60), seat =>
                    {
                        // A length of 600 is more than the height of the wall in either window
                        // shape, so the ropes run out over its upper edge, where the mask cuts
                        // them off.
                        foreach (int side in new[] { -1, 1 })
                            seat.Rope(130 * side, 600);
                        detail._spirit = CollectionSpiritBehaviour.BuildLarge(seat, Place.Fill(), 300);
                        seat.Piece("card", Place.Fill(), card =>
                            detail._amountText = card.Label(
                                "",
                                Styles.Strong with
                                {
                                    Wraps = false,
                                },
                                Place.Fill(12, 0, 12, 2),
                                Align.Center
                            )
                        );
                    });
                });
            })
            .Tall(Place.At(16, 24, 656, 480));
        detail.BuildText(ui);
        return detail;
    }

    /// <summary>
    /// Title and story share their space with the text for a spirit not met yet, so Show has to
    /// fill the one or the other.
    /// </summary>
    private void BuildText(UiBuilder ui)
    {
        ui.Row(
                Place.At(536, 34, 660, 60),
                24,
                title =>
                {
                    // The label starts with a width of 0 and is a layout item, so that the row can
                    // give it the width of the name and the stones follow right behind.
                    _titleText = title.Label("", Styles.Huge with { Size = 48, Least = 32 }, Place.At(0, 0, 0, 60));
                    _titleText.Object.Add<LayoutItem>();
                    _stones = RarityStonesBehaviour.Build(title);
                },
                static r => r.Align = Align.Left
            )
            .Tall(Place.At(32, 520, 620, 60));
        _descText = ui.Label("", Styles.Body with { Color = Inks.SoftInk }, Place.At(536, 98, 660, 60)).Tall(Place.At(32, 580, 620, 60));
        _notFoundYetText = ui.Text("SPIRIT_NOT_MET_YET", Styles.Story, Place.At(536, 50, 660, 90)).Tall(Place.At(32, 530, 620, 90));
        _worth = SpiritWorthBehaviour.Build(ui, Place.At(536, 164, 656, 62));
        _worth.Tall(Place.At(16, 652, 656, 62));
        // Four cards of 155 with gaps of 12 end at 167 * 3 + 155 = 656, just inside the 660 of the
        // box.
        _rarityButtonsHolder = ui.Box("Family", Place.At(536, 250, 660, 280), family =>
        {
            family.Text("SPIRIT_FAMILY", Styles.Strong, Place.At(0, 0, 400, 36)).Tall(Place.At(16, 0, 400, 36));
            for (int i = 0; i < 4; i++)
                _rarityButtons.Add(CollectionRarityButtonBehaviour.Build(family, Place.At(167 * i, 60, 155, 188)));
        }).Object;
        _rarityButtonsHolder.Add<WindowShape>(static s => (s.Wide, s.Tall) = (Place.At(536, 250, 660, 280), Place.At(16, 750, 660, 280)));
        // Stands in for the cards: Init shows this button when nobody of the family has been met,
        // and the cards otherwise.
        _goToSummonButton = ui.Brass(
                "KILN_TO_RING",
                Place.BottomRight(36, 28, 340, 72),
                static () => Context.PopupManager.Open<SpiritSummoningPopupBehaviour>(),
                "icons/lantern-ring"
            )
            .Tall(Place.Top(660, 440, 84));
    }

    // ---- what it shows

    // the way to the lanterns leads from here, and somebody of this family may come out of one
    protected override void OnEnable() => RegisterEvent<SpiritsModel.OnSpiritAmountChangedEvent>(OnSpiritAmountChanged);

    protected override void OnDisable() => UnregisterEvent<SpiritsModel.OnSpiritAmountChangedEvent>(OnSpiritAmountChanged);

    /// <summary>
    /// Repeats the whole Init with the remembered rarity, so a card that the player has opened
    /// stays open. If the rarity is still null, Init looks again and finds a spirit that has come
    /// in meanwhile.
    /// </summary>
    private void OnSpiritAmountChanged(SpiritsModel.OnSpiritAmountChangedEvent _) => Init(_collectionId, _rarityId);

    /// <summary>
    /// The slot must be among the definitions, or First throws. With a null rarity the family
    /// chooses its own spirit.
    /// </summary>
    public void Init(SpiritCollectionSlotId collectionId, SpiritRarityId? rarityId)
    {
        // Must be set before GetUnlockedRarity and Show, which both read it.
        _collectionId = collectionId;
        var slots = Model.Definitions.Get<SpiritCollectionSlotDefinition>();
        var chapter = slots.First(s => s.Id == collectionId).ChapterId;
        _collectionsInChapter = [.. slots.Where(s => s.ChapterId == chapter).Select(static s => s.Id)];
        // Stays null if there is neither a stored choice nor an unlocked spirit.
        rarityId ??= GetUnlockedRarity();
        (_rarityButtonsHolder.Active, _goToSummonButton.Object.Active) = (rarityId != null, rarityId == null);
        // A family that nobody has been met of is shown by rarity 1, as a dark shape. _rarityId
        // keeps the null all the same, so that a later refresh can choose anew.
        Show(rarityId ?? new(1));
        _rarityId = rarityId;
        Model.Process(new SetCollectionAsSeenInput(collectionId), GameModelContext.CommandProcessorType.Client);
    }

    /// <summary>
    /// The stored choice goes first. Without one the rarest unlocked spirit is taken, which is the
    /// last match because FamilyOf sorts by rising rarity: with 1 and 3 unlocked it is 3.
    /// </summary>
    private SpiritRarityId? GetUnlockedRarity() =>
        Model.SpiritsModelReadOnly.GetCollectionSpiritSelection(_collectionId)
        ?? Model.Definitions.FamilyOf(_collectionId).LastOrDefault(static s => Model.SpiritsModelReadOnly.IsSpiritUnlocked(s.Id))?.Rarity;

    /// <summary>
    /// Fills the view for one rarity without touching _rarityId; callers set that themselves. The
    /// family must have a spirit of this rarity, or First throws.
    /// </summary>
    private void Show(SpiritRarityId rarityId)
    {
        var family = Model.Definitions.FamilyOf(_collectionId);
        var spirit = family.First(s => s.Rarity == rarityId);
        bool isFound = Model.SpiritsModelReadOnly.IsSpiritUnlocked(spirit.Id);
        _notFoundYetText.Object.Active = !isFound;
        _worth.Object.Active = isFound;
        _stones.Object.Active = isFound;
        // Without a find both texts get no key, and the text for a spirit not met yet takes their
        // place.
        LocalizationBehaviour.Handle(_titleText, isFound ? spirit.NameLocaKey : null);
        LocalizationBehaviour.Handle(_descText, isFound ? spirit.DescLocaKey : null);
        // Counts over the whole family, whichever spirit is on view: two unlocked out of four pass
        // 2 and 4.
        LocalizationBehaviour.Handle(
            _amountText,
            "SPIRITS_BACK",
            family.Count(static s => Model.SpiritsModelReadOnly.IsSpiritUnlocked(s.Id)),
            family.Count
        );
        _stones.Init(rarityId);
        _worth.Init(spirit);
        // No callback, since the large spirit is already the detail that a tap on a swing would
        // lead to.
        _spirit.Init(_collectionId, null, rarityId);
        for (int i = 0; i < _rarityButtons.Count; i++)
        {
            // Declared inside the loop, so that each click keeps its own rarity. The card is
            // matched by rarity and not by place in the list; a rarity missing from the family
            // gives null, and the card hides itself.
            var rarity = new SpiritRarityId(i + 1);
            _rarityButtons[i].Init(family.Find(s => s.Rarity == rarity), rarity == rarityId, () => Show(_rarityId = rarity));
        }
        // A look at a dark shape is not stored, so the choice that GetUnlockedRarity reads first
        // remains the last unlocked spirit shown.
        if (isFound)
            Model.Process(new SetCollectionSpiritSelectionInput(_collectionId, rarityId), GameModelContext.CommandProcessorType.Client);
    }

    public void MoveToNext() => Move(1);

    public void MoveToPrevious() => Move(-1);

    private void Move(int by)
    {
        int count = _collectionsInChapter.Count;
        // Adding count keeps the number from going below zero, since % keeps the sign in C#. With
        // three families, one step back from index 0 gives (0 - 1 + 3) % 3 = 2, and one step on
        // from 2 gives 0. Init must have filled the list before, as an empty one would divide by
        // zero. The null lets the next family choose its own spirit.
        Init(_collectionsInChapter[(_collectionsInChapter.IndexOf(_collectionId) + by + count) % count], null);
    }
}

/// <summary>One of a family: a card, or a dark shape that can be looked at all the same.</summary>
public sealed class CollectionRarityButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Image _frame = null!,
        _stones = null!,
        _picture = null!,
        _lockedIcon = null!,
        _glow = null!;
    private Label _name = null!;
    private Button _button = null!;

    internal static CollectionRarityButtonBehaviour Build(UiBuilder ui, in Place place)
    {
        // Set inside the callback, which has to run before Box returns; BuildText puts the result
        // straight into its list.
        CollectionRarityButtonBehaviour one = null!;
        ui.Box("One", place, box =>
        {
            one = box.Object.Add<CollectionRarityButtonBehaviour>();
            // Reaches 40 beyond the card on every side and lets the pointer through, so that it
            // takes no taps beside the card.
            one._glow = box.Image("art/glow", Place.Fill(-40));
            (one._glow.Color, one._glow.Catches) = (Inks.Glow, false);
            one._frame = box.Piece("rare-spark", Place.Fill(), card =>
            {
                one._stones = card.Part<Image>("Stones", Place.Top(-9, 80, 22), static i => i.Catches = false);
                one._picture = card.Part<Image>("Picture", Place.Top(24, 88, 88), static i => (i.KeepAspect, i.Catches) = (true, false));
                one._lockedIcon = card.Icon("icons/question", Place.Top(48, 44, 44));
                one._name = card.Label("", SpiritPieces.Name, Place.Bottom(22, 139, 36), Align.Center);
            });
            one._button = box.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", true));
        });
        return one;
    }

    /// <summary>
    /// Can be called again and again on the same card, as Show does for each change of spirit. A
    /// null spirit hides the card and leaves the rest as it was; the next spirit brings it back.
    /// </summary>
    public void Init(SpiritDefinition? spirit, bool isShown, Action clickCallback)
    {
        Object.Active = spirit != null;
        if (spirit == null)
            return;
        bool isFound = Context.GameModelContext.SpiritsModelReadOnly.IsSpiritUnlocked(spirit.Id);
        var pictures = Host.Get<Assets>();
        // An unlocked spirit gets the frame of its rarity, a locked one a plain inset. The stones
        // below show the rarity in both cases.
        _frame.Picture = pictures.Get<Picture>(isFound ? RarityColorsConfig.FrameOf(spirit.Rarity) : "kit/inset");
        _stones.Picture = pictures.Get<Picture>(RarityColorsConfig.StonesOf(spirit.Rarity));
        _picture.Color = isFound ? Inks.White : Inks.NotFound;
        (_lockedIcon.Object.Active, _glow.Object.Active) = (!isFound, isShown);
        Context.AssetManager.SetCatalogSpriteAsync(_picture, Context.AssetManager.GetSpiritSpritePath(spirit.Id));
        LocalizationBehaviour.Handle(_name, isFound ? spirit.NameLocaKey : "SPIRIT_NOT_MET");
        // Set for locked spirits too, so their dark shapes can be opened.
        _button.SetClick(clickCallback);
    }
}
