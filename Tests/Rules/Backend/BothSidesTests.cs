/*
 * Plays a random but repeatable session through the real action queues, without a screen, and
 * compares the client's view of the location with the backend's after each round of twelve taps.
 * Arrive binds _location to the place the player is in and walks them through its door, Tap queues
 * a walk and perhaps one deed, and Run lets time pass on the stage so that the queues get
 * anywhere. The test creates the client and the stage and then calls Arrive, and the helpers rely
 * on all three. When the player has changed place, Arrive must run again before the next tap,
 * because _location still means the old one.
 */
using System.Text.Json.Nodes;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Xunit;
using InteractionAtTheEnd = Quarrymoor.Model.Actions.ActorActionMove.InteractionAtTheEnd;

namespace Quarrymoor.Rules.Backend;

/// <summary>Somebody taps wherever they like, in and out of two locations; whatever the game's actions and scripts make of it, the backend must end with the same.</summary>
public sealed class BothSidesTests : IAsyncLifetime
{
    /// <summary>
    /// A sixteenth is exact in binary, so counting down in Run gathers no rounding error: .5
    /// seconds are 8 updates and 30 seconds are 480.
    /// </summary>
    private const float Frame = 1 / 16f;

    private readonly TestBackend _backend = new();
    /// <summary>
    /// Places entered and taps made, in order; printed when the sides disagree, so that the way
    /// there can be followed.
    /// </summary>
    private readonly List<string> _story = [];
    private TestClient _client = null!;
    private NullStage _stage = null!;
    private IReadOnlyLocationModel _location = null!;

    public async ValueTask InitializeAsync() => await _backend.Start();

    public async ValueTask DisposeAsync()
    {
        // The client goes first, while the backend it talks to is still there.
        _client.Dispose();
        await _backend.DisposeAsync();
    }

    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void WhateverIsTappedBothSidesAgree(int seed)
    {
        _client = new TestClient(_backend.Server.ApiUrl, "device").Play();
        _client.Run(new MapIslandUnlockInput(new(1)));
        _client.Run(new VisitLocationInput(new(TestContent.Yard)));
        _stage = new NullStage(_client.Model);
        Arrive();
        // Each choice below draws from this one generator, so one more or one fewer draw changes
        // everything that follows for a seed.
        var random = new Random(seed);
        for (int round = 0; round < 12; round++)
        {
            for (int i = 0; i < 12; i++)
            {
                // Of plain floor about one cell in ten stays in the choice, so that it does not
                // crowd out the things something can be done with. The draw is made for walkable
                // tiles alone, as the conditions before it settle the others.
                var things = _location.LocationDefinitions!.GetLocationTileDefinitions().FindAll(t => t.TileType is not TileTypeEnum.Blocker && (t.TileType != TileTypeEnum.Walkable || random.Next(10) == 0));
                var thing = things[random.Next(things.Count)];
                Tap(thing.PositionX, thing.PositionZ);
                // About one tap in four gets only half a second, so that the next one can come
                // while its walk or deed is still going on.
                Run(random.Next(4) == 0 ? .5f : 30);
                // A walk may have ended in a doorway; the player model then names another location
                // than the one held here.
                if (_client.Model.PlayerModelReadOnly.LastVisitedLocationDefinitionId != _location.LocationDefinitionId) Arrive();
            }
            // Whatever a short last tap has left unfinished gets its time before the states are
            // compared, and as that may lead through a door too, the check for a new place is
            // repeated.
            Run(30);
            if (_client.Model.PlayerModelReadOnly.LastVisitedLocationDefinitionId != _location.LocationDefinitionId) Arrive();
            _client.Settle();
            // Compared in order, so the same entries in another order fail as well; the two lists
            // in the message are then both empty, because Except looks only at what is missing.
            string[] ours = Plain(Json.Write(_location.SessionData)), theirs = Plain(_client.AskForLocation(_location.LocationDefinitionId.Id));
            Assert.True(ours.SequenceEqual(theirs), $"{string.Join(", ", _story)}\nhere: {string.Join("\n", ours.Except(theirs))}\nthere: {string.Join("\n", theirs.Except(ours))}");
        }
        // Equal states are not enough: the backend must not have turned down or failed at anything
        // on the way.
        Assert.DoesNotContain(_backend.Log.Lines, static l => l.Contains("refused") || l.Contains("failed"));
        Assert.DoesNotContain(_client.Notes.Lines, static l => !l.Contains("cannot do yet") && !l.Contains("multiple triggers") && !l.Contains("MaxCorrectionDelta"));
        // Taken before the second login, so that they show what the first client held by itself.
        var (held, records) = (Held(_client), _client.Records());
        using var again = new TestClient(_backend.Server.ApiUrl, "device").Play();
        Assert.Equal(held, Held(again));
        // The player and energy_bar records may differ after a new login. The material record is
        // left out here because Held has compared it already, without energy.
        foreach (var (name, json) in again.Records()) if (name is not ("player" or "material" or "energy_bar")) Assert.Equal((name, records[name]), (name, json));
    }

    private void Run(float seconds)
    {
        // Time passes in whole frames, and a remainder smaller than a frame still costs a full
        // one.
        for (; seconds > 0; seconds -= Frame) _stage.QueueManager.Update(Frame);
    }

