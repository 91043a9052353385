/*
 * Connects the game with the payments. The constructor registers the service with the game model
 * and waits for that model to be initialized; then InitPayments builds the product list from the
 * definitions and creates Payments, which starts the store. Buy passes a wish on, and outcomes
 * come back through OnPaymentsResultEvent, which updates the game model or shows an error. When
 * the reward has been taken, ConsumePayment closes the purchase in the store. Reinitialize repeats
 * the set-up with a new Payments.
 */
using Quarrymoor.Client.Backend;
using Quarrymoor.Client.Texts;
using Quarrymoor.Client.Tracking;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Shop;
using static Quarrymoor.Client.Shop.PaymentsResult;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Shop;

/// <summary>
/// The game's side of purchases: sells what the game database names as products, says what went wrong, and ends each purchase in the store
/// once its reward has been taken. Buttons hold a <see cref="ProductReference"/> each.
/// </summary>
public sealed class InAppPurchasesService : IPurchaseKeeper, IDisposable
{
    public enum Status
    {
        /// <summary>
        /// Holds until the game model is initialized, as InitPayments is not called before.
        /// </summary>
        None,
        Initializing,
        InitializationSuccessful,
        InitializationFailed,
    }

    /// <summary>
    /// While a purchase is under way the backend is asked this often, so that its reward does not
    /// wait for long.
    /// </summary>
    private static readonly TimeSpan HeartbeatWhilePending = TimeSpan.FromSeconds(3);

    private readonly MainContext _mainContext;
    private readonly GameModelContext _gameModelContext;
    private readonly DwhService _dwhService;

    internal InAppPurchasesService(MainContext mainContext, GameModelContext gameModelContext, DwhService dwhService)
    {
        _mainContext = mainContext;
        _gameModelContext = gameModelContext;
        _dwhService = dwhService;
        gameModelContext.Purchases = this;
        // Player id and definitions are read in InitPayments, so it has to wait for this event.
        mainContext.EventAggregator.RegisterOnce<GameModelContext.OnInitialized>(_ => InitPayments());
    }

    public Payments? Payments { get; private set; }
    public Status ServiceStatus { get; private set; }
    public bool IsInitialized => ServiceStatus == Status.InitializationSuccessful;
    public bool IsInitializationFailed => ServiceStatus == Status.InitializationFailed;

    private void InitPayments()
    {
        // Set before Payments is created, since its callback replaces this value with success or
        // failure.
        ServiceStatus = Status.Initializing;
        var (backend, host) = (_mainContext.ThornBackend, Host.Current);
        var settings = new PaymentsSettings(
            new PaymentSystemAndroid(),
            _gameModelContext.PlayerModelReadOnly.PlayerId,
            backend.GetUrl(ThornEndpoints.Payment),
            backend.GetUrl(ThornEndpoints.PaymentSubscription)
        )
        {
            DefaultPurchasingModule = host.Get<LocalStore>(),
        };
        // The definition's id as text is the product id, and the same text is built from
        // InAppPurchaseId in Buy and ConsumePayment; change one and the products are no longer
        // found. The store's own id travels separately.
        settings.Products.AddRange(
            _gameModelContext
                .Definitions.Get<InAppPurchaseDefinition>()
                .Select(static p => new ProductDefinition(
                    $"{p.Id}",
                    ProductType.Consumable,
                    new ProductDefinition.StoreSpecificId(ProductStore.AndroidMainStore, p.AndroidStoreId)
                ))
        );
        Payments = new Payments(
            settings,
            backend,
            _mainContext.IsNetworkProcessorInjected,
            new PaymentStateTracker(_dwhService, host.Get<Preferences>(), host.Clock.Wall),
            PaymentsInitializationResult
        );
        // Reads the property at each call, so it follows Reinitialize to the new Payments and
        // yields zero once Dispose has cleared it.
        backend.SetHeartbeatAutoSendTimeCallback(() => Payments?.IsAnyPendingProduct() == true ? HeartbeatWhilePending : TimeSpan.Zero);
        // Outcomes raised before this line would find no handler. LocalStore posts its first
        // answer to the host's continuations instead of giving it inside the constructor.
        Payments.PaymentsResultCallback += OnPaymentsResultEvent;
    }

