/*
 * Shows one item of a pack as a tile: picture, text and two lights around it. Build makes the
 * parts, ShowData fills them, and only then may an animation start, because the flash is chosen by
 * the item. The animations are run by a GraphController on the tile's own transform. The flight to
 * a counter is not done here; the owner reads Item and Middle for it.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Shop;

/// <summary>One of the things in a pack: its picture, and how much of it, or what it does for lunch.</summary>
public sealed class ShopItemBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Image _shopImage = null!;
    private Label _text = null!;
    private GraphController _animGraphController = null!;
    /// <summary>
    /// Holds a default value until ShowData has run.
    /// </summary>
    private ItemVO _item;

    /// <param name="picture">how large</param>
    /// <param name="isWide">the number stands beside it, not below</param>
    internal static ShopItemBehaviour Build(UiBuilder ui, in Place place, float picture, bool isWide = false)
    {
        ShopItemBehaviour tile = null!;
        ui.Box("Item", place, box => tile = box.Object.Add<ShopItemBehaviour>(t =>
            {
                // A light is larger than the picture and shares its middle. For a picture of 160
                // the rays are 352, so they begin at (160 - 352) / 2 = -96, and -96 + 176 is 80,
                // the picture's own middle. The wide form adds the same 16 that the picture is
                // moved by. Both lights begin invisible and let presses through.
                Image Soft(string name, float size)
                {
                    var soft = box.Image(
                        "art/" + name,
                        isWide ? Place.Left(16 + (picture - size) / 2, size, size) : Place.Top((picture - size) / 2, size, size)
                    );
                    soft.Object.Name = name;
                    soft.Catches = false;
                    soft.Alpha = 0;
                    return soft;
                }
                Soft("rays", picture * 2.2f);
                Soft("glow", picture * 1.6f).Color = Inks.Glow with { W = 0 };
                t._shopImage = box.Part<Image>(
                    "Picture",
                    isWide ? Place.Left(16, picture, picture) : Place.Top(0, picture, picture),
                    static i => (i.KeepAspect, i.Catches) = (true, false)
                );
                t._text = box.Label(
                    "",
                    Styles.Number with
                    {
                        Size = isWide ? 44 : 34,
                        Least = 18,
                    },
                    isWide ? Place.Fill(picture + 24, 0, 12, 0) : Below(picture),
                    Align.Center
                );
                t._animGraphController = box.Object.Add<GraphController>(static g => g.Address = "Animations/ShopItem");
            }));
        return tile;
    }

    /// <summary>
    /// A strip as wide as the tile and 42 high, 2 beneath the picture. Together that is 44, which
    /// is what a tile's place needs in height beyond its picture.
    /// </summary>
    private static Place Below(float picture) => new(new(0, 1), Vector2.One, new(.5f, 1), new(0, -picture - 2), new(0, 42));

    public ItemVO Item => _item;

    /// <param name="offerVisualId">a picture of its own; 0: that of the thing</param>
    /// <param name="hasSingleSmallCardVisual">it is all there is, so it also says its name</param>
    public void ShowData(ItemVO item, int offerVisualId, bool hasSingleSmallCardVisual)
    {
        // Comes first, since SetMaterial and the animations read the field and not the parameter.
        _item = item;
        // Only the second way needs a definition, and it names a fallback picture that depends on
        // whether the item is a material.
        if (offerVisualId < 1)
            Context.AssetManager.SetItemVoSpriteUI(_shopImage, item);
        else
            Context.AssetManager.SetCatalogSpriteAsync(
                _shopImage,
                new(
                    "Sprites/Offers/" + Context.GameModelContext.Definitions.Get<OfferVisualDefinition>(offerVisualId).Sprite,
                    item.Id == ItemType.Material ? "icons/placeholder_material_shop" : "icons/missing"
                )
            );
        SetMaterial(hasSingleSmallCardVisual);
        // SetMaterial leaves the text of a spirit empty, so the row of ShowWorth can take its
        // place. ShowWorth adds a row and removes none, so a tile should be given a spirit just
        // once.
        if (item.IsSpirit && Context.GameModelContext.Definitions.GetSpiritDefinition(new(item.Value)) is { } spirit)
            ShowWorth(spirit);
    }

    private void SetMaterial(bool hasSingleSmallCardVisual)
    {
        var definitions = Context.GameModelContext.Definitions;
        // The order of the material cases matters: a material that is alone in its pack shows its
        // name in developer mode too. Otherwise 1500 of material 3 reads 1500[3] there. A facility
        // without a definition, and every other kind of item, ends at the empty text.
        _text.Text = _item.Id switch
        {
            ItemType.Facility when definitions.GetFacilityDefinition(new(_item.Value)) is { } house => house.Type == FacilityTypeEnum.Regen
                ? $"+{house.Amount}{Unit("GUI297")}"
                : $"+ {house.Amount}",
            ItemType.Material when hasSingleSmallCardVisual => Styles.Thousands(_item.Amount) + Unit(ItemTipBehaviour.NameOf(_item)),
            ItemType.Material when Context.GameModelContext.IsDeveloperMode => $"{_item.Amount}[{_item.Value}]",
            ItemType.Material => Styles.Thousands(_item.Amount),
            _ => "",
        };
    }

    /// <summary>How much lunch somebody keeps warm, and how much comes back each hour.</summary>
    private void ShowWorth(SpiritDefinition spirit) =>
        Object.With(ui =>
            ui.Row(
                _text.Rect.Place,
                2,
                row =>
                {
                    // Capacity and hourly return stand side by side, each behind its icon, in the
                    // place that the text would have had.
                    foreach (
                        var (icon, value) in new[] { ("icons/lunch", spirit.EnergyCapacity), ("icons/clock", spirit.EnergyRegeneration) }
                    )
                    {
                        row.Icon(icon, Place.At(0, 0, 24, 24));
                        row.Label($"+{value} ", Styles.Strong with { Size = 20, Wraps = false }, Place.At(0, 0, 0, 34))
                            .Object.Add<LayoutItem>();
                    }
                },
                static r => r.Align = Align.Center
            )
        );

    /// <summary>
    /// The space is inside the size tag, so the gap before the unit is small as well.
    /// </summary>
    private static string Unit(string key) => $"<size=22> {LocalizationProvider.Translate(key)}</size>";

    public void StartFlashAnimation() => _animGraphController.Run(_item.IsSpirit ? "OnFlashWithSunEvent" : "OnFlashEvent", Transform);

    /// <summary>Somebody who moves in goes up; everything else flies to its counter, which is the owner's to begin.</summary>
    public void StartCollectAnimation() => _animGraphController.Run("OnCollectEvent", Transform);

    /// <summary>
    /// Where the item's flight begins; it follows the picture and not the whole tile, which is
    /// higher.
    /// </summary>
    internal Vector2 Middle => _shopImage.Rect.Center;
}
