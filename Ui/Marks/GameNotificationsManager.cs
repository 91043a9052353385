/*
 * Keeps the set of notification kinds that hold at present, for the marks on buttons to ask about.
 * Init declares for each kind a condition and the events that may change it; such an event only
 * puts the kind into _needRefresh. Update then runs the conditions of marked kinds that somebody
 * has registered, and triggers one change event if the active set differs. The marks answer by
 * asking IsActiveGameNotificationType and IsHandShown again. Init has to come first, because
 * conditions and event registrations reach everything through _context.
 */
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Museum;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Marks;

/// <summary>What may wait for the player behind a button.</summary>
public enum GameNotificationTypeEnum
{
    NONE = 0,
    MAP_NEW_LOCATION = 1,
    SPIRIT_COLLECTION = 104,
    ACHIEVEMENT_REWARD = 201,
    DAILY_REWARD = 202,
    DAILY_TASKS = 203,
    ARTIFACT_COMPLETE = 204,
    LABORATORY_RECIPE_UNSEEN = 301,
    LABORATORY_RECIPE_CAN_COLLECT = 302,
    FACILITY_REGENERATION_CAN_BUY_SLOT = 400,
    FACILITY_REGENERATION_EMPTY_SLOT = 401,
    FACILITY_REGENERATION_BETTER_IN_STORAGE = 402,
    FACILITY_CAPACITY_CAN_BUY_SLOT = 403,
    FACILITY_CAPACITY_EMPTY_SLOT = 404,
    FACILITY_CAPACITY_BETTER_IN_STORAGE = 405,
    TUTORIAL_FACILITY_BUY_IS_READY = 501,
}

/// <summary>
/// Knows what waits for the player. Each kind says when it holds and which events may change that; it is looked at again once in the next
/// frame, and only while somebody shows it.
/// </summary>
public sealed class GameNotificationsManager : IStartsWithModel, IDisposable
{
    /// <summary>
    /// It does not say which kind changed, so a listener has to ask again for all the kinds it
    /// shows.
    /// </summary>
    public readonly record struct GameNotificationChangeEvent : IEvent;

    /// <summary>
    /// The level itself is included: a player of level 4 may still see the hand, one of level 5
    /// does not.
    /// </summary>
    private const int LastLevelWithHand = 4;
    private static readonly TutorialSequenceId FirstWell = new("first_well");

    /// <summary>
    /// One condition for each kind. Kind uses Add, which throws if a kind is declared twice, so
    /// Init can run only once on a manager.
    /// </summary>
    private readonly Dictionary<GameNotificationTypeEnum, Func<bool>> _conditions = [];
    /// <summary>
    /// _active holds the answers of the last look, not live ones, so between an event and the next
    /// Update it may be behind the model.
    /// </summary>
    private readonly HashSet<GameNotificationTypeEnum> _active = [],
        _needRefresh = [];
    /// <summary>
    /// A list and not a set, because several buttons may show the same kind. Two of them make two
    /// entries, and when one is disabled the other entry keeps the kind looked after.
    /// </summary>
    private readonly List<GameNotificationTypeEnum> _registered = [];
    /// <summary>
    /// Each entry holds the event type and the delegate of one registration, so Dispose can undo
    /// them without knowing the types.
    /// </summary>
    private readonly List<Action> _unregister = [];
    private PresentationContext _context = null!;

    private GameModelContext Model => _context.GameModelContext;

    // ---- the kinds

