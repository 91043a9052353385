using Quarrymoor.Client.Errors;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Popups;

/// <summary>One message, one button, and perhaps the note that the game begins anew.</summary>
public sealed class ServerErrorPopupBehaviour : KT7PopupBehaviour<PresentationContext>, IErrorScreen
{
    private Label _messageText = null!, _restartGameText = null!;
    private IconText _actionButtonText = null!;
    private Action? _action;

    protected override void Build(UiBuilder ui) => ui.Paper(680, 400, null, p =>
    {
        p.Icon("icons/lamp-out", Place.Top(28, 96, 96));
        _messageText = p.Label("", Styles.Story with { Size = 32 }, Place.Top(130, 580, 112), Align.Center);
        _restartGameText = p.Text("GUI304", Styles.Small, Place.Bottom(132, 580, 28), Align.Center);
        _actionButtonText = p.Brass("", Place.Bottom(36, 320, 88), OnActionButtonClicked, main: true).Object.GetBelow<IconText>()!;
    });

    public void ShowInfo(string message, string actionName, Action? action, bool showRestartGameText)
    {
        _action = action;
        (_messageText.Text, _actionButtonText.Text) = (message, actionName);
        _restartGameText.Object.Active = showRestartGameText;
    }

    /// <param name="hash">by which support finds the request</param>
    public void ShowError(string message, string hash, string actionName, Action? action)
    {
        _action = action;
        (_messageText.Text, _actionButtonText.Text) = ($"{message} ({hash})", actionName);
    }

    /// <summary>Its button is the only way on: without it the player would stand before a game that has ended.</summary>
    public override void OnBackButtonPressed() { }

    private void OnActionButtonClicked()
    {
        OnClosePopup();
        _action?.Invoke();
    }
}
