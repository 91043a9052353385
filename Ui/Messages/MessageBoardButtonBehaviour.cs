/*
 * Hangs a tag on a button that opens the letters and shows the number of unread ones. Refresh
 * reads that number from the model when the tag is created, on each change of the message board
 * and on low-priority updates, and hides the tag at zero.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Messages;
using Quarrymoor.Ui.Screens;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Messages;

/// <summary>There while letters wait that nobody has read; says how many.</summary>
public sealed class MessageBoardButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Label _count = null!;

    internal static void Build(Button delver)
    {
        var tag = delver.Tag("icons/letters", static () => Context.PopupManager.Open(new Letters())).Object;
        // OnCreate already writes to the label through Refresh, so it is handed over inside Add.
        tag.Add<MessageBoardButtonBehaviour>(b => b._count = tag.GetBelow<Label>()!);
    }

    protected override void OnCreate()
    {
        // Held until OnDestroy and not only while the tag is active, so a change can bring back a
        // hidden tag.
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

    private void Refresh()
    {
        int unread = Context.GameModelContext.MessageBoardModelReadOnly.CountUnreadMessages;
        Object.Active = unread > 0;
        _count.Text = $"{unread}";
    }
}
