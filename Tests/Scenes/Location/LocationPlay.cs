/*
 * Sets up one location with the game's rules and interface under a given root object, without a
 * backend. The constructor loads the definitions and the player, creates or restores the state of
 * the location, applies the caller's changes and then adds the interface and the view; the caller
 * steps the host until the view has finished. The object is also the model's network processor, so
 * commands end as names in Sent. OnScreen and Tile lead from ids and ground points to what a test
 * can tap or inspect.
 */
using Quarrymoor.Client;
using Quarrymoor.Client.Framework;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Ui.Screens;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World;
using Quarrymoor.World.Location;

namespace Quarrymoor.Scenes.Location;

/// <summary>A location of the tests or of the game on the screen, with the rules of the game behind it and no backend.</summary>
internal sealed class LocationPlay : INetworkCommandProcessor
{
    /// <summary>
    /// Brings up just the three contexts that a location needs. Restart does nothing, so a request
    /// for it leaves the scene standing.
    /// </summary>
    public sealed class Game : CommonApplication
    {
        public override void AddContexts()
        {
            AddContext<GameModelContext>();
            AddContext<MainContext>();
            AddContext<PresentationContext>();
        }

        public override void Restart() { }
    }

    private sealed class Holder : ApplicationComponent<Game>;

    /// <summary>
    /// One temporary folder serves all instances in the process. It is created on first use and
    /// deleted when the process exits.
    /// </summary>
    private static readonly Lazy<DataFolder> Folder = new(() =>
    {
        string path = Directory.CreateTempSubdirectory("quarrymoor-place-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(path, recursive: true);
        return new(path);
    });
    private readonly LocationId _id;

    /// <param name="change">what has happened there before, as commands</param>
    /// <param name="saved">the state of an earlier visit</param>
    public LocationPlay(
        SceneObject root,
        string location,
        Action<IReadOnlyLocationModel>? change = null,
        string? entrance = null,
        bool hasDefinitions = true,
        string materials = """{"MaterialDefinitionId":3,"Amount":60}""",
        string? saved = null
    )
    {
        // A location that has no database among the test content is taken from the built game. The
        // general data comes from the same folder, so that both belong together.
        string content = File.Exists(Path.Combine(TestContent.Folder, $"location-{location}.sqlite"))
            ? TestContent.Folder
            : ContentSources.Built;
        _id = new(location);
        root.Host.Get<Application>().DataFolder = Folder.Value;
        // Must come before Context is read, because this component brings up the application that
        // holds the contexts.
        root.Add<Holder>();
        Context = ThornEngineBehavior<PresentationContext>.Context;
        Model.LoadDefinitionDatabase("1", Path.Combine(content, "data.sqlite"));
        // The entrance is added to the player's text only when given: "gate" appends the property
        // EntranceId with that value. The materials go inside the brackets of an array, so several
        // objects can be passed with commas between them.
        Model.LoadPlayerData(
            new()
            {
                ["player"] = Json.Read<PlayerSessionData>(
                    $$"""{"PlayerId":"osk","Level":1,"LastVisitedLocationDefinitionId":"{{location}}"{{(entrance == null ? "" : $",\"EntranceId\":\"{entrance}\"")}}}"""
                )!,
                ["material"] = Json.Read<MaterialsSessionData>($$"""{"Materials":[{{materials}}]}""")!,
                ["energy_bar"] = Json.Read<EnergyBarSessionData>("""{"Capacity":60}""")!,
            }
        );
        var definitions = new LocationDefinitionsSQLite(
            new Model.Definitions.SQLiteDataService(Path.Combine(content, $"location-{location}.sqlite"))
        );
        definitions.InitAll();
        // A saved state takes precedence over a fresh one, and the entrance then no longer shapes
        // the state of the location, only the player data above.
        Model.LocationsModelReadOnly.AddLocationModel(
            _id,
            saved != null
                ? Json.Read<LocationSessionData>(saved)!
                : LocationFirstState.Create(definitions, entrance == null ? null : new(entrance)),
            forceOverwrite: true
        );
        var model = (LocationModel)Location;
        // Kept as a function because it runs either right here or later, when the view asks for
        // the definitions a second time.
        void Write()
        {
            model.SetupDefinitions(definitions, createIndexationStructures: true);
            model.InitModel();
        }
        if (hasDefinitions)
            Write();
        Context.MainContext.ThornBackend.Dispose(); // there is nobody to send to
        Model.InjectNetworkProcessor(this);
        // With hasDefinitions false this runs on a model that has no definitions yet, so such a
        // change must not rely on them.
        change?.Invoke(Location);
        UIScene.Build(root.Add("Interface"));
        View = root.Add("Location")
            .Add<LocationInitializerManagerBehaviour>(v =>
                v.LoadDefinitions = _ =>
                {
                    // The first call returns a failed task, while the second and later ones write
                    // the definitions and succeed.
                    if (++Downloads < 2)
                        return Task.FromException(new IOException("The line is dead."));
                    Write();
                    return Task.CompletedTask;
                }
            );
        // Runs after the interface and the view are added, so that preloaders in either of them
        // are found.
        foreach (var preloader in root.AllBelow<LevelPreloaderBehaviour>())
            preloader.Enabled = false; // there is nobody to fetch from
    }

    /// <summary>Plays on until whoever greets a new player has said their piece.</summary>
    public void HearOut(HeadlessHost run)
    {
        // The speech must appear first, since closing it too early would leave it to come up
        // later. The second wait lasts until no popup at all is visible.
        run.RunUntil(Context.PopupManager.IsVisible<SpeechPopupBehaviour>);
        Context.PopupManager.Close<SpeechPopupBehaviour>();
        run.RunUntil(() => !Context.PopupManager.IsAnyVisibleInstance());
    }

    public PresentationContext Context { get; }
    public GameModelContext Model => Context.GameModelContext;
    public LocationInitializerManagerBehaviour View { get; }
    public IReadOnlyLocationModel Location => Model.GetLocation(_id)!;

    /// <summary>
    /// An id without session data fails here with a null reference instead of returning null.
    /// </summary>
    public ILocationTileBase Tile(string id) => Location.GetTileSessionData(new(id))!.ReferenceToTile!;

    /// <summary>How often the definitions were asked for; the first time they don't come.</summary>
    public int Downloads { get; private set; }

    /// <summary>The commands that a backend would have heard of.</summary>
    public List<string> Sent { get; } = [];

    /// <summary>
    /// Only the name is noted; the input is not sent anywhere and the output is left as it is.
    /// </summary>
    void INetworkCommandProcessor.Process(ICommandInputData input, ICommandOutputData output, CommandAttribute attribute) =>
        Sent.Add(attribute.CommandName!);

    /// <summary>Where a point of the ground is seen.</summary>
    public System.Numerics.Vector2 OnScreen(float x, float z, float height = 0) =>
        View.Camera.ToScreen(new(x, height, z)) is var p ? new(p.X, p.Y) : default;

    /// <summary>
    /// The pattern with var matches whatever it is given, so it merely names the position within
    /// the expression and the default is not reached. The given height counts from the tile's own
    /// height.
    /// </summary>
    public System.Numerics.Vector2 OnScreen(string tile, float height = 0) =>
        Location.GetPositionWorld(new(tile)) is var at ? OnScreen(at.X, at.Z, at.Y + height) : default;

    public ILocationActorObject Player => Location.LocationPresentationModel.GetPlayerActor()!;
}
