/*
 * Walks through a place, the map and the camp of one game and hands out a shot of each when it is
 * ready to be looked at. ComeFar changes the saved game before it starts; Walk then enters it,
 * sets the language and adds letters, an offer and a survey. Before a shot SeeAllNews closes the
 * open windows and CanBeRead asserts that the writing has no faults. The subclasses change only
 * size or language and inherit the walk.
 */
using System.Numerics;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Shop.BackendCommands;
using Quarrymoor.Model.Surveys;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Daily;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Map;
using Quarrymoor.Scenes.Popups;
using Quarrymoor.Scenes.Start;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Hud;

/// <summary>The frame of a place, the map and the camp, for somebody who has everything and for whom everything waits.</summary>
public class ScreensDemonstration : Demonstration
{
    protected virtual string Language => "EN";

    protected internal override void Build(SceneObject root) { }

    internal static void ComeFar(Playing play)
    {
        // Replace needs exactly this text: a save that is written otherwise keeps its level, and
        // no error tells of it.
        play.Write("player", play.Read()["player"].Replace("\"Level\":1", "\"Level\":12", StringComparison.Ordinal));
        play.Write("material", """{"Materials":[{"MaterialDefinitionId":2,"Amount":1240},{"MaterialDefinitionId":101,"Amount":4}]}""");
        play.Write("pet", """{"Level":2,"PetName":"Gooseberry"}""");
        play.Write(
            "map",
            $$"""{"MapIslands":[{{LongWayDemonstration.Island(1, 55, 3)}},{{LongWayDemonstration.Island(2, 60, 2)}},{{LongWayDemonstration.Island(3, 45, 1)}}]}"""
        );
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        // An iterator cannot await, so it blocks for the result. Task.Run starts the work on the
        // thread pool, away from a synchronization context that the blocked thread may have to
        // serve.
        var folder = Task.Run(static () => LongWayDemonstration.Begin(ComeFar)).GetAwaiter().GetResult();
        // The game lives on across the yields and is disposed when the walk is read to its end or
        // its enumerator is disposed.
        using var game = new Playing(Run, folder: folder, content: ContentSources.Built).Pretend();
        game.Enter();
        var presentation = game.Presentation;
        presentation.SettingsManager.SetLanguage(Language, save: false);
        SeeAllNews(game);
        LettersDemonstration.Fill(presentation.GameModelContext);
        // The offer ends 90 seconds short of a week, so 6 days, 23 hours, 58 minutes and 30
        // seconds are left when it comes.
        BringOffer(game);
        // The definition with id 1 goes in before the survey that names it. The cast holds only as
        // long as Get returns a real List.
        var now = presentation.ServerTime;
        ((List<SurveyDefinition>)presentation.GameModelContext.Definitions.Get<SurveyDefinition>()).Add(new() { IdRaw = 1 });
        BoardDemonstration.Push(
            presentation.GameModelContext,
            "Survey:Generate",
            new SurveyGenerateData(
                new()
                {
                    DefinitionId = new(1),
                    CreatedAt = now,
                    ExpiredAt = now.AddDays(14),
                    Link = "https://example.org/",
                }
            )
        );
        SeeAllNews(game);
        CanBeRead();
        yield return "a place";
        foreach (var (screen, go) in new (string, Action)[] { ("the map", presentation.LoadMap), ("the camp", presentation.LoadCamp) })
        {
            go();
            // The loading window needs a moment to appear. Without this run the wait below could
            // find none yet and end before the loading has begun.
            Run.Run(.2);
            Run.RunUntil(() => !game.Has<LoadingPopupBehaviour>(), 30);
            Run.Run(screen == "the map" ? 22 : 3);
            SeeAllNews(game);
            CanBeRead();
            yield return screen;
        }
    }

    /// <summary>Pell has something special for a week, and the player has seen it.</summary>
    internal static void BringOffer(Playing game) =>
        BoardDemonstration.Push(
            game.Presentation.GameModelContext,
            "SpecialOffer:Refresh",
            new SpecialOfferRefreshData(
                new()
                {
                    SpecialOfferDefinitionId = 1,
                    AvailableAt = game.Presentation.ServerTime,
                    PresentedAt = game.Presentation.ServerTime,
                    ExpireAt = game.Presentation.ServerTime.AddDays(7).AddSeconds(-90),
                    SpecialOfferPacks = [new() { DefinitionId = 1 }],
                }
            )
        );

    private void CanBeRead() => Assert.Empty(Writing.FaultsBelow(Run.Host.Root.Find("Screens")!));

    internal static void SeeAllNews(Playing game)
    {
        // Late windows get 4 seconds to open. Closing some may bring others, so the loop looks
        // again after 2 more seconds until none is visible.
        game.Run.Run(4);
        for (; game.Presentation.PopupManager.IsAnyVisibleInstance(); game.Run.Run(2))
            game.Presentation.PopupManager.CloseAll();
    }
}

public sealed class TallScreensDemonstration : ScreensDemonstration
{
    public override Vector2 Size => new(720, 1280);
    protected override string Language => "DE";
}

public sealed class GermanScreensDemonstration : ScreensDemonstration
{
    protected override string Language => "DE";
}
