using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Desktop;

/// <summary>
/// What stands still, as a camera saw it last. While nothing in it changes a frame begins with its copy, and only what moves is drawn.
/// </summary>
internal sealed class KeptPicture
{
    /// <summary>So many frames must be alike first: while something changes, keeping would only cost more.</summary>
    private const int Calm = 3;

    private RenderTarget? _target;
    private Camera? _camera;
    private ulong _signature;
    private float _drift;
    private int _alike;
    private bool _used;

    /// <summary>The last frames were alike, so this one may be.</summary>
    public bool MayHold => _alike >= Calm - 1;

    /// <summary>True when the same stood still in the last frames.</summary>
    /// <param name="signature">of all that its picture depends on but time</param>
    public bool Holds(Camera camera, ulong signature)
    {
        _used = true;
        if (camera == _camera && signature == _signature)
            return ++_alike >= Calm;
        _camera = camera;
        _signature = signature;
        _alike = 0;
        _drift = -1;
        return false;
    }

    /// <summary>True when it must be drawn first, into what is bound then.</summary>
    public bool Begin(int width, int height, float drift)
    {
        if (_target == null || _target.Width != width || _target.Height != height)
        {
            Free();
            (_target, _drift) = (new("Kept picture", width, height), -1);
        }
        if (_drift == drift)
            return false;
        _drift = drift;
        Gl.glBindFramebuffer(Gl.Framebuffer, Uploads.Target(_target));
        return true;
    }

    public void CopyTo(RenderTarget to)
    {
        uint here = Uploads.Target(_target!),
            there = Uploads.Target(to);
        Gl.glBindFramebuffer(Gl.ReadFramebuffer, here);
        Gl.glBindFramebuffer(Gl.DrawFramebuffer, there);
        Gl.glBlitFramebuffer(0, 0, to.Width, to.Height, 0, 0, to.Width, to.Height, Gl.ColorBufferBit | Gl.DepthBufferBit, Gl.Nearest);
        Gl.glBindFramebuffer(Gl.Framebuffer, there);
    }

    /// <summary>Once a frame: gives everything back when its camera has gone.</summary>
    public void Settle()
    {
        if (!_used)
        {
            Free();
            (_camera, _alike) = (null, 0);
        }
        _used = false;
    }

    private void Free()
    {
        if (_target != null)
            Uploads.Free(_target);
        _target = null;
    }
}
