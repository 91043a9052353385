using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;

namespace Quarrymoor.Art.Models.Places;

/// <summary>High above the drowned galleries: the sun falls through it in patches. Nobody sees it, only its shadow.</summary>
internal static class Grate
{
    private const float Height = 6, Step = 1.1f, Thin = .11f, Broad = .7f, Reach = 8;
    /// <summary>Every third bar is a beam.</summary>
    private const int Beams = 3;

    /// <returns>hidden until a light asks for it</returns>
    public static SceneObject Above(SceneObject parent, Vector2 low, Vector2 high)
    {
        var (middle, size) = ((low + high) / 2, high - low + new Vector2(2 * Reach));
        var b = new MeshBuilder();
        for (int i = 0; i * Step < size.X; i++)
            b.Block(low.X - Reach + i * Step, 0, middle.Y, i % Beams == 0 ? Broad : Thin, .05f, size.Y, Palette.Act2.Iron, 0);
        for (int i = 0; i * Step < size.Y; i++)
            b.Block(middle.X, 0, low.Y - Reach + i * Step, size.X, .05f, i % Beams == 0 ? Broad : Thin, Palette.Act2.Iron, 0);
        var grate = parent.Show("Grate above", b.Build("grate above"), new(0, Height, 0)).Object;
        (grate.Layer, grate.Active) = (SceneObject.ShadowLayer, false);
        return grate;
    }
}
