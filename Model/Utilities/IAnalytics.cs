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

public sealed class DummyAnalytics : IAnalytics;
