using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Materials;

public interface IReadOnlyMaterialsModel : IReadOnlyModel
{
    /// <summary>Null when the player never had any.</summary>
    MaterialVO? GetMaterial(int materialId);
    MaterialVO? GetMaterial(MaterialIdEnum material);
    int GetMaterialAmount(MaterialIdEnum material);
    int GetMaterialAmount(int materialId);
    bool HasEnough(MaterialVO material);
    bool HasEnough(MaterialVO[] materials);

    /// <summary>Looks at the materials of a price; other items are not charged.</summary>
    bool HasEnough(RewardVO price);
    bool HasEnough(RewardVO? price);
    List<MaterialVO> GetAllMaterials();

    /// <summary>A box of the newest act that the player can pay without gems, or null.</summary>
    SpiritBoxDefinition? GetBuyableNonGemSpirit();
    bool CanBeShown(int materialId);

    /// <summary>Only materials can be hidden from players.</summary>
    bool CanBeShown(ItemVO item);

    /// <summary>What energy was spent on since the start: a tester's tally.</summary>
    IReadOnlyDictionary<MaterialsSourceTypeEnum, int> Get_DEBUG_EnergyCosts();
}
