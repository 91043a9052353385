using Quarrymoor.Engine;
using Quarrymoor.Model.Location;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>Moves the parts of a thing when it is used. This base class does nothing; <see cref="AnimationHandler"/> plays clips.</summary>
public class AssetAnimationBase
    : Component,
        ILocationComponentInteractHandlerButton,
        ILocationComponentInteractHandlerLever,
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
