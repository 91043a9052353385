using System.Numerics;

namespace Quarrymoor.Engine.Rendering;

/// <summary>
/// The one place for matrices of the view. Space is left-handed (x right, y up, z ahead), vectors are rows; the mirroring for the graphics
/// card is in here.
/// </summary>
public static class Lens
{
    public static Matrix4x4 View(Vector3 eye, Quaternion turn)
    {
        Matrix4x4.Invert(Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(eye), out var view);
        return view;
    }

    /// <param name="degrees">the vertical angle</param>
    public static Matrix4x4 Perspective(float degrees, float aspect, float near, float far)
    {
        float f = 1 / MathF.Tan(degrees * MathF.PI / 360),
            d = far - near;
        return new(f / aspect, 0, 0, 0, 0, f, 0, 0, 0, 0, (far + near) / d, 1, 0, 0, -2 * far * near / d, 0);
    }

    public static Matrix4x4 Orthographic(float halfHeight, float aspect, float near, float far) =>
        new(1 / (halfHeight * aspect), 0, 0, 0, 0, 1 / halfHeight, 0, 0, 0, 0, 2 / (far - near), 0, 0, 0, -(far + near) / (far - near), 1);

    /// <summary>Pixels from the lower left corner; z is the distance in front, and behind the camera x and y are mirrored.</summary>
    public static Vector3 ToScreen(Vector3 point, in Matrix4x4 viewProjection, Vector2 size)
    {
        var c = Vector4.Transform(new Vector4(point, 1), viewProjection);
        return new((c.X / c.W + 1) * size.X / 2, (c.Y / c.W + 1) * size.Y / 2, c.W);
    }

    public static (Vector3 From, Vector3 Direction) Ray(Vector2 screen, in Matrix4x4 viewProjection, Vector2 size)
    {
        Matrix4x4.Invert(viewProjection, out var back);
        var s = screen / size * 2 - Vector2.One;
        Vector3 At(float z)
        {
            var p = Vector4.Transform(new Vector4(s, z, 1), back);
            return new Vector3(p.X, p.Y, p.Z) / p.W;
        }
        var from = At(-1);
        return (from, Vector3.Normalize(At(1) - from));
    }
}
