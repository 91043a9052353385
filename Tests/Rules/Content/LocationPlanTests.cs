/*
 * Builds the plan of a small room, mostly with one change at a time, and checks both what the
 * builder complains about and what it writes. Build runs TableBuilder over the room and the cellar
 * its door leads to, leaves databases in a temporary folder and returns the errors; Open reads
 * location-room.sqlite from there, so it needs a Build before it. The tests cover names that saved
 * games rely on, scripts, conditions, payloads, light and sounds. The last one builds the real
 * locations instead and compares the recorded names and the word list with the committed files.
 */
using Quarrymoor.Content.Builder;
using Quarrymoor.Content.Builder.Locations;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.DynamicParameters;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Content;

/// <summary>A small room with all that a saved game can know of, built out of its plan.</summary>
public sealed class LocationPlanTests : IDisposable
{
    /// <summary>
    /// Cells are counted from the left and from the bottom, both from 0: the 3 in the map is at 4 1
    /// and is called stone4x1, the 1 is stone3x2. The exit is reached only through the gate at 4 2,
    /// and stones lie before that, so the solution needs the lever and a broken stone. Tests change
    /// this text with Replace, which does nothing when the words are not found, so wording and
    /// spacing here are part of those tests.
    /// </summary>
    private const string Room = """
        name: Room
        find: { loot: 101, under: [4 1] }
        map: |
          ####E#
          #..1G#
          #L..3#
          ##A###
        things:
          A: {}
          E: { tile: Entrance, name: out, asset: Tile/entrance, is_enabled: true, target_location_id: cellar, entrance_id: out,
              arrive: 4 2 }
          G: { tile: Door, name: gate, asset: Tile/gate, locked: true }
          L: { tile: Lever, name: lever, asset: Tile/lever }
        furniture:
          1 2: { asset: Furniture/bench }
        actors:
          player: { type: player, asset: people/Actor/surveyor }
          maud: { at: 2 2, states: { waiting: { says: [YARD_MAUD_1] }, pleased: { says: [YARD_MAUD_2] } } }
        areas:
          corner: { cells: [3 1] }
        scripts:
          - on: LeverWasEnabled lever
            sequence: parallel
            do: [open_door gate]
          - name: greeting
            on: TriggerAreaWasEntered corner
            once: true
            do: [set_actor_state maud pleased]
        solution: [lever from 2 1, stone3x2, out]

        """;

    /// <summary>
    /// The other end of the way: its entrance is named out, which the room asks for with
    /// entrance_id, and it leads back to the room. Build adds it to each plan, since the room's
    /// target has to exist.
    /// </summary>
    private const string Cellar = """
        map: |
          #E#
          #A#
        things:
          A: {}
          E: { tile: Entrance, name: out, asset: Tile/entrance, target_location_id: room, arrive: 1 0 }
        actors:
          player: { type: player, asset: people/Actor/surveyor }
        solution: [out]

        """;

    /// <summary>
    /// A second Build in the same test writes to the same file names as the first.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Returns the errors without the warnings, so an empty list means that nothing stood in the
    /// way of the plan. names is handed over only where a test is about names that were saved
    /// before.
    /// </summary>
    private List<Finding> Build(string plan, SavedNames? names = null)
    {
        var findings = new Findings();
        var locations = new Dictionary<string, string> { ["room"] = plan, ["cellar"] = Cellar };
        // attic is announced as planned but has no plan, for the row in Broken that leads a door
        // there.
        TableBuilder.Build(
            ContentSources.Tables(),
            ContentSources.Addresses(findings) with
            {
                Planned = new HashSet<string> { "attic" },
            },
            Path.Combine(_folder, "data.sqlite"),
            findings,
            locations,
            names
        );
        return [.. findings.All.Where(f => !f.IsWarning)];
    }

    private LocationDefinitionsSQLite Open()
    {
        // The file is named after the key of the plan, here room.
        var definitions = new LocationDefinitionsSQLite(new SQLiteDataService(Path.Combine(_folder, "location-room.sqlite")));
        definitions.InitAll();
        return definitions;
    }

