/*
 * Keeps one island of the map in step with the player's progress. Init builds the cloud bank and
 * aims the path, while GetLockStatus works out the state afresh at each call from the model and
 * from what this device has shown. The island's model is built at the first unlock, and
 * CreateLocationMarker goes by it: with a model it makes the full sign, without one only the next
 * island gets a name plate. Taps go on to the sign or tell what the island waits for.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Quests;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Map;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Map;

/// <summary>An island of the map: in its cloud until the player may go there, or has found the way alone.</summary>
public sealed class MapLocationBehaviour : MapObjectBaseBehaviour
{
    /// <summary>
    /// Kept after Init because a locked island gets no path there; ShowAsNext needs it to draw the
    /// path later.
    /// </summary>
    private MapObjectBaseBehaviour? _lastMapObject;
    private MapLocationMarkerBehaviour? _mapLocationMarker;
    private MapNameMarkerBehaviour? _nextMarker;
    /// <summary>
    /// Null until the first unlock; CreateLocationMarker takes null to mean that the island is
    /// still in its cloud.
    /// </summary>
    private IMapIsland? _island;
    private IMapBank _bank = null!;
    private bool _isNext;

    public MapIslandDefinition Definition { get; private set; } = null!;
    private static GameDefinitions Definitions => Context.GameModelContext.Definitions;

    /// <summary>The player was there last.</summary>
    public bool HasPlayer =>
        Context.GameModelContext.PlayerModelReadOnly.LastVisitedLocationDefinitionId is { } last
        && Context.GameModelContext.MapModelReadOnly.GetMapIslandIdByLocationId(last) == Definition.Id;

    /// <summary>
    /// An island that is just about to rise counts too, since only Locked is ruled out.
    /// </summary>
    public bool IsGoal => GetLockStatus() != LockStatus.Locked && HasQuest(Definition);

    /// <summary>Somebody there asks for something.</summary>
    public static bool HasQuest(MapIslandDefinition island) =>
        Context.GameModelContext.QuestsModelReadOnly.IsQuestAvailableToPlay(island.QuestId)
        && Context.GameModelContext.TutorialModelReadOnly.AreTutorialStepsCompletedForQuestId(island.QuestId);

    public void Init(MapIslandDefinition definition, MapObjectBaseBehaviour? lastMapObject)
    {
        (Definition, _lastMapObject) = (definition, lastMapObject);
        // The definition has to be set before this point, as GetLockStatus below reads its id.
        _bank = (IMapBank)Host.Get<Assets>().Find<Template>(MapAddresses.Bank)!.Build(LockedStateRoot);
        SetPathTarget(GetLockStatus() == LockStatus.Locked ? null : lastMapObject);
    }

    /// <summary>
    /// An island the model already holds is never locked, whatever its quest says; one it doesn't
    /// hold is locked until its quest allows the place. Either way it stays at UnlockAnimation
    /// until its id is among the islands shown open, so one that was found but not yet shown here
    /// still rises.
    /// </summary>
    public override LockStatus GetLockStatus()
    {
        var model = Context.GameModelContext;
        bool isFound = model.MapModelReadOnly.GetMapIslandReadOnlyData(Definition.Id) != null;
        if (!isFound && !model.QuestsModelReadOnly.IsLocationAllowed(Definition.QuestId, model.Definitions, model.MaterialsModelReadOnly))
            return LockStatus.Locked;
        return Context.MapManager.HasShownOpen(Definition.Id) ? LockStatus.Unlocked : LockStatus.UnlockAnimation;
    }

    /// <summary>The first that is not open yet: its outline stands in the cloud, and the way leads up to it.</summary>
    public void ShowAsNext(bool isGoal)
    {
        // Has to be set before CreateLocationMarker runs: a clouded island without this flag gets
        // no name plate, and a tap on it gives no reason.
        _isNext = true;
        _bank.ShowOutline(Definition.Asset, isGoal);
        SetPathTarget(_lastMapObject);
    }

    protected override void UnlockInternal(bool isNewUnlocked)
    {
        // Unlocking may happen more than once, but the model is built only the first time, and
        // HasPlayer is taken at that moment and not refreshed later.
        if (_island == null)
        {
            _island = (IMapIsland)Host.Get<Assets>().Find<Template>(MapAddresses.Islands + Definition.Asset)!.Build(UnlockedStateRoot);
            _island.HasPlayer = HasPlayer;
        }
        base.UnlockInternal(isNewUnlocked);
    }

    public override void CreateLocationMarker()
    {
        if (_island == null && _isNext)
            NameWhatComesNext();
        // Calling this again does no harm: an island that has its sign keeps it.
        if (_island == null || _mapLocationMarker != null)
            return;
        var sign = Object.Add("Sign", o => o.Transform.Position = _island.Sign);
        _mapLocationMarker = Context.MarkerManager.CreateMarker<MapLocationMarkerBehaviour>(
            sign.Transform,
            isWorld: true,
            MarkerManager.MarkerLayer.BOTTOM
        );
        _mapLocationMarker.Init(Definition, this);
    }

    private void NameWhatComesNext()
    {
        if (_nextMarker != null)
            return;
        var sign = Object.Add("Sign", static o => o.Transform.LocalPosition = new(0, -.6f, -.4f));
        _nextMarker = Context.MarkerManager.CreateMarker<MapNameMarkerBehaviour>(
            sign.Transform,
            isWorld: true,
            MarkerManager.MarkerLayer.BOTTOM
        );
        _nextMarker.Object.With(ui => ui.NamePlate(Definition.LocationNameLocaKey, Place.Center(0, 40), OnNameTapped));
    }

    public override void CreateHighlightUnlockParticles()
    {
        var quests = Context.GameModelContext.QuestsModelReadOnly;
        // Only a quest that is unlocked and not yet completed gets particles.
        if (!quests.IsQuestUnlocked(Definition.QuestId) || quests.IsQuestCompleted(Definition.QuestId))
            return;
        // The definition can't be null for islands laid out by MapManager, which leaves out those
        // without a quest.
        bool isMain = Definitions.GetQuestDefinition(Definition.QuestId)!.QuestType == QuestTypeEnum.main;
        Host.Get<Assets>().Make<Particles>(isMain ? MapAddresses.HighlightMainQuest : MapAddresses.HighlightSideQuest, Object);
    }

    /// <summary>It has risen before the player's eyes. The backend hears that it was found, and checks that, too.</summary>
    public override void SetAsSeenOnMap()
    {
        Context.MapManager.RememberShownOpen(Definition.Id);
        // The input is sent only while the model lacks the island, so one that was found earlier
        // is merely remembered as shown.
        if (Context.GameModelContext.MapModelReadOnly.GetMapIslandReadOnlyData(Definition.Id) == null)
            Context.GameModelContext.Process(new MapIslandUnlockInput(Definition.Id), GameModelContext.CommandProcessorType.Server);
    }

    public override void OnTapped()
    {
        base.OnTapped();
        // A tap on the island does the same as one on its sign, including the check for a drag.
        // Without a sign only the next island explains itself.
        _mapLocationMarker?.OnButtonClick();
        if (_mapLocationMarker == null && _isNext)
            SayWhatItWaitsFor(Definition);
    }

    /// <summary>Why the map does not lead there yet: a quest comes first, or its act is closed.</summary>
    public static void SayWhatItWaitsFor(MapIslandDefinition island)
    {
        var quest = Definitions.GetQuestDefinition(island.QuestId)!;
        // The required quest is named first; the closed act is shown only if no quest is required
        // or that one is completed.
        if (quest.RequiredQuestId is { } first && !Context.GameModelContext.QuestsModelReadOnly.IsQuestCompleted(first))
            FloatingNotificationTextProvider.ShowText(
                "WAITS_FOR_QUEST",
                3,
                LocalizationProvider.Translate(Definitions.GetQuestDefinition(first)!.NameLocaKey)
            );
        else if (Definitions.GetQuestLineDefinition(quest.QuestLineId) is { } line)
            Context.PopupManager.Open(new LockedAct(line.QuestActId));
    }

    protected override void OnDestroy()
    {
        // The two markers are checked separately, for an island may have just one of them or none.
        if (_mapLocationMarker?.Alive() == true)
            Context?.MarkerManager.DestroyMarker(_mapLocationMarker);
        if (_nextMarker?.Alive() == true)
            Context?.MarkerManager.DestroyMarker(_nextMarker);
    }
}
