using System.Numerics;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Location.Rig;

/// <summary>A value on its way, a step each frame. No time at all means that it is there with the first step.</summary>
/// <param name="follows">never ends: its goal moves</param>
internal sealed class Glide(Vector3 from, Vector3 to, float seconds, EaseTypeEnum ease = EaseTypeEnum.EaseInOut, bool follows = false)
{
    private float _passed;

    public Glide(float from, float to, float seconds, EaseTypeEnum ease = EaseTypeEnum.EaseInOut)
        : this(new Vector3(from), new Vector3(to), seconds, ease) { }

    public Vector3 Goal { get; set; } = to;
    public Vector3 Value { get; private set; }
    public bool IsFinished { get; private set; }

    /// <summary>It is there, and stays with its goal if that moves on.</summary>
    public bool HasArrived { get; private set; }

    public Vector3 Step(float delta)
    {
        _passed += delta;
        float t = seconds <= 0 ? 1 : MathF.Min(1, _passed / seconds);
        HasArrived = t >= 1;
        IsFinished = HasArrived && !follows;
        return Value = t >= 1 ? Goal : from + (Goal - from) * CurveHelper.GetEasing(ease, t);
    }
}
