using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Interface;

/// <summary>
/// A short message over everything else. It stays until it can have been read, or until the next tap, and fades in the last quarter of
/// its time.
/// </summary>
public sealed class FloatingNotificationTextBehaviour : Component
{
    /// <summary>To notice it, and then for each letter: long words take longer.</summary>
    private const float TimeToNotice = 1.5f,
        TimeForLetter = .07f;

    /// <summary>A second tap that comes sooner belongs to the one that was answered.</summary>
    private const float SameTap = .5f;
    private const float LeavingTime = .2f;

    private Group _group = null!;
    private Label _text = null!;
    private double _startAt,
        _dieAt;

    private float NormalizedLifetime => _dieAt > _startAt ? (float)Math.Clamp((Host.Clock.Time - _startAt) / (_dieAt - _startAt), 0, 1) : 1;

    protected override void OnCreate()
    {
        _group = Object.Add<Group>(g => g.Alpha = 0);
        Object.With(ui =>
            ui.Piece("tip", Place.Center(620, 72, 0, -150), tip =>
                _text = tip.Label("", Styles.Tip with { Size = 26, Least = 20 }, Place.Fill(24, 4, 24, 6), Align.Center)
            ).Catches = false
        );
        _text.Tags = false; // players think of every name
        Host.Get<FloatingTexts>().Active = this;
    }

    public void ShowText(string key, float duration, params object[] args)
    {
        LocalizationBehaviour.Handle(_text, key, args);
        _startAt = Host.Clock.Time;
        _dieAt = _startAt + MathF.Max(duration, (TimeToNotice + _text.Text.Length * TimeForLetter) / .75f);
        _group.Alpha = 1;
    }

    protected override void Update()
    {
        if (_group.Alpha <= 0)
            return;
        double now = Host.Clock.Time;
        if (NormalizedLifetime < .75f && now - _startAt > SameTap && Host.Get<InputState>().Pressed())
            (_startAt, _dieAt) = (now - 3 * LeavingTime, now + LeavingTime);
        _group.Alpha = 1 - Math.Clamp((NormalizedLifetime - .75f) * 4, 0, 1);
    }
}

internal sealed class FloatingTexts : IHostPart
{
    public FloatingNotificationTextBehaviour? Active { get; set; }

    public void Attach(Host host) { }
}

public static class FloatingNotificationTextProvider
{
    /// <param name="key">of a text</param>
    /// <param name="duration">in seconds; a long text stays longer</param>
    /// <param name="args">for the places to fill in</param>
    public static void ShowText(string key, float duration, params object[] args)
    {
        if (Host.Current.Get<FloatingTexts>().Active is { } active && active.Alive())
            active.ShowText(key, duration, args);
        else
            Log.Error("There is no FloatingNotificationText assigned");
    }
}
