using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Player;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Screens;

namespace Quarrymoor.World.Popups;

/// <param name="Work">begins as soon as nothing behind the popup is seen any more; a later one takes the place of one that has not
/// begun</param>
public sealed record Journey(LoadingPopupBehaviour.LoadingType Type, Action? Work) : IShownBy<LoadingPopupBehaviour>;

/// <summary>
/// Covers every way between two places. The work begins when nothing behind it is seen any more. Between two screens it stands for a
/// second at least, so that nobody sees it flash by; the next place is built meanwhile.
/// </summary>
public sealed class LoadingPopupBehaviour : PopupOf<Journey>
{
    public enum LoadingType
    {
        InitialLoading,
        BetweenScreens,
    }

    /// <summary>How far the way is when this has happened; the rest comes with the place itself.</summary>
    private const float Covered = .15f,
        Agreed = .3f,
        Known = .5f,
        Built = .75f;
    private const float GlideSpeed = 9,
        ShortestStand = 1;

    private StateMachineComponent _states = null!;
    private Label _loadingPercents = null!;
    private Slider _loadingProgressBar = null!;
    private Routine? _start;
    private Action? _onLoadingStartedCallback;
    private double _startTime,
        _mayLiftAt;
    private float _reached,
        _begins;
    private bool _loadingStarted,
        _hasLoaded;

    protected override bool Dims => false;
    protected override IReadOnlyList<State> Movement => StateSets.Curtain;

    protected override void Build(UiBuilder ui)
    {
        SceneObject first = null!,
            between = null!;
        ui.Fill(LoadingPicture.Sky, Place.Fill(-2));
        first = ui.Box("InitialLoading", Place.Fill(), LoadingPicture.Moor).Object;
        between = ui.Box("BetweenScreens", Place.Fill(), LoadingPicture.Lamp).Object;
        _loadingProgressBar = ui.Bar(Resource.Lampstones.Bar, Place.Bottom(72, 420, 24));
        _loadingPercents = ui.Label("", Styles.Number with { Color = Inks.Cream }, Place.Bottom(104, 420, 36), Align.Center);
        _states = Object.Add<StateMachineComponent>();
        _states.MainStates.Add(new(nameof(LoadingType.InitialLoading)) { ObjectsToEnable = [first], ObjectsToDisable = [between] });
        _states.MainStates.Add(new(nameof(LoadingType.BetweenScreens)) { ObjectsToEnable = [between], ObjectsToDisable = [first] });
    }

    protected override void Init(Journey journey)
    {
        _onLoadingStartedCallback = journey.Work;
        _loadingStarted = false;
        _hasLoaded = false;
        _reached = 0;
        _mayLiftAt = Host.Clock.Time + (journey.Type == LoadingType.BetweenScreens ? ShortestStand : 0);
        _loadingPercents.Text = "";
        _loadingProgressBar.Value = _begins = journey.Type == LoadingType.InitialLoading ? StartScene.ShareOfBar : 0;
        _states.SetState(journey.Type.ToString());
        _start?.End();
        _start = Start(StartLoading());
    }

    // ---- what has been done

    protected override void OnEnable()
    {
        Context.EventAggregator.Register<PlayerModel.PlayerLocationChangedEvent>(OnAgreed);
        Context.EventAggregator.Register<LocationModel.LocationModelCreatedEvent>(OnKnown);
        Host.Get<SceneList>().Loaded += OnSceneLoaded;
    }

    protected override void OnDisable()
    {
        Context?.EventAggregator.Unregister<PlayerModel.PlayerLocationChangedEvent>(OnAgreed);
        Context?.EventAggregator.Unregister<LocationModel.LocationModelCreatedEvent>(OnKnown);
        Host.Get<SceneList>().Loaded -= OnSceneLoaded;
    }

    private void OnAgreed(PlayerModel.PlayerLocationChangedEvent _) => Reach(Agreed);

    private void OnKnown(LocationModel.LocationModelCreatedEvent _) => Reach(Known);

    private void OnSceneLoaded(string _) => Reach(Built);

    private void Reach(float share) => _reached = MathF.Max(_reached, share);

    private IEnumerator<Wait> StartLoading()
    {
        do yield return Wait.Frame;
        while (MainAnimator.CurrentName != "Open");
        _startTime = Host.Clock.Time;
        _loadingStarted = true;
        Reach(Covered);
        _onLoadingStartedCallback?.Invoke();
    }

    private static LoadingPopupBehaviour? Standing =>
        PresentationContext?.PopupManager.GetVisibleInstances().OfType<LoadingPopupBehaviour>().FirstOrDefault(static c => !c.IsClosing);

    /// <summary>One that lifts, or is about to, covers no other journey.</summary>
    public static bool Covers => Standing is { _hasLoaded: false };

    /// <summary>For what nobody should see: at once, unless the curtain is still coming.</summary>
    public static void WhenCovered(Action work)
    {
        if (Standing is { _loadingStarted: false } coming)
            coming._onLoadingStartedCallback += work;
        else
            work();
    }

    /// <summary>It has stood long enough, or does not stand at all.</summary>
    public static bool MayLift => Standing is not { } curtain || curtain.Host.Clock.Time >= curtain._mayLiftAt;

    protected override void Update()
    {
        base.Update();
        PresentationContext.LookForLocation();
        if (_hasLoaded && !IsClosing && Host.Clock.Time >= _mayLiftAt)
            OnClosePopup();
        if (!_loadingStarted || IsClosing)
            return;
        float shown = _loadingProgressBar.Value;
        shown += (_begins + (1 - _begins) * _reached - shown) * Math.Clamp(Host.Clock.Delta * GlideSpeed, 0, 1);
        _loadingPercents.Text = PresentationContext.GameModelContext.IsDeveloperMode
            ? $"{shown * 100:0}% ({Host.Clock.Time - _startTime:0}s)"
            : $"{shown * 100:0}%";
        _loadingProgressBar.Value = shown;
    }

    /// <summary>
    /// Whoever has finished loading calls this. Nothing happens without a loading popup, nor while it covers the beginning of another
    /// journey.
    /// </summary>
    public static void Close()
    {
        if (Standing is not { } curtain || !curtain._loadingStarted && curtain._onLoadingStartedCallback != null)
            return;
        curtain._hasLoaded = true;
        if (MayLift)
            curtain.OnClosePopup();
    }

    /// <summary>There is no way back in the middle of one: the work would never begin.</summary>
    public override void OnBackButtonPressed() { }

    protected override void OnClose()
    {
        _start?.End();
        if (_loadingStarted)
            ShowWhole();
        _loadingStarted = false;
    }

    /// <summary>Whatever it said before: who arrives sees a full bar.</summary>
    private void ShowWhole()
    {
        _loadingPercents.Text = "100%";
        _loadingProgressBar.ValueTo(1, .2f);
    }
}
