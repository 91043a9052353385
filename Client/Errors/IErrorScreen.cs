namespace Quarrymoor.Client.Errors;

/// <summary>Where the player reads what went wrong: one message, one button.</summary>
public interface IErrorScreen
{
    void ShowInfo(string message, string actionName, Action? action, bool showRestartGameText);

    /// <param name="hash">by which support finds the request</param>
    void ShowError(string message, string hash, string actionName, Action? action);
}
