using Quarrymoor.Model.Framework;

namespace Quarrymoor.Model;

/// <summary>The face of a model for views: each has an interface of its own, derived from this one, that only answers questions.</summary>
public interface IReadOnlyModel;

/// <summary>Names the record that a model gets from the backend.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ModelAttribute(string dataName) : Attribute
{
    public string DataName { get; } = dataName;
}

/// <summary>A part of the player's state. What changes it is internal: only commands do.</summary>
public abstract class ModelBase : IReadOnlyModel
{
    internal GameModelContext Context { get; private set; } = null!;
    protected EventAggregator Events => Context.EventAggregator;

    /// <summary>All that is worth keeping, up to date at any time; null for models that keep nothing.</summary>
    internal virtual object? Record => null;

    internal virtual void Init(GameModelContext context, object? data) => Context = context;

    /// <summary>All models have their data now, so this one may look at the others.</summary>
    internal virtual void PostInit() { }
}

/// <summary>A model over one record, which is there from the beginning.</summary>
public abstract class ModelBase<TData> : ModelBase
    where TData : class, new()
{
    internal TData Data { get; set; } = new();
    internal sealed override object Record => Data;

    internal sealed override void Init(GameModelContext context, object? data)
    {
        base.Init(context, data);
        if (data is TData own)
            Data = own;
        Init();
    }

    /// <summary>May read the definitions, but no other model: that is for <see cref="ModelBase.PostInit"/>.</summary>
    protected virtual void Init() { }
}
