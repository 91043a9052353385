/*
 * Holds four small components that do not use one another: a frame counter, a view of the log, a
 * steady turn and a drag handle. The counter leaves the measuring to an FPSResolutionModule, which
 * calls back into Show with the number of frames. It needs its master before Start_Controlled,
 * because it finds the camera through it. The log view listens only between OnEnable and
 * OnDisable.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Light;

namespace Quarrymoor.Game.Sandbox;

/// <summary>Shows how many frames a second there are, and how much is drawn to keep the pace that was chosen.</summary>
public sealed class UI_FpsCounter : ControllClass
{
    private FPSResolutionModule _module = null!;

    public MasterSceneHandler MasterSceneHandler { get; set; } = null!;
    /// <summary>
    /// Walks from the master to the camera anew at each read, and gives null as soon as a link is
    /// missing.
    /// </summary>
    public Camera? RenderPipeline => MasterSceneHandler?.WorldScene?.WorldCamera?.Camera;
    public bool UseDynamicRenderScale
    {
        get => _module.UseDynamicRenderScale;
        set => _module.UseDynamicRenderScale = value;
    }
    public Label? FpsLabel { get; set; }
    public Label? RenderScaleLabel { get; set; }
    public Label? DeviceScreenResolution { get; set; }

    protected override void OnCreate() => _module = Object.Add<FPSResolutionModule>(m => m.Counted = Show);

    public override void Start_Controlled()
    {
        (_module.PipelineSettings, _module.ComputeDynamicRenderScale) = (RenderPipeline, true);
        // The camera and the flag are handed over first, so the module has them when it starts.
        _module.Start_Controlled();
        ShowResolution();
    }

    private void ShowResolution()
    {
        var size = Host.Get<Application>().Size;
        if (DeviceScreenResolution != null)
            DeviceScreenResolution.Text = $"Device Resolution:{size.X} x {size.Y}";
    }

    /// <summary>-1 stands for all lines of the screen.</summary>
    public void SetDestinationResolutionByUser(int Resolution) => _module.SetDestinationResolutionByUser(Resolution);

    public void Call_ForceUpdateRndScale() => _module.Call_ForceUpdateRndScale();

    private void Show(int frames)
    {
        if (FpsLabel != null)
            FpsLabel.Text = $"{frames}";
        // The scale is cut to one decimal, not rounded: 0.87 becomes 8.7, then 8, then 0.8.
        // Without a camera it reads 1.
        if (RenderScaleLabel != null)
            RenderScaleLabel.Text = $"{MathF.Floor((RenderPipeline?.RenderScale ?? 1) * 10) / 10}";
    }
}

/// <summary>The latest lines of the log, each kind in a place of its own.</summary>
public sealed class DebugConsole : Component
{
    private const int Full = 150;

    public Dictionary<LogKind, Label> Labels { get; } = [];

    protected override void OnEnable() => Host.Log.Written += LogMessage;

    protected override void OnDisable() => Host.Log.Written -= LogMessage;

    private void LogMessage(LogEntry entry)
    {
        // other threads write, too: what they say comes with the next frame
        if (Host.CurrentOrNone != Host)
            Host.Continuations.Post(_ => Show(entry), null);
        else
            Show(entry);
    }

    private void Show(LogEntry entry)
    {
        // A label of up to 150 characters gets the entry at its end, a longer one is emptied
        // first, so the text can pass 150 by one entry. Entries of a kind without a label are
        // dropped.
        if (Labels.TryGetValue(entry.Kind, out var label))
            label.Text = (label.Text.Length <= Full ? label.Text : "") + entry.Text + "\n";
    }
}

public sealed class DbgRotator : ControllClass
{
    /// <summary>Degrees a second around its own axes.</summary>
    public Vector3 RotationOffset { get; set; }
    public float RotationSpeed { get; set; } = 1;

    /// <summary>
    /// Scaling by the length of the frame keeps the pace even: 90 degrees a second at speed 1 makes
    /// 1.8 degrees in a frame of 0.02 seconds.
    /// </summary>
    protected override void Update() => Transform.LocalRotation *= Space.Turn(RotationOffset * RotationSpeed * Host.Clock.Delta);
}

/// <summary>A handle by which something is dragged over the screen.</summary>
public sealed class UIMouseDrag : Component, IDragBegin, IDrag, IDragEnd
{
    private Vector2 lastMousePosition;

    public Transform? TargetRect { get; set; }
    public Action? CallOnBegin { get; set; }
    public Action? CallOnDrag { get; set; }
    public Action? CallOnEnd { get; set; }

    public void OnDragBegin(PointerEvent e)
    {
        lastMousePosition = e.Position;
        CallOnBegin?.Invoke();
    }

    public void OnDrag(PointerEvent e)
    {
        if (TargetRect == null)
            return;
        // Adds only the way since the last event, so the target keeps its distance to the pointer:
        // from (100, 50) to (110, 55) it moves by (10, 5). Without a target OnDrag stops before
        // this and CallOnDrag is not called, while the calls for begin and end still are.
        TargetRect.Position += new Vector3(e.Position - lastMousePosition, 0);
        lastMousePosition = e.Position;
        CallOnDrag?.Invoke();
    }

    public void OnDragEnd(PointerEvent e) => CallOnEnd?.Invoke();
}
