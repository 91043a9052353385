/*
 * Listens to the model and the screens and queues popups for what has happened: quests, levels,
 * stars, gifts, letters, surveys, offers and a delver without a name. The event handlers catch
 * what happens now, while OnLocationInitialized goes through what is still waiting in the model.
 * Each kind keeps a flag or a set of ids, so that the same thing is not queued twice. As time
 * passes in the queue, several of the queued actions look at the model again before they open
 * anything. Init has to come before any check, and Dispose takes back its registrations.
 */
using Quarrymoor.Client.Tracking;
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
using Quarrymoor.Ui.Levels;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Messages;
using Quarrymoor.Ui.Museum;
using Quarrymoor.Ui.Pet;
using Quarrymoor.Ui.Quests;
using Quarrymoor.Ui.Shop;
using Quarrymoor.World;
using Quarrymoor.World.Location;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Ui.Popups;

/// <summary>
/// Opens the popups that nobody taps for, each when the <see cref="PopupQueueBehaviour"/> lets it. What was not taken
/// is offered again at the next place.
/// </summary>
public sealed class AutoPopupManager : IStartsWithModel, IDisposable
{
    private PresentationContext _context = null!;
    /// <summary>
    /// Two kinds of flags: the pending ones are cleared again, by the queued action or by the
    /// closing popup, while the shown ones stay set for as long as this manager lives.
    /// </summary>
    private bool _pendingLevelUp,
        _pendingPet,
        _specialOfferShown,
        _surveyShown,
        _messageBoardShown;
    /// <summary>
    /// An id is in its set as long as its popup is on its way. Gifts and letters leave when their
    /// turn comes; a quest leaves when its popup calls back.
    /// </summary>
    private readonly HashSet<QuestId> _pendingQuests = [];
    private readonly HashSet<GiftId> _pendingGifts = [];
    private readonly HashSet<MessageBoardId> _pendingLetters = [];
    /// <summary>
    /// An entry means that a popup for this island is queued or open, and holds the latest event
    /// for it.
    /// </summary>
    private readonly Dictionary<MapIslandId, MapIslandData.MapStarCompletionRewardReadyToCollectEvent> _wonStars = [];

