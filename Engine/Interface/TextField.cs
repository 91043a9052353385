using Quarrymoor.Engine.Input;

namespace Quarrymoor.Engine.Interface;

/// <summary>A line that is typed into while it is selected. Setting the text by code tells nobody.</summary>
public sealed class TextField : Control, ISubmit, IArrowKeys
{
    private string _text = "";
    private int _caret,
        _typedFrame = -1;
    private bool _focused;

    public Label Label { get; set; } = null!;

    /// <summary>Shown while it is empty.</summary>
    public Label? Hint { get; set; }
    public Image? Caret { get; set; }

    /// <summary>The other face while it is typed into.</summary>
    public Picture? FocusedPicture { get; set; }
    public int MostLetters { get; set; } = 40;
    public Action<string>? Changed { get; set; }
    public Action<string>? Submitted { get; set; }

    public bool Focused => _focused;
    public string Text
    {
        get => _text;
        set
        {
            _text = value;
            _caret = value.Length;
            Show();
        }
    }

    protected override void OnCreate() => Show();

    public override void OnSelected(bool selected)
    {
        base.OnSelected(selected);
        _focused = selected && Interactable;
        if (Face != null && Looks != null && FocusedPicture != null)
            Face.Picture = _focused ? FocusedPicture : Looks.Normal;
        _caret = _text.Length;
        Show();
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        float x = Label.Rect.In(e.Position).X + Label.Rect.Size.X * Label.Rect.Pivot.X;
        _caret = Label.Layout.Letters.Count(l => l.Position.X + l.Size * .25f < x);
        Show();
    }

    /// <summary>Left and right move the caret.</summary>
    public bool OnArrow(System.Numerics.Vector2 direction) => _focused && direction.X != 0;

    public void OnSubmit()
    {
        TakeTyped(); // its last letters may have come in the same frame
        Submitted?.Invoke(_text);
    }

    protected override void Update()
    {
        if (!_focused)
            return;
        TakeTyped();
        var input = Host.Get<InputState>();
        if (input.Pressed(Key.Backspace) && _caret > 0)
            Change(_text.Remove(--_caret, 1));
        if (input.Pressed(Key.Delete) && _caret < _text.Length)
            Change(_text.Remove(_caret, 1));
        int caret =
            input.Pressed(Key.Left) ? _caret - 1
            : input.Pressed(Key.Right) ? _caret + 1
            : input.Pressed(Key.Home) ? 0
            : input.Pressed(Key.End) ? _text.Length
            : _caret;
        if (caret != _caret)
        {
            _caret = Math.Clamp(caret, 0, _text.Length);
            Show();
        }
        if (Caret != null)
            Caret.Enabled = Host.Clock.Time % 1 < .6;
    }

    private void TakeTyped()
    {
        if (!_focused || _typedFrame == Host.Clock.Frame)
            return;
        _typedFrame = Host.Clock.Frame;
        var input = Host.Get<InputState>();
        string typed = input.Typed;
        if (input.Held(Key.Control) && input.Pressed(Key.V))
            typed = input.Keyboard.Clipboard.ReplaceLineEndings(" ");
        if (typed != "")
            Insert(typed);
    }

    private void Insert(string typed)
    {
        typed = new string([.. typed.Where(c => !char.IsControl(c)).Take(Math.Max(0, MostLetters - _text.Length))]);
        if (typed == "")
            return;
        string text = _text.Insert(_caret, typed);
        _caret += typed.Length;
        Change(text);
    }

    private void Change(string text)
    {
        _text = text;
        Show();
        Changed?.Invoke(text);
    }

    private void Show()
    {
        if (Label == null)
            return;
        Label.Tags = false;
        Label.Text = _text;
        if (Hint != null)
            Hint.Object.Active = _text == "" && !_focused;
        if (Caret == null)
            return;
        Caret.Object.Active = _focused;
        var letters = Label.Layout.Letters;
        float x =
            letters.Count == 0 ? 0
            : _caret < letters.Count ? letters[_caret].Position.X
            : letters[^1].Position.X + Quarrymoor.Engine.Text.Font.Of(letters[^1].Face).Width(letters[^1].Character, letters[^1].Size);
        Caret.Rect.AnchoredPosition = new(x, 0);
    }
}
