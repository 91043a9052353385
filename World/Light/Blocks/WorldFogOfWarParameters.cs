using System.Numerics;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>
/// The mist over what the player does not see yet: a picture of the place from above, in which 1 is clear and 0 is covered; red
/// for what keeps its shape in the mist, green for what vanishes. It changes softly, so that a hall emerges.
/// </summary>
public sealed class WorldFogOfWarParameters : LightBlock
{
    /// <summary>Shaders are only built with it where something is covered.</summary>
    public const string Feature = "FOG_OF_WAR";
    private const int Texels = 128;
    private const float LiftTime = 1.1f;

    public bool IDirty;

    /// <summary>Each step halves the resolution: its border becomes coarser.</summary>
    public int FogOfWarLevelOfDetail = 1;

    /// <summary>True is the usual: what visions list is covered. Without it all else is.</summary>
    public bool InvertR = true,
        InvertG = true,
        InvertB = true;

    /// <summary>How soft its border is, as a part of the picture.</summary>
    public float RBlur,
        GBlur = .01f,
        BBlur = .01f;

    /// <summary>See <see cref="Soften"/>.</summary>
    public int BlurRadialIterations = 6,
        BlurDstIterations = 3;

    private Texture? _texture;
    private Vector2[] _from = [],
        _to = [],
        _seen = [];
    private float _time = 1;

    private int Side => Texels >> Math.Clamp(FogOfWarLevelOfDetail, 0, 5);

    /// <summary>Nothing is covered, or all of it is gone again.</summary>
    private bool IsClear => _time >= 1 && InvertR && InvertG && !BaseSystem.FOWHandler.FOWBlocks.Any(static b => b.IsVisible);

    /// <summary>Draws where the mist lies from now on. The first time it is there at once.</summary>
    public void Draw()
    {
        IDirty = false;
        if (!BaseSystem.UseFogOfWar)
            return;
        if (_seen.Length == 0 && InvertR && InvertG && BaseSystem.FOWHandler.FOWBlocks.Count == 0)
            return; // a place without mist
        int side = Side;
        var target = new Vector2[side * side];
        foreach (var block in BaseSystem.FOWHandler.FOWBlocks)
            if (block.IsVisible)
                foreach (var cell in block.TilePositions)
                    Cover(target, side, cell, block);
        Soften(target, side, RBlur, GBlur, BlurRadialIterations, BlurDstIterations);
        for (int i = 0; i < target.Length; i++)
            target[i] = new(InvertR ? 1 - target[i].X : target[i].X, InvertG ? 1 - target[i].Y : target[i].Y);
        bool first = _seen.Length != target.Length;
        _from = first ? target : [.. _seen];
        _to = target;
        _time = first ? 1 : 0;
        if (first)
        {
            _seen = [.. target];
            Upload();
        }
        Globals.Switch(Feature, BaseSystem.UseFogOfWar && !IsClear);
    }

    private void Cover(Vector2[] target, int side, (int X, int Z) cell, Vision.FogOfWarBlock block)
    {
        var space = BaseSystem.UvwParams;
        float half = .5f + block.VisionBorder;
        int Texel(float at, float offset, float koef) => Math.Clamp((int)MathF.Round((at + offset) * koef * side), 0, side);
        int left = Texel(cell.X - half, space.UVW_VolumeOffset.X, space.UVW_Koefs.X),
            right = Texel(cell.X + half, space.UVW_VolumeOffset.X, space.UVW_Koefs.X);
        int near = Texel(cell.Z - half, space.UVW_VolumeOffset.Z, space.UVW_Koefs.Z),
            far = Texel(cell.Z + half, space.UVW_VolumeOffset.Z, space.UVW_Koefs.Z);
        float value = block.IsSubstractive ? 0 : 1;
        for (int z = near; z < far; z++)
        for (int x = left; x < right; x++)
        {
            ref var texel = ref target[z * side + x];
            if (block.PassTypeID == 0)
                texel.X = value;
            else if (block.PassTypeID == 1)
                texel.Y = value;
        }
    }

    /// <summary>Means along lines, over and over: a border stays as wide, but becomes smoother.</summary>
    /// <param name="radial">to how many sides; from 8 on also across the corners, which makes them rounder</param>
    /// <param name="times">how often; a narrow border needs less</param>
    internal static void Soften(Vector2[] all, int side, float red, float green, int radial, int times)
    {
        int ways = radial >= 8 ? 4 : 2;
        float widest = MathF.Max(red, green) * side;
        times = Math.Clamp(times, 1, Math.Max(1, (int)(widest * widest * 2 / ways)));
        float part = side * MathF.Sqrt(4f / (ways * times));
        var sums = new Vector2[side + 1];
        for (int pass = 0; pass < times * ways; pass++)
        {
            var (dx, dz) = (pass % ways) switch
            {
                0 => (1, 0),
                1 => (0, 1),
                2 => (1, 1),
                _ => (1, -1),
            };
            bool across = dx * dz != 0;
            float length = across ? part * .7f : part;
            int reachX = (int)MathF.Round(red * length),
                reachY = (int)MathF.Round(green * length);
            if (reachX == 0 && reachY == 0)
                continue;
            for (int line = 0; line < (across ? 2 * side - 1 : side); line++)
            {
                var (x, z) =
                    line >= side ? (line - side + 1, dz > 0 ? 0 : side - 1)
                    : dx > 0 ? (0, line)
                    : (line, 0);
                int count = Math.Min(
                    dx > 0 ? side - x : side,
                    dz > 0 ? side - z
                        : dz < 0 ? z + 1
                        : side
                );
                int first = z * side + x,
                    step = dz * side + dx;
                for (int i = 0; i < count; i++)
                    sums[i + 1] = sums[i] + all[first + i * step];
                for (int i = 0; i < count; i++)
                    all[first + i * step] = new(Mean(sums, count, i, reachX).X, Mean(sums, count, i, reachY).Y);
            }
        }
    }

    private static Vector2 Mean(Vector2[] sums, int count, int at, int reach)
    {
        int from = Math.Max(0, at - reach),
            to = Math.Min(count, at + reach + 1);
        return (sums[to] - sums[from]) / (to - from);
    }

    /// <summary>A frame on the way to what was drawn last.</summary>
    public void Advance(float delta)
    {
        if (_time >= 1)
            return;
        _time = MathF.Min(1, _time + delta / LiftTime);
        float t = _time * _time * (3 - 2 * _time);
        for (int i = 0; i < _seen.Length; i++)
            _seen[i] = Vector2.Lerp(_from[i], _to[i], t);
        Upload();
        if (_time >= 1)
            Globals.Switch(Feature, BaseSystem.UseFogOfWar && !IsClear);
    }

    private void Upload()
    {
        int side = (int)MathF.Sqrt(_seen.Length);
        if (_texture == null || _texture.Width != side)
            _texture = Texture.Empty("Fog of war", side, side);
        var pixels = _texture.Pixels ?? new byte[_seen.Length * 4];
        for (int i = 0; i < _seen.Length; i++)
            (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2], pixels[i * 4 + 3]) = (
                (byte)(_seen[i].X * 255 + .5f),
                (byte)(_seen[i].Y * 255 + .5f),
                255,
                255
            );
        _texture.SetPixels(pixels);
        Globals.Set("_GFogOfWarTex", _texture);
    }

    public override void ProcessGlobals() => Globals.Switch(Feature, BaseSystem.UseFogOfWar && !IsClear);
}
