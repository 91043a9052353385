using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models;

/// <summary>
/// Stone that gives way: pieces a little out of line around a dark core, so that one look tells what a tap will do. Hard
/// stone has larger pieces, and its gaps glow in the accent. The same pieces fly when it is dug.
/// </summary>
public sealed class CrackedStone
{
    public sealed record Piece(Mesh Mesh, Vector3 Center);

    private CrackedStone(Mesh whole, IReadOnlyList<Piece> pieces) => (Whole, Pieces) = (whole, pieces);

    public Mesh Whole { get; }
    /// <summary>Each around its own middle, which lies so far from the foot of the block.</summary>
    public IReadOnlyList<Piece> Pieces { get; }

    public static CrackedStone Make(Palette palette, int seed, bool hard)
    {
        var chance = new Chance(seed, 1, hard ? 12 : 11);
        var tone = hard ? palette.Hard : palette.Soft;
        int around = hard ? 4 : 5;
        float turn = chance.Next() * MathF.Tau;
        var seeds = new List<Vector2> { new(chance.Between(-.05f, .05f), chance.Between(-.05f, .05f)) };
        for (int i = 0; i < around; i++) seeds.Add(chance.Between(.3f, .4f) * Direction(turn + (i + chance.Between(-.15f, .15f)) * MathF.Tau / around));

        var all = new MeshBuilder { Glow = hard ? .5f : 0 };
        var core = hard ? palette.Accent : new Tone(palette.Soft.Shadow * .5f, palette.Soft.Shadow * .5f, palette.Soft.Shadow * .5f, palette.Soft.Shadow * .4f);
        all.Box(new(-.42f, 0, -.42f), new(.42f, hard ? .62f : .5f, .42f), .01f, core);
        all.Glow = 0;
        var pieces = new List<Piece>();
        foreach (var cell in Shape.Cells(Shape.Rounded(-.49f, -.49f, .49f, .49f, .07f), seeds))
        {
            var outline = Shape.Inset(cell, .022f);
            if (outline.Count < 3) continue;
            var middle = Shape.Middle(outline);
            float height = (hard ? .84f : .74f) + chance.Between(-.08f, .08f), yaw = chance.Between(-6, 6), lean = chance.Between(-3, 3), tilt = chance.Between(-3, 3);
            var own = tone.Vary(chance.Around(1, .06f));
            var local = outline.ConvertAll(p => p - middle);
            all.Put(new(middle.X, 0, middle.Y), new(lean, yaw, tilt), () => all.Prism(local, -.02f, height, .05f, own));
            var piece = new MeshBuilder();
            piece.Put(new(0, -height / 2, 0), default, () => piece.Prism(local, 0, height, .05f, own));
            pieces.Add(new(piece.Build($"piece {seed}"), new(middle.X, height / 2, middle.Y)));
        }
        return new(all.Build($"cracked stone {seed} {hard}"), pieces);
    }

    private static Vector2 Direction(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));
}
