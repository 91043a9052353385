/*
 * Tells which spirits a lantern can bring and how likely each rarity is, with a button to buy it
 * on the spot. Build lays out empty holders; Init looks up the box and has ShowSpirits and
 * ShowProbability clear and refill them. Both get their lists from the SpiritChances extensions,
 * so medals and percentages rest on the same weights. The sheet doesn't open the lantern itself:
 * when the buy button reports back, it closes and calls the Bought action it was handed.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Spirits;

/// <summary>What there is to know about a lantern before it is opened.</summary>
/// <param name="Bought">it was paid here, and can be opened</param>
public sealed record LanternInfo(SpiritBoxId Box, Action Bought) : IShownBy<SpiritBoxInfoPopupBehaviour>;

/// <summary>Who might come out of a lantern, and how likely that is.</summary>
public sealed class SpiritBoxInfoPopupBehaviour : PopupOf<LanternInfo>
{
    /// <summary>
    /// Indexed by rarity id minus one, so ids must run from 1 to 4: id 1 reads GUI090, id 4 reads
    /// GUI093. A fifth rarity needs a key here, else ShowProbability throws.
    /// </summary>
    private static readonly string[] RarityKeys = ["GUI090", "GUI091", "GUI092", "GUI093"];

    private Label _name = null!;
    private Grid _spiritsHolder = null!;
    private Stack _chancesHolder = null!;
    private BuySpiritBoxButtonBehaviour _buyButton = null!;

    protected override void Build(UiBuilder ui) =>
        ui.Paper(
            680,
            568,
            "POPUP_SPIRIT_BOX_INFO",
            paper =>
            {
                _name = paper.Label("", Styles.Heading, Place.Top(44, 600, 40), Align.Center);
                _spiritsHolder = paper.Grid(Place.Top(92, 592, 244), new(76, 76), new(24, 8), static _ => { });
                _chancesHolder = paper.Row(Place.Top(352, 600, 84), 10, static _ => { }, static r => r.Align = Align.Center);
                _buyButton = BuySpiritBoxButtonBehaviour.Build(paper, Place.Bottom(32, 300, 84));
                _buyButton.Named("spirit_box_buy");
            },
            OnClosePopup
        );

    protected override void Init(LanternInfo info)
    {
        var definitions = Context.GameModelContext.Definitions;
        var box = definitions.Get<SpiritBoxDefinition>(info.Box.Id);
        LocalizationBehaviour.Handle(_name, box.NameLocaKey);
        // Medals are limited to the rarities in ShowRarityItems, while the chances below cover all
        // that can be drawn. A rarity can thus have a percentage and no medal.
        ShowSpirits([.. definitions.SpiritsIn(box.Id).Where(s => box.ShowRarityItems.Contains(s.Rarity))]);
        ShowProbability([.. definitions.ChancesOf(box.Id)]);
        _buyButton.Init(box.Id, () =>
        {
            OnClosePopup();
            info.Bought();
        });
    }

    /// <summary>In three rows at most.</summary>
    private void ShowSpirits(IReadOnlyCollection<SpiritDefinition> spirits)
    {
        _spiritsHolder.Object.DestroyChildren();
        // Five columns of 76 with gaps of 24 make 5 * 76 + 4 * 24 = 476, and three such rows hold
        // 15. From the 16th spirit on, the gaps shrink to 10 and the width grows to 592, which
        // seven columns fill: 7 * 76 + 6 * 10.
        bool isFull = spirits.Count > 3 * 5;
        _spiritsHolder.Rect.Width = isFull ? 592 : 476;
        (_spiritsHolder.Columns, _spiritsHolder.Spacing) = (isFull ? SpiritBoxDefinition.MostShown / 3 : 5, new(isFull ? 10 : 24, 8));
        _spiritsHolder.Object.With(grid =>
        {
            foreach (var spirit in spirits.OrderBy(static s => s.RarityRaw))
                grid.Piece("medal", Place.Fill(), medal =>
                {
                    var picture = medal.Part<Image>("Spirit", Place.Center(54, 54), static i => i.KeepAspect = true);
                    Context.AssetManager.SetCatalogSpriteAsync(picture, Context.AssetManager.GetSpiritSpritePath(spirit.Id));
                }).Color = RarityColorsConfig.GetRarityColor(spirit.Rarity);
        });
    }

    private void ShowProbability(IReadOnlyCollection<(SpiritRarityId Rarity, float Chance)> chances)
    {
        _chancesHolder.Object.DestroyChildren();
        // Three insets of 184 with two gaps of 10 take 572 of the row's 600.
        float width = chances.Count > 3 ? 146 : 184; // four of them fill the sheet
        _chancesHolder.Object.With(row =>
        {
            foreach (var (rarity, chance) in chances)
                row.Piece("inset", Place.At(0, 0, width, 84), inset =>
                {
                    inset.Image(RarityColorsConfig.StonesOf(rarity), Place.Top(12, 80, 22));
                    LocalizationBehaviour.Handle(
                        inset.Label("", Styles.Strong with { Wraps = false, Least = 15 }, Place.Bottom(8, width - 14, 36), Align.Center),
                        RarityKeys[rarity.Id - 1],
                        $"{chance * 100:0}"
                    );
                });
        });
    }
}
