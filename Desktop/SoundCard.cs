using Quarrymoor.Engine;

namespace Quarrymoor.Desktop;

/// <summary>Feeds the mixer to the loudspeakers, where there are any.</summary>
internal sealed class SoundCard : IDisposable
{
    public static SoundCard Open(Host host) => new();
    public void Dispose() { }
}
