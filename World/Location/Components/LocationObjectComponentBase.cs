using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Tiles;

namespace Quarrymoor.World.Location.Components;

/// <summary>
/// What a thing can do, as scripts and taps see it. Each ability is a pair: the class whose name ends in Can does it, the one that ends
/// in CanNot does nothing. A thing begins with the second and gets the first when its kind has the ability.
/// </summary>
public abstract class LocationObjectComponentBase(LocationObjectBaseBehaviour locationObject) : ILocationObjectComponentBase
{
    protected static PresentationContext Context => LocationObjectBaseBehaviour.Context;
    protected LocationObjectBaseBehaviour LocationObject => locationObject;
    private Transform Transform => locationObject.Transform;

    public void SetPosition(Vector3 position) => Transform.Position = position;

    public void SetRotationEuler(Vector3 rotationEuler) => Transform.Euler = rotationEuler;

    public void SetRotationEulerLocal(Vector3 rotationEuler) => Transform.LocalEuler = rotationEuler;

    public void SetRotationQuaternion(Quaternion rotation) => Transform.Rotation = rotation;

    public void LookAt(Vector3 position) => Transform.LookAt(position);

    public virtual void Update() { }

    public Vector3 GetPosition() => Transform.Position;

    public ISceneTransform GetTransform() => ((ILocationObjectBase)locationObject).Transform;

    public GridPosition GetTilePosition() => LocationModel.WorldPositionToGrid(Transform.Position);

    public Vector3 GetRotationEuler() => Transform.Euler;

    public Vector3 GetRotationEulerLocal() => Transform.LocalEuler;

    public Quaternion GetRotationQuaternion() => Transform.Rotation;
}

public abstract class LocationTileComponentBase(LocationTileBaseBehaviour locationTile)
    : LocationObjectComponentBase(locationTile),
        ILocationTileComponentBase
{
    protected LocationTileBaseBehaviour LocationTile => locationTile;

    public TileId GetTileId() => locationTile.GetTileId();
}
