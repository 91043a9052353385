using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Lasers;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>A state of a location and of the player's bag, as it would be saved.</summary>
internal readonly record struct PlayedState(string Location, string Bag);

/// <summary>A location in which somebody plays by the game's own rules, without a screen, and with more lunch than anybody needs.</summary>
internal sealed class PlayedLocation : CommonApplication
{
    private const GameModelContext.CommandProcessorType Here = GameModelContext.CommandProcessorType.Client;
    private const int MostLamps = 20;
    private const string FullBag = """{"Materials":[{"MaterialDefinitionId":3,"Amount":100000}]}""";

    private readonly LocationRows _rows;
    private readonly GameModelContext _game;
    private readonly ActorId _player;
    private QueueManager _scripts = null!;

    public PlayedLocation(LocationRows rows, string gameDatabase)
    {
        _rows = rows;
        _player = rows.Actors.Find(a => a.Type == ActorTypeEnum.Player)?.Id ?? throw new FormatException("Nobody here is the player.");
        AddContexts();
        _game = GetContext<GameModelContext>();
        _game.LoadDefinitionDatabase("check", gameDatabase);
        using var definitions = new LocationDefinitionsList(rows);
        Load(new(Json.Write(LocationFirstState.Create(definitions)), FullBag));
        _scripts.Announce(new(TriggerEventTypeEnum.LocationWasVisited));
        Answer();
    }

    public override void AddContexts() => AddContext<GameModelContext>();

    public override void Restart() { }

    public IReadOnlyLocationModel Model { get; private set; } = null!;

    /// <summary>What has been spent so far, and the cells that have been walked.</summary>
    public int Lunch { get; private set; }
    public int Walked { get; private set; }

    public void Load(PlayedState state)
    {
        _game.LoadPlayerData(new() { ["material"] = Json.Read<MaterialsSessionData>(state.Bag)! });
        _game.LocationsModelReadOnly.CreateLocationModel(
            _rows.Location.Id,
            Json.Read<LocationSessionData>(state.Location)!,
            forceOverwrite: true
        );
        Model = _game.GetLocation(_rows.Location.Id)!;
        var model = (LocationModel)Model;
        model.SetupDefinitions(new LocationDefinitionsList(_rows), createIndexationStructures: true);
        model.InitModel();
        _scripts = new NullStage(_game).QueueManager;
        _scripts.InitializeLocation(Model);
    }

    /// <summary>
    /// Scripts do what they have to, at once. Then light runs anew, and a lamp may open the way to the next; lamps that put each other
    /// out never come to rest.
    /// </summary>
    private void Answer()
    {
        for (int round = 0; round < MostLamps; round++)
        {
            _scripts.TellScripts();
            _scripts.Finish();
            if (!LaserBeams.LightLamps(Model, LaserBeams.Trace(Model), Here))
                break;
        }
    }

    public PlayedState Save() =>
        new(
            Json.Write(Model.SessionData),
            Json.Write(
                new
                {
                    Materials = _game.MaterialsModelReadOnly.GetAllMaterials().Select(m => new { MaterialDefinitionId = m.Id, m.Amount }),
                }
            )
        );

    // ---- where one can go

    public GridPosition Standing => PositionOf(_player);

    public GridPosition PositionOf(ActorId actor) =>
        Model.GetPositionGrid(Model.SessionData.GetActor(actor)!.CurrentActiveTileDefinitionId);

    public HashSet<GridPosition> Reach() => Model.GetCellsInReach();

    private GridPosition PositionOf(TileId tile) => Model.GetPositionGrid(Model.GetTileSessionData(tile)?.Position ?? tile);

    /// <summary>The cells from which a hand gets to a tile, wherever it stands now.</summary>
    public IEnumerable<GridPosition> SidesOf(TileId tile, HashSet<GridPosition> reach) => Model.GetCellsBeside(tile, reach);

    public static IEnumerable<GridPosition> SidesOf(GridPosition at, HashSet<GridPosition> reach) =>
        reach.Where(c => Math.Abs(c.X - at.X) + Math.Abs(c.Z - at.Z) == 1);

    // ---- what one can do

    /// <summary>Cell by cell, since each may belong to an area.</summary>
    public void Walk(GridPosition to)
    {
        foreach (var cell in Model.GetPathTileDefinitionIds(_player, to, teleport: false))
        {
            Model.ProcessMoveToPositionCommand(Here, Model.GetPositionGrid(cell), _player, teleport: true);
            Answer();
            Walked++;
        }
    }

    public int WayTo(GridPosition to) => Model.GetPathTileDefinitionIds(_player, to, teleport: false).Count;

    /// <returns>whether anything came of it</returns>
    public bool Use(LocationTileDefinition tile, GridPosition from)
    {
        Walk(from);
        int before = InBox;
        if (!tile.Kind.Use(new(Model, tile, from, _player, Here)))
            return false;
        Lunch += Math.Max(0, before - InBox);
        Answer();
        return true;
    }

    /// <summary>Turns the wheels of a lock.</summary>
    public void Dial(LocationTileDefinition tile, GridPosition from, string number)
    {
        Walk(from);
        Model.ProcessCombinationLockCommand(Here, from, tile.Id, _player, number);
        Answer();
    }

    /// <summary>Takes hold of a thing where it can be pushed or pulled there, goes with it, and lets go.</summary>
    /// <param name="from">the side from which it is taken; null: the nearest that will do</param>
    public bool Move(LocationTileDefinition tile, GridPosition to, GridPosition? from)
    {
        var at = PositionOf(tile.Id);
        GridPosition step = new(Math.Sign(to.X - at.X), 0, Math.Sign(to.Z - at.Z));
        if (
            step.X * step.Z != 0
            || SidesOf(at, Reach()).Where(c => (from?.IsSameCell(c) ?? true) && CanMove(tile, at, c, to)).OrderBy(WayTo).ToList()
                is not [var side, ..]
        )
            return false;
        Walk(side);
        int before = InBox;
        Model.ProcessGrabDraggableCommand(Here, side, _player, tile.Id);
        for (var (actor, thing) = (side, at); !thing.IsSameCell(to); )
        {
            (actor, thing) = (OnGround(actor + step), OnGround(thing + step));
            Model.ProcessActionDragCommand(Here, tile.Id, 1);
            Model.ProcessDragTileCommand(Here, [actor], tile.Id, _player, [thing]);
            Answer();
            Walked++;
        }
        Model.ProcessReleaseDraggableCommand(Here, Standing, tile.Id, _player);
        Answer();
        Lunch += before - InBox;
        return true;
    }

    private bool CanMove(LocationTileDefinition tile, GridPosition at, GridPosition from, GridPosition to)
    {
        var reach = new DragReach(Model, tile, at, from);
        return reach.Push().Concat(reach.Pull()).Any(to.IsSameCell);
    }

    private GridPosition OnGround(GridPosition cell) => cell with { Y = Model.PathfindingModel.GetGridHeight(cell) };

    private int InBox => _game.MaterialsModelReadOnly.GetMaterialAmount((int)MaterialIdEnum.ENERGY);

    /// <summary>Hears somebody out.</summary>
    public void Talk(ActorId to)
    {
        Model.ProcessFinishTalkToActorCommand(Here, Standing, _player, to, pathToActor: false);
        Answer();
    }
}
