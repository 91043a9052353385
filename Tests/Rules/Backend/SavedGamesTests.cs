using System.Diagnostics;
using System.Text.Json;
using Microsoft.Data.Sqlite;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Player;
using Quarrymoor.Server;
using Quarrymoor.Server.Storage;
using Xunit;

namespace Quarrymoor.Rules.Backend;

/// <summary>What becomes of the players when their file is hurt, or cannot be written.</summary>
public sealed class SavedGamesTests
{
    private static readonly Dictionary<string, Action<string, string>> Accidents = new()
    {
        ["nothing"] = static (_, _) => { },
        ["nonsense"] = static (file, _) => File.WriteAllText(file, "once upon a time"),
        ["a hole in the middle"] = static (file, _) =>
        {
            using var stream = File.OpenWrite(file);
            stream.Position = 4096;
            stream.Write(new byte[stream.Length - 4096]);
        },
        ["empty"] = static (file, _) => File.WriteAllText(file, ""),
        ["gone"] = static (file, _) => File.Delete(file),
        ["never used"] = static (file, copy) =>
        {
            File.WriteAllText(file, "");
            File.Delete(copy);
        },
        ["both"] = static (file, copy) =>
        {
            File.WriteAllText(file, "once upon a time");
            File.Delete(copy);
        },
    };

    [Theory]
    [InlineData("nothing", 0, "EN", false)]
    [InlineData("nonsense", BackendErrorCode.SavesRestored, "DE", true)]
    [InlineData("a hole in the middle", BackendErrorCode.SavesRestored, "DE", true)]
    [InlineData("empty", BackendErrorCode.SavesRestored, "DE", true)]
    [InlineData("gone", BackendErrorCode.SavesRestored, "DE", false)]
    [InlineData("never used", 0, "EN", false)] // the first start was cut off: nobody has lost anything
    [InlineData("both", BackendErrorCode.SavesLost, "EN", true)]
    public async Task ADamagedFileIsPutAsideAndItsCopyTakesOver(string accident, long told, string language, bool isPutAside)
    {
        await using var backend = new TestBackend();
        await backend.Start();
        string player = "";
        foreach (string spoken in new[] { "DE", "EN" }) // the second log-in has copied what was done before it
        {
            using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
            client.Run(new ChangeLanguageInput(spoken));
            client.Settle();
            player = client.Model.PlayerModelReadOnly.PlayerId;
        }
        await backend.Server.DisposeAsync();
        Accidents[accident](Path.Combine(backend.Folder, "backend.sqlite"), Path.Combine(backend.Folder, "backend-copy.sqlite"));
        await backend.Start();
        using var http = new HttpClient();
        async Task<long> Ask() =>
            JsonSerializer.Deserialize<JsonElement>(await http.GetStringAsync(backend.Server.ApiUrl)).TryGetProperty("Error", out var error)
                ? error.GetProperty("Code").GetInt64()
                : 0;
        Assert.Equal([told, 0], [await Ask(), await Ask()]); // once is enough
        using var again = new TestClient(backend.Server.ApiUrl, "device").Play();
        Assert.Equal(
            (language, accident is not ("both" or "never used")),
            (again.Model.PlayerModelReadOnly.Language, again.Model.PlayerModelReadOnly.PlayerId == player)
        );
        Assert.Equal(isPutAside, File.Exists(Path.Combine(backend.Folder, "backend-damaged.sqlite")));
    }

    [Fact]
    public void AFullDiskIsCalledByItsNameAndTakesNothingWithIt()
    {
        var folder = Directory.CreateTempSubdirectory("quarrymoor-full-");
        using (var store = new Store(folder.FullName))
        {
            store.Run("INSERT INTO player VALUES ('me', 1)");
            store.Run("PRAGMA max_page_count = 20");
            var failure = Assert.Throws<SqliteException>(() =>
                store.InTransaction(() => store.Run("INSERT INTO record VALUES ('me', 'notes', $0)", new string('x', 1_000_000)))
            );
            Assert.Equal("The disk is full.", BackendFailure.Of(failure, folder.FullName)?.Message);
            Assert.Equal(1, store.InTransaction(() => store.Run("UPDATE player SET created = 2")));
        }
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task AFolderThatCannotBeWrittenEndsTheServerWithASentence()
    {
        using var server = Process.Start(
            new ProcessStartInfo(
                Path.Combine(AppContext.BaseDirectory, "Quarrymoor.Server"),
                ["0", "/proc/players", Path.GetDirectoryName(TestBackend.Database)!]
            )
            {
                RedirectStandardError = true,
            }
        )!;
        Assert.Equal(
            "The backend cannot write into /proc/players.\n",
            await server.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken)
        );
        await server.WaitForExitAsync(TestContext.Current.CancellationToken);
        Assert.Equal(1, server.ExitCode);
    }
}
