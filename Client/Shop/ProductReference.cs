/*
 * Ties one product to its button: it starts the purchase, tells the state and price, and reports
 * changes through two events. The constructor subscribes to Payments, whose events reach
 * OnPaymentChanged and OnPaymentResult; these work out the state afresh and pass it on. Buy sets a
 * flag by which OnPaymentResult knows that a result belongs to a purchase begun here. Dispose ends
 * the subscriptions.
 */
using System.Globalization;
using Quarrymoor.Client.Texts;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Shop;

namespace Quarrymoor.Client.Shop;

/// <summary>Blocked: something else is being bought.</summary>
public enum PurchaseState
{
    Available,
    Processing,
    Blocked,
}

/// <summary>What a button needs of the product that it sells. Whoever asks for one disposes it.</summary>
public sealed class ProductReference : IDisposable
{
    private readonly InAppPurchasesService _service;
    /// <summary>
    /// Kept from construction so that Dispose unsubscribes from the very object the constructor
    /// subscribed to, whatever the service holds by then.
    /// </summary>
    private readonly Payments? _payments;
    private readonly string _productId;
    private bool _started;

    public ProductReference(InAppPurchasesService service, ReferenceId referenceId)
    {
        _service = service;
        _payments = service.Payments;
        ReferenceId = referenceId;
        _productId = $"{referenceId.InAppPurchaseId}";
        if (_payments == null)
            return;
        _payments.PaymentChanged += OnPaymentChanged;
        _payments.PaymentsResultCallback += OnPaymentResult;
    }

    public event Action<PurchaseState>? StateChanged;

    /// <summary>The purchase that this reference has begun is over: whether it went well.</summary>
    public event Action<bool>? PurchaseFinished;

    public ReferenceId ReferenceId { get; }

    public void Buy()
    {
        // Set before the call, so that a result arriving while Buy still runs is already
        // recognised.
        _started = true;
        _service.Buy(ReferenceId);
    }

    /// <summary>
    /// This product is asked about first, because it also counts as a pending one and would
    /// otherwise show as Blocked.
    /// </summary>
    public PurchaseState GetPurchaseState() =>
        _service.Payments?.IsPendingProduct(_productId) == true ? PurchaseState.Processing
        : _service.Payments?.IsAnyPendingProduct() == true ? PurchaseState.Blocked
        : PurchaseState.Available;

    public string GetPriceText()
    {
        if (!_service.IsInitialized)
            Log.Error($"WARNING PurchaseService isn't Initialized. Status:{_service.ServiceStatus}");
        else if (_service.Payments?.GetEngineProductByProductId(_productId) is { } product)
            return product.PriceText;
        else
            Log.Error($"Cannot get price for shop offer. ReferenceId = {ReferenceId}\n");
        return LocalizationProvider.Translate("GUI272");
    }

    /// <summary>The price divided by that, written as the store writes its prices.</summary>
    public string GetPriceTextModified(float priceModifier)
    {
        try
        {
            // Missing payments or an unknown product throw here, and a modifier of 0 throws in the
            // division; all end in the catch as "error".
            var product = _service.Payments!.GetEngineProductByProductId(_productId)!;
            decimal price = product.Price / (decimal)priceModifier;
            // The store gives only finished text, so its format is found by trying cultures until
            // one writes the full price identically. For 9.98 shown as "$9.98" and a modifier of
            // 2, a match gives "$4.99"; without one the result is a plain "4.99".
            var culture = Array.Find(CultureInfo.GetCultures(CultureTypes.SpecificCultures), c =>
                string.Format(c, "{0:C}", product.Price) == product.PriceText
            );
            return culture != null ? string.Format(culture, "{0:C}", price) : price.ToString("0.00", CultureInfo.InvariantCulture);
        }
        catch (Exception e)
        {
            Log.Error($"Cannot get price for shop offer. ReferenceId = {ReferenceId}\n{e}");
            return "error";
        }
    }

    /// <summary>
    /// Not filtered by product, since another product's purchase can block or free this one.
    /// </summary>
    private void OnPaymentChanged(string productId, PaymentState state)
    {
        Log.Debug($"productId:{productId} paymentState:{state}");
        try
        {
            StateChanged?.Invoke(GetPurchaseState());
        }
        catch (Exception e)
        {
            Log.Error($"Error while processing OnPaymentChanged! error={e}");
        }
    }

    private void OnPaymentResult(PaymentsResult result)
    {
        try
        {
            if (_started && result.ProductId == _productId)
            {
                // Cleared before the event, so that a listener that calls Buy again keeps its new
                // mark.
                _started = false;
                PurchaseFinished?.Invoke(result.IsSuccess);
            }
            StateChanged?.Invoke(GetPurchaseState());
        }
        catch (Exception e)
        {
            Log.Error($"Error while processing OnPaymentResult! error={e}");
        }
    }

    public void Dispose()
    {
        if (_payments != null)
        {
            _payments.PaymentChanged -= OnPaymentChanged;
            _payments.PaymentsResultCallback -= OnPaymentResult;
        }
        (StateChanged, PurchaseFinished) = (null, null);
    }
}
