using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.World.Light;

/// <summary>
/// Draws the place with fewer points where the machine cannot keep pace, and with more again as soon as it can: a tenth at a time,
/// once a second. What has just proved too fine is not tried again for a minute, or the picture would change for ever. A height in lines
/// may be asked for; then it never draws more than those.
/// </summary>
public sealed class FPSResolutionModule : Component
{
    private const int WarmUp = 5,
        SecondsOfRest = 60;
    private const float Step = .1f;

    /// <summary>Seconds. One frame that takes longer was a stop, which says nothing about the pace; on a slow machine all do.</summary>
    private const double LongestFrame = .5;
    private bool _wasLong,
        _stoodStill;

    /// <summary>The scale that was too fine, and for how many seconds it still counts as that.</summary>
    private float _tooFine = float.MaxValue;
    private int _rest;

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
        bool isLong = Host.Clock.RealDelta > LongestFrame;
        _stoodStill |= isLong && !_wasLong;
        _wasLong = isLong;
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
        _rest = 0; // whoever chose it wants to see it
        RenderScaleInterval = (MathF.Min(RenderScaleInterval.X, most), most);
        Rndscale = most;
        if (PipelineSettings != null)
            PipelineSettings.RenderScale = most;
    }

    private IEnumerator<Wait> CountFrames()
    {
        for (int i = 0; i < WarmUp; i++)
            yield return Wait.Real(1);
        (FrameCounter, _stoodStill) = (0, false); // a place that has just been built says nothing about its pace
        while (true)
        {
            yield return Wait.Real(1);
            Counted?.Invoke(FrameCounter);
            if (!_stoodStill)
                Check();
            (FrameCounter, _stoodStill) = (0, false);
        }
    }

    private void Check()
    {
        _rest = Math.Max(0, _rest - 1);
        bool mayBeFiner = _rest == 0 && Rndscale < RenderScaleInterval.Y; // a steady pace must not keep it coarse for ever
        if (mayBeFiner || Math.Abs(FrameCounter - LastFrameCounter) > 5 || FrameCounter < 35 || Rndscale < .5f || ForceUpdateRndScale)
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
                if (enough > 0)
                    PipelineSettings.RenderScale = Rndscale = FrameCounter >= enough ? Finer() : Coarser();
            }
            LastFrameCounter = FrameCounter;
        }
    }

    private float Finer()
    {
        float finer = MathF.Min(Rndscale + Step, RenderScaleInterval.Y);
        return _rest > 0 && finer > _tooFine - Step / 2 ? Rndscale : finer;
    }

    private float Coarser()
    {
        float coarser = MathF.Max(Rndscale - Step, RenderScaleInterval.X);
        if (coarser < Rndscale)
            (_tooFine, _rest) = (Rndscale, SecondsOfRest);
        return coarser;
    }
}
