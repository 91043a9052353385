/*
 * Plays the whole game without a window through its beginnings and ends: restarts, reopened and
 * killed runs, a backend that is stopped, silent or in use elsewhere, batch mode, lost places and
 * the ways between the screens. A test builds a Playing, steps it through Run until a condition
 * holds, and disposes it, which deletes its folder. Where the game is restarted, the test waits
 * until the old run has gone, usually by keeping the old Main and watching its Life; otherwise the
 * old run could satisfy the next wait. Reopened games share the folder of the one before.
 */
using System.Net;
using System.Net.Sockets;
using System.Numerics;
using System.Runtime.CompilerServices;
using Quarrymoor.Client;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Game;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Places;
using Quarrymoor.Ui.Comic;
using Quarrymoor.Ui.Map;
using Quarrymoor.World;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;
using Xunit;

namespace Quarrymoor.Scenes.Start;

public sealed class StartTests
{
    /// <summary>As often as anybody likes: each run ends whole, and leaves nothing to the next.</summary>
    [Fact]
    public void BeginsAnewInTheSameWindow()
    {
        using var game = new Playing();
        game.Enter();
        int handlers = CountHandlers(game);
        // Weak references do not keep the ended runs alive, so they tell afterwards whether
        // anything else does. The handler count must also be the same after three restarts as
        // before them.
        WeakReference[] ended = [BeginAnew(game), BeginAnew(game), BeginAnew(game)];
        Assert.Equal(handlers, CountHandlers(game));
        game.Run.Step(2);
        GC.Collect();
        // Objects with finalizers outlive the first collection; once those have run, the second
        // one can take them and what they held.
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.Equal([false, false, false], ended.Select(e => e.IsAlive));
    }

    /// <summary>The message speaks the player's language, and its button leads back into the game as soon as somebody answers.</summary>
    [Fact]
    public void WithoutABackendTheDoorStaysOpen()
    {
        using var game = new Playing(expectsErrors: true);
        game.Enter();
        // Kept to show at the end that the same player returns, and not a new one made on the way.
        string player = game.Main.ThornBackend.GetSessionData()!.PlayerId;
        game.Presentation.SettingsManager.SetLanguage("DE", save: true);
        game.Run.RunUntil(game.Backend.Stop());
        // The address in the configuration is read anew by the next run, so this comes before the
        // restart.
        game.CutOff(true);
        game.Application.Restart();
        for (int i = 0; i < 2; i++)
        {
            game.Run.RunUntil(() => game.Has<ServerErrorPopupBehaviour>(), 120);
            game.Run.Run(.5);
            game.Run.Shown("Hinter dem Nebel antwortet niemand.");
            // In the first round the tap meets the same silence and must bring the message back.
            // In the second the address is restored before the tap, so the same button leads into
            // the game.
            if (i == 1)
                game.CutOff(false);
            var before = game.Main;
            game.Run.Tap("Noch einmal");
            game.Run.RunUntil(() => before.Life.IsCancellationRequested);
        }
        game.Enter();
        Assert.Equal(player, game.Main.ThornBackend.GetSessionData()!.PlayerId);
    }

    /// <summary>Nobody says a word any more: the player reads it, sees how long the game still waits, and may then begin anew.</summary>
    [Fact]
    public void ASilentBackendIsWaitedForAWhile()
    {
        using var game = new Playing(expectsErrors: true);
        game.Enter();
        // Read while the backend still runs, so that the listener below can take over the very
        // port the game talks to.
        int port = new Uri(game.Main.AppConfig.GetCurrentEnv().ApiUrl).Port;
        game.Run.RunUntil(game.Backend.Stop());
        // It listens but accepts and answers nothing: connections are made, and the game waits for
        // a reply instead of being refused at once.
        using var silent = new TcpListener(IPAddress.Loopback, port);
        silent.Start();
        game.Presentation.SettingsManager.SetLanguage("DE", save: true);
        // After 20 seconds the message is shown, but no popup yet; after 40 the popup has come.
        game.Run.Run(20);
        game.Run.Shown("Hinter dem Nebel antwortet niemand.");
        Assert.False(game.Has<ServerErrorPopupBehaviour>());
        game.Run.Run(20);
        Assert.True(game.Has<ServerErrorPopupBehaviour>());
    }

