/*
 * Carries one find from the place where it was made to the counter that takes it. Init sets the
 * item and a queue number, Update then adds up the time and lets Rise place the picture, until the
 * marker switches itself off and flies to the target that LootFloatManager names.
 * OnAnimationComplete ends the flight with a sound and an event. InitGiven runs the other way,
 * from the counter to the owner, and does without Update. Where a counter waits for the item, Land
 * has to report it exactly once, whether the marker arrives or is destroyed before.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Markers;

/// <summary>
/// Something that was found: it rises over the place where it was, beside what else was found there, is held up for a moment, flies to the
/// counter that gets it, and says that it has arrived.
/// </summary>
public sealed class LootMarkerBehaviour : MarkerBaseBehaviour
{
    /// <summary>
    /// Lengths are in units of the canvas, times in seconds. Between delays each further marker at
    /// the same place: number 2 starts to rise at .24, is up at .59 and leaves at 1.39.
    /// </summary>
    private const float Apart = 92,
        High = 158,
        Between = .12f,
        RiseTime = .35f,
        Shown = 1.15f;

    public static readonly Template<LootMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/Loot", root =>
    {
        var marker = root.Add<LootMarkerBehaviour>();
        marker.Container = new UiBuilder(root).Box("Container", Place.Center(0, 0), c =>
        {
            marker.LootImage = c.Part<Image>("Loot", Place.Center(64, 64), i => (i.KeepAspect, i.Catches) = (true, false));
            c.Piece("card", Place.Center(36, 32, 26, -26), card =>
                marker.Text = card.Label("", Styles.Number with { Size = 26 }, Place.Fill(4, 0, 4, 1), Align.Center)
            ).Catches = false;
        });
        return marker;
    });

    private ItemVO _item;
    private bool _isExpected;
    private int _number;
    private float _time;
    /// <summary>
    /// Stays null until the first Rise after time has passed, and is then kept, so that a marker
    /// doesn't change sides while it is shown.
    /// </summary>
    private int? _side;

    public Transform? Container { get; set; }
    public Image? LootImage { get; set; }
    private Label Text { get; set; } = null!;

    /// <param name="isExpected">its counter waits for it</param>
    public void Init(ItemVO item, bool isExpected = false)
    {
        (_item, _isExpected) = (item, isExpected);
        // Only zero ends here; a negative amount is shown like any other.
        if (item.Amount == 0)
        {
            DestroyMarker();
            return;
        }
        Show(item);
        var place = GetOwnerPosition();
        // Counts the others at this place that are still in the first .575 seconds of their time.
        // Those already flying, and those from InitGiven, are disabled and don't count. The first
        // find gets 0, the next 1.
        _number = Context
            .MarkerManager.GetMarkers<LootMarkerBehaviour>()
            .Count(m => m != this && m.Enabled && m._time < Shown / 2 && Vector3.DistanceSquared(m.GetOwnerPosition(), place) < 1);
        // Sets the start of the movement at once, so the picture isn't seen at full size before
        // the first Update.
        Rise();
    }

    /// <summary>The way back: out of the bag, into the hands of whoever asked for it.</summary>
    public void InitGiven(ItemVO item)
    {
        const float Flight = .7f,
            Held = .9f,
            Taken = .25f;
        // Update would otherwise count the time and send the item off to the counter.
        Enabled = false;
        Show(item);
        var bag = Context.LootFloatManager.GetLootTargetPosition(item);
        // The goal is worked out anew at each step, so it follows a marker that moves. Flight,
        // pause and shrinking take .7 + .9 + .25 = 1.85 seconds.
        Host.Animate(0, 1, Flight, t => Container!.Position = Vector3.Lerp(bag, Transform.PointOut(new(0, High, 0)), t), Container)
            .Ease(Ease.InOutQuad)
            .Done(() => Container!.ScaleTo(0, Taken).Delay(Held).Done(DestroyMarker));
    }

    private void Show(ItemVO item)
    {
        if (LootImage.Alive())
            Context.AssetManager.SetItemVoSpriteUI(LootImage, item);
        Text.Text = Styles.Thousands(item.Amount);
        ((RectTransform)Text.Transform.Parent!).Width = 20 + TextLayout.Measure(Text.Text, Text.Style).X;
    }

    protected override void OnCreate() => Context.SoundManager.PlayOneShotUI("sounds-ui/find_bounce.asset");

    /// <summary>
    /// A marker removed before it arrives must still report, or the count in LootFloatManager would
    /// never go down and popups would go on waiting.
    /// </summary>
    protected override void OnDestroy() => Land();

    private void Land()
    {
        if (_isExpected)
            Context?.LootFloatManager.Land(_item);
        // Makes a second call do nothing: both OnAnimationComplete and OnDestroy come here.
        _isExpected = false;
    }

    protected override void Update()
    {
        if (Container?.Object.Alive() != true || !LootImage.Alive())
        {
            // Ends as if it had arrived, so that a counter doesn't wait for a picture that is
            // gone.
            Enabled = false;
            OnAnimationComplete();
            Log.Error("LootMarker null object reference! Something is wrong");
            return;
        }
        _time += Host.Clock.Delta;
        if (_time < Shown + Between * _number)
        {
            Rise();
            return;
        }
        // Must come before the flight, or the next Update would start another. The target is asked
        // for only now, since the counters on show may have changed during the rise.
        Enabled = false;
        AnimateFlyToInv(Context.LootFloatManager.GetLootTargetPosition(_item));
    }

    private void Rise()
    {
        float t = Math.Clamp((_time - Between * _number) / RiseTime, 0, 1);
        if (_time > 0)
            _side ??= Side();
        Container!.LocalPosition = new Vector3((_side ?? 0) * Apart, High, 0) * Ease.OutBack(t);
        Container.LocalScale = new(MathF.Max(.01f, Ease.OutQuad(t)));
    }

    /// <summary>
    /// The first stands over the place, the others take turns on its right and left; at the edge of the window they all stand on the inner
    /// side.
    /// </summary>
    private int Side()
    {
        const float Room = 1.6f * Apart;
        var window = Host.Get<Application>().Size;
        float at = Transform.Position.X,
            room = Room * Canvas.ScaleFor(window);
        // Near an edge the numbers 1, 2, 3 become steps inward: -1, -2, -3 at the right, 1, 2, 3
        // at the left. Elsewhere 0, 1, 2, 3, 4 become 0, 1, -1, 2, -2. Rise multiplies the step by
        // Apart.
        return at > window.X - room ? -_number
            : at < room ? _number
            : (_number + 1) / 2 * (_number % 2 == 0 ? -1 : 1);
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
