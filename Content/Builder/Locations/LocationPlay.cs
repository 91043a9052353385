/*
 * Checks a finished location by searching its states breadth first on a live game model. Check()
 * builds the play, and Run() loads the first state, digs what is in reach and then tries the
 * levers, going back to the saved state before each try. _game and _location are shared and Load()
 * overwrites them, so Reach(), Key() and Use() speak of the state loaded last, while _done gathers
 * over all states. When the search ends, Judge() turns unreached tiles and states without a way
 * out into findings.
 */
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>
/// Plays a location with the game's own rules, and a pocket full of lunch. Wherever the player can get, everything in reach is dug and
/// opened at once, since that never does harm; then every lever is tried from each of its sides. So all states are found, and from each
/// of them the way out must be reached; over all of them, every chest and every stone.
/// </summary>
internal sealed class LocationPlay : CommonApplication
{
    private const GameModelContext.CommandProcessorType Here = GameModelContext.CommandProcessorType.Client;
    /// <summary>
    /// Tested before a state is taken from the queue, so the levers of one state can still push the
    /// count past it.
    /// </summary>
    private const int MostStates = 5000;

    private readonly LocationPlan _plan;
    private readonly LocationRows _rows;
    private readonly Findings _findings;
    private readonly GameModelContext _game;
    private readonly HashSet<string> _done = [];
    private IReadOnlyLocationModel _location = null!;
    private NullStage _stage = null!;
    private ActorId _player = null!;

    private LocationPlay(LocationPlan plan, LocationRows rows, string gameDatabase, Findings findings)
    {
        (_plan, _rows, _findings) = (plan, rows, findings);
        AddContexts();
        _game = GetContext<GameModelContext>();
        _game.LoadDefinitionDatabase("check", gameDatabase);
    }

    public override void AddContexts() => AddContext<GameModelContext>();
    public override void Restart() { }

    public static void Check(LocationPlan plan, LocationRows rows, string gameDatabase, Findings findings)
    {
        using var play = new LocationPlay(plan, rows, gameDatabase, findings);
        play.Run();
    }

    private sealed record State(string Location, string Player)
    {
        public bool GetsOut;
        /// <summary>
        /// Holds the same objects as known in Run(), so when Judge() sets GetsOut on one, all
        /// states that lead there see it.
        /// </summary>
        public readonly List<State> Next = [];
    }

    private void Run()
    {
        if (_rows.Actors.Find(a => a.Type == ActorTypeEnum.Player) is not { } player) { Error("Nobody here is the player."); return; }
        _player = player.Id;
        using var definitions = new LocationDefinitionsList(_rows);
        Load(Json.Write(LocationFirstState.Create(definitions)), """{"Materials":[{"MaterialDefinitionId":3,"Amount":100000}]}""");
        var known = new Dictionary<string, State>();
        var waiting = new Queue<State>();
        // Digs first, so that two states are compared only after everything that needs no lever is
        // done. A known key gives back the state kept earlier, and only a new one is queued: a
        // lever that goes on and off again makes two states and no endless row.
        State Meet()
        {
            DigEverything();
            var (key, state) = (Key(), Save());
            if (known.TryGetValue(key, out var there)) return there;
            known[key] = state;
            state.GetsOut = IsOut();
            waiting.Enqueue(state);
            return state;
        }
        Meet();
        while (waiting.TryDequeue(out var state) && known.Count <= MostStates)
        {
            // Levers() reads the loaded location, so the state must be loaded before; its list is
            // complete before the first lever moves.
            Load(state.Location, state.Player);
            foreach (var (lever, from) in Levers())
            {
                // The try before has changed the model, so each lever starts again from the saved
                // state.
                Load(state.Location, state.Player);
                Use(lever, from);
                state.Next.Add(Meet());
            }
        }
        Judge([.. known.Values]);
    }

    private void Judge(List<State> states)
    {
        foreach (string left in _rows.Tiles.Where(t => t.IsIncludedInProgress && !_done.Contains(t.IdRaw)).Select(t => $"{t.IdRaw} at {t.PositionX}, {t.PositionZ}")) Error($"Nobody ever gets to {left}.");
        // Carries the way out backwards until a round changes nothing. If A leads to B and B to C,
        // and only C gets out, the first round marks B, the second A, and the third ends the loop.
        for (bool more = true; more;)
        {
            more = false;
            foreach (var state in states.Where(s => !s.GetsOut && s.Next.Exists(n => n.GetsOut))) state.GetsOut = more = true;
        }
        int stuck = states.Count(s => !s.GetsOut);
        if (stuck > 0) Error($"The player can lose the way out: {stuck} of {states.Count} states have none.");
    }

    private void Error(string text) => _findings.Error(_plan.File, _plan.Node("map")!.Line(), text);

    // ---- states

