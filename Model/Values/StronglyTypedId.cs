/*
 * Turns a bare integer or text into an identifier type of its own, so that identifiers of two
 * kinds cannot be mixed up. Each concrete type passes itself as TDerived; Of builds an instance
 * through a constructor found by reflection, and the operators compare the values. IdConverters
 * recognises such types by their base class and hands JSON to an integer or a text converter, and
 * both of them build their results through Of.
 */
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quarrymoor.Model.Values;

/// <summary>
/// Base of all identifiers: one value (an integer or a text) whose kind is part of its identity. Immutable, equal by value,
/// in JSON the bare value. An absent identifier is null, and two absent ones are equal.
/// </summary>
public abstract class StronglyTypedId<TValue, TDerived>(TValue id) : IEquatable<TDerived>, IComparable<TDerived>
    where TDerived : StronglyTypedId<TValue, TDerived>
{
    /// <summary>
    /// One invoker for each concrete type, because statics of a generic class are separate for each
    /// set of type arguments. The concrete type needs a public constructor that takes exactly one
    /// TValue; without it the type's static initialisation fails.
    /// </summary>
    private static readonly ConstructorInvoker Constructor = ConstructorInvoker.Create(typeof(TDerived).GetConstructor([typeof(TValue)])!);

    public TValue Id { get; } = id;

    public static TDerived Of(TValue id) => (TDerived)Constructor.Invoke(id);

    /// <summary>
    /// Both Equals methods end here, so null is dealt with in one place: null equals null, and null
    /// never equals an identifier.
    /// </summary>
    public static bool operator ==(StronglyTypedId<TValue, TDerived>? a, StronglyTypedId<TValue, TDerived>? b) =>
        ReferenceEquals(a, b) || a is not null && b is not null && EqualityComparer<TValue>.Default.Equals(a.Id, b.Id);

    public static bool operator !=(StronglyTypedId<TValue, TDerived>? a, StronglyTypedId<TValue, TDerived>? b) => !(a == b);

    public bool Equals(TDerived? other) => this == other;

    public override bool Equals(object? obj) => this == obj as TDerived;

    public override int GetHashCode() => Id?.GetHashCode() ?? 0;

    /// <summary>
    /// Text is compared by character code and not by culture, so the order is the same on each
    /// machine: "B" comes before "a". The other identifier must not be null.
    /// </summary>
    public int CompareTo(TDerived? other) =>
        typeof(TValue) == typeof(string)
            ? string.CompareOrdinal(Id as string, other!.Id as string)
            : Comparer<TValue>.Default.Compare(Id, other!.Id);

    public override string ToString() => $"Id: {Id}";
}

/// <summary>Identifiers in JSON: the bare value, also as the key of a map.</summary>
internal sealed class IdConverters : JsonConverterFactory
{
    /// <summary>
    /// Looks at the direct base only: a class derived from a concrete identifier is not recognised.
    /// </summary>
    public override bool CanConvert(Type type) =>
        type.BaseType is { IsGenericType: true } b && b.GetGenericTypeDefinition() == typeof(StronglyTypedId<,>);

    /// <summary>
    /// Whatever is not an integer gets the text converter, whose constraint admits only identifiers
    /// over string.
    /// </summary>
    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)
            Activator.CreateInstance(
                (type.BaseType!.GetGenericArguments()[0] == typeof(int) ? typeof(OfInt<>) : typeof(OfText<>)).MakeGenericType(type)
            )!;

    private sealed class OfInt<T> : JsonConverter<T>
        where T : StronglyTypedId<int, T>
    {
        public override bool HandleNull => true; // an absent integer is left out, never null

        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            StronglyTypedId<int, T>.Of(reader.GetInt32());

        public override void Write(Utf8JsonWriter writer, T? value, JsonSerializerOptions options)
        {
            if (value is null)
                writer.WriteNullValue();
            else
                writer.WriteNumberValue(value.Id);
        }

        /// <summary>
        /// JSON keys are text, so the key "12" is parsed back to the integer 12; a key that is no
        /// integer throws.
        /// </summary>
        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            StronglyTypedId<int, T>.Of(int.Parse(reader.GetString()!));

        public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WritePropertyName($"{value.Id}");
    }

    private sealed class OfText<T> : JsonConverter<T>
        where T : StronglyTypedId<string, T>
    {
        public override T? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            StronglyTypedId<string, T>.Of(reader.GetString()!);

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => writer.WriteStringValue(value.Id);

        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            StronglyTypedId<string, T>.Of(reader.GetString()!);

        public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WritePropertyName(value.Id);
    }
}
