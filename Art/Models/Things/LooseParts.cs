using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.Art.Models.Things;

/// <summary>What scripts take away from a thing and put back. They know the parts by their place in the list.</summary>
internal sealed record LooseParts(Mesh Mesh, IReadOnlyList<Vector3> Places)
{
    /// <param name="shine">goes with each of them</param>
    public void On(SceneObject o, Shine? shine) =>
        o.Add<AssetPartHandler>(h =>
            h.PartList = [.. Places.Select((at, i) => new AssetPartHandler.AssetPart($"{i + 1}", Add(o, at, $"Part {i + 1}", shine)))]
        );

    private SceneObject Add(SceneObject to, Vector3 at, string name, Shine? shine) => to.Add(name, part =>
        {
            part.Transform.LocalPosition = at;
            part.Add("Mesh").Add<MeshRenderer>(r => (r.Mesh, r.Material) = (Mesh, Materials.Lit));
            shine?.On(part, part, default);
        });
}
