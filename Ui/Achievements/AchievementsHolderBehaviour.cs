using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Achievements;

/// <summary>
/// All honours, first those whose reward waits, last those that are complete. Where several wait, one press takes them all.
/// </summary>
public sealed class AchievementsHolderBehaviour : ThornEngineBehavior<PresentationContext>, IAchievementsHolder
{
    private static readonly Vector2 Card = new(460, 210),
        TallCard = new(604, 210);

    /// <summary>At the foot of the felt, while there is a button.</summary>
    private const float Foot = 98;

    private ScrollView _scrollView = null!;
    private Button _takeAll = null!;
    private Grid _list = null!;

    internal static AchievementsHolderBehaviour Build(UiBuilder ui)
    {
        AchievementsHolderBehaviour holder = null!;
        ui.Box("Honours", Place.Fill(4), h =>
        {
            Grid list = null!;
            var view = h.Scroll(Place.Fill(), content => list = content.Object.Add<Grid>(static g =>
                    {
                        g.Cell = Card;
                        g.Spacing = new(16, 18);
                        g.Columns = 2;
                        g.FitsWidth = true;
                        g.FitsHeight = true;
                        g.Padding = new(18, 28, 18, 20);
                    }))
                .Tall(Place.Fill(), tall =>
                {
                    if (list == null)
                        return;
                    (list.Cell, list.Columns) = tall ? (TallCard, 1) : (Card, 2);
                    list.Ask();
                });
            var takeAll = h.Brass("TAKE_ALL", Place.Bottom(14, 340, 68), () => holder.TakeAll());
            holder = h.Object.Add<AchievementsHolderBehaviour>(b =>
            {
                b._scrollView = view;
                b._list = list;
                b._takeAll = takeAll;
            });
        });
        return holder;
    }

    protected override void OnCreate() => RegisterEvent<AchievementsModel.OnAchievementLevelUpEvent>(OnAchievementLevelUp);

    protected override void OnDestroy() => UnregisterEvent<AchievementsModel.OnAchievementLevelUpEvent>(OnAchievementLevelUp);

    private void OnAchievementLevelUp(AchievementsModel.OnAchievementLevelUpEvent _) => ShowTakeAll();

    /// <summary>The slips keep their places when it goes.</summary>
    private void ShowTakeAll()
    {
        var achievements = Context.GameModelContext.AchievementsModelReadOnly;
        _takeAll.Object.Active = achievements.GetSessionData().Achievements.Count(achievements.CanCollectReward) > 1;
        var room = _scrollView.Object.Get<WindowShape>()!;
        room.Wide = room.Tall = Place.Fill(0, 0, 0, _takeAll.Object.Active ? Foot : 0);
        room.Arrange();
    }

    /// <summary>Star by star for the rules, in one heap for the player.</summary>
    private void TakeAll()
    {
        var achievements = Context.GameModelContext.AchievementsModelReadOnly;
        var taken = new List<RewardVO>();
        foreach (var honour in achievements.GetSessionData().Achievements)
            while (achievements.CanCollectReward(honour))
            {
                var reward = achievements.GetAchievementLevelDefinition(honour)!.Reward!.Value;
                if (!Context.Promise(reward.All, () => Context.Do(new AchievementLevelUpInputData(honour.AchievementDefinitionId))))
                    break;
                taken.Add(reward);
            }
        Context.ShowPromised(RewardVO.SumRewards(taken), _takeAll.Rect.Center, ((RectTransform)Transform).Center);
    }

    public void Init()
    {
        _list.Object.DestroyChildren();
        var achievements = Context.GameModelContext.AchievementsModelReadOnly;
        _list.Object.With(list =>
        {
            foreach (
                var one in achievements
                    .GetSessionData()
                    .Achievements.OrderBy(a =>
                        achievements.CanCollectReward(a) ? -1
                        : achievements.IsCompleted(a) ? 1
                        : 0
                    )
            )
                AchievementItemBehaviour.Build(list, one);
        });
        _list.RebuildNow();
        ShowTakeAll();
        _scrollView.Position = new(0, 1);
    }

    public void Deinit() { }

    public void Show(bool active) => Object.Active = active;
}
