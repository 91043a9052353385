/*
 * Runs a purchase from the wish to the taken reward. Buy announces it to the backend and opens the
 * store; the store's answer, or an open purchase it brings back, arrives in OnIAPResult, which has
 * the receipt verified. A verified product stays pending until ConfirmPendingProduct closes it in
 * the store. Two collections mark how far a product has come, and IsPendingProduct looks at both.
 * Outcomes go out through PaymentsResultCallback, while the tracker, if there is one, gets a
 * report of the steps.
 */
using Quarrymoor.Client.Backend;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model.Backend;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Shop;

/// <summary>
/// Marks the two ends of a purchase that goes well. Failures are not announced this way but through
/// PaymentsResultCallback.
/// </summary>
public enum PaymentState
{
    Started,
    Confirmed,
}

/// <summary>
/// Leads each purchase through its steps: announced to the backend, paid in the store, checked by the backend. Then its reward waits, and
/// the purchase stays open in the store until somebody has taken it. What was cut off comes again from the store at the next start.
/// </summary>
public sealed class Payments : IDisposable
{
    public const string LOG_TAG = "Payments";
    public const int SERVER_ERROR_PAYMENT_ALREADY_CLAIMED = PaymentsResponseError.AlreadyClaimed;

    /// <summary>
    /// Paid for and in verification, or verified and waiting for the reward to be taken.
    /// </summary>
    private readonly HashSet<string> _pendingProducts = [];
    /// <summary>
    /// From Buy until the store answers. Being a list, it can hold an id twice if Buy runs twice
    /// for one product; each Remove takes out one entry.
    /// </summary>
    private readonly List<string> _startedPayments = [];
    /// <summary>
    /// Once cancelled, the catch filters below let exceptions pass, so nothing is reported or
    /// announced for them.
    /// </summary>
    private readonly CancellationTokenSource _life = new();
    private readonly PaymentStateTracker? _tracker;
    private readonly BackendManager _backendManager;
    private readonly EngineIAPManager _store;
    private bool _isBackendEnabled;

    public Payments(
        PaymentsSettings settings,
        IBackendFacade backend,
        bool isBackendEnabled,
        PaymentStateTracker? paymentStateTracker,
        Action<IAPInitializationResult>? initializationCallback
    )
    {
        _isBackendEnabled = isBackendEnabled;
        _tracker = paymentStateTracker;
        _backendManager = new(settings, backend);
        // Created last, because its constructor already starts the store and the results need the
        // fields above.
        _store = new(settings, initializationCallback, result => OnIAPResult(result).Forget());
    }

    public event Action<PaymentsResult>? PaymentsResultCallback;
    public event Action<string, PaymentState>? PaymentChanged;

    public bool IsAnyPendingProduct() => _startedPayments.Count > 0 || _pendingProducts.Count > 0;

    public bool IsPendingProduct(string productId) => _startedPayments.Contains(productId) || _pendingProducts.Contains(productId);

    public void SetBackendEnabled(bool enabled) => _isBackendEnabled = enabled;

    public StoreProduct? GetEngineProductByProductId(string productId) => _store.GetEngineProductByProductId(productId);

    /// <summary>Returns at once; every outcome is announced.</summary>
    /// <param name="productReferenceId">what is bought, in the game's words</param>
    public void BuyProductAsync(string productId, string? productReferenceId, string? customPayload = null) =>
        Buy(productId, productReferenceId, customPayload).Forget();

    private async Task Buy(string productId, string? reference, string? payload)
    {
        Log.Debug($"BuyProductAsync: {reference}", LOG_TAG);
        var product = GetEngineProductByProductId(productId);
        // Leaves before anything is marked as started, so there is nothing to undo. "INVALID"
        // stands in where no product was found.
        if (reference == null || product == null)
        {
            PaymentsResultCallback?.Invoke(new(product?.Id ?? "INVALID", PaymentsResult.ResultCode.InvalidProductId));
            return;
        }
        // Marked before the event and the first await, so that listeners already see the product
        // as pending.
        _startedPayments.Add(productId);
        try
        {
            PaymentChanged?.Invoke(productId, PaymentState.Started);
            _tracker?.Started(product, reference);
            // A subscription skips the announcement and goes straight to the store.
            if (product.Type != ProductType.Subscription)
            {
                var created = await _backendManager.CreatePaymentAsync(reference, product).During(_life.Token);
                // Without the backend's consent the store is not opened, so nothing can be paid
                // that the backend does not know.
                if (!created.IsSuccess)
                {
                    _startedPayments.Remove(productId);
                    _tracker?.CreationFailed(product, created.ServerError);
                    PaymentsResultCallback?.Invoke(created);
                    return;
                }
                _tracker?.Created(product, created);
            }
            // Brings no result itself. The answer comes through OnIAPResult, and until then the
            // product counts as started.
            _store.InitiatePurchase(product, payload);
        }
        catch (Exception e) when (!_life.IsCancellationRequested)
        {
            // else this one, and every other offer with it, would be blocked for good
            Log.Error($"Buying failed! exception={e}", LOG_TAG);
            _startedPayments.Remove(productId);
            _tracker?.CreationFailed(product, e.Message);
            PaymentsResultCallback?.Invoke(new(productId, PaymentsResult.ResultCode.UnknownError));
        }
    }

