namespace Quarrymoor.Engine.Rendering;

/// <summary>Draws one texture into a target through a material: blurs, copies. Headless nothing is drawn, and nobody minds.</summary>
public sealed class Snapshots : IHostPart
{
    private readonly List<(Texture From, RenderTarget To, Material? Through)> _asked = [];

    public Action<Texture, RenderTarget, Material?>? Copier { get; set; }

    /// <summary>Done when the cameras with a target have drawn, before the others do.</summary>
    public void Copy(Texture from, RenderTarget to, Material? through = null) => _asked.Add((from, to, through));

    public void Attach(Host host) => host.On(Phase.EndOfFrame, _asked.Clear);

    /// <summary>Called by who draws.</summary>
    public void Run()
    {
        for (int i = 0; i < _asked.Count; i++) Copier?.Invoke(_asked[i].From, _asked[i].To, _asked[i].Through);
        _asked.Clear();
    }
}
