using Quarrymoor.Engine;

namespace Quarrymoor.Client.Start;

/// <summary>By this the backend knows the device again. A desktop has no number of its own, so the first start draws one.</summary>
public static class DeviceIdentifier
{
    private const string PrefsKey = "DeviceId";

    public static string Get(Preferences secrets)
    {
        if (!secrets.Has(PrefsKey))
        {
            secrets.Set(PrefsKey, $"{Guid.NewGuid():N}");
            secrets.Flush();
        }
        return secrets.Text(PrefsKey);
    }
}
