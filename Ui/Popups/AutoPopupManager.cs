using Quarrymoor.Client.Tracking;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Gifts;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Messages;
using Quarrymoor.Model.Pet;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Surveys;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Levels;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Messages;
using Quarrymoor.Ui.Museum;
using Quarrymoor.Ui.Pet;
using Quarrymoor.Ui.Quests;
using Quarrymoor.Ui.Screens;
using Quarrymoor.Ui.Shop;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Location;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Ui.Popups;

/// <summary>
/// Opens the popups that nobody taps for, each when it cuts into nothing. Who has finished a quest is thanked for it, and levels come along;
/// stars are taken on the way out at the latest. What was not taken is offered again at the next place.
/// </summary>
public sealed class AutoPopupManager : IStartsWithModel, IDisposable
{
    /// <summary>Seconds more for whoever comes to the camp and has not seen it yet: the letters are marked meanwhile.</summary>
    private const float LooksAround = 5;

    private PresentationContext _context = null!;
    private bool _pendingLevelUp,
        _isLevelSmall,
        _pendingPet,
        _surveyShown,
        _messageBoardShown;
    private readonly HashSet<PopupMoment> _pendingOffers = [];
    private readonly HashSet<QuestId> _pendingQuests = [];
    private readonly List<QuestDefinition> _smallQuests = [];
    private readonly HashSet<GiftId> _pendingGifts = [];
    private readonly Dictionary<MapIslandId, MapIslandData.MapStarCompletionRewardReadyToCollectEvent> _wonStars = [];
    private readonly List<(MapCompletionStarDefinition Star, bool IsNew)> _smallStars = [];

    public void Init(PresentationContext context)
    {
        _context = context;
        context.EventAggregator.Register<QuestModel.QuestCompletedEvent>(OnQuestCompleted);
        context.EventAggregator.Register<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        context.EventAggregator.Register<MapIslandData.MapStarCompletionRewardReadyToCollectEvent>(OnStarsWon);
        context.EventAggregator.Register<SurveyModel.OnSurveyGeneratedEvent>(OnSurveyGenerated);
        context.EventAggregator.Register<GiftModel.OnGiftAdded>(OnGiftAdded);
        context.EventAggregator.Register<MessageBoardModel.OnMessageBoardChangedEvent>(OnMessageBoardChanged);
        context.EventAggregator.Register<PetModel.PetActivatedEvent>(OnPetActivated);
        context.EventAggregator.Register<ShopModel.OnSpecialOfferReceivedEvent>(OnSpecialOfferReceived);
        context.EventAggregator.Register<OnScreenChangedEvent>(OnScreenChanged);
        context.EventAggregator.Register<OnCinematicsUIHideEvent>(OnInterfaceSeen);
        context.EventAggregator.Register<LocationModel.ArtifactPartChestOpenedEvent>(OnArtifactPartChestOpened);
        context.EventAggregator.Register<LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent>(OnLocationInitialized);
    }

    public void Dispose()
    {
        if (_context == null)
            return;
        _smallStars.Clear();
        _smallQuests.ForEach(q => _pendingQuests.Remove(q.Id));
        _smallQuests.Clear();
        _pendingLevelUp = false;
        _context.EventAggregator.Unregister<QuestModel.QuestCompletedEvent>(OnQuestCompleted);
        _context.EventAggregator.Unregister<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        _context.EventAggregator.Unregister<MapIslandData.MapStarCompletionRewardReadyToCollectEvent>(OnStarsWon);
        _context.EventAggregator.Unregister<SurveyModel.OnSurveyGeneratedEvent>(OnSurveyGenerated);
        _context.EventAggregator.Unregister<GiftModel.OnGiftAdded>(OnGiftAdded);
        _context.EventAggregator.Unregister<MessageBoardModel.OnMessageBoardChangedEvent>(OnMessageBoardChanged);
        _context.EventAggregator.Unregister<PetModel.PetActivatedEvent>(OnPetActivated);
        _context.EventAggregator.Unregister<ShopModel.OnSpecialOfferReceivedEvent>(OnSpecialOfferReceived);
        _context.EventAggregator.Unregister<OnScreenChangedEvent>(OnScreenChanged);
        _context.EventAggregator.Unregister<OnCinematicsUIHideEvent>(OnInterfaceSeen);
        _context.EventAggregator.Unregister<LocationModel.ArtifactPartChestOpenedEvent>(OnArtifactPartChestOpened);
        _context.EventAggregator.Unregister<LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent>(
            OnLocationInitialized
        );
    }

