using System.ComponentModel;
using System.Diagnostics;
using Quarrymoor.Engine;
using Raylib_cs;

namespace Quarrymoor.Desktop;

/// <summary>
/// Shows reminders through the notices of the desktop. The program that does so on Linux is asked by a list of arguments and tells when
/// the notice was clicked; where it is missing, nothing is shown.
/// </summary>
public static class Notices
{
    private const string Program = "notify-send";

    public static void Show(Host host, Reminder reminder)
    {
        if (!OperatingSystem.IsLinux())
            return;
        var start = new ProcessStartInfo(Program) { RedirectStandardOutput = true, RedirectStandardError = true };
        foreach (
            string argument in new[]
            {
                "--app-name=Quarrymoor",
                "--action=default=Quarrymoor",
                "--wait",
                "--",
                reminder.Title,
                reminder.Text,
            }
        )
            start.ArgumentList.Add(argument);
        try
        {
            Hear(host, Process.Start(start)!, reminder).Forget();
        }
        catch (Win32Exception) { } // this desktop shows none
    }

    /// <summary>Whoever clicks on it wants to play.</summary>
    private static async Task Hear(Host host, Process notice, Reminder reminder)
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
