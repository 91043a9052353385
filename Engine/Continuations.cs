using System.Collections.Concurrent;

namespace Quarrymoor.Engine;

/// <summary>
/// Brings every await of game code back to the main thread, in phase 3 of a frame. Work from other threads enters here and
/// nowhere else, so nothing in the game locks.
/// </summary>
public sealed class Continuations(Host host) : SynchronizationContext
{
    /// <summary>Enough for a log-in with fifty awaits in one frame; one that posts for ever does not stop the frame.</summary>
    public const int MostInAFrame = 1000;

    private readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> _waiting = new();
    private readonly SemaphoreSlim _arrived = new(0);

    public override void Post(SendOrPostCallback call, object? state)
    {
        _waiting.Enqueue((call, state));
        if (_arrived.CurrentCount == 0)
            _arrived.Release();
    }

    public override void Send(SendOrPostCallback call, object? state)
    {
        if (Host.CurrentOrNone != host)
            throw new InvalidOperationException("Nothing waits for the main thread: post instead.");
        call(state);
    }

    public override SynchronizationContext CreateCopy() => this;

    internal void Drain()
    {
        for (int i = 0; i < MostInAFrame && _waiting.TryDequeue(out var next); i++)
        {
            try
            {
                next.Call(next.State);
            }
            catch (Exception e)
            {
                host.Log.Exception(e, "Continuation");
            }
        }
    }

    /// <summary>Waits so many real milliseconds at most for something to arrive: for frames that no screen slows down.</summary>
    public void Await(int most = 1)
    {
        if (_waiting.IsEmpty)
            _arrived.Wait(most);
    }
}

public static class Tasks
{
    /// <summary>For a call that nobody awaits: its failure is logged instead of lost.</summary>
    public static async void Forget(this Task task)
    {
        var log = Host.CurrentOrNone?.Log;
        try
        {
            await task;
        }
        catch (OperationCanceledException) { }
        catch (Exception e)
        {
            log?.Exception(e, "Forgotten task");
        }
    }
}
