using System.Numerics;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface;

/// <summary>Keeps a label as large as its text. Whatever arranges it follows at once.</summary>
public sealed class RichTextSizeFitterBehaviour : LayoutGroup
{
    private const float Least = 1;

    private Label? _textStored;
    private int _layouts;

    private Label Text => _textStored ??= Get<Label>()!;

    /// <summary>A text wraps only where something else sets its width.</summary>
    public override Vector2 Needed
    {
        get
        {
            var wanted = Text.Wanted(FitsWidth ? float.MaxValue : Rect.Width);
            return new(FitsWidth ? wanted.X : Rect.Width, FitsHeight ? wanted.Y : Rect.Height);
        }
    }

    protected override void Arrange()
    {
        var change = Vector2.Abs(Needed - Rect.Size);
        if (change.X < Least && change.Y < Least)
            return;
        FitSelf(Needed);
        Object.Parent?.GetAbove<LayoutGroup>()?.RebuildNow();
    }

    protected override void LateUpdate()
    {
        if (_layouts == Rect.Layouts)
            return;
        _layouts = Rect.Layouts;
        Ask();
    }
}

public static class RichTextExtensions
{
    /// <summary>Sets the text, and the rectangle with it.</summary>
    public static Label SetTextAutoSize(this Label label, string text)
    {
        label.Text = text;
        (
            label.Get<RichTextSizeFitterBehaviour>()
            ?? label.Object.Add<RichTextSizeFitterBehaviour>(static f => (f.FitsWidth, f.FitsHeight) = (true, true))
        ).RebuildNow();
        return label;
    }
}
