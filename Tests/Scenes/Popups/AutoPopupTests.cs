using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Map;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Location;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;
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

    /// <summary>So that this is not the first one.</summary>
    private void HasEmptiedAnother()
    {
        _play.Model.MapModel.CreateMapIslandData(new(2));
        var emptied = _play.Model.MapModel.GetMapIslandData(new(2))!;
        emptied.DestroyableTileProgressCurrent = emptied.DestroyableTileProgressTotal;
        emptied.ChestTileProgressCurrent = emptied.ChestTileProgressTotal;
        emptied.ArtifactPartTileProgressCurrent = emptied.ArtifactPartTileProgressTotal;
    }

    private static void DigEverything(MapIslandData island)
    {
        for (int i = 0; i < 3; i++)
            island.AddDestroyableTileProgress();
    }

    /// <summary>Takes what is offered, with two taps where one is enough, until nothing comes any more.</summary>
    private void TakeAll()
    {
        for (int calm = 0; calm < 6; calm++)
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
        model.MaterialsModel.AddMaterial((int)MaterialIdEnum.XP, 40, MaterialsSourceTypeEnum.PICKUP); // two levels
        BringGifts("first", "second");
        Arrive();
        HasEmptiedAnother();
        DigEverything(IslandOfThreeStones());
        TakeAll();
        Assert.Equal(["LocationCompletion", "LevelUp", "GiftClaim", "GiftClaim", "LevelUp"], _opened);
        Assert.Equal(3, model.PlayerModelReadOnly.Level);
        Assert.Empty(model.GiftModelReadOnly.GetGifts());
    }

    /// <summary>Whoever asks while a scene plays has asked, and may tap on something else before it is over.</summary>
    [Fact]
    public void ThanksThatWereAskedForComeAfterTheScene()
    {
        HasEmptiedAnother();
        DigEverything(IslandOfThreeStones());
        _run.Step();
        _play.Context.IngameManager.HideUI(HideUISourceType.SPEECH_POPUP, stripes: false);
        Assert.True(PopupQueueBehaviour.OpenNow());
        _run.Step();
        _run.Tap(new Vector2(5, 5));
        _run.Run(.5);
        _play.Context.IngameManager.ShowUI(HideUISourceType.SPEECH_POPUP);
        _run.Run(.5);
        Assert.Equal(["LocationCompletion"], _opened);
    }

    /// <summary>Whoever leaves takes what they have won where they won it; an offer holds nobody up.</summary>
    [Fact]
    public void RewardsAreTakenOnTheWayOut()
    {
        int left = 0;
        BringOffer(1);
        PopupQueueBehaviour.Leave(() => left++);
        Assert.Equal(1, left);
        _play.Model.MaterialsModel.AddMaterial((int)MaterialIdEnum.XP, 40, MaterialsSourceTypeEnum.PICKUP); // two levels
        DigEverything(IslandOfThreeStones());
        _run.Run(.1);
        PopupQueueBehaviour.Leave(() => left++);
        _run.Run(.5);
        Assert.Equal(1, left);
        TakeAll();
        Assert.Equal(["LocationCompletion", "LevelUp", "LevelUp"], _opened);
        Assert.Equal((2, 3), (left, _play.Model.PlayerModelReadOnly.Level));
    }

    /// <summary>Also for whoever was thanked a minute ago; nothing is paid behind a popup.</summary>
    [Fact]
    public void EveryPlaceIsCelebrated()
    {
        HasEmptiedAnother();
        var island = IslandOfThreeStones();
        BringGifts("first");
        _run.Run(1);
        TakeAll();
        _play.Context.IngameManager.HideUI(HideUISourceType.PREMIUM_CHEST, stripes: false);
        DigEverything(island);
        _run.Run(2);
        Assert.Empty(island.ClaimedCompletionStarRewards);
        _play.Context.IngameManager.ShowUI(HideUISourceType.PREMIUM_CHEST);
        _run.Run(9);
        TakeAll();
        Assert.Equal(3, island.ClaimedCompletionStarRewards.Count);
        Assert.Equal(["GiftClaim", "LocationCompletion"], _opened);
    }

    /// <summary>The others hang on the way to the wagon.</summary>
    [Fact]
    public void OneOfferOpensInARun()
    {
        foreach (int offer in new[] { 1, 2 })
        {
            BringOffer(offer);
            Arrive();
            _run.Run(9);
            _play.Context.PopupManager.CloseAll();
        }
        Assert.Equal(["SpecialOffer"], _opened);
    }

    /// <summary>It comes with the presents; what somebody wants to sell comes after that.</summary>
    [Fact]
    public void ALetterComesBeforeAnOffer()
    {
        BringOffer(1);
        BringLetter();
        _run.Run(2);
        Assert.Equal(["MessageBoard"], _opened);
        _play.Context.PopupManager.CloseAll();
        _run.Run(9);
        Assert.Equal(["MessageBoard", "SpecialOffer"], _opened);
    }

    /// <summary>The player goes elsewhere while a letter waits: afterwards it doesn't grow dark for nothing.</summary>
    [Fact]
    public void ALetterWaitsOnce()
    {
        BringLetter();
        _play.Context.EventAggregator.Trigger(new OnScreenChangedEvent(ScreenEnum.Camp, ScreenEnum.InGame));
        _run.RunUntil(() => _opened.Count > 0);
        Assert.False(PopupQueueBehaviour.IsAnyDue);
    }

    /// <summary>An offer has waited for long when a present comes: that one still grows dark first, so that nobody taps into it.</summary>
    [Fact]
    public void WhatOvertakesAnOfferComesAsSlowly()
    {
        BringOffer(1);
        _run.Run(4);
        BringGifts("first");
        _run.Run(.4);
        Assert.Empty(_opened);
        _run.Run(.4);
        Assert.Equal(["GiftClaim"], _opened);
    }

    /// <summary>A letter holds nobody up; and of two ways only the last one is gone.</summary>
    [Fact]
    public void WhoeverLeavesGoesWhereTheyWantedLast()
    {
        var went = new List<string>();
        BringLetter();
        PopupQueueBehaviour.Leave(() => went.Add("with a letter"));
        BringGifts("first");
        _run.Run(.1);
        PopupQueueBehaviour.Leave(() => went.Add("first"));
        _run.RunUntil(() => _opened.Count > 0);
        PopupQueueBehaviour.Leave(() => went.Add("second"));
        _play.Context.PopupManager.CloseAll(); // the letter
        _run.Run(2);
        TakeAll();
        _run.Run(1);
        Assert.Equal(["with a letter", "second"], went);
    }

    private void BringLetter() =>
        _play.Model.MessageBoardModel.UpdateMessage(
            new()
            {
                Id = new("news"),
                Title = "News",
                Body = "The wagon has a new awning.",
                AvailableTo = _play.Model.ServerTime.AddDays(1),
            }
        );

    private void BringOffer(int offer) =>
        _play.Model.ShopModel.UpdateSpecialOffer(
            new()
            {
                SpecialOfferDefinitionId = offer,
                ExpireAt = _play.Model.ServerTime.AddDays(1),
                SpecialOfferPacks = [new() { DefinitionId = offer }],
            }
        );

    private void BringGifts(params string[] gifts)
    {
        foreach (string gift in gifts)
            _play.Model.GiftModel.AddGift(new(new(gift), new([new(MaterialIdEnum.COINS, 3)])));
    }

    /// <summary>Whoever does one thing after the other is not held up; when they look on, it comes.</summary>
    [Fact]
    public void NothingOpensBetweenTwoTaps()
    {
        void Tap(int x) => _run.Tap(_play.OnScreen(x, 3));
        Tap(3);
        BringGifts("first");
        for (int i = 0; i < 8; i++)
        {
            _run.Run(i % 2 == 0 ? .5 : 1);
            Tap(3 + i % 2);
        }
        _run.Run(.9);
        Assert.Empty(_opened);
        _run.Run(3); // they had to walk a step
        Assert.Equal(["GiftClaim"], _opened);
    }

    /// <summary>Maud has only just ended, and it may have been something sad.</summary>
    [Fact]
    public void WhoeverHasListenedHasABreath()
    {
        BringGifts("first");
        _run.Run(.6);
        Assert.Empty(_opened);
        _run.Run(1);
        Assert.Equal(["GiftClaim"], _opened);
    }

    /// <summary>Before a popup it grows dark. Whoever presses in that half second wanted something else, and gets it before the popup.</summary>
    [Theory]
    [InlineData("at rest", 0), InlineData("at rest", 14), InlineData("at rest", 27), InlineData("after a talk", 0)]
    [InlineData("after a talk", 27), InlineData("after another", 0), InlineData("after another", 18)]
    public void WhoeverPressesWhileItGrowsDarkIsServedFirst(string moment, int frames)
    {
        if (moment == "at rest")
            _run.Run(2);
        BringGifts("first", "second");
        if (moment == "after another")
        {
            _run.RunUntil(() => _opened.Count == 1);
            _run.Tap("Take it");
            _run.RunUntil(() => !_play.Context.PopupManager.IsAnyVisibleInstance());
            _opened.Clear();
        }
        var stone = _play.Location.GetTileSessionData(new("stone4x1"))!;
        var dusk = _run.Host.Root.AllBelow<Image>().Find(static i => i.Object.Name == "Dusk")!;
        _run.RunUntil(() => dusk.Alpha > 0);
        _run.Step(frames);
        _run.Tap(_play.OnScreen(4, 1, .3f));
        _run.RunUntil(() => _opened.Count > 0);
        Assert.True(stone.IsDestroyed);
    }

    /// <summary>
    /// What has just been set going is seen before the next thank-you covers it: a gate, a step that still waits for its time, what comes of
    /// a popup. Something that never ends holds nobody up for ever.
    /// </summary>
    [Theory, InlineData("open_door", 0, 1), InlineData("hide_asset", 1, 1), InlineData("", 1, 1), InlineData("", 1000, 11)]
    public void NothingOpensOverWhatStillHappens(string what, float delay, double comesAfter)
    {
        BringGifts("first", "second");
        _run.Run(4);
        var row = new LocationActionDefinition
        {
            Id = "any",
            NameString = what,
            TileIdRaw = "gate",
        };
        if (what == "")
            _play.View.QueueManager.Do(delay, static () => { });
        else
            _play.View.QueueManager.Begin([
                ScriptedActions.Get(what)!.Create(_play.View.ActionParameters with { ActionDefinition = row, Delay = delay }),
            ]);
        _run.Tap("Take it");
        _run.Run(.9);
        Assert.Single(_opened);
        _run.Run(comesAfter);
        Assert.Equal(["GiftClaim", "GiftClaim"], _opened);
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
        DigEverything(island);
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
}
