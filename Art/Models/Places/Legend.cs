using System.Numerics;
using Quarrymoor.Art.Models.Ground;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models.Places;

/// <param name="Thing">what stands there, by its name among the <see cref="Props"/></param>
/// <param name="Foot">the radius in which it darkens the ground</param>
/// <param name="Shine">where its lamp burns or its accent shines, above the ground</param>
internal sealed record Mark(Cover Cover, string? Thing = null, float Foot = 0, Vector3? Shine = null, bool Stone = false, bool Hard = false);

/// <summary>What the characters of a drawn map mean.</summary>
internal static class Legend
{
    private static readonly Dictionary<char, Mark> Marks = new()
    {
        ['~'] = new(Cover.None), ['.'] = new(Cover.Floor), ['/'] = new(Cover.Steps), ['#'] = new(Cover.Wall), ['-'] = new(Cover.LowWall), ['w'] = new(Cover.Water),
        ['"'] = new(Cover.Heather), ['\''] = new(Cover.Stones), [':'] = new(Cover.Grass), [','] = new(Cover.Rock),
        ['i'] = new(Cover.Floor, "lamp post", .15f), ['I'] = new(Cover.Floor, "lamp post lit", .15f, new(0, 1.28f, 0)), ['f'] = new(Cover.Floor, "campfire", .22f, new(0, .2f, 0)),
        ['b'] = new(Cover.Floor, "bench", .2f), ['t'] = new(Cover.Floor, "table", .3f), ['c'] = new(Cover.Floor, "crates", .35f), ['p'] = new(Cover.Floor, "tripod", .1f), ['S'] = new(Cover.Floor, "sign", .08f),
        ['T'] = new(Cover.Grass, "tree", .1f), ['|'] = new(Cover.Floor, "column", .27f), ['r'] = new(Cover.Floor, "compass rose"), ['W'] = new(Cover.Floor, "wagon", .4f),
        ['$'] = new(Cover.Floor, "chest", .3f, new(0, .24f, -.28f)), ['L'] = new(Cover.Floor, "lever", .22f, new(.24f, .42f, 0)), ['B'] = new(Cover.Floor, "button", .3f), ['v'] = new(Cover.Floor, "valve", .15f), ['m'] = new(Cover.Floor, "mirror", .25f),
        ['1'] = new(Cover.Floor, Stone: true), ['9'] = new(Cover.Floor, Stone: true, Hard: true),
    };

    private static readonly ParticleRecipe Smoke = new()
    {
        Rate = 3, Life = (1.6f, 2.4f), Speed = (.35f, .5f), Spread = 12, Size = (.3f, .5f), Box = new(.08f, 0, .08f), WarmStart = true,
        SizeOverLife = new Curve((0, .3f), (1, 1)), ColorOverLife = new Gradient((0, Tint.Of(0xF0E4DC, 0)), (.25f, Tint.Of(0xF0E4DC, .22f)), (1, Tint.Of(0xE8E4E8, 0))),
    };

    public static Mark Read(char what) => Marks.TryGetValue(what, out var mark) ? mark : throw new ArgumentException($"The map knows no '{what}'.");

    public static SceneObject Place(Diorama place, Mark mark, int x, int z)
    {
        var at = new Vector3(x, place.Terrain[x, z].Height, z);
        if (mark.Stone) return PlaceStone(place, mark.Hard, x, z, at);
        var thing = place.Props[mark.Thing!].Place(place.Object, at);
        if (mark.Shine is { } shine) thing.Add("Shine", o =>
        {
            o.Transform.LocalPosition = shine;
            if (mark.Thing == "campfire") o.Add<Particles>(p => p.Recipe = Smoke);
            bool burns = mark.Thing is "lamp post lit" or "campfire";
            var accent = place.Palette.Accent.Side;
            o.Add<Halo>(h => (h.Color, h.Radius, h.Strength, h.Glints) = burns ? (new Vector3(1, .74f, .4f), mark.Thing == "campfire" ? .32f : .44f, .45f, false) : (new Vector3(accent.X, accent.Y, accent.Z), .24f, .24f, mark.Thing == "chest"));
        });
        return thing;
    }

    private static SceneObject PlaceStone(Diorama place, bool hard, int x, int z, Vector3 at) => place.Object.Add($"Stone {x}, {z}", o =>
    {
        o.Transform.LocalPosition = at;
        o.Add<CrackedBlock>(b =>
        {
            b.Stone = new CrackedStone(place.Palette, x * 31 + z, hard);
            b.Fell = () => place.Change(x, z, place.Terrain[x, z] with { Load = 0 });
        });
    });
}
