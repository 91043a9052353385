using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface.Kit;

/// <summary>Two places for one thing: in a window wider than high, and in a tall one.</summary>
public sealed class WindowShape : Component
{
    private Application _application = null!;

    public Place Wide { get; set; }
    public Place Tall { get; set; }

    /// <summary>For what changes more than its place.</summary>
    public Action<bool>? Changed { get; set; }

    public static bool IsTall(Host host) => host.Get<Application>().Size is var size && size.Y > size.X;

    /// <summary>How much stands side by side in the window, in units of the interface.</summary>
    public static float Width(Host host) => host.Get<Application>().Size.X / Canvas.ScaleFor(host.Get<Application>().Size);

    protected override void OnCreate()
    {
        _application = Host.Get<Application>();
        _application.SizeChanged += Arrange;
        Arrange();
    }

    protected override void OnDestroy() => _application.SizeChanged -= Arrange;

    /// <summary>Also when one of its places has changed.</summary>
    public void Arrange()
    {
        bool tall = IsTall(Host);
        ((RectTransform)Transform).Set(tall ? Tall : Wide);
        Changed?.Invoke(tall);
    }
}

public static class WindowShapes
{
    /// <summary>Stands where it is in wide windows, and there in tall ones.</summary>
    public static T Tall<T>(this T part, Place tall, Action<bool>? changed = null)
        where T : Component
    {
        var rect = (RectTransform)part.Transform;
        var wide = rect.Place;
        part.Object.Add<WindowShape>(s => (s.Wide, s.Tall, s.Changed) = (wide, tall, changed));
        return part;
    }
}
