using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Framework;

public sealed class UtilitiesTests
{
    [Theory]
    [InlineData("02:00:00", "2h"), InlineData("00:05:00", "5m"), InlineData("1.02:00:05", "2h 5s"), InlineData("00:00:00", "")]
    public void OnlyPartsThatAreThereAreSaid(string span, string expected) =>
        Assert.Equal(expected, TimeSpan.Parse(span).FormatTimeValidOnly());

    [Fact]
    public void NumbersAndTimesAreReadTheSameEverywhere()
    {
        Assert.True(FormatExtensions.TryParseFloat(" -1.5e3 ", out float number) && number == -1500);
        Assert.False(FormatExtensions.TryParseFloat("1,5", out _) || FormatExtensions.TryParseFloat("1,500", out _));
        Assert.True(FormatExtensions.TryParseDateTime("03/04/2026 05:06:07", out var time));
        Assert.Equal((3, 4, 1772600767.0), (time.Month, time.Day, TimeUtils.DateTimeToUnixTimeStamp(time)));
        Assert.Equal(time, TimeUtils.UnixTimeStampToDateTime(1772600767.0001, DateTimeKind.Unspecified));
        Assert.Equal(
            new DateTime(2026, 3, 4, 5, 0, 0, DateTimeKind.Utc),
            new DateTime(2026, 3, 4, 5, 6, 7, 8, DateTimeKind.Utc).Truncate(TimeSpan.TicksPerHour)
        );
        Assert.Equal(
            (2, -1, "abc"),
            ("abc".IndexOf(static c => c == 'c'), "".IndexOf(static _ => true), "a\u00a0b \n\tc".RemoveWhitespace())
        );
    }

    [Theory]
    [
        InlineData(typeof(uint), typeof(long), true),
        InlineData(typeof(char), typeof(ushort), true),
        InlineData(typeof(ulong), typeof(float), true)
    ]
    [
        InlineData(typeof(int), typeof(int), false),
        InlineData(typeof(long), typeof(int), false),
        InlineData(typeof(float), typeof(decimal), false)
    ]
    [
        InlineData(typeof(string), typeof(object), false),
        InlineData(typeof(byte), typeof(sbyte), false),
        InlineData(typeof(DayOfWeek), typeof(long), false)
    ]
    public void SomeNumbersBecomeOthersWithoutAWord(Type from, Type to, bool expected) =>
        Assert.Equal(expected, from.IsImplicitlyAssignableFrom(to));

    [Fact]
    public void TheProgramKnowsItsTypes()
    {
        Quarrymoor.Engine.Text.Font.Of(default); // travels in a library that speaks of another one, which is not there
        Assert.Equal(typeof(FileUtils), ReflectionUtils.GetTypeByName(typeof(FileUtils).FullName!));
        Assert.Null(ReflectionUtils.GetTypeByName("Nowhere.Nothing"));
        Assert.Equal(
            ("FileUtils", "FileUtils"),
            (
                ReflectionUtils.GetTypeNameWithoutAssembly(typeof(FileUtils).FullName!),
                ReflectionUtils.GetTypeNameWithoutAssembly("FileUtils")
            )
        );
        Assert.Contains(typeof(DummyAnalytics), ReflectionUtils.GetAllTypes(typeof(IAnalytics)));
        Assert.Contains(typeof(FileUtils), ReflectionUtils.GetAllTypes());
        Assert.Equal((0, null, null), (typeof(int).GetDefaultValue(), typeof(int?).GetDefaultValue(), typeof(string).GetDefaultValue()));
    }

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

    [Theory]
    [InlineData(0, ""), InlineData(1994, "MCMXCIV"), InlineData(3999, "MMMCMXCIX"), InlineData(4000, "MMMM"), InlineData(-14, "-XIV")]
    public void NumbersAsTheOldOnesWroteThem(int number, string expected) => Assert.Equal(expected, number.ToRoman());

    [Fact]
    public void TextsThatMayBeAnythingAreRead()
    {
        Assert.Equal(
            (1234.5f, -3, 0, 0),
            (
                MathUtils.ParseStringToFloat(" 1,234.5 "),
                MathUtils.ParseStringToFloat("(3)"),
                MathUtils.ParseStringToFloat("abc"),
                MathUtils.ParseStringToFloat(null)
            )
        );
        Assert.Equal(
            (12, 0, 0),
            (MathUtils.ParseStringToInt("12.0"), MathUtils.ParseStringToInt("12.5"), MathUtils.ParseStringToInt("99999999999"))
        );
        Assert.Equal(
            (true, false, false),
            (MathUtils.ParseStringToBool(" TRUE "), MathUtils.ParseStringToBool("1"), MathUtils.ParseStringToBool(null))
        );
        Assert.Equal((1.9f, 1f), (MathF.Round("three  plain\nwords".TimeToRead(), 3), "".TimeToRead()));
    }

