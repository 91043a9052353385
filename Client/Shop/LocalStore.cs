using System.Text.Json;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Values;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Shop;

/// <summary>What somebody has said on the store's sheet.</summary>
public enum StoreAnswer
{
    Yes,
    No,
    Declined,
}

/// <summary>
/// Stands for the store that a desktop does not have. It does all that a store does: it asks, signs a receipt, and keeps the purchase open
/// until the game has given what was bought, also over the end of the game. Only money it never takes: everything costs a promise.
/// </summary>
public sealed class LocalStore : IPurchasingModule, IStoreController, IHostPart
{
    /// <summary>The setting with which receipts are signed. It lies with the player's other secrets.</summary>
    public const string KeySetting = "StoreKey";

    private sealed class OpenPurchase
    {
        public string TransactionId { get; set; } = "";
        public DateTime PurchasedAt { get; set; }
    }

    private readonly Preferences _purchases = new();
    private readonly Dictionary<string, StoreProduct> _products = [];
    private Host _host = null!;
    private IStoreListener? _listener;

    public void Attach(Host host)
    {
        _host = host;
        _purchases.Attach(host);
        _purchases.Open(host.Get<Application>().DataFolder.File("store.json"), secret: true);
    }

    /// <summary>Shows the store's sheet and calls back with the answer. Without one nobody can buy anything.</summary>
    public Action<StoreProduct, Action<StoreAnswer>>? Sheet { get; set; }

    void IPurchasingModule.Initialize(IStoreListener listener, IReadOnlyList<StoreConfigurationProduct> products)
    {
        _listener = listener;
        _products.Clear();
        foreach (var p in products)
            _products[p.Id] = Product(
                p.Id,
                p.StoreIds.GetValueOrDefault(PaymentsSettings.GetStoreName(ProductStore.AndroidMainStore), p.Id),
                p.Type
            );
        _host.Continuations.Post(
            _ =>
            {
                if (_listener != listener)
                    return;
                if (_products.Count == 0)
                {
                    listener.OnInitializeFailed(InitializationFailureReason.NoProductsAvailable);
                    return;
                }
                listener.OnInitialized(this);
                // what was paid is brought back even if this version of the game does not sell it: then the player is told
                var unknown = _purchases.Keys.Except(_products.Values.Select(static p => p.StoreSpecificId));
                foreach (var product in _products.Values.Concat(unknown.Select(static id => Product(id, id))).ToList())
                    Deliver(product);
            },
            null
        );
    }

    private static StoreProduct Product(string id, string storeId, ProductType type = ProductType.Consumable) =>
        new(id, storeId, type, 0, "EUR");

    /// <summary>The price is in the language of the moment.</summary>
    public StoreProduct? Find(string productId)
    {
        if (_products.GetValueOrDefault(productId) is not { } product)
            return null;
        product.PriceText = LocalizationProvider.Translate("STORE_PROMISE");
        return product;
    }

    public void InitiatePurchase(StoreProduct product, string? payload)
    {
        var listener = _listener!;
        if (_purchases.Has(product.StoreSpecificId))
            listener.OnPurchaseFailed(product, PurchaseFailureReason.ExistingPurchasePending);
        else if (Sheet == null)
            listener.OnPurchaseFailed(product, PurchaseFailureReason.PurchasingUnavailable);
        else
            Sheet(product, answer =>
            {
                if (answer == StoreAnswer.Yes && !_purchases.Has(product.StoreSpecificId))
                {
                    _purchases.Set(
                        product.StoreSpecificId,
                        Json.Write(
                            new OpenPurchase
                            {
                                TransactionId = $"{Guid.NewGuid():N}",
                                PurchasedAt = _host.Clock.Wall.GetUtcNow().UtcDateTime,
                            }
                        )
                    );
                    _purchases.Flush();
                    if (_listener == listener)
                        Deliver(product);
                }
                else if (_listener == listener)
                    listener.OnPurchaseFailed(
                        product,
                        answer switch
                        {
                            StoreAnswer.Yes => PurchaseFailureReason.ExistingPurchasePending,
                            StoreAnswer.No => PurchaseFailureReason.UserCancelled,
                            _ => PurchaseFailureReason.PaymentDeclined,
                        }
                    );
            });
    }

    public void ConfirmPendingPurchase(StoreProduct product)
    {
        _purchases.Delete(product.StoreSpecificId);
        _purchases.Flush();
    }

    /// <summary>One that is damaged is forgotten, or nobody could ever buy the same again. It has cost nothing.</summary>
    private OpenPurchase? ReadOpen(StoreProduct product)
    {
        if (!_purchases.Has(product.StoreSpecificId))
            return null;
        try
        {
            if (Json.Read<OpenPurchase>(_purchases.Text(product.StoreSpecificId)) is { TransactionId.Length: > 0 } open)
                return open;
        }
        catch (JsonException) { }
        Log.Warning($"The purchase of {product.StoreSpecificId} cannot be read and is forgotten.", Payments.LOG_TAG);
        ConfirmPendingPurchase(product);
        return null;
    }

    private void Deliver(StoreProduct product)
    {
        if (ReadOpen(product) is not { } open)
            return;
        product.TransactionId = open.TransactionId;
        product.Receipt = Json.Write(
            new StoreReceipt(product.StoreSpecificId, open.TransactionId, open.PurchasedAt).Sign(
                _host.Get<Secrets>().Values.Text(KeySetting)
            )
        );
        _listener!.ProcessPurchase(product);
    }
}
