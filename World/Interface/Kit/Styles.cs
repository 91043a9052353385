using System.Numerics;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.World.Interface.Kit;

/// <summary>
/// The colours of the interface. The material says what a thing does: paper is read, brass acts, slate closes, enamel carries a name.
/// </summary>
public static class Inks
{
    public static readonly Vector4 Ink = Tint.Of(0x3A2418),
        SoftInk = Tint.Of(0x6A4A35),
        Cream = Tint.Of(0xFFF3D6),
        White = Vector4.One,
        TooDear = Tint.Of(0x8A1C10),
        Done = Tint.Of(0x5C8433),
        NotFound = Tint.Of(0x3B3458),
        Glow = Tint.Of(0xFFD98A, .75f),
        Leads = Tint.Of(0xFFF0C4),
        Dim = Tint.Of(0x24161C, .62f),
        DimSpeech = Tint.Of(0x24161C, .45f),
        OffBrass = Tint.Of(0x5A4A38),
        OffSlate = Tint.Of(0x4A5058);
}

/// <summary>One colour for each resource, everywhere: of its bar, and of the medal behind its icon.</summary>
public readonly record struct Resource(string Icon, Vector4 Bar, Vector4 Medal)
{
    private static Resource Of(string icon, uint bar, uint medal) => new($"icons/{icon}", Tint.Of(bar), Tint.Of(medal));

    public static readonly Resource Lunch = Of("lunch", 0x86AE4E, 0xCDE3A4),
        Tallies = Of("tallies", 0xDD8750, 0xF8CDAA),
        Lampstones = Of("lampstone", 0xFFC93F, 0xFFEBA6),
        Survey = Of("survey", 0x5C9FCB, 0xBFDFF4),
        Word = Of("word", 0xDB6F8D, 0xF8C8D4),
        Dust = new("art/dust", Tint.Of(0xD3B987), Tint.Of(0xF3E4C0));
}

/// <summary>Sizes are heights from ascent to descent; nothing is smaller than 20.</summary>
public static class Styles
{
    public static readonly TextStyle Huge = new(Face.Bold, 60, Inks.Ink, Wraps: false, Least: 40),
        Heading = new(Face.Bold, 32, Inks.Ink, Wraps: false, Least: 24),
        Story = new(Face.Medium, 36, Inks.Ink, 1.12f, Least: 26),
        Title = new(Face.Bold, 34, Inks.Cream, Wraps: false, Least: 22),
        Name = new(Face.Bold, 28, Inks.Cream, Wraps: false, Least: 20),
        Number = new(Face.Bold, 30, Inks.Ink, Wraps: false, Least: 20),
        Button = new(Face.Bold, 28, Inks.Ink, Wraps: false, Least: 20),
        Body = new(Face.Medium, 24, Inks.Ink, 1.08f, Least: 20),
        Strong = Body with { Face = Face.Bold },
        Small = new(Face.SemiBold, 22, Inks.SoftInk, Wraps: false, Least: 18),
        Tip = new(Face.Medium, 22, Inks.Cream, 1.12f);

    /// <summary>1 240 with a no-break space; from 100 000 on 120 k.</summary>
    public static string Thousands(long number) =>
        Math.Abs(number) >= 100_000 ? $"{number / 1000:#,0}\u00A0k".Replace(",", "\u00A0") : $"{number:#,0}".Replace(",", "\u00A0");
}