    [Theory]
    [InlineData("#12345678", 0x12, 0x34, 0x56, 0x78), InlineData("#123456", 0x12, 0x34, 0x56, 255)]
    [InlineData("1234567", 0x12, 0x34, 0x56, 255)]
    [InlineData("12345", 255, 0, 255, 255), InlineData("#12345", 255, 0, 255, 255), InlineData("none of it", 255, 0, 255, 255)]
    public void BrokenColoursAreSeen(string hex, int red, int green, int blue, int alpha) =>
        Assert.Equal(0, System.Numerics.Vector4.Distance(new(red, green, blue, alpha), Colors.HexToColor(hex) * 255), .01f);

    [Theory]
    [InlineData("gem", MaterialIdEnum.GEM), InlineData("GEM", MaterialIdEnum.GEM), InlineData("2", MaterialIdEnum.GEM)]
    [InlineData("jam", null), InlineData("", null), InlineData(null, null)]
    public void MembersAreFoundByTheirName(string? text, MaterialIdEnum? expected)
    {
        for (int i = 0; i < 2; i++) // the second time it is known
        {
            Assert.Equal(expected != null, EnumCache<MaterialIdEnum>.TryToEnum(text, out var found, MaterialIdEnum.FAME));
            Assert.Equal(expected ?? MaterialIdEnum.FAME, found);
        }
        if (expected == null)
            Assert.Contains("into Quarrymoor", Assert.Throws<ArgumentException>(() => EnumCache<MaterialIdEnum>.ToEnum(text)).Message);
    }

    /// <summary>From 350 to 10 degrees and the like: the short way, upwards, downwards, and past the end.</summary>
    [Theory]
    [InlineData(DecorationActionRotationDirectionEnum.Default, 350, 10, .5f, 180)]
    [InlineData(DecorationActionRotationDirectionEnum.Shortest, 350, 10, .5f, 360)]
    [InlineData(DecorationActionRotationDirectionEnum.Shortest, 10, 350, 2, -30)]
    [InlineData(DecorationActionRotationDirectionEnum.Increment, 300, 60, 1, 420)]
    [InlineData(DecorationActionRotationDirectionEnum.Decrement, 60, 300, 1, -60)]
    [InlineData(DecorationActionRotationDirectionEnum.Quaternion, 350, 30, .5f, 10)]
    [InlineData(DecorationActionRotationDirectionEnum.Quaternion, 0, 90, 2, 180)]
    public void ThingsTurnOnTheWayTheyAreGiven(DecorationActionRotationDirectionEnum way, float from, float to, float t, float expected) =>
        Assert.Equal(expected, DecorationUtils.GetRotationLerp(way, new(0, from, 0), new(0, to, 0), t).Y, .01f);

    [Fact]
    public void NothingTurnsInAWayThatIsNone() =>
        Assert.Throws<ArgumentOutOfRangeException>(static () =>
            DecorationUtils.GetRotationLerp((DecorationActionRotationDirectionEnum)5, default, default, 0)
        );

    /// <summary>Pitch and roll come back, too: a thing that leans keeps leaning.</summary>
    [Fact]
    public void AnglesComeBackFromRotations()
    {
        foreach (var angles in new System.Numerics.Vector3[] { new(20, 130, 40), new(340, 200, 300), new(90, 30, 0), new(270, 30, 0) })
        {
            var back = DecorationUtils.GetRotationLerp(DecorationActionRotationDirectionEnum.Quaternion, angles, angles, 1);
            Assert.Equal(0, System.Numerics.Vector3.Distance(angles, back), .1f);
        }
    }

    [Fact]
    public void WhatWasTakenOutRunsNoSecondTime()
    {
        int runs = 0;
        ActionExtended action = null!;
        action = new(() =>
        {
            runs++;
            action.InvokeOnce();
        });
        action.InvokeOnce();
        action.Invoke();
        Assert.Equal(1, runs);
    }
}
