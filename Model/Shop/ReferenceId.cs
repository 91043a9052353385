using Quarrymoor.Model.Utilities;

namespace Quarrymoor.Model.Shop;

/// <summary>What a payment buys. Its text travels to the store and to the backend, and comes back with the payment.</summary>
public readonly record struct ReferenceId(string TableName, int OfferId, int InAppPurchaseId, int PackId)
{
    private const string Version = "v1";

    public ReferenceId(string referenceText)
        : this("", 0, 0, 0) =>
        this = ToReferenceId(referenceText) ?? throw new ArgumentException("referenceId is not valid!", nameof(referenceText));

    /// <summary>Null when the text cannot be understood.</summary>
    public static ReferenceId? ToReferenceId(string? referenceText) =>
        referenceText?.Split('|') is [_, var table, var offer, var pack, var purchase]
        && FormatExtensions.TryParseInt(offer, out int offerId)
        && FormatExtensions.TryParseInt(pack, out int packId)
        && FormatExtensions.TryParseInt(purchase, out int purchaseId)
            ? new ReferenceId(table, offerId, purchaseId, packId)
            : null;

    public override string ToString() => $"{Version}|{TableName}|{OfferId}|{PackId}|{InAppPurchaseId}";
}
