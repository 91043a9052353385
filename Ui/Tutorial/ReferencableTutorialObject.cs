using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Map;
using Quarrymoor.World;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Markers;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Tutorial;

/// <summary>How a lesson finds what it points at.</summary>
public enum InteractionFilterType
{
    /// <summary>Of several of that name, counted from the top and from the left; the first one where there are not as many.</summary>
    Custom,

    /// <summary>The same, in the order of the tree.</summary>
    CustomWithSiblingIndex,

    /// <summary>As the first, but none where there are not as many.</summary>
    CustomWithoutFallback,
    CampFacilityRegenerationBuildingMarker,
    CampFacilityCapacityBuildingMarker,

    /// <summary>The sign of an island, by its number.</summary>
    MapLocationMarker,
    CustomWithChildIndex,

    /// <summary>A tile of the place where the player is, by its name.</summary>
    LocationTile,
}

/// <summary>Something on the screen that a lesson speaks of, and that may not be there yet when the lesson is written or begins.</summary>
public sealed record ReferencableTutorialObject(
    InteractionFilterType InteractionFilter,
    string InteractionFilterTargetId,
    ReferencableSceneObject CustomSceneObject,
    int CustomSceneObjectTargetId = 0
)
{
    /// <summary>Null when it is not there now; a name that nothing carries at all is an error.</summary>
    public SceneObject? GetReferencedObject(PresentationContext presentationContext) =>
        InteractionFilter switch
        {
            InteractionFilterType.Custom => Pick(InScreenOrder(), hasFallback: true),
            InteractionFilterType.CustomWithSiblingIndex => Pick([.. Candidates().OrderBy(static o => o.Index)], hasFallback: true),
            InteractionFilterType.CustomWithoutFallback => Pick(InScreenOrder(), hasFallback: false),
            InteractionFilterType.CampFacilityRegenerationBuildingMarker => MarkerOf<EnergyRechargeBuildingBehaviour>(presentationContext),
            InteractionFilterType.CampFacilityCapacityBuildingMarker => MarkerOf<EnergyCapacityBuildingBehaviour>(presentationContext),
            InteractionFilterType.MapLocationMarker => presentationContext
                .MarkerManager.GetMarkers<MapLocationMarkerBehaviour>()
                .Find(m => $"{m.MapIslandId.Id}" == InteractionFilterTargetId)
                ?.Object,
            InteractionFilterType.CustomWithChildIndex => Child(),
            InteractionFilterType.LocationTile => (
                presentationContext
                    .LocationInitializerManagerBehaviour?.Model?.GetTileSessionData(new(InteractionFilterTargetId))
                    ?.ReferenceToTile as Component
            )?.Object,
            _ => throw new InvalidOperationException($"{InteractionFilter} is no way to find something."),
        };

    /// <summary>None also for a name that nothing carries yet.</summary>
    public SceneObject? Find(PresentationContext presentationContext)
    {
        try
        {
            return Pressed(GetReferencedObject(presentationContext));
        }
        catch (NullReferenceException)
        {
            return null;
        }
    }

    /// <summary>A marker is a point; what is seen of it, and pressed, is its bubble.</summary>
    private static SceneObject? Pressed(SceneObject? found) =>
        found?.Get<MarkerBaseBehaviour>() != null ? found.GetBelow<Button>()?.Object ?? found : found;

    private IEnumerable<SceneObject> Candidates() =>
        CustomSceneObject.HasValue ? CustomSceneObject.GetValues().Where(static o => o.ActiveInTree) : [];

    private List<SceneObject> InScreenOrder() =>
        [.. Candidates().OrderByDescending(static o => o.Transform.Position.Y).ThenBy(static o => o.Transform.Position.X)];

    private SceneObject? Pick(List<SceneObject> candidates, bool hasFallback)
    {
        if (CustomSceneObjectTargetId >= 0 && CustomSceneObjectTargetId < candidates.Count)
            return candidates[CustomSceneObjectTargetId];
        if (!hasFallback || candidates.Count == 0)
            return null;
        Log.Error($"TargetId was out of range. Returning first result: '{candidates[0]}'", nameof(ReferencableTutorialObject));
        return candidates[0];
    }

    private SceneObject? Child()
    {
        if (CustomSceneObject.GetValue() is not { } parent)
            return null;
        if (CustomSceneObjectTargetId >= 0 && CustomSceneObjectTargetId < parent.Children.Count)
            return parent.Children[CustomSceneObjectTargetId];
        Log.Error("TargetId was out of range.", nameof(ReferencableTutorialObject));
        return null;
    }

    private static SceneObject? MarkerOf<T>(PresentationContext context)
        where T : CampBaseBuildingBehaviour =>
        context.MarkerManager.GetMarkers<CampBuildingMarkerBehaviour>().Find(static m => m.Building is T)?.Object;
}
