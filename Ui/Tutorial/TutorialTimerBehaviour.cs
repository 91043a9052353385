/*
 * Shows the rest of a wait as a clock picture whose fill shrinks from full to nothing. StartTimer
 * stores start and length and switches the object on; Update then redraws the fill and switches
 * the object off once the time is up.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Tutorial;

/// <summary>A disc that empties while a step waits. It goes by the backend's clock, so a pause of the game changes nothing.</summary>
public sealed class TutorialTimerBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const float Shortest = .1f;

    private DateTime _startTime;
    private float _duration;

    public Image RadialLoadingImage { get; private set; } = null!;

    protected override void OnCreate() =>
        Object.With(ui =>
        {
            ui.Piece("medal", Place.Fill()).Catches = false;
            RadialLoadingImage = ui.Icon("icons/clock", Place.Fill(10));
            RadialLoadingImage.Mode = ImageMode.FilledAround;
        });

    public void StartTimer(float seconds)
    {
        (_startTime, _duration) = (Context.ServerTime, seconds);
        Object.Active = true;
    }

    public void StopTimer()
    {
        _duration = 0;
        Object.Active = false;
    }

    public float GetCurrentProgress(DateTime time) => (float)((time - _startTime).TotalSeconds / _duration);

    protected override void Update()
    {
        // A length under a tenth of a second, such as the 0 that StopTimer leaves, counts as over
        // and is never divided by.
        float progress = MathF.Abs(_duration) < Shortest ? 1 : GetCurrentProgress(Context.ServerTime);
        // After 3 of 12 seconds progress is 0.25 and the fill 0.75.
        RadialLoadingImage.Fill = Math.Clamp(1 - progress, 0, 1);
        if (progress >= 1)
            Object.Active = false;
    }
}
