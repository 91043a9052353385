/*
 * Puts a label beside a fixed one on an empty canvas and asks Writing for the faults. The rows
 * change the text, the width of its box or its place, so that a row breaks one rule or none.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Xunit;

namespace Quarrymoor.Scenes.Popups;

/// <summary>What the pictures of all popups are looked through for is found.</summary>
public sealed class WritingTests
{
    [Theory]
    [InlineData("Take it", 300, 300, "")]
    [InlineData("Take it", 40, 300, "leaves its box")]
    [InlineData("Take it", 300, 1240, "leaves the window")]
    [InlineData("Take it", 300, 110, "lie over each other")]
    [InlineData("TAKE_IT", 300, 300, "has no text")]
    public void EachFaultIsFound(string text, int width, int x, string fault)
    {
        using var run = new HeadlessHost();
        run.Host.Root.AddCanvas("Test", 0, ui =>
        {
            ui.Label("Double it", new(Face.Medium, 20, Vector4.One), Place.At(100, 100, 120, 30), Align.Left);
            // Without wrapping the text runs out of a narrow box sideways instead of breaking into
            // lines.
            ui.Label(text, new(Face.Medium, 20, Vector4.One, Wraps: false), Place.At(x, 100, width, 30), Align.Left);
        });
        run.Step();
        var faults = Writing.FaultsBelow(run.Host.Root);
        // Single also demands that one fault does not set off a second message.
        if (fault.Length == 0)
            Assert.Empty(faults);
        else
            Assert.Contains(fault, Assert.Single(faults));
    }
}
