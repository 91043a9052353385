using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Comic;

/// <summary>The opening story.</summary>
/// <param name="Finished">called once, also when somebody skips it</param>
public sealed record OpeningStory(Action? Finished) : IShownBy<ComicsPopupBehaviour>;

/// <summary>
/// Seven pictures that move. Each one plays, writes its caption and waits for a tap; then a transition leads to the next. Whoever taps
/// sooner has the whole caption at once. What moves
/// and how stands in the animations of the catalogue: they are told by name when to begin, and tell when they have come to their end.
/// </summary>
public sealed class ComicsPopupBehaviour : PopupOf<OpeningStory>
{
    private readonly ScreenUIManager _screenUIManager = new();
    private readonly ScreenTapManager _tapManager = new();
    private readonly ComicsTextManager _textManager = new();
    private readonly TransitionManager _transitionManager = new();
    private Button _closeButton = null!;
    private ComicsStateMachine? _stateMachine;
    private bool _isPictureAnimation,
        _isTextAnimation;
    private Action? _onFinishCallback;

    public ComicsPopupBehaviour() => DisableWorldRendering = true;

    protected override Vector4 Veil => Inks.Dim with { W = 1 };

    protected override void Build(UiBuilder ui)
    {
        _screenUIManager.Build(ui);
        _textManager.Build(ui);
        _transitionManager.Build(ui);
        _tapManager.Build(ui);
        _closeButton = ui.Slate("COMIC_SKIP", Place.TopRight(24, 24, 200, 60), OnClosePopup);
    }

    protected override void Init(OpeningStory story)
    {
        End();
        _closeButton.Object.Active = false;
        Context.IsDevelopmentOrTester(() => _closeButton.Object.Active = true);
        _onFinishCallback = story.Finished;
        _screenUIManager.Initialize();
        _transitionManager.Initialize();
        _tapManager.Initialize(OnClickContinueAction);
        _textManager.Initialize(_tapManager);
        Host.Get<GraphHub>().Heard += OnHeard;
        _stateMachine = new(_screenUIManager);
        _stateMachine.SetFirstState();
        _isPictureAnimation = true;
    }

    private void OnHeard(string name, GraphData? data)
    {
        switch (name)
        {
            case "ComicsOnCompletePartAnimation" when data?.Target == _stateMachine!.CurrentState.Picture:
                OnCompletePartAnimation();
                break;
            case "ComicsOnCompleteTransition":
                OnCompleteTransition();
                break;
            case "ComicsOnCompleteComics":
                OnClosePopup();
                break;
        }
    }

    private void OnCompletePartAnimation()
    {
        if (!_isPictureAnimation)
            return; // a tap was quicker
        _isPictureAnimation = false;
        if (_stateMachine!.IsContinueButtonRequired)
        {
            _textManager.ActivateTextAnimation();
            _isTextAnimation = true;
        }
        else
            LeadOn();
    }

    private void LeadOn() =>
        _transitionManager.ExecuteTransitionBetweenParts(_stateMachine!.TransitionCode, _stateMachine.CurrentState.Picture);

    private void OnCompleteTransition()
    {
        if (_stateMachine!.IsLastState)
            return;
        _screenUIManager.IntroUIController.ResetBottomBorder();
        _stateMachine.ChangeState();
        _isPictureAnimation = true;
    }

    private void OnClickContinueAction()
    {
        _isTextAnimation = false;
        _textManager.DeactivateTextAnimation();
        LeadOn();
    }

    /// <summary>Whoever taps while the picture moves or its caption is being written has seen enough of it; afterwards it leads on like its
    /// button.</summary>
    protected override void OnTappedBeside()
    {
        if (_tapManager.MayContinue)
        {
            _tapManager.OnClickContinue();
            return;
        }
        OnCompletePartAnimation();
        _textManager.ShowAll();
    }

    protected override void Update()
    {
        base.Update();
        if (_isTextAnimation)
            _textManager.Update(Host.Clock.Delta);
    }

    /// <summary>Whoever has listened stops listening: a second showing would else hear everything twice.</summary>
    private void End()
    {
        Host.Get<GraphHub>().Heard -= OnHeard;
        _isTextAnimation = false;
        _stateMachine?.CurrentState.Exit();
        _screenUIManager.End();
    }

    protected override void OnClose()
    {
        var tell = _onFinishCallback;
        _onFinishCallback = null;
        End();
        tell?.Invoke();
    }
}
