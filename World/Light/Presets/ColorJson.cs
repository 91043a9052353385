/*
 * Turns a Vector4 into an object with r, g, b and a and back, with a private record as the shape
 * that the serializer handles.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quarrymoor.World.Light;

/// <summary>A colour as r, g, b, a.</summary>
internal sealed class ColorJson : JsonConverter<Vector4>
{
    private record struct Parts(float r, float g, float b, float a = 1);

    /// <summary>
    /// The pattern always matches; it only gives the result a name.
    /// </summary>
    public override Vector4 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        JsonSerializer.Deserialize<Parts>(ref reader, options) is var c ? new(c.r, c.g, c.b, c.a) : default;

    public override void Write(Utf8JsonWriter writer, Vector4 value, JsonSerializerOptions options) =>
        JsonSerializer.Serialize(writer, new Parts(value.X, value.Y, value.Z, value.W), options);
}
