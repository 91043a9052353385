using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>A movement that every thing can be given, with how it goes on at its end.</summary>
public sealed record AnimationDef(Clip Clip, Wrap WrapMode);

/// <summary>
/// Moves whatever hangs below its container by one of a few ready movements: it bobs, sways, turns. What is asked for while it is
/// hidden happens when it is seen again, the last wish only.
/// </summary>
public sealed class AnimationHelperHandler : Component
{
    public const string Address = "Game/AnimationHelper/_AnimationHelper";
    private const float Fade = .5f;

    private ClipState? _state;
    private bool? _wished; // to play, or to stop

    public SceneObject AnimationContainer { get; set; } = null!;
    public Clips AnimComp { get; set; } = null!;
    public IReadOnlyList<AnimationDef> AnimationDefList { get; set; } = [];
    public SceneObject? Target { get; set; }
    public int AnimationID { get; set; }

    /// <summary>None: as the movement itself wants it.</summary>
    public Wrap? AnimationWrapMode { get; set; }

    /// <summary>Negative runs backwards.</summary>
    public float AnimationSpeed { get; set; } = 1;

    /// <summary>Exactly so many times; 0 goes by the wrap mode.</summary>
    public int LoopCount { get; set; }
    public bool UseLocalOffset { get; set; }
    public Vector3 LocalPosition { get; set; }
    public Vector3 LocalEulerangles { get; set; }

    /// <summary>Takes a second to come to its speed, and one to stop.</summary>
    public bool UseSmoothPlay { get; set; }
    public bool ResetAnimationRootOnStop { get; set; } = true;

    /// <summary>A number that stands for nothing changes nothing.</summary>
    public void SetAnimationByID(int id)
    {
        AnimationID = id;
        if (id < 0 || id >= AnimationDefList.Count)
            return;
        var (clip, wrap) = AnimationDefList[id];
        _state = AnimComp.CrossFade(clip.Name, Fade)!;
        _state.Time = AnimationSpeed < 0 ? _state.Length : 0;
        _state.Wrap = AnimationWrapMode ?? wrap;
        _state.Speed = UseSmoothPlay ? 0 : AnimationSpeed;
        UpdateCustomOffset();
    }

    public void PlayAnimationByID(int id)
    {
        SetAnimationByID(id);
        PlayAnimation();
    }

    public void PlayAnimation()
    {
        if (!Object.ActiveInTree)
        {
            _wished = true;
            return;
        }
        EndRoutines();
        if (_state == null)
            return;
        AnimComp.CrossFade(_state.Clip.Name, Fade);
        if (LoopCount > 0)
            Start(Loop(_state));
        else if (UseSmoothPlay)
            Start(Ramp(_state, AnimationSpeed));
    }

    public void StopAnimation()
    {
        if (!Object.ActiveInTree)
        {
            _wished = false;
            return;
        }
        EndRoutines();
        if (UseSmoothPlay && _state is { Playing: true })
            Start(Ramp(_state, 0));
        else
            Rest();
    }

    protected override void OnEnable()
    {
        var wished = _wished;
        _wished = null;
        if (wished == true)
            PlayAnimation();
        else if (wished == false)
            StopAnimation();
    }

    private void Rest()
    {
        AnimComp.Stop();
        if (ResetAnimationRootOnStop)
            (AnimationContainer.Transform.LocalPosition, AnimationContainer.Transform.LocalEuler) = (Vector3.Zero, Vector3.Zero);
    }

    private IEnumerator<Wait> Loop(ClipState state)
    {
        (state.Wrap, state.Speed) = (Wrap.Loop, 0);
        for (float gone = 0; gone < LoopCount; gone += Host.Clock.Delta / state.Length * MathF.Abs(AnimationSpeed))
        {
            float share = gone / LoopCount,
                eased = UseSmoothPlay ? share * share * (3 - 2 * share) : share,
                passed = eased * LoopCount % 1;
            state.Time = state.Length * (AnimationSpeed < 0 ? 1 - passed : passed);
            yield return default;
        }
        Rest();
    }

    private IEnumerator<Wait> Ramp(ClipState state, float speed)
    {
        float before = state.Speed;
        for (float gone = 0; gone < 1; gone += Host.Clock.Delta)
        {
            state.Speed = float.Lerp(before, speed, gone);
            yield return default;
        }
        state.Speed = speed;
        if (speed == 0)
            Rest();
    }

    // ---- what it carries

    public void AssignTarget(SceneObject target)
    {
        Target = target;
        target.SetParent(AnimationContainer, keepWorld: false);
        UpdateCustomOffset();
    }

    public void UpdateCustomOffset()
    {
        if (Target != null)
            (Target.Transform.LocalPosition, Target.Transform.LocalEuler) = UseLocalOffset ? (LocalPosition, LocalEulerangles) : default;
    }
}