    [Fact]
    public void ARoomThatGrowsOnEverySideKeepsItsNames()
    {
        Assert.Empty(Build(Room));
        using var before = Open();
        // Where each tile has to lie afterwards: one cell further right and two further up, with
        // its name and references unchanged. ToDictionary takes the old values now, before the
        // second Build writes into the same folder.
        var places = before
            .GetLocationTileDefinitions()
            .ToDictionary(t => t.IdRaw, t => (t.PositionX + 1, t.PositionZ + 2, t.DefinedLootRaw, t.VisitTileIdRaw));
        // corner says which cell the lower left of the map is. With -1 -2 the numbers in the plan
        // keep their meaning, though a column on the left and two rows below are new. The rows
        // below have to be added first: once each row begins with ~, the text searched for here is
        // gone.
        string grown = Room.Replace("map: |\n", "corner: -1 -2\nmap: |\n").Replace("  ##A###\n", "  ##A###\n  ~~~~~~~~\n  ~~~~~~~~\n");
        foreach (string row in new[] { "####E#", "#..1G#", "#L..3#", "##A###" })
            grown = grown.Replace("  " + row, "  ~" + row);
        Assert.Empty(Build(grown));
        using var after = Open();
        // New cells are not in places and are left out; a tile that had lost its name would be
        // missing.
        Assert.Equal(
            places,
            after
                .GetLocationTileDefinitions()
                .Where(t => places.ContainsKey(t.IdRaw))
                .ToDictionary(t => t.IdRaw, t => (t.PositionX, t.PositionZ, t.DefinedLootRaw, t.VisitTileIdRaw))
        );
        // Saved scripts are found by these ids.
        Assert.Equal(before.GetLocationActionsDefinitions().Select(a => a.Id), after.GetLocationActionsDefinitions().Select(a => a.Id));
        // The name g2x2 follows the plan's 2 2, although that tile now lies at 3 4 when counted
        // from the new corner.
        Assert.Equal("g2x2", after.GetLocationActorDefinition(new("maud")).StartTileIdRaw);
        Assert.Equal("g3x1", Assert.Single(after.GetLocationTriggerAreaXTileDefinitions()).TileIdRaw);
    }

    [Fact]
    public void WhatIsSavedUnderAnOldNameIsFoundAgain()
    {
        // One saved name a line, behind its location. All three exist in Room, so the first build
        // has nothing to miss.
        const string names = "room greeting\nroom lever\nroom stone4x1\n";
        Assert.Empty(Build(Room, new(names)));
        LocationSessionData saved;
        // The block closes the database before the same file is built again.
        using (var definitions = Open())
        {
            saved = LocationFirstState.Create(definitions);
            // A saved game in which the stone is broken and the greeting has run once; both facts
            // have to be found again at the end.
            saved.GetTile(new("stone4x1"))!.IsDestroyed = true;
            saved.Actions!.Add(new("greeting") { CalledCount = 1 });
        }

        // the stone has moved, and the script is called otherwise: that must be said, or it is lost
        string changed = Room.Replace("under: [4 1]", "under: [3 1]")
            .Replace("#L..3#", "#L.3.#")
            .Replace("name: greeting", "name: hello")
            .Replace("stone3x2,", "stone3x1, stone3x2,");
        // The find, the map and the solution all follow the stone from 4 1 to 3 1, so that no
        // other finding joins these two. Only what stands before the colon is compared.
        Assert.Equal(["room greeting is gone", "room stone4x1 is gone"], Build(changed, new(names)).Select(f => f.Text.Split(':')[0]));
        // renamed leads from the old name to the new one, and with that both complaints go.
        Assert.Empty(Build(changed + "renamed: { stone4x1: stone3x1, greeting: hello }\n", new(names)));
        // a step that is misspelt takes no script away
        Assert.Single(Build(Room.Replace("[set_actor_state", "[set_actr_state"), new(names)));
        // This has to be the room from the build with renamed. The failed build in between must
        // not have replaced it, or stone3x1 and hello would be missing.
        using var now = Open();
        // Renew carries the saved state over to the new definitions, so what was noted for
        // stone4x1 comes back under stone3x1.
        var renewed = LocationFirstState.Renew(saved, now);
        Assert.True(renewed.GetTile(new("stone3x1"))!.IsDestroyed);
        // The count has to come along: the script has once: true, and with a count of 0 it would
        // pass for one that was never called.
        Assert.Equal(("hello", 1), (Assert.Single(renewed.Actions!).ActionDefinitionId, renewed.Actions![0].CalledCount));
    }

