using System.Numerics;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Sound;

namespace Quarrymoor.Engine.Interface;

/// <summary>The pictures of a control in its states, and how far its content moves when it is pressed.</summary>
public sealed record Looks(Picture Normal, Picture? Hover = null, Picture? Pressed = null, Picture? Off = null, float PressedOffset = 0);

/// <summary>Base of what is pressed: shows its state, and says whether it may be used at all.</summary>
public abstract class Control : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, ISelectable
{
    private bool _interactable = true,
        _over,
        _down,
        _chosen;
    private Looks? _looks;

    /// <summary>The picture that changes with the state.</summary>
    public Image? Face { get; set; }

    /// <summary>What moves with the press.</summary>
    public RectTransform? Content { get; set; }
    public Looks? Looks
    {
        get => _looks;
        set
        {
            _looks = value;
            Show();
        }
    }
    public RectTransform Rect => (RectTransform)Transform;

    /// <summary>Its own switch, and that of each group above it.</summary>
    public bool Interactable
    {
        get => _interactable && Group.IsUsable(Object);
        set
        {
            _interactable = value;
            Show();
        }
    }

    public bool IsPressed => _down;

    /// <summary>Heard in the frame in which it is pressed.</summary>
    public string? Sound { get; set; }

    /// <summary>Swells a little when it is let go.</summary>
    public bool Bounces { get; set; }

    protected override void OnEnable() => Show();

    protected override void OnDisable()
    {
        _over = false;
        _down = false;
        _chosen = false;
    }

    public virtual void OnPointerDown(PointerEvent e)
    {
        if (!Interactable)
            return;
        _down = true;
        Show();
        if (Sound != null)
            Host.Get<Sounds>().Play(Sound);
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        if (_down && Bounces)
            Host.Animate(0, 1, .12f, t => Transform.LocalScale = new(1 + .04f * MathF.Sin(MathF.PI * t)), this);
        _down = false;
        Show();
    }

    public void OnPointerEnter(PointerEvent e)
    {
        _over = true;
        Show();
    }

    public void OnPointerExit(PointerEvent e)
    {
        _over = false;
        Show();
    }

    public virtual void OnSelected(bool selected)
    {
        _chosen = selected && Host.Get<InterfaceInput>().SelectedByKeys;
        Show();
    }

    internal void Refresh() => Show();

    private void Show()
    {
        if (Face == null || _looks == null || Object == null)
            return;
        bool usable = Interactable,
            pressed = _down && usable;
        Face.Picture = (
            !usable ? _looks.Off
            : pressed ? _looks.Pressed
            : _over || _chosen ? _looks.Hover
            : null
        ) ?? _looks.Normal;
        if (Content != null && _looks.PressedOffset != 0)
            Content.AnchoredPosition = new(Content.AnchoredPosition.X, pressed ? -_looks.PressedOffset : 0);
    }
}

/// <summary>Runs its listener when it is clicked. Setting the listener replaces the earlier one; more can be added.</summary>
public sealed class Button : Control, IPointerClick, ISubmit
{
    private Action? _click;

    public void SetClick(Action? listener) => _click = listener;

    public void AddClick(Action listener) => _click += listener;

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Left)
            OnSubmit();
    }

    public void OnSubmit()
    {
        if (Interactable)
            _click?.Invoke();
    }
}

/// <summary>On or off. Setting the value by code tells nobody.</summary>
public sealed class Toggle : Control, IPointerClick, ISubmit
{
    private bool _on;

    public Image? Mark { get; set; }
    public (Picture On, Picture Off)? Pictures { get; set; }
    public Action<bool>? Changed { get; set; }

    public bool On
    {
        get => _on;
        set
        {
            _on = value;
            if (Pictures is { } p && Mark != null)
                Mark.Picture = value ? p.On : p.Off;
            else if (Mark != null)
                Mark.Enabled = value;
        }
    }

    public void OnPointerClick(PointerEvent e) => OnSubmit();

    public void OnSubmit()
    {
        if (!Interactable)
            return;
        On = !On;
        Changed?.Invoke(On);
    }
}

/// <summary>A value between two ends: a bar that fills, with a handle that may be missing.</summary>
public sealed class Slider : Control, IDrag, IArrowKeys
{
    private float _value;

    public float Min { get; set; }
    public float Max { get; set; } = 1;
    public bool Whole { get; set; }
    public Action<float>? Changed { get; set; }

    /// <summary>Stretches from the left end to the value; <see cref="LeastFill"/> keeps its round ends whole.</summary>
    public RectTransform? Fill { get; set; }
    public float LeastFill { get; set; }
    public RectTransform? Handle { get; set; }

    public float Share => Max > Min ? (_value - Min) / (Max - Min) : 0;

    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(Whole ? MathF.Round(value) : value, MathF.Min(Min, Max), MathF.Max(Min, Max));
            if (value == _value)
                return;
            _value = value;
            Arrange();
            Changed?.Invoke(value);
        }
    }

    protected override void OnCreate() => Arrange();

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        Follow(e.Position);
    }

    public void OnDrag(PointerEvent e) => Follow(e.Position);

    /// <summary>In steps of a tenth.</summary>
    public bool OnArrow(Vector2 direction)
    {
        if (direction.X == 0 || Handle == null || !Interactable)
            return false;
        Value += direction.X * (Whole ? 1 : (Max - Min) / 10);
        return true;
    }

    private void Follow(Vector2 point)
    {
        if (Interactable && Handle != null)
            Value = Min + (Max - Min) * (Rect.In(point).X + Rect.Size.X * Rect.Pivot.X) / Rect.Size.X;
    }

    private void Arrange()
    {
        if (Fill != null)
        {
            // from its least to the whole width, however wide that is
            (Fill.AnchorMax, Fill.SizeDelta) = (new(Share, 1), new(LeastFill * (1 - Share), 0));
            Fill.Object.Active = Share > 0;
        }
        if (Handle != null)
            Handle.AnchorMin = Handle.AnchorMax = new(Share, .5f);
    }
}

/// <summary>One of several, stepped through by taps. Setting the index by code tells nobody.</summary>
public sealed class Choice : Control, IPointerClick
{
    private int _index;

    public IReadOnlyList<(string Text, Picture? Picture)> Options { get; set; } = [];
    public Label? Label { get; set; }
    public Image? Image { get; set; }
    public Action<int>? Changed { get; set; }

    public int Index
    {
        get => _index;
        set
        {
            _index = Options.Count == 0 ? 0 : (value % Options.Count + Options.Count) % Options.Count;
            if (Options.Count == 0)
                return;
            if (Label != null)
                Label.Text = Options[_index].Text;
            if (Image != null)
                Image.Picture = Options[_index].Picture;
        }
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (!Interactable)
            return;
        Index++;
        Changed?.Invoke(Index);
    }
}
