using System.Runtime.InteropServices;

namespace Quarrymoor.Server;

/// <summary>
/// The clock of the machine, which anybody can set, and how long the machine has been running, which nobody can. Its timestamps count from
/// there and go on while it sleeps.
/// </summary>
public partial class MachineClock : TimeProvider
{
    private const int SinceItsStart = 7;

    private static readonly string ThisRun = Read("/proc/sys/kernel/random/boot_id").Trim();

    /// <summary>
    /// What the processor says of itself tells a virtual machine from a real one. The first is paused instead of ended, and knows nothing of
    /// its nights: held to how long it has been running, its player would wait for each day for days.
    /// </summary>
    private static readonly bool IsReal =
        Read("/proc/cpuinfo") is var processor
        && processor.Contains("\nflags", StringComparison.Ordinal)
        && !processor.Contains(" hypervisor", StringComparison.Ordinal);

    /// <summary>
    /// A name that the machine gets anew whenever it is started. Empty where it says nothing of the kind, or nothing that can be relied on.
    /// </summary>
    public virtual string Run => IsReal ? ThisRun : "";

    public override long GetTimestamp() =>
        ThisRun.Length > 0 && ReadClock(SinceItsStart, out var time) == 0
            ? time.Seconds * TimestampFrequency + time.Nanoseconds * TimestampFrequency / 1_000_000_000
            : base.GetTimestamp();

    private static string Read(string file)
    {
        try
        {
            return File.ReadAllText(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return "";
        }
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct Moment
    {
        public nint Seconds,
            Nanoseconds;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, out Moment time);
}
