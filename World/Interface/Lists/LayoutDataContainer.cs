namespace Quarrymoor.World.Interface.Lists;

/// <summary>A value with somebody who wants to know when it is assigned, also when it stays the same.</summary>
public sealed class LayoutDataContainer<T>(T value)
{
    /// <summary>Gets the old value and the new one, before that is there.</summary>
    public event Action<T, T>? OnValueChanged;

    /// <summary>Setting it tells nobody.</summary>
    public T Value { get; set; } = value;

    public void Assign(T value)
    {
        OnValueChanged?.Invoke(Value, value);
        Value = value;
    }
}
