using Quarrymoor.Art;
using Quarrymoor.Engine;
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
        var chest = play.Location.GetTileSessionData(new("chest"))!;
        Assert.True(play.Context.IngameManager.IsTileInFow(6, 8));
        Assert.False(play.Context.IngameManager.IsTileInFow(4, 2));
        void Tap(int x, int z) { run.Tap(play.OnScreen(x, z, .2f)); run.Run(6); }
        Tap(6, 8);
        Assert.False(chest.IsOpened);
        Tap(11, 2);
        Assert.False(play.Context.IngameManager.IsTileInFow(6, 8));
        Tap(6, 8);
        Assert.True(chest.IsOpened);
    }

    [Fact]
    public void WhatWasLiftedStaysLifted()
    {
        using var run = new HeadlessHost();
        var play = Enter(run, location =>
            location.ProcessVisionCommand(GameModelContext.CommandProcessorType.Client, new("hall"), isEnabled: false));
        Assert.False(play.Context.IngameManager.IsTileInFow(6, 8));
        Assert.Empty(play.View.UnlitController!.Get_InvisibleFOW_Tiles());
    }
}
