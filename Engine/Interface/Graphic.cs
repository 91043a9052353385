using System.Numerics;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Engine.Interface;

/// <summary>What reaches a graphic from those above it while the interface is drawn.</summary>
public readonly record struct DrawState(float Alpha, ClipArea Clip, float Scale);

/// <summary>Base of everything that is seen in the interface.</summary>
public abstract class Graphic : Component
{
    public RectTransform Rect => (RectTransform)Transform;

    public Vector4 Color { get; set; } = Vector4.One;
    public float Alpha
    {
        get => Color.W;
        set => Color = Color with { W = value };
    }

    /// <summary>Whether it stops taps on their way down. An invisible picture still does: that is a touch target.</summary>
    public bool Catches { get; set; } = true;

    /// <summary>Draws and is touched also where the masks above it would cut it.</summary>
    public bool LeavesMasks { get; set; }

    public abstract void Draw(IPainter painter, in DrawState state);

    /// <summary>Letters of a text that was laid out in this rectangle.</summary>
    protected void DrawText(IPainter painter, TextLayout layout, int shown, Vector4 plain, in DrawState state)
    {
        var tint = Color with { W = Color.W * state.Alpha };
        var corner = -Rect.Size * Rect.Pivot;
        var origin = Rect.Out(corner);
        float canvas = MathF.Max(state.Scale, .01f);
        // directions of one unit on the screen, and of one pixel of the drawn letter
        var (right, up) = (Rect.Out(corner + Vector2.UnitX) - origin, Rect.Out(corner + Vector2.UnitY) - origin);
        int count = Math.Min(shown, layout.Count);
        var clip = LeavesMasks ? ClipArea.None : state.Clip;
        for (int i = 0; i < count; i++)
        {
            var letter = layout.Letters[i];
            if (letter.Character is ' ' or '\u00A0')
                continue;
            var color = (letter.Color ?? plain) * tint;
            painter.Draw(
                letter.Character,
                letter.Face,
                (int)MathF.Round(letter.Size * canvas),
                origin + right * letter.Position.X + up * letter.Position.Y,
                right / canvas,
                up / canvas,
                color,
                clip
            );
        }
    }
}
