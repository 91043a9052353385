using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Messages;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Messages;

/// <summary>There once somebody has written; says how many letters nobody has read, or still hold a present.</summary>
public sealed class MessageBoardButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    private SceneObject? _mark;
    private int _shown;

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
            Refresh();
    } // letters have their time

    private void Refresh()
    {
        if (Context.GameModelContext.MessageBoardModelReadOnly is not { } board)
            return;
        var letters = board.GetMessages();
        Object.Active = letters.Count > 0;
        int waiting = letters.Count(static m => m.IsWaiting());
        if (waiting == _shown)
            return;
        _shown = waiting;
        _mark?.Destroy();
        _mark = null;
        if (waiting > 0)
            Object.With(b =>
            {
                var mark = b.Mark($"{waiting}");
                (mark.Catches, _mark) = (false, mark.Object);
            });
    }
}
