using Quarrymoor.Engine;

namespace Quarrymoor.Game.Sandbox;

/// <summary>Base of what the scene masters of the sandbox set up themselves, in an order of their own instead of the engine's.</summary>
public abstract class ControllClass : Component
{
    public bool IsAwaked { get; set; }
    public bool IsStarted { get; set; }
    public float SharedDeltaTime { get; set; }
    public bool IsEditorSelected { get; set; }

    public virtual void Awake_Controlled() { }

    public virtual void Start_Controlled() { }

    public virtual void Init_Controlled() { }

    public virtual void Init_Runtime_Controlled() { }

    public virtual void Play_Controlled() { }

    public virtual void Update_Controlled() { }
}
