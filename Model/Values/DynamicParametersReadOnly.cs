/*
 * Parameters are kept as texts under numbers and turned into typed values when asked for. GetValue
 * finds the entry, and ParseValue reads its text as the wanted kind, holding numbers and readable
 * points within a range if one is given. Merge lays one set over another without changing either.
 * Points are read through Json, colours through Colors.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json;

namespace Quarrymoor.Model.Values;

/// <summary>
/// A new kind also needs an arm in ParseValue, which raises for a kind it does not list.
/// </summary>
public enum AssetParameterTypeEnum
{
    Bool,
    String,
    Int,
    Float,
    Color,
    Vector2,
    Vector3,
}

/// <summary>What a parameter may hold at least and at most.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AssetFieldRangeAttribute(float min, float max) : Attribute
{
    public float Min { get; } = min;
    public float Max { get; } = max;
}

public interface IDynamicParametersReadOnly
{
    /// <summary>The value of the first entry of that number, or null.</summary>
    object? GetValue(int id, AssetParameterTypeEnum assetParameterType, AssetFieldRangeAttribute? range = null);
}

public sealed record DynamicParameterReadOnlyInstance(int Id, string? Value);

/// <summary>Values that location data gives to parameters of its assets: texts, understood when they are asked for.</summary>
public sealed class DynamicParametersReadOnly : IDynamicParametersReadOnly
{
    public List<DynamicParameterReadOnlyInstance> Parameters { get; set; } = [];

    /// <summary>
    /// Null means that there is no such entry, or a String entry without a text. Otherwise the
    /// value is boxed as exactly bool, string, int, float, Vector4, Vector2 or Vector3 and has to
    /// be unboxed as that.
    /// </summary>
    public object? GetValue(int id, AssetParameterTypeEnum assetParameterType, AssetFieldRangeAttribute? range = null) =>
        Parameters.Find(p => p.Id == id) is { } found ? ParseValue(found.Value, assetParameterType, range) : null;

    public bool HasParameter(DynamicParameterReadOnlyInstance param) => Parameters.Exists(p => p.Id == param.Id);

    /// <summary>Unreadable texts give 0, false or white; they never raise.</summary>
    public static object? ParseValue(string? value, AssetParameterTypeEnum assetParameterType, AssetFieldRangeAttribute? range = null) =>
        assetParameterType switch
        {
            AssetParameterTypeEnum.Bool => bool.TryParse(value, out bool yes) && yes,
            AssetParameterTypeEnum.String => value,
            AssetParameterTypeEnum.Int => Clamp(
                int.TryParse(value, NumberStyles.Any, CultureInfo.InvariantCulture, out int i) ? i : 0,
                range
            ),
            AssetParameterTypeEnum.Float => Clamp(
                float.TryParse(value?.Replace(',', '.'), NumberStyles.Any, CultureInfo.InvariantCulture, out float f) ? f : 0,
                range
            ),
            AssetParameterTypeEnum.Color => Colors.Parse(value) ?? Vector4.One,
            AssetParameterTypeEnum.Vector2 => ReadPoint(value, range) is var v ? new Vector2(v.X, v.Y) : default,
            AssetParameterTypeEnum.Vector3 => ReadPoint(value, range),
            _ => throw new ArgumentOutOfRangeException(nameof(assetParameterType)),
        };

    /// <summary>The second list wins, and stands first.</summary>
    public static DynamicParametersReadOnly Merge(DynamicParametersReadOnly? parametersBase, DynamicParametersReadOnly? parametersToMerge)
    {
        // A new list, so neither input is changed. HasParameter compares numbers only: 1=a, 2=b
        // merged with 2=c gives 2=c, 1=a.
        var merged = new DynamicParametersReadOnly { Parameters = [.. parametersToMerge?.Parameters ?? []] };
        foreach (var entry in parametersBase?.Parameters ?? [])
            if (!merged.HasParameter(entry))
                merged.Parameters.Add(entry);
        return merged;
    }

    private static Vector3 ReadPoint(string? value, AssetFieldRangeAttribute? range)
    {
        try
        {
            // A missing or empty text is no JSON and ends in the catch, which gives zero without
            // applying the range.
            var point = Json.Read<Vector3>(value ?? "");
            return range == null ? point : Vector3.Clamp(point, new(range.Min), new(range.Max));
        }
        catch (JsonException)
        {
            return Vector3.Zero;
        }
    }

    /// <summary>
    /// The bounds lose their fractions: .5 to 3.9 becomes 0 to 3. An unreadable text arrives here
    /// as 0, so a range of 2 to 5 makes it 2. Math.Clamp raises when Min is above Max.
    /// </summary>
    private static int Clamp(int value, AssetFieldRangeAttribute? range) =>
        range == null ? value : Math.Clamp(value, (int)range.Min, (int)range.Max);

    private static float Clamp(float value, AssetFieldRangeAttribute? range) =>
        range == null ? value : Math.Clamp(value, range.Min, range.Max);
}
