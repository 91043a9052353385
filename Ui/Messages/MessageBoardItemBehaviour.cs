using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Messages;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Messages;

/// <summary>A letter in the list: who wrote, about what, when, and whether something is in it.</summary>
public sealed class MessageBoardItemBehaviour : ThornEngineBehavior<PresentationContext>
{
    private BoardMessage _boardMessage = null!;
    private Image _background = null!;
    private SceneObject _newRibbon = null!, _rewardRibbon = null!;

    internal static MessageBoardItemBehaviour Build(UiBuilder ui, BoardMessage message, Action<BoardMessage> onClick)
    {
        MessageBoardItemBehaviour item = null!;
        ui.Piece("card", Place.At(0, 0, 388, 116), card =>
        {
            // of everybody who writes there is a large picture and a small one
            Context.AssetManager.SetCatalogSpriteAsync(card.Part<Image>("From", Place.Left(12, 88, 88), static i =>
                (i.KeepAspect, i.Catches) = (true, false)), Context.AssetManager.GetMessageSprite(message.HeaderSprite?.Replace("art/",
                    "icons/") ?? ""));
            card.Label("", Styles.Strong with { Wraps = false, Least = 16 }, Place.At(112, 20, 256, 36), Align.Left)
                .Write(message.Subject, message.IsLocalized);
            card.Label(message.Date(Context.ServerTime), Styles.Small with { Size = 20 }, Place.At(112, 60, 220, 30), Align.Left);
            var reward = card.Icon("icons/tag", Place.BottomRight(14, 14, 40, 40)).Object;
            var mark = card.Mark("!").Object;
            card.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", true)).SetClick(() => onClick(message));
            item = card.Object.Add<MessageBoardItemBehaviour>(i =>
                (i._boardMessage, i._background, i._newRibbon, i._rewardRibbon) = (message, card.Object.Get<Image>()!, mark, reward));
        });
        return item;
    }

    public void SetMessageSelected(BoardMessage selected)
    {
        _background.Color = selected == _boardMessage ? Inks.Leads : Inks.White;
        _newRibbon.Active = !_boardMessage.IsRead;
        _rewardRibbon.Active = !_boardMessage.Reward.IsEmpty && !_boardMessage.IsClaimed;
    }
}

internal static class LetterPieces
{
    /// <summary>The game's own texts stand under keys. Everything else is shown letter by letter, whatever is in it.</summary>
    public static Label Write(this Label label, string? text, bool isLocalized)
    {
        if (isLocalized && !string.IsNullOrEmpty(text)) LocalizationBehaviour.Handle(label, text);
        else (label.Tags, label.Text) = (false, Plain(text));
        return label;
    }

    private static string Plain(string? text) => string.Concat((text ?? "").Where(static c => !char.IsControl(c)));

    public static string Date(this BoardMessage message, DateTime now) => (now.Date - message.AvailableFrom.Date).Days switch
    {
        <= 0 => LocalizationProvider.Translate("LETTER_TODAY"),
        1 => LocalizationProvider.Translate("LETTER_YESTERDAY"),
        var days => LocalizationProvider.Translate("LETTER_DAYS_AGO", days),
    };
}
