using Quarrymoor.Engine;
using Quarrymoor.Model.Location;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>What moves when a thing is used. This one ignores it; see <see cref="AnimationHandler"/>.</summary>
public class AssetAnimationBase : Component, ILocationComponentInteractHandlerButton, ILocationComponentInteractHandlerLever,
    ILocationComponentInteractHandlerDoor
{
    public bool IsOpen { get; protected set; }

    public virtual void Open(bool instantMove) { }
    public virtual void Close(bool instantMove) { }
    public virtual void Push(bool instantMove) { }
    public virtual void Pull(bool instantMove) { }
    public virtual void Use(bool instantMove) { }
    public virtual void Block(bool instantMove) { }
}
