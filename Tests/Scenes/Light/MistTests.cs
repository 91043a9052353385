/*
 * Plays whole places without a screen and checks how mist, light overrides and dark rooms decide
 * what can be tapped, what is seen and which values the light has. Each test has a host of its
 * own, fills it from the art catalogue, makes a LocationPlay and runs until the view is
 * initialized; only after that are lights, tiles and mist read. What must already be so on entry
 * is done to the model in the callback handed to LocationPlay. Later changes go through the view,
 * a tile, the model or a tap.
 */
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model;
using Quarrymoor.Model.Location;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.World.Light;
using Xunit;

namespace Quarrymoor.Scenes.Light;

/// <summary>A hall that nobody sees until a lever lifts its mist.</summary>
public sealed class MistTests
{
    /// <summary>
    /// The host stays with the caller, who has to keep it alive while using the play and dispose of
    /// it afterwards.
    /// </summary>
    private static LocationPlay Enter(HeadlessHost run, Action<IReadOnlyLocationModel>? before = null)
    {
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Test"), "showsluice", before);
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        return play;
    }

    [Fact]
    public void TapsAndPeopleObeyIt()
    {
        using var run = new HeadlessHost();
        var play = Enter(run);
        // Fetched once and read again after the taps, so the test relies on this object following
        // the game.
        var chest = play.Location.GetTileSessionData(new("chest"))!;
        // The second tile shows that the mist covers a part of the place and not the whole of it.
        Assert.True(play.Context.IngameManager.IsTileInFow(6, 8));
        Assert.False(play.Context.IngameManager.IsTileInFow(4, 2));
        void Tap(int x, int z)
        {
            // The run after the tap lets whatever it set going play out; without it the next
            // assertion would look too early.
            run.Tap(play.OnScreen(x, z, .2f));
            run.Run(6);
        }
        // The same tile is tapped before and after the mist goes. The chest stays shut the first
        // time and opens the second, so the mist alone makes the difference; the tap at (11, 2) in
        // between lifts it.
        Tap(6, 8);
        Assert.False(chest.IsOpened);
        Tap(11, 2);
        Assert.False(play.Context.IngameManager.IsTileInFow(6, 8));
        Tap(6, 8);
        Assert.True(chest.IsOpened);
    }

    /// <summary>A script changes single values; all others are as the place began.</summary>
    [Fact]
    public void AScriptChangesTheLight()
    {
        using var run = new HeadlessHost();
        var view = Enter(run).View;
        var light = view.UnlitController!;
        // Read before any override, as the values that must come back.
        var (sun, angle) = (light.GetParam_MainLight_Color(), light.GetParam_MainLight_Angle());
        view.SetUnlitOverride(new() { IsMainLightAngle = true, MainLightAngle = 80 });
        // This override flags the ambient colour only, and the angle is then expected at its first
        // value and not at 80. An override thus replaces the one before it instead of adding to
        // it.
        view.SetUnlitOverride(new() { IsAmbientColor = true, AmbientColor = "#FF0000FF" });
        Assert.Equal((new(1, 0, 0, 1), angle), (light.GetParam_Ambient_Color(), light.GetParam_MainLight_Angle()));
        Assert.True(
            System.Numerics.Vector4.Distance(sun, light.GetParam_MainLight_Color()) < .01f,
            $"{sun} {light.GetParam_MainLight_Color()}"
        );
    }