    [Fact]
    public void NoScriptCallsItself()
    {
        // ping has one step, which goes by the name of its script. pong has two, so its second
        // step gets a name made of the script and its words, pongcallactionsping.
        string room = Room.Replace(
            "solution:",
            "  - { name: ping, do: [call_actions pong] }\n  - { name: pong, do: [open_door gate, call_actions ping] }\nsolution:"
        );
        // The loop is told once for each step in it, beginning and ending with that step, hence
        // two findings for one loop.
        Assert.Equal(
            [
                "This calls itself and would never end: ping, pongcallactionsping, ping.",
                "This calls itself and would never end: pongcallactionsping, ping, pongcallactionsping.",
            ],
            Build(room).Select(static f => f.Text)
        );
        // ping still calls pong, but pong no longer calls back, so the chain ends.
        Assert.Empty(Build(room.Replace("call_actions ping", "open_door gate")));
    }

    /// <summary>What happens to a lever is not about an area.</summary>
    [Fact]
    public void AnAreaMayBeCalledLikeAThing() => Assert.Empty(Build(Room.Replace("areas:\n", "areas:\n  lever: { cells: [2 1] }\n")));

    [Fact]
    public void AStepAsksForMoreThanItsScript()
    {
        // One condition stands at the script and one at its step; neither may push the other
        // aside.
        Assert.Empty(
            Build(
                Room.Replace(
                    "do: [set_actor_state maud pleased]",
                    "if: is_tile_destroyed stone3x2\n    do: [{ do: set_actor_state maud pleased, if: is_actor_state_equal maud waiting }]"
                )
            )
        );
        using var definitions = Open();
        // A step carries the id of a single condition, so the two are joined under an
        // and_composite, and that is the id read here.
        int whole = definitions.GetLocationActionsDefinitions().Single(a => a.Name == "set_actor_state").ConditionId;
        Assert.Equal(LocationActionConditionTypeEnum.and_composite, definitions.GetLocationActionConditionDefinition(whole).ConditionType);
        // The script's condition comes first, then the step's own.
        Assert.Equal(
            [LocationActionConditionTypeEnum.is_tile_destroyed, LocationActionConditionTypeEnum.is_actor_state_equal],
            definitions.GetAllLocationActionConditionsByCompositeConditionId(whole).Select(c => c.ConditionType)
        );
    }

    [Fact]
    public void ScriptsThatHearTheSameAreCalledInTheirOrder()
    {
        // Puts a second script for the same event behind the one that opens the gate.
        Assert.Empty(
            Build(
                Room.Replace(
                    "  - name: greeting",
                    "  - { on: LeverWasEnabled lever, do: [set_actor_state maud pleased] }\n  - name: greeting"
                )
            )
        );
        using var definitions = Open();
        // Both scripts share one trigger for the lever. It has the sequence of the first, as the
        // second names none.
        var trigger = Assert.Single(definitions.GetLocationTileActionTriggerDefinitions());
        Assert.Equal("parallel", trigger.SequenceRaw);
        // Each id in the trigger stands for a script, whose first action is the step itself. It
        // takes two lookups to reach the step's name.
        Assert.Equal(
            ["open_door", "set_actor_state"],
            trigger.Actions.Actions.Select(id =>
                definitions.GetLocationActionDefinition(definitions.GetLocationActionDefinition(id).Actions.Actions[0]).Name
            )
        );
    }

    /// <summary>Nothing but the solution says that somebody waits there.</summary>
    [Fact]
    public void APlateIsTriedAsTheSolutionTriesIt()
    {
        // The gate now depends on the plate at 1 2; the lever has become a sign that sets nothing
        // off.
        string room = Room.Replace("{ tile: Lever,", "{ tile: Sign,")
            .Replace("corner: { cells: [3 1] }", "corner: { cells: [3 1] }\n  plate: { cells: [1 2] }")
            .Replace("on: LeverWasEnabled lever", "on: TriggerAreaWasEntered plate")
            .Replace("do: [open_door gate]", "do: [open_door gate, move_actor maud 2 1]")
            .Replace("at: 2 2", "at: 3 1");
        // From 2 1 the player never stands on the plate, so the gate stays shut and the step out
        // fails. The cell 1 2 also lies next to the sign at 1 1, and who reads it from there opens
        // the gate.
        Assert.Contains(Build(room), static f => f.Text.Contains("the way there is closed"));
        Assert.Empty(Build(room.Replace("lever from 2 1", "lever from 1 2")));
    }

