using System.Diagnostics;
using System.Reflection;
using Quarrymoor.Desktop;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Benchmarks.Engine;

/// <summary>
/// What the light of a place costs: its frames beside the same scene drawn with the light that the game began with, which had no
/// presets, no mist, no pools and no wind. Budget: 1.1 times in the two first locations, 1.5 in a show place with everything on.
/// </summary>
internal static class LitFrames
{
    private const int Rounds = 7,
        Frames = 20;

    /// <summary>The shaders of all that is solid.</summary>
    private static readonly string[] Solid = ["lit", "ground"];

    public static void Run()
    {
        foreach (string location in RestingPlace.All)
        {
            using var run = new HeadlessHost { ExpectsErrors = true }; // it calls a backend that isn't there
            RestingPlace.Enter(run, location, 2);
            var ours = Solid.ToDictionary(name => name, name => run.Host.Get<Assets>().Find<Shader>(name)!);
            using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream("lit-before")!;
            string text = new StreamReader(stream).ReadToEnd();
            var before = Solid.ToDictionary(name => name, name => new Shader(name, text));
            double now = double.MaxValue,
                then = double.MaxValue;
            for (int round = 0; round < Rounds; round++)
                // in turns, so that a busy machine treats them alike
                (now, then) = (Math.Min(now, Draw(run, ours)), Math.Min(then, Draw(run, before)));
            Console.WriteLine($"{location}: lit in {now:0.0} ms, with the first light {then:0.0} ms: {now / then:0.00} times");
        }
    }

    private static double Draw(HeadlessHost run, Dictionary<string, Shader> solid)
    {
        foreach (var (name, shader) in solid)
            run.Host.Get<Assets>().Add(name, () => shader);
        using var window = DesktopWindow.Open(run.Host, "Benchmark", hidden: true);
        window.DrawsInFull = true;
        run.Host.On(Phase.Draw, window.Draw);
        run.Step(3);
        var began = Process.GetCurrentProcess().TotalProcessorTime; // a busy machine does not change that
        run.Step(Frames);
        double time = (Process.GetCurrentProcess().TotalProcessorTime - began).TotalMilliseconds / Frames;
        run.Host.Off(Phase.Draw, window.Draw);
        return time;
    }
}
