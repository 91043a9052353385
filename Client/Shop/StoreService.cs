namespace Quarrymoor.Client.Shop;

// A platform's store, as the game speaks with it.

public enum ProductType
{
    Consumable,
    NonConsumable,
    Subscription,
}

public enum InitializationFailureReason
{
    PurchasingUnavailable,
    NoProductsAvailable,
    AppNotKnown,
}

public enum PurchaseFailureReason
{
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
    Unknown,
}

/// <summary>Something that the store sells.</summary>
/// <param name="Id">the game's name for it</param>
/// <param name="StoreSpecificId">the store's name for it</param>
/// <param name="Price">the number alone</param>
public sealed record StoreProduct(string Id, string StoreSpecificId, ProductType Type, decimal Price, string Currency)
{
    /// <summary>What people read.</summary>
    public string PriceText { get; internal set; } = "";

    /// <summary>Of the purchase that is open; empty without one.</summary>
    public string Receipt { get; internal set; } = "";
    public string TransactionId { get; internal set; } = "";
}

public interface IStoreController
{
    StoreProduct? Find(string productId);
    void InitiatePurchase(StoreProduct product, string? payload);

    /// <summary>The game has given what was paid for: the purchase is over.</summary>
    void ConfirmPendingPurchase(StoreProduct product);
}

/// <summary>Hears from the store, always on the main thread.</summary>
public interface IStoreListener
{
    void OnInitialized(IStoreController controller);
    void OnInitializeFailed(InitializationFailureReason reason);

    /// <summary>Paid just now, or in an earlier run and still open. It stays open until it is confirmed.</summary>
    void ProcessPurchase(StoreProduct product);
    void OnPurchaseFailed(StoreProduct product, PurchaseFailureReason reason);
}

/// <summary>Where purchases begin: a store starts with the products that the game wants to sell.</summary>
public interface IPurchasingModule
{
    void Initialize(IStoreListener listener, IReadOnlyList<StoreConfigurationProduct> products);
}

/// <param name="StoreIds">its name in each store that has one of its own</param>
public sealed record StoreConfigurationProduct(string Id, ProductType Type, IReadOnlyDictionary<string, string> StoreIds);
