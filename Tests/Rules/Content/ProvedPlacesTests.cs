/*
 * Builds the tables with two places, attic and cellar, and checks which of them are played again
 * as places, settings and the provesRules switch change. Build hands the builder a proved.txt that
 * stays in _folder from one call to the next, so each step of the test leans on all those before
 * it and their order must stay.
 */
using Quarrymoor.Content.Builder;
using Quarrymoor.Content.Builder.Locations;
using Xunit;

namespace Quarrymoor.Rules.Content;

/// <summary>Nobody waits for the proof of a place that was proved before, and no change escapes it.</summary>
public sealed class ProvedPlacesTests : IDisposable
{
    private const string Cellar = """
        map: |
          #E#
          #1#
          #A#
        things:
          A: {}
          E: { tile: Entrance, name: out, asset: Tile/entrance, target_location_id: cellar, arrive: 1 0 }
        actors:
          player: { type: player, asset: people/Actor/surveyor }
        solution: [stone1x1, out]

        """;

    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <returns>which places were played</returns>
    private string Build(bool provesRules, string attic = Cellar, string box = "45")
    {
        // With the usual box the Replace changes nothing; with 46 it alters each 45 in
        // game_settings, which stands for a change of the rules. A played place leaves a note with
        // "lunch,", and what stands before its first colon is the place's name.
        var findings = new Findings();
        var tables = ContentSources.Tables();
        tables["game_settings"] = tables["game_settings"].Replace("45", box);
        TableBuilder.Build(
            tables,
            ContentSources.Addresses(findings),
            Path.Combine(_folder, "data.sqlite"),
            findings,
            new Dictionary<string, string> { ["attic"] = attic, ["cellar"] = Cellar },
            proved: new(Path.Combine(_folder, "proved.txt"), provesRules)
        );
        return string.Join(' ', findings.Notes.Where(static n => n.Contains("lunch,")).Select(static n => n.Split(':')[0]));
    }

    [Fact]
    public void APlaceIsPlayedWhenItOrTheRulesHaveChanged()
    {
        Assert.Equal("", Build(provesRules: false));
        Assert.Equal("attic cellar", Build(provesRules: true));
        Assert.Equal("", Build(provesRules: true));
        // Only the attic gets the new map, so the cellar's proof must hold.
        string dearer = Cellar.Replace("#1#", "#2#");
        Assert.Equal("attic", Build(provesRules: false, dearer));
        Assert.Equal("", Build(provesRules: false, dearer));
        // Changed settings alone start no play while provesRules is false; the next line turns it
        // on, and both places are played.
        Assert.Equal("", Build(provesRules: false, dearer, box: "46"));
        Assert.Equal("attic cellar", Build(provesRules: true, dearer, box: "46"));
        // nobody gets out of this one: it must be played again until it is mended
        string closed = Cellar.Replace("stone1x1, ", "");
        Assert.Equal("", Build(provesRules: false, closed));
        // The dearer attic was proved above, but the closed one came between, so its old proof no
        // longer counts.
        Assert.Equal("attic", Build(provesRules: false, dearer));
    }
}
