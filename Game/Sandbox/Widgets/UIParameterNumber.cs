/*
 * Handles numbers that are stepped by AddValue and SubValue or read from a slider by SetValue.
 * Both ways end in SetParameterUI, which redraws a changed value, and then SetParameterData, which
 * has it written or tells the vector that the number belongs to. HandleNumber holds the controls
 * and the limits. UIParameterFloat and UIParameterInt add only what depends on the type: the text,
 * the count of marks and the start of a step over zero. SetParameterBehavior has to run again when
 * limits change, since slider, labels and marks hold copies.
 */
using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Interface.Animators;

namespace Quarrymoor.Game.Sandbox.Widgets;

/// <summary>What a number is shown with, and how far it goes.</summary>
public sealed class HandleNumber<T>
    where T : struct, INumber<T>
{
    public Label? ValueLabel { get; set; }
    public Label? MinValueLabel { get; set; }
    public Label? MaxValueLabel { get; set; }
    public UIParameterButton? ButtonAdd { get; set; }
    public UIParameterButton? ButtonSub { get; set; }
    public UIValueDrag? ValueDrag { get; set; }
    public Slider? ValueSlider { get; set; }
    public UIDivider? SliderDivider { get; set; }
    public CustomAnimatorBase? OnChangeAnimator { get; set; }
    public CustomAnimatorBase? OnErrorAnimator { get; set; }
    public T MinValue { get; set; } = T.Zero;
    public T MaxValue { get; set; } = T.CreateChecked(10);
    /// <summary>
    /// Give it as a positive number: the direction of a step supplies the sign.
    /// </summary>
    public T Step { get; set; } = T.One;
    public int Decimals { get; set; } = 2;

    /// <summary>Steps leave out zero.</summary>
    public bool IgnoreZero { get; set; }

    /// <summary>A step beyond the greatest value goes on at the least one, and the other way round.</summary>
    public bool LoopValue { get; set; }
    public bool ChangeValueByDrag { get; set; }
    /// <summary>
    /// Makes a step stop at the limits. LoopValue looks at the limits even when this is off.
    /// </summary>
    public bool UseMinMaxValues { get; set; }

    /// <summary>Hears of each change instead of the systems: the vector that this is a part of.</summary>
    public UIParameterHandler? MasterParameter { get; set; }
}

