/*
 * Converts a YAML node into the value for one column, guided by the column's schema. Convert tries
 * the special cases first, which are rewards, loot and plain lists, then structured YAML for text
 * columns, and last single values by type. Numbers are read in the invariant culture, so the
 * result does not depend on the machine. Input that does not fit ends in a FormatException.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Quarrymoor.Model.Values;
using YamlDotNet.Core;
using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder;

/// <summary>Turns what people write into what a column holds.</summary>
public static class Cells
{
    public static object Convert(ColumnSchema column, YamlNode node, ItemNames items)
    {
        // Only a single value goes to the item names here and below; a reward or loot written as a
        // list or map falls through to the general cases.
        if (column.Column.Holds == typeof(RewardVO) && node is YamlScalarNode reward)
            return items.Reward(reward.Value!);
        if (column.Column.Holds == typeof(LevelRewardVO) && node is YamlScalarNode loot)
            return items.Loot(loot.Value!);
        // A list of 1, 2 and 3 becomes "1;2;3". This has to come before the next check, which
        // would write the list as JSON or refuse it.
        if (node is YamlSequenceNode list && column.IsPlainList)
            return string.Join(';', list.Select(static i => i.AsText()));
        // In a text column a list or map is stored as JSON, in which unquoted numbers and booleans
        // keep their type and quoted ones stay text.
        if (node is not YamlScalarNode scalar)
            return column.IsText ? ToJson(node)!.ToJsonString(Json.Options) : throw new FormatException("A single value is wanted.");

        // An empty value is kept as empty text in a text column, and is refused by the types
        // further down.
        string text = scalar.Value ?? "";
        if (column.IsText)
            return text switch
            {
                "true" => "1",
                "false" => "0",
                _ => text,
            };
        // Truth values are stored as the integers 1 and 0, and other spellings such as "yes" are
        // refused.
        if (column.Type == typeof(bool))
            return text switch
            {
                "true" or "1" => 1L,
                "false" or "0" => 0L,
                _ => throw new FormatException($"\"{text}\" is neither true nor false."),
            };
        if (column.Type == typeof(float))
            return double.TryParse(text, CultureInfo.InvariantCulture, out double real)
                ? real
                : throw new FormatException($"\"{text}\" is no number.");
        // The remaining types are whole numbers and come back as long. Unless the column is long,
        // the value must survive the cast to int: 3000000000 does not and is refused, whereas a
        // long column takes it.
        return long.TryParse(text, CultureInfo.InvariantCulture, out long number) && (column.Type == typeof(long) || number == (int)number)
            ? number
            : throw new FormatException($"\"{text}\" is no whole number.");
    }

    /// <summary>What is written as YAML in a column that holds JSON.</summary>
    public static JsonNode? ToJson(YamlNode node) =>
        node switch
        {
            YamlSequenceNode list => new JsonArray([.. list.Select(ToJson)]),
            YamlMappingNode map => new JsonObject(map.Select(m => KeyValuePair.Create(m.Key.AsText(), ToJson(m.Value)))),
            YamlScalarNode { Style: ScalarStyle.Plain } s when long.TryParse(s.Value, CultureInfo.InvariantCulture, out long i) =>
                JsonValue.Create(i),
            YamlScalarNode { Style: ScalarStyle.Plain } s
                when double.TryParse(s.Value, NumberStyles.Float, CultureInfo.InvariantCulture, out double d) && double.IsFinite(d) =>
                JsonValue.Create(d),
            YamlScalarNode { Style: ScalarStyle.Plain, Value: "true" or "false" } s => JsonValue.Create(s.Value == "true"),
            YamlScalarNode s => JsonValue.Create(s.Value),
            _ => throw new FormatException("This cannot stand here."),
        };
}
