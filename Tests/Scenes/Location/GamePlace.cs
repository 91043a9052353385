/*
 * Prepares content in which a new player begins in a chosen place. Folder gives the path for a
 * place and has Copy make it on first use: the built databases go to a temporary folder, and the
 * start is rewritten there, so the built ones stay as they are.
 */
using System.Collections.Concurrent;
using Microsoft.Data.Sqlite;
using Quarrymoor.Content.Builder;

namespace Quarrymoor.Scenes.Location;

/// <summary>The game as it is shipped, but a new player begins in one of its other places, with lunch for a long day.</summary>
internal static class GamePlace
{
    /// <summary>
    /// The ordinal order is the same under each culture; EveryPlace deals out its thirds by index
    /// and relies on it.
    /// </summary>
    public static IEnumerable<string> All => ContentSources.Locations().Keys.Order(StringComparer.Ordinal);

    private static readonly ConcurrentDictionary<string, string> Folders = [];

    public static string Folder(string place) => Folders.GetOrAdd(place, Copy);

    private static string Copy(string place)
    {
        string folder = Directory.CreateTempSubdirectory($"quarrymoor-{place}-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
        foreach (string file in Directory.GetFiles(ContentSources.Built, "*.sqlite"))
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        // Without pooling the file is let go on dispose, and the folder can be deleted at exit.
        using var database = new SqliteConnection($"Data Source={Path.Combine(folder, "data.sqlite")};Pooling=False");
        database.Open();
        using var command = database.CreateCommand();
        command.CommandText =
            """UPDATE game_start SET initial_location = $place, rewards = '{"Items":[{"Id":1,"Value":3,"Amount":1000}]}'""";
        command.Parameters.AddWithValue("$place", place);
        command.ExecuteNonQuery();
        return folder;
    }
}
