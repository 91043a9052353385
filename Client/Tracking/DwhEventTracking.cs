using System.Reflection;
using System.Runtime.InteropServices;
using Quarrymoor.Engine;
using Quarrymoor.Model.Values;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Tracking;

/// <summary>Sends records under the name that their class declares, and describes the device.</summary>
public class DwhEventTracking(DwhService dwhService, Host host)
{
    private const long Megabyte = 1 << 20;

    protected Host Host { get; } = host;

    public void Send(DwhEventBase record)
    {
        if (record.GetType().GetCustomAttribute<DwhEventAttribute>() is { } attribute) dwhService.SendEvent(attribute.EventName, record);
        else Log.Warning($"Class '{record.GetType().Name}' has no Event attribute and will not be send!");
    }

    /// <summary>What a program cannot find out about its screen without asking the window is left out.</summary>
    public void SendCapabilities()
    {
        var size = Host.Get<Application>().Size;
        Send(new CapabilitiesEvent(Platform, RuntimeInformation.OSDescription, (int)size.X, (int)size.Y, null,
            Host.Get<Application>().Language, DeviceModel, Memory, null));
    }

    public void SendSystemInfo() => dwhService.SendEvent("system_info", Json.Write(new
    {
        DeviceModel, DeviceType = "Desktop", OperatingSystem = RuntimeInformation.OSDescription, OperatingSystemFamily = Platform,
        ProcessorType = $"{RuntimeInformation.ProcessArchitecture}", ProcessorCount = Environment.ProcessorCount, SystemMemorySize = Memory,
    }));

    public static string Platform => OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "MacOS" : "Linux";
    private static string DeviceModel => $"{RuntimeInformation.OSArchitecture} desktop";
    private static int Memory => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / Megabyte);
}
