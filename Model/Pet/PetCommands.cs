/*
 * Answers the player's requests about the pet, and takes in the pet's state when the backend sends
 * it. A player's command tests its conditions against Context.PetModel, returns null if one fails,
 * and otherwise changes the state through a model and returns CommandOutput.Ok. Where something is
 * paid, TryPay is the last condition, so a request that fails an earlier test costs nothing. The
 * backend's command tests nothing: it hands its data to PetModel.Activate, which replaces what the
 * model held.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Pet;

/// <summary>
/// Sends the pet out for the last finds of an island. It has to rest between two searches, and can look in a few places only.
/// </summary>
public sealed record PetActivateLtfInput(MapIslandId MapIslandDefinitionId) : ICommandInputData;

[Command("Pet:ActivateLtf")]
internal sealed class PetActivateLtfCommand : CommandBase<GameModelContext, PetActivateLtfInput>
{
    protected override ICommandOutputData? Execute(PetActivateLtfInput data)
    {
        var pet = Context.PetModel;
        // && binds before ||, so the limit holds back an island whose finder is not activated yet.
        // With a limit of 3 and 3 activations counted, a new island is refused, while an activated
        // one goes on to the cooldown test. IsActive comes first because the later tests read the
        // row of the pet's level.
        if (
            !pet.IsActive
            || Context.MapModel.GetMapIslandData(data.MapIslandDefinitionId) is not { } island
            || !island.IsLtfActivated && pet.LtfActivations >= pet.LevelDefinition.LtfActivationsLimit
            || pet.GetCooldownSecondsLeft() > 0
        )
            return null;
        island.ActivateLtf(pet.LevelDefinition.LtfNumberOfTiles);
        return CommandOutput.Ok;
    }
}

public sealed record PetActivateSkinInput(PetSkinId PetSkinDefinitionId) : ICommandInputData;

[Command("Pet:ActivateSkin")]
internal sealed class PetActivateSkinCommand : CommandBase<GameModelContext, PetActivateSkinInput>
{
    protected override ICommandOutputData? Execute(PetActivateSkinInput data)
    {
        if (!Context.PetModel.HasPetSkin(data.PetSkinDefinitionId))
            return null;
        Context.PetModel.ActivatePetSkin(data.PetSkinDefinitionId);
        return CommandOutput.Ok;
    }
}

public sealed record PetLevelUpInput : ICommandInputData;

[Command("Pet:LevelUp")]
internal sealed class PetLevelUpCommand : CommandBase<GameModelContext, PetLevelUpInput>
{
    protected override ICommandOutputData? Execute(PetLevelUpInput data)
    {
        var pet = Context.PetModel;
        // One command gives one level, up to EarnedLevel. If three levels are earned, a pet at
        // level 1 takes two commands to reach 3, and a third returns null.
        if (!pet.IsActive || pet.Level >= pet.EarnedLevel)
        {
            if (pet.IsLastLevel)
                Log.Error("Cannot level-up pet, max level!");
            return null;
        }
        pet.IncrementLevel();
        return CommandOutput.Ok;
    }
}

/// <summary>A coat is paid once.</summary>
public sealed record PetPurchaseSkinInput(PetSkinId PetSkinDefinitionId) : ICommandInputData;

[Command("Pet:PurchaseSkin")]
internal sealed class PetPurchaseSkinCommand : CommandBase<GameModelContext, PetPurchaseSkinInput>
{
    protected override ICommandOutputData? Execute(PetPurchaseSkinInput data)
    {
        // The pattern refuses an unknown, hidden or unpriced coat before Price is read. The
        // ownership test must stay before TryPay: AddPetSkin ignores a coat that is there already,
        // so the player would pay and get nothing.
        if (
            !Context.PetModel.IsActive
            || Context.Definitions.Find<PetSkinDefinition>(data.PetSkinDefinitionId.Id)
                is not { IsVisibleInShop: true, PriceRaw: not null } skin
            || Context.PetModel.HasPetSkin(skin.Id)
            || !Context.TryPay(skin.Price, MaterialsSourceTypeEnum.PET_SKIN)
        )
            return null;
        Context.PetModel.AddPetSkin(skin.Id);
        return CommandOutput.Ok;
    }
}

public sealed record PetRenameInput(string PetName) : ICommandInputData;

[Command("Pet:Rename")]
internal sealed class PetRenameCommand : CommandBase<GameModelContext, PetRenameInput>
{
    protected override ICommandOutputData? Execute(PetRenameInput data)
    {
        // The name is stored just as it was tested, with no trimming in between.
        if (!Context.PetModel.IsActive || !PetModel.IsName(data.PetName))
            return null;
        Context.PetModel.RenamePet(data.PetName);
        return CommandOutput.Ok;
    }
}

/// <summary>Wakes the pet before it has rested. There is nothing to pay when it is awake.</summary>
public sealed record PetSpeedUpLtfCooldownInput : ICommandInputData;

[Command("Pet:SpeedUpLtfCooldown")]
internal sealed class PetSpeedUpLtfCooldownCommand : CommandBase<GameModelContext, PetSpeedUpLtfCooldownInput>
{
    protected override ICommandOutputData? Execute(PetSpeedUpLtfCooldownInput data)
    {
        var pet = Context.PetModel;
        // The rest is tested before the price, so a rested pet costs nothing. The price is worked
        // out here from the seconds left at this moment, not taken from the input.
        if (
            !pet.IsActive
            || pet.GetCooldownSecondsLeft() <= 0
            || !Context.TryPay(pet.CalculateCooldownSpeedupPrice(), MaterialsSourceTypeEnum.PET_COOLDOWN)
        )
            return null;
        pet.ResetActivatedAt();
        return CommandOutput.Ok;
    }
}

public sealed record PetActivateData(PetSessionData Pet) : ICommandData;

[BackendCommand("Pet:Activate")]
internal sealed class PetActivateCommand : BackendCommandBase<GameModelContext, PetActivateData>
{
    protected override void Execute(PetActivateData data) => Context.PetModel.Activate(data.Pet);
}
