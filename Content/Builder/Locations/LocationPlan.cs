using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>
/// A location as people draw it in <c>locations/NAME.yaml</c>; the README there explains the signs. x runs right and z up. The last line
/// of the map is row 0, unless "corner: 0 -1" says that it is row -1: so the map can grow on every side, and all that is written or
/// saved about a cell stays true.
/// </summary>
public sealed class LocationPlan
{
    private readonly string[] _map,
        _heights;
    private readonly (int X, int Z) _corner;

    private LocationPlan(string id, string file, YamlMappingNode root)
    {
        Id = id;
        File = file;
        Root = root;
        _map = Drawing("map");
        _heights = Drawing("heights");
        Width = _map.Max(r => r.Length);
        if (Node("corner") is { } corner)
            _corner = Numbers(corner.AsText(), corner);
    }

    public string Id { get; }
    public string File { get; }
    public YamlMappingNode Root { get; }
    public int Width { get; }
    public int Depth => _map.Length;

    /// <summary>The sign on a cell; fog where nothing is drawn.</summary>
    public char this[int x, int z] => z >= 0 && z < Depth && x >= 0 && x < _map[Depth - 1 - z].Length ? _map[Depth - 1 - z][x] : '~';

    /// <summary>The line of the file in which a row of the map stands.</summary>
    public int LineOf(int z) => Node("map")!.Line() + Depth - z;

    /// <summary>Hundredths of a cell: 0, 38, 75, 113, 150.</summary>
    public int Height(int x, int z) =>
        Depth - 1 - z is var row && row < _heights.Length && x < _heights[row].Length && char.IsDigit(_heights[row][x])
            ? (int)MathF.Round((_heights[row][x] - '0') * 37.5f, MidpointRounding.AwayFromZero)
            : 0;

    /// <summary>The cells with a sign, row by row from the viewer away.</summary>
    public IEnumerable<(int X, int Z)> Cells(char sign) =>
        from z in Enumerable.Range(0, Depth)
        from x in Enumerable.Range(0, Width)
        where this[x, z] == sign
        select (x, z);

    /// <summary>A cell as people write it, "5 9", as the game counts it.</summary>
    public (int X, int Z) Cell(YamlNode written) => Cell(written.AsText(), written);

    public (int X, int Z) Cell(string written, YamlNode at)
    {
        var (x, z) = Numbers(written, at);
        (x, z) = (x - _corner.X, z - _corner.Z);
        return x >= 0 && z >= 0 && x < Width && z < Depth
            ? (x, z)
            : throw new UnreadableException(at, $"The cell {written} lies outside the map.");
    }

    /// <summary>"5x9": for names of what stands there. They hold letters and digits only, so a minus becomes an m.</summary>
    public string NameOf((int X, int Z) cell) => $"{cell.X + _corner.X}x{cell.Z + _corner.Z}".Replace('-', 'm');

    public string? Text(string name) => Root.Text(name);

    public YamlNode? Node(string name) => Root.Get(name);

    public static LocationPlan? Read(string id, string file, string text, Findings findings)
    {
        if (Yaml.Read(file, text, findings) is not { } root)
            return null;
        LocationPlan? plan = null;
        if (root is YamlMappingNode map && map.Get("map") is YamlScalarNode { Value.Length: > 0 })
            findings.Try(file, 1, () => plan = new LocationPlan(id, file, map));
        else
            findings.Error(file, 1, "A location needs a map.");
        return plan;
    }

    private string[] Drawing(string name) => (Text(name) ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries);

    private static (int X, int Z) Numbers(string written, YamlNode at) =>
        written.Split(' ') is [var a, var b] && int.TryParse(a, out int x) && int.TryParse(b, out int z)
            ? (x, z)
            : throw new UnreadableException(at, $"\"{written}\" is no cell: write it as 5 9.");
}