    private void OnLocationInitialized(LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent _)
    {
        CheckLevelUp();
        foreach (var quest in _context.GameModelContext.QuestsModelReadOnly.GetFinishedButNotClaimedQuests())
            Offer(quest.GetDefinition()!.Id, PopupMoment.Calm);
        foreach (var island in _context.GameModelContext.MapModelReadOnly.GetMapIslandsReadOnlyDatas())
            island.TriggerEventsIfMapCompletionStarCanBeCollected(trackDwh: false);
        CheckGifts();
        CheckPet();
        CheckSpecialOffer(PopupMoment.WayOut);
        if (!_surveyShown && _context.GameModelContext.SurveyModelReadOnly.GetActiveSurvey() is { Survey: { } survey, MayPresent: true })
            OpenSurvey(survey.DefinitionId);
    }

    /// <summary>Whoever has answered questions gets what was promised at once; what a word brought is open already.</summary>
    private void OnGiftAdded(GiftModel.OnGiftAdded _)
    {
        var popups = _context.PopupManager;
        if (_context.ScreenManager.ActiveScreen == ScreenEnum.InGame && popups.CanOpen && !popups.IsVisible<GiftClaimPopupBehaviour>())
            CheckGifts();
    }

    /// <summary>What was not taken is offered again at the next place.</summary>
    private void CheckGifts()
    {
        foreach (var gift in _context.GameModelContext.GiftModelReadOnly.GetGifts())
            if (_pendingGifts.Add(gift.Id))
                PopupQueueBehaviour.Enqueue(
                    () =>
                    {
                        _pendingGifts.Remove(gift.Id);
                        if (_context.GameModelContext.GiftModelReadOnly.GetGift(gift.Id) != null)
                            _context.PopupManager.Open(new Gift(gift.Id));
                    },
                    PopupQueueBehaviour.LevelUpPopupPriority
                );
    }

    /// <summary>It asks for a name, and nobody thinks of one in the middle of a puzzle: it introduces itself when they have left.</summary>
    private void OnPetActivated(PetModel.PetActivatedEvent _)
    {
        if (_context.ScreenManager.ActiveScreen != ScreenEnum.InGame)
            CheckPet();
    }

    /// <summary>Until it has a name.</summary>
    private void CheckPet()
    {
        var pet = _context.GameModelContext.PetModelReadOnly;
        if (_pendingPet || !pet.IsActive || !string.IsNullOrEmpty(pet.PetName))
            return;
        _pendingPet = true;
        PopupQueueBehaviour.Enqueue(
            () =>
            {
                _pendingPet = false;
                if (string.IsNullOrEmpty(pet.PetName))
                    _context.PopupManager.Open(new FoundPet());
            },
            PopupQueueBehaviour.SpecialOfferPopupPriority
        );
    }

    private void OnSpecialOfferReceived(ShopModel.OnSpecialOfferReceivedEvent _)
    {
        CheckSpecialOffer(PopupMoment.Calm);
        CheckSpecialOffer(PopupMoment.WayOut);
    }

    /// <summary>
    /// Only what the player has not seen: afterwards it waits on the wagon. Pell comes to whoever lacks something just now; whatever else he
    /// thinks of stops nobody in a place, least of all somebody who has only come.
    /// </summary>
    private void CheckSpecialOffer(PopupMoment moment)
    {
        if (NewOffer(moment) == null || !_pendingOffers.Add(moment))
            return;
        PopupQueueBehaviour.Enqueue(
            () =>
            {
                _pendingOffers.Remove(moment);
                if (NewOffer(moment) is { } offer)
                    _context.PopupManager.Open(new SpecialOffer(offer));
            },
            PopupQueueBehaviour.SpecialOfferPopupPriority,
            moment
        );
    }

