/*
 * Turns the plan's counters and furniture into tile and asset rows, and holds the helpers for an
 * asset's payload. AddFurniture gets one row from AddAsset and then sets in it, step by step,
 * whatever is written beside the asset. The payload has to come first, since Wear reads it back,
 * changes one part and writes the whole again. AddAsset also serves the drawn cells, and
 * Parameters the light of the place.
 */
using System.Globalization;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.DynamicParameters;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Light;
using Quarrymoor.World.Location.Effects;
using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder.Locations;

// Things that are never seen, and things that are only seen.
internal sealed partial class LocationTables
{
    /// <summary>A number or a yes and no that only the script knows. It lies in the corner, where nobody comes.</summary>
    private void AddCounter(string name, YamlNode begins)
    {
        SavedNames.Add(name);
        // Only the exact words true and false make a BoolCounter, whose state is kept in
        // is_enabled. Anything else, such as 3, becomes a Counter and goes into the column value.
        if (begins.AsText() is "true" or "false")
            AddTile(begins.Line(), 0, 0, name, TileTypeEnum.BoolCounter).Set("is_enabled", begins.AsText() == "true", begins.Line());
        else
            _tables["location_tile"].Fill(AddTile(begins.Line(), 0, 0, name, TileTypeEnum.Counter), "value", begins, begins.Line(), _items);
    }

    /// <summary>A wagon fills two cells, so what stands beside one counts, too.</summary>
    private void CheckFurniture()
    {
        var furniture = _plan.Node("furniture").Parts().Select(f => _plan.Cell(f.Name, f.Value)).ToList();
        // Steps along x and along z are added up, so less than 2 means the same cell or one that
        // shares an edge with it. For an o at 3 4, furniture at 4 4 will do (1), but at 4 5 it
        // won't (2).
        foreach (var (x, z) in _plan.Cells('o'))
            if (!furniture.Exists(f => Math.Abs(f.X - x) + Math.Abs(f.Z - z) < 2))
                _findings.Error(_plan.File, _plan.Node("map")!.Line(), $"Nothing stands on {x} {z}, and yet nobody may walk there.");
    }

    /// <summary>Scripts can move what has a name as a "decoration".</summary>
    private void AddFurniture(string cell, YamlNode written)
    {
        var thing = written.AsMap().Only("asset", "turn", "named", "decoration", "up", "payload", "parameters", "parts", "over", "moves");
        var (x, z) = _plan.Cell(cell, written);
        var row = AddAsset(thing.Line(), thing.Text("asset") ?? "", x, z, null, thing.Text("turn"), thing.Text("named"));
        // Only y rises; grid_y keeps the height of the cell, and LiftOf finds the lift from the
        // difference. On a height of 50, y starts at .5, and an up of 0.25 makes it .75.
        if (thing.Get("up") is { } up)
            row.Set("y", (float)(double)row["y"]! + float.Parse(up.AsText(), CultureInfo.InvariantCulture), up.Line());
        // The tile and decoration_tile_id must carry the same name, for AssetOf goes by it from a
        // name to what is seen.
        if (thing.Get("decoration") is { } decoration)
        {
            SavedNames.Add(decoration.AsText());
            AddTile(decoration.Line(), x, z, decoration.AsText(), TileTypeEnum.Decoration);
            row.Set("decoration_tile_id", decoration.AsText(), decoration.Line());
        }
        int theme = Convert.ToInt32(row["asset_theme_id"], CultureInfo.InvariantCulture);
        if (thing.Get("payload") is { } payload)
        {
            row.Set("payload", Cells.ToJson(payload)!.ToJsonString(), payload.Line());
            CheckWhatLiesOver(payload, theme);
        }
        // NumberOf counts from 0, but CheckWhatLiesOver takes 0 for no texture to look up, so the
        // first name of the theme becomes 1. Moves are used as they are counted.
        if (thing.Get("over") is { } over)
            Wear(row, over, p => p.ProjectedTexture = new(NumberOf(over, WornIn(theme)) + 1));
        if (thing.Get("moves") is { } moves)
            Wear(row, moves, p => p.AnimatorHelperParameters = Moving(NumberOf(moves, HelperMoves.Names)));
        if (thing.Get("parts") is { } parts)
            row.Set("hidden_parts", Json.Write(ScriptWords.Hidden(thing.Text("asset")!, parts.AsText(), parts)), parts.Line());
        if (thing.Get("parameters") is { } parameters)
            row.Set("asset_parameters", Json.Write(Parameters(parameters)), parameters.Line());
    }

