/*
 * Carries out the commands given to a character and keeps its agent, clips and flags in step. Taps
 * arrive through ActionMove and ActionCustom, which pass them on to the Command methods; those set
 * the agent and change the clip through Change. Command_Move also switches on the check in
 * CharacterBehaviorParams, which Update then runs each frame until Command_MoveStop ends it.
 * Flashing after a hit and wandering are routines that run beside this.
 */
using System.Numerics;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Game.Sandbox.World;

/// <summary>Somebody who can be led: walks or runs, crouches, and stops where there is no way on.</summary>
public sealed class NPCCharacter : EntityBase
{
    public CharacterAbilityParameters CharacterAbilityParams { get; } = new();
    public CharacterStatesParameters CharacterStateParams { get; } = new();
    public CharacterBehaviorParameters CharacterBehaviorParams { get; } = new();
    public CharacterMaterialParameters CharacterMaterialParams { get; } = new();

    /// <summary>Whoever wanders goes on wandering.</summary>
    public bool DebugMove { get; set; } = true;

    /// <summary>
    /// False while Flash runs, so a second hit in that time starts no second flash.
    /// </summary>
    private bool CanHitMe_MaterialUpdate = true,
        IsCrouched;
    private Routine? _wandering;

    private NavigationAgent? Agent => CharacterBehaviorParams.NavigationAgentComp;

    /// <summary>
    /// The parameter objects get their way back to the character here, and
    /// CheckNavigationAgentUpdate relies on it. One that was set before is kept.
    /// </summary>
    protected override void OnStart()
    {
        CharacterAbilityParams.BaseCharacter ??= this;
        CharacterStateParams.BaseCharacter ??= this;
        CharacterBehaviorParams.BaseCharacter ??= this;
        CharacterMaterialParams.BaseCharacter ??= this;
        CharacterAbilityParams.CrossFadeAnimation(CharacterAbilityParams.StayAnimation);
    }

    public override void InitEntity()
    {
        DeselectMe();
        CharacterBehaviorParams.NeedCheck_NavigationAgent = false;
    }

    public override void SelectMe()
    {
        base.SelectMe();
        if (CharacterBehaviorParams.EntitySelector is { } selector)
            selector.Active = true;
    }

    public override void DeselectMe()
    {
        base.DeselectMe();
        if (CharacterBehaviorParams.EntitySelector is { } selector)
            selector.Active = false;
    }

    public override void ActionMove(Vector3 WorldPosition) => Command_Move(WorldPosition, false);

    public override void ActionMove(Vector3 WorldPosition, bool Run) => Command_Move(WorldPosition, true);

    /// <summary>
    /// A tap on the character that is already selected sends 0. Other numbers, such as the -1 sent
    /// to things of the environment, do nothing.
    /// </summary>
    public override void ActionCustom(int CustomActionID)
    {
        if (CustomActionID == 0)
            Command_Toggle_Crouch();
        else if (CustomActionID == -100)
            Command_HitMe();
    }

    public void Command_Move(Vector3 TargetPosition, bool Run)
    {
        if (Agent is not { } agent)
            return;
        IsCrouched = false;
        // Whoever runs now goes on running, even when asked to walk. This reads the run flag, so
        // it has to come before Change, which clears it.
        agent.Speed =
            Run || CharacterAbilityParams.RunAnimation.HaveAnimationState
                ? CharacterBehaviorParams.RunSpeed
                : CharacterBehaviorParams.WalkSpeed;
        agent.IsStopped = false;
        agent.SetDestination(TargetPosition);
        CharacterBehaviorParams.NeedCheck_NavigationAgent = true;
        // The walk clip comes first for a run too; the check changes to the run clip when the
        // velocity reaches RunWalkBlendspeed.
        Change(CharacterAbilityParams.WalkAnimation);
    }

    /// <summary>
    /// The agent keeps its way and is merely held, until the next Command_Move sets IsStopped to
    /// false. Without an agent nothing happens, the clip included.
    /// </summary>
    public void Command_MoveStop()
    {
        if (Agent is not { } agent)
            return;
        agent.IsStopped = true;
        (CharacterBehaviorParams.NeedCheck_NavigationAgent, CharacterBehaviorParams.StopNavigationTimer) = (false, 0);
        Change(CharacterAbilityParams.StayAnimation);
    }

    /// <summary>
    /// Stopping comes first, because it fades to StayAnimation and would otherwise undo the crouch.
    /// Command_Move sets IsCrouched to false, so the first toggle after a walk crouches.
    /// </summary>
    public void Command_Toggle_Crouch()
    {
        Command_MoveStop();
        Change(IsCrouched ? CharacterAbilityParams.StayAnimation : CharacterAbilityParams.StayCrouchAnimation);
        IsCrouched = !IsCrouched;
    }

    /// <summary>
    /// Without the clearing, CrossFadeAnimation would skip a clip whose flag is left from earlier,
    /// and the flags would name several clips at once.
    /// </summary>
    private void Change(CharacterAbilityAnimationBase animation)
    {
        CharacterAbilityParams.ClearAllAnimationStates();
        CharacterAbilityParams.CrossFadeAnimation(animation);
    }

    public void Command_HitMe()
    {
        if (CanHitMe_MaterialUpdate)
            Start(Flash());
    }

    /// <summary>
    /// The material and the flag are put back after the wait, so this routine has to run to its
    /// end.
    /// </summary>
    private IEnumerator<Wait> Flash()
    {
        CanHitMe_MaterialUpdate = false;
        CharacterMaterialParams.Set_HitMaterial();
        yield return Wait.For(.1);
        CharacterMaterialParams.Set_DefaultMaterial();
        CanHitMe_MaterialUpdate = true;
    }

    public void StartEntity()
    {
        if (CharacterStateParams.IsActive)
            return;
        CharacterAbilityParams.CrossFadeAnimation(CharacterAbilityParams.StayAnimation);
        CharacterStateParams.IsActive = true;
    }

    public bool IsWandering => _wandering != null;

    public void Wander(bool on)
    {
        // Set before the routine starts, since its loop tests it. The old routine is ended first,
        // so that two never lead the character at once.
        DebugMove = on;
        _wandering?.End();
        _wandering = on ? Start(DebugMoveMe()) : null;
    }

    /// <summary>Goes here and there by itself.</summary>
    public IEnumerator<Wait> DebugMoveMe()
    {
        yield return Wait.For(2);
        StartEntity();
        // Tested before each wait, so setting DebugMove to false by itself still allows one last
        // walk; Wander(false) ends the routine at once. Each goal is measured from where the
        // character is then, so it may drift far from its first place.
        while (DebugMove)
        {
            yield return Wait.For(Host.Random.Next(2, 6));
            Command_Move(Transform.Position + new Vector3(Host.Random.Next(-6, 7), 0, Host.Random.Next(-6, 7)), false);
        }
    }

    /// <summary>
    /// Every character reads these keys, selected or not.
    /// </summary>
    protected override void Update()
    {
        CharacterBehaviorParams.CheckNavigationAgentUpdate();
        Try(Key.Q, CharacterAbilityParams.StayAnimation);
        Try(Key.W, CharacterAbilityParams.StayCrouchAnimation);
        Try(Key.E, CharacterAbilityParams.RestAnimation);
        Try(Key.R, CharacterAbilityParams.WalkAnimation);
        Try(Key.T, CharacterAbilityParams.RunAnimation);
    }

    private void Try(Key key, CharacterAbilityAnimationBase animation)
    {
        if (Host.Get<InputState>().Pressed(key))
            CharacterAbilityParams.CrossFadeAnimation(animation);
    }
}
