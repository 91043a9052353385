using System.Numerics;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Look;

/// <summary>
/// A material in its four tones: top, side, the thin light on its edges, and the shadow side, which is also its foot and its joints.
/// </summary>
public readonly record struct Tone(Vector4 Top, Vector4 Side, Vector4 Edge, Vector4 Shadow)
{
    public Tone(uint top, uint side, uint edge, uint shadow)
        : this(Tint.Of(top), Tint.Of(side), Tint.Of(edge), Tint.Of(shadow)) { }

    /// <summary>All four from one colour, for what players choose themselves.</summary>
    public static Tone Of(Vector4 color) => new(color, Dim(color, .8f), Vector4.Lerp(color, Vector4.One, .4f), Dim(color, .5f));

    /// <summary>Darker is also a little bluer, as in all our shadows.</summary>
    private static Vector4 Dim(Vector4 c, float share) => new(c.X * share, c.Y * share * .96f, MathF.Min(1, c.Z * (share + .06f)), c.W);

    /// <summary>Nothing is quite straight: a piece is a little brighter or darker than the next.</summary>
    public Tone Vary(float factor) => new(Scale(Top, factor), Scale(Side, factor), Scale(Edge, factor), Scale(Shadow, factor));

    public Tone Mix(Tone other, float share) =>
        new(
            Vector4.Lerp(Top, other.Top, share),
            Vector4.Lerp(Side, other.Side, share),
            Vector4.Lerp(Edge, other.Edge, share),
            Vector4.Lerp(Shadow, other.Shadow, share)
        );

    private static Vector4 Scale(Vector4 c, float f) => Vector4.Min(Vector4.One, new(c.X * f, c.Y * f, c.Z * f, c.W));
}

/// <summary>
/// The materials of an act. Warm things stand on cool ground; the accent belongs to what can be touched and to nothing else.
/// </summary>
public sealed record Palette
{
    /// <summary>Houses, towers and gates are of <c>Wall</c>; the walls between them are darker, so that those stand out.</summary>
    public required Tone Floor,
        FloorSecond,
        FloorMossy,
        Seam,
        Wall,
        WallSide,
        WallCap,
        Cliff,
        Soft,
        Hard,
        Turf,
        Moss,
        Roof,
        Wood,
        Door,
        Iron,
        Accent;
    public required Vector4[] Flowers;

    /// <summary>What can be used is made as the buttons are: cream in a frame of the accent.</summary>
    public Tone Cream { get; private init; } = new(0xFFF3D6, 0xE9D0A0, 0xFFFFFF, 0xA88458);

    /// <summary>Walls are of small bricks, not of hewn stone.</summary>
    public bool Bricks { get; init; }

    /// <summary>What the pools of lamps are multiplied by: on green ground only redder light looks warm.</summary>
    public Vector4 Lamplight { get; init; } = Vector4.One;

    /// <summary>Its ground wears the layers that belong to the light of the place, and where others have water, slag glows.</summary>
    public bool Burnt { get; init; }

    /// <summary>The accent for what has light of its own: glow on yellow turns lemon, so it starts from orange.</summary>
    public Tone Bright => Accent with { Top = Vector4.Lerp(Accent.Top, Accent.Side, .7f), Shadow = Accent.Side };

    /// <summary>The same without its gold: for what cannot be touched now.</summary>
    public Palette Dull => this with { Accent = Accent.Mix(Iron, .42f), Cream = Cream.Mix(Iron, .42f), IsDull = true };
    public bool IsDull { get; private init; }

    private static Vector4[] Of(params uint[] colors) => [.. colors.Select(c => Tint.Of(c))];

