/*
 * Carries out the taps of the solution in order on one shared PlayedLocation, so each tap starts
 * from what the earlier ones left behind. Run pairs every tap with the YAML node at the same
 * index, lets Tap act, then saves the state in Passed. Tap returns null on success or a reason in
 * words; the first reason ends the run as an error at that node's line, and Passed keeps only the
 * states before it.
 */
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>Plays the written solution, tap by tap, and tells what it costs.</summary>
internal sealed class SolutionCheck(LocationPlan plan, LocationRows rows, PlayedLocation play, Findings findings)
{
    /// <summary>How the place stood after each tap: the search for dead ends begins there, too.</summary>
    public List<PlayedState> Passed { get; } = [];

    public void Run()
    {
        var written = plan.Node("solution").AsList().Children;
        var taps = rows.Location.Payload.Solution ?? [];
        if (taps.Count == 0)
            return;
        for (int i = 0; i < taps.Count; i++)
        {
            if (Tap(taps[i], written[i]) is { } wrong)
            {
                findings.Error(plan.File, written[i].Line(), $"The solution ends at \"{written[i]}\": {wrong}");
                return;
            }
            Passed.Add(play.Save());
        }
        // The last tap is named as the goal and not counted: three taps are reported as 2 taps to
        // the third.
        findings.Note($"{plan.Id}: {play.Lunch} lunch, {taps.Count - 1} taps, {play.Walked} steps to \"{taps[^1].Name}\".");
    }

    /// <returns>what went wrong</returns>
    private string? Tap(SolutionTap tap, YamlNode written)
    {
        var reach = play.Reach();
        // Actors are looked up before tiles, so a name that both share means the actor.
        if (rows.Actors.Find(a => a.IdRaw == tap.Name) is { } partner)
        {
            if (Nearest(PlayedLocation.SidesOf(play.PositionOf(partner.Id), reach)) is not { } beside)
                return "nobody gets there.";
            play.Walk(beside);
            play.Talk(partner.Id);
            return null;
        }
        var tile = rows.Tiles.Find(t => t.IdRaw == tap.Name)!;
        if (tile.TileType == TileTypeEnum.Entrance)
        {
            // An entrance is reached by standing on its own cell, not beside it, and only the last
            // tap may name one.
            if (!reach.Any(c => c.X == tile.PositionX && c.Z == tile.PositionZ))
                return "the way there is closed.";
            play.Walk(play.Model.GetPositionGrid(tile.Id));
            return written == plan.Node("solution").AsList().Children[^1] ? null : "the player has left.";
        }
        if (tap.To is { } target)
            return play.Move(tile, Cell(target)!.Value, Cell(tap.From)) ? null : "it can't be moved there.";
        var sides = play.SidesOf(tile.Id, reach);
        // A written side leaves only that cell; if it is out of reach, no side remains and the tap
        // fails below.
        if (Cell(tap.From) is { } wanted)
            sides = sides.Where(wanted.IsSameCell);
        if (Nearest(sides) is not { } from)
            return tap.From == null ? "it is out of reach." : "it is out of reach from there.";
        if (tap.Dial is { } number)
        {
            play.Dial(tile, from, $"{number}");
            return null;
        }
        return play.Use(tile, from) ? null : "nothing happens.";
    }

    private GridPosition? Cell(TileId? ground) => ground == null ? null : play.Model.GetPositionGrid(ground);

    /// <summary>
    /// The cast to nullable makes an empty sequence give null; a plain FirstOrDefault would give a
    /// default GridPosition, which looks like a real cell.
    /// </summary>
    private GridPosition? Nearest(IEnumerable<GridPosition> cells) =>
        cells.OrderBy(play.WayTo).Select(static c => (GridPosition?)c).FirstOrDefault();
}
