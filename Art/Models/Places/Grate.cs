using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;

namespace Quarrymoor.Art.Models.Places;

/// <summary>High above the drowned galleries: the sun falls through it in patches. Nobody sees it, only its shadow.</summary>
internal static class Grate
{
    private const float Height = 6, Thin = .12f, Broad = .55f, Reach = 8;
    /// <summary>Between two beams, in turn: equal ones would look like a cloth over the floor.</summary>
    private static readonly float[] Panes = [3.9f, 2.9f, 4.7f, 3.4f];

    /// <returns>hidden until a light asks for it</returns>
    public static SceneObject Above(SceneObject parent, Vector2 low, Vector2 high)
    {
        var (middle, size) = ((low + high) / 2, high - low + new Vector2(2 * Reach));
        var b = new MeshBuilder();
        foreach (var (at, width) in Bars(size.X)) b.Block(low.X - Reach + at, 0, middle.Y, width, .05f, size.Y, Palette.Act2.Iron, 0);
        foreach (var (at, width) in Bars(size.Y)) b.Block(middle.X, 0, low.Y - Reach + at, size.X, .05f, width, Palette.Act2.Iron, 0);
        var grate = parent.Show("Grate above", b.Build("grate above"), new(0, Height, 0)).Object;
        (grate.Layer, grate.Active) = (SceneObject.ShadowLayer, false);
        return grate;
    }

    /// <summary>Beams, and a thin bar in the middle of each pane.</summary>
    private static IEnumerable<(float At, float Width)> Bars(float length)
    {
        int pane = 0;
        for (float at = 0; at < length; at += Panes[pane++ % Panes.Length])
        {
            yield return (at, Broad);
            yield return (at + Panes[pane % Panes.Length] / 2, Thin);
        }
    }
}
