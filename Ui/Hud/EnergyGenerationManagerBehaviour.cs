using Quarrymoor.Client.Framework;
using Quarrymoor.Model;
using Quarrymoor.Model.Materials;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Hud;

/// <summary>Energy comes back with time, and is worked out when somebody looks: here somebody looks now and then.</summary>
public sealed class EnergyGenerationManagerBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const int Frames = 300;

    protected override void Update()
    {
        if (Host.Clock.Frame % Frames == 0)
            Context.GameModelContext.Process(new RecalculateEnergyInput(), GameModelContext.CommandProcessorType.Client);
    }
}
