using Quarrymoor.Engine;
using Quarrymoor.Engine.Sound;

namespace Quarrymoor.World.Sound;

/// <summary>The two switches of the player, and sounds by their address.</summary>
public sealed class SoundManager
{
    private readonly Sounds _sounds = Host.Current.Get<Sounds>();

    public bool FxEnabled { get; set => Switch("SoundFXVolume", field = value); } = true;
    public bool MusicEnabled { get; set => Switch("MusicVolume", field = value); } = true;

    private void Switch(string group, bool on) => _sounds.SetVolume(group, on ? 0 : -80);

    public void Play(string address, float volume = 1) => _sounds.Play(address, volume);
}
