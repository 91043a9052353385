using Quarrymoor.Server.Shop;

namespace Quarrymoor.Server.Players;

/// <summary>What only the backend remembers of somebody: how often they have done what, and on which days they were here.</summary>
internal sealed class Diary
{
    private Dictionary<string, int> _untold = [];

    public DateTime FirstDay { get; set; }
    public DateTime LastDay { get; set; }
    public Dictionary<string, int> Deeds { get; set; } = [];
    public List<Payment> Payments { get; set; } = [];
    public int LastPayment { get; set; }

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
