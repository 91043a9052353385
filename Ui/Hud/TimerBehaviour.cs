/*
 * Writes the time left until a moment on a label, lets it blink near the end and calls back when
 * the moment has come. Init sets the moment and draws at once; after that, Update does either the
 * text or the blinking in one pass, depending on the update state. Both measure against the
 * server's time.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Hud;

/// <summary>Counts down to a moment, blinks near its end, and says once that it has come.</summary>
public sealed class TimerBehaviour : ThornEngineBehavior<PresentationContext>
{
    private DateTime _expiry;
    private bool _isSet;
    private Vector4 _defaultColor;
    private int _blinkingThreshold;
    /// <summary>
    /// The count of whole hours, minutes or seconds last written. The time left is never below
    /// zero, so -1 matches no count and forces the text to be written again.
    /// </summary>
    private long _shown;
    private Action? _onCountdown;

    public Label Label { get; set; } = null!;
    public Button? Button { get; set; }
    public Vector4 BlinkingColor { get; set; } = Inks.TooDear;

    /// <summary>What stands before the time, in the language of the moment.</summary>
    public Func<string>? Prefix { get; set; }

    /// <param name="blinkingThreshold">from so many seconds on; 0 never blinks</param>
    public void Init(DateTime expiry, Action? onClick = null, Action? onCountdown = null, int blinkingThreshold = 0)
    {
        if (!_isSet)
            _defaultColor = Label.Style.Color; // not the one it may blink in right now
        _expiry = expiry;
        _onCountdown = onCountdown;
        _blinkingThreshold = blinkingThreshold;
        _isSet = true;
        _shown = -1;
        if (onClick != null)
            Button?.SetClick(onClick);
        UpdateText();
        UpdateBlinking();
    }

    protected override void OnEnable()
    {
        ForgetText(); // the language may have changed on another screen
        LocalizationProvider.RegisterLanguageChangedEvent(ForgetText);
    }

    protected override void OnDisable() => LocalizationProvider.UnregisterLanguageChangedEvent(ForgetText);

    private void ForgetText() => _shown = -1;

    protected override void Update()
    {
        if (!_isSet)
            return;
        if (UpdateState.LowPriorityPrimeUpdate)
            UpdateBlinking();
        else
            UpdateText();
    }

    private void UpdateText()
    {
        var left = _expiry - Context.ServerTime;
        if (left <= TimeSpan.Zero)
        {
            left = TimeSpan.Zero;
            var onCountdown = _onCountdown;
            // Cleared before the call, so it fires once, and a callback that calls Init again
            // keeps the new one it sets there.
            _onCountdown = null;
            onCountdown?.Invoke();
        }
        // The label is written only when its smallest part changes: 1 day and 2.5 hours count as
        // 26 hours, 2.5 hours as 150 minutes, 90 seconds as 90.
        long smallestPart =
            left.Days >= 1 ? TimeSpan.TicksPerHour
            : left.Hours >= 1 ? TimeSpan.TicksPerMinute
            : TimeSpan.TicksPerSecond;
        if (left.Ticks / smallestPart == _shown)
            return;
        _shown = left.Ticks / smallestPart;
        Label.Text = Prefix?.Invoke() + left.FormatTime();
    }

    private void UpdateBlinking()
    {
        double left = (_expiry - Context.ServerTime).TotalSeconds;
        // Within the threshold each call swaps the two colours, which makes the blinking. With a
        // threshold of 10 it starts below 10 seconds, and at zero the default colour returns.
        var color = left > 0 && left < _blinkingThreshold && Label.Style.Color == _defaultColor ? BlinkingColor : _defaultColor;
        if (Label.Style.Color != color)
            Label.Style = Label.Style with { Color = color };
    }
}
