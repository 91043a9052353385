/*
 * Holds the order of the seven story parts and how each of them ends. ComicsStateMachine makes one
 * state for each picture controller, links them through NextState and moves CurrentState along
 * that chain. Entering a state starts its picture's animation; leaving it stops the animation and
 * hides the picture, except for the intro. The popup reads the current state's flags and
 * transition code to decide how to go on. SetFirstState must come before ChangeState, since the
 * constructor picks the first state without entering it.
 */
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Ui.Comic;

/// <summary>One part of the story: which picture it shows, how it ends, and what comes then.</summary>
public abstract class BaseComicsState
{
    protected readonly BaseComicsUIController comicsController;

    protected BaseComicsState(BaseComicsUIController controller)
    {
        comicsController = controller;
        // Making a state hides its picture, so after a new state machine is built no picture is
        // active until SetFirstState enters the first.
        controller.Deactivate();
    }

    internal RectTransform Picture => comicsController.Picture;
    /// <summary>
    /// Set by the state machine once all states exist. It stays null on the last one.
    /// </summary>
    public BaseComicsState? NextState { get; internal set; }

    /// <summary>It has a caption, and goes on with a tap.</summary>
    public abstract bool IsContinueButtonRequired { get; }
    public abstract bool IsLast { get; }

    /// <summary>What leads to the next part: see <see cref="TransitionManager"/>.</summary>
    public abstract int TransitionCode { get; }

    public virtual void Enter() => comicsController.EnterAnimation();

    public virtual void Exit() => comicsController.ExitAnimation();
}

public sealed class ComicsIntroState(BaseComicsUIController controller) : BaseComicsState(controller)
{
    /// <summary>
    /// Without a caption there is no tap to wait for: the popup starts the transition as soon as
    /// the picture's animation has ended.
    /// </summary>
    public override bool IsContinueButtonRequired => false;
    public override bool IsLast => false;
    public override int TransitionCode => 4;

    /// <summary>It stays where it is: the others lie over it.</summary>
    public override void Exit() { }
}

/// <summary>All parts after the first differ only in what they show and how they end.</summary>
public abstract class CaptionedState(BaseComicsUIController controller, int transitionCode, bool isLast = false)
    : BaseComicsState(controller)
{
    public override bool IsContinueButtonRequired => true;
    public override bool IsLast => isLast;
    public override int TransitionCode => transitionCode;
}

/// <summary>
/// Code 1 leads on with the Type01 transition of TransitionManager, code 3 with Type03.
/// </summary>
public sealed class WorkshopState(BaseComicsUIController controller) : CaptionedState(controller, 1);

public sealed class DiscoveryState(BaseComicsUIController controller) : CaptionedState(controller, 3);

public sealed class ParcelState(BaseComicsUIController controller) : CaptionedState(controller, 3);

public sealed class JourneyState(BaseComicsUIController controller) : CaptionedState(controller, 3);

public sealed class DepartureState(BaseComicsUIController controller) : CaptionedState(controller, 1);

/// <summary>
/// Code 0 picks the final transition, and isLast keeps the popup from asking for a next state when
/// a transition ends.
/// </summary>
public sealed class ArrivalState(BaseComicsUIController controller) : CaptionedState(controller, 0, isLast: true);

public sealed class ComicsStateMachine
{
    private readonly BaseComicsState _firstState;

    public ComicsStateMachine(ScreenUIManager screen)
    {
        // The order here is the order of the story. The captions in ComicsTextManager follow it
        // from the second entry on: all[1], the workshop, goes with the first key there.
        BaseComicsState[] all =
        [
            IntroState = new(screen.IntroUIController),
            new WorkshopState(screen.WorkshopUIController),
            new DiscoveryState(screen.DiscoveryUIController),
            new ParcelState(screen.ParcelUIController),
            new JourneyState(screen.JourneyUIController),
            new DepartureState(screen.DepartureUIController),
            new ArrivalState(screen.ArrivalUIController),
        ];
        // With i = 1 the intro is linked to the workshop, with i = 6 the departure to the arrival,
        // which itself gets no next state.
        for (int i = 1; i < all.Length; i++)
            all[i - 1].NextState = all[i];
        CurrentState = _firstState = all[0];
    }

    public ComicsIntroState IntroState { get; }
    public BaseComicsState CurrentState { get; private set; }
    public int TransitionCode => CurrentState.TransitionCode;
    public bool IsLastState => CurrentState.IsLast;
    public bool IsContinueButtonRequired => CurrentState.IsContinueButtonRequired;

    public void SetFirstState()
    {
        CurrentState = _firstState;
        CurrentState.Enter();
    }

    /// <summary>
    /// The old picture is left before the new one is entered. NextState is null on the last state,
    /// so callers must check IsLastState first.
    /// </summary>
    public void ChangeState()
    {
        CurrentState.Exit();
        CurrentState = CurrentState.NextState!;
        CurrentState.Enter();
    }
}
