using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models;

/// <summary>
/// The kit that everything is made with. Nearly everything is a prism: sides from the shadow tone at the foot to the side
/// tone, a thin light bevel, a top. Each face has one normal.
/// </summary>
/// <param name="open">how much of the sky a point sees, from 0 to 1; none sees all of it</param>
public sealed class MeshBuilder(Func<Vector3, Vector3, float>? open = null)
{
    private readonly List<Vertex> _vertices = [];
    private readonly List<ushort> _triangles = [];
    private readonly List<byte> _parts = [];

    /// <summary>Moves, turns and scales what comes next.</summary>
    public Matrix4x4 At { get; set; } = Matrix4x4.Identity;
    /// <summary>The moving part that what comes next hangs on.</summary>
    public byte Part { get; set; }
    /// <summary>Own light, for what can be touched and what burns.</summary>
    public float Glow { get; set; }
    /// <summary>How far the wind moves the upper ends.</summary>
    public float Sway { get; set; }
    public int Triangles => _triangles.Count / 3;

    /// <summary>Runs with another place and goes back.</summary>
    public void Put(Vector3 position, Vector3 euler, Action content, float scale = 1)
    {
        var before = At;
        At = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(Space.Turn(euler)) * Matrix4x4.CreateTranslation(position) * before;
        content();
        At = before;
    }

    // ---- faces

    /// <summary>Outward is where cross(b - a, c - a) points.</summary>
    public void Triangle(Vector3 a, Vector3 b, Vector3 c, Vector4 ca, Vector4 cb, Vector4 cc, Vector3? normal = null, float swayA = 0, float swayB = 0, float swayC = 0)
    {
        (a, b, c) = (Vector3.Transform(a, At), Vector3.Transform(b, At), Vector3.Transform(c, At));
        var n = Space.Normalize(normal ?? Vector3.Cross(b - a, c - a));
        if (n == Vector3.Zero) return;
        Corner(a, n, ca, swayA);
        Corner(b, n, cb, swayB);
        Corner(c, n, cc, swayC);
    }

