/*
 * Turns events of a clip into orders to particles. OnClipEvent picks the list by the name of the
 * event, and the number of the event picks the slot in that list, which Play then works through.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>Plays, stops and clears particles where a clip of somebody says so: at its events "OnWalk", "OnIdle" and "OnCustom".</summary>
public sealed class AnimationEventFXPlayer : Component, IClipListener
{
    /// <summary>What one event does, in this order.</summary>
    public sealed record EventSlotParams
    {
        /// <summary>
        /// A slot switched off does nothing but keeps its index, so the numbers in the clips still
        /// fit the slots behind it.
        /// </summary>
        public bool Use { get; init; } = true;
        public IReadOnlyList<Particles> ParticleList { get; init; } = [];
        public IReadOnlyList<AssetParticleGroup> ParticleGroupList { get; init; } = [];
        public IReadOnlyList<Particles> StopParticleList { get; init; } = [];
        public IReadOnlyList<AssetParticleGroup> StopParticleGroupList { get; init; } = [];
        public IReadOnlyList<Particles> ClearParticleList { get; init; } = [];
        public IReadOnlyList<AssetParticleGroup> ClearParticleGroupList { get; init; } = [];
    }

    public IReadOnlyList<EventSlotParams> OnWalkEvents { get; set; } = [];
    public IReadOnlyList<EventSlotParams> OnIdleEvents { get; set; } = [];
    public IReadOnlyList<EventSlotParams> OnCustomEvents { get; set; } = [];

    public void OnWalk(int ListID) => Play(OnWalkEvents, ListID);

    public void OnIdle(int ListID) => Play(OnIdleEvents, ListID);

    public void OnCustom(int ListID) => Play(OnCustomEvents, ListID);

    /// <summary>
    /// The names come from the methods, so renaming one cuts it off from its clip events. The cast
    /// drops the fraction, 2.9 becomes 2, and unknown names are ignored.
    /// </summary>
    public void OnClipEvent(string name, float number)
    {
        if (name == nameof(OnWalk))
            OnWalk((int)number);
        else if (name == nameof(OnIdle))
            OnIdle((int)number);
        else if (name == nameof(OnCustom))
            OnCustom((int)number);
    }

    private static void Play(IReadOnlyList<EventSlotParams> events, int which)
    {
        // A number outside the list, or an empty slot, is passed over in silence.
        if (which < 0 || which >= events.Count || events[which] is not { Use: true } slot)
            return;
        foreach (var one in slot.ParticleList)
            one.Play();
        foreach (var group in slot.ParticleGroupList)
            group.StartParticles();
        // Comes after the starts, so particles listed in both end up stopped.
        foreach (var one in slot.StopParticleList)
            one.Stop();
        foreach (var group in slot.StopParticleGroupList)
            group.StopParticles();
        foreach (var one in slot.ClearParticleList)
            one.Clear();
        foreach (var group in slot.ClearParticleGroupList)
            group.ClearParticles();
    }
}
