using System.Text.Json.Serialization;
using Quarrymoor.Server.Daily;
using Quarrymoor.Server.Shop;

namespace Quarrymoor.Server.Players;

/// <summary>What only the backend remembers of somebody: how often they have done what, and on which days they were here.</summary>
internal sealed class Diary
{
    private Dictionary<string, int> _untold = [];

    public DateTime FirstDay { get; set; }
    public DateTime LastDay { get; set; }

    /// <summary>By how many the first one was found to have been earlier.</summary>
    public int DaysBefore { get; set; }

    /// <summary>How many days there have been, and how many of them too early, since the clock was ahead.</summary>
    public int DaysGiven { get; set; }
    public int DaysTooEarly { get; set; }
    public GivenDay Today { get; set; } = new();

    /// <summary>The last run of the machine, when that began by the clock of then, and whether a day has come in it.</summary>
    public string Run { get; set; } = "";
    public DateTime RunBegan { get; set; }
    public bool HasRunBroughtDay { get; set; }

    /// <summary>What a clock without a battery lacked the last time.</summary>
    public TimeSpan ClockLacks { get; set; }

    /// <summary>Somebody has stopped playing for some hours, and started again.</summary>
    public bool HasComeBack { get; set; }

    /// <summary>When somebody was welcomed back, and how often that was too early, since the clock was wrong.</summary>
    public List<DateTime> Welcomes { get; set; } = [];
    public int EarlyWelcomes { get; set; }

    /// <summary>Where the clock was before somebody set it back, until a new day comes.</summary>
    public DateTime SetBackFrom { get; set; }
    public List<GrownLunch> Lunch { get; set; } = [];
    public int EarlyLunch { get; set; }
    public Dictionary<string, int> Deeds { get; set; } = [];
    public List<Payment> Payments { get; set; } = [];
    public int LastPayment { get; set; }

    [JsonIgnore]
    public DateTime LastSeen => Lunch is [.., var last] && last.Until > LastDay ? last.Until : LastDay;

    public void Add(string deed, int times = 1)
    {
        Deeds[deed] = Deeds.GetValueOrDefault(deed) + times;
        _untold[deed] = _untold.GetValueOrDefault(deed) + times;
    }

    /// <summary>What has been added since somebody last asked.</summary>
    public Dictionary<string, int> TakeUntold()
    {
        var untold = _untold;
        _untold = [];
        return untold;
    }
}
