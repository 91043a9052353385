using System.Numerics;
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Actions;

public sealed class DecorationTests
{
    private const string To4 =
        """{"ActionType":0,"DataVersion":1,"Time":2,"FinalPosition":{"DecorationActionPositionTypeRaw":1,"Absolute":{"x":4,"y":0,"z":0}}""";

    /// <summary>
    /// Where a thing that stands at 0 is, or how it is turned, after so many seconds; then the script's next action has begun, or not.
    /// </summary>
    [Theory]
    [InlineData(To4 + "}", "1:2 2.5:4", true)]
    [InlineData(To4 + ""","IsSpeed":true,"Speed":1}""", "1:1 4.5:4", true)]
    [InlineData(To4 + ""","DelayBeforeStart":1}""", "1:0 2:2 3.5:4", true)]
    [InlineData(
        To4 + ""","IsRepeat":true,"RepeatType":2,"RepeatCount":0,"RepeatStartPosition":{"DecorationActionPositionTypeRaw":1,"Absolute":{"x":2,"y":0,"z":0}}}""", "2:4 3:3 5:3 7:3", true)]
    [InlineData(
        """{"ActionType":1,"DataVersion":1,"IsGlobalValues":true,"IsSpeed":true,"Speed":1,"MovePath":[{"Position":{"DecorationActionPositionTypeRaw":1,"Absolute":{"x":0,"y":0,"z":0}}},{"Position":{"DecorationActionPositionTypeRaw":1,"Absolute":{"x":1,"y":0,"z":0}}},{"IsRelative":true,"Position":{"DecorationActionPositionTypeRaw":1,"Absolute":{"x":2,"y":0,"z":0}}}]}""", "1:1 2:2 4:3", true)]
    [InlineData("""{"ActionType":2,"DataVersion":1,"Time":2,"IsAxisY":true,"FinalRotation":{"x":50,"y":80,"z":0}}""", "1:40 2.5:80", true)]
    [InlineData(To4 + ""","Time":9}""", "4.5:2", false)]
    public void AThingGetsIntoItsState(string state, string story, bool goesOn)
    {
        var (stretch, thing) = Play([("state", state)]);
        float now = 0;
        foreach (string moment in story.Split(' '))
        {
            string[] part = moment.Split(':');
            float then = float.Parse(part[0], System.Globalization.CultureInfo.InvariantCulture);
            stretch.Run(then - now);
            now = then;
            var (at, perFrame) = state.Contains("\"ActionType\":2") ? (thing.GetRotationEuler().Y, 3f) : (thing.Position.X, .15f);
            Assert.Equal(float.Parse(part[1]), at, perFrame);
        }
        Assert.Equal(goesOn, stretch.Location.GetTileSessionData(new("D2x0"))!.IsOpened);
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>Each counts from where the one before it ended, and the next visit finds the thing there.</summary>
    [Fact]
    public void StepsAddUp()
    {
        string step = To4 + ""","IsRelative":true}""";
        var (stretch, thing) = Play([("one", step), ("two", step)]);
        stretch.Run(5);
        Assert.Equal(8, thing.Position.X);
        var record = stretch.Location.GetTileSessionData(new("thing"))!;
        Assert.Equal(8, ((LocationModel)stretch.Location)
            .GetPositionFromDecorationState(record.PositionStateId!, record.GetModelDecorationPosition()).X);
    }

    /// <summary>Two hops of one cell to where the thing, which is turned to the right, looks.</summary>
    [Theory]
    [InlineData(true, 0, 2), InlineData(false, 0, 0), InlineData(true, 2, 0)]
    public void AThingStaysWhereItHasHoppedWhenItsStateSaysSo(bool saves, int playback, float x)
    {
        string hop = "{\"AnimationTypeRaw\":0,\"Duration\":1,\"Position\":{\"x\":0,\"y\":0,\"z\":1}}";
        var (stretch, _) = Play([("turn", """{"ActionType":2,"DataVersion":1,"IsAxisY":true,"FinalRotation":{"x":0,"y":90,"z":0}}"""),
            ("hop", $$"""{"ActionType":21,"AnimationSpeed":1,"SavePosition":{{(saves ? "true" : "false")}},"PlaybackModeRaw":{{playback}},"LoopCount":{{playback}},"Parts":[{{hop}},{{hop}}]}""")]);
        stretch.Run(1);
        var record = stretch.Location.GetTileSessionData(new("thing"))!;
        Assert.Equal("hop", record.AnimationStackHandlerStateId);
        Assert.Equal(x, record.GetModelDecorationPosition().X, 1e-4f);
        Assert.Empty(stretch.Complaints);
    }

    [Fact]
    public void TheLightChangesAtOnceAndStays()
    {
        var (stretch, _) = Play([("dusk", """{"ActionType":4,"DataVersion":1,"IsAmbientColor":true,"AmbientColor":"#FF8000FF"}""")]);
        stretch.Run(.1f);
        Assert.Contains("light #FF8000FF", stretch.Told);
        Assert.Equal("dusk", stretch.Location.GetTileSessionData(new("thing"))!.UnlitOverrideStateId);
        stretch.Run(1);
        Assert.True(stretch.Location.GetTileSessionData(new("D2x0"))!.IsOpened);
    }

    private static (Stretch, UnseenObject) Play((string Id, string Payload)[] states)
    {
        var stretch = new Stretch(["@.D"], script: rows =>
        {
            rows.Location.UnlitOverrideTileIdRaw = "thing";
            rows.Tiles.Add(new() { IdRaw = "thing", LocationIdRaw = "stretch", TileTypeRaw = (int)TileTypeEnum.Decoration });
            foreach (var (id, payload) in states)
            {
                rows.DecorationStates.Add(new() { Id = id, PayloadRaw = payload });
                rows.Actions.Add(new() { Id = id, NameString = "set_decoration_state", TileIdRaw = "thing",
                    DecorationStatesRaw = $"""["{id}"]""" });
            }
            rows.Actions.Add(new() { Id = "open", NameString = "open_door", TileIdRaw = "D2x0" });
        });
        var thing = new UnseenObject(stretch.Location, new TileId("thing"), Vector3.Zero);
        stretch.Model.Process(new PresentationSetLocationObjectByDecorationIdInput(stretch.Location.LocationDefinitionId, new("thing"),
            thing), GameModelContext.CommandProcessorType.Client);
        string[] all = [.. states.Select(static s => s.Id), "open"];
        stretch.QueueManager.CreateAndStartActionsQueue(new([.. all], [.. all.Select(static _ => 0f)], default), null, null);
        return (stretch, thing);
    }
}
