using Quarrymoor.Model.Framework;

namespace Quarrymoor.Model.Shop;

/// <summary>The player sees the offer now.</summary>
public sealed record SpecialOfferPresentInput(int SpecialOfferDefinitionId) : ICommandInputData;

[Command("SpecialOffer:Present")]
internal sealed class SpecialOfferPresentCommand : CommandBase<GameModelContext, SpecialOfferPresentInput>
{
    protected override ICommandOutputData? Execute(SpecialOfferPresentInput data)
    {
        if (Context.ShopModel.GetSpecialOffer(data.SpecialOfferDefinitionId) == null)
            return null;
        Context.ShopModel.MarkSpecialOfferPresent(data.SpecialOfferDefinitionId, Context.ServerTime);
        return CommandOutput.Ok;
    }
}

// These say that it is a good moment for an offer. Whether there is one, the backend decides.

/// <summary>A place of the game has led somewhere.</summary>
public sealed record SpecialOfferGenerateFromLocationInput : ICommandInputData;

[Command("SpecialOffer:GenerateFromLocation")]
internal sealed class SpecialOfferGenerateFromLocationCommand : EmptyCommand<GameModelContext, SpecialOfferGenerateFromLocationInput>;

/// <summary>Somebody cannot pay a price.</summary>
/// <param name="Values">the materials that are missing</param>
public sealed record SpecialOfferGenerateForMissingMaterialInput(List<int> Values) : ICommandInputData;

[Command("SpecialOffer:GenerateForMissingMaterial")]
internal sealed class SpecialOfferGenerateForMissingMaterialCommand
    : EmptyCommand<GameModelContext, SpecialOfferGenerateForMissingMaterialInput>;

public sealed record SpecialOfferGenerateForOutOfEnergyInput : ICommandInputData;

[Command("SpecialOffer:GenerateForOutOfEnergy")]
internal sealed class SpecialOfferGenerateForOutOfEnergyCommand : EmptyCommand<GameModelContext, SpecialOfferGenerateForOutOfEnergyInput>;

/// <param name="NotificationType">the number of the notice that the game has shown</param>
public sealed record SpecialOfferGenerateForClientNotificationInput(int NotificationType) : ICommandInputData;

[Command("SpecialOffer:GenerateForClientNotification")]
internal sealed class SpecialOfferGenerateForNotificationCommand
    : EmptyCommand<GameModelContext, SpecialOfferGenerateForClientNotificationInput>;
