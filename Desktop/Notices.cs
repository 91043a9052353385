using System.ComponentModel;
using System.Diagnostics;
using Quarrymoor.Engine;
using Raylib_cs;

namespace Quarrymoor.Desktop;

/// <summary>
/// Shows reminders through the notices of the desktop. The program that does so on Linux is asked by a list of arguments and tells when
/// the notice was clicked; where it is missing, nothing is shown. What waits when the game ends is left to the machine's own timers, and
/// taken back at the next start.
/// </summary>
public static class Notices
{
    private const string Program = "notify-send",
        Named = "--app-name=Quarrymoor",
        Timer = "quarrymoor-reminder-";

    public static void LeaveBehind(IReadOnlyList<Reminder> waiting)
    {
        foreach (var reminder in waiting)
        {
            string[] often = reminder.RepeatEvery is { } later ? [$"--on-unit-active={(long)later.TotalSeconds}"] : [];
            Ask(
                "systemd-run",
                [
                    "--user",
                    "--quiet",
                    "--collect",
                    $"--unit={Timer}{reminder.Id}",
                    $"--on-calendar={reminder.At:yyyy'-'MM'-'dd' 'HH':'mm':'ss}", // also when the machine sleeps meanwhile
                    .. often,
                    "--",
                    Program,
                    Named,
                    "--",
                    reminder.Title,
                    reminder.Text,
                ]
            );
        }
    }

    public static void TakeBack() => Ask("systemctl", ["--user", "--quiet", "stop", $"{Timer}*.timer"]);

    /// <summary>Nobody waits for the answer: where the machine has no such timers, nobody is reminded.</summary>
    private static void Ask(string program, string[] arguments)
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardError = true })?.Dispose();
        }
        catch (Win32Exception) { }
    }

    public static void Show(Reminder reminder)
    {
        if (!OperatingSystem.IsLinux())
            return;
        var start = new ProcessStartInfo(Program) { RedirectStandardOutput = true, RedirectStandardError = true };
        foreach (string argument in new[] { Named, "--action=default=Quarrymoor", "--wait", "--", reminder.Title, reminder.Text })
            start.ArgumentList.Add(argument);
        try
        {
            Hear(Process.Start(start)!, reminder).Forget();
        }
        catch (Win32Exception) { } // this desktop shows none
    }

    /// <summary>Whoever clicks on it wants to play.</summary>
    private static async Task Hear(Process notice, Reminder reminder)
    {
        using (notice)
        {
            string answer = await notice.StandardOutput.ReadToEndAsync();
            if (answer.Trim() != "default")
                return;
            if (Raylib.IsWindowReady())
            {
                if (Raylib.IsWindowMinimized())
                    Raylib.RestoreWindow();
                Raylib.SetWindowFocused();
            }
            reminder.Clicked?.Invoke();
        }
    }
}
