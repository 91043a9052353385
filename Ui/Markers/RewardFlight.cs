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
        bool isShownFirst = false)
    {
        var seen = items.Where(i =>
            i.Amount > 0 && (i.Id != ItemType.Material || context.GameModelContext.MaterialsModelReadOnly.CanBeShown(i.Value))).ToArray();
        foreach (var item in seen) context.LootFloatManager.Expect(item);
        bool isGiven = claim();
        T Marker<T>() where T : MarkerBaseBehaviour =>
            context.MarkerManager.CreateMarker<T>(new Vector3(from, 0), false, MarkerManager.MarkerLayer.TOP);
        if (!isGiven) foreach (var item in seen) context.LootFloatManager.Land(item);
        else if (isShownFirst) Marker<SpecialLootMarkerBehaviour>().Init(seen, isExpected: true);
        else foreach (var item in seen) Marker<MultiLootMarkerBehaviour>().Init(item, isExpected: true);
        return isGiven;
    }
}
