/*
 * Lists the entries of DebugToolsManager.ActionsLog as coloured lines in a scroll view below a row
 * of buttons. A change event only marks the list as stale; LateUpdate then lets RefreshDebugLog
 * add the missing lines and bring the known ones up to date. A refresh never takes a line away, so
 * the filter, the clear button and OnEnable empty the list first. DebugActionLogItemBehaviour
 * draws a single line.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Routines;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using static Quarrymoor.World.Workshop.DebugToolsManager;

namespace Quarrymoor.Ui.Workshop;

/// <summary>Shows each action of the location as it comes, runs and ends; a line an action, its colour says how far it is.</summary>
public sealed class DebugActionLogBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const float Line = 26;

    /// <summary>
    /// Finds the line of an entry; its count is also the row of the next new line, so it must match
    /// the children of Content.
    /// </summary>
    private readonly Dictionary<ActionLog, DebugActionLogItemBehaviour> _logItemInstances = [];
    /// <summary>
    /// _scrolls means that a ScrollToEnd routine is pending, _isStale that the log has changed
    /// since the last refresh.
    /// </summary>
    private bool _isAutoScroll = true,
        _showGeneratedActions = true,
        _scrolls,
        _isStale;
    private ScrollView _view = null!;
    private Button _autoScroll = null!,
        _generatedActions = null!;

    private RectTransform Content => _view.Content;

    protected override void OnCreate() =>
        Object.With(ui =>
        {
            _autoScroll = ui.DebugButton("follow", Place.At(8, 8, 140, 36), SwitchAutoScroll);
            _generatedActions = ui.DebugButton("made by the game", Place.At(156, 8, 190, 36), SwitchGeneratedActions);
            ui.DebugButton("copy", Place.At(354, 8, 120, 36), Context.DebugToolsManager.CopyToClipboard);
            ui.DebugButton("clear", Place.At(482, 8, 120, 36), Clear);
            _view = ui.Scroll(Place.Fill(8, 52, 8, 8), static _ => { });
            _autoScroll.SetButtonOn(true);
            _generatedActions.SetButtonOn(true);
        });

    /// <summary>
    /// Changes are not heard while this is disabled, so the list is built anew from the whole log.
    /// </summary>
    protected override void OnEnable()
    {
        RegisterEvent<DebugLogChangedEvent>(OnChanged);
        ClearLogInstances();
        RefreshDebugLog();
    }

    protected override void OnDisable()
    {
        UnregisterEvent<DebugLogChangedEvent>(OnChanged);
        _scrolls = false; // its routine has ended with it
    }

    private void OnChanged(DebugLogChangedEvent e) => _isStale = true;

    /// <summary>Once a frame, however many actions have changed in it.</summary>
    protected override void LateUpdate()
    {
        if (_isStale)
            RefreshDebugLog();
    }

    private void RefreshDebugLog()
    {
        _isStale = false;
        foreach (var log in Context.DebugToolsManager.ActionsLog)
        {
            // Only keeps a line from being made or updated; one already there stays until
            // ClearLogInstances.
            if (log.DefinitionId == null && !_showGeneratedActions)
                continue;
            if (!_logItemInstances.TryGetValue(log, out var item))
            {
                // Rows go down from the top: with two lines present the third is placed at -52.
                item = new UiBuilder(Content.Object).Part<DebugActionLogItemBehaviour>(
                    "Line",
                    new Place(new(0, 1), new(1, 1), new(0, 1), new(0, -Line * _logItemInstances.Count), new(0, Line))
                );
                _logItemInstances[log] = item;
            }
            item.Init(log);
        }
        Content.Size = new(_view.Rect.Width, Line * _logItemInstances.Count);
        if (!_isAutoScroll || _scrolls)
            return;
        _scrolls = true;
        Start(ScrollToEnd());
    }

    /// <summary>
    /// Moves the view only at the end of the frame, after the refresh has given the content its new
    /// height.
    /// </summary>
    private IEnumerator<Wait> ScrollToEnd()
    {
        yield return Wait.EndOfFrame;
        _scrolls = false;
        _view.Position = Vector2.Zero;
    }

    private void SwitchAutoScroll() => _autoScroll.SetButtonOn(_isAutoScroll = !_isAutoScroll);

    private void SwitchGeneratedActions()
    {
        _generatedActions.SetButtonOn(_showGeneratedActions = !_showGeneratedActions);
        ClearLogInstances();
        RefreshDebugLog();
    }

    /// <summary>
    /// The log has to go as well as the lines, or the next refresh would bring them back.
    /// </summary>
    private void Clear()
    {
        ClearLogInstances();
        Context.DebugToolsManager.Clear();
    }

    /// <summary>
    /// Both go together: a leftover entry would have Init called on a destroyed line, and leftover
    /// children would lie under the new ones.
    /// </summary>
    private void ClearLogInstances()
    {
        _logItemInstances.Clear();
        Content.Object.DestroyChildren();
    }
}

public sealed class DebugActionLogItemBehaviour : Component
{
    /// <summary>Waiting, running, done, dropped.</summary>
    private static readonly Vector4[] _colorByActionState =
    [
        new(.7f, .7f, .75f, 1),
        new(1, .85f, .3f, 1),
        new(.5f, 1, .5f, 1),
        new(1, .5f, .45f, 1),
    ];

    private Label _title = null!;

    protected override void OnCreate() => _title = new UiBuilder(Object).Label("", DebugPieces.Line, Place.Fill());

    /// <summary>
    /// Runs for each listed line at each refresh, so text and style are set only when they differ.
    /// </summary>
    public void Init(ActionLog log)
    {
        // A state past the four colours is drawn in white.
        var color = (int)log.State < _colorByActionState.Length ? _colorByActionState[(int)log.State] : Vector4.One;
        string text = log.ToString();
        if (_title.Text != text)
            _title.Text = text;
        if (_title.Style.Color != color)
            _title.Style = _title.Style with { Color = color };
    }
}
