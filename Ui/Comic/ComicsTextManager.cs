/*
 * Types the captions of the story by elapsed time. Build makes one sheet for each key, Initialize
 * hides them and rewinds, and ActivateTextAnimation opens the one that _displayCounter points to.
 * Update reveals its letters and, when the caption is complete, has the ScreenTapManager show the
 * continue button. DeactivateTextAnimation hides the sheet and moves the counter on, so these two
 * calls must alternate, once for each captioned part.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Comic;

/// <summary>Writes the captions, one letter after another. The button that leads on comes when all of it stands there.</summary>
public sealed class ComicsTextManager
{
    /// <summary>
    /// In seconds, which makes 50 letters a second.
    /// </summary>
    private const float DELAY_PER_CHARACTER = .02f;
    /// <summary>
    /// Captions are picked by position, so the order must match that of the captioned states in
    /// ComicsStateMachine. The last key also gets the speech bubble.
    /// </summary>
    private static readonly string[] Keys =
    [
        "COMIC_WORKSHOP",
        "COMIC_DISCOVERY",
        "COMIC_PARCEL",
        "COMIC_JOURNEY",
        "COMIC_DEPARTURE",
        "COMIC_ARRIVAL",
    ];

    private readonly List<Label> _texts = [];
    private ScreenTapManager _screenTapManager = null!;
    private Label _currentText = null!;
    private bool _isTextAnimation;
    private int _displayCounter,
        _textVisibleCharactersCount;
    private float _characterTimer;

    internal void Build(UiBuilder ui)
    {
        foreach (string key in Keys)
            // the last one is said by somebody, who stands above it
            ui.Piece(key == Keys[^1] ? "bubble" : "panel-plain", Place.Bottom(12, 800, 104), sheet =>
                {
                    _texts.Add(sheet.Text(key, Styles.Story with { Size = 32 }, Place.Fill(28, 8, 28, 8), Align.Center));
                    if (key != Keys[^1])
                        return;
                    var tail = sheet.Image("kit/bubble-tail", new Place(new(.5f, 1), new(.5f, 1), new(.5f), new(50, 7), new(48, 40)));
                    (tail.Catches, tail.Rect.LocalScale) = (false, new(1, -1, 1));
                })
                .Tall(new Place(new(.5f), new(.5f), new(.5f, 1), new(0, -190), new(660, 150)));
    }

    internal void Initialize(ScreenTapManager screenTapManager)
    {
        _screenTapManager = screenTapManager;
        _isTextAnimation = false;
        _displayCounter = 0;
        _textVisibleCharactersCount = 0;
        _characterTimer = 0;
        // All captions are reset, since an earlier showing may have ended with one of them open or
        // half written.
        foreach (var text in _texts)
        {
            text.Shown = 0;
            // The label's parent is switched rather than the label, so that the sheet goes
            // together with its words.
            text.Transform.Parent!.Object.Active = false;
        }
    }

    internal void ActivateTextAnimation()
    {
        if (_displayCounter < _texts.Count)
            _currentText = _texts[_displayCounter];
        _currentText.Transform.Parent!.Object.Active = true;
        _isTextAnimation = true;
    }

    internal void DeactivateTextAnimation()
    {
        _currentText.Transform.Parent!.Object.Active = false;
        _isTextAnimation = false;
        _textVisibleCharactersCount = 0;
        _characterTimer = 0;
        _displayCounter++;
    }

    internal void ShowAll()
    {
        // This only raises the count. The next Update finds the caption complete and shows the
        // button, so both ways to the end meet there.
        if (_isTextAnimation)
            _currentText.Shown = _textVisibleCharactersCount = _currentText.Count;
    }

    internal void Update(float delta)
    {
        if (!_isTextAnimation)
            return;
        // Checked before any letter is added, so the button comes one Update after the last
        // letter.
        if (_textVisibleCharactersCount >= _currentText.Count)
        {
            _isTextAnimation = false;
            _screenTapManager.OnShowContinueButton();
            return;
        }
        // Time left over is kept for the next call: from 0, a delta of .05 shows two letters and
        // leaves about .01.
        for (_characterTimer += delta; _characterTimer >= DELAY_PER_CHARACTER; _characterTimer -= DELAY_PER_CHARACTER)
            _currentText.Shown = ++_textVisibleCharactersCount;
    }
}
