using Quarrymoor.Engine;

namespace Quarrymoor.World.Interface.Animators;

/// <summary>What every animator of the interface can be told; each kind answers to what it knows.</summary>
public abstract class CustomAnimatorBase : Component
{
    public virtual void PlayForward() { }

    public virtual void PlayReverse() { }

    public virtual void PlayReset() { }

    public virtual void SetToStarTState() { }

    public virtual void SetToEndState() { }

    /// <param name="TConst">0 at its start, 1 at its end</param>
    public virtual void OnUpdate(float TConst) { }

    protected virtual void PrePlayInit() { }

    public virtual void Init() { }
}
