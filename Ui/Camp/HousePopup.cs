using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Camp;

/// <summary>
/// The inside of a house of the camp: it brings its own counters, so those of the screen below go, and those of a house that it is opened
/// from.
/// </summary>
public abstract class HousePopup : PlainPopup
{
    private Group? _counters;

    protected HousePopup() => DisableScreenPanels = true;

    protected Stack Counters
    {
        get;
        set => _counters = (field = value).Object.Add<Group>();
    } = null!;

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        ShowCountersOfUppermost();
    }

    public override void OnClosePopup()
    {
        base.OnClosePopup();
        ShowCountersOfUppermost();
    }

    private static void ShowCountersOfUppermost()
    {
        var houses = PresentationContext.PopupManager.GetVisibleInstances().FindAll(static p => p is HousePopup && !p.IsClosing);
        var uppermost = houses.MaxBy(static p => p.Object.Index);
        foreach (var house in houses)
            ((HousePopup)house)._counters?.Alpha = house == uppermost ? 1 : 0;
    }
}