    /// <summary>Beside what its payload says.</summary>
    private static void Wear(TableRow row, YamlNode at, Action<AssetPayloadData> change)
    {
        // A thing without a payload starts from an empty one; else what it had is kept, so over
        // and moves can stand together.
        var payload = row.Read<AssetPayloadData>("payload") ?? new();
        change(payload);
        row.Set("payload", Json.Write(payload), at.Line());
    }

    private static int NumberOf(YamlNode written, IReadOnlyList<string> known)
    {
        for (int i = 0; i < known.Count; i++)
            if (known[i].Equals(written.AsText(), StringComparison.OrdinalIgnoreCase))
                return i;
        throw new UnreadableException(written, $"There is no \"{written}\" here. There is: {string.Join(", ", known).ToLowerInvariant()}.");
    }

    private static List<string> WornIn(int theme) =>
        [.. Materials.Projected.Where(p => p.Theme == theme).SelectMany(static p => p.Chunks).Select(static c => c.Name)];

    /// <summary>It never rests.</summary>
    private static AnimatorHelperParametersPayloadData Moving(int move) =>
        new()
        {
            IsPlaying = true,
            Parameters = new() { Parameters = [new((int)AssetParameterNameEnum.AnimationHelperHandler_AnimationId, $"{move}")] },
        };

    /// <summary>A number that stands for nothing would silently do nothing.</summary>
    private static void CheckWhatLiesOver(YamlNode payload, int theme)
    {
        if (payload.AsMap().Get("ProjectedTexture")?.AsMap().Text("TextureId") is not { } written || written == "0")
            return;
        var known = new FXProjectedTextureManager();
        foreach (var (id, chunks) in Materials.Projected)
            known.Set(id, chunks);
        if (!int.TryParse(written, out int number) || known.Find(theme, number) == null)
            throw new UnreadableException(
                payload,
                $"Nothing has the number {written}. There is: {string.Join(", ", known.Get_TextureList_ByThemeID(theme).Skip(1))}."
            );
    }

    /// <summary>
    /// Each key has to be a word of AssetParameterNameEnum. A scalar goes in as its plain text, a
    /// list or a map as JSON.
    /// </summary>
    private static DynamicParametersReadOnly Parameters(YamlNode written) =>
        new()
        {
            Parameters =
            [
                .. written
                    .Parts()
                    .Select(static p => new DynamicParameterReadOnlyInstance(
                        (int)Yaml.Word<AssetParameterNameEnum>(p.Value, p.Name, "parameter"),
                        p.Value is YamlScalarNode ? p.Value.AsText() : Cells.ToJson(p.Value)!.ToJsonString()
                    )),
            ],
        };

    public TableRow AddAsset(
        int line,
        string name,
        int x,
        int z,
        string? tile,
        string? turn = null,
        string? id = null,
        string? actor = null
    )
    {
        // If the lookup fails, the theme and the id stay 0, and the row is added all the same,
        // because callers go on to set more in it.
        var asset = (Theme: 0, Id: 0);
        _findings.Try(_plan.File, line, () => asset = _game.Asset(_plan.Text("theme") ?? "terraces", name));
        // Heights are in hundredths: 150 gives a y of 1.5, while grid_y stays 150. Without an id
        // the row is named by its place among all rows, named ones too, so the third is a3.
        return _tables["location_asset"]
            .Add(
                line,
                ("id", id ?? $"a{_tables["location_asset"].Rows.Count + 1}"),
                ("asset_theme_id", asset.Theme),
                ("asset_def_id", asset.Id),
                ("x", (float)x),
                ("y", _plan.Height(x, z) * .01f),
                ("z", (float)z),
                ("grid_x", x),
                ("grid_y", _plan.Height(x, z)),
                ("grid_z", z),
                ("rotation_y", turn == null ? null : float.Parse(turn)),
                ("scale_x", 1f),
                ("scale_y", 1f),
                ("scale_z", 1f),
                ("tile", tile),
                ("actor_id", actor)
            );
    }
}
