using Quarrymoor.Client.Texts;
using Quarrymoor.Model.Player;

namespace Quarrymoor.Ui.Hud;

/// <summary>The player's level, and how far the next one is.</summary>
public sealed class LevelCounterBehaviour : PlayerCounterBehaviour
{
    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterEvent<PlayerModel.PlayerModelLevelChangedEvent>(OnLevelChanged);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        UnregisterEvent<PlayerModel.PlayerModelLevelChangedEvent>(OnLevelChanged);
    }

    private void OnLevelChanged(PlayerModel.PlayerModelLevelChangedEvent _) => Refresh();

    protected override void Refresh(bool instant)
    {
        int level = Context.GameModelContext.PlayerModelReadOnly.Level,
            amount = Amount;
        var next = Context.GameModelContext.Definitions.GetNextPlayerLevelDefinition(level);
        bool isReached = next != null && amount >= next.Xp;
        Frame.Bar!.Value = isReached ? 1 : (float)amount / Math.Max(1, next?.Xp ?? 1);
        Frame.Text = $"{LocalizationProvider.Translate("GUI121")} {(isReached ? level + 1 : level)}";
    }

    /// <summary>A new level takes what it cost; nobody has lost anything.</summary>
    protected override void ShowSpent(int amount) { }
}
