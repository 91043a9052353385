using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Raylib_cs;
using Shader = Quarrymoor.Engine.Rendering.Shader;

namespace Quarrymoor.Desktop;

/// <summary>
/// A shader on the graphics card, with the places of what it asks for. A card keeps the last value that anybody gave a shader,
/// so each material sets them all: what it says nothing about is zero, or a white texture.
/// </summary>
internal sealed class ShaderProgram
{
    public readonly uint Id;
    public readonly int Parts,
        View,
        Source;
    public readonly List<(string Name, int Place)> Values = [],
        Textures = [];

    /// <summary>The samplers whose textures hold for everything, with their units from 15 downward.</summary>
    public readonly List<(string Name, int Unit)> GlobalTextures = [];

    /// <summary>What it draws changes with time: all of it, or what sways.</summary>
    public readonly bool Lives,
        Sways;
    public readonly bool TakesShadows;

    public ShaderProgram(uint id, string text)
    {
        Id = id;
        TakesShadows = text.Contains("_GShadowMap", StringComparison.Ordinal);
        (Lives, Sways) = (text.Contains("_GTime", StringComparison.Ordinal), text.Contains("_GWind", StringComparison.Ordinal));
        Parts = Gl.Uniform(id, "Parts[0]");
        View = Gl.Uniform(id, "ViewProjection");
        Source = Gl.Uniform(id, "Source");
        Rlgl.EnableShader(id);
        foreach (Match uniform in Regex.Matches(text, @"uniform\s+(vec4|sampler\w+)\s+([^;]+);"))
        foreach (string name in uniform.Groups[2].Value.Split(',', StringSplitOptions.TrimEntries))
        {
            int place = Gl.Uniform(id, name);
            if (uniform.Groups[1].Value == "vec4")
                Values.Add((name, place));
            else if (name.StartsWith("_G", StringComparison.Ordinal))
            {
                int unit = 15 - GlobalTextures.Count;
                GlobalTextures.Add((name, unit));
                Gl.glUniform1i(place, unit);
            }
            else if (name != "Source")
                Textures.Add((name, place));
        }
    }

    ~ShaderProgram() => Card.Drop(CardKind.Program, Id);
}

/// <summary>
/// All shaders. Every global value of all of them stands in one buffer, which halves the cost of many draws; so a shader that
/// brings a new name has the others made anew. A broken shader is an error with its line, and a plain pink one draws instead.
/// </summary>
internal sealed unsafe class Programs(Host host)
{
    private const string Fallback =
        "#vertex\nvoid vertex() { place(position); }\n#fragment\nvoid fragment() { pixel = vec4(1., .2, .7, 1.); }\n";

    /// <summary>
    /// What reads <c>_GTime</c> is drawn every frame, and of what reads <c>_GWind</c> all that sways. <c>_GDrift</c> is for what changes so
    /// slowly that nobody sees its steps.
    /// </summary>
    private static readonly string[] BuiltIn = ["_GTime", "_GCamera", "_GScreen", "_GWind", "_GDrift"];

    /// <summary>What the library said about the shader that is being made.</summary>
    public static readonly List<string> Complaints = [];

    private readonly Dictionary<(string Address, string Features), ShaderProgram> _programs = [];
    private readonly List<string> _names = [.. BuiltIn];
    private Vector4[] _values = [];
    private uint _buffer;
    private int _uploaded = -1;

    /// <param name="inPool">it draws something that a light lies on</param>
    public ShaderProgram Get(string address, bool inPool = false)
    {
        string features = inPool ? host.Get<Globals>().FeaturesInPool : host.Get<Globals>().Features;
        if (_programs.TryGetValue((address, features), out var known))
            return known;
        var shader = host.Get<Assets>().Find<Shader>(address);
        if (shader == null)
            host.Get<Assets>().Miss("Shader", address);
        string text = shader?.Text ?? Fallback;
        if (inPool && !text.Contains(Pools.Feature, StringComparison.Ordinal))
            return _programs[(address, features)] = Get(address);
        int before = _names.Count;
        var samplers = Regex
            .Matches(text, @"uniform\s+sampler\w+\s+([^;]+);")
            .SelectMany(static m => m.Groups[1].Value.Split(',', StringSplitOptions.TrimEntries))
            .ToHashSet();
        foreach (Match name in Regex.Matches(text, @"\b_G\w+"))
            if (!samplers.Contains(name.Value) && !_names.Contains(name.Value))
                _names.Add(name.Value);
        if (_names.Count > before)
        {
            _programs.Clear();
            Upload();
        }
        return _programs[(address, features)] = Make(address, text, features);
    }

