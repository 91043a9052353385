/*
 * Turns cinematic events into what lies over the screen: dark strips, an invisible blocker for
 * taps, and a coloured fade. Each behaviour builds its images in OnCreate, listens to its own
 * events until OnDestroy, and works without knowing the others. A fade therefore does not stop
 * taps by itself; that takes a lock event. Strips and fades first kill the running tween, so a new
 * request takes over from wherever the old one had got to.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Interface.Kit;
using Fade = Quarrymoor.Model.Location.Payloads.ActionPayloadCameraFade;

namespace Quarrymoor.World.Cinematics;

/// <summary>Two dark strips that come in while a story is told.</summary>
public sealed class CinematicsStripesBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const float Height = 72,
        Time = .35f;
    private Image _upper = null!,
        _lower = null!;

    protected override void OnCreate()
    {
        Object.With(ui =>
        {
            // Each strip waits just outside its edge and is 2 higher than the 72 it travels, so a
            // little of it stays beyond the edge when it is in.
            _upper = ui.Fill(Tint.Of(0x1A1014), new Place(new(0, 1), Vector2.One, new(.5f, 0), Vector2.Zero, new(4, Height + 2)));
            _lower = ui.Fill(Tint.Of(0x1A1014), new Place(Vector2.Zero, new(1, 0), new(.5f, 1), Vector2.Zero, new(4, Height + 2)));
        });
        _upper.Catches = _lower.Catches = false;
        RegisterEvent<OnCinematicsUIStripesEvent>(Change);
    }

    protected override void OnDestroy() => UnregisterEvent<OnCinematicsUIStripesEvent>(Change);

    private void Change(OnCinematicsUIStripesEvent e)
    {
        // The upper strip comes in downwards and the lower one upwards, hence the opposite signs
        // below; 0 sends both back to where they were built.
        float way = e.IsStripesVisible ? Height : 0;
        Host.Get<Tweens>().Kill(_upper.Rect);
        Host.Get<Tweens>().Kill(_lower.Rect);
        _upper.Rect.AnchorTo(new(0, -way), Time);
        _lower.Rect.AnchorTo(new(0, way), Time);
    }
}

/// <summary>Catches every tap while the player may do nothing.</summary>
public sealed class CinematicsLockControlBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Image _clickBlocker = null!;
    /// <summary>
    /// Kept apart because the two locks come and go independently: releasing one must not free the
    /// controls while the other still holds.
    /// </summary>
    private bool _cinematicsLock,
        _technicalLock;

    protected override void OnCreate()
    {
        // Fully transparent, so it blocks taps without being seen; Refresh switches the whole
        // object on and off.
        Object.With(ui => _clickBlocker = ui.Fill(Vector4.Zero, Place.Fill()));
        _clickBlocker.Object.Active = false;
        RegisterEvent<ChangeCinematicsLockControlEvent>(ChangeCinematicsLock);
        RegisterEvent<ChangeTechnicalLockControlEvent>(ChangeTechnicalLock);
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<ChangeCinematicsLockControlEvent>(ChangeCinematicsLock);
        UnregisterEvent<ChangeTechnicalLockControlEvent>(ChangeTechnicalLock);
    }

    private void ChangeCinematicsLock(ChangeCinematicsLockControlEvent e)
    {
        _cinematicsLock = e.IsControlLocked;
        Refresh();
    }

    private void ChangeTechnicalLock(ChangeTechnicalLockControlEvent e)
    {
        _technicalLock = e.IsControlLocked;
        Refresh();
    }

    private void Refresh() => _clickBlocker.Object.Active = _cinematicsLock || _technicalLock;
}

/// <summary>Covers the whole screen with a colour, and takes it away again.</summary>
public sealed class CinematicsFadeBehaviour : ThornEngineBehavior<PresentationContext>
{
    public readonly record struct OnCinematicsFadeEvent(
        Fade.CameraFadeTypeEnum CameraFadeType,
        bool IsSpeed,
        float Time,
        Fade.CameraFadeSpeedTypeEnum CameraFadeSpeedType,
        Fade.CameraFadeColorTypeEnum CameraFadeColorType,
        EaseTypeEnum EaseType,
        Action? OnComplete
    ) : IEvent;

    /// <summary>
    /// Seconds, indexed by the number of the speed type: 3 gives .9. The order must match that
    /// enum, and a number outside the list gives 0.
    /// </summary>
    private static readonly float[] Speeds = [0, 2, 1.4f, .9f, .5f, .25f];
    /// <summary>
    /// Indexed by the number of the colour type, in the same way; a number outside the list ends up
    /// as black.
    /// </summary>
    private static readonly Vector4[] Colors =
    [
        Tint.Of(0x0C080A),
        Tint.Of(0xFFF8EA),
        Tint.Of(0x3E4A2A),
        Tint.Of(0xB8CDE4),
        Tint.Of(0x1E2A4C),
        Tint.Of(0x3C2450),
        Tint.Of(0x6E1C18),
    ];

    private Image _fadeImage = null!;
    /// <summary>
    /// Belongs to the fade that is running, and is null when nobody waits.
    /// </summary>
    private Action? _onComplete;

    protected override void OnCreate()
    {
        Object.With(ui => _fadeImage = ui.Fill(Colors[0] with { W = 0 }, Place.Fill(-2)));
        _fadeImage.Catches = false;
        RegisterEvent<OnCinematicsFadeEvent>(Begin);
    }

    protected override void OnDestroy() => UnregisterEvent<OnCinematicsFadeEvent>(Begin);

    /// <summary>Whoever waited for the fade before this one waits no longer, and may ask for the next one at once.</summary>
    private void Begin(OnCinematicsFadeEvent e)
    {
        var replaced = _onComplete;
        _onComplete = e.OnComplete;
        // A fade in covers the screen and everything else uncovers it: the target is the opacity
        // of the colour, not of the game.
        float time = e.IsSpeed ? Speeds.ElementAtOrDefault((int)e.CameraFadeSpeedType) : e.Time,
            to = e.CameraFadeType == Fade.CameraFadeTypeEnum.FADE_IN ? 1 : 0;
        // Only the hue jumps to the new one. The present opacity is kept, so a fade that
        // interrupts another at .4 goes on from .4.
        _fadeImage.Color = Colors.ElementAtOrDefault((int)e.CameraFadeColorType) with { W = _fadeImage.Alpha };
        Host.Get<Tweens>().Kill(_fadeImage);
        _fadeImage.FadeTo(to, time).Ease(t => CurveHelper.GetEasing(e.EaseType, t)).Done(Complete);
        // Comes last because the callback may begin another fade; called earlier, the rest of this
        // method would overwrite that newer one.
        replaced?.Invoke();
    }

    private void Complete()
    {
        // Cleared before the call: a callback that begins the next fade would otherwise be found
        // by Begin as the replaced one and be called twice, and clearing afterwards would lose the
        // new callback.
        var done = _onComplete;
        _onComplete = null;
        done?.Invoke();
    }
}
