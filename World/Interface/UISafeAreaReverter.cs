/*
 * Stretches a panel beyond the safe area to the edges of the screen. OnEnable fetches the panel
 * and calls Refresh, which hands a changed area to ApplySafeArea; that gives each side that is
 * switched on an outward offset.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Interface;

/// <summary>
/// Where the interface keeps away from the edges of the screen, this panel still reaches them: a background covers everything, and what
/// stands on it stays in sight.
/// </summary>
public sealed class UISafeAreaReverter : Component
{
    private RectTransform _panel = null!;
    private Region _lastSafeArea;

    public bool RevertTop { get; set; } = true;
    public bool RevertBottom { get; set; } = true;
    public bool RevertRight { get; set; } = true;
    public bool RevertLeft { get; set; } = true;

    public Region GetSafeArea() => Host.Get<Application>().SafeArea;

    protected override void OnEnable()
    {
        _panel = (RectTransform)Transform;
        Refresh();
    }

    public void Refresh()
    {
        // Only the area is compared, so a changed Revert flag takes effect with the next new area
        // or a direct call of ApplySafeArea.
        if (GetSafeArea() is var area && area != _lastSafeArea)
            ApplySafeArea(area);
    }

    public void ApplySafeArea(Region r)
    {
        _lastSafeArea = r;
        var (screen, scale) = (Host.Get<Application>().Size, CanvasScaleFactor.GetScaleFactor());
        if (RevertLeft)
            _panel.SetLeft(-r.X / scale);
        if (RevertRight)
            _panel.SetRight(-(screen.X - r.X - r.Width) / scale);
        // What lies above the area becomes a negative inset: with a screen height of 1920, y = 60,
        // an area height of 1800 and scale 2, the top moves out by 30 units.
        if (RevertTop)
            _panel.SetTop(-(screen.Y - r.Y - r.Height) / scale);
        if (RevertBottom)
            _panel.SetBottom(-r.Y / scale);
        Log.Debug(
            $"New safe area reverter applied to {Object.Name}: x={r.X}, y={r.Y}, w={r.Width}, h={r.Height} on full extents "
                + $"w={screen.X}, h={screen.Y}"
        );
    }
}
