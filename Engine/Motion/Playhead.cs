namespace Quarrymoor.Engine.Motion;

public enum Wrap
{
    Once,
    Loop,
    ThereAndBack,
    Hold,
}

/// <summary>A moment that runs through a clip. Each event that it passes comes exactly once, however long the frame.</summary>
internal struct Playhead
{
    private const float Shortest = 1e-4f;

    private bool _back,
        _fresh;

    public float Time;

    /// <summary>It came to its end, and stays there.</summary>
    public bool Ended;

    /// <summary>From the beginning, or from the end when it is to run backwards.</summary>
    public void Begin(float length, float speed)
    {
        Time = speed < 0 ? length : 0;
        _back = false;
        _fresh = true;
        Ended = false;
    }

    public void Move(Clip clip, float by, Wrap wrap, List<ClipEvent> passed)
    {
        if (clip.Length < Shortest)
        {
            Ended = wrap is Wrap.Once;
            return;
        }
        float left = MathF.Abs(by),
            from = Within(Time, clip.Length, wrap);
        while (left > 0 && !Ended)
        {
            bool back = by < 0 != _back;
            float edge = back ? 0 : clip.Length,
                room = MathF.Abs(edge - from),
                to = left >= room ? edge
                : back ? from - left
                : from + left;
            if (clip.Events != null)
                Pass(clip.Events, from, to, back, passed);
            left -= room;
            from = to;
            if (left < 0 || wrap == Wrap.Hold)
                break;
            if (wrap == Wrap.Once)
                Ended = true;
            else if (wrap == Wrap.ThereAndBack)
                _back = !_back;
            else
                (from, _fresh) = (clip.Length - edge, true);
        }
        Time = from;
    }

    /// <summary>A time that was set from outside as one of the clip.</summary>
    public static float Within(float time, float length, Wrap wrap) =>
        time >= 0 && time <= length ? time
        : wrap == Wrap.Loop && length >= Shortest ? time - MathF.Floor(time / length) * length
        : Math.Clamp(time, 0, length);

    /// <summary>What lies between two moments: the later one belongs to it, the earlier one only when the run begins there.</summary>
    private void Pass(IReadOnlyList<ClipEvent> events, float from, float to, bool back, List<ClipEvent> passed)
    {
        for (int i = 0; i < events.Count; i++)
        {
            var e = events[back ? events.Count - 1 - i : i];
            if (back ? e.Time < from && e.Time >= to : e.Time > from && e.Time <= to)
                passed.Add(e);
            else if (_fresh && e.Time == from)
                passed.Add(e);
        }
        _fresh = false;
    }

    /// <summary>Tells the components of an object what was passed.</summary>
    public static void Tell(SceneObject on, List<ClipEvent> passed)
    {
        for (int i = 0; i < passed.Count; i++)
        for (int c = 0; c < on.Components.Count; c++)
        {
            if (on.Components[c] is not IClipListener listener)
                continue;
            try
            {
                listener.OnClipEvent(passed[i].Name, passed[i].Number);
            }
            catch (Exception e)
            {
                on.Host.Log.Exception(e, on.Components[c].ToString());
            }
        }
        passed.Clear();
    }
}
