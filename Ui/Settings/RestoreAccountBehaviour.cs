using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Settings;

/// <summary>A button that links the game with the player's account, and a mark that stands there once it is.</summary>
public sealed class RestoreAccountBehaviour : ThornEngineBehavior<PresentationContext>
{
    public Button? RestoreButton { get; set; }
    public SceneObject? RestoreIndicator { get; set; }

    private static bool IsAccountConnected => RestoreAccountController.IsAccountConnected(Context.MainContext.ThornBackend);

    protected override void OnStart()
    {
        RefreshIndicator();
        RestoreButton?.SetClick(OnRestoreClick);
    }

    public void RefreshIndicator()
    {
        if (RestoreIndicator != null)
            RestoreIndicator.Active = IsAccountConnected;
    }

    private void OnRestoreClick()
    {
        if (!IsAccountConnected)
            new RestoreAccountController(Context.Application).Init(silent: false, RefreshIndicator);
    }
}
