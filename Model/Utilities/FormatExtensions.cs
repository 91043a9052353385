using System.Globalization;

namespace Quarrymoor.Model.Utilities;

public static class FormatExtensions
{
    /// <summary>The two largest parts of what is left: 2d 5h, 3h 7m, 4m 9s, 9s. What has run out shows 0s.</summary>
    public static string FormatTime(this TimeSpan span) => span switch
    {
        { Ticks: < 0 } => "0s",
        { Days: >= 1 } => $"{span.Days}d {span.Hours}h",
        { Hours: >= 1 } => $"{span.Hours}h {span.Minutes}m",
        { Minutes: >= 1 } => $"{span.Minutes}m {span.Seconds}s",
        _ => $"{span.Seconds}s",
    };

    /// <summary>26h 5m, also for more than a day; nothing below 0.</summary>
    public static string FormatHoursAndMinutes(this TimeSpan span) =>
        span > TimeSpan.Zero ? $"{(int)span.TotalHours}h {span.Minutes}m" : "0h 0m";

    public static bool TryParseInt(string? text, out int value) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);

    /// <summary>Without the fraction of a second, in the same kind of time.</summary>
    public static DateTime TruncateToSeconds(this DateTime time) => new(time.Ticks - time.Ticks % TimeSpan.TicksPerSecond, time.Kind);
}
