using Quarrymoor.Engine.Text;

namespace Quarrymoor.Client.Texts;

/// <summary>How long something takes, or still stands: written one way wherever the game says it.</summary>
public static class TimeTexts
{
    /// <summary>Its two largest parts, in one piece: 6 d 23 h, 2 h 5 m, 4 m 9 s, 9 s. What has run out shows 0 s.</summary>
    public static string FormatTime(this TimeSpan span) =>
        span switch
        {
            { Ticks: < 0 } => Part("TIME_SECONDS", 0),
            { Days: >= 1 } => Parts("TIME_DAYS", span.Days, "TIME_HOURS", span.Hours),
            { Hours: >= 1 } => Parts("TIME_HOURS", span.Hours, "TIME_MINUTES", span.Minutes),
            { Minutes: >= 1 } => Parts("TIME_MINUTES", span.Minutes, "TIME_SECONDS", span.Seconds),
            _ => Part("TIME_SECONDS", span.Seconds),
        };

    private static string Parts(string large, int some, string small, int more) => $"{Part(large, some)}{Blank}{Part(small, more)}";

    private static string Part(string key, int number) => LocalizationProvider.Translate(key, number).Replace(' ', Blank);

    /// <summary>A line never ends there.</summary>
    private const char Blank = '\u00A0';
}
