/*
 * Runs the engine in headless hosts and checks what outside code can observe: order of work,
 * events, stored files and allocated bytes. A test builds one or more HeadlessHost objects, asks
 * for something, then calls Step or RunUntil, because posted work, scene changes and component
 * updates take effect while frames run. Service, Face and Noted are probes: Service remembers the
 * host it was attached to, Face reads it back during Update, and Noted writes its creation and
 * destruction into a list that a test may replace with its own.
 */
using Quarrymoor.Engine;
using Xunit;

namespace Quarrymoor.Rules.Engine;

/// <summary>The frame around the components: threads, several hosts, scenes, catalogue, stored values.</summary>
public sealed class HostTests
{
    [Fact]
    public void WorkFromTenThreadsArrivesWholeAndInOrder()
    {
        using var run = new HeadlessHost();
        int main = Environment.CurrentManagedThreadId;
        var seen = new List<(int Thread, int Number)>();
        var threads = Enumerable
            .Range(0, 10)
            .Select(t => new Thread(() =>
            {
                for (int i = 0; i < 500; i++)
                {
                    // The lambda runs later on the main thread, and a for loop has a single i for
                    // all its rounds, so without this copy the callbacks would read whatever i had
                    // become.
                    int n = i;
                    run.Host.Continuations.Post(
                        _ =>
                        {
                            Assert.Equal(main, Environment.CurrentManagedThreadId);
                            seen.Add((t, n));
                        },
                        null
                    );
                }
            }))
            .ToList();
        threads.ForEach(t => t.Start());
        threads.ForEach(t => t.Join());
        run.Step(5);
        Assert.Equal(5000, seen.Count);
        foreach (var one in seen.GroupBy(s => s.Thread))
            Assert.Equal(Enumerable.Range(0, 500), one.Select(s => s.Number));

        void Again(object? _) => run.Host.Continuations.Post(Again, null); // one that never ends does not stop the frame
        // Each run posts the next one, so a frame that worked until the queue was empty would
        // never return from Step.
        run.Host.Continuations.Post(Again, null);
        run.Step(2);
    }

    [Fact]
    public void AwaitsComeBackToTheFrameAndForgottenFailuresAreLogged()
    {
        using var run = new HeadlessHost { ExpectsErrors = true };
        var phases = new List<Phase>();
        var answer = new TaskCompletionSource(); // comes only when somebody waits for it
        async Task Ask()
        {
            await answer.Task;
            phases.Add(run.Host.Clock.Phase);
            throw new InvalidOperationException("nobody awaits this");
        }
        run.Host.On(Phase.Update, () =>
        {
            if (run.Host.Clock.Frame != 1)
                return;
            // Ask runs straight to its await before Forget is called, so the answer, set from a
            // pool thread, finds somebody waiting. The rest of Ask must then come back through the
            // Continuations phase and not run on that pool thread.
            Ask().Forget();
            Task.Run(answer.SetResult);
        });
        run.RunUntil(() => run.Errors.Count > 0, 60); // other tests may keep the threads busy
        Assert.Equal([Phase.Continuations], phases);
        Assert.Contains("nobody awaits this", Assert.Single(run.Errors));
    }

    private sealed class Service : IHostPart
    {
        public Host? Of;

        public void Attach(Host host) => Of = host;
    }

    private sealed class Face : Component
    {
        public Host? Seen;

        protected override void Update() => Seen = Host.Current.Get<Service>().Of;
    }

    [Fact]
    public void TwoHostsDoNotSeeEachOther()
    {
        using var one = new HeadlessHost();
        using var two = new HeadlessHost();
        var (a, b) = (one.Host.Create("a").Add<Face>(), two.Host.Create("b").Add<Face>());
        one.Step();
        two.Step();
        // Stepping the first host again after the second shows that Host.Current is right for the
        // host whose frame runs; left at the last host, it would put the wrong one into a.Seen.
        one.Step();
        Assert.Same(one.Host, a.Seen);
        Assert.Same(two.Host, b.Seen);
    }

    private sealed class Noted : Component
    {
        public List<string> Notes = [];

        protected override void OnCreate() => Notes.Add($"+{Object.Name}");

        protected override void OnDestroy() => Notes.Add($"-{Object.Name}");
    }

