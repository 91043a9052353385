/*
 * Feeds coloured quads, hard or soft at the edge, into raylib's batch between one Begin and one
 * End. Begin empties the batch, remembers the library's matrices and sets depth and blending; Quad
 * opens a run of quads and changes its texture at need; End closes the run, draws it and puts
 * matrices and state back. What ties them together is _bound, which says whether a run is open and
 * with which texture.
 */
using System.Numerics;
using Quarrymoor.Engine.Rendering;
using Raylib_cs;

namespace Quarrymoor.Desktop;

/// <summary>Lines and particles go through the library's batch, which wants its matrices turned round.</summary>
internal sealed unsafe class LoosePainter : ILoosePainter
{
    private static uint _soft;
    private uint _bound;
    private Matrix4x4 _projection,
        _modelView;

    public void Begin(in Matrix4x4 view)
    {
        if (_soft == 0)
            _soft = MakeSoft();
        _bound = uint.MaxValue;
        // The batch takes its matrices when it is drawn, so what others left in it must go out
        // before they change.
        Rlgl.DrawRenderBatchActive();
        (_projection, _modelView) = (Rlgl.GetMatrixProjection(), Rlgl.GetMatrixModelview());
        Rlgl.SetMatrixProjection(Matrix4x4.Transpose(view));
        Rlgl.SetMatrixModelView(Matrix4x4.Identity);
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableDepthTest();
        // Depth is tested but not written: solid things hide particles, and particles do not cut
        // holes into one another.
        Gl.glDepthMask(0);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    public void End()
    {
        if (_bound != uint.MaxValue)
            Rlgl.End();
        Rlgl.SetTexture(0);
        Rlgl.DrawRenderBatchActive();
        Rlgl.SetMatrixProjection(_projection);
        Rlgl.SetMatrixModelView(_modelView);
        Gl.glDepthMask(1);
        Rlgl.DisableDepthTest();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
    }

    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector4 color, Vector4 colorFar, bool soft)
    {
        uint texture = soft ? _soft : Rlgl.GetTextureIdDefault();
        // A full batch is drawn by this check itself, and then the run must be opened again even
        // with the same texture.
        if (texture != _bound || Rlgl.CheckRenderBatchLimit(4))
        {
            if (_bound != uint.MaxValue)
                Rlgl.End();
            Rlgl.SetTexture(_bound = texture);
            Rlgl.Begin(DrawMode.Quads);
        }
        Corner(a, color, 0, 0);
        Corner(b, color, 1, 0);
        Corner(c, colorFar, 1, 1);
        Corner(d, colorFar, 0, 1);
    }

    private static void Corner(Vector3 at, Vector4 color, float u, float v)
    {
        color = Vector4.Clamp(color, Vector4.Zero, Vector4.One) * 255;
        Rlgl.Color4ub((byte)color.X, (byte)color.Y, (byte)color.Z, (byte)color.W);
        Rlgl.TexCoord2f(u, v);
        Rlgl.Vertex3f(at.X, at.Y, at.Z);
    }

    /// <summary>A round piece of light that ends softly.</summary>
    private static uint MakeSoft()
    {
        const int Size = 64;
        var pixels = new byte[Size * Size * 4];
        for (int i = 0; i < Size * Size; i++)
        {
            // In the middle r is about .02 and f gives 254; in a corner r is cut to 1 and gives 0.
            float x = (i % Size + .5f) / Size * 2 - 1,
                y = (i / Size + .5f) / Size * 2 - 1,
                r = MathF.Min(1, MathF.Sqrt(x * x + y * y)),
                f = (1 - r * r) * (1 - r * r);
            pixels.AsSpan(i * 4, 4).Fill((byte)(f * 255));
        }
        fixed (byte* p = pixels)
        {
            uint id = Rlgl.LoadTexture(p, Size, Size, PixelFormat.UncompressedR8G8B8A8, 1);
            Gl.glBindTexture(Gl.Texture2D, id);
            Gl.glTexParameteri(Gl.Texture2D, Gl.MinFilter, (int)Gl.Linear);
            Gl.glTexParameteri(Gl.Texture2D, Gl.MagFilter, (int)Gl.Linear);
            Gl.glBindTexture(Gl.Texture2D, 0);
            return id;
        }
    }
}
