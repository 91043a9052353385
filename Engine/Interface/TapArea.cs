using Quarrymoor.Engine.Input;

namespace Quarrymoor.Engine.Interface;

/// <summary>
/// Room that may be tapped without being a control: the veil beside a popup, a page that a tap turns. Keys never come to it.
/// </summary>
public sealed class TapArea : Component, IPointerClick
{
    public Action? Tapped { get; set; }

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Left && Group.IsUsable(Object))
            Tapped?.Invoke();
    }
}
