using Quarrymoor.Model.Framework;
using Quarrymoor.World.Light.Vision;
using Quarrymoor.World.Location;

namespace Quarrymoor.World.Cinematics;

/// <summary>Who asked for the interface to go.</summary>
public enum HideUISourceType
{
    CINEMATIC_ACTION = 1,
    SPEECH_POPUP,
    DRAG_ACTION,
    MAP,
    LEVELUP,
    LOCATION_COMPLETE,
    PREMIUM_CHEST,
    TUTORIAL,
    POPUP,
}

public readonly record struct OnCinematicsUIHideEvent(bool IsUIVisible) : IEvent;

public readonly record struct OnCinematicsUIStripesEvent(bool IsStripesVisible) : IEvent;

public readonly record struct ChangeCinematicsLockControlEvent(bool IsControlLocked) : IEvent;

public readonly record struct ChangeTechnicalLockControlEvent(bool IsControlLocked) : IEvent;

/// <summary>
/// The one place that knows whether the interface of a location is seen and whether the player may do something. Everybody who wants
/// it gone asks under their own name, and takes that back; controls are locked by counting.
/// </summary>
public sealed class IngameManager(EventAggregator events)
{
    private readonly List<(HideUISourceType Source, bool Stripes)> _hidden = [];
    private HiddenCells _hiddenCells = HiddenCells.None;
    private int _lockUIcounter;

    public bool IsUIVisible() => _hidden.Count == 0;

    /// <summary>The interface makes room for a thing that is being pushed, and for nothing else.</summary>
    public bool IsDragging => _hidden is [{ Source: HideUISourceType.DRAG_ACTION }];

    public bool IsLockUI => _lockUIcounter > 0;

    public int GetCinematicsUIHideCount() => _hidden.Count;

    public int GetCinematicsUIStripesCount() => _hidden.Count(static h => h.Stripes);

    /// <summary>Only somebody who drags or learns something may look around meanwhile.</summary>
    public bool CanControlCamera() => _hidden is [] or [{ Source: HideUISourceType.DRAG_ACTION or HideUISourceType.TUTORIAL }];

    public void HideUI(HideUISourceType source, bool stripes)
    {
        if (stripes && !HasStripes)
            events.Trigger(new OnCinematicsUIStripesEvent(true));
        if (_hidden.Count == 0)
            events.Trigger(new OnCinematicsUIHideEvent(false));
        int at = _hidden.FindLastIndex(h => h.Source == source);
        if (at < 0)
            _hidden.Add((source, stripes));
        else if (stripes)
            _hidden[at] = (source, true);
    }

    public void ShowUI(HideUISourceType source)
    {
        int at = _hidden.FindLastIndex(h => h.Source == source);
        if (at < 0)
            return;
        bool stripes = _hidden[at].Stripes;
        _hidden.RemoveAt(at);
        if (stripes && !HasStripes)
            events.Trigger(new OnCinematicsUIStripesEvent(false));
        if (_hidden.Count == 0)
            events.Trigger(new OnCinematicsUIHideEvent(true));
    }

    public void ForceResetCinematicUI()
    {
        if (HasStripes)
            events.Trigger(new OnCinematicsUIStripesEvent(false));
        events.Trigger(new OnCinematicsUIHideEvent(true));
        _hidden.Clear();
    }

    private bool HasStripes => _hidden.Exists(static h => h.Stripes);

    // ---- controls

    public void LockUI()
    {
        if (_lockUIcounter++ == 0)
            events.Trigger(new ChangeCinematicsLockControlEvent(true));
    }

    /// <summary>The last unlock also brings the interface back, whoever hid it. One too many does no harm.</summary>
    public void UnlockUI(bool forceReset)
    {
        bool wasLocked = IsLockUI;
        _lockUIcounter = forceReset ? 0 : Math.Max(0, _lockUIcounter - 1);
        if (forceReset)
            events.Trigger(new ChangeCinematicsLockControlEvent(false));
        else if (wasLocked && !IsLockUI)
        {
            events.Trigger(new ChangeCinematicsLockControlEvent(false));
            ForceResetCinematicUI();
        }
    }

    public void ChangeTechnicalLockUI(bool value) => events.Trigger(new ChangeTechnicalLockControlEvent(value));

    // ---- cells that are not seen yet

    public bool IsTileInFow(int x, int z) => _hiddenCells.Contain((x, z));

    public void RefreshFOW(HiddenCells hidden)
    {
        _hiddenCells = hidden;
        events.Trigger(new LocationInitializerManagerBehaviour.LocationVisionChangedEvent());
    }
}