    private SpecialOfferSessionData? NewOffer(PopupMoment moment)
    {
        var (model, now) = (_context.GameModelContext, _context.ServerTime);
        return model
            .ShopModelReadOnly.GetAllSpecialOffersForShop(model.Definitions, now)
            .Find(o =>
                o.PresentedAt == null
                && model.ShopModelReadOnly.CanBuySpecialOffer(o, now)
                && (moment != PopupMoment.Calm || model.Definitions.Get<OfferSpecialDefinition>(o.SpecialOfferDefinitionId).IsAnswer)
            );
    }

    private void OnMessageBoardChanged(MessageBoardModel.OnMessageBoardChangedEvent _) => CheckMessageBoard();

    private void OnScreenChanged(OnScreenChangedEvent _)
    {
        CheckMessageBoard();
        if (_context.ScreenManager.ActiveScreen is ScreenEnum.Camp or ScreenEnum.Map)
            CheckPet();
    }

    /// <summary>
    /// A new letter unfolds by itself once in a run, where it belongs. The others are marked beside it: whoever closes the letters does not
    /// want to see them again at once. Only what belongs nowhere in particular does not wait.
    /// </summary>
    private void CheckMessageBoard()
    {
        if (_context.GameModelContext?.GetReadOnly<IReadOnlyMessageBoardModel>() is not { } board)
            return;
        foreach (var message in board.GetMessages())
            if (
                !message.IsRead
                && message.IsShowOnScreen(_context.ScreenManager.ActiveScreen)
                && (!_messageBoardShown || string.IsNullOrEmpty(message.ShowOnScreen))
            )
            {
                _messageBoardShown = true;
                PopupQueueBehaviour.Enqueue(
                    () =>
                    {
                        if (!message.IsRead)
                            _context.PopupManager.Open(new Letters(message.Id));
                    },
                    PopupQueueBehaviour.SpecialOfferPopupPriority,
                    string.IsNullOrEmpty(message.ShowOnScreen) ? PopupMoment.Welcome : PopupMoment.Calm,
                    looks: LooksAround
                );
                return;
            }
    }

    private void OnArtifactPartChestOpened(LocationModel.ArtifactPartChestOpenedEvent e) =>
        _context.PopupManager.Open(new FoundPart(e.TileModel));

    private void OnSurveyGenerated(SurveyModel.OnSurveyGeneratedEvent e) => OpenSurvey(e.SurveyId);

    private void OpenSurvey(SurveyId survey)
    {
        _surveyShown = true;
        _context.GameModelContext.Process(new SurveyPresentInput(survey), GameModelContext.CommandProcessorType.Server);
        PopupQueueBehaviour.Enqueue(
            () =>
            {
                if (_context.GameModelContext.SurveyModelReadOnly.GetSurvey(survey) != null)
                    _context.PopupManager.Open(new Survey(survey));
            },
            PopupQueueBehaviour.SpecialOfferPopupPriority
        );
    }

    private void OnStarsWon(MapIslandData.MapStarCompletionRewardReadyToCollectEvent e)
    {
        var large = new List<MapCompletionStarId>();
        foreach (var star in e.Stars.Select(_context.GameModelContext.Definitions.GetMapCompletionStarDefinition))
            if (_smallStars.Exists(s => s.Star == star))
                continue; // it is paid as soon as the counters are seen
            else if (star.Reward?.All.All(static i => i.IsFame) != true)
                large.Add(star.Id);
            else
                _smallStars.Add((star, e.TrackDwh));
        if (_smallStars.Count > 0) // a command has won them, and still goes on
            _context.Host.Continuations.Post(_ => PaySmallStars(), null);
        if (large.Count > 0)
            EnqueueStars(e with { Stars = large });
    }

