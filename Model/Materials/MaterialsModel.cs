using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Materials;

public sealed class MaterialsSessionData
{
    public List<MaterialSessionData> Materials { get; internal set; } = [];
}

public sealed class MaterialSessionData
{
    public int MaterialDefinitionId { get; internal set; }
    public int Amount { get; internal set; }
}

/// <summary>
/// Everything that the player has a number of: coins, gems, experience, finds and energy. Energy comes back with time, which is
/// worked out whenever somebody looks at it. Amounts never fall below zero; who charges asks <see cref="HasEnough(RewardVO)"/> first.
/// </summary>
[Model("material")]
public sealed class MaterialsModel : ModelBase<MaterialsSessionData>, IReadOnlyMaterialsModel
{
    /// <param name="Amount">what came, or below zero what went</param>
    public readonly record struct MaterialChangedEvent(int MaterialId, int Amount, MaterialSourceData? MaterialSourceData) : IEvent;

    /// <summary>The same at once, for who counts along.</summary>
    internal readonly record struct AmountChangedEvent(int MaterialId, int Amount) : IEvent;

    /// <summary>So much has come back with time.</summary>
    public readonly record struct EnergyGeneratedEvent(int Amount) : IEvent;

    public readonly record struct DEBUG_EnergyCostChanged : IEvent;

    private const int Energy = (int)MaterialIdEnum.ENERGY;
    private const string InvisibleSprite = "m_invisible_material";

    /// <summary>These stand in prices for "free" and "watch a video".</summary>
    private static readonly int[] IgnoredMaterials = [(int)MaterialIdEnum.FREE, (int)MaterialIdEnum.VIDEO_REWARD];

    private readonly Dictionary<int, MaterialSessionData> _materials = [];
    private readonly Dictionary<MaterialsSourceTypeEnum, int> _energyCosts = [];

    protected override void Init()
    {
        var received = Data.Materials;
        Data.Materials = [];
        foreach (var material in received)
            Of(material.MaterialDefinitionId).Amount += material.Amount;
    }

    // ---- questions

    public MaterialVO? GetMaterial(MaterialIdEnum material) => GetMaterial((int)material);

    public MaterialVO? GetMaterial(int materialId)
    {
        if (materialId == Energy)
            GenerateEnergy();
        return _materials.TryGetValue(materialId, out var held) ? new MaterialVO(materialId, held.Amount) : null;
    }

    public int GetMaterialAmount(MaterialIdEnum material) => GetMaterialAmount((int)material);

    public int GetMaterialAmount(int materialId) => GetMaterial(materialId)?.Amount ?? 0;

    public bool HasEnough(MaterialVO material) =>
        IgnoredMaterials.Contains(material.Id) || GetMaterialAmount(material.Id) >= material.Amount;

    public bool HasEnough(MaterialVO[] materials) => Array.TrueForAll(materials, HasEnough);

    public bool HasEnough(RewardVO? price) => price == null || HasEnough(price.Value);

    public bool HasEnough(RewardVO price) => ItemVO.SumItems(price.All).TrueForAll(item => HasEnough((MaterialVO)item));

    public List<MaterialVO> GetAllMaterials()
    {
        GenerateEnergy();
        return Data.Materials.ConvertAll(m => new MaterialVO(m.MaterialDefinitionId, m.Amount));
    }

    public SpiritBoxDefinition? GetBuyableNonGemSpirit()
    {
        var boxes = Context.Definitions.GetSpiritBoxDefinitionsByAct(Context.QuestsModelReadOnly.GetAct().Id);
        int latest = boxes.Count == 0 ? 0 : boxes.Max(b => b.ActIdRaw);
        return boxes.Find(b =>
            b.ActIdRaw == latest
            && (b.PricesJsonRaw == null ? default : b.Prices!.Value.All.FirstOrDefault()) is var price
            && !price.IsGem
            && HasEnough((MaterialVO)price)
        );
    }

    public bool CanBeShown(int materialId) =>
        Context.IsDeveloperMode || Context.Definitions.GetMaterialDefinition(materialId)?.MaterialSprite != InvisibleSprite;

    public bool CanBeShown(ItemVO item) => item.Id != ItemType.Material || CanBeShown(item.Value);

    public IReadOnlyDictionary<MaterialsSourceTypeEnum, int> Get_DEBUG_EnergyCosts() => _energyCosts;

    // ---- changes

    internal void AddMaterial(MaterialIdEnum material, int amount, MaterialsSourceTypeEnum source, MaterialSourceData? sourceData = null) =>
        AddMaterial((int)material, amount, source, sourceData);

    internal void AddMaterial(int materialId, int amount, MaterialsSourceTypeEnum source, MaterialSourceData? sourceData = null)
    {
        // what has come back until now comes first: a bar that is full afterwards would lose it
        if (materialId == Energy && source != MaterialsSourceTypeEnum.GENERATE_ENERGY)
            GenerateEnergy();
        Of(materialId).Amount += amount;
        Tell(materialId, amount, sourceData);
    }

