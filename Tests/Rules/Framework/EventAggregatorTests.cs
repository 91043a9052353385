/*
 * Pins down how EventAggregator delivers events, above all when handlers change the bus during a
 * delivery. Stories maps a name to a small scene and to the diary it must produce, and Delivers
 * plays each scene in a fresh Town. Handlers write their names into the diary, and a cut mark
 * shows where a trigger has returned, so "a b | a |" means two deliveries, the second without b.
 * The remaining tests cover bad arguments, logged failures and allocation.
 */
using Quarrymoor.Model.Framework;
using Xunit;

namespace Quarrymoor.Rules.Framework;

public sealed class EventAggregatorTests
{
    private interface IGroup : IEvent;

    private readonly record struct Rain(int Drops) : IGroup;

    private readonly record struct Wind : IEvent;

    private sealed class Storm : IEvent
    {
        public int Heard;
    }

    /// <summary>Named handlers on one bus; what is called stands in the diary.</summary>
    private sealed class Town
    {
        public readonly EventAggregator Bus = new();
        public readonly List<string> Diary = [];
        private readonly Dictionary<string, Action<Rain>> _people = [];

        /// <summary>
        /// Gives the same delegate for the same name, so that a handler can be registered, repeated
        /// and unregistered by name alone. The extra action counts only when the name is used for
        /// the first time, and it runs after the diary entry.
        /// </summary>
        public Action<Rain> this[string name, Action? also = null] =>
            _people.TryGetValue(name, out var known)
                ? known
                : _people[name] = _ =>
                {
                    Diary.Add(name);
                    also?.Invoke();
                };

        public void Rain(string cut = "|")
        {
            Bus.Trigger(new Rain(1));
            Diary.Add(cut);
        }
    }

