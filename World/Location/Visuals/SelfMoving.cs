using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>Sways for ever: each axis by its own curve, so far and in its own time.</summary>
public sealed class AssetRandomTransform : Component
{
    private Vector3 _posTime,
        _rotTime;

    private static Curve Still => new((0, 0), (.5f, 0), (1, 0));

    /// <summary>Where it stands while every curve is at 0.</summary>
    public Vector3 HierarchyPositionOffset { get; set; }
    public Vector3 HierarchyRotationOffset { get; set; }

    /// <summary>How far each axis goes where its curve is at 1; for rotations in degrees.</summary>
    public Vector3 PosOffset { get; set; }
    public Vector3 RotOffset { get; set; }

    /// <summary>How long the round of each axis takes, in parts of <see cref="CycleDuration"/>; 0 stops it.</summary>
    public Vector3 PosTimeDiff { get; set; } = Vector3.One;
    public Vector3 RotTimeDiff { get; set; } = Vector3.One;
    public Curve PosCurveX { get; set; } = Still;
    public Curve PosCurveY { get; set; } = Still;
    public Curve PosCurveZ { get; set; } = Still;
    public Curve RotCurveX { get; set; } = Still;
    public Curve RotCurveY { get; set; } = Still;
    public Curve RotCurveZ { get; set; } = Still;
    public float CycleDuration { get; set; } = 2;

    protected override void Update()
    {
        _posTime = Advance(_posTime, PosTimeDiff);
        _rotTime = Advance(_rotTime, RotTimeDiff);
        Transform.LocalPosition =
            HierarchyPositionOffset + PosOffset * new Vector3(PosCurveX.At(_posTime.X), PosCurveY.At(_posTime.Y), PosCurveZ.At(_posTime.Z));
        Transform.LocalEuler =
            HierarchyRotationOffset + RotOffset * new Vector3(RotCurveX.At(_rotTime.X), RotCurveY.At(_rotTime.Y), RotCurveZ.At(_rotTime.Z));
    }

    private Vector3 Advance(Vector3 time, Vector3 factors) =>
        new(Advance(time.X, factors.X), Advance(time.Y, factors.Y), Advance(time.Z, factors.Z));

    private float Advance(float time, float factor) =>
        CycleDuration * factor == 0 ? 0 : (time > 1 ? 0 : time) + Host.Clock.Delta / (CycleDuration * factor);
}

/// <summary>A ball that rolls as far as it is moved.</summary>
public sealed class Asset_BallRotation : Component
{
    private Vector3? _prevPos;

    public bool UpdateMe { get; set; } = true;
    public SceneObject? RotationRoot { get; set; }
    public float Radius { get; set; } = 1;

    protected override void Update()
    {
        if (!UpdateMe || RotationRoot?.Transform is not { } ball)
            return;
        var moved = ball.Position - (_prevPos ?? ball.Position); // wherever it appears, it has not rolled there
        _prevPos = ball.Position;
        if (moved.X == 0 && moved.Z == 0)
            return;
        ball.Rotation = Space.Turn(moved.Z * Radius * 180, 0, moved.X * Radius * -180) * ball.Rotation;
    }
}

/// <summary>
/// A thing that stirs now and then, as a scale does in a draught: it plays its clip "Idle", out of step with its neighbours.
/// </summary>
public sealed class Asset_AnimatorRandomPlay : Component
{
    public const string Idle = "Idle";

    private float _timer,
        _delay = 2;

    /// <summary>Seconds by which the first time is put off, and those between two later ones.</summary>
    public (float Least, float Most) TimeOffsetRandom { get; set; } = (0, 5);
    public (float Least, float Most) DelayRandom { get; set; } = (1, 5);

    protected override void OnStart() => _timer = -Between(TimeOffsetRandom);

    public void PlayAnimation() => Get<Clips>()?.Play(Idle);

    protected override void Update()
    {
        if (_timer > _delay)
        {
            PlayAnimation();
            (_timer, _delay) = (0, Between(DelayRandom));
        }
        _timer += Host.Clock.Delta;
    }

    private float Between((float Least, float Most) range) => float.Lerp(range.Least, range.Most, Host.Random.NextSingle());
}
