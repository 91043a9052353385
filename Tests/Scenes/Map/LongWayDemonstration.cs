/*
 * Draws the map of a player with much progress, as a series of named shots. Begin plays a short
 * first game, ends it and writes the records of Story, and returns the data folder. Walk starts a
 * second game on that folder, opens the map, watches the act open, moves the camera along the way
 * and visits two places from there. The tall variant takes the same walk in another window size
 * and language. LongWayTests uses Begin as well.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Game;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Map;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Scenes.Map;

/// <summary>The map of somebody who has come far: the barrier of the second act opens, and the first island behind it rises.</summary>
public class LongWayDemonstration : Demonstration
{
    /// <summary>
    /// Each entry is a record name and the JSON written under it. Islands 1 and 2 have all 60
    /// stones, island 3 has 45, island 4 has 20 and island 5 none.
    /// </summary>
    private static readonly (string Record, string Json)[] Story =
    [
        (
            "quest",
            """
            {"QuestLines":[{"QuestLineDefinitionId":1,"CompletedQuests":[1,2,3]},{"QuestLineDefinitionId":2,"CompletedQuests":[4,5]},
            {"QuestLineDefinitionId":3,"CompletedQuests":[6]}]}
            """
        ),
        (
            "map",
            $$"""{"MapIslands":[{{Island(1, 60, 3)}},{{Island(2, 60, 2)}},{{Island(3, 45, 1)}},{{Island(4, 20, 0)}},{{Island(5, 0, 0)}}]}"""
        ),
        ("material", """{"Materials":[{"MaterialDefinitionId":3,"Amount":50},{"MaterialDefinitionId":5,"Amount":24}]}"""),
    ];

    protected virtual string Language => "EN";

    protected internal override void Build(SceneObject root) { }

    /// <summary>
    /// The claimed stars are numbered three to an island, from id * 3 - 2 on: island 2 has 4, 5 and
    /// 6. They count as claimed whatever the progress is.
    /// </summary>
    internal static string Island(int id, int stones, int chests) =>
        $$"""
            {"MapIslandDefinitionId":{{id}},"DestroyableTileProgressCurrent":{{stones}},"DestroyableTileProgressTotal":60,
            "ChestTileProgressCurrent":{{chests}},"ChestTileProgressTotal":3,"LocationDefinitionId":"gatehouseyard",
            "ClaimedCompletionStarRewards":[{{string.Join(',', Enumerable.Range(id * 3 - 2, 3))}}]}
            """;

    /// <summary>A player whom the backend knows for long.</summary>
    /// <param name="more">what else is different with them</param>
    internal static DataFolder Begin(Action<Playing>? more = null)
    {
        var play = new Playing(content: ContentSources.Built);
        play.Enter();
        // The first game has ended before anything is written, so the records come after whatever
        // it did itself.
        GameRun.End(play.Host).GetAwaiter().GetResult();
        foreach (var (record, json) in Story)
            play.Write(record, json);
        // Runs last, so a caller can write one of the story's records again with other content, as
        // LongWayTests does with the quests.
        more?.Invoke(play);
        return play.Host.Get<Application>().DataFolder;
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        // Begin blocks on a task, so it runs on a pool thread, away from any synchronization
        // context of the caller. The game is disposed when the enumeration of the shots ends.
        using var game = new Playing(Run, folder: Task.Run(static () => Begin()).GetAwaiter().GetResult(), content: ContentSources.Built);
        game.Enter();
        var presentation = game.Presentation;
        presentation.SettingsManager.SetLanguage(Language, save: false);
        Run.Run(6);
        // One closed popup may be followed by the next, so time passes and the check is repeated
        // until none is visible.
        for (; presentation.PopupManager.IsAnyVisibleInstance(); Run.Run(1.5))
            presentation.PopupManager.CloseAll();
        presentation.LoadMap();
        Run.RunUntil(() => !game.Has<LoadingPopupBehaviour>(), 30);
        foreach (string moment in new[] { "just opened", "the barrier", "it is open", "an island rises", "another" })
        {
            Run.Run(1.5);
            yield return moment;
        }
        Run.Run(9);
        yield return "names";
        // These are camera positions along the map, not times.
        foreach (float at in new[] { 0f, 8, 30 })
        {
            presentation.MapManager.ActiveBehaviour!.MapCamera.SetCameraPositionX(at);
            Run.Run(1);
            yield return $"the way at {at}";
        }
        Run.Tap(LocalizationProvider.Translate("GUI166"));
        Run.Run(1);
        yield return "the puzzle of the day";
        Run.Tap(LocalizationProvider.Translate("LOCATION_GO"));
        Run.RunUntil(() => game.Stands && !game.Has<LoadingPopupBehaviour>(), 30);
        Run.Run(1);
        yield return "in the puzzle";

        presentation.LoadMap();
        // The map was open once before, so it is not enough that a behaviour is set: it must also
        // be alive.
        Run.RunUntil(() => presentation.MapManager.ActiveBehaviour?.Alive() == true && !game.Has<LoadingPopupBehaviour>(), 30);
        Run.Run(1);
        yield return "again";
        var island = presentation.MapManager.GetMapObject(new(7))!.Transform.Position;
        // A tap needs window coordinates, so the island's place in the world is projected through
        // the main camera first.
        var seen = Run.Host.Get<Cameras>().Main!.ToScreen(island);
        Run.Tap(new Vector2(seen.X, seen.Y));
        Run.Run(1.6);
        yield return "a tap on an island";
        Run.Tap(LocalizationProvider.Translate("LOCATION_GO"));
        // The puzzle visited before may still be there, so the wait also asks for the id of the
        // new place.
        Run.RunUntil(
            () =>
                presentation.LocationInitializerManagerBehaviour is { } view
                && view.IsLocationInitialized()
                && view.GetLocationId().Id == "barrowlane"
                && !game.Has<LoadingPopupBehaviour>(),
            30
        );
        Run.Run(1);
        yield return "there";
    }
}

public sealed class LongWayTallDemonstration : LongWayDemonstration
{
    public override Vector2 Size => new(720, 1280);
    protected override string Language => "DE";
}
