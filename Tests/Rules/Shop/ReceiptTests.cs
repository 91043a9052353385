/*
 * Plays a store's customer against a test backend and checks which payment requests and receipts
 * it accepts. Orders and signed receipts are posted as raw payment messages, and the error code of
 * the answer is compared, 0 standing for accepted. What was accepted reaches the player's model
 * only with a heartbeat, and is then taken by a claim command. The steps of the long test build on
 * each other, so their order matters.
 */
using System.Text;
using Quarrymoor.Client.Backend;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Values;
using Quarrymoor.Rules.Backend;
using Xunit;
using static Quarrymoor.Model.Backend.PaymentsResponseError;

namespace Quarrymoor.Rules.Shop;

/// <summary>Somebody writes receipts, and commands of the wagon, that no store and no game would send.</summary>
public sealed class ReceiptTests
{
    private const string Key = "only the two know it";
    /// <summary>
    /// One moment for all receipts, so that two of them differ only in what a case changes.
    /// </summary>
    private static readonly DateTime Today = new(2030, 5, 1, 0, 0, 0, DateTimeKind.Utc);

    [Fact]
    public async Task OnlyWhatTheStoreHasSignedCountsAndOnlyOnce()
    {
        await using var backend = new TestBackend { StoreKey = Key };
        // Lifts the level condition, so that players who have just begun can be offered the packs
        // ordered below.
        backend.ChangeContent("UPDATE offer_special SET min_level = 0");
        await backend.Start();
        using var player = new TestClient(backend.Server.ApiUrl, "one").Play();
        using var other = new TestClient(backend.Server.ApiUrl, "two").Play();

        int Create(TestClient who, string reference, string product = "promise4") =>
            Ask(who, new(Name(who), "PS", "create", product, "0.00", "EUR", reference));
        int Verify(TestClient who, StoreReceipt receipt, string product = "promise4") =>
            Ask(
                who,
                new(
                    Name(who),
                    "PS",
                    "verify",
                    product,
                    "0.00",
                    "EUR",
                    Receipt: Convert.ToBase64String(Encoding.UTF8.GetBytes(Json.Write(receipt)))
                )
            );
        // The signature is made over the contents. A copy made by "with" keeps the old signature
        // and so no longer fits once the transaction is another.
        var good = new StoreReceipt("promise4", "a1", Today).Sign(Key);

        Assert.Equal(
            [NotForSale, NotForSale, NotForSale, NotForSale, 0],
            new[]
            {
                Create(player, "nonsense"),
                Create(player, "v1|offer_special_pack|4|4|4", "promise3"), // another product
                Create(player, "v1|offer_special_pack|1|1|1", "promise1"), // nobody was offered that
                Create(player, "v1|offer_shop|1|3|4"), // that costs lampstones
                Create(player, "v1|offer_special_pack|4|4|4"),
            }
        );
        // The last receipt is signed correctly but sent along with another product. None of the
        // four uses up transaction a1, which is accepted further down.
        Assert.Equal(
            [BadReceipt, BadReceipt, BadReceipt, BadReceipt],
            new[]
            {
                Verify(player, good with { Signature = "" }),
                Verify(player, new StoreReceipt("promise4", "a1", Today).Sign("another key")),
                Verify(player, good with { TransactionId = "a2" }),
                Verify(player, good, "promise3"),
            }
        );
        Assert.Null(Next(player));
        Assert.False(player.Run(new ClaimPaymentInput(1)));
        // Run already refuses in the client, so the command is sent past it to make the backend
        // decide. Next then brings it there, which is why the log is read only afterwards.
        player.Backend.SendCommand(new CommandData { Command = "Payment:Claim", Parameters = new ClaimPaymentInput(1) });
        Assert.Null(Next(player));
        Assert.Single(backend.Log.Lines, static l => l.EndsWith("Payment:Claim was refused."));

        // A repeat by the same player before the claim is answered with 0 but adds no second
        // payment: after one claim nothing is waiting.
        Assert.Equal([0, 0, AlreadyClaimed], new[] { Verify(player, good), Verify(player, good), Verify(other, good) });
        Assert.Null(Next(other));
        Assert.True(player.Run(new ClaimPaymentInput(Next(player)!.TransactionId)));
        Assert.Null(Next(player));
        Assert.Equal(AlreadyClaimed, Verify(player, good));

        // nobody knows any more what was paid for: it waits, and there is a letter about it
        var unknown = new StoreReceipt("promise99", "b1", Today).Sign(Key);
        Assert.Equal([NothingToGive, NothingToGive], new[] { Verify(player, unknown, "promise99"), Verify(player, unknown, "promise99") });
        Assert.Null(Next(player));
        Assert.Contains(player.Model.MessageBoardModelReadOnly.GetMessages(), static m => m.Id.Id == "LETTER_PARCEL");
    }

    /// <summary>Without a key nobody can have signed anything, not even with an empty one.</summary>
    [Fact]
    public void ABackendWithoutAStoreBelievesNoReceipt() =>
        Assert.Null(StoreReceipt.Read(Json.Write(new StoreReceipt("promise4", "a1", Today).Sign("")), ""));

    private static string Name(TestClient who) => who.Backend.GetSessionData()!.PlayerId;

    private static VerifiedPaymentData? Next(TestClient who)
    {
        // The model learns of a payment only through the heartbeat's answer, so this has to be
        // sent and settled before reading. Null means that nothing waits.
        who.Backend.ForceHeartbeat();
        who.Settle();
        return who.Model.ShopModelReadOnly.GetNextVerifiedPayment();
    }

    /// <returns>the code of the refusal, 0 without one</returns>
    private static int Ask(TestClient who, PaymentMessage message)
    {
        var answer = who.Do(() =>
            who.Backend.RequestSender.SendRawAsync(RequestData.Post(who.Backend.GetUrl(ThornEndpoints.Payment), message))
        );
        return Json.Read<PaymentsServerResponse>(answer.Data)!.Error?.Code ?? 0;
    }
}
