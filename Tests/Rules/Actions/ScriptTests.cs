using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Location;
using Xunit;
using static Quarrymoor.Model.GameModelContext;

namespace Quarrymoor.Rules.Actions;

public sealed class ScriptTests
{
    private static void On(LocationRows rows, long order, string actions) =>
        rows.TileTriggers.Add(new() { Id = $"{order}", TriggerId = order, TileIdRaw = "V1x0", EventRaw = "LeverWasEnabled", ActionsRaw = actions, DelaysRaw = "[0, 0]", SequenceRaw = "serial" });

    [Fact]
    public void ScriptsBeginInTheirOrderAndABrokenOneStopsNoOther()
    {
        var stretch = new Stretch(["@VDDD"], script: rows =>
        {
            On(rows, 7, """["third"]""");
            On(rows, 5, """["nowhere"]""");
            On(rows, 3, """["first", "later"]""");
            rows.Actions.Add(new() { Id = "first", NameString = "open_door", TileIdRaw = "D4x0" });
            rows.Actions.Add(new() { Id = "later", NameString = "juggle", TileIdRaw = "D4x0" });
            rows.Actions.Add(new() { Id = "third", NameString = "open_door", TileIdRaw = "D2x0" });
        });
        for (int i = 0; i < 2; i++) stretch.QueueManager.TriggerTile(stretch.Location.LocationDefinitions!, new("V1x0"), TriggerEventTypeEnum.LeverWasEnabled);
        Assert.Equal("D4x0 Open, D2x0 Open, D4x0 Open, D2x0 Open", stretch.Read());
        Assert.Equal(
        [
            "<color=#ff0000>WARNING</color> There are multiple triggers connected to tile Id: V1x0! Order of execution is not guaranteed!",
            "Scripts of stretch want to juggle, which nobody can do.",                  // once
        ], stretch.Complaints.Where(c => !c.Contains("nowhere")).Distinct());
        Assert.Equal((1, 2), (stretch.Complaints.Count(c => c.Contains("juggle")), stretch.Complaints.Count(c => c.Contains("nowhere"))));
    }

    [Theory]
    [InlineData("call_actions", null)]
    [InlineData("enable_lever", "V1x0")]                                             // which calls it again
    public void AScriptThatCallsItselfEndsWithALogLine(string name, string? tile)
    {
        var stretch = new Stretch(["@V"], script: rows =>
        {
            On(rows, 1, """["again"]""");
            rows.Actions.Add(new() { Id = "again", NameString = name, TileIdRaw = tile, ActionIdsRaw = """["again"]""", DelaysRaw = "[0]", SequenceRaw = "serial" });
        });
        stretch.Tap(1, 0).Run(2);
        Assert.Contains(stretch.Complaints, c => c.Contains("without end"));

        var called = new List<LocationActionDefinition>();
        var again = stretch.Location.LocationDefinitions!.GetLocationActionDefinition("again");
        LocationActionCallActions.AggregateCallActionsByDefinitionsRecursive(stretch.Location, again, called);
        Assert.Equal([again], called);
    }

    [Fact]
    public void ScriptsThatMultiplyAreStoppedBeforeTheGameIs()
    {
        var stretch = new Stretch(["@V"], script: rows =>
        {
            rows.TileTriggers.Add(new() { Id = "twice", TileIdRaw = "V1x0", EventRaw = "LeverWasEnabled", ActionsRaw = """["again", "again"]""", DelaysRaw = "[0.25, 0.25]", SequenceRaw = "parallel" });
            rows.Actions.Add(new() { Id = "again", NameString = "enable_lever", TileIdRaw = "V1x0" });
        });
        stretch.Tap(1, 0).Run(4);
        Assert.Contains(stretch.Complaints, c => c.Contains("without end"));
    }

    public static TheoryData<float, bool> Ends => new(new[] { 0, .25f, .75f, 1.75f, 3, 30 }.SelectMany(static s => new[] { (s, true), (s, false) }));

