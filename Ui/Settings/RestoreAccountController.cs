using Quarrymoor.Client;
using Quarrymoor.Client.Accounts;
using Quarrymoor.Client.Backend;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Ui.Popups;
using Quarrymoor.World;
using Quarrymoor.World.Popups;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Settings;

/// <summary>Two players between whom somebody chooses: the one of this device, and the one of their account.</summary>
public sealed record RestoreConflict(RestoreResponseData Data) : IShownBy<RestorePopupBehaviour>;

/// <summary>
/// One attempt to link the game with the player's account elsewhere. The backend either links it, or gives back the player that it
/// belongs to already, or lets somebody choose.
/// </summary>
public sealed class RestoreAccountController(IApplication application, IGameServices? services = null)
{
    private Action? _finishAction;

    private static Host Host => Host.Current;
    private PopupManager Popups => application.GetContext<PresentationContext>().PopupManager;
    private BackendFacade Backend => application.GetContext<MainContext>().ThornBackend;

    public static bool IsAccountConnected(BackendFacade backend) => LoginHandler.IsAccountConnected(backend.GetSessionData()?.LoginTypes);

    /// <param name="silent">nothing is shown, whatever happens</param>
    /// <param name="finishAction">called when the account is linked, or when somebody has read why it is not</param>
    public void Init(bool silent, Action? finishAction)
    {
        _finishAction = finishAction;
        Attempt(silent).Forget();
    }

    private async Task Attempt(bool silent)
    {
        var life = application.GetContext<MainContext>().Life;
        using var login = new LoginHandler(services ?? new LocalGameServices(Host), Host.Clock.Wall);
        try
        {
            await RestoreAccount(silent, await login.LoginAsync(silent).During(life));
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            if (silent)
            {
                Log.Warning($"Login failed! exception={e.Message}");
                return;
            }
            Log.Error($"Login failed! exception={e.Message}");
            Popups.Open(
                new ServerError(
                    LocalizationProvider.Translate("RESTORE_FAILED"),
                    LocalizationProvider.Translate("GUI010"),
                    _finishAction,
                    ShowRestartGameText: false
                )
            );
        }
    }

    public async Task<RestoreResponse> RestoreAccount(bool silent, LoginRequestData loginData)
    {
        var main = application.GetContext<MainContext>();
        var answer = await Backend.RestoreAccountAsync(loginData, silent).During(main.Life);
        if (answer is not { Success: true, Data: { } data })
        {
            if (!silent)
                Backend.HandleResponseData(answer);
            return answer;
        }
        switch (data.Result)
        {
            case RestoreResult.AutoRestored:
                main.TokenStorage.SaveToken(data.RememberMeToken);
                application.Restart();
                break;
            case RestoreResult.Conflict when !silent:
                Popups.Open(new RestoreConflict(data));
                break;
            case RestoreResult.Ok:
                main.TokenStorage.SaveToken(data.RememberMeToken);
                Backend.SetLoginTypes(data.LoginTypes);
                _finishAction?.Invoke();
                Backend.ForceHeartbeat();
                break;
        }
        return answer;
    }
}
