/*
 * Shows the player's letters as a list with one of them unfolded, and keeps both in step with the
 * message board model. Build lays out the list, the info panel and the text for an empty board;
 * Init then destroys the old rows, builds new ones from the model and selects a letter. A click on
 * a row and the panel's Claimed callback both end in OnSelectMessage, which fills the panel and
 * marks an unread letter as read. A board event while the popup is open runs Init again, but only
 * if the letters differ from the rows on show.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Messages;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Messages;

/// <param name="Open">the one that is unfolded; none: the first</param>
public sealed record Letters(MessageBoardId? Open = null) : IShownBy<MessageBoardPopupBehaviour>;

/// <summary>The letters that the player has got, and one of them unfolded. Whoever wrote it looks out from behind.</summary>
public sealed class MessageBoardPopupBehaviour : PopupOf<Letters>
{
    /// <summary>
    /// One row for each letter, in the model's order. OnMessageBoardChanged compares these rows
    /// with the model, so the list must hold exactly what is on show.
    /// </summary>
    private readonly List<MessageBoardItemBehaviour> _instances = [];
    private MessageBoardInfoBehaviour _messageBoardInfo = null!;
    /// <summary>
    /// Only the id is kept, so that the letter can be found again among the messages after a
    /// rebuild. Null while the board is empty.
    /// </summary>
    private MessageBoardId? _selected;
    private ScrollView _messageItems = null!;
    private SceneObject _emptyText = null!,
        _list = null!;

    /// <summary>What is in a letter flies to counters of its own, above the list.</summary>
    public MessageBoardPopupBehaviour() => DisableScreenPanels = true;

    protected override void Build(UiBuilder ui)
    {
        ui.Page("POPUP_MESSAGE_BOARD", OnClosePopup, BuildPage);
        ui.HouseCounters(
                (MaterialIdEnum.ENERGY, Resource.Lunch),
                (MaterialIdEnum.COINS, Resource.Tallies),
                (MaterialIdEnum.GEM, Resource.Lampstones)
            )
            .Object.Add<PageCountersBehaviour>();
    }

    private void BuildPage(UiBuilder page)
    {
        _list = page.Piece("inset", Place.At(20, 32, 424, 568), inset =>
                _messageItems = inset.Scroll(Place.Fill(4), static list => list.Object.Add<Stack>(static s =>
                    {
                        s.Vertical = true;
                        s.Spacing = 14;
                        s.Stretches = true;
                        s.FitsHeight = true;
                        s.Padding = new(14, 14, 14, 14);
                    }))
            )
            .Tall(Place.Top(40, 648, 420), tall =>
            {
                _messageItems.Content.Width = tall ? 640 : 416;
                _messageItems.Content.Object.Get<Stack>()!.Ask();
            })
            .Object;
        _messageBoardInfo = MessageBoardInfoBehaviour.Build(page);
        _messageBoardInfo.Claimed = OnSelectMessage;
        _emptyText = page.Text("LETTERS_NONE", Styles.Story, Place.Center(520, 120), Align.Center).Object;
    }

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        Context.EventAggregator.Register<MessageBoardModel.OnMessageBoardChangedEvent>(OnMessageBoardChanged);
    }

    protected override void Init(Letters letters) => Init(letters.Open);

    protected override void OnClose() =>
        Context.EventAggregator.Unregister<MessageBoardModel.OnMessageBoardChangedEvent>(OnMessageBoardChanged);

    /// <summary>Another letter has come, or one was written anew, while somebody reads.</summary>
    private void OnMessageBoardChanged(MessageBoardModel.OnMessageBoardChangedEvent _)
    {
        var messages = Context.GameModelContext.MessageBoardModelReadOnly.GetMessages();
        // With A, B on show and A, B in the model nothing happens, and the scroll position stays.
        // With C, A, B in the model the rows are rebuilt and the letter selected before is
        // selected again.
        if (!messages.SequenceEqual(_instances.Select(static i => i.Message)))
            Init(_selected);
    }

    /// <param name="messageIdToOpen">none, or one that is not there any more: the first</param>
    public void Init(MessageBoardId? messageIdToOpen)
    {
        foreach (var old in _instances)
            old.Object.Destroy();
        _instances.Clear();
        var messages = Context.GameModelContext.MessageBoardModelReadOnly.GetMessages();
        _messageItems.Content.Object.With(list =>
        {
            foreach (var message in messages)
                _instances.Add(MessageBoardItemBehaviour.Build(list, message, OnSelectMessage));
        });
        // The new rows must be laid out before ShowSelected reads the height of the content and
        // the centre of a row.
        _messageItems.Content.Object.Get<Stack>()!.RebuildNow();
        _messageItems.Position = new(0, 1);
        _emptyText.Active = messages.Count == 0;
        _list.Active = _messageBoardInfo.Object.Active = messages.Count > 0;
        // On an empty board this passes null, which clears the selection and goes no further.
        OnSelectMessage(messages.Find(m => m.Id == messageIdToOpen) ?? messages.FirstOrDefault());
        ShowSelected();
    }

    /// <summary>It may stand far down in the list.</summary>
    private void ShowSelected()
    {
        // The height that does not fit into view. At zero or less there is nothing to scroll, and
        // the division below is not reached.
        float hidden = _messageItems.Content.Height - _messageItems.Rect.Height;
        if (hidden <= 0 || _instances.Find(i => i.Message.Id == _selected) is not { Transform: RectTransform item })
            return;
        // Brings the centre of the row to the middle of the view. Content 1000 high, view 400, row
        // centre at Y -500: hidden is 600, above is 500 - 200 = 300, and the position becomes 1 -
        // 300 / 600 = 0.5, where 1 is the top. The clamp holds rows near either end within the
        // range 0 to 1.
        float above = -_messageItems.Content.In(item.Center).Y - _messageItems.Rect.Height / 2;
        _messageItems.Position = new(0, 1 - Math.Clamp(above / hidden, 0, 1));
    }

    public void OnSelectMessage(BoardMessage? message)
    {
        _selected = message?.Id;
        if (message == null)
            return;
        _messageBoardInfo.Init(message);
        if (!message.IsRead)
            Context.GameModelContext.Process(new MarkMessageAsReadInput(message.Id), GameModelContext.CommandProcessorType.Server);
        // Each row is told, not just the chosen one, so that the row selected before can drop its
        // mark.
        foreach (var item in _instances)
            item.SetMessageSelected(message);
        _messageItems.Content.Object.Get<Stack>()!.RebuildNow();
    }
}
