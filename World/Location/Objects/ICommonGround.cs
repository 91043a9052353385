namespace Quarrymoor.World.Location.Objects;

/// <summary>Ground whose cells join. It gathers them while they come, and is then built a slice in each frame: no cell twice, no frame too long.</summary>
public interface ICommonGround
{
    void Gather();
    void BuildInSlices();
    bool IsBuilt { get; }
}
