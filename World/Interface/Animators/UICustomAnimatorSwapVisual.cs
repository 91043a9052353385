/*
 * Shows one entry of VisualList in the target image. PlayForward and PlayReverse both go to Swap,
 * which takes the place of the base's play routine, so EventCallbacks don't come from here. Swap
 * shows the visual at once or runs SwapImages, which fades out, changes the picture and fades in.
 * Last_ShowVisualID is set only when a swap is through, and tells whose animator plays backwards
 * at the next faded one.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.World.Interface.Animators;

/// <summary>Takes an image from one picture to another: the old one fades away, then the new one comes in its colour.</summary>
public sealed class UICustomAnimatorSwapVisual : UICustomAnimator
{
    public sealed class VisualSpriteDef
    {
        public Picture? UISprite { get; set; }
        public Vector4 UIColor { get; set; } = Vector4.One;
        public CustomAnimatorBase? CustomAnimator { get; set; }
    }

    public bool UseAsRandomID { get; set; }

    /// <summary>Forwards shows the second visual, backwards the first.</summary>
    public bool UseAsToggleSwap { get; set; }
    public bool InstantSwap { get; set; }
    public bool IgnoreAlphaFade { get; set; }
    public Picture? DefaultSprite { get; set; }
    public Image? Target { get; set; }
    public int ShowVisualID { get; set; }
    public int Last_ShowVisualID { get; set; }
    public List<VisualSpriteDef> VisualList { get; } = [];

    /// <summary>
    /// ShowVisualID must not be below 0; only the upper end is checked.
    /// </summary>
    private bool CanShow => Target != null && ShowVisualID < VisualList.Count;

    public override void Init()
    {
        if (!CanShow)
            return;
        DefaultSprite ??= Target!.Picture;
        if (VisualList[ShowVisualID].UISprite is { } picture)
            Target!.Picture = picture;
    }

    public override void PlayForward() => Swap(1);

    public override void PlayReverse() => Swap(0);

    private void Swap(int toggled)
    {
        if (Target == null)
            return;
        // Without the toggle both directions show the ShowVisualID that the owner has set.
        if (UseAsToggleSwap)
            ShowVisualID = toggled;
        if (!CanShow)
            return;
        if (!InstantSwap)
        {
            EndRoutines();
            Start(SwapImages(ShowVisualID));
            return;
        }
        Show(VisualList[ShowVisualID]);
        Last_ShowVisualID = ShowVisualID;
    }

    private void Show(VisualSpriteDef visual)
    {
        visual.CustomAnimator?.PlayForward();
        if (visual.UISprite != null)
            Target!.Picture = visual.UISprite;
    }

    private IEnumerator<Wait> SwapImages(int VisualID)
    {
        yield return Wait.Frame;
        var color = Target!.Color;
        if (Last_ShowVisualID < VisualList.Count)
            VisualList[Last_ShowVisualID].CustomAnimator?.PlayReverse();
        yield return Wait.Frame;
        // The delay begins the fade below 0 and so counts in shares of Duration: Delay .5 with
        // Duration 2 takes 3 s in all.
        yield return Start(Fade(color, color with { W = 0 }, -Delay));
        Show(VisualList[VisualID]);
        yield return Wait.Frame;
        yield return Start(Fade(Target.Color with { W = 0 }, VisualList[VisualID].UIColor, 0));
        Last_ShowVisualID = VisualID;
    }

    private IEnumerator<Wait> Fade(Vector4 from, Vector4 to, float begin)
    {
        for (float t = begin; t <= 1; t += Duration > 0 ? Host.Clock.Delta / Duration : 2)
        {
            // IgnoreAlphaFade leaves the whole colour alone, UIColor too, but the time passes all
            // the same.
            if (!IgnoreAlphaFade)
                Target!.Color = Vector4.Lerp(from, to, Math.Clamp(Curve.At(t), 0, 1));
            yield return Wait.Frame;
        }
        // The last step may jump past 1 without touching it, so the end is set here.
        if (!IgnoreAlphaFade)
            Target!.Color = to;
    }
}
