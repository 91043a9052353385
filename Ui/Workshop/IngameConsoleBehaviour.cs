/*
 * Puts the log on the screen for those who may see it. IngameConsoleBehaviour decides whether to
 * build an IngameConsole, at once or when the game model is ready. The console takes entries from
 * the log event into a concurrent queue; Update moves them into the list of lines, and Show writes
 * that list into the label. OnCreate subscribes to the log and OnDestroy has to unsubscribe.
 */
using System.Collections.Concurrent;
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Workshop;

/// <summary>
/// Decides who gets the log on the screen: developers at once, testers as soon as the backend has said that they are some.
/// </summary>
public sealed class IngameConsoleBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// The one-time registration is not taken back on destruction, so the event may still arrive
    /// afterwards; this flag makes it do nothing then.
    /// </summary>
    private bool _isDestroyed;

    protected override void OnStart()
    {
        // If the model is ready already, its event may be past, so the handler is called directly
        // instead of waiting for it.
        if (Context.GameModelContext.IsDeveloperMode)
            MakeConsole();
        else if (Context.MainContext.GameModelInitalized)
            OnGameModelInitialized(default);
        else
            Context.EventAggregator.RegisterOnce<GameModelContext.OnInitialized>(OnGameModelInitialized);
    }

    private void OnGameModelInitialized(GameModelContext.OnInitialized _)
    {
        if (_isDestroyed)
            return;
        if (Context?.GameModelContext?.PlayerModelReadOnly?.IsTester == true || Context?.MainContext.IsFakeLogin == true)
            MakeConsole();
    }

    private void MakeConsole() => new UiBuilder(Object).Part<IngameConsole>("Log", Place.Fill());

    protected override void OnDestroy() => _isDestroyed = true;
}

/// <summary>The last lines of the log behind a button that counts the errors.</summary>
public sealed class IngameConsole : Component
{
    private const int MostLines = 200;

    /// <summary>
    /// Writers on other threads touch this queue alone; the lines, the count and the labels are
    /// left to Update and the click.
    /// </summary>
    private readonly ConcurrentQueue<LogEntry> _arrived = [];
    private readonly List<string> _lines = [];
    private int _errors;
    private Button _button = null!;
    private Label _text = null!;
    private ScrollView _view = null!;

    protected override void OnCreate()
    {
        var ui = new UiBuilder(Object);
        Image sheet = null!;
        sheet = ui.Sheet("Lines", new Place(new(0, 1), Vector2.One, new(.5f, 1), new(0, -8), new(-16, 320)), s =>
            _view = s.Scroll(Place.Fill(8), c => _text = c.Label("", DebugPieces.Text with { Size = 18 }, Place.Fill(), Align.TopLeft))
        );
        _button = ui.DebugButton("log", Place.Top(0, 90, 30), () =>
        {
            // The sheet is switched before Show, which skips the text while the view is not
            // active.
            sheet.Object.Active = !sheet.Object.Active;
            Show(toEnd: true);
        });
        sheet.Object.Active = false;
        Host.Log.Written += _arrived.Enqueue; // also from other threads
    }

    protected override void OnDestroy() => Host.Log.Written -= _arrived.Enqueue;

    protected override void Update()
    {
        if (_arrived.IsEmpty)
            return;
        while (_arrived.TryDequeue(out var entry))
        {
            if (entry.Kind is LogKind.Error or LogKind.Assert or LogKind.Exception)
                _errors++;
            _lines.Add($"<color={ColorOf(entry.Kind)}>{entry.Kind}</color> {entry.Text}");
        }
        // Drops the oldest: 200 lines and 5 new ones make 205, so the first 5 go. The error count
        // stays, and so includes errors whose lines are gone.
        if (_lines.Count > MostLines)
            _lines.RemoveRange(0, _lines.Count - MostLines);
        Show();
    }

    private static string ColorOf(LogKind kind) =>
        kind switch
        {
            LogKind.Log => "#A8D8FF",
            LogKind.Warning => "#FFD870",
            _ => "#FF8070",
        };

    private void Show(bool toEnd = false)
    {
        _button.Object.GetBelow<Label>()!.Text = _errors == 0 ? "log" : $"log: {_errors}";
        _button.Face!.Color = _errors == 0 ? Vector4.One with { W = .6f } : new(1, .5f, .45f, 1);
        if (!_view.Object.ActiveInTree)
            return;
        // whoever has scrolled up reads something there
        bool follows = toEnd || _view.Content.Height <= _view.Rect.Height || _view.Position.Y < .01f;
        // Whether to follow was worked out from the old height and has to stay before this line,
        // since the new text changes that height. Position zero is the end of the log.
        _text.Text = string.Join('\n', _lines);
        _view.Content.Width = _view.Rect.Width; // how high the lines are depends on it
        _view.Content.Height = _text.Layout.Extent.Y + 10;
        if (follows)
            _view.Position = Vector2.Zero;
    }
}