    /// <summary>
    /// Each row holds words of Room, what replaces them, and a part of the finding that
    /// FindsWhatIsBroken expects. Replace changes every occurrence, so the words have to be long
    /// enough to hit only the place that is meant. Findings about the map name cells: "##A##3" sets
    /// a stone at x 5 in the bottom row, hence stone5x0, and the o in "#L.o3#" lies on 3 1.
    /// </summary>
    public static TheoryData<string, string, string> Broken =>
        new()
        {
            { "{ tile: Lever,", "{ tile: Sign,", "The player can lose the way out" },
            { "{ tile: Lever,", "{ tile: Counter,", "No view shows a Counter: it can't have an asset." },
            { "##A###", "##A##3", "Nobody ever gets to stone5x0" },
            { "on: LeverWasEnabled lever", "on: LeverWasEnabled lever, leaver", "Nothing here is called \"leaver\". Did you mean lever?" },
            { "on: LeverWasEnabled lever", "on: LeverEnabled lever", "Unknown event \"LeverEnabled\". Did you mean LeverWasEnabled?" },
            { "on: LeverWasEnabled lever", "on: LeverWasEnabled", "This is never heard. It is about a thing: on: LeverWasEnabled lever." },
            { "on: LeverWasEnabled lever", "on: LeverWasEnabled maud", "This is never heard. It is about a thing" },
            { "open_door gate", "opendoor gate", "Unknown action \"opendoor\". Did you mean open_door?" },
            { "open_door gate", "open_door", "Nobody says what open_door is about: open_door gate" },
            { "arrive: 4 2", "arrive: 0 0", "Nobody can stand on 0 0." },
            { "says: [YARD_MAUD_1]", "speaker: mand, says: [YARD_MAUD_1]", "Nobody is called \"mand\". Did you mean maud?" },
            { "[YARD_MAUD_1]", "[YARD_MAUD_0]", "The text YARD_MAUD_0 is missing" },
            { "locked: true", "unlock: 2 shells", "Nothing is named \"shells\"." },
            { "  L: {", "  M: {", "Nobody says what L is." },
            {
                "asset: Furniture/bench",
                "asset: Furniture/bench, payload: { ProjectedTexture: { TextureId: 9 } }",
                "Nothing has the number 9. There is: 1 - Worn ground, 2 - Moss"
            },
            { "asset: Furniture/bench", "asset: Furniture/throne", "There is no asset \"Furniture/throne\"." },
            { "  1 2: {", "  1 9: {", "The cell 1 9 lies outside the map." },
            { "entrance_id: out", "entrance_id: hatch", "cellar has no entrance \"hatch\"." },
            { "##A###", ".#A###", "The cell 0, 0 must not be ground." },
            { "#L..3#", "#L.o3#", "Nothing stands on 3 1, and yet nobody may walk there." },
            { "under: [4 1]", "under: [3 1]", "No cracked stone lies at 3x1 to hide a find." },
            { "    once: true", "    if: is_lever_on lever", "Unknown condition \"is_lever_on\"." },
            {
                "lever from 2 1, stone3x2",
                "lever from 2 2, stone3x2",
                "The solution ends at \"lever from 2 2\": it is out of reach from there."
            },
            { "stone3x2, out", "out", "The solution ends at \"out\": the way there is closed." },
            { "solution: [lever", "solution: [lewer", "Nothing here is called \"lewer\". Did you mean lever?" },
            { "lever from 2 1", "lever at 2 1", "is no step of a solution" },
            { "    sequence: parallel", "    sequenze: parallel", "Unknown word \"sequenze\". Did you mean sequence?" },
            { "solution:", "light: { MainLight_Angel: 30 }\nsolution:", "Unknown word \"MainLight_Angel\". Did you mean MainLight_Angle?" },
            { "furniture:", "furnitures:", "Unknown word \"furnitures\". Did you mean furniture?" },
            { "loot: 101", "loot: 991", "loot has no row 991." },
            { "locked: true", "defined_unlock_price: [77]", "interaction_price has no row 77." },
            {
                "G: { tile: Door, name: gate, asset: Tile/gate, locked: true }",
                "G: { tile: Chest, name: gate, asset: Tile/chest, loot: \"30: 1 level screw | 70: 2 coins\" }",
                "Either every player finds a part of an artifact in this chest, or nobody does."
            },
            { "open_door gate", "open_door gaet, gate", "Nothing here is called \"gaet\"." },
            { "locked: true", "locked: yes", "locked: \"yes\" is neither true nor false." },
            { "  A: {}", "  A: { grund: none }", "Unknown word \"grund\". Did you mean ground?" },
            { "loot: 101", "lot: 101", "Unknown word \"lot\". Did you mean loot?" },
            { "name: Room", "mood: act1-dey", "No light is called \"act1-dey\". Did you mean act1-day?" },
            { "name: lever", "value: 99999999999, name: lever", "value: \"99999999999\" is no whole number." },
            {
                "open_door gate",
                "{ do: open_door gate, payload: { IsDurationOverride: true, DurationOverrid: 2 } }",
                "Unknown word \"DurationOverrid\". Did you mean DurationOverride?"
            },
            {
                "open_door gate",
                "{ do: enable_lever lever, payload: { ActorId: mand } }",
                "Nothing here is called \"mand\". Did you mean maud?"
            },
            { "open_door gate", "{ do: set_height gate 3, payload: { SpeedRaw: 9 } }", "There is no Speed 9." },
            { "open_door gate", "{ do: set_height gate 3, payload: { SpeedRaw: fast } }", "SpeedRaw: This cannot stand here." },
            {
                "Furniture/bench",
                "Furniture/bench, payload: { StaticLight: { ColorRaw: orrange } }",
                "\"orrange\" is no colour: write it as \"#FFC93F\"."
            },
            { "maud: { at", "maude: { at", "Nobody is called \"maude\". Did you mean maud?" },
            { "    once: true", "    if: is_rotation_equal lever", "is_rotation_equal is followed by tile_id and rotation." },
            { "    once: true", "    if: is_player_material_amount_less_than 2 shells", "Nothing is named \"shells\"." },
            { "  - name: greeting\n    on", "  - on", "What happens once needs a name" },
            { "target_location_id: cellar", "target_location_id: celar", "No place is called \"celar\". Did you mean cellar?" },
            { "target_location_id: cellar, entrance_id: out", "target_location_id: attic", "attic is still to be built, so the way there" },
            { "open_door gate", "let gate sing", "gate cannot move by itself." },
            { "open_door gate", "let bench swing", "Nothing here is called \"bench\"." },
            { "open_door gate", "show_parts gate 2", "Tile/gate has no parts that could be hidden." },
            { "open_door gate", "look_at gaet for 0.8", "Nothing here is called \"gaet\". Did you mean gate?" },
            { "open_door gate", "look_att gate for 0.8", "Unknown action \"look_att\". Did you mean look_at?" },
            { "open_door gate", "slide gate in 2", "slide is written as \"slide crate to 5 3 in 2\"." },
            { "    once: true", "    if: is_quest_completed QUEST_77", "There is no quest \"QUEST_77\"." },
            { "    once: true", "    if: is_quest_objective_completed QUEST_1 soot", "QUEST_1 does not ask for that." },
            {
                "asset: Furniture/bench",
                "asset: Furniture/bench, over: snow",
                "There is no \"snow\" here. There is: worn ground, moss, soot, damp."
            },
        };

