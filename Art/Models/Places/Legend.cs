/*
 * Turns a map character into a Mark and puts the thing of that mark into the scene. Diorama calls
 * Read for a character, lays the ground by the Cover of the mark, and then calls Place, which adds
 * a cracked stone, a named prop or nothing. Cells with the same character share one Mark, so what
 * differs between them comes from the position.
 */
using System.Numerics;
using Quarrymoor.Art.Models.Ground;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;

namespace Quarrymoor.Art.Models.Places;

/// <param name="Thing">what stands there, by its name among the <see cref="Props"/></param>
internal sealed record Mark(Cover Cover, string? Thing = null, bool Stone = false, bool Hard = false);

/// <summary>What the characters of a drawn map mean.</summary>
internal static class Legend
{
    /// <summary>
    /// '~' gives Cover.None, at which Diorama leaves the cell out altogether. The other marks lay
    /// ground, with or without something on it.
    /// </summary>
    private static readonly Dictionary<char, Mark> Marks = new()
    {
        ['~'] = new(Cover.None),
        ['.'] = new(Cover.Floor),
        ['/'] = new(Cover.Steps),
        ['#'] = new(Cover.Wall),
        ['-'] = new(Cover.LowWall),
        ['w'] = new(Cover.Water),
        ['"'] = new(Cover.Heather),
        ['\''] = new(Cover.Stones),
        [':'] = new(Cover.Grass),
        [','] = new(Cover.Rock),
        ['i'] = new(Cover.Floor, "lamppost"),
        ['I'] = new(Cover.Floor, "lamppostlit"),
        ['f'] = new(Cover.Floor, "campfire"),
        ['b'] = new(Cover.Floor, "bench"),
        ['t'] = new(Cover.Floor, "table"),
        ['c'] = new(Cover.Floor, "crates"),
        ['p'] = new(Cover.Floor, "tripod"),
        ['S'] = new(Cover.Floor, "sign"),
        ['T'] = new(Cover.Grass, "tree"),
        ['|'] = new(Cover.Floor, "column"),
        ['r'] = new(Cover.Floor, "compass"),
        ['W'] = new(Cover.Floor, "wagon"),
        ['$'] = new(Cover.Floor, "chest"),
        ['L'] = new(Cover.Floor, "lever"),
        ['B'] = new(Cover.Floor, "button"),
        ['u'] = new(Cover.Floor, "stool"),
        ['v'] = new(Cover.Floor, "valve"),
        ['m'] = new(Cover.Floor, "mirror"),
        ['1'] = new(Cover.Floor, Stone: true),
        ['9'] = new(Cover.Floor, Stone: true, Hard: true),
    };

    /// <summary>
    /// An unknown character throws while the place is being built, so letters that are mere notes,
    /// such as the 'M' in the map of Yard, must be replaced beforehand.
    /// </summary>
    public static Mark Read(char what) =>
        Marks.TryGetValue(what, out var mark) ? mark : throw new ArgumentException($"The map knows no '{what}'.");

    /// <summary>What the mark puts there, or null.</summary>
    public static SceneObject? Place(Diorama place, Mark mark, Vector3 at) =>
        mark.Stone ? place.Object.Add("Stone", o =>
            {
                o.Transform.LocalPosition = at;
                // The seed differs from cell to cell as long as z stays below 31: a stone at (8,
                // 4) gets 8 * 31 + 4 = 252.
                o.Add<CrackedBlock>(b => b.Stone = new CrackedStone(place.Palette, (int)(at.X * 31 + at.Z), mark.Hard));
            })
        : mark.Thing != null ? place.Props[mark.Thing].Place(place.Object, at)
        : null;
}
