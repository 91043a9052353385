/*
 * Finds the handler for each request and tells the game which addresses there are. Find looks
 * first in the fixed table that the constructor builds, then tries the addresses of locations and
 * events, which carry a name; TryServeFile answers for the databases separately. Handlers that act
 * for a player let Player check the caller, and Apply does its work inside Backend.Do. The same
 * table feeds Endpoints, so a route added to it may be announced to the game as well.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;

namespace Quarrymoor.Server;

/// <summary>The addresses of the backend, and what each answers. The game learns them from the first.</summary>
internal sealed class Routes
{
    /// <summary>
    /// Files goes into the addresses of the definitions answer and is what TryServeFile looks for.
    /// EventName and LocationName are announced as they stand; Find takes whatever comes in their
    /// place.
    /// </summary>
    private const string Files = "files",
        Profile = "player/profile",
        Progress = "player/progress",
        EventName = ":event_name:",
        LocationName = ":location_definition_id";

    /// <summary>Twice that, with what came before.</summary>
    private const long LargestNotes = 5 << 20;

    private readonly string _notes;
    private readonly Backend _backend;
    /// <summary>
    /// Called anew for each answer, so the address need not be known yet when the routes are built.
    /// </summary>
    private readonly Func<string> _address;
    private readonly BackendOptions _options;
    private BackendFailure? _trouble;
    private readonly Dictionary<string, (string Method, Func<Call, object?> Answer)> _routes;

    public Routes(Backend backend, Func<string> address, BackendOptions options)
    {
        _backend = backend;
        _address = address;
        _options = options;
        _trouble = options.IsShared ? null : backend.Trouble;
        _notes = Directory.CreateDirectory(Path.Combine(options.DataFolder, "notes")).FullName;
        _routes = new()
        {
            [""] = ("GET", _ => Endpoints()),
            [ThornEndpoints.Login] = ("POST", call => backend.Login(call.Read<LoginRequestData>(), call.Device)),
            [ThornEndpoints.UpdateDeviceId] = ("POST", call =>
            {
                backend.Do("", () =>
                {
                    backend.Accounts.UpdateDevice(call.Read<UpdateDeviceIdRequestData>());
                    return 0;
                });
                return null;
            }),
            [ThornEndpoints.RestoreUrl] = ("POST", call =>
                backend.Do("", () => backend.Restoring.Restore(call.Read<RestoreRequestData>()))
            ),
            [ThornEndpoints.RestoreActionUrl] = ("POST", call =>
                backend.Do("", () => backend.Restoring.Decide(call.Read<RestoreActionRequestData>()))
            ),
            [ThornEndpoints.CloudAuthToken] = ("GET", call =>
            {
                string player = Player(call);
                return new CloudAuthTokenResponseData(player, player);
            }),
            [ThornEndpoints.Definitions] = ("GET", _ => new DefinitionsResponseData(
                backend.Version,
                backend.Checksum,
                $"{address()}/{Files}/data.sqlite",
                $"{address()}/{Files}"
            )),
            [ThornEndpoints.StartGame] = ("POST", call =>
            {
                string player = Player(call);
                backend.Do(player, () =>
                {
                    backend.StartGame(player);
                    return 0;
                });
                return null;
            }),
            [Profile] = ("GET", call => backend.GetInitialData(Player(call), profile: true)),
            [Progress] = ("GET", call => backend.GetInitialData(Player(call), profile: false)),
            [ThornEndpoints.CommandProcessingCollection] = ("POST", call => Apply(call, call.Read<CommandCollection>())),
            [ThornEndpoints.Payment] = ("POST", call =>
            {
                string player = Player(call);
                return Json.Write(backend.Pay(player, call.Read<PaymentMessage>()));
            }),
            [ThornEndpoints.AppLogs] = ("POST", call => Note("logs", call.Text)),
            [ThornEndpoints.CommandProcessing] = ("POST", call =>
                Apply(call, new CommandCollection { Commands = [call.Read<CommandData>()] })
            ),
        };
    }

    public Func<Call, object?>? Find(string method, string path)
    {
        // A known path with the wrong method goes on to the patterns below, and gives null when
        // none of them fits.
        if (_routes.TryGetValue(path, out var route) && route.Method == method)
            return route.Answer;
        if (method == "GET" && path.StartsWith(ThornEndpoints.Location + "/", StringComparison.Ordinal))
            return call => _backend.GetLocation(Player(call), path[(ThornEndpoints.Location.Length + 1)..]);
        // Without a slash IndexOf gives -1 and the whole path is taken, which then fails the
        // comparison with the events address. The name goes into the JSON line unescaped, so it
        // must pass IsPlainName first.
        string note = path[(path.IndexOf('/') + 1)..];
        return method == "POST" && path == $"{ThornEndpoints.DwhEvents}/{note}" && FileUtils.IsPlainName(note)
            ? call => Note("events", $$"""{"Event":"{{note}}","Data":{{call.Text}}}""")
            : null;
    }

    /// <summary>All events go to one file and all log lines to another. When one is full the oldest go.</summary>
    private object? Note(string name, string text)
    {
        // The size is looked at before writing, so a file may pass the 5,242,880 bytes by one
        // text. Moving it overwrites the file from before, so at most two are left for each name.
        var file = new FileInfo(Path.Combine(_notes, name + ".jsonl"));
        void BeginAnew() => File.Move(file.FullName, Path.Combine(_notes, name + "-before.jsonl"), overwrite: true);
        if (file.Exists && file.Length >= LargestNotes)
            BeginAnew();
        try
        {
            File.AppendAllText(file.FullName, text + "\n");
        }
        catch (UnauthorizedAccessException) // another user has played here
        {
            // Moving a file aside can be allowed where writing to it is not; the append then
            // creates a new one. A second failure goes to the caller.
            BeginAnew();
            File.AppendAllText(file.FullName, text + "\n");
        }
        return null;
    }

    /// <summary>The databases of the game and its locations, by their plain names.</summary>
    public async Task<bool> TryServeFile(HttpContext http, string path)
    {
        // False leaves the request untouched; true means that it is answered, be it with a 404.
        if (!path.StartsWith(Files + "/", StringComparison.Ordinal) || !path.EndsWith(".sqlite", StringComparison.Ordinal))
            return false;
        // From files/data.sqlite this takes data. Server.Files is written out because Files alone
        // is the constant here.
        if (Server.Files.Database(_options.ContentFolder, path[(Files.Length + 1)..^".sqlite".Length]) is { } file)
        {
            http.Response.Headers[ThornEndpoints.ChecksumHeader] = FileUtils.SHA1Checksum(file);
            await http.Response.SendFileAsync(file);
        }
        else
            http.Response.StatusCode = StatusCodes.Status404NotFound;
        return true;
    }

    /// <summary>A game sends one collection at a time, so an older one can hardly come again.</summary>
    private const int AnswersKept = 20;

    private string Player(Call call) => _backend.Accounts.Check(call.PlayerId, call.Token);

    /// <summary>The first thing that the game asks. So here the player also hears, once, what has happened to the saved games.</summary>
    private EndpointsData Endpoints()
    {
        if (_trouble is { } trouble)
        {
            // Cleared before the throw, or every later request would fail in the same way.
            _trouble = null;
            throw trouble;
        }
        // Keys that are empty or have a slash are left out; player/profile and player/progress go
        // out as a pair in InitialDataUrls. Locations and events have no entry in the table, so
        // they are added by hand.
        return new()
        {
            Endpoints =
            [
                .. _routes.Keys.Where(k => k.Length > 0 && !k.Contains('/')).Select(k => new EndpointData(k, $"{_address()}/{k}")),
                .. _backend.Pages,
                new(ThornEndpoints.Location, $"{_address()}/{ThornEndpoints.Location}/{LocationName}"),
                new(ThornEndpoints.DwhEvents, $"{_address()}/{ThornEndpoints.DwhEvents}/{EventName}"),
            ],
            InitialDataUrls =
            [
                [$"{_address()}/{Profile}", $"{_address()}/{Progress}"],
            ],
        };
    }

    /// <summary>The answer is stored with what it changed: a collection that comes again, even to a new server, finds it there.</summary>
    private string Apply(Call call, CommandCollection collection)
    {
        // What the answer is kept under: "collection 25" for a collection with that Id, otherwise
        // the RequestId. If that is empty too, nothing is kept, and the commands are applied each
        // time they come.
        string player = Player(call),
            request = collection.Id > 0 ? $"collection {collection.Id}" : call.RequestId;
        return _backend.Do(player, () =>
        {
            // This has to come before Apply, or a collection sent again would be applied twice.
            // The known answer goes back word for word, with its old Time and RequestId.
            if (request.Length > 0 && _backend.FindAnswer(player, request) is { } known)
                return known;
            CollectionAnswer data = _backend.Apply(player, collection);
            string json = Json.Write(
                new
                {
                    Success = true,
                    Time = _backend.Now,
                    call.RequestId,
                    Data = data,
                }
            );
            if (request.Length > 0)
                _backend.KeepAnswer(player, request, json);
            // When collection 25 is done the answer to 5 goes, which leaves 6 to 25 if the Ids
            // rise by one. Answers kept under a RequestId are not touched here.
            _backend.ForgetAnswer(player, $"collection {collection.Id - AnswersKept}");
            return json;
        });
    }
}
