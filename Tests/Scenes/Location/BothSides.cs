/*
 * Drives a running game with random moves and checks that a location's state, as the game holds it
 * on leaving, equals what the backend delivers on the next visit. Work and Tap make the moves, and
 * Settle waits until nothing is on its way any more. ComeBack and Leave then write down the old
 * state, enter again through Arrive and give both texts to Compare. Every move goes into _story,
 * which Compare puts into its message. Leave may end the game and return another Playing, so
 * callers must go on with the one it returns.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Start;
using Quarrymoor.World.Location;
using Quarrymoor.World.Location.Input;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>
/// Somebody plays the real game while slow scripts run, reads or closes what opens, and is gone in the middle of it: to the camp, or
/// because the game ends or is killed. Whatever they come back to is what the game would have made of it.
/// </summary>
public abstract class BothSides
{
    /// <summary>A slow machine plays, which is soon done.</summary>
    private protected const double SlowFrame = 1 / 15.0;

    /// <summary>
    /// Moves and departures in the order they were made; without them a failed comparison would
    /// show only the differing entries and not how they came about.
    /// </summary>
    private protected readonly List<string> _story = [];

    /// <summary>Uses, pushes and turns what a hand gets to, talks to everybody, and seldom only walks.</summary>
    private protected void Work(Playing play, Random random)
    {
        // Needs a list with something in it: Next(0) gives 0, and all[0] then throws. Hence the
        // Count checks in the branches below.
        T Any<T>(IReadOnlyList<T> all) => all[random.Next(all.Count)];
        play.Run.RunUntil(() => HasArrived(play), 30);
        if (play.Presentation.PopupManager.IsAnyVisibleInstance())
            InAFrame(play, play.Presentation.PopupManager.CloseAll);
        var view = play.Presentation.LocationInitializerManagerBehaviour!;
        var (location, taps) = (view.Model!, view.Object.Get<InputControllerBehaviour>()!);
        var reach = location.GetCellsInReach();
        // Kept are things that have a tile in the scene, react to a tap or can be dragged, and
        // have a cell beside them within reach, so a wish to use one can be carried out on foot.
        var things = location
            .LocationDefinitions!.GetLocationTileDefinitions()
            .FindAll(t =>
                t.TileType is not (TileTypeEnum.Walkable or TileTypeEnum.Blocker or TileTypeEnum.Entrance)
                && location.GetTileSessionData(t.Id)?.ReferenceToTile is { } seen
                && (seen.IsReactingToPlayerInput() || seen.IsDraggable())
                && location.GetCellsBeside(t.Id, reach).Any()
            );
        var people = location.SessionData.Actors!.FindAll(a => a.Active && a.ReferenceToActorInstance != view.Player);
        var held = view.Player!.LocationActorComponent.DraggableData;
        // Empty unless the player holds something; then these are the cells to which it can be
        // pushed or pulled.
        List<GridPosition> ways = held == null ? [] : [.. held.PushPositions, .. held.PullPositions];
        // One draw serves all branches: 0 talks if anybody is there, 1 walks, and 2 to 7 move what
        // is held, or else use a thing. Where the list for a wish is empty it falls through to
        // walking.
        int wish = random.Next(8);
        if (IsLocked())
            _story.Add("wait");
        else if (ways.Count > 0 && wish > 1)
            Go(Any(ways), "push to");
        else if (people.Count > 0 && wish == 0)
        {
            var partner = Any(people);
            _story.Add(partner.LocationActorDefinitionId.Id);
            InAFrame(play, () => taps.ClickOnActor(partner.ReferenceToActorInstance!));
        }
        else if (things.Count > 0 && wish > 1)
            Go(location.GetPositionGrid(Any(things).Id), "use");
        else
            Go(Any([.. reach]), "walk to");
        // At 1/15 of a second a frame, .2 is about three frames and 6 about ninety. After the
        // short waits the next move falls into scripts that are still running, after the long ones
        // they have had time to end.
        double seconds = random.Next(4) switch
        {
            0 => .2,
            1 => 1,
            2 => 2.5,
            _ => 6,
        };
        for (double t = 0; t < seconds; t += SlowFrame)
            play.Host.RunFrame(SlowFrame);

        // who is on the way out has no hands free, and a tap would be lost
        bool IsLocked() => play.Presentation.IngameManager.IsLockUI || IsOnTheWayOut(play);

        void Go(GridPosition cell, string what)
        {
            // Calls the input controller with the cell itself and not with a point on the screen,
            // so neither the camera nor a thing in front decides what is hit.
            _story.Add($"{what} {cell.X} {cell.Z}");
            var thing = location
                .GetTileSessionDataOnGridPosition(cell.X, cell.Z)
                .ConvertAll(static t => t.ReferenceToTile)
                .Find(static t => t?.IsReactingToPlayerInput() == true || t?.IsDraggable() == true);
            var ground = location.LocationDefinitions!.GetLocationWalkableTileByPosition(cell.X, cell.Z);
            // The ground is looked at only if nothing on the cell reacts, so a cell that holds a
            // thing need not be walkable.
            InAFrame(play, () => taps.ClickOnTile(cell, thing ?? view.QueueManager.GetTile(ground!.Id)));
        }
    }

    /// <summary>
    /// Goes through camera and pointer, unlike Work, and does not ask whether the thing can be
    /// reached: a tap may hit a popup, or something that stands in front.
    /// </summary>
    private protected void Tap(Playing play, Random random)
    {
        play.Run.RunUntil(() => play.Presentation.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized(), 30);
        var view = play.Presentation.LocationInitializerManagerBehaviour!;
        // A walkable tile stays in with a chance of one in eight, or the ground would crowd out
        // the things. The filter draws a number for each of them, so a change to the map's ground
        // shifts all later draws of the same seed.
        var things = view.Model!.LocationDefinitions!.GetLocationTileDefinitions()
            .FindAll(t =>
                t.TileType is not (TileTypeEnum.Blocker or TileTypeEnum.Entrance)
                && (t.TileType != TileTypeEnum.Walkable || random.Next(8) == 0)
            );
        var thing = things[random.Next(things.Count)];
        var point = view.Camera.ToScreen(
            new(
                thing.PositionX,
                LocationModel.GridYToWorld(view.Model.PathfindingModel.GetGridHeight(thing.PositionX, thing.PositionZ)) + .3f,
                thing.PositionZ
            )
        );
        // With a popup open, half of the moves close it instead of tapping; the tile is noted in
        // the story either way.
        if (play.Presentation.PopupManager.IsAnyVisibleInstance() && random.Next(2) == 0)
            InAFrame(play, play.Presentation.PopupManager.CloseAll);
        else
            play.Run.Tap(new Vector2(point.X, point.Y));
        _story.Add(thing.IdRaw);
        if (random.Next(4) == 0)
            play.Run.Press(Key.Enter);
        play.Run.Run(
            random.Next(4) switch
            {
                0 => .2,
                1 => 1,
                2 => 2.5,
                _ => 6,
            }
        );
    }

    /// <summary>
    /// Nobody is on the way to another place or pushes something, which the backend hears of at the end, and what was seen is safe.
    /// </summary>
    private protected static void Settle(Playing play)
    {
        // a reward is taken before one goes; whoever ended the game in the door would begin in front of it
        for (int tries = 0; tries < 30 && HasArrived(play) && IsOnTheWayOut(play); tries++)
        {
            play.TakeRewards();
            InAFrame(play, play.Presentation.PopupManager.CloseAll);
            play.Run.Run(1);
        }
        // If the exit has led to another place, HasArrived is false until that one stands, so this
        // waits for the arrival as well as for the end of a drag.
        play.Run.RunUntil(
            () =>
                HasArrived(play)
                && !play.Presentation.LocationInitializerManagerBehaviour!.QueueManager.IsCollidingWithOtherAction(static a =>
                    a is ActorActionDrag
                ),
            30
        );
        // Some frames go by before the backend is asked, so that what the last action still hands
        // over is counted among the things to be sent.
        play.Run.Run(.5);
        play.Run.RunUntil(() => HasArrived(play) && play.Main.ThornBackend.IsEverythingSent, 30);
    }

    /// <summary>
    /// Only to be asked while a location is there: between two places the behaviour is null and
    /// this would throw. Settle therefore asks HasArrived first, and Work has waited for it.
    /// </summary>
    private static bool IsOnTheWayOut(Playing play) =>
        play.Presentation.LocationInitializerManagerBehaviour!.QueueManager.IsCollidingWithOtherAction(static a =>
            a is LocationActionRunExitSequence
        );

    private protected static bool HasArrived(Playing play) =>
        play.Presentation.LocationInitializerManagerBehaviour is { } view
        && view.IsLocationInitialized()
        && !play.Presentation.PopupManager.IsVisible<LoadingPopupBehaviour>();

    /// <summary>The game finishes what its scripts had begun before the place comes anew.</summary>
    private protected void ComeBack(Playing play)
    {
        // what the player does after they have asked for the same place anew belongs to neither visit
        Settle(play);
        // A closed popup may let a script go on and open the next one, so closing and settling
        // take turns until the player's queue is empty, at most sixty times.
        for (int i = 0; i < 60 && !IsIdle(); i++)
        {
            InAFrame(play, play.Presentation.PopupManager.CloseAll);
            Settle(play);
        }
        bool IsIdle() => play.Presentation.LocationInitializerManagerBehaviour!.QueueManager.PlayerActionQueue.IsEmpty();
        _story.Add("and back");
        var location = play.Presentation.LocationInitializerManagerBehaviour!.Model!;
        string theirs = Arrive(play, () => play.Presentation.VisitLocation(location.LocationDefinitionId));
        // The old visit's model is written down only after the new one has arrived, so what its
        // scripts still did in the meantime is part of the comparison.
        Compare(Json.Write(location.SessionData), theirs);
    }

    /// <summary>What the game still had to do is done on its side, too: both must have come to the same.</summary>
    private protected Playing Leave(Playing play, int how)
    {
        Settle(play);
        var view = play.Presentation.LocationInitializerManagerBehaviour!;
        var location = view.Model!;
        var bag = play.Presentation.GameModelContext;
        // 0 goes to the camp and visits the place again in the same game, 1 ends the game and
        // reopens it, 2 kills it. Only the last two return another Playing and compare the bags.
        if (how == 0)
        {
            _story.Add("to the camp");
            InAFrame(play, play.Presentation.LoadCamp);
            play.TakeRewards();
            play.Run.RunUntil(
                () => play.Host.Get<SceneList>().IsLoaded(SceneLoader.SceneName.CampScene) && !play.Has<LoadingPopupBehaviour>(),
                30
            );
            InAFrame(play, play.Presentation.PopupManager.CloseAll);
            // Written before the new visit is asked for, since from then on the old model is no
            // longer what the player left.
            string left = Json.Write(location.SessionData);
            Compare(left, Arrive(play, () => play.Presentation.VisitLocation(location.LocationDefinitionId)));
            return play;
        }
        _story.Add(how == 1 ? "the end" : "killed");
        // After a kill the next game is opened first, and only then does the old one finish its
        // queue; with 1 the old one finishes before it is reopened.
        var next = how == 2 ? play.ReopenAfterAKill() : null;
        InAFrame(play, view.QueueManager.Leave);
        string ours = Json.Write(location.SessionData);
        var (held, energy, old) = (Held(bag), Energy(bag), play);
        next ??= play.Reopen();
        string theirs = Arrive(next);
        // After a kill two games live side by side up to here. The caller gets only the new one to
        // dispose, so the old one has to go now.
        if (how == 2)
            old.Dispose();
        Compare(ours, theirs);
        Assert.Equal(held, Held(next.Presentation.GameModelContext));
        // The clock runs on while the game is opened again: with 10 left behind, 8 to 12 will do.
        Assert.InRange(Energy(next.Presentation.GameModelContext) - energy, -2, 2);
        return next;
    }

    /// <summary>
    /// The act is posted to the host's continuations and one step is run, so that it happens inside
    /// a frame, where the game's own code runs, and not between two.
    /// </summary>
    private protected static void InAFrame(Playing play, Action act)
    {
        play.Host.Continuations.Post(_ => act(), null);
        play.Run.Step();
    }

    /// <returns>the location as the backend has it</returns>
    private protected static string Arrive(Playing play, Action? go = null)
    {
        string? state = null;
        // A game that has just been opened has no presentation yet, and the lines below need one
        // to listen to.
        play.Run.RunUntil(
            () => play.Host.Get<Client.Framework.ApplicationHolder>().Application?.FindContext<World.PresentationContext>() != null,
            60
        );
        // Must be registered before go runs, or the creation of the model could be missed. The
        // state is written at that very moment, before scripts of the new visit can change it, and
        // ??= keeps the first if another location is created later.
        play.Presentation.EventAggregator.Register<LocationModel.LocationModelCreatedEvent>(e =>
            state ??= Json.Write(play.Presentation.GameModelContext.GetLocation(e.LocationDefinitionId)!.SessionData)
        );
        if (go != null)
            InAFrame(play, go);
        play.Run.RunUntil(() => state != null, 60);
        // The state is already known; this waits until the scene stands, so that callers can make
        // their next move at once.
        play.Run.RunUntil(
            () => play.Stands && play.Presentation.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized(),
            60
        );
        return state!;
    }

    private static int Energy(Model.GameModelContext game) => game.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY);

    /// <summary>All but energy, which grows with a clock that is not quite the same.</summary>
    private static string Held(Model.GameModelContext game) =>
        string.Join(
            ", ",
            game.MaterialsModelReadOnly.GetAllMaterials()
                .Where(static m => m.Id != (int)MaterialIdEnum.ENERGY && m.Amount > 0)
                .Select(static m => $"{m.Amount} of {m.Id}")
                .Order()
        );

    private void Compare(string ours, string theirs)
    {
        // Each actor, tile and action becomes a text of its own, so the message can name single
        // entries; other parts of the state are not compared. Order counts for SequenceEqual but
        // not for Except: if only the order differs, the test fails with both lists empty.
        static string[] Parts(string state) =>
            [
                .. new[] { "Actors", "Tiles", "Actions" }
                    .SelectMany(k => JsonNode.Parse(state)![k]!.AsArray())
                    .Select(static n => n!.ToJsonString()),
            ];
        string[] here = Parts(ours),
            there = Parts(theirs);
        Assert.True(
            here.SequenceEqual(there),
            $"{string.Join(", ", _story)}\nhere: {string.Join("\n", here.Except(there))}\nthere: {string.Join("\n", there.Except(here))}"
        );
    }
}
