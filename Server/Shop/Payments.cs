/*
 * Carries a purchase in the store from its announcement to its reward. Answer takes the game's
 * messages: Create enters a payment in the player's diary, and Verify reads the receipt and marks
 * the payment as paid. The rules from Add then push it to the player and note when it is claimed.
 * The diary holds the state of each payment and is saved by Answer, while the `once` table, common
 * to all players, keeps a receipt from counting twice.
 */
using System.Text;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Shop.BackendCommands;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Players;
using Quarrymoor.Server.Storage;
using static Quarrymoor.Model.Backend.PaymentsResponseError;

namespace Quarrymoor.Server.Shop;

/// <summary>
/// A payment goes through these in order and not back. Created stands first, so it is what a new
/// Payment has without being told.
/// </summary>
internal enum PaymentProgress
{
    Created,
    Verified,
    Claimed,
}

/// <summary>A purchase as the backend remembers it.</summary>
internal sealed class Payment
{
    public int Id { get; set; }
    public string StoreId { get; set; } = "";
    /// <summary>
    /// A ReferenceId as text, which Gives reads back. It is empty when a receipt came without an
    /// announcement, until Verify finds what the product stands for.
    /// </summary>
    public string Reference { get; set; } = "";

    /// <summary>The store's own number; empty until there is a receipt.</summary>
    public string StoreTransaction { get; set; } = "";
    public PaymentProgress Progress { get; set; }
}

/// <summary>
/// A purchase is announced, paid in the store, and comes back with a receipt. Then its reward waits for the player, who takes it with a
/// command. Each step may come again after the game was cut off, and gives nothing twice.
/// </summary>
internal sealed class Payments(Store store, PlayerSessions sessions, string storeKey)
{
    private const string Everybody = "";

    public void Add(CommandRules rules)
    {
        rules.After<ClaimPaymentInput>(
            static (player, input) =>
            {
                // An id that is not in the diary changes nothing. Once Claimed, a payment is no
                // longer pushed by the rule below.
                if (player.Diary.Payments.Find(p => p.Id == input.TransactionId) is { } paid)
                    paid.Progress = PaymentProgress.Claimed;
            }
        );
        rules.Afterwards(static player =>
        {
            // May run any number of times: what the model already lists as Verified is not pushed
            // again. A payment whose reward is missing stays in the diary and is tried the next
            // time.
            foreach (var paid in player.Diary.Payments.Where(p => p.Progress == PaymentProgress.Verified && Gives(player, p)))
                if (!player.Model.ShopModel.GetPaymentsSessionData().Verified.Exists(t => t.TransactionId == paid.Id))
                    player.Push("Payment:Verify", new VerifyPaymentData(paid.Id, paid.Reference));
        });
    }

    public PaymentsServerResponse Answer(string playerId, PaymentMessage message)
    {
        var player = sessions.Get(playerId);
        var answer =
            message.PlayerId != playerId
                ? Refuse(Unreadable, "This purchase belongs to somebody else.")
                : message.MessageType switch
                {
                    PaymentMessage.Create => Create(player, message),
                    PaymentMessage.Verify => Verify(player, message),
                    _ => Refuse(Unreadable, "Nobody understands this purchase."),
                };
        // Needed after a refusal too, since Verify may have marked a payment as paid before
        // finding that it gives nothing.
        player.Save();
        return answer;
    }

    private static PaymentsServerResponse Create(PlayerSession player, PaymentMessage message)
    {
        // The reference and the StoreId must name the same product: the store is paid for the one,
        // and the reward comes from the other.
        if (
            ReferenceId.ToReferenceId(message.ReferenceId) is not { } reference
            || ProductOf(player, message.StoreId) is not { } product
            || product.Id != reference.InAppPurchaseId
            || !IsForSale(player, reference)
        )
            return Refuse(NotForSale, "This is not for sale any more.");
        // what was announced before and never paid is forgotten
        player.Diary.Payments.RemoveAll(p => p.Progress == PaymentProgress.Created && p.StoreId == message.StoreId);
        // With the older announcements gone, this is the only Created payment for its product, and
        // so the one that Verify finds.
        return Accept(Remember(player, message.StoreId, $"{reference}"));
    }

    private PaymentsServerResponse Verify(PlayerSession player, PaymentMessage message)
    {
        if (ReadReceipt(message.Receipt) is not { } receipt || receipt.ProductId != message.StoreId)
            return Refuse(BadReceipt, "The store does not know this receipt.");
        // A receipt already in this diary skips the counting and goes on to the answer below, so a
        // game that was cut off can ask again.
        var payment = player.Diary.Payments.Find(p => p.StoreTransaction == receipt.TransactionId);
        if (payment == null)
        {
            // IsNew records the receipt as well as asking: a second call with the same one says
            // no. So the diary has to be searched first.
            if (!IsNew(receipt))
                return Refuse(AlreadyClaimed, "Somebody has had this.");
            payment = player.Diary.Payments.Find(p => p.Progress == PaymentProgress.Created && p.StoreId == receipt.ProductId)
                ?? Remember(player, receipt.ProductId, "");
            (payment.StoreTransaction, payment.Progress) = (receipt.TransactionId, PaymentProgress.Verified);
        }
        // paid, but what was announced is lost: the product still says what it was, when there is one
        if (payment.Reference.Length == 0)
            payment.Reference = $"{ReferenceOf(player, receipt.ProductId)}";
        // Claimed is tested first, so it is refused whether or not the reward still exists. A
        // payment with nothing to give is refused but stays Verified.
        return payment.Progress == PaymentProgress.Claimed ? Refuse(AlreadyClaimed, "You have had this.")
            : Gives(player, payment) ? Accept(payment)
            : Refuse(NothingToGive, "This is not in the game any more.");
    }

