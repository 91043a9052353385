/*
 * Sets up the marker canvases and turns what happens in the game into markers. AddMarkers
 * registers the templates, then adds the canvases and the components that work with them.
 * LocationMarkers hears of changed materials and completed objectives: a gain is first announced
 * to LootFloatManager and then shown by a LootMarkerBehaviour, which reports its landing. Refusals
 * take another path and share one field, so that a new one replaces the last.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Screens;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World;
using Quarrymoor.World.Location.Actors;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Markers;

/// <summary>
/// The canvases of the markers and their templates: what stands over the world lies under the interface, what flies lies over all of it.
/// </summary>
internal static class MarkerScene
{
    /// <summary>
    /// AddMarkers hands these to the assets before the marker managers are added.
    /// </summary>
    private static readonly Template[] Templates =
    [
        TextMarkerBehaviour.Template,
        LootMarkerBehaviour.Template,
        MultiLootMarkerBehaviour.Template,
        SpecialLootMarkerBehaviour.Template,
        SpeechBubbleMarkerBehaviour.Template,
        WayOutMarkerBehaviour.Template,
        RequirementMarkerBehaviour.Template,
        CampBuildingMarkerBehaviour.Template,
        CampWordsMarkerBehaviour.Template,
        WishMarkerBehaviour.Template,
        MapLocationMarkerBehaviour.Template,
        MapActMarkerBehaviour.Template,
        MapNameMarkerBehaviour.Template,
    ];

    public static void AddMarkers(this SceneObject root)
    {
        foreach (var template in Templates)
            root.Host.Get<Assets>().Add(template);
        root.AddCanvas("Marks", UIScene.Marks, ui =>
            ui.Object.Add<MarkerManagerBehaviour>(m => m.Layer = MarkerManager.MarkerLayer.BOTTOM)
        );
        // Shares UIScene.Finds with the canvas after it; the counters are added first, the things
        // that fly to them second.
        root.AddCanvas("Hidden counters", UIScene.Finds, ui => ui.HiddenCounters());
        root.AddCanvas("Finds", UIScene.Finds, ui => ui.Object.Add<MarkerManagerBehaviour>(m => m.Layer = MarkerManager.MarkerLayer.TOP));
        root.Add<LocationMarkers>();
        root.Add<SceneryWords>();
    }
}

/// <summary>
/// Lets fly what the player gets, from where they got it, and shows what the actions of a location want to have floating.
/// </summary>
public sealed class LocationMarkers : ThornEngineBehavior<PresentationContext>, ILocationMarkers
{
    /// <summary>
    /// The order in which the material event is heard. Expect has to run before a counter reacts to
    /// the same change, or the counter would find nothing on its way and show the new amount too
    /// early.
    /// </summary>
    private const int BeforeTheCounters = -1;
    private const float AboveTheHat = .9f;

    protected override void OnCreate()
    {
        // Whoever is registered already stays; this one doesn't replace it.
        if (Context.Find<ILocationMarkers>() == null)
            Context.Add<ILocationMarkers>(this);
        Context.EventAggregator.Register<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged, BeforeTheCounters);
        RegisterEvent<QuestObjectiveModel.QuestObjectiveCompletedEvent>(OnObjectiveCompleted);
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        UnregisterEvent<QuestObjectiveModel.QuestObjectiveCompletedEvent>(OnObjectiveCompleted);
    }

    /// <summary>What somebody asked for leaves the bag at once: whoever sees them sees it go.</summary>
    private static void OnObjectiveCompleted(QuestObjectiveModel.QuestObjectiveCompletedEvent e)
    {
        // An unknown objective gives null, fails the pattern as well and ends here.
        if (
            Context.GameModelContext.Definitions.GetQuestObjectiveDefinition(e.QuestObjectiveId)
            is not { Type: QuestObjectiveTypeEnum.give or QuestObjectiveTypeEnum.take } given
        )
            return;
        var location = Context.LocationInitializerManagerBehaviour?.Model;
        // Each of these actors who stands in the present location gets a marker with the full
        // amount, so two of them show it twice. Without a location nobody is found and nothing is
        // shown.
        foreach (var asks in given.ActorIds)
            if (location?.GetActorModelReadOnly(asks)?.GetReferenceToActor() is LocationActorBehaviour somebody)
                Context
                    .MarkerManager.CreateMarker<LootMarkerBehaviour>(somebody.Transform.Position, true, MarkerManager.MarkerLayer.TOP)
                    .InitGiven(new(ItemType.Material, given.RequiredMaterialId, given.RequiredMaterialAmount));
    }

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent e)
    {
        // A change without a source has no place to fly from: it is neither expected nor shown.
        if (e.MaterialSourceData is not { } source || !Context.GameModelContext.MaterialsModelReadOnly.CanBeShown(e.MaterialId))
            return;
        var item = new ItemVO(ItemType.Material, e.MaterialId, e.Amount);
        // Announced now even if the marker comes later, since the player already owns it. The test
        // must match isExpected in Show: otherwise a marker would land what was never expected, or
        // leave an expected amount waiting for good.
        if (e.Amount > 0)
            Context.LootFloatManager.Expect(item);
        // Only a find with a transform of its own waits for the blow; one with just a position is
        // shown at once.
        if (source.Transform != null && Context.LocationInitializerManagerBehaviour?.Player is { IsSwinging: true } player)
            Start(ShowWhenHit(player, source, item));
        else
            Show(source, item);
    }

    /// <summary>It belongs to the player as soon as they begin to dig, and is seen when the stone breaks.</summary>
    private static IEnumerator<Wait> ShowWhenHit(LocationActorBehaviour player, MaterialSourceData source, ItemVO item)
    {
        // A player who is gone ends the wait too, so the expected find still gets its marker and
        // can land.
        yield return Wait.While(() => player.Alive() && player.IsSwinging);
        Show(source, item);
    }

    /// <summary>
    /// The transform is read when the marker is made, after any wait, so the find starts where its
    /// source is then. The stored position serves when there is no transform.
    /// </summary>
    private static void Show(MaterialSourceData source, ItemVO item) =>
        Show(source.Transform?.Position ?? source.Position, source.IsWorldPosition, item, isExpected: item.Amount > 0);

    /// <summary>
    /// Nothing is announced to LootFloatManager here, so this marker mustn't lower the count when
    /// it arrives.
    /// </summary>
    public void ShowLoot(Vector3 at, ItemVO item) => Show(at, true, item, isExpected: false);

    private static void Show(Vector3 at, bool isWorld, ItemVO item, bool isExpected) =>
        Context.MarkerManager.CreateMarker<LootMarkerBehaviour>(at, isWorld, MarkerManager.MarkerLayer.TOP).Init(item, isExpected);

    /// <summary>
    /// The one refusal on show, or null. The marker also goes away by itself, so this may point to
    /// one that is no longer alive.
    /// </summary>
    private RequirementMarkerBehaviour? _refusal;

    public void ShowNoWay(Vector3 at) => Refuse("icons/no-way");

    public void ShowLocked(ILocationTileBase thing) => Refuse("icons/lock");

    public void ShowTooDark() => Refuse("icons/lamp-out");

    /// <summary>Over the player: that is where people look, not always at the far end of the way.</summary>
    private void Refuse(string picture)
    {
        if (Context.LocationInitializerManagerBehaviour?.Player is not { } player)
            return;
        // Comes before the new marker, so two refusals never stand over the player together. It is
        // given the player's transform, not a position, to stay with them as they walk.
        ForgetRefusal();
        _refusal = Context.MarkerManager.CreateMarker<RequirementMarkerBehaviour>(
            player.Transform,
            true,
            MarkerManager.MarkerLayer.BOTTOM,
            new(0, AboveTheHat, 0)
        );
        _refusal.InitRefusal(picture);
    }

    /// <summary>Whoever does something else has read what there was to read.</summary>
    public void ForgetRefusal()
    {
        CampWordsMarkerBehaviour.Hush();
        if (_refusal.Alive())
            Context.MarkerManager.DestroyMarker(_refusal);
        _refusal = null;
    }

    /// <summary>
    /// Isn't kept in _refusal: ForgetRefusal leaves this bubble alone, and it goes when its own
    /// time is up.
    /// </summary>
    public void ShowRequirement(ISceneTransform over, RewardVO price) =>
        Context.MarkerManager.CreateMarker<RequirementMarkerBehaviour>(over.Position, true, MarkerManager.MarkerLayer.BOTTOM).Init(price);
}
