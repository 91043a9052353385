namespace Quarrymoor.Model.Definitions;

/// <summary>
/// Base of every row. A row holds its columns as they are stored; a typed view of one is made when it is first read and then
/// kept, so loading a table is cheap and each text is understood at most once.
/// </summary>
public abstract class SQLiteTable
{
    /// <summary>"a;b;c"; nothing gives an empty array.</summary>
    public static string[] ParseStrings(string? source) => string.IsNullOrEmpty(source) ? [] : source.Split(';');

    /// <summary>Also empty when its first part is.</summary>
    public static int[] ParseInts(string? source) => ParseStrings(source) is [not "", ..] ? DefinitionUtils.ParseInts(source) : [];
}

/// <summary>Base of the rows of the game database that are looked up by one integer.</summary>
public abstract class DefinitionBase : SQLiteTable;

/// <summary>A row with one integer key.</summary>
public interface ISingleKeyDefinition
{
    int Key { get; }
}

/// <summary>A row that an item can point to: what shows the item by name and picture.</summary>
public interface IItemVoDefinition
{
    int ItemVoId { get; }
    string Name { get; }
    string Sprite { get; }
    Values.ItemType ItemType { get; }
}

[AttributeUsage(AttributeTargets.Class)]
public sealed class TableAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// <summary>It stands in the database of each location, not in that of the game.</summary>
    public bool InLocation { get; init; }
}

/// <summary>Binds a property to a column by its exact name. The rest is for who writes and checks the content.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ColumnAttribute(string name) : Attribute
{
    public string Name { get; } = name;
    public bool Key { get; init; }

    /// <summary>What the text holds as JSON.</summary>
    public Type? Holds { get; init; }

    /// <summary>The rows that a bare number or name points to, or a list of them.</summary>
    public Type? Refers { get; init; }

    /// <summary>The smallest number that makes sense there, also where nothing is written.</summary>
    public double Least { get; init; }
    public double Most { get; init; } = double.MaxValue;

    /// <summary>The class whose constants are all the words that may stand there.</summary>
    public Type? Words { get; init; }

    /// <summary>It may hold none of something: "0 coins".</summary>
    public bool CanBeFree { get; init; }
}
