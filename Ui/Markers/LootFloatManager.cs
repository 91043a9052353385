using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Markers;

/// <summary>Knows where finds fly to, and how many are on their way. The targets of the scene are kept by its component.</summary>
public sealed class LootFloatManager(PresentationContext context)
{
    /// <summary>Finds of that material count from now on.</summary>
    public readonly record struct LootLandedEvent(int MaterialId) : IEvent;

    private readonly Dictionary<int, int> _onTheWay = [];

    public LootFloatManagerBehaviour? ActiveBehaviour { get; private set; }

    public void RegisterBehaviour(LootFloatManagerBehaviour behaviour) => ActiveBehaviour = behaviour;

    public void RegisterDefaultLootFloatTarget(LootFloatTargetBehaviour target) => ActiveBehaviour?.RegisterDefaultLootFloatTarget(target);

    public void ActivateLootFloatTarget(LootFloatTargetBehaviour target) => ActiveBehaviour?.ActivateLootFloatTarget(target);

    public void DeactivateLootFloatTarget(LootFloatTargetBehaviour target) => ActiveBehaviour?.DeactivateLootFloatTarget(target);

    /// <summary>Of what the player already has, so much is still to be seen flying to its counter.</summary>
    public int OnTheWay(int materialId) => _onTheWay.GetValueOrDefault(materialId);

    public bool IsAnyOnTheWay
    {
        get
        {
            foreach (int amount in _onTheWay.Values)
                if (amount > 0)
                    return true;
            return false;
        }
    }

    /// <summary>Something begins its way; whoever lets it fly says when it has landed, also when it never arrives.</summary>
    public void Expect(ItemVO item)
    {
        if (item.Id == ItemType.Material)
            _onTheWay[item.Value] = OnTheWay(item.Value) + item.Amount;
    }

    public void Land(ItemVO item)
    {
        if (item.Id != ItemType.Material)
            return;
        _onTheWay[item.Value] = Math.Max(0, OnTheWay(item.Value) - item.Amount);
        context.EventAggregator.Trigger(new LootLandedEvent(item.Value));
    }

    /// <summary>In pixels of the screen.</summary>
    public Vector3 GetLootTargetPosition(ItemVO item) => ActiveBehaviour?.GetLootTargetPosition(item) ?? Vector3.Zero;
}

public static class LootFloatContext
{
    extension(PresentationContext context)
    {
        public LootFloatManager LootFloatManager => context.Find<LootFloatManager>() ?? context.Add(new LootFloatManager(context));
    }
}

/// <summary>
/// Chooses the target of each find: one in the topmost popup, else the counter that was shown last, else a hidden one that is
/// faded in for as long as things fly to it, else the one for everything.
/// </summary>
[Engine.Order(-100)]
public sealed class LootFloatManagerBehaviour : ThornEngineBehavior<PresentationContext>
{
    private sealed class LootFloatVisibleData(LootFloatTargetBehaviour behaviour)
    {
        public LootFloatTargetBehaviour Behaviour { get; } = behaviour;
        public float Time { get; set; } = TIME_ON_SCREEN;
    }

    private const float TIME_ON_SCREEN = 2;

    private readonly Dictionary<LootFloatTargetType, List<LootFloatTargetBehaviour>> _targetBehaviours = [],
        _defaultTargetBehaviours = [];
    private readonly Dictionary<LootFloatTargetType, LootFloatVisibleData> _defaultTargetVisibleData = [];

    protected override void OnCreate()
    {
        Context.LootFloatManager.RegisterBehaviour(this);
        RegisterEvent<OnPopupOpenedEvent>(OnPopupOpened);
        PopupQueueBehaviour.WaitsFor(static () => Context.LootFloatManager.IsAnyOnTheWay);
    }

    protected override void OnDestroy() => UnregisterEvent<OnPopupOpenedEvent>(OnPopupOpened);

