using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Materials;

/// <summary>Gives the items of a reward to the models that keep them.</summary>
public sealed class RewardsHelper
{
    private readonly GameModelContext _context;

    internal RewardsHelper(GameModelContext context) => _context = context;

    /// <summary>Every item in its order; one that no model keeps is logged, and the rest is given all the same.</summary>
    internal void AddReward(RewardVO reward, bool withVideoAd, MaterialsSourceTypeEnum reason, MaterialSourceData? source = null)
    {
        foreach (var item in (withVideoAd ? reward.DoubleWithVideoAd() : reward).All)
        {
            switch (item.Id)
            {
                case ItemType.None:
                    break;
                case ItemType.Material:
                    _context.MaterialsModel.AddMaterial(item.Value, item.Amount, reason, source);
                    break;
                case ItemType.ArtifactPart:
                    _context.ArtifactsModel.AddArtifactPart(new(item.Value), item.Amount);
                    break;
                case ItemType.Spirit:
                    _context.SpiritsModel.AddSpirit(new(item.Value), item.Amount);
                    break;
                case ItemType.PetSkin:
                    _context.PetModel.AddPetSkin(new(item.Value));
                    break;
                default:
                    Log.Error($"Nobody keeps {item}; it is lost from a reward for {reason}.");
                    break;
            }
        }
    }
}

internal static class GameModelExtensions
{
    /// <summary>Takes a price that is there as a whole and asks for nothing but materials; else nothing happens.</summary>
    public static bool TryPay(this GameModelContext context, RewardVO? price, MaterialsSourceTypeEnum reason)
    {
        if (price is not { } asked || asked.HasItemsExcept(ItemType.Material) || !context.MaterialsModel.HasEnough(asked))
            return false;
        context.MaterialsModel.RemoveMaterialsFromReward(asked, reason);
        return true;
    }

    /// <summary>
    /// The way of gifts, purchases and levels: materials first, then artifact parts, then spirits; nothing else is given.
    /// </summary>
    public static void AddReward(this GameModelContext context, RewardVO reward, MaterialsSourceTypeEnum materialsSourceTypeEnum)
    {
        context.MaterialsModel.AddMaterialsFromReward(reward, materialsSourceTypeEnum);
        context.ArtifactsModel.AddArtifactPartFromReward(reward);
        context.SpiritsModel.AddSpiritsFromReward(reward);
    }
}
