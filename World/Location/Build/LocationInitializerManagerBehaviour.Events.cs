using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Location;

public sealed partial class LocationInitializerManagerBehaviour
{
    /// <summary>The location stands on the screen, and the player may begin.</summary>
    public readonly record struct LocationPresentationInitializedEvent(LocationId LocationId) : IEvent;

    /// <summary>It leaves the screen.</summary>
    public readonly record struct LocationPresentationDisabledEvent(LocationId LocationId) : IEvent;

    /// <summary>Other cells are seen than before.</summary>
    public readonly record struct LocationVisionChangedEvent : IEvent;
}
