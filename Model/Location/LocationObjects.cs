using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

// What the model knows of the things on the screen: it keeps and hands them out, and asks them where they are.

public interface ILocationObjectBase
{
    ISceneTransform Transform { get; }
}

public interface ILocationTileBase : ILocationObjectBase;
public interface ILocationSoundObject : ILocationObjectBase;

public interface ILocationActorObject : ILocationObjectBase
{
    LocationActorDefinition GetLocationActorDefinition();
}

/// <summary>Finds what stands at a place of a location.</summary>
public interface ISceneObjectGetterService
{
    ISceneTransform? GetSceneObject(Payloads.LocationDecorationActionPosition position);
}
