/*
 * Joins several number widgets into one value. SetParameterBehavior passes limits and settings to
 * the parts and makes itself their master, so a change in a part arrives in SetValue here. That
 * builds the whole value from the parts, shows it and has it written once. In the other direction
 * SetParameterUI spreads a new value over the parts, which only show it and do not report back, so
 * the two ways cannot chase each other. The sealed classes say how many parts there are and how to
 * take a value apart and put it together.
 */
using System.Numerics;
using Quarrymoor.World.Interface.Animators;

namespace Quarrymoor.Game.Sandbox.Widgets;

/// <summary>Several numbers that are one value: each has a widget of its own, and all are written together.</summary>
public abstract class UIParameterVector<TVector, T> : UIParameterValue<TVector>
    where T : struct, INumber<T>
{
    /// <summary>
    /// In the order of the components, and no more than Count. A gap may be null: the other parts
    /// are still shown, but the value is no longer gathered from them.
    /// </summary>
    public UIParameterNumber<T>?[] Values { get; set; } = [];
    public (T Least, T Most)[] MinMaxValues { get; set; } = [];
    public bool ChangeValueByDrag { get; set; } = true;
    /// <summary>
    /// This and ChangeValueByDrag replace whatever the parts had set for themselves.
    /// </summary>
    public bool UseMinMaxValues { get; set; } = true;
    public CustomAnimatorBase? OnChangeAnimator { get; set; }
    public CustomAnimatorBase? OnErrorAnimator { get; set; }

    protected abstract int Count { get; }
    protected abstract T Get(TVector vector, int index);
    protected abstract TVector Make(Func<int, T> part);

    public override void SetParameterBehavior()
    {
        for (int i = 0; i < Values.Length; i++)
        {
            if (Values[i] is not { } part)
                continue;
            // Parts without limits of their own get -10 to 10.
            var (least, most) = i < MinMaxValues.Length ? MinMaxValues[i] : (T.CreateChecked(-10), T.CreateChecked(10));
            (part.Handle.MinValue, part.Handle.MaxValue) = (least, most);
            part.Handle.UseMinMaxValues = UseMinMaxValues;
            part.Handle.ChangeValueByDrag = ChangeValueByDrag;
            part.Handle.MasterParameter = this;
            // Comes after the limits and the master are set, because the part copies its limits to
            // labels and slider here. A part that was already set up on its own creation is
            // thereby brought up to date.
            part.SetParameterBehavior();
        }
    }

    public override void SetParameterUI()
    {
        if (EqualityComparer<TVector>.Default.Equals(Value, StoredValue))
            return;
        for (int i = 0; i < Values.Length; i++)
        {
            if (Values[i] is not { } part)
                continue;
            part.Value = Get(Value, i);
            // Redraws just the parts whose number differs from what they last showed. It does not
            // call their SetParameterData, which would lead back into SetValue.
            part.SetParameterUI();
        }
        OnChangeAnimator?.PlayForward();
        StoredValue = Value;
    }

    public override void SetValue()
    {
        // If the second part of (1, 2, 3) steps to 3, the value becomes (1, 3, 3) and the vector
        // is written, not the part. When parts are missing, Value stays as it was and is still
        // marked and written.
        if (Values.Length == Count && Array.TrueForAll(Values, static v => v != null))
            Value = Make(i => Values[i]!.Value);
        SetParameterUI();
        SetParameterData();
    }
}

public sealed class UIParameterVector2 : UIParameterVector<Vector2, float>
{
    /// <summary>
    /// Set in the constructor, so that whoever makes the widget can still switch dragging on before
    /// the parts are set up.
    /// </summary>
    public UIParameterVector2() => ChangeValueByDrag = false;

    protected override int Count => 2;

    protected override float Get(Vector2 vector, int index) => vector[index];

    protected override Vector2 Make(Func<int, float> part) => new(part(0), part(1));
}

public sealed class UIParameterVector3 : UIParameterVector<Vector3, float>
{
    protected override int Count => 3;

    protected override float Get(Vector3 vector, int index) => vector[index];

    protected override Vector3 Make(Func<int, float> part) => new(part(0), part(1), part(2));
}

public sealed class UIParameterVector4 : UIParameterVector<Vector4, float>
{
    protected override int Count => 4;

    protected override float Get(Vector4 vector, int index) => vector[index];

    protected override Vector4 Make(Func<int, float> part) => new(part(0), part(1), part(2), part(3));
}

/// <summary>
/// A tuple of ints keeps whole numbers exact, which the floats of Vector2 do not for large ones,
/// and compares by its components as SetParameterUI needs.
/// </summary>
public sealed class UIParameterVector2Int : UIParameterVector<(int X, int Y), int>
{
    protected override int Count => 2;

    /// <summary>
    /// An index other than 0 gives Y, so a surplus part would repeat it instead of failing.
    /// </summary>
    protected override int Get((int X, int Y) vector, int index) => index == 0 ? vector.X : vector.Y;

    protected override (int X, int Y) Make(Func<int, int> part) => (part(0), part(1));
}

public sealed class UIParameterGridVector : UIParameterVector<(int X, int Y, int Z), int>
{
    protected override int Count => 3;

    /// <summary>
    /// Here, too, an index past the last component falls to the last one, Z.
    /// </summary>
    protected override int Get((int X, int Y, int Z) vector, int index) =>
        index switch
        {
            0 => vector.X,
            1 => vector.Y,
            _ => vector.Z,
        };

    protected override (int X, int Y, int Z) Make(Func<int, int> part) => (part(0), part(1), part(2));
}