    /// <summary>What has flown in is told; what opens now isn't covered by it.</summary>
    private void OnPopupOpened(OnPopupOpenedEvent _)
    {
        foreach (var visible in _defaultTargetVisibleData.Values)
            visible.Behaviour.FadeOut(.15f);
        _defaultTargetVisibleData.Clear();
    }

    internal void RegisterDefaultLootFloatTarget(LootFloatTargetBehaviour target)
    {
        Of(_defaultTargetBehaviours, target).Add(target);
        target.Object.Active = false;
    }

    internal void ActivateLootFloatTarget(LootFloatTargetBehaviour target)
    {
        var shown = Of(_targetBehaviours, target);
        if (!shown.Contains(target))
            shown.Add(target);
    }

    internal void DeactivateLootFloatTarget(LootFloatTargetBehaviour target) => Of(_targetBehaviours, target).Remove(target);

    private static List<LootFloatTargetBehaviour> Of(
        Dictionary<LootFloatTargetType, List<LootFloatTargetBehaviour>> targets,
        LootFloatTargetBehaviour target
    ) => targets.TryGetValue(target.TargetType, out var known) ? known : targets[target.TargetType] = [];

    internal Vector3 GetLootTargetPosition(ItemVO item)
    {
        bool hasOwn = item.Id == ItemType.Material && item.Value > 0 && Enum.IsDefined((LootFloatTargetType)item.Value);
        return GetBehaviourPosition(hasOwn ? (LootFloatTargetType)item.Value : LootFloatTargetType.ALL, isFallbackToInventory: true);
    }

    private Vector3 GetBehaviourPosition(LootFloatTargetType type, bool isFallbackToInventory)
    {
        bool isKnown = _targetBehaviours.TryGetValue(type, out var shown);
        var popup = Context.PopupManager.GetVisibleInstances().Where(static p => !p.IsClosing).MaxBy(static p => p.Object.Index);
        if (popup != null || !isKnown)
        {
            if (popup?.Object.AllBelow<LootFloatTargetBehaviour>().Find(t => t.TargetType == type) is { } inside)
                return inside.Position;
            if (_defaultTargetBehaviours.TryGetValue(type, out var hidden))
                return Show(type, hidden[^1]).Position;
        }
        if (shown is [.., var latest])
            return latest.Position;
        return isFallbackToInventory ? GetBehaviourPosition(LootFloatTargetType.ALL, false) : Vector3.Zero;
    }

    private LootFloatTargetBehaviour Show(LootFloatTargetType type, LootFloatTargetBehaviour target)
    {
        if (_defaultTargetVisibleData.TryGetValue(type, out var visible))
            visible.Time = TIME_ON_SCREEN;
        else
        {
            target.StandBesidePage(
                PageCountersBehaviour.Uppermost == null
                    ? null
                    : _defaultTargetVisibleData.Values.Sum(static v => v.Behaviour.RoomBesidePage)
            );
            _defaultTargetVisibleData.Add(type, new(target));
            StandOver(type, target);
            target.FadeIn();
        }
        return target;
    }

    private void StandOver(LootFloatTargetType type, LootFloatTargetBehaviour target)
    {
        if (_targetBehaviours.GetValueOrDefault(type) is [.., var covered])
            target.StandOver(covered);
    }

    protected override void Update()
    {
        // each cell costs lunch: who pushes something far sees what is left
        if (Context.IngameManager.IsDragging && _defaultTargetBehaviours.TryGetValue(LootFloatTargetType.ENERGY, out var lunch))
            Show(LootFloatTargetType.ENERGY, lunch[^1]);
        foreach (var (type, visible) in _defaultTargetVisibleData)
        {
            StandOver(type, visible.Behaviour); // with its first find the counter below has only just come
            visible.Time -= Host.Clock.Delta;
            if (visible.Time >= 0)
                continue;
            visible.Behaviour.FadeOut();
            _defaultTargetVisibleData.Remove(type);
        }
    }
}
