using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Art.Models.Things;

/// <summary>
/// Each colour of light but the usual yellow has a shape, too, for whoever cannot tell the colours apart: it runs along the beam, and lies
/// at the foot of the eye and on top of the lamp.
/// </summary>
internal static class LightSigns
{
    private const float Arm = .36f;
    private static readonly Tone Plate = new(0x2E2240, 0x241A34, 0x5A4C70, 0x1A1228);

    /// <summary>Convex pieces within a circle of 1; x to the right, y upwards.</summary>
    private static readonly Dictionary<LaserColorId, List<Vector2>[]> Shapes = new()
    {
        [LaserColorId.COLOR_RED] = [Shape.Ring(1.1f, 3, MathF.PI / 2, new(0, -.2f))],
        [LaserColorId.COLOR_BLUE] = [Shape.Square(0, 0, .78f)],
        [LaserColorId.COLOR_GREEN] = [Shape.Rectangle(-Arm, -1, Arm, 1), Shape.Rectangle(-1, -Arm, 1, Arm)],
    };

    /// <summary>On a dark plate, which lies on the ground of what is built now.</summary>
    public static void Add(MeshBuilder b, in GlassColor light, float radius)
    {
        if (!Shapes.TryGetValue(light.Id, out var pieces))
            return;
        float glow = b.Glow;
        b.Glow = 0;
        b.Prism(Shape.Ring(radius * 1.42f, 10), 0, .03f, .008f, Plate);
        b.Glow = MathF.Max(glow, .5f);
        foreach (var piece in pieces)
            b.Flat(piece.ConvertAll(p => p * radius), .036f, light.Tone.Top);
        b.Glow = glow;
    }

    /// <summary>Facing the viewer, with a dark rim, so that it is seen on bright ground.</summary>
    /// <returns>false for light that has no sign</returns>
    public static bool Draw(ILoosePainter painter, Camera camera, LaserColorId color, Vector3 at, float radius, Vector4 light)
    {
        if (!Shapes.TryGetValue(color, out var pieces))
            return false;
        var rim = Plate.Top * .8f;
        foreach (var (size, tone) in (ReadOnlySpan<(float, Vector4)>)[(radius * 1.5f, rim), (radius, light)])
        {
            Vector3 right = camera.Transform.Right * size,
                up = camera.Transform.Up * size;
            foreach (var piece in pieces)
            {
                Vector3 Corner(int i) => at + right * piece[i % piece.Count].X + up * piece[i % piece.Count].Y;
                painter.Quad(Corner(0), Corner(1), Corner(2), Corner(3), tone, tone, false);
            }
        }
        return true;
    }
}
