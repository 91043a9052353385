using System.Globalization;
using System.Numerics;
using System.Text.Json.Nodes;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Start;
using Quarrymoor.World.Location;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>
/// Somebody taps wherever they like in the real game while slow scripts run, reads or closes what opens, and is gone in the middle of
/// it: to the camp, or because the game ends or is killed. Whatever they come back to is what the game would have made of it.
/// </summary>
public sealed class BothSidesTests
{
    private readonly List<string> _story = [];

    public static TheoryData<int> Seeds => new([31, .. Enumerable.Range(1, 6)]);

    [Theory, MemberData(nameof(Seeds))]
    public void WhoeverComesBackFindsWhatTheGameHadBegun(int seed)
    {
        var random = new Random(seed);
        var play = new Playing(content: SlowYard.Folder);
        try
        {
            play.Enter();
            for (int round = 0; round < 6; round++)
            {
                for (int taps = random.Next(8); taps >= 0; taps--) Tap(play, random);
                play = Leave(play, random.Next(3));
            }
        }
        finally { play.Dispose(); }
    }

    /// <summary>The game finishes what its scripts had begun before the place comes anew, so both bags hold the same.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(14), InlineData(60)]
    public void WhoeverGoesStraightBackHoldsWhatTheBackendHasGiven(int seed)
    {
        var random = new Random(seed);
        var play = new Playing(content: SlowYard.Folder);
        try
        {
            play.Enter();
            for (int taps = 0; taps < 8; taps++) Tap(play, random);
            play.Run.Run(.5);
            var location = play.Presentation.LocationInitializerManagerBehaviour!.Model!;
            string theirs = Arrive(play, () => play.Presentation.VisitLocation(location.LocationDefinitionId));
            Compare(Json.Write(location.SessionData), theirs);
            play = Leave(play, 1);
        }
        finally { play.Dispose(); }
    }

    public static TheoryData<string, int> Players => new(GamePlace.All.SelectMany(static place =>
        Enumerable.Range(1, int.Parse(Environment.GetEnvironmentVariable("PLAYERS") ?? "10", CultureInfo.InvariantCulture))
            .Select(seed => (place, seed))));

    /// <summary>Ten players in each place of the game; PLAYERS=100 in the environment asks for more.</summary>
    [Theory, MemberData(nameof(Players))]
    public void InEveryPlaceBothSidesAgree(string place, int seed)
    {
        var random = new Random(seed);
        var play = new Playing(content: GamePlace.Folder(place));
        try
        {
            play.Run.RunUntil(play.Has<IntroPopupBehaviour>, 60);
            play.Run.Run(.5);
            play.AgreeAndSkipTheStory();
            play.Enter();
            for (int taps = 0; taps < 16; taps++) Tap(play, random);
            play = Leave(play, 1 + seed % 2);
        }
        finally { play.Dispose(); }
    }

    private void Tap(Playing play, Random random)
    {
        play.Run.RunUntil(() => play.Presentation.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized(), 30);
        var view = play.Presentation.LocationInitializerManagerBehaviour!;
        var things = view.Model!.LocationDefinitions!.GetLocationTileDefinitions()
            .FindAll(t =>
            t.TileType is not (TileTypeEnum.Blocker or TileTypeEnum.Entrance)
            && (t.TileType != TileTypeEnum.Walkable || random.Next(8) == 0));
        var thing = things[random.Next(things.Count)];
        var point =
            view.Camera.ToScreen(new(thing.PositionX,
            LocationModel.GridYToWorld(view.Model.PathfindingModel.GetGridHeight(thing.PositionX, thing.PositionZ)) + .3f,
            thing.PositionZ));
        if (play.Presentation.PopupManager.IsAnyVisibleInstance() && random.Next(2) == 0)
            InAFrame(play, play.Presentation.PopupManager.CloseAll);
        else play.Run.Tap(new Vector2(point.X, point.Y));
        _story.Add(thing.IdRaw);
        if (random.Next(4) == 0) play.Run.Press(Key.Enter);
        play.Run.Run(random.Next(4) switch { 0 => .2, 1 => 1, 2 => 2.5, _ => 6 });
    }

    /// <summary>What the game still had to do is done on its side, too: both must have come to the same.</summary>
    private Playing Leave(Playing play, int how)
    {
        play.Run.Run(.5);                                                              // what was seen until now is safe
        play.Run.RunUntil(() => play.Main.ThornBackend.IsEverythingSent);
        var view = play.Presentation.LocationInitializerManagerBehaviour!;
        var location = view.Model!;
        var bag = play.Presentation.GameModelContext;
        if (how == 0)
        {
            _story.Add("to the camp");
            InAFrame(play, play.Presentation.LoadCamp);
            play.Run.RunUntil(() =>
                play.Host.Get<SceneList>().IsLoaded(SceneLoader.SceneName.CampScene) && !play.Has<LoadingPopupBehaviour>(), 30);
            InAFrame(play, play.Presentation.PopupManager.CloseAll);
            string left = Json.Write(location.SessionData);
            Compare(left, Arrive(play, () => play.Presentation.VisitLocation(location.LocationDefinitionId)));
            return play;
        }
        _story.Add(how == 1 ? "the end" : "killed");
        var next = how == 2 ? play.ReopenAfterAKill() : null;
        InAFrame(play, view.QueueManager.Leave);
        string ours = Json.Write(location.SessionData);
        var (held, old) = (Held(bag), play);
        next ??= play.Reopen();
        string theirs = Arrive(next);
        if (how == 2) old.Dispose();
        Compare(ours, theirs);
        Assert.Equal(held, Held(next.Presentation.GameModelContext));
        return next;
    }

    private static void InAFrame(Playing play, Action act)
    {
        play.Host.Continuations.Post(_ => act(), null);
        play.Run.Step();
    }

    /// <returns>the location as the backend has it</returns>
    private static string Arrive(Playing play, Action? go = null)
    {
        string? state = null;
        play.Run.RunUntil(() =>
            play.Host.Get<Client.Framework.ApplicationHolder>().Application?.FindContext<World.PresentationContext>() != null, 60);
        play.Presentation.EventAggregator.Register<LocationModel.LocationModelCreatedEvent>(e =>
            state ??= Json.Write(play.Presentation.GameModelContext.GetLocation(e.LocationDefinitionId)!.SessionData));
        if (go != null) InAFrame(play, go);
        play.Run.RunUntil(() => state != null, 60);
        play.Run.RunUntil(() =>
            play.Stands && play.Presentation.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized(), 60);
        return state!;
    }

    /// <summary>All but energy, which grows with a clock that is not quite the same.</summary>
    private static string Held(Model.GameModelContext game) =>
        string.Join(", ", game.MaterialsModelReadOnly.GetAllMaterials().Where(static m =>
        m.Id != (int)MaterialIdEnum.ENERGY && m.Amount > 0).Select(static m => $"{m.Amount} of {m.Id}").Order());

    private void Compare(string ours, string theirs)
    {
        static string[] Parts(string state) =>
            [.. new[] { "Actors", "Tiles", "Actions" }.SelectMany(k => JsonNode.Parse(state)![k]!.AsArray()).Select(static n =>
            n!.ToJsonString())];
        string[] here = Parts(ours), there = Parts(theirs);
        Assert.True(here.SequenceEqual(there),
            $"{string.Join(", ", _story)}\nhere: {string.Join("\n", here.Except(there))}\nthere: {string.Join("\n", there.Except(here))}");
    }
}
