/*
 * Moves a value from its start to its end by the clock, but only when the owner calls Update and
 * then reads GetValue. The base keeps time, loop count and the finished flag; the two kinds only
 * say how to mix their type. After Finish, by count or by hand, the value stays as it was last.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Interface.Animators;

/// <summary>
/// A value on its way, led by its owner once a frame. With a loop count of 0 it never ends, and follows an end that moves.
/// </summary>
public abstract class LerpTweener<T>(T startValue, T endValue, float time, EaseTypeEnum easeType, int loopCount, Action? onCompleteAction)
{
    private float _timeProgress;
    private int _loopCount = loopCount;
    private bool _isFinished;
    private readonly T _startValue = startValue;
    private T _value = startValue;

    protected T EndValue { get; set; } = endValue;

    public T GetValue() => _value;

    public bool GetIsFinished() => _isFinished;

    public void SetLoopCount(int loopCount) => _loopCount = loopCount;

    public void Update()
    {
        if (_isFinished)
            return;
        _timeProgress += Host.Current.Clock.Delta;
        // A time of 0 or less arrives at the first update, without a division; .5 s of 2 s gives
        // .25.
        float progress = time <= 0 ? 1 : MathF.Min(1, _timeProgress / time);
        _value = Between(_startValue, EndValue, CurveHelper.GetEasing(easeType, progress));
        // A count of 0 is not counted down, so updates go on at progress 1 and keep reading
        // EndValue.
        if (progress >= 1 && _loopCount > 0 && --_loopCount == 0)
            Finish(silent: false);
    }

    public void Finish(bool silent)
    {
        _isFinished = true;
        if (!silent)
            onCompleteAction?.Invoke();
    }

    protected abstract T Between(T from, T to, float share);
}

public sealed class LerpFloatTweener(
    float startValue,
    float endValue,
    float time,
    EaseTypeEnum easeType,
    int loopCount = 1,
    Action? onCompleteAction = null
) : LerpTweener<float>(startValue, endValue, time, easeType, loopCount, onCompleteAction)
{
    protected override float Between(float from, float to, float share) => float.Lerp(from, to, share);
}

public sealed class LerpVectorTweener(
    Vector3 startValue,
    Vector3 endValue,
    float time,
    EaseTypeEnum easeType,
    int loopCount = 1,
    Action? onCompleteAction = null
) : LerpTweener<Vector3>(startValue, endValue, time, easeType, loopCount, onCompleteAction)
{
    /// <summary>
    /// Mixed from the first start, not from the present value: half way to 10 from 0 at an even
    /// pace is 5, and a new end of 20 makes it 10 at the next Update.
    /// </summary>
    public void SetEndValue(Vector3 endValue) => EndValue = endValue;

    protected override Vector3 Between(Vector3 from, Vector3 to, float share) => Vector3.Lerp(from, to, share);
}
