using System.Runtime.InteropServices;

namespace Quarrymoor.Desktop;

/// <summary>
/// Presses of the mouse as the X server reports them. The library only tells which buttons are down at this moment, so a tap
/// that ends before the next frame would be lost; touchpads and slow machines make such ones.
/// </summary>
internal static unsafe partial class QuickTaps
{
    private const string X = "libX11.so.6",
        Devices = "libXi.so.6";
    private const int GenericEvent = 35,
        RawButtonPress = 15,
        AllMasters = 1;

    [StructLayout(LayoutKind.Sequential)]
    private struct Wanted
    {
        public int Device,
            Length;
        public byte* Kinds;
    }

    [StructLayout(LayoutKind.Explicit, Size = 192)]
    private struct Notice
    {
        [FieldOffset(0)]
        public int Type;

        [FieldOffset(36)]
        public int Kind;

        [FieldOffset(48)]
        public Press* Press;
    }

    [StructLayout(LayoutKind.Explicit)]
    private struct Press
    {
        [FieldOffset(56)]
        public int Button;
    }

    [LibraryImport(X)]
    private static partial int XPending(nint display);

    [LibraryImport(X)]
    private static partial int XNextEvent(nint display, Notice* notice);

    [LibraryImport(X)]
    private static partial int XGetEventData(nint display, Notice* notice);

    [LibraryImport(X)]
    private static partial void XFreeEventData(nint display, Notice* notice);

    [LibraryImport(X)]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport(X, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int XQueryExtension(nint display, string name, int* code, int* firstEvent, int* firstError);

    [LibraryImport(Devices)]
    private static partial int XIQueryVersion(nint display, int* major, int* minor);

    [LibraryImport(Devices)]
    private static partial int XISelectEvents(nint display, nint window, Wanted* wanted, int count);

    private static nint _display;

    /// <summary>From now on presses are noted. Where the server cannot do it, slow taps are still heard.</summary>
    public static void Listen()
    {
        nint display = Screen.Connection;
        if (_display != 0 || display == 0)
            return;
        int code,
            firstEvent,
            firstError,
            major = 2,
            minor = 2; // from 2.1 on presses come whoever else holds the mouse
        byte* kinds = stackalloc byte[4] { 0, 1 << (RawButtonPress - 8), 0, 0 };
        var wanted = new Wanted
        {
            Device = AllMasters,
            Length = 4,
            Kinds = kinds,
        };
        try
        {
            if (
                XQueryExtension(display, "XInputExtension", &code, &firstEvent, &firstError) != 0
                && XIQueryVersion(display, &major, &minor) == 0
                && XISelectEvents(display, XDefaultRootWindow(display), &wanted, 1) == 0
            )
                _display = display;
        }
        catch (DllNotFoundException) { }
    }

    /// <summary>The buttons that were pressed since the last call, anywhere on the screen: bit 1 left, 2 middle, 3 right.</summary>
    public static int Read()
    {
        int pressed = 0;
        Notice notice;
        while (_display != 0 && XPending(_display) > 0)
        {
            XNextEvent(_display, &notice);
            if (notice.Type != GenericEvent || XGetEventData(_display, &notice) == 0)
                continue;
            if (notice.Kind == RawButtonPress)
                pressed |= 1 << notice.Press->Button;
            XFreeEventData(_display, &notice);
        }
        return pressed;
    }
}
