/*
 * Writes the capacity or the hourly regeneration of the energy bar, chosen by Type, and the text
 * that explains it. ShowNow sets both at once; OnChanged lets the number count from the old value
 * to the new one. Changes are heard only while this is enabled, so ShowNow has to be called
 * afterwards to catch up. Type and the labels must be set before either runs.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Facilities;

/// <summary>The number that a house is about: how much lunch fits into the box, or how much comes back in an hour.</summary>
public sealed class EnergyValueBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// The value last aimed at, not the one on screen: a change in the middle of a count starts
    /// from the former target.
    /// </summary>
    private int _shown;
    private Tween? _count;

    public FacilityTypeEnum Type { get; set; }
    public Label Label { get; set; } = null!;
    public GraphController Graph { get; set; } = null!;

    /// <summary>What the house is good for.</summary>
    public Label About { get; set; } = null!;

    private int Value =>
        Context.GameModelContext.EnergyBarModelReadOnly is var bar && Type == FacilityTypeEnum.Capacity
            ? bar.GetCapacity()
            : bar.GetRegenerationRatePerHour();

    protected override void OnEnable() => RegisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnChanged);

    protected override void OnDisable() => UnregisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnChanged);

    public void ShowNow()
    {
        _count?.Kill();
        Write(_shown = Value);
        Explain();
    }

    /// <summary>Also what comes after the next place, for whoever has nothing to put there yet, and no empty one.</summary>
    private void Explain()
    {
        var model = Context.GameModelContext;
        var (about, first) =
            Type == FacilityTypeEnum.Capacity
                ? ("FACILITY_CAPACITY_ABOUT", "FACILITY_CAPACITY_FIRST")
                : ("FACILITY_REGENERATION_ABOUT", "FACILITY_REGENERATION_FIRST");
        // The hint needs all three: no facility of the type, no empty place for it, and either a
        // zero count from the slots model or a place for sale.
        bool isNext =
            model.FacilitiesModelReadOnly.CountFacilitiesOfType(Type) == 0
            && !model
                .FacilitySlotsModelReadOnly.GetAllSlots()
                .Any(s => s.FacilityDefinition == null && model.Definitions.GetFacilityBuildingSlotDefinition(s.DefinitionId)?.Type == Type)
            && (model.FacilitySlotsModelReadOnly.CountFacilitiesOfType(Type) == 0 || FacilitiesPopupBehaviour.PlaceForSale(Type) != null);
        // The cheapest price in coins. A definition without one counts as int.MaxValue and loses
        // to the others: 500, none and 200 give 200. Min needs at least one definition, even when
        // no hint is shown.
        int price = model
            .Definitions.GetFacilityDefinitions(Type)
            .Min(static f => f.PurchasePrice?.GetMaterialAmount((int)MaterialIdEnum.COINS) ?? int.MaxValue);
        About.Text = LocalizationProvider.Translate(about) + (isNext ? $"\n{LocalizationProvider.Translate(first, price)}" : "");
    }

    private void OnChanged(EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent _)
    {
        _count?.Kill();
        int from = _shown;
        _shown = Value;
        Explain();
        _count = Host.Animate(from, _shown, .6f, x => Write((int)MathF.Round(x)), this);
    }

    public void PlayHighlightAnimation() => Graph.Run("StatBounce");

    private void Write(int value) => Label.Text = Type == FacilityTypeEnum.Capacity ? $"{value}" : $"+{value}";
}
