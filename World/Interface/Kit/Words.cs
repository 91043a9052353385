using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface.Kit;

/// <summary>
/// What a title or a button says. A string is the key of a text, which is then kept in the player's language; words that stand in no
/// language file are the exception: <see cref="Literal"/>.
/// </summary>
public readonly record struct Words
{
    private readonly string _text;
    private readonly bool _isLiteral;
    private readonly object?[] _args;

    private Words(string text, bool isLiteral, object?[] args)
    {
        _text = text;
        _isLiteral = isLiteral;
        _args = args;
    }

    public static implicit operator Words(string key) => new(key, false, []);

    public static Words Literal(string text) => new(text, true, []);

    /// <summary>A text with places to fill in.</summary>
    public static Words Of(string key, params object?[] args) => new(key, false, args);

    internal void PutInto(Label label)
    {
        if (!_isLiteral && _text != "")
            LocalizationBehaviour.Handle(label, _text, _args);
        else
        {
            if (label.Object.Get<LocalizationBehaviour>() != null)
                LocalizationBehaviour.Handle(label, null);
            label.Text = _text;
        }
    }
}
