using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Shows;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.Sequences;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Quests;

/// <summary>A quest is done; what it brings is taken here.</summary>
/// <param name="Closed">called once, taken or not</param>
public sealed record QuestCompleted(QuestId QuestId, Action? Closed = null) : IShownBy<QuestCompletedPopupBehaviour>;

/// <summary>
/// Shows what a quest brings. What can't be doubled is taken first; then a show may double the rest, and all of it is given. It stays until
/// then: whoever could leave before would find it again at the next place. What a show has doubled is the player's at once.
/// </summary>
public sealed class QuestCompletedPopupBehaviour : PopupOf<QuestCompleted>
{
    public readonly record struct TutorialQuestCompleteRewardsClaimedEvent : IEvent;

    private const float High = 190,
        Above = 142 + High + 66,
        AboveBoth = Above + High + 16;

    /// <summary>Seconds in which somebody who taps twice means the same thing.</summary>
    private const float SecondTap = .4f;

    private QuestCompleted _quest = null!;
    private QuestDefinition _questDefinition = null!;
    private List<ItemVO> _rewards = [],
        _doubleableRewards = [];
    private bool _isPromised,
        _firstRewardClaimed,
        _secondRewardClaimed;

    private Label _name = null!,
        _doubleableTitle = null!;
    private Image _sheet = null!,
        _stamp = null!,
        _standard = null!,
        _doubleable = null!;
    private RewardsPanelBehaviour _rewardsPanel = null!,
        _doubleableRewardsPanel = null!;
    private VideoButtonBehaviour _doubleRewardButton = null!;
    private Button _claimRewardButton = null!;
    private StorylineProgressBehaviour _storylineProgress = null!;
    private GraphController _animGraphController = null!;
    private SequenceControllerBehaviour _sequenceController = null!;

    private bool RewardCanBeDoubled => _doubleableRewards.Count > 0;

    private IEnumerable<ItemVO> Doubled => _rewards.Concat(_doubleableRewards.Select(static i => i * 2));

    // ---- what it looks like

    protected override void Build(UiBuilder ui)
    {
        _sheet = ui.Paper(768, 600, "POPUP_QUEST_COMPLETED", paper =>
        {
            _name = paper
                .Label("", Styles.Heading with { Size = 38 }, Place.Top(56, 440, 48), Align.Center)
                .Tall(Place.Top(56, 456, 48) with { Position = new(-72, -56) }); // beside the stamp
            _stamp = paper.Image("kit/stamp", Place.TopRight(44, 22, 120, 120));
            _stamp.Catches = false;
            (_standard, _, _rewardsPanel) = Inset(paper, "QUEST_REWARD_YOURS");
            (_doubleable, _doubleableTitle, _doubleableRewardsPanel) = Inset(paper, "QUEST_REWARD_DOUBLE");
            _storylineProgress = paper.Storyline(new Place(new(0, 1), Vector2.One, new(.5f, 1), default, new(-80, 36)));
            _claimRewardButton = paper.TakeIt(OnFirstRewardClaimed);
            _doubleRewardButton = paper.DoubleIt();
        });
        _sheet.Object.Get<WindowShape>()!.Changed = Arrange;
        _animGraphController = Object.Add<GraphController>(g => g.Address = "Animations/QuestCompleted");
        _sequenceController = Object
            .Add<SequenceControllerBehaviour>()
            .Has(
                "first",
                new SequenceNodeAnimGraph(_animGraphController, output: "ChangeProgressText"),
                new SequenceNodeWaitFunction(_ => _firstRewardClaimed),
                new SequenceNodeDelay(SecondTap)
            )
            .Has(
                "second",
                new SequenceNodeCallFunction(_ => ShowSecondClaim()),
                new SequenceNodeWaitFunction(_ => _secondRewardClaimed),
                new SequenceNodeDelay(.8f),
                new SequenceNodeCallFunction(_ => OnClosePopup())
            );
        _animGraphController.On("StartProgressAnimation", _ => _storylineProgress.AnimateNewProgressSlider(1));
        _animGraphController.On("ChangeProgressText", _ => _storylineProgress.SetNewProgressText());
    }

    private static (Image Frame, Label Title, RewardsPanelBehaviour Panel) Inset(UiBuilder ui, string titleKey)
    {
        var (title, panel) = ((Label)null!, (RewardsPanelBehaviour)null!);
        var frame = ui.Piece("inset", Place.At(0, 0, 336, 204), i =>
        {
            title = i.Text(titleKey, Styles.Strong, Place.Top(10, 300, 30), Align.Center);
            panel = i.Rewards(Place.Top(46, 320, 128));
        });
        return (frame, title, panel);
    }

