using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.World.Markers;

/// <summary>
/// Everything that floats over the world or the screen and belongs to a point of it: finds, bubbles, prices. Each marker is made
/// from the template of its kind on one of two canvases: below the interface, or above the popups. The canvas finds its place in
/// every frame, when all cameras and owners have moved.
/// </summary>
public sealed class MarkerManager
{
    public enum MarkerLayer
    {
        TOP,
        BOTTOM,
    }

    private readonly List<MarkerBaseBehaviour> _markers = [];

    public Dictionary<MarkerLayer, MarkerManagerBehaviour> ActiveBehaviours { get; } = [];
    public bool IsActive => !ActiveBehaviours.TryGetValue(MarkerLayer.TOP, out var top) || top.Object.Active;

    internal void RegisterBehaviour(MarkerManagerBehaviour behaviour, MarkerLayer markerLayer) => ActiveBehaviours[markerLayer] = behaviour;

    /// <summary>A marker that follows a thing, and is hidden with it.</summary>
    public T CreateMarker<T>(Transform forTransform, bool isWorld, MarkerLayer markerLayer, Vector3 offset = default)
        where T : MarkerBaseBehaviour
    {
        var marker = Create<T>(markerLayer);
        marker.SetOwnerTransform(forTransform, isWorld, offset);
        return marker;
    }

    public T CreateMarker<T>(Vector3 position, bool isWorld, MarkerLayer markerLayer, Vector3 offset = default)
        where T : MarkerBaseBehaviour
    {
        var marker = Create<T>(markerLayer);
        marker.SetOwnerPosition(position, isWorld, offset);
        return marker;
    }

    private T Create<T>(MarkerLayer layer)
        where T : MarkerBaseBehaviour
    {
        var marker = Behaviour(layer).CreateMarker<T>();
        marker.SetMarkerlayer(layer);
        _markers.Add(marker);
        return marker;
    }

    public void DestroyMarker(MarkerBaseBehaviour markerBehaviour)
    {
        _markers.Remove(markerBehaviour);
        Behaviour(markerBehaviour.GetMarkerlayer()).DestroyMarker(markerBehaviour);
    }

    /// <summary>The living ones of that kind, the oldest first.</summary>
    public List<T> GetMarkers<T>()
        where T : MarkerBaseBehaviour
    {
        _markers.RemoveAll(m => !m.Alive());
        return [.. _markers.OfType<T>()];
    }

    public void SetActive(bool value)
    {
        foreach (var layer in ActiveBehaviours.Values)
            layer.Object.Active = value;
    }

    private MarkerManagerBehaviour Behaviour(MarkerLayer layer) =>
        ActiveBehaviours.GetValueOrDefault(layer)
        ?? throw new InvalidOperationException("No MarkerManagerBehaviour component was ever created.");
}
