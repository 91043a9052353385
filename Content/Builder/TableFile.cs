using System.Text.Json;
using Quarrymoor.Model.Values;
using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder;

/// <summary>A row as it will stand in the database, with the lines that it came from.</summary>
public sealed class TableRow(int line)
{
    public int Line { get; } = line;
    public Dictionary<string, (object Value, int Line)> Cells { get; } = [];

    /// <summary>Keys of texts that stand inside a document.</summary>
    public List<(string Key, int Line)> Texts { get; } = [];
    public object? this[string column] => Cells.TryGetValue(column, out var cell) ? cell.Value : null;

    /// <summary>A column as the record that it holds; none when it can't be read, which the check of the tables tells.</summary>
    public T? Read<T>(string column)
    {
        try
        {
            return this[column] is string text ? Json.Read<T>(text) : default;
        }
        catch (JsonException)
        {
            return default;
        }
    }

    public void Set(string column, object value, int line) =>
        Cells[column] = (
            value switch
            {
                bool yes => yes ? 1L : 0L,
                int i => (long)i,
                float f => (double)f,
                _ => value,
            },
            line
        );
}

/// <summary>
/// One table as people write it: a list of rows in <c>tables/NAME.yaml</c>, only what differs from the default. Short forms
/// (rewards, lists, yes and no) become what the column holds.
/// </summary>
public sealed class TableFile
{
    private readonly Findings _findings;

    private TableFile(TableSchema schema, string file, Findings findings)
    {
        Schema = schema;
        File = file;
        _findings = findings;
    }

    public TableSchema Schema { get; }
    public string File { get; }
    public List<TableRow> Rows { get; } = [];

    /// <summary>The file could not be read. That is reported once; other tables that name its rows are not reported as well.</summary>
    public bool IsUnreadable { get; private set; }

    public static TableFile Read(TableSchema schema, string file, string? text, ItemNames items, Findings findings)
    {
        var table = new TableFile(schema, file, findings);
        if (string.IsNullOrWhiteSpace(text))
            return table;
        var root = Yaml.Read(file, text, findings);
        if (root is YamlSequenceNode rows)
            foreach (var row in rows)
                findings.Try(file, row.Line(), () => table.Add(row, items));
        else
            table.IsUnreadable = true;
        if (root is not (null or YamlSequenceNode))
            findings.Error(file, root.Line(), "A table is a list of rows.");
        return table;
    }

    public void Error(int line, string text) => _findings.Error(File, line, text);

    /// <summary>An empty one, to be filled by a builder.</summary>
    public static TableFile Empty(TableSchema schema, string file, Findings findings) => new(schema, file, findings);

    /// <summary>A row out of values that are known already.</summary>
    public TableRow Add(int line, params ReadOnlySpan<(string Column, object? Value)> cells)
    {
        var row = new TableRow(line);
        foreach (var (column, value) in cells)
            if (value != null)
                row.Set(column, value, line);
        Rows.Add(row);
        return row;
    }

    /// <summary>Sets what is written beside a thing: every name that is a column of this table.</summary>
    /// <param name="notColumns">names that mean something else there</param>
    public void Fill(TableRow row, YamlMappingNode written, ItemNames items, IReadOnlyList<string> notColumns)
    {
        foreach (var (name, value) in written.Children)
        {
            string key = name.AsText();
            if (notColumns.Contains(key))
                continue;
            if (FindColumn(key) != null)
                Fill(row, key, value, value.Line(), items);
            else
                Error(name.Line(), $"Unknown word \"{key}\".{Suggestion.For(key, [.. notColumns, .. Schema.Columns.Select(c => c.Name)])}");
        }
    }

    /// <summary>Sets one column to what people write there.</summary>
    public void Fill(TableRow row, string name, YamlNode written, int line, ItemNames items)
    {
        var column = FindColumn(name)!;
        try
        {
            row.Cells[column.Name] = (Cells.Convert(column, written, items), line);
        }
        catch (Exception e) when (Findings.IsSlip(e))
        {
            Error(line, $"{column.Name}: {e.Message}");
        }
    }

    private ColumnSchema? FindColumn(string key) =>
        Schema.Columns.FirstOrDefault(c => c.Name == key || c.Column.Holds != null && c.Name == key + "s");

    public void Add(YamlNode node, ItemNames items)
    {
        if (node is not YamlMappingNode map)
        {
            Error(node.Line(), "A row is a list of names and values.");
            return;
        }
        var row = new TableRow(node.Line());
        Fill(row, map, items, []);
        foreach (var key in Schema.Keys.Where(k => !row.Cells.ContainsKey(k.Name)))
            Error(row.Line, $"The row has no {key.Name}.");
        Rows.Add(row);
    }
}
