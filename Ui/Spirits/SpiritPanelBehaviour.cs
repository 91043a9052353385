/*
 * Builds and fills the card that portrays a spirit: frame, stones, picture, name and two numbers.
 * SpiritPanelBehaviour.Build creates the pieces and stores them in the fields, and Init then
 * writes one spirit into them, so Build has to come first. Init can be called again to show
 * another spirit on the same card. SpiritPieces holds the extension methods behind this, along
 * with page places and arrows that lists of spirits share.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Spirits;

/// <summary>A spirit on its card: who it is, how rare, and what it does for lunch.</summary>
public sealed class SpiritPanelBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// The fixed offsets in Build are made for this size: the second number runs from 96 to 174 of
    /// the 180 across, and from 148 to 180 of the 196 down. Change them together.
    /// </summary>
    public const float Width = 180,
        Height = 196;

    private Image _frame = null!,
        _stones = null!,
        _picture = null!;
    private Label _name = null!;
    private SpiritStatValueHolderBehaviour _capacity = null!,
        _regeneration = null!;

    public void Init(SpiritId spiritId)
    {
        // The id must have a definition; without one, reading the rarity below throws.
        var spirit = Context.GameModelContext.Definitions.GetSpiritDefinition(spiritId)!;
        var pictures = Host.Get<Assets>();
        _frame.Picture = pictures.Get<Picture>(RarityColorsConfig.FrameOf(spirit.Rarity));
        _stones.Picture = pictures.Get<Picture>(RarityColorsConfig.StonesOf(spirit.Rarity));
        // Not awaited: the name and the numbers are filled in without waiting for the picture.
        Context.AssetManager.SetCatalogSpriteAsync(_picture, Context.AssetManager.GetSpiritSpritePath(spiritId));
        LocalizationBehaviour.Handle(_name, spirit.NameLocaKey);
        _capacity.Init(spirit.EnergyCapacity);
        _regeneration.Init(spirit.EnergyRegeneration);
    }

    internal static SpiritPanelBehaviour Build(UiBuilder ui, in Place place)
    {
        SpiritPanelBehaviour panel = null!;
        // The panel is assigned inside the callback and returned after it, which relies on Piece
        // running the callback before it returns.
        ui.Piece("rare-spark", place, card =>
        {
            panel = card.Object.Add<SpiritPanelBehaviour>();
            panel._frame = card.Object.Get<Image>()!;
            panel._stones = card.Part<Image>("Stones", Place.Top(-9, 80, 22), static i => i.Catches = false);
            panel._picture = card.Part<Image>("Picture", Place.Top(14, 96, 96), static i => (i.KeepAspect, i.Catches) = (true, false));
            panel._name = card.Label("", SpiritPieces.Name, Place.Top(110, 160, 32), Align.Center);
            panel._capacity = card.SpiritStat("icons/lunch", Place.At(14, 148, 78, 32));
            panel._regeneration = card.SpiritStat("icons/clock", Place.At(96, 148, 78, 32));
        });
        return panel;
    }
}

/// <summary>One of the two numbers of a spirit.</summary>
public sealed class SpiritStatValueHolderBehaviour : ThornEngineBehavior<PresentationContext>
{
    public Label Value { get; set; } = null!;

    /// <summary>
    /// The sign is part of the text: 12 becomes "+12", and 0 becomes "+0".
    /// </summary>
    public void Init(int value) => Value.Text = $"+{value}";
}

public static class SpiritPieces
{
    /// <summary>
    /// Used for the name and for both numbers, so a change of size shows in all three. Text stays
    /// on one line.
    /// </summary>
    internal static readonly TextStyle Name = Styles.Strong with { Size = 22, Least = 15, Wraps = false };

    /// <summary>A card of 180 × 196 for a spirit; it shows the one that <see cref="SpiritPanelBehaviour.Init"/> names.</summary>
    public static SpiritPanelBehaviour SpiritCard(this UiBuilder ui, in Place place) => SpiritPanelBehaviour.Build(ui, place);

    /// <summary>One of several pages side by side, each as wide as the window of their list.</summary>
    internal static Place PagePlace(int page, int count) =>
        new(new((float)page / count, 0), new((page + 1f) / count, 1), new(.5f), default, default);

    /// <summary>To the page beside this one.</summary>
    internal static Button Arrow(this UiBuilder ui, in Place place, Action click, bool left = false)
    {
        var button = ui.Brass("", place, click, "icons/next");
        // One picture serves both directions: a scale of -1 across mirrors it for the arrow to the
        // left.
        if (left)
            button.Content!.LocalScale = new(-1, 1, 1);
        return button;
    }

    internal static SpiritStatValueHolderBehaviour SpiritStat(this UiBuilder ui, string icon, in Place place)
    {
        SpiritStatValueHolderBehaviour stat = null!;
        ui.Box("Stat", place, s =>
        {
            s.Icon(icon, Place.Left(0, 32, 32));
            var value = s.Label("", Name, Place.Fill(36, 0, 0, 0));
            // The label is made first, because the holder gets it while being added, and Init
            // writes to it without a check.
            stat = s.Object.Add<SpiritStatValueHolderBehaviour>(h => h.Value = value);
        });
        return stat;
    }
}
