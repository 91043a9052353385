using Quarrymoor.Content.Builder;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Rules.Location;

/// <summary>A new player on the real moor: the built content, a backend that takes notes, and hands that walk, dig and open.</summary>
internal sealed class Moor : CommonApplication, INetworkCommandProcessor
{
    private static readonly Lazy<string> Content = new(Build);

    public Moor(string playerId = "osk")
    {
        AddContexts();
        Model = GetContext<GameModelContext>();
        Model.LoadDefinitionDatabase("1", Path.Combine(Content.Value, "data.sqlite"));
        Model.LoadPlayerData(new()
        {
            ["player"] = new PlayerSessionData { PlayerId = playerId, Level = 1 },
            ["material"] = Json.Read<Model.Materials.MaterialsSessionData>("""{"Materials":[{"MaterialDefinitionId":3,"Amount":60}]}""")!,
        });
        Model.InjectNetworkProcessor(this);
    }

    public GameModelContext Model { get; }
    public IReadOnlyLocationModel Location { get; private set; } = null!;
    /// <summary>Command, colon, what was sent with it.</summary>
    public List<string> Sent { get; } = [];
    public ActorId Player { get; } = new("player");

    public static LocationDefinitionsSQLite Definitions(string location)
    {
        var definitions = new LocationDefinitionsSQLite(new SQLiteDataService(Path.Combine(Content.Value, $"location-{location}.sqlite")));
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
    void INetworkCommandProcessor.Process(ICommandInputData input, ICommandOutputData output, CommandAttribute attribute) => Sent.Add($"{attribute.CommandName}: {System.Text.Json.JsonSerializer.Serialize(input, input.GetType(), Json.Options)}");

    private static string Build()
    {
        string folder = Directory.CreateTempSubdirectory("moor-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
        var findings = new Findings();
        TableBuilder.Build(ContentSources.Tables(), ContentSources.Addresses(findings), Path.Combine(folder, "data.sqlite"), findings, ContentSources.Locations());
        return findings.HasErrors ? throw new InvalidDataException(string.Join('\n', findings.All)) : folder;
    }
}
