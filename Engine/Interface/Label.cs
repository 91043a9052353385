using System.Numerics;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Engine.Interface;

/// <summary>A text in a rectangle. Laid out anew only when the text, the style or the size has changed.</summary>
public sealed class Label : Graphic
{
    private readonly TextLayout _layout = new();
    private string _text = "";
    private TextStyle _style = new(Face.Medium, 24, new(0, 0, 0, 1));
    private Align _align = Align.Left;
    private Vector2 _laidOutIn = new(-1);

    public Label() => Catches = false;

    public string Text
    {
        get => _text;
        set
        {
            if (_text == value)
                return;
            _text = value ?? "";
            _laidOutIn = new(-1);
            Object?.GetAbove<LayoutGroup>()?.Ask();
        }
    }
    public TextStyle Style
    {
        get => _style;
        set
        {
            if (_style == value)
                return;
            _style = value;
            _laidOutIn = new(-1);
        }
    }
    public Align Align
    {
        get => _align;
        set
        {
            if (_align == value)
                return;
            _align = value;
            _laidOutIn = new(-1);
        }
    }

    /// <summary>Off for what players type: it is never a tag.</summary>
    public bool Tags { get; set; } = true;

    /// <summary>How many letters are shown; fewer than all while it is typed.</summary>
    public int Shown { get; set; } = int.MaxValue;

    /// <summary>Letters without tags.</summary>
    public int Count => Layout.Count;

    public TextLayout Layout
    {
        get
        {
            var size = Rect.Size;
            if (_laidOutIn == size)
                return _layout;
            _laidOutIn = size;
            _layout.Set(_text, _style, size, _align, Tags);
            return _layout;
        }
    }

    /// <summary>How large it wants to be within a width.</summary>
    public Vector2 Wanted(float width) => TextLayout.Measure(_text, _style, _style.Wraps ? width : float.MaxValue, Tags);

    public override void Draw(IPainter painter, in DrawState state) => DrawText(painter, Layout, Shown, _style.Color, state);
}
