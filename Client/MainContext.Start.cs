/*
 * Carries the client from the first request to a playable game. Waits on the backend go through
 * During(Life), so a step stops with OperationCanceledException once the context is disposed.
 * Steps leave their results for later ones in SessionInfo, _gameModel and the login flags. Finish
 * loads the definitions and starts the game side by side, then hands over the player's data; once
 * the model reports itself initialized, OnGameModelInitialized opens the way for commands.
 * Definitions of single locations are loaded separately, on request.
 */
using System.Security.Cryptography;
using Quarrymoor.Client.Backend;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Tracking;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client;

// The steps of the start, in their order. A failed answer shows its message and ends the step; the player then begins anew.
public sealed partial class MainContext
{
    /// <summary>Tells the screen and the backend how far the start has come.</summary>
    public void Reach(LoadStep step)
    {
        EventTracking.SendLoadTimeEvent(LoadAction.Preloader, step);
        EventAggregator.Trigger(new LoadStepReachedEvent(step));
    }

    public async Task<ResponseData> GetEndpoints()
    {
        Reach(LoadStep.GetEndpointsStarted);
        // During throws after a cancelled Life even if the answer did arrive, so the finishing
        // step is not reported on a context that has ended.
        var answer = await ThornBackend.GetEndpointsAsync(_apiUrl).During(Life);
        Reach(LoadStep.GetEndpointsFinished);
        return answer;
    }

    public async Task<LoginResponse> Login()
    {
        Reach(LoadStep.LoginStarted);
        // The owner key goes only to the embedded backend; with any other address, such as one
        // from config.xml, the log-in gets null.
        var answer = await _loginContext.Login(IsBackendOurs ? AppConfig.OwnerKey : null).During(Life);
        SessionInfo.LoginData = answer.Data;
        Reach(LoadStep.LoginFinished);
        return answer;
    }

    public void LoginSucceeded()
    {
        IsLoginSucceeded = true;
        EventAggregator.Trigger(new OnLoginSucceded());
    }

    /// <summary>The cloud knows the player under the name that the backend says.</summary>
    public async Task CheckAndSignInCloud()
    {
        var answer = await ThornBackend.GetCloudAuthTokenAsync().During(Life);
        if (!answer.Success || answer.Data == null)
        {
            ThornBackend.HandleResponseData(answer);
            return;
        }
        if (CloudAuth.Uid == answer.Data.Uid)
            return;
        // The earlier user is signed out before the token is looked at, so an empty token does not
        // leave the wrong player signed in.
        if (CloudAuth.IsSignedIn)
            CloudAuth.SignOut();
        if (answer.Data.Token == "")
            Log.Error("Empty cloud auth token received!", "Cloud");
        else
            CloudAuth.SignIn(answer.Data.Token);
    }

    /// <summary>For a tool with which places are drawn. The game brings none: they are written as texts.</summary>
    public static void LoadGameEditor() =>
        Log.Warning("No GameEditorContext available in the resources path 'GameEditor/GameEditorContextBehaviour'");

    // ---- the last step: definitions, player, models

    public async Task Finish()
    {
        _dwhService.SetEndpointUrl(ThornBackend.GetUrl(ThornEndpoints.DwhEvents));
        // WhenAll waits for both even when one has already returned false, and keeps their order:
        // ready[0] is the definitions, ready[1] the start. One false is enough to stop before any
        // player data is requested.
        bool[] ready = await Task.WhenAll(LoadAndWriteDefinitions(), StartGame()).During(Life);
        if (ready.Contains(false))
            return;
        Reach(LoadStep.LoadInitialDataStarted);
        var initialData = new InitialData();
        if (!await ThornBackend.LoadInitialData(initialData).During(Life))
            return;
        // Needs the definition database, which LoadAndWriteDefinitions has opened by now.
        _gameModel.LoadPlayerData(initialData);
        Reach(LoadStep.LoadInitialDataFinished);
    }

    private async Task<bool> StartGame()
    {
        Reach(LoadStep.StartGameStarted);
        bool started = await ThornBackend.StartGameAsync().During(Life);
        // Reached on a refused start as well; only the returned value tells whether it succeeded.
        Reach(LoadStep.StartGameFinished);
        return started;
    }

    /// <summary>Opens the game database, after fetching it when ours is another than the backend's.</summary>
    public async Task<bool> LoadAndWriteDefinitions()
    {
        Reach(LoadStep.LoadDefinitionsStarted);
        var answer = await ThornBackend.GetDefinitionsAsync().During(Life);
        if (!answer.Success || answer.Data is not { } current)
        {
            ThornBackend.HandleResponseData(answer);
            return false;
        }
        SessionInfo.DefinitionsData = current;
        // Without a checksum of our own the text is empty, which differs from the backend's
        // checksum, so the database is downloaded.
        string path = Path.Combine(Cache(_host.Get<Application>().DataFolder), "data.sqlite"),
            own = FileUtils.SHA1Checksum(path) ?? "";
        Log.Debug($"Definitions ClientChecksum={own} ServerChecksum={current.Checksum} ServerVersion={current.Version}");
        if (own != current.Checksum && !await ReplaceDefinitions(path, current))
            return false;
        _gameModel.LoadDefinitionDatabase(current.Version, path);
        Reach(LoadStep.LoadDefinitionsFinished);
        return true;
    }

