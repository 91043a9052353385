using Quarrymoor.Desktop;
using Quarrymoor.Engine;
using Quarrymoor.Game;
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

    /// <summary>Somebody starts the game again and again while it runs; the next run keeps the log of this one.</summary>
    [Fact]
    public void ASecondWindowLeavesTheLogToTheFirst()
    {
        var folder = new DataFolder(Directory.CreateTempSubdirectory("quarrymoor-log-").FullName);
        LogFile Run(string says)
        {
            var log = new LogStream();
            var file = new LogFile(log, folder);
            log.Warning(says);
            return file;
        }
        using (Run("first"))
            for (int i = 0; i < 2; i++)
                Run("second").Dispose();
        Run("third").Dispose();
        Assert.EndsWith("first\n", File.ReadAllText(folder.File("game.log.old")));
        Assert.EndsWith("third\n", File.ReadAllText(folder.File("game.log")));
        Directory.Delete(folder.Path, recursive: true);
    }
}