    /// <summary>Sets a built-in value for the present camera.</summary>
    public void Set(int builtIn, Vector4 value)
    {
        if (_values.Length != _names.Count)
            Array.Resize(ref _values, _names.Count);
        if (_values[builtIn] == value)
            return;
        _values[builtIn] = value;
        _uploaded = -1;
    }

    /// <summary>Brings the globals to the card, if something has changed.</summary>
    public void Upload()
    {
        var globals = host.Get<Globals>();
        if (_values.Length != _names.Count)
        {
            Array.Resize(ref _values, _names.Count);
            _uploaded = -1;
        }
        if (_uploaded != globals.Version)
        {
            for (int i = BuiltIn.Length; i < _names.Count; i++)
                _values[i] = globals[_names[i]];
            if (_buffer == 0)
                fixed (uint* id = &_buffer)
                    Gl.glGenBuffers(1, id);
            Gl.glBindBuffer(Gl.UniformBuffer, _buffer);
            fixed (Vector4* v = _values)
                Gl.glBufferData(Gl.UniformBuffer, _values.Length * 16, v, Gl.DynamicDraw);
            _uploaded = globals.Version;
        }
        Gl.glBindBufferBase(Gl.UniformBuffer, 0, _buffer);
    }

    private ShaderProgram Make(string address, string text, string features)
    {
        string common = "",
            vertex = "",
            fragment = "";
        int v = text.IndexOf("#vertex", StringComparison.Ordinal),
            f = text.IndexOf("#fragment", StringComparison.Ordinal);
        if (v >= 0 && f > v)
            (common, vertex, fragment) = (text[..v], text[(v + 7)..f], text[(f + 9)..]);
        string globals = "layout(std140) uniform Globals {\n" + string.Concat(_names.Select(n => $"vec4 {n};\n")) + "};\n";
        int line = common.Count(c => c == '\n') + 1,
            fragmentLine = text[..Math.Max(0, f)].Count(c => c == '\n') + 1;
        string vertexText = $$"""
            #version 330
            {{features}}{{globals}}
            uniform mat4 Parts[32];
            uniform mat4 ViewProjection;
            layout(location = 0) in vec3 position;
            layout(location = 1) in vec3 normal;
            layout(location = 2) in vec4 color;
            layout(location = 3) in vec2 coordinate;
            layout(location = 4) in float part;
            void place(vec3 p) { gl_Position = ViewProjection * vec4(p, 1.); }
            vec3 world(vec3 p) { return (Parts[int(part)] * vec4(p, 1.)).xyz; }
            vec3 turned(vec3 n) { return normalize(mat3(Parts[int(part)]) * n); }
            #line 1
            {{common}}
            #line {{line}}
            {{vertex}}
            void main() { vertex(); }
            """;
        string fragmentText = $$"""
            #version 330
            {{features}}{{globals}}
            out vec4 pixel;
            #line 1
            {{common}}
            #line {{fragmentLine}}
            {{fragment}}
            void main() { fragment(); }
            """;
        Complaints.Clear();
        uint id = Compile(vertexText, fragmentText);
        if (id != 0 && id != Rlgl.GetShaderIdDefault())
        {
            Attach(id);
            return new ShaderProgram(id, text);
        }
        if (text == Fallback)
            throw new InvalidOperationException("The graphics card takes no shaders.");
        // each driver has its own form: 0:9(27): error: what, or 0(9) : error C1: what
        var reason = Regex.Match(string.Join('\n', Complaints), @"\b0[:(](\d+)\b.*?\berror[^:]*: *(.+)");
        host.Log.Error(
            $"The shader {address} is broken{(reason.Success ? $" in line {reason.Groups[1].Value}: {reason.Groups[2].Value}" : ".")}"
        );
        return Make(address, Fallback, features);
    }

    private static uint Compile(string vertex, string fragment)
    {
        fixed (
            byte* v = Encoding.UTF8.GetBytes(vertex + "\0"),
                f = Encoding.UTF8.GetBytes(fragment + "\0")
        )
            return Rlgl.LoadShaderCode((sbyte*)v, (sbyte*)f);
    }

    private static void Attach(uint program)
    {
        fixed (byte* name = "Globals\0"u8)
        {
            uint block = Gl.glGetUniformBlockIndex(program, name);
            if (block != uint.MaxValue)
                Gl.glUniformBlockBinding(program, block, 0);
        }
    }
}
