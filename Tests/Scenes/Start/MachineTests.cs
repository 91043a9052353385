using Quarrymoor.Desktop;
using Xunit;

namespace Quarrymoor.Scenes.Start;

public sealed class MachineTests
{
    [Theory]
    [InlineData("de_DE.UTF-8", "de")]
    [InlineData("pt-BR", "pt")]
    [InlineData("fr", "fr")]
    [InlineData("C.UTF-8", "en")]
    [InlineData("POSIX", "en")]
    [InlineData(null, "en")]
    public void Speaks(string? name, string language) => Assert.Equal(language, MachineLanguage.Of(name));

    [Theory]
    [InlineData("https://quarrymoor.example/help?a=b", "https://quarrymoor.example/help?a=b")]
    [InlineData("file:///bin/sh", null)]
    [InlineData("/bin/sh", null)]
    [InlineData("store://details?id=quarrymoor", null)]
    public void OpensPagesOnly(string address, string? page) => Assert.Equal(page, Browser.Page(address));
}
