using Quarrymoor.Client.Framework;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.World.Location;

public sealed partial class LocationInitializerManagerBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>The location stands on the screen, and the player may begin.</summary>
    public readonly record struct LocationPresentationInitializedEvent : IEvent;
    /// <summary>Other cells are seen than before.</summary>
    public readonly record struct LocationVisionChangedEvent : IEvent;
}
