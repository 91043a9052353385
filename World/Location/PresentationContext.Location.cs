namespace Quarrymoor.World;

public sealed partial class PresentationContext
{
    /// <summary>The location that is on the screen; none elsewhere.</summary>
    public Location.LocationInitializerManagerBehaviour? LocationInitializerManagerBehaviour { get; internal set; }
}
