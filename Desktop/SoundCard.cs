using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Sound;
using Raylib_cs;

namespace Quarrymoor.Desktop;

/// <summary>
/// Feeds the mixer to the loudspeakers. Without a sound card some calls of the library crash, so they are made only where there is one.
/// </summary>
internal sealed unsafe class SoundCard : IDisposable
{
    private static Mixer? _mixer;
    private readonly Sounds _sounds;

    private SoundCard(Sounds sounds) => _sounds = sounds;

    private static bool Exists =>
        !OperatingSystem.IsLinux()
        || Directory.Exists("/dev/snd")
        || Environment.GetEnvironmentVariable("PULSE_SERVER") != null
        || File.Exists(Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/", "pulse/native"));

    public static SoundCard Open(Host host)
    {
        var card = new SoundCard(host.Get<Sounds>());
        if (Exists && !Raylib.IsAudioDeviceReady())
            Raylib.InitAudioDevice();
        if (!Exists || !Raylib.IsAudioDeviceReady())
        {
            host.Log.Warning("There is no sound card: the game is silent.");
            return card;
        }
        _mixer = card._sounds.Mixer;
        var stream = Raylib.LoadAudioStream(Mixer.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.SetAudioStreamVolume(stream, 1 / .6875f); // a centred stream is played at 0.6875
        Raylib.PlayAudioStream(stream);
        card._sounds.HasCard = true;
        return card;
    }

    /// <summary>On the sound thread, up to 480 samples a call.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* buffer, uint frames) => _mixer?.Render(new Span<float>(buffer, (int)frames * 2));

    public void Dispose()
    {
        if (!_sounds.HasCard)
            return;
        _mixer = null;
        Raylib.CloseAudioDevice();
        _sounds.HasCard = false;
    }
}
