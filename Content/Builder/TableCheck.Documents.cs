/*
 * Checks the JSON documents that stand in single cells. Column asks DocumentIn which type a cell
 * holds and hands the text to Document, which goes over it twice: Part walks the raw JSON beside
 * the type for unknown words, references and colours, and UnknownNumbers then walks the
 * deserialized record for enum numbers without a member. Both are needed, since deserializing
 * loses the words as they were written, while the record has its numbers as typed enums. Findings
 * land on the line of the cell.
 */
using System.Collections;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Content.Builder;

// Records in columns. The game passes over words that it doesn't know there, so a misspelt one would silently do nothing.
internal sealed partial class TableCheck
{
    /// <summary>
    /// A column with a fixed type in Holds wins. Otherwise only "payload" is a document, and its
    /// type hangs on other cells of the row: the action's name, or the tile type, where a missing
    /// number counts as 0. Null means that the cell is not checked as a document, as with an action
    /// name that ScriptedActions does not know.
    /// </summary>
    private static Type? DocumentIn(TableFile table, TableRow row, ColumnSchema column) =>
        column.Column.Holds
        ?? (
            column.Name != "payload"
                ? null
                : table.Schema.Name switch
                {
                    "location_action" => ScriptedActions.Get($"{row["name"]}")?.Declared.Payload,
                    "location_tile" => (TileTypeEnum)(row["tile_type_id"] as long? ?? 0) switch
                    {
                        TileTypeEnum.Loot => typeof(LootLocationTilePayload),
                        TileTypeEnum.Vision => typeof(VisionAreaLocationTilePayload),
                        _ => typeof(LocationTilePayloadBase),
                    },
                    _ => null,
                }
        );

    private void Document(TableFile table, ColumnSchema column, int line, Type type, string text)
    {
        try
        {
            // The base type alone doesn't know the words of its kinds, so the text is read once to
            // learn which concrete type Part must compare with.
            if (type == typeof(LocationDecorationActionPayloadBase))
                type = LocationDecorationActionPayloadBase.Read(text).GetType();
            // This goes before deserializing, so that its findings are kept even when the next
            // line throws.
            Part(table, line, type, "", JsonNode.Parse(text));
            object? record = JsonSerializer.Deserialize(text, type, Json.Options);
            // The same wrong number may stand in many entries of one list; Distinct tells it once
            // for the cell.
            foreach (string unknown in UnknownNumbers(record).Distinct())
                table.Error(line, unknown);
            if (!column.Column.CanBeFree && record is RewardVO items && items.All.Any(static i => i.Amount < 1))
                table.Error(line, $"{column.Name}: 1 is the least of anything.");
        }
        catch (JsonException e)
        {
            // The serializer's own sentence about a value of the wrong kind names .NET types, so a
            // plain one takes its place. Other messages are cut before " Path:". A path such as
            // "$.Steps[0].Time" is told as "Steps[0].Time"; without a path the reason stands
            // alone.
            string why = e.Message.StartsWith("The JSON value", StringComparison.Ordinal)
                ? "This cannot stand here."
                : e.Message.Split(" Path:")[0];
            table.Error(line, e.Path is ['$', '.', .. var at] ? $"{at}: {why}" : why);
        }
        catch (ArgumentOutOfRangeException e)
        {
            table.Error(line, e.Message.Split(" (Parameter")[0]);
        }
    }

    /// <param name="name">the word that the part stands behind</param>
    private void Part(TableFile table, int line, Type type, string name, JsonNode? part)
    {
        // Walks JSON and type side by side. A JSON null matches none of the branches and passes
        // without a finding.
        if (part is JsonArray list)
        {
            // The entries keep the name of their list, because NamedBy and the colour test go by
            // that name.
            var of =
                type.IsArray ? type.GetElementType()!
                : type.IsGenericType ? type.GetGenericArguments()[0]
                : type;
            foreach (var one in list)
                Part(table, line, of, name, one);
        }
        else if (part is JsonObject map && Json.Options.GetTypeInfo(type) is { Kind: JsonTypeInfoKind.Object } known)
        {
            // Only types that the serializer reads member by member come here; a dictionary has
            // free keys, which can't be unknown words. The comparison minds upper and lower case.
            foreach (var (word, value) in map)
                if (known.Properties.FirstOrDefault(p => p.Name == word) is { } member)
                    Part(table, line, member.PropertyType, word, value);
                else
                    table.Error(line, $"Unknown word \"{word}\".{Suggestion.For(word, known.Properties.Select(static p => p.Name))}");
        }
        else if (part is JsonValue)
        {
            // A value is looked up only if its type stands for rows of some table; other values
            // pass on to the colour test.
            var named = NamedBy(type, name);
            if (_identified.ContainsKey(named))
                Reference(table, line, named, $"{part}");
            if (type == typeof(string) && (name.Contains("Color") || name.Contains("Tint")) && Colors.Parse($"{part}") == null)
                table.Error(line, $"\"{part}\" is no colour: write it as \"#FFC93F\".");
        }
    }

    /// <summary>Most names have a type of their own; these are plain texts.</summary>
    private static Type NamedBy(Type type, string name) =>
        type != typeof(string)
            ? type
            : name switch
            {
                nameof(ActionPayloadMove.FinalRotationState) => typeof(LocationDecorationStateDefinition),
                nameof(ActionPayloadSequence.Actions) => typeof(LocationActionDefinition),
                _ => type,
            };

    /// <summary>Numbers that stand for something, and for nothing that there is.</summary>
    private static IEnumerable<string> UnknownNumbers(object? record)
    {
        // A string is a list of characters, too, and has to be kept out here.
        if (record is IEnumerable list and not string)
        {
            foreach (object? one in list)
            foreach (string unknown in UnknownNumbers(one))
                yield return unknown;
            yield break;
        }
        // Going down only into types of the payloads' namespace keeps the walk out of strings and
        // other library objects. Null ends here as well.
        if (record?.GetType().Namespace != typeof(ActionBasePayload).Namespace)
            yield break;
        foreach (var property in record!.GetType().GetProperties())
        {
            if (property.PropertyType is { IsEnum: false, IsClass: false })
                continue;
            object? value = property.GetValue(record);
            // 0 is let through as the value of a member that was not written. An undefined 99 in a
            // member Kind gives "There is no Kind 99."
            if (value is not Enum number)
                foreach (string unknown in UnknownNumbers(value))
                    yield return unknown;
            else if (Convert.ToInt32(number) != 0 && !Enum.IsDefined(number.GetType(), number))
                yield return $"There is no {property.Name} {number}.";
        }
    }
}
