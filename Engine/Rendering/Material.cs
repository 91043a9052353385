using System.Numerics;

namespace Quarrymoor.Engine.Rendering;

public enum Blending
{
    Solid,
    CutOut,
    Transparent,
    Additive,

    /// <summary>Drawn after all else, so that also light is seen through it, but nothing that lies inside it.</summary>
    Glass,
}

/// <summary>The text of a program for the graphics card: common parts, then <c>#vertex</c>, then <c>#fragment</c>.</summary>
public sealed record Shader(string Name, string Text);

/// <summary>
/// How a surface is drawn: a shader with its values. Shared by everything that uses it, unless a renderer has made its own.
/// </summary>
public sealed class Material(string shader)
{
    private readonly Dictionary<string, Vector4> _values = [];
    private readonly Dictionary<string, Texture> _textures = [];

    /// <summary>The address of the shader.</summary>
    public string Shader { get; } = shader;

    /// <summary>Smaller ones are drawn first; transparent things come after solid ones whatever stands here.</summary>
    public int Queue { get; set; }
    public Blending Blending { get; set; }
    public bool WritesDepth { get; set; } = true;
    public bool TestsDepth { get; set; } = true;
    public bool BothSides { get; set; }
    public bool CastsShadow { get; set; } = true;

    /// <summary>Grows with every change.</summary>
    public int Version { get; private set; }

    /// <summary>For who draws; the dictionaries themselves, since a walk over them then costs no memory.</summary>
    public Dictionary<string, Vector4> Values => _values;
    public Dictionary<string, Texture> Textures => _textures;

    public Vector4 this[string name]
    {
        get => _values.GetValueOrDefault(name);
        set
        {
            _values[name] = value;
            Version++;
        }
    }

    public void Set(string name, float value) => this[name] = new(value, 0, 0, 0);

    public void Set(string name, int value) => this[name] = new(value, 0, 0, 0);

    public void Set(string name, Texture texture)
    {
        _textures[name] = texture;
        Version++;
    }

    /// <param name="shader">another one that takes the same values</param>
    public Material Copy(string? shader = null)
    {
        var copy = new Material(shader ?? Shader)
        {
            Queue = Queue,
            Blending = Blending,
            WritesDepth = WritesDepth,
            TestsDepth = TestsDepth,
            BothSides = BothSides,
            CastsShadow = CastsShadow,
        };
        foreach (var (name, value) in _values)
            copy._values[name] = value;
        foreach (var (name, texture) in _textures)
            copy._textures[name] = texture;
        return copy;
    }
}

/// <summary>Values that hold for every shader at once; the last one wins. What no shader uses is only stored.</summary>
public sealed class Globals : IHostPart
{
    private readonly Dictionary<string, Vector4> _values = [];
    private readonly Dictionary<string, Texture> _textures = [];
    private readonly SortedSet<string> _features = new(StringComparer.Ordinal);

    public IReadOnlyDictionary<string, Vector4> Values => _values;
    public Dictionary<string, Texture> Textures => _textures;

    /// <summary>Grows with every change.</summary>
    public int Version { get; private set; }

    public Vector4 this[string name]
    {
        get => _values.GetValueOrDefault(name);
        set
        {
            if (_values.TryGetValue(name, out var old) && old == value)
                return;
            _values[name] = value;
            Version++;
        }
    }

    public void Set(string name, float value) => this[name] = new(value, 0, 0, 0);

    public void Set(string name, Vector3 value, float w = 0) => this[name] = new(value, w);

    public void Set(string name, Texture texture)
    {
        _textures[name] = texture;
        Version++;
    }

    /// <summary>What shaders are built with at the moment, as lines of their text: they pay only for what a place has.</summary>
    public string Features { get; private set; } = "";

    /// <summary>The same for what a light lies on: see <see cref="Pools"/>.</summary>
    public string FeaturesInPool { get; private set; } = $"#define {Pools.Feature}\n";

    /// <summary>A shader asks for a feature with <c>#ifdef</c>.</summary>
    public void Switch(string feature, bool on)
    {
        if (on ? !_features.Add(feature) : !_features.Remove(feature))
            return;
        Features = string.Concat(_features.Select(static f => $"#define {f}\n"));
        FeaturesInPool = $"{Features}#define {Pools.Feature}\n";
    }

    public void Attach(Host host) { }
}
