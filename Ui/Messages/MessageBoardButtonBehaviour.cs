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

    protected override void OnCreate()
    {
        RegisterEvent<MessageBoardModel.OnMessageBoardChangedEvent>(OnMessageBoardChanged);
        Refresh();
    }

    protected override void OnDestroy() => UnregisterEvent<MessageBoardModel.OnMessageBoardChangedEvent>(OnMessageBoardChanged);
    private void OnMessageBoardChanged(MessageBoardModel.OnMessageBoardChangedEvent _) => Refresh();

    private void Refresh()
    {
        if (Context.GameModelContext.MessageBoardModelReadOnly is not { } board) return;
        Object.Active = board.GetMessages().Count > 0;
        _mark?.Destroy();
        _mark = null;
        if (board.GetMessages().Count(static m => m.IsWaiting()) is > 0 and var waiting) Object.With(b =>
        {
            var mark = b.Mark($"{waiting}");
            (mark.Catches, _mark) = (false, mark.Object);
        });
    }
}