    /// <summary>Somebody closes the game at the terms, then in the story: it comes again, in the language of the machine.</summary>
    [Fact]
    public void AFirstStartThatIsCutOffGoesOnWhereItWas()
    {
        // Not a "using", because the variable moves on to the next game; the last one is disposed
        // at the end and deletes the folder they share.
        var game = new Playing();
        foreach (int start in new[] { 1, 2, 3 })
        {
            game.Host.Get<Application>().Language = "de";
            game.Run.RunUntil(() => game.Has<IntroPopupBehaviour>() || game.Has<ComicsPopupBehaviour>() || game.Stands, 60);
            game.Run.Run(.5);
            // The first start is closed at the terms, so the second shows them again. That one is
            // closed in the story, so the third begins with the story and not with the terms.
            Assert.Equal(start == 3, game.Has<ComicsPopupBehaviour>());
            Assert.Equal("DE", game.Presentation.GameModelContext.PlayerModelReadOnly.Language);
            if (start == 2)
            {
                game.Run.Tap("Lass mich ein");
                game.Run.RunUntil(game.Has<ComicsPopupBehaviour>);
            }
            if (start < 3)
                game = Reopen(game);
        }
        game.Presentation.PopupManager.Close<ComicsPopupBehaviour>();
        game.Run.RunUntil(() => game.Stands, 60);
        // The story has been closed by now, so one more start must lead straight to the location.
        game = Reopen(game);
        game.Run.RunUntil(() => game.Stands || game.Has<ComicsPopupBehaviour>(), 60);
        Assert.True(game.Stands);
        game.Dispose();
    }

    /// <summary>
    /// Disposes just the Run of the old game: disposing the whole Playing would delete the folder
    /// that the next one is using.
    /// </summary>
    private static Playing Reopen(Playing game)
    {
        var next = game.Reopen();
        game.Run.Dispose();
        return next;
    }

    /// <summary>Without a window the game only logs in. Its result says whether it could, and its log why not.</summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("nobody answers", 1)]
    [InlineData("a message comes", 1)]
    public void WithoutAWindowItLogsInAndEnds(string trouble, int result)
    {
        using var game = new Playing(expectsErrors: trouble != "");
        var program = game.Host.Get<Application>();
        program.Arguments = ["--batch", "batchModeId", "7"];
        // For the other two rows this deletes a file that was not written, which does nothing.
        game.CutOff(trouble == "nobody answers");
        // The listener below needs the event aggregator of the main context, so the game is
        // stepped until that exists, and no further, lest the event be missed.
        game.Run.RunUntil(() => game.Host.Get<ApplicationHolder>().Application?.FindContext<MainContext>() != null);
        var ready = new List<string?>();
        game.Main.EventAggregator.Register<MainContext.OnBatchMode>(e => ready.Add(e.BatchModeId));
        // Hands the client an error as if the backend had sent it, so the login fails although the
        // backend is there.
        if (trouble == "a message comes")
            game.Main.ThornBackend.HandleResponseData(new() { Error = new("", "", BackendErrorCode.DiskFull, null, 0) });
        game.Run.RunUntil(() => program.Quitting, 60);
        Assert.Equal(result, program.Result);
        Assert.Equal(result == 0 ? ["7"] : [], ready);
        // Works as a count because the result is 0 or 1: one such line when the login fails, none
        // when it succeeds.
        Assert.Equal(result, game.Run.Errors.Count(static e => e.StartsWith("EDITOR BATCH MODE: Exiting ", StringComparison.Ordinal)));
        Assert.False(game.Host.Get<SceneList>().IsLoaded(GameScenes.Start));
    }