    public void Init(PresentationContext context)
    {
        // This has to be set before the first Kind, because On registers with the aggregator of
        // this context.
        _context = context;
        Kind(GameNotificationTypeEnum.MAP_NEW_LOCATION, HasNewLocation)
            .On<QuestModel.QuestCompletedEvent>()
            .On<MapModel.MapIslandUnlockedEvent>()
            .On<Model.Player.PlayerModel.PlayerLocationChangedEvent>();
        // Later has already signed this kind up for the two tutorial events. The chain names only
        // what can change the condition given here.
        Later(GameNotificationTypeEnum.SPIRIT_COLLECTION, () => Model.SpiritsModelReadOnly.IsAnyCollectionNewToSee())
            .On<SpiritsModel.OnCollectionSeenChangedEvent>()
            .On<SpiritsModel.OnSpiritAmountChangedEvent>();
        // Board adds the quest event on top of those of Later, since a finished quest may unlock
        // the board.
        Board(GameNotificationTypeEnum.ACHIEVEMENT_REWARD, () => Model.GetReadOnly<IReadOnlyAchievementsModel>()!.HasAchievementReward())
            .On<AchievementsModel.OnAchievementIncreaseProgressEvent>()
            .On<AchievementsModel.OnAchievementLevelUpEvent>();
        Board(GameNotificationTypeEnum.DAILY_REWARD, () => Model.GetReadOnly<IReadOnlyDailyRewardsModel>()!.HasWaitingReward())
            .On<DailyRewardsModel.OnDailyRewardCollectedEvent>()
            .On<DailyRewardsModel.OnDailyRewardGeneratedEvent>();
        Board(GameNotificationTypeEnum.DAILY_TASKS, () =>
                Model.GetReadOnly<IReadOnlyDailyTaskModel>()!.HasRewardsToCollect(Model.Definitions)
            )
            .On<DailyTaskModel.OnDailyTasksGeneratedEvent>()
            .On<DailyTaskModel.OnDailyTaskCollectedEvent>()
            .On<DailyTaskModel.OnDailyTaskIncreaseProgressAmountEvent>();
        // Declared with Kind and not with Later, so a finished artifact is marked even before the
        // player has got past the facilities.
        Kind(GameNotificationTypeEnum.ARTIFACT_COMPLETE, () => Model.ArtifactsModelReadOnly.HasRewardsToCollect(Model.Definitions))
            .On<ArtifactsModel.ArtifactPartAddedEvent>()
            .On<ArtifactsModel.ArtifactCollectedEvent>();
        Later(GameNotificationTypeEnum.LABORATORY_RECIPE_UNSEEN, () => !_context.LaboratorySlotManager.IsAllSlotsSeen)
            .On<LaboratorySlotManagerBehaviour.LaboratorySlotSeenChangedEvent>()
            .On<LaboratorySlotModel.LaboratorySlotChangedEvent>();
        Later(GameNotificationTypeEnum.LABORATORY_RECIPE_CAN_COLLECT, () => Model.LaboratorySlotModelReadOnly.CanBeAnyCollected())
            .On<MaterialsModel.MaterialChangedEvent>()
            .On<LaboratorySlotManagerBehaviour.LaboratorySlotRestedEvent>()
            .On<LaboratorySlotModel.LaboratorySlotChangedEvent>();
        // The reverse of the gate in Later: this kind goes out at the very moment when the kinds
        // behind that gate may begin to show.
        Kind(GameNotificationTypeEnum.TUTORIAL_FACILITY_BUY_IS_READY, () => !IsPastFacilities)
            .On<OnTutorialSequenceCompleted>()
            .On<OnTutorialStepCompleted>();
        Facilities(
            FacilityTypeEnum.Regen,
            GameNotificationTypeEnum.FACILITY_REGENERATION_CAN_BUY_SLOT,
            GameNotificationTypeEnum.FACILITY_REGENERATION_EMPTY_SLOT,
            GameNotificationTypeEnum.FACILITY_REGENERATION_BETTER_IN_STORAGE
        );
        Facilities(
            FacilityTypeEnum.Capacity,
            GameNotificationTypeEnum.FACILITY_CAPACITY_CAN_BUY_SLOT,
            GameNotificationTypeEnum.FACILITY_CAPACITY_EMPTY_SLOT,
            GameNotificationTypeEnum.FACILITY_CAPACITY_BETTER_IN_STORAGE
        );
        // Looks at all kinds once, whether or not a button has registered, so that questions have
        // an answer before the first event comes.
        Refresh(forceRefreshAll: true);
    }

    /// <summary>Somebody has shown the player how to build at the well, or they have found out by themselves.</summary>
    private bool IsPastFacilities =>
        Model.TutorialModelReadOnly.IsTutorialSequenceCompleted(FirstWell)
        || Model.TutorialModelReadOnly.IsTutorialStepCompleted(TutorialModel.PurchaseFacility);

    /// <summary>Nothing for somebody new: it shows as soon as the first house is built, also what has waited all the time.</summary>
    private Declared Later(GameNotificationTypeEnum kind, Func<bool> holds) =>
        Kind(kind, () => IsPastFacilities && holds()).On<OnTutorialSequenceCompleted>().On<OnTutorialStepCompleted>();

    /// <summary>The same, once the board stands.</summary>
    private Declared Board(GameNotificationTypeEnum kind, Func<bool> holds) =>
        Later(kind, () => Model.IsCampUnlocked("board") && holds()).On<QuestModel.QuestCompletedEvent>();

    /// <summary>
    /// Declares three kinds for one type of facility. They share their events, but each has a
    /// condition of its own, so each can be active without the others.
    /// </summary>
    private void Facilities(
        FacilityTypeEnum type,
        GameNotificationTypeEnum canBuy,
        GameNotificationTypeEnum empty,
        GameNotificationTypeEnum better
    )
    {
        (bool CanBuy, bool Empty, bool Better) Look()
        {
            // One call answers all three questions, yet every condition calls Look afresh and
            // takes its one part. Nothing is kept between them, so no answer can be out of date.
            Model.FacilitySlotsModelReadOnly.CheckFacilitySlots(
                type,
                out _,
                out bool canBeBought,
                out bool canBePlaced,
                out bool canBeReplaced
            );
            return (canBeBought, canBePlaced, canBeReplaced);
        }
        foreach (
            var (kind, holds) in new (GameNotificationTypeEnum, Func<bool>)[]
            {
                (canBuy, () => Look().CanBuy),
                (empty, () => Look().Empty),
                (better, () => Look().Better),
            }
        )
            Kind(kind, holds)
                .On<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>()
                .On<FacilitiesModel.OnFacilityAmountChangedEvent>()
                .On<FacilitySlotsModel.FacilitySlotUnlocked>()
                .On<MaterialsModel.MaterialChangedEvent>()
                .On<Model.Player.PlayerModel.PlayerModelLevelChangedEvent>();
    }

