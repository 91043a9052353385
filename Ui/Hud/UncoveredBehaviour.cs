using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Input;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Hud;

/// <summary>Lies where most popups have their cross: whoever taps that once more than they must means nothing behind it.</summary>
public sealed class UncoveredBehaviour : ThornEngineBehavior<PresentationContext>, IFresh
{
    private const float FirstMoment = .7f;

    private float _seenFor = FirstMoment;

    public bool IsFresh => _seenFor < FirstMoment;

    protected override void Update()
    {
        if (Context.PopupManager.IsAnyVisibleInstance())
            _seenFor = 0;
        else if (_seenFor < FirstMoment)
            _seenFor += Host.Clock.Delta;
    }
}
