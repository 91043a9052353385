/*
 * Asks in each Update whether the completion popup is waiting and, while it is, makes one star
 * swell with a glow at its place. OnCreate needs a LocationProgressBehaviour on the same object,
 * with at least one star already in RankStars.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Map;

/// <summary>While a reward waits for a calm moment, the star that was won last glows: a tap there takes it at once.</summary>
public sealed class WaitingRewardBehaviour : Component
{
    private const float Size = 96,
        Time = 1.6f;

    private LocationProgressBehaviour _progress = null!;
    private Image _glow = null!;

    protected override void OnCreate()
    {
        _progress = Get<LocationProgressBehaviour>()!;
        _glow = new UiBuilder(_progress.RankStars[0].Object.Parent!).Image("art/glow", Place.Center(Size, Size));
        _glow.Catches = false;
        _glow.Color = Inks.Glow with { W = 1 };
        _glow.Object.Index = 0;
        _glow.Object.Active = false;
    }

    protected override void Update()
    {
        bool waits = PopupQueueBehaviour.IsWaiting(PopupQueueBehaviour.LocationCompletionPopupPriority);
        // When the waiting ends the glow is still active, so one more pass runs and brings the
        // stars back to size 1.
        if (!waits && !_glow.Object.Active)
            return;
        _glow.Object.Active = waits;
        // Swings between 0 and 1 once in 1.6 seconds, which takes the star from 1 to 1.3.
        float swell = waits ? .5f + .5f * MathF.Sin((float)(Host.Clock.Time / Time * Math.Tau)) : 0;
        // With no full star the first one is used.
        var last = _progress.RankStars.FindLast(static s => s.IsFull) ?? _progress.RankStars[0];
        foreach (var star in _progress.RankStars)
            star.Transform.LocalScale = new(star == last ? 1 + .3f * swell : 1);
        _glow.Transform.Position = last.Transform.Position;
        _glow.Alpha = .5f + .5f * swell;
    }
}
