/*
 * Collects frame rates for several keys at once. The behaviour registers itself with the event
 * tracking when created, which then asks it for a responder per key. Update adds a sample to all
 * responders, and whoever started a key reads the average and calls Destroy to end it.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;

namespace Quarrymoor.Client.Tracking;

/// <summary>Measures frames a second for whoever asks under a key, until they have heard the average.</summary>
public sealed class FpsLoggerBehaviour : ThornEngineBehavior<MainContext>
{
    private readonly List<FPSLoggerResponder> _responders = [];

    protected override void OnCreate() => Context.EventTracking.FpsLogger = this;

    protected override void OnDestroy()
    {
        // Clears the reference only while it still points here, so that a successor which has
        // already registered stays in place.
        if (Context?.EventTracking.FpsLogger == this)
            Context.EventTracking.FpsLogger = null;
    }

    /// <returns>null when that key is being measured already</returns>
    public FPSLoggerResponder? CreateLogger(string key)
    {
        if (GetLogger(key) != null)
            return null;
        var responder = new FPSLoggerResponder(key);
        _responders.Add(responder);
        return responder;
    }

    public FPSLoggerResponder? GetLogger(string key) => _responders.Find(r => r.Key == key);

    public void Destroy(string key)
    {
        if (GetLogger(key) is { } responder)
            _responders.Remove(responder);
    }

    protected override void Update()
    {
        // A delta of zero, as when no time has passed, would make the rate infinite and spoil the
        // average.
        if (!UpdateState.MediumPriorityPrimeUpdate || Host.Clock.RealDelta <= 0)
            return;
        foreach (var responder in _responders)
            responder.LogCurrentFPS((float)(1 / Host.Clock.RealDelta));
    }
}

public sealed class FPSLoggerResponder(string key)
{
    private readonly List<float> _log = [];

    public string Key { get; } = key;
    public int Count => _log.Count;

    public void LogCurrentFPS(float framesPerSecond) => _log.Add(framesPerSecond);

    /// <summary>
    /// The cast applies to the sum, and the division is then one of integers: 30.5 and 30.4 add up
    /// to 60.9, which becomes 60 and gives 30. Without samples the result is 0, which avoids
    /// dividing by zero.
    /// </summary>
    public int GetAverageFPS() => _log.Count == 0 ? 0 : (int)_log.Sum() / _log.Count;
}
