using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Messages;
using Quarrymoor.Ui.Marks;
using Quarrymoor.Ui.Screens;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Messages;

/// <summary>The way to the letters is there once somebody has written.</summary>
public sealed class MessageBoardButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    internal static void Build(UiBuilder ways)
    {
        var letters = ways.Way("POPUP_MESSAGE_BOARD", "icons/letters", static () => Context.PopupManager.Open(new Letters())).Object;
        letters.Add<WaitingLettersBehaviour>();
        letters.Add<MessageBoardButtonBehaviour>();
    }

    protected override void OnCreate()
    {
        RegisterEvent<MessageBoardModel.OnMessageBoardChangedEvent>(OnMessageBoardChanged);
        Refresh();
    }

    protected override void OnDestroy() => UnregisterEvent<MessageBoardModel.OnMessageBoardChangedEvent>(OnMessageBoardChanged);

    private void OnMessageBoardChanged(MessageBoardModel.OnMessageBoardChangedEvent _) => Refresh();

    protected override void Update()
    {
        if (UpdateState.LowPriorityPrimeUpdate)
            Refresh(); // letters have their time
    }

    private void Refresh() => Object.Active = Context.GameModelContext.MessageBoardModelReadOnly.GetMessages().Count > 0;
}

/// <summary>Counts on a button the letters behind it that nobody has read, or that still hold a present.</summary>
public sealed class WaitingLettersBehaviour : ThornEngineBehavior<PresentationContext>
{
    private SceneObject? _mark;
    private int _shown;

    protected override void OnCreate() => RegisterEvent<MessageBoardModel.OnMessageBoardChangedEvent>(OnMessageBoardChanged);

    protected override void OnDestroy() => UnregisterEvent<MessageBoardModel.OnMessageBoardChangedEvent>(OnMessageBoardChanged);

    protected override void OnEnable() => Refresh();

    private void OnMessageBoardChanged(MessageBoardModel.OnMessageBoardChangedEvent _) => Refresh();

    protected override void Update()
    {
        if (UpdateState.LowPriorityPrimeUpdate)
            Refresh();
    }

    private void Refresh()
    {
        int waiting = Context.GameModelContext.MessageBoardModelReadOnly.CountWaitingMessages;
        if (waiting == _shown)
            return;
        _shown = waiting;
        _mark?.Destroy();
        _mark = null;
        if (waiting > 0)
            Object.With(b =>
            {
                var mark = b.Mark($"{waiting}");
                mark.Catches = false;
                _mark = mark.Object;
            });
        Object.Get<GameNotificationBehaviour>()?.SetHiddenByOverride(waiting > 0); // one seal is enough
    }
}
