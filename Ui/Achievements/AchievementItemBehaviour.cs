using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Achievements;

/// <summary>One honour: its stars, how far the next one is, and the reward once it is reached.</summary>
public sealed class AchievementItemBehaviour : ThornEngineBehavior<PresentationContext>
{
    private AchievementSessionData _sessionData = null!;
    private SceneObject? _state;

    private static IReadOnlyAchievementsModel Achievements => Context.GameModelContext.AchievementsModelReadOnly;

    internal static void Build(UiBuilder ui, AchievementSessionData achievement) =>
        ui.PinnedSlip(Place.At(0, 0, 460, 190), slip =>
    {
        var row = Context.GameModelContext.Definitions.Get<AchievementDefinition>(achievement.AchievementDefinitionId.Id);
        Context.AssetManager.SetCatalogSpriteAsync(slip.Part<Image>("Picture", Place.At(18, 22, 76, 76), static i =>
            (i.KeepAspect, i.Catches) = (true, false)), Context.AssetManager.GetAchievementSpritePath(row.Id));
        slip.Text(row.NameLocaKey, Styles.Strong with { Wraps = false }, new Place(new(0, 1), Vector2.One, new(0, 1), new(106, -18),
            new(-222, 32)),
            Align.Left);
        slip.Text(row.DescLocaKey, Styles.Small with { Wraps = true, Size = 20, Least = 16 },
            new Place(new(0, 1), Vector2.One, new(0, 1), new(106, -52), new(-124, 46)), new(0, 1));
        slip.Object.Add<AchievementItemBehaviour>(i => i._sessionData = achievement);
    });

    protected override void OnCreate()
    {
        RegisterEvent<AchievementsModel.OnAchievementIncreaseProgressEvent>(OnAchievementIncreaseProgress);
        RegisterEvent<AchievementsModel.OnAchievementLevelUpEvent>(OnAchievementLevelUp);
        UpdateDataState();
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<AchievementsModel.OnAchievementIncreaseProgressEvent>(OnAchievementIncreaseProgress);
        UnregisterEvent<AchievementsModel.OnAchievementLevelUpEvent>(OnAchievementLevelUp);
    }

    private void OnAchievementIncreaseProgress(AchievementsModel.OnAchievementIncreaseProgressEvent e)
        { if (e.AchievementDefinitionId == _sessionData.AchievementDefinitionId) UpdateDataState(); }
    private void OnAchievementLevelUp(AchievementsModel.OnAchievementLevelUpEvent e)
        { if (e.AchievementDefinitionId == _sessionData.AchievementDefinitionId) UpdateDataState(); }

    private void UpdateDataState()
    {
        _state?.Destroy();
        bool canCollect = Achievements.CanCollectReward(_sessionData);
        Object.Get<Image>()!.Color = canCollect ? Inks.Leads : Inks.White;
        Object.With(slip => _state = slip.Box("State", Place.Fill(), state =>
        {
            int levels = Context.GameModelContext.Definitions.Get<AchievementLevelDefinition>().Count(l =>
                l.AchievementId == _sessionData.AchievementDefinitionId);
            for (int i = 0; i < levels; i++)
                state.Icon(i < _sessionData.Level ? "icons/star" : "icons/star-empty", Place.TopRight(14 + 32 * (levels - 1 - i), 18, 30,
                    30));
            var next = Achievements.GetAchievementLevelDefinition(_sessionData);
            if (next == null)
                state.Icon("kit/stamp", Place.BottomRight(16, 22, 92, 92));
            else if (canCollect) ShowReward(state, next.Reward!.Value);
            else ShowProgress(state, _sessionData.ProgressAmount, next.ProgressAmount);
        }).Object);
    }

    private static void ShowProgress(UiBuilder state, int current, int total)
    {
        var bar = state.Bar(Resource.Lampstones.Bar, new Place(Vector2.Zero, new(1, 0), new(0, 0), new(106, 30), new(-220, 28)));
        bar.Value = (float)current / total;
        state.Label($"{current}/{total}", Styles.Small with { Color = Inks.Ink }, Place.BottomRight(18, 28, 88, 32), Align.Right);
    }

    private void ShowReward(UiBuilder state, RewardVO reward)
    {
        state.Things(Place.BottomLeft(20, 34, 170, 40), reward.All, Align.Left);
        Button take = null!;
        VideoButtonBehaviour twice = null!;
        take = state.Brass("TAKE_IT", Place.BottomRight(16, 20, 168, 64), () => Take(doubled: false));
        twice = state.VideoButton(Place.BottomRight(190, 20, 72, 64), "");
        twice.DoubleKey = "";
        twice.Init(VideoButtonBehaviour.ButtonType.DoubleReward, VideoRewardType.DoubleAchievementReward, DateTime.MinValue, _ =>
            Take(doubled: true));

        void Take(bool doubled)
        {
            take.Interactable = twice.VideoRewardButton.Interactable = false;
            var id = _sessionData.AchievementDefinitionId;
            Context.Give((doubled ? reward.DoubleWithVideoAd() : reward).All, take.Object.Transform is RectTransform r ? r.Center
                : default, () =>
                Context.GameModelContext.Process(doubled ? new AchievementLevelUpWithVideoAdInputData(id)
                : new AchievementLevelUpInputData(id), GameModelContext.CommandProcessorType.Server));
        }
    }
}
