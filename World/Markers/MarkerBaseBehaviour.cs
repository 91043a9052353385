using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;

namespace Quarrymoor.World.Markers;

/// <summary>Something that stands over a point: of the world, or of the screen.</summary>
public abstract class MarkerBaseBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Transform? _ownerTransform;
    private Vector3 _ownerPosition,
        _ownerOffset;
    private bool _isWorldPosition;
    private MarkerManager.MarkerLayer _markerLayer;

    /// <param name="offset">units of the world, or pixels of the screen</param>
    public void SetOwnerTransform(Transform owner, bool isWorldPosition, Vector3 offset)
    {
        _ownerTransform = owner;
        _isWorldPosition = isWorldPosition;
        _ownerOffset = offset;
    }

    public void SetOwnerPosition(Vector3 position, bool isWorldPosition, Vector3 offset)
    {
        _ownerPosition = position;
        _isWorldPosition = isWorldPosition;
        _ownerOffset = offset;
    }

    public Vector3 GetOwnerPosition() => (GetOwnerGO()?.Transform.Position ?? _ownerPosition) + _ownerOffset;

    /// <summary>Null when it stands over a point instead of a thing, or when that thing is gone.</summary>
    public SceneObject? GetOwnerGO() => _ownerTransform?.Object is { } owner && owner.Alive() ? owner : null;

    /// <summary>Pixels above its point.</summary>
    public float Lift { get; protected set; }

    /// <summary>It is to be read: no other marker of its canvas lies over it.</summary>
    public virtual bool IsInFront => false;

    /// <summary>The thing that it followed is gone, perhaps with its whole place.</summary>
    protected bool IsLeftBehind => _ownerTransform != null && GetOwnerGO() == null;

    public bool GetIsWorldPosition() => _isWorldPosition;

    public void SetMarkerlayer(MarkerManager.MarkerLayer layer) => _markerLayer = layer;

    public MarkerManager.MarkerLayer GetMarkerlayer() => _markerLayer;

    protected void DestroyMarker() => Context?.MarkerManager.DestroyMarker(this);
}
