/*
 * Finds by reflection the public instance fields and properties of a holder that carry the
 * exposing attribute, and keeps for each what is needed to read and write it later. Of scans a
 * holder in three passes, and Add turns one marked member into an item. Afterwards GetValue asks
 * the parameters for the value under the item's Id, and SetValue writes a value into a holder that
 * has the member.
 */
using System.Reflection;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.DynamicParameters;

/// <summary>One member that content can set, with the value that it had before.</summary>
public sealed class DynamicParameterItem
{
    public FieldInfo? FieldInfo { get; private init; }
    public PropertyInfo? PropertyInfo { get; private init; }
    public AssetParameterNameEnum Id { get; private init; }
    public AssetParameterTypeEnum Type { get; private init; }
    public string EditorName { get; private init; } = "";
    public object? DefaultValue { get; private init; }
    public AssetFieldRangeAttribute? Range { get; private init; }
    public AssetFieldStepDeltaAttribute? StepDelta { get; private init; }
    /// <summary>
    /// Filled in the last pass of Of. Stays null if no getter names this Id, or if what the getter
    /// returns is not a list of (int, string).
    /// </summary>
    public IReadOnlyList<(int Id, string Name)>? ValidValues { get; internal set; }

    /// <summary>Fields first, then properties, each in their order.</summary>
    internal static List<DynamicParameterItem> Of(object holder)
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public;
        var items = new List<DynamicParameterItem>();
        foreach (var field in holder.GetType().GetFields(Own))
            Add(items, field, field.FieldType, field.GetValue, holder);
        foreach (var property in holder.GetType().GetProperties(Own))
            Add(items, property, property.PropertyType, property.GetValue, holder);
        // Needs the finished list, since a getter refers to its item by Id and may be declared
        // before it. If two items share an Id, the first gets the values, so a field wins over a
        // property.
        foreach (var property in holder.GetType().GetProperties(Own))
            if (
                property.GetCustomAttribute<AssetFieldValidValuesGetterAttribute>() is { } getter
                && items.Find(i => i.Id == getter.AssetParameterName) is { } item
            )
                item.ValidValues = property.GetValue(holder) as IReadOnlyList<(int, string)>;
        return items;
    }

    private static void Add(List<DynamicParameterItem> items, MemberInfo member, Type type, Func<object, object?> read, object holder)
    {
        if (member.GetCustomAttribute<AssetFieldExposedToEditorAttribute>() is not { } exposed)
            return;
        // The default is what the holder contains at this moment, so the scan has to come before
        // content changes it.
        items.Add(
            new()
            {
                FieldInfo = member as FieldInfo,
                PropertyInfo = member as PropertyInfo,
                Id = exposed.AssetParameterName,
                Type = AssetFieldExposedToEditorAttribute.GetValueType(type),
                EditorName = exposed.EditorName == "" ? member.Name : exposed.EditorName,
                DefaultValue = read(holder),
                Range = member.GetCustomAttribute<AssetFieldRangeAttribute>(),
                StepDelta = member.GetCustomAttribute<AssetFieldStepDeltaAttribute>(),
            }
        );
    }

    public object? GetValue(IDynamicParametersReadOnly parameters) => parameters.GetValue((int)Id, Type, Range);

    /// <summary>A value that the member cannot take leaves it as it is.</summary>
    public void SetValue(object holder, object? value)
    {
        try
        {
            if (FieldInfo != null)
                FieldInfo.SetValue(holder, value);
            else
                PropertyInfo?.SetValue(holder, value);
        }
        catch (Exception e) when (e is ArgumentException or TargetInvocationException or FieldAccessException)
        {
            // A property without a setter ends here too, as an ArgumentException. Other
            // exceptions, such as the TargetException for a null holder, reach the caller.
            Log.Warning(e.Message, "Location");
        }
    }
}
