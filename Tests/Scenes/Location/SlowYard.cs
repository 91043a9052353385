/*
 * Builds complete game content in which the location gatehouseyard is replaced by a plan written
 * here. Build takes a plan, puts it among the shipped locations and writes all tables into a new
 * temporary folder; Folder does so once for the plan of this class, while other tests call Build
 * with plans of their own. A plan with errors never yields a folder, as the findings are turned
 * into an exception. The folders last until the process exits.
 */
using Quarrymoor.Content.Builder;

namespace Quarrymoor.Scenes.Location;

/// <summary>
/// The first place of the game, with scripts that take their time: people walk and talk, doors wait, and one thing starts another.
/// </summary>
internal static class SlowYard
{
    /// <summary>
    /// Cells are written as column and row, counted from 0 at the left and at the bottom: M stands
    /// in column 3, row 5 of the map, which is maud's "3 5", and the three a are the cells of mat.
    /// Whoever changes the map has to change these numbers too. The scripts form chains: leaving
    /// mat switches the lever second, which calls both and makes maud eager to talk, and the end of
    /// that talk switches the side door once more. The delays leave gaps in which a player can
    /// interfere.
    /// </summary>
    private const string Plan = """
        name: Slow Yard
        map: |
          ~~~~E~~~~~~
          ~###G##D###
          ~#....#..$#
          ~#.M..#...#
          ~#....-...#
          ~#..a...2.#
          ~#.aa...b.#
          ~#L...S..V#
          ~~~A~~~~~~~
        heights: |
          00000000000
          00000000000
          00000000000
          00000000000
          00000000000
          00000000000
          00000000000
          00000000000
          00000000000
        things:
          A: {}
          M: {}
          a: {}
          E: { tile: Entrance, name: out, asset: Tile/entrance, is_enabled: true, target_location_id: heathersteps, entrance_id: in, arrive: 4 6 }
          G: { tile: Door, name: gate, asset: Tile/gate, locked: true }
          D: { tile: Door, name: side, asset: Tile/door, locked: true }
          b: { tile: Door, name: hatch, asset: Tile/door, locked: true }
          L: { tile: Lever, name: first, asset: Tile/lever }
          V: { tile: Lever, name: second, asset: Tile/lever }
          S: { tile: Sign, name: sign, asset: Furniture/sign, loca_key: SIGN_YARD }
          $: { tile: Chest, name: chest, asset: Tile/chest, loot: 7 coins }
        actors:
          player: { type: player, asset: people/Actor/surveyor }
          maud:
            at: 3 5
            states:
              maudwelcome: { says: [YARD_MAUD_LATE, YARD_MAUD_1] }
              maudbubble: { is_bubble: true, says: [YARD_MAUD_2] }
              maudeager: { auto_start_talk: true, says: [YARD_MAUD_NINE] }
        areas:
          mat: { cells: [4 3, 3 2, 4 2] }
        scripts:
          - name: welcome
            on: LocationWasVisited
            once: true
            do: [start_talk_to_actor maud]
          - on: LeverWasEnabled first
            do: [{ do: open_door gate, delay: 0.5 }, move_actor maud g8x6, switch_door side, { do: process_loot chest, delay: 1 }, set_actor_state maud maudbubble, move_actor maud g3x5]
          - on: LeverWasDisabled first
            sequence: parallel
            do: [{ do: switch_door hatch, delay: 1.5 }, switch_door side]
          - on: TriggerAreaWasEntered mat
            do: [{ do: switch_door hatch, delay: 0.3 }, { do: switch_door side, if: is_tile_destroyed stone8x3 }]
          - on: TriggerAreaWasLeft mat
            do: [{ do: switch_lever second, delay: 2 }]
          - on: LeverWasEnabled second
            sequence: serial_start_with
            do: [{ do: call_actions both, delay: 0.4 }, { do: set_actor_state maud maudeager, delay: 0.4 }]
          - on: LeverWasDisabled second
            do: [set_actor_state maud maudwelcome]
          - on: TalkToActorWasFinished maud
            do: [{ do: switch_door side, delay: 0.7 }]
          - on: SignWasRead sign
            do: [call_actions both, start_talk_to_actor maud, close_door gate, { do: open_door gate, delay: 1 }]
          - name: both
            do: [switch_door hatch, { do: switch_door side, delay: 0.5 }]
        solution: [first, out]
        """;

    /// <summary>
    /// Built at the first use of Folder and only once, even when several test classes ask at the
    /// same time.
    /// </summary>
    private static readonly Lazy<string> Built = new(static () => Build(Plan));

    public static string Folder => Built.Value;

    /// <summary>The game as it is shipped, but it begins there.</summary>
    public static string Build(string plan)
    {
        // A new folder for each call, so that plans built side by side do not overwrite each
        // other's data.sqlite.
        string folder = Directory.CreateTempSubdirectory("quarrymoor-slowyard-").FullName;
        // Tests share a folder through static fields and none of them knows when it is the last,
        // so deleting waits for the end of the process.
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
        // The same object goes to Addresses and to TableBuilder, so the check at the end sees the
        // errors of both steps.
        var findings = new Findings();
        var locations = ContentSources.Locations();
        // The key is the id of a location that the game already has. Another key would add a place
        // beside it, and the game would begin where it usually does.
        locations["gatehouseyard"] = plan;
        TableBuilder.Build(
            ContentSources.Tables(),
            ContentSources.Addresses(findings) with
            {
                HasWholeStory = false,
            },
            Path.Combine(folder, "data.sqlite"),
            findings,
            locations
        );
        // Errors are only known after the build. They are thrown as one message with a line for
        // each finding, so a mistake in a plan can be read in the test's output.
        return findings.HasErrors ? throw new InvalidDataException(string.Join('\n', findings.All)) : folder;
    }
}
