using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Shop.BackendCommands;

/// <param name="ReferenceId">the text of a <see cref="Shop.ReferenceId"/></param>
public sealed record VerifyPaymentData(int TransactionId, string ReferenceId) : ICommandData;

/// <summary>The backend has seen the receipt, and it is good: the reward waits to be taken.</summary>
[BackendCommand("Payment:Verify")]
internal sealed class VerifyPaymentCommand : BackendCommandBase<GameModelContext, VerifyPaymentData>
{
    protected override void Execute(VerifyPaymentData data)
    {
        if (Log.Writes)
            Log.Debug($"VerifyPaymentCommand : {Json.Write(data)}");
        Context.ShopModel.UpdatePayment(new(null, data.TransactionId, data.ReferenceId));
    }
}
