using Quarrymoor.Content.Builder;
using Quarrymoor.Content.Builder.Locations;
using Quarrymoor.Content.Pictures;
using Quarrymoor.Content.Sheets;
using Quarrymoor.Content.Sounds;
using Quarrymoor.Content.Terrain;
using Quarrymoor.Model.Framework;

// Builds everything that the game loads into Content/built: all of it, or only what is named (tables, light, ground, pictures, sounds).
// Only places that have changed are played to their ends; with "rules" also those that new rules may have broken.
// "names" writes down what saved games will know by name from now on. "sheet DOCUMENT [SHEET]" prints a sheet of the online document whose
// service SHEETS_URL names. "constants NAME TABLE COLUMN" writes what stands in a column down as constants for the code.
// "ground NAME add layer" changes what a ground wears: add or remove, a layer, surface or cover, and its number.
if (args is ["sheet", var document, ..])
{
    Log.Use(new Complaints());
    using var http = new HttpClient();
    string? csv = await new SpreadsheetDownloader(http, Environment.GetEnvironmentVariable("SHEETS_URL") ?? "").DownloadCSVAsync(
        document,
        args.ElementAtOrDefault(2) ?? ""
    );
    Console.Write(csv);
    return csv == null ? 1 : 0;
}

if (args is ["constants", var collection, var table, var column])
{
    try
    {
        Console.WriteLine(ConstCollectionGenerator.CreateFile(collection, ConstCollectionGenerator.NamesIn(table, column)));
    }
    catch (FormatException e)
    {
        Console.Error.WriteLine(e.Message);
        return 1;
    }
    return 0;
}

var findings = new Findings();
if (args is ["ground", var ground, var change, var list, ..])
{
    string file = Path.Combine(ContentSources.Root, "Content", "ground", ground + ".json");
    string? text = null;
    try
    {
        text = WorldTerrainEditor.Edit(File.Exists(file) ? File.ReadAllText(file) : "{}", change, list, args.ElementAtOrDefault(4));
    }
    catch (System.Text.Json.JsonException e)
    {
        Console.Error.WriteLine($"{file} cannot be read: {e.Message}");
    }
    if (text == null)
    {
        Console.Error.WriteLine("Say: ground NAME add|remove layer|surface|cover [NUMBER]");
        return 1;
    }
    File.WriteAllText(file, text);
    args = ["ground"];
}

string[] known = ["tables", "light", "ground", "pictures", "sounds", "rules", "names"];
if (args.Except(known).FirstOrDefault() is { } unknown)
{
    Console.Error.WriteLine($"Nobody knows what {unknown} is. There is: {string.Join(", ", known)}.");
    return 2;
}
bool Wanted(string part) => args is [] or ["rules"] || args.Contains(part);

if (Wanted("tables") || args.Contains("names"))
{
    var names = ContentSources.Names();
    TableBuilder.Build(
        ContentSources.Tables(),
        ContentSources.Addresses(findings),
        Path.Combine(ContentSources.Built, "data.sqlite"),
        findings,
        ContentSources.Locations(),
        names,
        new(Path.Combine(ContentSources.Built, "proved.txt"), provesRules: args.Contains("rules"))
    );
    if (args.Contains("names") && !findings.HasErrors)
    {
        File.WriteAllText(ContentSources.NamesFile, names.Text);
        File.WriteAllText(WordList.File, WordList.Renew(File.ReadAllText(WordList.File)));
    }
    var texts = Directory.CreateDirectory(Path.Combine(ContentSources.Built, "texts"));
    foreach (string text in Directory.EnumerateFiles(Path.Combine(ContentSources.Root, "Content", "texts"), "*.txt"))
        File.Copy(text, Path.Combine(texts.FullName, Path.GetFileName(text)), overwrite: true);
}

if (Wanted("light"))
    File.WriteAllText(Path.Combine(ContentSources.Built, "light.json"), LightBuilder.Build(ContentSources.Light(), findings));
if (Wanted("ground"))
    WorldTerrainEditor.Build(ContentSources.Ground(), Path.Combine(ContentSources.Built, "ground"), findings);
if (Wanted("pictures"))
    PictureBuilder.Build(Path.Combine(ContentSources.Root, "Art", "Pictures"), ContentSources.Built, findings);
if (Wanted("sounds"))
    SoundBuilder.Build(Path.Combine(ContentSources.Built, "sounds"));

foreach (string note in findings.Notes)
    Console.WriteLine(note);
foreach (var finding in findings.All)
    Console.Error.WriteLine(finding);
return findings.HasErrors ? 1 : 0;

/// <summary>What went wrong is for the person who asked, not for the file that the sheet goes to.</summary>
internal sealed class Complaints : ILogSink
{
    public void Write(LogType type, string text) => Console.Error.WriteLine(text);
}
