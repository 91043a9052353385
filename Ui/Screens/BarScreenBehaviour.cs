using Quarrymoor.Ui.Settings;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Ui.Screens;

/// <summary>A screen with the bar: Escape opens the settings there.</summary>
public abstract class BarScreenBehaviour : UIScreenBehaviour
{
    /// <summary>A lesson is left first.</summary>
    public override void OnBack()
    {
        if (!Context.TutorialManager.IsTutorialActive())
            Context.PopupManager.Open<SettingsPopupBehaviour>();
    }
}
