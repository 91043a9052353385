using Quarrymoor.Client.Errors;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Popups;

/// <summary>One message, one button, and perhaps the note that the game begins anew.</summary>
public sealed record ServerError(string Message, string ActionName, Action? Action, bool ShowRestartGameText)
    : IShownBy<ServerErrorPopupBehaviour>;

public sealed class ServerErrorPopupBehaviour : PopupOf<ServerError>
{
    private ServerError _error = null!;
    private Label _messageText = null!,
        _restartGameText = null!;
    private Button _actionButton = null!;

    public override bool StaysAbove => true;

    protected override void Build(UiBuilder ui) => ui.Paper(680, 400, null, p =>
        {
            p.Icon("icons/lamp-out", Place.Top(28, 96, 96));
            _messageText = p.Label("", Styles.Story with { Size = 32 }, Place.Top(130, 580, 112), Align.Center);
            _restartGameText = p.Text("GUI304", Styles.Small, Place.Bottom(132, 580, 28), Align.Center);
            _actionButton = p.Brass("GUI004", Place.Bottom(36, 320, 88), OnActionButtonClicked, main: true);
        });

    protected override void Init(ServerError error)
    {
        _error = error;
        _messageText.Text = error.Message;
        _actionButton.Says(Words.Literal(error.ActionName));
        _restartGameText.Object.Active = error.ShowRestartGameText;
    }

    public override void OnBackButtonPressed() { }

    /// <summary>Its button is the only way on: without it the player would go on in a game that has ended, and writes nothing down.</summary>
    public override void OnClosePopup() { }

    private void OnActionButtonClicked()
    {
        base.OnClosePopup();
        _error.Action?.Invoke();
    }
}

/// <summary>Tells the player what the backend client has to say.</summary>
internal sealed class ErrorScreen(PopupManager popups) : IErrorScreen
{
    public void ShowInfo(string message, string actionName, Action? action, bool showRestartGameText) =>
        popups.Open(new ServerError(message, actionName, action, showRestartGameText));

    public void ShowError(string message, string hash, string actionName, Action? action) =>
        popups.Open(new ServerError($"{message} ({hash})", actionName, action, ShowRestartGameText: true));
}
