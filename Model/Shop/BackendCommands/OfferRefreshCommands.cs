using Quarrymoor.Model.Backend;

namespace Quarrymoor.Model.Shop.BackendCommands;

public sealed record DailyOfferRefreshData(DailyOfferSessionData DailyOfferData) : ICommandData;

/// <summary>What the wagon has today.</summary>
[BackendCommand("DailyOffer:Refresh")]
internal sealed class DailyOfferRefreshCommand : BackendCommandBase<GameModelContext, DailyOfferRefreshData>
{
    protected override void Execute(DailyOfferRefreshData data) => Context.ShopModel.SetDailyOffer(data.DailyOfferData);
}

public sealed record SpecialOfferRefreshData(SpecialOfferSessionData SpecialOffer) : ICommandData;

/// <summary>An offer that is new, or comes again: it takes the place of the old one.</summary>
[BackendCommand("SpecialOffer:Refresh")]
internal sealed class SpecialOfferRefreshCommand : BackendCommandBase<GameModelContext, SpecialOfferRefreshData>
{
    protected override void Execute(SpecialOfferRefreshData data) => Context.ShopModel.UpdateSpecialOffer(data.SpecialOffer);
}
