/*
 * Adds two small rooms to the shipped locations and builds them all into one temporary folder,
 * once, at the first use of Folder. In the light room the yellow source at (1, 2) shines along its
 * row to the mirror at (5, 2), whose column leads up to the yellow lamp at (5, 5). The red source
 * at (2, 1), the glass at (2, 3) and the blue lamp at (2, 5) share a column, and the glass turns
 * colour 1 into the 3 that the lamp wants. Moving any of them in the map breaks such a line.
 */
using Quarrymoor.Content.Builder;

namespace Quarrymoor.Scenes.Location;

/// <summary>Rooms with stones that move, turn, and do both, and with light: built beside the content of the game, since no location of the first act has them so close.</summary>
internal static class StoneRoom
{
    /// <summary>
    /// Both ids are keys among the locations. They must differ from those of the game, or a room
    /// would replace a place instead of standing beside it.
    /// </summary>
    public const string Id = "stoneroom", Light = "lightroom";

    /// <summary>Yellow light waits for a mirror that one tap turns; red light leaves a glass that can be moved, and is blue.</summary>
    private const string LightPlan = """
        name: Light Room
        map: |
          ###E#G##
          #.b..y.#
          #......#
          #.F....#
          #s...m.#
          #.r....#
          ####A###
        heights: |
          00000000
          00000000
          00000000
          00000000
          00000000
          00000000
          00000000
        things:
          A: {}
          E: { tile: Entrance, name: out, asset: Tile/entrance, is_enabled: true, target_location_id: gatehouseyard, visit_tile_id: g3x5 }
          G: { tile: Door, name: gate, asset: Tile/door, locked: true }
          s: { tile: LaserSource, name: yellow, asset: Tile/lasersource, turn: 90, is_enabled: true, front_light_color_id: 2 }
          r: { tile: LaserSource, name: red, asset: Tile/lasersource, is_enabled: true, front_light_color_id: 1 }
          m: { tile: LaserMirror, name: mirror, asset: Tile/mirror, turn: 270, rotatable: true }
          F: { tile: LaserFilter, name: glass, asset: Tile/filter, draggable: true, from_light_color_ids: [1, 2], to_light_color_ids: [3, 4] }
          b: { tile: LaserTarget, name: bluelamp, asset: Tile/lasertarget, front_light_color_id: 3 }
          y: { tile: LaserTarget, name: yellowlamp, asset: Tile/lasertarget, front_light_color_id: 2 }
        actors:
          player: { type: player, asset: people/Actor/surveyor }
        scripts:
          - { on: LaserTargetWasActivated yellowlamp, do: [open_door gate] }
        """;

    /// <summary>
    /// Each of the three does something else: B at (2, 3) can only be dragged, T at (1, 1) only
    /// turned, and N at (4, 1) both. Cells count from 0 at the left and the bottom, and tests tap
    /// them by number, so a row or column more shifts what they hit. All three start with the side
    /// front, from which the turns are counted.
    /// </summary>
    private const string Plan = """
        name: Stone Room
        map: |
          ###E##
          #....#
          #.B..#
          #....#
          #T..N#
          ##A###
        heights: |
          000000
          000000
          000000
          000000
          000000
          000000
        things:
          A: {}
          E: { tile: Entrance, name: out, asset: Tile/entrance, is_enabled: true, target_location_id: gatehouseyard, visit_tile_id: g3x4 }
          B: { tile: Draggable, name: moves, asset: Tile/block, draggable: true, initial_rotation: front, defined_interaction_price: [58] }
          T: { tile: Draggable, name: turns, asset: Tile/mirror, rotatable: true, initial_rotation: front, defined_interaction_price: [59] }
          N: { tile: Draggable, name: both, asset: Tile/mirror, draggable: true, rotatable: true, initial_rotation: front, defined_interaction_price: [58] }
        actors:
          player: { type: player, asset: people/Actor/surveyor }
        """;

    /// <summary>
    /// Lazy runs this once and keeps the result, or the exception, for all who ask later.
    /// </summary>
    private static readonly Lazy<string> Built = new(() =>
    {
        string folder = Directory.CreateTempSubdirectory("quarrymoor-stoneroom-").FullName;
        // The folder is shared by whoever reads it during the run, so it is removed only when the
        // process ends.
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
        var findings = new Findings();
        // Locations hands over the places by id; the two rooms are put in before the build, which
        // takes whatever is there.
        var locations = ContentSources.Locations();
        (locations[Id], locations[Light]) = (Plan, LightPlan);
        TableBuilder.Build(ContentSources.Tables(), ContentSources.Addresses(findings), Path.Combine(folder, "data.sqlite"), findings, locations);
        // Looked at last, because Addresses and the build both write into findings. With errors
        // nobody gets the folder.
        return findings.HasErrors ? throw new InvalidDataException(string.Join('\n', findings.All)) : folder;
    });

    public static string Folder => Built.Value;
}
