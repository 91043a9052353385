/*
 * Shows one shared mark over the rectangle that was clicked, by moving itself below that rectangle
 * and playing its animators forward. It is hidden from the start until PlayMeOn is called, and a
 * later call simply moves it on.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Interface.Animators;

namespace Quarrymoor.Game.Sandbox.Panels;

/// <summary>Lies over what was clicked last, and flashes there.</summary>
public sealed class UIFeedbackHandler : Component
{
    public RectTransform MainWidget => (RectTransform)Transform;
    public SceneObject? OriginParent { get; set; }
    public SceneObject? DynamicParent { get; private set; }
    public List<UICustomAnimator> CustomAnimationHandlers { get; } = [];

    protected override void OnStart()
    {
        if (OriginParent != null)
            Object.SetParent(OriginParent);
        Object.Active = false;
    }

    public void PlayMeOn(RectTransform CurrentRectangle)
    {
        Object.Active = true;
        DynamicParent = CurrentRectangle.Object;
        Object.SetParent(DynamicParent, keepWorld: false);
        // Place, scale and rotation are relative to the parent, so they are set after it has
        // changed.
        MainWidget.Set(Place.Fill());
        (MainWidget.LocalScale, MainWidget.LocalRotation) = (Vector3.One, Quaternion.Identity);
        foreach (var animator in CustomAnimationHandlers)
            animator.PlayForward();
    }
}
