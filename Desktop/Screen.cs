using System.Runtime.InteropServices;

namespace Quarrymoor.Desktop;

/// <summary>
/// Whether there is a display at all: opening a window without one ends the process. The connection stays open, since a
/// virtual screen restarts itself when its last client leaves.
/// </summary>
public static partial class Screen
{
    private static nint _kept;

    /// <summary>None elsewhere than on an X server.</summary>
    internal static nint Connection => _kept;

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    public static bool Available
    {
        get
        {
            if (!OperatingSystem.IsLinux() || _kept != 0)
                return true;
            try
            {
                return (_kept = XOpenDisplay(0)) != 0;
            }
            catch (DllNotFoundException)
            {
                return false;
            }
        }
    }
}
