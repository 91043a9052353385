using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Motion;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Spirits;

/// <summary>A page of the kiln over its places: it slides in, and slides out again while the places are shown below it.</summary>
public abstract class KilnPageBehaviour : ThornEngineBehavior<PresentationContext>
{
    private GraphController _animGraphController = null!;
    private Action? _onCloseAction;

    /// <summary>Taps mean nothing any more.</summary>
    protected bool IsLeaving => _onCloseAction == null;

    protected override void OnCreate() => _animGraphController = Object.Add<GraphController>(static g => g.Address = "Animations/Layer");

    protected void Show(Action onCloseAction)
    {
        _onCloseAction = onCloseAction;
        _animGraphController.Stop();
        _animGraphController.Run("PageIn");
    }

    public void Hide()
    {
        if (_onCloseAction is not { } close)
            return;
        _onCloseAction = null;
        _animGraphController.Play(null, "PageOut", "Done", () => Object.Active = false);
        close();
    }
}
