/*
 * Folds the state behind a picture into one 64-bit number, to be compared with an earlier one.
 * Callers add the view and the scene's settings, then renderers one by one; these overloads all
 * end in the mixing step for a single ulong. The order of the calls counts, so equal scenes must
 * be added in the same order.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Desktop;

/// <summary>A number that changes with everything on which the picture of what stands still depends, but for time.</summary>
internal struct Signature
{
    public ulong Value { get; private set; }

    /// <summary>
    /// Multiplying carries a changed bit only upwards; the rotation brings the high bits down for
    /// the next round.
    /// </summary>
    public void Add(ulong value) => Value = BitOperations.RotateLeft((Value ^ value) * 0x9E3779B97F4A7C15, 29);

    /// <summary>
    /// Without the cast to uint a negative b would be sign-extended and overwrite a: (1, -1) must
    /// give 0x00000001FFFFFFFF.
    /// </summary>
    private void Add(int a, int b) => Add((ulong)(uint)a << 32 | (uint)b);

    /// <summary>
    /// Goes by identity, even where a type overrides GetHashCode; null counts as 0.
    /// </summary>
    private void Add(object? thing, int version) => Add(RuntimeHelpers.GetHashCode(thing), version);

    public void Add(Host host, Camera camera, in Matrix4x4 view)
    {
        for (int row = 0; row < 4; row++)
        for (int column = 0; column < 4; column++)
            Add(BitConverter.SingleToUInt32Bits(view[row, column]));
        Add(camera.ClearColor.GetHashCode(), host.Get<Renderers>().Version);
        if (host.Get<Suns>().Current is { } sun)
            Add(sun.Layers, sun.Texels);
        var globals = host.Get<Globals>();
        Add(globals.Features, globals.Version);
        Add(globals.Textures);
    }

    public void Add(MeshRenderer renderer)
    {
        Add(renderer, renderer.Pose);
        Add(renderer.Mesh, 0);
        for (int i = 0; i < renderer.Materials.Count; i++)
        {
            var material = renderer.Materials[i];
            Add(material, material.Version);
            Add((int)material.Blending, material.BothSides ? 1 : 0);
            Add(material.Textures);
        }
    }

    private void Add(Dictionary<string, Texture> textures)
    {
        foreach (var (_, texture) in textures)
            Add(texture, texture.Version);
    }
}
