using System.Security.Cryptography;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Location;

public sealed class LocationFileTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("locations-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private LocationDefinitionsManager Manager(Func<string, DownloadedFile?> answer, List<string> asked) =>
        new(
            async url =>
            {
                asked.Add(url);
                await Task.Yield();
                return answer(url);
            },
            _folder,
            () => "http://moor/locations"
        );

    [Fact]
    public async Task TwoWhoAskAtOnceWaitForOneFile()
    {
        var asked = new List<string>();
        byte[] file = [1, 2, 3];
        var manager = Manager(_ => new(file, Convert.ToHexString(SHA1.HashData(file))), asked);
        var paths = await Task.WhenAll(manager.Load(new("yard"), false), manager.Load(new("yard"), true));
        Assert.Equal(paths[0], paths[1]);
        Assert.Equal(["http://moor/locations/location-yard.sqlite"], asked);
        File.Delete(paths[0]!);
        Assert.Equal(file, File.ReadAllBytes((await manager.Load(new("yard"), false))!)); // fetched anew: the file had gone
        Assert.Equal(2, asked.Count);
    }

    [Fact]
    public async Task ABadFileIsNotKept()
    {
        var manager = Manager(url => url.Contains("none") ? null : new([1], "0000"), []);
        Assert.Null(await manager.Load(new("none"), silent: true));
        await Assert.ThrowsAsync<IOException>(() => manager.Load(new("changed"), silent: false));
        await Assert.ThrowsAsync<ArgumentException>(() => manager.Load(new("../yard"), silent: false));
        Assert.Empty(Directory.GetFiles(_folder));
    }

    [Fact]
    public async Task TheOldestFileGoesWhenThereAreMany()
    {
        for (int i = 0; i < 19; i++)
            File.WriteAllText(Path.Combine(_folder, $"other{i}"), "");
        foreach (var (name, day) in new[] { ("location-a.sqlite", 2), ("location-b.sqlite", 1) })
        {
            File.WriteAllText(Path.Combine(_folder, name), "");
            File.SetLastAccessTimeUtc(Path.Combine(_folder, name), new DateTime(2030, 1, day, 0, 0, 0, DateTimeKind.Utc));
        }
        await Manager(_ => new([1]), []).Load(new("c"), false);
        Assert.Equal(
            ["location-a.sqlite", "location-c.sqlite"],
            Directory.GetFiles(_folder, "location-*").Select(f => Path.GetFileName(f)!).Order()
        );
    }
}
