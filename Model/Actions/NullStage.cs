namespace Quarrymoor.Model.Actions;

/// <summary>Nobody looks: popups are closed as soon as they open, and everything else is not shown. The backend plays scripts on it, and tests do.</summary>
public class NullStage : ILocationStage
{
    internal static readonly Silence Nothing = new();

    public NullStage(IGameModelContext gameModelContext)
    {
        GameModelContext = gameModelContext;
        QueueManager = new(this);
    }

    public IGameModelContext GameModelContext { get; }
    public QueueManager QueueManager { get; }

    internal sealed class Silence : ILocationPopups, ILocationMarkers, ILocationControls, ILocationCamera, ILocationVision;
}
