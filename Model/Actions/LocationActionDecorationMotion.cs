/*
 * Moves or turns a decoration along a sequence of stretches, which Moves, Turns or Paths yields
 * one at a time. OnUpdate waits out delays, measures the current stretch, works out how far along
 * it the thing should be, and lets Put place it; Next then fetches the following stretch. When
 * none is left, End either completes the action or starts the final turn that a movement may ask
 * for. The tile's state id is noted at the start, and a different one later ends the action.
 */
using System.Numerics;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>Where a decoration stands without its state: what is relative counts from there.</summary>
public readonly record struct RestingPlace(Vector3 Position, Vector3 Rotation);

/// <summary>
/// A decoration goes or turns into its state, until it is there or gets into another one. What repeats itself for ever never ends.
/// </summary>
public sealed class LocationActionDecorationMotion : ActionBase
{
    /// <param name="At">asked anew all the time: things may move</param>
    /// <param name="IsFaced">whoever goes there looks there, perhaps without looking up or down</param>
    private sealed record Point(Func<Vector3> At, bool IsFaced = false, bool IsLevel = false);

    /// <summary>
    /// One piece of the way with its own timing: Speed counts if IsSpeed is set, otherwise Time.
    /// The delay is waited out before the piece begins.
    /// </summary>
    private sealed record Stretch(Point[] Points, float Delay, bool IsSpeed, float Speed, float Time, EaseTypeEnum Ease);

    /// <summary>How fast somebody turns to where they go: so much of what is left, in a second.</summary>
    private const float LookAhead = 10;
    /// <summary>
    /// Compared with squared lengths, so it stands for a distance of about 0.32.
    /// </summary>
    private const float Nearly = .1f;

    private readonly TileSessionData _tile;
    private readonly ILocationObjectComponentMovable _thing;
    private readonly LocationDecorationActionPayloadBase _state;
    private readonly RestingPlace? _from;
    private string? _stateId;
    /// <summary>
    /// Null until the first delay is over, and again while a final turn waits to begin.
    /// </summary>
    private IEnumerator<Stretch>? _stretches;
    /// <summary>
    /// Set while the action turns, be it by its own state or at the end of a movement. Timing, Put
    /// and End go by this and not by _state.
    /// </summary>
    private ActionPayloadRotate? _turn;
    private float _delay,
        _time;
    /// <summary>
    /// The current stretch's points as they are in this update, filled by Measure before Put and
    /// LookTo read them.
    /// </summary>
    private Vector3[] _points = [];

    /// <summary>
    /// Only a repeating state with a repeat type and a count of 0 is endless; the delay is the one
    /// before the whole. Other kinds of state are refused here, so later code can tell the three
    /// apart by simple checks.
    /// </summary>
    public LocationActionDecorationMotion(
        Parameters parameters,
        ILocationObjectBase thing,
        TileSessionData tile,
        LocationDecorationActionPayloadBase state,
        RestingPlace? from = null
    )
        : base(parameters)
    {
        _from = from;
        _thing = thing.GetLevelComponentMovable();
        _tile = tile;
        _state = state;
        _turn = state as ActionPayloadRotate;
        (IsEndless, _delay) = state switch
        {
            ActionPayloadMove m => (
                m.IsRepeat && m.RepeatTypeEnum != DecorationActionRepeatTypeEnum.None && m.RepeatCount == 0,
                m.DelayBeforeStart
            ),
            ActionPayloadMovePath p => (
                p.IsRepeat && p.RepeatTypeEnum != DecorationActionRepeatTypeEnum.None && p.RepeatCount == 0,
                p.DelayBeforeStart
            ),
            ActionPayloadRotate r => (
                r.IsRepeat && r.RepeatTypeEnum != DecorationActionRepeatTypeEnum.None && r.RepeatCount == 0,
                r.DelayBeforeStart
            ),
            _ => throw new ArgumentOutOfRangeException(nameof(state), state.ActionTypeEnum, "Nothing moves by it."),
        };
    }

