using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Game.Sandbox.Panels;

namespace Quarrymoor.Game.Sandbox;

/// <summary>An object that is lent and comes back. It is always in one of five states.</summary>
public class Poolable : Component
{
    private enum State
    {
        None,
        Init,
        Sleep,
        Start,
        Stop,
        Reset,
    }

    private State _state;

    public bool IsPoolInit => _state == State.Init;
    public bool IsPoolSleep => _state == State.Sleep;
    public bool IsPoolStart => _state == State.Start;
    public bool IsPoolStop => _state == State.Stop;
    public bool IsPoolReset => _state == State.Reset;

    /// <summary>The template is made ready before it is copied.</summary>
    public virtual void PrePool_Init() { }

    public virtual void Pool_InitMe() => _state = State.Init;

    public virtual void Pool_SleepMe() => _state = State.Sleep;

    public virtual void Pool_StartMe() => _state = State.Start;

    public virtual void Pool_StopMe() => _state = State.Stop;

    public virtual void Pool_ResetMe() => _state = State.Reset;

    public void ResetPoolStates() => _state = State.None;
}

/// <summary>A few objects of one kind, made before they are needed.</summary>
public sealed class BasePoolHandler : ControllClass
{
    /// <summary>Makes one below the holder; the first is the template and stays hidden.</summary>
    public Func<SceneObject, Poolable>? Make { get; set; }
    public Poolable? PoolTarget { get; set; }
    public SceneObject PoolHolder { get; set; } = null!;
    public int NeedCount { get; set; } = 3;
    public int MaxCount { get; set; } = 10;
    public List<Poolable> PoolableList { get; } = [];

    public void Controlled_Init() => SyncPoolData();

    public void SyncPoolData()
    {
        if (Make == null || PoolableList.Count >= NeedCount)
            return;
        PoolTarget ??= Make(PoolHolder);
        PoolTarget.Object.Active = true;
        PoolTarget.PrePool_Init();
        while (PoolableList.Count < NeedCount)
        {
            var copy = Make(PoolHolder);
            copy.PrePool_Init();
            copy.Pool_InitMe();
            PoolableList.Add(copy);
        }
        PoolTarget.Object.Active = false;
    }

    /// <summary>The last one that sleeps; null when all are in use.</summary>
    public Poolable? GetPoolObject()
    {
        var found = PoolableList.FindLast(static p => p.IsPoolSleep);
        found?.Pool_SleepMe();
        return found;
    }
}

/// <summary>A mark on the screen that goes with a thing of the world.</summary>
public sealed class UIFollowTarget : Poolable
{
    public UILogic_Handler? UILogic { get; set; }
    public Camera? Camera { get; set; }
    public SceneObject? FollowTargetGo { get; set; }
    public Vector3 ScreenPosition { get; private set; }
    public Vector2 ScreenResolutionKoef { get; set; } = Vector2.One;

    public override void PrePool_Init()
    {
        UILogic ??= Host.FindFirst<UILogic_Handler>();
        if (UILogic == null)
            return;
        Camera = UILogic.WorldCamera?.Camera ?? Camera;
        ScreenResolutionKoef = UILogic.ActualScreenResolutionKoef;
    }

    public void GetCurrentDataFromUILogic()
    {
        UILogic ??= Host.FindFirst<UILogic_Handler>();
        Camera = UILogic?.GameCamera;
    }

    public override void Pool_InitMe()
    {
        base.Pool_InitMe();
        Pool_SleepMe();
    }

    public override void Pool_SleepMe()
    {
        base.Pool_SleepMe();
        (Object.Active, FollowTargetGo) = (false, null);
    }

    public override void Pool_StartMe()
    {
        base.Pool_StartMe();
        Object.Active = true;
    }

    /// <summary>What goes with another level takes its mark along.</summary>
    protected override void LateUpdate()
    {
        if (Camera == null || FollowTargetGo == null)
            return;
        if (!FollowTargetGo.Alive() || !Camera.Alive())
        {
            Pool_SleepMe();
            return;
        }
        ScreenPosition = Camera.ToScreen(FollowTargetGo.Transform.Position);
        ((RectTransform)Transform).AnchoredPosition = new Vector2(ScreenPosition.X, ScreenPosition.Y) * ScreenResolutionKoef;
    }
}
