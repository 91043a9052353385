/*
 * Keeps the markers of one canvas and sets their visibility, position and drawing order. OnCreate
 * registers the canvas and loads the templates from which CreateMarker builds; while the behaviour
 * is enabled, UpdateMarkers runs in the layout phase. It settles taps and the camera, drops dead
 * markers, then moves the living ones. Sorting comes last because it reads the new positions, and
 * it happens only after a marker was created, not whenever markers move.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Markers;

/// <summary>A canvas of markers. It places them after everything has moved and before anything is drawn, so none lags behind.</summary>
public sealed class MarkerManagerBehaviour : ThornEngineBehavior<PresentationContext>
{
    private readonly List<MarkerBaseBehaviour> _mapMarkerInstances = [];
    private List<Template> _markerTemplates = [];
    private bool _shouldSortMarkers;
    private Camera? _activeCamera;

    /// <summary>
    /// OnCreate reads the layer and the template path once, so both must be set before it runs.
    /// </summary>
    public MarkerManager.MarkerLayer Layer { get; set; }
    public string MarkerTemplatesResourcePath { get; set; } = "UI/Markers";
    private Canvas MainHitTester => field ??= Object.GetAbove<Canvas>()!;

    protected override void OnCreate()
    {
        Context.MarkerManager.RegisterBehaviour(this, Layer);
        _markerTemplates = [.. Host.Get<Assets>().Templates<MarkerBaseBehaviour>($"DynamicTemplates/{MarkerTemplatesResourcePath}/")];
    }

    protected override void OnEnable() => Host.On(Phase.Layout, UpdateMarkers);

    protected override void OnDisable() => Host.Off(Phase.Layout, UpdateMarkers);

    internal T CreateMarker<T>()
        where T : MarkerBaseBehaviour
    {
        // T may be a base type: the first template whose main type fits it is taken, which also
        // keeps the cast below valid.
        var template = _markerTemplates.Find(t => typeof(T).IsAssignableFrom(t.Main))
            ?? throw new InvalidOperationException($"There is no template for {typeof(T).Name} in {MarkerTemplatesResourcePath}.");
        var marker = (T)template.Build(Object);
        _mapMarkerInstances.Add(marker);
        _shouldSortMarkers = true;
        return marker;
    }

    internal void DestroyMarker(MarkerBaseBehaviour marker)
    {
        // A marker that is no longer in the list is left alone, so a second call does nothing.
        if (_mapMarkerInstances.Remove(marker))
            marker.Object.Destroy();
    }

    private void UpdateMarkers()
    {
        bool takesTaps = !Context.InputManager.IsFilteredAwayFrom(MainHitTester.Object);
        if (MainHitTester.HitTest != takesTaps)
            MainHitTester.HitTest = takesTaps;
        // While there is no main camera the last one stays in use; UpdateMarker checks that it is
        // still alive.
        _activeCamera = Host.Get<Cameras>().Main ?? _activeCamera;
        _mapMarkerInstances.RemoveAll(static m => !m.Alive());
        for (int i = 0; i < _mapMarkerInstances.Count; i++)
            UpdateMarker(_mapMarkerInstances[i]);
        if (!_shouldSortMarkers)
            return;
        _shouldSortMarkers = false;
        SortMarkers();
    }

    private void UpdateMarker(MarkerBaseBehaviour marker)
    {
        if (marker.GetOwnerGO() is { } owner && owner.ActiveInTree != marker.Object.Active)
            marker.Object.Active = owner.ActiveInTree;
        if (!marker.Object.Active || !_activeCamera.Alive())
            return;
        marker.Transform.Position =
            (marker.GetIsWorldPosition() ? OnScreen(marker.GetOwnerPosition()) : marker.GetOwnerPosition())
            + new Vector3(0, marker.Lift, 0);
    }

    /// <summary>What lies behind the camera would be mirrored into the picture: it goes out of sight.</summary>
    private Vector3 OnScreen(Vector3 point) =>
        _activeCamera!.ToScreen(point) is { Z: > 0 } seen ? seen with { Z = 0 } : new(-100_000, -100_000, 0);

    /// <summary>The lower on the screen, the nearer: drawn later.</summary>
    private void SortMarkers()
    {
        // Each marker put at index 0 pushes the earlier ones up, so the first in this order ends
        // last. Heights 10, 20 and 50 end as 50, 20, 10, with those in front after all others.
        foreach (var marker in _mapMarkerInstances.OrderByDescending(static m => m.IsInFront).ThenBy(static m => m.Transform.Position.Y))
            marker.Object.Index = 0;
    }
}