    [Fact]
    public void ScenesChangeInOrderOneAFrame()
    {
        using var run = new HeadlessHost();
        var notes = new List<string>();
        var scenes = run.Host.Get<SceneList>();
        foreach (string name in new[] { "start", "game", "extra" })
            scenes.Register(name, root => root.Add<Noted>(n => n.Notes = notes));
        scenes.Loaded += n => notes.Add($"loaded {n}");
        scenes.Unloaded += n => notes.Add($"unloaded {n}");

        scenes.Load("start");
        scenes.Load("extra");
        var reload = scenes.Load("start");
        Assert.Empty(notes);
        run.Step(3);
        Assert.True(reload.Done);
        // One queued request is served a frame, hence three steps for three loads. The reload
        // creates the new root before the old one is destroyed, so "-start" comes last.
        Assert.Equal("+start, loaded start, +extra, loaded extra, unloaded start, +start, loaded start, -start", string.Join(", ", notes));

        notes.Clear();
        // Its parent is the root of a scene about to go; after Keep it no longer shares that
        // scene's end.
        var kept = run.Host.Create("kept", scenes.Root("start"));
        kept.Keep();
        scenes.Load("game", alone: true);
        run.Step(2);
        // The two old scenes may go in either order, so the ranks bring their notes into a fixed
        // one. OrderBy is stable, and both game notes share rank 4, so they stay as they came.
        // Sorting hides when the old scenes died, hence the IndexOf check on the unsorted list.
        Assert.Equal(
            "unloaded start, unloaded extra, -start, -extra, +game, loaded game",
            string.Join(
                ", ",
                notes.OrderBy(n =>
                    n switch
                    {
                        "-start" => 2,
                        "-extra" => 3,
                        "unloaded start" => 0,
                        "unloaded extra" => 1,
                        _ => 4,
                    }
                )
            )
        );
        Assert.True(notes.IndexOf("-extra") < notes.IndexOf("+game"));
        Assert.True(kept.Alive());
        Assert.Equal("game", scenes.Active);
    }

    [Fact]
    public void WhatIsMissingIsShownAndSaidOnce()
    {
        using var run = new HeadlessHost();
        int warnings = 0,
            reads = 0;
        run.Host.Log.Written += _ => warnings++;
        var assets = run.Host.Get<Assets>();
        assets.UsePlaceholder<string>(address => $"<{address}>");
        assets.Add<string>(address =>
        {
            reads++;
            return address == "texts/hello" ? "Hello" : null;
        });
        assets.Add(new Template<Noted>("ui/a/Sign", o => o.Add<Noted>()));

        Assert.Equal("Hello", assets.Get<string>("texts/hello"));
        Assert.Equal("<texts/none>", assets.Get<string>("texts/none"));
        Assert.Equal("<texts/none>", assets.Get<string>("texts/none"));
        Assert.False(assets.Exists<string>("texts/none"));
        // One read for hello and one for none: the second Get and Exists answer from what was
        // remembered, a miss included. The warning, too, comes once for a missing address.
        Assert.Equal(2, reads);
        Assert.Equal(1, warnings);
        Assert.Equal(["String texts/none"], assets.Missing);
        Assert.True(run.Host.Get<Assets>().Load<string>("texts/hello").Done);
        Assert.Equal("Sign", assets.Make<Noted>("ui/a/Sign", run.Host.Root).Object.Name);
        Assert.Single(assets.Templates<Noted>("ui/"));
        Assert.Empty(assets.Templates<Face>());
    }

    [Fact]
    public void PreferencesSurviveDamageAndOddKeys()
    {
        var folder = Directory.CreateTempSubdirectory("quarrymoor");
        string file = Path.Combine(folder.FullName, "preferences.json");
        using (var run = new HeadlessHost())
        {
            var preferences = run.Host.Get<Preferences>();
            preferences.Open(file, secret: true);
            preferences.Set("sound, Pid: 7", .25f);
            preferences.Set("ключ: ü", "text\nmore");
            // Set changes the values in memory; the file is written later, by Step or when the
            // host is disposed.
            Assert.False(File.Exists(file));
            run.Step();
        }
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        File.WriteAllText(file + ".new", "{ half"); // killed while writing: the old file still holds
        using (var run = new HeadlessHost())
        {
            var preferences = run.Host.Get<Preferences>();
            preferences.Open(file);
            Assert.Equal(.25f, preferences.Float("sound, Pid: 7"));
            Assert.Equal("text\nmore", preferences.Text("ключ: ü"));
            Assert.Equal(5, preferences.Int("ключ: ü", 5));
        }
        // First the file alone is broken, and the key is still found through the copy. Then the
        // copy holds valid JSON whose value is null, which does not count as having the key.
        foreach (bool isCopyDamaged in new[] { false, true })
        {
            File.WriteAllText(file, "{ half");
            if (isCopyDamaged)
                File.WriteAllText(file + ".copy", """{"ключ: ü":null}""");
            using var run = new HeadlessHost();
            run.Host.Get<Preferences>().Open(file);
            Assert.Equal(!isCopyDamaged, run.Host.Get<Preferences>().Has("ключ: ü"));
            Assert.True(File.Exists(file + ".damaged"));
        }
        folder.Delete(true);
    }

    [Fact]
    public void AQuietFrameAllocatesNothing()
    {
        using var run = new HeadlessHost();
        for (int i = 0; i < 3000; i++)
            run.Host.Create("still").Add<Noted>();
        for (int i = 0; i < 20; i++)
            run.Host.Create("busy").Add<Face>();
        // Sixty frames first, so that one-time allocations are over before BytesOf measures. The
        // 3000 still objects have no Update of their own, the 20 busy ones do.
        run.Step(60);
        Assert.Equal(0, run.BytesOf(300));
    }
}
