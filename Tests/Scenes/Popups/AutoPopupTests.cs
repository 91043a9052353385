using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Map;
using Quarrymoor.World.Location;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Popups;

/// <summary>The popups that nobody taps for: which comes first, and that none is lost or comes twice.</summary>
public sealed class AutoPopupTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;
    private readonly List<string> _opened = [];

    public AutoPopupTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _play = new(_run.Host.Create("Test"), TestContent.Yard);
        _play.HearOut(_run);
        _play.Context.EventAggregator.Register<OnPopupOpenedEvent>(e => _opened.Add(EveryPopupDemonstration.NameOf(e.Popup.GetType())));
    }

    public void Dispose() => _run.Dispose();

    private void Arrive() =>
        _play.Context.EventAggregator.Trigger(new LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent());

    /// <summary>Each is a star.</summary>
    private MapIslandData IslandOfThreeStones()
    {
        _play.Model.MapModel.DiscoverIslandOf(new(TestContent.Yard));
        var island = _play.Model.MapModel.GetMapIslandData(new(1))!;
        (island.DestroyableTileProgressTotal, island.ChestTileProgressTotal) = (3, 0);
        island.ArtifactPartTileProgressTotal = 0;
        return island;
    }

    /// <summary>Takes what is offered, with two taps where one is enough, until nothing comes any more.</summary>
    private void TakeAll()
    {
        for (int calm = 0; calm < 4; calm++)
        {
            _run.Run(.5);
            if (_play.Context.PopupManager.GetActualInstance() is not { IsClosing: false } popup)
                continue;
            calm = 0;
            _run.Run(1.2);
            var take = ((RectTransform)_run.Shown("Take it").Transform).Center;
            int opened = _opened.Count;
            _run.Tap(take);
            _run.Tap(take);
            _run.RunUntil(() => popup.IsClosing || !popup.IsVisible || _opened.Count > opened);
        }
    }

    [Fact]
    public void TheyComeOneByOneTheMostImportantFirst()
    {
        var model = _play.Model;
        foreach (string gift in new[] { "first", "second" })
            model.GiftModel.AddGift(new(new(gift), new([new(MaterialIdEnum.COINS, 3)])));
        model.MaterialsModel.AddMaterial((int)MaterialIdEnum.XP, 40, MaterialsSourceTypeEnum.PICKUP); // two levels
        Arrive();
        Arrive();
        IslandOfThreeStones().AddDestroyableTileProgress();
        TakeAll();
        Assert.Equal(["LocationCompletion", "LevelUp", "GiftClaim", "GiftClaim", "LevelUp"], _opened);
        Assert.Equal(3, model.PlayerModelReadOnly.Level);
        Assert.Empty(model.GiftModelReadOnly.GetGifts());
    }

    /// <summary>Stars that are won while one is being taken follow it, also the last one, after which nothing can be dug.</summary>
    [Fact]
    public void NoStarIsLost()
    {
        var island = IslandOfThreeStones();
        island.AddDestroyableTileProgress();
        _run.RunUntil(() => _opened.Count > 0);
        island.AddDestroyableTileProgress();
        island.AddDestroyableTileProgress();
        TakeAll();
        Assert.Equal(["LocationCompletion", "LocationCompletion"], _opened);
        Assert.Equal([1, 2, 3], island.ClaimedCompletionStarRewards.Select(static s => s.Id).Order());
    }

    /// <summary>Whoever does one thing after the other is not held up; when they look on, all stars come at once.</summary>
    [Fact]
    public void NothingOpensBetweenTwoTaps()
    {
        var island = IslandOfThreeStones();
        void Tap(int x) => _run.Tap(_play.OnScreen(x, 3));
        Tap(3);
        for (int i = 0; i < 8; i++)
        {
            if (i is 2 or 5)
                island.AddDestroyableTileProgress();
            _run.Run(i % 2 == 0 ? 1 : 3.5);
            Tap(3 + i % 2);
        }
        _run.Run(3.9);
        Assert.Empty(_opened);
        _run.Run(3); // they had to walk a step
        Assert.Equal(["LocationCompletion"], _opened);
        TakeAll();
        Assert.Equal([1, 2], island.ClaimedCompletionStarRewards.Select(static s => s.Id).Order());
        Assert.Single(_opened);
    }

    /// <summary>Maud has only just ended.</summary>
    [Fact]
    public void WhoeverHasListenedDoesNotWait()
    {
        IslandOfThreeStones().AddDestroyableTileProgress();
        _run.Run(.5);
        Assert.Equal(["LocationCompletion"], _opened);
    }

    /// <summary>What waits can be taken at once, where its star glows; else a tap there tells about the place.</summary>
    [Fact]
    public void AStarThatGlowsOpensWhatWaits()
    {
        var island = IslandOfThreeStones();
        var glow = _run.Host.Root.AllBelow<WaitingRewardBehaviour>(inactive: true)[0];
        bool Glows() => glow.Object.AllBelow<Image>().Exists(static i => i.Object.Name == "art/glow");
        _run.Tap(_play.OnScreen(3, 3));
        _run.Run(.5);
        Assert.False(Glows());
        island.AddDestroyableTileProgress();
        _run.Run(.5);
        Assert.True(Glows());
        _run.Tap(((RectTransform)glow.Transform).Center);
        _run.Run(.2);
        Assert.Equal(["LocationCompletion"], _opened);
        TakeAll();
        Assert.False(Glows());
        _run.Tap(((RectTransform)glow.Transform).Center);
        _run.Run(.2);
        Assert.Equal(["LocationCompletion", "Location"], _opened);
    }

    /// <summary>Several finds of one moment open the bag together.</summary>
    [Fact]
    public void WhatOpensIsToldOnce()
    {
        List<UiLockNameEnum> told = [];
        _play.Context.EventAggregator.Register<UiUnlockedEvent>(e => told.Add(e.Name));
        foreach (int find in new[] { 101, 104, 101 })
            _play.Model.MaterialsModel.AddMaterial(find, 1, MaterialsSourceTypeEnum.PICKUP);
        _run.Run(1);
        Assert.Equal([UiLockNameEnum.inventory_button], told);
    }
}
