/*
 * Checks how keys become texts, from single lookups to labels that change with the language. The
 * tests register their text assets in a HeadlessHost before a config, a Localization or
 * LocalizationProvider asks for them, since the loaders read from there. Lines of the form
 * KEY*#*text go through CsvDictionaryLoader, elements through XmlDictionaryLoader. A config made
 * with Of("EN", "DE") looks up Localization/EN/game and Localization/DE/game, so the assets have
 * to lie under just these paths.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Xunit;

namespace Quarrymoor.Rules.Client;

public sealed class TextTests
{
    /// <summary>Found in the player's language, else in the complete one; whatever is broken is shown as it stands.</summary>
    [Theory]
    [InlineData("BOTH", "beide")]
    [InlineData("ONLY_EN", "one")]
    [InlineData("NOWHERE", "NOWHERE")]
    [InlineData("", "")]
    [InlineData(null, "")]
    [InlineData("TWICE", "later")]
    [InlineData("SEPARATOR", "a*#*b")]
    [InlineData("PLACES", "{0} of {1}")]
    [InlineData("PLACES", "1 of 2", 1, 2)]
    [InlineData("PLACES", "{0} of {1}", 1)]
    [InlineData("BROKEN", "{0 of", 1)]
    public void Translates(string? key, string text, params object[] args)
    {
        using var run = new HeadlessHost();
        // Only the first *#* of a line divides key from text, so SEPARATOR gives a*#*b. Of two
        // lines with the same key the later wins, and an empty line or an empty key disturbs
        // nothing.
        run.Host.Get<Assets>()
            .Add("Localization/EN/game", () =>
                new TextAsset(
                    "BOTH*#*both\r\nONLY_EN*#*one\n\n*#*no key\nTWICE*#*earlier\nTWICE*#*later\nSEPARATOR*#*a*#*b\nPLACES*#*{0} of {1}\nBROKEN*#*{0 of"
                )
            );
        run.Host.Get<Assets>().Add("Localization/DE/game", () => new TextAsset("BOTH*#*beide"));
        var config = new LocalizationConfig<CsvDictionaryLoader>(LocalizationConfigDefinition.Of("EN", "DE"));
        // A change that failed would leave English in place, and then just the BOTH row would
        // notice.
        Assert.True(config.TryChangeLanguage("Localization/DE/game"));
        // args is empty for the rows without numbers. Places are filled only when each has a
        // value: 1 and 2 give "1 of 2", but 1 alone leaves "{0} of {1}" as it is.
        Assert.Equal(text, config.Localization.Translate(key, args));
    }

    [Fact]
    public void NamedPlacesChoose()
    {
        using var run = new HeadlessHost();
        // "he" is the choice for 1, so global.gender has to read as 1 here although the test sets
        // nothing.
        run.Host.Get<Assets>()
            .Add("Localization/EN/game", () =>
                new TextAsset("WHO*#*{global.gender:choose(1|2):he|she} has {Count}\nBROKEN*#*{Nobody} has {")
            );
        var texts = new LocalizationConfig<CsvDictionaryLoader>(LocalizationConfigDefinition.Of("EN")).Localization;
        Assert.Equal("he has 3", texts.SmartTranslate("WHO", new { Count = 3 }));
        Assert.Equal("{Nobody} has {", texts.SmartTranslate("BROKEN", new { Count = 3 }));
    }

    [Theory]
    [InlineData("Five $a$ of $b$", "Five 1 of 2")]
    [InlineData("abcdefghijklmnop", "abcdefgh ijklmnop ")]
    [InlineData("abcdefghi", "abcdef ghi")]
    [InlineData("abcdefgh", "abcdefgh")]
    [InlineData("abcdefghijklmnop q", "abcdefghijklmnop q")]
    public void OtherPlacesAndLongWordsCanBeAllowed(string text, string expected)
    {
        using var run = new HeadlessHost();
        run.Host.Get<Assets>().Add("texts", () => new TextAsset("KEY*#*" + text));
        // 16 letters break into 8 and 8, each followed by a space, and 9 into 6 and 3; 8 letters
        // stay whole, as does a text that already has a space.
        Assert.Equal(expected, new Localization(new("texts", new CsvDictionaryLoader()), true, true).Translate("KEY", 1, 2));
    }

    /// <summary>What stands complete before the nonsense counts; the first line never does.</summary>
    [Theory]
    [InlineData("<xml><language><category><item index='A'>un<b>o</b></item></category></language></xml>", "uno")]
    [InlineData("<xml><language><category><item index='A'>uno</item></category></language></xml> <", "uno", true)]
    [InlineData("<xml><language><category><item index='A'>uno", "A", true)]
    [InlineData("<other><language><category><item index='A'>uno</item></category></language></other>", "A")]
    public void TextsAreAlsoReadFromElements(string xml, string expected, bool isBroken = false)
    {
        using var run = new HeadlessHost { ExpectsErrors = isBroken };
        // The added line opens an element that nothing closes; were it read, even the first row
        // would be broken.
        run.Host.Get<Assets>().Add("texts", () => new TextAsset("<xml>\n" + xml));
        Assert.Equal(expected, LocalizationProvider.TranslateExternal("texts", new XmlDictionaryLoader(), "A"));
        // No path is given, so this depends on what TranslateExternal has loaded just before. "UN"
        // finds "uno" by a part of it and in spite of the capitals.
        Assert.Equal(expected == "uno" ? "A" : null, LocalizationProvider.InverseTranslate("UN"));
    }

    /// <summary>In the face of the language that has one, and back in its own.</summary>
    [Fact]
    public void LabelsFollowTheLanguage()
    {
        using var run = new HeadlessHost();
        var assets = run.Host.Get<Assets>();
        assets.Add("Localization/EN/game", () => new TextAsset("A*#*one"));
        assets.Add("Localization/DE/game", () => new TextAsset("A*#*eins"));
        // Only German has a font, so the change to English has to bring back the label's own
        // Medium face.
        assets.Add("Fonts/Localization/DE/game", () => new LanguageFont(Face.Bold));
        var config = new LocalizationConfig<CsvDictionaryLoader>(LocalizationConfigDefinition.Of("EN", "DE"));
        var label = run.Host.Create("label").Add<Label>();
        LocalizationBehaviour.GetLocalisationBehaviour(label).OverrideFont = true;
        LocalizationBehaviour.Handle(label, "A").AddPrefix("(").AddSuffix(")");
        // Nothing touches the label inside the loop: it has to follow the config by itself and
        // keep its prefix and suffix.
        foreach (var (language, text, face) in new[] { ("DE", "(eins)", Face.Bold), ("EN", "(one)", Face.Medium) })
        {
            config.TryChangeLanguage(LocalizationConfigDefinition.PathOf(language));
            Assert.Equal((text, face), (label.Text, label.Style.Face));
        }
    }
}
