/*
 * Names the events that the game can report and adds helpers that report gems. The methods of the
 * interface have empty bodies, so an implementer writes only those it needs. The helpers look for
 * gems in a RewardVO and pass on their amount; without gems they send nothing.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Utilities;

/// <summary>The few standard events of the game that are counted. Without somebody who counts, nothing happens.</summary>
public interface IAnalytics
{
    void SendAdImpression(string adNetwork, string adUnit, string instanceName, double? revenue) { }
    void SendEarnVirtualCurrency(string virtualCurrencyName, int value) { }
    void SendSpendVirtualCurrency(int value, string virtualCurrencyName, string? itemName) { }
    void SendTutorialBegin() { }
    void SendTutorialComplete() { }
    void SendLevelUp(int level, string? character) { }
    void SendUnlockAchievement(string achievementId) { }
    void SendOutOfEnergy() { }
    void SendQuestComplete(string questId) { }
}

/// <summary>
/// The empty methods belong to the interface, so they can be called only through IAnalytics, not
/// through this class.
/// </summary>
public sealed class DummyAnalytics : IAnalytics;

/// <summary>Of everything that is earned and spent, gems are counted.</summary>
public static class AnalyticsExtensions
{
    private const string Gem = "gem";

    public static void TrackingEarnGems(this IAnalytics analytics, RewardVO reward)
    {
        if (reward.HasMaterial((int)MaterialIdEnum.GEM))
            analytics.SendEarnVirtualCurrency(Gem, reward.GetMaterialAmount((int)MaterialIdEnum.GEM));
    }

    /// <summary>
    /// The amount goes out as it stands in the prices, without a minus sign and without an item
    /// name.
    /// </summary>
    public static void TrackingSpendGems(this IAnalytics analytics, RewardVO prices)
    {
        if (prices.HasMaterial((int)MaterialIdEnum.GEM))
            analytics.SendSpendVirtualCurrency(prices.GetMaterialAmount((int)MaterialIdEnum.GEM), Gem, null);
    }
}
