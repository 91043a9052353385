/*
 * Turns requests from location actions into popups: each method wraps its arguments in the record
 * that belongs to a popup and hands that to the popup manager. AddTo registers one instance under
 * ILocationPopups, through which callers reach it. Nothing is stored here but the context, so
 * whether speech is open is asked of the popup manager anew each time.
 */
using Quarrymoor.Client.Tracking;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Chests;
using Quarrymoor.Ui.Dials;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Museum;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Popups;

/// <summary>What the actions of a location have to say to the player, as popups.</summary>
internal sealed class LocationPopups(PresentationContext context) : ILocationPopups
{
    public static void AddTo(PresentationContext context)
    {
        // Looks first, so a second call keeps the instance that is already registered.
        if (context.Find<ILocationPopups>() == null)
            context.Add<ILocationPopups>(new LocationPopups(context));
    }

    public bool IsSpeechOpen => context.PopupManager.IsVisible<SpeechPopupBehaviour>();

    public void OpenSpeech(
        IReadOnlyLocationModel location,
        IReadOnlyActorModel talkTo,
        bool executedByPlayer,
        bool isResumed,
        Action onClosed
    ) => context.PopupManager.Open(new Talk(location, talkTo, onClosed, executedByPlayer, isResumed));

    public void OpenSign(LocationTileDefinition sign, Action onClosed) =>
        context.PopupManager.Open(new Sign(sign.LocaKey, sign.ManualInput, onClosed));

    public void OpenPremiumChest(IReadOnlyPremiumChestTileModel chest)
    {
        // The kind of reward picks the popup: an artifact part is shown as a find, every other
        // kind as a heavy chest.
        if (chest.GetRewardsType() == RewardsTypeEnum.ArtifactPart)
            context.PopupManager.Open(new FoundPart(chest));
        else
            context.PopupManager.Open(new HeavyChest(chest));
    }

    public void OpenCombinationLock(TileId tileId) => context.PopupManager.Open(new DialLock(tileId));

    public void OpenOutOfEnergy(LocationId locationId)
    {
        // Both reports go out before the popup opens, one through event tracking with the
        // location, one through analytics without it.
        context.MainContext.EventTracking.Send(new OutOfEnergy(locationId));
        context.GameModelContext.Analytics.SendOutOfEnergy();
        context.PopupManager.Open<OutOfEnergyPopupBehaviour>();
    }

    public void ShowLoading() => context.ShowLoadingPopup();
}
