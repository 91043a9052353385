using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models.Kit;

/// <summary>
/// The kit that everything is made with: faces with one normal each, and the solids made of them. Nearly everything is a
/// prism: sides from the shadow tone at the foot to the side tone, a thin light bevel, a top.
/// </summary>
/// <param name="open">how much of the sky a point sees, from 0 to 1; null sees all of it</param>
public sealed class MeshBuilder(Func<Vector3, Vector3, float>? open = null)
{
    /// <summary>A triangle is halved until its openness bends by less than this, or its sides are this short.</summary>
    private const float Bend = .075f,
        Shortest = .2f;

    private static readonly Vector4 Line = Tint.Of(0x3A2418);

    private readonly record struct Corner(Vector3 At, Vector4 Color, float Sway);

    private readonly List<Vertex> _vertices = [];
    private readonly List<ushort> _triangles = [],
        _swaying = [];
    private readonly List<byte> _parts = [];
    private readonly Dictionary<(Vertex, byte), ushort> _known = [];

    /// <summary>Moves, turns and scales what comes next.</summary>
    public Matrix4x4 At { get; set; } = Matrix4x4.Identity;

    /// <summary>The moving part that what comes next hangs on.</summary>
    public byte Part { get; set; }

    /// <summary>Own light, for what can be touched and what burns.</summary>
    public float Glow { get; set; }

    /// <summary>Nothing glows.</summary>
    public bool IsDull { get; init; }

    /// <summary>How wide the ink around it is; 0 leaves it without.</summary>
    public float Ink { get; init; }

    /// <summary>How far the wind moves the upper ends.</summary>
    public float Sway { get; set; }

    /// <summary>Where the moving part of a thing hangs.</summary>
    public Vector3 Hinge { get; init; }
    public int Triangles => (_triangles.Count + _swaying.Count) / 3;

    /// <summary>What comes next hangs on the hinge; it is still drawn where it stands when nothing moves.</summary>
    public void Hang() => (Part, At) = (1, Matrix4x4.CreateTranslation(-Hinge));

    /// <summary>Runs with another place and goes back.</summary>
    public void Put(Vector3 position, Vector3 euler, Action content, float scale = 1)
    {
        var before = At;
        At =
            Matrix4x4.CreateScale(scale)
            * Matrix4x4.CreateFromQuaternion(Space.Turn(euler))
            * Matrix4x4.CreateTranslation(position)
            * before;
        content();
        At = before;
    }

    // ---- faces

    /// <summary>Outward is where cross(b - a, c - a) points. Sway is that of the corners: 1 moves fully.</summary>
    public void Triangle(
        Vector3 a,
        Vector3 b,
        Vector3 c,
        Vector4 ca,
        Vector4 cb,
        Vector4 cc,
        Vector3? normal = null,
        float swayA = 0,
        float swayB = 0,
        float swayC = 0
    )
    {
        a = Vector3.Transform(a, At);
        b = Vector3.Transform(b, At);
        c = Vector3.Transform(c, At);
        var n = Space.Normalize(normal ?? Vector3.Cross(b - a, c - a));
        if (n != Vector3.Zero)
            Shade(Seen(a, ca, swayA, n), Seen(b, cb, swayB, n), Seen(c, cc, swayC, n), n);
    }

    private Corner Seen(Vector3 at, Vector4 color, float sway, Vector3 normal) =>
        new(at, color with { W = open?.Invoke(at, normal) ?? 1 }, sway);

    private void Shade(in Corner a, in Corner b, in Corner c, Vector3 normal)
    {
        float ab = Vector3.DistanceSquared(a.At, b.At),
            bc = Vector3.DistanceSquared(b.At, c.At),
            ca = Vector3.DistanceSquared(c.At, a.At);
        if (open != null && bc > ab && bc >= ca)
        {
            Shade(b, c, a, normal);
            return;
        }
        if (open != null && ca > ab && ca > bc)
        {
            Shade(c, a, b, normal);
            return;
        }
        if (open != null && ab > Shortest * Shortest)
        {
            var middle = Seen((a.At + b.At) / 2, (a.Color + b.Color) / 2, (a.Sway + b.Sway) / 2, normal);
            if (MathF.Abs(middle.Color.W - (a.Color.W + b.Color.W) / 2) > Bend)
            {
                Shade(a, middle, c, normal);
                Shade(middle, b, c, normal);
                return;
            }
        }
        var triangles = Sway * (a.Sway + b.Sway + c.Sway) > 0 ? _swaying : _triangles;
        Add(a, normal, triangles);
        Add(b, normal, triangles);
        Add(c, normal, triangles);
    }

