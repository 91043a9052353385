namespace Quarrymoor.Model.Actions;

/// <summary>
/// The model changes at the beginning, and what is seen of it takes its time. Scripts answer it when it has been seen; for the backend,
/// where nobody looks, that is at once.
/// </summary>
public abstract class LocationActionOverTime(ActionBase.Parameters parameters) : ActionBase(parameters)
{
    protected abstract void Change();

    protected virtual void Begin() { }

    /// <returns>whether it is over</returns>
    protected abstract bool Show(float deltaTime);

    protected virtual void End() { }

    protected sealed override TakesEffect TakesEffect => TakesEffect.AtItsEnd;

    protected sealed override void OnExecutedServerCommand() => Change();

    protected sealed override void OnExecuted()
    {
        if (Queues.IsTold)
            Complete();
        else
            Begin();
    }

    protected sealed override void OnUpdate(float deltaTime)
    {
        if (!Show(deltaTime))
            return;
        End();
        Complete();
    }
}
