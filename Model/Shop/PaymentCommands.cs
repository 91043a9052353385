using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Utilities;

namespace Quarrymoor.Model.Shop;

/// <summary>Whoever holds purchases open until their reward has been taken.</summary>
public interface IPurchaseKeeper
{
    void ConsumePayment(ReferenceId referenceId);
}

public sealed record ClaimPaymentInput(int TransactionId) : ICommandInputData;

/// <summary>Takes what was paid for. Each payment gives it once, however often it is verified.</summary>
[Command("Payment:Claim", SendImmediately = true)]
internal sealed class ClaimPaymentCommand : CommandBase<GameModelContext, ClaimPaymentInput>
{
    protected override ICommandOutputData? Execute(ClaimPaymentInput data)
    {
        if (Context.ShopModel.FindVerifiedTransaction(data.TransactionId) is not { ReferenceId: var reference, Reward: var reward })
            return null;
        if (reference.TableName == SpecialPackDefinition.ShopReferenceIdTableName)
            Context.ShopModel.PurchaseSpecialOffer(reference.OfferId, reference.PackId);
        else
            Context.ShopModel.PurchaseBasicOffer(reference.PackId);
        Context.AddReward(reward, MaterialsSourceTypeEnum.PAYMENT);
        Context.Analytics.TrackingEarnGems(reward);
        Context.ShopModel.ClaimPaymentTransaction(data.TransactionId);
        Context.Purchases?.ConsumePayment(reference);
        return CommandOutput.Ok;
    }
}

public sealed record UpdateVerifiedPaymentsInput(PaymentsServerData PaymentsServerData) : ICommandInputData;

/// <summary>A purchase has come back with everything that the backend knows of payments.</summary>
[Command]
internal sealed class UpdateVerifiedPaymentsCommand : CommandBase<GameModelContext, UpdateVerifiedPaymentsInput>
{
    protected override ICommandOutputData Execute(UpdateVerifiedPaymentsInput data)
    {
        Context.ShopModel.UpdateVerifiedPayments(data.PaymentsServerData);
        return CommandOutput.Ok;
    }
}
