/*
 * Turns a moment from 0 to 1 into the alpha, colour or size of an interface part. The play routine
 * of UICustomAnimator calls OnUpdate once a frame; Share or Clamped lays curve and direction over
 * the moment, and the result mixes Start and End into the target.
 */
using System.Numerics;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface.Animators;

// Animators for parts of the interface. Without a target they do nothing.

public sealed class UICustomAnimatorAlpha : UICustomAnimator
{
    public Graphic? Target { get; set; }
    public Group? TargetCanvasGroup { get; set; }
    /// <summary>
    /// Hides the inherited Start that runs routines; the base class still calls that one.
    /// </summary>
    public new float Start { get; set; }
    public float End { get; set; } = 1;

    public override void OnUpdate(float TConst)
    {
        // Clamped, so a curve that overshoots can't take alpha outside Start and End.
        float alpha = float.Lerp(Start, End, Clamped(TConst));
        if (Target != null)
            Target.Alpha = alpha;
        if (TargetCanvasGroup != null)
            TargetCanvasGroup.Alpha = alpha;
    }
}

public sealed class UICustomAnimatorColor : UICustomAnimator
{
    public Image? Target { get; set; }
    public new Vector4 Start { get; set; } = Vector4.One;
    public Vector4 End { get; set; } = Vector4.One;

    /// <summary>
    /// OnStart shows moment 0 and so writes over the target's colour; call this earlier to begin
    /// from the colour it came with.
    /// </summary>
    public void GetStartColorFromTarget()
    {
        if (Target != null)
            Start = Target.Color;
    }

    public override void OnUpdate(float TConst)
    {
        if (Target != null)
            Target.Color = Vector4.Lerp(Start, End, Clamped(TConst));
    }
}

public sealed class UICustomAnimatorDimension : UICustomAnimator
{
    public RectTransform? Target { get; set; }
    public new Vector2 Start { get; set; } = Vector2.One;
    public Vector2 End { get; set; } = Vector2.One;

    public override void OnUpdate(float TConst)
    {
        // Not clamped: from 1 to 3, a share of 1.1 gives 3.2, so a curve can swing past the end.
        if (Target != null)
            Target.Size = Vector2.Lerp(Start, End, Share(TConst));
    }
}

public sealed class UICustomAnimatorWidth : UICustomAnimator
{
    public RectTransform? Target { get; set; }
    public new float Start { get; set; }
    public float End { get; set; }

    public override void OnUpdate(float TConst)
    {
        if (Target != null)
            Target.Width = float.Lerp(Start, End, Share(TConst));
    }
}

public sealed class UICustomAnimatorHeight : UICustomAnimator
{
    public RectTransform? Target { get; set; }
    public new float Start { get; set; }
    public float End { get; set; }

    public override void OnUpdate(float TConst)
    {
        if (Target != null)
            Target.Height = float.Lerp(Start, End, Share(TConst));
    }
}
