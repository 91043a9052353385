using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Markers;

/// <summary>Which finds a target takes: the material of that number, or all that have no target of their own.</summary>
public enum LootFloatTargetType
{
    NONE = -1,
    ALL = 0,
    XP = MaterialIdEnum.XP,
    GEM = MaterialIdEnum.GEM,
    ENERGY = MaterialIdEnum.ENERGY,
    FAME = MaterialIdEnum.FAME,
    SHARD = MaterialIdEnum.SHARD,
    SHARD_CHAPTER_2 = MaterialIdEnum.SHARD_CHAPTER_2,
    DUST = MaterialIdEnum.DUST,
    COINS = MaterialIdEnum.COINS,
}

/// <summary>Makes a counter the goal of what flies.</summary>
public sealed class LootFloatTargetBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const float PageRight = 96;

    private Group _canvasGroup = null!;
    private Tween? _tweener;
    private bool _isBesidePage;

    public LootFloatTargetType TargetType { get; set; }

    /// <summary>Hidden, and shown only while something flies to it.</summary>
    public bool IsDefault { get; set; }

    /// <summary>Where exactly things land; else in the middle of it.</summary>
    public RectTransform? Spot { get; set; }

    public RectTransform GetUiRect() => (RectTransform)Transform;

    public Vector3 Position => new((Spot ?? GetUiRect()).Center, 0);

    protected override void OnCreate()
    {
        _canvasGroup = Object.Get<Group>() ?? Object.Add<Group>(g => g.Alpha = IsDefault ? 0 : 1);
        if (IsDefault)
            Context.LootFloatManager.RegisterDefaultLootFloatTarget(this);
    }

    protected override void OnEnable()
    {
        if (!IsDefault)
            Context.LootFloatManager.ActivateLootFloatTarget(this);
    }

    protected override void OnDisable()
    {
        if (!IsDefault)
            Context?.LootFloatManager.DeactivateLootFloatTarget(this);
    }

    /// <summary>The same counter in a lower layer stays where it is, and this one covers it.</summary>
    public void StandOver(LootFloatTargetBehaviour other)
    {
        if (_isBesidePage)
            return;
        Span<Vector2> corners = stackalloc Vector2[4];
        other.GetUiRect().GetCorners(corners);
        Transform.Position = new(
            Vector2.Lerp(corners[0], corners[2], .5f) + (corners[2] - corners[0]) * (GetUiRect().Pivot - new Vector2(.5f)),
            0
        );
    }

    /// <summary>What it takes of the head of a page, with the gap to the next one.</summary>
    public float RoomBesidePage => _isBesidePage ? GetUiRect().Width + 16 : 0;

    /// <summary>
    /// A page has counters of its own in the left corner: what flies to others finds them at its right, before the way out.
    /// </summary>
    /// <param name="taken">the room of those that stand there already; null: there is no such page</param>
    public void StandBesidePage(float? taken)
    {
        if (Object.Get<WindowShape>() is not { } shape)
            return;
        Object.Active = true; // the first time it arranges itself
        shape.Arrange();
        _isBesidePage = taken != null;
        if (taken is { } room && !WindowShape.IsTall(Host))
            GetUiRect().Set(Place.TopRight(PageRight + room, 16, 0, 56));
        if (Object.Get<Counter>() is { } counter)
            counter.Text = counter.Text; // which makes it as wide as it has to be
    }

    public void FadeIn()
    {
        _tweener?.Kill();
        Object.Active = true;
        _tweener = _canvasGroup.FadeTo(1, .5f);
    }

    public void FadeOut(float seconds = 1)
    {
        _tweener?.Kill();
        _tweener = _canvasGroup.FadeTo(0, seconds).Done(() => Object.Active = false);
    }
}
