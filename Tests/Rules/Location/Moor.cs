using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;

namespace Quarrymoor.Rules.Location;

/// <summary>A new player on the moor, and a backend that takes notes.</summary>
internal sealed class Moor : CommonApplication, INetworkCommandProcessor
{
    private readonly string _content;

    /// <param name="content">the folder with the databases; null: the places of the tests</param>
    /// <param name="isBackend">the other side of a game</param>
    public Moor(string playerId = "osk", string? content = null, bool isBackend = false)
    {
        _content = content ?? TestContent.Folder;
        AddContexts();
        Model = GetContext<GameModelContext>();
        Model.IsBackend = isBackend;
        Model.LoadDefinitionDatabase("1", Path.Combine(_content, "data.sqlite"));
        Model.LoadPlayerData(
            new()
            {
                ["player"] = new PlayerSessionData { PlayerId = playerId, Level = 1 },
                ["material"] = Json.Read<Model.Materials.MaterialsSessionData>(
                    """{"Materials":[{"MaterialDefinitionId":3,"Amount":60}]}"""
                )!,
            }
        );
        Model.InjectNetworkProcessor(this);
    }

    public GameModelContext Model { get; }
    public IReadOnlyLocationModel Location { get; private set; } = null!;

    /// <summary>Command, colon, what was sent with it.</summary>
    public List<string> Sent { get; } = [];
    public ActorId Player { get; } = new("player");

    public LocationDefinitionsSQLite Definitions(string location)
    {
        var definitions = new LocationDefinitionsSQLite(new SQLiteDataService(Path.Combine(_content, $"location-{location}.sqlite")));
        definitions.InitAll();
        return definitions;
    }

    /// <summary>Enters a location for the first time, as the backend and the view do it together.</summary>
    public void Enter(string id, string? entrance = null)
    {
        var state = LocationFirstState.Create(Definitions(id), entrance == null ? null : new(entrance));
        Model.LocationsModelReadOnly.CreateLocationModel(new(id), state, forceOverwrite: true);
        Model.Process(new VisitLocationInput(new(id)), GameModelContext.CommandProcessorType.Server);
        var location = (LocationModel)Model.GetLocation(new(id))!;
        location.SetupDefinitions(Definitions(id), createIndexationStructures: true);
        location.InitModel();
        Location = location;
    }

    public int Amount(MaterialIdEnum material) => Model.MaterialsModelReadOnly.GetMaterialAmount(material);

    public GridPosition Ground(int x, int z) => new(x, Location.PathfindingModel.GetGridHeight(x, z), z);

    public override void AddContexts() => AddContext<GameModelContext>();

    public override void Restart() { }

    void INetworkCommandProcessor.Process(ICommandInputData input, ICommandOutputData output, CommandAttribute attribute) =>
        Sent.Add($"{attribute.CommandName}: {System.Text.Json.JsonSerializer.Serialize(input, input.GetType(), Json.Options)}");
}
