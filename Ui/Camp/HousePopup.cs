using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Camp;

/// <summary>The inside of a house of the camp: it brings its own counters, so those of the screen below go.</summary>
public abstract class HousePopup : PlainPopup
{
    protected HousePopup() => DisableScreenPanels = true;
}