    /// <summary>The second window touches nothing of the first, and plays on when that is closed.</summary>
    [Fact]
    public void TheGameIsOpenOnce()
    {
        using var first = new Playing();
        first.Enter();
        string player = first.Presentation.GameModelContext.PlayerModelReadOnly.PlayerId;
        // Disposed before the first, as locals end in reverse order, and deletes the shared
        // folder; the first then finds it gone and leaves it at that.
        using var second = new Playing(expectsErrors: true, folder: first.Host.Get<Application>().DataFolder);
        foreach (bool isFree in new[] { false, true })
        {
            second.Run.RunUntil(second.Has<ServerErrorPopupBehaviour>, 60);
            second.Run.Run(.5);
            second.Run.Shown(LocalizationProvider.Translate("ERROR_ALREADY_OPEN"));
            // In the first round the other game still holds the folder, so the tap brings the same
            // message. In the second it has ended before the tap, and the way is free.
            if (isFree)
                first.End();
            var before = second.Main;
            second.Run.Tap(LocalizationProvider.Translate("GUI004"));
            second.Run.RunUntil(() => before.Life.IsCancellationRequested);
        }
        second.Enter();
        Assert.Equal(player, second.Presentation.GameModelContext.PlayerModelReadOnly.PlayerId);
    }

    /// <summary>
    /// What goes wrong while the start picture stands is still to be answered when it has gone, over whatever has opened meanwhile.
    /// </summary>
    [Fact]
    public void AnErrorDuringTheStartIsAnswered()
    {
        using var game = new Playing();
        game.Run.RunUntil(() => game.Host.Get<SceneList>().IsLoaded(GameScenes.Start), 60);
        game.Main.ErrorScreen!().ShowInfo("The lamp went out.", "Light it", game.Application.Restart, showRestartGameText: true);
        game.Run.RunUntil(game.Has<IntroPopupBehaviour>, 60);
        game.Run.Run(.5);
        // Closes the terms or whatever else lies there, but must not take the unanswered error
        // along: that one has to be the popup on top afterwards.
        game.Presentation.PopupManager.CloseAll();
        game.Run.Run(.5);
        Assert.IsType<ServerErrorPopupBehaviour>(game.Presentation.PopupManager.GetActualInstance());
        var before = game.Main;
        game.Run.Tap("Light it");
        game.Run.RunUntil(() => before.Life.IsCancellationRequested);
        game.Enter();
    }

    /// <summary>Whatever was on its way belongs to the run that has ended.</summary>
    [Fact]
    public void BeginsAnewInTheMiddleOfTheStart()
    {
        using var game = new Playing();
        // The numbers of frames after which the restart strikes, so that it falls into different
        // moments of the start.
        foreach (int frames in new[] { 1, 3, 5, 8, 12, 20 })
        {
            game.Run.RunUntil(() => game.Host.Get<ApplicationHolder>().Application != null, 60);
            game.Run.Step(frames);
            var before = game.Main;
            game.Application.Restart();
            // Without this the next round would find the old application still there and restart a
            // run that is already ending.
            game.Run.RunUntil(() => before.Life.IsCancellationRequested);
        }
        game.Enter();
    }

    /// <summary>The terms want their button, and Escape stops nothing. Where no location can be shown, the camp is.</summary>
    /// <summary>A new version has no such place any more, and whoever stood there was in the middle of something.</summary>
    /// <param name="wasElsewhere">also in one that is left</param>
    [Theory, InlineData(false), InlineData(true)]
    public void WhoeverStoodInAPlaceThatIsGoneGoesOnInAnother(bool wasElsewhere)
    {
        using var first = new Playing();
        first.Enter();
        // Built but not yet stepped: the records are changed below before this run enters and
        // reads them.
        using var game = first.Reopen();
        // Read has copied the rows and closed its connection before the loop begins, so writing
        // back does not disturb it.
        foreach (var (name, json) in game.Read())
            game.Write(name, json.Replace(TestContent.Yard, "washedaway"));
        // Leaves one island with a lost place and one with the moor, so the player is expected on
        // the moor; without this record they come to the yard.
        if (wasElsewhere)
            game.Write(
                "map",
                $$"""
                {"MapIslands":[{"MapIslandDefinitionId":1,"LocationDefinitionId":"washedaway"},
                {"MapIslandDefinitionId":2,"LocationDefinitionId":"{{TestContent.Moor}}"}]}
                """
            );
        // A script noted as running in the lost place; it must not keep the player from entering
        // another.
        game.Write("scripts", """{"Location":"washedaway","Scripts":[{"Name":"hello"}]}""");
        game.Enter();
        Assert.Equal(
            wasElsewhere ? TestContent.Moor : TestContent.Yard,
            game.Presentation.LocationInitializerManagerBehaviour!.GetLocationId().Id
        );
    }

