/*
 * Shows one spirit with picture, name and rarity, and below them the figures that matter for the
 * task at hand. Build creates the figures for both tasks in the same strip; Init fills them all
 * and then switches on those that belong to the given type. The same panel can therefore go from
 * one spirit or type to another by calling Init again. PlayHighlightAnimation only runs a graph
 * and changes no values.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Spirits;

/// <summary>One spirit, larger: what it does for lunch, or how much dust it leaves.</summary>
public sealed class SpiritInfoPanelBehaviour : ThornEngineBehavior<PresentationContext>
{
    public enum SpiritInfoTypeEnum
    {
        SPIRIT_PLACEMENT = 1,
        DUSTING = 2,
    }

    private Label _spiritNameText = null!;
    private Image _stones = null!;
    private SpiritStatValueHolderBehaviour _capacity = null!,
        _energyRecharge = null!,
        _dust = null!;
    private GraphController _graph = null!;

    public Image SpiritImage { get; private set; } = null!;

    internal static SpiritInfoPanelBehaviour Build(UiBuilder ui, in Place place)
    {
        // Assigned inside the callback, so Box must have run it by the time the panel is returned.
        SpiritInfoPanelBehaviour panel = null!;
        ui.Box("Info", place, info =>
        {
            panel = info.Object.Add<SpiritInfoPanelBehaviour>();
            panel._graph = info.Object.Add<GraphController>(static g => g.Address = "Animations/Facility");
            panel.SpiritImage = info.Part<Image>("Picture", Place.Top(0, 152, 152), static i => (i.KeepAspect, i.Catches) = (true, false));
            panel._spiritNameText = info.Label("", Styles.Heading, Place.Top(158, 260, 40), Align.Center);
            panel._stones = info.Part<Image>("Stones", Place.Top(200, 80, 22), static i => i.Catches = false);
            info.Box("Stat", Place.Top(234, 200, 40), stat =>
            {
                // Lunch and clock stand side by side in the 200 wide strip, from 14 to 98 and from
                // 110 to 194. Dust sits in the middle and would overlap both, which is why Init
                // never shows it together with them.
                panel._capacity = stat.SpiritStat("icons/lunch", Place.At(14, 0, 84, 40));
                panel._energyRecharge = stat.SpiritStat("icons/clock", Place.At(110, 0, 84, 40));
                panel._dust = stat.SpiritStat("art/dust", Place.Center(84, 40));
            });
        });
        return panel;
    }

    public void Init(SpiritId definitionId, SpiritInfoTypeEnum typeEnum)
    {
        var spirit = Context.GameModelContext.Definitions.GetSpiritDefinition(definitionId)!;
        LocalizationBehaviour.Handle(_spiritNameText, spirit.NameLocaKey);
        _stones.Picture = Host.Get<Assets>().Get<Picture>(RarityColorsConfig.StonesOf(spirit.Rarity));
        Context.AssetManager.SetCatalogSpriteAsync(SpiritImage, Context.AssetManager.GetSpiritSpritePath(definitionId).Large);
        _capacity.Init(spirit.EnergyCapacity);
        _energyRecharge.Init(spirit.EnergyRegeneration);
        // Without dusting data the rewards aren't touched and the figure is 0. With data,
        // DustingRewards must have a value, or this throws.
        _dust.Init(spirit.DustingJsonRaw == null ? 0 : spirit.DustingRewards!.Value.GetMaterialAmount((int)MaterialIdEnum.DUST));
        bool isDusting = typeEnum == SpiritInfoTypeEnum.DUSTING;
        // Each figure is set on or off every time, so nothing stays behind from an earlier Init of
        // the other type.
        _capacity.Object.Active = !isDusting;
        _energyRecharge.Object.Active = !isDusting;
        _dust.Object.Active = isDusting;
    }

    public void PlayHighlightAnimation() => _graph.Run("StatBounce");
}
