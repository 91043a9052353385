using YamlDotNet.Core;
using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder;

/// <summary>A YAML file whose every value still knows its line.</summary>
public static class Yaml
{
    /// <summary>None when the file cannot be read at all; that is a finding then.</summary>
    public static YamlNode? Read(string file, string text, Findings findings)
    {
        try
        {
            var stream = new YamlStream();
            stream.Load(new StringReader(text));
            return stream.Documents.Count == 0 ? null : stream.Documents[0].RootNode;
        }
        catch (YamlException e)
        {
            findings.Error(file, (int)e.Start.Line, e.InnerException?.Message ?? e.Message);
            return null;
        }
    }

    public static int Line(this YamlNode node) => (int)node.Start.Line;
    public static YamlNode? Get(this YamlMappingNode map, string name) => map.Children.TryGetValue(new YamlScalarNode(name), out var found) ? found : null;
    public static string? Text(this YamlMappingNode map, string name) => (map.Get(name) as YamlScalarNode)?.Value;
}
