/*
 * Knows the folders of the repository and reads the sources of the content from them. Every path
 * hangs on Root, which is found once, when the class is first used. The readers of tables,
 * locations, light and ground share one helper that returns texts by file name without extension,
 * while Addresses gathers the names that tables may refer to. Nothing else is kept, so each call
 * reads the disk again.
 */
using Quarrymoor.Content.Builder.Locations;

namespace Quarrymoor.Content.Builder;

/// <summary>Where content is written and where it is built to, found from the program or the working folder upward.</summary>
public static class ContentSources
{
    public static string Root { get; } =
        Art.ArtCatalogue.Repository ?? throw new DirectoryNotFoundException("There is no Quarrymoor here.");
    /// <summary>
    /// Reading this property creates the folder if it is missing, so callers can write into it at
    /// once.
    /// </summary>
    public static string Built => Directory.CreateDirectory(Path.Combine(Root, "Content", "built")).FullName;

    public static Dictionary<string, string> Tables() => Texts("tables");

    public static Dictionary<string, string> Locations() => Texts("locations");

    public static string NamesFile => Path.Combine(Root, "Content", "locations", "names.txt");

    public const string Planned = "Content/locations/planned.txt";

    private static string PlannedFile => Path.Combine(Root, Planned);

    /// <summary>
    /// Without the file the names start from an empty text instead of failing.
    /// </summary>
    public static SavedNames Names() => new(File.Exists(NamesFile) ? File.ReadAllText(NamesFile) : "");

    public static Dictionary<string, string> Light() => Texts("light", "*.json");

    public static Dictionary<string, string> Ground() => Texts("ground", "*.json");

    /// <summary>
    /// Looks only in the folder itself, not below it. Sorting by ordinal path keeps the order in
    /// which files are taken independent of the file system and the language of the machine.
    /// </summary>
    private static Dictionary<string, string> Texts(string folder, string pattern = "*.yaml") =>
        Directory
            .EnumerateFiles(Path.Combine(Root, "Content", folder), pattern)
            .Order(StringComparer.Ordinal)
            .ToDictionary(f => Path.GetFileNameWithoutExtension(f), File.ReadAllText);

    /// <summary>
    /// A missing folder of pictures gives an empty set, not null, and null is what turns the check
    /// off. The list of planned places has no such fallback: without its file this throws. In that
    /// list, empty lines and lines that begin with # are skipped.
    /// </summary>
    public static ContentAddresses Addresses(Findings findings) =>
        new()
        {
            Texts = TextFile.ReadAll(Path.Combine(Root, "Content", "texts"), findings),
            Pictures = Names(Path.Combine(Root, "Art", "Pictures"), ".svg"),
            Models = Art.Models.Catalogue.Templates().Select(t => t.Address).ToHashSet(),
            Islands = Art.Models.Map.Island.Assets,
            Sounds = Art.Sounds.SoundEvents.All.Keys.ToHashSet(),
            Locations = Names(Path.Combine(Root, "Content", "locations"), ".yaml"),
            Planned = File.ReadLines(PlannedFile).Where(static l => l != "" && l[0] != '#').ToHashSet(),
        };

    /// <summary>The files below a folder as addresses: "icons/lunch".</summary>
    private static HashSet<string> Names(string folder, string extension) =>
        !Directory.Exists(folder)
            ? []
            :
            [
                .. Directory
                    .EnumerateFiles(folder, "*" + extension, SearchOption.AllDirectories)
                    .Select(f => Path.GetRelativePath(folder, f)[..^extension.Length].Replace('\\', '/')),
            ];
}
