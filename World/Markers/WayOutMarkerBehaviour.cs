using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Markers;

/// <summary>A signpost over an open way out: seen from afar, and a tap on it goes there.</summary>
public sealed class WayOutMarkerBehaviour : MarkerBaseBehaviour
{
    private const float Hop = 10, HopTime = 1.4f;

    public static readonly Template<WayOutMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/WayOut", root =>
    {
        var marker = root.Add<WayOutMarkerBehaviour>();
        marker._token = new UiBuilder(root).Token("", "icons/signpost", Place.Center(76, 76), () => marker.Tapped?.Invoke()).Rect;
        return marker;
    });

    private RectTransform _token = null!;

    public Action? Tapped { get; set; }

    protected override void OnCreate()
    {
        _token.LocalScale = new(.01f);
        _token.ScaleTo(1, .4f).Ease(Ease.OutBack);
    }

    protected override void Update() =>
        _token.AnchoredPosition = new(0, Hop * MathF.Abs(MathF.Sin((float)(Host.Clock.Time / HopTime * Math.PI))));
}
