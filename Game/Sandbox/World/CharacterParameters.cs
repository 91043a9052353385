/*
 * Holds what a character is made of besides its own commands: its clips, its way of moving, its
 * materials and its states. A clip is shown through CrossFadeAnimation, whose HaveAnimationState
 * flags keep it from being faded in anew while it plays. CheckNavigationAgentUpdate runs once a
 * frame from NPCCharacter, picks stay, walk or run by the real velocity of the agent, and calls
 * back Command_MoveStop when the character no longer gets on. The materials work by themselves, on
 * the list of renderers.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Game.Sandbox.World;

/// <summary>One movement that somebody knows.</summary>
public class CharacterAbilityAnimationBase
{
    public bool UseAbility { get; set; }

    /// <summary>It is what is played now.</summary>
    public bool HaveAnimationState { get; set; }
    /// <summary>
    /// Must be set wherever UseAbility is true, since CrossFadeAnimation reads its name as soon as
    /// there is an AnimationComp.
    /// </summary>
    public Clip? Clip { get; set; }
    public float FadeTime { get; set; } = 1;
    public float Speed { get; set; } = 1;
}

/// <summary>Its feet keep to the ground: the clip runs as fast as its owner.</summary>
public sealed class CharacterAbilityAnimationMove : CharacterAbilityAnimationBase
{
    public float DistancePerScopeFrames { get; set; } = 1;
    /// <summary>
    /// Divides DistancePerScopeFrames to give the clip speed for one unit of velocity, so it must
    /// not be zero.
    /// </summary>
    public int ScopeFrames { get; set; } = 10;
}

public sealed class CharacterAbilityAnimationRest : CharacterAbilityAnimationBase
{
    public List<Clip> RestAnimationPool { get; } = [];
    public (float Least, float Most) RandomRestInterval { get; set; } = (1, 5);
}

public sealed class CharacterAbilityAnimationAttack : CharacterAbilityAnimationBase;

public sealed class CharacterAbilityAnimationDead : CharacterAbilityAnimationBase;

/// <summary>All that somebody can do, one at a time.</summary>
public sealed class CharacterAbilityParameters
{
    public NPCCharacter? BaseCharacter { get; set; }
    public Clips? AnimationComp { get; set; }
    public CharacterAbilityAnimationBase StayAnimation { get; } = new();
    public CharacterAbilityAnimationBase StayCrouchAnimation { get; } = new();
    public CharacterAbilityAnimationRest RestAnimation { get; } = new();
    public CharacterAbilityAnimationMove WalkAnimation { get; } = new();
    public CharacterAbilityAnimationMove RunAnimation { get; } = new();
    public CharacterAbilityAnimationAttack AttackAnimation { get; } = new();
    public CharacterAbilityAnimationDead DeadAnimation { get; } = new();

    /// <summary>
    /// ClearAllAnimationStates goes through this list. An ability left out of it would keep its
    /// flag after the first fade and could not be faded in again.
    /// </summary>
    private CharacterAbilityAnimationBase[] All =>
        [StayAnimation, StayCrouchAnimation, RestAnimation, WalkAnimation, RunAnimation, AttackAnimation, DeadAnimation];

    /// <summary>
    /// Fades only to a clip that is allowed and not flagged as playing. The flags of the others
    /// stay, so whoever changes from one clip to another clears them first.
    /// </summary>
    public void CrossFadeAnimation(CharacterAbilityAnimationBase CAB)
    {
        if (!CAB.UseAbility || CAB.HaveAnimationState)
            return;
        AnimationComp?.CrossFade(CAB.Clip!.Name, CAB.FadeTime);
        // Set even without an AnimationComp, because Command_Move reads the flags to learn whether
        // somebody is running.
        CAB.HaveAnimationState = true;
    }

    public void ClearAllAnimationStates()
    {
        foreach (var animation in All)
            animation.HaveAnimationState = false;
    }
}

/// <summary>How somebody gets about, and notices that they are stuck.</summary>
public sealed class CharacterBehaviorParameters
{
    private const float NearGoal = 15;

    public NPCCharacter? BaseCharacter { get; set; }
    public NavigationAgent? NavigationAgentComp { get; set; }

    /// <summary>Seen while somebody is selected.</summary>
    public SceneObject? EntitySelector { get; set; }
    /// <summary>
    /// Serves only the measure for being stuck; the agent gets WalkSpeed or RunSpeed. It is a
    /// divisor there, so it must not be zero.
    /// </summary>
    public float ActualSpeed { get; set; } = 1.5f;
    public float WalkSpeed { get; set; } = 2.5f;
    public float RunSpeed { get; set; } = 5;
    public float StayBlendSpeed { get; set; } = .25f;
    public float RunWalkBlendspeed { get; set; } = 3.5f;
    public float StopDeltaDistance { get; set; } = .1f;
    public float StopRecognizeTime { get; set; } = .5f;
    public bool NeedCheck_NavigationAgent { get; set; }
    public float ActualDeltaDistance { get; private set; }
    public float StopNavigationTimer { get; set; }
    public float NavigationAgentVelocityMagnitude { get; private set; }

    private Vector3 NMAPosLast;

    /// <summary>
    /// Needs BaseCharacter, which NPCCharacter sets in OnStart. Command_Move switches the check on
    /// and Command_MoveStop switches it off.
    /// </summary>
    public void CheckNavigationAgentUpdate()
    {
        if (!NeedCheck_NavigationAgent || NavigationAgentComp is not { } agent)
            return;
        var abilities = BaseCharacter!.CharacterAbilityParams;
        float v = NavigationAgentVelocityMagnitude = agent.Velocity.Length();
        if (v < StayBlendSpeed)
            Show(abilities, abilities.StayAnimation);
        else
        {
            // With the default limits, below .25 is staying, from .25 walking and from 3.5
            // running. The measured velocity decides, so a run begins with the walk clip while the
            // agent still speeds up.
            var move = v < RunWalkBlendspeed ? abilities.WalkAnimation : abilities.RunAnimation;
            Show(abilities, move);
            // The clip follows the velocity in every checked frame, not just when it is faded in:
            // at 2.5 with Speed 1 and 1 / 10 it runs at .25.
            if (move.UseAbility && abilities.AnimationComp?[move.Clip!.Name] is { } clip)
                clip.Speed = v * move.Speed * (move.DistancePerScopeFrames / move.ScopeFrames);
        }
        var NMAPos = BaseCharacter.Transform.Position;
        // Farther off than this the timer neither grows nor goes back to zero.
        if (agent.RemainingDistance < NearGoal)
        {
            // With the defaults the limit is .067 in a frame of 1/30 second and .033 in one of
            // 1/60, which is 2 units a second either way.
            ActualDeltaDistance = Vector3.Distance(NMAPosLast, NMAPos);
            // the measure is that of a frame of a thirtieth of a second, however many there are
            if (ActualDeltaDistance < StopDeltaDistance / ActualSpeed * BaseCharacter.Host.Clock.Delta * 30)
                StopNavigationTimer += BaseCharacter.Host.Clock.Delta;
            else
                StopNavigationTimer = 0;
            if (StopNavigationTimer > StopRecognizeTime)
            {
                // Arriving ends here too: an agent at rest on its goal does not move, so the timer
                // runs out after half a second. The command also resets the timer and ends the
                // check.
                BaseCharacter.Command_MoveStop();
                BaseCharacter.Host.Log.Info("Force Stop");
            }
        }
        // Kept up to date far from the goal as well, so that the first near frame is compared with
        // the one before it.
        NMAPosLast = NMAPos;
    }

    /// <summary>
    /// Clears just the three flags that this check switches between, and does so before the fade,
    /// which would otherwise refuse a clip shown earlier.
    /// </summary>
    private static void Show(CharacterAbilityParameters abilities, CharacterAbilityAnimationBase animation)
    {
        if (animation.HaveAnimationState)
            return;
        abilities.StayAnimation.HaveAnimationState =
            abilities.WalkAnimation.HaveAnimationState =
            abilities.RunAnimation.HaveAnimationState =
                false;
        abilities.CrossFadeAnimation(animation);
    }
}

/// <summary>What somebody wears, and for a moment when they are hit.</summary>
public sealed class CharacterMaterialParameters
{
    public NPCCharacter? BaseCharacter { get; set; }
    public Material? DefaultMaterial { get; set; }
    public Material? HitMaterial { get; set; }
    public Material? OutlineMaterial { get; set; }
    public List<MeshRenderer> Renderers { get; } = [];

    public void Set_HitMaterial() => Wear(HitMaterial);

    public void Set_DefaultMaterial() => Wear(DefaultMaterial);

    private void Wear(Material? material)
    {
        if (material == null)
            return;
        foreach (var renderer in Renderers)
        {
            // ToArray copies them before the renderer is changed; a lazy Skip would be read only
            // at AddRange, from the changed list.
            var over = renderer.Materials.Skip(1).ToArray(); // the silhouette stays
            renderer.Material = material;
            renderer.Materials.AddRange(over);
        }
    }

    public bool HasOutline => OutlineMaterial != null && Renderers.Exists(r => r.Materials.Contains(OutlineMaterial));

    /// <summary>
    /// Adds one more layer on every call, while Remove_Outline takes off one, so the two belong in
    /// pairs; HasOutline tells whether it is on.
    /// </summary>
    public void Set_Outline()
    {
        if (OutlineMaterial != null)
            foreach (var renderer in Renderers)
                renderer.Materials.Add(OutlineMaterial);
    }

    /// <summary>
    /// Takes off whatever lies last, so the outline has to be the last one added. The first
    /// material always stays.
    /// </summary>
    public void Remove_Outline()
    {
        if (OutlineMaterial == null)
            return;
        foreach (var renderer in Renderers)
            if (renderer.Materials.Count > 1)
                renderer.Materials.RemoveAt(renderer.Materials.Count - 1);
    }
}

public sealed class CharacterStatesParameters
{
    public NPCCharacter? BaseCharacter { get; set; }
    public bool IsSelected { get; set; }
    /// <summary>
    /// Set by StartEntity, which does nothing once it is true.
    /// </summary>
    public bool IsActive { get; set; }
}
