using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Speech;

/// <summary>What is written on a sign.</summary>
public sealed class SignPopupBehaviour : KT7PopupBehaviour<PresentationContext>
{
    private Label _hintText = null!;
    private Action? _onClose;

    protected override void Build(UiBuilder ui) => ui.Paper(560, 320, "POPUP_SIGN", p =>
    {
        _hintText = p.Label("", Styles.Story with { Size = 32 }, Place.Top(56, 480, 116), Align.Center);
        p.Brass("", Place.Bottom(40, 240, 72), OnClosePopup).Says("SIGN_READ");
    }, OnClosePopup, isKey: true);

    public void Init(string? messageLoca, string? messageManualText, Action? onClose)
    {
        _hintText.Say(messageLoca, messageManualText);
        _onClose = onClose;
    }

    protected override void OnClose()
    {
        var tell = _onClose;
        _onClose = null;
        tell?.Invoke();
    }
}
