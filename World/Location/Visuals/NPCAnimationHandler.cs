using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>Nobody only stands there: now and then they do something small, one of their states that is called "Idle" and more.</summary>
public sealed class NPCAnimationHandler : Component
{
    private const float Resting = .1f,
        Pause = 5;

    private States? _body;
    private string[] _idles = [];
    private float _timer,
        _trigger;
    private bool _skipsNext;

    /// <summary>Seconds between two of them.</summary>
    public (float Least, float Most) Delay { get; set; } = (5, 10);

    protected override void OnStart()
    {
        _body = Get<States>();
        _idles = [.. _body?.Set.Select(static s => s.Name).Where(static n => n.Contains("Idle") && n != "Idle") ?? []];
        if (_idles.Length == 0)
            return;
        _body!.Progress = Host.Random.NextSingle() / 2; // nobody breathes with their neighbour
        _trigger = Next();
    }

    /// <summary>Somebody wants this now: the small things wait.</summary>
    public void Play_AnimationState(string animationState)
    {
        if (_body == null)
            return;
        _body.Play(animationState);
        (_skipsNext, _timer) = (true, _timer - Pause);
    }

    protected override void Update()
    {
        if (_idles.Length == 0)
            return;
        if (_timer >= _trigger)
        {
            if (!_skipsNext && _body!["Speed"] <= Resting && _body.CurrentName == "Idle")
                _body.Play(_idles[Host.Random.Next(_idles.Length)]);
            _skipsNext = false;
            _timer = 0;
            _trigger = Next();
        }
        _timer += Host.Clock.Delta;
    }

    private float Next() => float.Lerp(Delay.Least, Delay.Most, Host.Random.NextSingle());
}
