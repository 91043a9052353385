using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Marks;

/// <summary>A small seal on a button while something waits behind it: "!" for what can be taken, "?" for what is new.</summary>
public sealed class GameNotificationBehaviour : ThornEngineBehavior<PresentationContext>
{
    public enum GameNotificationMarkTypeEnum { EXCLAMATION_MARK, QUESTION_MARK }

    public readonly record struct GameNotificationData(GameNotificationTypeEnum Type,
        GameNotificationMarkTypeEnum MarkType = GameNotificationMarkTypeEnum.EXCLAMATION_MARK)
    {
        public static implicit operator GameNotificationData(GameNotificationTypeEnum type) => new(type);
    }

    private const double SwingEvery = 6, SwingTime = .6;

    private bool _isHiddenByOverride;

    public IReadOnlyList<GameNotificationData> GameNotificationTypes { get; set; } = [];
    public Image Holder { get; set; } = null!;
    public Label Mark { get; set; } = null!;

    protected override void OnCreate() => RegisterEvent<GameNotificationsManager.GameNotificationChangeEvent>(OnChanged);
    protected override void OnDestroy() => UnregisterEvent<GameNotificationsManager.GameNotificationChangeEvent>(OnChanged);

    protected override void OnEnable()
    {
        foreach (var data in GameNotificationTypes) Context.GameNotificationsManager.RegisterBehaviourType(data.Type);
        Refresh();
    }

    protected override void OnDisable() {
        foreach (var data in GameNotificationTypes) Context?.GameNotificationsManager.UnregisterBehaviourType(data.Type); }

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
        var active = GameNotificationTypes.Where(static d =>
            Context.GameNotificationsManager.IsActiveGameNotificationType(d.Type)).ToArray();
        Holder.Object.Active = active.Length > 0 && !_isHiddenByOverride;
        Mark.Text = Array.Exists(active, static d => d.MarkType == GameNotificationMarkTypeEnum.EXCLAMATION_MARK) ? "!" : "?";
    }

    protected override void Update()
    {
        if (!Holder.Object.Active) return;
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
            button.Object.Add<GameNotificationBehaviour>(n =>
                (n.GameNotificationTypes, n.Holder, n.Mark) = (kinds, holder, holder.Object.GetBelow<Label>()!));
        });
        return button;
    }
}