    private void PaymentsInitializationResult(IAPInitializationResult result) =>
        ServiceStatus = result.Success ? Status.InitializationSuccessful : Status.InitializationFailed;

    /// <summary>
    /// The purchase id finds the store's product, while the whole reference tells the backend what
    /// it is bought for. Without Payments the call does nothing.
    /// </summary>
    public void Buy(ReferenceId referenceId) => Payments?.BuyProductAsync($"{referenceId.InAppPurchaseId}", $"{referenceId}");

    public void ConsumePayment(ReferenceId referenceId)
    {
        Log.Debug($"referenceId:{referenceId}");
        // Comparing with true catches both a missing Payments and a product that the store does
        // not hold.
        if (Payments?.ConfirmPendingProduct($"{referenceId.InAppPurchaseId}") != true)
            Log.Error($"Cannot consume payment: {referenceId}", nameof(InAppPurchasesService));
    }

    public ProductReference GetProductReference(ReferenceId referenceId) => new(this, referenceId);

    /// <summary>Commands reach the backend, and so do purchases.</summary>
    public void NetworkProcessorInjected() => Payments?.SetBackendEnabled(true);

    /// <summary>
    /// Purchases still open come back from the store to the new Payments; waiting calls of the old
    /// one are cancelled.
    /// </summary>
    public void Reinitialize()
    {
        Dispose();
        InitPayments();
    }

    private void OnPaymentsResultEvent(PaymentsResult result)
    {
        // Both conditions count: verified payments enter the game model when the result brings the
        // server's data along.
        if (result is { Code: ResultCode.PaymentVerified, PaymentsServerData: { } payments })
            _gameModelContext.Process(new UpdateVerifiedPaymentsInput(payments), GameModelContext.CommandProcessorType.Client);
        // Pell has written about it, once
        if (result.IsError && result.ServerErrorCode != PaymentsResponseError.NothingToGive)
            ShowErrorPopup(result);
    }

    /// <summary>
    /// The log gets the full result, the player a short text. Without an error screen the log entry
    /// is all that remains.
    /// </summary>
    private void ShowErrorPopup(PaymentsResult result)
    {
        Log.Error($"{result}");
        // A known reason is translated alone. Otherwise the general text gets a number that
        // support can use: server error 12 without a reason of its own ends in "(12)", while other
        // failures show the numeric value of their result code.
        string message = ReasonOf(result) is { } key
            ? LocalizationProvider.Translate(key)
            : $"{LocalizationProvider.Translate("GUI037")} ({(result.IsServerError ? result.ServerErrorCode : (int)result.Code)})";
        _mainContext
            .ErrorScreen?.Invoke()
            .ShowInfo(message, LocalizationProvider.Translate("GUI010"), static () => { }, showRestartGameText: false);
    }

    /// <summary>In the player's language; none where only support can do something with it.</summary>
    private static string? ReasonOf(PaymentsResult result) =>
        result switch
        {
            { ServerErrorCode: >= TransportCode.TimeOut and <= TransportCode.Other } => "GUI029",
            { ServerErrorCode: PaymentsResponseError.NotForSale }
            or { Code: ResultCode.ProductUnavailable or ResultCode.InvalidProductId } => "PURCHASE_NOT_FOR_SALE",
            { ServerErrorCode: PaymentsResponseError.BadReceipt } or { Code: ResultCode.InvalidReceipt } => "PURCHASE_BAD_RECEIPT",
            { Code: ResultCode.ExistingPurchasePending } => "PURCHASE_PENDING",
            { Code: ResultCode.PaymentDeclined } => "PURCHASE_DECLINED",
            _ => null,
        };

    /// <summary>
    /// Clearing the property after the cancellation makes later calls to Buy harmless no-ops and
    /// lets Dispose run twice.
    /// </summary>
    public void Dispose()
    {
        Payments?.Dispose();
        Payments = null;
    }
}
