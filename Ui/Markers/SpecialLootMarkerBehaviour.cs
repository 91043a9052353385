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

    private readonly List<ResourceBehaviour> _rewards = [];
    private SceneObject _rewardsContent = null!;
    private GraphController _animGraphController = null!;
    private bool _isExpected;

    /// <param name="isExpected">the counters wait for it</param>
    public void Init(IEnumerable<ItemVO> items, bool isExpected = false)
    {
        _isExpected = isExpected;
        foreach (var old in _rewardsContent.Children.ToArray()) old.Destroy();
        _rewards.Clear();
        foreach (var item in items)
        {
            if (!Context.GameModelContext.MaterialsModelReadOnly.CanBeShown(item.Value)) continue;
            var card = new UiBuilder(_rewardsContent).RewardCard(Place.At(0, 0, 120, 128));
            card.Init(item, showAmount: true);
            _rewards.Add(card);
        }
        _animGraphController.Stop();
        _animGraphController.On("OnInitComplete", _ => LetFly());
        _animGraphController.On("OnComplete", _ => DestroyMarker());
        _animGraphController.Run("StartAnimation", _rewardsContent.Transform, "OnInitComplete", "OnComplete");
    }

    private void LetFly()
    {
        foreach (var reward in _rewards)
            Context.MarkerManager.CreateMarker<MultiLootMarkerBehaviour>(new Vector3(((RectTransform)reward.Transform).Center, 0), false,
                MarkerManager.MarkerLayer.TOP).Init(reward.ItemVO, _isExpected);
        _isExpected = false;
    }

    /// <summary>Cut off before anything has flown.</summary>
    protected override void OnDestroy()
    {
        if (_isExpected && Context != null) foreach (var reward in _rewards) Context.LootFloatManager.Land(reward.ItemVO);
    }
}