    /// <summary>Words fill the records that a payload would be written into.</summary>
    [Fact]
    public void WordsSayWhatRecordsWant()
    {
        // The slate takes the place of the bench at 1 2. Its height of .3 comes back below, when
        // it slides.
        string room = Room.Replace(
                "  1 2: { asset: Furniture/bench }",
                "  1 2: { asset: Furniture/tally, up: .3, decoration: slate, parts: none }"
            )
            .Replace("name: Room", "name: Room\nsounds: { tune: tune of puzzle, air: air of puzzle }\ncounters: { knocks: 0 }")
            .Replace(
                "do: [open_door gate]",
                "do: [open_door gate, show_parts slate 3, show_parts slate all, stop air, set_volume tune 0.3, look_at gate for 0.8,"
                    + " look_back in 0.6, slide slate to 3 2 in 2, turn slate to 90]"
            );
        Assert.Empty(Build(room));
        using var definitions = Open();
        // The actions come in the order of the plan, so the index is the place in the list of the
        // first script: 0 open_door, 1 and 2 show_parts, 3 stop, 4 set_volume, 5 look_at, 6
        // look_back, 7 slide, 8 turn. A step put in between moves all the numbers used below.
        var actions = definitions.GetLocationActionsDefinitions();
        // Reads what is written at the action itself, as for parts and sounds.
        T Payload<T>(int step)
            where T : ActionBasePayload => actions[step].GetPayload<T>()!;
        // Camera and movement are not at the action but in a decoration state that it points to,
        // and it must point to exactly one.
        T State<T>(int step)
            where T : LocationDecorationActionPayloadBase =>
            definitions.GetLocationDecorationStateDefinition(Assert.Single(actions[step].DecorationStates)).GetPayload<T>();

        // Parts are counted from 0 and the slate has 12 of them. Showing 3 leaves 0, 1 and 2
        // visible and hides 3 to 11.
        Assert.Equal([3, 4, 5, 6, 7, 8, 9, 10, 11], Payload<ActionAssetPayload>(1).AssetHiddenParts!.Parts);
        // Showing all is written as hiding none, without a list of parts.
        Assert.True(Payload<ActionAssetPayload>(2).AssetHiddenParts!.None);
        Assert.Equal(ActionSoundTypeEnum.SoundStop, Payload<ActionSoundPayload>(3).ActionSoundType);
        // tune counts as music, so its volume is set with a type for music, while air is stopped
        // as a sound.
        Assert.Equal(
            (ActionSoundTypeEnum.MusicSetVolume, .3f),
            (Payload<ActionSoundPayload>(4).ActionSoundType, Payload<ActionSoundPayload>(4).Volume)
        );
        Assert.Equal(
            (.8f, "gate"),
            (State<ActionPayloadCameraFocus>(5).Time, State<ActionPayloadCameraFocus>(5).FocusPosition!.TileId!.Id)
        );
        Assert.True(State<ActionPayloadCameraFocusReturnToNormal>(6).FocusBackToPlayer);
        // "to 3 2" gives x 3 and z 2. The .3 between them is the height from up, which the slide
        // has to keep, or the slate would drop to the floor.
        Assert.Equal((2, new(3, .3f, 2)), (State<ActionPayloadMove>(7).Time, State<ActionPayloadMove>(7).FinalPosition!.Absolute));
        Assert.Equal(90, State<ActionPayloadRotate>(8).FinalRotation.Y);
        // The slate comes from the furniture, and yet a step can name it like any tile.
        Assert.Equal("slate", Assert.Single(actions[8].TileIds!).Id);

        // a counter says how many: a step for each number, and only one of them is ever done
        Assert.Empty(Build(room.Replace("show_parts slate 3", "show_parts slate knocks")));
        // Opened anew, because definitions was opened on the build before this one.
        using var counted = Open();
        // Of 12 parts 0 to 12 can be shown, which makes 13 steps with a condition each.
        // "show_parts slate all" is an asset_action too, but depends on nothing and is kept out by
        // ConditionId != 0.
        Assert.Equal(13, counted.GetLocationActionsDefinitions().Count(static a => a.Name == "asset_action" && a.ConditionId != 0));
    }

