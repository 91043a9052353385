/*
 * Links the store's purchase service with the popups that show it. PaymentsContext finds the
 * context's PaymentsManager or adds one on first use, and PaymentManagerBehaviour registers itself
 * there when it is created. That registration also brings the purchase service, without which
 * GetProductReference throws. On its updates the behaviour asks the model for a verified payment
 * and opens the popup that claims it.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Shop;
using Quarrymoor.Engine;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Shop;
using Quarrymoor.World;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Shop;

/// <summary>Gives the wagon's buttons what the store sells, and shows the store's sheet.</summary>
public sealed class PaymentsManager
{
    private InAppPurchasesService? _purchasesService;

    public PaymentManagerBehaviour? ActiveBehaviour { get; private set; }

    /// <summary>
    /// A later registration replaces the behaviour and the service together, and LocalStore then
    /// opens its sheet through the newer context.
    /// </summary>
    internal void RegisterBehaviour(PaymentManagerBehaviour behaviour, PresentationContext context)
    {
        (ActiveBehaviour, _purchasesService) = (behaviour, context.MainContext.InAppPurchasesService);
        context.Host.Get<LocalStore>().Sheet = (product, answer) => context.PopupManager.Open(new StoreSheet(product, answer));
    }

    /// <summary>Whoever asks for one disposes it.</summary>
    public ProductReference GetProductReference(ReferenceId referenceId) =>
        (_purchasesService ?? throw new InvalidOperationException("Nobody looks after payments yet.")).GetProductReference(referenceId);
}

public static class PaymentsContext
{
    extension(PresentationContext context)
    {
        public PaymentsManager PaymentsManager => context.Find<PaymentsManager>() ?? context.Add(new PaymentsManager());
    }
}

/// <summary>Hands over what was paid for and not taken yet, also in an earlier run, until somebody takes it.</summary>
public sealed class PaymentManagerBehaviour : ThornEngineBehavior<PresentationContext>
{
    protected override void OnCreate() => Context.PaymentsManager.RegisterBehaviour(this, Context);

    protected override void Update()
    {
        // Nothing is claimed here. While a loading popup covers the screen, the payment is left
        // for a later update.
        if (Context.GameModelContext.ShopModelReadOnly.GetNextVerifiedPayment() is { } payment && !LoadingPopupBehaviour.Covers)
            ShowClaimPopup(payment);
    }

    public static void ShowClaimPopup(VerifiedPaymentData payment)
    {
        // Update comes here again and again, so a popup that still hands something over is left to
        // finish first.
        if (Context.PopupManager.IsVisible<ShopPackReceivedPopupBehaviour>())
            return;
        var (definitions, reference) = (Context.GameModelContext.Definitions, payment.ReferenceId);
        // The table name says in which definitions PackId is to be looked up. An unknown table
        // gives null, and then no popup opens.
        IPackDefinition? pack = reference.TableName switch
        {
            PackShopDefinition.ShopReferenceIdTableName => definitions.Find<PackShopDefinition>(reference.PackId),
            PackDailyDefinition.ShopReferenceIdTableName => definitions.Find<PackDailyDefinition>(reference.PackId),
            SpecialPackDefinition.ShopReferenceIdTableName => definitions.Find<SpecialPackDefinition>(reference.PackId),
            _ => null,
        };
        if (pack != null)
            Context.PopupManager.Open(new ReceivedPack(new Offer(pack), payment.TransactionId));
    }
}
