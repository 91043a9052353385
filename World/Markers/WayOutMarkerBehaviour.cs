using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Markers;

/// <summary>A signpost over an open way out: seen from afar, and a tap on it goes there.</summary>
public sealed class WayOutMarkerBehaviour : MarkerBaseBehaviour
{
    private const float Size = 76,
        Hop = 10,
        HopTime = 1.4f;

    /// <summary>How far the camera may look down (1: straight) until the sign begins to go, and where it is gone.</summary>
    private const float Fades = .93f,
        Gone = .98f;

    public static readonly Template<WayOutMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/WayOut", root =>
    {
        var marker = root.Add<WayOutMarkerBehaviour>();
        // what catches the finger stands still: else the sign might hop into a tap, or out of it
        new UiBuilder(root)
            .Part<Image>("Area", Place.Center(Size, Size + Hop, 0, Hop / 2), static i => i.Alpha = 0)
            .Object.With(area =>
            {
                var token = area.Token("", "icons/signpost", Place.Bottom(0, Size, Size), static () => { }, hasName: false);
                marker._token = token.Rect;
                area.Object.Add<Button>(b =>
                    {
                        b.Face = token.Face;
                        b.Content = token.Content;
                        b.Looks = token.Looks;
                        b.Sound = token.Sound;
                        b.Bounces = true;
                    })
                    .SetClick(() => marker.Tapped?.Invoke());
                marker._group = area.Object.Add<Group>();
                area.Object.Add<InSight>();
                token.Destroy();
            });
        return marker;
    });

    private RectTransform _token = null!;
    private Group _group = null!;

    public Action? Tapped { get; set; }

    protected override void OnCreate()
    {
        _token.LocalScale = new(.01f);
        _token.ScaleTo(1, .4f).Ease(Ease.OutBack);
    }

    protected override void Update()
    {
        _token.AnchoredPosition = new(0, Hop * MathF.Abs(MathF.Sin((float)(Host.Clock.Time / HopTime * Math.PI))));
        // from above it would lie on the way itself
        float down = Host.Get<Cameras>().Main is { } camera ? -Vector3.Transform(Vector3.UnitZ, camera.Transform.Rotation).Y : 0;
        _group.Alpha = Math.Clamp((Gone - down) / (Gone - Fades), 0, 1);
    }
}
