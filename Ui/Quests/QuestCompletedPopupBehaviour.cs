/*
 * Splits a quest's rewards into those a video can double and those it can't, and leads the player
 * through taking them. With both kinds present the button needs two presses; with one kind or
 * none, a single press claims everything. A watched video has the doubled rewards promised through
 * the context, and the claim then only delivers them instead of giving the plain ones. Claiming
 * starts the "close" sequence, and OnClose makes up for any delivery still owed before it calls
 * the quest's Closed action.
 */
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
/// Shows what a quest brings. One button first gives thanks for what can't be doubled, then takes the rest, and only then all of it is given.
/// A show may double the rest at any time before; that is the player's at once. The sheet stays until all is taken: whoever could leave
/// before would find it again at the next place.
/// </summary>
public sealed class QuestCompletedPopupBehaviour : PopupOf<QuestCompleted>
{
    /// <summary>
    /// Carries no data; it is raised when the first of two presses is made, not when the rewards
    /// are given.
    /// </summary>
    public readonly record struct TutorialQuestCompleteRewardsClaimedEvent : IEvent;

    /// <summary>
    /// Height of a reward frame, and the same with the gap of 16 below it: 206 for each row.
    /// </summary>
    private const float High = 190,
        Row = High + 16;

    private QuestCompleted _quest = null!;
    private QuestDefinition _questDefinition = null!;
    private List<ItemVO> _rewards = [],
        _doubleableRewards = [];
    /// <summary>
    /// True from a successful promise until Deliver has paid it out; it decides whether a claim
    /// gives the plain rewards or delivers the doubled ones.
    /// </summary>
    private bool _isPromised;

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
    /// <summary>
    /// Decides three things together: the two-step button, frames side by side, and the second row
    /// in a tall window.
    /// </summary>
    private bool HasBoth => _rewards.Count > 0 && RewardCanBeDoubled;

    /// <summary>
    /// All rewards as they stand after a video: fixed ones once, doubleable ones twice, so 10 fixed
    /// and 5 doubleable become 10 and 10. Promise and Deliver both use it and so speak of the same
    /// amounts.
    /// </summary>
    private IEnumerable<ItemVO> Doubled => _rewards.Concat(_doubleableRewards.Select(static i => i * 2));

    // ---- what it looks like

    protected override void Build(UiBuilder ui)
    {
        _sheet = ui.Paper(768, 600, "POPUP_QUEST_COMPLETED", paper =>
        {
            _name = paper
                .Label("", Styles.Heading with { Size = 38 }, Place.Top(56, 440, 48), Align.Center)
                .Tall(Place.Top(56, 456, 48) with { Position = new(-72, -56) }); // beside the stamp
            (_standard, _, _rewardsPanel) = Inset(paper, "QUEST_REWARD_YOURS");
            (_doubleable, _doubleableTitle, _doubleableRewardsPanel) = Inset(paper, "QUEST_REWARD_DOUBLE");
            _storylineProgress = paper.Storyline(new Place(new(0, 1), Vector2.One, new(.5f, 1), default, new(-80, 36)));
            _claimRewardButton = paper.TakeIt(OnClaimRewardClicked);
            _doubleRewardButton = paper.DoubleIt();
            _stamp = paper.Image("kit/stamp", Place.TopRight(44, 22, 120, 120)); // it comes down on all that lies there
            _stamp.Catches = false;
        });
        // Arrange reads the reward lists, which are still empty at this point, so the layout has
        // to be worked out again once Init has filled them.
        _sheet.Object.Get<WindowShape>()!.Changed = Arrange;
        // Two graph events drive the storyline bar: one starts the slider, the other changes its
        // text. "close" leaves .8 seconds for the rewards to be seen leaving before the popup
        // goes.
        _animGraphController = Object.Add<GraphController>(g => g.Address = "Animations/QuestCompleted");
        _sequenceController = Object
            .Add<SequenceControllerBehaviour>()
            .Has("progress", new SequenceNodeAnimGraph(_animGraphController, output: "ChangeProgressText"))
            .Has("close", new SequenceNodeDelay(.8f), new SequenceNodeCallFunction(_ => OnClosePopup()));
        _animGraphController.On("StartProgressAnimation", _ => _storylineProgress.AnimateNewProgressSlider(1));
        _animGraphController.On("ChangeProgressText", _ => _storylineProgress.SetNewProgressText());
    }

