/*
 * Sets position, rotation, scale, a material parameter or a clip's time from the moment that
 * OnUpdate gets. The play routine of UICustomAnimator leads that moment, and Share bends it by the
 * curve; the clip uses Clamped instead. The clip also needs a play before it answers, since
 * PrePlayInit fetches its state. UICustomAnimatorEaseCurve moves no object but hands an Editor
 * moment on to others.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.World.Interface.Animators;

// Animators for objects of the scene. Without a target they do nothing.

public sealed class UICustomAnimatorPosition : UICustomAnimator
{
    public SceneObject? Target { get; set; }
    public new Vector3 Start { get; set; } = Vector3.One;
    public Vector3 End { get; set; } = Vector3.One;
    public bool EndIsPositionOffset { get; set; }
    public bool UseWorldSpace { get; set; }

    public override void OnUpdate(float TConst)
    {
        if (Target == null)
            return;
        // As an offset, End is added to Start and not to where the target is now: Start (1, 0, 0)
        // and End (0, 2, 0) lead to (1, 2, 0).
        var at = Vector3.Lerp(Start, EndIsPositionOffset ? Start + End : End, Share(TConst));
        if (UseWorldSpace)
            Target.Transform.Position = at;
        else
            Target.Transform.LocalPosition = at;
    }
}

public sealed class UICustomAnimatorEulerangles : UICustomAnimator
{
    public SceneObject? Target { get; set; }
    public new Vector3 Start { get; set; }
    public Vector3 End { get; set; }
    public bool EndIsEuleranglesOffset { get; set; }
    public bool UseWorldSpace { get; set; }

    public override void OnUpdate(float TConst)
    {
        if (Target == null)
            return;
        // Angles are mixed one by one and not by the shortest turn, so 0 to 720 goes round twice
        // and 0 to 350 takes the long way.
        var turn = Vector3.Lerp(Start, EndIsEuleranglesOffset ? Start + End : End, Share(TConst));
        if (UseWorldSpace)
            Target.Transform.Euler = turn;
        else
            Target.Transform.LocalEuler = turn;
    }
}

public sealed class UICustomAnimatorScale : UICustomAnimator
{
    public SceneObject? Target { get; set; }
    public new Vector3 Start { get; set; } = Vector3.One;
    public Vector3 End { get; set; } = Vector3.One;

    public override void OnUpdate(float TConst)
    {
        if (Target != null)
            Target.Transform.LocalScale = Vector3.Lerp(Start, End, Share(TConst));
    }
}

public sealed class UICustomAnimatorTransform : UICustomAnimator
{
    public SceneObject? Target { get; set; }
    /// <summary>
    /// Start and End are read anew at each update, so the path follows them when they move.
    /// </summary>
    public new Transform? Start { get; set; }
    public Transform? End { get; set; }

    public override void OnUpdate(float TConst)
    {
        if (Target == null || Start == null || End == null)
            return;
        float share = Share(TConst);
        Target.Transform.Position = Vector3.Lerp(Start.Position, End.Position, share);
        // Slerp takes the shorter way round, unlike angles mixed one by one.
        Target.Transform.Rotation = Quaternion.Slerp(Start.Rotation, End.Rotation, share);
    }
}

public sealed class UICustomAnimatorShaderParams : UICustomAnimator
{
    public Material? Target { get; set; }
    public string ShaderParametersName { get; set; } = "";
    public new float Start { get; set; }
    public float End { get; set; } = 1;

    public override void OnUpdate(float TConst) => Target?.Set(ShaderParametersName, float.Lerp(Start, End, Share(TConst)));
}

/// <summary>Shows a clip at the moment that the curve says, whatever the clip's own speed.</summary>
public sealed class UICustomAnimatorAnimationClip : UICustomAnimator
{
    private ClipState? _clip;

    public Clips? Target { get; set; }
    public string ClipName { get; set; } = "";
    public new float Start { get; set; }
    public float End { get; set; } = 1;

    /// <summary>
    /// Called at the start of each play, before its first frame. Until then _clip is null, and the
    /// OnUpdate(0) of OnStart leaves the clip alone.
    /// </summary>
    protected override void PrePlayInit()
    {
        if (Target == null)
            return;
        if (Target[ClipName] == null)
            Log.Error("Missing animatin clip on" + Object.Name);
        else if ((_clip = Target.Play(ClipName)) != null)
            _clip.Speed = 0;
    }

    public override void OnUpdate(float TConst)
    {
        // PrePlayInit has set the speed to 0, so that the clip's own time doesn't work against
        // this. A clip of 4 s from 0 to .5 stands at 1 s when the share is .5.
        if (_clip != null)
            _clip.Time = _clip.Length * float.Lerp(Start, End, Clamped(TConst));
    }
}

/// <summary>Shows others at the moment that its own curve says; for whoever sets them up.</summary>
public sealed class UICustomAnimatorEaseCurve : UICustomAnimator
{
    public List<UICustomAnimator?> TargetList { get; } = [];

    public override void OnUpdate(float TConst)
    {
        // TConst plays no part: each target gets the curve's value at this one's own Editor
        // moment, written down only, without a call to its OnUpdate.
        foreach (var target in TargetList)
            if (target != null)
                target.Editor.EditorTConst = Curve.At(Editor.EditorTConst);
    }
}
