/*
 * Shows a lantern for sale and carries out its purchase. Build creates the objects and must come
 * before Init, which supplies the price and the action to run once the lantern is bought. A
 * purchase from the card goes through OnBuyButton, one from the info sheet through the action that
 * OnInfoButton hands over; both end in _onBought with this item. The hide, fade and animation
 * methods leave their timing to the caller. The Lanterns helpers derive picture, object name and
 * door colour from the box's name key.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;

namespace Quarrymoor.Ui.Spirits;

/// <summary>
/// One lantern, and below it its card with chances and price. A tap on the lantern tells who might come. When it was paid, a copy without
/// a card takes its place and opens.
/// </summary>
public sealed class SpiritBoxItemBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Image _lantern = null!,
        _glow = null!,
        _notification = null!;
    private SceneObject _mainHolder = null!;
    private Group _controls = null!;
    private MultiMaterialBuyButtonBehaviour _buyButton = null!;
    private GraphController _animGraphController = null!;
    private Action<SpiritBoxItemBehaviour> _onBought = null!;

    public SpiritBoxDefinition BoxDefinition { get; private set; } = null!;

    private bool IsCenter => BoxDefinition.SlotPosition == SpiritSlotPositionEnum.Center;

    // ---- how it looks

    /// <param name="isInteractive">else it is the copy, on which nothing can be pressed</param>
    internal static SpiritBoxItemBehaviour Build(UiBuilder ui, in Place place, SpiritBoxDefinition box, bool isInteractive)
    {
        SpiritBoxItemBehaviour item = null!;
        ui.Box("Lantern", place, b =>
        {
            // BoxDefinition has to be set while the component is added, because BuildLantern and
            // BuildCard read size, colour, picture and chances from it right after.
            item = b.Object.Add<SpiritBoxItemBehaviour>(i => i.BoxDefinition = box);
            item._mainHolder = b.Box("Main", Place.Fill(), main =>
            {
                item.BuildLantern(main, isInteractive);
                // The field gets its value only when Part returns, so BuildCard can't use
                // _controls. Interactable also serves later, in ShowWhetherItCanBePaid, to tell
                // the copy from the lantern for sale.
                item._controls = main.Part<Group>("Controls", Place.Fill(), g => g.Interactable = isInteractive, item.BuildCard);
            }).Object;
        });
        return item;
    }

    private void BuildLantern(UiBuilder ui, bool isInteractive)
    {
        var size = IsCenter ? new Vector2(232, 290) : new(192, 240);
        ui.Box("Shape", new Place(new(.5f, 1), new(.5f, 1), new(.5f, 0), new(0, 10), size), shape =>
        {
            _animGraphController = shape.Object.Add<GraphController>(static g => g.Address = "Animations/Lantern");
            _glow = shape.Image("art/glow", Place.Fill(-90, -10, -90, -90));
            _glow.Object.Name = "Glow";
            _glow.Catches = false;
            _glow.Color = BoxDefinition.Color with { W = .75f };
            _lantern = shape.Image(BoxDefinition.PictureOf(), Place.Fill());
            (_lantern.Object.Name, _lantern.KeepAspect) = ("Picture", true);
            // The copy stops here, without button or name, so a name such as spirit_box_tin
            // belongs to the lantern that can be pressed.
            if (!isInteractive)
                return;
            _lantern.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", true)).SetClick(OnInfoButton);
            _lantern.Named($"spirit_box_{BoxDefinition.ShortName()}");
        });
    }

    private void BuildCard(UiBuilder ui) => ui.Piece("card", Place.Fill(), card =>
        {
            card.Text(
                BoxDefinition.NameLocaKey,
                Styles.Strong with
                {
                    Wraps = false,
                    Least = 16,
                },
                new Place(new(0, 1), Vector2.One, new(.5f, 1), new(0, -12), new(-24, 36)),
                Align.Center
            );
            card.Row(
                new Place(new(0, 1), Vector2.One, new(.5f, 1), new(0, -48), new(-12, 72)),
                2,
                row =>
                {
                    var definitions = Context.GameModelContext.Definitions;
                    var chances = definitions.ChancesOf(BoxDefinition.Id).ToList();
                    // With three chances the row takes 3 * 68 + 66 for the hour + 3 gaps of 2 =
                    // 276. With four the hour box shrinks as well: 5 * 55 + 4 * 2 = 283.
                    float width = chances.Count > 3 ? 55 : 68; // the narrowest card has room for four, too
                    foreach (var (rarity, chance) in chances)
                        row.Box("Chance", Place.At(0, 0, width, 72), one =>
                        {
                            one.Image(RarityColorsConfig.StonesOf(rarity), Place.Top(0, width, 20)).KeepAspect = true;
                            one.Text($"RARITY_{rarity.Id}", SpiritPieces.Name, Place.Top(22, width, 24), Align.Center);
                            // Rounded to whole percents, so the figures need not add up to 100:
                            // three equal chances read 33 each. The no-break space keeps number
                            // and sign together.
                            one.Label($"{chance * 100:0}\u00A0%", SpiritPieces.Name, Place.Bottom(0, width, 26), Align.Center);
                        });
                    row.Box("Hour", Place.At(0, 0, MathF.Min(66, width), 72), one =>
                    {
                        one.Icon("icons/lunch", Place.Top(-6, 30, 30));
                        one.Text(
                            "RING_HOUR",
                            SpiritPieces.Name with
                            {
                                Color = Inks.SoftInk,
                            },
                            Place.Top(22, MathF.Min(66, width), 24),
                            Align.Center
                        );
                        // Regenerations of 4, 2 and 9 read "+2 - 9"; a single spirit gives its
                        // number twice, as in "+4 - 4".
                        one.Label(
                            "+" + SpiritChances.GetProbabilityWeightRange(BoxDefinition.Id, definitions),
                            SpiritPieces.Name with
                            {
                                Color = Inks.SoftInk,
                            },
                            Place.Bottom(0, MathF.Min(66, width), 26),
                            Align.Center
                        );
                    });
                },
                static r => r.Align = Align.Center
            );
            _buyButton = card.BuyButton(new Place(Vector2.Zero, new(1, 0), new(.5f, 0), new(0, 20), new(-40, 62)), prices: 1);
            _notification = card.Mark("!");
        });

    // ---- what it tells

    /// <param name="onBought">null for the copy</param>
    public void Init(Action<SpiritBoxItemBehaviour>? onBought)
    {
        // Null leaves the field as it was, which on a fresh copy means unset. That holds because
        // the copy's controls can't be pressed; code must not call OnBuyButton on it either.
        if (onBought != null)
            _onBought = onBought;
        // Undoes an earlier HideMainHolder.
        _mainHolder.Active = true;
        // Prices must be set and have at least one entry, or this throws. The button shows the
        // first entry, while HasEnoughMaterials and OnBuyButton take Prices as a whole.
        var price = BoxDefinition.Prices!.Value.All[0];
        _buyButton.Init(BuyButtonType.Preferred, [price], OnBuyButton, LocalizationProvider.Translate("LANTERN_FIND"));
        _buyButton.MarkWhatIsMissing();
        ShowWhetherItCanBePaid();
    }

    /// <summary>It glows, and says so unless it costs lampstones.</summary>
    internal void ShowWhetherItCanBePaid()
    {
        bool canBePaid = HasEnoughMaterials();
        var price = BoxDefinition.Prices!.Value.All[0];
        // A shard price that can be met gives mark on, label off, glow at .75; one that can't
        // gives mark off, label on, glow at .4. A gem price that can be met only brightens the
        // glow. Nothing here listens for changed materials, so the caller has to ask again.
        _notification.Object.Active = _controls.Interactable && canBePaid && !price.IsGem;
        // what lies in chests is found before it pays
        _buyButton.Label.Object.Active = !canBePaid && price.IsShard;
        _glow.Color = BoxDefinition.Color with { W = canBePaid ? .75f : .4f };
    }

    public bool HasEnoughMaterials() => Context.GameModelContext.MaterialsModelReadOnly.HasEnough(BoxDefinition.Prices);

    /// <summary>
    /// The purchase is sent from within Pay's callback, and the lantern opens only if Do returns
    /// true. On false _onBought isn't called.
    /// </summary>
    public void OnBuyButton() => Context.Pay(BoxDefinition.Prices, () =>
        {
            if (Context.Do(new SpiritBoxPurchaseSpiritInput(BoxDefinition.Id)))
                _onBought(this);
        });

    /// <summary>
    /// The action reads _onBought when it runs, not when the sheet opens, so a later Init still
    /// counts.
    /// </summary>
    private void OnInfoButton() => Context.PopupManager.Open(new LanternInfo(BoxDefinition.Id, () => _onBought(this)));

    internal RectTransform BuyButton => _buyButton.Button.Rect;

    public void HideMainHolder() => _mainHolder.Active = false;

    /// <summary>
    /// Fades the card alone; lantern and glow lie outside _controls and stay in view.
    /// </summary>
    public void PlayHideControlsAnimation() => _controls.FadeTo(0, .3f);

    public void PlayIdleAnimation() => _animGraphController.Run("Idle");

    /// <summary>Shakes, louder and louder, until somebody comes.</summary>
    public void PlayOpenAnimation() => _animGraphController.Run("Open");
}

/// <summary>
/// Everything here hangs on the second word of NameLocaKey: BOX_DRIPPING_LANTERN gives "dripping",
/// the picture art/lantern-dripping and the metal 0x9FD3EA. Renaming a key therefore means renaming
/// the picture and the case in MetalOf too. Words without a case get the last colour.
/// </summary>
internal static class Lanterns
{
    /// <summary>"tin" for BOX_TIN_LANTERN: so its picture is called, and so lessons call it.</summary>
    public static string ShortName(this SpiritBoxDefinition box) =>
        box.NameLocaKey.Split('_') is [_, var name, ..] ? name.ToLowerInvariant() : "";

    public static string PictureOf(this SpiritBoxDefinition box) => $"art/lantern-{box.ShortName()}";

    /// <summary>What its doors are made of, once they stand open.</summary>
    public static Vector4 MetalOf(this SpiritBoxDefinition box) =>
        Tint.Of(
            box.ShortName() switch
            {
                "glass" => 0xF8D277,
                "humming" => 0xA981B4,
                "dripping" => 0x9FD3EA,
                "brick" => 0xC4775A,
                "green" => 0xCB8E55,
                _ => 0xB7C6CE,
            }
        );
}
