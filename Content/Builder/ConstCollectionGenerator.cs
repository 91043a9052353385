using System.Text.RegularExpressions;

namespace Quarrymoor.Content.Builder;

/// <summary>Turns names that only data knows into constants, so that the compiler finds a misspelt one.</summary>
public static partial class ConstCollectionGenerator
{
    /// <returns>the file, with a class of the same name</returns>
    public static string CreateFile(string folder, string name, IEnumerable<string> names)
    {
        var constants = names.Select(static n => $"    public const string {AddToCollection(n)} = \"{n}\";\n");
        string file = Path.Combine(Directory.CreateDirectory(folder).FullName, $"{Plain(name)}Collection.cs");
        File.WriteAllText(file, $$"""
            namespace Quarrymoor.Model.Generated;

            public static class {{name}}Collection
            {
            {{string.Concat(constants)}}}

            """);
        return file;
    }

    /// <summary>ShopOpened is SHOP_OPENED.</summary>
    public static string AddToCollection(string entry) => InnerCapital().Replace(Plain(entry), "_").ToUpperInvariant();

    private static string Plain(string name) => Identifier().IsMatch(name) ? name
        : throw new ArgumentException($"\"{name}\" cannot be the name of a constant.");

    [GeneratedRegex("(?!^)(?=[A-Z])")]
    private static partial Regex InnerCapital();
    [GeneratedRegex(@"^[A-Za-z_][A-Za-z0-9_]*\z")]
    private static partial Regex Identifier();
}
