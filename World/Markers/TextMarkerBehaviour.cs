/*
 * Shows a short text with an icon that rises, then removes itself and calls back. The template
 * builds the parts and hands them to the marker, Init fills them, and OnCreate starts the motion
 * whose end leads to Complete.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Markers;

/// <summary>A word that rises from something and is gone: what was just paid.</summary>
public sealed class TextMarkerBehaviour : MarkerBaseBehaviour
{
    private const float DURATION = .5f,
        TO_POSITION = 150,
        Height = 44;

    public static readonly Template<TextMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/Text", root =>
    {
        var marker = root.Add<TextMarkerBehaviour>();
        new UiBuilder(root)
            .Piece("card", Place.Center(0, Height), card =>
            {
                marker.Container = card.Object.Get<Image>()!.Rect;
                marker.Icon = card.Part<Image>("Icon", Place.Left(8, 32, 32), i => (i.KeepAspect, i.Catches) = (true, false));
                marker.Text = card.Label("", Styles.Number, Place.Fill(44, 0, 12, 1));
            })
            .Catches = false;
        return marker;
    });

    private Action? _onComplete;

    private RectTransform Container { get; set; } = null!;
    private Image Icon { get; set; } = null!;
    private Label Text { get; set; } = null!;

    public void Init(string text, Action? onComplete = null, string icon = "icons/lunch")
    {
        Text.Text = text;
        _onComplete = onComplete;
        Icon.Picture = Host.Get<Assets>().Get<Picture>(icon);
        // 56 is the label's left inset of 44, which leaves room for the icon, plus 12 on the
        // right: a text 40 wide gives a card 96 wide.
        Container.Width = 56 + TextLayout.Measure(text, Styles.Number).X;
    }

    protected override void OnCreate()
    {
        Container.ScaleTo(1, .15f).Ease(Ease.OutBack);
        Container.LocalScale = new(.5f);
        // The container moves, not the marker's own transform, because MarkerManagerBehaviour sets
        // that one in its layout pass. The end of this move, not of the shorter growth, ends the
        // marker.
        Container.MoveLocalTo(Moved.Y, TO_POSITION, DURATION).Done(Complete);
    }

    private void Complete()
    {
        DestroyMarker();
        _onComplete?.Invoke();
    }
}
