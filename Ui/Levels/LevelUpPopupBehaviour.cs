using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Levels;

/// <summary>A new level, its reward, and what it opens; if that is nothing, what the tallies could buy next.</summary>
/// <param name="Collect">makes the player one level richer; only the button of the popup calls it</param>
/// <param name="Closed">called in any case, also when a journey has cut the moment off</param>
public sealed record LevelUp(PlayerLevelDefinition Level, Func<bool> Collect, Action? Closed = null) : IShownBy<LevelUpPopupBehaviour>;

/// <summary>A moment of its own: the interface goes, light turns behind the new number, and one button takes what it brings.</summary>
public sealed class LevelUpPopupBehaviour : PopupOf<LevelUp>
{
    private const string LastWishKey = "LAST_SEEN_WISH";

    private const float CLOSE_ENABLED_AFTER = 1,
        Above = 328;

    private LevelUp _levelUp = null!;
    private Button _collect = null!;
    private Label _level = null!,
        _openedTitle = null!,
        _openedText = null!;
    private RewardsPanelBehaviour _rewards = null!;
    private Image _openedIcon = null!,
        _opened = null!;
    private GraphController _graph = null!;

    protected override Vector4 Veil => Inks.Dim with { W = .74f };

    protected override void Build(UiBuilder ui)
    {
        ui.Image("art/rays", Place.Center(1280, 1280, 0, 150)).Catches = false;
        var sheet = ui.Paper(640, 436, null, paper =>
        {
            paper.Image("art/level-badge", Place.Top(-188, 404, 250)).Catches = false;
            _level = paper.Label("", Styles.Huge with { Size = 100, Color = Inks.White }, Place.Top(-111, 180, 112), Align.Center);
            paper.Sign("POPUP_LEVEL_UP", new(0, -50));
            _rewards = paper.Rewards(Place.Top(92, 560, 128));
            _opened = paper.Piece("card", Place.Top(230, 552, 88), card =>
            {
                _openedIcon = card.Part<Image>("Icon", Place.Left(20, 64, 64), i => (i.KeepAspect, i.Catches) = (true, false));
                _openedTitle = card.Label("", Styles.Strong, Place.Fill(104, 12, 20, 44));
                _openedText = card.Label("", Styles.Small, Place.Fill(104, 44, 20, 12));
            });
            _opened.Color = Inks.Leads;
            _collect = paper.TakeIt(CollectReward);
        });
        sheet.StandAround(_collect, (Above, Above), hasOffer: false);
        _graph = Object.Add<GraphController>(g => g.Address = "Animations/LevelUp");
    }

    protected override void Init(LevelUp levelUp)
    {
        _levelUp = levelUp;
        _collect.Object.Active = false;
        _level.Text = $"{levelUp.Level.Level}";
        _rewards.Init(levelUp.Level.RewardsJson == null ? [] : levelUp.Level.Reward!.Value.All);
        ShowOpened(levelUp.Level.Level);
        Context.IngameManager.HideUI(HideUISourceType.LEVELUP, stripes: false);
        Start(EnableDelayedCloseButton());
    }

    /// <summary>The part of the interface that waited for this level.</summary>
    private static UiLockDefinition? OpenedBy(int level) =>
        Context
            .GameModelContext.Definitions.GetUiLockDefinitions()
            .FirstOrDefault(l => l.Condition == UiLockConditionEnum.player_level && l.Value == $"{level}");

    /// <summary>What there is to say of it.</summary>
    private static UnlockTexts? NewsOf(int level) => OpenedBy(level) is { } part ? UnlockTexts.Of(part.Name) : null;

    private void ShowOpened(int level)
    {
        var opened = NewsOf(level);
        var wish = opened == null ? Wish.Next(Context) : null;
        if (wish?.NameKey == Context.PrefsManager.GetString(LastWishKey))
            wish = null; // said once, it is a hint; said at each level, it is an advertisement
        else if (wish != null)
            Context.PrefsManager.SetString(LastWishKey, wish.NameKey);
        _opened.Object.Active = opened != null || wish != null;
        ((RectTransform)_rewards.Transform).Set(Place.Top(_opened.Object.Active ? 92 : 140, 560, 128));
        if (opened != null)
            Say(opened.Icon, opened.Title, opened.Text);
        else if (wish != null)
            Say(wish.Icon, wish.NameKey, "WISH_PRICE", wish.Price);
    }

    private void Say(string icon, string title, string text, params object[] values)
    {
        _openedIcon.Picture = Host.Get<Assets>().Get<Picture>(icon);
        LocalizationBehaviour.Handle(_openedTitle, title);
        LocalizationBehaviour.Handle(_openedText, text, values);
    }

    private IEnumerator<Wait> EnableDelayedCloseButton()
    {
        yield return Wait.For(CLOSE_ENABLED_AFTER);
        _collect.Object.Active = true;
    }

    private void CollectReward()
    {
        _collect.Object.Active = false;
        var items = _levelUp.Level.RewardsJson == null ? [] : _levelUp.Level.Reward!.Value.All;
        if (Context.Give(items, ((RectTransform)_rewards.Transform).Center, _levelUp.Collect))
            _graph.Play(_graph.Transform, "CollectInput", "ClosePopupEvent", OnClosePopup);
        else
            OnClosePopup();
    }

    // only its button leads on
    public override void OnBackButtonPressed() { }

    protected override void OnClose()
    {
        Context.IngameManager.ShowUI(HideUISourceType.LEVELUP);
        _levelUp.Closed?.Invoke();
    }
}
