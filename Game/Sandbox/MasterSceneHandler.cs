/*
 * Drives the sandbox from its loading screen. OnStart runs LoadAll, which brings the panels, then
 * a level through LoadLevel, and ends in Begin, where both masters are set up and the screen
 * fades. Load_NextScene swaps the level only: the panels stay loaded, and Begin runs again with
 * the new world master. The steps are routines that wait on each other, and ActualSceneBuildIndex
 * remembers which level has to be unloaded next.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Routines;
using Quarrymoor.World.Interface.Animators;

namespace Quarrymoor.Game.Sandbox;

/// <summary>
/// Loads the panels and a level behind a loading screen, and lets both begin: first each is set up, then woken, then started, a frame
/// apart. Another level can take the place of the first.
/// </summary>
public sealed class MasterSceneHandler : Component
{
    private const int UISceneId = 1;
    private const float SliderSpeed = 1.5f;

    public SceneMasterHandler_UI? UIScene { get; private set; }
    public SceneMasterHandler_World? WorldScene { get; private set; }
    /// <summary>
    /// This and the three widgets below must be assigned before OnStart, since the loading routines
    /// use them without a null check.
    /// </summary>
    public Group LoadingCanvas { get; set; } = null!;
    public Slider LoadingSlider { get; set; } = null!;
    public Label TapText { get; set; } = null!;
    public UICustomAnimatorPlayer LoadingFadeAnimator { get; set; } = null!;
    public int TargetFrameRate { get; private set; } = 60;
    private int ActualSceneBuildIndex { get; set; }

    private SceneList Scenes => Host.Get<SceneList>();

    protected override void OnStart()
    {
        LoadingCanvas.Object.Active = true;
        SetFrameRate(60);
        EndRoutines();
        Start(LoadAll());
    }

    /// <summary>
    /// Ends whatever sequence is still running, so that two loads don't move the slider and the
    /// screen at the same time.
    /// </summary>
    public void Load_NextScene(int SceneID)
    {
        EndRoutines();
        Start(Load_NewScene(SceneID));
    }

    public void Set60Fps() => ChooseFrameRate(60);

    public void Set30Fps() => ChooseFrameRate(30);

    public void Set20Fps() => ChooseFrameRate(20);

    private void ChooseFrameRate(int frames)
    {
        SetFrameRate(frames);
        Host.Log.Info($"Set {frames} Fps");
    }

    /// <summary>
    /// Sets the property here and the application's target together, so the two agree. OnStart uses
    /// it directly and leaves no log line, unlike ChooseFrameRate.
    /// </summary>
    private void SetFrameRate(int frames) => Host.Get<Application>().TargetFrameRate = TargetFrameRate = frames;

    private IEnumerator<Wait> LoadAll()
    {
        yield return Wait.Frame;
        TapText.Text = "Loading UI Scene";
        for (var load = Scenes.Load(Scenes.NameOf(UISceneId)); !load.Done; )
        {
            // The panels fill the lower half of the slider and LoadLevel the upper: a load at .6
            // aims at .3 here, but at .8 there.
            Approach(load.Progress * .5f);
            yield return Wait.Frame;
        }
        TapText.Text = "Loading Dev Scene";
        yield return Wait.For(.25);
        yield return Start(LoadLevel(ProjectConstants.LOAD_DEVELOPSCENE_ID));
        // Approach only nears its target, so the slider is put at its end by hand.
        LoadingSlider.Value = 1;
        yield return Wait.Frame;
        yield return Wait.For(.25);
        UIScene = Host.FindFirst<SceneMasterHandler_UI>();
        yield return Wait.Frame;
        yield return Start(Begin());
    }

    private IEnumerator<Wait> Load_NewScene(int SceneID)
    {
        LoadingCanvas.Object.Active = true;
        yield return Wait.Frame;
        LoadingFadeAnimator.PlayReverse();
        yield return Wait.For(2);
        // The old level goes completely before the next is loaded, so that Begin can't find the
        // world master of the level that was left.
        var gone = Scenes.Unload(Scenes.NameOf(ActualSceneBuildIndex));
        while (!gone.Done)
            yield return Wait.Frame;
        yield return Wait.For(.5);
        yield return Start(LoadLevel(SceneID));
        yield return Wait.Frame;
        LoadingSlider.Value = 1;
        yield return Wait.For(.5);
        yield return Start(Begin());
    }

    private IEnumerator<Wait> LoadLevel(int number)
    {
        ActualSceneBuildIndex = number; // it comes, even if somebody wants another one meanwhile
        for (var load = Scenes.Load(Scenes.NameOf(number)); !load.Done; )
        {
            Approach(.5f + load.Progress * .5f);
            yield return Wait.Frame;
        }
        Scenes.Activate(Scenes.NameOf(number));
    }

    /// <summary>Without one of the two masters the scenes stay as they are, and the loading screen goes all the same.</summary>
    private IEnumerator<Wait> Begin()
    {
        // Looked up each time, because the master belongs to the level and goes with it. UIScene
        // is found once, in LoadAll.
        WorldScene = Host.FindFirst<SceneMasterHandler_World>();
        yield return Wait.Frame;
        if (UIScene.Alive() && WorldScene.Alive())
        {
            SceneMasterHandler_Base[] both = [UIScene!, WorldScene!];
            foreach (var master in both)
                master.MasterSceneHandler = this;
            // Both masters finish a phase before either enters the next, panels first. The panels'
            // master goes through all three phases again after a change of level, so its Process
            // methods must bear repetition.
            foreach (var master in both)
                master.Process_InitScene();
            yield return Wait.Frame;
            foreach (var master in both)
                master.Process_AwakeScene();
            yield return Wait.Frame;
            foreach (var master in both)
                master.Process_StartScene();
        }
        yield return Wait.Frame;
        LoadingFadeAnimator.PlayForward();
        yield return Wait.For(2);
        LoadingCanvas.Object.Active = false;
    }

    /// <summary>
    /// Covers a share of the remaining gap each frame. At a Delta of .02 the share is .03, so a
    /// slider at .2 with a target of .5 moves to .209. The clamp keeps a long frame from
    /// overshooting: from two thirds of a second on, the slider lands on the target.
    /// </summary>
    private void Approach(float progress) =>
        LoadingSlider.Value += (progress - LoadingSlider.Value) * Math.Clamp(Host.Clock.Delta * SliderSpeed, 0, 1);
}
