using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Interface;

/// <summary>On the main canvas: tells everybody how many pixels of the screen a unit of the interface has.</summary>
public sealed class CanvasScaleFactor : Component
{
    private Canvas _canvas = null!;

    protected override void OnCreate() => (_canvas, Host.Get<Newest>().Instance) = (Get<Canvas>()!, this);

    /// <summary>Of the one that was made last; 1 without any.</summary>
    public static float GetScaleFactor()
    {
        if (Host.Current.Get<Newest>().Instance is { } instance && instance.Alive())
            return instance._canvas.Scale;
        Log.Warning("You didnt use CanvasScaleFactor SceneBehaviour!");
        return 1;
    }

    private sealed class Newest : IHostPart
    {
        public CanvasScaleFactor? Instance { get; set; }

        public void Attach(Host host) { }
    }
}
