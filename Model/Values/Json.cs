/*
 * Write and Read share one Options object, so both follow the same rules. Its converters fix the
 * form of points, ids, enums and moments. For other classes UseInternalSetters adjusts the members
 * when the serializer builds its description of the type: it opens setters that are not public,
 * drops properties without one and thins out classes marked with SparseAttribute.
 */
using System.Collections;
using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Quarrymoor.Model.Values;

/// <summary>
/// Marks records of which there are very many: members that are off, 0 or empty are not written, which is also how they begin.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SparseAttribute : Attribute;

/// <summary>
/// The one JSON set-up of the program, for stored states, messages and columns. Missing members keep their defaults, absent
/// ones are not written, members that only compute something are left alone.
/// </summary>
public static class Json
{
    /// <summary>
    /// The serializer locks these options at their first use, so converters and modifiers belong in
    /// this initializer. The first converter that accepts a type wins.
    /// </summary>
    public static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new PointConverter(), new FlatPointConverter(), new IdConverters(), new UtcConverter(), new EnumConverters() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { UseInternalSetters } },
    };

    /// <summary>
    /// Goes by T, the type known at the call: a derived object passed as its base class loses the
    /// members of its own.
    /// </summary>
    public static string Write<T>(T value) => JsonSerializer.Serialize(value, Options);

    public static T? Read<T>(string text) => JsonSerializer.Deserialize<T>(text, Options);

    /// <summary>Setters are internal to the model, yet stored states must come back; what has none at all is not data.</summary>
    private static void UseInternalSetters(JsonTypeInfo type)
    {
        // Anonymous types have no setters; left to the loop below they would lose their
        // properties.
        if (type.Kind != JsonTypeInfoKind.Object || type.Type.IsDefined(typeof(CompilerGeneratedAttribute), false))
            return;
        // Backwards, so that RemoveAt does not move entries still to be visited.
        for (int i = type.Properties.Count - 1; i >= 0; i--)
        {
            var p = type.Properties[i];
            if (p.Set != null || p.AttributeProvider is not PropertyInfo own)
                continue;
            // SetMethod also finds internal and private setters. Without one, as with
            // MaterialVO.IsEmpty, the property is neither written nor read.
            if (own.SetMethod != null)
                p.Set = own.SetValue;
            else
                type.Properties.RemoveAt(i);
        }
        // The pattern looks at the boxed value: 0 matches an int alone, so a float or an enum of 0
        // is written, and so is an empty string. A false that is left out comes back as the
        // member's initial value, so no such member may start as true.
        if (type.Type.IsDefined(typeof(SparseAttribute), false))
            foreach (var p in type.Properties)
                p.ShouldSerialize = static (_, value) => value is not (null or false or 0 or ICollection { Count: 0 });
    }

    private sealed class PointConverter : JsonConverter<Vector3>
    {
        public override Vector3 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => ReadParts(ref reader);

        public override void Write(Utf8JsonWriter writer, Vector3 value, JsonSerializerOptions options)
        {
            writer.WriteStartObject();
            writer.WriteNumber("x", value.X);
            writer.WriteNumber("y", value.Y);
            writer.WriteNumber("z", value.Z);
            writer.WriteEndObject();
        }
    }

    private sealed class FlatPointConverter : JsonConverter<Vector2>
    {
        public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            ReadParts(ref reader) is var v ? new(v.X, v.Y) : default;

        public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options)
        {
            writer.WriteStartObject();
            writer.WriteNumber("x", value.X);
            writer.WriteNumber("y", value.Y);
            writer.WriteEndObject();
        }
    }

    /// <summary>
    /// Serves both point converters and leaves the reader on the closing brace, as the serializer
    /// expects. A missing axis stays 0: x 1 and z 3 give (1, 0, 3).
    /// </summary>
    private static Vector3 ReadParts(ref Utf8JsonReader reader)
    {
        if (reader.TokenType != JsonTokenType.StartObject)
            throw new JsonException("A point is an object with x, y and z.");
        var point = new Vector3();
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            int axis =
                reader.ValueTextEquals("x") ? 0
                : reader.ValueTextEquals("y") ? 1
                : reader.ValueTextEquals("z") ? 2
                : -1;
            // Steps from the name to its value; for an unknown name, Skip then passes over a whole
            // nested object or list.
            reader.Read();
            if (axis < 0)
                reader.Skip();
            else
                point[axis] = reader.GetSingle();
        }
        return point;
    }

    /// <summary>Written as numbers, and read by their names, too.</summary>
    private sealed class EnumConverters : JsonConverterFactory
    {
        public override bool CanConvert(Type type) => type.IsEnum;

        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(Of<>).MakeGenericType(type))!;

        private sealed class Of<T> : JsonConverter<T>
            where T : struct, Enum
        {
            /// <summary>
            /// Numbers are not checked against the members. For MaterialIdEnum, 10002 and the texts
            /// COINS and coins give the same member.
            /// </summary>
            public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
                reader.TokenType != JsonTokenType.String ? (T)Enum.ToObject(type, reader.GetInt32())
                : Enum.TryParse(reader.GetString(), ignoreCase: true, out T named) ? named
                : throw new JsonException($"{type.Name} has no {reader.GetString()}.");

            public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
                writer.WriteNumberValue(Convert.ToInt32(value));
        }
    }

    /// <summary>Moments travel in UTC and whole seconds.</summary>
    private sealed class UtcConverter : JsonConverter<DateTime>
    {
        public override DateTime Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => Utc(reader.GetDateTime());

        /// <summary>
        /// Fractions of a second are cut off, not rounded.
        /// </summary>
        public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options) =>
            writer.WriteStringValue($"{Utc(value):yyyy-MM-ddTHH:mm:ssZ}");

        /// <summary>
        /// A time of unspecified kind counts as UTC already and is only labelled so. A text of
        /// 12:00 at +02:00 is read as local time and becomes 10:00 UTC.
        /// </summary>
        private static DateTime Utc(DateTime value) =>
            value.Kind == DateTimeKind.Local ? value.ToUniversalTime() : DateTime.SpecifyKind(value, DateTimeKind.Utc);
    }
}
