/*
 * Shows and hides the continue button and passes a click on to the action given to Initialize.
 * Whether the story may go on is kept in the button's Interactable, which MayContinue reads, while
 * the animation graph is told by name which change to play. Build must have run before the other
 * calls.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Comic;

/// <summary>The button that leads on. It is only there while somebody may go on.</summary>
public sealed class ScreenTapManager
{
    private Button _continueButton = null!;
    private GraphController _animGraphController = null!;
    private Action? _onClickContinueAction;

    internal bool MayContinue => _continueButton.Interactable;

    internal void Build(UiBuilder ui)
    {
        _continueButton = ui.Brass("SPEECH_NEXT", Place.BottomRight(24, 24, 180, 76), OnClickContinue)
            .Tall(new Place(new(.5f), new(.5f), new(.5f, 1), new(0, -372), new(252, 80)));
        _continueButton.Object.Add<Group>();
        _animGraphController = _continueButton.Object.Add<GraphController>(g => g.Address = "Animations/Comic/Continue");
    }

    internal void Initialize(Action onClickContinueAction)
    {
        _onClickContinueAction = onClickContinueAction;
        OnHideContinueButton(isAnimation: false);
    }

    public void OnShowContinueButton()
    {
        _continueButton.Interactable = true;
        _animGraphController.Run("OnShowContinueButton", _continueButton.Transform);
    }

    public void OnHideContinueButton(bool isAnimation)
    {
        // Switched off at once, even when the hiding is animated, so the button takes no click
        // while it goes.
        _continueButton.Interactable = false;
        _animGraphController.Run(isAnimation ? "OnHideContinueButton" : "OnHideContinueButtonInstant", _continueButton.Transform);
    }

    /// <summary>
    /// Besides the button itself, the popup calls this for a tap elsewhere while MayContinue is
    /// true.
    /// </summary>
    public void OnClickContinue()
    {
        // Hidden before the action runs, so MayContinue is already false when the transition
        // starts and a further tap does not lead on twice.
        OnHideContinueButton(isAnimation: false);
        _onClickContinueAction?.Invoke();
    }
}
