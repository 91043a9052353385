using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.World.Light;

/// <summary>
/// Draws the place with fewer points where the machine cannot keep pace, and with more again as soon as it can: a tenth at a time,
/// once a second. A height in lines may be asked for; then it never draws more than those.
/// </summary>
public sealed class FPSResolutionModule : Component
{
    private const int WarmUp = 5;

    /// <summary>What it steers.</summary>
    public Camera? PipelineSettings { get; set; }
    public bool ComputeDynamicRenderScale { get; set; }
    public bool UseDynamicRenderScale { get; set; }
    public (float X, float Y) RenderScaleInterval { get; set; } = (.25f, 1);
    public bool UseDestinationResolution { get; set; }
    public float DestinationHeightResolution { get; set; } = 720;
    public int FrameCounter { get; set; }
    public int LastFrameCounter { get; set; }
    public float Rndscale { get; set; } = 1;
    public bool ForceUpdateRndScale { get; private set; }

    /// <summary>Called each second with the frames of that second.</summary>
    public Action<int>? Counted { get; set; }

    protected override void OnStart() => Start_Controlled();

    protected override void Update()
    {
        if (ComputeDynamicRenderScale)
            FrameCounter++;
    }

    public void Start_Controlled()
    {
        EndRoutines();
        Start(CountFrames());
        ComputeDestinationResolutionMaxRenderScale();
    }

    public void ComputeDestinationResolutionMaxRenderScale()
    {
        if (UseDestinationResolution)
            Limit(Math.Clamp(DestinationHeightResolution / Host.Get<Application>().Size.Y, .1f, 1));
    }

    /// <summary>-1 stands for the lines of the screen.</summary>
    public void SetDestinationResolutionByUser(float resolution)
    {
        UseDestinationResolution = resolution != -1;
        if (!UseDestinationResolution)
            Limit(1);
        else
        {
            DestinationHeightResolution = resolution;
            ComputeDestinationResolutionMaxRenderScale();
        }
        Host.Log.Info(UseDestinationResolution ? $"Resolution set: {resolution}" : "Resolution set: that of the screen");
    }

    public void Call_ForceUpdateRndScale() => ForceUpdateRndScale = true;

    private void Limit(float most)
    {
        RenderScaleInterval = (MathF.Min(RenderScaleInterval.X, most), most);
        Rndscale = most;
        if (PipelineSettings != null)
            PipelineSettings.RenderScale = most;
    }

    private IEnumerator<Wait> CountFrames()
    {
        for (int i = 0; i < WarmUp; i++)
            yield return Wait.Real(1);
        FrameCounter = 0; // a place that has just been built says nothing about its pace
        while (true)
        {
            yield return Wait.Real(1);
            Counted?.Invoke(FrameCounter);
            Check();
        }
    }

    private void Check()
    {
        if (Math.Abs(FrameCounter - LastFrameCounter) > 5 || FrameCounter < 35 || Rndscale < .5f || ForceUpdateRndScale)
        {
            ForceUpdateRndScale = false;
            if (PipelineSettings != null && UseDynamicRenderScale)
            {
                int enough = Host.Get<Application>().TargetFrameRate switch
                {
                    60 => 30,
                    30 => 25,
                    20 => 15,
                    _ => -1,
                };
                float step =
                    enough < 0 ? 0
                    : FrameCounter >= enough ? .1f
                    : -.1f;
                PipelineSettings.RenderScale = Rndscale = Math.Clamp(Rndscale + step, RenderScaleInterval.X, RenderScaleInterval.Y);
            }
            LastFrameCounter = FrameCounter;
        }
        FrameCounter = 0;
    }
}
