using Quarrymoor.Model.Messages;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Daily;
using Quarrymoor.Server.Players;
using Quarrymoor.Server.Shop;

namespace Quarrymoor.Server.Messages;

/// <summary>People write to the surveyor when something has happened. Each letter comes once.</summary>
internal static class LetterRules
{
    private const int DaysOnTheBoard = 60;

    /// <param name="Text">its key among the texts; the one with _TITLE stands above it</param>
    /// <param name="Where">the screen on which it unfolds by itself; null: at once, wherever the player is</param>
    private sealed record Letter(
        string Text,
        string From,
        Func<PlayerSession, bool> When,
        string? Reward = null,
        BoardMessageLink? Link = null,
        string? Action = null,
        string? Where = "camp"
    );

    private static readonly Letter[] Letters =
    [
        new("LETTER_RULES", "maud", static p => DayRules.IsDone(p, 2), "1 gem"),
        new(
            "LETTER_WAGON",
            "pell",
            static p => p.Model.PlayerModelReadOnly.Level >= 3,
            Link: new(BoardMessageLink.TARGET_SHOP, "2"),
            Action: "GUI041"
        ),
        // the second evening begins with a word
        new("LETTER_EVENING", "maud", static p => p.Diary.HasComeBack && DayRules.IsDone(p, 2), "6 dust", Where: null),
        new("LETTER_PARCEL", "pell", Payments.HasNothingToGive, Where: null),
        new("LETTER_CABINET", "rook", static p => DayRules.IsDone(p, 4), Link: new(BoardMessageLink.TARGET_MUSEUM, null), Action: "GUI039"),
        new("LETTER_KETTLE", "imke", static p => DayRules.IsDone(p, 5), "1 clay, 1 glass", new(BoardMessageLink.TARGET_LABORATORY, null)),
        new("LETTER_TOWER", "foreman", static p => DayRules.IsDone(p, 5), "1 shard"),
        new("LETTER_TEN", "osric", static p => Spirits(p) >= 10, "9 dust"),
        // the story ends with it: the page is found, and somebody has come over the rafts to the last gate
        new(
            "LETTER_PAGE",
            "maud",
            static p => DayRules.IsDone(p, 10) && p.Locations.HasHappened(new("pump"), "foremanspeaks"),
            "3 gems",
            Where: null
        ),
        new("LETTER_FORTY", "osric", static p => Spirits(p) >= 40, "10 gems"),
    ];

    public static void Add(CommandRules rules) =>
        rules.Afterwards(static player =>
        {
            foreach (var letter in Letters)
                if (player.Model.MessageBoardModel.GetMessage(new(letter.Text)) == null && letter.When(player))
                    Send(player, letter);
        });

    private static void Send(PlayerSession player, Letter letter)
    {
        var now = player.Model.ServerTime;
        player.Push(
            "Message:Update",
            new MessageUpdateData(
                new()
                {
                    Id = new(letter.Text),
                    IsLocalized = true,
                    Subject = letter.Text + "_TITLE",
                    Title = letter.Text + "_TITLE",
                    Body = $"{letter.Text}\nNAME_{letter.From.ToUpperInvariant()}",
                    HeaderSprite = "art/" + letter.From,
                    ShowOnScreen = letter.Where,
                    Link = letter.Link,
                    ActionText = letter.Action,
                    // the game's clock may be a little behind
                    AvailableFrom = now.AddMinutes(-1),
                    AvailableTo = now.AddDays(DaysOnTheBoard),
                    Reward = letter.Reward == null ? default : Things.Read(player.Model.Definitions, letter.Reward),
                }
            )
        );
    }

    private static int Spirits(PlayerSession player) => player.Model.SpiritsModelReadOnly.GetAll().Count;
}
