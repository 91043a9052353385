/*
 * Adds a bench to the test yard through its definitions, with animation parameters in its payload,
 * and measures whether it moves early on and again more than five seconds later. The local
 * function Moves both advances the time and measures, so the order of its calls is part of the
 * test.
 */
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Places;
using Quarrymoor.World.Location.Objects;
using Xunit;

namespace Quarrymoor.Scenes.Location;

public sealed class AnimationHelperTests
{
    /// <summary>Its row gives a bench a ready movement of four seconds: for ever, twice at double speed, or none.</summary>
    [Theory]
    [InlineData("\"IsPlaying\":true", true, true)]
    [InlineData("\"IsPlaying\":true,\"Loop\":2,\"Parameters\":{\"Parameters\":[{\"Id\":67,\"Value\":\"2\"}]}", true, false)]
    [InlineData("\"IsPlaying\":false", false, false)]
    public void AThingFloatsAsItsRowWantsIt(string wanted, bool atFirst, bool later)
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        // The callback adds the row to the definitions while the location is being made, so the
        // bench comes from data like other assets. For the last case the payload reads
        // {"AnimatorHelperParameters":{"IsPlaying":false}}.
        var play = new LocationPlay(run.Host.Create("Test"), TestContent.Yard, location => location
                .LocationDefinitions!.GetLocationAssetDefinitions()
                .Add(
                    new()
                    {
                        IdRaw = "bench",
                        AssetThemeId = 1,
                        AssetDefId = 11,
                        x = 3,
                        z = 3,
                        ScaleX = 1,
                        ScaleY = 1,
                        ScaleZ = 1,
                        PayloadRaw = $"{{\"AnimatorHelperParameters\":{{{wanted}}}}}",
                    }
                ));
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        var bench = (LocationObjectBaseBehaviour)play.Location.LocationPresentationModel.GetLocationObjectByAssetId(new("bench"))!;
        // Compares the height before and after .3 seconds; a change of .005 or less counts as
        // standing still. The height is that of the child "Asset Holder", not of the bench itself.
        bool Moves()
        {
            float Height() => bench.Object.Find("Asset Holder")!.Transform.Position.Y;
            float before = Height();
            run.Run(.3);
            return MathF.Abs(Height() - before) > .005f;
        }
        Assert.Equal(atFirst, Moves());
        // Two rounds of four seconds at double speed last 2 * 4 / 2 = 4 seconds. With the .3
        // already measured, 5.5 have passed by now, so that case has ended while the endless one
        // goes on.
        run.Run(5.2);
        Assert.Equal(later, Moves());
    }
}
