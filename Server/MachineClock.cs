using System.Runtime.InteropServices;

namespace Quarrymoor.Server;

/// <summary>
/// The clock of the machine, which anybody can set, and how long the machine has been running, which nobody can. Its timestamps count from
/// there and go on while it sleeps.
/// </summary>
public partial class MachineClock : TimeProvider
{
    private const string RunFile = "/proc/sys/kernel/random/boot_id";
    private const int SinceItsStart = 7;

    private static readonly string ThisRun = File.Exists(RunFile) ? File.ReadAllText(RunFile).Trim() : "";

    /// <summary>A name that the machine gets anew whenever it is started. Empty where it says nothing of the kind.</summary>
    public virtual string Run => ThisRun;

    public override long GetTimestamp() =>
        ThisRun.Length > 0 && ReadClock(SinceItsStart, out var time) == 0
            ? time.Seconds * TimestampFrequency + time.Nanoseconds * TimestampFrequency / 1_000_000_000
            : base.GetTimestamp();

    [StructLayout(LayoutKind.Sequential)]
    private struct Moment
    {
        public nint Seconds,
            Nanoseconds;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, out Moment time);
}
