using Quarrymoor.Client.Tracking;
using Quarrymoor.Model.Definitions;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Shop;

/// <summary>How long each tab was looked at during one visit.</summary>
public sealed class ShopDwhEventBacklog(PresentationContext context, OfferCategoryEnum category)
{
    private readonly ShopVisitEvent _event = new();
    private OfferCategoryEnum _currentCategory = category;
    private DateTime _currentStart = context.ServerTime;

    public void CategoryShowed(OfferCategoryEnum category)
    {
        _event.AddRecord($"{_currentCategory}", context.ServerTime - _currentStart);
        (_currentCategory, _currentStart) = (category, context.ServerTime);
    }

    public void OnShopClosed()
    {
        CategoryShowed(_currentCategory);
        context.MainContext.EventTracking.Send(_event);
    }
}
