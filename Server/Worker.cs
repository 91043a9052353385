using Quarrymoor.Model.Framework;

namespace Quarrymoor.Server;

/// <summary>One piece of work after the other: the model, the definitions and the store know no second thread.</summary>
internal sealed class Worker(ILogSink? log)
{
    private readonly TaskScheduler _scheduler = new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler;

    public Task<T> Run<T>(Func<T> work) =>
        Task.Factory.StartNew(
            () =>
            {
                Log.Use(log); // the game may run in the same process, with a log of its own
                return work();
            },
            CancellationToken.None,
            TaskCreationOptions.DenyChildAttach,
            _scheduler
        );
}
