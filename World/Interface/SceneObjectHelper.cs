using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Interface;

public static class SceneObjectHelper
{
    // ---- shown or not

    /// <summary>Hides it for a reason, or takes that reason back.</summary>
    public static void SetActive(this SceneObject go, bool value, string reason) =>
        (go.Get<SceneObjectActiveStateExtensionBehaviour>() ?? go.Add<SceneObjectActiveStateExtensionBehaviour>()).SetActive(value, reason);

    /// <summary>Whatever anybody had against it is forgotten.</summary>
    public static void SetActiveAndRemoveAllReasons(this SceneObject go, bool value)
    {
        go.Get<SceneObjectActiveStateExtensionBehaviour>()?.Destroy();
        go.Active = value;
    }

    /// <summary>Tells the shaders of all that is seen of it whether it is at work.</summary>
    public static void TurnOnShaderActiveState(this SceneObject go, bool turnOn)
    {
        if (!go.ActiveInTree)
            return;
        foreach (var renderer in go.AllBelow<MeshRenderer>())
            renderer.Own().Set(Constants.SHADER_ACTIVE_STATE_ID, turnOn ? 1 : 0);
    }

    // ---- what it is made of

    /// <summary>Everything below it, each child before its own children.</summary>
    public static void GetChildRecursive(this SceneObject? obj, List<SceneObject> listOfChildren)
    {
        foreach (var child in obj?.Children ?? [])
        {
            listOfChildren.Add(child);
            child.GetChildRecursive(listOfChildren);
        }
    }

    /// <summary>A new one in place of all that it has of that kind.</summary>
    public static T AddComponentExclusive<T>(this SceneObject go)
        where T : Component, new()
    {
        foreach (var old in go.Components.OfType<T>().ToArray())
            old.Destroy();
        return go.Add<T>();
    }

    /// <summary>This listener, and nobody who listened before.</summary>
    public static void SetOnValueChangedListener(this Toggle parent, Action<bool> action) => parent.Changed = action;

    public static void ClearOnValueChangedListeners(this Toggle parent) => parent.Changed = null;

    // ---- how it stands in the grid

    public static bool IsGamePositionsOnVerticalOrHorizontalGrid(Vector3 posA, Vector3 posB) =>
        MathF.Round(posA.X) == MathF.Round(posB.X) || MathF.Round(posA.Z) == MathF.Round(posB.Z);

    /// <summary>Upright, looking along the grid: to the side if there is a way to the side.</summary>
    public static void RotateActionableObject(this Transform transform, int xDiff, int yDiff)
    {
        if (xDiff != 0)
            transform.Euler = new(0, xDiff > 0 ? 90 : 270, 0);
        else if (yDiff != 0)
            transform.Euler = new(0, yDiff > 0 ? 0 : 180, 0);
    }
}
