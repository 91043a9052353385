using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>
/// Looks for a way to get stuck. Wherever the player can get, everything in reach is dug and opened at once, since that never does harm;
/// then every lever and button is tried from each of its sides. So all states are found, and from each of them a way out must be reached;
/// over all of them, every chest and every stone. What only the solution does, such as waiting on a plate, is taken from there. Where
/// stones move or mirrors turn there are too many states: the check says so, and whoever draws such a plan proves it on paper.
/// </summary>
internal sealed class StateSearch(
    LocationPlan plan,
    LocationRows rows,
    PlayedLocation play,
    IReadOnlyList<PlayedState> solution,
    Findings findings
)
{
    private const int MostStates = 2000;

    private readonly HashSet<string> _done = [];

    private sealed record State(PlayedState Saved)
    {
        public bool GetsOut;
        public readonly List<State> Next = [];
    }

    public void Run()
    {
        if (rows.Tiles.Exists(t => t.Kind is MovableKind && (t.Draggable || t.Rotatable)))
        {
            findings.Note($"{plan.Id}: things move here, so only the solution was played.");
            return;
        }
        var known = new Dictionary<string, State>();
        var waiting = new Queue<State>();
        State Meet()
        {
            DigEverything();
            string key = Key();
            if (known.TryGetValue(key, out var there))
                return there;
            var state = known[key] = new State(play.Save()) { GetsOut = IsOut() };
            waiting.Enqueue(state);
            return state;
        }
        var last = Meet();
        foreach (var passed in solution)
        {
            play.Load(passed);
            var next = Meet();
            last.Next.Add(next);
            last = next;
        }
        while (waiting.TryDequeue(out var state) && known.Count <= MostStates)
        {
            play.Load(state.Saved);
            foreach (var move in Moves().ToList())
            {
                play.Load(state.Saved);
                move();
                state.Next.Add(Meet());
            }
        }
        if (known.Count > MostStates)
            findings.Note($"{plan.Id}: more than {MostStates} states, so only the solution was played.");
        else
            Judge([.. known.Values]);
    }

    /// <summary>
    /// What can be done again and again, from each side of it: people may answer each talk, and a lock takes each of its numbers.
    /// </summary>
    private IEnumerable<Action> Moves()
    {
        var reach = play.Reach();
        foreach (var tile in rows.Tiles)
        foreach (var from in play.SidesOf(tile.Id, reach))
            if (tile.Kind.IsSwitch && tile.TileType != TileTypeEnum.Sign)
                yield return () => play.Use(tile, from);
            else
                foreach (string number in tile.ValidCombinations ?? [])
                    yield return () => play.Dial(tile, from, number);
        foreach (var actor in rows.Actors.Where(static a => a.Type != ActorTypeEnum.Player))
            if (
                PlayedLocation.SidesOf(play.PositionOf(actor.Id), reach).Select(static c => (GridPosition?)c).FirstOrDefault() is { } beside
            )
                yield return () =>
                {
                    play.Walk(beside);
                    play.Talk(actor.Id);
                };
    }

    private void Judge(List<State> states)
    {
        foreach (var left in rows.Tiles.Where(t => t.IsIncludedInProgress && !_done.Contains(t.IdRaw)))
            Error($"Nobody ever gets to {left.IdRaw}.");
        for (bool more = true; more; )
        {
            more = false;
            foreach (var state in states.Where(s => !s.GetsOut && s.Next.Exists(n => n.GetsOut)))
                state.GetsOut = more = true;
        }
        int stuck = states.Count(s => !s.GetsOut);
        if (stuck > 0)
            Error($"The player can lose the way out: {stuck} of {states.Count} states have none.");
    }

    private void Error(string text) => findings.Error(plan.File, plan.Node("map")!.Line(), text);

    /// <summary>Two states are the same when everything stands alike and the player is on the same side of it.</summary>
    private string Key()
    {
        static char Bit(bool yes) => yes ? '1' : '0';
        var tiles = play.Model.SessionData.Tiles!.Select(t =>
            $"{Bit(t.IsDestroyed)}{Bit(t.IsOpened)}{Bit(t.IsEnabled)}{Bit(t.IsLocked)}{Bit(t.IsActivated)}"
            + $"{t.WaterValvePosition}{t.Height}{Math.Min(t.Value, Asked(t.TileDefinitionId))}"
        );
        return $"{string.Join(' ', tiles)} {play.Reach().Min(c => c.Z * 1000 + c.X)}";
    }

    /// <summary>A counter that has gone past everything that scripts ask for may go on for ever: nothing changes any more.</summary>
    private int Asked(TileId counter) =>
        rows.Conditions.Where(c => c.TileId == counter).Select(static c => c.Counter).DefaultIfEmpty().Max() + 1;

    private void DigEverything()
    {
        for (bool more = true; more; )
        {
            var reach = play.Reach();
            more = rows.Tiles.Exists(tile =>
                !tile.Kind.IsSwitch
                && play.Model.GetTileSessionData(tile.Id) is { } state
                && !tile.Kind.IsDone(state)
                && play.SidesOf(tile.Id, reach).FirstOrDefault(new GridPosition(-1, 0, -1)) is { X: >= 0 } from
                && play.Use(tile, from)
                && (_done.Add(tile.IdRaw) || true)
            );
        }
    }

    /// <summary>Any entrance that leads elsewhere, but not the one called "in". A room without any ends with its last chest.</summary>
    private bool IsOut()
    {
        var ways = rows.Tiles.FindAll(static t =>
            t is { TileType: TileTypeEnum.Entrance, TargetLocationIdRaw: not null } && t.IdRaw != "in"
        );
        if (ways.Count == 0)
            return rows.Tiles.TrueForAll(t =>
                t.Kind.Progress != Progress.PremiumChest || t.Kind.IsDone(play.Model.GetTileSessionData(t.Id)!)
            );
        var reach = play.Reach();
        return ways.Exists(t => reach.Any(c => c.X == t.PositionX && c.Z == t.PositionZ));
    }
}
