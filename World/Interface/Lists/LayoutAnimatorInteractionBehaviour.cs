using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface.Lists;

/// <summary>Drives an animated list, and knows whether somebody drags it. While its elements come or go its controls rest.</summary>
public sealed class LayoutAnimatorInteractionBehaviour : Component
{
    private Group _canvasGroup = null!;
    private Func<bool>? _isAnimating;
    private Action? _updateAction;

    public bool IsInteracting { get; set; }
    public bool IsAnimating => _isAnimating?.Invoke() == true;

    public void SetAnimationCheckFunction(Func<bool>? check) => _isAnimating = check;

    public void SetUpdateAction(Action? update) => _updateAction = update;

    protected override void OnCreate()
    {
        _canvasGroup = Get<Group>() ?? Object.Add<Group>();
        if (Get<ScrollView>() is not { } scroll)
            return;
        scroll.DragBegan += () => IsInteracting = true;
        scroll.DragEnded += () => IsInteracting = false;
    }

    protected override void Update()
    {
        _updateAction?.Invoke();
        _canvasGroup.Interactable = !IsAnimating;
    }

    /// <summary>The one of that list, or a new one where its drags arrive.</summary>
    internal static LayoutAnimatorInteractionBehaviour Of(SceneObject content) =>
        content.GetAbove<LayoutAnimatorInteractionBehaviour>()
        ?? (content.GetAbove<ScrollView>()?.Object ?? content).Add<LayoutAnimatorInteractionBehaviour>();
}
