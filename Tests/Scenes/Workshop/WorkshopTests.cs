/*
 * Tries the developer's tools from outside, by tapping buttons and typing into fields as a person
 * would, and then looks at the model, the scene or what was sent. Tests of a single location use
 * Play on the headless host of the class; those that change scenes or need the backend create a
 * Playing of their own. The tools come with the argument "--workshop", which has to be set before
 * the location is begun. Time passes only through Run, RunUntil and Step, so a result can be read
 * only after one of them has let it happen.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Location;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Bag;
using Quarrymoor.Ui.Settings;
using Quarrymoor.Ui.Workshop;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Screens;
using Xunit;
using static Quarrymoor.World.Workshop.DebugToolsManager;

namespace Quarrymoor.Scenes.Workshop;

public sealed class WorkshopTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test case, so no case sees the host of another.
    /// </summary>
    private readonly HeadlessHost _run = new();

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Art and arguments are put into the host before the location is created, since both are
    /// looked for there. Without arguments the array is empty, which is how a player starts.
    /// </summary>
    private LocationPlay Play(params string[] arguments)
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _run.Host.Get<Application>().Arguments = arguments;
        var play = new LocationPlay(_run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(_run);
        return play;
    }

    [Fact]
    public void APlayerHasNoTools()
    {
        var play = Play();
        _run.Run(1);
        // Inactive objects are searched as well, so null means that the panel was not built, and
        // not just that it is hidden.
        Assert.Null(_run.Host.Root.GetBelow<DebugPanel>(inactive: true));
        Assert.Empty(play.Context.DebugToolsManager.ActionsLog);
    }

    /// <summary>The quest before it was never played, and still there is something to try; the backend counts for it, too.</summary>
    [Fact]
    public void APlaceIsTriedWithItsQuest()
    {
        using var play = new Playing();
        play.Host.Get<Application>().Arguments = ["--at", TestContent.Moor, "--workshop"];
        play.Run.RunUntil(() => play.Stands, 60);
        // What is read below is what the backend keeps, so everything has to be sent first.
        play.Run.RunUntil(() => play.Main.ThornBackend.IsEverythingSent, 20);
        Assert.Equal(2, play.Presentation.GameModelContext.QuestsModelReadOnly.GetActiveQuest()?.GetDefinition()?.IdRaw);
        Assert.Contains("\"QuestDefinitionId\":2", play.Read()["quest"]);
    }

    [Fact]
    public void AllIsDugAndEachActionSeenToItsEnd()
    {
        var play = Play("--workshop");
        var log = play.Context.DebugToolsManager;
        // Emptied here so that the first entry is the first dig.
        log.Clear();
        _run.Tap("debug");
        _run.Tap("dig all");
        // The second tap comes while the first digging is under way and must not add a second
        // handler.
        _run.Tap("dig all");
        var panel = _run.Host.Root.GetBelow<DebugPanel>()!;
        Assert.Single(panel.Object.Components.OfType<DigAllHandlerComponent>());
        _run.Step();
        Assert.Equal("ActorActionDig", log.ActionsLog[0].Name);
        // The handler leaves the panel when it has nothing more to dig, so its absence marks the
        // end.
        _run.RunUntil(() => panel.Object.Get<DigAllHandlerComponent>() == null, 60);
        Assert.All(play.Location.LocationDefinitions!.GetLocationTileDefinitions().Where(static t => t.IdRaw.StartsWith("stone")), t =>
            Assert.True(play.Location.GetTileSessionData(t.Id)!.IsDestroyed, t.IdRaw)
        );
        Assert.All(log.ActionsLog, static a => Assert.Equal(ActionState.Completed, a.State));

        _run.Tap("energy costs");
        // Digging is the only thing that cost energy, so its line and the sum show the same 23.
        Assert.NotNull(_run.Shown("Destroy Tile: 23\nAll: 23\n"));
        _run.Tap("action log");
        _run.Run(.1);
        var lines = _run.Host.Root.GetBelow<DebugActionLogBehaviour>()!.Object.GetBelow<ScrollView>()!;
        // The lines must be taller than their window, or a position of 0, which is the bottom,
        // would prove nothing about scrolling.
        Assert.True(lines.Content.Size.Y > lines.Rect.Size.Y);
        Assert.Equal(0, lines.Position.Y);
        _run.Tap("copy");
        // Each action is copied as one line with its own line break, so the breaks are counted
        // against the log.
        Assert.Equal(log.ActionsLog.Count, _run.Devices.Clipboard.Count(static c => c == '\n'));
        _run.Tap("clear");
        Assert.Empty(log.ActionsLog);
    }

    [Fact]
    public void TheLogIsReadAtTheFirstLookAndInPeace()
    {
        Play("--workshop");
        // Written before the console is opened for the first time, and still it must be the last
        // line there.
        _run.Host.Log.Info("A cup was left here.");
        _run.Step();
        _run.Tap("log");
        _run.Step();
        var console = _run.Host.Root.GetBelow<IngameConsole>()!.Object.GetBelow<ScrollView>()!;
        var lines = console.Object.GetBelow<Label>()!;
        Assert.EndsWith("A cup was left here.", lines.Text);
        // Allows at most 30 units a line: a text with two line breaks has three lines and may be
        // up to 90 high.
        Assert.InRange(console.Content.Height, 20, 30 * (1 + lines.Text.Count(static c => c == '\n')));

        void Log(int count)
        {
            for (int i = 0; i < count; i++)
                _run.Host.Log.Info("And another one.");
            _run.Step();
        }
        Log(60);
        // The view was at the end, so it follows the sixty new lines down to the bottom.
        Assert.Equal(0, console.Position.Y);
        console.Position = Vector2.UnitY; // somebody reads the first lines
        Log(1);
        // Position is a share of the way and not a distance, so some room is left for the added
        // line; a jump to the end would give 0.
        Assert.True(console.Position.Y > .9f);
    }

    /// <summary>
    /// A line is pasted from a plan, once more while it still moves, and then an impossible one. The thing is named, or stands in a cell.
    /// </summary>
    [Theory, InlineData("lever"), InlineData("cell")]
    public void AMovementIsTriedOutBeforeItIsWritten(string name)
    {
        var play = Play("--workshop");
        var lever = play.Tile("lever").Transform;
        // Kept from before any trial, as every later height is measured from here.
        var at = lever.Position;
        _run.Tap("debug");
        _run.Tap("movement");
        _run.Tap("thing, or its cell: 5 9");
        // A cell is written as its X and Z, parted by a space; height has no part in it.
        _run.Type(name == "cell" ? $"{at.X} {at.Z}" : name);
        _run.Tap("payload: { … }");
        _run.Type(
            "- { id: up, payload: { DataVersion: 1, ActionType: 0, Time: 2, IsRelative: true, "
                + "FinalPosition: { DecorationActionPositionTypeRaw: 1, Absolute: { x: 0, y: 2, z: 0 } } } }"
        );
        // The movement rises by 2 in 2 seconds, so after 1 second the lever is 1 higher. The
        // second round begins at that half-way point and must again end at 1, which shows that a
        // new trial starts from the first position; going on from where it was would give 2.
        for (int i = 0; i < 2; i++)
        {
            _run.Tap("move it");
            _run.Run(1);
            Assert.Equal(at.Y + 1, lever.Position.Y, .1f);
        }
        _run.Run(2);
        Assert.Equal(at.Y + 2, lever.Position.Y, .01f);
        // Closing the tool takes the trial back and leaves the lever where it stood.
        _run.Tap("movement");
        Assert.Equal(at, lever.Position);
        _run.Tap("movement");
        _run.Tap("payload: { … }");
        // A lone brace can't be read as a payload, so the lever has to stay where it is.
        _run.Type("}");
        _run.Tap("move it");
        _run.Step();
        Assert.Equal(at, lever.Position);
        // Holds for all that went before: trying out a movement never tells the backend.
        Assert.DoesNotContain("Location:UpdateDecoration", play.Sent);
    }

    [Fact]
    public void AnAnimatedListIsTriedOutWithKeys()
    {
        Play("--workshop");
        _run.Tap("debug");
        _run.Tap("animated list");
        var list = _run.Host.Root.GetBelow<LABTest>()!;
        // Joins the texts of the visible elements in the order of the tree; an empty list gives an
        // empty string.
        string Seen() =>
            string.Join(
                '|',
                list.Object.AllBelow<LabElementTest>()
                    .Where(static e => e.Object.ActiveInTree)
                    .Select(static e => e.Object.GetBelow<Label>()!.Text)
            );
        // Each key works on what the last one left: one entry, a second behind it, back to one,
        // then none. The key is compared along with the text so that a failure names it.
        foreach (var (key, seen) in new[] { (Key.A, " N0"), (Key.Q, " N0| N1"), (Key.W, " N0"), (Key.D, "") })
        {
            _run.Press(key);
            _run.Run(2);
            Assert.Equal((key, seen), (key, Seen()));
        }
        _run.Press(Key.A);
        _run.Run(2);
        Assert.StartsWith(" N", Seen());
        Assert.EndsWith(" N0", Seen());
        _run.Press(Key.F); // a hundred, of which only those in the window have an element
        _run.Run(2);
        // Hidden elements are counted too, so a hundred that were created and then switched off
        // would not pass.
        Assert.InRange(list.Object.AllBelow<LabElementTest>(inactive: true).Count, 30, 50);
    }

    [Fact]
    public void WhoWritesTriesOutNoList()
    {
        Play("--workshop");
        _run.Tap("debug");
        _run.Tap("animated list");
        var list = _run.Host.Root.GetBelow<LABTest>()!;
        new UiBuilder(list.Object).Field(Place.At(0, 240, 200, 60), "a name");
        _run.Step();
        _run.Tap("a name");
        // The same key fills the list with a hundred entries when no field is being written in.
        _run.Press(Key.F);
        _run.Run(1);
        Assert.True(list.LayoutAnimator.IsEmpty());
    }

    /// <summary>
    /// A popup is found by a short name or by the name of its class. An unknown name opens nothing,
    /// so both sides of the comparison are null.
    /// </summary>
    [Theory, InlineData("bag", typeof(BagPopupBehaviour)), InlineData("SettingsPopupBehaviour", typeof(SettingsPopupBehaviour))]
    [InlineData("nothing", null)]
    public void PopupsAreOpenedByTheirName(string written, Type? opened)
    {
        using var game = new Playing();
        game.Host.Get<Application>().Arguments = ["--workshop"];
        game.Enter();
        game.Run.Tap("debug");
        game.Run.Tap("popup");
        game.Run.Type(written);
        game.Run.Press(Key.Enter);
        game.Run.Run(.5);
        Assert.Equal(opened, game.Presentation.PopupManager.GetActualInstance()?.GetType());
    }

    [Fact]
    public void AnyPlaceIsChosenByItsName()
    {
        using var game = new Playing();
        game.Host.Get<Application>().Arguments = ["--workshop"];
        game.Enter();
        game.Run.Tap("debug");
        game.Run.Tap("choose a place");
        game.Run.Tap("debug");
        // Both conditions are needed, since the chooser may already be loaded while the location
        // is still there.
        game.Run.RunUntil(() =>
            game.Host.Get<SceneList>().IsLoaded(SceneLoader.SceneName.GameOrEditorSelectorScene)
            && !game.Host.Get<SceneList>().IsLoaded(SceneLoader.SceneName.LocationScene)
        );
        game.Run.Tap("any place");
        // The spaces around the name must be dropped, or no place with this id would be found.
        game.Run.Type($" {TestContent.Moor} ");
        game.Run.Tap("go there");
        // The view is null while no location is there, so the pattern asks for it first.
        game.Run.RunUntil(
            () =>
                game.Presentation.LocationInitializerManagerBehaviour is { } view
                && view.IsLocationInitialized()
                && view.GetLocationId().Id == TestContent.Moor,
            30
        );
        Assert.False(game.Host.Get<SceneList>().IsLoaded(SceneLoader.SceneName.GameOrEditorSelectorScene));
    }

    /// <summary>The one that was left for it when no name is written, or any other.</summary>
    [Theory, InlineData(""), InlineData(TestContent.Yard)]
    public void APlaceIsSetBackWhereItIsChosen(string written)
    {
        using var game = new Playing();
        game.Host.Get<Application>().Arguments = ["--workshop"];
        game.Enter();
        // Looked up anew at each call, because leaving and resetting the place may put other data
        // in its stead.
        TileSessionData Stone() => game.Presentation.GameModelContext.GetCurrentLocation()!.GetTileSessionData(new("stone8x6"))!;
        game.Run.Tap("debug");
        game.Run.Tap("dig all");
        game.Run.RunUntil(() => Stone().IsDestroyed, 20);
        // Puts the panel away, which is why it is tapped again before a place is chosen.
        game.Run.Tap("debug");
        game.Run.Run(2);
        game.TakeRewards();
        game.Run.Tap("debug");
        game.Run.Tap("choose a place");
        game.Run.Tap("debug");
        game.Run.RunUntil(() => game.Host.Get<SceneList>().IsLoaded(SceneLoader.SceneName.GameOrEditorSelectorScene));
        game.Run.Run(.5);
        game.Run.Tap("this place");
        game.Run.Type(written);
        game.Run.Tap("reset it");
        game.Run.Run(.5);
        // Goes back into the yard, the only way to see whether the reset has reached it.
        game.Run.Tap("the last place");
        game.Run.Run(1);
        game.Run.RunUntil(() => game.Presentation.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized(), 30);
        Assert.False(Stone().IsDestroyed);
    }

    /// <summary>
    /// The backend lets a developer do both: walk through walls, and begin a place anew. Who is impatient and asks again while it is being
    /// built still finds each thing once.
    /// </summary>
    [Fact]
    public void APlaceIsAsAtFirstAfterAReset()
    {
        using var game = new Playing();
        game.Host.Get<Application>().Arguments = ["--workshop"];
        var refused = new List<string>();
        game.Host.Log.Written += entry =>
        {
            if (entry.Text.Contains("refused"))
                lock (refused)
                    refused.Add(entry.Text[^60..]);
        };
        game.Enter();
        TileSessionData Stone() => game.Presentation.GameModelContext.GetCurrentLocation()!.GetTileSessionData(new("stone8x6"))!;
        game.Run.Tap("debug");
        game.Run.Tap("ghost walk");
        game.Run.Tap("dig all");
        game.Run.RunUntil(() => Stone().IsDestroyed, 20);
        game.Run.Tap("reset this location");
        // Waits for the moment when the next location exists but is not finished, so that the
        // second reset falls into the building.
        game.Run.RunUntil(() => game.Presentation.LocationInitializerManagerBehaviour is { } next && !next.IsLocationInitialized(), 30);
        game.Run.Tap("reset this location");
        game.Run.RunUntil(
            () => game.Presentation.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized() && !Stone().IsDestroyed,
            30
        );
        // Compared as text rather than by count, so that a failure shows the refusals themselves.
        Assert.Equal("", string.Concat(refused));

        game.Run.Tap("ghost walk");
        game.Run.Tap("reset this location");
        // Right after the tap the old view may still be there and initialized, and the wait below
        // would end at once.
        game.Run.Run(.5);
        game.Run.RunUntil(() => game.Presentation.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized(), 30);
        Vector4 ColorOf(string button) => game.Run.Shown(button).Get<Image>()!.Color;
        // "speed up" was not touched, so its colour is that of a tool that is off; ghost walk must
        // look the same after its second tap.
        Assert.Equal(ColorOf("speed up"), ColorOf("ghost walk"));
    }

    [Fact]
    public void WhoAsksForNoSuchValueGetsTheFirst()
    {
        var (names, choice) = (new DropdownWithDataWrapper<int>(), _run.Host.Create("Choice").Add<Choice>());
        foreach (int value in new[] { 7, 8, 9 })
            names.AddData(value, $"{value}", null);
        names.SetDataToDropdown(choice);
        names.SetSelectedData(9, choice);
        Assert.Equal(9, names.GetSelectedData(choice));
        // 5 is not among 7, 8 and 9, so the choice falls back to 7, although 9 was selected
        // before.
        names.SetSelectedData(5, choice);
        Assert.Equal(7, names.GetSelectedData(choice));
    }
}
