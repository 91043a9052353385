using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Map;
using Quarrymoor.World.Popups;
using Xunit;
using static Quarrymoor.Ui.Map.MapObjectBaseBehaviour;

namespace Quarrymoor.Scenes.Map;

public sealed class LongWayTests
{
    /// <summary>
    /// An act opens, which takes its time: what was open before answers at once, and afterwards all has opened that should. Then the island
    /// with the next quest stands beside the cards, and whoever walks on with the arrow keys never loses the sign that is chosen.
    /// </summary>
    [Fact]
    public void NobodyWaitsForAnActThatOpens()
    {
        using var game = new Playing(folder: LongWayDemonstration.Begin(), content: ContentSources.Built);
        game.Enter();
        game.Run.Run(6);
        for (var popups = game.Presentation.PopupManager; popups.IsAnyVisibleInstance(); game.Run.Run(1.5))
            popups.CloseAll();
        game.Presentation.LoadMap();
        game.Run.RunUntil(() => game.Presentation.MapManager.ActiveBehaviour != null && !game.Has<LoadingPopupBehaviour>(), 30);
        var opening = game
            .Presentation.MapManager.GetMapObjects()
            .Where(static o => o.GetLockStatus() == LockStatus.UnlockAnimation)
            .ToArray();
        Assert.NotEmpty(opening);
        game.Run.Run(.8);
        game.Run.Tap("Mirror Row");
        game.Run.Run(1);
        Assert.True(game.Has<LocationPopupBehaviour>());
        Assert.Contains(opening, static o => o.GetLockStatus() == LockStatus.UnlockAnimation);
        game.Presentation.PopupManager.CloseAll();
        // offers and letters come in between, and the map waits for them
        for (int i = 0; i < opening.Length; i++, game.Run.Run(4))
            game.Presentation.PopupManager.CloseAll();
        Assert.All(opening, static o => Assert.Equal(LockStatus.Unlocked, o.GetLockStatus()));

        Assert.InRange(((RectTransform)game.Run.Shown("Barrow Lane").Transform).Center.X, 400, 1000);
        var input = game.Host.Get<InterfaceInput>();
        var seen = new HashSet<MapSignBehaviour>();
        for (int i = 0; i < 4; i++)
        {
            game.Run.Press(Key.Left);
            game.Run.Run(1.2);
            if (input.Selected?.GetAbove<MapSignBehaviour>() is { } sign)
                seen.Add(sign);
            Assert.InRange(((RectTransform)input.Selected!.Transform).Center.X, 0, 1280);
        }
        Assert.True(seen.Count > 2);
    }

    /// <summary>In a tall window the cards lie over the way. Before a closed act, too, where the story goes on stands below them.</summary>
    [Fact]
    public void TheNextIslandLiesUnderNoCard()
    {
        const string here = "countinghouse";
        var folder = LongWayDemonstration.Begin(static play =>
            play.Write("quest", """{"QuestLines":[{"QuestLineDefinitionId":1,"CompletedQuests":[1,2,3]}]}""")
        );
        using var game = new Playing(folder: folder, content: ContentSources.Built);
        game.Host.Get<Application>().Resize(new(720, 1280), false);
        game.Enter();
        game.Run.Run(6);
        for (var popups = game.Presentation.PopupManager; popups.IsAnyVisibleInstance(); game.Run.Run(1.5))
            popups.CloseAll();
        game.Presentation.VisitLocation(new(here));
        game.Run.RunUntil(
            () =>
                game.Presentation.LocationInitializerManagerBehaviour is { } view
                && view.IsLocationInitialized()
                && view.GetLocationId().Id == here,
            30
        );
        game.Presentation.LoadMap();
        game.Run.RunUntil(() => game.Presentation.MapManager.ActiveBehaviour != null && !game.Has<LoadingPopupBehaviour>(), 30);
        game.Run.Run(3);
        game.Presentation.PopupManager.CloseAll();
        game.Run.Run(2);
        Assert.True(game.Host.Get<InterfaceInput>().Reaches(game.Run.Shown("Mirror Row").GetAbove<Button>()!.Object));
    }
}
