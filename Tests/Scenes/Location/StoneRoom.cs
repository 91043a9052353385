using Quarrymoor.Content.Builder;

namespace Quarrymoor.Scenes.Location;

/// <summary>A room with stones that move, turn, and do both, built beside the content of the game: no location of the first act has them so close.</summary>
internal static class StoneRoom
{
    public const string Id = "stoneroom";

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

    private static readonly Lazy<string> Built = new(() =>
    {
        string folder = Directory.CreateTempSubdirectory("quarrymoor-stoneroom-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
        var findings = new Findings();
        var locations = ContentSources.Locations();
        locations[Id] = Plan;
        TableBuilder.Build(ContentSources.Tables(), ContentSources.Addresses(findings), Path.Combine(folder, "data.sqlite"), findings, locations);
        return findings.HasErrors ? throw new InvalidDataException(string.Join('\n', findings.All)) : folder;
    });

    public static string Folder => Built.Value;
}
