using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Museum;

/// <summary>Painted wood and glass.</summary>
internal static class MuseumPieces
{
    /// <summary>A glass case with a shelf along its lower edge.</summary>
    public static Image Vitrine(this UiBuilder ui, in Place place, Action<UiBuilder> content, Action<UiBuilder> shelf) =>
        ui.Piece("vitrine", place, vitrine =>
        {
            content(vitrine);
            vitrine.Piece("shelf", new Place(Vector2.Zero, new(1, 0), new(.5f, 0), new(0, 27), new(-54, 81)), shelf);
        });

    /// <summary>The light on the glass, as one picture or as several side by side.</summary>
    public static RectTransform Panes(this UiBuilder ui, in Place place, int count) => ui.Box("Panes", place, panes =>
        {
            for (int i = 0; i < count; i++)
                panes.Image("kit/pane", new Place(new((float)i / count, 0), new((i + 1f) / count, 1), new(.5f), default, default)).Catches =
                    false;
        });

    /// <summary>What is shown now, and the way to the one before and the one after.</summary>
    public static (Button Previous, Label Name, Button Next) Pages(this UiBuilder ui, Action previous, Action next, float most)
    {
        var back = ui.Brass("", Place.Left(8, 64, 64), previous, "icons/back");
        var on = ui.Brass("", Place.Right(8, 64, 64), next, "icons/next");
        Label name = null!;
        ui.Piece("sign", Place.Center(0, 60), sign =>
        {
            name = sign.Label("", Styles.Name, Place.Fill(26, 4, 26, 6), Align.Center);
            sign.Object.Add<SignWidth>(w => (w.Label, w.Most) = (name, most));
        });
        return (back, name, on);
    }
}

/// <summary>
/// Lets a background that is wider than its frame travel with a list, slower than the list itself: at each end of the list, that end of
/// it is seen.
/// </summary>
public sealed class MuseumBackgroundParallaxBehaviour : Component
{
    private Vector2 _startOffsetMin,
        _startOffsetMax;

    public ScrollView ScrollView { get; set; } = null!;

    /// <summary>Below 1 it travels only in the middle part of the way.</summary>
    public float ScrollNormalizedRange { get; set; } = 1;

    private RectTransform Rect => (RectTransform)Transform;

    protected override void OnStart() => (_startOffsetMin, _startOffsetMax) = (Rect.OffsetMin, Rect.OffsetMax);

    protected override void Update()
    {
        float t = Math.Clamp((ScrollView.Position.X + (ScrollNormalizedRange - 1) * .5f) / ScrollNormalizedRange, 0, 1),
            shift = float.Lerp(-_startOffsetMin.X, -_startOffsetMax.X, t);
        Rect.SetLeft(_startOffsetMin.X + shift);
        Rect.SetRight(-_startOffsetMax.X - shift);
    }
}
