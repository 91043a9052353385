/*
 * Sends the two messages of a purchase to the backend as JSON and turns the answers into a
 * PaymentsResult. BackendManager lets the PaymentSystem from the settings build the message, picks
 * the address and goes through Send. Creating carries the reference of what is bought, verifying
 * carries the receipt, so the second makes sense once the store has filled in the receipt.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;
using Quarrymoor.Client.Backend;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Client.Shop;

/// <summary>Writes the messages about purchases as the backend wants them from this kind of store.</summary>
public abstract class PaymentSystem
{
    public abstract string Id { get; }

    public PaymentMessage GenerateCreateMessage(string playerId, string referenceId, StoreProduct product) =>
        Message(PaymentMessage.Create, playerId, product) with
        {
            ReferenceId = referenceId,
        };

    public PaymentMessage GenerateVerifyMessage(string playerId, StoreProduct product) =>
        Message(PaymentMessage.Verify, playerId, product) with
        {
            Receipt = ToBase64(product.Receipt),
        };

    /// <summary>
    /// Encodes the UTF-8 bytes of the text, so the receipt "{}" travels as "e30=".
    /// </summary>
    public static string ToBase64(string receipt) => Convert.ToBase64String(Encoding.UTF8.GetBytes(receipt));

    /// <summary>
    /// The invariant culture keeps the decimal point whatever the player's language: 4.5 becomes
    /// "4.50", not "4,50".
    /// </summary>
    private PaymentMessage Message(string type, string playerId, StoreProduct product) =>
        new(playerId, Id, type, product.StoreSpecificId, product.Price.ToString("0.00", CultureInfo.InvariantCulture), product.Currency);
}

public sealed class PaymentSystemAndroid : PaymentSystem
{
    public override string Id => "PS";
}

/// <summary>Tells the backend of a purchase before it, and brings it the receipt afterwards.</summary>
public sealed class BackendManager(PaymentsSettings settings, IBackendFacade backend)
{
    public Task<PaymentsResult> CreatePaymentAsync(string productReferenceId, StoreProduct product) =>
        Send(
            product,
            settings.PaymentSystem.GenerateCreateMessage(settings.PlayerId, productReferenceId, product),
            settings.ConsumablesApiUrl
        );

    /// <summary>
    /// The product's type chooses the address here, while creation goes to the one for consumables
    /// in either case.
    /// </summary>
    public Task<PaymentsResult> VerifyPaymentAsync(StoreProduct product) =>
        Send(
            product,
            settings.PaymentSystem.GenerateVerifyMessage(settings.PlayerId, product),
            product.Type == ProductType.Subscription ? settings.SubscriptionsApiUrl : settings.ConsumablesApiUrl
        );

    private async Task<PaymentsResult> Send(StoreProduct product, PaymentMessage message, string url)
    {
        var request = RequestData.Post(url, Json.Write(message));
        // Task.Run starts the sending on the thread pool, so its synchronous part does not hold up
        // the caller.
        var result = await Task.Run(() => backend.RequestSender.SendRawAsync(request, settings.MaxRetryCount));
        return RequestResultToPaymentsResult(product.Id, result);
    }

    /// <summary>
    /// A failed transport is told apart from a backend that answered with a refusal; both become a
    /// server error, with the status code or the backend's own code.
    /// </summary>
    public static PaymentsResult RequestResultToPaymentsResult(string productId, RequestResult result)
    {
        if (!result.Success)
            return PaymentsResult.FromServerError(productId, result.Error, result.StatusCode);
        PaymentsServerResponse? answer;
        try
        {
            answer = Json.Read<PaymentsServerResponse>(result.Data);
        }
        catch (JsonException)
        {
            // Unreadable JSON is treated like an empty answer and falls through to
            // InvalidDataReceived below.
            answer = null;
        }
        // Status is looked at before Error. A success without data gets transaction id 0; a
        // refusal "Sold out" with code 7 reads "Sold out (7)"; neither status nor error means
        // InvalidDataReceived.
        return answer switch
        {
            { Status: true } => PaymentsResult.Success(productId, answer.Data?.ThornTransactionId ?? 0),
            { Error: { } error } => PaymentsResult.FromServerError(productId, $"{error.Message} ({error.Code})", error.Code),
            _ => new(productId, PaymentsResult.ResultCode.InvalidDataReceived),
        };
    }
}