/// <summary>A number that is stepped, slid, or dragged.</summary>
public abstract class UIParameterNumber<T> : UIParameterValue<T>
    where T : struct, INumber<T>
{
    /// <summary>
    /// True while the code itself changes the slider, so that Changed does not take this for the
    /// player's doing.
    /// </summary>
    private bool _shows;

    public HandleNumber<T> Handle { get; } = new();

    protected abstract string Text { get; }
    protected abstract int Ticks { get; }
    protected abstract bool IsWhole { get; }

    /// <summary>Where to start a step that must not end on zero.</summary>
    protected abstract T BeforeZero(T direction);

    public override void SetParameterBehavior()
    {
        if (Handle.ValueLabel != null)
            Handle.ValueLabel.Text = Text;
        if (Handle.ValueDrag != null)
            Handle.ValueDrag.UseDragValue = Handle.ChangeValueByDrag;
        if (Handle.MinValueLabel != null)
            Handle.MinValueLabel.Text = $"{Handle.MinValue}";
        if (Handle.MaxValueLabel != null)
            Handle.MaxValueLabel.Text = $"{Handle.MaxValue}";
        if (Handle.ValueSlider is { } slider)
        {
            slider.Changed = _ =>
            {
                if (!_shows)
                    SetValue();
            };
            // Without the guard, setting the range or the value could call SetValue, which would
            // read a half-prepared slider and have its number written.
            ShowOn(slider, s =>
            {
                s.Min = float.CreateChecked(Handle.MinValue);
                s.Max = float.CreateChecked(Handle.MaxValue);
                s.Whole = IsWhole;
                s.Value = float.CreateChecked(Value);
            });
        }
        if (Handle.SliderDivider is not { } divider)
            return;
        divider.Init();
        divider.DivideNum = Ticks;
        divider.SetDividers();
    }

    /// <summary>What the slider is told is no wish of the player.</summary>
    private void ShowOn(Slider slider, Action<Slider> change)
    {
        _shows = true;
        change(slider);
        _shows = false;
    }

    public override void SetParameterUI()
    {
        // StoredValue starts at zero and SetParameterBehavior leaves it so, having drawn label and
        // slider itself. A Value of zero therefore needs no first drawing here.
        if (Value == StoredValue)
            return;
        if (Handle.ValueLabel != null)
            Handle.ValueLabel.Text = Text;
        Handle.OnChangeAnimator?.PlayForward();
        if (Handle.ValueSlider != null)
            ShowOn(Handle.ValueSlider, s => s.Value = float.CreateChecked(Value));
        StoredValue = Value;
    }

    public override void SetParameterData()
    {
        // A part of a vector does not mark itself: the vector gathers its parts in SetValue and is
        // written as a whole.
        if (Handle.MasterParameter is { } master)
            master.SetValue();
        else
            base.SetParameterData();
    }

    public override void AddValue() => Step(T.One);

    public override void SubValue() => Step(-T.One);

    private void Step(T direction)
    {
        // The limit ahead is end, the one behind is other, so one piece of code serves both
        // directions. The value beyond is a full step past end, which is reached only from end
        // itself.
        var (end, other) = direction > T.Zero ? (Handle.MaxValue, Handle.MinValue) : (Handle.MinValue, Handle.MaxValue);
        T step = Handle.Step * direction,
            beyond = end + step;
        // Moves the start so that the addition below lands past zero: whole numbers with a step of
        // 1 go from -1 to 1, and floats with a step of 0.5 go from -0.5 to 0.5.
        if (Handle.IgnoreZero && Value + step == T.Zero)
            Value = BeforeZero(direction);
        Value += step;
        // Passing the limit by less than a step stops on it, and only a step from the limit goes
        // round. With 0 to 10 and a step of 3, 9 gives 12, which is short of 13 and becomes 10;
        // the next step gives 13 and becomes 0.
        if (Handle.LoopValue && (Value - end) * direction > T.Zero)
            Value = (beyond - Value) * direction > T.Zero ? end : other;
        var wanted = Value;
        // Clamp throws when MinValue is greater than MaxValue, so keep them in order.
        if (Handle.UseMinMaxValues)
            Value = T.Clamp(Value, Handle.MinValue, Handle.MaxValue);
        // Compared before clamping took effect, so it tells a step made from the limit itself:
        // with a limit of 10 and a step of 3, 10 to 13 plays the animation, while 9 to 12 is only
        // clamped. A looped value has already been replaced above.
        if (wanted == beyond)
            Handle.OnErrorAnimator?.PlayForward();
        SetParameterUI();
        SetParameterData();
    }

    public override void SetValue()
    {
        // For whole numbers the fraction is cut off, so 3.9 becomes 3. The limits are not checked
        // here; the range comes from the slider. Without a slider, the Value set beforehand is
        // shown and written.
        if (Handle.ValueSlider != null)
            Value = T.CreateTruncating(Handle.ValueSlider.Value);
        SetParameterUI();
        SetParameterData();
    }
}

public sealed class UIParameterFloat : UIParameterNumber<float>
{
    /// <summary>
    /// Only the text is rounded, Value keeps its digits. With 2 decimals 0.125 is shown as 0.12 and
    /// 0.375 as 0.38, since halves go to the even digit.
    /// </summary>
    protected override string Text => $"{ClampToDecimals(Value, Handle.Decimals)}";
    /// <summary>
    /// Both ends count: 0 to 1 in steps of 0.25 makes 4 + 1 = 5 marks. A last step that does not
    /// fit gets none, so 0 to 10 in steps of 3 makes 4.
    /// </summary>
    protected override int Ticks => (int)MathF.Floor(MathF.Abs(Handle.MinValue - Handle.MaxValue) / Handle.Step) + 1;
    protected override bool IsWhole => false;

    protected override float BeforeZero(float direction) => 0;

    public override void SetParameterBehavior()
    {
        base.SetParameterBehavior();
        // Setting up is no change by the player, so a mark from before is dropped.
        NeedToWrite = false;
    }

    /// <summary>Halves go to the even digit; only 0 to 3 decimals are known.</summary>
    public static float ClampToDecimals(float InputValue, int Decimals) =>
        Decimals is < 0 or > 3 ? InputValue : (float)Math.Round((decimal)InputValue, Decimals, MidpointRounding.ToEven);
}

public sealed class UIParameterInt : UIParameterNumber<int>
{
    protected override string Text => $"{Value}";
    /// <summary>
    /// One mark for each whole number, both ends included: -10 to 10 makes 21.
    /// </summary>
    protected override int Ticks => Math.Abs(Handle.MinValue - Handle.MaxValue) + 1;
    protected override bool IsWhole => true;

    /// <summary>
    /// One past the present value, to which Step then adds the whole step: -2 with a step of 2
    /// becomes -1 and then 1.
    /// </summary>
    protected override int BeforeZero(int direction) => Value + direction;
}
