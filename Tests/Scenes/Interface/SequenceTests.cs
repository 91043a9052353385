/*
 * Checks how a controller plays named sequences of nodes, one sequence at a time. Has registers a
 * sequence, RunOrScheduleSequence starts it or puts it behind what is playing, and the nodes wait
 * for time, conditions or animations. Nodes made by Say append to _told, so that one string
 * records what ran and in which order. Nodes that need no waiting run within the call; the others
 * need frames or seconds on the host.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;
using Quarrymoor.World.Interface.Sequences;
using Xunit;

namespace Quarrymoor.Scenes.Interface;

public sealed class SequenceTests : IDisposable
{
    /// <summary>
    /// Errors are expected because one test lets a step throw on purpose and then counts what was
    /// reported.
    /// </summary>
    private readonly HeadlessHost _run = new() { ExpectsErrors = true };
    private readonly SequenceControllerBehaviour _sequences;
    private string _told = "";

    public SequenceTests() => _sequences = _run.Host.Create("Sequences").Add<SequenceControllerBehaviour>();

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Appends the word and the value of who from the data the sequence was started with. Without
    /// such data nothing follows the word, which shows whose data a sequence has.
    /// </summary>
    private SequenceNode Say(string word) => new SequenceNodeCallFunction(d => _told += word + d.Get<string>("who"));

    /// <summary>
    /// What is asked for while something plays comes behind it; so does what a condition leads to. A step that fails holds up nobody.
    /// </summary>
    [Fact]
    public void StepsFollowOneAnother()
    {
        _sequences
            .Has(
                "a",
                Say("1"),
                new SequenceNodeDelay(.5f),
                new SequenceNodeConditionFunction(_ => true, "c", null),
                new SequenceNodeCallFunction(_ => throw new InvalidOperationException()),
                Say("2")
            )
            .Has("b", new SequenceNodeDelay(0), Say("3"))
            .Has("c", Say("4"));
        // Sequence a says 1x and waits, so b queues behind it. The condition then queues c behind
        // b, the throwing step is reported and passed over, and 2x follows. After that come b,
        // which has no data and says 3, and c, which got the data of a and says 4x. The unknown
        // name is ignored.
        _sequences.RunOrScheduleSequence("a", new SequenceData().Add("who", "x"));
        _sequences.RunOrScheduleSequence("b");
        _sequences.RunOrScheduleSequence("nobody");
        Assert.Equal("1x", _told);
        _run.Run(.6);
        Assert.Equal("1x2x34x", _told);
        Assert.False(_sequences.IsRunning);
        Assert.Single(_run.Errors);
    }

    /// <summary>What was cleared takes nothing away from what is asked for afterwards.</summary>
    [Fact]
    public void ClearForgetsWhatWaits()
    {
        _sequences.Has("a", new SequenceNodeDelay(.5f), Say("1")).Has("b", new SequenceNodeDelay(.5f), Say("2"), Say("3"));
        _sequences.RunOrScheduleSequence("a");
        _run.Run(.4);
        // The delay of a had .1 seconds left. Sequence b must wait its own .5: after .3 seconds
        // nothing is said, although the old delay would have ended by then, and after .6 both its
        // words are there.
        _sequences.Clear();
        _sequences.RunOrScheduleSequence("b");
        _run.Run(.3);
        Assert.Equal("", _told);
        _run.Run(.3);
        Assert.Equal("23", _told);
    }

    [Fact]
    public void WhatIsAskedForBeforeItIsSeenComesThen()
    {
        _sequences.Has("a", Say("1"));
        _sequences.Object.Active = false;
        // While the object is off the request is kept, not run and not lost. Once it is on again,
        // both requests have been played by the time the second call returns.
        _sequences.RunOrScheduleSequence("a");
        Assert.Equal("", _told);
        _sequences.Object.Active = true;
        _sequences.RunOrScheduleSequence("a");
        Assert.Equal("11", _told);
    }

    /// <summary>
    /// A limit of 0 means none: after 8.9 seconds the node still waits. With a limit of 2 it gives
    /// up after 2.1 seconds though the condition is false, or ends earlier once the condition
    /// holds.
    /// </summary>
    [Theory, InlineData(0, 9, true), InlineData(2, 2.2, false), InlineData(2, 1, true)]
    public void AWaitEndsWhenItHoldsOrAfterItsTime(float most, double after, bool holds)
    {
        bool isReady = false;
        _sequences.Has("a", new SequenceNodeWaitFunction(_ => isReady, most), Say("1"));
        _sequences.RunOrScheduleSequence("a");
        _run.Run(after - .1);
        Assert.Equal(holds ? "" : "1", _told);
        isReady = holds;
        _run.Step(2);
        Assert.Equal("1", _told);
    }

    /// <summary>An animation that nobody drew, one that is switched off, and none at all: the sequence goes on.</summary>
    [Fact]
    public void NoAnimationIsWaitedForForEver()
    {
        // The first has no graph, the second is switched off and the third does not exist. Each
        // may cost a frame or so, but none may block the step behind it.
        var (there, off) = (_run.Host.Create("There").Add<GraphController>(), _run.Host.Create("Off").Add<GraphController>());
        _sequences.Has(
            "a",
            new SequenceNodeAnimGraph(there),
            new SequenceNodeAnimGraph(off),
            new SequenceNodeAnimGraph(null, "missing"),
            Say("1")
        );
        off.Object.Active = false;
        _sequences.RunOrScheduleSequence("a");
        Assert.Equal("", _told);
        _run.Step(4);
        Assert.Equal("1", _told);
    }

    /// <summary>
    /// One step waits for the whole animation, another only until it tells of something; what others tell does not count.
    /// </summary>
    [Theory, InlineData(null, 1), InlineData("Landed", .5)]
    public void AnAnimationIsWaitedForToItsEndOrToItsEvent(string? finishEvent, double after)
    {
        var hub = _run.Host.Get<GraphHub>();
        // The graph waits .5 seconds, tells of Landed with the data of its own run, and waits .5
        // more. So the sequence goes on after one second, or after half of one if Landed is its
        // finish event.
        var graph = _run.Host.Create("Card").Add<GraphController>(g => g.Graph = new Graph("card").On("Input", Fly));
        IEnumerator<Wait> Fly(GraphRun run)
        {
            yield return Wait.For(.5f);
            hub.Raise("Landed", run.Data);
            yield return Wait.For(.5f);
        }
        _sequences.Has("a", new SequenceNodeAnimGraph(graph, finishEvent: finishEvent), Say("1"));
        _sequences.RunOrScheduleSequence("a");
        _run.Run(after - .1);
        // Raised without the data of the run, this is someone else's Landed and must not end the
        // wait, even just before the right one comes.
        hub.Raise("Landed");
        Assert.Equal("", _told);
        _run.Run(.2);
        Assert.Equal("1", _told);
    }
}
