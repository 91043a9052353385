namespace Quarrymoor.Engine.Motion;

/// <summary>Mixes the values of clips for an object, and puts them onto the children that they name.</summary>
internal sealed class Pose(SceneObject root)
{
    private struct Channel
    {
        public string Child;
        public Moved What;
        public Rest? Rest;
        public float Value,
            Held;
    }

    // for each track of a clip its channel
    private readonly Dictionary<object, int[]> _bound = new(ReferenceEqualityComparer.Instance);
    private readonly List<Rest> _moved = [];
    private Channel[] _channels = [];
    private int _count;

    private static float Neutral(Moved what) => what is >= Moved.ScaleX and <= Moved.Scale or >= Moved.Alpha ? 1 : 0;

    /// <summary>Starts anew from where everything rests, or from what was held.</summary>
    public void Begin(bool held)
    {
        for (int i = 0; i < _count; i++)
            _channels[i].Value = held ? _channels[i].Held : Neutral(_channels[i].What);
    }

    public void Add(Clip clip, float time, float weight)
    {
        if (weight <= 0)
            return;
        var channels = _bound.TryGetValue(clip, out var known) ? known : Bind(clip);
        for (int i = 0; i < channels.Length; i++)
        {
            ref float value = ref _channels[channels[i]].Value;
            value += (clip.Tracks[i].Curve.At(time) - value) * weight;
        }
    }

    /// <summary>Remembers this pose: for what goes on from it.</summary>
    public void Hold()
    {
        for (int i = 0; i < _count; i++)
            _channels[i].Held = _channels[i].Value;
    }

    /// <summary>Leaves only a share of what was added since it was held.</summary>
    public void Fade(float share)
    {
        for (int i = 0; i < _count; i++)
            _channels[i].Value = _channels[i].Held + (_channels[i].Value - _channels[i].Held) * share;
    }

    public void Apply()
    {
        foreach (var rest in _moved)
            rest.Begin();
        for (int i = 0; i < _count; i++)
            _channels[i].Rest?.Add(_channels[i].What, _channels[i].Value);
        foreach (var rest in _moved)
            rest.Apply();
    }

    /// <summary>Looks its children up anew, after they were rebuilt.</summary>
    public void Rebind()
    {
        _moved.Clear();
        for (int i = 0; i < _count; i++)
            _channels[i].Rest = Find(_channels[i].Child);
    }

    private int[] Bind(Clip clip)
    {
        var channels = new int[clip.Tracks.Count];
        for (int i = 0; i < channels.Length; i++)
        {
            var track = clip.Tracks[i];
            channels[i] = Array.FindIndex(_channels, 0, _count, c => c.What == track.What && c.Child == track.Child);
            if (channels[i] >= 0)
                continue;
            if (_count == _channels.Length)
                Array.Resize(ref _channels, Math.Max(8, _count * 2));
            float neutral = Neutral(track.What);
            _channels[channels[i] = _count++] = new()
            {
                Child = track.Child,
                What = track.What,
                Rest = Find(track.Child),
                Value = neutral,
                Held = neutral,
            };
        }
        return _bound[clip] = channels;
    }

    private Rest? Find(string child)
    {
        var target = child == "" ? root : root.Find(child);
        if (target == null)
        {
            root.Host.Get<Assets>().Miss("Part", $"{root.Name}/{child}");
            return null;
        }
        var rest = target.Rest ??= new Rest(target);
        if (!_moved.Contains(rest))
            _moved.Add(rest);
        return rest;
    }
}
