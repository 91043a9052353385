using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World;

public static class SceneObjectUtils
{
    public static void CopyPositionAndRotation(this Transform transform, Transform source) =>
        transform.SetWorld(source.Position, source.Rotation, transform.WorldScale);
}

/// <summary>Ways through the tree, and what it covers.</summary>
public static class TransformExtensions
{
    /// <summary>Its own switch counts, whatever stands above; -1 without any.</summary>
    public static int GetFirstActiveChildIndex(this Transform transform)
    {
        var children = transform.Object.Children;
        for (int i = 0; i < children.Count; i++)
            if (children[i].Active)
                return i;
        return -1;
    }

    /// <summary>Adds all that stands below: each child with its own before the next one.</summary>
    public static void GetAllChildren(this Transform transform, List<Transform> list)
    {
        foreach (var child in transform.Object.Children)
        {
            list.Add(child.Transform);
            child.Transform.GetAllChildren(list);
        }
    }

    /// <summary>The same as names from here down, each behind <paramref name="path"/>: A, A/C, B.</summary>
    public static void GetAllChildrenPaths(this Transform transform, List<string> list, string path = "")
    {
        foreach (var child in transform.Object.Children)
        {
            list.Add(path + child.Name);
            child.Transform.GetAllChildrenPaths(list, $"{path}{child.Name}/");
        }
    }

    /// <summary>From the top of the scene: /Root/A.</summary>
    public static string GetPath(this Transform transform) => $"/{transform.Object.Path}";

    /// <summary>From below another one; from the top when it does not stand below that.</summary>
    public static string GetRelativePath(this Transform transform, Transform ancestor)
    {
        string path = "";
        for (var at = transform; at != null; at = at.Parent)
        {
            if (at == ancestor && path != "")
                return path;
            path = $"/{at.Object.Name}{path}";
        }
        return transform.GetPath();
    }

    /// <summary>The box around everything that is drawn here and below; empty without anything.</summary>
    public static (Vector3 Middle, Vector3 Half) GetBounds(this Transform transform)
    {
        Vector3 low = new(float.MaxValue),
            high = new(float.MinValue);
        foreach (var renderer in transform.Object.AllBelow<MeshRenderer>(inactive: true))
        {
            if (!renderer.Enabled)
                continue;
            var (middle, half) = renderer.Box;
            (low, high) = (Vector3.Min(low, middle - half), Vector3.Max(high, middle + half));
        }
        return low.X > high.X ? default : ((low + high) / 2, (high - low) / 2);
    }

    /// <summary>Where <paramref name="to"/> has to be anchored to lie with its middle on that of <paramref name="from"/>.</summary>
    public static Vector2 FromToUiRect(RectTransform from, RectTransform to)
    {
        var way = to.Parent!.PointIn(new(from.Center, 0)) - to.Parent.PointIn(new(to.Center, 0));
        return to.AnchoredPosition + new Vector2(way.X, way.Y);
    }
}

/// <summary>Values of materials that may be missing, or may not know them: then nothing happens.</summary>
public static class MaterialUtils
{
    public static float GetMaterialValue(Material? material, string property, float defaultValue) =>
        material?.Values.TryGetValue(property, out var value) == true ? value.X : defaultValue;

    public static void SetMaterialValue(Material? material, string property, float value) =>
        SetMaterialValue([material], property, new Vector4(value, 0, 0, 0));

    public static void SetMaterialValue(IEnumerable<Material?>? materials, string property, float value) =>
        SetMaterialValue(materials, property, new Vector4(value, 0, 0, 0));

    public static void SetMaterialValue(IEnumerable<Material?>? materials, string property, Vector3 position) =>
        SetMaterialValue(materials, property, new Vector4(position, 0));

    public static void SetMaterialValue(IEnumerable<Material?>? materials, string property, Vector4 color)
    {
        foreach (var material in materials ?? [])
            if (material?.Values.ContainsKey(property) == true)
                material[property] = color;
    }

    public static void SetMaterialValue(IEnumerable<Material?>? materials, string property, Texture texture)
    {
        foreach (var material in materials ?? [])
            if (material?.Textures.ContainsKey(property) == true)
                material.Set(property, texture);
    }
}