    /// <summary>A file that did not arrive whole never takes the place of the old one.</summary>
    private async Task<bool> ReplaceDefinitions(string path, DefinitionsResponseData current)
    {
        var file = await ThornBackend.DownloadDefinitionsAsync(current.Url).During(Life);
        // Bytes are hashed only after a successful download, since && stops at a failed one. Hex
        // digits compare without regard to case.
        bool whole =
            file.Success && Convert.ToHexString(SHA1.HashData(file.Bytes!)).Equals(current.Checksum, StringComparison.OrdinalIgnoreCase);
        if (whole)
            DataFolder.Replace(path, file.Bytes);
        else
        {
            string message = file.Success ? "The game database arrived damaged." : $"Can't download definitions! {file.Error}";
            // A failed download is dressed as a failed answer, so that it passes the same handler
            // chain as the backend's own errors. The code picks the message: a damaged file counts
            // as UnreadableAnswer and shows GUI030, a failed download as RequestFailed and shows
            // GUI029.
            ThornBackend.HandleResponseData(
                new()
                {
                    Error = new(
                        message,
                        message,
                        file.Success ? ThornRequestSender.UnreadableAnswer : ThornRequestSender.RequestFailed,
                        null,
                        file.StatusCode
                    ),
                }
            );
        }
        return whole;
    }

    private void OnGameModelInitialized(GameModelContext.OnInitialized _)
    {
        // The senders are set up before the model receives the CommandReporter that uses the
        // backend, and listeners hear of the loaded data only after both. An embedded backend gets
        // 0 as its interval instead of CommandsAutoSendSeconds.
        ThornBackend.InitSenders(IsBackendOurs ? 0 : CommandsSender.CommandsAutoSendSeconds);
        InjectNetworkProcessor();
        GameModelInitalized = true;
        EventAggregator.Trigger(new InitialDataLoadedEvent());
    }

    private void InjectNetworkProcessor()
    {
        // The model and the purchases must get their processor only once; the flag is set before
        // the work, so a nested call also ends here.
        if (IsNetworkProcessorInjected)
            return;
        IsNetworkProcessorInjected = true;
        _gameModel.InjectNetworkProcessor(new CommandReporter(ThornBackend));
        InAppPurchasesService.NetworkProcessorInjected();
    }

    // ---- once the game stands

    public async Task PostStartInitialization()
    {
        // Session data must exist by now, so this runs only after a successful log-in.
        Attribution.Init(ThornBackend.GetSessionData()!.PlayerId);
        EventTracking.SendSystemInfo();
        EventTracking.SendCapabilities();
        var advertising = await AdvertisingIdentifierManager.GetAdvertisingIdentifier().During(Life);
        if (advertising.Error != "")
            Log.Warning($"RequestAdvertisingIdentifierAsync failed! error={advertising.Error}");
        else
            EventTracking.Send(new AdvertisingIdEvent(DwhEventTracking.Platform, advertising.Id, advertising.IsTrackingEnabled));
    }

    // ---- locations

    /// <summary>Gives a location what is written about it; with <paramref name="init"/> it can be played afterwards.</summary>
    public async Task LoadAndWriteAndInitLocationDefinitions(LocationId locationId, bool init)
    {
        var location = (LocationModel?)_gameModel.GetLocation(locationId)
            ?? throw new InvalidOperationException($"The location {locationId.Id} is not loaded.");
        LocationDefinitionsSQLite definitions;
        // Damage shows itself as an exception while the file is opened or, with init, while
        // InitAll reads it. Then the stored copy is forgotten and read once more; the second Read
        // stands outside the try, so a second failure reaches the caller. Cancellation and
        // IOException are passed on at once, since neither says that the content is bad.
        try
        {
            definitions = await Read(locationId, init);
        }
        catch (Exception e) when (e is not (OperationCanceledException or IOException))
        {
            Log.Warning($"The file of {locationId.Id} is damaged and is fetched anew: {e.Message}");
            LocationDefinitionsManager.Forget(locationId);
            definitions = await Read(locationId, init);
        }
        // InitModel comes last because it builds on the definitions set here; without init the
        // index structures are left out too.
        location.SetupDefinitions(definitions, createIndexationStructures: init);
        if (init)
            location.InitModel();
    }

    private async Task<LocationDefinitionsSQLite> Read(LocationId locationId, bool init)
    {
        // The manager may call Download below to get the file.
        var definitions = new LocationDefinitionsSQLite(
            (await LocationDefinitionsManager.GetSqliteDataService(locationId, silent: false).During(Life))!
        );
        if (init)
            definitions.InitAll();
        return definitions;
    }

    /// <summary>
    /// Failure becomes null here instead of an error message, unlike in ReplaceDefinitions;
    /// LocationDefinitionsManager, which receives this method in Init, has to deal with it.
    /// </summary>
    private async Task<DownloadedFile?> Download(string url) =>
        await ThornBackend.DownloadDefinitionsAsync(url).During(Life) is { Success: true } file ? new(file.Bytes!, file.Sha1) : null;

    /// <summary>
    /// Init passes the same folder to LocationDefinitionsManager, so data.sqlite and the location
    /// files share it.
    /// </summary>
    private static string Cache(DataFolder folder) => folder.Folder("cache");
}
