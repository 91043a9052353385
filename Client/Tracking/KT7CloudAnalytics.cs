/*
 * Translates the game's analytics calls into named events with parameters and passes them to the
 * cloud. Each public method supplies the event name and its pairs, and the private Log drops pairs
 * whose value is null before calling LogEvent. Whether a zero is reported is therefore decided in
 * each method: Given turns it into null, a bare int lets it through.
 */
using Quarrymoor.Client.Cloud;
using Quarrymoor.Model.Utilities;

namespace Quarrymoor.Client.Tracking;

/// <summary>
/// The standard events of the game under the names that the cloud's analytics knows. Parameters without a value are left out.
/// </summary>
public sealed class KT7CloudAnalytics(LocalCloud cloud) : IAnalytics
{
    /// <summary>
    /// An unknown revenue is sent as 0, so "value" is present in each impression.
    /// </summary>
    public void SendAdImpression(string adNetwork, string adUnit, string instanceName, double? revenue) =>
        Log(
            "ad_impression",
            ("ad_platform", "mediation"),
            ("ad_source", adNetwork),
            ("ad_unit_name", adUnit),
            ("ad_format", instanceName),
            ("currency", "USD"),
            ("value", revenue ?? 0)
        );

    public void SendEarnVirtualCurrency(string virtualCurrencyName, int value) =>
        Log("earn_virtual_currency", ("virtual_currency_name", virtualCurrencyName), ("value", Given(value)));

    /// <summary>
    /// Unlike the earning event, this one sends a value of 0; only a missing itemName is left out.
    /// </summary>
    public void SendSpendVirtualCurrency(int value, string virtualCurrencyName, string? itemName) =>
        Log("spend_virtual_currency", ("value", value), ("virtual_currency_name", virtualCurrencyName), ("item_name", itemName));

    public void SendTutorialBegin() => Log("tutorial_begin");

    public void SendTutorialComplete() => Log("tutorial_complete");

    public void SendLevelUp(int level, string? character) => Log("level_up", ("level", Given(level)), ("character", character));

    public void SendUnlockAchievement(string achievementId) => Log("unlock_achievement", ("achievement_id", achievementId));

    public void SendOutOfEnergy() => Log("out_of_energy");

    public void SendQuestComplete(string questId) => Log("quest_complete", ("quest_id", questId));

    /// <summary>
    /// Treats 0 as no value: an amount of 5 is sent, while 0 becomes null and Log removes the
    /// parameter.
    /// </summary>
    private static object? Given(int value) => value == 0 ? null : value;

    private void Log(string name, params (string Name, object? Value)[] parameters) =>
        cloud.LogEvent(name, parameters.Where(p => p.Value != null).Select(p => (p.Name, p.Value!)));
}
