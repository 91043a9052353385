/*
 * Leads a Group's alpha to 0 or 1, by a tween or at once, and both ways end in Finish. The last
 * target is kept, so that the same wish begins no second fade and Finish knows which way it went.
 * After a fade-out it may switch the object off or destroy it.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;

namespace Quarrymoor.World.Interface;

/// <summary>Fades something in or out, and may take it away when it has gone. A second wish for the same does nothing new.</summary>
public sealed class AnimateAlphaBehaviour : Component
{
    public enum AnimationAlphaType
    {
        FadeOut,
        FadeIn,
    }

    /// <summary>
    /// -1 stands for no wish yet; OnStart then takes the alpha that the group has, unless
    /// AnimateAlpha came first.
    /// </summary>
    private float _targetAlpha = -1;
    private Tween? _tweener;

    public Group CanvasGroup { get; set; } = null!;
    public bool DisableSceneObject { get; set; }
    public bool DestroySceneObject { get; set; }

    protected override void OnStart()
    {
        if (_targetAlpha < 0)
            _targetAlpha = CanvasGroup.Alpha;
    }

    public void AnimateAlpha(AnimationAlphaType animationType, float animationTime)
    {
        Object.Active = true;
        float target = animationType == AnimationAlphaType.FadeIn ? 1 : 0;
        if (target == _targetAlpha)
            return;
        _targetAlpha = target;
        _tweener?.Kill();
        if (animationTime > 0)
            _tweener = CanvasGroup.FadeTo(target, animationTime).Done(Finish);
        else
        {
            CanvasGroup.Alpha = target;
            Finish();
        }
    }

    private void Finish()
    {
        _tweener = null;
        if (_targetAlpha > 0)
            return;
        // Reached only after a fade to 0; destroying wins when both flags are set.
        if (DestroySceneObject)
            Object.Destroy();
        else if (DisableSceneObject)
            Object.Active = false;
    }
}
