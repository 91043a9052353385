/*
 * Checks the order and moment of component callbacks, the waits of routines and the handling of
 * errors by playing short scenes on a headless host. A Story bundles one host with a list of
 * notes; an Actor writes a note in each callback it overrides, and three of these then run an
 * optional hook, through which a scene creates, hides or destroys things in the middle of a
 * callback. The stories compare the whole list with a written line, so a callback too many fails
 * like a missing one. The other tests step frames and compare frame numbers or counters.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Routines;
using Xunit;

namespace Quarrymoor.Rules.Engine;

/// <summary>Small stories of objects, each with the exact callbacks that it must cause.</summary>
public sealed class LifeTests
{
    private sealed class Story : IDisposable
    {
        /// <summary>
        /// With ExpectsErrors set, the errors are left in Run.Errors for the test to judge, which
        /// is why the stories end by asserting that it is empty.
        /// </summary>
        public readonly HeadlessHost Run = new() { ExpectsErrors = true };
        public readonly List<string> Notes = [];
        public SceneObject Root => Run.Host.Root;

        public void Note(string text) => Notes.Add(text);

        public void Dispose() => Run.Dispose();
    }

    private class Actor : Component
    {
        /// <summary>
        /// Must be set inside the callback given to Add: on an active object OnCreate runs before
        /// Add returns, and it already writes to Story.
        /// </summary>
        public Story Story = null!;
        public string Name = "";
        /// <summary>
        /// Run after the note of their callback, so what a hook causes is listed behind it: "a
        /// start, b create".
        /// </summary>
        public Action<Actor>? InCreate,
            InStart,
            InUpdate;

        protected override void OnCreate()
        {
            Story.Note($"{Name} create");
            InCreate?.Invoke(this);
        }

        protected override void OnEnable() => Story.Note($"{Name} enable");

        protected override void OnStart()
        {
            Story.Note($"{Name} start");
            InStart?.Invoke(this);
        }

        protected override void Update()
        {
            Story.Note($"{Name} update");
            InUpdate?.Invoke(this);
        }

        protected override void OnDisable() => Story.Note($"{Name} disable");

        protected override void OnDestroy() => Story.Note($"{Name} destroy");
    }

    [Order(-1)]
    private sealed class EarlyActor : Actor;

    /// <summary>
    /// The first text picks the case in the switch, the second is the expected list. A bar marks a
    /// point between two steps of the scene and so tells whether a callback came at once or only
    /// with the next frame.
    /// </summary>
    public static TheoryData<string, string> Stories =>
        new()
        {
            {
                "tree",
                "early create, a create, b create, early enable, a enable, b enable, early start, a start, b start, early update, a update, "
                    + "b update"
            },
            { "under a hidden parent", "| a create, a enable | a start, a update" },
            { "off inside create", "a create | " },
            { "destroyed in update", "a create, a enable, a start, a update, a disable, a destroy | " },
            { "destroyed twice", "a create, a enable | a disable, a destroy" },
            { "parent destroyed while a child is created", "a create | a destroy" },
            { "start creates", "a create, a enable, a start, b create, b enable, b start, a update, b update" },
            { "update creates", "a create, a enable, a start, a update, b create, b enable | b start, a update, b update" },
            { "off and on", "a create, a enable, a start, a update, a disable, a enable | a update" },
            { "component off and on", "a create, a enable, a start, a update | a disable | a enable, a update" },
            { "destroy now", "a create, a enable | a disable, a destroy | " },
        };

    [Theory, MemberData(nameof(Stories))]
    public void CallbacksComeAsTheyAreDue(string story, string expected)
    {
        using var s = new Story();
        void Frame() => s.Run.Step();
        void Cut() => s.Note("|");
        Actor Make(SceneObject at, string name, Action<Actor>? with = null) =>
            at.Add<Actor>(a =>
            {
                a.Story = s;
                a.Name = name;
                with?.Invoke(a);
            });

        switch (story)
        {
            // The callbacks run phase by phase over the finished tree: all three creates come
            // before the first enable. The early actor is added last and deepest, yet its order of
            // -1 puts it first in each phase.
            case "tree":
                s.Root.Add("top", top =>
                {
                    Make(top, "a");
                    top.Add("child", child =>
                    {
                        Make(child, "b");
                        child.Add<EarlyActor>(e =>
                        {
                            e.Story = s;
                            e.Name = "early";
                        });
                    });
                });
                Frame();
                break;
            case "under a hidden parent":
                var hidden = s.Root.Add("top", top =>
                {
                    top.Active = false;
                    Make(top.Add("child"), "a");
                });
                Frame();
                Cut();
                // Creation has waited for this: create and enable come inside the assignment,
                // start and update only with the next frame.
                hidden.Active = true;
                Cut();
                Frame();
                break;
            case "off inside create":
                Make(s.Root.Add("top"), "a", a => a.InCreate = x => x.Object.Active = false);
                Cut();
                Frame();
                break;
            case "destroyed in update":
                Make(s.Root.Add("top"), "a", a => a.InUpdate = x => x.Object.Destroy());
                Frame();
                Cut();
                Frame();
                break;
            case "destroyed twice":
                var twice = Make(s.Root.Add("top"), "a");
                Cut();
                // No frame has passed since the creation, so the actor is never started, and the
                // second call adds no second disable or destroy.
                twice.Object.Destroy();
                twice.Object.Destroy();
                Frame();
                break;
            case "parent destroyed while a child is created":
                // The actor never got as far as enable, so there is no disable; its destroy comes
                // behind the bar because Destroy waits for the frame.
                s.Root.Add("top", top => Make(top.Add("child"), "a", a => a.InCreate = _ => top.Destroy()));
                Cut();
                Frame();
                break;
            case "start creates":
                // b is made while starts are still being handed out, so it gets its own start
                // before the first update of the frame.
                Make(s.Root.Add("top"), "a", a => a.InStart = x => Make(x.Object, "b"));
                Frame();
                break;
            case "update creates":
                Make(s.Root.Add("top"), "a", a => a.InUpdate = x =>
                    {
                        // Without this a further b would be made in the second frame.
                        x.InUpdate = null;
                        Make(x.Object, "b");
                    });
                Frame();
                Cut();
                Frame();
                break;
            case "off and on":
                var o = Make(s.Root.Add("top"), "a").Object;
                Frame();
                o.Active = false;
                o.Active = true;
                Cut();
                Frame();
                break;
            case "component off and on":
                var c = Make(s.Root.Add("top"), "a");
                Frame();
                Cut();
                c.Enabled = false;
                Frame();
                Cut();
                c.Enabled = true;
                Frame();
                break;
            case "destroy now":
                var now = Make(s.Root.Add("top"), "a");
                Cut();
                // Unlike Destroy this does not wait for the frame: disable and destroy stand
                // before the second bar.
                now.Object.DestroyNow();
                Cut();
                Frame();
                break;
        }
        Assert.Empty(s.Run.Errors);
        // Joining puts commas around the bars too. They are taken out along with the spaces, so "a
        // create,|,a destroy" and "a create | a destroy" both become "acreate|adestroy".
        Assert.Equal(expected.Replace(" ", ""), string.Join(",", s.Notes).Replace(",|", "|").Replace("|,", "|").Replace(" ", ""));
    }

    [Fact]
    public void RoutinesWaitAsTheySay()
    {
        using var s = new Story();
        var a = s
            .Root.Add("top")
            .Add<Actor>(x =>
            {
                x.Story = s;
                x.Name = "a";
            });
        var seen = new Dictionary<string, int>();
        bool open = false;
        IEnumerator<Wait> Once(string name, Wait wait)
        {
            yield return wait;
            seen[name] = s.Run.Host.Clock.Frame;
        }
        s.Run.Step(); // frame 1
        a.Start(Once("frame", Wait.Frame));
        a.Start(Once("nothing", Wait.For(0)));
        // At 60 frames a second .1 takes six frames: started after frame 1, the routine goes on in
        // frame 7.
        a.Start(Once("tenth", Wait.For(.1)));
        a.Start(Once("real", Wait.Real(.1)));
        a.Start(Once("end", Wait.EndOfFrame));
        a.Start(Once("until", Wait.Until(() => open)));
        // Left alone it would be through in frame 13, but it is ended after frame 11. Its name
        // must therefore stay out of seen, while the routine that waits for it goes on in frame
        // 12.
        var ended = a.Start(Once("ended", Wait.For(.2)));
        a.Start(Once("other", ended));
        s.Run.Step(10);
        open = true;
        ended.End();
        s.Run.Step(10);
        Assert.Equal(
            new Dictionary<string, int>
            {
                ["frame"] = 2,
                ["nothing"] = 2,
                ["tenth"] = 7,
                ["real"] = 7,
                ["end"] = 2,
                ["until"] = 12,
                ["other"] = 12,
            },
            seen
        );
    }

    [Fact]
    public void RoutinesEndWithTheirObjectButNotWithTheirSwitch()
    {
        using var s = new Story();
        int steps = 0;
        IEnumerator<Wait> Count()
        {
            while (true)
            {
                yield return default;
                steps++;
            }
        }
        var a = s
            .Root.Add("top")
            .Add<Actor>(x =>
            {
                x.Story = s;
                x.Name = "a";
            });
        a.Start(Count());
        s.Run.Step(2);
        // Only the component is switched off here, so the routine still counts the next two
        // frames, which makes 4.
        a.Enabled = false;
        s.Run.Step(2);
        Assert.Equal(4, steps);
        // Switching off the object ends the routine for good, so switching it on again resumes
        // nothing and the count stays at 4.
        a.Object.Active = false;
        s.Run.Step(2);
        a.Object.Active = true;
        s.Run.Step(2);
        Assert.Equal(4, steps);
    }

    [Fact]
    public void OneBrokenComponentDoesNotStopTheOthers()
    {
        using var s = new Story();
        int updates = 0;
        s.Root.Add("broken")
            .Add<Actor>(a =>
            {
                a.Story = s;
                a.Name = "a";
                // Thrown anew in each frame, so three frames must leave three errors: the broken
                // component goes on being updated, and the other one still gets its turn.
                a.InUpdate = _ => throw new InvalidOperationException("on purpose");
            });
        s.Root.Add("fine")
            .Add<Actor>(a =>
            {
                a.Story = s;
                a.Name = "b";
                a.InUpdate = _ => updates++;
            });
        s.Run.Step(3);
        Assert.Equal(3, updates);
        Assert.Equal(3, s.Run.Errors.Count);
        Assert.All(s.Run.Errors, e => Assert.StartsWith("broken (Actor)", e));
    }
}
