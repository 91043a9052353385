/*
 * Keeps the unclaimed gifts in the session data in order of arrival: AddGift appends, GetGift
 * looks up by id, Claim removes.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Gifts;

public interface IReadOnlyGiftModel : IReadOnlyModel
{
    IReadOnlyList<GiftData> GetGifts();
    GiftData? GetGift(GiftId id);
}

public sealed class GiftSessionData
{
    public List<GiftData> Gifts { get; internal set; } = [];
}

public sealed record GiftData(GiftId Id, RewardVO Rewards);

/// <summary>Gifts that wait to be taken.</summary>
[Model("gift")]
public sealed class GiftModel : ModelBase<GiftSessionData>, IReadOnlyGiftModel
{
    public readonly record struct OnGiftAdded(GiftId Id) : IEvent;

    public IReadOnlyList<GiftData> GetGifts() => Data.Gifts;

    public GiftData? GetGift(GiftId id) => Data.Gifts.Find(g => g.Id == id);

    internal void AddGift(GiftData gift)
    {
        Data.Gifts.Add(gift);
        // The gift is in the list before the event goes out, so a listener can look it up by the
        // id.
        Events.TriggerAsync(new OnGiftAdded(gift.Id));
    }

    internal void Claim(GiftId id)
    {
        // An unknown id changes nothing; of several gifts with one id the first goes.
        if (GetGift(id) is { } gift)
            Data.Gifts.Remove(gift);
    }
}
