/*
 * Fills the Assets of a host with sources that turn an address into a picture, shader, model,
 * graph, text, texture or sound. Many are functions that return null for an address that is not
 * theirs, and look at the disk only when asked. AddTo does the whole registration and takes the
 * folder of built content from its caller; Built offers one, beside the program or in the
 * repository that Find discovers. Shaders come from the resources of the assembly instead, through
 * FindShader and ReadShader.
 */
using System.Reflection;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Sounds;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Sound;
using Quarrymoor.World.Light;
using Quarrymoor.World.Location.Effects;

namespace Quarrymoor.Art;

/// <summary>Puts everything that we drew and built under its address into the catalogue of a host.</summary>
public static class ArtCatalogue
{
    /// <summary>The folder of the repository that this program runs in, or null.</summary>
    public static string? Repository { get; } = Find(AppContext.BaseDirectory) ?? Find(Environment.CurrentDirectory);

    /// <summary>What the content builder has made: beside the program, or in its repository.</summary>
    public static string Built =>
        Path.Combine(AppContext.BaseDirectory, "content") is var beside && Directory.Exists(beside)
            ? beside
            : Path.Combine(Repository ?? "", "Content", "built");

    /// <summary>
    /// Climbs from the given folder to the root and returns the first that holds the solution file,
    /// so a start in bin/Debug still ends at the top of the repository. Null when no folder above
    /// has it.
    /// </summary>
    private static string? Find(string from)
    {
        for (var at = new DirectoryInfo(from); at != null; at = at.Parent)
            if (File.Exists(Path.Combine(at.FullName, "Quarrymoor.slnx")))
                return at.FullName;
        return null;
    }

    /// <param name="built">the folder with the atlas and the sounds that the content builder has made</param>
    public static void AddTo(Host host, string built)
    {
        // Without an atlas only an error is logged and the rest is still registered; sprite
        // addresses then find null.
        if (File.Exists(Path.Combine(built, "atlas.json")))
            host.Get<Canvases>().Atlas = Atlas.Read(built);
        else
            host.Log.Error($"There is no content in {built}: build it first.");
        // a table names a picture by its own address; who shows it asks for it below the folder of its kind
        host.Get<Assets>()
            .Add(address => address.Split('/', 3) is ["Sprites", _, var named] ? host.Get<Canvases>().Atlas?.Find(named) : null);
        // Added as a method, not as a finished shader: the source is read when an address is asked
        // for.
        host.Get<Assets>().Add(FindShader);
        foreach (var template in Models.Catalogue.Templates())
            host.Get<Assets>().Add(template);
        foreach (var graph in Animations.ComicAnimations.All)
            host.Get<Assets>().Add(graph.Address, () => graph);
        foreach (
            var graph in new[]
            {
                Animations.CounterAnimations.Graph,
                Animations.CounterAnimations.Fame,
                Animations.RewardAnimations.Graph,
                Animations.BoardAnimations.Graph,
                Animations.QuestAnimations.Objective,
                Animations.QuestAnimations.Banner,
                Animations.MomentAnimations.LevelUp,
                Animations.MomentAnimations.QuestCompleted,
                Animations.MomentAnimations.LocationCompletion,
                Animations.MomentAnimations.LastTiles,
                Animations.CampAnimations.Facility,
                Animations.CampAnimations.Layer,
                Animations.CampAnimations.Kettle,
                Animations.CampAnimations.FoundPart,
                Animations.SpiritAnimations.Card,
                Animations.SpiritAnimations.Lantern,
                Animations.SpiritAnimations.Claim,
                Animations.PetAnimations.Graph,
                Animations.ShopAnimations.Item,
                Animations.ShopAnimations.SpecialOffer,
                Animations.ShopAnimations.Show,
            }
        )
            host.Get<Assets>().Add(graph.Address, () => graph);
        foreach (var (theme, chunks) in Materials.Projected)
            host.Get<FXProjectedTextureManager>().Set(theme, chunks);
        host.Get<Renderers>();
        host.Get<Engine.Sound.Sounds>();
        // The address needs exactly three parts and the last one is ignored: Localization/EN/Any
        // reads texts/en.txt. The "is var file" always matches and only gives the path a name for
        // the next condition; the sources below use it the same way.
        host.Get<Assets>()
            .Add(address =>
                address.Split('/') is ["Localization", var code, _]
                && Path.Combine(built, "texts", code.ToLowerInvariant() + ".txt") is var file
                && File.Exists(file)
                    ? ReadTexts(file)
                    : null
            );
        host.Get<Assets>()
            .Add(address =>
                address == UnlitLightSystemPresetManager.Address && Path.Combine(built, "light.json") is var file && File.Exists(file)
                    ? new TextAsset(File.ReadAllText(file))
                    : null
            );
        // The address is also the path: ground/x is read from ground/x.png under the built folder.
        host.Get<Assets>()
            .Add(address =>
                address.StartsWith("ground/", StringComparison.Ordinal)
                && Path.Combine(built, address + ".png") is var file
                && File.Exists(file)
                    ? Texture.FromFile(file)
                    : null
            );
        // An event finds its clips through these same Assets. That lookup happens only when an
        // address is asked for, so the source of the clips may be added after this one.
        host.Get<Assets>().Add(address => SoundEvents.Find(address, host.Get<Assets>().Find<SoundClip>));
        // No prefix marks a sound: whatever address has a .wav of that name in the folder is one.
        host.Get<Assets>()
            .Add(name =>
                Path.Combine(built, "sounds", name + ".wav") is var file && File.Exists(file)
                    ? SoundClip.FromWav(name, File.ReadAllBytes(file))
                    : null
            );
    }

    /// <summary>A text of several lines stands in one, with \n between them.</summary>
    private static EngineLanguageFileDefinition ReadTexts(string file) =>
        new EngineLanguageFileDefinition().RefillDictionary(
            CsvDictionaryLoader
                .Read(File.ReadAllText(file))
                .ToDictionary(static t => t.Key, static t => t.Value.Replace("\\n", "\n", StringComparison.Ordinal))
        );

    /// <summary>
    /// Lava has no source of its own: it takes that of water, with each _GW turned into _GWL, so
    /// that the two read different names and can be set apart. The shader still carries the address
    /// that was asked for. Null when there is no such resource.
    /// </summary>
    private static Shader? FindShader(string address) =>
        ReadShader(address == "lava" ? "water" : address) is not { } text
            ? null
            : new Shader(address, address == "lava" ? text.Replace("_GW", "_GWL", StringComparison.Ordinal) : text);

    /// <summary>A line "#include name" stands for the text of that shader.</summary>
    private static string? ReadShader(string name)
    {
        // The name must be exactly that of an embedded resource; otherwise the stream is null, and
        // so is the result.
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream(name);
        if (stream == null)
            return null;
        // Included texts are expanded by the same method, so they may include others, but never in
        // a circle, which would not end. The directive must stand at the very start of its line;
        // Trim also takes off a carriage return that the split leaves. An included name without a
        // resource becomes an empty line, because Join writes null as nothing.
        return string.Join(
            '\n',
            new StreamReader(stream)
                .ReadToEnd()
                .Split('\n')
                .Select(static line => line.StartsWith("#include ", StringComparison.Ordinal) ? ReadShader(line[9..].Trim()) : line)
        );
    }
}
