using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Light;
using Quarrymoor.World.Location.Effects;

namespace Quarrymoor.Art.Models.Things;

/// <summary>A colour of light, and how glass looks that has it.</summary>
internal readonly record struct GlassColor(LaserColorId Id, Tone Tone);

/// <summary>The glass of a kind of thing, in every colour that was asked for.</summary>
/// <param name="at">its middle</param>
/// <param name="build">of as many colours as it is given, or of none</param>
internal sealed class Glass(string name, Vector3 at, Action<MeshBuilder, IReadOnlyList<GlassColor>> build)
{
    private readonly Dictionary<string, Mesh> _made = [];

    public Vector3 At => at;

    public Mesh this[IReadOnlyList<LaserColorId> colors, bool burns]
    {
        get
        {
            string key = $"{name}, {string.Join(" ", colors)}{(burns ? ", lit" : "")}";
            if (_made.TryGetValue(key, out var made))
                return made;
            var builder = new MeshBuilder { Glow = burns ? .85f : .22f };
            build(builder, [.. colors.Select(c => new GlassColor(c, ToneOf(c, burns)))]);
            return _made[key] = builder.Build(key);
        }
    }

    private static Tone ToneOf(LaserColorId color, bool burns) =>
        Tone.Of(new(Vector3.Lerp(LightColors.Of(color), Vector3.One, burns ? .35f : .12f), 1));
}

/// <summary>Shows its colours at all times, and shines with the first of them while light is in it.</summary>
internal sealed class ColoredGlass : Component, IColoredGlass
{
    private SceneObject? _shine;

    public required Glass Of { get; init; }

    protected override void OnCreate() => Object.Add<MeshRenderer>(r => (r.Mesh, r.Material) = (Of[[], false], Materials.Lit));

    public void Show(IReadOnlyList<LaserColorId> colors, bool burns)
    {
        Get<MeshRenderer>()!.Mesh = Of[colors, burns];
        _shine?.Destroy();
        _shine = !burns || colors.Count == 0 ? null : Object.Add("Shine", o =>
                {
                    var color = LightColors.Of(colors[0]);
                    o.Transform.LocalPosition = Of.At;
                    o.Add<Halo>(h => (h.Color, h.Radius, h.Strength) = (color, .5f, .5f));
                    o.Add("Pool", p =>
                    {
                        p.Transform.LocalPosition = -Of.At;
                        p.Add<FakeLightHandler>(l => (l.LightRange, l.LightColor) = (1.8f, new(color * .32f, 1)));
                    });
                });
    }
}