    /// <summary>Also when it was written as a number.</summary>
    [Fact]
    public void NobodyAsksForAMovementThatAThingHasNot()
    {
        // The bench becomes a scale, and the script asks it for a state called sings, which Sings
        // has to supply.
        string room = Room.Replace("asset: Furniture/bench", "asset: Furniture/scale, decoration: scale")
            .Replace("do: [open_door gate]", "do: [open_door gate, { do: set_decoration_state sings, tile_id: scale }]");
        // Writes that state as a plain table row, where the movement is a number and not a word.
        // Only SlotId differs between the two builds.
        string Sings(int slot) =>
            $"rows: {{ location_decoration_state: [{{ id: sings, payload: {{ DataVersion: 1, ActionType: 12, SlotId: {slot} }} }}] }}\n";
        // Slot 0, swing, is the one movement the scale has, so 1 is refused and the finding lists
        // what there is.
        Assert.Equal("scale has no movement 1. It has: 0 swing.", Assert.Single(Build(room + Sings(1))).Text);
        Assert.Empty(Build(room + Sings(0)));
    }

    [Fact]
    public void APlaceChangesItsLight()
    {
        // Room ends with a line break, so another top-level word can follow it directly.
        Assert.Empty(Build(Room + "light: { MainLight_Angle: 30.5, FOW_TintBlur: 2, FadeFogRange: { x: -2, y: 1 } }\n"));
        using var definitions = Open();
        var light = definitions.GetLocationDefinition().UnlitPayload!;
        // These parameters are kept by number and type, and both are needed to get a value back.
        object? Value(AssetParameterNameEnum id, AssetParameterTypeEnum type) => light.UnlitExposedParameters!.GetValue((int)id, type);
        // FOW_TintBlur arrives in a member of its own, the angle and the range among the exposed
        // parameters, with x and y as one Vector2. FadeBlur is not in the plan and has to be .1
        // all the same.
        Assert.Equal(
            (2, .1f, 30.5f, new System.Numerics.Vector2(-2, 1)),
            (
                light.TintBlur,
                light.FadeBlur,
                Value(AssetParameterNameEnum.MainLight_Angle, AssetParameterTypeEnum.Float),
                Value(AssetParameterNameEnum.FadeFogRange, AssetParameterTypeEnum.Vector2)
            )
        );
    }