    public static readonly Palette Act1 = new()
    {
        Floor = new(0xE6D9C6, 0xC8B2A2, 0xFFF7E8, 0x907E90),
        FloorSecond = new(0xDACBB6, 0xBDA798, 0xF9ECD8, 0x887688),
        FloorMossy = new(0xC6C598, 0x9C9E80, 0xDEDDB4, 0x767876),
        Seam = new(0xCBB6A6, 0x93807E, 0xC8B2A0, 0x6C5C68),
        Wall = new(0xE0CDB6, 0xCDB4A4, 0xFAEDD8, 0x84728A),
        WallSide = new(0xA4828C, 0x94727F, 0xC4A0A4, 0x62506F),
        WallCap = new(0x8C88B2, 0x726C98, 0xD8CCE0, 0x544A76),
        Cliff = new(0xBC9CA4, 0xA88894, 0xD0B4B4, 0x4D3F5E),
        Soft = new(0xB58E7E, 0x936C68, 0xDDB89E, 0x5E4454),
        Hard = new(0x877D9E, 0x72688E, 0xB9AFCC, 0x5A5078),
        Turf = new(0xA3AC6C, 0x7E8C62, 0xC9CE90, 0x5E6C62),
        Moss = new(0x86985F, 0x6B7C5C, 0xAAB67C, 0x53625E),
        Roof = new(0x54788C, 0x426078, 0x86ABB8, 0x34485F),
        Wood = new(0xAE7C54, 0x855845, 0xD6A67A, 0x553B3C),
        Door = new(0xC8E0C8, 0xB0D0BC, 0xEAF6E2, 0x5C888A),
        Iron = new(0x5A5F72, 0x474C60, 0x9097A8, 0x33374A),
        Accent = new(0xFFC247, 0xE5982F, 0xFFEBA6, 0xA8622A),
        Flowers = Of(0xB87EAE, 0xC994BF, 0xA46E9E, 0xDDB0D2),
    };

    public static readonly Palette Act2 = Act1 with
    {
        Bricks = true,
        Lamplight = new(1.1f, .45f, .6f, 1),
        Floor = new(0xB7C3AC, 0x8FA094, 0xE0EACB, 0x587074),
        FloorSecond = new(0xA5B5A2, 0x80948C, 0xD2DEC2, 0x506A70),
        FloorMossy = new(0x8CAA78, 0x6C8C70, 0xB8D094, 0x466A64),
        Seam = new(0x8CA294, 0x4A6464, 0x7A968A, 0x2E484E),
        Wall = new(0xC9785A, 0xB0664F, 0xEBA482, 0x6B4450),
        WallSide = new(0xB06A54, 0xA05E4A, 0xD08868, 0x4A3040),
        WallCap = new(0x6870A4, 0x4C5486, 0xC4D6EA, 0x30345C),
        Cliff = new(0x7A9290, 0x667E7C, 0x90A8A0, 0x2A444C),
        Soft = new(0xA88870, 0x846656, 0xD8B896, 0x48383E),
        Turf = new(0x7FAE62, 0x5C8C5C, 0xAAD080, 0x38625A),
        Moss = new(0x6A9C5C, 0x4F8058, 0x98C078, 0x345C54),
        Wood = new(0x9A7452, 0x78563F, 0xC49C70, 0x46383A),
        Door = new(0xECDDBC, 0xD2BF9C, 0xFFF6DC, 0x84745E),
        Iron = new(0x4E6670, 0x3C525E, 0x88A4A4, 0x263A46),
        Flowers = Of(0x8FC27A, 0xA4D08C, 0x74AC70, 0xC0E0A0),
    };

    public static readonly Palette Act3 = Act1 with
    {
        Burnt = true,
        Floor = new(0xB9A6A4, 0x8E7A82, 0xE4D2C8, 0x5C4A5E),
        FloorSecond = new(0xA8949A, 0x806C7A, 0xD6C2BE, 0x544458),
        FloorMossy = new(0xC09C84, 0x94746C, 0xE6C4A4, 0x60485A),
        Seam = new(0x958288, 0x56465A, 0x8A7478, 0x3A2E48),
        Wall = new(0xB4685C, 0x985450, 0xE0967C, 0x5A3650),
        WallSide = new(0x8E5860, 0x7E4C58, 0xB07070, 0x2C2242),
        WallCap = new(0x5A5680, 0x48446A, 0xE0A890, 0x2E2A4C),
        Cliff = new(0x84707E, 0x72606E, 0x9C8890, 0x342A48),
        Soft = new(0x8A6C7C, 0x6A4E64, 0xC0A0A8, 0x3A2A46),
        Hard = new(0x5E6488, 0x4C5274, 0x8E96B8, 0x363A5C),
        Turf = new(0x94806A, 0x76645C, 0xBCA486, 0x4C3E50),
        Moss = new(0x86725E, 0x6A5A54, 0xAC967C, 0x463A4C),
        Roof = new(0x4A4A6C, 0x3C3A5A, 0x7C7CA0, 0x2A2844),
        Wood = new(0x8E6654, 0x6C4C48, 0xB88E70, 0x40303E),
        Door = new(0x6C7CA0, 0x566488, 0x9CACCC, 0x3C4468),
        Accent = new(0x8CF0D4, 0x54C4B0, 0xDCFFF2, 0x2E8088),
        Flowers = Of(0xC87860, 0xD89070, 0xB06458, 0xE8AC84),
    };
}
