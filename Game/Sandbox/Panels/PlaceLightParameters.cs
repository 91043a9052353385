/*
 * Lets one parameter of the level's light be picked from a list and changed through up to four
 * number widgets. ReadParameters fills the list, lets Choose fit the widgets to the picked item,
 * and shows its value spread over a Vector4. WriteParameters goes the other way: it gathers the
 * touched parts, turns them back into the property's type and notes the result in _changed, which
 * InPlan joins into text. A read has to come first, since it sets _shown.
 */
using System.Globalization;
using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Game.Sandbox.Widgets;
using Quarrymoor.Model.Location.DynamicParameters;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location;

namespace Quarrymoor.Game.Sandbox.Panels;

/// <summary>Every value of the light that a place may change: one at a time, within its range.</summary>
public sealed class UIPlaceLightParams : UICommonParamsHandler
{
    public const string FirstPart = "x, red";

    /// <summary>
    /// Ranges for an item that has none of its own: Channel for colours, Any when there is no list
    /// of valid values either.
    /// </summary>
    private static readonly AssetFieldRangeAttribute Any = new(-20, 60),
        Channel = new(0, 2);

    /// <summary>
    /// One entry per parameter id, so a later change replaces the earlier text; the ordinal sort
    /// keeps InPlan in a stable order.
    /// </summary>
    private readonly SortedDictionary<string, string> _changed = new(StringComparer.Ordinal);
    /// <summary>
    /// The item the widgets are set up for. It is null until the first read, and until then
    /// WriteParameters changes nothing.
    /// </summary>
    private DynamicParameterItem? _shown;

    public UIParameterEnum? Which { get; set; }

    /// <summary>The value, or the parts of a colour or a vector.</summary>
    public IReadOnlyList<UIParameterFloat> Parts { get; set; } = [];

    private object? Light => Level?.UnlitController?.ExposedLevelParameters;

    public override void ReadParameters()
    {
        if (Which == null || Light is not { } light)
            return;
        var items = DynamicParametersReadOnlyController
            .CreateForUnlitController("UnlitController_sandbox", light, static _ => new DynamicParametersReadOnly())
            .GetParameters()!;
        // The names are filled in once, in the order of the items, because Which.Value serves as
        // the index into both.
        if (Which.Handle.EnumStrings.Count == 0)
        {
            Which.Handle.EnumStrings.AddRange(items.Select(static i => i.EditorName));
            Which.SetParameterBehavior();
        }
        // The widget gets its own value back: this attaches it and redraws it without changing the
        // choice.
        ReadParam(this, UIParams, Which, Which.Value);
        Choose(items[Which.Value]);
        var value = Spread(_shown!.PropertyInfo!.GetValue(light)!);
        // A Vector4 has indexes 0 to 3, so Parts may hold four widgets at most.
        for (int i = 0; i < Parts.Count; i++)
            ReadParam(this, UIParams, Parts[i], value[i]);
    }

    private void Choose(DynamicParameterItem item)
    {
        if (_shown == item)
            return;
        _shown = item;
        // The item's own range wins, then the one for colours, then the ids of the first and last
        // valid value: ids 0 to 5 give the range 0 to 5.
        var range = item.Range
            ?? (
                item.Type == AssetParameterTypeEnum.Color ? Channel
                : item.ValidValues is { } list ? new(list[0].Id, list[^1].Id)
                : Any
            );
        // Whatever is not named here is treated like a colour, with four parts.
        int count = item.Type switch
        {
            AssetParameterTypeEnum.Int or AssetParameterTypeEnum.Float => 1,
            AssetParameterTypeEnum.Vector2 => 2,
            AssetParameterTypeEnum.Vector3 => 3,
            _ => 4,
        };
        for (int i = 0; i < Parts.Count; i++)
            Parts[i].Object.Active = i < count;
        Parts[0].Object.GetBelow<Label>()!.Text = count == 1 ? "Value" : FirstPart;
        foreach (var part in Parts)
        {
            (part.Handle.MinValue, part.Handle.MaxValue) = (range.Min, range.Max);
            // A step is at least a fortieth of the range, even if the item asks for a finer one:
            // -20 to 60 gives 2, and 0 to 2 gives 0.05.
            part.Handle.Step =
                item.Type == AssetParameterTypeEnum.Int ? 1 : MathF.Max(item.StepDelta?.StepDelta ?? 0, (range.Max - range.Min) / 40);
            part.SetParameterBehavior();
        }
    }

    public override void WriteParameters()
    {
        if (Which is not { NeedToWrite: false } || _shown == null || Light is not { } light)
        {
            if (Which != null)
                Which.NeedToWrite = false; // another one was chosen: it is shown first
            return;
        }
        // Without this, each write pass would note the shown parameter as changed, though nobody
        // had touched it.
        if (!Parts.Any(static p => p.NeedToWrite))
            return;
        // Starts from what the light has now, so that parts nobody touched keep their value.
        var value = Spread(_shown.PropertyInfo!.GetValue(light)!);
        for (int i = 0; i < Parts.Count; i++)
            value[i] = WriteParam(this, UIParams, Parts[i], value[i]);
        // SetValue gets the property's own type. MathF.Round takes a half to the even number, so
        // 2.5 becomes 2.
        _shown.SetValue(
            light,
            _shown.Type switch
            {
                AssetParameterTypeEnum.Int => (int)MathF.Round(value.X),
                AssetParameterTypeEnum.Float => value.X,
                AssetParameterTypeEnum.Vector2 => new Vector2(value.X, value.Y),
                AssetParameterTypeEnum.Vector3 => new Vector3(value.X, value.Y, value.Z),
                _ => value,
            }
        );
        // Read back from the light, so the note holds what the property returns and not what was
        // asked for.
        _changed[$"{_shown.Id}"] = Written(_shown.PropertyInfo.GetValue(light)!);
    }

    /// <summary>
    /// An int needs its own case, because a boxed int cannot be cast straight to float; the last
    /// case takes floats only.
    /// </summary>
    private static Vector4 Spread(object value) =>
        value switch
        {
            Vector4 color => color,
            Vector3 v => new(v, 0),
            Vector2 v => new(v, 0, 0),
            int number => new(number, 0, 0, 0),
            _ => new((float)value, 0, 0, 0),
        };

    /// <summary>
    /// The invariant culture keeps the decimal point whatever the system's language; numbers get
    /// three decimals at most, so 0.12345 becomes 0.123.
    /// </summary>
    private static string Written(object value) =>
        value switch
        {
            Vector4 color => $"\"{LocationInitializerManagerBehaviour.ColorToHTML(color)}\"",
            Vector3 v => FormattableString.Invariant($"{{ x: {v.X:0.###}, y: {v.Y:0.###}, z: {v.Z:0.###} }}"),
            Vector2 v => FormattableString.Invariant($"{{ x: {v.X:0.###}, y: {v.Y:0.###} }}"),
            _ => Convert.ToSingle(value, CultureInfo.InvariantCulture).ToString("0.###", CultureInfo.InvariantCulture),
        };

    /// <summary>All that was changed, as it stands in the plan of a location.</summary>
    public string InPlan() => $"light: {{ {string.Join(", ", _changed.Select(static c => $"{c.Key}: {c.Value}"))} }}";

    public void WriteDown() => Host.Log.Warning(InPlan());
}