    /// <summary>A quest that is done has opened a place where the player has not been.</summary>
    private bool HasNewLocation()
    {
        foreach (var quest in Model.QuestsModelReadOnly.GetFinishedQuestIds())
        foreach (var island in Model.Definitions.GetMapIslandDefinitionsByRequiredQuestId(quest))
        {
            if (island.QuestId is { } own && !Model.TutorialModelReadOnly.AreTutorialStepsCompletedForQuestId(own))
                break;
            // An island for which the map model has no data counts as not visited, because null is
            // not true either.
            if (Model.MapModelReadOnly.GetMapIslandReadOnlyData(island.Id)?.IsVisited != true)
                return true;
        }
        return false;
    }

    // ---- the questions

    public bool IsActiveGameNotificationType(GameNotificationTypeEnum kind) => _active.Contains(kind);

    /// <summary>New players are also shown with a hand where it is.</summary>
    public bool IsHandShown(GameNotificationTypeEnum kind) =>
        Model.PlayerModelReadOnly.Level <= LastLevelWithHand
        && _active.Contains(kind)
        && kind switch
        {
            // the way to the second place, and once more where the map is
            GameNotificationTypeEnum.MAP_NEW_LOCATION => Model.MapModelReadOnly.GetMapIslandsReadOnlyDatas().Count(static i => i.IsVisited)
                < (_context.ScreenManager.ActiveScreen == ScreenEnum.Map ? 2 : 3),
            GameNotificationTypeEnum.TUTORIAL_FACILITY_BUY_IS_READY => !IsPastFacilities,
            _ => false,
        };

    /// <summary>Somebody shows that kind from now on.</summary>
    public void RegisterBehaviourType(GameNotificationTypeEnum kind)
    {
        // While nobody shows a kind, Refresh throws its marks away unseen, so the stored answer
        // may be old. The first one to register therefore asks for a new look. Later ones need
        // not, since the kind has been kept up to date since then.
        if (!_registered.Contains(kind))
            _needRefresh.Add(kind);
        _registered.Add(kind);
    }

    /// <summary>
    /// Takes out one entry only, so each registration needs its own call here.
    /// </summary>
    public void UnregisterBehaviourType(GameNotificationTypeEnum kind) => _registered.Remove(kind);

    // ---- looking again

    public void Update()
    {
        if (_needRefresh.Count > 0)
            Refresh(forceRefreshAll: false);
    }

    /// <summary>
    /// Called with true only from Init; Update passes false and so looks only at kinds that are
    /// both marked and registered.
    /// </summary>
    private void Refresh(bool forceRefreshAll)
    {
        bool somethingChanged = false;
        // && binds tighter than ||, so forcing overrides both other tests. Inside, Add and Remove
        // return true only if the set really changed: a kind that was active and still holds
        // counts as no change. |= always runs its right side, so no kind is left out once a change
        // is found.
        foreach (var (kind, holds) in _conditions)
            if (forceRefreshAll || _needRefresh.Contains(kind) && _registered.Contains(kind))
                somethingChanged |= holds() ? _active.Add(kind) : _active.Remove(kind);
        // Emptied before the event goes out, so whatever a listener marks in answer stays for the
        // next Update. Marks of kinds that nobody shows are dropped here, too.
        _needRefresh.Clear();
        if (somethingChanged)
            _context.EventAggregator.Trigger(new GameNotificationChangeEvent());
    }

    private Declared Kind(GameNotificationTypeEnum kind, Func<bool> holds)
    {
        _conditions.Add(kind, holds);
        return new(this, kind);
    }

    /// <summary>
    /// Carries manager and kind from Kind through the chain, so that every On adds another event
    /// for the same kind.
    /// </summary>
    private readonly record struct Declared(GameNotificationsManager Manager, GameNotificationTypeEnum Kind)
    {
        /// <summary>This may change it.</summary>
        public Declared On<TEvent>()
            where TEvent : IEvent
        {
            // Copied into locals because a lambda inside a struct may not capture this.
            var (manager, kind) = this;
            // The handler only marks the kind. Ten changes of material in one frame leave one
            // entry in the set and lead to one look.
            Action<TEvent> changed = _ => manager._needRefresh.Add(kind);
            manager._context.EventAggregator.Register(changed);
            // Unregister gets the very delegate that was registered; a newly written lambda would
            // be a different one.
            manager._unregister.Add(() => manager._context.EventAggregator.Unregister(changed));
            return this;
        }
    }

    public void Dispose()
    {
        // Takes back every registration made by On, so the aggregator no longer holds this manager
        // through them.
        foreach (var unregister in _unregister)
            unregister();
    }
}

public static class GameNotificationsContext
{
    extension(PresentationContext context)
    {
        // A manager that the context already has is used; only when Find gives null is a new one
        // made and added.
        public GameNotificationsManager GameNotificationsManager =>
            context.Find<GameNotificationsManager>() ?? context.Add(new GameNotificationsManager());
    }
}
