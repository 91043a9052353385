/*
 * Shows the words of a sign on a sheet of paper with one button. Build lays out the label, Init
 * fills it from the Sign and keeps its callback, and OnClose gives that callback its call.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Speech;

/// <summary>What is written on a sign.</summary>
/// <param name="MessageManualText">shown where there is no key</param>
public sealed record Sign(string? MessageLoca, string? MessageManualText = null, Action? Closed = null) : IShownBy<SignPopupBehaviour>;

public sealed class SignPopupBehaviour : PopupOf<Sign>
{
    private Label _hintText = null!;
    private Action? _onClose;

    protected override void Build(UiBuilder ui) =>
        ui.Paper(
            560,
            320,
            "POPUP_SIGN",
            p =>
            {
                _hintText = p.Label("", Styles.Story with { Size = 32 }, Place.Top(56, 480, 116), Align.Center);
                p.Brass("SIGN_READ", Place.Bottom(40, 240, 72), OnClosePopup);
            },
            OnClosePopup
        );

    protected override void Init(Sign sign)
    {
        _hintText.Say(sign.MessageLoca, sign.MessageManualText);
        _onClose = sign.Closed;
    }

    protected override void OnClose()
    {
        // The field is emptied before the callback runs: one that opens another sign may store a
        // new callback there, which clearing afterwards would wipe.
        var tell = _onClose;
        _onClose = null;
        tell?.Invoke();
    }
}
