/*
 * Plays the transition between two parts on a panel of its own. The current state's code picks the
 * event sent to the animation graph, and the picture being left goes along as its target.
 * Initialize clears what an earlier showing may have left running.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;

namespace Quarrymoor.Ui.Comic;

/// <summary>What closes one part and opens the next, in the same colour.</summary>
public sealed class TransitionManager
{
    private Image _mainPanel = null!;
    private GraphController _animGraphController = null!;

    internal void Build(UiBuilder ui)
    {
        _mainPanel = ui.Part<Image>("Transition", Place.Fill(-2), i => i.Catches = false);
        _animGraphController = _mainPanel.Object.Add<GraphController>(g => g.Address = "Animations/Comic/Transition");
    }

    internal void Initialize()
    {
        _animGraphController.Stop();
        _mainPanel.Host.Get<Tweens>().Kill(_mainPanel.Object);
        _mainPanel.Object.Active = false;
    }

    internal void ExecuteTransitionBetweenParts(int code, RectTransform picture)
    {
        // Initialize leaves the panel inactive, so it is activated before the event is sent.
        _mainPanel.Object.Active = true;
        // Code 1 has no arm of its own: it falls to the default, Type01, as would any unlisted
        // code.
        _animGraphController.Send(
            code switch
            {
                0 => "ComicsOnStartTransitionFinal",
                2 => "ComicsOnStartTransitionType02",
                3 => "ComicsOnStartTransitionType03",
                4 => "ComicsOnStartTransitionIntro",
                _ => "ComicsOnStartTransitionType01",
            },
            picture
        );
    }
}
