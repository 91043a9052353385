using System.Text.Json.Serialization;

namespace Quarrymoor.Model.Backend;

/// <summary>What the game says of a purchase: before it ("create"), and with the store's receipt after it ("verify").</summary>
public sealed record PaymentMessage(
    [property: JsonPropertyName("player_id")] string PlayerId,
    [property: JsonPropertyName("payment_system")] string PaymentSystem,
    [property: JsonPropertyName("message_type")] string MessageType,
    [property: JsonPropertyName("store_id")] string StoreId,
    [property: JsonPropertyName("amount")] string Amount,
    [property: JsonPropertyName("currency")] string Currency,
    [property: JsonPropertyName("reference_id")] string? ReferenceId = null,
    [property: JsonPropertyName("receipt")] string? Receipt = null
)
{
    public const string Create = "create",
        Verify = "verify";
}

/// <param name="Message">for the log: the game finds its words by the code</param>
public sealed record PaymentsResponseError(
    [property: JsonPropertyName("message")] string Message,
    [property: JsonPropertyName("code")] int Code
)
{
    public const int Unreadable = 10001,
        NotForSale = 10002,
        BadReceipt = 10003;

    /// <summary>It is paid, but what it was for is not in this version of the game. It waits.</summary>
    public const int NothingToGive = 10004;

    /// <summary>The player has had everything that this payment brings.</summary>
    public const int AlreadyClaimed = 10020;
}

public sealed record PaymentsServerResponseData([property: JsonPropertyName("thorn_transaction_id")] int ThornTransactionId);

public sealed record PaymentsServerResponse(
    [property: JsonPropertyName("status")] bool Status,
    [property: JsonPropertyName("error")] PaymentsResponseError? Error = null,
    [property: JsonPropertyName("data")] PaymentsServerResponseData? Data = null
);
