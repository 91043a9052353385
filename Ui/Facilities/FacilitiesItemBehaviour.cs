/*
 * Holds the four faces of one facility card and shows the one that fits its data. Build creates
 * them all and keeps them; Init picks one, switches the others off, fills it and starts its
 * animation. A face derives from FacilitiesItemFace: its Build runs once, when the card is made,
 * and its Init runs whenever the card is given data that calls for it.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Lists;

namespace Quarrymoor.Ui.Facilities;

/// <summary>
/// One place at the well or the woodpile. It has four faces: to be bought, empty, with something on it, and not yet open.
/// </summary>
public sealed class FacilitiesItemBehaviour : ThornEngineBehavior<PresentationContext>, ILayoutElementInitiator<FacilitiesItemData>
{
    public const float Width = 266,
        Height = 404;

    /// <summary>
    /// The same four objects as the properties below; Face and Init go through them as a list.
    /// </summary>
    private FacilitiesItemFace[] _faces = [];

    public FacilitiesItemBuyPanelBehaviour BuyPanel { get; private set; } = null!;
    public FacilitiesItemFacilityPanelBehaviour FacilityPanel { get; private set; } = null!;
    public FacilitiesItemEmptyPanelBehaviour EmptyPanel { get; private set; } = null!;
    public FacilitiesItemLockedPanelBehaviour LockedPanel { get; private set; } = null!;

    /// <summary>What shows itself now.</summary>
    public FacilitiesItemFace Face => Array.Find(_faces, static f => f.Object.Active)!;

    internal static FacilitiesItemBehaviour Build(UiBuilder ui, FacilitiesPopupBehaviour popup)
    {
        var item = ui.Object.Add<FacilitiesItemBehaviour>();
        item._faces =
        [
            item.BuyPanel = AddFace<FacilitiesItemBuyPanelBehaviour>(ui, popup),
            item.FacilityPanel = AddFace<FacilitiesItemFacilityPanelBehaviour>(ui, popup),
            item.EmptyPanel = AddFace<FacilitiesItemEmptyPanelBehaviour>(ui, popup),
            item.LockedPanel = AddFace<FacilitiesItemLockedPanelBehaviour>(ui, popup),
        ];
        return item;
    }

    private static T AddFace<T>(UiBuilder ui, FacilitiesPopupBehaviour popup)
        where T : FacilitiesItemFace, new()
    {
        T face = null!;
        ui.Part<Group>(typeof(T).Name, Place.Center(Width, Height), null, f =>
        {
            // Stands on the same object as the face, where Graph looks for it.
            f.Object.Add<GraphController>(g => g.Address = "Animations/Facility");
            // The popup is set as the face is added, so that Build can already use it.
            face = f.Object.Add<T>(x => x.OwnerPopup = popup);
            face.Build(f);
        });
        return face;
    }

    public void Init(FacilitiesItemData data)
    {
        data.Item = this;
        // A slot that the model does not find counts as empty, just like one without a facility.
        FacilitiesItemFace face = data.SlotType switch
        {
            FacilitiesItemData.SlotTypeEnum.Buy => BuyPanel,
            FacilitiesItemData.SlotTypeEnum.Locked => LockedPanel,
            _ => Context.GameModelContext.FacilitySlotsModelReadOnly.FindFacilitySlot(data.SlotId)?.FacilityDefinition == null
                ? EmptyPanel
                : FacilityPanel,
        };
        foreach (var other in _faces)
            other.Object.Active = other == face;
        face.Init(data);
        face.Graph.Run(data.PrepareFacilityForFadeIn ? "PrepareForFadeIn" : "Reset");
        // Runs after the reset or the preparation above. Both flags are then cleared, so data
        // shown a second time does not play its entrance again.
        if (data.PlayFadeInAnimation)
            face.Graph.Run("CardFadeIn");
        (data.PrepareFacilityForFadeIn, data.PlayFadeInAnimation) = (false, false);
    }
}

/// <summary>One face of a card. Its animations find what they move by name: "Picture", "Stat", "Buttons".</summary>
public abstract class FacilitiesItemFace : ThornEngineBehavior<PresentationContext>
{
    public FacilitiesPopupBehaviour OwnerPopup { get; internal set; } = null!;
    /// <summary>
    /// Found on first use and then kept, since Init asks for it at each showing.
    /// </summary>
    public GraphController Graph => field ??= Object.Get<GraphController>()!;

    internal abstract void Build(UiBuilder ui);
    internal abstract void Init(FacilitiesItemData data);
}
