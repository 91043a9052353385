using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quarrymoor.Model.Backend;

/// <summary>
/// Reads objects that name the kind of their "Data" in a member of their own, wherever that stands. Data of a kind that
/// nobody knows is left out: a backend may be newer than its clients.
/// </summary>
public abstract class EnvelopeConverter<T>(string kindMember) : JsonConverter<T>
    where T : class
{
    private const string DataMember = "Data";

    protected abstract Type? FindType(string kind);
    protected abstract T Create(string kind, string? id, object? data);
    protected abstract (string Kind, string? Id, object? Data) Split(T envelope);

    public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        using var document = JsonDocument.ParseValue(ref reader);
        var all = document.RootElement;
        string kind = Text(all, kindMember) ?? throw new JsonException($"An envelope has no \"{kindMember}\".");
        object? data =
            all.TryGetProperty(DataMember, out var inner) && FindType(kind) is { } known ? inner.Deserialize(known, options) : null;
        return Create(kind, Text(all, "Id"), data);
    }

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options)
    {
        var (kind, id, data) = Split(value);
        writer.WriteStartObject();
        writer.WriteString(kindMember, kind);
        if (id != null)
            writer.WriteString("Id", id);
        if (data != null)
        {
            writer.WritePropertyName(DataMember);
            JsonSerializer.Serialize(writer, data, data.GetType(), options);
        }
        writer.WriteEndObject();
    }

    private static string? Text(JsonElement of, string member) =>
        of.TryGetProperty(member, out var value) && value.ValueKind != JsonValueKind.Null ? value.GetString() : null;
}
