using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Engine.Motion;

/// <summary>What a track moves. Places, turns and sizes are added to where the thing rests; scale, alpha and colour multiply it.</summary>
public enum Moved { X, Y, Z, TurnX, TurnY, TurnZ, ScaleX, ScaleY, ScaleZ, Scale, Width, Height, Alpha, Red, Green, Blue }

/// <param name="Child">the name of a child, or nothing for the object itself</param>
public readonly record struct Track(string Child, Moved What, Curve Curve);
/// <summary>Calls the components of the object that listen.</summary>
public readonly record struct ClipEvent(float Time, string Name, float Number = 0);

public interface IClipListener
{
    void OnClipEvent(string name, float number);
}

/// <summary>One movement for everything: doors, popups, people.</summary>
public sealed record Clip(string Name, float Length, IReadOnlyList<Track> Tracks, IReadOnlyList<ClipEvent>? Events = null)
{
    public static readonly Clip Nothing = new("", 0, []);
}

/// <summary>Puts values of clips onto the children that they name. What no clip moves any more is back where it rests.</summary>
internal sealed class Pose(SceneObject root)
{
    private struct Channel
    {
        public string Child;
        public Moved What;
        public SceneObject? Target;
        public float Value;
    }

    private readonly Dictionary<SceneObject, (Vector3 Place, Vector3 Turn, Vector3 Scale, Vector2 Size, Vector4 Color)> _rest = [];
    private readonly List<SceneObject> _targets = [];
    private Channel[] _channels = [];
    private int _count;

    private static float Neutral(Moved what) => what is >= Moved.ScaleX and <= Moved.Scale or >= Moved.Alpha ? 1 : 0;

    public void Begin()
    {
        for (int i = 0; i < _count; i++) _channels[i].Value = Neutral(_channels[i].What);
    }

    public void Add(Clip clip, float time, float weight)
    {
        if (weight <= 0) return;
        for (int i = 0; i < clip.Tracks.Count; i++)
        {
            var track = clip.Tracks[i];
            ref var channel = ref Find(track);
            channel.Value += (track.Curve.At(time) - channel.Value) * weight;
        }
    }

    /// <summary>Looks its children up anew, after they were rebuilt.</summary>
    public void Forget()
    {
        _count = 0;
        _rest.Clear();
        _targets.Clear();
    }

    private ref Channel Find(in Track track)
    {
        for (int i = 0; i < _count; i++) if (_channels[i].What == track.What && _channels[i].Child == track.Child) return ref _channels[i];
        if (_count == _channels.Length) Array.Resize(ref _channels, Math.Max(8, _count * 2));
        var target = track.Child == "" ? root : root.Find(track.Child);
        if (target == null) root.Host.Get<Assets>().Miss("Part", $"{root.Name}/{track.Child}");
        else if (!_rest.ContainsKey(target))
        {
            var rect = target.Transform as RectTransform;
            _rest[target] = (rect != null ? new(rect.AnchoredPosition, 0) : target.Transform.LocalPosition, target.Transform.LocalEuler, target.Transform.LocalScale, rect?.SizeDelta ?? default, target.Get<Graphic>()?.Color ?? Vector4.One);
            _targets.Add(target);
        }
        _channels[_count] = new() { Child = track.Child, What = track.What, Target = target, Value = Neutral(track.What) };
        return ref _channels[_count++];
    }

    public void Apply()
    {
        foreach (var target in _targets)
        {
            if (target.Dead) continue;
            var (place, turn, scale, size, color) = _rest[target];
            float alpha = 1;
            bool places = false, turns = false, scales = false, sizes = false, colors = false, fades = false;
            for (int i = 0; i < _count; i++)
            {
                if (_channels[i].Target != target) continue;
                float v = _channels[i].Value;
                switch (_channels[i].What)
                {
                    case Moved.X or Moved.Y or Moved.Z: place[(int)_channels[i].What] += v; places = true; break;
                    case Moved.TurnX or Moved.TurnY or Moved.TurnZ: turn[_channels[i].What - Moved.TurnX] += v; turns = true; break;
                    case Moved.ScaleX or Moved.ScaleY or Moved.ScaleZ: scale[_channels[i].What - Moved.ScaleX] *= v; scales = true; break;
                    case Moved.Scale: scale *= v; scales = true; break;
                    case Moved.Width: size.X += v; sizes = true; break;
                    case Moved.Height: size.Y += v; sizes = true; break;
                    case Moved.Alpha: alpha = v; fades = true; break;
                    default: color[_channels[i].What - Moved.Red] *= v; colors = true; break;
                }
            }
            var rect = target.Transform as RectTransform;
            if (places) { if (rect != null) rect.AnchoredPosition = new(place.X, place.Y); else target.Transform.LocalPosition = place; }
            if (turns) target.Transform.LocalEuler = turn;
            if (scales) target.Transform.LocalScale = scale;
            if (sizes && rect != null) rect.SizeDelta = size;
            if (fades && target.Get<Group>() is { } group) group.Alpha = alpha;
            else if ((fades || colors) && target.Get<Graphic>() is { } graphic) graphic.Color = color with { W = color.W * alpha };
        }
    }
}
