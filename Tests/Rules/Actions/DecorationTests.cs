/*
 * Plays scripts that move, turn, light or change a decoration in stepped time, and checks both the
 * object seen and the record that is saved. `Play` gives a tile called `thing` its states, queues
 * one action for each and then opens a door, so the open door shows that the queue got past the
 * states. `Looping` builds a thing whose rounds add to a counter, and `Do` queues actions by their
 * ids. Most tests end by asking that the location had no complaints.
 */
using System.Numerics;
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Location;
using Xunit;

namespace Quarrymoor.Rules.Actions;

public sealed class DecorationTests
{
    /// <summary>
    /// The outer brace is left open so that each case can add its own fields and close it. A field
    /// given again replaces the earlier one: the case with `"Time":9` takes nine seconds, not two.
    /// </summary>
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
        To4
            + ""","IsRepeat":true,"RepeatType":2,"RepeatCount":0,"RepeatStartPosition":{"DecorationActionPositionTypeRaw":1,"Absolute":{"x":2,"y":0,"z":0}}}""",
        "2:4 3:3 5:3 7:3",
        true
    )]
    [InlineData(
        """{"ActionType":1,"DataVersion":1,"IsGlobalValues":true,"IsSpeed":true,"Speed":1,"MovePath":[{"Position":{"DecorationActionPositionTypeRaw":1,"Absolute":{"x":0,"y":0,"z":0}}},{"Position":{"DecorationActionPositionTypeRaw":1,"Absolute":{"x":1,"y":0,"z":0}}},{"IsRelative":true,"Position":{"DecorationActionPositionTypeRaw":1,"Absolute":{"x":2,"y":0,"z":0}}}]}""",
        "1:1 2:2 4:3",
        true
    )]
    [InlineData("""{"ActionType":2,"DataVersion":1,"Time":2,"IsAxisY":true,"FinalRotation":{"x":50,"y":80,"z":0}}""", "1:40 2.5:80", true)]
    [InlineData(To4 + ""","Time":9}""", "4.5:2", false)]
    public void AThingGetsIntoItsState(string state, string story, bool goesOn)
    {
        // A story is a list of `seconds:value`, counted from the start. The repeating case reaches
        // 4 after two seconds, then goes from 2 to 4 in each further round, so at 3, 5 and 7
        // seconds it is halfway, at 3. It never ends, yet the door must open.
        var (stretch, thing) = Play([("state", state)]);
        float now = 0;
        foreach (string moment in story.Split(' '))
        {
            string[] part = moment.Split(':');
            float then = float.Parse(part[0], System.Globalization.CultureInfo.InvariantCulture);
            // `Run` takes a duration, while the story names moments, so only the difference is
            // played.
            stretch.Run(then - now);
            now = then;
            // A moment may fall a frame early or late, so the value may be off by a little more
            // than a frame's movement: degrees for a turn, cells for a way.
            var (at, perFrame) = state.Contains("\"ActionType\":2") ? (thing.GetRotationEuler().Y, 3f) : (thing.Position.X, .15f);
            Assert.Equal(float.Parse(part[1]), at, perFrame);
        }
        // The door comes after the state in the queue. It stays shut only in the nine-second case,
        // which is still under way when the story ends at 4.5 seconds.
        Assert.Equal(goesOn, stretch.Location.GetTileSessionData(new("D2x0"))!.IsOpened);
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>
    /// A path of steps, each from the one before: to the right, then away, and at its end the thing turns round. It looks where it
    /// goes, and the next visit finds it as it was left. One step for ever ends the same way.
    /// </summary>
    [Theory]
    [InlineData(2, "")]
    [InlineData(2, ""","IsGlobalValues":true,"Time":4""")]
    [InlineData(1, ""","IsRepeat":true,"RepeatType":2""")]
    public void AThingLooksWhereItGoesAndStaysWhereItCame(int steps, string more)
    {
        // Both legs are relative and take two seconds, so the path ends at (3, 0, 3), or at (3, 0,
        // 0) when only the first is taken.
        string[] nodes = ["""{"x":3,"y":0,"z":0}""", """{"x":0,"y":0,"z":3}"""];
        string path = string.Join(
            ',',
            nodes
                .Take(steps)
                .Select(static n =>
                    $$$"""{"IsRelative":true,"IsLookAtDestination":true,"Time":2,"Position":{"DecorationActionPositionTypeRaw":1,"Absolute":{{{n}}}}}"""
                )
        );
        // `FinalRotationState` names a state of its own, so the row `back` must exist besides the
        // path; no action calls it, only the end of the path does.
        var (stretch, thing) = Play(
            [("away", $$"""{"ActionType":1,"DataVersion":1,"FinalRotationState":"back","MovePath":[{{path}}]{{more}}}""")],
            static rows =>
                rows.DecorationStates.Add(
                    new()
                    {
                        Id = "back",
                        PayloadRaw = """{"ActionType":2,"DataVersion":1,"Time":0.5,"IsAxisY":true,"FinalRotation":{"x":0,"y":180,"z":0}}""",
                    }
                )
        );
        // 1.5 seconds lie within the first leg, where looking to the right is 90 degrees. Two more
        // lead into the second, which goes along z and so looks at 0 degrees.
        stretch.Run(1.5f);
        Assert.Equal(90, thing.GetRotationEuler().Y, 5f);
        stretch.Run(2);
        if (steps > 1)
            Assert.Equal(0, thing.GetRotationEuler().Y, 5f);
        stretch.Run(6);
        // 180 and -180 degrees are the same direction, so the sign is dropped before comparing.
        Assert.Equal((new Vector3(3, 0, steps > 1 ? 3 : 0), 180f), (thing.Position, MathF.Round(MathF.Abs(thing.GetRotationEuler().Y))));
        // `GetPlace` works from the session record and not from the object on the screen, so this
        // is what a later visit would start from.
        var place = ((LocationModel)stretch.Location).GetPlace(stretch.Location.GetTileSessionData(new("thing"))!);
        Assert.Equal((thing.Position, new Vector3(0, 180, 0)), place);
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>Each counts from where the one before it ended, and the next visit finds the thing there.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void StepsAddUp(bool standInOneRow)
    {
        string step = To4 + ""","IsRelative":true}""";
        // The same two steps are given either as two actions or as one action that lists both
        // states. `Play` calls the extra script after adding its own rows, so `Actions[0]` is the
        // action for `one`.
        var (stretch, thing) = standInOneRow ? Play([("one", step)], rows =>
            {
                rows.DecorationStates.Add(new() { Id = "two", PayloadRaw = step });
                rows.Actions[0].DecorationStatesRaw = """["one", "two"]""";
            }) : Play([("one", step), ("two", step)]);
        stretch.Run(3);
        // After three seconds the first step is complete and the second half done: 4 + 2 = 6. The
        // tolerance allows for the frame.
        Assert.Equal(6, thing.Position.X, .3f);
        stretch.Run(2);
        Assert.Equal(8, thing.Position.X);
        var record = stretch.Location.GetTileSessionData(new("thing"))!;
        // The saved state is itself relative, so its place follows from the state together with
        // the stored position. The two must add up to 8; counting a step twice or leaving one out
        // would show here.
        Assert.Equal(
            8,
            ((LocationModel)stretch.Location).GetPositionFromDecorationState(record.PositionStateId!, record.GetModelDecorationPosition()).X
        );
    }

    /// <summary>Two hops of one cell to where the thing, which is turned to the right, looks.</summary>
    [Theory]
    [InlineData(true, 0, 2), InlineData(false, 0, 0), InlineData(true, 2, 0)]
    public void AThingStaysWhereItHasHoppedWhenItsStateSaysSo(bool saves, int playback, float x)
    {
        // The hop goes one cell along the thing's own z. Turned by 90 degrees, that becomes the
        // world's x, so two hops end at x = 2 and not at z = 2.
        string hop = "{\"AnimationTypeRaw\":0,\"Duration\":1,\"Position\":{\"x\":0,\"y\":0,\"z\":1}}";
        var (stretch, _) = Play([
            ("turn", """{"ActionType":2,"DataVersion":1,"IsAxisY":true,"FinalRotation":{"x":0,"y":90,"z":0}}"""),
            (
                "hop",
                $$"""{"ActionType":21,"AnimationSpeed":1,"SavePosition":{{(saves ? "true" : "false")}},"PlaybackModeRaw":{{playback}},"LoopCount":{{playback}},"Parts":[{{hop}},{{hop}}]}"""
            ),
        ]);
        // The cases with x = 0 differ in their reason: one does not save its position, the other
        // saves it, but with playback mode 2 and two loops it ends where it began. The id of the
        // state is recorded in all three cases.
        stretch.Run(1);
        var record = stretch.Location.GetTileSessionData(new("thing"))!;
        Assert.Equal("hop", record.AnimationStackHandlerStateId);
        Assert.Equal(x, record.GetModelDecorationPosition().X, 1e-4f);
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>
    /// The thing can change the light because `Play` names it as the location's
    /// `UnlitOverrideTileIdRaw`. After a tenth of a second the colour has been told and the state
    /// recorded; the door then shows that such a state doesn't hold up the queue.
    /// </summary>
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

    /// <summary>What the script does to its look, and the document that stands in its record afterwards.</summary>
    [Theory]
    [InlineData("Disabled", 1, "Enabled False"), InlineData("Enabled", 3, "Disabled False"), InlineData("Default", 3, "Default True")]
    [InlineData("Disabled", 33, "Disabled False"), InlineData("Default", 33, "Default False")]
    public void TheLookOfAThingChanges(string drawn, int changes, string look)
    {
        // Each digit of `changes` is one action, so 33 means type 3 twice. Type 3 switches over:
        // twice brings back the first look. A look of `Default` keeps its type and flips
        // `DefaultIsSwitched` instead, which is why the flag is compared as well.
        var stretch = new Stretch(["@."], script: rows =>
        {
            rows.Tiles.Add(
                new()
                {
                    IdRaw = "thing",
                    LocationIdRaw = "stretch",
                    TileTypeRaw = (int)TileTypeEnum.Decoration,
                }
            );
            rows.Assets.Add(
                new()
                {
                    IdRaw = "asset",
                    DecorationTileIdRaw = "thing",
                    InteractiveVisualRaw = drawn,
                }
            );
            foreach (char change in $"{changes}")
                rows.Actions.Add(
                    new()
                    {
                        Id = $"{rows.Actions.Count}",
                        NameString = "asset_action",
                        PayloadRaw = $$"""{"DataVersion":1,"DecorationTileIds":["thing"],"ActionAssetTypeRaw":{{change}}}""",
                    }
                );
        });
        // The actions took their ids from the count of rows, 0 and then 1, and the positions of
        // the digits give the same ids again.
        Do(stretch, [.. $"{changes}".Select(static (_, i) => $"{i}")]);
        stretch.Run(1);
        // The record goes through JSON and back, so the test sees only what survives being saved.
        var saved = Json.Read<TileSessionData>(Json.Write(stretch.Location.GetTileSessionData(new("thing"))!))!
            .GetDecorationPayload()
            .AssetInstancedPayload!.InteractiveVisualPayloadData!;
        Assert.Equal(look, $"{saved.Type} {saved.DefaultIsSwitched}");
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>What an action says nothing about stays as the row of each thing has it.</summary>
    [Fact]
    public void AReadyMovementKeepsItsOtherValues()
    {
        // Two things share parameter 73 but differ in 74. One action sets 73 for both and doesn't
        // name 74, so the results must be `73=3 74=4` and `73=3 74=5`; values merged once and
        // given to both would fail.
        var stretch = new Stretch(["@."], script: static rows =>
        {
            foreach (string name in new[] { "4", "5" })
            {
                rows.Tiles.Add(
                    new()
                    {
                        IdRaw = name,
                        LocationIdRaw = "stretch",
                        TileTypeRaw = (int)TileTypeEnum.Decoration,
                    }
                );
                rows.Assets.Add(
                    new()
                    {
                        IdRaw = "asset" + name,
                        DecorationTileIdRaw = name,
                        PayloadRaw = $$$$"""
                        {"AnimatorHelperParameters":{"Parameters":{"Parameters":[{"Id":73,"Value":"1"},{"Id":74,"Value":"{{{{name}}}}"}]}}}
                        """,
                    }
                );
            }
            rows.Actions.Add(
                new()
                {
                    Id = "0",
                    NameString = "asset_action",
                    PayloadRaw = """
                    {"DataVersion":1,"DecorationTileIds":["4","5"],"ActionAssetTypeRaw":5,
                     "AnimatorHelperParameters":{"IsPlaying":true,"Parameters":{"Parameters":[{"Id":73,"Value":"3"}]}}}
                    """,
                }
            );
        });
        Do(stretch, "0");
        stretch.Run(1);
        foreach (string name in new[] { "4", "5" })
        {
            var now = stretch
                .Location.GetTileSessionData(new(name))!
                .GetDecorationPayload()
                .AssetInstancedPayload!.AnimatorHelperParameters!;
            Assert.Equal(
                (true, $"73=3 74={name}"),
                (now.IsPlaying, string.Join(' ', now.Parameters.Parameters.Select(p => $"{p.Id}={p.Value}")))
            );
        }
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>Each round waits two seconds and counts one; it goes on when the place is entered anew, until a script stops it.</summary>
    [Fact]
    public void ALoopGoesOnUntilItIsStopped()
    {
        var stretch = Looping("[2]");
        int Count() => stretch.Location.GetTileSessionData(new("count"))!.Value;
        // A loop needs two things in the record: `start` says that it runs, and `set` names the
        // sequence of a round.
        Do(stretch, "start", "set");
        stretch.Run(7);
        // Rounds of two seconds end at about 2, 4 and 6, so seven seconds count to 3. Entering the
        // place anew must neither lose the loop nor start a second one beside it: five seconds
        // more add just two.
        Assert.Equal(3, Count());
        stretch.QueueManager.InitializeLocation(stretch.Location);
        stretch.Run(5);
        Assert.Equal(5, Count());
        Do(stretch, "stop");
        stretch.Run(5);
        Assert.Equal(6, Count()); // the round that had begun ends
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>Whatever takes no time would else be told to the backend in every frame.</summary>
    [Fact]
    public void ALoopThatTakesNoTimeKeepsNobodyBusy()
    {
        var stretch = Looping("[0]");
        Do(stretch, "start", "set");
        stretch.Run(10);
        // Without a brake a round of no length would leave a note in each frame. Ten seconds may
        // leave 10 to 30, about one to three in a second.
        Assert.InRange(stretch.Notes.Count, 10, 30);
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>Its sequence was taken out of the plan: that is said once, and everything else goes on.</summary>
    [Fact]
    public void ALoopOfNothingStopsNothingElse()
    {
        var stretch = Looping("[0]");
        // The loop is set in the record by hand, with a sequence that has no row, as a save would
        // hold it after the plan had changed.
        var record = stretch.Location.GetTileSessionData(new("thing"))!;
        (record.IsLoopStarted, record.SequenceStateId) = (true, "gone");
        Do(stretch, "add0");
        stretch.Run(5);
        // Five seconds are many frames, so a complaint repeated in each would be noticed. The
        // count of 1 comes from `add0`, which ran despite the broken loop.
        Assert.Single(stretch.Complaints);
        Assert.Equal(1, stretch.Location.GetTileSessionData(new("count"))!.Value);
    }

    /// <summary>The backend is started anew in the middle of a round, and goes on where that was.</summary>
    [Fact]
    public void ARoundGoesOnInANewBackend()
    {
        var (game, backend) = (Looping("[1, 1, 1]"), Looping("[1, 1, 1]"));
        // Both sides begin with the same record, set by hand and not by a queued action, so the
        // notes hold nothing but the steps of the loop.
        foreach (var side in new[] { game, backend })
            (
                side.Location.GetTileSessionData(new("thing"))!.IsLoopStarted,
                side.Location.GetTileSessionData(new("thing"))!.SequenceStateId
            ) = (true, "round");
        game.Run(8.5f);
        // One step a second makes eight in 8.5 seconds: two rounds of three and two steps of a
        // third, so the comparison takes place in the middle of a round.
        Assert.Equal(8, game.Notes.Count);
        var waiting = new List<WaitingScript>();
        foreach (var step in game.Notes)
        {
            // A new `LocationScripts` for each step, with the waiting scripts passed through JSON,
            // stands for a restart after each one. Only the location and that list carry over, so
            // whatever the round needs to go on must be in them.
            var scripts = new LocationScripts(backend.Model, backend.Location, waiting);
            Assert.True(scripts.Follow((ScriptStep)step), $"{step}");
            waiting = Json.Read<List<WaitingScript>>(Json.Write(scripts.Waiting))!;
        }
        Assert.Equal(Json.Write(game.Location.SessionData), Json.Write(backend.Location.SessionData));
    }

    /// <summary>A hand that shows a number goes there when the number changes, also from the middle of its way.</summary>
    [Fact]
    public void AThingStandsWhereItsCounterSays()
    {
        // The template writes the opening quote of `more`, so callers begin without one. The
        // counter `count` supplies the x of the place in one state and the y of the rotation in
        // the other.
        static string Reading(int type, string axis, string more) =>
            $$"""{"ActionType":{{type}},"DataVersion":1,"Time":1,"IsUseIntCounters":true,"{{more}},"UseIntCounters{{axis}}":"""
            + """{"DecorationActionPositionTypeRaw":2,"TileId":"count"}}""";
        var (stretch, thing) = Play(
            [
                ("place", Reading(0, "X", """FinalPosition":{"DecorationActionPositionTypeRaw":1}""")),
                ("turned", Reading(2, "Y", """IsAxisY":true""")),
            ],
            static rows =>
            {
                rows.Tiles.Add(
                    new()
                    {
                        IdRaw = "count",
                        LocationIdRaw = "stretch",
                        TileTypeRaw = (int)TileTypeEnum.Counter,
                        Value = 2,
                    }
                );
                rows.Actions.Add(
                    new()
                    {
                        Id = "add",
                        NameString = "increment_counter_by_value",
                        Value = 30,
                        TileIdRaw = "count",
                    }
                );
            }
        );
        // The two states take a second each, one after the other, so after three seconds both show
        // the counter's first value, 2.
        stretch.Run(3);
        Assert.Equal((2, 2), (thing.Position.X, MathF.Round(thing.GetRotationEuler().Y)));
        // 30 more make 32, and half a second later the thing is still on its way there. The second
        // addition changes the goal to 62 during that movement, and the thing must arrive exactly,
        // without stopping at 32.
        Do(stretch, "add");
        stretch.Run(.5f);
        Assert.InRange(thing.Position.X, 3, 31);
        Do(stretch, "add");
        stretch.Run(1.5f);
        Assert.Equal((62, 62), (thing.Position.X, MathF.Round(thing.GetRotationEuler().Y)));
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>
    /// Builds a location whose thing can run the sequence `round`, with one step for each number in
    /// `delays`: `[1, 1, 1]` gives `add0`, `add1` and `add2`. Each step adds 1 to `count`, so the
    /// counter tells how many steps have run. The loop stands still until a test starts it.
    /// </summary>
    private static Stretch Looping(string delays) => new(["@."], script: rows =>
        {
            rows.Tiles.Add(
                new()
                {
                    IdRaw = "thing",
                    LocationIdRaw = "stretch",
                    TileTypeRaw = (int)TileTypeEnum.Decoration,
                }
            );
            rows.Tiles.Add(
                new()
                {
                    IdRaw = "count",
                    LocationIdRaw = "stretch",
                    TileTypeRaw = (int)TileTypeEnum.Counter,
                }
            );
            // The ids are made from the delays, so `Actions` and `Delays` in the payload have the
            // same length and belong together by position.
            string[] steps = [.. Json.Read<float[]>(delays)!.Select(static (_, i) => $"add{i}")];
            rows.DecorationStates.Add(
                new()
                {
                    Id = "round",
                    PayloadRaw = $$"""{"ActionType":16,"DataVersion":1,"Actions":{{Json.Write(steps)}},"Delays":{{delays}}}""",
                }
            );
            foreach (string step in steps)
                rows.Actions.Add(
                    new()
                    {
                        Id = step,
                        NameString = "increment_counter_by_value",
                        Value = 1,
                        TileIdRaw = "count",
                    }
                );
            rows.Actions.Add(
                new()
                {
                    Id = "start",
                    NameString = "start_loop",
                    TileIdRaw = "thing",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "stop",
                    NameString = "stop_loop",
                    TileIdRaw = "thing",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "set",
                    NameString = "set_decoration_state",
                    TileIdRaw = "thing",
                    DecorationStatesRaw = """["round"]""",
                }
            );
        });

    /// <summary>
    /// Queues the rows in the order given, each with a delay of 0, so that any waiting comes from
    /// the actions themselves.
    /// </summary>
    private static void Do(Stretch stretch, params string[] rows) =>
        stretch.QueueManager.CreateAndStartActionsQueue(new([.. rows], [.. rows.Select(static _ => 0f)], default), null, null);

    /// <summary>
    /// Returns the location with its queue already started, but no time has passed until the test
    /// calls `Run`. In `@.D` the door stands in column 2, hence `D2x0`.
    /// </summary>
    private static (Stretch, UnseenObject) Play((string Id, string Payload)[] states, Action<LocationRows>? more = null)
    {
        var stretch = new Stretch(["@.D"], script: rows =>
        {
            rows.Location.UnlitOverrideTileIdRaw = "thing";
            rows.Tiles.Add(
                new()
                {
                    IdRaw = "thing",
                    LocationIdRaw = "stretch",
                    TileTypeRaw = (int)TileTypeEnum.Decoration,
                }
            );
            foreach (var (id, payload) in states)
            {
                rows.DecorationStates.Add(new() { Id = id, PayloadRaw = payload });
                rows.Actions.Add(
                    new()
                    {
                        Id = id,
                        NameString = "set_decoration_state",
                        TileIdRaw = "thing",
                        DecorationStatesRaw = $"""["{id}"]""",
                    }
                );
            }
            rows.Actions.Add(
                new()
                {
                    Id = "open",
                    NameString = "open_door",
                    TileIdRaw = "D2x0",
                }
            );
            // Comes last, so that a test can also change the rows added above.
            more?.Invoke(rows);
        });
        var thing = new UnseenObject(stretch.Location, new TileId("thing"), Vector3.Zero);
        // The object is made known to the model before the queue starts, so that the first state
        // already has something to move.
        stretch.Model.Process(
            new PresentationSetLocationObjectByDecorationIdInput(stretch.Location.LocationDefinitionId, new("thing"), thing),
            GameModelContext.CommandProcessorType.Client
        );
        string[] all = [.. states.Select(static s => s.Id), "open"];
        Do(stretch, all);
        return (stretch, thing);
    }
}
