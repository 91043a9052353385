namespace Quarrymoor.Engine.Rendering;

/// <summary>Draws one texture into a target through a material: blurs, copies. Headless nothing is drawn, and nobody minds.</summary>
public sealed class Snapshots : IHostPart
{
    private readonly List<(Texture From, RenderTarget To, Material? Through)> _asked = [];
    private int _old;

    public Action<Texture, RenderTarget, Material?>? Copier { get; set; }

    /// <summary>Done when the cameras with a target have drawn, before the others do.</summary>
    public void Copy(Texture from, RenderTarget to, Material? through = null) => _asked.Add((from, to, through));

    public void Attach(Host host) => host.On(Phase.EndOfFrame, Forget);

    /// <summary>What nobody has drawn by the end of the next frame. Until then somebody may still take a picture of this one.</summary>
    private void Forget()
    {
        _asked.RemoveRange(0, _old);
        _old = _asked.Count;
    }

    /// <summary>Called by who draws.</summary>
    public void Run()
    {
        for (int i = 0; i < _asked.Count; i++)
            Copier?.Invoke(_asked[i].From, _asked[i].To, _asked[i].Through);
        _asked.Clear();
        _old = 0;
    }
}
