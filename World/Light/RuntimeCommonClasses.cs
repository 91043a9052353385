using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Light;

/// <summary>What the parts of the light and the looks of things have in common.</summary>
public static class RuntimeCommonClasses
{
    /// <summary>Between two colours a blend of them is put in, then all stand at equal distances.</summary>
    public static Gradient Create_GradientRamp(float startTime, float endTime, float customBias, params ReadOnlySpan<Vector4> colors)
    {
        var all = new List<Vector4>(colors.ToArray());
        for (int i = 0; i < all.Count - 1; i += 2)
            all.Insert(i + 1, Vector4.Lerp(all[i], all[i + 1], customBias));
        float step = all.Count > 1 ? (endTime - startTime) / (all.Count - 1) : 1;
        return new Gradient([.. all.Select((c, k) => (startTime + step * k, c))]);
    }

    /// <summary>Of everything below, level by level; what only casts shadows is left out with all below it.</summary>
    public static List<MeshRenderer> Get_Renderers(SceneObject? root)
    {
        var found = new List<MeshRenderer>();
        foreach (var thing in Walk(root, static o => !o.Name.Contains("ShadowCaster", StringComparison.Ordinal)).Skip(1))
            if (thing.Get<MeshRenderer>() is { } renderer)
                found.Add(renderer);
        return found;
    }

    /// <summary>Itself and everything below, level by level.</summary>
    public static List<SceneObject> Get_SceneObjects(SceneObject? root) => [.. Walk(root, static _ => true)];

    private static IEnumerable<SceneObject> Walk(SceneObject? root, Func<SceneObject, bool> counts)
    {
        var waiting = new Queue<SceneObject>();
        if (root != null)
            waiting.Enqueue(root);
        while (waiting.TryDequeue(out var next))
        {
            yield return next;
            foreach (var child in next.Children)
                if (counts(child))
                    waiting.Enqueue(child);
        }
    }

    /// <summary>To parts of one, such as quarters; halves go to the even neighbour.</summary>
    public static float RoundFloat(float value, float to) => MathF.Round(value * to) / to;

    public static float FloorFloat(float value, float to) => MathF.Floor(value * to) / to;

    public static float CeilFloat(float value, float to) => MathF.Ceiling(value * to) / to;
}
