using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Workshop;

/// <summary>How many frames a second there are now.</summary>
public sealed class FPSBehaviour : Component
{
    protected override void Update()
    {
        if (UpdateState.MediumPriorityPrimeUpdate && Host.Clock.RealDelta > 0)
            Get<Label>()!.Text = $"{(int)(float)(1 / Host.Clock.RealDelta)} FPS";
    }
}

/// <summary>Who plays.</summary>
public sealed class PIDBehaviour : ThornEngineBehavior<PresentationContext>
{
    protected override void OnStart() =>
        Get<Label>()!.Text = Context?.GameModelContext?.PlayerModelReadOnly?.PlayerId is { Length: > 0 } id ? $"PID: {id}" : "";
}
