using Quarrymoor.Engine;

namespace Quarrymoor.World.Interface;

/// <summary>Keeps something hidden for as long as anybody has a reason for it.</summary>
public sealed class SceneObjectActiveStateExtensionBehaviour : Component
{
    private readonly HashSet<string> _reasons = [];

    public void SetActive(bool value, string reason)
    {
        if (value)
            _reasons.Remove(reason);
        else
            _reasons.Add(reason);
        Object.Active = _reasons.Count == 0;
    }
}