    private void Add(in Corner corner, Vector3 normal, List<ushort> triangles)
    {
        var vertex = new Vertex(corner.At, normal, corner.Color, new(IsDull ? 0 : Glow, corner.Sway * Sway));
        if (!_known.TryGetValue((vertex, Part), out ushort index))
        {
            _known[(vertex, Part)] = index = checked((ushort)_vertices.Count);
            _vertices.Add(vertex);
            _parts.Add(Part);
        }
        triangles.Add(index);
    }

    public void Triangle(Vector3 a, Vector3 b, Vector3 c, Vector4 color) => Triangle(a, b, c, color, color, color);

    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector4 ca, Vector4 cb, Vector4 cc, Vector4 cd)
    {
        Triangle(a, b, c, ca, cb, cc);
        Triangle(a, c, d, ca, cc, cd);
    }

    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector4 color) => Quad(a, b, c, d, color, color, color, color);

    /// <summary>A convex outline that looks up.</summary>
    public void Flat(List<Vector2> outline, float y, Vector4 color)
    {
        for (int i = 1; i + 1 < outline.Count; i++)
            Triangle(Up(outline[0], y), Up(outline[i + 1], y), Up(outline[i], y), color);
    }

    public static Vector3 Up(Vector2 p, float y) => new(p.X, y, p.Y);

    // ---- solids

    /// <summary>Over a convex outline.</summary>
    /// <param name="sides">another tone for a side, by the number of its edge; null leaves it out, since nobody sees it</param>
    /// <param name="taper">how much narrower it is above than below, on every side</param>
    public void Prism(List<Vector2> outline, float y0, float y1, float bevel, in Tone tone, Func<int, Tone?>? sides = null, float taper = 0)
    {
        if (outline.Count < 3)
            return;
        var shoulder = taper == 0 ? outline : DrawnIn(outline, taper);
        var inner = DrawnIn(shoulder, bevel);
        var middle = Shape.Middle(inner);
        for (int k = 0; k < outline.Count; k++)
        {
            int next = (k + 1) % outline.Count;
            if ((sides == null ? tone : sides(k)) is { } side)
                Quad(
                    Up(outline[k], y0),
                    Up(shoulder[k], y1 - bevel),
                    Up(shoulder[next], y1 - bevel),
                    Up(outline[next], y0),
                    side.Shadow,
                    side.Side,
                    side.Side,
                    side.Shadow
                );
            if (bevel > 0)
                Quad(Up(shoulder[k], y1 - bevel), Up(inner[k], y1), Up(inner[next], y1), Up(shoulder[next], y1 - bevel), tone.Edge);
            Triangle(Up(inner[k], y1), Up(middle, y1), Up(inner[next], y1), tone.Top);
        }
    }

    /// <summary>The same number of corners, further in.</summary>
    private static List<Vector2> DrawnIn(List<Vector2> outline, float by)
    {
        if (by == 0)
            return outline;
        var inner = Shape.Inset(outline, by);
        if (inner.Count != outline.Count)
            return outline.ConvertAll(p => Vector2.Lerp(p, Shape.Middle(outline), .12f));
        int first = 0; // cutting may have turned the order
        for (int i = 1; i < inner.Count; i++)
            if (Vector2.DistanceSquared(inner[i], outline[0]) < Vector2.DistanceSquared(inner[first], outline[0]))
                first = i;
        return first == 0 ? inner : [.. inner[first..], .. inner[..first]];
    }

    public void Box(Vector3 low, Vector3 high, float bevel, in Tone tone) =>
        Prism(Shape.Rectangle(low.X, low.Z, high.X, high.Z), low.Y, high.Y, bevel, tone);

    /// <summary>A box around a middle, standing on a height.</summary>
    public void Block(float x, float y, float z, float width, float height, float depth, in Tone tone, float bevel = .02f) =>
        Box(new(x - width / 2, y, z - depth / 2), new(x + width / 2, y + height, z + depth / 2), bevel, tone);

    /// <summary>
    /// Turned on a lathe: radius and height from below to above. Steep faces take the side tones, flat ones the top, narrow slanting ones
    /// the edge.
    /// </summary>
    public void Lathe(int sides, in Tone tone, params ReadOnlySpan<(float Radius, float Y)> profile)
    {
        for (int i = 0; i + 1 < profile.Length; i++)
        {
            var ((r0, y0), (r1, y1)) = (profile[i], profile[i + 1]);
            float rise = MathF.Abs(y1 - y0),
                run = MathF.Abs(r1 - r0),
                steep = rise / MathF.Max(rise + run, 1e-5f);
            var low =
                steep > .62f ? Vector4.Lerp(tone.Shadow, tone.Side, i == 0 ? 0 : .7f)
                : r1 > r0 ? tone.Shadow
                : rise + run < .07f && steep > .2f ? tone.Edge
                : tone.Top;
            var high = steep > .62f ? tone.Side : low;
            for (int s = 0; s < sides; s++)
            {
                float a = s * MathF.Tau / sides,
                    b = (s + 1) * MathF.Tau / sides;
                if (r1 > 0)
                    Quad(Round(a, r0, y0), Round(a, r1, y1), Round(b, r1, y1), Round(b, r0, y0), low, high, high, low);
                else
                    Triangle(Round(a, r0, y0), Round(a, r1, y1), Round(b, r0, y0), low, high, low);
            }
        }
    }

    /// <summary>A point on a circle around the y axis.</summary>
    public static Vector3 Round(float angle, float radius, float y) => new(radius * MathF.Cos(angle), y, radius * MathF.Sin(angle));

    /// <summary>A ball of facets, lighter above than below.</summary>
    public void Ball(Vector3 center, Vector3 radius, in Tone tone, int sides = 8, int rings = 5)
    {
        Vector3 P(int ring, int side) =>
            center
            + radius * new Vector3(0, -MathF.Cos(MathF.PI * ring / rings), 0)
            + radius * Round(side * MathF.Tau / sides + ring % 2 * MathF.PI / sides, MathF.Sin(MathF.PI * ring / rings), 0);
        for (int ring = 0; ring < rings; ring++)
        {
            float t = (ring + .5f) / rings;
            var color =
                t < .35f ? tone.Shadow
                : t < .6f ? tone.Side
                : tone.Top;
            for (int s = 0; s < sides; s++)
            {
                int above = s + ring % 2;
                if (ring > 0)
                    Triangle(P(ring, s), P(ring + 1, above), P(ring, s + 1), color);
                if (ring + 1 < rings)
                    Triangle(P(ring, s + 1), P(ring + 1, above), P(ring + 1, above + 1), color);
            }
        }
    }

    /// <summary>A stone of a wall, a little proud of its joints, with light on its upper edge.</summary>
    public void Plate(Vector3 corner, Vector3 right, Vector3 up, Vector3 outward, float bevel, in Tone tone)
    {
        Vector3 u = Space.Normalize(up) * bevel,
            o = outward * bevel;
        Vector3 a = corner + o + u,
            b = corner + o + up - u,
            c = b + right,
            d = a + right;
        var low = Vector4.Lerp(tone.Shadow, tone.Side, .65f);
        Quad(a, b, c, d, low, tone.Side, tone.Side, low);
        Quad(b, corner + up, corner + right + up, c, tone.Edge);
        Quad(corner, a, d, corner + right, tone.Shadow);
    }

    /// <summary>The same line on the ground, around what stands there: it is not seen from below.</summary>
    /// <param name="outline">of its foot, a little larger than that</param>
    public void InkBelow(List<Vector2> outline)
    {
        if (Ink > 0)
            Flat(outline, .016f, Line);
    }

    /// <summary>
    /// A line around it, as around all that is drawn: the same faces once more, larger and turned inside out, so that only what looks out
    /// behind the thing is seen of them.
    /// </summary>
    private void AddInk()
    {
        const float OwnLight = .3f, // as dark in the shade as in the sun
            Steep = .7f; // what looks up so far is never seen from behind, unless it hangs on a part that moves
        var outward = new Dictionary<(Vector3, byte), Vector3>();
        for (int i = 0; i < _vertices.Count; i++)
            outward[(_vertices[i].Position, _parts[i])] =
                outward.GetValueOrDefault((_vertices[i].Position, _parts[i])) + _vertices[i].Normal;
        var corners = new Dictionary<(Vector3, byte), ushort>();
        var faces = _triangles.Select(static t => (int)t).Reverse().Chunk(3);
        foreach (int[] face in faces.Where(f => _parts[f[0]] != 0 || _vertices[f[0]].Normal.Y < Steep).ToArray())
        foreach (int corner in face)
        {
            var at = (_vertices[corner].Position, _parts[corner]);
            if (!corners.TryGetValue(at, out ushort index))
            {
                corners[at] = index = checked((ushort)_vertices.Count);
                var way = Space.Normalize(outward[at]);
                _vertices.Add(new Vertex(at.Position + way * Ink, -way, Line, new(OwnLight, 0)));
                _parts.Add(at.Item2);
            }
            _triangles.Add(index);
        }
    }

    /// <summary>What sways comes last.</summary>
    public Mesh Build(string name)
    {
        if (Ink > 0)
            AddInk();
        return new(name, [.. _vertices], [.. _triangles, .. _swaying], _parts.Exists(static p => p != 0) ? [.. _parts] : null);
    }
}
