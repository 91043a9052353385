/*
 * Plays clips by number, the number being a position in AssetAnimationSlotList. PlayAnimationSlot
 * first stops the repeating clips that give way, then copies the values of the chosen slot to its
 * clip, plays it and sets off sound and particles. Without a Clips component, or with a number
 * outside the list, playing and stopping a slot do nothing; a clip that is missing is logged.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>Movements by number, for things that scripts set in motion. Those that go on and on may make way for others.</summary>
public sealed class AssetAnimationAdvancedHandler : Component
{
    /// <param name="AnimationName">as people read it; none: that of the clip</param>
    public sealed record AnimationClipSlot(
        string ClipName,
        int LogicID = 0,
        float Speed = 1,
        Wrap Mode = Wrap.Once,
        bool IsSuspendableByOtherAnimationSlot = false,
        int SoundId = 0,
        AssetParticleGroup? ParticleGroup = null,
        float ParticleGroupStartDelay = 0,
        string? AnimationName = null
    );

    /// <summary>
    /// Kept once found; while nothing is found, each access looks again.
    /// </summary>
    private Clips? AnimComp => field ??= Get<Clips>();
    private Editor_AssetKeyword? Keyword => field ??= Get<Editor_AssetKeyword>();

    public IReadOnlyList<AnimationClipSlot> AssetAnimationSlotList { get; set; } = [];

    /// <summary>Moves from the beginning; -1 rests.</summary>
    public int PlayOnStart_AnimationID { get; set; } = -1;

    protected override void OnStart() => PlayAnimationSlot(PlayOnStart_AnimationID);

    public List<string> GetAnimationSlotList() => [.. AssetAnimationSlotList.Select(static s => s.AnimationName ?? s.ClipName)];

    public void PlayAnimationSlot(int slotId, bool instant = false)
    {
        if (slotId < 0 || slotId >= AssetAnimationSlotList.Count || AnimComp == null)
            return;
        // The chosen slot is looked at too: if it may be suspended and still plays, it is stopped
        // before it is played again. Clips with Wrap.Once are left to run out.
        foreach (var other in AssetAnimationSlotList)
            if (other.IsSuspendableByOtherAnimationSlot && other.Mode != Wrap.Once && AnimComp[other.ClipName] is { Playing: true })
                AnimComp.Stop(other.ClipName);
        var slot = AssetAnimationSlotList[slotId];
        if (AnimComp[slot.ClipName] is not { } state)
        {
            Log.Error("Missing Animation Clip on " + Object.Name);
            return;
        }
        // These values belong to the clip, not to the slot: two slots that share a clip overwrite
        // each other's, so they are set before each Play.
        state.Speed = slot.Speed;
        state.Wrap = slot.Mode;
        state.Layer = slot.LogicID;
        AnimComp.Play(slot.ClipName);
        Keyword?.PlaySound(slot.SoundId);
        if (instant)
        {
            // Goes to the end of the clip and applies that pose within this call. The particle
            // group is left out here, though the sound has already been asked for.
            state.Time = state.Length;
            AnimComp.Sample();
        }
        else
            slot.ParticleGroup?.StartParticles(slot.ParticleGroupStartDelay);
    }

    public void StopAnimationSlot(int slotId)
    {
        if (slotId < 0 || slotId >= AssetAnimationSlotList.Count || AnimComp == null)
            return;
        string clip = AssetAnimationSlotList[slotId].ClipName;
        if (AnimComp[clip] != null)
            AnimComp.Stop(clip);
        else
            Log.Error("Can`t stop Animation -> Missing Animation Clip on " + Object.Name);
    }

    public void StopAnimation_AllSlots() => AnimComp?.Stop();
}
