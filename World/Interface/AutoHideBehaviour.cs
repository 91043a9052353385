using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Interface;

/// <summary>A short notice that fades away by itself.</summary>
public sealed class AutoHideBehaviour : Component
{
    private float _time;
    private Group _group = null!;

    public float AnimationTime { get; set; } = 2;
    public Curve AlphaAnimationCurve { get; set; } = new((0, 0), (.08f, 1), (.8f, 1), (1, 0));
    public Label Text { get; set; } = null!;

    protected override void OnCreate() => _group = Object.Get<Group>() ?? Object.Add<Group>();

    public void Show(string loca)
    {
        LocalizationBehaviour.Handle(Text, loca);
        _time = 0;
        Object.Active = true;
    }

    public void Hide() => Object.Active = false;

    protected override void Update()
    {
        _time += Host.Clock.Delta;
        if (_time >= AnimationTime) Hide();
        else _group.Alpha = AlphaAnimationCurve.At(_time / AnimationTime);
    }
}

public static class FloatingTexts
{
    /// <summary>Over the middle of the lower half, hidden until it has something to say.</summary>
    public static AutoHideBehaviour FloatingText(this UiBuilder ui)
    {
        AutoHideBehaviour notice = null!;
        ui.Piece("tip", Place.Center(560, 64, 0, -120), tip =>
        {
            var label = tip.Label("", Styles.Tip with { Size = 26 }, Place.Fill(24, 4, 24, 6), Align.Center);
            notice = tip.Object.Add<AutoHideBehaviour>(n => n.Text = label);
        }).Catches = false;
        notice.Hide();
        return notice;
    }
}