    private static readonly Dictionary<string, (Action<Town> Story, string Diary)> Stories = new()
    {
        ["smaller priorities first"] = (
            t =>
            {
                // Without a number the priority is 0, which lies between -3 and 5.
                t.Bus.Register(t["late"], 5);
                t.Bus.Register(t["plain"]);
                t.Bus.Register(t["early"], -3);
                t.Rain();
            },
            "early plain late |"
        ),
        ["the same handler twice"] = (
            t =>
            {
                t.Bus.Register(t["a"]);
                // The second registration at the same priority has no effect, so one Unregister is
                // enough to silence the handler.
                t.Bus.Register(t["a"]);
                t.Rain();
                t.Bus.Unregister(t["a"]);
                t.Rain();
            },
            "a | |"
        ),
        ["the same handler at two priorities"] = (
            t =>
            {
                t.Bus.Register(t["a"]);
                // A different priority makes a second entry, so a is called twice. One Unregister
                // removes both.
                t.Bus.Register(t["a"], 1);
                t.Rain();
                t.Bus.Unregister(t["a"]);
                t.Rain();
            },
            "a a | |"
        ),
        ["the first of two registrations holds"] = (
            t =>
            {
                // A later registration does not change the kind of the first: a stays for good,
                // and b is still called only once.
                t.Bus.Register(t["a"]);
                t.Bus.RegisterOnce(t["a"]);
                t.Bus.RegisterOnce(t["b"]);
                t.Bus.Register(t["b"]);
                t.Rain();
                t.Rain();
            },
            "a b | a |"
        ),
        ["registered during a delivery"] = (
            t =>
            {
                // At the priority now being delivered, a newcomer waits for the next event. On the
                // second one a registers it again, which changes nothing.
                t.Bus.Register(t["a", () => t.Bus.Register(t["new"])]);
                t.Rain();
                t.Rain();
            },
            "a | a new |"
        ),
        ["registered at a later priority that exists"] = (
            t =>
            {
                // Priority 5 already exists because of b and has not been reached yet, so the
                // newcomer is still called for this event.
                t.Bus.Register(t["a", () => t.Bus.Register(t["new"], 5)]);
                t.Bus.Register(t["b"], 5);
                t.Rain();
            },
            "a b new |"
        ),
        ["registered at a new priority"] = (
            t =>
            {
                // Here no handler had priority 5 when the event began, so the new level is first
                // used by the next event.
                t.Bus.Register(t["a", () => t.Bus.Register(t["new"], 5)]);
                t.Rain();
                t.Rain();
            },
            "a | a new |"
        ),
        ["unregistered before its turn"] = (
            t =>
            {
                // Handlers of the priority being delivered are fixed when it begins: b is still
                // called this time and is gone the next.
                t.Bus.Register(t["a", () => t.Bus.Unregister(t["b"])]);
                t.Bus.Register(t["b"]);
                t.Rain();
                t.Rain();
            },
            "a b | a |"
        ),
        ["unregisters itself"] = (
            t =>
            {
                t.Bus.Register(t["a", () => t.Bus.Unregister(t["a"])]);
                t.Rain();
                t.Rain();
            },
            "a | |"
        ),
        ["unregistered and registered again"] = (
            t =>
            {
                t.Bus.Register(
                    t[
                        "a",
                        () =>
                        {
                            t.Bus.Unregister(t["b"]);
                            // The call of b in the first delivery belongs to the old registration
                            // and does not use up the new one. That one is spent by the second
                            // event, and the third finds nobody.
                            t.Bus.RegisterOnce(t["b"]);
                        }
                    ]
                );
                t.Bus.Register(t["b"]);
                t.Rain();
                t.Bus.Unregister(t["a"]);
                t.Rain();
                t.Rain();
            },
            "a b | b | |"
        ),
        ["registered and unregistered again"] = (
            t =>
            {
                t.Bus.Register(
                    t[
                        "a",
                        () =>
                        {
                            // Taking back a registration that has not yet taken effect must leave
                            // no trace, or b would turn up at the second event.
                            t.Bus.Register(t["b"]);
                            t.Bus.Unregister(t["b"]);
                        }
                    ]
                );
                t.Rain();
                t.Rain();
            },
            "a | a |"
        ),
        ["once"] = (
            t =>
            {
                t.Bus.RegisterOnce(t["a"]);
                t.Rain();
                t.Rain();
                // Once it is spent, the handler is unknown to the bus again and can be registered
                // anew.
                t.Bus.RegisterOnce(t["a"]);
                t.Rain();
            },
            "a | | a |"
        ),
        ["once, registering itself again"] = (
            t =>
            {
                // The new registration must not be dropped as a duplicate of the one now running,
                // nor be called within the same event.
                t.Bus.RegisterOnce(t["a", () => t.Bus.RegisterOnce(t["a"])]);
                t.Rain();
                t.Rain();
            },
            "a | a |"
        ),
        ["nested, with one that is called once"] = (
            t =>
            {
                int depth = 0;
                t.Bus.Register(
                    t[
                        "a",
                        () =>
                        {
                            // Only the first call of a triggers a second event inside the first.
                            // The inner delivery calls a, once and b and ends with ";". The outer
                            // one then goes on with b alone, because once was spent inside.
                            if (depth++ == 0)
                                t.Rain(";");
                        }
                    ]
                );
                t.Bus.RegisterOnce(t["once"]);
                t.Bus.Register(t["b"]);
                t.Rain();
                t.Rain();
            },
            "a a once b ; b | a b |"
        ),
        ["one that throws"] = (
            t =>
            {
                // The exception does not reach the caller or stop b. The throwing handler still
                // counts as called, so it is missing from the second event.
                t.Bus.RegisterOnce(t["a", () => throw new InvalidOperationException()]);
                t.Bus.Register(t["b"]);
                t.Rain();
                t.Rain();
            },
            "a b | b |"
        ),
        ["own type before its interfaces"] = (
            t =>
            {
                // Priorities order handlers only within one type. The handler for Rain itself
                // comes first in spite of its 100, and the one for IGroup follows in spite of its
                // -100.
                t.Bus.Register<IGroup>(_ => t.Diary.Add("group"), -100);
                t.Bus.Register<IEvent>(_ => t.Diary.Add("any"));
                t.Bus.Register(t["a"], 100);
                t.Rain();
                t.Bus.Trigger(new Wind());
            },
            "a group any | any"
        ),
        ["for an interface, during the event"] = (
            t =>
            {
                // The handlers of the interfaces are looked up only after those of the own type,
                // so this one is in time for the same event.
                t.Bus.Register(t["a", () => t.Bus.RegisterOnce<IGroup>(_ => t.Diary.Add("group"))]);
                t.Rain();
            },
            "a group |"
        ),
        ["queued"] = (
            t =>
            {
                t.Bus.Register(
                    t[
                        "a",
                        () =>
                        {
                            if (t.Diary.Count < 4)
                                t.Bus.TriggerAsync(new Wind());
                        }
                    ]
                );
                t.Bus.Register<Wind>(_ => t.Diary.Add("wind"));
                t.Bus.TriggerAsync(new Rain());
                t.Bus.TriggerAsync(new Wind());
                t.Diary.Add("|");
                // Nothing is delivered before this call, hence the "|" in front. The Wind that a
                // adds meanwhile goes to the end of the queue and is delivered in the same run.
                t.Bus.DispatchAsyncEvents();
            },
            "| a wind wind"
        ),
        ["by run-time type"] = (
            t =>
            {
                // Both calls count here, unlike the same handler registered twice on the bus
                // itself, and both are spent after one event.
                for (int i = 0; i < 2; i++)
                    EventReflectionUtils.RegisterOnce(t.Bus, typeof(Rain), () => t.Diary.Add("x"));
                t.Rain();
                t.Rain();
            },
            "x x | |"
        ),
        ["by type, without data"] = (
            t =>
            {
                t.Bus.Register<Rain>(r => t.Diary.Add($"{r.Drops}"));
                // Only the type is given, so the bus delivers a default value, and Drops is 0.
                t.Bus.Trigger(typeof(Rain));
            },
            "0"
        ),
    };

