using System.Globalization;
using System.Text.Json.Nodes;
using YamlDotNet.Core;
using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder;

/// <summary>Something written cannot be understood: what is wrong, and where it stands.</summary>
public sealed class UnreadableException(YamlNode at, string text) : FormatException(text)
{
    public int Line => at.Line();
}

/// <summary>A YAML file whose every value still knows its line.</summary>
public static class Yaml
{
    /// <summary>Null when the file cannot be read at all; that is a finding then.</summary>
    public static YamlNode? Read(string file, string text, Findings findings)
    {
        var parser = new Parser(new StringReader(text));
        try
        {
            var stream = new YamlStream();
            stream.Load(parser);
            return stream.Documents.Count == 0 ? null : stream.Documents[0].RootNode;
        }
        catch (YamlException e)
        {
            findings.Error(file, (int)e.Start.Line, e.InnerException?.Message ?? e.Message);
        }
        catch (Exception e) when (e is InvalidOperationException or ArgumentException) // some slips only confuse the reader
        {
            findings.Error(file, (int)(parser.Current?.Start.Line ?? 1), "Something is missing up to here, or there is too much.");
        }
        return null;
    }

    public static int Line(this YamlNode node) => (int)node.Start.Line;

    public static YamlNode? Get(this YamlMappingNode map, string name) =>
        map.Children.TryGetValue(new YamlScalarNode(name), out var found) ? found : null;

    public static string? Text(this YamlMappingNode map, string name) => map.Get(name)?.AsText();

    public static string AsText(this YamlNode node) =>
        (node as YamlScalarNode)?.Value ?? throw new UnreadableException(node, "A single value is wanted here.");

    public static YamlMappingNode AsMap(this YamlNode node) =>
        node as YamlMappingNode ?? throw new UnreadableException(node, "Names with values are wanted here: { name: value }.");

    public static YamlSequenceNode AsList(this YamlNode? node) =>
        node as YamlSequenceNode ?? (node == null ? [] : throw new UnreadableException(node, "A list is wanted here: [one, two]."));

    /// <summary>A yes or no; nothing written is a no, unless something else is usual.</summary>
    public static bool Says(this YamlMappingNode map, string name, bool usual = false) =>
        map.Get(name) is not { } node
            ? usual
            : node.AsText() switch
            {
                "true" => true,
                "false" => false,
                var other => throw new UnreadableException(node, $"{name}: \"{other}\" is neither true nor false."),
            };

    /// <summary>One of a fixed set of words. Nothing written gives the first.</summary>
    /// <param name="what">for the message: "action"</param>
    public static T AsOneOf<T>(this YamlNode? node, string what)
        where T : struct, Enum => node == null ? default : Word<T>(node, node.AsText(), what);

    public static T Word<T>(YamlNode at, string text, string what)
        where T : struct, Enum =>
        Enum.TryParse<T>(text, out var word) && Enum.IsDefined(word) && !char.IsDigit(text[0])
            ? word
            : throw new UnreadableException(at, $"Unknown {what} \"{text}\".{Suggestion.For(text, Enum.GetNames<T>())}");

    /// <summary>A misspelt name would silently do nothing.</summary>
    public static YamlMappingNode Only(this YamlMappingNode map, params ReadOnlySpan<string> known)
    {
        foreach (var (key, _) in map.Children)
            if (!known.Contains(key.AsText()))
                throw new UnreadableException(key, $"Unknown word \"{key}\".{Suggestion.For(key.AsText(), [.. known])}");
        return map;
    }

    /// <summary>The named parts of a list of names, in their order. Nothing has no parts.</summary>
    public static IEnumerable<(string Name, YamlNode Value)> Parts(this YamlNode? node) =>
        node == null ? [] : node.AsMap().Children.Select(c => (c.Key.AsText(), c.Value));
}
