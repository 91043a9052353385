/*
 * Notes the time when the application loses focus, and on its return compares the time away with a
 * limit in seconds from the game settings. A longer absence restarts the application; any other
 * return sends a wake-up command through the server processor. Focus changes are ignored until the
 * game model is initialised, because the limit and the command both come from it.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Player;

namespace Quarrymoor.World;

/// <summary>Whoever comes back after a long time begins anew; otherwise the backend hears that the player is here again.</summary>
public sealed class AutomaticGameReloader : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// Starts so late that a focus gained before any loss was noted gives a negative span, which
    /// leads to the wake-up and not to a restart.
    /// </summary>
    private DateTime _lastFocusTime = DateTime.MaxValue;
    private Application _application = null!;

    protected override void OnCreate()
    {
        _application = Host.Get<Application>();
        _application.FocusChanged += OnFocusChanged;
    }

    protected override void OnDestroy() => _application.FocusChanged -= OnFocusChanged;

    private void OnFocusChanged()
    {
        if (!Context.MainContext.GameModelInitalized)
            return;
        if (!_application.Focused)
            _lastFocusTime = Host.Clock.Wall.GetUtcNow().UtcDateTime;
        else if ((Host.Clock.Wall.GetUtcNow().UtcDateTime - _lastFocusTime).TotalSeconds > GetMaxBackgroundTimeInSeconds())
            Context.Application.Restart();
        else
            Context.GameModelContext.Process(new GameWakeUpInputData(), GameModelContext.CommandProcessorType.Server);
    }

    /// <summary>Without that setting nobody is ever thrown out.</summary>
    private int GetMaxBackgroundTimeInSeconds()
    {
        try
        {
            return Context
                .GameModelContext.Definitions.GetGameSettingsDefinition(GameSettingsDefinitionConstants.RestartAfterAppInBackgroundTime)
                .ValueAsInt;
        }
        catch (InvalidOperationException)
        {
            // As seconds this is about 68 years, so the comparison in OnFocusChanged falls through
            // to the wake-up.
            return int.MaxValue;
        }
    }
}
