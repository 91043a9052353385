using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Client.Texts;

/// <summary>Keeps a label in the player's language.</summary>
public sealed class LocalizationBehaviour : Component
{
    private Label _label = null!;
    private object?[] _variables = [];
    private string _prefix = "",
        _suffix = "";
    private Face _initialFont;

    /// <summary>The key; null leaves the label to others.</summary>
    public string TranslationId { get; set; } = "";

    /// <summary>The text has named places.</summary>
    public bool UseSmart { get; set; }

    /// <summary>The label wears the face of the language, where it has one of its own.</summary>
    public bool OverrideFont { get; set; }

    protected override void OnCreate()
    {
        _label = Object.Get<Label>() ?? throw new InvalidOperationException("Text component is missing from LocalisationBehaviour");
        _initialFont = _label.Style.Face;
        LocalizationProvider.RegisterLanguageChangedEvent(GetTranslation);
        GetTranslation();
    }

    protected override void OnDestroy() => LocalizationProvider.UnregisterLanguageChangedEvent(GetTranslation);

    public void GetTranslation()
    {
        if (TranslationId == "" || !Enabled)
            return;
        _label.Text =
            _prefix
            + (
                UseSmart
                    ? LocalizationProvider.SmartTranslate(TranslationId, _variables)
                    : LocalizationProvider.Translate(TranslationId, _variables)
            )
            + _suffix;
        if (OverrideFont)
            _label.Style = _label.Style with { Face = LocalizationProvider.GetCurrentLanguageDefaultFont() ?? _initialFont };
    }

    public LocalizationBehaviour AddPrefix(string text) => Change(() => _prefix = text);

    public LocalizationBehaviour AddSuffix(string text) => Change(() => _suffix = text);

    /// <summary>Puts a text of the game into a label, and keeps it there in every language. No key empties it.</summary>
    public static LocalizationBehaviour Handle(Label label, string? translationId, params object?[] args)
    {
        var behaviour = GetLocalisationBehaviour(label);
        (behaviour.TranslationId, behaviour._variables) = (translationId ?? "", args);
        if (behaviour.TranslationId == "")
            label.Text = "";
        else if (behaviour._label != null)
            behaviour.GetTranslation();
        return behaviour;
    }

    /// <summary>What keeps that label in the player's language, put there when nothing does yet.</summary>
    public static LocalizationBehaviour GetLocalisationBehaviour(Label label) =>
        label.Object.Get<LocalizationBehaviour>() ?? label.Object.Add<LocalizationBehaviour>();

    private LocalizationBehaviour Change(Action change)
    {
        change();
        if (_label != null)
            GetTranslation();
        return this;
    }
}
