using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Hud;

/// <summary>
/// The way back lies where the way here lay, and the curtain lifts when it likes: whoever taps there in the first moment still asks for the
/// way that they have come.
/// </summary>
public sealed class WayBackBehaviour : ThornEngineBehavior<PresentationContext>, IFresh
{
    private const float FirstMoment = 1;

    private float _seenFor;

    /// <summary>Only for whoever has come from that screen.</summary>
    public ScreenEnum? To { get; set; }

    public bool IsFresh => _seenFor < FirstMoment && (To == null || To == Context.ScreenManager.PreviousScreen);

    protected override void OnEnable() => _seenFor = 0;

    protected override void Update()
    {
        if (_seenFor < FirstMoment && !Context.PopupManager.IsVisible<LoadingPopupBehaviour>())
            _seenFor += Host.Clock.Delta;
    }
}
