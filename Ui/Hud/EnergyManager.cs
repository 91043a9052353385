using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Hud;

/// <summary>Says when the lunch box will be full, for whoever wants to be told.</summary>
public sealed class EnergyManager(PresentationContext context)
{
    /// <summary>0 where nothing comes back; below 0 when there is more than fits.</summary>
    public int GetFullEnergyRaiseEstimateSeconds()
    {
        var bar = context.GameModelContext.EnergyBarModelReadOnly;
        if (bar.GetRegenerationRatePerHour() is var rate && rate == 0)
            return 0;
        double seconds = Math.Round(
            (bar.GetCapacity() - context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY))
                / (double)rate
                * 3600
        );
        if (seconds is >= int.MinValue and <= int.MaxValue)
            return (int)seconds;
        Log.Warning($"GetFullEnergyRaiseEstimateSeconds - int32 overflow: {seconds}");
        return 0;
    }
}

public static class EnergyContext
{
    extension(PresentationContext context)
    {
        public EnergyManager EnergyManager => context.Find<EnergyManager>() ?? context.Add(new EnergyManager(context));
    }
}
