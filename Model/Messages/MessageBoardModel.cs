/*
 * Keeps the player's messages and tells which of them are current. Views read through the
 * interface, which leaves out messages outside their time, while commands look messages up by id
 * and change them through the internal methods. Each change ends in an event without content, so
 * listeners have to read the board again.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Messages;

public interface IReadOnlyMessageBoardModel : IReadOnlyModel
{
    /// <summary>Those whose time it is.</summary>
    List<BoardMessage> GetMessages();
    int CountUnreadMessages { get; }
}

public sealed class MessageBoardSessionData
{
    public List<BoardMessage> Messages { get; internal set; } = [];
}

/// <summary>The message board.</summary>
[Model("message_board")]
public sealed class MessageBoardModel : ModelBase<MessageBoardSessionData>, IReadOnlyMessageBoardModel
{
    public readonly record struct OnMessageBoardChangedEvent : IEvent;

    public List<BoardMessage> GetMessages() => Data.Messages.FindAll(IsThere);

    public int CountUnreadMessages
    {
        get
        {
            int unread = 0; // asked again and again: without a list
            foreach (var message in Data.Messages)
                if (!message.IsRead && IsThere(message))
                    unread++;
            return unread;
        }
    }

    /// <summary>
    /// Both ends are exclusive: at exactly AvailableFrom the message is not there yet, and at
    /// exactly AvailableTo it is gone.
    /// </summary>
    internal bool IsThere(BoardMessage message) => message.AvailableFrom < Context.ServerTime && Context.ServerTime < message.AvailableTo;

    /// <summary>
    /// Looks at the id alone, so it also finds messages outside their time; who cares about that
    /// asks IsThere as well.
    /// </summary>
    internal BoardMessage? GetMessage(MessageBoardId id) => Data.Messages.Find(m => m.Id == id);

    internal void MarkMessageAsRead(MessageBoardId id)
    {
        if (GetMessage(id) is not { } message)
            return;
        message.IsRead = true;
        Events.TriggerAsync(new OnMessageBoardChangedEvent());
    }

    internal void MarkMessageAsClaimed(MessageBoardId id)
    {
        if (GetMessage(id) is not { } message)
            return;
        message.IsClaimed = true;
        Events.TriggerAsync(new OnMessageBoardChangedEvent());
    }

    internal void UpdateMessage(BoardMessage message)
    {
        // The new message takes the place of the old one as a whole and moves to the end of the
        // list.
        if (GetMessage(message.Id) is { } old)
            Data.Messages.Remove(old);
        Data.Messages.Add(message);
        Events.TriggerAsync(new OnMessageBoardChangedEvent());
    }
}
