using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model;

/// <summary>
/// Owns the game's data and the whole state of one player. It comes empty; the start brings the definitions, then the player's
/// records, and then the way to the backend. After that the state changes through commands only: run as Server they are also
/// sent, run as Client they stay here. The backend holds one of these for every player and runs the same commands once more.
/// </summary>
public sealed partial class GameModelContext : ModuleContext, IGameModelContext
{
    public enum CommandProcessorType
    {
        Server,
        Client,
    }

    /// <summary>All models are there.</summary>
    public readonly record struct OnInitialized : IEvent;

    private readonly Dictionary<Type, ModelBase> _models = [];
    private readonly Dictionary<Type, IReadOnlyModel> _readOnlyModels = [];
    private readonly CommandProcessor<GameModelContext> _serverCommandProcessor,
        _clientCommandProcessor;
    private INetworkCommandProcessor? _network;
    private CommandProcessorType? _forcedCommandProcessor;
    private bool _ownsDefinitions;
    private QuestsManager? _questsManager;

    /// <summary>One may run others.</summary>
    private int _commandsAtWork;

    public GameModelContext()
    {
        _serverCommandProcessor = new(this, sends: true);
        _clientCommandProcessor = new(this, sends: false);
    }

    public GameDefinitions Definitions { get; private set; } = null!;
    public RewardsHelper RewardsHelper { get; private set; } = null!;

    /// <summary>The backend's clock, or one that a test steps.</summary>
    public TimeProvider Clock { get; set; } = TimeProvider.System;
    public DateTime ServerTime => Clock.GetUtcNow().UtcDateTime;

    /// <summary>This is the backend's side of a game: it follows what the game reports.</summary>
    internal bool IsBackend { get; set; }

    public IAnalytics Analytics { get; set; } = new DummyAnalytics();

    /// <summary>Only the game has one: the store's end of a purchase is no concern of the backend.</summary>
    public Shop.IPurchaseKeeper? Purchases { get; set; }

    /// <summary>Shows what players do not see.</summary>
    public bool IsDeveloperMode { get; set; }

    public bool IsExecutedFromEditor => _forcedCommandProcessor == CommandProcessorType.Client;

    protected override void Init() { }

    public override void Dispose()
    {
        if (_ownsDefinitions)
            Definitions.Dispose();
        Get<Location.LocationsModel>()?.Dispose();
    }

    public void LoadDefinitionDatabase(string version, string databasePath)
    {
        var loaded = new GameDefinitions(version, databasePath);
        if (_ownsDefinitions)
            Definitions.Dispose();
        Definitions = loaded;
        _ownsDefinitions = true;
    }

    /// <summary>For many players in one process: whoever made the definitions also ends them.</summary>
    internal void ShareDefinitions(GameDefinitions definitions) => Definitions = definitions;

    /// <summary>Makes every model anew from the player's records; a missing record leaves its model as a new player has it.</summary>
    public bool LoadPlayerData(InitialData? data)
    {
        if (data == null)
        {
            Log.Error("Error constructing Model Managers: playerData is null");
            return false;
        }
        foreach (var declared in ModelCatalogue.All)
        {
            var model = declared.Create();
            _models[declared.Type] = model;
            foreach (var face in declared.ReadOnlyFaces)
                _readOnlyModels[face] = model;
            model.Init(this, data.GetValueOrDefault(declared.DataName));
        }
        foreach (var declared in ModelCatalogue.All)
            _models[declared.Type].PostInit();
        Log.Debug("Models have been constructed");
        RewardsHelper = new RewardsHelper(this);
        _questsManager?.Dispose();
        _questsManager = new QuestsManager();
        _questsManager.Init(this, completesSteps: !IsBackend);
        EventAggregator.Trigger(new OnInitialized());
        return true;
    }

    /// <summary>The other direction: all records as the player's next start wants them.</summary>
    internal InitialData GetPlayerData()
    {
        var data = new InitialData();
        foreach (var declared in ModelCatalogue.All)
            if (_models[declared.Type].Record is { } record)
                data[declared.DataName] = record;
        return data;
    }

    public TModel? Get<TModel>()
        where TModel : ModelBase => (TModel?)_models.GetValueOrDefault(typeof(TModel));

    public TReadOnlyModel? GetReadOnly<TReadOnlyModel>()
        where TReadOnlyModel : class, IReadOnlyModel => (TReadOnlyModel?)_readOnlyModels.GetValueOrDefault(typeof(TReadOnlyModel));

    // ---- commands

    public void InjectNetworkProcessor(INetworkCommandProcessor commandsProcessor) =>
        _serverCommandProcessor.InjectNetworkProcessor(_network = commandsProcessor);

    public void Note(IEventLog happened) => _network?.Note(happened);

    public void ResetForcedCommandProcessorType() => _forcedCommandProcessor = null;

    public void SetForcedCommandProcessorType(CommandProcessorType commandProcessorType) => _forcedCommandProcessor = commandProcessorType;

    public bool Process(ICommandInputData inputData, CommandProcessorType commandProcessorType)
    {
        var type = IsBackend ? CommandProcessorType.Client : _forcedCommandProcessor ?? commandProcessorType;
        _commandsAtWork++;
        try
        {
            bool isDone = type switch
            {
                CommandProcessorType.Client => _clientCommandProcessor.Process(inputData),
                CommandProcessorType.Server => _serverCommandProcessor.Process(inputData),
                _ => throw new ArgumentOutOfRangeException(nameof(commandProcessorType), type, "There is no such way to run a command."),
            };
            if (_commandsAtWork == 1)
                _questsManager?.Count();
            return isDone;
        }
        finally
        {
            _commandsAtWork--;
        }
    }

    // ---- locations

    public Location.IReadOnlyLocationModel? GetLocation(LocationId locationId) =>
        LocationsModelReadOnly.GetLocationModelReadOnly(locationId);

    public Location.IReadOnlyLocationModel? GetCurrentLocation() =>
        PlayerModelReadOnly.LastVisitedLocationDefinitionId is { } id ? GetLocation(id) : null;

    /// <summary>Plays a location that only exists here, for an editor or a test.</summary>
    public void SetEditorLocationInputDataAndMovePlayer(Location.LocationModelInputData inputData)
    {
        var id = new LocationId(inputData.Id);
        LocationsModel.RemoveLocation(id);
        var location = LocationsModel.AddLocation(id, inputData.LocationSessionData);
        location.CreateModel();
        location.SetupDefinitions(inputData.LocationDefinitionsList, createIndexationStructures: true);
        location.InitModel();
        PlayerModel.Data.LastVisitedLocationDefinitionId = id;
    }

    public LocationType GetLocationType(LocationId locationId) =>
        Definitions.GetDailyPuzzleChallengeLocationDefinitionByLocationId(locationId) == null
            ? LocationType.NORMAL
            : LocationType.DAILY_PUZZLE_CHALLENGE;

    public bool UseSegmentedPricesOrLoot(LocationId locationId, out QuestActId? questActId)
    {
        questActId =
            GetLocationType(locationId) == LocationType.DAILY_PUZZLE_CHALLENGE
                ? DailyPuzzleChallengesModelReadOnly.GetDailyPuzzleChallengeByLocationId(locationId)?.Act
                : GetQuestAct(locationId);
        return questActId != null;
    }

    private QuestActId? GetQuestAct(LocationId locationId) =>
        Definitions.GetQuestIdByLocationId(locationId) is { } questId && Definitions.GetQuestDefinition(questId) is { } quest
            ? Definitions.GetQuestLineDefinition(quest.QuestLineId)?.QuestActId
            : null;
}
