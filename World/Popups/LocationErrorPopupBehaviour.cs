/*
 * Lets the player choose between another try and the way back when a location did not come. Init
 * stores both actions; the buttons and the back button pass one of them to Close, which closes the
 * popup and then runs it.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Popups;

/// <summary>A location did not come: once more, or back.</summary>
public sealed record LostLocation(Action Retry, Action Back) : IShownBy<LocationErrorPopupBehaviour>;

public sealed class LocationErrorPopupBehaviour : PopupOf<LostLocation>
{
    private LostLocation _lost = null!;

    protected override void Build(UiBuilder ui) => ui.Paper(680, 400, null, p =>
        {
            p.Icon("icons/lamp-out", Place.Top(28, 96, 96));
            p.Text("LOCATION_LOST", Styles.Story with { Size = 32 }, Place.Top(130, 580, 112), Align.Center);
            // The actions are read when a button is pressed, so a popup that is kept and opened
            // again uses the newest content.
            p.Slate("LOCATION_BACK", Place.BottomLeft(40, 36, 276, 88), () => Close(_lost.Back));
            p.Brass("GUI004", Place.BottomRight(40, 36, 276, 88), () => Close(_lost.Retry), main: true);
        });

    protected override void Init(LostLocation lost) => _lost = lost;

    public override void OnBackButtonPressed() => Close(_lost.Back);

    /// <summary>Nobody goes to the camp by a slip of the finger.</summary>
    protected override void OnTappedBeside() { }

    private void Close(Action next)
    {
        // Pressing again during the close animation must not run an action a second time.
        if (IsClosing)
            return;
        OnClosePopup();
        next();
    }
}
