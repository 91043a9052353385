/*
 * Maps record classes to event names and hands records to DwhService under those names. The
 * constructor fills the table by reflection from the assembly of DwhEventBase; Send then looks up
 * the class of a record and passes name and record on, or logs a warning and drops it.
 * SendCapabilities goes through Send, while SendSystemInfo names its event itself. Both describe
 * the machine with the same properties.
 */
using System.Reflection;
using System.Runtime.InteropServices;
using Quarrymoor.Engine;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Tracking;

/// <summary>Sends records under the name that their class declares, and describes the device.</summary>
public class DwhEventTracking
{
    private const long Megabyte = 1 << 20;

    private readonly Dictionary<Type, DwhEventAttribute> _eventAttributes = [];
    private readonly DwhService _dwhService;

    public DwhEventTracking(DwhService dwhService, Host host)
    {
        (_dwhService, Host) = (dwhService, host);
        AddEventsFromAssembly(typeof(DwhEventBase).Assembly);
    }

    protected Host Host { get; }

    /// <summary>Learns the names of the records in that library.</summary>
    public void AddEventsFromAssembly(Assembly module)
    {
        foreach (var record in module.GetClassesAssignableTo(typeof(DwhEventBase)))
        {
            // Setting by index instead of Add lets the same assembly be scanned twice without an
            // exception.
            if (record.GetCustomAttribute<DwhEventAttribute>() is { } attribute)
                _eventAttributes[record] = attribute;
            else
                Log.Warning($"Class '{record.Name}' has no Event attribute!");
        }
    }

    public void Send(DwhEventBase record)
    {
        // The run-time class is the key, so a record from another assembly is known only after
        // AddEventsFromAssembly has been called for that one.
        if (_eventAttributes.TryGetValue(record.GetType(), out var attribute))
            _dwhService.SendEvent(attribute.EventName, record);
        else
            Log.Warning($"Class '{record.GetType().Name}' has no Event attribute and will not be send!");
    }

    /// <summary>What a program cannot find out about its screen without asking the window is left out.</summary>
    public void SendCapabilities()
    {
        var size = Host.Get<Application>().Size;
        Send(
            new CapabilitiesEvent(
                Platform,
                RuntimeInformation.OSDescription,
                (int)size.X,
                (int)size.Y,
                null,
                Host.Get<Application>().Language,
                DeviceModel,
                Memory,
                null
            )
        );
    }

    /// <summary>
    /// The anonymous object has no class with an attribute to look up, so it is written to JSON
    /// here and given straight to the service, which takes finished JSON text as well as records.
    /// </summary>
    public void SendSystemInfo() =>
        _dwhService.SendEvent(
            "system_info",
            Json.Write(
                new
                {
                    DeviceModel,
                    DeviceType = "Desktop",
                    OperatingSystem = RuntimeInformation.OSDescription,
                    OperatingSystemFamily = Platform,
                    ProcessorType = $"{RuntimeInformation.ProcessArchitecture}",
                    ProcessorCount = Environment.ProcessorCount,
                    SystemMemorySize = Memory,
                }
            )
        );

    public static string Platform =>
        OperatingSystem.IsWindows() ? "Windows"
        : OperatingSystem.IsMacOS() ? "MacOS"
        : "Linux";
    private static string DeviceModel => $"{RuntimeInformation.OSArchitecture} desktop";
    /// <summary>
    /// Dividing before the cast keeps the result within int: 16 GiB is too large in bytes but gives
    /// 16384 here. The figure is what the garbage collector may use, which can be less than the
    /// installed memory.
    /// </summary>
    private static int Memory => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / Megabyte);
}
