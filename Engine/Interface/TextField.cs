/*
 * Keeps an edited line, its caret and its mark, and mirrors them into a label, a hint and a caret
 * image. While focused, Update first takes the frame's typed letters, then the editing keys, then
 * the caret keys. Edits by the player end in Change, which stores the text, redraws through Show
 * and then raises Changed; the Text setter only stores and redraws. Label has to be set before
 * anything can be drawn or pressed.
 */
using Quarrymoor.Engine.Input;

namespace Quarrymoor.Engine.Interface;

/// <summary>A line that is typed into while it is selected. Setting the text by code tells nobody.</summary>
public sealed class TextField : Control, ISubmit, IArrowKeys
{
    private const float CaretWidth = 3;

    private string _text = "";
    /// <summary>
    /// Counts the letters before the caret, from 0 to the text's length. The frame starts at -1 so
    /// that frame 0 still counts as unread.
    /// </summary>
    private int _caret,
        _typedFrame = -1;
    private bool _focused,
        _isMarked,
        _wasPressed;

    public Label Label { get; set; } = null!;

    /// <summary>Shown while it is empty.</summary>
    public Label? Hint { get; set; }
    public Image? Caret { get; set; }

    /// <summary>The other face while it is typed into.</summary>
    public Picture? FocusedPicture { get; set; }
    /// <summary>
    /// Limits only what is typed or pasted; text set by code may be longer, and then nothing more
    /// goes in.
    /// </summary>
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

    /// <summary>
    /// The first letter takes the place of all that stands there. One press changes nothing about that: many people press before they write.
    /// </summary>
    public void Mark()
    {
        (_isMarked, _wasPressed) = (_text != "", false);
        Show();
    }

    protected override void OnCreate() => Show();

    public override void OnSelected(bool selected)
    {
        base.OnSelected(selected);
        // Gaining or losing the selection also drops the mark, so Mark has to come after it.
        _focused = selected && Interactable;
        if (Face != null && Looks != null && FocusedPicture != null)
            Face.Picture = _focused ? FocusedPicture : Looks.Normal;
        (_caret, _isMarked) = (_text.Length, false);
        Show();
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        (_isMarked, _wasPressed) = (_isMarked && !_wasPressed, true);
        // Turns a point beside the pivot into a distance from the left edge: width 200, pivot .5
        // and -60 give 40.
        float x = Label.Rect.In(e.Position).X + Label.Rect.Size.X * Label.Rect.Pivot.X;
        // A letter at 30 with size 24 counts from 36 on, so a press at 40 puts the caret behind
        // it.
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
        // Replace leaves the caret at 0 in an empty text, so the two checks below delete nothing
        // further.
        if (_isMarked && (input.Pressed(Key.Backspace) || input.Pressed(Key.Delete)))
            Replace("");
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
        // With the caret already at the end, End would change nothing, yet it must still lift the
        // mark.
        if (caret != _caret || _isMarked && input.Pressed(Key.End))
        {
            (_caret, _isMarked) = (Math.Clamp(caret, 0, _text.Length), false);
            Show();
        }
        if (Caret != null)
            Caret.Enabled = _isMarked || Host.Clock.Time % 1 < .6;
    }

    private void TakeTyped()
    {
        // Submit and Update may both come here in one frame; the second call must not insert the
        // same letters again.
        if (!_focused || _typedFrame == Host.Clock.Frame)
            return;
        _typedFrame = Host.Clock.Frame;
        var input = Host.Get<InputState>();
        string typed = input.Typed;
        // Line breaks become spaces, since Insert drops control characters and would join the
        // words.
        if (input.Held(Key.Control) && input.Pressed(Key.V))
            typed = input.Keyboard.Clipboard.ReplaceLineEndings(" ");
        if (typed != "")
            Insert(typed);
    }

    private void Replace(string text)
    {
        (_isMarked, _caret) = (false, 0);
        Change(text);
    }

    private void Insert(string typed)
    {
        if (_isMarked && typed.Any(static c => !char.IsControl(c)))
            Replace("");
        // With 38 letters of 40, a paste of five puts in its first two.
        typed = new string([.. typed.Where(c => !char.IsControl(c)).Take(Math.Max(0, MostLetters - _text.Length))]);
        if (typed == "")
            return;
        string text = _text.Insert(_caret, typed);
        _caret += typed.Length;
        Change(text);
    }

    /// <summary>
    /// Callers set the caret first, because Show places it by the new text.
    /// </summary>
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
        // Tags would put the caret's index out of step with the laid-out letters.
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
            : _caret < letters.Count && !_isMarked ? letters[_caret].Position.X
            : letters[^1].Position.X + Quarrymoor.Engine.Text.Font.Of(letters[^1].Face).Width(letters[^1].Character, letters[^1].Size);
        // Marked text up to 120 gets a bar 120 wide with its pivot at 60.
        Caret.Rect.AnchoredPosition = new(_isMarked ? x / 2 : x, 0);
        Caret.Rect.Width = _isMarked ? x : CaretWidth;
        Caret.Color = Caret.Color with { W = _isMarked ? .25f : 1 };
    }
}