    /// <summary>
    /// Without a place given by the caller, the tile's own model position and rotation count.
    /// </summary>
    private RestingPlace Resting => _from ?? new(_tile.GetModelDecorationPosition(), _tile.GetModelDecorationRotation());

    public override bool IsEndless { get; }
    /// <summary>
    /// Goes by _state and not by _turn: a movement in its final turn is still ended by a change of
    /// position state.
    /// </summary>
    private string? StateId => _state is ActionPayloadRotate ? _tile.RotationStateId : _tile.PositionStateId;

    protected override void OnExecuted()
    {
        // Only actions of the same kind on the same thing give way, so a decoration can move and
        // turn at once.
        foreach (
            var older in Queues.GetCollidingActions<LocationActionDecorationMotion>(m =>
                m != this && m._thing == _thing && m._state is ActionPayloadRotate == _state is ActionPayloadRotate
            )
        )
            older.Complete();
        _stateId = StateId;
    }

    protected override void OnUpdate(float deltaTime)
    {
        if (StateId != _stateId)
        {
            Complete();
            return;
        }
        if ((_delay -= deltaTime) > 0)
            return;
        // The first time here builds the sequence. If it is empty, Next has already called End; if
        // its first stretch has a delay of its own, that is waited out from the next update on.
        if (
            _stretches == null
                && !Next(
                    _turn != null ? Turns(_turn)
                    : _state is ActionPayloadMove move ? Moves(move)
                    : Paths((ActionPayloadMovePath)_state)
                )
            || _delay > 0
        )
            return;
        var stretch = _stretches!.Current;
        // By speed, a way of 10 at speed 2 takes 5 seconds. Turns measure degrees and count them
        // in hundreds: 90 degrees about one axis at speed 1 take 0.9 seconds.
        float way = Measure(stretch.Points),
            whole = stretch.IsSpeed ? way / (_turn == null ? 1 : 100) / stretch.Speed : stretch.Time;
        _time += deltaTime;
        // Written as a negation so that NaN counts as arrived: no way at no speed is 0 / 0, and a
        // plain comparison would never let it end.
        bool isThere = !(_time < whole);
        // The end is put at exactly 1, whatever the easing would give there.
        Put(stretch, way, isThere ? 1 : CurveHelper.GetEasing(stretch.Ease, _time / whole), deltaTime);
        // Time left over is dropped and at most one stretch ends in an update, so even endless
        // stretches without length can't hang it.
        if (isThere)
            Next(_stretches);
    }

    private float Measure(Point[] points)
    {
        if (_points.Length != points.Length)
            _points = new Vector3[points.Length];
        float way = 0;
        for (int i = 0; i < points.Length; i++)
        {
            // Goals may move meanwhile, so each point is asked again and the length is reckoned
            // anew.
            _points[i] = points[i].At();
            if (i > 0)
                way += Vector3.Distance(_points[i - 1], _points[i]);
        }
        return way;
    }

    private bool Next(IEnumerator<Stretch> stretches)
    {
        (_stretches, _time) = (stretches, 0);
        if (!stretches.MoveNext())
        {
            End();
            return false;
        }
        _delay = stretches.Current.Delay;
        return true;
    }

    /// <summary>Who has arrived may still have to turn.</summary>
    private void End()
    {
        // After a turn there is no further one, or a final turn would start itself again. After a
        // movement the named state counts only if it is a rotation.
        string? last = _turn != null ? null : (_state as IMovementPayload)?.FinalRotationState;
        _turn = string.IsNullOrEmpty(last)
            ? null
            : Definitions.GetLocationDecorationStateDefinition(last).PayloadDeserialized as ActionPayloadRotate;
        if (_turn == null)
            Complete();
        else
            (_stretches, _delay) = (null, _turn.DelayBeforeStart);
    }

