using System.Diagnostics;
using Quarrymoor.Desktop;
using Quarrymoor.Engine;
using Quarrymoor.Ui.Speech;
using Raylib_cs;

namespace Quarrymoor.Benchmarks.Engine;

/// <summary>
/// Each place of the game, beside the library drawing the same picture bare. Budget: 1.3 times, for a frame that is drawn in full; a quiet
/// one costs less, since what stands still is kept.
/// </summary>
internal static class PlaceFrames
{
    private const int Rounds = 5,
        Frames = 6;

    public static void Run()
    {
        foreach (string location in RestingPlace.All)
        {
            using var run = new HeadlessHost { ExpectsErrors = true }; // it calls a backend that isn't there
            var play = RestingPlace.Enter(run, location, 8); // the view has come to rest, too
            if (play.Context.PopupManager.IsVisible<SpeechPopupBehaviour>())
                play.Context.PopupManager.Close<SpeechPopupBehaviour>();
            using var window = DesktopWindow.Open(run.Host, "Benchmark", hidden: true);
            run.Host.On(Phase.Draw, window.Draw);
            run.Run(3); // doors and chests count as moving at first
            // what is kept would not be drawn, and its shaders not be told where one looks from
            window.DrawsInFull = true;
            run.Step();
            var bare = new BareFrame(run.Host, window.Scene);
            var (ours, picture) = (DrawnFrames.Looks(() => run.Step()), DrawnFrames.Looks(bare.Draw));
            int alike = ours.Zip(picture).Count(static p => Math.Abs(p.First.G - p.Second.G) < 16);
            if (alike < 15) // something may move
                throw new InvalidOperationException(
                    $"Both must draw the same picture of {location}, and only {alike} of 20 points are alike."
                );
            double quiet = double.MaxValue,
                full = double.MaxValue,
                theirs = double.MaxValue;
            for (int round = 0; round < Rounds; round++)
            {
                window.DrawsInFull = false;
                run.Step(4);
                quiet = Math.Min(quiet, Time(() => run.Step()));
                window.DrawsInFull = true;
                full = Math.Min(full, Time(() => run.Step()));
                theirs = Math.Min(theirs, Time(bare.Draw));
            }
            run.Host.Off(Phase.Draw, window.Draw);
            Console.WriteLine(
                $"{location}: quiet {quiet:0.0} ms, in full {full:0.0} ms, the library bare {theirs:0.0} ms: "
                    + $"{quiet / theirs:0.00} and {full / theirs:0.00} times"
            );
        }
    }

    /// <summary>Of the processor: a busy machine does not change that.</summary>
    private static double Time(Action frame)
    {
        var began = Process.GetCurrentProcess().TotalProcessorTime;
        for (int i = 0; i < Frames; i++)
        {
            Raylib.BeginDrawing();
            frame();
            Raylib.EndDrawing();
        }
        return (Process.GetCurrentProcess().TotalProcessorTime - began).TotalMilliseconds / Frames;
    }
}
