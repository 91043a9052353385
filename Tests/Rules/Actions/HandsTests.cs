/*
 * Tests what a player's tap does to doors, levers, signs, chests, loose things and people, and how
 * a refusal shows. Each test builds a Stretch from a text map, may change its rows or model first,
 * then taps or talks and compares the log from Read. Entries beginning with "Location:" are
 * commands, the others are what is seen or heard in the scene. Rest lets things run out, while Run
 * passes a set time and is used where a test looks at a moment in between or where an open text
 * keeps the queue busy.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Actions;

/// <summary>What the player does to things, and how they learn that it cannot be done.</summary>
public sealed class HandsTests
{
    /// <summary>
    /// Each row holds a map, a change made before the tap, and the expected log. In the last row
    /// the tile is destroyed before the tap, and the tap then has to end without telling anything.
    /// </summary>
    public static TheoryData<string, Action<Stretch>, string> Refusals =>
        new()
        {
            { "@x", static s => Spend(s, 59), "player InteractDontKnow, out of energy" },
            { "@K", static _ => { }, "needs 107, player InteractDontKnow" },
            {
                "@V",
                static s => ((LocationModel)s.Location).ModifyTile(new("V1x0"), static t => t.IsLocked = true),
                "V1x0 is locked, player InteractDontKnow"
            },
            {
                "@x",
                static s => s.Location.ProcessActionDestroyTileCommand(Model.GameModelContext.CommandProcessorType.Client, new("x1x0")),
                ""
            },
        };

    private static void Spend(Stretch s, int energy) =>
        s.Model.MaterialsModel.RemoveMaterial(MaterialIdEnum.ENERGY, energy, MaterialsSourceTypeEnum.TILE);

    [Theory, MemberData(nameof(Refusals))]
    public void ARefusalIsSeenAndEndsTheTap(string map, Action<Stretch> before, string told)
    {
        var stretch = new Stretch([map]);
        before(stretch);
        stretch.Tap(1, 0).Run(1);
        Assert.True(stretch.QueueManager.PlayerActionQueue.IsEmpty());
        // Both sides are sorted, so the order of gesture and message is left open. An empty text
        // splits into one empty entry on either side, so a silent refusal compares equal.
        Assert.Equal(told.Split(", ").Order(), stretch.Read().Split(", ").Order());
    }

    [Fact]
    public void WhoCannotPayForATurnHasTheirHandsFree()
    {
        // The turn gets a price of 2, which the player cannot pay once Spend has taken their
        // energy.
        var stretch = new Stretch(["T@."], script: static rows =>
            rows.Tiles.Find(static t => t.IdRaw == "T0x0")!.DefinedInteractionPriceRaw = "[2]"
        );
        Spend(stretch, 60);
        stretch.Hold("T0x0");
        // The turn is queued directly while the thing is already held, so the refusal meets a
        // player whose hands are full.
        stretch.QueueManager.PlayerActionQueue.AddToActionQueue(stretch.TurnOf("T0x0"));
        stretch.QueueManager.PlayerActionQueue.Start();
        stretch.Rest();
        Assert.Null(stretch.Hands.DraggableData);
        // A hold is kept in two places, the player's hands and the tile's own data, and both have
        // to be cleared.
        Assert.Null(stretch.Location.GetTileSessionData(new("T0x0"))!.GrabbedBy);
        // Only the end is compared, because the entries from Hold have not been read yet.
        Assert.EndsWith("out of energy, Location:ReleaseDraggable, player InteractDontKnow", stretch.Read());
    }

    [Fact]
    public void WhoHasTheKeyOpensInOneTap()
    {
        var stretch = new Stretch(["@K"]);
        // The key is taken from the first entry of the price in the definitions, so the test does
        // not have to name the material.
        var key = stretch.Model.Definitions.GetInteractionPrice(new(20), false, null)!.Value.All[0];
        stretch.Model.MaterialsModel.AddMaterial((MaterialIdEnum)key.Value, 1, MaterialsSourceTypeEnum.TILE);
        stretch.Tap(1, 0).Rest();
        Assert.Equal("Location:DoorUnlock, Location:OpenDoor, player InteractDoor", stretch.Read());
    }

    [Fact]
    public void ALeverSpeaksAfterItsDelayAndTheScriptAnswersHereOnly()
    {
        var stretch = new Stretch(["@V.D"], script: rows =>
        {
            // This delay of 1 comes before the trigger's own delay of 0.5, so the door is due 1.5
            // after the lever.
            rows.Tiles.Find(t => t.IdRaw == "V1x0")!.Payload = """{"TriggerDelayPayload":{"Cooldown":1}}""";
            rows.TileTriggers.Add(
                new()
                {
                    Id = "t",
                    TileIdRaw = "V1x0",
                    EventRaw = "LeverWasEnabled",
                    ActionsRaw = """["open"]""",
                    DelaysRaw = "[0.5]",
                    SequenceRaw = "serial",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "open",
                    NameString = "open_door",
                    TileIdRaw = "D3x0",
                }
            );
        });
        // At 1.25 the lever's delay is over but the trigger's is not, so the door is still silent;
        // the next .5 brings the time to 1.75, past the 1.5.
        stretch.Tap(1, 0).Run(1.25f);
        Assert.Equal("Location:EnableLever, player InteractLever", stretch.Read());
        stretch.Run(.5f);
        // No "Location:" entry comes with the opening: the script's work is seen here but not sent
        // as a command of the player.
        Assert.Equal("D3x0 Open", stretch.Read());
        Assert.True(stretch.Location.GetTileSessionData(new("D3x0"))!.IsOpened);
    }

    [Fact]
    public void TheScriptDigsWithoutHandsAndWithoutPaying()
    {
        var stretch = new Stretch(["@..xxx"], script: rows => rows.Actions.Add(
                new()
                {
                    Id = "dig",
                    NameString = "destroy_tile",
                    TileIdsRaw = """["x3x0","x4x0","x5x0"]""",
                }
            ));
        // With the energy gone a tap would be refused, so the digging below shows that the script
        // pays nothing.
        Spend(stretch, 60);
        stretch.QueueManager.CreateAndStartActionsQueue(new(["dig"], [0], default), null, null);
        stretch.Run(1);
        Assert.Equal("x3x0 Dig, x4x0 Dig, x5x0 Dig", stretch.Read());
        // The action counts one call although it digs three tiles, and no tile is left towards the
        // level's progress.
        Assert.Equal(
            (1, 0),
            (stretch.Location.GetActionModelReadOnly("dig")!.SessionData.CalledCount, stretch.Location.GetRemainingTilesLevelProgress())
        );
        Assert.Empty(stretch.Complaints);
    }

    [Fact]
    public void ASignIsReadUntilItIsClosed()
    {
        var stretch = new Stretch(["@.S"]);
        // The open sign keeps the player's queue busy, so a set time is run here; Rest follows
        // once the popup is closed.
        stretch.Tap(2, 0).Run(5);
        Assert.Equal("Location:MoveTo, Location:ReadSign, sign SIGN", stretch.Read());
        Assert.False(stretch.QueueManager.PlayerActionQueue.IsEmpty());
        stretch.ClosePopup();
        stretch.Rest();
    }

    [Fact]
    public void ThingsAreTurnedLetGoAndPickedUp()
    {
        var stretch = new Stretch(["T@p"]);
        stretch.Tap(0, 0).Rest();
        Assert.Equal(("Location:RotateDraggable", "front"), (stretch.Read(), stretch.Location.GetTileSessionData(new("T0x0"))!.Rotation));
        var stone = stretch.QueueManager.GetTile(new("T0x0"));
        // The thing is put into the hands directly, without a grab and with no cells to push or
        // pull to. The next tap has to let go of it before it picks anything up, which is why the
        // release comes first in the log.
        stretch.Hands.SetDraggableData(
            new(
                new("T0x0"),
                stone.GetLevelComponentDraggable(),
                stone,
                stone.GetLevelComponentRotatable(),
                stone.GetLevelComponentMovable(),
                stretch.Cell(0, 0),
                [],
                [],
                false
            )
        );
        stretch.Tap(2, 0).Rest();
        Assert.Equal("Location:ReleaseDraggable, Location:PickUpTile, player InteractLever, p2x0 PickUp", stretch.Read());
        Assert.Null(stretch.Hands.DraggableData);
    }

    [Fact]
    public void ASpiritLeavesItsChestAtOnceAndTheLidFollows()
    {
        var stretch = new Stretch(["@P"], script: rows =>
        {
            // The tile names its loot row by id; that the row is also called P1x0 is what links
            // the two here.
            rows.Tiles.Find(t => t.IdRaw == "P1x0")!.DynamicLootRaw = """["P1x0"]""";
            rows.Loot.Add(
                new()
                {
                    IdRaw = "P1x0",
                    RewardsJson = """{"Items":[{"Id":"1","Value":"10286","Amount":"1"},{"Id":"1","Value":"10002","Amount":"50"}]}""",
                }
            );
        });
        // By .5 both commands are sent and both rewards shown, 1 and 50. The player's gesture and
        // the opening lid are still to come, and the Rest below brings them.
        stretch.Tap(1, 0).Run(.5f);
        Assert.Equal("Location:OpenPremiumChest, Location:ClaimPremiumChestLoot, loot 1, loot 50", stretch.Read());
        stretch.Rest();
        Assert.Equal("player InteractLever, P1x0 Open", stretch.Read());
    }

    // ---- talks

    [Fact]
    public void ATalkEndsProperlyWhateverHappensMeanwhile()
    {
        var stretch = new Stretch(["@M.."]);
        stretch.TalkTo("maud").Run(1);
        Assert.Equal("Location:StartTalkToActor, speech", stretch.Read());
        // The state changes in the middle of the talk, and finishing has to work all the same.
        stretch.Actor("maud").SessionData.State = new("never written");
        // the player has other plans: the talk is dropped
        stretch.Do(stretch.Walk(0, 0), new ActorActionTurnToCamera(stretch.With, stretch.Feet, 2));
        // The new actions have pushed the talk out before its speech is closed, and the finish may
        // still be told just once.
        stretch.Run(1);
        stretch.ClosePopup();
        Assert.Equal("Location:FinishTalkToActor", stretch.Read());
        // and drops nothing itself
        Assert.False(stretch.QueueManager.PlayerActionQueue.IsEmpty());
        // Closing the popup must leave the queue alone, because it now holds the player's new
        // plans rather than the talk.
        Assert.Null(stretch.Location.GetTalkingActorModelReadOnly());
        Assert.Empty(stretch.Complaints);
    }

    [Fact]
    public void ABubbleWaitsForNobodyAndBusyPeopleDoNotTalk()
    {
        var stretch = new Stretch(["@M.."], script: rows => rows.Actions.Add(
                new()
                {
                    Id = "walk",
                    NameString = "move_actor",
                    ActorIdRaw = "maud",
                    TileIdRaw = "g3x0",
                }
            ));
        stretch.Actor("maud").SessionData.State = new("bubble");
        stretch.TalkTo("maud").Rest();
        Assert.Equal("Location:StartTalkToActor, bubble", stretch.Read()); // its end is this side's business
        // The script sets her walking, and talking to her while she is on the move must tell
        // nothing at all.
        stretch.QueueManager.CreateAndStartActionsQueue(new(["walk"], [0], default), null, null);
        stretch.TalkTo("maud").Rest();
        Assert.Equal("", stretch.Read());
    }

    /// <summary>She steps aside, or leaves, while the player is on the way.</summary>
    [Theory]
    [InlineData(false, "4 0", "Location:MoveTo, Location:MoveTo, Location:StartTalkToActor, speech")]
    [InlineData(true, "3 0", "Location:MoveTo")]
    public void WhoeverHasWalkedOnIsFollowedAndNobodyTalksToAir(bool leaves, string at, string told)
    {
        // The lower row is z 0, so she stands at (4,0) and the player starts at (0,0). If she
        // leaves, the player still finishes the walk to (3,0) and no talk begins. If she steps up
        // to (4,1), a second walk leads to (4,0), next to her, and the talk starts there.
        var stretch = new Stretch(["......", "@...M."]);
        stretch.TalkTo("maud").Run(.5f);
        if (leaves)
            stretch.Location.ProcessActorDeactivateCommand(Model.GameModelContext.CommandProcessorType.Client, new("maud"));
        else
        {
            // Her figure in the scene and her place in the location are separate and have to be
            // moved together. The vector is x, height, z, so (4, 0, 1) matches Cell(4, 1).
            stretch.QueueManager.GetActor(stretch.Actor("maud")).GetLevelComponentMovable().SetPosition(new(4, 0, 1));
            stretch.Location.ProcessMoveToPositionCommand(
                Model.GameModelContext.CommandProcessorType.Client,
                stretch.Cell(4, 1),
                new("maud"),
                teleport: true
            );
        }
        // A set time is run because the speech stays open in one of the cases.
        stretch.Run(6);
        Assert.Equal((at, told), (stretch.At, stretch.Read()));
    }
}
