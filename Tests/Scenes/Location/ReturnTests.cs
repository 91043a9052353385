/*
 * Checks that a location can be left and found again through its session data alone. Visit starts
 * a location in a host of its own; a test changes things there, by actions or by taps, and
 * describes them as text. The session data is then written as JSON and given to a second Visit,
 * whose description must be the same. Before that, each test makes sure that the changes did show,
 * or the comparison would prove nothing.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Visuals;
using Xunit;

namespace Quarrymoor.Scenes.Location;

public sealed class ReturnTests : IDisposable
{
    /// <summary>
    /// The order counts: the test takes the first four as those whose look must change, and the
    /// lamppost has to stay last.
    /// </summary>
    private static readonly string[] Furniture = ["crates", "bench", "stool", "tally", "lamppost"];
    /// <summary>
    /// Both visits of a test are compared while their hosts are alive, so the hosts are kept here
    /// and disposed together after the test.
    /// </summary>
    private readonly List<HeadlessHost> _runs = [];

    public void Dispose() => _runs.ForEach(static r => r.Dispose());

    private (HeadlessHost Run, LocationPlay Play) Visit(string place, string? saved = null)
    {
        // A new host for each visit: nothing but the saved text can pass from the first to the
        // second.
        var run = new HeadlessHost();
        _runs.Add(run);
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Test"), place, saved: saved);
        run.RunUntil(() => play.View.IsLocationInitialized());
        run.Run(1);
        return (run, play);
    }

    private static LocationObjectBaseBehaviour Thing(LocationPlay play, string name) =>
        (LocationObjectBaseBehaviour)play.Location.LocationPresentationModel.GetLocationObjectByDecorationId(new(name))!;

    /// <summary>
    /// Runs one action as a script would, without a script: the definition is made here, with a
    /// state such as slide wrapped into the JSON array ["slide"], and the action goes straight to
    /// the queue manager. It returns before the action has ended, so callers must let time pass.
    /// </summary>
    private static void Do(LocationPlay play, string action, string tile, string? state = null, object? payload = null)
    {
        var row = play.View.ActionParameters with
        {
            ActionDefinition = new()
            {
                Id = "any",
                NameString = action,
                TileIdRaw = tile,
                DecorationStatesRaw = state == null ? null : $"[\"{state}\"]",
                PayloadRaw = payload == null ? null : Json.Write(payload),
            },
        };
        play.View.QueueManager.Begin([ScriptedActions.Get(action)!.Create(row)]);
    }

    /// <summary>Where each thing stands, how it is turned, whether it is there, and with which parts.</summary>
    private static string[] Look(LocationPlay play) =>
        [
            .. Furniture.Select(name =>
            {
                var thing = Thing(play, name);
                // The lamppost spins without end, so its angle would differ at each look; it is
                // left out here and checked by itself at the end of the test.
                var turn = name == "lamppost" ? Vector3.Zero : thing.Transform.Euler;
                return $"{name} at {thing.Transform.Position:0.00} turned {turn:0} {(thing.Object.Active ? "seen" : "hidden")} "
                    + string.Concat(
                        thing.Object.GetBelow<AssetPartHandler>(inactive: true)?.PartList.Select(static p => p.Go.Active ? '1' : '0') ?? []
                    );
            }),
        ];

    /// <summary>A thing moved, one turned, one hopped away and vanished, one without a part, and one that never rests.</summary>
    [Fact]
    public void ARoomIsFoundAsItWasLeft()
    {
        var (run, play) = Visit(TestContent.MovingRoom);
        var before = Look(play);
        Do(play, "set_decoration_state", "crates", "slide");
        Do(play, "set_decoration_state", "bench", "turn");
        Do(play, "set_decoration_state", "stool", "hop");
        Do(play, "set_decoration_state", "lamppost", "spin");
        var parts = ActionAssetPayload.Create();
        (parts.ActionAssetTypeRaw, parts.AssetHiddenParts) = ((int)ActionAssetTypeEnum.SetAssetParts, new() { Parts = [1] });
        parts.AddDecorationTileId(new("tally"));
        Do(play, "asset_action", "tally", payload: parts);
        run.Run(4);
        // Only now, after the 4 in which the hop can end: the stool has to be found both moved and
        // hidden.
        Do(play, "hide_asset", "stool");
        run.Run(.5);
        var left = Look(play);
        // None of the first four descriptions may appear again, so each of those things has
        // visibly changed. The lamppost is left out because its text hides its turn and stays the
        // same.
        Assert.Empty(before[..4].Intersect(left));
        var (next, again) = Visit(TestContent.MovingRoom, Json.Write(play.Location.SessionData));
        Assert.Equal(left, Look(again));
        // The turn must go on in the second visit, not merely be restored as an angle, so two
        // readings .5 apart have to differ.
        float turn = Thing(again, "lamppost").Transform.Euler.Y;
        next.Run(.5);
        Assert.NotEqual(turn, Thing(again, "lamppost").Transform.Euler.Y);
    }

    /// <summary>Whoever left a stone elsewhere and a mirror turned finds them so.</summary>
    [Fact]
    public void StonesStandWhereSomebodyLeftThem()
    {
        // Gives a text such as "<2.0, 0.0, 3.0> 0, <1.0, 0.0, 1.0> 0", with the moved stone first.
        // The assertions below cut it up by this form.
        static string Look(LocationPlay play) =>
            string.Join(
                ", ",
                new[] { "moves", "turns" }
                    .Select(name => (LocationObjectBaseBehaviour)play.Tile(name))
                    .Select(static t => $"{t.Transform.Position:0.0} {t.Transform.Euler.Y:0}")
            );
        var (run, play) = Visit(TestContent.StoneRoom);
        string before = Look(play);
        // Takes the stone at (2, 3); the next tap pushes it on to (2, 4), which also lets go of
        // it. The walk to (4, 2) and the tap on the mirror at (1, 1) then begin with free hands.
        run.Tap(play.OnScreen(2, 3, .6f));
        run.Run(3);
        run.Tap(play.OnScreen(2, 4.4f));
        run.Run(4);
        run.Tap(play.OnScreen(4, 2));
        run.Run(2);
        run.Tap(play.OnScreen(1, 1, .4f));
        run.Run(5);
        string left = Look(play);
        // Cutting at ", <" leaves the part of the first stone, as the commas inside a position are
        // followed by digits.
        Assert.NotEqual(before.Split(", <")[0], left.Split(", <")[0]);
        // The last three characters hold the angle of the mirror, which has three digits at most.
        Assert.NotEqual(before[^3..], left[^3..]);
        Assert.Equal(left, Look(Visit(TestContent.StoneRoom, Json.Write(play.Location.SessionData)).Play));
    }
}
