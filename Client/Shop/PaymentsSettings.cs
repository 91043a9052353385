/*
 * Holds what a purchase setup needs and turns its products into the list that
 * IPurchasingModule.Initialize takes. Products starts empty and has to be filled before
 * CreateConfigurationBuilder maps it, with GetStoreName supplying the keys of the store ids.
 * ReceiptValidator reads the receipt flags, AndroidStore and ReceiptKey.
 */
namespace Quarrymoor.Client.Shop;

public enum ProductStore
{
    AlternativeStore,
    IosStore,
    AndroidMainStore,
    DesktopStoreA,
    ThirdStore,
    DesktopStoreB,
}

public enum AndroidStore
{
    MainStore,
    AlternativeStore,
    FurtherStore,
    NotSpecified,
}

public sealed record ProductDefinition(string ProductId, ProductType Type, params ProductDefinition.StoreSpecificId[]? StoreSpecificIds)
{
    public sealed record StoreSpecificId(ProductStore Store, string ProductStoreId);
}

/// <summary>What purchases need to know: whose they are, where the backend hears of them, and what is for sale.</summary>
public sealed class PaymentsSettings(PaymentSystem paymentSystem, string playerId, string consumablesApiUrl, string subscriptionsApiUrl)
{
    public PaymentSystem PaymentSystem { get; } = paymentSystem;
    public string PlayerId { get; } = playerId;
    public string ConsumablesApiUrl { get; } = consumablesApiUrl;
    public string SubscriptionsApiUrl { get; } = subscriptionsApiUrl;
    public List<ProductDefinition> Products { get; } = [];
    public required IPurchasingModule DefaultPurchasingModule { get; init; }
    public bool IsValidateIosReceipt { get; init; }
    public bool IsValidateAndroidReceipt { get; init; }
    /// <summary>
    /// ReceiptValidator.Validate checks on Android only for MainStore, so under this default
    /// IsValidateAndroidReceipt alone starts no check.
    /// </summary>
    public AndroidStore AndroidStore { get; init; } = AndroidStore.NotSpecified;
    public int MaxRetryCount { get; init; } = 5;

    /// <summary>For a check on the device; the backend checks in any case.</summary>
    public string ReceiptKey { get; init; } = "";

    /// <summary>
    /// Products added later do not appear in a list already made. A definition without store ids
    /// gets an empty dictionary; one that names the same store twice makes ToDictionary throw.
    /// </summary>
    public IReadOnlyList<StoreConfigurationProduct> CreateConfigurationBuilder() =>
        [
            .. Products.Select(static p => new StoreConfigurationProduct(
                p.ProductId,
                p.Type,
                (p.StoreSpecificIds ?? []).ToDictionary(static s => GetStoreName(s.Store), static s => s.ProductStoreId)
            )),
        ];

    /// <summary>
    /// The name is the enum member's own, IosStore giving "IosStore", so renaming a member changes
    /// the key too.
    /// </summary>
    public static string GetStoreName(ProductStore store) =>
        store switch
        {
            ProductStore.AlternativeStore
            or ProductStore.IosStore
            or ProductStore.AndroidMainStore
            or ProductStore.DesktopStoreA
            or ProductStore.DesktopStoreB => $"{store}",
            _ => "",
        };
}