    /// <summary>
    /// Only the names are handed to the runner, so each story appears as a test of its own.
    /// </summary>
    public static TheoryData<string> Names => [.. Stories.Keys];

    [Theory, MemberData(nameof(Names))]
    public void Delivers(string story)
    {
        var town = new Town();
        Stories[story].Story(town);
        Assert.Equal(Stories[story].Diary, string.Join(" ", town.Diary));
    }

    [Fact]
    public void RefusesNothing()
    {
        var bus = new EventAggregator();
        // The start of the message is enough, as .NET appends the parameter name to it.
        Assert.StartsWith("Event handler can not be null", Assert.Throws<ArgumentNullException>(() => bus.Register<Rain>(null!)).Message);
        Assert.StartsWith("Event trigger argument is null", Assert.Throws<ArgumentNullException>(() => bus.Trigger<Storm>(null!)).Message);
        Assert.StartsWith("Event trigger argument is null", Assert.Throws<ArgumentNullException>(() => bus.TriggerAsync(null!)).Message);
        // A type that is no event is refused as well, here with ArgumentNullException and below
        // with exactly ArgumentException. Unregistering null passes silently.
        Assert.Throws<ArgumentNullException>(() => bus.Trigger(typeof(string)));
        Assert.Throws<ArgumentException>(() => EventReflectionUtils.RegisterOnce(bus, typeof(string), () => { }));
        bus.Unregister<Rain>(null!);
    }

    [Fact]
    public void AFailureIsLoggedWithTheTypeItWasRegisteredFor()
    {
        var lines = new List<string>();
        Log.Use(new Lines(lines));
        var bus = new EventAggregator();
        // The handler is registered for IGroup but the event is a Rain. The log has to name
        // IGroup, which leads to the registration.
        bus.Register<IGroup>(_ => throw new InvalidOperationException("wet"));
        bus.Trigger(new Rain());
        Assert.StartsWith(
            "<b>Exception occurred while aggregating Quarrymoor.Rules.Framework.EventAggregatorTests+IGroup event:</b>\nSystem.InvalidOperationException: wet",
            Assert.Single(lines)
        );
    }

    private sealed class Lines(List<string> lines) : ILogSink
    {
        public void Write(LogType type, string text) => lines.Add(text);
    }

    [Fact]
    public void AnObjectIsSharedAndAValueAllocatesNothing()
    {
        var bus = new EventAggregator();
        bus.Register<Storm>(s => s.Heard++);
        // It runs after the first handler because of its higher priority, and reads the count
        // which that one left in the same object.
        bus.Register<Storm>(s => Assert.Equal(1, s.Heard), 1);
        bus.Trigger(new Storm());
        int drops = 0;
        bus.Register<Rain>(r => drops += r.Drops);
        // One call before the measurement, so that one-time work such as compiling and filling
        // caches is not counted.
        bus.Trigger(new Rain(1));
        // Counts the current thread only, so tests running beside this one do not disturb it.
        // Boxing the struct on its way to the handlers would show up here.
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++)
            bus.Trigger(new Rain(1));
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // One call before the measurement and 1000 within it, so no event was skipped to save
        // memory.
        Assert.Equal(1001, drops);
    }
}
