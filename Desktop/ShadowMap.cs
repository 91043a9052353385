using System.Numerics;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Desktop;

/// <summary>Two maps of depths: one with what stands still, drawn after a change only, and its copy with what moves.</summary>
internal sealed class ShadowMap
{
    private RenderTarget _still = null!,
        _all = null!;
    private int _texels;
    private (int, int) _version;
    private Matrix4x4 _view;

    public uint Texture => (_all?.Texture.Uploaded as TextureBuffer)?.Id ?? 0;

    /// <summary>Without what moves.</summary>
    public uint Still => (_still?.Texture.Uploaded as TextureBuffer)?.Id ?? 0;

    public void Prepare(int texels)
    {
        if (_texels == texels)
            return;
        if (_texels > 0)
        {
            Uploads.Free(_still);
            Uploads.Free(_all);
        }
        _texels = texels;
        _version = (-1, 0);
        (_still, _all) = (new("Still shadows", texels, texels, TargetKind.Depth), new("Shadows", texels, texels, TargetKind.Depth));
    }

    /// <summary>False when nothing that stands still has changed: its shadows need not be drawn anew.</summary>
    public bool BeginStill((int, int) version, in Matrix4x4 view)
    {
        if (_version == version && _view == view)
            return false;
        (_version, _view) = (version, view);
        Gl.glBindFramebuffer(Gl.Framebuffer, Uploads.Target(_still));
        Raylib_cs.Rlgl.Viewport(0, 0, _texels, _texels);
        Gl.glDepthMask(1);
        Gl.glClear(Gl.DepthBufferBit);
        return true;
    }

    public void BeginMoving()
    {
        Gl.glBindFramebuffer(Gl.ReadFramebuffer, Uploads.Target(_still));
        uint all = Uploads.Target(_all);
        Gl.glBindFramebuffer(Gl.ReadFramebuffer, Uploads.Target(_still));
        Gl.glBindFramebuffer(Gl.DrawFramebuffer, all);
        Gl.glBlitFramebuffer(0, 0, _texels, _texels, 0, 0, _texels, _texels, Gl.DepthBufferBit, Gl.Nearest);
        Gl.glBindFramebuffer(Gl.Framebuffer, all);
        Raylib_cs.Rlgl.Viewport(0, 0, _texels, _texels);
    }

    public void End() => Gl.glBindFramebuffer(Gl.Framebuffer, 0);
}
