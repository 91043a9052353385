using System.ComponentModel;
using System.Diagnostics;
using Quarrymoor.Engine;

namespace Quarrymoor.Desktop;

/// <summary>
/// Shows pages outside the game. Their addresses come from the backend, so only those of the web are opened: others could start programs.
/// </summary>
public static class Browser
{
    public static void Open(LogStream log, string address)
    {
        if (Page(address) is not { } page)
        {
            log.Warning($"No page to open: {address}");
            return;
        }
        try
        {
            Process.Start(new ProcessStartInfo(page) { UseShellExecute = true })?.Dispose();
        }
        catch (Win32Exception e)
        {
            log.Warning($"{page} cannot be shown: {e.Message}");
        }
    }

    public static string? Page(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var url) && url.Scheme is "https" or "http" ? url.AbsoluteUri : null;
}
