using System.Numerics;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Markers;

/// <summary>What a popup promised bursts out of it and flies to the counters, which count it when it arrives.</summary>
internal static class RewardFlight
{
    /// <param name="claim">the command that gives it; refused, nothing flies</param>
    /// <param name="isShownFirst">it stands there as cards for a moment: something was made</param>
    /// <returns>whether it was given</returns>
    public static bool Give(
        this PresentationContext context,
        IEnumerable<ItemVO> items,
        Vector2 from,
        Func<bool> claim,
        bool isShownFirst = false
    )
    {
        var seen = Seen(context, items);
        if (!context.Promise(seen, claim))
            return false;
        if (isShownFirst)
            context.Marker<SpecialLootMarkerBehaviour>(from).Init(seen, isExpected: true);
        else
            context.Deliver(seen, from);
        return true;
    }

    /// <summary>
    /// What was taken from a slip comes to the middle of the board first. What a show has doubled counts up there, then it flies.
    /// </summary>
    public static bool GiveFromSlip(
        this PresentationContext context,
        RewardVO reward,
        bool isDoubled,
        Vector2 from,
        Vector2 middle,
        Func<bool> claim
    )
    {
        var seen = Seen(context, (isDoubled ? reward.DoubleWithVideoAd() : reward).All);
        if (!context.Promise(seen, claim))
            return false;
        context.Marker<SpecialLootMarkerBehaviour>(from).Init(seen, isExpected: true, isDoubled, middle);
        return true;
    }

    /// <summary>It is the player's from now on, but the counters wait for it: whoever shows it lets it fly.</summary>
    public static bool Promise(this PresentationContext context, IEnumerable<ItemVO> items, Func<bool> claim)
    {
        var seen = Seen(context, items);
        foreach (var item in seen)
            context.LootFloatManager.Expect(item);
        if (claim())
            return true;
        foreach (var item in seen)
            context.LootFloatManager.Land(item);
        return false;
    }

    /// <summary>Lets fly what was promised.</summary>
    public static void Deliver(this PresentationContext context, IEnumerable<ItemVO> items, Vector2 from)
    {
        foreach (var item in Seen(context, items))
            context.Marker<MultiLootMarkerBehaviour>(from).Init(item, isExpected: true);
    }

    private static ItemVO[] Seen(PresentationContext context, IEnumerable<ItemVO> items) =>
        [.. items.Where(i => i.Amount > 0 && context.GameModelContext.MaterialsModelReadOnly.CanBeShown(i))];

    private static T Marker<T>(this PresentationContext context, Vector2 from)
        where T : MarkerBaseBehaviour => context.MarkerManager.CreateMarker<T>(new Vector3(from, 0), false, MarkerManager.MarkerLayer.TOP);
}
