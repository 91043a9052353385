using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Daily;

/// <summary>What came back between two starts of the game, and until when.</summary>
internal sealed class GrownLunch
{
    public DateTime Until { get; set; }
    public int Amount { get; set; }
}

/// <summary>
/// Lunch comes back with time, and a clock that goes to and fro would bring it back at once, again and again. So the backend remembers what
/// has come back lately: what the clock then takes back came too early. Up to a day's worth is forgiven, the rest is set off.
/// </summary>
internal static class GivenLunch
{
    private const int MostKept = 20,
        HoursForgiven = 24;

    public static void Listen(PlayerSession player) =>
        player.EventAggregator.Register<MaterialsModel.EnergyGeneratedEvent>(e =>
        {
            if (player.Diary.Lunch is [.., var last])
                (last.Until, last.Amount) = (player.Model.ServerTime, last.Amount + (player.IsTimeSure ? 0 : e.Amount));
        });

    /// <summary>When a game starts.</summary>
    /// <returns>false when one more bar would be more than is forgiven</returns>
    public static bool GoOn(PlayerSession player)
    {
        var (model, diary, now) = (player.Model, player.Diary, player.Model.ServerTime);
        var bar = model.EnergyBarModel;
        int forgiven = Math.Max(0, HoursForgiven * bar.GetRegenerationRatePerHour() - bar.GetCapacity()),
            early = diary.Lunch.Where(l => l.Until > now).Sum(static l => l.Amount);
        diary.EarlyLunch = Math.Min(diary.EarlyLunch + early, forgiven);
        diary.Lunch.RemoveAll(l => l.Until > now);
        diary.Lunch.Add(new() { Until = now });
        if (diary.Lunch.Count > MostKept)
            diary.Lunch.RemoveAt(0);

        int before = Held()?.Amount ?? 0;
        model.MaterialsModel.GenerateEnergy();
        player.EventAggregator.DispatchAsyncEvents();
        if (Held() is { } held)
        {
            int grown = held.Amount - before,
                tooMuch = Math.Clamp(diary.EarlyLunch + grown - forgiven, 0, grown);
            held.Amount -= tooMuch;
            diary.EarlyLunch -= tooMuch;
        }
        return diary.EarlyLunch + bar.GetCapacity() <= forgiven;

        MaterialSessionData? Held() =>
            model.MaterialsModel.Data.Materials.Find(static m => m.MaterialDefinitionId == (int)MaterialIdEnum.ENERGY);
    }
}
