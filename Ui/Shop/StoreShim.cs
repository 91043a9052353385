/*
 * Answers questions about payments without a payment behind them: whatever the id, the product is
 * Available, has a fixed price text, and Buy changes nothing. The records at the end carry one id
 * each as command input.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Shop;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Shop;

// Stands for the store until it comes: nothing that it would sell is on the wagon yet.

public enum PurchaseState { Available, Processing, Blocked }

public sealed class ProductReference : IDisposable
{
    /// <summary>
    /// Handlers are not kept, since the state never changes.
    /// </summary>
    public event Action<PurchaseState>? StateChanged { add { } remove { } }
    public PurchaseState GetPurchaseState() => PurchaseState.Available;
    public string GetPriceText() => "A promise";
    public string GetPriceTextModified(float priceModifier) => "";
    public void Buy() { }
    public void Dispose() { }
}

public sealed class PaymentsManager
{
    public ProductReference GetProductReference(ReferenceId _) => new();
}

public static class PaymentsContext
{
    /// <summary>
    /// Without a manager in the context each read makes a new one; it has no state to lose.
    /// </summary>
    extension(PresentationContext context) { public PaymentsManager PaymentsManager => context.Find<PaymentsManager>() ?? new(); }
}

public sealed record SpecialOfferPresentInput(int SpecialOfferDefinitionId) : ICommandInputData;
public sealed record ClaimPaymentInput(int TransactionId) : ICommandInputData;
