/*
 * Builds a yard whose scripts react to the very stones that a player can grab, and plays it at
 * random from fixed seeds. The plan goes through SlowYard.Build, and each seed starts its own
 * Playing on the resulting folder. Tasks done by the inherited Work alternate with Leave, which
 * hands back the Playing for the next round. The test method asserts nothing itself, so a failure
 * has to come out of those helpers or of the game.
 */
using Quarrymoor.Scenes.Start;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>Whatever the player takes hold of, a script wants, too: stones are carried off, lifted and turned in their hands.</summary>
public sealed class MovingYardTests : BothSides
{
    /// <summary>
    /// The delays make scripts run into whatever the player does next: a released stone is locked
    /// after 0.4 and unlocked with a further delay of 2, and a grabbed turner is rotated while, in
    /// parallel, its draggability is toggled after 1. The two lever scripts undo each other: 100 is
    /// added to the lift and subtracted again, and the state away is set on the crates and unset.
    /// That state moves by (1, 0, 0), then by (0, 0, 1), and names the row back as its final
    /// rotation.
    /// </summary>
    private const string Plan = """
        name: Moving Yard
        map: |
          ~~~~E~~~~~
          ~###G####~
          ~#......#~
          ~#.B.a..#~
          ~#...a..#~
          ~#.M...T#~
          ~#..l.b.#~
          ~#L.....#~
          ~~~A~~~~~~
        heights: |
          0000000000
          0000000000
          0000000000
          0000000000
          0000000000
          0000000000
          0000000000
          0000000000
          0000000000
        things:
          A: {}
          M: {}
          a: {}
          E: { tile: Entrance, name: out, asset: Tile/entrance, is_enabled: true, target_location_id: heathersteps, entrance_id: in, arrive: 4 6 }
          G: { tile: Door, name: gate, asset: Tile/gate, locked: true }
          L: { tile: Lever, name: first, asset: Tile/lever }
          l: { tile: Lifter, name: lift, asset: Tile/lifter }
          B: { tile: Draggable, name: stone, asset: Tile/block, draggable: true, price: 1 energy }
          b: { tile: Draggable, name: light, asset: Tile/block, draggable: true }
          T: { tile: Draggable, name: turner, asset: Tile/mirror, draggable: true, rotatable: true }
        furniture:
          3 7: { asset: Furniture/crates, decoration: crates }
        actors:
          player: { type: player, asset: people/Actor/surveyor }
          maud:
            at: 3 4
            states:
              maudwelcome: { says: [YARD_MAUD_LATE] }
        areas:
          mat: { cells: [5 5, 5 6] }
        scripts:
          - name: welcome
            on: LocationWasVisited
            once: true
            do: [start_talk_to_actor maud]
          - on: DraggableWasReleased stone
            do: [{ do: lock stone, delay: 0.4 }, { do: unlock stone, delay: 2 }]
          - on: TriggerAreaWasEntered mat
            tile_ids: [stone]
            do: [{ do: move_draggable stone g2x6, delay: 0.2 }]
          - on: DraggableWasGrabbed light
            do: [{ do: draggable_move_by_actor maud g6x5 light g6x4, delay: 0.5 }, { do: draggable_move_by_actor maud g3x4 light g6x3, delay: 1 }]
          - on: DraggableWasGrabbed turner
            sequence: parallel
            do: [{ do: rotate_to turner, rotation_direction: right, rotation_steps: 3 }, { do: toggle_draggability turner, delay: 1 }]
          - on: LeverWasEnabled first
            sequence: parallel
            do: [{ do: add_height lift 100 }, { do: set_decoration_state away, tile_id: crates }, open_door gate]
          - on: LeverWasDisabled first
            do: [{ do: subtract_height lift 100 }, { do: unset_decoration_state away, tile_id: crates }]
        rows:
          location_decoration_state:
            - { id: away, payload: { DataVersion: 1, ActionType: 1, FinalRotationState: back, MovePath: [{ IsRelative: true, Time: 1, IsLookAtDestination: true, Position: { DecorationActionPositionTypeRaw: 1, Absolute: { x: 1, y: 0, z: 0 } } }, { IsRelative: true, Time: 1, Position: { DecorationActionPositionTypeRaw: 1, Absolute: { x: 0, y: 0, z: 1 } } }] } }
            - { id: back, payload: { DataVersion: 1, ActionType: 2, Time: 1, IsAxisY: true, FinalRotation: { x: 0, y: 180, z: 0 } } }
        solution: [first, out]
        """;

    /// <summary>
    /// Lazy, so that the three seeds share one folder. A plan with errors fails them all with the
    /// same exception, since Lazy keeps what its factory threw.
    /// </summary>
    private static readonly Lazy<string> Folder = new(static () => SlowYard.Build(Plan));

    [Theory, InlineData(1), InlineData(9), InlineData(10)]
    public void WhateverIsTakenOutOfSomebodysHandsIsWhereBothSidesSay(int seed)
    {
        // One generator serves the tasks and the ways of leaving: a single extra draw in Work
        // changes all that follows for that seed.
        var random = new Random(seed);
        var play = new Playing(content: Folder.Value);
        try
        {
            play.Enter();
            for (int round = 0; round < 5; round++)
            {
                for (int tasks = 0; tasks < 8; tasks++)
                    Work(play, random);
                // The next round must go on with the instance that comes back, not with the one
                // passed in.
                play = Leave(play, random.Next(3));
            }
        }
        finally
        {
            // A using variable cannot be reassigned, hence the finally: it disposes whichever
            // instance play holds at the end.
            play.Dispose();
        }
    }
}