    /// <summary>What stops nobody flies out of the star beside the name of the place.</summary>
    private void PaySmallStars()
    {
        if (!_context.IngameManager.IsUIVisible())
            return; // what covers the counters now may hold a find, too
        foreach (var (star, isNew) in _smallStars)
        {
            if (isNew)
                Track(star);
            var (reward, screen) = (star.Reward!.Value, _context.ScreenManager.GetActiveScreens<InGameScreenBehaviour>().FirstOrDefault());
            var from = screen?.ShowWon(star) ?? default;
            _context.Give(reward.All, from, Claim);

            bool Claim() =>
                _context.GameModelContext.Process(
                    new MapIslandClaimCompletionStarRewardsInput(star.Id),
                    GameModelContext.CommandProcessorType.Server
                );
        }
        _smallStars.Clear();
    }

    private void OnInterfaceSeen(OnCinematicsUIHideEvent e)
    {
        if (!e.IsUIVisible)
            return;
        if (_smallStars.Count > 0)
            _context.Host.Continuations.Post(_ => PaySmallStars(), null);
        if (_smallQuests.Count > 0)
            _context.Host.Continuations.Post(_ => PaySmallQuests(), null);
        if (_pendingLevelUp)
            _context.Host.Continuations.Post(_ => GiveLevel(), null);
    }

    private void Track(MapCompletionStarDefinition star) =>
        _context.MainContext.EventTracking.Send(new MapRatingEvent(star.MapId, star.StarProgression));

    /// <summary>All stars of an island that wait come at once, with those that were won while the popup was on its way.</summary>
    private void EnqueueStars(MapIslandData.MapStarCompletionRewardReadyToCollectEvent e)
    {
        bool isOnItsWay = _wonStars.TryGetValue(e.MapIslandId, out var before);
        _wonStars[e.MapIslandId] = e with { TrackDwh = e.TrackDwh || before.TrackDwh };
        if (!isOnItsWay)
            PopupQueueBehaviour.Enqueue(
                () => OpenStars(e.MapIslandId),
                PopupQueueBehaviour.LocationCompletionPopupPriority,
                PopupMoment.Calm,
                longest: 2.5f // nothing is left to do here: whoever has found it all is about to go
            );
    }

