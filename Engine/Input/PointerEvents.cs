using System.Numerics;

namespace Quarrymoor.Engine.Input;

/// <summary>One for each button, used again and again: don't keep it.</summary>
public sealed class PointerEvent(PointerButton button)
{
    public PointerButton Button { get; } = button;
    public Vector2 Position { get; internal set; }
    public Vector2 Delta { get; internal set; }
    public Vector2 PressedAt { get; internal set; }

    /// <summary>2 for the second click within 0.3 s.</summary>
    public int Clicks { get; internal set; }

    /// <summary>What was pressed, and what is dragged.</summary>
    public SceneObject? Pressed { get; internal set; }
    public SceneObject? Dragged { get; internal set; }
    public float Wheel { get; internal set; }
}

public interface IPointerDown
{
    void OnPointerDown(PointerEvent e);
}

public interface IPointerUp
{
    void OnPointerUp(PointerEvent e);
}

/// <summary>Pressed and released on the same handler, without a drag in between.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEvent e);
}

public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent e);
}

public interface IPointerExit
{
    void OnPointerExit(PointerEvent e);
}

public interface IDragBegin
{
    void OnDragBegin(PointerEvent e);
}

public interface IDrag
{
    void OnDrag(PointerEvent e);
}

public interface IDragEnd
{
    void OnDragEnd(PointerEvent e);
}

public interface IDrop
{
    void OnDrop(PointerEvent e);
}

public interface IScroll
{
    void OnScroll(PointerEvent e);
}

/// <summary>Has just come into sight: a finger that comes down now was meant for what lay there before.</summary>
public interface IFresh
{
    bool IsFresh { get; }
}

/// <summary>Chosen by code or by the enter key.</summary>
public interface ISubmit
{
    void OnSubmit();
}

/// <summary>Can be the selected control.</summary>
public interface ISelectable
{
    void OnSelected(bool selected);
}
