/*
 * Holds the player at the terms until the button is pressed: the press sets a flag, runs the
 * caller's work and closes the popup, and closing sends the consent as a server command.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Player;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Popups;

/// <summary>The terms, once for each version of them. Only its button accepts; nothing else closes it.</summary>
public sealed record Terms(Action Accepted) : IShownBy<IntroPopupBehaviour>;

public sealed class IntroPopupBehaviour : PopupOf<Terms>
{
    private Terms _terms = null!;
    private bool _accepted;

    protected override void Build(UiBuilder ui) => ui.Paper(760, 420, null, p =>
        {
            p.Text("INTRO_TITLE", Styles.Heading with { Size = 40 }, Place.Top(44, 640, 52), Align.Center);
            p.Text("GUI302", Styles.Body with { Size = 28 }, Place.Top(108, 640, 176), Align.Center).Tall(Place.Top(108, 480, 176));
            p.Brass("GUI303", Place.Bottom(44, 300, 88), Accept, main: true);
        });

    /// <summary>
    /// Clears the yes of an earlier showing, which would let any request to close through.
    /// </summary>
    protected override void Init(Terms terms) => (_terms, _accepted) = (terms, false);

    private void Accept()
    {
        // Set before OnClosePopup is called, which does nothing while this is false.
        _accepted = true;
        _terms.Accepted();
        OnClosePopup();
    }

    public override void OnClosePopup()
    {
        if (_accepted)
            base.OnClosePopup();
    }

    /// <summary>
    /// The consent goes out here, not in Accept: on a press, Accepted has already run.
    /// </summary>
    protected override void OnClose() =>
        Context.GameModelContext.Process(
            new AcceptGdprInput(PlayerModel.LATEST_GDPR_VERSION),
            GameModelContext.CommandProcessorType.Server
        );
}
