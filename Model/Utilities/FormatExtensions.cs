using System.Globalization;

namespace Quarrymoor.Model.Utilities;

public static class FormatExtensions
{
    /// <summary>Only the parts of a day that are there: 2h, 2h 5s, 5m; nothing for less than a second.</summary>
    public static string FormatTimeValidOnly(this TimeSpan span) =>
        string.Join(
            ' ',
            new[] { (span.Hours, "h"), (span.Minutes, "m"), (span.Seconds, "s") }
                .Where(static p => p.Item1 > 0)
                .Select(static p => $"{p.Item1}{p.Item2}")
        );

    public static bool TryParseInt(string? text, out int value) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);

    public static bool TryParseFloat(string? text, out float value) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value);

    public static bool TryParseDateTime(string? text, out DateTime value) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.None, out value);
}

public static class DateTimeExtensions
{
    /// <summary>Without the fraction of a second, in the same kind of time.</summary>
    public static DateTime TruncateToSeconds(this DateTime time) => time.Truncate(TimeSpan.TicksPerSecond);

    /// <param name="resolution">in ticks</param>
    public static DateTime Truncate(this DateTime time, long resolution) => new(time.Ticks - time.Ticks % resolution, time.Kind);
}

/// <summary>Seconds since the beginning of 1970, as other programs count. Clocks are taken as they stand: no zone is reckoned in.</summary>
public static class TimeUtils
{
    public static DateTime UnixTimeStampToDateTime(double seconds, DateTimeKind kind) =>
        new DateTime(DateTime.UnixEpoch.Ticks, kind).AddMilliseconds(Math.Round(seconds * 1000));

    public static double DateTimeToUnixTimeStamp(DateTime time) =>
        (double)(time.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond;
}
