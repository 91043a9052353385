using Quarrymoor.Client.Texts;
using Quarrymoor.Model.Player;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Hud;

/// <summary>The player's level, and how far the next one is.</summary>
public sealed class LevelCounterBehaviour : PlayerCounterBehaviour
{
    private const float SwellTime = 1.6f;

    private bool _isReached,
        _swells;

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
        _isReached = next != null && amount >= next.Xp;
        Frame.Bar!.Value = _isReached ? 1 : (float)amount / Math.Max(1, next?.Xp ?? 1);
        Frame.Text = $"{LocalizationProvider.Translate("GUI121")} {(_isReached ? level + 1 : level)}";
    }

    /// <summary>While a new level waits to be celebrated its medal swells: a tap there opens it at once.</summary>
    protected override void Update()
    {
        bool waits = _isReached && PopupQueueBehaviour.IsWaiting(PopupQueueBehaviour.LevelUpPopupPriority);
        if (!waits && !_swells)
            return;
        _swells = waits;
        float swell = waits ? .5f + .5f * MathF.Sin((float)(Host.Clock.Time / SwellTime * Math.Tau)) : 0;
        Frame.Medal.Transform.LocalScale = new(1 + .2f * swell);
    }

    /// <summary>A new level takes what it cost; nobody has lost anything.</summary>
    protected override void ShowSpent(int amount) { }
}