    private static (Image Frame, Label Title, RewardsPanelBehaviour Panel) Inset(UiBuilder ui, string titleKey)
    {
        // Both are assigned inside the callback, so the tuple is only complete because Piece runs
        // it before returning.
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
        bool both = HasBoth;
        // who has more to show gets more room
        float first = both ? 672 * (_rewards.Count + .6f) / (_rewards.Count + _doubleableRewards.Count + 1.2f) : 0;
        // The .6 added to each side keeps a short list from being squeezed. One fixed and three
        // doubleable rewards give 672 * 1.6 / 5.2, about 207, to the first frame and 465 to the
        // second; two and two give 336 each. The second starts 16 after the first, and together
        // they leave 40 free at either edge of the 768 wide sheet.
        _standard.Rect.Set(!tall && both ? Place.At(40, 142, first, High) : Place.Top(142, 560, High));
        _doubleable.Rect.Set(
            !both ? Place.Top(142, 560, High)
            : tall ? Place.Top(142 + Row, 560, High)
            : Place.At(56 + first, 142, 672 - first, High)
        );
        ((RectTransform)_storylineProgress.Transform).AnchoredPosition = new(0, 54 - Above(tall));
    }

    /// <summary>How much room all of it needs above the button.</summary>
    private float Above(bool tall)
    {
        // No rewards need no row, one kind needs one, and both kinds need two only in a tall
        // window. That makes 192, 398 or 604 above the button.
        int rows = HasBoth && tall ? 2 : Math.Min(1, _rewards.Count + _doubleableRewards.Count);
        return 192 + rows * Row;
    }

    // ---- what happens

    protected override void Init(QuestCompleted quest)
    {
        // The same popup can be filled again for another quest, so everything an earlier one
        // changed is set anew here: promise, titles, button text, click and stamp.
        _quest = quest;
        _isPromised = false;
        _questDefinition = Context.GameModelContext.Definitions.GetQuestDefinition(quest.QuestId)!;
        LocalizationBehaviour.Handle(_name, _questDefinition.NameLocaKey);
        // A quest without reward data gives an empty list, and the check comes first because
        // Reward is read as present. Amounts of zero or less are dropped, so they neither fill a
        // frame nor count towards the layout.
        List<ItemVO> items =
            _questDefinition.RewardsJsonRaw == null ? [] : [.. _questDefinition.Reward!.Value.All.Where(static i => i.Amount > 0)];
        // Fill also hides the frame when its list is empty. Both lists must be set before
        // ShowOffer, since it measures the sheet by their counts.
        _rewards = Fill(_rewardsPanel, _standard, items.FindAll(static i => !i.CanBeDoubledByVideoAd));
        LocalizationBehaviour.Handle(_doubleableTitle, "QUEST_REWARD_DOUBLE");
        _doubleableRewards = Fill(_doubleableRewardsPanel, _doubleable, items.FindAll(static i => i.CanBeDoubledByVideoAd));
        ShowOffer(RewardCanBeDoubled);
        _storylineProgress.InitPreviousProgress(quest.QuestId);
        // "TAKE_IT" stands here only when everything can be doubled; fixed rewards, or none at
        // all, get the thanks. The click differs too: only with both kinds does the first press
        // lead to a second.
        _claimRewardButton.Says(_rewards.Count > 0 || !RewardCanBeDoubled ? "QUEST_THANK_YOU" : "TAKE_IT");
        _claimRewardButton.SetClick(HasBoth ? OnFirstRewardClaimed : OnClaimRewardClicked);
        _claimRewardButton.Interactable = true;
        // Without doubleable rewards the video button is hidden and is left as it was.
        if (RewardCanBeDoubled)
            _doubleRewardButton.Init(
                VideoButtonBehaviour.ButtonType.DoubleReward,
                VideoRewardType.DoubleQuestReward,
                DateTime.MinValue,
                OnDoubleReward
            );
        // Starts enlarged and invisible to no one: after .35 seconds it shrinks to its own size
        // within .16, gathering speed like a stamp coming down.
        _stamp.Transform.LocalScale = new(1.8f);
        _stamp.Transform.ScaleTo(1, .16f).Delay(.35f).Ease(Ease.InQuad);
        // Steps left from an earlier quest, such as a pending "close", must not run into this one.
        _sequenceController.Clear();
        _sequenceController.RunOrScheduleSequence("progress");
    }