    [Fact]
    public void TheLightThatAScriptSetIsThereAtTheNextVisit()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        // The assertion sits inside the callback, so a refused command fails here and not later as
        // a puzzling colour.
        var play = new LocationPlay(run.Host.Create("Test"), TestContent.MovingRoom, static location =>
            Assert.True(location.ProcessUnlitOverrideStateCommand(GameModelContext.CommandProcessorType.Client, "dusk"))
        );
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        Assert.Equal(
            World.Location.LocationInitializerManagerBehaviour.HTMLToColor("#7A5AA0FF"),
            play.View.UnlitController!.GetParam_MainLight_Color()
        );
    }

    /// <summary>
    /// What the row of a place says lies below what a script has set: now, at the next visit, and in the next place of that light.
    /// </summary>
    [Fact]
    public void APlaceHasValuesOfItsOwn()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        // Every call is a fresh visit on the same host and writes the row anew before the view is
        // ready. The text in own is spliced in behind the first parameter, so it must begin with a
        // comma; null leaves that parameter alone in the list.
        World.Location.LocationInitializerManagerBehaviour Visit(string? own, bool isDusk)
        {
            var play = new LocationPlay(run.Host.Create("Test"), TestContent.MovingRoom, location =>
            {
                location.LocationDefinitions!.GetLocationDefinition().UnlitPayloadRaw =
                    """{"UnlitExposedParameters":{"Parameters":[{"Id":50,"Value":"1.5"}""" + own + "]}}";
                if (isDusk)
                    location.ProcessUnlitOverrideStateCommand(GameModelContext.CommandProcessorType.Client, "dusk");
            });
            run.RunUntil(() => play.View.IsLocationInitialized(), 5);
            return play.View;
        }
        var dusk = World.Location.LocationInitializerManagerBehaviour.HTMLToColor("#7A5AA0FF");
        var view = Visit(""",{"Id":19,"Value":"71"},{"Id":21,"Value":"#FF0000FF"}""", isDusk: true);
        var light = view.UnlitController!;
        // Dusk covers the row's red, while the row's angle 71 and saturation 1.5 show through
        // because dusk does not set them.
        Assert.Equal(
            (dusk, 71, 1.5f),
            (light.GetParam_MainLight_Color(), light.GetParam_MainLight_Angle(), light.GetParam_ColorCorrection_Saturation())
        );
        // An override with no flag set takes dusk away, and the row's red appears from below.
        view.SetUnlitOverride(new());
        Assert.Equal((new(1, 0, 0, 1), 71), (light.GetParam_MainLight_Color(), light.GetParam_MainLight_Angle()));
        // Two visits without dusk or a colour of their own must agree, so nothing set earlier has
        // leaked through the shared host.
        var (plain, other) = (Visit(null, isDusk: false).UnlitController!, Visit(null, isDusk: false).UnlitController!);
        Assert.NotEqual(dusk, plain.GetParam_MainLight_Color());
        Assert.Equal(plain.GetParam_MainLight_Color(), other.GetParam_MainLight_Color());
    }

    [Fact]
    public void WhatWasLiftedStaysLifted()
    {
        using var run = new HeadlessHost();
        var play = Enter(run, location =>
            location.ProcessVisionCommand(GameModelContext.CommandProcessorType.Client, new("hall"), isEnabled: false)
        );
        // This tile is in the mist on a plain visit, as the first test asserts, so a clear tile
        // here comes from the command in the callback.
        Assert.False(play.Context.IngameManager.IsTileInFow(6, 8));
        Assert.Empty(play.View.UnlitController!.Get_InvisibleFOW_Tiles());
    }

    /// <summary>
    /// In a dark room things are not there, to the finger neither; light brings back what was there, not what was dug away or what a
    /// script has hidden.
    /// </summary>
    [Fact]
    public void WhatADarkRoomHidesComesBackWithTheLight()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        const GameModelContext.CommandProcessorType Client = GameModelContext.CommandProcessorType.Client;
        var play = new LocationPlay(run.Host.Create("Test"), "dimstair", location =>
        {
            location.ProcessActionDestroyTileCommand(Client, new("stone5x10"));
            location.ProcessVisionCommand(Client, new("osricsroom"), isEnabled: false);
        });
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        bool IsSeen(string tile) => ((Component)play.Tile(tile)).Object.ActiveInTree;
        Assert.Equal((false, false, true, true), (IsSeen("cellarlever"), IsSeen("chestcellar"), IsSeen("upperlever"), IsSeen("lampstone")));
        Assert.False(IsSeen("stone5x10"));
        play.Tile("chestcellar").SetActive(false); // as a script does
        // Disabling vision is what brings the light: the lever appears. The chest was switched off
        // while it was dark and stays away, so the two reasons for hiding are kept apart.
        play.View.SetVision(new("cellar"), isVisionEnabled: false, dispatchEvent: true);
        Assert.Equal((true, false), (IsSeen("cellarlever"), IsSeen("chestcellar")));
        play.View.SetVision(new("cellar"), isVisionEnabled: true, dispatchEvent: true);
        // The other way round: a script switching the chest on does not overrule the dark.
        play.Tile("chestcellar").SetActive(true);
        Assert.False(IsSeen("chestcellar"));
    }

    [Fact]
    public void WhatHappenedInTheDarkIsSeenWhenLightReturns()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Test"), "oldlift");
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        var ladder = play.Tile("rolledladder");
        // The height scale of the moving part tells how far the ladder has unrolled, from near 0
        // to 1.
        float Length() => ((Component)ladder).Object.AllBelow<Clips>()[0].Object.Child("Part")!.Transform.LocalScale.Y;
        Assert.InRange(Length(), 0, .2f);
        // The ladder is off while the command runs, so its unrolling has to be caught up once it
        // is switched on again.
        ladder.SetActive(false);
        play.Location.ProcessLadderActivateCommand(GameModelContext.CommandProcessorType.Client, new("rolledladder"));
        run.Run(1);
        ladder.SetActive(true);
        run.Run(1);
        Assert.Equal(1, Length(), .01f);
    }
}