    private void Corner(Vector3 at, Vector3 normal, Vector4 color, float sway)
    {
        _triangles.Add((ushort)_vertices.Count);
        _vertices.Add(new(at, normal, color with { W = open?.Invoke(at, normal) ?? 1 }, new(Glow, sway * Sway)));
        _parts.Add(Part);
    }

    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector4 ca, Vector4 cb, Vector4 cc, Vector4 cd)
    {
        Triangle(a, b, c, ca, cb, cc);
        Triangle(a, c, d, ca, cc, cd);
    }

    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector4 color) => Quad(a, b, c, d, color, color, color, color);

    // ---- solids

    /// <summary>Over a convex outline. <paramref name="hidden"/> leaves out the sides that nobody sees, by the number of their edge.</summary>
    public void Prism(List<Vector2> outline, float y0, float y1, float bevel, in Tone tone, Func<int, bool>? hidden = null)
    {
        if (outline.Count < 3) return;
        var inner = Shape.Inset(outline, bevel);
        if (inner.Count != outline.Count) inner = outline.ConvertAll(p => Vector2.Lerp(p, Shape.Middle(outline), .12f));
        var middle = Shape.Middle(inner);
        Vector3 V(Vector2 p, float y) => new(p.X, y, p.Y);
        for (int k = 0; k < outline.Count; k++)
        {
            int next = (k + 1) % outline.Count;
            if (hidden?.Invoke(k) != true) Quad(V(outline[k], y0), V(outline[k], y1 - bevel), V(outline[next], y1 - bevel), V(outline[next], y0), tone.Shadow, tone.Side, tone.Side, tone.Shadow);
            Quad(V(outline[k], y1 - bevel), V(inner[k], y1), V(inner[next], y1), V(outline[next], y1 - bevel), tone.Edge);
            Triangle(V(inner[k], y1), V(middle, y1), V(inner[next], y1), tone.Top, tone.Top, tone.Top);
        }
    }

    public void Box(Vector3 low, Vector3 high, float bevel, in Tone tone) => Prism(Shape.Rectangle(low.X, low.Z, high.X, high.Z), low.Y, high.Y, bevel, tone);

    /// <summary>A box around a middle, standing on a height.</summary>
    public void Block(float x, float y, float z, float width, float height, float depth, in Tone tone, float bevel = .02f) =>
        Box(new(x - width / 2, y, z - depth / 2), new(x + width / 2, y + height, z + depth / 2), bevel, tone);

    /// <summary>Turned on a lathe: radius and height from below to above. Rising faces take the side tones, flat ones the top.</summary>
    public void Lathe(int sides, in Tone tone, params ReadOnlySpan<(float Radius, float Y)> profile)
    {
        for (int i = 0; i + 1 < profile.Length; i++)
        {
            var ((r0, y0), (r1, y1)) = (profile[i], profile[i + 1]);
            float slope = MathF.Abs(y1 - y0) / MathF.Max(MathF.Abs(r1 - r0) + MathF.Abs(y1 - y0), 1e-5f);
            Vector4 low = slope > .5f ? Vector4.Lerp(tone.Shadow, tone.Side, i == 0 ? 0 : .7f) : y1 >= y0 && r1 <= r0 ? tone.Top : tone.Shadow, high = slope > .5f ? tone.Side : low;
            if (slope is > .2f and < .62f && r1 < r0) low = high = Vector4.Lerp(tone.Side, tone.Top, .8f);
            for (int s = 0; s < sides; s++)
            {
                float a = s * MathF.Tau / sides, b = (s + 1) * MathF.Tau / sides;
                Vector3 P(float angle, float r, float y) => new(r * MathF.Cos(angle), y, r * MathF.Sin(angle));
                Quad(P(a, r0, y0), P(a, r1, y1), P(b, r1, y1), P(b, r0, y0), low, high, high, low);
            }
        }
    }

    /// <summary>A ball of facets, lighter above than below.</summary>
    public void Ball(Vector3 center, Vector3 radius, in Tone tone, int sides = 8, int rings = 5)
    {
        Vector3 P(int ring, int side)
        {
            float up = MathF.PI * ring / rings, turn = side * MathF.Tau / sides + (ring % 2) * MathF.PI / sides;
            return center + radius * new Vector3(MathF.Sin(up) * MathF.Cos(turn), -MathF.Cos(up), MathF.Sin(up) * MathF.Sin(turn));
        }
        for (int ring = 0; ring < rings; ring++)
        {
            float t = (ring + .5f) / rings;
            var color = t < .35f ? tone.Shadow : t < .6f ? tone.Side : tone.Top;
            for (int s = 0; s < sides; s++) Quad(P(ring, s), P(ring + 1, s), P(ring + 1, s + 1), P(ring, s + 1), color);
        }
    }

    /// <summary>A stone of a wall: a plate on a face that looks outward, with light on its upper edge.</summary>
    public void Plate(Vector3 corner, Vector3 right, Vector3 up, Vector3 outward, float thick, float bevel, in Tone tone)
    {
        float width = right.Length(), height = up.Length();
        if (width < bevel * 2.5f || height < bevel * 2.5f) return;
        Vector3 r = right / width, u = up / height, o = outward * thick;
        Vector3 a = corner + o + (r + u) * bevel, b = corner + o + up + (r - u) * bevel, c = corner + o + right + up - (r + u) * bevel, d = corner + o + right + (u - r) * bevel;
        var low = Vector4.Lerp(tone.Shadow, tone.Side, .55f);
        Quad(a, b, c, d, low, tone.Side, tone.Side, low);
        Quad(b, corner + up, corner + right + up, c, tone.Edge);
        Quad(corner, corner + up, b, a, tone.Side);
        Quad(d, c, corner + right + up, corner + right, tone.Shadow);
        Quad(corner, a, d, corner + right, tone.Shadow);
    }

    public Mesh Build(string name) => new(name, [.. _vertices], [.. _triangles], _parts.Exists(static p => p != 0) ? [.. _parts] : null);
}
