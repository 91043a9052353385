/*
 * Copies parameter values from models into the exposed members of holders, matching model and
 * holder by index. The constructor and UpdateCacheId look at holder 0 and store its items and its
 * update method in static caches under the id, where every controller with the same id finds them.
 * FromModelToController then goes through the holders: it resets each member to its default,
 * writes the model's value over it and calls the update method. The static factories at the end
 * choose the id and say how many holders there are.
 */
using System.Numerics;
using System.Reflection;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.DynamicParameters;

/// <summary>
/// Brings the parameters that content gives to a location, a thing or its movement to the members that show them. What can be
/// set, and what holds where content says nothing, is found out at the first holder of each kind.
/// </summary>
public sealed class DynamicParametersReadOnlyController
{
    /// <summary>
    /// The defaults of the first holder scanned under an id serve all later holders with that id,
    /// so holders with other members or other defaults need an id of their own.
    /// </summary>
    private static readonly Dictionary<string, List<DynamicParameterItem>> DynamicParametersCache = [];
    /// <summary>
    /// Keeps only methods that were found. For a kind without one, InitCache searches again each
    /// time it runs.
    /// </summary>
    private static readonly Dictionary<string, MethodInfo> UpdateMethodCache = [];

    private readonly AssetTypeEnum _assetType;
    private readonly Func<int, object> _holders;
    private readonly Func<int> _itemsCount;
    private readonly Func<int, IDynamicParametersReadOnly> _models;
    /// <summary>
    /// Applied to values from the model only, never to defaults. Null leaves the values as they
    /// come.
    /// </summary>
    private Func<DynamicParameterItem, object, object>? _customCaster;
    private string _id;

    /// <param name="id">under which the kind of holder is known</param>
    public DynamicParametersReadOnlyController(
        string id,
        AssetTypeEnum assetType,
        Func<int, object> holders,
        Func<int> itemsCount,
        Func<int, IDynamicParametersReadOnly> models
    )
    {
        _id = id;
        _assetType = assetType;
        _holders = holders;
        _itemsCount = itemsCount;
        _models = models;
        // Has to come last, as it uses the id, the asset type and the holders set above. For an id
        // not yet cached, holder 0 must exist already, even if the count is still zero.
        InitCache();
    }

    public void UpdateCacheId(string id)
    {
        _id = id;
        InitCache();
    }

    private void InitCache()
    {
        if (!DynamicParametersCache.ContainsKey(_id))
            DynamicParametersCache[_id] = DynamicParameterItem.Of(_holders(0));
        // GetMethods returns public methods only, and the first with a matching asset type wins.
        // It must take no parameters, because it is invoked without arguments.
        if (
            !UpdateMethodCache.ContainsKey(_id)
            && Array.Find(_holders(0).GetType().GetMethods(), m =>
                m.GetCustomAttribute<AssetUpdateParamsAttribute>()?.AssetType == _assetType
            )
                is { } update
        )
            UpdateMethodCache[_id] = update;
    }

    public int GetItemsCount() => _itemsCount();

    public void SetCustomCaster(Func<DynamicParameterItem, object, object> caster) => _customCaster = caster;

    public IReadOnlyList<DynamicParameterItem>? GetParameters() =>
        DynamicParametersCache.GetValueOrDefault(_id) is { Count: > 0 } items ? items : null;

    public object? GetModelValue(int dataIndex, DynamicParameterItem item) => item.GetValue(_models(dataIndex));

    /// <summary>
    /// Int, Float and Color all give a boxed int 0, so a caller has to convert it and cannot unbox
    /// it to float. A type not listed throws.
    /// </summary>
    public static object? GetDefaultValue(AssetParameterTypeEnum assetParameterType) =>
        assetParameterType switch
        {
            AssetParameterTypeEnum.Bool => false,
            AssetParameterTypeEnum.String => null,
            AssetParameterTypeEnum.Int or AssetParameterTypeEnum.Float or AssetParameterTypeEnum.Color => 0,
            AssetParameterTypeEnum.Vector2 => Vector2.Zero,
            AssetParameterTypeEnum.Vector3 => Vector3.Zero,
            _ => throw new ArgumentOutOfRangeException(nameof(assetParameterType)),
        };

    /// <summary>What content says nothing about gets back what it had at first.</summary>
    public void FromModelToController()
    {
        // With no exposed members the update method is not called either.
        if (GetParameters() is not { } items)
            return;
        for (int i = 0; i < _itemsCount(); i++)
        {
            var holder = _holders(i);
            foreach (var item in items)
            {
                // The default goes in first, so that a value set by an earlier run does not
                // linger. With a default of 5 and a model value of 8 the member ends at 8; once
                // the model gives null, it is 5 again. A model value that SetValue rejects leaves
                // the default too.
                item.SetValue(holder, item.DefaultValue);
                if (GetModelValue(i, item) is { } value)
                    item.SetValue(holder, _customCaster?.Invoke(item, value) ?? value);
            }
            // Runs once per holder, after all its members are set, so it sees the complete set of
            // values.
            UpdateMethodCache.GetValueOrDefault(_id)?.Invoke(holder, null);
        }
    }

    // ---- the three that there are

    public static string CreateCacheIdForUnlitController(bool isArtPassOverride, string? unlitPreset, string levelId) =>
        "UnlitController_" + (isArtPassOverride ? levelId : unlitPreset ?? "Null");

    /// <summary>
    /// The index is ignored: there is one holder, and only model 0 is read.
    /// </summary>
    public static DynamicParametersReadOnlyController CreateForUnlitController(
        string cacheId,
        object exposedParameters,
        Func<int, IDynamicParametersReadOnly> models
    ) => new(cacheId, AssetTypeEnum.UnlitPerLevel, _ => exposedParameters, static () => 1, models);

    /// <param name="handler">what receives the parameters of the thing; null: there is nothing to set</param>
    public static DynamicParametersReadOnlyController? CreateForAssetKeywords(
        AssetDefIdVO assetDefIdVo,
        AssetTypeEnum type,
        object? handler,
        Func<int, IDynamicParametersReadOnly> models
    ) => handler == null ? null : new($"{type}_{assetDefIdVo.ThemeId}_{assetDefIdVo.AssetId}", type, _ => handler, static () => 1, models);

    /// <summary>
    /// All animator handlers share one id, so the first one scanned supplies the members and
    /// defaults for the rest.
    /// </summary>
    public static DynamicParametersReadOnlyController CreateForCustomAnimator(
        Func<int, object> handlers,
        Func<int> itemsCount,
        Func<int, IDynamicParametersReadOnly> models
    ) => new("CustomAnimator", AssetTypeEnum.AnimatorHelper, handlers, itemsCount, models);
}