    /// <summary>Side by side, in a tall window one below the other; what is empty leaves its place to the other.</summary>
    private void Arrange(bool tall)
    {
        bool both = _rewards.Count > 0 && _doubleableRewards.Count > 0;
        // who has more to show gets more room
        float first = both ? 672 * (_rewards.Count + .6f) / (_rewards.Count + _doubleableRewards.Count + 1.2f) : 0;
        _standard.Rect.Set(!tall && both ? Place.At(40, 142, first, High) : Place.Top(142, 560, High));
        _doubleable.Rect.Set(
            !both ? Place.Top(142, 560, High)
            : tall ? Place.Top(142 + High + 16, 560, High)
            : Place.At(56 + first, 142, 672 - first, High)
        );
        ((RectTransform)_storylineProgress.Transform).AnchoredPosition = new(0, 54 - (tall && both ? AboveBoth : Above));
    }

    // ---- what happens

    protected override void Init(QuestCompleted quest)
    {
        _quest = quest;
        _isPromised = _secondRewardClaimed = false;
        _questDefinition = Context.GameModelContext.Definitions.GetQuestDefinition(quest.QuestId)!;
        LocalizationBehaviour.Handle(_name, _questDefinition.NameLocaKey);
        List<ItemVO> items =
            _questDefinition.RewardsJsonRaw == null ? [] : [.. _questDefinition.Reward!.Value.All.Where(static i => i.Amount > 0)];
        _rewards = Fill(_rewardsPanel, _standard, items.FindAll(static i => !i.CanBeDoubledByVideoAd));
        LocalizationBehaviour.Handle(_doubleableTitle, "QUEST_REWARD_DOUBLE");
        _doubleableRewards = Fill(_doubleableRewardsPanel, _doubleable, items.FindAll(static i => i.CanBeDoubledByVideoAd));
        _firstRewardClaimed = _rewards.Count == 0 || !RewardCanBeDoubled;
        _sheet.StandAround(
            _claimRewardButton,
            (Above, _rewards.Count > 0 && RewardCanBeDoubled ? AboveBoth : Above),
            hasOffer: RewardCanBeDoubled
        );
        _storylineProgress.InitPreviousProgress(quest.QuestId);
        _doubleRewardButton.Object.Active = false;
        _claimRewardButton.SetClick(OnFirstRewardClaimed);
        _claimRewardButton.Interactable = !_firstRewardClaimed;
        _stamp.Transform.LocalScale = new(1.8f);
        _stamp.Transform.ScaleTo(1, .16f).Delay(.35f).Ease(Ease.InQuad);
        _sequenceController.Clear();
        _sequenceController.RunOrScheduleSequence("first");
        _sequenceController.RunOrScheduleSequence("second");
    }

    private static List<ItemVO> Fill(RewardsPanelBehaviour panel, Image frame, List<ItemVO> items)
    {
        panel.Init(items);
        frame.Object.Active = items.Count > 0;
        return items;
    }

    /// <summary>Both are given together: until then a tick says that it was taken.</summary>
    private void OnFirstRewardClaimed()
    {
        _claimRewardButton.Interactable = false;
        _rewardsPanel.Init(_rewards, isCertain: true);
        _firstRewardClaimed = true;
        Context.EventAggregator.Trigger(new TutorialQuestCompleteRewardsClaimedEvent());
    }

    private void ShowSecondClaim()
    {
        _claimRewardButton.SetClick(OnClaimRewardClicked);
        _claimRewardButton.Interactable = true;
        _doubleRewardButton.Object.Active = RewardCanBeDoubled;
        if (RewardCanBeDoubled)
            _doubleRewardButton.Init(
                VideoButtonBehaviour.ButtonType.DoubleReward,
                VideoRewardType.DoubleQuestReward,
                DateTime.MinValue,
                OnDoubleReward
            );
    }

    private void OnDoubleReward(DateTime _)
    {
        _doubleRewardButton.Object.Active = false;
        _isPromised = Context.Promise(Doubled, () => Claim(new QuestClaimCompletedRewardsWithVideoAdInput(_quest.QuestId)));
        if (!_isPromised)
            return;
        LocalizationBehaviour.Handle(_doubleableTitle, "QUEST_REWARD_DOUBLED");
        _doubleableRewardsPanel.AnimateAmountOfDoubleableItems();
        Context.EventAggregator.Trigger(new TutorialHideHandEvent());
    }

    private void OnClaimRewardClicked()
    {
        _claimRewardButton.Interactable = false;
        _doubleRewardButton.Object.Active = false;
        if (!_isPromised)
            Context.Give(_rewards.Concat(_doubleableRewards), RewardsAt, () => Claim(new QuestClaimCompletedRewardsInput(_quest.QuestId)));
        Deliver();
        _secondRewardClaimed = true;
        Context.EventAggregator.Trigger(new TutorialHideHandEvent());
    }

    private Vector2 RewardsAt => ((RectTransform)_claimRewardButton.Transform).Center + new Vector2(0, 200);

    private static bool Claim(ICommandInputData claim) =>
        Context.GameModelContext.Process(claim, GameModelContext.CommandProcessorType.Server);

    private void Deliver()
    {
        if (_isPromised)
            Context.Deliver(Doubled, RewardsAt);
        _isPromised = false;
    }

    public override void OnBackButtonPressed() { }

    protected override void OnClose()
    {
        Deliver();
        _sequenceController.Clear();
        var tell = _quest.Closed;
        _quest = _quest with { Closed = null };
        tell?.Invoke();
    }
}
