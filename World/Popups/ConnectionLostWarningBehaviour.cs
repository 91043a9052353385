/*
 * Shows a countdown after a lost-connection event and offers a restart when it runs out. The event
 * only stores the time of the warning and the frame from which the panel may appear. Update does
 * the rest on low-priority updates: it shows the panel, stops when the main context has dropped
 * its warning, and otherwise counts down by server time. A null warning time means there is
 * nothing to do.
 */
using System.Globalization;
using Quarrymoor.Client;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Popups;

/// <summary>Counts down while the backend is silent; then the player may begin anew.</summary>
public sealed class ConnectionLostWarningBehaviour : ThornEngineBehavior<PresentationContext>
{
    public const int DefaultRestartTimeAfterLostConnection = 20;

    private Image _connectionLostPanel = null!;
    private Label _connectionLostTime = null!;
    private DateTime? _lostConnectionWarningTime;
    private long _activateAtFrame;

    protected override void OnCreate()
    {
        Object.With(ui =>
            _connectionLostPanel = ui.Piece("tip", Place.Top(92, 520, 64), p =>
                {
                    p.Text("GUI029", Styles.Tip, Place.Fill(24, 0, 120, 0), Align.Left);
                    _connectionLostTime = p.Label("", Styles.Number with { Color = Inks.Cream }, Place.Right(16, 96, 40), Align.Center);
                })
                .Tall(Place.Top(164, 520, 64))
        );
        // Needs the panel and the label, so it follows their building. The event comes after that,
        // as its handler writes to the label too.
        ResetWarning();
        RegisterEvent<MainContext.ConnectionLostWarningEvent>(OnConnectionLostWarning);
    }

    protected override void OnDestroy() => UnregisterEvent<MainContext.ConnectionLostWarningEvent>(OnConnectionLostWarning);

    private void OnConnectionLostWarning(MainContext.ConnectionLostWarningEvent e)
    {
        _lostConnectionWarningTime = e.LostConnectionWarningTime;
        _connectionLostTime.Text = "";
        // Delays the panel so that a short silence shows nothing. An event at frame 100 gives 130,
        // and the panel appears at the first low-priority update from frame 131 on.
        _activateAtFrame = Host.Clock.Frame + 30;
    }

    protected override void Update()
    {
        if (!UpdateState.LowPriorityPrimeUpdate || _lostConnectionWarningTime is not { } warned)
            return;
        // Zero means the panel has been shown for this warning; the next event sets a new frame.
        if (_activateAtFrame > 0 && _activateAtFrame < Host.Clock.Frame)
        {
            _activateAtFrame = 0;
            _connectionLostPanel.Object.Active = true;
        }
        if (!Context.MainContext.IsLostConnectionWarningSet)
        {
            ResetWarning();
            return;
        }
        // Warned 12.5 s ago leaves 7.5, shown as "7.5"; exactly 7 is shown as "7". At 20 s nothing
        // is left and the restart is offered.
        double left = DefaultRestartTimeAfterLostConnection - (Context.ServerTime - warned).TotalSeconds;
        if (left > 0)
        {
            _connectionLostTime.Text = left.ToString("0.#", CultureInfo.InvariantCulture);
            return;
        }
        // Forgets the warning before the popup opens, so the next update does not come here again.
        ResetWarning();
        if (!Context.PopupManager.IsVisible<ServerErrorPopupBehaviour>())
            Context.PopupManager.Open(
                new ServerError(
                    LocalizationProvider.Translate("GUI029"),
                    LocalizationProvider.Translate("GUI004"),
                    Context.Application.Restart,
                    ShowRestartGameText: true
                )
            );
    }

    private void ResetWarning()
    {
        _lostConnectionWarningTime = null;
        _connectionLostTime.Text = "";
        _connectionLostPanel.Object.Active = false;
    }
}
