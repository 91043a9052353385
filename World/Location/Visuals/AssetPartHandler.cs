using Quarrymoor.Engine;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>The parts of a thing that can be left away, by their place in the list.</summary>
public sealed class AssetPartHandler : Component
{
    public sealed record AssetPart(string PartName, SceneObject Go, AssetParticleGroup? ParticleGroup = null);

    public IReadOnlyList<AssetPart> PartList { get; set; } = [];

    public void Set_AssetParts(bool state)
    {
        for (int i = 0; i < PartList.Count; i++)
            Set_AssetPart(i, state);
    }

    /// <summary>Numbers come from the data of locations: one that there is no part for means nothing.</summary>
    public void Set_AssetPart(int partId, bool state)
    {
        if (partId < 0 || partId >= PartList.Count || PartList[partId].Go.Active == state)
            return;
        var part = PartList[partId];
        if (!state)
            part.ParticleGroup?.StopParticles();
        part.Go.Active = state;
        if (state)
            part.ParticleGroup?.StartParticles();
    }
}
