/*
 * Carries the outcome of a purchase, or of one step, as an object whose values are fixed once it
 * is built. The static methods build common outcomes, translating a store's failure reason or
 * keeping what the backend answered, and the Is properties sort Code by its place in the enum.
 * ProductReference matches ProductId to find the result of its own purchase and passes on
 * IsSuccess.
 */
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Client.Shop;

/// <summary>How a purchase, or one step of it, has ended.</summary>
public sealed class PaymentsResult(string productId, PaymentsResult.ResultCode code)
{
    /// <summary>Up to the third, all went well; from the fifth on, something went wrong.</summary>
    public enum ResultCode
    {
        Success,
        PaymentVerified,
        WaitingForBackend,
        UserCancelled,
        UnknownError,
        InvalidProductId,
        PurchasingUnavailable,
        ExistingPurchasePending,
        ProductUnavailable,
        SignatureInvalid,
        PaymentDeclined,
        DuplicateTransaction,
        UnknownEnginePurchaseFailureReason,
        ServerError,
        InvalidReceipt,
        InvalidDataReceived,
    }

    public ResultCode Code { get; } = code;
    public string ProductId { get; } = productId;

    /// <summary>The backend's number of the payment, 0 without one.</summary>
    public int ThornTransactionId { get; private init; }
    public string ServerError { get; private init; } = "";
    public int ServerErrorCode { get; private init; }
    public PaymentsServerData? PaymentsServerData { get; init; }

    /// <summary>
    /// Compares by declaration order, so the order of ResultCode is part of the logic:
    /// WaitingForBackend is 2, UserCancelled 3. A success code added after WaitingForBackend would
    /// not count here, and a failure added before UserCancelled would not count as an error.
    /// </summary>
    public bool IsSuccess => Code <= ResultCode.WaitingForBackend;
    public bool IsCanceled => Code == ResultCode.UserCancelled;
    public bool IsError => Code > ResultCode.UserCancelled;
    /// <summary>
    /// Goes by the backend's text and number, not by Code; either one is enough.
    /// </summary>
    public bool IsServerError => ServerError.Length > 0 || ServerErrorCode != 0;
    public string CodeString => $"{Code}";

    public static PaymentsResult Success(string productId, int thornTransactionId = 0) =>
        new(productId, ResultCode.Success) { ThornTransactionId = thornTransactionId };

    public static PaymentsResult FromServerError(string productId, string serverError, int serverErrorCode) =>
        new(productId, ResultCode.ServerError) { ServerError = serverError, ServerErrorCode = serverErrorCode };

    /// <summary>
    /// UserCancelled keeps its own code, so a player who backs out yields IsCanceled and not
    /// IsError. Unknown, like any reason without an arm, ends in the last one, which does count as
    /// an error.
    /// </summary>
    public static PaymentsResult FromEnginePurchaseFailureReason(StoreProduct product, PurchaseFailureReason reason) =>
        new(
            product.Id,
            reason switch
            {
                PurchaseFailureReason.PurchasingUnavailable => ResultCode.PurchasingUnavailable,
                PurchaseFailureReason.ExistingPurchasePending => ResultCode.ExistingPurchasePending,
                PurchaseFailureReason.ProductUnavailable => ResultCode.ProductUnavailable,
                PurchaseFailureReason.SignatureInvalid => ResultCode.SignatureInvalid,
                PurchaseFailureReason.UserCancelled => ResultCode.UserCancelled,
                PurchaseFailureReason.PaymentDeclined => ResultCode.PaymentDeclined,
                PurchaseFailureReason.DuplicateTransaction => ResultCode.DuplicateTransaction,
                _ => ResultCode.UnknownEnginePurchaseFailureReason,
            }
        );

    public override string ToString() =>
        $"Payments result: Code='{CodeString}' ProductId='{ProductId}' ServerError='{ServerError}' ServerErrorCode='{ServerErrorCode}' "
        + $"PaymentsServerData='{(PaymentsServerData == null ? "" : Json.Write(PaymentsServerData))}'";
}
