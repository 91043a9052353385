using Quarrymoor.Model;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World;

// The ways between locations and screens.
public sealed partial class PresentationContext
{
    private LocationId LastLocation =>
        GameModelContext.PlayerModelReadOnly.LastVisitedLocationDefinitionId is { } last && !IsOldPuzzle(last)
            ? last
            : LastOfMap ?? GameModelContext.Definitions.GetGameStartDefinition().LocationId;

    /// <summary>The farthest place of the story: there goes on who was last in a puzzle that is over.</summary>
    private LocationId? LastOfMap =>
        GameModelContext
            .Definitions.GetMapIslandDefinitions()
            .OrderByDescending(static i => i.Ordering)
            .Select(i => GameModelContext.MapModelReadOnly.GetLastVisitedLocationId(i.Id))
            .FirstOrDefault(static l => l != null);

    /// <summary>The beginning of every game: where the player was, or where everybody begins.</summary>
    public void LoadGameLastLocation() => LoadGame(LastLocation);

    public void VisitLastLocation() => PopupQueueBehaviour.Leave(() => VisitLocation(LastLocation));

    private const string StoryKey = "STORY_SEEN";

    /// <summary>What somebody new sees before the first place. It calls back when it is over.</summary>
    public Action<Action>? Opening { get; set; }

    /// <summary>Who has not agreed to the latest terms is asked first.</summary>
    public void LoadGame(LocationId locationId)
    {
        if (GameModelContext.PlayerModelReadOnly.IsLatestGdprAccepted)
        {
            TellStory(locationId);
            return;
        }
        SettingsManager.InitLanguage(); // the player keeps the one in which they agree, also when the game is closed now
        PopupManager.Open(new Terms(() => TellStory(locationId)));
    }

    /// <summary>It comes until it was seen or skipped, however often the game is closed meanwhile.</summary>
    private void TellStory(LocationId locationId)
    {
        if (
            Opening is not { } tell
            || GameModelContext.PlayerModelReadOnly.LastVisitedLocationDefinitionId != null
            || PrefsManager.GetBool(StoryKey)
        )
        {
            LoadLocation(locationId);
            return;
        }
        tell(() =>
        {
            if (_hasEnded)
                return;
            PrefsManager.SetBool(StoryKey, true);
            LoadLocation(locationId);
        });
    }

    /// <summary>For whoever works on a place: straight there, without any question.</summary>
    public void LoadGameAt(LocationId locationId)
    {
        GameModelContext.Process(new AcceptGdprInput(PlayerModel.LATEST_GDPR_VERSION), GameModelContext.CommandProcessorType.Server);
        LoadLocation(locationId);
    }

    public void LoadLocation(LocationId locationId)
    {
        if (IsExpired(locationId))
            TurnToCamp();
        else
            PopupManager.Open(new Journey(LoadingPopupBehaviour.LoadingType.InitialLoading, () =>
                {
                    GameModelContext.ResetForcedCommandProcessorType();
                    VisitLocation(locationId);
                }));
    }

    public void VisitLocation(LocationId locationId)
    {
        if (IsExpired(locationId))
        {
            TurnToCamp();
            return;
        }
        GameModelContext.Process(new VisitLocationInput(locationId), GameModelContext.CommandProcessorType.Server);
    }

    /// <summary>A puzzle of the day that is over cannot be entered again.</summary>
    private bool IsExpired(LocationId locationId) =>
        GameModelContext.DailyPuzzleChallengesModelReadOnly.GetDailyPuzzleChallengeByLocationId(locationId)?.ExpireAt < ServerTime;

    /// <summary>Days later nothing else is known of it.</summary>
    private bool IsOldPuzzle(LocationId locationId) =>
        IsExpired(locationId)
        || GameModelContext.Definitions.GetDailyPuzzleChallengeLocationDefinitionByLocationId(locationId) != null
            && GameModelContext.DailyPuzzleChallengesModelReadOnly.GetDailyPuzzleChallengeByLocationId(locationId) == null;

    // ---- the other screens

    public void LoadCamp() => Go(ScreenEnum.Camp, SceneLoader.SceneType.Camp);

    public void LoadMap() => Go(ScreenEnum.Map, SceneLoader.SceneType.Map);

    public void LoadCharacterCreation() => Go(ScreenEnum.CharacterCreation, SceneLoader.SceneType.CharacterCreation);

    private void Go(ScreenEnum screen, SceneLoader.SceneType scene)
    {
        if (!LoadingPopupBehaviour.Covers)
            PopupQueueBehaviour.Leave(() => Begin(screen, scene));
    }

    /// <summary>Where a location cannot be entered the camp is, also when the way there has begun already.</summary>
    public void TurnToCamp() => Begin(ScreenEnum.Camp, SceneLoader.SceneType.Camp);

    private void Begin(ScreenEnum screen, SceneLoader.SceneType scene)
    {
        if (!SceneLoader.Exists(scene))
        {
            Log.Error($"Nobody can go to {screen}: there is no such scene.");
            return;
        }
        LocationInitializerManagerBehaviour?.Leave();
        PopupManager.Open(new Journey(LoadingPopupBehaviour.LoadingType.BetweenScreens, () =>
            {
                ScreenManager.ShowScreen(screen);
                SceneLoader.LoadScenes(scene, LoadingPopupBehaviour.Close, reloadScene: false);
            }));
    }

    // ---- a location that does not come

    /// <summary>Seconds after which a location that the backend was asked for counts as lost.</summary>
    private const double Patience = 30;
    private double _lostAt = double.PositiveInfinity;

    /// <summary>Whoever covers the way looks whether it still leads anywhere.</summary>
    internal void LookForLocation()
    {
        if (Host.Clock.RealTime < _lostAt)
            return;
        _lostAt = double.PositiveInfinity;
        ShowLocationLost(VisitLastLocation);
    }

    /// <summary>Nothing is there to be shown: once more, or back to the camp.</summary>
    public void ShowLocationLost(Action retry) => PopupManager.Open(new LostLocation(retry, Back: TurnToCamp));

    public void ShowLoadingPopup()
    {
        if (!LoadingPopupBehaviour.Covers)
            PopupManager.Open(new Journey(LoadingPopupBehaviour.LoadingType.BetweenScreens, null));
    }
}
