/*
 * Starts, stops and clears particles through three separate components. AssetFXParticleHandler
 * drives one effect and remembers whether it was told to start or stop, so that its own OnStart
 * does not overrule an earlier call. AssetParticleGroup and ParticleSystemHandler drive lists, and
 * put delays and repeats into routines; stopping ends those routines as well as the particles.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Model.Location;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>The particles of a thing that is nothing but an effect. What was started or stopped before its first frame stays so.</summary>
public sealed class AssetFXParticleHandler : Component, ILocationAssetParticles
{
    private enum ParticleStateEnum
    {
        Default,
        Start,
        Stop,
    }

    /// <summary>
    /// Leaves Default only when FXStart or FXStop finds a PS; a call made without one is not
    /// remembered.
    /// </summary>
    private ParticleStateEnum _particleState;

    public bool PlayOnSpawn { get; set; }
    public Particles? PS { get; set; }

    protected override void OnStart()
    {
        if (_particleState != ParticleStateEnum.Default)
            return;
        // Reached only if nobody has called yet. Without PlayOnSpawn the effect is stopped and
        // emptied, which also sets the state to Stop.
        if (PlayOnSpawn)
            FXStart();
        else
            FXReset();
    }

    public void FXStart()
    {
        if (PS == null)
            return;
        _particleState = ParticleStateEnum.Start;
        PS.Play();
    }

    /// <summary>Those that fly go on.</summary>
    public void FXStop()
    {
        if (PS == null)
            return;
        _particleState = ParticleStateEnum.Stop;
        PS.Stop();
    }

    public void FXReset()
    {
        // FXStop lets flying particles go on, so Clear is needed to remove them.
        FXStop();
        PS?.Clear();
    }

    public void FXPrewarm(bool prewarmState) => FX_SetInstantState(prewarmState);

    public void FX_SetInstantState(bool state) => Change(r => r with { WarmStart = state });

    public void FX_SetLoopState(bool isLooping) => Change(r => r with { Loop = isLooping });

    /// <summary>Anew, as if it had played for a while.</summary>
    public void Fx_ShowInstant_Editor()
    {
        // The old particles go first, and WarmStart must be in the recipe before Play. It stays
        // set there until FX_SetInstantState(false).
        FXReset();
        FX_SetInstantState(true);
        PS?.Play();
    }

    /// <summary>As a template should be: it begins only when somebody wants it.</summary>
    public void Editor_Set_DefaultState()
    {
        // PS has to be found first, since Change does nothing without it.
        PS ??= Get<Particles>();
        FX_SetInstantState(false);
        PlayOnSpawn = false;
    }

    private void Change(Func<ParticleRecipe, ParticleRecipe> how)
    {
        if (PS == null)
            return;
        // Takes in inactive objects below as well. PS is appended in case it is not among them,
        // and Distinct keeps it from being changed twice, which matters for a change that builds
        // on the old value.
        foreach (var one in Object.AllBelow<Particles>(inactive: true).Append(PS).Distinct())
            one.Recipe = how(one.Recipe);
    }
}

/// <summary>Particles that begin together, perhaps a little later.</summary>
public sealed class AssetParticleGroup : Component
{
    public float StartDelay { get; set; }
    public bool PlayOnStart { get; set; }
    public List<Particles> ParticleList { get; } = [];

    protected override void OnStart()
    {
        if (PlayOnStart)
        {
            StartParticles();
            return;
        }
        StopParticles();
        ClearParticles();
    }

    public void StartParticles()
    {
        if (StartDelay > 0)
            StartParticles(StartDelay);
        else
            Restart();
    }

    /// <summary>
    /// Uses the given delay in place of StartDelay, and replaces a start that is still waiting.
    /// Even a delay of 0 goes through the routine, whereas StartParticles() without a positive
    /// StartDelay plays within the call.
    /// </summary>
    public void StartParticles(float delay)
    {
        EndRoutines();
        Start(After(delay));
    }

    /// <summary>Also calls back what has not begun yet.</summary>
    public void StopParticles()
    {
        // Ended first, or a waiting After would play the particles again later.
        EndRoutines();
        foreach (var one in ParticleList)
            one.Stop();
    }

    public void ClearParticles()
    {
        foreach (var one in ParticleList)
            one.Clear();
    }

    private void Restart()
    {
        foreach (var one in ParticleList)
            one.Play();
    }

    private IEnumerator<Wait> After(float delay)
    {
        yield return Wait.For(delay);
        Restart();
    }
}

/// <summary>Particles that play once, after a while, or again and again.</summary>
public sealed class ParticleSystemHandler : Component
{
    /// <summary>
    /// Chooses the way to play in OnStart and also keeps the loop alive: PlayParticlesLoop plays
    /// just once while this is false, and setting it to false lets a running loop end after its
    /// current wait.
    /// </summary>
    public bool UseLoopParticles { get; set; }
    public bool PlayOnAwake { get; set; }

    /// <summary>None of them begins by itself.</summary>
    public bool DisableParticlePlayOnAwake { get; set; }
    public float StartDelay { get; set; }
    public float LoopDelay { get; set; } = 1;
    public List<Particles> ParticleSystemList { get; } = [];

    protected override void OnCreate()
    {
        if (DisableParticlePlayOnAwake)
            InitParticles();
    }

    private void InitParticles()
    {
        foreach (var one in ParticleSystemList)
        {
            // The recipe is replaced by a changed copy; its other values stay as they are.
            one.Recipe = one.Recipe with { PlayAtStart = false };
            one.Clear(); // it may be here longer than this
        }
    }

    protected override void OnStart()
    {
        if (!PlayOnAwake)
            return;
        if (UseLoopParticles)
            PlayParticlesLoop();
        else
            PlayParticles();
    }

    public void PlayParticles() => Begin(once: true);

    public void PlayParticlesLoop() => Begin(once: false);

    public void StopParticles()
    {
        EndRoutines();
        foreach (var one in ParticleSystemList)
            one.Stop();
    }

    /// <summary>
    /// Ends the loop as well, since its next round would fill the scene again.
    /// </summary>
    public void ClearParticles()
    {
        EndRoutines();
        foreach (var one in ParticleSystemList)
            one.Clear();
    }

    private void Begin(bool once)
    {
        // Keeps one playing routine at a time: a second call starts over, with StartDelay counted
        // anew.
        EndRoutines();
        Start(Play(once));
    }

    private IEnumerator<Wait> Play(bool once)
    {
        if (StartDelay > 0)
            yield return Wait.For(StartDelay);
        // The body runs before the test, so a single play gets its one round and ends without
        // waiting. With StartDelay 2 and LoopDelay 5, a loop plays after about 2, 7 and 12
        // seconds.
        do
        {
            foreach (var one in ParticleSystemList)
                one.Play();
            if (!once)
                yield return Wait.For(LoopDelay);
        } while (!once && UseLoopParticles);
    }
}
