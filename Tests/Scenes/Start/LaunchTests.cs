/*
 * Checks how the written command line becomes a Launch, and that Complaint answers null for a
 * known place and otherwise lists those in the content folder.
 */
using Quarrymoor.Game;
using Quarrymoor.Places;
using Xunit;

namespace Quarrymoor.Scenes.Start;

public sealed class LaunchTests
{
    /// <summary>A name that is mistyped is told at once, with those that exist, before any window opens.</summary>
    [Theory]
    [InlineData("", null, null, true)]
    [InlineData("--tour", "artifacts/tour", null, true)]
    [InlineData("--at testmoor --tour out", "out", "testmoor", true)]
    [InlineData("--batch --at moor --tour", null, null, true, true)]
    [InlineData("--at moor", null, "moor", false)]
    [InlineData("--at", null, "", false)]
    public void SomebodySaysWhereItBegins(string written, string? tour, string? at, bool isKnown, bool isBatch = false)
    {
        // Splitting "" gives one empty string, so the first row passes an empty argument, not an
        // empty array.
        var launch = Launch.Of(written.Split(' '));
        // The batch row expects a null place although "--at moor" is written, so its unknown name
        // brings no complaint.
        Assert.Equal(new(tour, at, IsBatch: isBatch), launch);
        Assert.Equal(isKnown, launch.Complaint(TestContent.Folder) == null);
        if (!isKnown)
            Assert.Contains("stoneroom, testmoor, testyard", launch.Complaint(TestContent.Folder));
    }
}
