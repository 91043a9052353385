/*
 * Shows a localised text for AnimationTime and leads the alpha of its object's Group, which must
 * be there, by a curve; a new Show starts the time again.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Interface;

/// <summary>A text that floats for a moment and fades away by itself.</summary>
public sealed class AutoHideBehaviour : Component
{
    private float _time;

    public float AnimationTime { get; set; } = 2;

    /// <summary>From 0 to 1 of its time.</summary>
    public Curve AlphaAnimationCurve { get; set; } = new((0, 1), (.7f, 1), (1, 0));
    public Label Text { get; set; } = null!;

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
        // Tested before the division, so a time of 0 hides at the first update; 1 s of 2 s asks
        // the curve for .5.
        if (_time >= AnimationTime)
            Hide();
        else
            Object.Get<Group>()!.Alpha = AlphaAnimationCurve.At(_time / AnimationTime);
    }
}
