/*
 * Plays a game with made-up letters from its start, reads and empties them by taps, then opens one
 * more letter and the settings. Walk sets the language, has Fill push five letters into the model,
 * loads the camp and closes what opens by itself before it taps anything. Fill has to come before
 * LoadCamp, because Walk then waits for the message board to appear on its own. The second class
 * repeats the walk in a tall window and in German.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Messages;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Camp;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Messages;
using Quarrymoor.Ui.Settings;

namespace Quarrymoor.Scenes.Daily;

/// <summary>Letters are read and emptied, then the settings are gone through, by taps.</summary>
public class LettersDemonstration : Demonstration
{
    /// <summary>The same moor, run by somebody who has pages about it.</summary>
    internal static readonly Lazy<string> WithPages = new(static () =>
        RichYard.Build(
            "60 energy, 20 coins",
            string.Concat(
                new[] { "forum", "social_1", "social_2", "social_3", "social_4", "social_5" }
                    .Prepend("support_url")
                    .Select(static page => $"\n- {{ module: page, name: {page}, value: \"https://example.org/{page}\" }}")
            )
        )
    );

    /// <summary>
    /// Handed to SetLanguage before the camp is loaded; a subclass changes it and leaves the walk
    /// alone.
    /// </summary>
    protected virtual string Language => "EN";

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        // Lives as long as the enumeration: when the caller's foreach ends, even early, the using
        // disposes the game.
        using var game = new Playing(Run, content: WithPages.Value).Pretend();
        game.Enter();
        game.Presentation.SettingsManager.SetLanguage(Language, save: false);
        Fill(game.Presentation.GameModelContext);
        game.Presentation.LoadCamp();
        Run.RunUntil(game.Has<MessageBoardPopupBehaviour>, 20);
        // One board may follow another, so everything is closed anew, with 1.5 seconds after each
        // round, until none is left. An open one would get in the way of the icon that is tapped
        // next.
        for (; game.Has<MessageBoardPopupBehaviour>(); Run.Run(1.5))
            game.Presentation.PopupManager.CloseAll();
        yield return "a way to letters";
        Run.Tap("icons/letters");
        Run.Run(.7);
        yield return "a letter";
        // Needs a letter with a reward in front; of the five in Fill only RULES and KETTLE carry
        // one.
        Tap("TAKE_IT");
        yield return "emptied";
        Tap("LETTER_KETTLE_TITLE");
        yield return "another one";
        // Pushed while the game is running, with its texts written out instead of keys, so its
        // tags and its image line reach the popup as they stand here.
        BoardDemonstration.Push(
            game.Presentation.GameModelContext,
            "Message:Update",
            new MessageUpdateData(
                new()
                {
                    Id = new("news"),
                    Subject = "News <b>of the moor</b>",
                    Title = "News <b>of the moor</b>",
                    HeaderSprite = "art/pell",
                    Body = "The wagon has a new awning.\n{{image('large/sieve')}}\n\nIt is not a sieve. That is another story.",
                    AvailableFrom = game.Presentation.ServerTime.AddDays(-40),
                    AvailableTo = game.Presentation.ServerTime.AddDays(1),
                    IsRead = true,
                    ActionText = "GUI257",
                    Link = new("link", "https://example.org/"),
                }
            )
        );
        Run.Run(.3);
        game.Presentation.PopupManager.Open(new Letters(new("news")));
        Run.Run(.7);
        yield return "news";
        game.Presentation.PopupManager.CloseAll();
        Run.Run(1);
        game.Presentation.PopupManager.Open<SettingsPopupBehaviour>();
        Run.Run(1);
        yield return "settings";
        Tap("SETTINGS_CODE");
        yield return "a word";

        // Looks for the translated text, so the same keys find their buttons in EN and in DE.
        void Tap(string key)
        {
            Run.Tap(LocalizationProvider.Translate(key));
            Run.Run(.7);
        }
    }

    internal static void Fill(GameModelContext model)
    {
        // The KETTLE row has to name BoardMessageLink: it gives the array its element type, from
        // which the bare new and null of the other rows take theirs. IsRead is days > 1, so RULES
        // and WAGON arrive unread and the rest read. The extra minute in AvailableFrom lets RULES,
        // with 0 days, have begun already.
        foreach (
            var (text, from, days, link) in new[]
            {
                ("RULES", "maud", 0, null),
                ("WAGON", "pell", 1, new("shop", "2")),
                ("KETTLE", "imke", 2, new BoardMessageLink("laboratory", null)),
                ("CABINET", "rook", 3, new("museum", null)),
                ("TOWER", "foreman", 3, null),
            }
        )
            BoardDemonstration.Push(
                model,
                "Message:Update",
                new MessageUpdateData(
                    new()
                    {
                        Id = new(text),
                        IsLocalized = true,
                        Subject = $"LETTER_{text}_TITLE",
                        Title = $"LETTER_{text}_TITLE",
                        Body = $"LETTER_{text}\nNAME_{from.ToUpperInvariant()}",
                        HeaderSprite = "art/" + from,
                        ShowOnScreen = "camp",
                        ActionText = link?.Target switch
                        {
                            "shop" => "GUI041",
                            "museum" => "GUI039",
                            _ => null,
                        },
                        IsRead = days > 1,
                        Link = link,
                        AvailableFrom = model.ServerTime.AddDays(-days).AddMinutes(-1),
                        AvailableTo = model.ServerTime.AddDays(9),
                        Reward = text switch
                        {
                            "RULES" => new(new ItemVO(MaterialIdEnum.ENERGY, 10)),
                            "KETTLE" => new([new(ItemType.Material, 104, 1), new(ItemType.Material, 106, 1)]),
                            _ => default,
                        },
                    }
                )
            );
    }
}

/// <summary>
/// DemonstrationTests plays it as a demonstration of its own, because All gathers each subclass
/// that is not abstract.
/// </summary>
public sealed class LettersTallDemonstration : LettersDemonstration
{
    public override Vector2 Size => new(720, 1280);
    protected override string Language => "DE";
}
