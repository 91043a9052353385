using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface.Animators;

/// <summary>
/// Writes a text word by word. A tag that opens in one word and closes in another brings all words between at once, so that it is never
/// seen half open.
/// </summary>
public sealed class TextWriterAnimBehaviour : Component
{
    private Label _richText = null!;
    private string[] _words = [];
    private int _wordsIndexToShow;
    private float _timeDelay;

    public float DelayToAddWordInSeconds { get; set; } = .2f;

    public void Init(Label richText)
    {
        _richText = richText;
        _words = richText.Text.Split(' ');
        _wordsIndexToShow = 0;
        _timeDelay = DelayToAddWordInSeconds;
        richText.Text = "";
    }

    public void Finish() => (_wordsIndexToShow, _timeDelay) = (_words.Length, 0);

    public bool IsFinished() => _wordsIndexToShow >= _words.Length - 1;

    protected override void Update()
    {
        _timeDelay -= Host.Clock.Delta;
        if (_timeDelay > 0)
            return;
        _richText.Text = string.Concat(_words.Take(_wordsIndexToShow + 1).Select(static w => w + " "));
        _timeDelay = DelayToAddWordInSeconds;
        _wordsIndexToShow = GetNextWordIndex();
    }

    private int GetNextWordIndex()
    {
        int opening = 0,
            closing = 0,
            ends = 0;
        for (int i = _wordsIndexToShow + 1; i < _words.Length; i++)
        {
            opening += GetOpeningTagCount(_words[i]);
            closing += GetClosingTagCount(_words[i]);
            ends += _words[i].Split("</").Length - 1;
            if (opening == closing && opening == 2 * ends)
                return i; // each has its end
        }
        return _words.Length - 1;
    }

    private static int GetOpeningTagCount(string word) => word.Count(static c => c == '<');

    private static int GetClosingTagCount(string word) => word.Count(static c => c == '>');
}
