/*
 * Changes the text of a ground by one entry: Edit reads it into an editor, adds to or removes from
 * one of the three lists, and has Write lay the whole text out anew. Write turns each entry into a
 * single line through Line, which leaves out values equal to those of a comparison entry. Reading
 * puts the defaults back for what was left out. The layers are not checked here: a new one has
 * TerrainID -1, which CheckParameterConsistency reports until it gets a cell.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Content.Terrain;

// Its lists grow and shrink here; what an entry says is written in the file itself.
public sealed partial class WorldTerrainEditor
{
    public void AddTerrain() => TerrainSlots.Add(new());

    public void RemoveTerrain() => RemoveTerrainAt(TerrainSlots.Count - 1);

    public void RemoveTerrainAt(int id) => RemoveAt(TerrainSlots, id);

    public void AddDiffuseSlot() => TerrainDiffuseList.Add(new("New terrain", ""));

    public void RemoveDiffuseSlot() => RemoveDiffuseSlotAt(TerrainDiffuseList.Count - 1);

    public void RemoveDiffuseSlotAt(int id) => RemoveAt(TerrainDiffuseList, id);

    public void AddAlphaSlot() => TerrainAlphaList.Add(new("New terrain", ""));

    public void RemoveAlphaSlot() => RemoveAlphaSlotAt(TerrainAlphaList.Count - 1);

    public void RemoveAlphaSlotAt(int id) => RemoveAt(TerrainAlphaList, id);

    /// <summary>
    /// An id outside the list changes nothing. This covers removing the last of an empty list too,
    /// where Count - 1 is -1.
    /// </summary>
    private static void RemoveAt<T>(List<T> list, int id)
    {
        if (id >= 0 && id < list.Count)
            list.RemoveAt(id);
    }

    /// <param name="number">which entry goes; without it the last</param>
    /// <returns>the text of the file from now on; null when it isn't clear what is meant</returns>
    public static string? Edit(string text, string change, string list, string? number)
    {
        var editor = JsonSerializer.Deserialize<WorldTerrainEditor>(text, Json.Options)!;
        // Without a number, id is null and the last entry goes. "x" gives null as well but ends in
        // the return below, while "-1" parses, matches no entry and leaves the lists as they are.
        int? id = int.TryParse(number, NumberStyles.Integer, CultureInfo.InvariantCulture, out int known) ? known : null;
        if (number != null && id == null)
            return null;
        switch (change, list)
        {
            case ("add", "layer"):
                editor.AddTerrain();
                break;
            case ("add", "surface"):
                editor.AddDiffuseSlot();
                break;
            case ("add", "cover"):
                editor.AddAlphaSlot();
                break;
            case ("remove", "layer"):
                editor.RemoveTerrainAt(id ?? editor.TerrainSlots.Count - 1);
                break;
            case ("remove", "surface"):
                editor.RemoveDiffuseSlotAt(id ?? editor.TerrainDiffuseList.Count - 1);
                break;
            case ("remove", "cover"):
                editor.RemoveAlphaSlotAt(id ?? editor.TerrainAlphaList.Count - 1);
                break;
            default:
                return null;
        }
        return editor.Write();
    }

    /// <summary>Differs from every real entry in each value, so all values of a first entry are written out.</summary>
    private static readonly TerrainSlot None = new()
    {
        TerrainName = "",
        DiffuseID = -1,
        AlphaID = -1,
        TerrainID = -2,
    };

    /// <summary>As a person would: one entry a line, without what is as usual.</summary>
    private string Write()
    {
        // Each entry brings its own line break, so an empty list adds nothing between its
        // brackets.
        string Lines<T>(List<T> list, T? fresh)
            where T : class => string.Join(",", list.Select(e => "\n    " + Line(e, fresh)));
        return $$"""
            {
              "TerrainSlotsInRow": {{TerrainSlotsInRow}},
              "TerrainTextureResolution": {{TerrainTextureResolution}},
              "TerrainDiffuseList": [{{Lines(TerrainDiffuseList, null)}}
              ],
              "TerrainAlphaList": [{{Lines(TerrainAlphaList, null)}}
              ],
              "TerrainSlots": [{{Lines(TerrainSlots, None)}}
              ]
            }

            """;
    }

    /// <summary>
    /// With None as fresh, an Opacity of 1 is left out, while a DiffuseID of 0 differs from its -1
    /// and stays. With null as fresh, only values that are null go.
    /// </summary>
    private static string Line<T>(T entry, T? fresh)
        where T : class
    {
        JsonNode own = JsonSerializer.SerializeToNode(entry, Json.Options)!,
            other = JsonSerializer.SerializeToNode(fresh, Json.Options)!;
        // ToList copies the pairs first, since the object must not change while it is walked
        // through.
        foreach (var (name, value) in own.AsObject().ToList())
            if (JsonNode.DeepEquals(value, other?[name]))
                own.AsObject().Remove(name);
        // JSON escapes line breaks inside strings, so only those of the layout match: an object
        // indented over four lines becomes { "A": 1, "B": 2 }.
        return Spaces().Replace(own.ToJsonString(new(Json.Options) { WriteIndented = true }), " ");
    }

    [GeneratedRegex(@"\s*\n\s*")]
    private static partial Regex Spaces();
}
