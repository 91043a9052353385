using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Things;

/// <summary>
/// Stone that gives way: pieces a little out of line around a core. The core is gold while one can walk to the stone, and dark
/// as long as one can't. Hard stone is higher and has larger pieces. The same pieces, each snapped in two, fly when it is dug.
/// </summary>
public sealed class CrackedStone
{
    /// <summary>Chips in a burst: with the core they fill one mesh of 32 moving parts.</summary>
    public const int ChipCount = 24;

    private static readonly Vector4 Dark = new(.62f, .56f, .64f, 1);

    private readonly List<Vector3> _centers = [];
    private readonly Tone _tone;

    public CrackedStone(Palette palette, int seed, bool hard)
    {
        (Hard, _tone) = (hard, hard ? palette.Hard : palette.Soft);
        var chance = new Chance(seed, 1, hard ? 12 : 11);
        MeshBuilder whole = new(),
            reached = new(),
            pieces = new();
        var dark = _tone.Shadow * new Vector4(.5f, .42f, .46f, 1);
        AddCore(whole, new Tone(dark, dark, dark, dark), 0);
        AddCore(reached, new Tone(palette.Accent.Side, palette.Accent.Side, palette.Accent.Side, palette.Accent.Side), .42f);
        foreach (var cell in Shape.Cells(Shape.Rounded(-.49f, -.49f, .49f, .49f, .06f), Seeds(hard ? 4 : 5, ref chance)))
        {
            var outline = Shape.Inset(cell, .034f);
            if (outline.Count > 2)
                AddPiece([whole, reached], pieces, outline, (hard ? .74f : .60f) + chance.Between(-.05f, .05f), ref chance);
        }
        Whole = whole.Build($"cracked stone {seed}");
        Reached = reached.Build($"cracked stone {seed} in reach");
        Pieces = pieces.Build($"pieces {seed}");
        Chips = MakeChips(ref chance);
    }

    public bool Hard { get; }
    public Mesh Whole { get; }

    /// <summary>The same with gold in its cracks.</summary>
    public Mesh Reached { get; }

    /// <summary>Half pieces, each a moving part of its own.</summary>
    public Mesh Pieces { get; }

    /// <summary>Where each half piece has its middle while the block is whole.</summary>
    public IReadOnlyList<Vector3> Centers => _centers;
    public Mesh Chips { get; }

    private static List<Vector2> Seeds(int around, ref Chance chance)
    {
        float turn = chance.Next() * MathF.Tau;
        var seeds = new List<Vector2> { new(chance.Between(-.06f, .06f), chance.Between(-.06f, .06f)) };
        for (int i = 0; i < around; i++)
        {
            float angle = turn + (i + chance.Between(-.15f, .15f)) * MathF.Tau / around;
            seeds.Add(chance.Between(.3f, .4f) * new Vector2(MathF.Cos(angle), MathF.Sin(angle)));
        }
        return seeds;
    }

    private void AddCore(MeshBuilder b, in Tone tone, float glow)
    {
        b.Glow = glow;
        b.Prism(Shape.Square(0, 0, .37f), 0, Hard ? .64f : .50f, 0, tone);
        b.Glow = 0;
    }

    private void AddPiece(MeshBuilder[] wholes, MeshBuilder pieces, List<Vector2> outline, float height, ref Chance chance)
    {
        var middle = Shape.Middle(outline);
        var tone = _tone.Vary(chance.Around(1, .06f));
        var gap = new Tone(tone.Top, tone.Shadow * Dark, tone.Edge, tone.Shadow * Dark * Dark);
        var local = outline.ConvertAll(p => p - middle);
        // what looks into a gap is dark, so that the cracks are seen from afar
        Tone? Side(int k) => Vector2.Dot(Shape.Outward(outline[k], outline[(k + 1) % outline.Count]), outline[k]) > .4f ? tone : gap;
        var lean = new Vector3(chance.Between(-3, 3), chance.Between(-6, 6), chance.Between(-3, 3));
        foreach (var whole in wholes)
            whole.Put(new(middle.X, 0, middle.Y), lean, () => whole.Prism(local, -.02f, height, .045f, tone, Side, .014f));
        for (int half = 0; half < 2; half++)
        {
            pieces.Part = (byte)(_centers.Count + 1);
            pieces.Prism(local, -height / 4, height / 4, .03f, tone with { Shadow = tone.Side });
            pieces.Put(default, new(180, 0, 0), () =>
                pieces.Flat([.. local.Select(p => p with { Y = -p.Y }).Reverse()], height / 4, tone.Side)
            );
            _centers.Add(new(middle.X, height * (.25f + half / 2f), middle.Y));
        }
    }

    private Mesh MakeChips(ref Chance chance)
    {
        var b = new MeshBuilder();
        for (int i = 0; i < ChipCount; i++)
        {
            b.Part = (byte)(i + 1);
            b.Ball(default, new(chance.Between(.7f, 1.2f), chance.Between(.6f, .9f), 1), _tone.Vary(chance.Around(1, .12f)), 5, 3);
        }
        return b.Build("chips");
    }
}
