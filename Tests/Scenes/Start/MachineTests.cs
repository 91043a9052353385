/*
 * Checks what the game takes from the machine it runs on: a language out of a locale name, web
 * addresses fit for the browser, and a log file in a data folder that two windows share.
 */
using Quarrymoor.Desktop;
using Quarrymoor.Engine;
using Quarrymoor.Game;
using Xunit;

namespace Quarrymoor.Scenes.Start;

public sealed class MachineTests
{
    /// <summary>
    /// The code before "_", "-" or "." is the language, but "C", "POSIX" and no name at all fall
    /// back to "en".
    /// </summary>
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

    /// <summary>Somebody starts the game once more while it runs, closes the first window, and plays on in the second.</summary>
    [Fact]
    public void TwoWindowsNeverWriteOverEachOthersLog()
    {
        var folder = new DataFolder(Directory.CreateTempSubdirectory("quarrymoor-log-").FullName);
        // Gives the last word of the last line, so whatever the log writes before the message does
        // not matter.
        string Last(string file) => File.ReadLines(folder.File(file)).Last().Split(' ')[^1];
        LogStream one = new(),
            two = new();
        var first = new LogFile(one, folder);
        using var second = new LogFile(two, folder);
        one.Warning("begins");
        two.Warning("waits");
        Assert.Equal("begins", Last("game.log"));
        first.Dispose();
        // Written after its file was disposed, so it must reach neither log: the old one still has
        // to end with "begins".
        one.Warning("late");
        two.Warning("plays");
        Assert.Equal(("begins", "plays"), (Last("game.log.old"), Last("game.log")));
        second.Dispose();
        Directory.Delete(folder.Path, recursive: true);
    }
}
