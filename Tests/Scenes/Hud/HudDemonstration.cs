/*
 * Walks through how finds, words and prices look on the screen, from a dug block to a row of buy
 * buttons. Walk builds its own place, which is why Build is empty, and yields a named shot between
 * timed runs. _play is set at the start of Walk and both Markers and Finds read through it, so
 * they can't be used earlier. The steps follow on from what the ones before left on the screen, so
 * changing a wait also changes the later pictures. HudTallDemonstration does the same walk at
 * another size.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Bag;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Popups;
using Quarrymoor.Ui.Screens;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Location.Actors;
using Quarrymoor.World.Markers;
using Xunit;

namespace Quarrymoor.Scenes.Hud;

/// <summary>A block is dug: lunch is spent, and what was found hops out and flies to its counter.</summary>
public class HudDemonstration : Demonstration
{
    private LocationPlay _play = null!;

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        _play = new LocationPlay(
            Host.Create("Place"),
            TestContent.Yard,
            materials: """
            {"MaterialDefinitionId":3,"Amount":34},{"MaterialDefinitionId":10002,"Amount":1240},{"MaterialDefinitionId":2,"Amount":86},{"MaterialDefinitionId":1,"Amount":6}
            """
        );
        _play.HearOut(Run);
        _play.Context.ScreenManager.ShowScreen(ScreenEnum.InGame);
        Run.Run(1);
        yield return "at rest";

        Run.Tap(_play.OnScreen(5, 1, .5f));
        // The first loot marker is the sign that the block has broken, however long the digging
        // takes up to the limit. Two steps later its tile must be inactive.
        Run.RunUntil(() => Finds.Count > 0, 8);
        Run.Step(2);
        Assert.False(((Component)_play.Tile("stone5x1")).Object.Active);
        Run.Run(.25);
        yield return "hop";
        // Together with the wait before, this is .9 after the hop began, when the find is still
        // under way; after that the walk waits for the marker to vanish.
        Run.Run(.65);
        yield return "flight";
        Run.RunUntil(() => Finds.Count == 0, 3);
        Run.Run(.1);
        yield return "arrival";

        var maud = _play.Context.MarkerManager.GetMarkers<SpeechBubbleMarkerBehaviour>()[0];
        maud.ShowFirstText(executedByPlayer: true);
        Run.Run(.5);
        yield return "in passing";

        Vector3 block = new(7, 0, 4);
        // Four finds start from the same block without a run in between, so the next two shots
        // show how they part.
        foreach (
            var item in new ItemVO[]
            {
                new(MaterialIdEnum.COINS, 20),
                new(MaterialIdEnum.GEM, 2),
                new(ItemType.Material, 101, 3),
                new(MaterialIdEnum.FAME, 5),
            }
        )
            Markers.ShowLoot(block, item);
        Markers.ShowRequirement(new Point(new(5, 1, 9)), new RewardVO(new ItemVO(ItemType.Material, 107, 1)));
        _play.Context.MarkerManager.CreateMarker<TextMarkerBehaviour>(new Vector3(3, 1, 3), true, MarkerManager.MarkerLayer.TOP).Init("-3");
        Run.Run(.3);
        yield return "a chest";
        Run.Run(.5);
        yield return "every find its own way";
        Run.Run(2);

        _play.Context.PopupManager.Open<BagPopupBehaviour>();
        // The place is given on the screen, not in the world, and follows Size: in the tall window
        // it is (360, 640).
        _play
            .Context.MarkerManager.CreateMarker<MultiLootMarkerBehaviour>(new Vector3(Size / 2, 0), false, MarkerManager.MarkerLayer.TOP)
            .Init(new(MaterialIdEnum.COINS, 25));
        Run.Run(.6);
        yield return "over a popup";
        Run.Run(1);
        _play
            .Context.MarkerManager.CreateMarker<SpecialLootMarkerBehaviour>(new Vector3(Size / 2, 0), false, MarkerManager.MarkerLayer.TOP)
            .Init([new(MaterialIdEnum.COINS, 40), new(MaterialIdEnum.GEM, 2), new(ItemType.Material, 102, 6)]);
        Run.Run(.9);
        yield return "a whole reward";
        Run.Run(.7);
        yield return "lets go";
        Run.Run(1);
        // The bag is still open from the steps before and would stand in the picture of the
        // prices.
        _play.Context.PopupManager.CloseAll();
        Host.Create("Prices")
            .AddCanvas("Prices", UIScene.Notices, ui => ui.Paper(560, 460, null, paper =>
                {
                    var (coins, brass, gems) = (
                        new ItemVO(MaterialIdEnum.COINS, 1200),
                        new ItemVO(ItemType.Material, 102, 6),
                        new ItemVO(MaterialIdEnum.GEM, 900)
                    );
                    paper.BuyButton(Place.Top(40, 440, 84)).Init(BuyButtonType.Preferred, [coins, brass], null);
                    var dear = paper.BuyButton(Place.Top(140, 280, 72));
                    dear.Init(BuyButtonType.Preferred, [gems], null);
                    // Prices[0] belongs to the gems handed to Init, so Init has to come first. The
                    // colour is set by hand and doesn't depend on what the player owns.
                    dear.Prices[0].SetNotEnoughColor();
                    // A button without prices shows just its text.
                    paper.BuyButton(Place.Top(228, 280, 72)).Init(BuyButtonType.Secondary, [], null, "Not now");
                    paper.BuyButton(Place.Top(316, 280, 72)).Init(BuyButtonType.Disabled, [coins], null, "Sold");
                }));
        Run.Run(.5);
        yield return "prices";
    }

    private ILocationMarkers Markers => _play.Context.Get<ILocationMarkers>();
    private List<LootMarkerBehaviour> Finds => _play.Context.MarkerManager.GetMarkers<LootMarkerBehaviour>();

    /// <summary>
    /// Gives ShowRequirement a fixed position without needing an object in the scene.
    /// </summary>
    private sealed class Point(Vector3 position) : ISceneTransform
    {
        public Vector3 Position => position;
    }
}

public sealed class HudTallDemonstration : HudDemonstration
{
    public override Vector2 Size => new(720, 1280);
}
