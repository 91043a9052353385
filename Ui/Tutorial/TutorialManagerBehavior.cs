using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Tutorial;

/// <summary>
/// Everything that lessons show, over all else that the player uses; and the lessons themselves. It sees to it that nobody is ever
/// locked in: while a popup that has nothing to do with the lesson is open, the lesson hides and holds nothing back; when what it
/// points at does not come back, it breaks off; and the player may leave it at any time.
/// </summary>
public sealed class TutorialManagerBehavior : ThornEngineBehavior<PresentationContext>
{
    /// <summary>Seconds that a lesson may have nothing to point at.</summary>
    private const float Patience = 3;

    /// <summary>Seconds in which a finger comes down that was on its way before anybody could see the lesson: what it meant is done.</summary>
    private const float FirstMoment = .6f;

    private Group _group = null!;
    private SceneObject _wayOut = null!;
    private UiBuilder _ui;
    private SceneObject? _allowed;
    private Action? _reaction;
    private bool _isFiltering;
    private float _idle,
        _seenFor;

    public TutorialHandBehavior TutorialHand { get; private set; } = null!;
    public TutorialClickableMaskBehavior TutorialClickableMask { get; private set; } = null!;
    public TutorialTimerBehaviour TutorialTimer { get; private set; } = null!;
    public TutorialDialogBehaviour TutorialDialog { get; private set; } = null!;
    public SceneObject FullscreenButton { get; private set; } = null!;

    /// <summary>Its children are the lessons.</summary>
    public SceneObject AllActiveTutorialsHolder { get; private set; } = null!;

    /// <summary>What tells the player that a lesson waits for them.</summary>
    private SceneObject[] Pointers => field ??= [TutorialHand.Object, TutorialClickableMask.Object, TutorialTimer.Object, FullscreenButton];

    /// <summary>What the present step points at.</summary>
    public SceneObject? Target { get; set; }

    protected override void OnCreate()
    {
        _group = Object.Add<Group>();
        _ui = new(Object);
        FullscreenButton = _ui.Target(Place.Fill()).Object;
        FullscreenButton.Add<TapArea>();
        TutorialClickableMask = _ui.Part<TutorialClickableMaskBehavior>("Mask", Place.Fill());
        TutorialHand = _ui.Part<TutorialHandBehavior>("Hand", Place.Center(0, 0));
        TutorialTimer = _ui.Part<TutorialTimerBehaviour>("Timer", Place.Top(96, 72, 72)).Tall(Place.Top(148, 72, 72));
        TutorialDialog = _ui.Part<TutorialDialogBehaviour>("Dialog", Place.Fill());
        TutorialDialog.Left = () => Context.TutorialManager.ActiveSequence?.Leave();
        TutorialDialog.Object.Active = false;
        _wayOut = _ui.Close(Place.TopRight(16, 16, 64, 64), TutorialDialog.Left).Object;
        _wayOut.Active = false;
        foreach (var part in Pointers)
            part.Active = false;
        Context.TutorialManager.RegisterBehaviour(this);
        AllActiveTutorialsHolder = Object.Add("Lessons");
        foreach (var lesson in Lessons.All())
            lesson.AddTo(AllActiveTutorialsHolder);
    }

    protected override void OnDestroy()
    {
        Host.Get<InterfaceInput>().Filter(null);
        Host.Get<InterfaceInput>().AlwaysAllowed = null;
    }

    public TextTooltipBehaviour CreateTooltip() => _ui.TextTooltip();

    /// <summary>Only that may be pressed, for as long as it is seen; and the way out of the lesson.</summary>
    public void FilterInteraction(SceneObject? allowed, Action? reaction)
    {
        _allowed = allowed;
        _reaction = reaction;
        _isFiltering = false;
        Context.InputManager.FilterInteraction(null, null);
        Filter(IsCovered());
    }

    private void Filter(bool isCovered)
    {
        bool filters = !isCovered && Seen.In(_allowed) != null;
        if (filters == _isFiltering)
            return;
        _isFiltering = filters;
        Context.InputManager.FilterInteraction(filters ? _allowed : null, _reaction);
    }

    // before the interface is asked for taps in the next frame
    protected override void LateUpdate()
    {
        if (Context.TutorialManager.ActiveSequence is not { } lesson)
        {
            _wayOut.Active = false;
            _seenFor = 0;
            return;
        }
        bool isCovered = IsCovered();
        if (isCovered && Target != null)
            _seenFor = 0;
        else if (!Host.Get<InputState>().Held())
            _seenFor += Host.Clock.Delta;
        _group.Alpha = isCovered ? 0 : 1;
        Filter(isCovered);
        ShowWayOut(isCovered);
        if (isCovered)
            return;
        if (Host.Get<InputState>().Pressed(Key.Escape) && (_isFiltering || !Context.PopupManager.IsAnyVisibleInstance()))
            lesson.Leave();
        else if (Array.Exists(Pointers, static p => p.Active))
            _idle = 0;
        else if ((_idle += Host.Clock.Delta) > Patience)
        {
            _idle = 0;
            lesson.BreakOff();
        }
    }

    /// <summary>On the bubble; while nobody speaks, in the corner of the window, where popups have theirs.</summary>
    private void ShowWayOut(bool isCovered)
    {
        bool isOnBubble = TutorialDialog.WayOut.ActiveInTree;
        _wayOut.Active = !isCovered && !isOnBubble && TutorialClickableMask.Object.Active;
        bool isNew = _seenFor < FirstMoment;
        TutorialClickableMask.TakesTaps = !isNew;
        Host.Get<InterfaceInput>().AlwaysAllowed =
            isNew ? Host.Root
            : isOnBubble ? TutorialDialog.WayOut
            : _wayOut;
    }

    /// <summary>Something that the lesson does not speak of lies over the screen. A countdown is about all that is seen.</summary>
    private bool IsCovered()
    {
        if (TutorialTimer.Object.Active || Context.PopupManager.GetActualInstance() is not { } top)
            return false;
        for (var at = Target ?? _allowed; at != null; at = at.Parent)
            if (at == top.Object || at == FullscreenButton)
                return false;
        return true;
    }
}
