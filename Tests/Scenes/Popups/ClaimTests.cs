/*
 * Plays whole sessions of the game and checks that what a player has won is paid once, whatever
 * happens around the tap that takes it. The tests prepare content or a saved folder, enter through
 * Playing, let time pass with Run until a certain popup is there, and tap where a label is shown.
 * What counts in the end is mostly the game model: level, materials, place. Where a session is
 * closed or killed, a second Playing is opened from the first and has to be entered again before
 * it can be asked anything.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Camp;
using Quarrymoor.Scenes.Map;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Levels;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;
using Xunit;

namespace Quarrymoor.Scenes.Popups;

/// <summary>What the game offers and the player takes, in the real game with its backend.</summary>
public sealed class ClaimTests
{
    /// <summary>
    /// Built at the first use and then shared by the cases of the theory, so the yard is not built
    /// anew for each of them.
    /// </summary>
    private static readonly Lazy<string> Content = new(static () => RichYard.Build("60 energy, 40 xp"));

    /// <summary>Two levels at once: whatever cuts in, each is celebrated and pays once, and the interface comes back.</summary>
    [Theory]
    [InlineData("nothing"), InlineData("a second tap"), InlineData("a journey under it"), InlineData("a journey after the tap")]
    [InlineData("a restart before the tap"), InlineData("a kill after the tap")]
    public void EachLevelPaysOnce(string cutsIn)
    {
        using var first = new Playing(content: Content.Value);
        first.Enter();
        // OpenNow is itself the condition: it is called until it answers true, so the test does
        // not wait for the popup to come on its own.
        first.Run.RunUntil(PopupQueueBehaviour.OpenNow);
        first.Run.RunUntil(first.Has<LevelUpPopupBehaviour>);
        first.Run.Run(1.2);
        // The point is kept, not the label: the second tap has to land on the same spot even if
        // the label is gone by then, and Shown throws when it finds nothing.
        var take = ((RectTransform)first.Run.Shown("Take it").Transform).Center;
        // Two cases do not tap here: the journey under the popup, which leaves at once, and the
        // restart. The other four do, "nothing" among them.
        if (cutsIn == "a journey under it")
            first.Presentation.LoadCamp();
        else if (cutsIn != "a restart before the tap")
            first.Run.Tap(take);
        if (cutsIn == "a second tap")
            first.Run.Tap(take);
        if (cutsIn == "a journey after the tap")
            first.Presentation.LoadCamp();
        if (cutsIn == "a kill after the tap")
            first.Run.Run(.5);
        // Stays null when nothing is closed. The using does nothing then, and the first session
        // simply goes on as play.
        using var next = cutsIn switch
        {
            "a restart before the tap" => first.Reopen(),
            "a kill after the tap" => first.ReopenAfterAKill(),
            _ => null,
        };
        var play = next ?? first;
        if (next != null)
            play.Enter();
        if (cutsIn.Contains("journey"))
            play.Run.RunUntil(() => play.Presentation.ScreenManager.ActiveScreen == ScreenEnum.Camp, 30);
        // The same three rounds for every case, however many of the two popups the interruption
        // has left over.
        for (int i = 0; i < 3; i++)
        {
            play.Run.Run(2);
            play.TakeRewards();
        }
        var model = play.Presentation.GameModelContext;
        int Has(MaterialIdEnum material) => model.MaterialsModelReadOnly.GetMaterialAmount(material);
        // The yard gives 40 XP, and at level 3 none is left, so two levels have used it up. Coins
        // and gems are compared exactly: a level that paid twice would show here just as one that
        // paid nothing.
        Assert.Equal(
            (3, 0, 40, 6),
            (model.PlayerModelReadOnly.Level, Has(MaterialIdEnum.XP), Has(MaterialIdEnum.COINS), Has(MaterialIdEnum.GEM))
        );
        Assert.True(play.Presentation.IngameManager.IsUIVisible());
    }

    /// <summary>By a button or on foot: whoever leaves takes their levels first.</summary>
    [Theory, InlineData("camp"), InlineData("on foot")]
    public void NothingWaitsForASecondPlace(string way)
    {
        // The swapped text puts 40 XP where the yard had 15 coins, so the levels are won by
        // digging and not given at the start.
        using var play = new Playing(content: RichYard.Build("60 energy", change: static yard => yard.Replace("15 coins", "40 xp")));
        play.Enter();
        play.Run.Run(3); // the camera comes back from Maud
        // The order is a route: Use returns only when the player's queue is empty, so each cell is
        // tapped from where the one before has led.
        foreach (var (x, z) in new[] { (5, 1), (7, 2), (9, 1), (9, 0), (10, 1) })
            Use(play, x, z);
        if (way == "camp")
            play.Presentation.LoadCamp();
        else
            Use(play, 5, 11);
        // The player is already leaving, but the rewards stand in between. They have to be taken
        // before the arrival is awaited.
        play.Run.RunUntil(() => play.HasReward);
        play.TakeRewards();
        play.Run.RunUntil(
            () =>
                way == "camp"
                    ? play.Presentation.ScreenManager.ActiveScreen == ScreenEnum.Camp
                    : play.Presentation.GameModelContext.GetCurrentLocation()?.LocationDefinitionId.Id == TestContent.Moor,
            30
        );
        Assert.Equal(3, play.Presentation.GameModelContext.PlayerModelReadOnly.Level);
    }

    /// <summary>
    /// Taps a cell of the grid and waits until the player has done what came of it. The grid height
    /// is turned into world units and raised by .3, so the tap aims a little above the ground; the
    /// camera then gives the point on the screen.
    /// </summary>
    private static void Use(Playing play, int x, int z)
    {
        var view = play.Presentation.LocationInitializerManagerBehaviour!;
        float height = LocationModel.GridYToWorld(view.Model!.PathfindingModel.GetGridHeight(x, z)) + .3f;
        play.Run.Tap(view.Camera.ToScreen(new(x, height, z)) is var at ? new Vector2(at.X, at.Y) : default);
        play.Run.RunUntil(() => view.QueueManager.PlayerActionQueue.IsEmpty(), 15);
    }

    /// <summary>Who has nothing left is told so, watches, and digs on; the next play comes later.</summary>
    [Fact]
    public void AShadowPlayGivesLunchBack()
    {
        // Only coins and no energy, unlike the 60 in the test above, so the first dig opens the
        // popup instead of breaking the stone.
        using var play = new Playing(content: RichYard.Build("5 coins"));
        play.Enter();
        play.Run.Run(3); // the camera comes back from Maud
        var place = play.Presentation.LocationInitializerManagerBehaviour!;
        var stone = place.Model!.GetTileSessionData(new("stone5x1"))!;
        // The position is projected anew for each dig, so the tap still hits the stone if the
        // camera has moved in between.
        void Dig() =>
            play.Run.Tap(
                place.Camera.ToScreen(place.Model.GetPositionWorld(new("stone5x1")) + new Vector3(0, .4f, 0)) is var at
                    ? new Vector2(at.X, at.Y)
                    : default
            );
        Dig();
        play.Run.RunUntil(play.Has<OutOfEnergyPopupBehaviour>);
        play.Run.Run(.5);
        play.Run.Tap(LocalizationProvider.Translate("OUT_OF_ENERGY_SHOW"));
        play.Run.RunUntil(play.Has<ShadowPlayPopupBehaviour>);
        // Nobody taps here: the show has to end and close by itself.
        play.Run.RunUntil(() => !play.Presentation.PopupManager.IsAnyVisibleInstance(), 40);
        Assert.True(play.Presentation.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY) > 1);
        play.Run.Run(1);
        Dig();
        play.Run.RunUntil(() => stone.IsDestroyed);
        play.Presentation.PopupManager.Open<OutOfEnergyPopupBehaviour>();
        // The popup is opened by hand and must lack the button for a show. Shown throws when a
        // text is not on the screen, so the exception is the proof.
        Assert.Throws<InvalidOperationException>(() => play.Run.Shown(LocalizationProvider.Translate("OUT_OF_ENERGY_SHOW")));
    }

    /// <summary>The machine goes out between the show and the button that takes the reward.</summary>
    [Fact]
    public void AStarThatAShowHasDoubledStaysDoubled()
    {
        // The saved map has one island whose list is cut from three entries to two, so one star is
        // still to be celebrated on entering. With $$ single braces are plain JSON and double ones
        // insert a value.
        var folder = LongWayDemonstration.Begin(static play =>
            play.Write("map", $$"""{"MapIslands":[{{LongWayDemonstration.Island(1, 60, 3).Replace("[1,2,3]", "[1,2]")}}]}""")
        );
        using var first = new Playing(folder: folder, content: ContentSources.Built);
        first.Enter();
        first.Run.RunUntil(first.Has<LocationCompletionPopupBehaviour>, 30);
        first.Run.Run(1);
        first.Run.Tap(LocalizationProvider.Translate("DOUBLE_BY_SHOW"));
        first.Run.RunUntil(first.Has<ShadowPlayPopupBehaviour>);
        first.Run.RunUntil(() => !first.Has<ShadowPlayPopupBehaviour>(), 20);
        first.Run.Run(1);
        // The kill must come after the backend knows of the doubling; otherwise the test would
        // only show what happens to unsent changes.
        first.Run.RunUntil(() => first.Main.ThornBackend.IsEverythingSent);
        int gems = first.Presentation.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.GEM);
        using var next = first.ReopenAfterAKill();
        next.Enter();
        // Time enough for a popup that is still due to open by itself; without it, its absence
        // would prove nothing.
        next.Run.Run(8);
        Assert.False(next.Has<LocationCompletionPopupBehaviour>());
        // The first number is from before the kill, the second from after it: the two gems are
        // neither lost nor paid again.
        Assert.Equal((2, 2), (gems, next.Presentation.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.GEM)));
    }
}
