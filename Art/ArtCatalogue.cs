using System.Reflection;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Sound;

namespace Quarrymoor.Art;

/// <summary>Puts everything that we drew and built under its address into the catalogue of a host.</summary>
public static class ArtCatalogue
{
    /// <param name="built">the folder with the atlas and the sounds that the content builder has made</param>
    public static void AddTo(Host host, string built)
    {
        if (File.Exists(Path.Combine(built, "atlas.json"))) host.Get<Canvases>().Atlas = Atlas.Read(built);
        else host.Log.Error($"There is no content in {built}: build it first.");
        host.Get<Assets>().Add(FindShader);
        host.Get<Engine.Sound.Sounds>();
        host.Get<Assets>().Add(name => Path.Combine(built, "sounds", name + ".wav") is var file && File.Exists(file) ? SoundClip.FromWav(name, File.ReadAllBytes(file)) : null);
    }

    private static Shader? FindShader(string address)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream(address);
        return stream == null ? null : new Shader(address, new StreamReader(stream).ReadToEnd());
    }
}
