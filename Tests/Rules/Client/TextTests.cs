using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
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
        run.Host.Get<Assets>().Add("Localization/EN/game", () =>
            new TextAsset(
            "BOTH*#*both\r\nONLY_EN*#*one\n\n*#*no key\nTWICE*#*earlier\nTWICE*#*later\nSEPARATOR*#*a*#*b\nPLACES*#*{0} of {1}\nBROKEN*#*{0 of"));
        run.Host.Get<Assets>().Add("Localization/DE/game", () => new TextAsset("BOTH*#*beide"));
        var config = new LocalizationConfig(run.Host, LocalizationConfigDefinition.Of("EN", "DE"));
        Assert.True(config.TryChangeLanguage("Localization/DE/game"));
        Assert.Equal(text, config.Localization.Translate(key, args));
    }

    [Fact]
    public void NamedPlacesChoose()
    {
        using var run = new HeadlessHost();
        run.Host.Get<Assets>().Add("Localization/EN/game", () =>
            new TextAsset("WHO*#*{global.gender:choose(1|2):he|she} has {Count}\nBROKEN*#*{Nobody} has {"));
        var texts = new LocalizationConfig(run.Host, LocalizationConfigDefinition.Of("EN")).Localization;
        Assert.Equal("he has 3", texts.SmartTranslate("WHO", new { Count = 3 }));
        Assert.Equal("{Nobody} has {", texts.SmartTranslate("BROKEN", new { Count = 3 }));
    }
}
