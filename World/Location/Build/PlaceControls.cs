using Quarrymoor.Model.Actions;
using Quarrymoor.World.Cinematics;

namespace Quarrymoor.World.Location;

/// <summary>
/// What a place has taken of the interface. All of it comes back when the place goes, whatever was cut off in the middle.
/// </summary>
internal sealed class PlaceControls(IngameManager ingame) : ILocationControls
{
    private int _locks;
    private bool _isTechnicallyLocked,
        _isOver;

    /// <summary>The player is on the way to another screen.</summary>
    public bool IsLeaving { get; set; }

    public void LockUI()
    {
        if (_isOver)
            return;
        _locks++;
        ingame.LockUI();
    }

    public void UnlockUI()
    {
        if (_locks == 0)
            return;
        _locks--;
        ingame.UnlockUI(forceReset: false);
    }

    public void ChangeTechnicalLockUI(bool locked)
    {
        if (_isOver || _isTechnicallyLocked == locked)
            return;
        ingame.ChangeTechnicalLockUI(_isTechnicallyLocked = locked);
    }

    public void HideUIForDrag()
    {
        if (!_isOver)
            ingame.HideUI(HideUISourceType.DRAG_ACTION, stripes: false);
    }

    public void ShowUIAfterDrag() => ingame.ShowUI(HideUISourceType.DRAG_ACTION);

    public void End()
    {
        ChangeTechnicalLockUI(false);
        ShowUIAfterDrag();
        while (_locks > 0)
            UnlockUI();
        _isOver = true;
    }
}
