using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Markers;

/// <summary>Something that was found: it hops out of where it was, flies to the counter that gets it, and says that it has arrived.</summary>
public sealed class LootMarkerBehaviour : MarkerBaseBehaviour
{
    /// <summary>The throw is reckoned in larger units than it is seen in, so that two finds part but none leaves the screen.</summary>
    private const float Reach = 500, SeenReach = .24f;

    public static readonly Template<LootMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/Loot", root =>
    {
        var marker = root.Add<LootMarkerBehaviour>();
        var room = new UiBuilder(root).Box("Throw", Place.Center(0, 0), t => marker.Container = t.Box("Container", Place.Center(0, 0), c =>
            c.Box("Seen", Place.Center(0, 0), s =>
            {
                marker.LootImage = s.Part<Image>("Loot", Place.Center(64, 64), i => (i.KeepAspect, i.Catches) = (true, false));
                s.Piece("card", Place.Center(36, 32, 26, -26), card => marker.Text = card.Label("", Styles.Number with { Size = 26 }, Place.Fill(4, 0, 4, 1), Align.Center)).Catches = false;
            }).LocalScale = new(1 / SeenReach)));
        room.LocalScale = new(SeenReach);
        return marker;
    });

    private ItemVO _item;
    private bool _isExpected;
    private float _timePassedAnimationBounce, _animationBounceX;

    public Transform? Container { get; set; }
    public Image? LootImage { get; set; }
    private Label Text { get; set; } = null!;

    /// <summary>Up, down, and once more a little.</summary>
    public Curve AnimationBounceCurve { get; set; } = new() { Keys = [new(0, 0, 0, 6), new(.34f, 1), new(.68f, 0, -6, 2.6f), new(.84f, .2f), new(1, 0, -2.6f)] };
    public Curve AnimationBounceRotationCurve { get; set; } = new() { Keys = [new(0, 0, 0, 1.8f), new(.68f, 1, 1.2f), new(1, 1)] };
    public float AnimationBounceHeight { get; set; } = 90 / SeenReach;
    public float AnimationBounceDuration { get; set; } = .6f;

    /// <param name="isExpected">its counter waits for it</param>
    public void Init(ItemVO item, bool isExpected = false)
    {
        (_item, _isExpected) = (item, isExpected);
        if (item.Amount == 0)
        {
            DestroyMarker();
            return;
        }
        if (LootImage.Alive()) Context.AssetManager.SetItemVoSpriteUI(LootImage, item);
        Text.Text = Styles.Thousands(item.Amount);
        ((RectTransform)Text.Transform.Parent!).Width = 20 + TextLayout.Measure(Text.Text, Text.Style).X;
    }

    protected override void OnCreate()
    {
        _animationBounceX = (Host.Random.NextSingle() * 2 - 1) * Reach;
        Context.SoundManager.PlayOneShotUI("sounds-ui/find_bounce.asset");
    }

    protected override void OnDestroy() => Land();

    private void Land()
    {
        if (_isExpected) Context?.LootFloatManager.Land(_item);
        _isExpected = false;
    }

    protected override void Update() => AnimateBounce();

    private void AnimateBounce()
    {
        if (Container?.Object.Alive() != true || !LootImage.Alive())
        {
            Enabled = false;
            OnAnimationComplete();
            Log.Error("LootMarker null object reference! Something is wrong");
            return;
        }
        float t = AnimationBounceDuration > 0 ? _timePassedAnimationBounce / AnimationBounceDuration : 1;
        if (t >= 1)
        {
            AnimateFlyToInv(Context.LootFloatManager.GetLootTargetPosition(_item));
            Enabled = false;
            return;
        }
        Container.LocalPosition = new(t * _animationBounceX, AnimationBounceCurve.At(t) * AnimationBounceHeight, 0);
        LootImage.Transform.LocalRotation = Space.Turn(0, 0, AnimationBounceRotationCurve.At(t) * -360);
        _timePassedAnimationBounce += Host.Clock.Delta;
    }

    private void AnimateFlyToInv(Vector3 targetPos)
    {
        Container!.FlyTo(targetPos).Done(OnAnimationComplete);
        LootImage!.Transform.TurnTo(Space.Turn(0, 0, -40), LootFlight.Duration);
    }

    private void OnAnimationComplete()
    {
        DestroyMarker();
        Land();
        Context.SoundManager.PlayOneShotUI("sounds-ui/find_arrive.asset");
        TriggerEvent(new ResourceBehaviour.ResourceArrivedToUIElement(_item));
    }
}
