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
    public static bool Give(this PresentationContext context, IEnumerable<ItemVO> items, Vector2 from, Func<bool> claim,
        bool isShownFirst = false) => context.Give(items, claim, seen =>
        {
            if (isShownFirst) Marker<SpecialLootMarkerBehaviour>(context, from).Init(seen, isExpected: true);
            else foreach (var item in seen) Marker<MultiLootMarkerBehaviour>(context, from).Init(item, isExpected: true);
        });

    /// <summary>
    /// What was taken from a slip comes to the middle of the board first. What a show has doubled counts up there, then it flies.
    /// </summary>
    public static bool GiveFromSlip(this PresentationContext context, RewardVO reward, bool isDoubled, Vector2 from, Vector2 middle,
        Func<bool> claim) => context.Give((isDoubled ? reward.DoubleWithVideoAd() : reward).All, claim, seen =>
        Marker<SpecialLootMarkerBehaviour>(context, from).Init(seen, isExpected: true, isDoubled, middle));

    private static bool Give(this PresentationContext context, IEnumerable<ItemVO> items, Func<bool> claim, Action<ItemVO[]> fly)
    {
        var seen = items.Where(i =>
            i.Amount > 0 && (i.Id != ItemType.Material || context.GameModelContext.MaterialsModelReadOnly.CanBeShown(i.Value))).ToArray();
        foreach (var item in seen) context.LootFloatManager.Expect(item);
        bool isGiven = claim();
        if (isGiven) fly(seen);
        else foreach (var item in seen) context.LootFloatManager.Land(item);
        return isGiven;
    }

    private static T Marker<T>(PresentationContext context, Vector2 at) where T : MarkerBaseBehaviour =>
        context.MarkerManager.CreateMarker<T>(new Vector3(at, 0), false, MarkerManager.MarkerLayer.TOP);
}
