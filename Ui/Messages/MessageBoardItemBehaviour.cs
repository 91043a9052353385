/*
 * Builds and updates one card in the list of letters. Build makes the card with its sender,
 * subject, date and three possible signs in the corner, and ties its click to the caller's action.
 * SetMessageSelected then sets everything that can change: highlight, height, the mark for unread
 * and which sign shows. The helpers at the end write texts and dates, for this card as well as for
 * the opened letter.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Messages;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Ui.Messages;

/// <summary>A letter in the list: who wrote, about what, when, and what it is good for.</summary>
public sealed class MessageBoardItemBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// These names tie the states added in Build to those set in SetMessageSelected, so both have
    /// to use the same constants.
    /// </summary>
    private const string STATE_MORE_INFO_DEFAULT = "default",
        STATE_MORE_INFO_CLAIM = "claim",
        STATE_MORE_INFO_CLAIMED = "claimed";
    private const float Height = 116,
        SelectedHeight = 128;

    private Image _background = null!;
    private SceneObject _newRibbon = null!;
    private StateMachineComponent _moreInfoStateMachine = null!;

    public BoardMessage Message { get; private set; } = null!;

    /// <summary>
    /// The card comes back with no state chosen and its mark untouched by IsRead, so
    /// SetMessageSelected has to follow before it shows the truth about its letter.
    /// </summary>
    internal static MessageBoardItemBehaviour Build(UiBuilder ui, BoardMessage message, Action<BoardMessage> onClick)
    {
        MessageBoardItemBehaviour item = null!;
        // A HeaderSprite of art/baker leads to icons/baker here, while the opened letter uses the
        // name as it is.
        ui.Piece("card", Place.At(0, 0, 388, Height), card =>
        {
            // of everybody who writes there is a large picture and a small one
            Context.AssetManager.SetCatalogSpriteAsync(
                card.Part<Image>("From", Place.Left(12, 88, 88), static i => (i.KeepAspect, i.Catches) = (true, false)),
                Context.AssetManager.GetMessageSprite(message.HeaderSprite?.Replace("art/", "icons/") ?? "")
            );
            card.Label("", Styles.Strong with { Wraps = false, Least = 16 }, Place.At(112, 20, 256, 36), Align.Left)
                .Write(message.Subject, message.IsLocalized);
            card.Label(message.Date(), Styles.Small with { Size = 20 }, Place.At(112, 60, 110, 30), Align.Left);
            // Without an ActionText the label stays empty, and the default state then shows
            // nothing in its place.
            var action = card.Label("", Styles.Small with { Size = 20, Color = Inks.Ink }, Place.TopRight(16, 60, 140, 30), Align.Right);
            if (!string.IsNullOrEmpty(message.ActionText))
                LocalizationBehaviour.Handle(action, message.ActionText);
            var reward = card.Icon("icons/tag", Place.BottomRight(14, 14, 40, 40));
            var taken = card.Icon("kit/stamp", Place.BottomRight(12, 10, 48, 48));
            // Each state lists all three signs to switch off and one of them to switch on, so
            // whichever state came before, one sign is left.
            var states = card.Object.Add<StateMachineComponent>();
            foreach (
                var (name, shown) in new (string, Graphic)[]
                {
                    (STATE_MORE_INFO_DEFAULT, action),
                    (STATE_MORE_INFO_CLAIM, reward),
                    (STATE_MORE_INFO_CLAIMED, taken),
                }
            )
                states.MainStates.Add(
                    new(name) { ObjectsToDisable = [action.Object, reward.Object, taken.Object], ObjectsToEnable = [shown.Object] }
                );
            var mark = card.Mark("!").Object;
            card.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", true)).SetClick(() => onClick(message));
            item = card.Object.Add<MessageBoardItemBehaviour>(i =>
            {
                i.Message = message;
                i._background = card.Object.Get<Image>()!;
                i._newRibbon = mark;
                i._moreInfoStateMachine = states;
            });
        });
        return item;
    }

    /// <summary>
    /// Also reads IsRead and IsClaimed anew, so call it after a letter is read or claimed, even
    /// when the selection stays the same.
    /// </summary>
    public void SetMessageSelected(BoardMessage selected)
    {
        bool isSelected = selected == Message;
        _background.Color = isSelected ? Inks.Leads : Inks.White;
        _background.Rect.Height = isSelected ? SelectedHeight : Height;
        _newRibbon.Active = !Message.IsRead;
        // The empty reward is asked about first: a letter with nothing in it shows its action
        // text, whatever IsClaimed says.
        _moreInfoStateMachine.SetState(
            Message.Reward.IsEmpty ? STATE_MORE_INFO_DEFAULT
            : Message.IsClaimed ? STATE_MORE_INFO_CLAIMED
            : STATE_MORE_INFO_CLAIM
        );
    }
}

internal static class LetterPieces
{
    /// <summary>The game's own texts stand under keys. Everything else is shown letter by letter, whatever is in it.</summary>
    public static Label Write(this Label label, string? text, bool isLocalized)
    {
        // Set both ways each time, because the title label of the opened letter is used again: a
        // plain text may follow a localized one, and its tags must then be shown as they are
        // written.
        label.Tags = isLocalized;
        LocalizationBehaviour.Handle(label, isLocalized ? text : null);
        if (!isLocalized)
            label.Text = Plain(text);
        return label;
    }

    /// <summary>
    /// Drops control characters, so "a\tb" becomes "ab", and a carriage return left over from
    /// splitting a body at \n goes as well. Null gives an empty text.
    /// </summary>
    private static string Plain(string? text) => string.Concat((text ?? "").Where(static c => !char.IsControl(c)));

    /// <summary>The day it came, as the player's language writes days.</summary>
    public static string Date(this BoardMessage message) => LocalizationProvider.Translate("LETTER_DATE", message.AvailableFrom);
}
