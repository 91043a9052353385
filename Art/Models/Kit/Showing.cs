/*
 * Gives a mesh its own child object, so that it can be moved, turned and scaled apart from its
 * parent, and hands back the renderer for further changes.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Kit;

public static class Showing
{
    /// <summary>A mesh below an object, as a child of its own.</summary>
    public static MeshRenderer Show(
        this SceneObject parent,
        string name,
        Mesh? mesh,
        Vector3 at = default,
        Material? material = null,
        float turn = 0,
        bool moves = false,
        bool shadow = true
    )
    {
        // Filled inside the nested callbacks, so the return value relies on Add running them
        // before it returns.
        MeshRenderer renderer = null!;
        parent.Add(name, o =>
        {
            (o.Transform.LocalPosition, o.Transform.LocalEuler) = (at, new(0, turn, 0));
            renderer = o.Add<MeshRenderer>(r =>
            {
                r.Mesh = mesh;
                r.Material = material ?? Materials.Lit;
                r.Moves = moves;
                r.CastsShadow = shadow;
            });
        });
        return renderer;
    }
}
