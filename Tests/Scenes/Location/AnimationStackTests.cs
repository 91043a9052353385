/*
 * Tests how AnimationStackHandler strings movements together, on a bare object at (3, 0, 2). The
 * constructor makes the handler from its asset, sets it at the same position, hooks up a counter
 * for finished runs and assigns the object as target. Each test then fills the list, calls
 * PlayAnimation with generateCurves so that the curves fit that list, and checks position,
 * IsPlaying and the counter.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Places;
using Quarrymoor.World.Location.Visuals;
using Xunit;
using static Quarrymoor.Model.Location.Payloads.ActionPayloadAnimationStackHandler;

namespace Quarrymoor.Scenes.Location;

public sealed class AnimationStackTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly SceneObject _root,
        _thing;
    private readonly AnimationStackHandler _stack;
    /// <summary>
    /// Counts the calls of the finish callback, which shows both a missing call and a doubled one.
    /// </summary>
    private int _finished;

    public AnimationStackTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _root = _run.Host.Create("Root");
        _thing = _root.Add("Thing");
        _thing.Transform.Position = new(3, 0, 2);
        _stack = _run.Host.Get<Assets>().Make<AnimationStackHandler>(AnimationStackHandler.Address, _root);
        _stack.Transform.Position = new(3, 0, 2);
        _stack.Set_Action_OnFinished(() => _finished++);
        _stack.AssignTarget(_thing);
    }

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// The vector by is a displacement from where the movement before it ended, and jump matters
    /// here only for JumpSimple, where its Y is the height of the arc.
    /// </summary>
    private static Part A(AnimationTypeEnum type, Vector3 by, float duration, Vector3 jump = default) =>
        new()
        {
            AnimationType = type,
            Position = by,
            Duration = duration,
            PresetPositionScale = jump,
        };

    [Fact]
    public void OneMovementBeginsWhereTheLastOneEnded()
    {
        _stack.AnimationStackList =
        [
            A(AnimationTypeEnum.Move, new(1, 0, 0), 1),
            A(AnimationTypeEnum.Move, new(0, 5, 0), 0),
            A(AnimationTypeEnum.JumpSimple, new(0, 0, 2), .5f, new(0, 2, 0)),
            A(AnimationTypeEnum.Drop, new(0, -5, 0), 1),
        ];
        _stack.PlayAnimation(generateCurves: true);
        // The parts follow one another, so their durations add up: 1 + 0 + .5 + 1 = 2.5.
        Assert.Equal(2.5f, _stack.EndTime);
        (float Time, Vector3 At)[] expected =
        [
            (0, default),
            (.5f, new(.5f, 0, 0)),
            (.999f, new(1, 0, 0)),
            (1.25f, new(1, 7, 1)),
            (1.5f, new(1, 5, 2)),
            (2.1f, new(1, 0, 2)),
            (2.5f, new(1, 0, 2)),
        ];
        // Positions are relative to the start. At 1.25 the jump is halfway: z is 1, and y is the 5
        // from the instant move plus 2 of arc, which makes 7. At 2.1 the drop has already landed,
        // well before its second is over.
        foreach (var (time, at) in expected)
        {
            _stack.Set_AnimationTime(time);
            Assert.True(
                Vector3.Distance(new Vector3(3, 0, 2) + at, _thing.Transform.Position) < .02f,
                $"{time}: {_thing.Transform.Position}"
            );
        }
        // Setting the time by hand has not moved the playback on: although the last time set was
        // the end, 2.4 seconds later it still plays.
        _run.Run(2.4);
        Assert.Equal((true, 0), (_stack.IsPlaying, _finished));
        _run.Run(.2);
        Assert.Equal((false, 1), (_stack.IsPlaying, _finished));
        Assert.Equal(new(4, 0, 4), _thing.Transform.Position);
        // Releasing the target gives it back its old parent and its position from before the
        // animation, not the one it has reached.
        _stack.UnAssignTarget();
        Assert.Equal((_root, new Vector3(3, 0, 2)), (_thing.Parent, _thing.Transform.Position));
    }

    [Theory]
    [InlineData(PlaybackModeEnum.Loop, 2, 1, 1)]
    [InlineData(PlaybackModeEnum.PingPong, 1, 1, 0)]
    [InlineData(PlaybackModeEnum.PingPong, 0, 0, -1)] // without end
    public void RoundsAndWaysThereAndBackAreCounted(PlaybackModeEnum mode, int count, int finished, float end)
    {
        _stack.AnimationStackList = [A(AnimationTypeEnum.Move, new(1, 0, 0), .5f)];
        _stack.PlaybackMode = mode;
        _stack.LoopCount = count;
        _stack.UseSmoothStop = true;
        _stack.PlayAnimation(generateCurves: true);
        // Two loops of .5, or one way there and back, both last 1 second, so .9 lies just before
        // the end and the next .3 go past it.
        _run.Run(.9);
        Assert.True(_stack.IsPlaying);
        _run.Run(.3);
        Assert.Equal((finished, finished == 0), (_finished, _stack.IsPlaying));
        // A loop ends at the far side, x = 4, and a way there and back at the start, x = 3. The
        // endless case has no end to check and passes -1.
        if (end >= 0)
            Assert.Equal(3 + end, _thing.Transform.Position.X, .001f);
        // With UseSmoothStop the endless run needs between .4 and .6 seconds to halt, and its
        // callback is not called. For the runs that are already over the stop changes nothing.
        _stack.StopAnimation();
        _run.Run(.4);
        Assert.Equal(finished == 0, _stack.IsPlaying); // it still slows down
        _run.Run(.2);
        Assert.Equal((finished, false), (_finished, _stack.IsPlaying));
    }
}
