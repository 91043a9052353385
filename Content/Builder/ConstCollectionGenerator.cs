/*
 * Turns names taken from the content into the source of a static class of string constants.
 * NamesIn looks a table and its column up in the schema and then collects the distinct values from
 * the table's YAML file. CreateFile passes a list of names to Write, which builds the whole text,
 * and only then stores it. A bad name throws a FormatException in Write, so the file on disk is
 * left as it was.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Quarrymoor.Content.Builder;

/// <summary>Writes names of the content down as constants, so that the compiler finds one that is misspelt or gone.</summary>
public static partial class ConstCollectionGenerator
{
    public static string Folder => Path.Combine(ContentSources.Root, "Model", "Generated");

    /// <summary>Writes a class that is called like the collection, with a constant for each name.</summary>
    /// <returns>the file</returns>
    public static string CreateFile(string name, IEnumerable<string> names)
    {
        string text = Write(name, names),
            file = Path.Combine(Directory.CreateDirectory(Folder).FullName, name + "Collection.cs");
        File.WriteAllText(file, text);
        return file;
    }

    public static string Write(string name, IEnumerable<string> names)
    {
        // The name is checked without its suffix, so "Shop" gives ShopCollection, while "my shop"
        // throws before any entry is looked at.
        var text = new StringBuilder($"namespace Quarrymoor.Model.Generated;\n\npublic static class {Checked(name, name)}Collection\n{{\n");
        var taken = new HashSet<string>();
        foreach (string entry in names)
        {
            string constant = Checked(AddToCollection(entry), entry);
            // Different entries can end in one constant: "ShopOpened" and "Shop_opened" differ,
            // but "shop" and "Shop" both become SHOP, and the second one throws.
            if (!taken.Add(constant))
                throw new FormatException($"Two names would both be called {constant}.");
            // The entry stands between the quotes unescaped. A quote or a backslash in it would
            // also be in the constant, where Checked has already refused it.
            text.Append($"    public const string {constant} = \"{entry}\";\n");
        }
        return text.Append("}\n").ToString();
    }

    /// <summary>What stands in a column of a table, each once.</summary>
    public static IEnumerable<string> NamesIn(string table, string column)
    {
        var schema = TableSchema.GameDatabase.FirstOrDefault(t => t.Name == table)
            ?? throw new FormatException(
                $"There is no table \"{table}\".{Suggestion.For(table, TableSchema.GameDatabase.Select(static t => t.Name))}"
            );
        if (schema.Columns.All(c => c.Name != column))
            throw new FormatException(
                $"{table} has no column \"{column}\".{Suggestion.For(column, schema.Columns.Select(static c => c.Name))}"
            );
        string file = Path.Combine(ContentSources.Root, "Content", "tables", table + ".yaml");
        // A table without a file counts as empty and gives no names. Rows that lack the column
        // yield null, which OfType drops.
        return Yaml.Read(file, File.Exists(file) ? File.ReadAllText(file) : "", new Findings())
            .AsList()
            .Select(row => row.AsMap().Text(column))
            .OfType<string>()
            .Distinct();
    }

    /// <summary>ShopOpened becomes SHOP_OPENED.</summary>
    public static string AddToCollection(string entry) => InnerCapital().Replace(entry, "_").ToUpperInvariant();

    private static string Checked(string identifier, string entry) =>
        Identifier().IsMatch(identifier) ? identifier : throw new FormatException($"\"{entry}\" cannot be the name of a constant.");

    /// <summary>
    /// Matches the empty place before each capital from A to Z except at the start, so nothing is
    /// replaced, only inserted. Capitals in a row are split as well: "NPCName" becomes N_P_C_NAME.
    /// </summary>
    [GeneratedRegex("(?!^)(?=[A-Z])")]
    private static partial Regex InnerCapital();

    /// <summary>
    /// \z is the very end of the text; $ would also let a line break at the end pass.
    /// </summary>
    [GeneratedRegex(@"^[A-Za-z_][A-Za-z0-9_]*\z")]
    private static partial Regex Identifier();
}
