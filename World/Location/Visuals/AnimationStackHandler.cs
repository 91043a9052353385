/*
 * Builds curves from a list of movements and plays them on a container that carries the target.
 * AssignTarget takes the target out of its parent and UnAssignTarget puts it back.
 * GenerateAnimation must have run, alone or through PlayAnimation(true), before there is anything
 * to see, and again after the list or the space mode has changed. Play is a routine that walks
 * through the time line and hands each time to ProcessUpdate, which the methods that set a time
 * use as well.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Model.Location.Payloads;
using static Quarrymoor.Model.Location.Payloads.ActionPayloadAnimationStackHandler;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>
/// Moves a thing along a stack of short movements – a jump, a drop, a bounce – without a clip made for it. Each movement is one of
/// five blueprints, stretched to its own numbers; together they make six curves over one time line.
/// </summary>
public sealed class AnimationStackHandler : Component
{
    public const string Address = "Game/AnimationStackHandler/_AnimationStackHandler";

    public enum AnimationStack_SpaceMode
    {
        Local,
        World,
    }

    /// <summary>Three values over time.</summary>
    public sealed class AnimationStack_XYZController
    {
        /// <summary>
        /// Makes a new curve at each call, so that the three axes never share their keys.
        /// </summary>
        private static Curve Flat => new((0, 0), (1, 0));
        public Curve X { get; set; } = Flat;
        public Curve Y { get; set; } = Flat;
        public Curve Z { get; set; } = Flat;

        public Vector3 GetControllerValue(float time) => new(X.At(time), Y.At(time), Z.At(time));
    }

    /// <summary>A blueprint: how a movement of one second and one cell looks.</summary>
    public sealed class AnimationStack_PresetPart
    {
        /// <summary>
        /// Used where a movement leaves its own ease at Default.
        /// </summary>
        public PresetEaseEnum Ease { get; set; }

        /// <summary>The way from where it begins to where it ends.</summary>
        public Curve EaseCurve { get; set; } = new((0, 0), (1, 1));
        public AnimationStack_XYZController Position { get; set; } = new();
        public AnimationStack_XYZController Rotation { get; set; } = new();
    }

    /// <summary>
    /// World position and turn of the target before it was taken, given back by UnAssignTarget.
    /// </summary>
    private Vector3 _home,
        _homeTurn;
    private SceneObject? _homeParent;
    private Action? _callbackOnAnimationFinished;
    /// <summary>
    /// The speed in use. SlowDown lowers it without touching AnimationSpeed, and PlayAnimation sets
    /// it anew, so a change of AnimationSpeed counts from the next play.
    /// </summary>
    private float _animationSpeed = 1;

    public AnimationStack_SpaceMode SpaceMode { get; set; }
    public PlaybackModeEnum PlaybackMode { get; set; }

    /// <summary>What the curves move; the target hangs below it.</summary>
    public SceneObject AnimationContainer { get; set; } = null!;
    public SceneObject? Target { get; set; }
    public float AnimationSpeed { get; set; } = 1;

    /// <summary>Rounds, or ways there and back; 0 has no end.</summary>
    public int LoopCount { get; set; }
    public bool UseLocalOffset { get; set; }
    public Vector3 LocalPosition { get; set; }
    public Vector3 LocalEulerangles { get; set; }

    /// <summary>Slows down for half a second before it stands.</summary>
    public bool UseSmoothStop { get; set; }
    /// <summary>
    /// Skips the beginning of the first pass only; later passes start at 0.
    /// </summary>
    public float StartAnimationTime { get; set; }
    public List<Part> AnimationStackList { get; set; } = [];
    /// <summary>
    /// Needs an entry for each type in the stack, otherwise GenerateAnimation throws.
    /// </summary>
    public IReadOnlyDictionary<AnimationTypeEnum, AnimationStack_PresetPart> Blueprints { get; set; } =
        new Dictionary<AnimationTypeEnum, AnimationStack_PresetPart>();

    public AnimationStack_XYZController Position { get; private set; } = new();
    public AnimationStack_XYZController Rotation { get; private set; } = new();
    public float EndTime { get; private set; }
    public float CurrentPlaybackTime { get; private set; }
    public bool IsAssigned { get; private set; }
    public bool IsPlaying { get; private set; }

    // ---- whom it moves

    public void AssignTarget(SceneObject target)
    {
        // The target before must go home first, since the fields below that remember home are
        // about to be overwritten.
        UnAssignTarget();
        Target = target;
        IsAssigned = true;
        _homeParent = target.Parent;
        // Read before the change of parent, while the target still stands in its old place.
        _home = target.Transform.Position;
        _homeTurn = target.Transform.Euler;
        target.SetParent(AnimationContainer);
        UpdateCustomOffset();
    }

    public void UnAssignTarget()
    {
        if (Target == null || !IsAssigned)
            return;
        IsAssigned = false;
        // The parent comes first and the world place after it, so the target stands right whatever
        // the change of parent did to it. Target itself stays set; IsAssigned tells whether it is
        // held.
        Target.SetParent(_homeParent);
        (Target.Transform.Position, Target.Transform.Euler) = (_home, _homeTurn);
    }

    public void UpdateCustomOffset()
    {
        if (Target != null)
            (Target.Transform.LocalPosition, Target.Transform.LocalEuler) = UseLocalOffset ? (LocalPosition, LocalEulerangles) : default;
    }

    // ---- playing

    /// <param name="action">called when it has come to its end by itself</param>
    public void Set_Action_OnFinished(Action? action) => _callbackOnAnimationFinished = action;

    public void PlayAnimation(bool generateCurves = false)
    {
        if (generateCurves)
            GenerateAnimation();
        // Ends an earlier play or a slowing down still under way, which would otherwise move the
        // container as well.
        EndRoutines();
        (IsPlaying, _animationSpeed) = (true, AnimationSpeed);
        Start(Play());
    }

    public void StopAnimation()
    {
        // Play is left running here, because it is what still moves the container while SlowDown
        // takes its speed away.
        if (UseSmoothStop && IsPlaying)
            Start(SlowDown());
        else
            End();
    }

    public void ResetAnimation() => Set_AnimationToStart();

    public void Set_AnimationToStart() => Hold(0);

    public void Set_AnimationToEnd() => Hold(EndTime);

    /// <summary>
    /// Does not stop a running play, which sets its own time again at its next step.
    /// </summary>
    public void Set_AnimationTime(float time) => ProcessUpdate(time);

    public float Get_AnimationTime() => CurrentPlaybackTime;

    private void Hold(float time)
    {
        // A running play would overwrite the held time, so it ends first. The callback is not
        // called.
        End();
        ProcessUpdate(time);
    }

    private void End()
    {
        EndRoutines();
        IsPlaying = false;
    }

    private IEnumerator<Wait> Play()
    {
        // There and back are two passes, so a LoopCount of 3 gives 6 in PingPong. A LoopCount of 0
        // gives 0, which the loop below takes as endless.
        int passes = PlaybackMode switch
        {
            PlaybackModeEnum.Once => 1,
            PlaybackModeEnum.Loop => LoopCount,
            _ => 2 * LoopCount,
        };
        for (int pass = 0; passes <= 0 || pass < passes; pass++)
        {
            UpdateCustomOffset();
            bool back = PlaybackMode == PlaybackModeEnum.PingPong && pass % 2 == 1;
            // Because of the <=, even an EndTime of 0 yields once in a pass, so an endless loop
            // does not block the frame.
            for (float gone = pass == 0 ? StartAnimationTime : 0; gone <= EndTime; gone += Host.Clock.Delta * _animationSpeed)
            {
                ProcessUpdate(back ? EndTime - gone : gone);
                yield return default;
            }
            // Steps seldom hit the end exactly: with an EndTime of 1 and steps of .3 the last one
            // shown is .9, so the end is set here. A way back ends at 0. An endless play never
            // gets here, as passes - 1 is then negative.
            if (pass == passes - 1)
                ProcessUpdate(back ? 0 : EndTime);
        }
        // Cleared before the callback, so that a PlayAnimation called in there is not marked as
        // stopped afterwards.
        IsPlaying = false;
        _callbackOnAnimationFinished?.Invoke();
    }

    private IEnumerator<Wait> SlowDown()
    {
        // Takes its share from the speed at the start, so the fall is even: from 2 it is at 1
        // after a quarter of a second. Play may still reach its end meanwhile and call the
        // callback.
        for (float whole = _animationSpeed, rest = 1; rest > 0; rest -= 2 * Host.Clock.Delta)
        {
            _animationSpeed = whole * rest;
            yield return default;
        }
        End();
    }

    private void ProcessUpdate(float time)
    {
        CurrentPlaybackTime = time;
        var (at, turn, moved) = (Position.GetControllerValue(time), Rotation.GetControllerValue(time), AnimationContainer.Transform);
        if (SpaceMode == AnimationStack_SpaceMode.World)
            (moved.Position, moved.Euler) = (at, turn);
        else
            (moved.LocalPosition, moved.LocalEuler) = (at, turn);
    }

    // ---- the curves

    /// <summary>Puts the movements one behind the other. One without duration only shifts where the next one begins.</summary>
    public void GenerateAnimation()
    {
        bool world = SpaceMode == AnimationStack_SpaceMode.World;
        // In world space the line begins where this component stands, in local space at zero.
        var (at, turn) = world ? (Transform.Position, Transform.Euler) : default;
        Position = Empty();
        Rotation = Empty();
        EndTime = 0;
        foreach (var part in AnimationStackList)
        {
            var blueprint = Blueprints[part.AnimationType];
            var (ease, easeTurn) = (part.Ease == PresetEaseEnum.Default ? blueprint.Ease : part.Ease, part.EaseRotation);
            // World numbers are places, local ones are steps: X of 1 and then 2 ends at 2 in world
            // space, but at 3 in local space.
            var (end, endTurn) = world ? (part.Position, part.Rotation) : (at + part.Position, turn + part.Rotation);
            // Also keeps the divisions by Duration below from meeting a zero.
            if (part.Duration > 0)
            {
                // whatever drops is carried down by its blueprint
                bool drops = part.AnimationType == AnimationTypeEnum.Drop;
                // For a drop the straight way stays at the starting height, and the blueprint is
                // scaled by the fall instead of by PresetPositionScale. From height 3 to 1 the
                // scale is 2, so a blueprint ending at -1 lands at 3 - 2 = 1.
                Append(
                    Position,
                    blueprint.Position,
                    at,
                    drops ? end with { Y = at.Y } : end,
                    drops ? new(0, at.Y - end.Y, 0) : part.PresetPositionScale,
                    Slopes(ease)
                );
                // A turn without an ease of its own follows the one found for the position.
                Append(
                    Rotation,
                    blueprint.Rotation,
                    turn,
                    endTurn,
                    part.PresetRotationScale,
                    Slopes(easeTurn == PresetEaseEnum.Default ? ease : easeTurn)
                );
            }
            (at, turn) = (end, endTurn);
            // Only moved on now, because Append reads EndTime as the moment at which this movement
            // begins.
            EndTime += part.Duration;

            void Append(
                AnimationStack_XYZController to,
                AnimationStack_XYZController from,
                Vector3 start,
                Vector3 end,
                Vector3 jump,
                Vector2 slopes
            )
            {
                AppendKeyframes(to.X, from.X, start.X, end.X, jump.X);
                AppendKeyframes(to.Y, from.Y, start.Y, end.Y, jump.Y);
                AppendKeyframes(to.Z, from.Z, start.Z, end.Z, jump.Z);

                void AppendKeyframes(Curve line, Curve print, float start, float end, float jump)
                {
                    // A blueprint curve needs two keys or more, as the share of the way is divided
                    // by last.
                    for (int i = 0, last = print.Keys.Count - 1; i <= last; i++)
                    {
                        var key = print.Keys[i];
                        // The way is shared out by the index of the key, not by its time: the
                        // middle one of three keys asks EaseCurve at .5. From 2 to 6 in 2 seconds
                        // the slope is 2.
                        float way = float.Lerp(start, end, blueprint.EaseCurve.At((float)i / last)),
                            slope = (end - start) / part.Duration;
                        // A movement that begins at 1 and lasts 2 puts a key of time .5 at 2.
                        // Values stretch by jump and times by Duration, so the blueprint's slopes
                        // scale by jump / Duration. The slope of the way is added only where the
                        // movement begins and ends: a slope of 2 divided by 100 is almost flat, by
                        // .3 steep, and by -.5 it runs backwards.
                        line.Keys.Add(
                            new(
                                EndTime + key.Time * part.Duration,
                                key.Value * jump + way,
                                key.In * jump / part.Duration + (i == last ? slope / slopes.Y : 0),
                                key.Out * jump / part.Duration + (i == 0 ? slope / slopes.X : 0)
                            )
                        );
                    }
                }
            }
        }
        UpdateCustomOffset();

        // Curves without keys are needed here, since the flat default would mix its own keys at 0
        // and 1 with those of the movements.
        static AnimationStack_XYZController Empty() =>
            new()
            {
                X = new(),
                Y = new(),
                Z = new(),
            };
    }

    /// <summary>How much flatter than straight a movement begins and ends; below 0 it swings out first.</summary>
    private static Vector2 Slopes(PresetEaseEnum ease) =>
        ease switch
        {
            PresetEaseEnum.Smooth => new(100, 100),
            PresetEaseEnum.SmoothIn => new(100, 1),
            PresetEaseEnum.SmoothOut => new(1, 100),
            PresetEaseEnum.Pinch => new(.3f, .3f),
            PresetEaseEnum.PinchIn => new(.3f, 10),
            PresetEaseEnum.PinchOut => new(10, .3f),
            PresetEaseEnum.Bubble => new(-.5f, -.5f),
            PresetEaseEnum.BubbleIn => new(-.5f, 10),
            PresetEaseEnum.BubbleOut => new(10, -.5f),
            PresetEaseEnum.Bubble_Pinch => new(-.5f, .3f),
            PresetEaseEnum.Pinch_Bubble => new(.3f, -.5f),
            _ => Vector2.One,
        };
}
