using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>
/// A location as people draw it in <c>locations/NAME.yaml</c>: a map, its heights, what the letters mean, who is there, and what
/// happens. x runs right and z up: the last line of the map is row 0.
/// </summary>
public sealed class LocationPlan
{
    private readonly string[] _map, _heights;

    private LocationPlan(string id, string file, YamlMappingNode root)
    {
        (Id, File, Root) = (id, file, root);
        _map = Drawing("map");
        _heights = Drawing("heights");
        Width = _map.Select(r => r.Length).DefaultIfEmpty().Max();
    }

    public string Id { get; }
    public string File { get; }
    public YamlMappingNode Root { get; }
    public int Width { get; }
    public int Depth => _map.Length;

    /// <summary>The sign on a cell; fog where nothing is drawn.</summary>
    public char this[int x, int z] => z >= 0 && z < Depth && x >= 0 && x < _map[Depth - 1 - z].Length ? _map[Depth - 1 - z][x] : '~';

    /// <summary>Hundredths of a cell: 0, 38, 75, 113, 150.</summary>
    public int Height(int x, int z) => Depth - 1 - z is var row && row < _heights.Length && x < _heights[row].Length && char.IsDigit(_heights[row][x]) ? (int)MathF.Round((_heights[row][x] - '0') * 37.5f, MidpointRounding.AwayFromZero) : 0;

    /// <summary>The cells with a sign, row by row from the viewer away.</summary>
    public IEnumerable<(int X, int Z)> Cells(char sign) => from z in Enumerable.Range(0, Depth) from x in Enumerable.Range(0, Width) where this[x, z] == sign select (x, z);

    public string? Text(string name) => (Node(name) as YamlScalarNode)?.Value;
    public YamlNode? Node(string name) => Root.Get(name);
    public IEnumerable<KeyValuePair<string, YamlMappingNode>> Section(string name) =>
        (Node(name) as YamlMappingNode)?.Children.Select(c => KeyValuePair.Create(((YamlScalarNode)c.Key).Value!, c.Value as YamlMappingNode ?? [])) ?? [];

    public static LocationPlan? Read(string id, string text, Findings findings)
    {
        string file = $"Content/locations/{id}.yaml";
        if (Yaml.Read(file, text, findings) is not { } root) return null;
        if (root is not YamlMappingNode map || map.Get("map") is not YamlScalarNode)
        {
            findings.Error(file, 1, "A location begins with its map.");
            return null;
        }
        return new LocationPlan(id, file, map);
    }

    private string[] Drawing(string name) => (Text(name) ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries);
}
