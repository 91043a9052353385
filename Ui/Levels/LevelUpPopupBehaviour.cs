using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Levels;

/// <summary>A new level and its reward.</summary>
/// <param name="Collect">makes the player one level richer; only the button of the popup calls it</param>
/// <param name="Closed">called in any case, also when a journey has cut the moment off</param>
public sealed record LevelUp(PlayerLevelDefinition Level, Func<bool> Collect, Action? Closed = null) : IShownBy<LevelUpPopupBehaviour>;

/// <summary>A moment of its own: the interface goes, light turns behind the new number, and one button takes what it brings.</summary>
public sealed class LevelUpPopupBehaviour : PopupOf<LevelUp>
{
    private const float CLOSE_ENABLED_AFTER = 1,
        Above = 328;

    private LevelUp _levelUp = null!;
    private Button _collect = null!;
    private Label _level = null!;
    private RewardsPanelBehaviour _rewards = null!;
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
            _rewards = paper.Rewards(Place.Top(140, 560, 128));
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
        Context.IngameManager.HideUI(HideUISourceType.LEVELUP, stripes: false);
        Start(EnableDelayedCloseButton());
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