    private async Task OnIAPResult(IAPResult iap)
    {
        var (product, result) = (iap.Product, iap.PaymentsResult);
        Log.Debug($"OnIAPResult: {result}", LOG_TAG);
        // Dropped without a report. What was paid is not confirmed, so it stays open in the store
        // and comes again when the store is next initialized.
        if (!_isBackendEnabled)
            return;
        // Does nothing for a purchase brought back by the store, which did not pass through Buy.
        _startedPayments.Remove(product.Id);
        // Stands before the check for failure on purpose of order: buying a product again while
        // its reward waits makes the store answer ExistingPurchasePending, and that ends here
        // without a message.
        if (_pendingProducts.Contains(product.Id))
        {
            Log.Debug($"Ignoring product that is already processing! productId = {product.Id}", LOG_TAG);
            return;
        }
        if (!result.IsSuccess)
        {
            _tracker?.ProcessFailed(product, result);
            PaymentsResultCallback?.Invoke(result);
            return;
        }
        // Added before the await, so that a second delivery during the verification is ignored
        // above.
        _pendingProducts.Add(product.Id);
        _tracker?.Processed(product, result);
        Log.Debug($"{product.Id} was purchased and waits for its verification and claim", LOG_TAG);
        PaymentsResult verified;
        try
        {
            verified = await _backendManager.VerifyPaymentAsync(product).During(_life.Token);
        }
        catch (Exception e) when (!_life.IsCancellationRequested)
        {
            Log.Error($"Payment verification failed! exception={e}", LOG_TAG);
            // The purchase is not confirmed in the store, so it can be delivered and verified
            // again; left in the set, it would be ignored then.
            _pendingProducts.Remove(product.Id);
            _tracker?.VerificationFailed(product, $"{e}");
            PaymentsResultCallback?.Invoke(new(product.Id, PaymentsResult.ResultCode.UnknownError));
            return;
        }
        if (verified.IsSuccess)
        {
            _tracker?.Verified(product, verified);
            // The product remains in the set. WaitingForBackend says that the payment is good but
            // its reward has not been taken yet.
            PaymentsResultCallback?.Invoke(new(product.Id, PaymentsResult.ResultCode.WaitingForBackend));
            return;
        }
        _pendingProducts.Remove(product.Id);
        // The reward was given earlier, so the purchase is closed in the store without a message;
        // otherwise it would come back at every start. After other errors it stays open there.
        if (verified is { Code: PaymentsResult.ResultCode.ServerError, ServerErrorCode: SERVER_ERROR_PAYMENT_ALREADY_CLAIMED })
        {
            Log.Warning($"{product.Id} was claimed before and is consumed silently", LOG_TAG);
            _store.ConfirmPendingPurchase(product);
            _tracker?.VerificationAlreadyClaimed(product, verified.ServerError);
            return;
        }
        _tracker?.VerificationFailed(product, verified.ServerError);
        PaymentsResultCallback?.Invoke(verified);
    }

    /// <summary>The game has given what was paid for.</summary>
    public bool ConfirmPendingProduct(string productId)
    {
        // Fails if the store is not initialized or does not know the id. Whether the product is in
        // the pending set is not asked.
        if (GetEngineProductByProductId(productId) is not { } product)
        {
            Log.Warning($"The purchase of {productId} was not confirmed: the store does not hold it", LOG_TAG);
            return false;
        }
        Log.Debug($"The purchase of {productId} is confirmed", LOG_TAG);
        _store.ConfirmPendingPurchase(product);
        // Removed before the event, so that a listener asking IsPendingProduct gets the new state.
        _pendingProducts.Remove(productId);
        PaymentChanged?.Invoke(productId, PaymentState.Confirmed);
        _tracker?.Confirmed(product);
        return true;
    }

    /// <summary>What is under way ends without a word; the store brings what was paid to the next one.</summary>
    public void Dispose() => _life.Cancel();
}