    /// <param name="share">of the whole way; some ways of moving go beyond both ends</param>
    private void Put(Stretch stretch, float way, float share, float deltaTime)
    {
        // With more than two points the share of the whole way becomes a share of one piece. For
        // points at 0, 3 and 7, half the way is 3.5: the first piece takes 3, and 0.5 of 4 leaves
        // a share of 0.125 in the second. The search stops at the last piece, so an easing beyond
        // 1 overshoots the end in its direction.
        int at = 1;
        if (_points.Length > 2)
        {
            float left = share * way,
                part;
            while (left > (part = Vector3.Distance(_points[at - 1], _points[at])) && at < _points.Length - 1)
                (left, at) = (left - part, at + 1);
            // A piece without length would divide by zero.
            share = part > 0 ? left / part : 1;
        }
        // A path of a single point has no second one; both bounds then give that point, and the
        // thing stands there.
        Vector3 from = _points[Math.Min(at, _points.Length) - 1],
            to = _points[Math.Min(at, _points.Length - 1)];
        if (_turn != null)
            Turn(_turn, from, to, share);
        else
        {
            _thing.SetPosition(from + (to - from) * share);
            LookTo(stretch.Points, at, deltaTime);
        }
    }

    /// <summary>Who has arrived looks to the next point already, or on as before.</summary>
    private void LookTo(Point[] points, int at, float deltaTime)
    {
        if (at >= points.Length || !points[at].IsFaced)
            return;
        var way = _points[at] - _thing.GetPosition();
        // Close to the goal the direction says little, so the next point of the same stretch takes
        // over, if there is one.
        if (way.LengthSquared() < Nearly && at + 1 < _points.Length)
            way = _points[at + 1] - _thing.GetPosition();
        if (points[at].IsLevel)
            way.Y = 0;
        // Too near, or straight above or below when only level looks count: the thing keeps its
        // direction.
        if (way.LengthSquared() < Nearly)
            return;
        way = Vector3.Normalize(way);
        var now = Vector3.Transform(Vector3.UnitZ, _thing.GetRotationQuaternion());
        // Blending two opposite directions would pass through zero and give nothing to look at.
        // Facing (0, 0, 1) with the goal at (0, 0, -1), it aims for (-1, 0, 0) first.
        if ((now + way).LengthSquared() < Nearly)
            way = new(way.Z, way.Y, -way.X); // a half turn goes by the side
        // An update of 0.02 seconds takes a fifth of what is left; the limit of 1 keeps a long one
        // from turning too far.
        _thing.LookAt(_thing.GetPosition() + now + (way - now) * Math.Min(1, deltaTime * LookAhead));
    }

    private void Turn(ActionPayloadRotate turn, Vector3 from, Vector3 to, float share)
    {
        var angles = DecorationUtils.GetRotationLerp((DecorationActionRotationDirectionEnum)turn.RotationDirectionRaw, from, to, share);
        var now = turn.IsWorldSpace ? _thing.GetRotationEuler() : _thing.GetRotationEulerLocal();
        // Axes the state does not turn keep their present angle, read anew each time, so something
        // else may turn them meanwhile.
        angles = new(turn.IsAxisX ? angles.X : now.X, turn.IsAxisY ? angles.Y : now.Y, turn.IsAxisZ ? angles.Z : now.Z);
        if (turn.IsWorldSpace)
            _thing.SetRotationEuler(angles);
        else
            _thing.SetRotationEulerLocal(angles);
    }

    // ---- the ways, one after another

    private IEnumerator<Stretch> Moves(ActionPayloadMove move)
    {
        // Runs at the first MoveNext, not at the call, so the start is where the thing stands once
        // the delay is over.
        var (start, resting) = (_thing.GetPosition(), Resting.Position);
        Vector3 End() => move.GetFinalPosition(resting, Location, Location);
        Vector3 Again() => Location.GetPositionWorld(move.RepeatStartPosition ?? new());
        Stretch Way(Func<Vector3> from, Func<Vector3> to) =>
            new(
                [new(from), new(to, move.IsLookAtDestination, move.IsLookAtOnlyAxisY)],
                0,
                move.IsSpeed,
                move.Speed,
                move.Time,
                move.EaseTypeEnum
            );
        yield return Way(() => start, End);
        if (!move.IsRepeat || move.RepeatTypeEnum == DecorationActionRepeatTypeEnum.None)
            yield break;
        // Each repeat sets the thing back to the repeat's start at once and goes to the end again;
        // PingPong adds the way back. Two such repeats make five stretches with the first.
        for (int i = 0; IsEndless || i < move.RepeatCount; i++)
        {
            yield return Way(Again, End);
            if (move.RepeatTypeEnum == DecorationActionRepeatTypeEnum.PingPong)
                yield return Way(End, Again);
        }
    }

