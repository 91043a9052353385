using System.Xml;
using System.Xml.Linq;

namespace Quarrymoor.Client.Configuration;

/// <summary>The file "config.xml" in the data folder points a development build at another backend, or makes it another device.</summary>
public sealed record TestConfiguration(string? ApiUrl, string? DeviceId)
{
    /// <summary>A file that is missing or broken says nothing.</summary>
    public static TestConfiguration Read(string dataFolder)
    {
        try
        {
            var config = XDocument.Load(Path.Combine(dataFolder, "config.xml")).Element("config");
            return new(config?.Element("apiUrl")?.Value, config?.Element("deviceId")?.Value);
        }
        catch (Exception e) when (e is IOException or XmlException or UnauthorizedAccessException)
        {
            return new(null, null);
        }
    }
}
