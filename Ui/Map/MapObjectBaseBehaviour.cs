/*
 * Builds one object of the map, with one root for its locked and one for its unlocked state, and
 * keeps it floating at its Spot. OnCreate makes the children, OnStart registers the object with
 * the map manager, and Update puts it in place from values that the routines change. Arriving,
 * leaving and shaking move it through FloatTransform and ShakeParams; the unlock sequence also
 * moves the two state roots. Unlocking, arriving and leaving first stop what is running, while a
 * shake runs beside it.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;
using Quarrymoor.World;
using Quarrymoor.World.Location.Visuals;
using Quarrymoor.World.Map;

namespace Quarrymoor.Ui.Map;

/// <summary>
/// Something that hangs in the air of the map. While it is locked a closed cloud is all that is seen; once, the cloud leaves and it rises.
/// </summary>
public abstract partial class MapObjectBaseBehaviour : ThornEngineBehavior<PresentationContext>
{
    public enum LockStatus
    {
        Locked = 0,

        /// <summary>The player may go there, and has not seen it come.</summary>
        UnlockAnimation = 1,
        Unlocked = 2,
    }

    private const int PathStones = 5;

    /// <summary>How far from its middle the path begins.</summary>
    private const float Edge = 1.45f;

    /// <summary>
    /// Kept besides the path's own targets because Update needs the other object's Spot to place
    /// the end of the path anew.
    /// </summary>
    private MapObjectBaseBehaviour? _pathTarget;
    private Transform _pathStart = null!,
        _pathEnd = null!;

    /// <summary>How much it floated before it began to rise.</summary>
    private float? _floated;

    /// <summary>
    /// False while a shake runs, so that further taps do not start a second one over it.
    /// </summary>
    public bool CanShakeMe { get; private set; } = true;
    /// <summary>
    /// Takes the floating and the shake. The collider and the ends of the path hang on Object
    /// itself and stay still.
    /// </summary>
    public SceneObject TransformRoot { get; private set; } = null!;
    public SceneObject LockedStateRoot { get; private set; } = null!;
    public SceneObject UnlockedStateRoot { get; private set; } = null!;
    /// <summary>
    /// These three lie at heights -1.6, 0 and -1.1. They serve as local positions twice: for the
    /// whole object when it arrives or leaves, and for the state roots inside it during an
    /// unlocking.
    /// </summary>
    public Transform StartPosition { get; private set; } = null!;
    public Transform FloatPosition { get; private set; } = null!;
    public Transform LeavePosition { get; private set; } = null!;
    public ParticleSystemParams ParticleEventParams { get; } = new();
    public ShakeTransform ShakeParams { get; } = new();
    public ArriveLeaveTransform ArriveLeaveParams { get; } = new();
    public IslandPathParams LevelPaths { get; } = new();
    /// <summary>
    /// The position's axes take 7.8, 6 and 10.2 seconds for a round, the rotation's 8.8, 12.8 and
    /// 8, so the movement as a whole does not repeat with one loop.
    /// </summary>
    public RandomTransform FloatTransform { get; } =
        new()
        {
            PositionOffset = new(.02f, .07f, .02f),
            RotationOffset = new(.6f, .8f, .6f),
            PosXYZConstMultiply = new(1.3f, 1, 1.7f),
            RotXYZConstMultiply = new(1.1f, 1.6f, 1),
            PositionLoopDuration = 6,
            RotationLoopDuration = 8,
        };

    /// <summary>How far along the way it stands, and in which row.</summary>
    public Vector2 Spot { get; set; }
    /// <summary>
    /// Looked up at first use and then kept; a MapManagerBehaviour has to be above the object by
    /// then.
    /// </summary>
    protected IMapPlace Map => field ??= Object.GetAbove<MapManagerBehaviour>()!.Place;

    // ---- what each kind says itself

    public abstract LockStatus GetLockStatus();

    public virtual void CreateLocationMarker() { }

    public virtual void CreateHighlightUnlockParticles() { }

    public virtual void SetAsSeenOnMap() { }

    /// <summary>
    /// Shows the unlocked state without a sequence; PlayUnlockAnimation goes the same way and then
    /// plays the change.
    /// </summary>
    public virtual void Unlock() => UnlockInternal(isNewUnlocked: false);

    public virtual void PlayUnlockAnimation() => UnlockInternal(isNewUnlocked: true);

    /// <summary>Somebody has tapped it.</summary>
    public virtual void OnTapped() => Call_ShakeMe();

    /// <summary>The finger was on its name, and may have dragged the map from there.</summary>
    protected void OnNameTapped()
    {
        if (Object.GetAbove<MapManagerBehaviour>() is { MapCamera.WasDragged: false })
            OnTapped();
    }

    // ---- its life

    protected override void OnCreate()
    {
        TransformRoot = Object.Add("Floating");
        LockedStateRoot = TransformRoot.Add("Locked");
        UnlockedStateRoot = TransformRoot.Add("Unlocked");
        // It begins with the look of a locked object, until Lock or an unlocking says otherwise.
        UnlockedStateRoot.Active = false;
        Transform Mark(string name, float y) => Object.Add(name, o => o.Transform.LocalPosition = new(0, y, 0)).Transform;
        StartPosition = Mark("Start", -1.6f);
        FloatPosition = Mark("Float", 0);
        LeavePosition = Mark("Leave", -1.1f);
        Object.Add<Collider>(c => (c.Size, c.Center) = (new(2.6f, 2, 2.4f), new(0, .4f, 0)));
        var assets = Host.Get<Assets>();
        ParticleSystemHandler Effect(string address) => assets.Make<ParticleSystemHandler>(address, Object);
        (ParticleEventParams.LeaveParticleSystem, ParticleEventParams.ArriveParticleSystem) = (
            Effect(MapAddresses.Mist),
            Effect(MapAddresses.Mist)
        );
        ParticleEventParams.PostArriveParticleSystem = Effect(MapAddresses.Glitter);
        (_pathStart, _pathEnd) = (Mark("Path start", 0), Mark("Path end", 0));
        for (int i = 0; i < PathStones; i++)
            LevelPaths.PathPoints.Add(assets.Make<MeshRenderer>(MapAddresses.PathPoint, Object).Object);
        (LevelPaths.TargetA, LevelPaths.CurveOffset) = (_pathStart, new(0, -.2f, .35f));
        // TargetA was set just before, so null makes both ends equal and ComputePathPoint hides
        // the stones.
        SetPathTarget(null);
    }

    protected override void OnStart()
    {
        Context.MapManager.RegisterMapObject(this);
        Call_RandomConstsValues();
        // Effects stay off until Play switches them on.
        foreach (var effect in ParticleEventParams.All)
            if (effect != null)
                effect.Object.Active = false;
    }

    /// <summary>The way leads there, or nowhere.</summary>
    public void SetPathTarget(MapObjectBaseBehaviour? target)
    {
        // Update moves _pathEnd only while there is a target; without one LevelPaths is given null
        // and the stones are hidden.
        _pathTarget = target;
        LevelPaths.SetPathTarget(target == null ? null : _pathEnd);
    }

    public void Lock()
    {
        (LockedStateRoot.Active, UnlockedStateRoot.Active) = (true, false);
        LevelPaths.SetLockedMaterial();
    }

    /// <summary>
    /// Sets the end state at once. For a new unlocking the sequence then brings the cloud back and
    /// plays the change from there.
    /// </summary>
    protected virtual void UnlockInternal(bool isNewUnlocked)
    {
        (LockedStateRoot.Active, UnlockedStateRoot.Active) = (false, true);
        LevelPaths.SetUnlockedMaterial();
        if (isNewUnlocked)
            Call_UnlockMe();
    }

    public void InitLocked() => CreateLocationMarker();

    public void InitAfterUnlock()
    {
        CreateLocationMarker();
        CreateHighlightUnlockParticles();
        SetAsSeenOnMap();
    }

    /// <summary>
    /// The order matters: the object's own place comes first because the path is measured from it,
    /// and the phases move on before the offsets are computed from them.
    /// </summary>
    protected override void Update()
    {
        Transform.LocalPosition = Map.PointAt(Spot);
        FloatTransform.ComputeConst(Host.Clock.Delta);
        FloatTransform.ComputeRandomTransform();
        TransformRoot.Transform.LocalPosition = FloatTransform.Computed_PositionOffset + ShakeParams.Computed_PositionOffset;
        TransformRoot.Transform.LocalEuler = FloatTransform.Computed_RotationOffset + ShakeParams.Computed_RotationOffset;
        if (_pathTarget != null)
        {
            // Both ends are drawn in by Edge along the line between the two objects. With a target
            // 6 away on the same height they lie 1.45 and 4.55 from here, and .45 lower.
            Vector3 to = Map.PointAt(_pathTarget.Spot) - Transform.Position,
                edge = Space.Normalize(to) * Edge,
                low = new(0, -.45f, 0);
            (_pathStart.LocalPosition, _pathEnd.LocalPosition) = (edge + low, to - edge + low);
        }
        LevelPaths.ComputePathPoint();
    }

    // ---- what can be played on it

    public void Call_UnlockMe() => Anew(UnlockSequence());

    public void Call_Arrive() => Anew(ChangeMainPosition(1, ArriveLeaveParams.ArriveDuration, ArriveLeaveParams.ArriveCurve));

    public void Call_Leave() => Anew(ChangeMainPosition(-1, ArriveLeaveParams.LeaveDuration, ArriveLeaveParams.LeaveCurve));

    /// <summary>
    /// Started without Anew, so an arrival or an unlocking goes on during the shake.
    /// </summary>
    public void Call_ShakeMe()
    {
        if (CanShakeMe)
            Start(ShakeSequence());
    }

    public void Call_RandomConstsValues() => FloatTransform.RandomizeConst(Host.Random);

    /// <summary>
    /// Sets the place at once but stops nothing: an arrival or departure still running writes over
    /// it at its next step.
    /// </summary>
    public void Call_ForceSetToFloat() =>
        (FloatTransform.InitialLocalPosition, FloatTransform.RandomTransportMultiply) = (FloatPosition.LocalPosition, 1);

    /// <summary>
    /// Lies still at the lower place. Arriving and leaving change only the place of rest, so the
    /// multiplier stays 0 until something else sets it.
    /// </summary>
    public void Call_ForceSetToHiddenState() =>
        (FloatTransform.InitialLocalPosition, FloatTransform.RandomTransportMultiply) = (LeavePosition.LocalPosition, 0);

    /// <summary>
    /// StopAll has to come first, as it may put an earlier multiplier back over the 1 set here.
    /// Afterwards both state roots are active.
    /// </summary>
    public void Call_ResetToEditorState()
    {
        StopAll();
        FloatTransform.RandomTransportMultiply = 1;
        foreach (var root in new[] { LockedStateRoot, UnlockedStateRoot })
            PutBack(root);
    }

    /// <summary>
    /// Puts the cloud back to its place and size, as an unlocking may have moved and shrunk it.
    /// </summary>
    public void Call_ResetToLockedState()
    {
        StopAll();
        UnlockedStateRoot.Active = false;
        PutBack(LockedStateRoot);
    }

    private static void PutBack(SceneObject root)
    {
        root.Active = true;
        (root.Transform.LocalPosition, root.Transform.LocalScale) = (default, Vector3.One);
    }

    /// <summary>
    /// Keeps two sequences from writing the same positions in turn. A running shake is ended too.
    /// </summary>
    private void Anew(IEnumerator<Wait> sequence)
    {
        StopAll();
        Start(sequence);
    }

    /// <summary>Whatever was cut off leaves nothing bent, and it can be shaken again.</summary>
    private void StopAll()
    {
        // A routine that is cut off does not reach its own closing lines, so what they would do is
        // done below.
        EndRoutines();
        ShakeParams.Reset();
        CanShakeMe = true;
        FloatAgain();
    }

    /// <summary>
    /// _floated has a value only from an unlocking that began; without one the multiplier stays as
    /// it is.
    /// </summary>
    private void FloatAgain()
    {
        FloatTransform.RandomTransportMultiply = _floated ?? FloatTransform.RandomTransportMultiply;
        _floated = null;
    }

    private static void Play(ParticleSystemHandler? effect)
    {
        if (effect == null)
            return;
        // OnStart switched the effect off, so it must be active again before it plays.
        effect.Object.Active = true;
        effect.PlayParticles();
    }

    private IEnumerator<Wait> ShakeSequence()
    {
        CanShakeMe = false;
        Context.SoundManager.PlayOneShotUI("sounds-ui/universal_click.asset");
        Play(ParticleEventParams.ShakeParticleSystem);
        yield return Wait.Frame;
        // Each frame adds its share of the duration: .03 of .6 seconds adds .05.
        for (float t = 0; t <= 1; t += Host.Clock.Delta / ShakeParams.ShakeDuration)
        {
            ShakeParams.Compute(t);
            yield return Wait.Frame;
        }
        ShakeParams.Reset();
        CanShakeMe = true;
    }

    /// <summary>
    /// Goes in four steps: the floating fades out, the cloud sinks and shrinks, the unlocked root
    /// rises, and the floating fades in. With the default values they take .5, .6, .9 and 2
    /// seconds, about 4 in all.
    /// </summary>
    private IEnumerator<Wait> UnlockSequence()
    {
        const float FadeOut = .5f,
            FadeIn = 2;
        var (locked, unlocked, timing) = (LockedStateRoot.Transform, UnlockedStateRoot.Transform, ArriveLeaveParams);
        // UnlockInternal has already switched to the unlocked state, so the cloud must be brought
        // back before it can leave.
        UnlockedStateRoot.Active = false;
        PutBack(LockedStateRoot);
        unlocked.LocalPosition = StartPosition.LocalPosition;
        // Read after StopAll has run in Anew, so it is the full value and not one half faded by an
        // earlier unlocking. _floated keeps it in case this one is cut off too.
        float weight = FloatTransform.RandomTransportMultiply;
        (_floated, FloatTransform.InitialLocalPosition) = (weight, FloatPosition.LocalPosition);
        for (float t = 0; t <= 1; t += Host.Clock.Delta / FadeOut)
        {
            FloatTransform.RandomTransportMultiply = weight * (1 - Math.Clamp(FloatTransform.RandomTransportBlendCurve.At(t), 0, 1));
            yield return Wait.Frame;
        }
        Play(ParticleEventParams.LeaveParticleSystem);
        for (float t = 0; t <= 1; t += Host.Clock.Delta / timing.LeaveDuration)
        {
            // Halfway through, the default curve gives .25: the cloud has sunk by .275 and has .75
            // of its size.
            float gone = timing.LeaveCurve.At(t);
            locked.LocalPosition = Vector3.Lerp(FloatPosition.LocalPosition, LeavePosition.LocalPosition, gone);
            locked.LocalScale = new(MathF.Max(.01f, 1 - gone)); // the cloud parts and is gone
            yield return Wait.Frame;
        }
        LockedStateRoot.Active = false;
        Play(ParticleEventParams.ArriveParticleSystem);
        Context.SoundManager.PlayOneShotUI("sounds-ui/find_arrive.asset");
        UnlockedStateRoot.Active = true;
        // Lerp does not clamp, so the curve's 1.07 at t = .62 lifts it .112 above its place before
        // it settles. Its size is full from t = .6 on. The loop ends before a step at 1, so the
        // exact end values are set after it.
        for (float t = 0; t < 1; t += Host.Clock.Delta / timing.ArriveDuration)
        {
            unlocked.LocalPosition = Vector3.Lerp(StartPosition.LocalPosition, FloatPosition.LocalPosition, timing.ArriveCurve.At(t));
            unlocked.LocalScale = new(Math.Clamp(.4f + t, 0, 1));
            yield return Wait.Frame;
        }
        (unlocked.LocalPosition, unlocked.LocalScale) = (FloatPosition.LocalPosition, Vector3.One);
        Play(ParticleEventParams.PostArriveParticleSystem);
        for (float t = 0; t <= 1; t += Host.Clock.Delta / FadeIn)
        {
            FloatTransform.RandomTransportMultiply = weight * Math.Clamp(FloatTransform.RandomTransportBlendCurve.At(t), 0, 1);
            yield return Wait.Frame;
        }
        // Sets the exact weight, which the last step may have missed, and clears _floated so that
        // a later StopAll does not bring this weight back.
        FloatAgain();
    }

    /// <summary>Comes (1) or goes (-1) as a whole.</summary>
    private IEnumerator<Wait> ChangeMainPosition(int direction, float duration, Curve curve)
    {
        // Where the object stands now is not asked: it is set to the beginning of the way, even if
        // it was elsewhere.
        var (from, to) = direction > 0 ? (StartPosition, FloatPosition) : (FloatPosition, LeavePosition);
        yield return Wait.Frame;
        for (float t = 0; t < 1; t += Host.Clock.Delta / duration)
        {
            FloatTransform.InitialLocalPosition = Vector3.Lerp(from.LocalPosition, to.LocalPosition, curve.At(t));
            yield return Wait.Frame;
        }
        // The loop has no step at t = 1, so the goal is set here exactly.
        FloatTransform.InitialLocalPosition = to.LocalPosition;
    }
}
