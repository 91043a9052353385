namespace Quarrymoor.Client.Framework;

/// <summary>A restart ends everything that was under way: what is awaited here goes on only while that life lasts.</summary>
public static class Lives
{
    public static async Task During(this Task task, CancellationToken life)
    {
        try
        {
            await task;
        }
        catch when (life.IsCancellationRequested) { }
        life.ThrowIfCancellationRequested();
    }

    public static async Task<T> During<T>(this Task<T> task, CancellationToken life)
    {
        await During((Task)task, life);
        return await task;
    }
}
