namespace Quarrymoor.World.Markers;

/// <summary>Whether what floats over the world is shown: prices, bubbles, finds.</summary>
public sealed class MarkerManager
{
    public event Action<bool>? ActiveChanged;

    public bool IsActive { get; private set; } = true;

    public void SetActive(bool value)
    {
        if (IsActive == value) return;
        IsActive = value;
        ActiveChanged?.Invoke(value);
    }
}