    /// <summary>Its sounds have a place in saved games as soon as a script can change them.</summary>
    [Theory, InlineData("air", null), InlineData("aire", "Nothing here is called \"aire\". Did you mean air?")]
    public void APlaceRemembersItsSounds(string sound, string? finding)
    {
        // The sound is named only inside a payload, so the names there have to be checked as well:
        // aire is found out although no word of the step mentions it.
        var findings = Build(
            "sounds: { air: air of puzzle }\n"
                + Room.Replace(
                    "do: [open_door gate]",
                    "do: [open_door gate, "
                        + $"{{ do: sound_action, payload: {{ DataVersion: 1, ActionSoundTypeRaw: 2, SoundAssetIds: [{sound}] }} }}]"
                )
        );
        // No finding counts as null, which is what the row with the right name expects.
        Assert.Equal(finding, findings.Count == 0 ? null : findings[0].Text);
        if (finding != null)
            return;
        // A sound that a script changes gets a tile of its own name, and the state of tiles is
        // what a saved game holds.
        using var definitions = Open();
        Assert.Equal(TileTypeEnum.Decoration, definitions.GetLocationTileDefinition(new("air"))?.TileType);
    }

    /// <summary>In plain words, and with the line where it is mended.</summary>
    [Theory, MemberData(nameof(Broken))]
    public void FindsWhatIsBroken(string text, string instead, string finding)
    {
        // Without this, a row whose words are no longer in Room would test the unchanged plan.
        Assert.Contains(text, Room);
        // Exactly one finding may contain the expected words; a mistake may lead to others beside
        // it.
        var found = Assert.Single(Build(Room.Replace(text, instead)), f => f.Text.Contains(finding));
        Assert.Equal("Content/locations/room.yaml", found.File);
        // Finding lines are counted from 1, the split text from 0.
        string line = Room.Replace(text, instead).Split('\n')[found.Line - 1];
        // What is reported need not lie where the text was changed: when L becomes M under things,
        // it is the L in the map that nobody explains. That is why the line "map:" and the row
        // with "L..3" pass as well. Of a replacement with several lines the first is looked for.
        Assert.True(
            line.Contains(instead.Split('\n')[0]) || line.StartsWith("map:", StringComparison.Ordinal) || line.Contains("L..3"),
            $"It points at: {line}"
        );
    }

    [Fact]
    public void AllThatSavedGamesKnowIsWrittenDown()
    {
        // The build adds to names whatever it meets that can be saved, so Text may be compared
        // only after it.
        var names = ContentSources.Names();
        var findings = new Findings();
        TableBuilder.Build(
            ContentSources.Tables(),
            ContentSources.Addresses(findings),
            Path.Combine(_folder, "data.sqlite"),
            findings,
            ContentSources.Locations(),
            names
        );
        Assert.True(
            names.Text == File.ReadAllText(ContentSources.NamesFile),
            "Something new can be saved. Run ./go names and commit Content/locations/names.txt."
        );
        // Renew gives back the same text when the word list in it is up to date, so any difference
        // means that the committed file lags behind the scripts' words.
        string readme = File.ReadAllText(WordList.File);
        Assert.True(
            WordList.Renew(readme) == readme,
            "Scripts can say something new. Run ./go names and commit Content/locations/README.md."
        );
    }
}
