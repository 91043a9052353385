/*
 * Switches a piece of interface between named looks by applying lists of objects, controls and
 * colours. SetState remembers the name and applies every entry that bears it, in list order, so
 * later entries win. Nothing is undone on leaving a look: whatever the new one does not list stays
 * as it was.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Screens;

/// <summary>
/// Named looks of a piece of interface: what is shown, what may be pressed, and in which colour. Looks of one name are applied together.
/// </summary>
public sealed class StateMachineComponent : Component
{
    public sealed record HierarchyState(string Name)
    {
        public IReadOnlyList<SceneObject> ObjectsToEnable { get; init; } = [];
        public IReadOnlyList<SceneObject> ObjectsToDisable { get; init; } = [];
        public IReadOnlyList<Control> SelectablesToEnable { get; init; } = [];
        public IReadOnlyList<Control> SelectablesToDisable { get; init; } = [];
        public IReadOnlyList<(Graphic Graphic, Vector4 Color)> GraphicsToColorize { get; init; } = [];
    }

    /// <summary>
    /// Null until the first SetState, so the first CheckAndSetState always applies its look.
    /// </summary>
    private string? _state;

    public List<HierarchyState> MainStates { get; } = [];

    public string? GetState() => _state;

    public bool IsStateActive(string value) => _state == value;

    /// <summary>
    /// Gives only the first entry of that name, though SetState applies them all.
    /// </summary>
    public HierarchyState? FindState(string stateName) => MainStates.Find(s => s.Name == stateName);

    /// <summary>
    /// Does not repair what other code has changed since; SetState applies the look again.
    /// </summary>
    public void CheckAndSetState(string stateName)
    {
        if (stateName != _state)
            SetState(stateName);
    }

    public void SetState(string stateName)
    {
        // Kept even for an unknown name, so CheckAndSetState with that name again logs nothing
        // more.
        _state = stateName;
        if (FindState(stateName) == null)
            Log.Error($"State not found in StateMachineComponent. stateName={stateName}");
        foreach (var state in MainStates)
            if (state.Name == stateName)
                Apply(state);
    }

    private void Apply(HierarchyState state)
    {
        // Hiding comes before showing: an object in both lists ends up active. For controls it is
        // the reverse, and one in both lists ends up not interactable.
        foreach (var o in state.ObjectsToDisable)
            if (Exists(o.Alive(), state))
                o.Active = false;
        foreach (var o in state.ObjectsToEnable)
            if (Exists(o.Alive(), state))
                o.Active = true;
        foreach (var c in state.SelectablesToEnable)
            if (Exists(c.Alive(), state))
                c.Interactable = true;
        foreach (var c in state.SelectablesToDisable)
            if (Exists(c.Alive(), state))
                c.Interactable = false;
        foreach (var (graphic, color) in state.GraphicsToColorize)
            if (Exists(graphic.Alive(), state))
                graphic.Color = color;
    }

    /// <summary>
    /// A destroyed target is logged and skipped, so the rest of the look still applies.
    /// </summary>
    private bool Exists(bool alive, HierarchyState state)
    {
        if (!alive)
            Log.Error($"State object not found! state={state.Name} go={Object.Name}");
        return alive;
    }
}
