using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Settings;

namespace Quarrymoor.Ui.Hud;

/// <summary>Lunch: how much there is of how much there can be. What was just spent drains out of the bar.</summary>
public sealed class EnergyCounterBehaviour : PlayerCounterBehaviour
{
    private const float DrainTime = .5f;

    /// <summary>Of the capacity in "35 / 60".</summary>
    private const string ENERGY_CUSTOM_COLOR = "#6A4A35";

    private Tween? _drain;

    public Slider DecrementBar { get; set; } = null!;

    private int Capacity => Context.GameModelContext.EnergyBarModelReadOnly.GetCapacity();
    private int Most => Capacity is > 0 and var capacity ? capacity : MaxEnergy(Amount);

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnCapacityChanged);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        UnregisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnCapacityChanged);
    }

    protected override void OnEnable()
    {
        DecrementBar.Value = 0;
        base.OnEnable();
    }

    private void OnCapacityChanged(EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent _) => Refresh();

    protected override void Refresh(bool instant)
    {
        int amount = Amount,
            capacity = Capacity,
            most = Most;
        CountTo(amount, instant, x => EnergyText(x, capacity));
        Frame.Bar!.Value = most == 0 ? 1 : (float)amount / most;
    }

    protected override void ShowSpent(int amount)
    {
        base.ShowSpent(amount);
        _drain?.Kill();
        DecrementBar.Value = Most == 0 ? 0 : (float)amount / Most;
        _drain = DecrementBar.ValueTo(0, DrainTime);
    }

    /// <summary>Counts both numbers on the screen only, in step: a popup shows what a spirit or a pile of wood has changed.</summary>
    public void InterpolateEnergyAmount(int energyFrom, int capacityFrom, int energyTo, int capacityTo)
    {
        if (energyFrom == energyTo && capacityFrom == capacityTo)
            return;
        Host.Animate(
            0,
            1,
            ResourceBehaviour.ANIMATION_DURATION,
            t => Frame.Text = EnergyText(Between(energyFrom, energyTo, t), Between(capacityFrom, capacityTo, t)),
            this
        );
    }

    private static int Between(int from, int to, float t) => (int)MathF.Round(from + (to - from) * t);

    private static string EnergyText(int energy, int capacity) => $"{energy} / <color={ENERGY_CUSTOM_COLOR}>{capacity}</color>";

    // ---- the bar of somebody whose capacity is not known

    /// <summary>The most that this player was seen with; at first what everybody begins with.</summary>
    private static int MaxEnergy(int amount)
    {
        var prefs = Context.PrefsManager;
        int most = prefs.GetInt(PrefsManager.MaxEnergyValueKey, -1);
        if (most == -1)
            most = Context.GameModelContext.Definitions.GetGameStartDefinition().Rewards?.GetMaterialAmount((int)MaterialIdEnum.ENERGY)
                is >= 1
                    and var first
                ? first
                : 100;
        if (amount <= most)
            return most;
        prefs.SetInt(PrefsManager.MaxEnergyValueKey, amount);
        return amount;
    }

    public static void ResetMaxEnergyValue(PresentationContext context) => context.PrefsManager.SetInt(PrefsManager.MaxEnergyValueKey, -1);
}
