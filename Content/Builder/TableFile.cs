using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder;

/// <summary>A row as it will stand in the database, with the lines that it came from.</summary>
public sealed class TableRow(int line)
{
    public int Line { get; } = line;
    public Dictionary<string, (object Value, int Line)> Cells { get; } = [];
    public object? this[string column] => Cells.TryGetValue(column, out var cell) ? cell.Value : null;
}

/// <summary>
/// One table as people write it: a list of rows in <c>tables/NAME.yaml</c>, only what differs from the default. Short forms
/// (rewards, lists, yes and no) become what the column holds.
/// </summary>
public sealed class TableFile
{
    private readonly Findings _findings;

    private TableFile(TableSchema schema, string file, Findings findings) => (Schema, File, _findings) = (schema, file, findings);

    public TableSchema Schema { get; }
    public string File { get; }
    public List<TableRow> Rows { get; } = [];

    public static TableFile Read(TableSchema schema, string file, string? text, ItemNames items, Findings findings)
    {
        var table = new TableFile(schema, file, findings);
        if (text == null || Yaml.Read(file, text, findings) is not { } root) return table;
        if (root is not YamlSequenceNode rows) findings.Error(file, root.Line(), "A table is a list of rows.");
        else foreach (var row in rows) table.Add(row, items);
        return table;
    }

    public void Error(int line, string text) => _findings.Error(File, line, text);

    private void Add(YamlNode node, ItemNames items)
    {
        if (node is not YamlMappingNode map)
        {
            Error(node.Line(), "A row is a list of names and values.");
            return;
        }
        var row = new TableRow(node.Line());
        foreach (var (name, value) in map.Children)
        {
            string key = ((YamlScalarNode)name).Value!;
            var column = Schema.Columns.FirstOrDefault(c => c.Name == key || c.Column.Holds != null && c.Name == key + "s");
            if (column == null) Error(name.Line(), $"{Schema.Name} has no column \"{key}\".");
            else if (Convert(column, value, items) is { } cell) row.Cells[column.Name] = (cell, value.Line());
        }
        foreach (var key in Schema.Keys.Where(k => !row.Cells.ContainsKey(k.Name))) Error(row.Line, $"The row has no {key.Name}.");
        Rows.Add(row);
    }

    private object? Convert(ColumnSchema column, YamlNode value, ItemNames items)
    {
        try { return Cells.Convert(column, value, items); }
        catch (FormatException e)
        {
            Error(value.Line(), $"{column.Name}: {e.Message}");
            return null;
        }
    }
}
