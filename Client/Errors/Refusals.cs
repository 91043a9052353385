using Quarrymoor.Engine;

namespace Quarrymoor.Client.Errors;

/// <summary>What stays of refused commands from one run of the game to the next in the same window.</summary>
public sealed class Refusals : IHostPart
{
    public bool WasTold { get; set; }

    /// <summary>Somebody tries things out of which the backend knows nothing.</summary>
    public bool AreExpected { get; set; }

    public void Attach(Host host) { }
}
