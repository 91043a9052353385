using System.Reflection;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Content.Builder;

/// <summary>A column, read off the row class: tables are described there and nowhere else.</summary>
public sealed class ColumnSchema
{
    public ColumnSchema(PropertyInfo property, ColumnAttribute column)
    {
        Property = property;
        Column = column;
        string name = property.Name;
        Typed = name.EndsWith("Raw", StringComparison.Ordinal) ? property.DeclaringType!.GetProperty(name[..^3]) : null;
    }

    public PropertyInfo Property { get; }
    public ColumnAttribute Column { get; }
    public string Name => Column.Name;
    public Type Type => Property.PropertyType;
    public bool IsText => Type == typeof(string) || Type == typeof(DateTime);
    public string SqlType =>
        IsText ? "TEXT"
        : Type == typeof(float) ? "REAL"
        : "INTEGER";

    /// <summary>The property that understands the column, when there is one.</summary>
    public PropertyInfo? Typed { get; }

    /// <summary>Lists stand as "1;2;3" where an array is made of them, else as JSON.</summary>
    public bool IsPlainList =>
        Typed != null
        && (
            Typed.PropertyType.IsArray
            || Typed.PropertyType.IsGenericType && Typed.PropertyType.GetGenericTypeDefinition() == typeof(IReadOnlyList<>)
        );
    public Type? Identifier => IdentifierOf(Typed?.PropertyType);

    /// <summary>What a value names, or each value of a list: the class of its rows or of their identifiers.</summary>
    public Type? Refers =>
        Column.Refers
        ?? (
            Column.Key
                ? null
                : Identifier ?? IdentifierOf(Typed?.PropertyType is { IsGenericType: true } list ? list.GenericTypeArguments[0] : null)
        );

    /// <summary>All that may stand there, where only certain words mean something.</summary>
    public IReadOnlyList<string>? Words =>
        Column.Words is { } constants ? [.. constants.GetFields().Select(static f => (string)f.GetRawConstantValue()!)] : null;

    public bool IsTextKey =>
        IsText && (Name.EndsWith("loca_key", StringComparison.Ordinal) || Name.EndsWith("name_loca", StringComparison.Ordinal));
    public bool IsColor => IsText && Name.Contains("color") && !Name.Contains("_id");

    /// <summary>Where the pictures lie that the column names: "" when it gives their whole address, null when it names none.</summary>
    public string? Pictures =>
        Name == "flag" ? "Sprites/Flags/"
        : Name.EndsWith("sprite", StringComparison.Ordinal) || Property.DeclaringType == typeof(NpcEmotionDefinition) && Name == "graphics"
            ? ""
        : null;

    private static Type? IdentifierOf(Type? type) =>
        type is { BaseType.IsGenericType: true } && type.BaseType.GetGenericTypeDefinition() == typeof(StronglyTypedId<,>) ? type : null;
}

public sealed class TableSchema
{
    public static readonly IReadOnlyList<TableSchema> GameDatabase = Find(inLocation: false),
        LocationDatabase = Find(inLocation: true);

    private static TableSchema[] Find(bool inLocation) =>
        [
            .. typeof(SQLiteTable)
                .Assembly.GetTypes()
                .Where(t => !t.IsAbstract && t.GetCustomAttribute<TableAttribute>() is { } table && table.InLocation == inLocation)
                .Select(t => new TableSchema(t))
                .OrderBy(t => t.Name, StringComparer.Ordinal),
        ];

    public TableSchema(Type row)
    {
        Row = row;
        Name = row.GetCustomAttribute<TableAttribute>()!.Name;
        Columns =
        [
            .. row.GetProperties()
                .Where(p => p.IsDefined(typeof(ColumnAttribute)))
                .OrderBy(p => p.DeclaringType != row.BaseType)
                .Select(p => new ColumnSchema(p.DeclaringType!.GetProperty(p.Name)!, p.GetCustomAttribute<ColumnAttribute>()!)),
        ];
    }

    public Type Row { get; }
    public string Name { get; }
    public IReadOnlyList<ColumnSchema> Columns { get; }
    public IEnumerable<ColumnSchema> Keys => Columns.Where(c => c.Column.Key);

    public string CreateStatement
    {
        get
        {
            string key = Keys.Any() ? $", PRIMARY KEY ({string.Join(", ", Keys.Select(k => $"\"{k.Name}\""))})" : "";
            return $"CREATE TABLE \"{Name}\" ({string.Join(", ", Columns.Select(c => $"\"{c.Name}\" {c.SqlType}"))}{key})";
        }
    }
}
