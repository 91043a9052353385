using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Hud;

/// <summary>
/// A counter of what the player has of one material. It follows by itself, and counts finds when they have flown to it, not when the
/// rules give them.
/// </summary>
public abstract class PlayerCounterBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const float CountTime = 1;
    private const string HighlightInputName = "HighlightInput",
        DecrementInputName = "DecrementValueInput";

    private Tween? _count;
    private int _shown;

    public MaterialIdEnum MaterialId { get; set; }
    public Counter Frame { get; set; } = null!;
    public GraphController AnimGraphController { get; set; } = null!;

    /// <summary>What has arrived. Who spends finds that still fly has nothing for a moment, but never less.</summary>
    protected int Amount =>
        Math.Max(
            0,
            Context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialId)
                - Context.LootFloatManager.OnTheWay((int)MaterialId)
        );

    // ---- its life

    protected override void OnCreate()
    {
        RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        RegisterEvent<LootFloatManager.LootLandedEvent>(OnLanded);
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        UnregisterEvent<LootFloatManager.LootLandedEvent>(OnLanded);
    }

    protected override void OnEnable()
    {
        RegisterEvent<ResourceBehaviour.ResourceArrivedToUIElement>(OnArrived);
        LocalizationProvider.RegisterLanguageChangedEvent(Refresh);
        Refresh(instant: true);
    }

    protected override void OnDisable()
    {
        UnregisterEvent<ResourceBehaviour.ResourceArrivedToUIElement>(OnArrived);
        LocalizationProvider.UnregisterLanguageChangedEvent(Refresh);
    }

    // ---- what happens

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent e)
    {
        if (e.MaterialId != (int)MaterialId)
            return;
        Refresh();
        if (e.Amount < 0)
            ShowSpent(-e.Amount);
    }

    private void OnLanded(LootFloatManager.LootLandedEvent e)
    {
        if (e.MaterialId == (int)MaterialId)
            Refresh();
    }

    private void OnArrived(ResourceBehaviour.ResourceArrivedToUIElement e)
    {
        if (e.Item.Is(MaterialId))
            PlayHighlightAnimation();
    }

    protected void Refresh() => Refresh(instant: false);

    protected abstract void Refresh(bool instant);

    public void PlayHighlightAnimation() => AnimGraphController.Run(HighlightInputName, Transform);

    /// <summary>What was taken falls out of it.</summary>
    protected virtual void ShowSpent(int amount)
    {
        var color = Context.GameModelContext.Definitions.GetMaterialDefinition((int)MaterialId)?.Color ?? Vector4.One;
        AnimGraphController.Run(
            DecrementInputName,
            new GraphData(Transform)
            {
                ["ResourceDecrementValue"] = $"-{amount}",
                ["ResourceTextColor"] = color,
                ["ResourceTextColorTransparent"] = color with { W = 0 },
            }
        );
    }

    /// <summary>What is shown counts as reached at once, so that the next change begins there.</summary>
    protected void CountTo(int amount, bool instant, Func<int, string> text)
    {
        _count?.Kill();
        int from = _shown;
        _shown = amount;
        if (instant || from == amount)
            Frame.Text = text(amount);
        else
            _count = Host.Animate(from, amount, CountTime, x => Frame.Text = text((int)MathF.Round(x)), this);
    }
}

/// <summary>A plain number: tallies, lampstones, good word.</summary>
public sealed class MaterialCounterBehaviour : PlayerCounterBehaviour
{
    protected override void Refresh(bool instant) => CountTo(Amount, instant, static x => Styles.Thousands(x));
}
