using System.Numerics;
using System.Runtime.InteropServices;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Light;

/// <summary>
/// The lights that stand still, drawn once: the space of a place is cut into four layers of height, each is seen from above, and
/// all four lie in one texture, one above the other. Shaders look up where they are.
/// </summary>
public static class StaticLightAtlas
{
    public const int Layers = 4;

    /// <param name="low">the lowest corner of the space, <paramref name="size"/> its extent</param>
    /// <param name="side">texels along each side of a layer</param>
    /// <param name="reach">how far up and down a light is seen at its full strength</param>
    /// <param name="sum">for reckoning; kept, since a lamp that somebody pushes is drawn in every frame</param>
    /// <param name="pixels">gets the picture</param>
    public static void Draw(
        IReadOnlyList<FakeLightHandler> lights,
        Vector3 low,
        Vector3 size,
        int side,
        float reach,
        Vector3[] sum,
        byte[] pixels
    )
    {
        Array.Clear(sum);
        foreach (var light in lights)
        {
            var at = light.Transform.Position;
            var color = new Vector3(light.LightColor.X, light.LightColor.Y, light.LightColor.Z) * light.LightMultiply;
            for (int layer = 0; layer < Layers; layer++)
            {
                float height = low.Y + size.Y * (layer + .5f) / Layers,
                    seen = Math.Clamp(1 + reach - MathF.Abs(height - at.Y), 0, 1);
                if (seen > 0)
                    Draw(sum.AsSpan(layer * side * side), side, new(at.X - low.X, at.Z - low.Z), new(size.X, size.Z), light, color * seen);
            }
        }
        var texels = MemoryMarshal.Cast<byte, uint>(pixels.AsSpan());
        for (int i = 0; i < texels.Length; i++)
        {
            if (sum[i] == Vector3.Zero)
            {
                texels[i] = 255u << 24;
                continue;
            }
            var c = Vector3.Min(sum[i], Vector3.One) * 255 + new Vector3(.5f);
            texels[i] = (uint)c.X | (uint)c.Y << 8 | (uint)c.Z << 16 | 255u << 24;
        }
    }

    /// <summary>One light in one layer: only the texels that it reaches.</summary>
    private static void Draw(Span<Vector3> layer, int side, Vector2 at, Vector2 size, FakeLightHandler light, Vector3 color)
    {
        float reaches = light.Reaches;
        Vector2 texel = size / side,
            range = new Vector2(reaches) / texel,
            middle = at / texel;
        int left = Math.Max(0, (int)(middle.X - range.X)),
            right = Math.Min(side - 1, (int)(middle.X + range.X) + 1);
        int near = Math.Max(0, (int)(middle.Y - range.Y)),
            far = Math.Min(side - 1, (int)(middle.Y + range.Y) + 1);
        for (int z = near; z <= far; z++)
        for (int x = left; x <= right; x++)
        {
            float away = (new Vector2(x + .5f, z + .5f) * texel - at).LengthSquared() / (reaches * reaches);
            if (away < 1)
                layer[z * side + x] += color * (light.LightPower == 2 ? (1 - away) * (1 - away) : MathF.Pow(1 - away, light.LightPower));
        }
    }
}