    [Fact]
    public void WhoFindsNoLocationComesToTheCamp()
    {
        using var game = new Playing(expectsErrors: true);
        // Replaced as soon as the location scene is loaded, so that its definitions fail to load
        // with an error.
        game.Host.Get<SceneList>().Loaded += scene =>
        {
            if (scene == SceneLoader.SceneName.LocationScene)
                game.Presentation.LocationInitializerManagerBehaviour!.LoadDefinitions = static _ =>
                    Task.FromException(new IOException("gone"));
        };
        game.Run.RunUntil(game.Has<IntroPopupBehaviour>, 60);
        game.Run.Run(.5);
        // Neither Escape nor CloseAll counts as consent. The terms must also still stand, since
        // AgreeAndSkipTheStory taps their button next.
        game.Run.Press(Key.Escape);
        game.Presentation.PopupManager.CloseAll();
        game.Run.Run(.5);
        Assert.False(game.Presentation.GameModelContext.PlayerModelReadOnly.IsLatestGdprAccepted);
        game.AgreeAndSkipTheStory();
        game.Run.Run(.1);
        game.Run.Press(Key.Escape);
        game.Run.RunUntil(game.Has<LocationErrorPopupBehaviour>, 60);
        game.Run.Run(.5);
        // Pressed on the error popup: the game must still arrive in the camp, with no popup left
        // open.
        game.Run.Press(Key.Escape);
        game.Run.RunUntil(
            () =>
                game.Host.Get<SceneList>().IsLoaded(SceneLoader.SceneName.CampScene)
                && !game.Presentation.PopupManager.IsAnyVisibleInstance(),
            30
        );
        Assert.False(game.Host.Get<SceneList>().IsLoaded(GameScenes.Start));
    }

    /// <summary>At first the game speaks as the machine does, if it can; the backend knows it from then on.</summary>
    [Theory, InlineData("de", "DE"), InlineData("pl", "EN")]
    public void SpeaksTheLanguageOfTheMachine(string machine, string spoken)
    {
        using var game = new Playing();
        // Set before the first step, because the game takes its language from here while it
        // starts. For "pl" it has no texts, and English is expected.
        game.Host.Get<Application>().Language = machine;
        game.Run.RunUntil(game.Has<IntroPopupBehaviour>, 60);
        Assert.Equal($"Localization/{spoken}/game", game.Presentation.Localization.CurrentLanguageFilePath);
        game.Enter();
        // Checked again after entering, when the player's own model is there: it must hold the
        // same language and not switch the texts.
        Assert.Equal($"Localization/{spoken}/game", game.Presentation.Localization.CurrentLanguageFilePath);
        Assert.Equal(spoken, game.Presentation.GameModelContext.PlayerModelReadOnly.Language);
    }

    /// <summary>A screen that still looks something up while it goes.</summary>
    private sealed class LastLook : ThornEngineBehavior<PresentationContext>
    {
        public List<int> Found { get; set; } = [];

        /// <summary>
        /// Reaches through the context to the definitions, so an entry is added just when these
        /// still stand while the screen is destroyed.
        /// </summary>
        protected override void OnDestroy() => Found.Add(Context.GameModelContext.Definitions.Get<SurveyDefinition>().Count);
    }

    [Fact]
    public void ScreensEndBeforeWhatTheyStandOn()
    {
        // Lives outside the game, so it can be read after the disposal. One entry means one
        // destruction with a lookup that worked; the number in it does not matter.
        var found = new List<int>();
        using (var game = new Playing())
        {
            game.Enter();
            game.Host.Create("Screen").Add<LastLook>(l => l.Found = found);
        }
        Assert.Single(found);
    }

