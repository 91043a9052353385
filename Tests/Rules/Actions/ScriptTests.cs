/*
 * Plays small scripted locations and checks what their scripts change, in which order, and how
 * they end. Each test draws a map as text, adds trigger and action rows to a Stretch, and sets the
 * rows going by the lever at V1x0, by starting a queue or by sending the player out. Tests of the
 * game alone read the log of changes and complaints. The others hand the game's noted steps to
 * LocationScripts on a second Stretch, which must accept each step and arrive at the same state.
 * PlayOnBothSides holds that second path, and the tests that use it then look only at the game it
 * returns.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Location;
using Xunit;
using static Quarrymoor.Model.GameModelContext;

namespace Quarrymoor.Rules.Actions;

public sealed class ScriptTests
{
    /// <summary>
    /// Ties a script to the lever at V1x0, with the order serving as row id and as TriggerId. The
    /// delays have two places, so callers pass one or two actions; a longer script goes in as a
    /// single call_actions row that brings its own delays. Two calls on the same rows need
    /// different orders, or their ids would clash.
    /// </summary>
    private static void On(LocationRows rows, long order, string actions) =>
        rows.TileTriggers.Add(
            new()
            {
                Id = $"{order}",
                TriggerId = order,
                TileIdRaw = "V1x0",
                EventRaw = "LeverWasEnabled",
                ActionsRaw = actions,
                DelaysRaw = "[0, 0]",
                SequenceRaw = "serial",
            }
        );

    [Fact]
    public void ScriptsBeginInTheirOrderAndABrokenOneStopsNoOther()
    {
        var stretch = new Stretch(["@VDDD"], script: rows =>
        {
            // The rows are added as 7, 5, 3, against their order, so a run that merely followed
            // the order of adding would open D2x0 first and fail.
            On(rows, 7, """["third"]""");
            // No action row has this id, so this script fails at looking up its action, while
            // "juggle" below is found but has a name that nothing carries out. The two kinds of
            // failure are reported differently.
            On(rows, 5, """["nowhere"]""");
            On(rows, 3, """["first", "later"]""");
            rows.Actions.Add(
                new()
                {
                    Id = "first",
                    NameString = "open_door",
                    TileIdRaw = "D4x0",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "later",
                    NameString = "juggle",
                    TileIdRaw = "D4x0",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "third",
                    NameString = "open_door",
                    TileIdRaw = "D2x0",
                }
            );
        });
        // The second round shows which complaints come back each time and which are held back
        // after the first.
        for (int i = 0; i < 2; i++)
            stretch.QueueManager.TriggerTile(stretch.Location.LocationDefinitions!, new("V1x0"), TriggerEventTypeEnum.LeverWasEnabled);
        // Script 3 opens D4x0 and then fails at "later", script 5 does nothing, and script 7 still
        // opens D2x0. The two rounds give that pair twice.
        Assert.Equal("D4x0 Open, D2x0 Open, D4x0 Open, D2x0 Open", stretch.Read());
        // Distinct folds repeats of the warning about several triggers on one tile, so this checks
        // the wording and not the number. The "nowhere" lines are left out here and counted below.
        Assert.Equal(
            [
                "<color=#ff0000>WARNING</color> There are multiple triggers connected to tile Id: V1x0! Order of execution is not guaranteed!",
                "Scripts of stretch want to juggle, which nobody can do.", // once
            ],
            stretch.Complaints.Where(c => !c.Contains("nowhere")).Distinct()
        );
        // An unknown action name is reported once over both rounds, a missing action row once in
        // each round.
        Assert.Equal((1, 2), (stretch.Complaints.Count(c => c.Contains("juggle")), stretch.Complaints.Count(c => c.Contains("nowhere"))));
    }

    /// <summary>
    /// Covers two ways round the same circle: an action that lists itself, and an action that
    /// enables the lever whose trigger starts it. The second can't be seen from the action rows
    /// alone, since it passes through the tile's event.
    /// </summary>
    [Theory]
    [InlineData("call_actions", null)]
    [InlineData("enable_lever", "V1x0")] // which calls it again
    public void AScriptThatCallsItselfEndsWithALogLine(string name, string? tile)
    {
        var stretch = new Stretch(["@V"], script: rows =>
        {
            // All delays in the circle are 0, so no time passes between one turn and the next.
            // Without a limit the run below would not return.
            On(rows, 1, """["again"]""");
            rows.Actions.Add(
                new()
                {
                    Id = "again",
                    NameString = name,
                    TileIdRaw = tile,
                    ActionIdsRaw = """["again"]""",
                    DelaysRaw = "[0]",
                    SequenceRaw = "serial",
                }
            );
        });
        stretch.Tap(1, 0).Run(2);
        Assert.Contains(stretch.Complaints, c => c.Contains("without end"));

        // Gathering the called actions walks the definitions without playing them and needs its
        // own stop. The list handed in collects the result, and an action that calls itself must
        // be in it just once.
        var called = new List<LocationActionDefinition>();
        var again = stretch.Location.LocationDefinitions!.GetLocationActionDefinition("again");
        LocationActionCallActions.AggregateCallActionsByDefinitionsRecursive(stretch.Location, again, called);
        Assert.Equal([again], called);
    }

    /// <summary>
    /// Here time does pass between the turns, but each "again" enables the lever and so starts two
    /// more. After 0.25 seconds there are 2, after 0.5 there are 4, and sixteen turns in 4 seconds
    /// would make 65536 in one turn. A limit that looks only at calls without a delay would miss
    /// this.
    /// </summary>
    [Fact]
    public void ScriptsThatMultiplyAreStoppedBeforeTheGameIs()
    {
        var stretch = new Stretch(["@V"], script: rows =>
        {
            rows.TileTriggers.Add(
                new()
                {
                    Id = "twice",
                    TileIdRaw = "V1x0",
                    EventRaw = "LeverWasEnabled",
                    ActionsRaw = """["again", "again"]""",
                    DelaysRaw = "[0.25, 0.25]",
                    SequenceRaw = "parallel",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "again",
                    NameString = "enable_lever",
                    TileIdRaw = "V1x0",
                }
            );
        });
        stretch.Tap(1, 0).Run(4);
        Assert.Contains(stretch.Complaints, c => c.Contains("without end"));
    }

    /// <summary>
    /// Six moments, each once with the game killed and once with the player leaving, make twelve
    /// cases. The short ones fall in the middle of delays and walks, and 30 gives the scripts time
    /// to finish by themselves.
    /// </summary>
    public static TheoryData<float, bool> Ends =>
        new(new[] { 0, .25f, .75f, 1.75f, 3, 30 }.SelectMany(static s => new[] { (s, true), (s, false) }));

    /// <summary>
    /// The player leaves sooner or later, or the game is killed: the backend does what it was told took effect, and then plays the rest.
    /// </summary>
    [Theory, MemberData(nameof(Ends))]
    public void BothSidesEndWithTheSameState(float seconds, bool isKilled)
    {
        // PlayOnBothSides hands this to two Stretches, so it runs twice. It must add the same rows
        // each time and create new row objects, or the two sides would differ or share rows.
        void Script(LocationRows rows)
        {
            // "dig" comes after "call" in a serial script, so its place among the steps depends on
            // the whole called list having run, its delay included.
            On(rows, 1, """["call", "dig"]""");
            // Delays go by position: the 0.5 belongs to "open". "off" must stand before "never",
            // since it disables that action before its turn comes; D3x0 then has to end alike on
            // both sides.
            rows.Actions.Add(
                new()
                {
                    Id = "call",
                    NameString = "call_actions",
                    ActionIdsRaw = """["off", "open", "never", "pull", "loot"]""",
                    DelaysRaw = "[0, 0.5, 0, 0, 0]",
                    SequenceRaw = "serial",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "off",
                    NameString = "disable_action",
                    ActionIdsRaw = """["never"]""",
                    DelaysRaw = "[0]",
                    SequenceRaw = "serial",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "never",
                    NameString = "open_door",
                    TileIdRaw = "D3x0",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "open",
                    NameString = "open_door",
                    TileIdRaw = "D2x0",
                }
            );
            rows.Tiles.Find(t => t.IdRaw == "D2x0")!.DefinedInteractionPriceRaw = "[2]"; // which a script takes too
            rows.Actions.Add(
                new()
                {
                    Id = "pull",
                    NameString = "switch_lever",
                    TileIdRaw = "V9x0",
                }
            );
            // The loot reaches the player by way of ids: process_loot names the tile, the tile
            // names "gift", and the loot row of that id holds the rewards.
            rows.Tiles.Find(t => t.IdRaw == "$10x0")!.DynamicLootRaw = """["gift"]""";
            // With two dollar signs only doubled braces are filled in, so the single braces of the
            // JSON stay as they are. The material is written as the number of its enum member.
            rows.Loot.Add(
                new() { IdRaw = "gift", RewardsJson = $$"""{"Items":[{"Id":"1","Value":"{{(int)MaterialIdEnum.COINS}}","Amount":"7"}]}""" }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "loot",
                    NameString = "process_loot",
                    TileIdRaw = "$10x0",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "dig",
                    NameString = "destroy_tile",
                    TileIdsRaw = """["x4x0", "x5x0"]""",
                }
            );
            // Starts a chain that the lever's script doesn't mention: opening D2x0 moves Maud from
            // x 7 to g8x0, stepping on that cell enters the area, and the area's trigger
            // deactivates her. Both sides have to follow such answers as well as the actions
            // listed.
            rows.TileTriggers.Add(
                new()
                {
                    Id = "door",
                    TileIdRaw = "D2x0",
                    EventRaw = "DoorWasOpened",
                    ActionsRaw = """["go"]""",
                    DelaysRaw = "[0]",
                    SequenceRaw = "serial",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "go",
                    NameString = "move_actor",
                    ActorIdRaw = "maud",
                    TileIdRaw = "g8x0",
                }
            );
            rows.AreaTriggers.Add(
                new()
                {
                    Id = "area",
                    TriggerAreaIdRaw = "area",
                    EventRaw = "TriggerAreaWasEntered",
                    ActionsRaw = """["gone"]""",
                    DelaysRaw = "[0]",
                    SequenceRaw = "serial",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "gone",
                    NameString = "deactivate_actor",
                    ActorIdRaw = "maud",
                }
            );
        }
        var game = PlayOnBothSides("@VDDxx.MaV$", Script, seconds, isKilled);
        // Maud is inactive only if the last link of the chain was reached, so this holds for the
        // game even when it was left at 0 seconds. The 7 coins are the amount in the loot row.
        Assert.False(game.Actor("maud").SessionData.Active);
        Assert.Equal((58, 7), (game.Amount(MaterialIdEnum.ENERGY), game.Amount(MaterialIdEnum.COINS)));
    }

    /// <summary>Everything that a script can do to things, in a row, and what they are like after it.</summary>
    [Theory, MemberData(nameof(Ends))]
    public void ScriptsChangeThings(float seconds, bool isKilled)
    {
        (string Do, string Tile, string After)[] all =
        [
            ("switch_blocker", "#2x0", "IsActivated False"),
            ("deactivate_linear_blocker", "B3x0", "IsActivated False"),
            ("deactivate_ladder", "L4x0", "IsActivated False"),
            ("activate_laser_source", "s5x0", "IsActivated True"),
            ("set_linear_blocker_states", "B3x0", "States 1"),
            ("increment_counter_by_value", "count", "Value 3"),
            ("enable_bool_counter", "yes", "IsEnabled True"),
            ("generate_random_value", "dice", "Generated 1"),
            ("toggle_draggability", "O6x0", "IsDraggable False"),
            ("enable_rotatability", "O6x0", "IsRotatable True"),
            ("rotate_set", "O6x0", "Rotation back"),
            ("move_draggable", "O6x0", "Position g10x0"),
            ("switch_water_valve_to_next_position", "v8x0", "WaterValvePosition 2"),
            ("add_height", "l7x0", "Height 3"),
            ("draggable_move_by_actor", "T11x0", "Position g13x0"),
            ("set_decoration_state", "sign", "PositionStateId aside"),
            ("hide_asset", "sign", "IsAssetHidden True"),
        ];
        // The characters stand where the ids in the table above expect them: "#" at 2, "O" at 6,
        // "T" at 11, Maud at 14 and the area at 15.
        var game = PlayOnBothSides(
            "@V#BLsOlvw.T..Ma",
            rows =>
            {
                // These four have no character on the map, so they are added as tile rows with ids
                // of their own.
                foreach (
                    var (id, type) in new[]
                    {
                        ("count", TileTypeEnum.Counter),
                        ("yes", TileTypeEnum.BoolCounter),
                        ("dice", TileTypeEnum.RandomCounter),
                        ("sign", TileTypeEnum.Decoration),
                    }
                )
                    rows.Tiles.Add(
                        new()
                        {
                            IdRaw = id,
                            LocationIdRaw = "stretch",
                            TileTypeRaw = (int)type,
                            MaxValue = 7,
                        }
                    );
                On(rows, 1, """["all"]""");
                // One row calls the whole table in its order, with one delay for each action.
                rows.Actions.Add(
                    new()
                    {
                        Id = "all",
                        NameString = "call_actions",
                        ActionIdsRaw = Json.Write(all.Select(static a => a.Do)),
                        DelaysRaw = Json.Write(all.Select(static _ => 0)),
                        SequenceRaw = "serial",
                    }
                );
                // The action's name is its row id too, so a name can stand in the table only once.
                // The rows are filled with the values of all kinds of action at once, and each
                // action is expected to use just those that concern it.
                foreach (var (name, tile, _) in all)
                    rows.Actions.Add(
                        new()
                        {
                            Id = name,
                            NameString = name,
                            TileIdRaw = tile,
                            ActorIdRaw = "maud",
                            DestinationTileIdRaw = name == "move_draggable" ? "g10x0" : "g13x0",
                            ActorDestinationTileIdRaw = "g15x0",
                            DecorationStatesRaw = name == "set_decoration_state" ? """["aside", "more"]""" : null,
                            Value = 3,
                            Height = 3,
                            RotationRaw = "back",
                            StatesRaw = """[{"Type":"left","IsWalkable":false}]""",
                        }
                    );
                // set_decoration_state gets both states: "aside" is the one the table looks for
                // afterwards, and "more" starts the "answer" action half a second later. That
                // delay leaves something to be played for those who go early.
                rows.DecorationStates.Add(new() { Id = "aside", PayloadRaw = """{"ActionType":0,"Time":1}""" });
                rows.DecorationStates.Add(new() { Id = "more", PayloadRaw = """{"ActionType":16,"Actions":["answer"],"Delays":[0.5]}""" });
                // each of those that scripts can answer is answered
                foreach (
                    var (tile, what) in new[]
                    {
                        ("count", "CounterWasChanged"),
                        ("yes", "BoolCounterWasChanged"),
                        ("dice", "CounterWasChanged"),
                        ("O6x0", "TileWasRotated"),
                        ("v8x0", "WaterValveWasSwitchedToNextPosition"),
                    }
                )
                    rows.TileTriggers.Add(
                        new()
                        {
                            Id = tile,
                            TileIdRaw = tile,
                            EventRaw = what,
                            ActionsRaw = """["answer"]""",
                            DelaysRaw = "[0]",
                            SequenceRaw = "serial",
                        }
                    );
                rows.AreaTriggers.Add(
                    new()
                    {
                        Id = "area",
                        TriggerAreaIdRaw = "area",
                        EventRaw = "TriggerAreaWasEntered",
                        ActionsRaw = """["answer"]""",
                        DelaysRaw = "[0]",
                        SequenceRaw = "serial",
                    }
                );
                // Each answer adds 1 to this counter, so a lost or doubled answer shows in its
                // final value.
                rows.Tiles.Add(
                    new()
                    {
                        IdRaw = "answers",
                        LocationIdRaw = "stretch",
                        TileTypeRaw = (int)TileTypeEnum.Counter,
                    }
                );
                rows.Actions.Add(
                    new()
                    {
                        Id = "answer",
                        NameString = "increment_counter_by_value",
                        TileIdRaw = "answers",
                        Value = 1,
                    }
                );
            },
            seconds,
            isKilled
        );
        // A refused or unknown action would leave a complaint, so this catches failures that the
        // properties below might not show.
        Assert.Empty(game.Complaints);
        Assert.All(all, a =>
        {
            // "Position g10x0" is split at the space into a property name and a value, so neither
            // may contain a space. The property is looked up by reflection, and a misspelt name
            // throws.
            var (tile, words) = (game.Location.GetTileSessionData(new(a.Tile))!, a.After.Split(' '));
            object? value = typeof(TileSessionData).GetProperty(words[0])!.GetValue(tile);
            // A list is compared by its length, so "States 1" means one state and says nothing of
            // what is in it. The action's name stands on both sides of the comparison only to show
            // in a failure which row it was.
            Assert.Equal(
                (a.Do, words[1]),
                (
                    a.Do,
                    value is System.Collections.ICollection list ? $"{list.Count}"
                    : value is TileId id ? id.Id
                    : $"{value}"
                )
            );
        });
        // Seven answers: the five tile triggers, the area that Maud enters at g15x0, and the
        // decoration state "more".
        Assert.Equal(7, game.Location.GetTileSessionData(new("answers"))!.Value);
        // draggable_move_by_actor has two destinations: the thing goes to g13x0, and Maud ends at
        // g15x0.
        Assert.Equal("g15x0", game.Actor("maud").SessionData.CurrentActiveTileDefinitionId.Id);
    }

    /// <summary>A script walks the player to a door and opens it; another one makes them stand still on the way.</summary>
    [Theory, MemberData(nameof(Ends))]
    public void WhoIsStoppedOnTheWayStopsNoScript(float seconds, bool isKilled)
    {
        var game = PlayOnBothSides(
            "......D/@V.....",
            static rows =>
            {
                On(rows, 1, """["walk", "open"]""");
                // This second script on the same lever runs beside the first and stops the player
                // half a second after the pull, while they are on the way from the lower row to
                // g5x1.
                rows.TileTriggers.Add(
                    new()
                    {
                        Id = "2",
                        TriggerId = 2,
                        TileIdRaw = "V1x0",
                        EventRaw = "LeverWasEnabled",
                        ActionsRaw = """["stop"]""",
                        DelaysRaw = "[0.5]",
                        SequenceRaw = "serial",
                    }
                );
                rows.Actions.Add(
                    new()
                    {
                        Id = "walk",
                        NameString = "move_actor",
                        ActorIdRaw = "player",
                        TileIdRaw = "g5x1",
                    }
                );
                rows.Actions.Add(
                    new()
                    {
                        Id = "open",
                        NameString = "open_door",
                        TileIdRaw = "D6x1",
                    }
                );
                rows.Actions.Add(new() { Id = "stop", NameString = "player_actor_stop" });
            },
            seconds,
            isKilled
        );
        // "open" follows "walk" in a serial script, so the door opens only if a walk cut short
        // still counts as ended. This has to hold for each moment of leaving, before the stop and
        // after it.
        Assert.True(game.Location.GetTileSessionData(new("D6x1"))!.IsOpened);
    }

    /// <summary>What one action does another one undoes, each by its name.</summary>
    [Theory, InlineData(0, true), InlineData(30, false)]
    public void ScriptsChangeThingsBack(float seconds, bool isKilled)
    {
        (string Tile, string Actions, string After)[] all =
        [
            ("#2x0", "deactivate_blocker activate_blocker", "IsActivated True"),
            ("E7x0", "activate_entrance deactivate_entrance", "IsActivated False"),
            ("B3x0", "activate_linear_blocker switch_linear_blocker", "IsActivated False"),
            ("L4x0", "switch_ladder activate_ladder set_ladder_states", "IsActivated True"),
            ("s5x0", "switch_laser_source_activation deactivate_laser_source", "IsActivated False"),
            ("O6x0", "disable_draggability enable_draggability", "IsDraggable True"),
            ("O6x0", "toggle_rotatability disable_rotatability", "IsRotatable False"),
            ("x8x0", "destroy_tile undestroy_tile", "IsDestroyed False"),
            ("D9x0", "lock unlock switch_lock", "IsLocked True"),
            ("V1x0", "disable_lever", "IsEnabled False"),
            ("count", "set_counter_value set_counter_value decrement_counter_by_value", "Value 0"),
            ("yes", "switch_bool_counter disable_bool_counter switch_bool_counter", "IsEnabled True"),
            ("fog", "enable_vision disable_vision", "IsEnabled False"),
            ("sign", "hide_asset show_asset switch_asset_visibility", "IsAssetHidden True"),
        ];
        // Flattens the table into single actions, keeping their order. Names such as
        // set_counter_value occur twice, so the rows take their index as id and not the name.
        var rowsInOrder = all.SelectMany(static a => a.Actions.Split(' ').Select(name => (name, a.Tile))).ToArray();
        var game = PlayOnBothSides(
            "@V#BLsOExDM",
            rows =>
            {
                foreach (
                    var (id, type) in new[]
                    {
                        ("count", TileTypeEnum.Counter),
                        ("yes", TileTypeEnum.BoolCounter),
                        ("fog", TileTypeEnum.Vision),
                        ("sign", TileTypeEnum.Decoration),
                    }
                )
                    rows.Tiles.Add(
                        new()
                        {
                            IdRaw = id,
                            LocationIdRaw = "stretch",
                            TileTypeRaw = (int)type,
                            MaxValue = 7,
                        }
                    );
                On(rows, 1, """["all"]""");
                rows.Actions.Add(
                    new()
                    {
                        Id = "all",
                        NameString = "call_actions",
                        SequenceRaw = "serial",
                        ActionIdsRaw = Json.Write(rowsInOrder.Select(static (_, i) => $"{i}")),
                        DelaysRaw = Json.Write(rowsInOrder.Select(static _ => 0)),
                    }
                );
                // The same Value serves setting and decrementing: the counter is set to 3, set to
                // 3 again, then lowered by 3, which gives the expected 0. Had setting added
                // instead, 3 would be left.
                for (int i = 0; i < rowsInOrder.Length; i++)
                    rows.Actions.Add(
                        new()
                        {
                            Id = $"{i}",
                            NameString = rowsInOrder[i].name,
                            TileIdRaw = rowsInOrder[i].Tile,
                            Value = 3,
                            StatesRaw = """[{"Type":"left","IsWalkable":false}]""",
                        }
                    );
            },
            seconds,
            isKilled
        );
        Assert.Empty(game.Complaints);
        Assert.All(all, a =>
        {
            var tile = game.Location.GetTileSessionData(new(a.Tile))!;
            string[] words = a.After.Split(' ');
            // Only the state after a row's last action is seen. For "yes" the three steps go to
            // enabled, disabled and enabled again, so the last switch has to start from what the
            // step before it left.
            Assert.Equal((a.Actions, words[1]), (a.Actions, $"{typeof(TileSessionData).GetProperty(words[0])!.GetValue(tile)}"));
        });
    }

    /// <summary>The game may only say of somebody who was stopped that they stand where they could have come.</summary>
    [Theory, InlineData(0, 1, true), InlineData(3, 0, false), InlineData(99, 0, false)]
    public void NobodyIsStoppedBehindAWall(int x, int z, bool isPossible)
    {
        // The "#" at x 2 in both rows cuts the map in two: x 0 and 1 can be reached from the
        // player, x 3 can't, and x 99 is not on the map.
        var backend = new Stretch(["..#.", "@V#."], script: static rows =>
        {
            On(rows, 1, """["walk"]""");
            rows.Actions.Add(
                new()
                {
                    Id = "walk",
                    NameString = "move_actor",
                    ActorIdRaw = "player",
                    TileIdRaw = "g1x1",
                }
            );
        });
        var (place, scripts) = (backend.Location.LocationDefinitionId, new LocationScripts(backend.Model, backend.Location, []));
        // The lever has to change on the backend first, then After makes its script wait. Only a
        // waiting script has steps that Follow can accept, so "walk" must also begin before it can
        // end.
        backend.Location.ProcessEnableLeverCommand(CommandProcessorType.Client, null, new("V1x0"), null);
        scripts.After(new LeverSwitchInput(place, new("V1x0")));
        Assert.True(scripts.Follow(new(place, ScriptStepType.Began, "walk")));
        // Cell is where the game says the walk ended. It need not be the target g1x1: g0x1 is
        // accepted because the player could have come there.
        Assert.Equal(isPossible, scripts.Follow(new(place, ScriptStepType.Ended, "walk", Cell: new(x, 0, z))));
        // A refused step must leave no trace, so the player still stands at g0x0.
        Assert.Equal(isPossible ? $"g{x}x{z}" : "g0x0", backend.Player.SessionData.CurrentActiveTileDefinitionId.Id);
    }

    /// <summary>The tune, an air that goes on and a bell that rings once, and what the next visit hears of them.</summary>
    [Theory]
    [InlineData("stop air", "tune 1, air -, bell -"), InlineData("stop air, play air", "tune 1, air 0.5, bell -")]
    [InlineData("play bell", "tune 1, air 0.5, bell -"), InlineData("volume air", "tune 1, air 0.25, bell -")]
    [InlineData("silence tune", "tune -, air 0.5, bell -"), InlineData("silence tune, switch bell", "bell 1, air 0.5, bell -")]
    [InlineData("lower tune", "tune 0.25, air 0.5, bell -")]
    public void ScriptsChangeSounds(string actions, string heard)
    {
        // The first word of a step picks the kind of action and the second the sound. "play",
        // "stop" and "volume" act on sounds, "silence", "switch" and "lower" on the music.
        var types = new Dictionary<string, ActionSoundTypeEnum>
        {
            ["play"] = ActionSoundTypeEnum.SoundPlay,
            ["stop"] = ActionSoundTypeEnum.SoundStop,
            ["volume"] = ActionSoundTypeEnum.SoundSetVolume,
            ["silence"] = ActionSoundTypeEnum.MusicStop,
            ["switch"] = ActionSoundTypeEnum.MusicSwitch,
            ["lower"] = ActionSoundTypeEnum.MusicSetVolume,
        };
        string[] steps = actions.Split(", ");
        var game = PlayOnBothSides(
            "@V",
            rows =>
            {
                rows.Location.PayloadRaw = """{"Music":{"DefaultMusicAssetId":"tune"}}""";
                foreach (
                    var (sound, payload) in new[]
                    {
                        ("tune", """{"SoundTypeRaw":2,"IsLooping":true}"""),
                        ("air", """{"IsLooping":true,"PlaysOnLocationEntered":true,"Volume":0.5}"""),
                        ("bell", "{}"),
                    }
                )
                {
                    rows.Sounds.Add(new() { IdRaw = sound, PayloadRaw = payload });
                    rows.Tiles.Add(
                        new()
                        {
                            IdRaw = sound,
                            LocationIdRaw = "stretch",
                            TileTypeRaw = (int)TileTypeEnum.Decoration,
                        }
                    );
                }
                // The step text, such as "stop air", is also the id of its action row, so the list
                // of steps can be written out as the list of actions.
                On(rows, 1, Json.Write(steps));
                foreach (string step in steps)
                {
                    // Each step carries the volume 0.25, though only "volume" and "lower" should
                    // use it. "stop air, play air" ends at 0.5, the volume of the sound itself,
                    // and would show 0.25 if playing took it from the step.
                    var wanted = ActionSoundPayload.Create();
                    (wanted.ActionSoundTypeRaw, wanted.Volume) = ((int)types[step.Split(' ')[0]], .25f);
                    wanted.AddSoundAssetId(new(step.Split(' ')[1]));
                    rows.Actions.Add(
                        new()
                        {
                            Id = step,
                            NameString = "sound_action",
                            PayloadRaw = Json.Write(wanted),
                        }
                    );
                }
            },
            1,
            isKilled: true
        );
        Assert.Empty(game.Complaints);
        // Each step is to be told exactly once, which the final state alone would not show.
        Assert.Equal(steps.Length, game.Told.Count(static t => t.StartsWith("sound")));
        // A sound that isn't playing is written as "-" whatever its volume. The bell doesn't loop,
        // so after "play bell" it still reads "-": the next visit is not to hear it again.
        static string Of(SoundAssetId id, SoundInstancedPayload sound) => $"{id.Id} {(sound.IsPlaying ? $"{sound.Volume}" : "-")}";
        SoundAssetId[] others = [new("air"), new("bell")];
        // The music is put first under the id it has now, followed by air and bell as plain
        // sounds. After "silence tune, switch bell" the bell therefore appears twice, as music at
        // volume 1 and as a sound that isn't playing.
        Assert.Equal(
            heard,
            string.Join(
                ", ",
                others
                    .Select(s => Of(s, game.Location.GetSound(s)))
                    .Prepend(Of(game.Location.GetMusic().MusicAssetId!, game.Location.GetMusic()))
            )
        );
    }

    /// <summary>The backend is started anew while Maud speaks: what comes after her words is not refused.</summary>
    [Fact]
    public void ATalkGoesOnInANewBackend()
    {
        var backend = new Stretch(["@VDM"], script: static rows =>
        {
            On(rows, 1, """["talk", "open"]""");
            rows.Actions.Add(
                new()
                {
                    Id = "talk",
                    NameString = "start_talk_to_actor",
                    ActorIdRaw = "maud",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "open",
                    NameString = "open_door",
                    TileIdRaw = "D2x0",
                }
            );
        });
        var (place, location) = (backend.Location.LocationDefinitionId, backend.Location);
        LocationScripts? scripts = null;
        // Stands for a restart: the new scripts know only what the waiting ones keep when written
        // to JSON and read back. The location and model are kept. The old scripts are read before
        // the variable is replaced, and the first call has none, so it starts with an empty list.
        LocationScripts Anew() =>
            scripts = new(backend.Model, location, scripts == null ? [] : Json.Read<List<WaitingScript>>(Json.Write(scripts.Waiting))!);
        location.ProcessEnableLeverCommand(CommandProcessorType.Client, null, new("V1x0"), null);
        Anew().After(new LeverSwitchInput(place, new("V1x0")));
        Assert.True(Anew().Follow(new(place, ScriptStepType.Began, "talk")));
        // The talk gets no Ended step. The input that finishes it is processed by the model and
        // then given to After, which must match it to the waiting talk even in scripts that were
        // just read back.
        var end = new ActorFinishTalkToInput(place, PathData.Empty, new("player"), new("maud"));
        backend.Model.Process(end, CommandProcessorType.Client);
        Anew().After(end);
        // "open" may begin only once the talk is over, so its acceptance shows that the end of the
        // talk was noticed.
        Assert.True(Anew().Follow(new(place, ScriptStepType.Began, "open")));
        Assert.True(location.GetTileSessionData(new("D2x0"))!.IsOpened);
    }

    /// <summary>
    /// The player pulls the lever and leaves, or the game is killed; the backend follows and plays the rest, though it is started anew
    /// after each step. Both end alike.
    /// </summary>
    private static Stretch PlayOnBothSides(string map, Action<LocationRows> script, float seconds, bool isKilled)
    {
        // Two separate Stretches from the same map and rows: one is played, the other only
        // follows.
        var (game, backend) = (new Stretch(map.Split('/'), script: script), new Stretch(map.Split('/'), script: script));
        game.Tap(1, 0).Run(.25f + seconds);
        // Leaving before the notes are read puts the steps it causes among them, so the backend
        // hears of the whole script. It also has to bring the game to the end of its scripts,
        // since callers check the returned game even at 0 seconds.
        if (!isKilled)
            game.QueueManager.Leave();
        // The pull is no script step, so the backend is given it directly, before it follows the
        // notes.
        backend.Location.ProcessEnableLeverCommand(CommandProcessorType.Client, null, new("V1x0"), null);
        var scripts = new LocationScripts(backend.Model, backend.Location, []);
        scripts.After(new LeverSwitchInput(backend.Location.LocationDefinitionId, new("V1x0")));
        foreach (var step in game.Notes)
        {
            // The notes are followed in the order in which the game made them, and the text of a
            // refused step is shown in the failure.
            Assert.True(scripts.Follow((ScriptStep)step), $"{step}");
            // Whatever the scripts remember outside Waiting is lost here after each step, so state
            // that is needed later must be part of WaitingScript and survive JSON.
            scripts = new(backend.Model, backend.Location, Json.Read<List<WaitingScript>>(Json.Write(scripts.Waiting))!);
        }
        // A killed game leaves only now, after its notes were read, so the backend never hears of
        // these last steps and has to work them out itself in End. Otherwise the notes told
        // everything and nothing may still be waiting.
        if (isKilled)
            game.QueueManager.Leave();
        else
            Assert.Empty(scripts.Waiting);
        new LocationScripts(backend.Model, backend.Location, Json.Read<List<WaitingScript>>(Json.Write(scripts.Waiting))!).End();
        // Comparing the JSON covers the whole session data, so a new field that is written there
        // has to end alike on both sides too. Materials are kept apart from it and need their own
        // comparison.
        Assert.Equal(Json.Write(game.Location.SessionData), Json.Write(backend.Location.SessionData));
        Assert.Equal(game.Model.MaterialsModelReadOnly.GetAllMaterials(), backend.Model.MaterialsModelReadOnly.GetAllMaterials());
        return game;
    }

    /// <summary>
    /// The seconds at which each thing happens on the way out, with nothing to wait for and with a script that does not end.
    /// </summary>
    [Theory]
    [InlineData("", "0 locked, 0.375 loading, 1.4375 unlocked, 1.4375 Location:UseEntrance")]
    [InlineData("loop", "0 locked, 0.375 loading, 1.4375 unlocked, 1.4375 Location:UseEntrance")]
    [InlineData("talk", "0 locked, 20.25 loading, 40.25 unlocked, 40.25 Location:UseEntrance")]
    public void TheWayOutStepByStep(string busy, string story)
    {
        var stretch = new Stretch(["@.EM"], script: static rows =>
        {
            rows.Actions.Add(
                new()
                {
                    Id = "busy",
                    NameString = "start_talk_to_actor",
                    ActorIdRaw = "maud",
                }
            );
            // The rows are the same in the three cases; only the loop flag or the started talk
            // differs. The wheel's first click would come after 3 seconds, later than the exit is
            // done at 1.4375, so a loop must not hold the exit up.
            rows.Tiles.Add(
                new()
                {
                    IdRaw = "wheel",
                    LocationIdRaw = "stretch",
                    TileTypeRaw = (int)TileTypeEnum.Decoration,
                    DefaultDecorationStatesRaw = """["turns"]""",
                }
            );
            rows.DecorationStates.Add(new() { Id = "turns", PayloadRaw = """{"ActionType":16,"Actions":["clicks"],"Delays":[3]}""" });
            rows.Actions.Add(
                new()
                {
                    Id = "clicks",
                    NameString = "switch_lock",
                    TileIdRaw = "E2x0",
                }
            );
        });
        stretch.Location.GetTileSessionData(new("wheel"))!.IsLoopStarted = busy == "loop";
        // Nobody in this test finishes the talk, so its queue stays busy and the exit has to give
        // up waiting for it.
        if (busy == "talk")
            stretch.QueueManager.CreateAndStartActionsQueue(new(["busy"], [0], default), null, null);
        // Reading also empties the log, so what happened during the set-up doesn't get into the
        // story.
        stretch.Read();
        var exit = new LocationComponentActionQueueParallel(stretch.Location, isSendingCommandToServer: true);
        exit.AddToActionQueue(new LocationActionRunExitSequence(stretch.With, stretch.Cell(0, 0), new("E2x0"), new("player")));
        stretch.QueueManager.AddAndStartActionQueue(exit);
        var told = new List<string>();
        // A frame is a sixteenth of a second, so this plays 50 seconds, enough for the slowest
        // story at 40.25. The quick ones run on long after their end, and anything told later
        // would make them differ.
        for (int frame = 0; frame < 50 * 16; frame++)
        {
            // Reading comes before running, so what the start of the queue does at once is told at
            // 0. Something done while a frame runs is told with the time of the next: 0.375 is
            // frame 6.
            foreach (string what in stretch.Read().Split(", ", StringSplitOptions.RemoveEmptyEntries))
                told.Add($"{frame * Stretch.Frame:0.####} {what}");
            stretch.Run(Stretch.Frame);
        }
        Assert.Equal(story, string.Join(", ", told));
        // With the talk going on, the exit waits about 20 seconds before loading and 20 more
        // before unlocking, and warns four times in all. With the endless loop it must not warn.
        Assert.Equal(busy == "talk" ? 4 : 0, stretch.Complaints.Count(c => c.StartsWith("Exit sequence may fail!")));
    }
}
