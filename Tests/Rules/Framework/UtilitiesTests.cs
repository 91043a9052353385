using Quarrymoor.Model.Utilities;
using Xunit;

namespace Quarrymoor.Rules.Framework;

public sealed class UtilitiesTests
{
    [Theory]
    [InlineData("1.02:03:00", "1d 2h")]
    [InlineData("00:59:59", "59m 59s")]
    [InlineData("00:00:05", "5s")]
    [InlineData("1.01:00:00", "1d 1h")]
    [InlineData("-00:01:30", "0s")]
    public void TimesAreShort(string span, string expected) => Assert.Equal(expected, TimeSpan.Parse(span).FormatTime());

    [Fact]
    public void OnlyPlainNamesBecomeFiles()
    {
        Assert.EndsWith("location-7a.sqlite", FileUtils.GetPersistentPath("/data", "location-7a", ".sqlite"));
        foreach (string name in new[] { "../x", "/etc/passwd", "a b", "", "a.b", "ä", "a\n" })
            Assert.Throws<ArgumentException>(() => FileUtils.GetPersistentPath("/data", name, ".sqlite"));
    }

    [Fact]
    public void ChecksumsAreLowerCaseOrNone()
    {
        string file = Path.GetTempFileName();
        Assert.Equal("da39a3ee5e6b4b0d3255bfef95601890afd80709", FileUtils.SHA1Checksum(file));
        File.Delete(file);
        Assert.Null(FileUtils.SHA1Checksum(file));
    }
}
