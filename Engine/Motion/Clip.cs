using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Engine.Motion;

/// <summary>What a track moves. Places, turns and sizes are added to where the thing rests; scale, alpha and colour multiply it.</summary>
public enum Moved
{
    X,
    Y,
    Z,
    TurnX,
    TurnY,
    TurnZ,
    ScaleX,
    ScaleY,
    ScaleZ,
    Scale,
    Width,
    Height,
    Alpha,
    Red,
    Green,
    Blue,
}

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