    private void Load(string location, string player)
    {
        _game.LoadPlayerData(new() { ["material"] = Json.Read<Model.Materials.MaterialsSessionData>(player)! });
        var id = _rows.Location.Id;
        _game.LocationsModelReadOnly.CreateLocationModel(id, Json.Read<LocationSessionData>(location)!, forceOverwrite: true);
        _location = _game.GetLocation(id)!;
        var model = (LocationModel)_location;
        model.SetupDefinitions(new LocationDefinitionsList(_rows), createIndexationStructures: true);
        model.InitModel();
        _stage = new(_game);
        _stage.QueueManager.InitializeLocation(_location);
    }

    private State Save() => new(Json.Write(_location.SessionData), Json.Write(new { Materials = _game.MaterialsModelReadOnly.GetAllMaterials().Select(m => new { MaterialDefinitionId = m.Id, m.Amount }) }));

    /// <summary>Two states are the same when everything stands alike and the player is on the same side of it.</summary>
    private string Key() => string.Concat(_location.SessionData.Tiles!.Select(t => $"{(t.IsDestroyed ? 1 : 0)}{(t.IsOpened ? 1 : 0)}{(t.IsEnabled ? 1 : 0)}{(t.IsLocked ? 1 : 0)}")) + Reach().Min(c => c.Z * 1000 + c.X);

    // ---- moves

    private GridPosition Standing => _location.GetPositionGrid(_location.SessionData.GetActor(_player)!.CurrentActiveTileDefinitionId);

    /// <summary>
    /// Floods outwards from the player's cell, which counts as reached without a test. A cell is
    /// added only when the step onto it is allowed, so one that is refused from one side can still
    /// be entered from another.
    /// </summary>
    private HashSet<GridPosition> Reach()
    {
        var reach = new HashSet<GridPosition> { Standing };
        var edge = new Queue<GridPosition>(reach);
        while (edge.TryDequeue(out var at))
            foreach (var step in Steps)
            {
                var next = at + step;
                if (!_location.PathfindingModel.IsPositionInsideBoundaries(next)) continue;
                // The sum carries the height of the cell before; the ground's own height must
                // replace it before the cell is tested and kept.
                next = next with { Y = _location.PathfindingModel.GetGridHeight(next) };
                if (_location.PathfindingModel.IsPositionWalkable(next, ActorTypeEnum.Player) && _location.Pathfinder.IsEdgeWalkableFromPositionForActor(at, step, PathfindingTile.ActorTypeFlag.Player) && reach.Add(next)) edge.Enqueue(next);
            }
        return reach;
    }

    private static readonly GridPosition[] Steps = [new(1, 0, 0), new(-1, 0, 0), new(0, 0, 1), new(0, 0, -1)];

    /// <summary>The cells from which a hand gets to a tile.</summary>
    private IEnumerable<GridPosition> SidesOf(LocationTileDefinition tile, HashSet<GridPosition> reach)
    {
        // A side that is not in reach becomes the cell -1, 0, -1, which the test for X drops
        // again. Those left must also lie close enough in height for a hand.
        var at = _location.GetPositionGrid(tile.Id);
        return Steps.Select(s => reach.FirstOrDefault(c => c.X == at.X + s.X && c.Z == at.Z + s.Z, new(-1, 0, -1))).Where(c => c.X >= 0 && Math.Abs(c.Y - at.Y) <= _location.Pathfinder.MaxInteractableDeltaHeight);
    }

    /// <summary>
    /// Uses one tile per round and then starts over, since each use can open new ground and makes
    /// the old reach stale. It ends when no tile in reach can be used, so a used tile must count as
    /// done afterwards. Switches are left to Run().
    /// </summary>
    private void DigEverything()
    {
        for (bool more = true; more;)
        {
            more = false;
            var reach = Reach();
            foreach (var tile in _rows.Tiles)
                if (!tile.Kind.IsSwitch && _location.GetTileSessionData(tile.Id) is { } state && !tile.Kind.IsDone(state) && SidesOf(tile, reach).FirstOrDefault(new GridPosition(-1, 0, -1)) is { X: >= 0 } from && Use(tile, from))
                {
                    _done.Add(tile.IdRaw);
                    more = true;
                    break;
                }
        }
    }

    private bool Use(LocationTileDefinition tile, GridPosition from)
    {
        // A tile that refuses changes nothing here. After a success the scripts are told and the
        // queue is finished, so that the caller looks at the outcome and not at something half
        // done.
        if (!tile.Kind.Use(new(_location, tile, from, _player, Here))) return false;
        _stage.QueueManager.TellScripts();
        _stage.QueueManager.Finish();
        return true;
    }

    private List<(LocationTileDefinition Lever, GridPosition From)> Levers()
    {
        var reach = Reach();
        return [.. _rows.Tiles.Where(t => t.Kind.IsSwitch).SelectMany(t => SidesOf(t, reach).Select(c => (t, c)))];
    }

    private bool IsOut()
    {
        // The player must get onto the entrance itself, not only beside it; its height is not
        // compared.
        var reach = Reach();
        return _rows.Tiles.Exists(t => t.TileType == TileTypeEnum.Entrance && t.TargetLocationIdRaw != null && t.IdRaw == "out" && reach.Any(c => c.X == t.PositionX && c.Z == t.PositionZ));
    }
}