    /// <summary>The player leaves sooner or later, or the game is killed: the backend does what it was told took effect, and then plays the rest.</summary>
    [Theory, MemberData(nameof(Ends))]
    public void BothSidesEndWithTheSameState(float seconds, bool isKilled)
    {
        void Script(LocationRows rows)
        {
            On(rows, 1, """["call", "dig"]""");
            rows.Actions.Add(new() { Id = "call", NameString = "call_actions", ActionIdsRaw = """["off", "open", "never", "pull", "loot"]""", DelaysRaw = "[0, 0.5, 0, 0, 0]", SequenceRaw = "serial" });
            rows.Actions.Add(new() { Id = "off", NameString = "disable_action", ActionIdsRaw = """["never"]""", DelaysRaw = "[0]", SequenceRaw = "serial" });
            rows.Actions.Add(new() { Id = "never", NameString = "open_door", TileIdRaw = "D3x0" });
            rows.Actions.Add(new() { Id = "open", NameString = "open_door", TileIdRaw = "D2x0" });
            rows.Tiles.Find(t => t.IdRaw == "D2x0")!.DefinedInteractionPriceRaw = "[2]";                  // which a script takes too
            rows.Actions.Add(new() { Id = "pull", NameString = "switch_lever", TileIdRaw = "V9x0" });
            rows.Tiles.Find(t => t.IdRaw == "$10x0")!.DynamicLootRaw = """["gift"]""";
            rows.Loot.Add(new() { IdRaw = "gift", RewardsJson = $$"""{"Items":[{"Id":"1","Value":"{{(int)MaterialIdEnum.COINS}}","Amount":"7"}]}""" });
            rows.Actions.Add(new() { Id = "loot", NameString = "process_loot", TileIdRaw = "$10x0" });
            rows.Actions.Add(new() { Id = "dig", NameString = "destroy_tile", TileIdsRaw = """["x4x0", "x5x0"]""" });
            rows.TileTriggers.Add(new() { Id = "door", TileIdRaw = "D2x0", EventRaw = "DoorWasOpened", ActionsRaw = """["go"]""", DelaysRaw = "[0]", SequenceRaw = "serial" });
            rows.Actions.Add(new() { Id = "go", NameString = "move_actor", ActorIdRaw = "maud", TileIdRaw = "g8x0" });
            rows.AreaTriggers.Add(new() { Id = "area", TriggerAreaIdRaw = "area", EventRaw = "TriggerAreaWasEntered", ActionsRaw = """["gone"]""", DelaysRaw = "[0]", SequenceRaw = "serial" });
            rows.Actions.Add(new() { Id = "gone", NameString = "deactivate_actor", ActorIdRaw = "maud" });
        }
        var (game, backend) = (new Stretch(["@VDDxx.MaV$"], script: Script), new Stretch(["@VDDxx.MaV$"], script: Script));
        game.Tap(1, 0).Run(.25f + seconds);
        if (!isKilled) game.QueueManager.Leave();
        backend.Location.ProcessEnableLeverCommand(CommandProcessorType.Client, null, new("V1x0"), null);
        var scripts = new LocationScripts(backend.Model, backend.Location, []);
        scripts.After(new LeverSwitchInput(backend.Location.LocationDefinitionId, new("V1x0")));
        Assert.All(game.Notes, step => Assert.True(scripts.Follow((ScriptStep)step), $"{step}"));
        if (isKilled) game.QueueManager.Leave();
        else Assert.Empty(scripts.Waiting);
        new LocationScripts(backend.Model, backend.Location, Json.Read<List<WaitingScript>>(Json.Write(scripts.Waiting))!).End();
        Assert.False(game.Actor("maud").SessionData.Active);
        Assert.Equal((58, 7), (game.Amount(MaterialIdEnum.ENERGY), game.Amount(MaterialIdEnum.COINS)));
        Assert.Equal(Json.Write(game.Location.SessionData), Json.Write(backend.Location.SessionData));
        Assert.Equal(game.Model.MaterialsModelReadOnly.GetAllMaterials(), backend.Model.MaterialsModelReadOnly.GetAllMaterials());
    }

    /// <summary>The seconds at which each thing happens on the way out, with nothing to wait for and with a script that does not end.</summary>
    [Theory]
    [InlineData(false, "0 locked, 0.375 loading, 1.4375 unlocked, 1.4375 Location:UseEntrance")]
    [InlineData(true, "0 locked, 20.25 loading, 40.25 unlocked, 40.25 Location:UseEntrance")]
    public void TheWayOutStepByStep(bool busy, string story)
    {
        var stretch = new Stretch(["@.EM"], script: rows => rows.Actions.Add(new() { Id = "busy", NameString = "start_talk_to_actor", ActorIdRaw = "maud" }));
        if (busy) stretch.QueueManager.CreateAndStartActionsQueue(new(["busy"], [0], default), null, null);
        stretch.Read();
        var exit = new LocationComponentActionQueueParallel(stretch.Location, isSendingCommandToServer: true);
        exit.AddToActionQueue(new LocationActionRunExitSequence(stretch.With, stretch.Cell(0, 0), new("E2x0"), new("player")));
        stretch.QueueManager.AddAndStartActionQueue(exit);
        var told = new List<string>();
        for (int frame = 0; frame < 50 * 16; frame++)
        {
            foreach (string what in stretch.Read().Split(", ", StringSplitOptions.RemoveEmptyEntries)) told.Add($"{frame * Stretch.Frame:0.####} {what}");
            stretch.Run(Stretch.Frame);
        }
        Assert.Equal(story, string.Join(", ", told));
        Assert.Equal(busy ? 4 : 0, stretch.Complaints.Count(c => c.StartsWith("Exit sequence may fail!")));
    }
}
