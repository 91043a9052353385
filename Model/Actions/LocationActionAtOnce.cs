namespace Quarrymoor.Model.Actions;

/// <summary>A change by the script that takes no time: the model, what is seen of it, and scripts that answer it.</summary>
public abstract class LocationActionAtOnce(ActionBase.Parameters parameters) : ActionBase(parameters)
{
    protected abstract void Change();

    protected virtual void Show() { }

    protected sealed override void OnExecutedServerCommand() => Change();

    protected sealed override void OnExecuted()
    {
        Show();
        Complete();
    }
}
