/*
 * Decides whether a receipt passes the check on the device. Validate works out from platform and
 * settings whether a check is due; ValidateReceipt then accepts the receipt if StoreReceipt.Read
 * yields content.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Shop;

namespace Quarrymoor.Client.Shop;

/// <summary>A look at the receipt before the backend sees it. Only phones need one, and only if it is wanted.</summary>
public static class ReceiptValidator
{
    public static bool Validate(PaymentsSettings settings, string receipt)
    {
        // Android goes by its own flag and store, Apple systems by the iOS flag; elsewhere, as on
        // Windows, this is false.
        bool runs = OperatingSystem.IsAndroid()
            ? settings is { IsValidateAndroidReceipt: true, AndroidStore: AndroidStore.MainStore }
            : (OperatingSystem.IsIOS() || OperatingSystem.IsMacOS() || OperatingSystem.IsTvOS()) && settings.IsValidateIosReceipt;
        // A check that is not due counts as passed, so true does not imply that the receipt was
        // read.
        return !runs || ValidateReceipt(settings, receipt, logReceiptContent: true);
    }

    public static bool ValidateReceipt(PaymentsSettings settings, string receipt, bool logReceiptContent)
    {
        if (StoreReceipt.Read(receipt, settings.ReceiptKey) is not { } content)
        {
            Log.Debug("Receipt Validation: Invalid receipt.", Payments.LOG_TAG);
            return false;
        }
        if (logReceiptContent)
        {
            Log.Debug("Receipt contents:", Payments.LOG_TAG);
            Log.Debug(content.ProductId);
            Log.Debug($"{content.PurchasedAt}");
            Log.Debug(content.TransactionId);
        }
        return true;
    }
}
