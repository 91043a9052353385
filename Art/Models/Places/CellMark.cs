/*
 * Marks a cell with four flat corners, built once as a mesh that every mark shares; Show lifts it
 * by .03 to keep it clear of the ground.
 */
using System.Numerics;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models.Places;

/// <summary>Corners around a cell: where somebody is going.</summary>
public static class CellMark
{
    private static readonly Mesh Corners = MakeCorners();

    public static SceneObject Show(SceneObject parent, Vector3 at) => parent.Show("Mark", Corners, at + new Vector3(0, .03f, 0), Materials.Mixed, moves: true, shadow: false).Object;

    private static Mesh MakeCorners()
    {
        var b = new MeshBuilder();
        for (int i = 0; i < 4; i++)
            b.Put(default, new(0, i * 90, 0), () =>
            {
                // The two strips form an L and meet at .38 without overlapping; quarter turns
                // about the centre make the other corners.
                b.Flat(Shape.Rectangle(.2f, .38f, .46f, .46f), 0, Tint.Of(0xFFF3D6));
                b.Flat(Shape.Rectangle(.38f, .2f, .46f, .38f), 0, Tint.Of(0xFFF3D6));
            });
        return b.Build("mark");
    }
}
