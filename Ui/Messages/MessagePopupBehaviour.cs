/*
 * Shows a short notice with a headline, an OK button and, if asked for, a cancel button. Build
 * makes the parts once with empty texts, and Init fills and arranges them for the given Message.
 * Whether Agreed is set decides how the notice can be left: without it, the close button and a tap
 * beside work too.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Messages;

/// <summary>A notice with a headline. With something to agree to it is answered by its buttons only.</summary>
/// <param name="Number">what the text leaves a place for</param>
public sealed record Message(string MessageLoca, string TitleLoca, Action? Agreed = null, bool ShowCancelButton = false, int? Number = null)
    : IShownBy<MessagePopupBehaviour>;

public sealed class MessagePopupBehaviour : PopupOf<Message>
{
    /// <summary>
    /// Kept after Init because the OK button and a tap beside both need to know later whether there
    /// is an action.
    /// </summary>
    private Message _message = null!;
    private Label _headline = null!,
        _text = null!;
    private Button _ok = null!,
        _cancel = null!,
        _close = null!;

    protected override void Build(UiBuilder ui) => ui.Paper(560, 320, null, paper =>
        {
            _text = paper.Label("", Styles.Story with { Size = 30 }, Place.Top(52, 480, 124), Align.Center);
            _ok = paper.Brass("GUI010", Place.Bottom(40, 240, 72), OnOkButtonClicked);
            _cancel = paper.Slate("GUI305", Place.BottomLeft(36, 40, 232, 72), OnClosePopup);
            _headline = paper.Sign("", Vector2.Zero, 424);
            _close = paper.Close(Place.Corner(Vector2.One, new(32, 32), new(64, 64)), OnClosePopup);
        });

    protected override void Init(Message message)
    {
        _message = message;
        LocalizationBehaviour.Handle(_headline, message.TitleLoca);
        LocalizationBehaviour.Handle(_text, message.MessageLoca, message.Number);
        _cancel.Object.Active = message.ShowCancelButton;
        // With an action the close button goes. If ShowCancelButton is false as well, OK is the
        // only button left.
        _close.Object.Active = message.Agreed == null;
        // OK shares the bottom edge with the cancel button, or stands alone in the middle. It is
        // set each time, as the choice belongs to the message and not to the layout.
        _ok.Rect.Set(message.ShowCancelButton ? Place.BottomRight(36, 40, 232, 72) : Place.Bottom(40, 240, 72));
    }

    private void OnOkButtonClicked()
    {
        // Closes first, so that a popup opened by the action comes after this one has been told to
        // close.
        OnClosePopup();
        _message.Agreed?.Invoke();
    }

    /// <summary>
    /// Follows the same rule as the close button: a notice with an action ignores taps beside it.
    /// </summary>
    protected override void OnTappedBeside()
    {
        if (_message.Agreed == null)
            OnClosePopup();
    }
}
