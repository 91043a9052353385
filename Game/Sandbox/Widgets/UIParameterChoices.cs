/*
 * Gives the widgets for a choice among names, for a switch and for a plain button. The first two
 * hold a Value, show it in SetParameterUI when it differs from StoredValue, and pass it on through
 * SetParameterData, which marks it for writing. The button has no value and only calls what was
 * bound to it. Clicks on the switch and the button are first answered with visual feedback.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Interface.Animators;

namespace Quarrymoor.Game.Sandbox.Widgets;

/// <summary>One of several names.</summary>
public sealed class UIParameterEnum : UIParameterValue<int>
{
    public sealed class HandleEnum
    {
        public Label? ValueLabel { get; set; }
        public UIValueDrag? ValueDrag { get; set; }
        public Slider? ValueSlider { get; set; }
        public CustomAnimatorBase? OnChangeAnimator { get; set; }
        public List<string> EnumStrings { get; } = [];
    }

    public HandleEnum Handle { get; } = new();

    public override void SetParameterBehavior()
    {
        // No valid index is -1, so the SetParameterUI call below shows the value even when it is
        // 0.
        StoredValue = -1;
        if (Handle.ValueSlider != null)
            Handle.ValueSlider.Whole = true;
        SetParameterUI();
    }

    public override void SetParameterUI()
    {
        // With three names a Value of 5 becomes 2. The inner Max keeps the upper bound at 0 for an
        // empty list, where Clamp would otherwise throw. An empty list thus pulls Value to 0, so
        // fill EnumStrings before a value that matters is shown.
        Value = Math.Clamp(Value, 0, Math.Max(0, Handle.EnumStrings.Count - 1));
        if (Value == StoredValue)
            return;
        if (Handle.ValueLabel != null)
            Handle.ValueLabel.Text = Handle.EnumStrings.ElementAtOrDefault(Value) ?? "";
        Handle.OnChangeAnimator?.PlayForward();
        if (Handle.ValueSlider != null)
            Handle.ValueSlider.Value = Value;
        StoredValue = Value;
    }

    public override void AddValue() => Step(1);

    public override void SubValue() => Step(-1);

    public override void SetValue() => Step(0);

    /// <summary>Never beyond the first name or the last.</summary>
    private void Step(int by)
    {
        Value += by;
        // Brings Value back into range before it is written: at the last of three names, 2 + 1 = 3
        // becomes 2 again. Nothing is redrawn then, yet the value is still marked and written.
        SetParameterUI();
        SetParameterData();
    }
}

public sealed class UIParameterBool : UIParameterValue<bool>, IPointerClick
{
    public sealed class HandleBool
    {
        public Image? ImageToggle { get; set; }
        public CustomAnimatorBase? StateAnimator { get; set; }
        public Vector4 StateOn { get; set; } = new(0, 1, 0, 1);
        public Vector4 StateOff { get; set; } = new(1, 0, 0, 1);
    }

    public HandleBool Handle { get; } = new();

    public void OnPointerClick(PointerEvent e) => OnClick();

    public override void OnClick()
    {
        AnswerClick();
        SetParameterData();
    }

    public override void SetParameterData()
    {
        // Flips the value on each call, so call this once for a press and not merely to have the
        // present value written. Showing the new state is left to SetParameterUI.
        Value = !Value;
        base.SetParameterData();
    }

    public override void SetParameterUI()
    {
        if (Value == StoredValue)
            return;
        // The animator goes before the image: where there is one, the colours are not touched.
        if (Handle.StateAnimator is { } animator)
        {
            if (Value)
                animator.PlayForward();
            else
                animator.PlayReverse();
        }
        else if (Handle.ImageToggle != null)
            Handle.ImageToggle.Color = Value ? Handle.StateOn : Handle.StateOff;
        StoredValue = Value;
    }
}

/// <summary>Does what was bound to it, unless the press became a drag.</summary>
public sealed class UIParameterButton : UIParameterHandler, IPointerClick, IDrag
{
    public Action? OnClickEvents { get; set; }

    public void OnDrag(PointerEvent e) { } // who takes drags is not clicked by them

    public void OnPointerClick(PointerEvent e) => OnClick();

    public override void OnClick()
    {
        // Nothing is marked for writing here; the effect of a press lies wholly in OnClickEvents.
        AnswerClick();
        OnClickEvents?.Invoke();
    }
}