    /// <summary>As the screen does it: through the door, and a few steps in.</summary>
    private void Arrive()
    {
        _location = _client.Arrive();
        _story.Add($"enter {_location.LocationDefinitionId.Id}");
        _stage.QueueManager.InitializeLocation(_location);
        // Without an entrance there is no door to come through, and the player stays where the
        // location has put them.
        if (_client.Model.PlayerModelReadOnly.EntranceId is { } entrance)
        {
            var (with, player) = (new ActionBase.Parameters(_stage, _location), _location.GetPlayerActorModelReadOnly()!);
            var body = _stage.QueueManager.GetActor(player);
            // The walk ends on the entrance's visit tile, while the body is first put on the
            // entrance itself.
            var visit = _location.GetPositionGrid(_location.LocationDefinitions!.GetLocationTileDefinition(entrance)!.VisitTileId!);
            // Forgotten before the body is moved; the first queued action then works the areas out
            // again from the new position.
            player.ResetTriggerAreas();
            body.GetLevelComponentMovable().SetPosition(_location.GetPositionWorld(entrance));
            var queue = _stage.QueueManager.PlayerActionQueue;
            queue.AddToActionQueue(new ActorActionUpdateTriggerAreas(with, player, body.GetLevelComponentMovable()));
            queue.AddToActionQueue(new LocationActionWaitPlayerCharacterAvailable(with));
            // Control is locked for this walk, unlike for one that is tapped, and the entrance's
            // own actions are queued behind it, so they start when the player is in.
            queue.AddToActionQueue(new ActorActionMove(with, player, body.GetLevelComponentActor(), body.GetLevelComponentMovable(), visit, InteractionAtTheEnd.No, wasExecutedFromAction: true, isLockControl: true));
            queue.AddToActionQueue(new LocationActionTriggerEntranceEnterActions(with, entrance));
            queue.Start();
        }
        // Raised with or without an entrance, and only after the location was initialized and the
        // walk begun, so that scripts waiting for a visit find both.
        _stage.QueueManager.TriggerGlobal(_location.LocationDefinitions, TriggerEventTypeEnum.LocationWasVisited);
        Run(30);
    }

    private void Tap(int x, int z)
    {
        var definitions = _location.LocationDefinitions!;
        var (with, player) = (new ActionBase.Parameters(_stage, _location), _location.GetPlayerActorModelReadOnly()!);
        var body = _stage.QueueManager.GetActor(player);
        var (hands, feet) = (body.GetLevelComponentActor(), body.GetLevelComponentMovable());
        // One cell can hold several tiles; each state is paired with its definition, since what
        // can be done depends on both.
        var things = _location.GetTileSessionDataOnGridPosition(x, z).ConvertAll(t => (State: t, Row: definitions.GetLocationTileDefinition(t.TileDefinitionId)!));
        if (things.Exists(static t => t.Row.TargetLocationId?.Id == "testcellar")) return;                  // which nobody has built yet
        ActionBase? work = null;
        foreach (var (state, row) in things)
        {
            var tile = _stage.QueueManager.GetTile(row.Id);
            // The first tile that offers something wins, and for later ones the switch is not even
            // evaluated. A chest or door that is open already, or a stone that is gone, offers
            // nothing, so tapping it is just a walk.
            work ??= row.TileType switch
            {
                TileTypeEnum.DestroyableTile when !state.IsDestroyed => new ActorActionDig(with, tile.GetLevelComponentDiggable(), hands, feet, isRemote: false),
                TileTypeEnum.Chest when !state.IsOpened => new ActorActionOpen(with, tile.GetLevelComponentOpenable(), hands, feet),
                TileTypeEnum.Sign => new ActorActionSignRead(with, tile.GetLevelComponentReadable(), hands),
                TileTypeEnum.Lever => new ActorActionInteract(with, tile.GetLevelComponentInteractable(), hands, feet),
                TileTypeEnum.Door when !state.IsOpened => new ActorActionInteract(with, tile.GetLevelComponentInteractable(), hands, feet),
                _ => null,
            };
        }
        // Somebody standing on the cell goes before any tile there; the player is left out, or
        // they would talk to themselves.
        if (_location.GetActorModelsOnGridPosition(x, z).Find(a => a != player) is { } partner) work = new ActorActionTalk(with, player, hands, _stage.QueueManager.GetActor(partner), partner, executedByPlayer: true, skipStartCommand: false);
        // The prefix ActorAction has 11 letters, so ActorActionDig is told as "Dig 5 1"; an action
        // class named otherwise would be cut wrongly here.
        _story.Add($"{(work == null ? "walk" : work.GetType().Name[11..])} {x} {z}");
        var queue = _stage.QueueManager.PlayerActionQueue;
        queue.ClearQueue(false);
        // The goal is the tapped cell even when a thing stands on it; the last step is then an
        // interaction instead of an arrival, and the deed itself is queued behind the walk.
        queue.AddToActionQueue(new ActorActionMove(with, player, hands, feet, new(x, _location.PathfindingModel.GetGridHeight(x, z), z), work == null ? InteractionAtTheEnd.No : InteractionAtTheEnd.Interact, wasExecutedFromAction: false, isLockControl: false));
        if (work != null) queue.AddToActionQueue(work);
        queue.Start();
    }

    /// <summary>All but energy, which grows with a clock that is not quite the same.</summary>
    private static string[] Held(TestClient client) => [.. JsonNode.Parse(client.Records()["material"])!["Materials"]!.AsArray().Select(static m => m!.ToJsonString()).Where(static m => !m.Contains($"\"MaterialDefinitionId\":{(int)MaterialIdEnum.ENERGY},"))];

    /// <summary>One text for each person and thing.</summary>
    private static string[] Plain(string state)
    {
        // People come first, then tiles, each as its own text, so that a failure names just the
        // ones that differ. Other parts of the state are not compared.
        var json = JsonNode.Parse(state)!;
        return [.. new[] { "Actors", "Tiles" }.SelectMany(k => json[k]!.AsArray()).Select(static n => n!.ToJsonString())];
    }
}
