/*
 * Plays through whole sequences of player actions and checks the order of what was told as well as
 * the state at the end. The first test is one continuous walk in a small yard, where each tap
 * starts from where the last one ended, so its steps cannot be reordered. Read gives what was told
 * since the last Read, which is why it follows each deed. The second test fills the player's queue
 * by hand in a real location on a stage that shows nothing, and steps it until it is empty.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Rules.Location;
using Xunit;

namespace Quarrymoor.Rules.Actions;

/// <summary>A player who taps in a small location, in stepped time.</summary>
public sealed class PlayTests
{
    [Fact]
    public void FromTheStairsToTheWayOut()
    {
        var yard = new Stretch(["M..##$##", "...#..x#", "@#.L..DE"], ["00005555", "00005555", "00005555"]);
        yard.Tap(4, 0).Rest(); // around a corner, and up
        // Each entry is a cell and the yaw on it: 0 leads up the map, 90 to the right, 180 down.
        // The blocker at 1,0 forces the way through the row above, so seven cells are counted with
        // the start.
        Assert.Equal(("4 0", "0,0:0 0,1:90 1,1:90 2,1:180 2,0:90 3,0:90 4,0:90", 7), (yard.At, yard.Path, yard.Steps));
        Assert.Equal("player ClimbUp, Location:MoveTo", yard.Read());

        yard.Tap(6, 1).Rest();
        // The player stops at 5 1, beside the obstacle at 6 1, and does not step into its cell.
        Assert.Equal(("5 1", 58, 2), (yard.At, yard.Amount(MaterialIdEnum.ENERGY), yard.Amount(MaterialIdEnum.XP)));
        Assert.Equal("Location:MoveTo, Location:DestroyTile, player Dig, x6x1 Dig", yard.Read());

        yard.Tap(5, 2).Rest();
        // No MoveTo here: the chest at 5 2 is next to where the digging ended.
        Assert.Equal("Location:OpenChest, player InteractLever, $5x2 Open", yard.Read());

        // A fixed time instead of Rest, because the speech stays open until ClosePopup; the talk
        // is told as finished only after that.
        yard.TalkTo("maud").Run(20);
        Assert.Equal(("0 1", "player ClimbDown, Location:MoveTo, Location:StartTalkToActor, speech"), (yard.At, yard.Read()));
        yard.ClosePopup();
        yard.Rest();
        Assert.Equal("Location:FinishTalkToActor", yard.Read());

        yard.Tap(6, 0).Rest();
        Assert.Equal("player ClimbUp, Location:MoveTo, Location:OpenDoor, player InteractDoor", yard.Read());

        yard.Tap(7, 0).Rest();
        yard.Run(3);
        Assert.Equal("Location:MoveTo, locked, loading, unlocked, Location:UseEntrance", yard.Read());
        Assert.Equal(TestContent.Yard, yard.Model.PlayerModelReadOnly.LastVisitedLocationDefinitionId?.Id);
        // The one complaint allowed is about a chest that has no loot.
        Assert.DoesNotContain(yard.Complaints, c => !c.StartsWith("Chest without loot"));
    }

    /// <summary>The arrival in a real location, its scripts and a look around, with nothing on the screen.</summary>
    [Fact]
    public void AlsoWhereNobodyLooks()
    {
        var moor = new Moor();
        moor.Enter(TestContent.Moor, "in");
        var stage = new NullStage(moor.Model);
        stage.QueueManager.InitializeLocation(moor.Location);
        var (with, player, maud) = (
            new ActionBase.Parameters(stage, moor.Location),
            moor.Location.GetPlayerActorModelReadOnly()!,
            moor.Location.GetActorModelReadOnly(new("pell"))!
        );
        var body = stage.QueueManager.GetActor(player);
        var (inside, visit) = (new TileId("in"), moor.Location.LocationDefinitions!.GetLocationTileDefinition(new("in"))!.VisitTileId!);
        // The body is placed by hand before the actions are made, since the walk to the visit tile
        // has to start from the entrance.
        body.GetLevelComponentMovable().SetPosition(moor.Location.GetPositionWorld(inside));
        player.ResetTriggerAreas();
        // The order is that of an arrival: areas, waiting for the player, the walk in, the
        // entrance's own scripts, and only then the climb and the look at the other actor. All are
        // queued before Start.
        foreach (
            var action in new ActionBase[]
            {
                new ActorActionUpdateTriggerAreas(with, player, body.GetLevelComponentMovable()),
                new LocationActionWaitPlayerCharacterAvailable(with),
                new ActorActionMove(
                    with,
                    player,
                    body.GetLevelComponentActor(),
                    body.GetLevelComponentMovable(),
                    moor.Location.GetPositionGrid(visit),
                    ActorActionMove.InteractionAtTheEnd.No,
                    wasExecutedFromAction: true,
                    isLockControl: true
                ),
                new LocationActionTriggerEntranceEnterActions(with, inside),
                new ActorActionClimb(
                    with,
                    stage.QueueManager.GetTile(new("lever")).GetLevelComponentClimbable(),
                    body.GetLevelComponentActor(),
                    body.GetLevelComponentMovable()
                ),
                new ActorActionLookAt(with, body.GetLevelComponentActor(), stage.QueueManager.GetActor(maud)),
            }
        )
            stage.QueueManager.PlayerActionQueue.AddToActionQueue(action);
        stage.QueueManager.PlayerActionQueue.Start();
        int frames = 0;
        for (; !stage.QueueManager.PlayerActionQueue.IsEmpty(); frames++)
            stage.QueueManager.Update(1 / 16f);
        // At 1/16 second a frame, 34 to 68 frames are 2.125 to 4.25 seconds. The lower bound shows
        // that walk and climb take their time even with nothing on the screen.
        Assert.InRange(frames, 10 + 16 + 8, 68);
        Assert.Equal(visit, player.SessionData.CurrentActiveTileDefinitionId);
        var to = stage.QueueManager.GetActor(maud).Transform.Position - body.Transform.Position;
        // Yaw is measured from Z towards X, hence X comes first in Atan2: an actor straight along
        // X gives 90.
        Assert.Equal(MathF.Atan2(to.X, to.Z) * 180 / MathF.PI, body.GetLevelComponentMovable().GetRotationEuler().Y, 3);

        stage.QueueManager.TriggerTile(moor.Location.LocationDefinitions, new("lever"), TriggerEventTypeEnum.LeverWasEnabled);
        // No Update lies between trigger and check, so the door must be open in the model as soon
        // as the call returns.
        Assert.True(moor.Location.GetTileSessionData(new("door"))!.IsOpened);
    }
}
