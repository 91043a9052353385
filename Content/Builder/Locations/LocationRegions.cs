using System.Globalization;
using Quarrymoor.Model.Values;
using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>What holds for many cells at once: areas that scripts watch, basins that fill with water, rooms that lie in the dark.</summary>
internal sealed class LocationRegions(LocationTables tables, LocationPlan plan)
{
    /// <summary>An area reaches a cell through a tile, and a tile belongs to one area: a second one has tiles of its own.</summary>
    public void AddArea(string name, YamlNode area)
    {
        tables["location_trigger_area"].Add(area.Line(), ("id", name));
        foreach (var cell in CellsOf(area.AsMap().Only("cells").Get("cells")))
        {
            string tile = tables.GroundAt(cell);
            if (tables["location_trigger_area_x_tile"].Rows.Exists(r => Equals(r["tile_id"], tile)))
                tables.AddTile(area.Line(), cell.X, cell.Z, tile = $"{name}{plan.NameOf(cell)}", TileTypeEnum.Counter);
            tables["location_trigger_area_x_tile"].Add(area.Line(), ("tile_id", tile), ("trigger_area_id", name));
        }
    }

    /// <summary>
    /// A valve with the heights of its water. One can walk on ground that lies not below it, and on a raft that lies level with its
    /// landing: the height that is drawn for it.
    /// </summary>
    public void AddWater(string name, YamlNode written)
    {
        var water = written.AsMap().Only("cells", "heights", "begins");
        var heights = water.Get("heights").AsList().Select(h => float.Parse(h.AsText(), CultureInfo.InvariantCulture)).ToList();
        var valve = tables.AddTile(written.Line(), 0, 0, name, TileTypeEnum.WaterValve);
        valve.Set("water_heights", Json.Write(heights), written.Line());
        valve.Set("water_valve_initial_position", int.Parse(water.Text("begins") ?? "1"), written.Line());
        valve.Set("water_valve_last_position", heights.Count, written.Line());
        tables.SavedNames.Add(name);
        foreach (var cell in CellsOf(water.Get("cells"), all: true))
        {
            float ground = plan.Height(cell.X, cell.Z) * .01f;
            char sign = plan[cell.X, cell.Z];
            if (sign is '#' or '~' || sign != '_' && ground > heights.Max() - .01f)
                continue;
            var dry = Enumerable
                .Range(1, heights.Count)
                .Where(p => sign == '_' ? MathF.Abs(heights[p - 1] - ground) < .01f : heights[p - 1] < ground + .01f);
            string id = $"water{plan.NameOf(cell)}";
            var tile = tables.AddTile(written.Line(), cell.X, cell.Z, id, TileTypeEnum.Water);
            tile.Set("water_valve_tile_id", name, written.Line());
            tile.Set("water_valve_walkable_positions", Json.Write(dry.ToList()), written.Line());
            tables.AddAsset(written.Line(), "Floor/water", cell.X, cell.Z, id);
            // under a raft lies the bottom
            if (sign == '_')
                tables.AddAsset(written.Line(), "Floor/floor", cell.X, cell.Z, null).Set("y", heights.Min() - .1f, written.Line());
        }
    }

    /// <summary>
    /// Cells that nobody sees until a script lifts the mist: a tint leaves their shapes, a fade nothing, and "hide" takes the things away,
    /// all but walls and what can be moved.
    /// </summary>
    public void AddMist(string name, YamlNode written)
    {
        var (mist, line) = (written.AsMap().Only("as", "cells", "border", "is_enabled"), written.Line());
        string kind = mist.Text("as") ?? "fade";
        var cells = CellsOf(mist.Get("cells"), all: true).ToHashSet();
        var covered = tables["location_tile"]
            .Rows.Where(r =>
                cells.Contains(((int)(long)r["position_x"]!, (int)(long)r["position_z"]!))
                && (kind != "hide" || r["tile_type_id"] is not (long)TileTypeEnum.Blocker && r["draggable"] is not 1L)
            )
            .Select(static r => $"{r["id"]}")
            .ToList();
        if (covered.Count == 0)
            throw new FormatException("The mist covers nothing: cells: [2 5 to 13 9]");
        var row = tables.AddTile(line, cells.Min(static c => c.X), cells.Min(static c => c.Z), name, TileTypeEnum.Vision);
        row.Set("vision_type", kind, line);
        row.Set("tile_ids", Json.Write(covered), line);
        row.Set("is_enabled", mist.Says("is_enabled", usual: true), line);
        if (mist.Text("border") is { } border)
            row.Set("payload", $$"""{"VisionBorder":{{border}}}""", line);
        tables.SavedNames.Add(name);
    }

    /// <summary>"5 9" is one cell; "5 9 to 7 12" are all between these corners.</summary>
    /// <param name="all">also those on which nobody can stand</param>
    private IEnumerable<(int X, int Z)> CellsOf(YamlNode? list, bool all = false)
    {
        foreach (var written in list.AsList())
        {
            var ends = written.AsText().Split(" to ").Select(c => plan.Cell(c, written)).ToList();
            for (int z = ends[0].Z; z <= ends[^1].Z; z++)
            for (int x = ends[0].X; x <= ends[^1].X; x++)
                if (all || ends.Count == 1 || tables["location_tile"].Rows.Exists(r => Equals(r["id"], tables.GroundAt((x, z)))))
                    yield return (x, z);
        }
    }
}
