using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Popups;

/// <summary>A location did not come: once more, or back.</summary>
public sealed class LocationErrorPopupBehaviour : KT7PopupBehaviour<PresentationContext>
{
    private Action? _retry, _back;

    protected override void Build(UiBuilder ui) => ui.Paper(680, 400, null, p =>
    {
        p.Icon("icons/lamp-out", Place.Top(28, 96, 96));
        p.Text("LOCATION_LOST", Styles.Story with { Size = 32 }, Place.Top(130, 580, 112), Align.Center);
        p.Slate("", Place.BottomLeft(40, 36, 290, 88), () => Close(_back)).Says("LOCATION_BACK");
        p.Brass("", Place.BottomRight(40, 36, 290, 88), () => Close(_retry), main: true).Says("GUI004");
    });

    public void Init(Action retry, Action back) => (_retry, _back) = (retry, back);
    public override void OnBackButtonPressed() => Close(_back);

    private void Close(Action? next)
    {
        if (IsClosing) return;
        OnClosePopup();
        next?.Invoke();
    }
}