    /// <summary>However the game ends, the player finds what they did last, and stands where they stood.</summary>
    [Theory, InlineData("in order"), InlineData("to begin anew"), InlineData("by a kill, half a second later")]
    public void WhatWasDoneLastIsKept(string end)
    {
        using var game = new Playing();
        game.Enter();
        game.Run.Run(3); // the camera comes back from Maud
        var (camera, view) = (game.Host.Get<Cameras>().Main!, game.Presentation.LocationInitializerManagerBehaviour!);
        // The tap needs a point on the screen, so the spot five to the right of the origin is
        // projected through the camera; the player then walks there.
        var point = camera.ToScreen(new(5, 0, 0));
        game.Run.Tap(new Vector2(point.X, point.Y));
        game.Run.RunUntil(() => view.Player!.Transform.Position.X == 5);
        game.Presentation.SettingsManager.SetLanguage("DE", save: true);
        // In order, the game ends right after the change, with no frame between; the restart is
        // asked for just as promptly. Before a kill it gets half a second to put things on the
        // disk.
        if (end == "to begin anew")
            game.Application.Restart();
        else if (end != "in order")
            game.Run.Run(.5);
        // A restart goes on in the same Playing, so there is no next one; "using" accepts null and
        // disposes nothing.
        using var next = end switch
        {
            "in order" => game.Reopen(),
            "to begin anew" => null,
            _ => game.ReopenAfterAKill(),
        };
        var after = next ?? game;
        // After a restart the old location may still stand, and Enter would take it for the new
        // one. So this waits for a main context whose model is not yet initialized.
        after.Run.RunUntil(() =>
            after.Host.Get<ApplicationHolder>().Application is { } now && now.FindContext<MainContext>() is { GameModelInitalized: false }
        );
        after.Enter();
        Assert.Equal("DE", after.Presentation.GameModelContext.PlayerModelReadOnly.Language);
        Assert.Equal((5, 0), Space.Cell(after.Presentation.LocationInitializerManagerBehaviour!.Player!.Transform.Position));
    }

    /// <summary>From the yard to the camp, to the map, and by an island or its sign back to the yard.</summary>
    [Theory, InlineData("by its sign"), InlineData("by the island")]
    public void TheMapLeadsBackToTheYard(string way)
    {
        using var game = new Playing();
        game.Enter();
        game.Run.RunUntil(() => !game.Has<LoadingPopupBehaviour>());
        game.Run.Run(.5);
        void Back()
        {
            // Looked up when Back runs, since the map and its islands are there just while the map
            // scene is.
            var island = game.Presentation.MapManager.GetMapObject(new(1))!.Transform.Position;
            if (way == "by its sign")
                game.Run.Tap("Gatehouse Yard");
            else
                game.Run.Tap(game.Host.Get<Cameras>().Main!.ToScreen(island) is var at ? new Vector2(at.X, at.Y) : default);
            game.Run.Run(1.2);
            game.Run.Tap(LocalizationProvider.Translate("LOCATION_GO"));
        }
        foreach (
            var (go, scene) in new (Action, string)[]
            {
                (game.Presentation.LoadCamp, SceneLoader.SceneName.CampScene),
                (game.Presentation.LoadMap, SceneLoader.SceneName.MapScene),
                (Back, SceneLoader.SceneName.LocationScene),
            }
        )
        {
            go();
            game.Run.Run(.5);
            // Loaded is not enough: the loading popup may still lie over the scene and catch the
            // next tap.
            game.Run.RunUntil(() => game.Host.Get<SceneList>().IsLoaded(scene) && !game.Has<LoadingPopupBehaviour>(), 30);
            game.Run.Run(.5);
        }
        Assert.False(game.Host.Get<SceneList>().IsLoaded(SceneLoader.SceneName.MapScene));
    }

    // what would hold a run is only forgotten when its method has ended

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static int CountHandlers(Playing game) => game.Main.EventAggregator.CountHandlers();

    /// <returns>the run that has ended</returns>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference BeginAnew(Playing game)
    {
        var old = game.Main;
        game.Application.Restart();
        // Must not begin a second run beside the first; the single "Application" child below shows
        // that it did not.
        game.Application.Restart(); // a second tap on the button
        game.Run.RunUntil(() => old.Life.IsCancellationRequested);
        game.Enter();
        // Popups of the new run are waited out, so the handlers counted afterwards compare with
        // those of a quiet game.
        game.Run.RunUntil(() => !game.Presentation.PopupManager.IsAnyVisibleInstance());
        Assert.Equal(old.ThornBackend.GetSessionData()!.PlayerId, game.Main.ThornBackend.GetSessionData()!.PlayerId);
        Assert.Single(game.Host.Root.Children, c => c.Name == "Application");
        // The strong reference ends with this method, and the caller gets a weak one that does not
        // hold the run.
        return new(old);
    }
}
