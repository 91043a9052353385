using System.Diagnostics;
using Quarrymoor.Client;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;

namespace Quarrymoor.Game;

/// <summary>
/// What the program does around the game, with a window or without: its files and scenes before, the last commands after.
/// </summary>
public static class GameRun
{
    public static readonly TimeSpan LongestFarewell = TimeSpan.FromSeconds(3);
    private const int FrameMilliseconds = 16;

    /// <param name="contentFolder">what the backend tells its players about</param>
    public static void Prepare(Host host, DataFolder folder, string contentFolder)
    {
        host.Get<Application>().DataFolder = folder;
        host.Get<EmbeddedBackend>().ContentFolder = contentFolder;
        host.Get<EmbeddedBackend>().Start();
        GameScenes.Register(host.Get<SceneList>());
        host.Get<SceneList>().Load(GameScenes.AppScene);
    }

    /// <summary>Without a window, until the game ends itself: a frame comes with each answer, or after a moment.</summary>
    public static void RunUnseen(Host host)
    {
        for (long before = Stopwatch.GetTimestamp(); !host.Get<Application>().Quitting; )
        {
            host.Continuations.Await(FrameMilliseconds);
            long now = Stopwatch.GetTimestamp();
            host.RunFrame(Stopwatch.GetElapsedTime(before, now).TotalSeconds);
            before = now;
        }
    }

    /// <summary>What the player did last still reaches the backend, if it answers.</summary>
    public static async Task End(Host host)
    {
        if (host.Get<ApplicationHolder>().Application?.FindContext<MainContext>() is { } main)
        {
            main.ThornBackend.SendNow();
            for (
                long began = Stopwatch.GetTimestamp();
                !main.ThornBackend.IsEverythingSent && Stopwatch.GetElapsedTime(began) < LongestFarewell;

            )
            {
                host.Continuations.Await();
                host.RunFrame(.001);
            }
        }
        host.Dispose();
        await host.Get<EmbeddedBackend>().Stop();
    }
}
