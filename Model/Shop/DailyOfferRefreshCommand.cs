using Quarrymoor.Model.Framework;

namespace Quarrymoor.Model.Shop;

/// <summary>Asks the backend for the next daily offer. It comes with the backend's command of the same name.</summary>
public sealed record DailyOfferRefreshInput : ICommandInputData;

[Command("DailyOffer:Refresh")]
internal sealed class DailyOfferRefreshCommand : EmptyCommand<GameModelContext, DailyOfferRefreshInput>;
