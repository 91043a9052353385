/*
 * Builds the parts of the backend around one store, one set of definitions and one set of rules,
 * and offers the operations that requests need. Do runs work in a store transaction and drops the
 * sessions in memory when it fails; Login and Pay go through it themselves, while StartGame and
 * Apply change a session and save it without opening a transaction of their own. A player's game
 * is brought up to date by StartGame, after which Apply carries out the commands.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Server.Achievements;
using Quarrymoor.Server.Camp;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Daily;
using Quarrymoor.Server.Gifts;
using Quarrymoor.Server.Location;
using Quarrymoor.Server.Map;
using Quarrymoor.Server.Messages;
using Quarrymoor.Server.Pet;
using Quarrymoor.Server.Players;
using Quarrymoor.Server.Quests;
using Quarrymoor.Server.Shop;
using Quarrymoor.Server.Spirits;
using Quarrymoor.Server.Storage;
using Quarrymoor.Server.Surveys;

namespace Quarrymoor.Server;

/// <summary>What the backend does, without the web: one method for each address. Only the worker calls it.</summary>
internal sealed class Backend : IDisposable
{
    /// <summary>After it somebody has come back, and did not only start the game again.</summary>
    private static readonly TimeSpan Absence = TimeSpan.FromHours(4);

    private readonly Store _store;
    private readonly GameDefinitions _definitions;
    private readonly PlayerSessions _sessions;
    private readonly Collections _collections;
    private readonly CommandRules _rules;
    private readonly TimeProvider _clock;
    /// <summary>
    /// Filled while the laboratory rules are added, and kept because StartGame unlocks slots with
    /// the same recipes.
    /// </summary>
    private readonly Recipes _recipes;
    private readonly Func<int, int> _draw;
    private readonly bool _isShared;

    public Backend(BackendOptions options)
    {
        string database = Path.Combine(options.ContentFolder, "data.sqlite");
        (_clock, _draw) = (options.Clock, options.Draw);
        _isShared = options.IsShared;
        // Checked before the data folder is opened, so without a game database no store is
        // created.
        Checksum = FileUtils.SHA1Checksum(database)
            ?? throw new FileNotFoundException("There is no game database: build the content first.", database);
        // The first eight characters of the checksum go with the definitions, so changed content
        // comes with a different mark.
        _definitions = new GameDefinitions(Checksum[..8], database);
        _store = OpenStore(options.DataFolder, options.Clock);
        _sessions = new PlayerSessions(_store, _definitions, options);
        Accounts = new Accounts.Accounts(_store, _sessions, options);
        Restoring = new Accounts.Restoring(_store, Accounts, _sessions, options.IsShared);

        // Each Add below registers its rules in this one object, which then serves both the
        // command collections and the start of a game.
        var rules = new CommandRules();
        PlayerRules.Add(rules);
        QuestRules.Add(rules);
        MapRules.Add(rules);
        HouseRules.Add(rules);
        LocationRules.Add(rules);
        SpiritRules.Add(rules, options.Draw);
        LaboratoryRules.Add(rules, _recipes = new Recipes(_definitions), options.Draw);
        PetRules.Add(rules);
        GiftRules.Add(rules);
        DeedRules.Add(rules);
        HonourRules.Add(rules);
        GivenDays.Add(rules);
        DayRules.Add(rules, options.Draw);
        LetterRules.Add(rules);
        SurveyRules.Add(rules);
        OfferRules.Add(rules);
        Payments = new Payments(_store, _sessions, options.StoreKey);
        Payments.Add(rules);
        _rules = rules;
        _collections = new Collections(rules, _clock);
    }

    public Accounts.Accounts Accounts { get; }
    public Accounts.Restoring Restoring { get; }
    public Payments Payments { get; }
    public string Checksum { get; }
    public string Version => _definitions.Version;

    /// <summary>Whoever runs the game may have pages about it.</summary>
    public IEnumerable<EndpointData> Pages =>
        _definitions
            .Get<GameSettingsDefinition>()
            .Where(static s => s is { Module: GameSettingsDefinitionConstants.Page, Value.Length: > 0 })
            .Select(static s => new EndpointData(s.Name, s.Value));
    public DateTime Now => _clock.GetUtcNow().UtcDateTime;

    /// <summary>What has happened to the saved games and nobody has read yet.</summary>
    public BackendFailure? Trouble => _store.Trouble;

    /// <summary>
    /// Only exceptions that BackendFailure recognises for this folder are translated; the filter
    /// lets all others pass unchanged.
    /// </summary>
    private static Store OpenStore(string folder, TimeProvider clock)
    {
        try
        {
            string path = Directory.CreateDirectory(folder).FullName;
            CloseToOthers(path);
            return new Store(path, clock);
        }
        catch (Exception e) when (BackendFailure.Of(e, folder) is { } failure)
        {
            throw failure;
        }
    }

    /// <summary>By the number of a device, which stands in there, anybody could log in as its player.</summary>
    private static void CloseToOthers(string folder)
    {
        const UnixFileMode Owner = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        // A folder with mode 755 is set to 700; one that is already 700 is left alone. Windows has
        // no such modes, and asking for them there would throw.
        if (OperatingSystem.IsWindows() || File.GetUnixFileMode(folder) == Owner)
            return;
        try
        {
            File.SetUnixFileMode(folder, Owner);
        }
        catch (UnauthorizedAccessException e)
        {
            // A folder whose mode may not be changed gives only a warning, and the backend starts
            // all the same.
            Log.Warning($"Others can look into {folder}: {e.Message}", nameof(Backend));
        }
    }

    public bool IsCopyDue => _store.IsCopyDue;

    public void Copy() => _store.Copy();

    /// <summary>What has been paid is never older than the copy for long.</summary>
    public PaymentsServerResponse Pay(string player, PaymentMessage message)
    {
        // Stands outside the transaction, so the copy is hurried even if answering the payment
        // throws.
        _store.HurryCopy();
        return Do(player, () => Payments.Answer(player, message));
    }

    public LoginResponseData Login(LoginRequestData request, string device)
    {
        BackendFailure? trouble = null;
        // The player is not known before the log-in is done, hence the empty name. Do then cannot
        // tell whose session to forget, and drops them all if anything but a refusal is thrown.
        var answer = Do("", () =>
        {
            var login = Accounts.Login(request, device, out trouble);
            _store.Trouble = trouble; // whoever logs in has read what was told before
            return login;
        });
        // Thrown only after Do has returned, so that the transaction is completed. Thrown inside,
        // it would undo the log-in and the tokens just given.
        if (trouble != null)
            throw trouble; // the next log-in finds everything in order
        return answer with { SupportUrl = Pages.FirstOrDefault(static p => p.Name == ThornEndpoints.SupportUrl)?.Url };
    }

    /// <summary>All or nothing reaches the store. After a failure the player's game is read from there again.</summary>
    public T Do<T>(string player, Func<T> work)
    {
        // The store undoes its own changes, but a session in memory may already hold what was
        // undone. It is therefore forgotten, and the exception goes on to the caller.
        try
        {
            return _store.InTransaction(work);
        }
        catch (Exception e)
        {
            // Without a player a refusal leaves the sessions as they are, since it is an answer
            // and not a breakdown.
            if (player.Length > 0)
                _sessions.Forget(player);
            else if (e is not Refusal)
                _sessions.Dispose(); // whoever it was about
            throw;
        }
    }

    public void StartGame(string player)
    {
        (_clock as SteadyClock)?.Believe(leaps: true);
        // Fetched only after the clock has been told to believe leaps, so the time that is read
        // next already follows that setting.
        var session = _sessions.Get(player);
        session.GoTo(_clock.GetUtcNow().UtcDateTime, _clock.GetUtcNow().UtcDateTime);
        MapRules.LeaveLostPlaces(session);
        SetBackClock.Settle(session);
        // Somebody last seen at 10:00 has come back at 14:01, but not at 14:00 exactly. A diary
        // without a last day belongs to a player who has not been here before and does not count.
        // An earlier true is kept until something else clears it.
        session.Diary.HasComeBack |= session.Diary.LastDay != default && session.Model.ServerTime - session.Diary.LastSeen > Absence;
        GivenDays.GoOn(session);
        GivenDays.Rest(session);
        // Leaps of the clock stay believed if the lunch goes on or the backend is shared;
        // otherwise they are believed only during this start.
        if (!GivenLunch.GoOn(session) && !_isShared)
            (_clock as SteadyClock)?.Believe(leaps: false);
        LaboratoryRules.UnlockSlots(session, _recipes, _draw);
        PetRules.Appear(session);
        OfferRules.LoadWagon(session);
        DayRules.EmptyOldPuzzles(session);
        // Comes after the steps above, so that the rules that look afterwards see the state those
        // steps have left.
        _rules.LookAfterwards(session);
        DayRules.ForgetOldPuzzles(session);
        session.TakePushes(); // the game has yet to ask for its records
        // Last, so that the changes of all steps are saved together; an exception before this line
        // leaves them unsaved.
        session.Save();
    }

    /// <param name="profile">the small records that say who the player is, or all others</param>
    public InitialDataEnvelope[] GetInitialData(string player, bool profile) =>
        [
            .. _sessions
                .Get(player)
                .Model.GetPlayerData()
                .Where(r => r.Key is "player" or "tutorial" == profile)
                .Select(r => new InitialDataEnvelope(r.Key, r.Value)),
        ];

    public LocationSessionData GetLocation(string player, string id) => _sessions.Get(player).Locations.Look(new(id));

    /// <summary>
    /// The session is saved only if applying the collection does not throw. Run it within Do, which
    /// undoes store changes and forgets the session after a failure.
    /// </summary>
    public CollectionAnswer Apply(string player, CommandCollection collection)
    {
        var session = _sessions.Get(player);
        var answer = _collections.Apply(session, collection);
        session.Save();
        return answer;
    }

    // ---- answers that have been given, for requests that come again

    public string? FindAnswer(string player, string request) =>
        _store.Text("SELECT json FROM answer WHERE player = $0 AND request = $1", player, request);

    /// <summary>
    /// Kept under player and request together, so equal request names of two players do not meet.
    /// </summary>
    public void KeepAnswer(string player, string request, string json) =>
        _store.Run("INSERT INTO answer VALUES ($0, $1, $2)", player, request, json);

    public void ForgetAnswer(string player, string request) =>
        _store.Run("DELETE FROM answer WHERE player = $0 AND request = $1", player, request);

    /// <summary>
    /// The store goes last, because the sessions were built on it and on the definitions.
    /// </summary>
    public void Dispose()
    {
        _sessions.Dispose();
        _definitions.Dispose();
        _store.Dispose();
    }
}
