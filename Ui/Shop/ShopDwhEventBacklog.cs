/*
 * Measures a shop visit by server time, from construction to OnShopClosed, which sends it; the
 * shop popup makes a new one per visit.
 */
using Quarrymoor.Client.Tracking;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Shop;

/// <summary>How long one visit lasted.</summary>
public sealed class ShopDwhEventBacklog(PresentationContext context)
{
    private readonly DateTime _start = context.ServerTime;

    public void OnShopClosed()
    {
        var visit = new ShopVisitEvent();
        visit.AddRecord(context.ServerTime - _start);
        context.MainContext.EventTracking.Send(visit);
    }
}
