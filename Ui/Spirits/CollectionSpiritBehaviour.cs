/*
 * Draws one family through a single spirit, either as a swing on a chapter wall or large in the
 * detail view. BuildSwing and BuildLarge share BuildPicture; the large form has no medals, name,
 * mark or callback, so the code below has to cope without them. Init stores the slot, listens for
 * changes in the model and calls InitSpirit, which chooses the spirit and redraws everything; the
 * events lead back to InitSpirit until OnDestroy ends them. FamilyOf supplies the spirits in
 * rising rarity, and that order decides who is shown.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Spirits;

/// <summary>
/// One family of the collection, shown by one of its spirits: the one that the player looked at last, or else the rarest that was found.
/// Whoever was not found yet is a dark shape.
/// </summary>
public sealed class CollectionSpiritBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>Where the feet stand in each picture, from its lower edge.</summary>
    private const float Foot = .065f;
    /// <summary>
    /// The number of medals built on a swing; InitSpirit hides those that a smaller family does not
    /// need.
    /// </summary>
    private const int Rarities = 4;

    /// <summary>
    /// Empty in the large form, as are the ropes, so the loops over them do nothing there.
    /// </summary>
    private readonly List<(Image Medal, Image Picture)> _medals = [];
    private readonly List<Image> _ropes = [];
    private Image _spiritImage = null!,
        _questionMarkImage = null!,
        _glow = null!;
    private Image? _gameNotification;
    private Label? _name;
    private SpiritCollectionSlotId _spiritCollectionSlotId = null!;
    private Action<SpiritCollectionSlotId, SpiritRarityId?>? _callbackDetail;
    private SpiritDefinition _spiritDefinition = null!;
    /// <summary>
    /// What was asked for, or else the stored choice. Null means that neither exists, and
    /// InitSpirit then looks for the rarest unlocked spirit at each refresh.
    /// </summary>
    private SpiritRarityId? _rarityId;
    private bool _isSpiritUnlocked;

    // ---- how it looks

    /// <summary>On a swing: a seat with a name, and below it a medal for each of the family.</summary>
    internal static CollectionSpiritBehaviour BuildSwing(UiBuilder ui)
    {
        // Filled in by the callback, which has to run before Box returns.
        CollectionSpiritBehaviour spirit = null!;
        ui.Box("Swing", Place.Center(196, 52), swing =>
        {
            spirit = swing.Object.Add<CollectionSpiritBehaviour>();
            // The height of 200 holds until the container calls HangFrom, which sets the real
            // length.
            foreach (int side in new[] { -1, 1 })
                spirit._ropes.Add(swing.Rope(84 * side, 200));
            spirit.BuildPicture(swing, 196);
            swing.Piece("card", Place.Fill(), seat =>
                spirit._name = seat.Label("", SpiritPieces.Name, Place.Fill(12, 0, 12, 2), Align.Center)
            );
            // The medals stand in a row 8 below the seat, which is 52 high.
            for (int i = 0; i < Rarities; i++)
                swing.Piece("medal", Place.At(-4 + 52 * i, 60, 52, 52), medal =>
                    spirit._medals.Add(
                        (
                            medal.Object.Get<Image>()!,
                            medal.Part<Image>("Picture", Place.Center(32, 32), static p => (p.KeepAspect, p.Catches) = (true, false))
                        )
                    )
                );
            spirit._gameNotification = swing.Mark("!");
            swing.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", true)).SetClick(spirit.OnShowDetail);
        });
        return spirit;
    }

    /// <summary>By itself, its feet on the upper edge of that place.</summary>
    internal static CollectionSpiritBehaviour BuildLarge(UiBuilder ui, in Place seat, float size)
    {
        CollectionSpiritBehaviour spirit = null!;
        ui.Box("Spirit", seat, box =>
        {
            spirit = box.Object.Add<CollectionSpiritBehaviour>();
            spirit.BuildPicture(box, size);
        });
        return spirit;
    }

    private void BuildPicture(UiBuilder ui, float size)
    {
        // Hangs a square by the middle of its lower edge on the middle of the upper edge of the
        // seat; a negative second number sinks it below that edge.
        Place Above(float side, float lower) => new(new(.5f, 1), new(.5f, 1), new(.5f, 0), new(0, lower), new(side));
        _glow = ui.Image("art/glow", Above(size * 1.6f, -size * .3f));
        // Sinks the picture by the empty strip below the feet, so that they touch the seat: 196 *
        // .065 is about 12.7 on a swing, 300 * .065 = 19.5 in the large form.
        _spiritImage = ui.Part<Image>("Picture", Above(size, -Foot * size), static i => i.KeepAspect = true);
        _questionMarkImage = ui.Icon("icons/question", Above(size * .45f, size * .2f));
        (_glow.Color, _glow.Catches) = (Inks.Glow, false);
    }

    /// <summary>The ropes reach so far up from the seat.</summary>
    internal void HangFrom(float height)
    {
        // The ropes are anchored by their lower end, so a new height lengthens them upwards and
        // the seat stays where it is.
        foreach (var rope in _ropes)
            rope.Rect.Height = height;
    }

    // ---- whom it shows

    public void Init(
        SpiritCollectionSlotId spiritCollectionSlotId,
        Action<SpiritCollectionSlotId, SpiritRarityId?>? callback,
        SpiritRarityId? rarityId
    )
    {
        (_spiritCollectionSlotId, _callbackDetail) = (spiritCollectionSlotId, callback);
        // Registered before the first drawing; the handlers redraw for the slot stored above, so
        // that has to be set first.
        RegisterEvent<SpiritsModel.OnCollectionSelectionChangedEvent>(OnCollectionSelectionChanged);
        RegisterEvent<SpiritsModel.OnSpiritAmountChangedEvent>(OnSpiritAmountChanged);
        RegisterEvent<SpiritsModel.OnCollectionSeenChangedEvent>(OnCollectionSeenChanged);
        InitSpirit(rarityId);
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<SpiritsModel.OnCollectionSelectionChangedEvent>(OnCollectionSelectionChanged);
        UnregisterEvent<SpiritsModel.OnSpiritAmountChangedEvent>(OnSpiritAmountChanged);
        UnregisterEvent<SpiritsModel.OnCollectionSeenChangedEvent>(OnCollectionSeenChanged);
    }

    /// <summary>
    /// Other families report here too, hence the comparison of slots. The new rarity replaces the
    /// one this spirit was showing.
    /// </summary>
    private void OnCollectionSelectionChanged(SpiritsModel.OnCollectionSelectionChangedEvent e)
    {
        if (e.CollectionSlotId == _spiritCollectionSlotId)
            InitSpirit(e.RarityId);
    }

    /// <summary>
    /// Does not look at which spirit changed. The rarity is passed on as it is, so a chosen spirit
    /// stays and may turn from a dark shape into a found one.
    /// </summary>
    private void OnSpiritAmountChanged(SpiritsModel.OnSpiritAmountChangedEvent _) => InitSpirit(_rarityId);

    private void OnCollectionSeenChanged(SpiritsModel.OnCollectionSeenChangedEvent e)
    {
        if (e.CollectionSlotId == _spiritCollectionSlotId)
            InitSpirit(_rarityId);
    }

    /// <summary>
    /// Safe to repeat, as it derives the whole picture anew from the model. The family needs at
    /// least one spirit, and one of the asked rarity if there is such.
    /// </summary>
    private void InitSpirit(SpiritRarityId? rarityId)
    {
        var (spirits, definitions) = (Context.GameModelContext.SpiritsModelReadOnly, Context.GameModelContext.Definitions);
        var family = definitions.FamilyOf(_spiritCollectionSlotId);
        _rarityId = rarityId ?? spirits.GetCollectionSpiritSelection(_spiritCollectionSlotId);
        // A known rarity wins, even if its spirit is locked. Otherwise the last unlocked one is
        // the rarest: with rarities 1 and 3 unlocked it is 3. With none unlocked the most common
        // stands in as a dark shape.
        _spiritDefinition =
            _rarityId != null
                ? family.First(s => s.Rarity == _rarityId)
                : family.LastOrDefault(s => spirits.IsSpiritUnlocked(s.Id)) ?? family[0];
        _isSpiritUnlocked = spirits.IsSpiritUnlocked(_spiritDefinition.Id);

        Context.AssetManager.SetCatalogSpriteAsync(_spiritImage, Context.AssetManager.GetSpiritSpritePath(_spiritDefinition.Id).Large);
        _spiritImage.Color = _isSpiritUnlocked ? Inks.White : Inks.NotFound;
        (_questionMarkImage.Object.Active, _glow.Object.Active) = (!_isSpiritUnlocked, _isSpiritUnlocked);
        if (_gameNotification != null)
            _gameNotification.Object.Active = spirits.IsCollectionNewToSee(_spiritCollectionSlotId);
        if (_name != null)
            LocalizationBehaviour.Handle(_name, _isSpiritUnlocked ? _spiritDefinition.NameLocaKey : "SPIRIT_UNKNOWN");
        for (int i = 0; i < _medals.Count; i++)
        {
            var (medal, picture) = _medals[i];
            // Medals follow the place in the sorted family and not the rarity number, so a family
            // of three uses the first three and hides the fourth.
            medal.Object.Active = i < family.Count;
            if (i >= family.Count)
                continue;
            bool isFound = spirits.IsSpiritUnlocked(family[i].Id);
            medal.Color = isFound ? RarityColorsConfig.GetRarityColor(family[i].Rarity) : Inks.NotFound;
            picture.Color = isFound ? Inks.White : new Vector4(.45f, .42f, .6f, 1);
            Context.AssetManager.SetCatalogSpriteAsync(picture, Context.AssetManager.GetSpiritSpritePath(family[i].Id));
        }
    }

    /// <summary>
    /// A locked spirit passes null instead of its rarity, so that the detail chooses for itself and
    /// can offer the way to the summoning when nobody has been met.
    /// </summary>
    private void OnShowDetail() => _callbackDetail?.Invoke(_spiritCollectionSlotId, _isSpiritUnlocked ? _spiritDefinition.Rarity : null);
}

/// <summary>
/// Helpers for the spirit views: FamilyOf gives a new list sorted by rarity, whose order InitSpirit
/// and the detail view rely on for the rarest and the most common, and Rope draws one rope of a
/// seat.
/// </summary>
internal static class Families
{
    /// <summary>The spirits of one collection slot, the most common first.</summary>
    public static List<SpiritDefinition> FamilyOf(this GameDefinitions definitions, SpiritCollectionSlotId slot) =>
        [.. definitions.GetSpiritDefinitionByCollectionId(slot).OrderBy(static s => s.RarityRaw)];

    /// <summary>A rope that hangs so far beside the middle, its end on the upper edge.</summary>
    public static Image Rope(this UiBuilder ui, float x, float height)
    {
        // The pivot is at the lower end, 4 below the upper edge of the seat, so a change of height
        // moves the upper end alone.
        var rope = ui.Piece("string", new Place(new(.5f, 1), new(.5f, 1), new(.5f, 0), new(x, -4), new(8, height)));
        rope.Catches = false;
        return rope;
    }
}
