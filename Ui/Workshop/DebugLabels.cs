/*
 * Three small components that write a reading into the Label on their own object, which must be
 * there: frame rate, counts of what stands in the scene, and the player's id.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World;
using Quarrymoor.World.Location.Actors;
using Quarrymoor.World.Location.Objects;

namespace Quarrymoor.Ui.Workshop;

/// <summary>How many frames a second there are now.</summary>
public sealed class FPSBehaviour : Component
{
    protected override void Update()
    {
        // A delta of 0 is skipped, as it can't be divided by. The fraction is cut off: 0.0167
        // seconds give 59.
        if (UpdateState.MediumPriorityPrimeUpdate && Host.Clock.RealDelta > 0)
            Get<Label>()!.Text = $"{(int)(float)(1 / Host.Clock.RealDelta)} FPS";
    }
}

/// <summary>How much stands in the place, counted once a second.</summary>
public sealed class DebugPanelAssetsCounterStatsBehaviour : ThornEngineBehavior<PresentationContext>
{
    private float _oneSecUpdate;

    protected override void Update()
    {
        // Begins at 0, so the first update counts at once.
        if ((_oneSecUpdate -= Host.Clock.Delta) > 0)
            return;
        _oneSecUpdate = 1;
        var place = Host.Root;
        Get<Label>()!.Text =
            $"NPCs: {place.AllBelow<LocationActorBehaviour>().Count}, "
            + $"Assets: {place.AllBelow<LocationObjectBaseBehaviour>().Count}, Particles: {place.AllBelow<Particles>().Count}";
    }
}

/// <summary>Who plays.</summary>
public sealed class PIDBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// Written once at the start; with any link of the chain null, or an empty id, the label stays
    /// blank.
    /// </summary>
    protected override void OnStart() =>
        Get<Label>()!.Text = Context?.GameModelContext?.PlayerModelReadOnly?.PlayerId is { Length: > 0 } id ? $"PID: {id}" : "";
}
