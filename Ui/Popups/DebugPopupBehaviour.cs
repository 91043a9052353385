/*
 * Opens a small sheet whose single button restarts the application; the button is wired when the
 * sheet opens and unwired when it closes, with a click sound at both moments.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Popups;

/// <summary>Begins the whole game anew, for developers.</summary>
public sealed class DebugPopupBehaviour : PlainPopup
{
    private const string Click = "sounds-ui/universal_click.asset";

    private Button RestartButton { get; set; } = null!;

    /// <summary>
    /// The button starts with a click that does nothing; OnOpenPopup supplies the real one.
    /// </summary>
    protected override void Build(UiBuilder ui) =>
        ui.Paper(
            520,
            260,
            "POPUP_DEBUG",
            paper => RestartButton = paper.Brass(Words.Literal("Restart"), Place.Center(300, 84, 0, -8), static () => { }),
            OnClosePopup
        );

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        RestartButton.SetClick(Context.Application.Restart);
        Context.SoundManager.PlayOneShotUI(Click);
    }

    protected override void OnClose()
    {
        Context.SoundManager.PlayOneShotUI(Click);
        RestartButton.SetClick(null);
    }
}
