using Quarrymoor.Engine;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Popups;

namespace Quarrymoor.World.Location;

/// <summary>
/// The popups that a place opens by itself. Each waits until nothing else stands on the screen: nobody talks over the bag or over the
/// curtain. When the place goes, those that wait are forgotten and those that stand close; nobody hears of that any more.
/// </summary>
internal sealed class PlacePopups(PresentationContext context) : ILocationPopups
{
    private sealed class Silence : ILocationPopups;

    private static readonly Silence Nobody = new();

    private readonly Queue<Action> _waiting = new();
    private readonly HashSet<PopupBehaviour> _opened = [];
    private bool _isOver;

    /// <summary>Higher layers add themselves to the context under this type.</summary>
    private ILocationPopups Real => context.Find<ILocationPopups>() ?? Nobody;

    public bool IsSpeechOpen => _isOver || _waiting.Count > 0 || context.PopupManager.IsAnyVisibleInstance();

    public void OpenSpeech(
        IReadOnlyLocationModel location,
        IReadOnlyActorModel talkTo,
        bool executedByPlayer,
        bool isResumed,
        Action onClosed
    ) => WhenFree(() => Real.OpenSpeech(location, talkTo, executedByPlayer, isResumed, WhileItStands(onClosed)));

    public void OpenSign(LocationTileDefinition sign, Action onClosed) => WhenFree(() => Real.OpenSign(sign, WhileItStands(onClosed)));

    public void OpenCombinationLock(TileId tileId) => WhenFree(() => Real.OpenCombinationLock(tileId));

    public void OpenPremiumChest(IReadOnlyPremiumChestTileModel chest) => WhenFree(() => Real.OpenPremiumChest(chest));

    public void OpenOutOfEnergy(LocationId locationId) => WhenFree(() => Real.OpenOutOfEnergy(locationId));

    public void BeforeLeaving(Action go) => PopupQueueBehaviour.Leave(go);

    public void ShowLoading() => Real.ShowLoading();

    private Action WhileItStands(Action tell) =>
        () =>
        {
            if (!_isOver)
                tell();
        };

    private void WhenFree(Action open)
    {
        if (_isOver)
            return;
        _waiting.Enqueue(open);
        Update();
    }

    public void Update()
    {
        if (_waiting.Count == 0 || context.PopupManager.IsAnyVisibleInstance())
            return;
        _waiting.Dequeue()();
        if (context.PopupManager.GetActualInstance() is { } popup)
            _opened.Add(popup);
    }

    public void End()
    {
        _isOver = true;
        _waiting.Clear();
        foreach (var popup in _opened)
            if (popup.Alive())
                popup.OnClosePopup();
    }
}