    private void OpenStars(MapIslandId island)
    {
        var won = _wonStars[island];
        if (won.TrackDwh)
            foreach (var star in won.Stars)
                Track(_context.GameModelContext.Definitions.GetMapCompletionStarDefinition(star));
        _context.PopupManager.Open(new WonStars(won.Stars, () =>
            {
                _wonStars.Remove(island);
                _context
                    .GameModelContext.MapModelReadOnly.GetMapIslandReadOnlyData(island)
                    ?.TriggerEventsIfMapCompletionStarCanBeCollected(trackDwh: false);
            }));
    }

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent e)
    {
        if (e.MaterialId == (int)MaterialIdEnum.XP)
            CheckLevelUp();
    }

    private PlayerLevelDefinition? ReachedLevel =>
        _context.GameModelContext is var model
        && model.Definitions.GetNextPlayerLevelDefinition(model.PlayerModelReadOnly.Level) is { } next
        && model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.XP) >= next.Xp
            ? next
            : null;

    /// <summary>One level at a time; the next one is looked for when this one has been taken.</summary>
    private void CheckLevelUp()
    {
        if (_pendingLevelUp || ReachedLevel is not { } next)
            return;
        _pendingLevelUp = true;
        _isLevelSmall = LevelUpPopupBehaviour.NewsOf(next.Level) == null || PopupQueueBehaviour.WasRewardJustNow;
        if (_isLevelSmall)
            _context.Host.Continuations.Post(_ => GiveLevel(), null); // a command has won it, and still goes on
        else
            PopupQueueBehaviour.Enqueue(
                () => _context.PopupManager.Open(new LevelUp(next, Collect, OnLevelUpClosed)),
                PopupQueueBehaviour.LevelUpPopupPriority,
                PopupMoment.Company,
                GiveLevels
            );
    }

    /// <summary>
    /// Only what opens something is worth a popup, and not a second one in a row. Any other level is paid while the player goes on, as soon as
    /// the counters are seen; a banner names what has opened.
    /// </summary>
    private void GiveLevel()
    {
        if (!_pendingLevelUp || !_isLevelSmall || ReachedLevel is not { } level)
            return;
        if (_context.IngameManager.IsUIVisible() && Give(level))
            OnLevelUpClosed();
    }

    /// <summary>On the way out; whoever has collected enough for two levels gets both.</summary>
    private void GiveLevels()
    {
        while (ReachedLevel is { } level && Give(level)) { }
        OnLevelUpClosed();
    }

    /// <summary>Its reward flies out of the medal, and a banner tells the rest.</summary>
    private bool Give(PlayerLevelDefinition level)
    {
        var medal = _context.Host.Root.AllBelow<LevelCounterBehaviour>().Find(static c => c.Object.ActiveInTree)?.Frame.Medal;
        if (!_context.Give(level.RewardsJson == null ? [] : level.Reward!.Value.All, medal?.Rect.Center ?? default, Collect))
            return false;
        _context.Host.Root.GetBelow<InGameScreenBehaviour>(inactive: true)?.TellLevel(level);
        return true;
    }

    private bool Collect() => _context.GameModelContext.Process(new PlayerLevelUpInput(), GameModelContext.CommandProcessorType.Server);

    /// <summary>Whoever has collected enough for two levels celebrates twice; a moment that was cut off comes again.</summary>
    private void OnLevelUpClosed()
    {
        _pendingLevelUp = false;
        CheckLevelUp();
    }

    /// <summary>After a talk somebody thanks; what is done by digging ends in the middle of a thought.</summary>
    private void OnQuestCompleted(QuestModel.QuestCompletedEvent e) =>
        Offer(e.QuestId, EndsWithATalk(e.QuestId) ? PopupMoment.Calm : PopupMoment.WayOut);

    private bool EndsWithATalk(QuestId quest)
    {
        var definitions = _context.GameModelContext.Definitions;
        return definitions.GetQuestStepDefinitionsByQuestId(quest) is [.., var last]
            && definitions.GetQuestObjectivesInQuestStepDefinition(last.Id).Exists(static o => o.Type == QuestObjectiveTypeEnum.talk);
    }

    /// <summary>Before a new level: its reward may bring one. Only the first thanks, and those that a show can double, are worth a popup.</summary>
    private void Offer(QuestId quest, PopupMoment moment)
    {
        if (!_pendingQuests.Add(quest))
            return;
        var done = _context.GameModelContext.Definitions.GetQuestDefinition(quest)!;
        if (done.RequiredQuestId != null && done.Reward?.All.IsWorthAShow() == false)
        {
            _smallQuests.Add(done);
            _context.Host.Continuations.Post(_ => PaySmallQuests(), null);
        }
        else
            PopupQueueBehaviour.Enqueue(
                () => _context.PopupManager.Open(new QuestCompleted(quest, () => _pendingQuests.Remove(quest))),
                PopupQueueBehaviour.LocationCompletionPopupPriority,
                moment
            );
    }

    /// <summary>It flies out of the card of the task, and a banner says what for.</summary>
    private void PaySmallQuests()
    {
        if (!_context.IngameManager.IsUIVisible())
            return;
        QuestDefinition[] done = [.. _smallQuests];
        _smallQuests.Clear();
        foreach (var quest in done)
        {
            PopupQueueBehaviour.CountAsReward(); // its level needs no popup, either
            var screen = _context.Host.Root.GetBelow<InGameScreenBehaviour>(inactive: true); // told at the next place, if this is none
            _context.Give(quest.Reward!.Value.All, screen?.TellQuest(quest) ?? default, () =>
                _context.GameModelContext.Process(
                    new QuestClaimCompletedRewardsInput(quest.Id),
                    GameModelContext.CommandProcessorType.Server
                )
            );
            _pendingQuests.Remove(quest.Id);
        }
    }
}

public static class AutoPopupContext
{
    extension(PresentationContext context)
    {
        public AutoPopupManager AutoPopupManager => context.Find<AutoPopupManager>() ?? context.Add(new AutoPopupManager());
    }
}
