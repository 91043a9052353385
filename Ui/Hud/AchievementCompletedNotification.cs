using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.Ui.Popups;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Sequences;

namespace Quarrymoor.Ui.Hud;

/// <summary>The banner of an honour whose reward waits. Each level of each honour is told once in a run.</summary>
public static class AchievementCompletedNotification
{
    private sealed class Told : IHostPart
    {
        public readonly HashSet<(AchievementId Id, int Level)> Levels = [];

        public void Attach(Host host) { }
    }

    private static PresentationContext Context => ThornEngineBehavior<PresentationContext>.Context;

    /// <summary>Whether it is to be told now; then it counts as told.</summary>
    public static bool Take(AchievementId id)
    {
        var achievements = Context.GameModelContext.GetReadOnly<IReadOnlyAchievementsModel>()!;
        return achievements.CanCollectReward(id) && Context.Host.Get<Told>().Levels.Add((id, achievements.GetAchievement(id)!.Level));
    }

    public static Banner? BannerOf(SequenceData data)
    {
        var id = data.Get<AchievementId>("AchievementId")!;
        var definition = Context.GameModelContext.Definitions.GetAchivementDefinitions().First(a => a.Id == id);
        var picture = Context.Host.Get<Assets>().Get<Picture>(Context.AssetManager.GetAchievementSpritePath(id).Path);
        return new(definition.NameLocaKey, "ACHIEVEMENT_READY", [picture], () => Context.PopupManager.Open<AchievementsPopupBehavior>());
    }
}