    /// <summary>
    /// Somebody has paid for what a newer version of the game does not have. It comes with the version that has it again.
    /// </summary>
    public static bool HasNothingToGive(PlayerSession player) =>
        player.Diary.Payments.Exists(p => p.Progress == PaymentProgress.Verified && !Gives(player, p));

    /// <summary>
    /// Worked out from the present definitions each time and not stored, so the result can change
    /// with the content.
    /// </summary>
    private static bool Gives(PlayerSession player, Payment payment) =>
        ReferenceId.ToReferenceId(payment.Reference) is { } reference
        && player.Model.ShopModel.GetRewardFromOffer(reference.PackId, reference.TableName) != null;

    private StoreReceipt? ReadReceipt(string? receipt)
    {
        try
        {
            // Text that is not base64 throws a FormatException and ends as null; other exceptions
            // go on to the caller.
            return StoreReceipt.Read(Encoding.UTF8.GetString(Convert.FromBase64String(receipt ?? "")), storeKey);
        }
        catch (FormatException)
        {
            return null;
        }
    }

    /// <summary>A receipt counts once, whoever brings it.</summary>
    private bool IsNew(StoreReceipt receipt) =>
        store.Run("INSERT OR IGNORE INTO once VALUES ($0, $1)", Everybody, $"payment {receipt.TransactionId}") > 0;

    private static bool IsForSale(PlayerSession player, ReferenceId reference)
    {
        var (shop, definitions, now) = (player.Model.ShopModel, player.Model.Definitions, player.Model.ServerTime);
        if (reference.TableName == PackShopDefinition.ShopReferenceIdTableName)
            return definitions.Find<PackShopDefinition>(reference.PackId) is { OfferPurchaseType: OfferPurchaseTypeEnum.In_App } sold
                && sold.InAppPurchaseId == reference.InAppPurchaseId;
        // Paid but not yet claimed counts as bought: with an AvailabilityCount of 1, a
        // PurchasedCount of 0 and one waiting, 0 + 1 is not below 1, and no second one is sold.
        int waiting = player.Diary.Payments.Count(p => p.Progress == PaymentProgress.Verified && p.Reference == $"{reference}");
        return reference.TableName == SpecialPackDefinition.ShopReferenceIdTableName
            && definitions.Find<SpecialPackDefinition>(reference.PackId) is { } pack
            && pack.InAppPurchaseId == reference.InAppPurchaseId
            && shop.GetSpecialOffer(reference.OfferId) is { } offer
            && offer.ExpireAt >= now
            && shop.GetSpecialPack(reference.OfferId, reference.PackId)?.PurchasedCount + waiting < pack.AvailabilityCount;
    }

    private static InAppPurchaseDefinition? ProductOf(PlayerSession player, string storeId) =>
        player.Model.Definitions.Get<InAppPurchaseDefinition>().FirstOrDefault(p => p.AndroidStoreId == storeId);

    private static ReferenceId? ReferenceOf(PlayerSession player, string storeId)
    {
        var definitions = player.Model.Definitions;
        if (ProductOf(player, storeId) is not { } product)
            return null;
        // A special pack comes first, but only when some offer holds it; otherwise the shop packs
        // are searched.
        if (
            definitions.Get<SpecialPackDefinition>().FirstOrDefault(p => p.InAppPurchaseId == product.Id) is { } pack
            && definitions.Get<OfferSpecialDefinition>().FirstOrDefault(o => o.OfferSpecialPack.Contains(pack.Id)) is { } offer
        )
            return new(pack.TableName, offer.Id, product.Id, pack.Id);
        // Null becomes empty text in Verify, which tries again when the receipt comes again. The 1
        // stands where the offer's id goes, which Gives does not read.
        return definitions.Get<PackShopDefinition>().FirstOrDefault(p => p.InAppPurchaseId == product.Id) is { } sold
            ? new(sold.TableName, 1, product.Id, sold.Id)
            : null;
    }

    private static Payment Remember(PlayerSession player, string storeId, string reference)
    {
        // The number is counted apart from the list, so that of a payment dropped by Create is not
        // given out again.
        var payment = new Payment
        {
            Id = ++player.Diary.LastPayment,
            StoreId = storeId,
            Reference = reference,
        };
        player.Diary.Payments.Add(payment);
        return payment;
    }

    private static PaymentsServerResponse Accept(Payment payment) => new(true, Data: new(payment.Id));

    private static PaymentsServerResponse Refuse(int code, string why) => new(false, new(why, code));
}