    /// <summary>
    /// Each registration here needs its counterpart in Dispose.
    /// </summary>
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
        context.EventAggregator.Register<LocationModel.ArtifactPartChestOpenedEvent>(OnArtifactPartChestOpened);
        context.EventAggregator.Register<LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent>(OnLocationInitialized);
    }

    public void Dispose()
    {
        // Without Init nothing was registered, and there is no context to take it back from.
        if (_context == null)
            return;
        _context.EventAggregator.Unregister<QuestModel.QuestCompletedEvent>(OnQuestCompleted);
        _context.EventAggregator.Unregister<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        _context.EventAggregator.Unregister<MapIslandData.MapStarCompletionRewardReadyToCollectEvent>(OnStarsWon);
        _context.EventAggregator.Unregister<SurveyModel.OnSurveyGeneratedEvent>(OnSurveyGenerated);
        _context.EventAggregator.Unregister<GiftModel.OnGiftAdded>(OnGiftAdded);
        _context.EventAggregator.Unregister<MessageBoardModel.OnMessageBoardChangedEvent>(OnMessageBoardChanged);
        _context.EventAggregator.Unregister<PetModel.PetActivatedEvent>(OnPetActivated);
        _context.EventAggregator.Unregister<ShopModel.OnSpecialOfferReceivedEvent>(OnSpecialOfferReceived);
        _context.EventAggregator.Unregister<OnScreenChangedEvent>(OnScreenChanged);
        _context.EventAggregator.Unregister<LocationModel.ArtifactPartChestOpenedEvent>(OnArtifactPartChestOpened);
        _context.EventAggregator.Unregister<LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent>(
            OnLocationInitialized
        );
    }

    private void OnLocationInitialized(LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent _)
    {
        CheckLevelUp();
        foreach (var quest in _context.GameModelContext.QuestsModelReadOnly.GetFinishedButNotClaimedQuests())
            Thank(quest.GetDefinition()!.Id);
        // Asks each island to raise its event again, which ends in OnStarsWon. The false keeps
        // these repeats from being tracked as new wins.
        foreach (var island in _context.GameModelContext.MapModelReadOnly.GetMapIslandsReadOnlyDatas())
            island.TriggerEventsIfMapCompletionStarCanBeCollected(trackDwh: false);
        CheckGifts();
        CheckPet();
        CheckSpecialOffer();
        if (!_surveyShown && _context.GameModelContext.SurveyModelReadOnly.GetActiveSurvey() is { Survey: { } survey, MayPresent: true })
            OpenSurvey(survey.DefinitionId);
    }

    /// <summary>Whoever has answered questions gets what was promised at once; what a word brought is open already.</summary>
    private void OnGiftAdded(GiftModel.OnGiftAdded _)
    {
        // Looks at once only in the game, with room for a popup and no gift already on show.
        // Otherwise the gift stays in the model, and CheckGifts finds it when the next location is
        // ready.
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
                        // Goes before the opening, so that a gift that is left lying can be queued
                        // again by the next check.
                        _pendingGifts.Remove(gift.Id);
                        // The gift may have been taken while this waited; then nothing opens.
                        if (_context.GameModelContext.GiftModelReadOnly.GetGift(gift.Id) != null)
                            _context.PopupManager.Open(new Gift(gift.Id));
                    },
                    PopupQueueBehaviour.LevelUpPopupPriority
                );
    }

    /// <summary>It asks for a name, and nobody thinks of one in the middle of a puzzle: it introduces itself when they have left.</summary>
    private void OnPetActivated(PetModel.PetActivatedEvent _)
    {
        // A delver that wakes during the game is not lost: OnScreenChanged asks again in the camp
        // and on the map.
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
                // Cleared at its turn, whether or not the popup opens. If the player closes it
                // without giving a name, the next CheckPet queues it again.
                _pendingPet = false;
                if (string.IsNullOrEmpty(pet.PetName))
                    _context.PopupManager.Open(new FoundPet());
            },
            PopupQueueBehaviour.SpecialOfferPopupPriority
        );
    }

    private void OnSpecialOfferReceived(ShopModel.OnSpecialOfferReceivedEvent _) => CheckSpecialOffer();

    /// <summary>Once in a run; the others hang on the way to the wagon.</summary>
    private void CheckSpecialOffer()
    {
        if (_specialOfferShown || FirstOffer == null)
            return;
        // Set when the offer is queued, not when it is seen. If the offer has gone by the time its
        // turn comes and no other has followed, nothing opens and the flag stays set.
        _specialOfferShown = true;
        PopupQueueBehaviour.Enqueue(
            () =>
            {
                if (FirstOffer is { } offer) // it may have been bought meanwhile
                    _context.PopupManager.Open(new SpecialOffer(offer));
            },
            PopupQueueBehaviour.SpecialOfferPopupPriority
        );
    }

    /// <summary>
    /// Worked out afresh at each read, with the server time of that moment. The queued action may
    /// therefore get another offer than the check before it, or none.
    /// </summary>
    private SpecialOfferSessionData? FirstOffer =>
        _context.GameModelContext.ShopModelReadOnly.GetFirstSpecialOfferForBuy(_context.GameModelContext.Definitions, _context.ServerTime);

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
        // The screen can change while there is no model or no message board; then there is nothing
        // to look through.
        if (_context.GameModelContext?.GetReadOnly<IReadOnlyMessageBoardModel>() is not { } board)
            return;
        // Stops at the first unread letter that fits, so a call queues one at most. After the
        // first of the run, letters tied to a screen are passed over, while one with an empty
        // ShowOnScreen still comes through. A letter that is already pending also ends the search;
        // the rest wait for the next change of the board or the screen.
        foreach (var message in board.GetMessages())
            if (
                !message.IsRead
                && message.IsShowOnScreen(_context.ScreenManager.ActiveScreen)
                && (!_messageBoardShown || string.IsNullOrEmpty(message.ShowOnScreen))
            )
            {
                _messageBoardShown = true;
                if (_pendingLetters.Add(message.Id))
                    PopupQueueBehaviour.Enqueue(
                        () =>
                        {
                            _pendingLetters.Remove(message.Id);
                            // The player may have read it in the meantime.
                            if (!message.IsRead)
                                _context.PopupManager.Open(new Letters(message.Id));
                        },
                        PopupQueueBehaviour.LevelUpPopupPriority,
                        isNews: true
                    );
                return;
            }
    }

    /// <summary>
    /// Opens at once, without going through the queue.
    /// </summary>
    private void OnArtifactPartChestOpened(LocationModel.ArtifactPartChestOpenedEvent e) =>
        _context.PopupManager.Open(new FoundPart(e.TileModel));

    /// <summary>
    /// Does not look at _surveyShown: a newly generated survey is queued in any case, and the flag
    /// then keeps OnLocationInitialized from bringing one up.
    /// </summary>
    private void OnSurveyGenerated(SurveyModel.OnSurveyGeneratedEvent e) => OpenSurvey(e.SurveyId);

    private void OpenSurvey(SurveyId survey)
    {
        _surveyShown = true;
        // The model is told that the survey is presented when it is queued, before the popup
        // opens.
        _context.GameModelContext.Process(new SurveyPresentInput(survey), GameModelContext.CommandProcessorType.Server);
        PopupQueueBehaviour.Enqueue(
            () =>
            {
                if (_context.GameModelContext.SurveyModelReadOnly.GetSurvey(survey) != null)
                    _context.PopupManager.Open(new Survey(survey));
            },
            PopupQueueBehaviour.LevelUpPopupPriority,
            isNews: true
        );
    }

    /// <summary>All stars of an island that wait come at once, with those that were won while the popup was on its way.</summary>
    private void OnStarsWon(MapIslandData.MapStarCompletionRewardReadyToCollectEvent e)
    {
        bool isOnItsWay = _wonStars.TryGetValue(e.MapIslandId, out var before);
        // The newer event replaces the stars, but the wish to track survives: a tracked win
        // followed by an untracked repeat is still tracked.
        _wonStars[e.MapIslandId] = e with { TrackDwh = e.TrackDwh || before.TrackDwh };
        // If a popup is already on its way, the changed entry is enough: OpenStars reads it when
        // its turn comes.
        if (!isOnItsWay)
            PopupQueueBehaviour.Enqueue(() => OpenStars(e.MapIslandId), PopupQueueBehaviour.LocationCompletionPopupPriority);
    }

    private void OpenStars(MapIslandId island)
    {
        // The entry is there for certain: it is written before the popup is queued, and removed
        // only by the callback below.
        var won = _wonStars[island];
        if (won.TrackDwh)
            foreach (var star in won.Stars.Select(_context.GameModelContext.Definitions.GetMapCompletionStarDefinition))
                _context.MainContext.EventTracking.Send(new MapRatingEvent(star.MapId, star.StarProgression));
        _context.PopupManager.Open(new WonStars(won.Stars, () =>
            {
                // Has to go before the island is asked again. If stars still wait, OnStarsWon then
                // finds no entry and queues a new popup; with the old entry in place it would take
                // that popup to be on its way and queue nothing.
                _wonStars.Remove(island);
                _context
                    .GameModelContext.MapModelReadOnly.GetMapIslandReadOnlyData(island)
                    ?.TriggerEventsIfMapCompletionStarCanBeCollected(trackDwh: false);
            }));
    }

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent e)
    {
        // Other materials cannot bring a level, so they are passed over.
        if (e.MaterialId == (int)MaterialIdEnum.XP)
            CheckLevelUp();
    }

    /// <summary>A new level waits to be celebrated.</summary>
    internal bool IsLevelReached => ReachedLevel != null;

    /// <summary>
    /// Null if there is no further level or the experience is too little. The exact amount is
    /// enough: with next.Xp at 500, 500 reaches the level and 499 does not.
    /// </summary>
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
        // Stays set while the popup waits and while it is open, until OnLevelUpClosed. Experience
        // won in between therefore queues no second celebration.
        _pendingLevelUp = true;
        PopupQueueBehaviour.Enqueue(
            () => _context.PopupManager.Open(new LevelUp(next, Collect, OnLevelUpClosed)),
            PopupQueueBehaviour.LevelUpPopupPriority
        );
    }

    /// <summary>
    /// Handed to the popup, which learns from the result whether the model accepted the new level.
    /// </summary>
    private bool Collect() => _context.GameModelContext.Process(new PlayerLevelUpInput(), GameModelContext.CommandProcessorType.Server);

    /// <summary>Whoever has collected enough for two levels celebrates twice; a moment that was cut off comes again.</summary>
    private void OnLevelUpClosed()
    {
        // Cleared first, or CheckLevelUp would return at once. With experience for levels 5 and 6,
        // closing the popup for 5 queues the one for 6; if 5 was not collected, ReachedLevel still
        // gives 5.
        _pendingLevelUp = false;
        CheckLevelUp();
    }

    private void OnQuestCompleted(QuestModel.QuestCompletedEvent e) => Thank(e.QuestId);

    /// <summary>Before everything else: the reward may bring a level.</summary>
    private void Thank(QuestId quest)
    {
        // A quest can come here twice, from its event and from the list of unclaimed ones at a new
        // location. Add lets it through once, until the popup's callback takes the id out again.
        if (_pendingQuests.Add(quest))
            PopupQueueBehaviour.Enqueue(
                () => _context.PopupManager.Open(new QuestCompleted(quest, () => _pendingQuests.Remove(quest))),
                PopupQueueBehaviour.QuestCompletedPopupPriority
            );
    }
}

public static class AutoPopupContext
{
    extension(PresentationContext context)
    {
        // Creates the manager at the first access and finds the same one afterwards, so each
        // context has one set of pending marks.
        public AutoPopupManager AutoPopupManager => context.Find<AutoPopupManager>() ?? context.Add(new AutoPopupManager());
    }
}
