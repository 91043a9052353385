/*
 * Keeps one record per product while its payment runs and sends the whole record as a
 * "payment_state" event at each step. Payments calls the steps in order: Started, Created,
 * Processed, Verified, Confirmed; the failures and Confirmed go through End, which drops the
 * record after its last report. Created also writes the record to the preferences, and the store's
 * answer deletes it there. The constructor reads back what was left, so a payment cut off in
 * between goes on under the same ClientId.
 */
using System.Globalization;
using System.Text.Json;
using Quarrymoor.Client.Tracking;
using Quarrymoor.Engine;
using Quarrymoor.Model.Values;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Shop;

/// <summary>
/// Reports each step of each payment. One that the backend knows and the store has not answered is remembered, so that it keeps its names
/// when the game ends in between. The receipt is a proof of payment: it goes nowhere but to the backend.
/// </summary>
public sealed class PaymentStateTracker
{
    private const string UnfinishedPaymentKey = "UnfinishedPayment";

    /// <summary>
    /// Fills up from step to step, so later events repeat what earlier ones knew. ClientId is drawn
    /// once per record and ties its events together; State and ClientTimestamp are overwritten at
    /// each report.
    /// </summary>
    public sealed class PaymentInfo
    {
        public string ProductId { get; set; } = "";
        public string? ReferenceId { get; set; }
        public int ThornTransactionId { get; set; }
        public string ClientId { get; set; } = "";
        public string? State { get; set; }
        public string? ClientTimestamp { get; set; }
        public string? PaymentResult { get; set; }
        public string? Error { get; set; }
        public string? TransactionId { get; set; }
        public string? StoreSpecificId { get; set; }
    }

    private readonly DwhService _dwhService;
    private readonly Preferences _preferences;
    private readonly TimeProvider _clock;
    /// <summary>
    /// By product id, so a product has at most one running record.
    /// </summary>
    private readonly Dictionary<string, PaymentInfo> _payments = [];

    public PaymentStateTracker(DwhService dwhService, Preferences preferences, TimeProvider clock)
    {
        _dwhService = dwhService;
        _preferences = preferences;
        _clock = clock;
        // Put back under its product id, where the next report for that product finds it instead
        // of starting a new record.
        if (ReadUnfinishedPayment() is { } unfinished)
            _payments[unfinished.ProductId] = unfinished;
    }

    public void Started(StoreProduct product, string reference) =>
        Report(product, "started", info => (info.ReferenceId, info.StoreSpecificId) = (reference, product.StoreSpecificId));

    /// <summary>
    /// Report hands back the record it has just filled, and that is what gets stored. There is one
    /// key for it, so creating a second payment replaces the first on disk, though both stay in
    /// memory.
    /// </summary>
    public void Created(StoreProduct product, PaymentsResult result) =>
        _preferences.Set(
            UnfinishedPaymentKey,
            Json.Write(Report(product, "created", info => info.ThornTransactionId = result.ThornTransactionId))
        );

    public void CreationFailed(StoreProduct product, string serverError) =>
        End(product, "creation_failed", info => info.Error = serverError);

    /// <summary>
    /// The stored copy goes, but the record stays in memory for the verification that follows.
    /// </summary>
    public void Processed(StoreProduct product, PaymentsResult result)
    {
        DeleteUnfinishedPayment(product);
        Report(product, "processed", info => (info.TransactionId, info.PaymentResult) = (product.TransactionId, result.CodeString));
    }

    public void ProcessFailed(StoreProduct product, PaymentsResult result)
    {
        DeleteUnfinishedPayment(product);
        End(product, "process_failed", info => info.PaymentResult = result.CodeString);
    }

    /// <summary>
    /// The transaction id is passed twice: once to be written into the record, once to find a
    /// record that is not filed under this product.
    /// </summary>
    public void Verified(StoreProduct product, PaymentsResult result) =>
        Report(product, "verified", info => info.ThornTransactionId = result.ThornTransactionId, result.ThornTransactionId);

    public void VerificationFailed(StoreProduct product, string error) => End(product, "verification_failed", info => info.Error = error);

    public void VerificationAlreadyClaimed(StoreProduct product, string error) =>
        End(product, "verification_already_claimed", info => info.Error = error);

    public void Confirmed(StoreProduct product) => End(product, "confirmed", static _ => { });

    /// <summary>
    /// Reports before removing; the other way round, the last event would come from a fresh record
    /// with a new ClientId.
    /// </summary>
    private void End(StoreProduct product, string state, Action<PaymentInfo> fill)
    {
        Report(product, state, fill);
        _payments.Remove(product.Id);
    }

    /// <summary>
    /// Fills first and serializes afterwards, so the event holds the new values. The state and time
    /// are already set when fill runs.
    /// </summary>
    private PaymentInfo Report(StoreProduct product, string state, Action<PaymentInfo> fill, int thornTransactionId = 0)
    {
        var info = GetPaymentInfo(product.Id, state, thornTransactionId);
        fill(info);
        string json = Json.Write(info);
        Log.Debug($"paymentInfo={json}", nameof(PaymentStateTracker));
        _dwhService.SendEvent("payment_state", json);
        return info;
    }

    private PaymentInfo GetPaymentInfo(string productId, string state, int thornTransactionId)
    {
        // Looks by product first, then by transaction id. Zero means that no id is known, and it
        // must not match: records not yet created at the backend carry zero too.
        if (!_payments.TryGetValue(productId, out var info))
            info = thornTransactionId == 0 ? null : _payments.Values.FirstOrDefault(p => p.ThornTransactionId == thornTransactionId);
        // Reached when neither search found anything, for example when the store brings back a
        // purchase whose record is gone.
        info ??= _payments[productId] = new() { ProductId = productId, ClientId = $"{Guid.NewGuid():D}" };
        info.State = state;
        info.ClientTimestamp = DwhEventBase.Write(_clock.GetLocalNow().DateTime);
        return info;
    }

    private PaymentInfo? ReadUnfinishedPayment()
    {
        if (_preferences.Text(UnfinishedPaymentKey) is not { Length: > 0 } json)
            return null;
        try
        {
            // JSON "null" and a record without a product id are thrown into the catch below, so
            // they are handled like broken text: logged and taken as no record.
            return Json.Read<PaymentInfo>(json) is { ProductId: not null } stored ? stored : throw new JsonException();
        }
        catch (JsonException)
        {
            Log.Debug("Malformed data stored in UnfinishedPayment!");
            return null;
        }
    }

    /// <summary>Another product's record stays.</summary>
    private void DeleteUnfinishedPayment(StoreProduct product)
    {
        // An unreadable record is deleted as well, which clears broken text away. With product 5
        // stored, an answer for product 7 leaves the record alone.
        if (ReadUnfinishedPayment() is not { } stored || stored.ProductId == product.Id)
            _preferences.Delete(UnfinishedPaymentKey);
    }
}
