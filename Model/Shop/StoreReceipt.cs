using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Shop;

/// <summary>The store's proof of a purchase. Its signature needs a key that only the store and the backend have.</summary>
/// <param name="ProductId">as the store calls the product</param>
/// <param name="TransactionId">the store gives each once</param>
public sealed record StoreReceipt(string ProductId, string TransactionId, DateTime PurchasedAt, string Signature = "")
{
    public StoreReceipt Sign(string key) => this with { Signature = SignatureBy(key) };

    /// <returns>null when the text is no receipt, or nobody with this key has signed it</returns>
    public static StoreReceipt? Read(string text, string key)
    {
        StoreReceipt? receipt;
        try
        {
            receipt = Json.Read<StoreReceipt>(text);
        }
        catch (JsonException)
        {
            return null;
        }
        return
            key.Length > 0
            && receipt is { ProductId: not null, TransactionId: not null, Signature: { } signature }
            && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(signature), Encoding.UTF8.GetBytes(receipt.SignatureBy(key)))
            ? receipt
            : null;
    }

    private string SignatureBy(string key) =>
        Convert.ToHexStringLower(
            HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(Json.Write(this with { Signature = "" })))
        );
}
