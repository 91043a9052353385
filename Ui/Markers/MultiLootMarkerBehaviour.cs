/*
 * Shows one reward as up to ten pictures that spread out and then fly to the counter together.
 * Init makes the pictures and calls Burst, which Update repeats until AnimationDuration is over;
 * Fly then sends them off and Arrive ends it. The pictures only stand for the amount:
 * LootFloatManager is told once, of the whole item, by Land.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Markers;

/// <summary>A handful of one thing bursts out and flies to its counter: how popups give what they promised.</summary>
public sealed class MultiLootMarkerBehaviour : MarkerBaseBehaviour
{
    /// <summary>
    /// An amount of 3 gives three pictures, 25 gives ten.
    /// </summary>
    private const int Most = 10;

    public static readonly Template<MultiLootMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/MultiLoot", root =>
    {
        var marker = root.Add<MultiLootMarkerBehaviour>();
        marker.ContentHolder = new UiBuilder(root).Box("Content", Place.Center(0, 0)).Object;
        return marker;
    });

    private readonly List<(Image Image, Vector3 Place)> _lootImages = [];
    private ItemVO _item;
    private bool _isExpected;
    private float _timePassedAnimationBounce;

    private SceneObject ContentHolder { get; set; } = null!;
    /// <summary>
    /// The full width of the spread: each picture ends between -90 and 90 from the middle on both
    /// axes.
    /// </summary>
    public float AnimationRange { get; set; } = 180;
    /// <summary>
    /// In seconds; at zero or less the burst is left out and the pictures fly at once.
    /// </summary>
    public float AnimationDuration { get; set; } = .35f;

    /// <param name="isExpected">its counter waits for it</param>
    public void Init(ItemVO item, bool isExpected = false)
    {
        _isExpected = isExpected;
        if (item.Amount == 0)
        {
            DestroyMarker();
            return;
        }
        _item = item;
        // Amounts are above zero when they come from RewardFlight, so there is a first picture for
        // Fly to hang the arrival on.
        for (int i = 0; i < Math.Min(Most, item.Amount); i++)
        {
            var image = new UiBuilder(ContentHolder).Part<Image>("Loot", Place.Center(56, 56), p =>
                (p.KeepAspect, p.Catches) = (true, false)
            );
            Context.AssetManager.SetItemVoSpriteUI(image, item);
            _lootImages.Add((image, new Vector3(Offset(), Offset(), 0)));
        }
        Burst();
    }

    /// <summary>
    /// Reports the item even if the marker is removed before its pictures arrive; the flag in Land
    /// keeps that to one report.
    /// </summary>
    protected override void OnDestroy() => Land();

    private void Land()
    {
        if (_isExpected)
            Context?.LootFloatManager.Land(_item);
        _isExpected = false;
    }

    private float Offset() => (Host.Random.NextSingle() - .5f) * AnimationRange;

    protected override void Update() => Burst();

    private void Burst()
    {
        float t = AnimationDuration > 0 ? _timePassedAnimationBounce / AnimationDuration : 1;
        if (t >= 1)
        {
            // Stops Update, so the pictures are sent off only once.
            Enabled = false;
            Fly(Context.LootFloatManager.GetLootTargetPosition(_item));
            return;
        }
        foreach (var (image, place) in _lootImages)
            image.Transform.LocalPosition = place * CurveHelper.EaseInOut(t);
        // Added after placing them, so the first call, from Init, sets the pictures at the start
        // of the curve.
        _timePassedAnimationBounce += Host.Clock.Delta;
    }

    private void Fly(Vector3 target)
    {
        foreach (var (image, _) in _lootImages)
        {
            image.Transform.TurnTo(Space.Turn(0, 0, -40), LootFlight.Duration);
            var flight = image.Transform.FlyTo(target);
            // Only the first picture reports back; otherwise Arrive would run up to ten times.
            if (image == _lootImages[0].Image)
                flight.Done(Arrive);
        }
    }

    /// <summary>All at once, and the counter hears of each.</summary>
    private void Arrive()
    {
        DestroyMarker();
        Land();
        Context.SoundManager.PlayOneShotUI("sounds-ui/find_arrive.asset");
        // Every event carries the whole item, not a share: 25 of something lands once as 25, then
        // sends ten events.
        foreach (var _ in _lootImages)
            TriggerEvent(new ResourceBehaviour.ResourceArrivedToUIElement(_item));
    }
}
