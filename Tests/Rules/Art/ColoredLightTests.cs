/*
 * Builds a light source and a lamp from the catalogue's templates, shows each colour in turn and
 * compares the vertices of the glass.
 */
using Quarrymoor.Art.Models;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Effects;
using Xunit;

namespace Quarrymoor.Rules.Art;

public sealed class ColoredLightTests
{
    /// <summary>Some players cannot tell the colours apart: without them no two lamps and no two eyes look alike.</summary>
    [Theory, InlineData("lasersource"), InlineData("lasertarget")]
    public void EachColourHasAShape(string thing)
    {
        using var run = new HeadlessHost();
        foreach (var template in Catalogue.Templates())
            run.Host.Get<Assets>().Add(template);
        var built = run.Host.Get<Assets>().Find<Template>($"galleries/Tile/{thing}")!.Build(run.Host.Create(thing));
        // The same glass is used for all four colours, so any difference in vertices comes from
        // Show.
        var glass = built.Object.GetBelow<IColoredGlass>()!;
        LaserColorId[] colors = [LaserColorId.COLOR_RED, LaserColorId.COLOR_YELLOW, LaserColorId.COLOR_BLUE, LaserColorId.COLOR_GREEN];
        var shapes = colors.Select(color =>
        {
            glass.Show([color], burns: true);
            // The positions are written out as text because the mesh may change with the next
            // colour, and so that whole shapes can be compared by Distinct.
            return string.Join(' ', ((Component)glass).Get<MeshRenderer>()!.Mesh!.Vertices.Select(static v => $"{v.Position}"));
        });
        Assert.Equal(colors.Length, shapes.Distinct().Count());
    }
}
