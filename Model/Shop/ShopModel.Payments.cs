/*
 * Keeps the payments that can be rewarded, from the backend's report until the reward is taken.
 * UpdateVerifiedPayments takes each report, and Init runs it on the stored data too; UpdatePayment
 * skips known ids, finds the pack's reward and queues the payment. ClaimPaymentCommand looks a
 * payment up here, hands out its reward and ends with ClaimPaymentTransaction, after which the
 * lookup finds nothing. The id collections are fields of the model and not part of Data.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Shop;

// A payment is in one of two lists from the moment it is known: verified, until its reward is taken, and then claimed.
public sealed partial class ShopModel
{
    /// <summary>
    /// GetNextVerifiedPayment takes index 0, so the order of adding decides which payment is
    /// offered first.
    /// </summary>
    private readonly OrderedDictionary<int, VerifiedPaymentData> _verifiedPayments = [];
    private readonly HashSet<int> _claimedPayments = [],
        _unknownPayments = [];

    public VerifiedPaymentData? GetNextVerifiedPayment() => _verifiedPayments.Count == 0 ? null : _verifiedPayments.GetAt(0).Value;

    internal PaymentsServerData GetPaymentsSessionData() => Data.PaymentData;

    internal VerifiedPaymentData? FindVerifiedTransaction(int transactionId) => _verifiedPayments.GetValueOrDefault(transactionId);

    internal void UpdateVerifiedPayments(PaymentsServerData payments)
    {
        // Must come before the loop. UpdatePayment then finds each transaction already in the
        // stored list and adds nothing; adding to the list while it is being enumerated would
        // throw.
        Data.PaymentData = payments;
        foreach (var transaction in payments.Verified)
            UpdatePayment(transaction);
    }

    /// <returns>whether it is new and can be rewarded</returns>
    internal bool UpdatePayment(PaymentsServerData.TransactionVO transaction)
    {
        int id = transaction.TransactionId;
        if (
            _verifiedPayments.ContainsKey(id)
            || _claimedPayments.Contains(id)
            || _unknownPayments.Contains(id)
            || ReferenceId.ToReferenceId(transaction.ReferenceId) is not { } reference
        )
            return false;
        if (GetRewardFromOffer(reference.PackId, reference.TableName) is not { } reward)
        {
            // Noting the id makes later reports of this payment stop at the first check, so the
            // warning is not repeated.
            _unknownPayments.Add(id);
            Log.Warning(
                $"Payment {id} is for pack {reference.PackId} of '{reference.TableName}', which does not exist. It waits unrewarded.",
                "InAppPurchasesService"
            );
            return false;
        }
        _verifiedPayments.Add(id, new(id, reference, reward));
        if (!Data.PaymentData.Verified.Exists(t => t.TransactionId == id))
            Data.PaymentData.Verified.Add(transaction);
        return true;
    }

    internal RewardVO? GetRewardFromOffer(int packId, string tableName)
    {
        switch (tableName)
        {
            case PackShopDefinition.ShopReferenceIdTableName:
                return Context.Definitions.Find<PackShopDefinition>(packId)?.Reward;
            case PackDailyDefinition.ShopReferenceIdTableName:
                return Context.Definitions.Find<PackDailyDefinition>(packId)?.Reward;
            case SpecialPackDefinition.ShopReferenceIdTableName:
                return Context.Definitions.Find<SpecialPackDefinition>(packId)?.Reward;
            default:
                Log.Error(
                    $"Table '{tableName}' is not handled in InAppPurchasesService! Received gems will be NOT claimed!",
                    "InAppPurchasesService"
                );
                return null;
        }
    }

    internal void ClaimPaymentTransaction(int transactionId)
    {
        // The stored entry goes even if the id is not queued, but only a queued payment is noted
        // as claimed.
        Data.PaymentData.Verified.RemoveAll(t => t.TransactionId == transactionId);
        if (_verifiedPayments.Remove(transactionId))
            _claimedPayments.Add(transactionId);
    }
}
