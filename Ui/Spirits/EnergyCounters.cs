/*
 * Shows the energy amount against its capacity, and the regeneration per hour. Both components
 * write the model's values when they are enabled and when one of their events arrives, and both
 * can count towards other numbers without touching the model. Each keeps its running count in
 * _count and kills it before it writes the model's values, so an older animation cannot paint over
 * a newer number.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Spirits;

/// <summary>
/// Lunch in the box, and how much fits into it. It can count to what a spirit would make of it; the next change shows what is true.
/// </summary>
public sealed class EnergyMaxCapacityBehaviour : ThornEngineBehavior<PresentationContext>
{
    public const float ANIMATION_DURATION = .25f;
    private static readonly Vector4 MainEnergyColor = Inks.Ink,
        TotalEnergyColor = Inks.SoftInk;

    private Tween? _count;

    public ResourceBehaviour Resource { get; set; } = null!;
    public GraphController Graph { get; set; } = null!;

    /// <summary>
    /// Events are heard only between OnEnable and OnDisable, so a change in the meantime goes
    /// unnoticed; the update at the end makes up for it.
    /// </summary>
    protected override void OnEnable()
    {
        RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        RegisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnCapacityChanged);
        UpdateComponents();
    }

    protected override void OnDisable()
    {
        UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        UnregisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnCapacityChanged);
    }

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent _) => UpdateComponents();

    private void OnCapacityChanged(EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent _) => UpdateComponents();

    public void UpdateComponents()
    {
        // Without the kill, the next step of a running count would replace the true numbers with
        // those of the preview.
        _count?.Kill();
        var model = Context.GameModelContext;
        UpdateText(model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY), model.EnergyBarModelReadOnly.GetCapacity());
    }

    private void UpdateText(int energyAmount, int energyMax)
    {
        // SetText below opens the first colour, the closing tag in front of the capacity ends it,
        // and the last closing tag ends the second. Moving one of them leaves a tag unpaired.
        string text = LocalizationProvider.Translate("GUI069", energyAmount, $"</color>{TotalEnergyColor.ToRichTextTag()}{energyMax}");
        Resource.SetText($"{MainEnergyColor.ToRichTextTag()}{text}</color>");
        Resource.SetSlider(true, energyAmount, energyMax);
    }

    /// <summary>Both numbers in step, on the screen only.</summary>
    public void InterpolateEnergyAmount(int energyFrom, int capacityFrom, int energyTo, int capacityTo)
    {
        if (energyFrom == energyTo && capacityFrom == capacityTo)
            return;
        _count?.Kill();
        // One progress from 0 to 1 drives both numbers, so they arrive together however far each
        // has to go: from 30 of 50 to 30 of 60, halfway shows 30 of 55.
        _count = Host.Animate(
            0,
            1,
            ANIMATION_DURATION,
            t => UpdateText(Between(energyFrom, energyTo, t), Between(capacityFrom, capacityTo, t)),
            this
        );
    }

    /// <summary>
    /// Rounded to the nearest, as a bare cast would lag behind: from 10 to 13 at t = .9 gives 12.7,
    /// shown as 13 and not 12.
    /// </summary>
    private static int Between(int from, int to, float t) => (int)MathF.Round(float.Lerp(from, to, t));

    public void PlayHighlightAnimation() => Graph.Run("StatBounce");
}

/// <summary>How much lunch comes back in an hour; it can count to what a spirit would make of it.</summary>
public sealed class EnergyInHourInfoBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Tween? _count;

    public ResourceBehaviour Resource { get; set; } = null!;
    public GraphController Graph { get; set; } = null!;

    protected override void OnEnable()
    {
        RegisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnRegenerationChanged);
        UpdateComponents();
    }

    protected override void OnDisable() => UnregisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnRegenerationChanged);

    private void OnRegenerationChanged(EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent _) => UpdateComponents();

    public void UpdateComponents()
    {
        _count?.Kill();
        UpdateText(Context.GameModelContext.EnergyBarModelReadOnly.GetRegenerationRatePerHour());
    }

    private void UpdateText(int ratePerHour) => Resource.SetText(LocalizationProvider.Translate("GUI070", ratePerHour));

    public void InterpolateAmount(int from, int to)
    {
        _count?.Kill();
        // Here the tween runs over the rate itself, so its steps are fractions and become whole
        // numbers just before they are shown.
        _count = Host.Animate(from, to, EnergyMaxCapacityBehaviour.ANIMATION_DURATION, x => UpdateText((int)MathF.Round(x)), this);
    }

    public void PlayHighlightAnimation() => Graph.Run("StatBounce");
}
