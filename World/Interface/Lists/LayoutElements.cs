using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Interface.Lists;

/// <summary>Where a new item goes, and one that is added again.</summary>
public enum LayoutPlacement
{
    Front,
    Back,
}

/// <summary>Shows one item of a list; called again when the data may have changed or the element shows another item.</summary>
public interface ILayoutElementInitiator<in TData>
{
    void Init(TData jobData);
}

/// <summary>How an element of a list comes and goes.</summary>
public interface ILayoutElementHandler
{
    void OnAddedToLayoutGroup();
    void OnRemovedFromLayoutGroup();

    /// <summary>It may be hidden and used for another item now: no movement would be cut short.</summary>
    bool IsReusable();
    bool IsAnimating();
}

/// <summary>Base of handlers that are no components, and only know their animator.</summary>
public abstract class ElementAnimationHandler
{
    public required States DefaultAnimator { get; set; }
    public string TagIdle { get; set; } = "Idle";

    public virtual bool IsAnimating() => DefaultAnimator.Working && !CompareCurrentTag(TagIdle);

    public virtual bool CompareCurrentTag(string tag) => DefaultAnimator.Tag == tag;

    public virtual void Play(string name) => DefaultAnimator.Play(name);
}

/// <summary>For elements that bring no handler: their animator fades them in and out; without one they are simply there or not.</summary>
public class DefaultLayoutElementAnimator : Component, ILayoutElementHandler
{
    public States? DefaultAnimator { get; set; }
    public string TagIdle { get; set; } = "Idle";
    public string StateFadeIn { get; set; } = "FadeIn";
    public string StateFadeOut { get; set; } = "FadeOut";
    public string StateReset { get; set; } = "Reset";

    protected override void OnCreate() => DefaultAnimator ??= Get<States>();

    protected override void OnEnable() => DefaultAnimator?.Play(StateReset);

    public virtual void OnAddedToLayoutGroup() => Show(StateFadeIn, true);

    public virtual void OnRemovedFromLayoutGroup() => Show(StateFadeOut, false);

    public virtual bool IsReusable() => DefaultAnimator != null ? !IsAnimating() : !Object.ActiveInTree;

    public virtual bool IsAnimating() => DefaultAnimator is { Working: true } && !CompareCurrentTag(TagIdle);

    private void Show(string state, bool active)
    {
        if (DefaultAnimator != null)
            DefaultAnimator.Play(state);
        else
            Object.Active = active;
    }

    public void PlayCustom(string animName)
    {
        if (DefaultAnimator != null)
            DefaultAnimator.Play(animName);
        else
            Log.Error($"Can not play custom animation '{animName}'. Object has no animator component: '{Object.Name}'");
    }

    public bool CompareCurrentTag(string tag) => DefaultAnimator?.Tag == tag;
}

/// <summary>
/// Glides to the invisible item that the layout has placed. It moves along with the whole list, and while that is dragged it stays exactly
/// on its item.
/// </summary>
public sealed class LayoutAnimatorVisualElementBehaviour : Component
{
    private SceneObject? _virtualTransform;
    private LayoutAnimatorInteractionBehaviour? _interactionBehaviour;
    private Vector3 _listAt;

    /// <summary>Beside the window that both the list and its elements are in.</summary>
    private Vector3 ListAt => _virtualTransform!.Parent!.Transform.LocalPosition;

    public float Speed { get; set; } = 10;

    /// <summary>Squared distance below which it stays where it is.</summary>
    public float Threshold { get; set; } = 1;

    public void Init(SceneObject virtualPos, LayoutAnimatorInteractionBehaviour? interactionBehaviour)
    {
        (_virtualTransform, _interactionBehaviour) = (virtualPos, interactionBehaviour);
        _listAt = ListAt;
    }

    /// <summary>Its item was taken out of the list.</summary>
    public bool IsOrphan() => !_virtualTransform.Alive();

    public bool CompareVirtualTransform(SceneObject value) => _virtualTransform == value;

    protected override void LateUpdate()
    {
        if (!_virtualTransform.Alive() || !_virtualTransform.ActiveInTree)
            return;
        var scrolled = ListAt - _listAt;
        _listAt += scrolled;
        if (_interactionBehaviour is { IsAnimating: true })
            return;
        if (scrolled != Vector3.Zero)
            Transform.LocalPosition += scrolled;
        var (at, to) = (Transform.Position, _virtualTransform.Transform.Position);
        if (_interactionBehaviour is { IsInteracting: true })
            Transform.Position = to;
        else if ((to - at).LengthSquared() >= Threshold)
            Transform.Position = at + (to - at) * Math.Clamp(Host.Clock.Delta * Speed, 0, 1);
    }
}
