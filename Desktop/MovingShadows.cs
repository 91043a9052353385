using System.Numerics;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Desktop;

/// <summary>Where the shadows of what moves may fall: the box around each, drawn out along the light.</summary>
internal sealed class MovingShadows
{
    /// <summary>They are soft, and reach a little further than what throws them.</summary>
    private static readonly Vector3 Soft = new(.2f);

    private readonly List<(Vector3 Middle, Vector3 Half)> _casters = [];
    private Vector3 _towards;

    public void Find(IReadOnlyList<MeshRenderer> all, Sun? sun)
    {
        _casters.Clear();
        if (sun == null)
            return;
        _towards = sun.Towards;
        for (int i = 0; i < all.Count; i++)
            if (all[i].IsMoving && Casts(all[i], sun.Layers))
                _casters.Add(all[i].Box);
    }

    public static bool Casts(MeshRenderer renderer, int layers) =>
        renderer.CastsShadow
        && renderer.Mesh != null
        && renderer.Materials.Count > 0
        && (layers & 1 << renderer.Object.Layer) != 0
        && renderer.Materials[0] is { CastsShadow: true, Blending: < Blending.Transparent };

    public bool Touch(Vector3 middle, Vector3 half)
    {
        for (int i = 0; i < _casters.Count; i++)
            if (Reaches(_casters[i].Middle - middle, _casters[i].Half + half + Soft))
                return true;
        return false;
    }

    /// <summary>Does a way against the light, from a box, come to one that lies so far from it?</summary>
    private bool Reaches(Vector3 away, Vector3 reach)
    {
        var (first, last) = (0f, float.MaxValue);
        for (int axis = 0; axis < 3; axis++)
        {
            float speed = _towards[axis];
            if (MathF.Abs(speed) < .0001f)
            {
                if (MathF.Abs(away[axis]) > reach[axis])
                    return false;
                continue;
            }
            float a = (away[axis] - reach[axis]) / speed,
                b = (away[axis] + reach[axis]) / speed;
            (first, last) = (MathF.Max(first, MathF.Min(a, b)), MathF.Min(last, MathF.Max(a, b)));
        }
        return first <= last;
    }
}