    /// <summary>
    /// A repeating turn goes from RotationAtRepeatStart from the beginning, and only a single one
    /// from the present angles. It asks the turn's own RepeatCount, since IsEndless was settled by
    /// _state, which may be a movement. The end is worked out for all axes because Turn picks them.
    /// </summary>
    private IEnumerator<Stretch> Turns(ActionPayloadRotate turn)
    {
        var (start, end) = (
            turn.IsWorldSpace ? _thing.GetRotationEuler() : _thing.GetRotationEulerLocal(),
            turn.GetFinalRotation(Resting.Rotation, Location, applyIsAxisXYZ: false)
        );
        Stretch Way(Vector3 from, Vector3 to) =>
            new([new(() => from), new(() => to)], 0, turn.IsSpeed, turn.Speed, turn.Time, (EaseTypeEnum)turn.EaseType);
        if (!turn.IsRepeat)
            yield return Way(start, end);
        else if (turn.RepeatTypeEnum != DecorationActionRepeatTypeEnum.None)
            for (int i = 0; turn.RepeatCount == 0 || i < turn.RepeatCount; i++)
            {
                yield return Way(turn.RotationAtRepeatStart, end);
                if (turn.RepeatTypeEnum == DecorationActionRepeatTypeEnum.PingPong)
                    yield return Way(end, turn.RotationAtRepeatStart);
            }
    }

    /// <summary>To the first point, and from there through the others; at an end it begins anew or goes back.</summary>
    private IEnumerator<Stretch> Paths(ActionPayloadMovePath path)
    {
        var (start, resting, nodes) = (_thing.GetPosition(), Resting.Position, path.MovePath);
        Point At(int node) =>
            new(
                () => path.GetFinalPositionForNode(nodes[node], resting, Location),
                nodes[node].IsLookAtDestination,
                nodes[node].IsLookAtOnlyAxisY
            );
        Stretch To(Point from, int node) =>
            new(
                [from, At(node)],
                nodes[node].DelayBeforeStart,
                nodes[node].IsSpeed,
                nodes[node].Speed,
                nodes[node].Time,
                nodes[node].EaseTypeEnum
            );
        if (nodes.Length == 0)
            yield break;
        // Reaching the first node is a stretch of its own with that node's timing, even if the
        // path has common values for the rest.
        yield return To(new(() => start), 0);
        bool repeats = path.IsRepeat && path.RepeatTypeEnum != DecorationActionRepeatTypeEnum.None,
            loops = path.RepeatTypeEnum == DecorationActionRepeatTypeEnum.Loop;
        if (nodes.Length == 1 && !loops)
            yield break;
        for (int pass = 0; IsEndless || pass < (repeats ? path.RepeatCount : 1); pass++)
        {
            int[] way = [.. Enumerable.Range(0, nodes.Length)];
            // Without Loop, odd passes run backwards: nodes 0, 1, 2 and then 2, 1, 0, each
            // beginning where the last one ended.
            if (!loops && pass % 2 == 1)
                Array.Reverse(way);
            // With common values a whole pass is one stretch, so speed, time and easing span all
            // its nodes.
            if (path.IsGlobalValues)
                yield return new([.. way.Select(At)], 0, path.IsSpeed, path.Speed, path.Time, path.EaseTypeEnum);
            else
            {
                // A loop closes the ring from the last node to the first before its next pass,
                // with the first node's delay and timing.
                if (loops && pass > 0)
                    yield return To(At(nodes.Length - 1), 0);
                for (int i = 1; i < way.Length; i++)
                    yield return To(At(way[i - 1]), way[i]);
            }
        }
    }
}
