using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Marks;

/// <summary>
/// A small seal on a button while something waits behind it: "!" for what can be taken, "?" for what is new. A new player who does not
/// find it is shown with a hand.
/// </summary>
public sealed class GameNotificationBehaviour : ThornEngineBehavior<PresentationContext>
{
    public enum GameNotificationMarkTypeEnum
    {
        EXCLAMATION_MARK,
        QUESTION_MARK,
    }

    public readonly record struct GameNotificationData(
        GameNotificationTypeEnum Type,
        GameNotificationMarkTypeEnum MarkType,
        bool ShowHand = false
    )
    {
        public static implicit operator GameNotificationData(GameNotificationTypeEnum type) =>
            new(
                type,
                type
                    is GameNotificationTypeEnum.MAP_NEW_LOCATION
                        or GameNotificationTypeEnum.SPIRIT_COLLECTION
                        or GameNotificationTypeEnum.LABORATORY_RECIPE_UNSEEN
                    ? GameNotificationMarkTypeEnum.QUESTION_MARK
                    : GameNotificationMarkTypeEnum.EXCLAMATION_MARK
            );
    }

    private const double SwingEvery = 6,
        SwingTime = .6;

    /// <summary>Seconds without a tap before it comes: whoever taps is busy.</summary>
    private const float Busy = 12;

    private const float HandSize = .6f;

    private bool _isHiddenByOverride,
        _isHandVisible;
    private float _showHandDelayCounter;
    private TutorialHandBehavior? _tutorialHand;

    public IReadOnlyList<GameNotificationData> GameNotificationTypes { get; set; } = [];
    public Image Holder { get; set; } = null!;
    public Label Mark { get; set; } = null!;

    /// <summary>Where the hand points to, in a wide window and in a tall one.</summary>
    public (TutorialHandBehavior.HandDirection Wide, TutorialHandBehavior.HandDirection Tall) HandDirection { get; set; }

    /// <summary>Seconds that the player has to find it alone.</summary>
    public float ShowHandDelay { get; set; } = 5;

    protected override void OnCreate() => RegisterEvent<GameNotificationsManager.GameNotificationChangeEvent>(OnChanged);

    protected override void OnDestroy() => UnregisterEvent<GameNotificationsManager.GameNotificationChangeEvent>(OnChanged);

    protected override void OnEnable()
    {
        foreach (var data in GameNotificationTypes)
            Context.GameNotificationsManager.RegisterBehaviourType(data.Type);
        Refresh();
    }

    protected override void OnDisable()
    {
        foreach (var data in GameNotificationTypes)
            Context?.GameNotificationsManager.UnregisterBehaviourType(data.Type);
    }

    private void OnChanged(GameNotificationsManager.GameNotificationChangeEvent _) => Refresh();

    /// <summary>Whoever shows the thing itself needs no mark.</summary>
    public void SetHiddenByOverride(bool hidden)
    {
        _isHiddenByOverride = hidden;
        Refresh();
    }

    /// <summary>What can be taken counts more than what is only new.</summary>
    public void Refresh()
    {
        var active = GameNotificationTypes
            .Where(static d => Context.GameNotificationsManager.IsActiveGameNotificationType(d.Type))
            .ToArray();
        Holder.Object.Active = active.Length > 0 && !_isHiddenByOverride;
        Mark.Text = Array.Exists(active, static d => d.MarkType == GameNotificationMarkTypeEnum.EXCLAMATION_MARK) ? "!" : "?";
        bool wasHandVisible = _isHandVisible;
        _isHandVisible =
            Holder.Object.Active && Array.Exists(active, static d => d.ShowHand && Context.GameNotificationsManager.IsHandShown(d.Type));
        if (_isHandVisible && !wasHandVisible)
            _showHandDelayCounter = ShowHandDelay;
        if (!_isHandVisible)
            _tutorialHand?.HideHand();
    }

    /// <summary>It waits while somebody else has the player's eyes, or soon will: a lesson, a popup, a talk, a letter.</summary>
    private void ShowHand()
    {
        bool isFree =
            !Context.TutorialManager.IsTutorialActive() && !Context.PopupManager.IsAnyVisibleInstance() && !PopupQueueBehaviour.IsAnyDue;
        if (isFree)
            _showHandDelayCounter -= Host.Clock.Delta;
        if (Host.Get<InputState>().Pressed())
            _showHandDelayCounter = MathF.Max(_showHandDelayCounter, Busy);
        if (!isFree || _showHandDelayCounter > 0)
        {
            _tutorialHand?.HideHand();
            return;
        }
        _tutorialHand ??= new UiBuilder(Object).Part<TutorialHandBehavior>("Hand", Place.Center(0, 0));
        _tutorialHand.Transform.LocalScale = new(HandSize);
        _tutorialHand.PointAt((RectTransform)Transform, WindowShape.IsTall(Host) ? HandDirection.Tall : HandDirection.Wide);
        _tutorialHand.ShowHand();
    }

    protected override void Update()
    {
        if (!Holder.Object.Active)
            return;
        if (_isHandVisible)
            ShowHand();
        double t = Host.Clock.Time % SwingEvery / SwingTime;
        Holder.Transform.LocalRotation = t > 1 ? Quaternion.Identity : Space.Turn(0, 0, 8 * (float)Math.Sin(t * 2 * Math.PI));
    }
}

/// <summary>Lets the manager look again, once a frame at most.</summary>
public sealed class GameNotificationsManagerBehaviour : ThornEngineBehavior<PresentationContext>
{
    protected override void Update() => Context.GameNotificationsManager.Update();
}

public static class MarkPieces
{
    /// <summary>Shows on a button that something of these kinds waits behind it.</summary>
    public static Button Marks(this Button button, params GameNotificationBehaviour.GameNotificationData[] kinds)
    {
        button.Object.With(b =>
        {
            var holder = b.Mark("!");
            holder.Catches = false;
            // a tab that rests lies under its panel
            if (button.Object.Get<TabCategoryButton>() != null)
                holder.Rect.AnchoredPosition -= new Vector2(30, 0);
            button.Object.Add<GameNotificationBehaviour>(n =>
                (n.GameNotificationTypes, n.Holder, n.Mark) = (kinds, holder, holder.Object.GetBelow<Label>()!)
            );
        });
        return button;
    }

    /// <summary>The same, and a hand shows it to new players.</summary>
    public static Button MarksWithHand(
        this Button button,
        GameNotificationTypeEnum kind,
        TutorialHandBehavior.HandDirection wide,
        TutorialHandBehavior.HandDirection tall
    )
    {
        button.Marks((GameNotificationBehaviour.GameNotificationData)kind with { ShowHand = true });
        button.Object.Get<GameNotificationBehaviour>()!.HandDirection = (wide, tall);
        return button;
    }
}