    internal void RemoveMaterial(
        MaterialIdEnum material,
        int amount,
        MaterialsSourceTypeEnum source,
        MaterialSourceData? sourceData = null
    ) => RemoveMaterial((int)material, amount, source, sourceData);

    /// <summary>Takes at most what is there.</summary>
    internal void RemoveMaterial(int materialId, int amount, MaterialsSourceTypeEnum source, MaterialSourceData? sourceData = null)
    {
        if (IgnoredMaterials.Contains(materialId))
            return;
        if (materialId == Energy)
            GenerateEnergy();
        var held = Of(materialId);
        if (held.Amount < amount)
        {
            Log.Warning($"{amount} of material {materialId} were to be taken for {source}, but there are only {held.Amount}.");
            amount = held.Amount;
        }
        held.Amount -= amount;
        if (materialId == Energy)
        {
            _energyCosts[source] = _energyCosts.GetValueOrDefault(source) + amount;
            Events.TriggerAsync(new DEBUG_EnergyCostChanged());
        }
        Tell(materialId, -amount, sourceData);
    }

    private void Tell(int materialId, int amount, MaterialSourceData? sourceData)
    {
        Events.TriggerAsync(new MaterialChangedEvent(materialId, amount, sourceData));
        Events.Trigger(new AmountChangedEvent(materialId, amount));
    }

    internal void AddMaterialsFromReward(RewardVO reward, MaterialsSourceTypeEnum source, MaterialSourceData? sourceData = null)
    {
        foreach (var item in reward.All)
            if (item.Id == ItemType.Material)
                AddMaterial(item.Value, item.Amount, source, sourceData);
    }

    internal void AddDoubledMaterialsFromReward(RewardVO reward, MaterialsSourceTypeEnum source, MaterialSourceData? sourceData = null) =>
        AddMaterialsFromReward(reward.DoubleWithVideoAd(), source, sourceData);

    internal void RemoveMaterialsFromReward(RewardVO price, MaterialsSourceTypeEnum source, MaterialSourceData? sourceData = null)
    {
        foreach (var item in price.All)
            if (item.Id == ItemType.Material)
                RemoveMaterial(item.Value, item.Amount, source, sourceData);
    }

    /// <summary>The same for prices that must be materials only; any other item is an error before anything is taken.</summary>
    internal void RemoveMaterials(RewardVO price, MaterialsSourceTypeEnum source, MaterialSourceData? sourceData = null)
    {
        if (price.HasItemsExcept(ItemType.Material))
            throw new InvalidDataException($"Only materials can be charged: {string.Join(", ", price.All)}");
        RemoveMaterialsFromReward(price, source, sourceData);
    }

    /// <summary>Turns the time since the last step into whole points, as far as the bar has room.</summary>
    internal void GenerateEnergy()
    {
        var bar = Context.EnergyBarModel;
        var now = Context.ServerTime;
        int amount = _materials.TryGetValue(Energy, out var held) ? held.Amount : 0,
            capacity = bar.GetCapacity();
        // a clock that was set back must not stop the energy until it has caught up
        if (amount >= capacity || bar.GetLastRegenerationCalculatedAt() > now)
        {
            bar.SetLastRegenerationCalculatedAt(now);
            return;
        }
        double total = bar.Data.Fraction + (now - bar.GetLastRegenerationCalculatedAt()).TotalHours * bar.GetRegenerationRatePerHour();
        if (total <= 1)
            return;
        bar.SetLastRegenerationCalculatedAt(now);
        bool fills = total + amount >= capacity;
        bar.Data.Fraction = fills ? 0 : total % 1;
        int more = fills ? capacity - amount : (int)total;
        AddMaterial(Energy, more, MaterialsSourceTypeEnum.GENERATE_ENERGY);
        Events.TriggerAsync(new EnergyGeneratedEvent(more));
    }

    /// <summary>
    /// Game and backend work the energy out at slightly different moments, so the game may spend a point that is not here yet.
    /// It comes early then, and counts as had: no second one is lent before.
    /// </summary>
    internal void LendEnergy(int wanted)
    {
        if (wanted - GetMaterialAmount(Energy) != 1 || Context.EnergyBarModel.Data.Fraction < 0)
            return;
        Context.EnergyBarModel.Data.Fraction--;
        AddMaterial(Energy, 1, MaterialsSourceTypeEnum.GENERATE_ENERGY);
    }

    internal void DEBUG_ResetEnergyCost()
    {
        _energyCosts.Clear();
        Events.TriggerAsync(new DEBUG_EnergyCostChanged());
    }

    private MaterialSessionData Of(int materialId)
    {
        if (_materials.TryGetValue(materialId, out var held))
            return held;
        held = new MaterialSessionData { MaterialDefinitionId = materialId };
        Data.Materials.Add(held);
        return _materials[materialId] = held;
    }
}
