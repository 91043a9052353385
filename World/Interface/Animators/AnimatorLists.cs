/*
 * Passes one call on to many: to a list of animators, with null entries left out, or to the
 * particles of a point. UICustomAnimatorPlayer adds its own delay to its animators in Init and not
 * in the plays, so Init has to come before a play that should wait. ScaleAnimationComponent stands
 * alone and leads its object's scale by a tween, from OnEnable or when asked.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Interface.Animators;

/// <summary>Plays several animators with one call.</summary>
public sealed class UICustomTweener : Component
{
    public List<UICustomAnimator?> CustomAnimationList { get; } = [];

    public void PlayForward() => CustomAnimationList.ForEach(static a => a?.PlayForward());

    public void PlayReverse() => CustomAnimationList.ForEach(static a => a?.PlayReverse());

    public void SetToStarTState() => CustomAnimationList.ForEach(static a => a?.SetToStarTState());

    public void SetToEndState() => CustomAnimationList.ForEach(static a => a?.SetToEndState());
}

/// <summary>The same as an animator, with a delay of its own before all of them.</summary>
public sealed class UICustomAnimatorPlayer : CustomAnimatorBase
{
    /// <summary>
    /// Those that have their delay already. With Delay .5 an animator of .2 goes to .7 and stays
    /// there at the next Init, even if it is listed twice; one that joins the list later gets the
    /// delay then.
    /// </summary>
    private readonly HashSet<UICustomAnimator> _delayed = [];

    public float Delay { get; set; }
    public List<UICustomAnimator?> TargetList { get; } = [];

    public override void PlayForward() => TargetList.ForEach(static a => a?.PlayForward());

    public override void PlayReverse() => TargetList.ForEach(static a => a?.PlayReverse());

    /// <summary>Each animator gets the delay once, however often this is called.</summary>
    public override void Init()
    {
        foreach (var animator in TargetList)
            if (animator != null && _delayed.Add(animator))
                animator.Delay += Delay;
    }
}

/// <summary>Sparks at a point.</summary>
public sealed class Marker : CustomAnimatorBase
{
    public Particles? SingleParticleSystem { get; set; }
    public List<Particles?> ParticleSystems { get; } = [];

    /// <summary>
    /// Put together anew at each call; OfType drops the nulls, so neither the single one nor the
    /// list has to be filled.
    /// </summary>
    private IEnumerable<Particles> All => ParticleSystems.Prepend(SingleParticleSystem).OfType<Particles>();

    public void SetMeAtPosition(Vector3 PlayPosition) => Transform.Position = PlayPosition;

    public override void PlayForward()
    {
        foreach (var particles in All)
            particles.Play();
    }

    public override void PlayReset()
    {
        foreach (var particles in All)
            particles.Clear();
    }
}

/// <summary>Falls into its size when it appears.</summary>
public sealed class ScaleAnimationComponent : Component
{
    private Engine.Motion.Tween? _tween;

    public float AnimationDelay { get; set; }
    public float AnimationDuration { get; set; } = 1;
    public bool AutoOnEnable { get; set; } = true;
    public int Loops { get; set; } = 1;
    public Func<float, float> AnimationEase { get; set; } = Engine.Motion.Ease.OutQuad;
    public float StartScale { get; set; } = 2;
    public float EndScale { get; set; } = 1;

    protected override void OnEnable()
    {
        if (AutoOnEnable)
            RunAnimation();
    }

    protected override void OnDisable() => _tween?.Kill();

    public void RunAnimation()
    {
        _tween?.Kill();
        // Set before the tween begins, so that the object has its first size during AnimationDelay
        // already.
        Transform.LocalScale = new(StartScale, StartScale, 0);
        _tween = Engine
            .Motion.TweenExtensions.ScaleTo(Transform, new Vector3(EndScale, EndScale, 0), AnimationDuration)
            .Delay(AnimationDelay)
            .Ease(AnimationEase)
            .Loops(Loops);
    }
}
