using Quarrymoor.Engine.Interface;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Camp;

/// <summary>The inside of a house of the camp: it brings its own counters, so those of the screen below go.</summary>
public abstract class HousePopup : PlainPopup
{
    protected HousePopup() => DisableScreenPanels = true;

    protected Stack Counters
    {
        get;
        set => (field = value).Object.Add<PageCountersBehaviour>();
    } = null!;
}