    private void ShowOffer(bool isThere)
    {
        // The sheet is measured for both window shapes at once, because the window may change
        // while the popup is open.
        _doubleRewardButton.Object.Active = isThere;
        _sheet.StandAround(_claimRewardButton, (Above(tall: false), Above(tall: true)), isThere);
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
        BeginFresh();
        // Only the look changes: nothing is claimed from the model until the second press, which
        // OnClaimRewardClicked now handles.
        _rewardsPanel.Init(_rewards, isCertain: true);
        _claimRewardButton.Says("TAKE_IT").SetClick(OnClaimRewardClicked);
        Context.EventAggregator.Trigger(new TutorialQuestCompleteRewardsClaimedEvent());
    }

    private void OnDoubleReward(DateTime _)
    {
        // The offer goes before the promise is tried and stays away if it fails; the claim button
        // then gives the plain rewards as usual.
        ShowOffer(false);
        _isPromised = Context.Promise(Doubled, () => Claim(new QuestClaimCompletedRewardsWithVideoAdInput(_quest.QuestId)));
        if (!_isPromised)
            return;
        LocalizationBehaviour.Handle(_doubleableTitle, "QUEST_REWARD_DOUBLED");
        _doubleableRewardsPanel.AnimateAmountOfDoubleableItems();
        Context.EventAggregator.Trigger(new TutorialHideHandEvent());
    }

    private void OnClaimRewardClicked()
    {
        // Blocks a second press during the .8 seconds before the popup closes.
        _claimRewardButton.Interactable = false;
        ShowOffer(false);
        // Just one of the two pays out: without a promise Give does, and Deliver then finds
        // nothing owed; with one, the claim was made along with the video, and only Deliver acts.
        if (!_isPromised)
            Context.Give(_rewards.Concat(_doubleableRewards), RewardsAt, () => Claim(new QuestClaimCompletedRewardsInput(_quest.QuestId)));
        Deliver();
        _sequenceController.RunOrScheduleSequence("close");
        Context.EventAggregator.Trigger(new TutorialHideHandEvent());
    }

    /// <summary>
    /// The point the rewards set out from, 200 away from the middle of the claim button.
    /// </summary>
    private Vector2 RewardsAt => ((RectTransform)_claimRewardButton.Transform).Center + new Vector2(0, 200);

    private static bool Claim(ICommandInputData claim) =>
        Context.GameModelContext.Process(claim, GameModelContext.CommandProcessorType.Server);

    /// <summary>
    /// Called on claiming and again on closing; clearing the flag lets a promise be delivered once,
    /// and the call on closing covers a popup that goes before the button was pressed.
    /// </summary>
    private void Deliver()
    {
        if (_isPromised)
            Context.Deliver(Doubled, RewardsAt);
        _isPromised = false;
    }

    public override void OnBackButtonPressed() { }

    protected override void OnClose()
    {
        // Owed rewards come first, so they are delivered before Closed lets the caller go on.
        Deliver();
        _sequenceController.Clear();
        // Taken out of the record before it is called, so that a second close, even one caused by
        // the action itself, finds null and tells no one twice.
        var tell = _quest.Closed;
        _quest = _quest with { Closed = null };
        tell?.Invoke();
    }
}
