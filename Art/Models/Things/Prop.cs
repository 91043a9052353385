using System.Numerics;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Things;

/// <summary>A thing of the kit: its mesh, and for what can be touched where its moving part hangs and how it moves.</summary>
public sealed record Prop(string Name, Mesh Mesh, Vector3? Hinge, Clip? Clip)
{
    /// <summary>The child that carries the moving part; clips know it by this name.</summary>
    public const string Part = "Part";

    /// <summary>A new one below a parent. It plays its clip by name; speed -1 closes what it opened.</summary>
    public SceneObject Place(SceneObject parent, Vector3 at, float turn = 0) => parent.Add(Name, o =>
    {
        o.Transform.LocalPosition = at;
        o.Transform.LocalEuler = new(0, turn, 0);
        var renderer = o.Add<MeshRenderer>(r => { r.Mesh = Mesh; r.Material = Materials.Lit; });
        if (Hinge is not { } hinge) return;
        var part = o.Add(Part, p => p.Transform.LocalPosition = hinge);
        renderer.Parts = [o.Transform, part.Transform];
        renderer.Moves = true;
        if (Clip != null) o.Add<Clips>().Add(Clip);
    });
}
