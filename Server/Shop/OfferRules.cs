/*
 * Fills the wagon's lists, brings new offers at their time and says whether a purchase is allowed.
 * Add ties this to the commands: rules before a purchase look it up in the player's shop, rules
 * after other commands start an offer for what has just happened, and a last rule renews the day
 * and brings what has become due. LoadWagon writes to the shop itself when a game starts, while
 * later offers go through player.Push. Fits holds the limits of level, fame and act for all of
 * them.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Shop.BackendCommands;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Daily;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Shop;

/// <summary>
/// What Pell has on the wagon: some things always, some for a day, and now and then something special, when it helps. A special offer
/// that nobody took comes back after a pause (its `repetitive`, in days); one that was taken does not.
/// </summary>
internal static class OfferRules
{
    /// <summary>
    /// Compared as text with the TriggerType of the offers, so they must match the content letter
    /// for letter.
    /// </summary>
    private const string Location = "location",
        Notification = "notification",
        ActOpened = "act_opened",
        Level = "level",
        QuestCompleted = "quest_completed";

    /// <summary>The game's clock may differ a little from ours.</summary>
    private static readonly TimeSpan Doubt = TimeSpan.FromMinutes(1);

    public static void Add(CommandRules rules)
    {
        // Only what LoadWagon put into the two lists can be bought; the limits are not checked
        // again here.
        rules.Before<BasicShopOfferInput>(
            static (player, input) =>
                player.Model.ShopModel.Data is var shop
                && shop.BasicShopOffer.Items.Concat(shop.GemShopOffer.Items)
                    .Any(i => i.OfferDefinitionId == input.BasicShopOfferDefinitionId)
        );
        // Never bought, or long enough ago with two seconds of grace: with a RepeatPeriod of 3600
        // it may be bought again after 3598 seconds. An item that is not in the current offer
        // gives no.
        rules.Before<DailyOfferInput>(
            static (player, input) =>
                player.Model.ShopModel.GetDailyOffer()?.Items.Find(i => i.OfferDefinitionId == input.DailyOfferDefinitionId) is { } item
                && (
                    item.PurchasedAt == default
                    || player.Model.ServerTime - item.PurchasedAt + TimeSpan.FromSeconds(2)
                        >= TimeSpan.FromSeconds(player.Model.Definitions.Get<PackDailyDefinition>(item.OfferDefinitionId).RepeatPeriod)
                )
        );
        // Offers end at midnight, so more than 23:59 hours left means that the day is under a
        // minute old or was brought early. At 00:00:30 the offer is sent again, at 00:02 it is
        // not.
        rules.After<DailyOfferInput>(
            static (player, _) =>
            {
                // a new day has just begun here: the game may have bought from yesterday's
                if (
                    player.Model.ShopModel.GetDailyOffer() is { } today
                    && today.ExpireAt - player.Model.ServerTime > TimeSpan.FromDays(1) - Doubt
                )
                    player.Push("DailyOffer:Refresh", new DailyOfferRefreshData(today));
            }
        );
        rules.After<DailyOfferRefreshInput>(static (player, _) => BringDay(player, isAsked: true));
        rules.After<SpecialOfferGenerateForOutOfEnergyInput>(static (player, _) => Offer(player, OfferSpecialDefinition.OutOfEnergy));
        rules.After<SpecialOfferGenerateFromLocationInput>(static (player, _) => Offer(player, Location));
        rules.After<SpecialOfferGenerateForClientNotificationInput>(
            static (player, input) => Offer(player, Notification, input.NotificationType)
        );
        // One id that MaterialIdEnum does not name is enough; an empty list brings nothing.
        rules.After<SpecialOfferGenerateForMissingMaterialInput>(
            static (player, input) =>
            {
                if (input.Values.Exists(static id => !Enum.IsDefined((MaterialIdEnum)id)))
                    Offer(player, OfferSpecialDefinition.MissingMaterial);
            }
        );
        rules.Afterwards(static player =>
        {
            BringDay(player, isAsked: false);
            // An offer that needed a trigger the first time comes back from here without one, once
            // its pause is over. Unlike Offer, this brings all that are due, not just the first.
            foreach (var offer in player.Model.Definitions.Get<OfferSpecialDefinition>())
                if ((IsMoment(player, offer) || player.Model.ShopModel.GetSpecialOffer(offer.Id) != null) && IsDue(player, offer))
                    Bring(player, offer);
        });
    }

    /// <summary>When a game starts: what is always for sale, and nothing that is written about no longer.</summary>
    public static void LoadWagon(PlayerSession player)
    {
        var (shop, rows) = (player.Model.ShopModel.Data, player.Model.Definitions);
        shop.DailyOffer?.Items.RemoveAll(i => rows.Find<PackDailyDefinition>(i.OfferDefinitionId) == null);
        // An offer goes if its row or one of its packs is gone. IsDue then finds no earlier offer,
        // so one whose row remains may come again without a pause, with its present packs.
        shop.SpecialOfferCollection.Offers.RemoveAll(o =>
            rows.Find<OfferSpecialDefinition>(o.SpecialOfferDefinitionId) is not { } offer
            || !o.SpecialOfferPacks.TrueForAll(p =>
                offer.OfferSpecialPack.Contains(p.DefinitionId) && rows.Find<SpecialPackDefinition>(p.DefinitionId) != null
            )
        );
        // A lookup gives an empty sequence for a missing key, so a list may be empty but not null.
        var all = player
            .Model.Definitions.Get<PackShopDefinition>()
            .Where(p => Fits(player, p))
            .ToLookup(static p => p.OfferCategory == OfferCategoryEnum.Gems, static p => new BasicOfferItemSessionData(p.Id));
        (shop.BasicShopOffer.Items, shop.GemShopOffer.Items) = ([.. all[false]], [.. all[true]]);
    }

    /// <param name="isAsked">the game has found the old offer over, and shows nothing until there is an answer</param>
    private static void BringDay(PlayerSession player, bool isAsked)
    {
        GivenDays.GoOn(player);
        var (now, today) = (player.Model.ServerTime, player.Model.ShopModel.GetDailyOffer());
        // When the game asks, the offer counts as over a minute early. If it still has longer to
        // run, the same one is sent again.
        if (today != null && now < (isAsked ? today.ExpireAt - Doubt : today.ExpireAt))
        {
            if (isAsked)
                player.Push("DailyOffer:Refresh", new DailyOfferRefreshData(today));
            return;
        }
        // An offer renewed early runs on from the end of the old one. If that ends as Tuesday
        // begins and the game asks on Monday at 23:59:30, the new one lasts until Tuesday is over;
        // reckoned from now it would end in 30 seconds.
        player.Push(
            "DailyOffer:Refresh",
            new DailyOfferRefreshData(
                new()
                {
                    ExpireAt = (today == null || now >= today.ExpireAt ? now : today.ExpireAt).Date.AddDays(1),
                    Items =
                    [
                        .. player
                            .Model.Definitions.Get<PackDailyDefinition>()
                            .Where(p => Fits(player, p))
                            .Select(static p => new DailyOfferItemSessionData { OfferDefinitionId = p.Id }),
                    ],
                }
            )
        );
    }

    private static void Offer(PlayerSession player, string trigger, int about = 0)
    {
        // The first one that passes is brought and no other. An offer without a Segment takes any
        // `about`; one with Segment 3 needs an `about` of 3.
        foreach (var offer in player.Model.Definitions.Get<OfferSpecialDefinition>())
            if (offer.TriggerType == trigger && (offer.Segment is null or "" || offer.Segment == $"{about}") && IsDue(player, offer))
            {
                Bring(player, offer);
                return;
            }
    }

    /// <summary>Some come when the player has got somewhere; the limits of the offer say where.</summary>
    private static bool IsMoment(PlayerSession player, OfferSpecialDefinition offer) =>
        offer.TriggerType switch
        {
            ActOpened or Level => true,
            QuestCompleted => DayRules.IsDone(player, int.Parse(offer.Segment)),
            _ => false,
        };

    private static bool IsDue(PlayerSession player, OfferSpecialDefinition offer)
    {
        var now = player.Model.ServerTime;
        if (
            !Fits(player, offer.MinLevel, offer.MaxLevel, offer.MinFame, offer.MaxFame, offer.MinAct, offer.MaxAct)
            || now < offer.DateFrom
            || offer.DateTo != default && now > offer.DateTo
        )
            return false;
        var shop = player.Model.ShopModel;
        // Due if it is not in the shop yet. Otherwise Repetitive must be above 0: with 3, an offer
        // that ended on Monday at noon can return on Thursday at noon. One that still runs is not
        // due, so a repeated trigger does not prolong it.
        return shop.GetSpecialOffer(offer.Id) is not { } last
            || offer.Repetitive > 0
                && now >= last.ExpireAt.AddDays(offer.Repetitive)
                && last.SpecialOfferPacks.TrueForAll(p => shop.IsAvailablePurchaseCount(offer.Id, p.DefinitionId));
    }

    private static void Bring(PlayerSession player, OfferSpecialDefinition offer)
    {
        // ActivationDelay is in seconds, Duration in ticks of 100 nanoseconds. At 12:00, with no
        // delay and a Duration of 36,000,000,000, the offer runs from 11:59 to 13:00: Doubt moves
        // the start only.
        var from = player.Model.ServerTime.AddSeconds(offer.ActivationDelay);
        player.Push(
            "SpecialOffer:Refresh",
            new SpecialOfferRefreshData(
                new()
                {
                    SpecialOfferDefinitionId = offer.Id,
                    AvailableAt = from - Doubt,
                    ExpireAt = from.AddTicks(offer.Duration),
                    SpecialOfferPacks = [.. offer.OfferSpecialPack.Select(static id => new SpecialOfferPack { DefinitionId = id })],
                }
            )
        );
    }

    private static bool Fits(PlayerSession player, OfferDefinitionBase pack) =>
        pack.AvailableFrom <= player.Model.ServerTime
        && Fits(player, pack.MinLevel, pack.MaxLevel, pack.MinFame, pack.MaxFame, pack.MinAct, pack.MaxAct);

    /// <summary>A limit of 0 is none.</summary>
    private static bool Fits(PlayerSession player, int minLevel, int maxLevel, int minFame, int maxFame, int minAct, int maxAct)
    {
        // Both ends belong to the range: limits 5 and 8 let 5 to 8 through, 5 and 0 everything
        // from 5 up.
        static bool Is(int value, int min, int max) => value >= min && (max == 0 || value <= max);
        return Is(player.Model.PlayerModelReadOnly.Level, minLevel, maxLevel)
            && Is(player.Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME), minFame, maxFame)
            && Is(player.Model.QuestsModelReadOnly.GetAct().Id.Id, minAct, maxAct);
    }
}
