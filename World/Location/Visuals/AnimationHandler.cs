using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>
/// Plays the clips "Open", "Close", "Push", "Pull", "Use" and "Block" of a door, chest, lever or button, each with its sound.
/// Instant calls show the end of a movement and are silent: so a saved state comes back.
/// </summary>
public sealed class AnimationHandler : AssetAnimationBase
{
    /// <summary>A clip as short as this begins at once, others take over softly.</summary>
    private const float Short = .21f,
        Fade = .2f;

    private Clips? Clips => field ??= Get<Clips>();
    private Editor_AssetKeyword? Keyword => field ??= Get<Editor_AssetKeyword>();

    /// <summary>The number of its sound by the name of the clip.</summary>
    public IReadOnlyDictionary<string, int> Sounds { get; set; } = new Dictionary<string, int>();

    /// <summary>Particles by the name of the clip; those of the clip before stop.</summary>
    public IReadOnlyDictionary<string, IReadOnlyList<Particles>> Particles { get; set; } =
        new Dictionary<string, IReadOnlyList<Particles>>();

    /// <summary>What is only seen after the clip of that name, until another one comes.</summary>
    public IReadOnlyDictionary<string, SceneObject> Slots { get; set; } = new Dictionary<string, SceneObject>();
    public float OpenSpeed { get; set; } = 1;

    public override void Open(bool instantMove)
    {
        Play("Open", instantMove);
        SetDoorCollider(false);
        SetChestLook(false);
        IsOpen = true;
    }

    public override void Close(bool instantMove)
    {
        Play("Close", instantMove);
        SetDoorCollider(true);
        SetChestLook(true);
        IsOpen = false;
    }

    public override void Push(bool instantMove) => Play("Push", instantMove);

    public override void Pull(bool instantMove) => Play("Pull", instantMove);

    public override void Use(bool instantMove) => Play("Use", instantMove);

    /// <summary>It is locked and rattles. What stands open has nothing to rattle with, but is heard.</summary>
    public override void Block(bool instantMove)
    {
        if (IsOpen && Has("Open") && Has("Close"))
        {
            PlayEffects("Block", instantMove);
            return;
        }
        Play("Block", instantMove);
        SetDoorCollider(true);
    }

    private bool Has(string clip) => Clips?[clip] != null;

    private void Play(string clip, bool instant)
    {
        PlayEffects(clip, instant);
        foreach (var (name, slot) in Slots)
            slot.Active = name == clip;
        if (Clips?[clip] is not { } state)
            return;
        if (instant)
        {
            Clips.Play(clip);
            state.Time = state.Length;
            Clips.Sample();
            return;
        }
        state.Speed = OpenSpeed;
        Clips.CrossFade(clip, state.Length <= Short ? 0 : Fade);
    }

    private void PlayEffects(string clip, bool instant)
    {
        if (instant)
            return;
        if (Sounds.TryGetValue(clip, out int sound))
            Keyword?.PlaySound(sound);
        if (!Particles.TryGetValue(clip, out var wanted))
            return;
        foreach (var others in Particles.Values)
        foreach (var one in others)
            one.Stop();
        foreach (var one in wanted)
            one.Play();
    }

    /// <summary>Through an open door one taps what lies behind.</summary>
    private void SetDoorCollider(bool value)
    {
        if (Keyword?.Is(AssetKind.Door) != true || Keyword.MainCollider == null)
            return;
        Keyword.Set_ColliderState(value);
        if (Keyword.CustomCollider != null)
            Keyword.CustomCollider.Enabled = value;
    }

    private void SetChestLook(bool closed)
    {
        if (Keyword?.Is(AssetKind.Chest) != true)
            return;
        if (closed)
            Keyword.Set_VisualState_Interactive();
        else
            Keyword.Set_VisualState_Default();
    }
}
