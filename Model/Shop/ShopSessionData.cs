using System.Text.Json.Serialization;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Shop;

/// <summary>What is for sale to this player, and what has been bought of it.</summary>
public sealed class ShopSessionData
{
    public BasicOfferSessionData BasicShopOffer { get; internal set; } = new();
    public BasicOfferSessionData GemShopOffer { get; internal set; } = new();
    public DailyOfferSessionData? DailyOffer { get; internal set; }
    public SpecialOfferCollectionSessionData SpecialOfferCollection { get; internal set; } = new();
    public PaymentsServerData PaymentData { get; internal set; } = new();
}

public sealed class BasicOfferSessionData
{
    public List<BasicOfferItemSessionData> Items { get; internal set; } = [];
}

public sealed record BasicOfferItemSessionData(int OfferDefinitionId);

public sealed class DailyOfferSessionData
{
    public DateTime ExpireAt { get; internal set; }
    public List<DailyOfferItemSessionData> Items { get; internal set; } = [];

    /// <summary>Somebody has asked since it ended, and it was announced.</summary>
    [JsonIgnore]
    public bool Expired { get; internal set; }
}

public sealed class DailyOfferItemSessionData
{
    public int OfferDefinitionId { get; internal set; }
    public int PurchaseCount { get; internal set; }

    /// <summary>The earliest time of all when it was never bought.</summary>
    public DateTime PurchasedAt { get; internal set; }
}

public sealed class SpecialOfferCollectionSessionData
{
    public List<SpecialOfferSessionData> Offers { get; internal set; } = [];
}

public sealed class SpecialOfferSessionData
{
    public int SpecialOfferDefinitionId { get; internal set; }
    public DateTime AvailableAt { get; internal set; }
    public DateTime ExpireAt { get; internal set; }
    public DateTime? PresentedAt { get; internal set; }
    public List<SpecialOfferPack> SpecialOfferPacks { get; internal set; } = [];

    /// <summary>Somebody has asked since it ended, and it was announced.</summary>
    [JsonIgnore]
    public bool Expired { get; internal set; }
}

public sealed class SpecialOfferPack
{
    public int PurchasedCount { get; internal set; }
    public int DefinitionId { get; internal set; }
}

/// <summary>Payments that the backend knows of.</summary>
public sealed class PaymentsServerData
{
    public sealed record TransactionVO(string? ProductId, int TransactionId, string ReferenceId);

    public int PendingCount { get; internal set; }
    public DateTime ValidUntil { get; internal set; }
    public List<TransactionVO> Verified { get; internal set; } = [];
}

/// <summary>A payment that is good; its reward waits to be taken.</summary>
public sealed record VerifiedPaymentData(int TransactionId, ReferenceId ReferenceId, RewardVO Reward);
