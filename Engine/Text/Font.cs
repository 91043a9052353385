/*
 * Measures letters straight from a TrueType file's own tables, so text can be laid out without a
 * screen. Of hands out one shared Font per face, loaded at the first request. The constructor
 * finds the tables, maps letters to glyphs and then fills a quick list of widths; afterwards the
 * object is only read. Measures stay in the file's units until a caller gives a size.
 */
using System.Buffers.Binary;
using System.Reflection;
using System.Text;

namespace Quarrymoor.Engine.Text;

/// <summary>
/// The names go into the path that Load looks for and the values index Faces, so they have to run
/// from 0 without gaps.
/// </summary>
public enum Face
{
    Medium,
    SemiBold,
    Bold,
}

/// <summary>
/// A face of the game's one font, read out of the package that travels inside the engine. Widths come from the file itself,
/// so wrapping and fitting are the same headless and on the screen. Sizes count from ascent to descent.
/// </summary>
public sealed class Font
{
    private static readonly Lazy<Font>[] Faces =
    [
        .. Enum.GetValues<Face>().Select(face => new Lazy<Font>(() => new Font(Load(face.ToString())))),
    ];

    private readonly byte[] _data;
    private readonly Dictionary<int, int> _glyphs = [];
    private readonly int _widths,
        _count,
        _ascent,
        _height;
    private readonly float[] _latin = new float[256];

    private Font(byte[] data)
    {
        _data = data;
        int head = Table("hhea"),
            map = Table("cmap");
        _widths = Table("hmtx");
        _count = Short(head + 34);
        _ascent = (short)Short(head + 4);
        // The descent is negative below the line, so subtracting adds it: 900 and -300 would give
        // 1200.
        _height = _ascent - (short)Short(head + 6);
        for (int table = 0; table < Short(map + 2); table++)
            ReadLetters(map + Int(map + 8 + 8 * table));
        // Has to come last: Advance needs the glyphs, the width table, its count and the height.
        for (int c = 0; c < _latin.Length; c++)
            _latin[c] = Advance(c);
    }

    public static Font Of(Face face) => Faces[(int)face].Value;

    /// <summary>The font file, for who draws the letters.</summary>
    public ReadOnlySpan<byte> File => _data;
    public IEnumerable<int> Letters => _glyphs.Keys;

    public bool Has(int letter) => _glyphs.ContainsKey(letter);

    public float Width(int letter, float size) => (letter < _latin.Length ? _latin[letter] : Advance(letter)) * size;

    /// <summary>From the top of the line to where letters stand: letters of different sizes stand on one line.</summary>
    public float Ascent(float size) => _ascent * size / _height;

    /// <summary>
    /// A letter without a glyph takes the width of glyph 0. Glyphs past the last full record share
    /// that record's width, hence the Min.
    /// </summary>
    private float Advance(int letter) => (float)Short(_widths + 4 * Math.Min(_glyphs.GetValueOrDefault(letter), _count - 1)) / _height;

    private void ReadLetters(int table)
    {
        if (Short(table) != 4)
            return;
        // This is twice the number of segments, so it is also the length in bytes of each parallel
        // array stepped over below.
        int segments = Short(table + 6);
        for (int end = table + 14; end < table + 14 + segments; end += 2)
        {
            int first = Short(end + segments + 2),
                delta = Short(end + 2 * segments + 2),
                at = end + 3 * segments + 2,
                range = Short(at);
            for (int c = first; c <= Short(end) && c < 0xFFFF; c++)
            {
                // The sum wraps at 16 bits, so a negative delta works although read unsigned:
                // letter 65 with 65507 makes 65572, masked to glyph 36.
                int glyph = range == 0 ? c : Short(at + range + 2 * (c - first));
                if (glyph != 0)
                    _glyphs[c] = (glyph + delta) & 0xFFFF;
            }
        }
    }

    private int Table(string tag)
    {
        int at = 12;
        while (Encoding.ASCII.GetString(_data, at, 4) != tag)
            at += 16;
        return Int(at + 8);
    }

    private int Short(int at) => BinaryPrimitives.ReadUInt16BigEndian(_data.AsSpan(at));

    private int Int(int at) => BinaryPrimitives.ReadInt32BigEndian(_data.AsSpan(at));

    private static byte[] Load(string face)
    {
        using var pack = Assembly.GetExecutingAssembly().GetManifestResourceStream("Inter.pack")!;
        var library = new byte[pack.Length];
        pack.ReadExactly(library);
        using var all = Assembly.Load(library).GetManifestResourceStream("!AvaloniaResources")!;
        using var reader = new BinaryReader(all);
        // Offsets in the index count from its end, and its stated length leaves out these first 4
        // bytes.
        int data = 4 + reader.ReadInt32();
        reader.ReadInt32();
        for (int left = reader.ReadInt32(); left > 0; left--)
        {
            string path = reader.ReadString();
            int offset = reader.ReadInt32(),
                size = reader.ReadInt32();
            if (path != $"/Assets/Inter-{face}.ttf")
                continue;
            all.Position = data + offset;
            return reader.ReadBytes(size);
        }
        throw new FileNotFoundException($"The font has no face {face}.");
    }
}
