/*
 * Stands between Payments and the store module: commands go down to the store's controller, and
 * the store's callbacks come back up as IAPResult. The constructor starts the initialization with
 * this object as listener, and the controller is there once OnInitialized has been called.
 * Purchases just made and open ones brought back both arrive in ProcessPurchase, which checks the
 * receipt on the device before passing the outcome on. Ending a purchase in the store is left to
 * the caller, through ConfirmPendingPurchase.
 */
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client.Shop;

public sealed record IAPResult(StoreProduct Product, PaymentsResult PaymentsResult);

/// <param name="FailureReason">means something only without success</param>
public sealed record IAPInitializationResult(bool Success, InitializationFailureReason FailureReason = default);

/// <summary>The way to the store and back. A purchase stays open there until it is confirmed, and comes again at every start.</summary>
public sealed class EngineIAPManager : IStoreListener
{
    private readonly PaymentsSettings _settings;
    private readonly Action<IAPInitializationResult>? _initialized;
    private readonly Action<IAPResult> _result;
    /// <summary>
    /// Null until the store reports success, and null for good if it reports failure.
    /// </summary>
    private IStoreController? _controller;

    public EngineIAPManager(
        PaymentsSettings settings,
        Action<IAPInitializationResult>? initializationResultCallback,
        Action<IAPResult> resultCallback
    )
    {
        _settings = settings;
        _initialized = initializationResultCallback;
        _result = resultCallback;
        Log.Debug("Initializing purchasing", Payments.LOG_TAG);
        // Comes last because the store answers to this object, and those answers use the fields
        // set above.
        settings.DefaultPurchasingModule.Initialize(this, settings.CreateConfigurationBuilder());
    }

    public bool IsInitialized => _controller != null;

    public void OnInitialized(IStoreController controller)
    {
        Log.Debug("Purchasing is initialized", Payments.LOG_TAG);
        // Set before the callback, so that whoever is told can already look up products.
        _controller = controller;
        _initialized?.Invoke(new(true));
    }

    public void OnInitializeFailed(InitializationFailureReason reason)
    {
        Log.Debug($"Purchasing failed to initialize: {reason}", Payments.LOG_TAG);
        _initialized?.Invoke(new(false, reason));
    }

    /// <summary>
    /// Needs an initialized store. Payments first looks the product up, which yields null without a
    /// controller, and so does not get here too early.
    /// </summary>
    public void InitiatePurchase(StoreProduct product, string? customPayload) => _controller!.InitiatePurchase(product, customPayload);

    /// <summary>
    /// A bad receipt is reported as InvalidReceipt but not confirmed, so the purchase stays open in
    /// the store.
    /// </summary>
    public void ProcessPurchase(StoreProduct product)
    {
        Log.Debug($"Processing IAP purchase for transaction: {product.TransactionId}", Payments.LOG_TAG);
        bool isGood = ReceiptValidator.Validate(_settings, product.Receipt);
        if (isGood)
            Log.Debug($"Purchase completed: {product.Id}", Payments.LOG_TAG);
        else
            Log.Warning($"Purchase failed: the receipt of {product.Id} is invalid", Payments.LOG_TAG);
        _result(new(product, isGood ? PaymentsResult.Success(product.Id) : new(product.Id, PaymentsResult.ResultCode.InvalidReceipt)));
    }

    public void OnPurchaseFailed(StoreProduct product, PurchaseFailureReason reason) =>
        _result(new(product, PaymentsResult.FromEnginePurchaseFailureReason(product, reason)));

    /// <summary>
    /// Null has two causes, told apart in the log: the store is not initialized, or it does not
    /// know the id.
    /// </summary>
    public StoreProduct? GetEngineProductByProductId(string productId)
    {
        if (_controller == null)
        {
            Log.Warning(
                $"{nameof(EngineIAPManager)}: GetProductLocalizedMetadata FAILED: In-App Purchasing is not initialized.",
                Payments.LOG_TAG
            );
            return null;
        }
        var product = _controller.Find(productId);
        if (product == null)
            Log.Warning(
                $"{nameof(EngineIAPManager)} GetProductLocalizedMetadata FAILED: Not found product with id: {productId}",
                Payments.LOG_TAG
            );
        return product;
    }

    public void ConfirmPendingPurchase(StoreProduct product) => _controller!.ConfirmPendingPurchase(product);
}
