using System.Numerics;

namespace Quarrymoor.Engine.Interface;

/// <summary>What reaches a graphic from those above it while the interface is drawn.</summary>
public readonly record struct DrawState(float Alpha, ClipArea Clip, float Scale);

/// <summary>Base of everything that is seen in the interface.</summary>
public abstract class Graphic : Component
{
    public RectTransform Rect => (RectTransform)Transform;

    public Vector4 Color { get; set; } = Vector4.One;
    public float Alpha { get => Color.W; set => Color = Color with { W = value }; }

    /// <summary>Whether it stops taps on their way down. An invisible picture still does: that is a touch target.</summary>
    public bool Catches { get; set; } = true;

    /// <summary>Draws and is touched also where the masks above it would cut it.</summary>
    public bool LeavesMasks { get; set; }

    public abstract void Draw(IPainter painter, in DrawState state);
}
