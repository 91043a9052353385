using System.Security.Cryptography;
using Quarrymoor.Content.Builder;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Location;

public sealed class LocationFileTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("locations-").FullName;
    public void Dispose() => Directory.Delete(_folder, recursive: true);

    // ---- plans

    public static TheoryData<string, string, string> Broken => new()
    {
        { "L: { tile: Lever", "L: { tile: Sign", "The player can lose the way out" },
        { ",,......2..#", ",,......#..#", "Nobody ever gets to chestpocket" },
        { "on: LeverWasEnabled lever", "on: LeverWasEnabled leaver", "Nothing here is called \"leaver\"." },
        { "open_door gate", "opendoor gate", "Nobody can \"opendoor\"." },
        { "loca_key: SIGN_YARD", "loca_key: SIGN_YART", "The text SIGN_YART is missing" },
        { "loot: \"2 wool, 15 coins\"", "loot: 2 shells", "Nothing is named \"shells\"." },
        { "  S: {", "  T: {", "Nobody says what S is, at 8, 0." },
        { "asset: Furniture/bench", "asset: Furniture/throne", "There is no asset \"Furniture/throne\"." },
        { "entrance_id: in", "entrance_id: cellar", "heathersteps has no entrance \"cellar\"." },
        { "~~--A.--S%\"~", ".~--A.--S%\"~", "The cell 0, 0 must not be ground." },
    };

    [Theory, MemberData(nameof(Broken))]
    public void APlanThatCannotBeFinishedIsFound(string text, string instead, string finding)
    {
        var locations = ContentSources.Locations();
        Assert.Contains(text, locations["gatehouseyard"]);
        locations["gatehouseyard"] = locations["gatehouseyard"].Replace(text, instead);
        var findings = new Findings();
        TableBuilder.Build(ContentSources.Tables(), ContentSources.Addresses(findings), Path.Combine(_folder, "data.sqlite"), findings, locations);
        Assert.Contains(findings.All, f => !f.IsWarning && f.File.EndsWith("gatehouseyard.yaml", StringComparison.Ordinal) && f.Text.Contains(finding));
    }

    // ---- files from the backend

    private LocationDefinitionsManager Manager(Func<string, DownloadedFile?> answer, List<string> asked) => new(async url =>
    {
        asked.Add(url);
        await Task.Yield();
        return answer(url);
    }, _folder, () => "http://moor/locations");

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
        Assert.Equal(file, File.ReadAllBytes((await manager.Load(new("yard"), false))!));         // fetched anew: the file had gone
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
        for (int i = 0; i < 19; i++) File.WriteAllText(Path.Combine(_folder, $"other{i}"), "");
        foreach (var (name, day) in new[] { ("location-a.sqlite", 2), ("location-b.sqlite", 1) })
        {
            File.WriteAllText(Path.Combine(_folder, name), "");
            File.SetLastAccessTimeUtc(Path.Combine(_folder, name), new DateTime(2030, 1, day, 0, 0, 0, DateTimeKind.Utc));
        }
        await Manager(_ => new([1]), []).Load(new("c"), false);
        Assert.Equal(["location-a.sqlite", "location-c.sqlite"], Directory.GetFiles(_folder, "location-*").Select(f => Path.GetFileName(f)!).Order());
    }
}
