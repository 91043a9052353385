namespace Quarrymoor.World;

public sealed partial class PresentationContext
{
    /// <summary>The location that is on the screen; null elsewhere.</summary>
    public Location.LocationInitializerManagerBehaviour? LocationInitializerManagerBehaviour { get; internal set; }
}
