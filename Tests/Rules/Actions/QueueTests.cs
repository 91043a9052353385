/*
 * Checks when action queues begin, end, drop and announce their actions, by comparing a story
 * written during the run with an expected one. Action and Queue turn short texts into Timed
 * actions, which report through Tell; Run moves the clock and the queue forward together, so that
 * entries carry the time of the step in which they happened. Story and clock are fields, and xUnit
 * makes a new object for each case, so no case sees what another has told. Two tests drive the
 * queue manager of a Stretch instead, because scripts or several queues take part there.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Xunit;
using static Quarrymoor.Model.Location.Payloads.ActionSequenceTypeEnum;

namespace Quarrymoor.Rules.Actions;

/// <summary>
/// Queues over stepped time. An action is written as name, delay, length, and perhaps the time that its queue is to give it: "A 0 5 !2".
/// </summary>
public sealed class QueueTests
{
    private readonly Stretch _stretch = new(["@"]);
    private readonly List<string> _story = [];
    private float _now;

    /// <summary>
    /// Tells what its queue does to it. OnKill only tells and does not complete, so a killed action
    /// still reaches its end if the queue goes on updating it, as in "1 kill A, 3 -A".
    /// </summary>
    private sealed class Timed(ActionBase.Parameters parameters, QueueTests test, string name, float length, bool canBeKilled = false)
        : ActionBase(parameters)
    {
        private float _left = length;
        public override bool CanBeKilled => canBeKilled;

        protected override void OnExecuted()
        {
            test.Tell(name);
            // A length of zero ends inside its own beginning, without waiting for an update. That
            // is how three such actions in a serial queue can all pass at 0.
            if (_left <= 0)
                Complete();
        }

        protected override void OnUpdate(float deltaTime)
        {
            if ((_left -= deltaTime) > 0)
                return;
            // Thrown in place of Complete once the time is up. The stories still expect "-!" at 1,
            // so it is the queue that has to end an action that throws.
            if (name == "!")
                throw new InvalidOperationException("broken");
            Complete();
        }

        protected override void OnCompleted() => test.Tell($"-{name}");

        protected override void OnKill() => test.Tell($"kill {name}");

        /// <summary>
        /// Completes the action from outside, even after its queue has dropped it.
        /// </summary>
        public void End() => Complete();
    }

    private void Tell(string what) => _story.Add($"{_now} {what}");

    private Timed Action(string text, bool canBeKilled = false)
    {
        var parts = text.Split(' ');
        // Only a fourth part that begins with an exclamation mark makes a definition: "A 0 5 !2"
        // gives a DurationOverride of 2. "! 0 1" has three parts, so there the mark is merely the
        // name. Without a definition the queue goes by the action's own end.
        var definition =
            parts is [.., var time] && time[0] == '!' && parts.Length > 3
                ? new LocationActionDefinition
                {
                    Id = parts[0],
                    NameString = "open_door",
                    PayloadRaw = $$"""{"IsDurationOverride":true,"DurationOverride":{{time[1..]}}}""",
                }
                : null;
        return new(
            _stretch.With with
            {
                ActionDefinition = definition,
                Delay = float.Parse(parts[1]),
            },
            this,
            parts[0],
            float.Parse(parts[2]),
            canBeKilled
        );
    }

    /// <summary>
    /// Fills the queue but does not start it, so a test can add handlers or hand it to a manager
    /// first. "done" comes from OnQueueCompleted, which is not the same as being empty: an action
    /// that outlasts its given time is still in the queue after "done".
    /// </summary>
    private LocationComponentActionQueue Queue(ActionSequenceTypeEnum kind, string actions, bool canBeKilled = false)
    {
        var queue = LocationComponentActionQueue.Create(kind, _stretch.Location, false);
        queue.OnQueueCompleted += () => Tell("done");
        foreach (string action in actions.Split(", "))
            queue.AddToActionQueue(Action(action, canBeKilled));
        return queue;
    }

    private void Run(LocationComponentActionQueue queue, float seconds)
    {
        // Ends early when the queue is empty, so that "empty", told right after, gets the moment
        // when this happened. The seconds are a limit that keeps a queue which never empties from
        // hanging the test.
        for (float end = _now + seconds; _now < end && !queue.IsEmpty(); )
        {
            // The clock goes first, so that what happens during the update is told with the time
            // at the end of the step.
            _now += Stretch.Frame;
            queue.Update(Stretch.Frame);
        }
    }

    /// <summary>
    /// A serial delay counts from the moment the action before hands over: in the first row A ends
    /// at 1, and B begins at 1 + 0.5. A given time counts from the action's beginning, after its
    /// delay: "A 0.5 0.5 !2" is done at 0.5 + 2. With serial_start_with the delay counts from the
    /// beginning of the action before, so B begins at 2 while A runs until 10.
    /// </summary>
    public static TheoryData<ActionSequenceTypeEnum, string, string> Times =>
        new()
        {
            { serial, "A 0 1, B 0.5 1", "0 A, 1 -A, 1.5 B, 2.5 -B, 2.5 done, 2.5 empty" },
            { serial, "A 0 0, B 0 0, C 0 0", "0 A, 0 -A, 0 B, 0 -B, 0 C, 0 -C, 0 done, 0 empty" },
            { serial, "A 0 5 !2, B 0 1", "0 A, 2 B, 3 -B, 3 done, 5 -A, 5 empty" }, // the time is over before the action
            { serial, "A 0 0.5 !2, B 0.5 1", "0 A, 0.5 -A, 2.5 B, 3.5 -B, 3.5 done, 3.5 empty" }, // and after it
            { serial, "A 0 5 !2", "0 A, 2 done, 5 -A, 5 empty" },
            { serial, "A 0.5 0.5 !2", "0.5 A, 1 -A, 2.5 done, 2.5 empty" },
            { parallel, "A 0 3, B 1 1, C 2 0.5", "0 A, 1 B, 2 -B, 2 C, 2.5 -C, 3 -A, 3 done, 3 empty" },
            { parallel, "A 0 1 !3, B 0 2", "0 A, 0 B, 1 -A, 2 -B, 3 done, 3 empty" },
            { parallel, "A 0 5 !1", "0 A, 5 -A, 5 done, 5 empty" },
            { serial_start_with, "A 0 10, B 2 1, C 0 1", "0 A, 2 B, 2 C, 3 -B, 3 -C, 10 -A, 10 done, 10 empty" },
            { serial_start_with, "A 0 1 !3, B 0.5 0.5", "0 A, 0.5 B, 1 -A, 1 -B, 3 done, 3 empty" },
            { serial, "! 0 1, B 0 1", "0 !, 1 -!, 1 B, 2 -B, 2 done, 2 empty" }, // one that fails is complete
            { parallel, "! 0 1, B 0 2", "0 !, 0 B, 1 -!, 2 -B, 2 done, 2 empty" },
        };

    [Theory, MemberData(nameof(Times))]
    public void EverythingInItsTime(ActionSequenceTypeEnum kind, string actions, string story)
    {
        var queue = Queue(kind, actions);
        queue.Start();
        Run(queue, 20);
        Tell("empty");
        Assert.Equal(story, string.Join(", ", _story));
    }

    /// <summary>
    /// The queue is cleared at 1, when A has begun and B and C still wait, so neither of them may
    /// appear in a story. By force A is killed and never ends; without force, the kind of queue and
    /// CanBeKilled decide whether A is told of it and whether it may finish at 3.
    /// </summary>
    public static TheoryData<ActionSequenceTypeEnum, bool, bool, string> Clears =>
        new()
        {
            { serial, false, false, "1 kill A, 3 -A, 3 done" }, // it ends what it has begun
            { serial, true, false, "1 kill A" },
            { serial, false, true, "1 kill A" },
            { parallel, false, false, "3 -A, 3 done" },
            { parallel, true, false, "1 kill A, 3 -A, 3 done" },
            { parallel, false, true, "1 kill A" },
            { serial_start_with, false, false, "3 -A, 3 done" },
            { serial_start_with, true, false, "1 kill A, 3 -A, 3 done" },
            { serial_start_with, false, true, "1 kill A" },
        };

    [Theory, MemberData(nameof(Clears))]
    public void WhatWaitsIsDropped(ActionSequenceTypeEnum kind, bool canBeKilled, bool force, string story)
    {
        var queue = Queue(kind, "A 0 3, B 2 1, C 2 1", canBeKilled);
        queue.Start();
        Run(queue, 1);
        // Forgets "0 A", so the story holds only what the clearing causes.
        _story.Clear();
        queue.ClearQueue(force);
        Run(queue, 20);
        Assert.Equal(story, string.Join(", ", _story));
    }

    /// <summary>Counts at its beginning, and ends after two seconds.</summary>
    private sealed class Counting(ActionBase.Parameters parameters, TakesEffect effect) : ActionBase(parameters)
    {
        private float _left = 2;

        protected override TakesEffect TakesEffect => effect;

        /// <summary>
        /// Sets the counter, which fires the script's trigger. The queue chooses the moment from
        /// TakesEffect, so the time of the answer shows when the queue called this.
        /// </summary>
        protected override void OnExecutedServerCommand() => Location.ProcessCounterSetCommand(GetCommandProcessorType(), new("count"), 1);

        protected override void OnExecuted() { }

        protected override void OnUpdate(float deltaTime)
        {
            if ((_left -= deltaTime) <= 0)
                Complete();
        }
    }

    /// <summary>
    /// The action lasts two seconds, so WhenSeen(9) falls back to its end at 2. AtItsEnd and
    /// AfterItsEnd differ only in order: the answer comes before or after the next action begins. A
    /// forced drop at 0.5 brings the answer at once, and "next" never comes because the second
    /// action is dropped too.
    /// </summary>
    public static TheoryData<TakesEffect, bool, string> Effects =>
        new()
        {
            { TakesEffect.AtOnce, false, "0 answer, 2 next" },
            { TakesEffect.WhenSeen(1), false, "1 answer, 2 next" },
            { TakesEffect.WhenSeen(9), false, "2 answer, 2 next" },
            { TakesEffect.AtItsEnd, false, "2 answer, 2 next" },
            { TakesEffect.AfterItsEnd, false, "2 next, 2 answer" },
            { TakesEffect.AtItsEnd, true, "0.5 answer" }, // it is dropped by force
        };

    /// <summary>No action tells scripts anything: it says when, and its queue does.</summary>
    [Theory, MemberData(nameof(Effects))]
    public void ScriptsHearOfItWhenItTakesEffect(TakesEffect effect, bool isDropped, string story)
    {
        static LocationActionDefinition Open(string door) =>
            new()
            {
                Id = door,
                NameString = "open_door",
                TileIdRaw = door,
            };
        // Setting the counter runs the trigger "answer", which opens D1x0. The second action in
        // the queue opens D2x0, so the door that is read tells whether the script or the queue has
        // moved on.
        var stretch = new Stretch(["@DD"], script: rows =>
        {
            rows.Tiles.Add(
                new()
                {
                    IdRaw = "count",
                    LocationIdRaw = "stretch",
                    TileTypeRaw = (int)TileTypeEnum.Counter,
                    MaxValue = 7,
                }
            );
            rows.TileTriggers.Add(
                new()
                {
                    Id = "answer",
                    TileIdRaw = "count",
                    EventRaw = "CounterWasChanged",
                    ActionsRaw = """["D1x0"]""",
                    DelaysRaw = "[0]",
                    SequenceRaw = "serial",
                }
            );
            rows.Actions.Add(Open("D1x0"));
        });
        var queue = new LocationComponentActionQueueSerial(false);
        queue.AddToActionQueue(new Counting(stretch.With, effect));
        queue.AddToActionQueue(new LocationActionDoor(stretch.With with { ActionDefinition = Open("D2x0") }, new("D2x0")));
        stretch.QueueManager.AddAndStartActionQueue(queue);
        // The first pass reads what the start alone has done, at 0. After that the update runs
        // before the clock moves, and the pass that follows reads its results under the new time.
        for (_now = 0; _now < 4; stretch.QueueManager.Update(.5f), _now += .5f)
        {
            if (isDropped && _now == .5f)
                queue.ClearQueue(forceCancel: true);
            foreach (string door in stretch.Read().Split(", ", StringSplitOptions.RemoveEmptyEntries))
                Tell(door == "D1x0 Open" ? "answer" : "next");
        }
        Assert.Equal(story, string.Join(", ", _story));
    }

    [Fact]
    public void WhoWasDroppedEndsNobodyElse()
    {
        var queue = new LocationComponentActionQueueSerial(false);
        var dropped = Action("X 0 9", canBeKilled: true);
        queue.AddToActionQueue(dropped);
        queue.Start();
        queue.ClearQueue(false);
        queue.AddToActionQueue(Action("A 0 1"));
        queue.AddToActionQueue(Action("B 0 1"));
        queue.Start();
        // X left the queue when it was cleared, and A runs now. A late end must neither finish A,
        // which still ends at 1, nor be told twice, so "-X" stands in the story once.
        dropped.End();
        dropped.End();
        Run(queue, 5);
        Assert.Equal("0 X, 0 kill X, 0 A, 0 -X, 1 -A, 1 B, 2 -B", string.Join(", ", _story));
    }

    [Fact]
    public void ABrokenQueueDoesNotStopTheOthers()
    {
        var (sound, broken) = (Queue(serial, "A 0 1"), Queue(serial, "B 0 0.5"));
        broken.OnQueueCompleted += () => throw new InvalidOperationException("broken");
        _stretch.QueueManager.AddAndStartActionQueue(sound);
        _stretch.QueueManager.AddAndStartActionQueue(broken); // has its turn first
        // The broken queue throws at 0.5 and the sound one needs the whole second, so it can only
        // become empty if it is still updated after the exception. The single complaint shows that
        // the exception was reported and not swallowed.
        _stretch.Tap(0, 0).Run(1);
        Assert.True(sound.IsEmpty());
        Assert.Single(_stretch.Complaints);
    }
}
