/*
 * Keeps the player's achievements and tells which rewards can be collected. Each entry stores the
 * last level taken and the progress since then; the goal is looked up in the definitions as the
 * level after it, and whether something is collectable or completed is worked out from that on
 * demand. Init drops entries without a definition. The internal methods, called by the commands,
 * change the data first and trigger their event afterwards.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Achievements;

public interface IReadOnlyAchievementsModel : IReadOnlyModel
{
    AchievementsSessionData GetSessionData();
    AchievementSessionData? GetAchievement(AchievementId id);

    /// <summary>The level that comes next, or null after the last.</summary>
    AchievementLevelDefinition? GetAchievementLevelDefinition(AchievementSessionData achievement);
    bool CanCollectReward(AchievementSessionData achievement);
    bool CanCollectReward(AchievementId id);
    bool IsCompleted(AchievementSessionData achievement);
    bool HasAchievementReward();
    AchievementId? GetFirstCollectableAchievement();
}

public sealed class AchievementsSessionData
{
    public List<AchievementSessionData> Achievements { get; internal set; } = [];
}

public sealed class AchievementSessionData
{
    public AchievementId AchievementDefinitionId { get; internal set; } = null!;

    /// <summary>The last one whose reward was taken.</summary>
    public int Level { get; internal set; }
    /// <summary>
    /// Counted from the last level taken, not from the beginning: each level-up subtracts what that
    /// level cost.
    /// </summary>
    public int ProgressAmount { get; internal set; }

    /// <summary>Only in what the backend sends: how much is to be added.</summary>
    public int IncreasedProgressAmount { get; internal set; }
}

/// <summary>Goals in levels. The backend counts; progress beyond a level goes into the next.</summary>
[Model("achievement")]
public sealed class AchievementsModel : ModelBase<AchievementsSessionData>, IReadOnlyAchievementsModel
{
    public readonly record struct OnAchievementGenerateEvent(AchievementId AchievementDefinitionId) : IEvent;

    public readonly record struct OnAchievementIncreaseProgressEvent(AchievementId AchievementDefinitionId) : IEvent;

    /// <summary>
    /// Carries the level just reached. DoubledReward is only passed on; the reward itself is paid
    /// by the command.
    /// </summary>
    public readonly record struct OnAchievementLevelUpEvent(
        AchievementId AchievementDefinitionId,
        AchievementLevelId AchievementLevelDefinitionId,
        bool DoubledReward
    ) : IEvent;

    /// <summary>One that is no longer written about goes.</summary>
    protected override void Init() =>
        Data.Achievements.RemoveAll(a => Context.Definitions.Find<AchievementDefinition>(a.AchievementDefinitionId.Id) == null);

    /// <summary>
    /// The live data, not a copy: whoever keeps it sees later changes.
    /// </summary>
    public AchievementsSessionData GetSessionData() => Data;

    public AchievementSessionData? GetAchievement(AchievementId id) => Data.Achievements.Find(a => a.AchievementDefinitionId == id);

    public AchievementLevelDefinition? GetAchievementLevelDefinition(AchievementSessionData achievement) =>
        Context.Definitions.GetAchievementLevelDefinition(achievement.AchievementDefinitionId, achievement.Level + 1);

    /// <summary>
    /// Without a next level there is nothing to collect, however high the progress.
    /// </summary>
    public bool CanCollectReward(AchievementSessionData achievement) =>
        GetAchievementLevelDefinition(achievement) is { } next && achievement.ProgressAmount >= next.ProgressAmount;

    public bool CanCollectReward(AchievementId id) => GetAchievement(id) is { } achievement && CanCollectReward(achievement);

    /// <summary>
    /// True only once the last reward has been taken; reaching its goal is not enough.
    /// </summary>
    public bool IsCompleted(AchievementSessionData achievement) => GetAchievementLevelDefinition(achievement) == null;

    public bool HasAchievementReward() => Data.Achievements.Exists(CanCollectReward);

    /// <summary>Another number at each level: a banner is shown once for each.</summary>
    public int CalculateAchievementHash(AchievementId id) => (GetAchievement(id)?.Level ?? 0) + id.Id;

    /// <summary>
    /// First in the order of the list; null when nothing can be collected.
    /// </summary>
    public AchievementId? GetFirstCollectableAchievement() => Data.Achievements.Find(CanCollectReward)?.AchievementDefinitionId;

    /// <summary>
    /// Does not check the progress: the caller must have asked CanCollectReward before.
    /// </summary>
    internal void AchievementLevelUp(AchievementId id, bool doubledReward)
    {
        if (GetAchievement(id) is not { } achievement)
            throw new InvalidOperationException($"AchievementSessionData for AchievementDefinitionId:{id} not exist!");
        if (GetAchievementLevelDefinition(achievement) is not { } next)
            throw new InvalidOperationException($"Achievement {id} has no further level.");
        // The next level was looked up before this, since the lookup depends on Level. What is
        // left over counts on: 12 of 10 leaves 2 for the level after.
        achievement.Level++;
        achievement.ProgressAmount -= next.ProgressAmount;
        Events.TriggerAsync(new OnAchievementLevelUpEvent(id, next.Id, doubledReward));
    }

    internal void AchievementGenerate(AchievementSessionData achievement)
    {
        Data.Achievements.Add(achievement);
        Events.TriggerAsync(new OnAchievementGenerateEvent(achievement.AchievementDefinitionId));
    }

    internal void AchievementIncreaseProgress(AchievementSessionData increase)
    {
        // An unknown id is logged and dropped here, while AchievementLevelUp throws for it.
        if (GetAchievement(increase.AchievementDefinitionId) is not { } achievement)
        {
            Log.Warning($"The player has no achievement {increase.AchievementDefinitionId.Id} that could progress.");
            return;
        }
        // Not capped at the goal, so progress may be enough for several levels, which are then
        // collected one by one.
        achievement.ProgressAmount += increase.IncreasedProgressAmount;
        Events.TriggerAsync(new OnAchievementIncreaseProgressEvent(increase.AchievementDefinitionId));
    }
}
