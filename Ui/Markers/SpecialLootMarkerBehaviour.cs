/*
 * Lays out a reward as a row of cards, plays a graph animation over them and then sends each item
 * off as a loot marker of its own. Init fills _rewards and starts the graph, whose events drive
 * the rest: CountUp raises halved amounts, LetFly creates the flying markers, and OnComplete
 * destroys this one. _isExpected records whether the counters are still owed the loot. LetFly
 * passes that debt on, and OnDestroy settles it if the marker goes before then.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Markers;

/// <summary>Shows a whole reward, card by card, before all of it flies to its counters.</summary>
public sealed class SpecialLootMarkerBehaviour : MarkerBaseBehaviour
{
    public static readonly Template<SpecialLootMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/SpecialLoot", root =>
    {
        var marker = root.Add<SpecialLootMarkerBehaviour>();
        marker._rewardsContent = new UiBuilder(root).Row(Place.Center(0, 128), 12, static _ => { }, row => row.FitsWidth = true).Object;
        marker._animGraphController = root.Add<GraphController>(g => g.Address = "Animations/Rewards");
        return marker;
    });

    /// <summary>
    /// Item keeps the full amount while its card may show less, so the flight and OnDestroy use
    /// Item and never what the card says.
    /// </summary>
    private readonly List<(ResourceBehaviour Card, ItemVO Item)> _rewards = [];
    private SceneObject _rewardsContent = null!;
    private GraphController _animGraphController = null!;
    private bool _isExpected;

    /// <param name="isExpected">the counters wait for it</param>
    /// <param name="isDoubled">by a show: half of it stands there first, and counts up</param>
    /// <param name="middle">where it goes before it flies; null: it stays where it is</param>
    public void Init(IEnumerable<ItemVO> items, bool isExpected = false, bool isDoubled = false, Vector2? middle = null)
    {
        _isExpected = isExpected;
        _rewardsContent.DestroyChildren();
        _rewards.Clear();
        foreach (var item in items)
        {
            // An item skipped here gets no card and no entry in _rewards, so it neither flies nor
            // lands.
            if (!Context.GameModelContext.MaterialsModelReadOnly.CanBeShown(item))
                continue;
            var card = new UiBuilder(_rewardsContent).RewardCard(Place.At(0, 0, 120, 128));
            card.Object.Get<Image>()!.Catches = false; // the next thing to take may lie behind it
            // With isDoubled, an item of 10 that can be doubled starts as a card of 5, and CountUp
            // later takes it to 10. The others show their full amount at once, and CountUp passes
            // over them.
            card.Init(isDoubled && item.CanBeDoubledByVideoAd ? item with { Amount = item.Amount / 2 } : item, showAmount: true);
            _rewards.Add((card, item));
        }
        _animGraphController.Stop();
        // The handlers stand before Run, so none of the graph's events can come too early for
        // them.
        _animGraphController.On("OnResourceAnimationComplete", _ => CountUp());
        _animGraphController.On("OnInitComplete", _ => LetFly());
        _animGraphController.On("OnComplete", _ => DestroyMarker());
        var run = new GraphData(_rewardsContent.Transform) { ["DoubledReward"] = isDoubled };
        if (middle is { } end)
            run["EndPosition"] = new Vector3(end, 0);
        _animGraphController.Run("StartAnimation", run, "OnInitComplete", "OnComplete");
    }

    private void CountUp()
    {
        foreach (var (card, item) in _rewards)
            if (card.ItemVO.Amount < item.Amount)
                card.InterpolateAmount(card.ItemVO.Amount, item.Amount);
    }

    private void LetFly()
    {
        foreach (var (card, item) in _rewards)
            Context
                .MarkerManager.CreateMarker<MultiLootMarkerBehaviour>(
                    new Vector3(((RectTransform)card.Transform).Center, 0),
                    false,
                    MarkerManager.MarkerLayer.TOP
                )
                .Init(item, _isExpected);
        // The new markers carry the expectation from here on. Were it still set, OnDestroy would
        // land the same items a second time.
        _isExpected = false;
    }

    /// <summary>Cut off before anything has flown.</summary>
    protected override void OnDestroy()
    {
        if (_isExpected && Context != null)
            foreach (var (_, item) in _rewards)
                Context.LootFloatManager.Land(item);
    }
}
