/*
 * Turns presses and releases into commands for the selected entity. Each Update runs three steps
 * in a fixed order: DetectClicks sets the click flags, the camera handles the same input and may
 * clear them through ForgetClicks, and ResolveClicks acts on what is left. A ray from the camera
 * finds the entity and leaves the point in HitMovePosition, which the move and the marker then
 * use. Selection goes through the entity: its SelectMe calls back AddMeToSelectedCollection.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.World.Interface.Animators;
using Quarrymoor.World.Light;

namespace Quarrymoor.Game.Sandbox.World;

/// <summary>Who is selected, and the sparks where they go.</summary>
public sealed class PlayerControllParameters
{
    public PlayerController? BaseController { get; set; }
    public EntityBase? SingleEntitySelection { get; set; }
    public Marker? MarkerMove { get; set; }
}

/// <summary>
/// Turns taps into wishes: one on somebody selects them, one on the ground lets them walk there, two let them run. The camera looks at
/// each press in between, and takes back what was a drag.
/// </summary>
public sealed class PlayerController : ControllClass
{
    /// <summary>
    /// In seconds, for the time from press to release and also from the first press of a double tap
    /// to the second.
    /// </summary>
    private const float LongestTap = .5f,
        Near = 50;

    public MasterSceneHandler? MasterSceneHandler { get; set; }
    public UnlitLightSystem? MainLightSystem { get; set; }
    public WorldCamera? MainWorldCamera { get; set; }
    public PlayerControllParameters PlayerControlParams { get; } = new();

    public bool IsClick { get; set; }
    public bool PossibleClick { get; set; }
    public bool IsDblClick { get; set; }
    public bool PossibleDblClick { get; set; }
    public EntityBase? CurrentBase { get; private set; }
    public Vector3 HitMovePosition { get; private set; }

    private float ClickTimer,
        DblClickTimer;
    private int DblClickCounter;
    private Vector2 DblClickPosition,
        DblClickPositionLast;

    private InputState Input => Host.Get<InputState>();

    /// <summary>
    /// Keeps what was set before and looks for the rest. The link back to the camera is needed for
    /// ForgetClicks; without a camera no ray is cast and taps find nobody.
    /// </summary>
    public void Controlled_Init()
    {
        MainLightSystem ??= Host.FindFirst<UnlitLightSystem>();
        MainWorldCamera ??= Host.FindFirst<WorldCamera>();
        if (MainWorldCamera != null)
            MainWorldCamera.CurrentPlayerController = this;
        PlayerControlParams.BaseController ??= this;
    }

    /// <summary>The press was no tap.</summary>
    internal void ForgetClicks() => IsClick = PossibleClick = IsDblClick = PossibleDblClick = false;

    /// <summary>
    /// On a miss HitMovePosition keeps its old value, so use it only after a result that is not
    /// null.
    /// </summary>
    public EntityBase? GetRaycast_EntityBase(int LayerID)
    {
        if (Hit(LayerID) is not { } hit || hit.Collider.Object.GetAbove<EntityBase>() is not { } entity)
            return null;
        HitMovePosition = hit.Point;
        return entity;
    }

    /// <summary>
    /// A miss gives zero, which looks the same as a hit at the origin.
    /// </summary>
    public Vector3 GetRaycastPosition(int LayerID) => Hit(LayerID)?.Point ?? Vector3.Zero;

    private RayHit? Hit(int layer)
    {
        if (MainWorldCamera?.Camera is not { } camera)
            return null;
        var (from, direction) = camera.Ray(Input.Position);
        // Layers come as an index and the search takes a mask: layer 3 becomes 8.
        return Host.Get<Colliders>().Nearest(from, direction, 1 << layer);
    }

    public void AddMeToSelectedCollection(EntityBase EBase) => PlayerControlParams.SingleEntitySelection = EBase;

    /// <summary>Nobody is forgotten before somebody else is chosen.</summary>
    public void RemoveMeToSelectedCollection(EntityBase EBase) { }

    protected override void Update()
    {
        DetectClicks();
        if (MainWorldCamera != null)
        {
            // The first frame just claims the input step, as the camera may already have done its
            // own in that frame. From then on it runs here, between the two click steps, and never
            // twice a frame.
            if (MainWorldCamera.IsOverriden)
                MainWorldCamera.HandlePlayerCamera_Mouse();
            else
                MainWorldCamera.IsOverriden = true;
        }
        ResolveClicks();
    }

    /// <summary>
    /// The flags are set on release and the time is checked after that, so a release that comes too
    /// late loses its click in the same frame.
    /// </summary>
    private void DetectClicks()
    {
        // Both timers start again with each press, but DblClickCounter stays, so that the second
        // tap can find the first.
        if (Input.Pressed())
            (PossibleClick, PossibleDblClick, ClickTimer, DblClickTimer) = (true, true, 0, 0);
        if (Input.Released())
        {
            if (PossibleClick)
                IsClick = true;
            if (PossibleDblClick)
                CountDoubleClick();
        }
        if (ClickTimer > LongestTap)
            IsClick = PossibleClick = false;
        ClickTimer += Host.Clock.Delta;
        // Presses at 0 and .3 seconds count as a pair; with the second at .6 the counter is
        // already back at 0 and it is a first tap again.
        if (DblClickTimer > LongestTap)
            (IsDblClick, PossibleDblClick, DblClickCounter) = (false, false, 0);
        DblClickTimer += Host.Clock.Delta;
    }

    private void CountDoubleClick()
    {
        DblClickCounter++;
        DblClickPosition = Input.Position;
        // A tap too far from the last one starts a new pair instead of ending the old one. After a
        // double tap the counter is 0, so a third quick tap is a first one.
        if (Vector2.Distance(DblClickPosition, DblClickPositionLast) > Near)
            DblClickCounter = 1;
        else if (DblClickCounter > 1)
            (IsDblClick, DblClickCounter) = (true, 0);
        DblClickPositionLast = DblClickPosition;
    }

    /// <summary>
    /// The first tap of a pair has already been resolved as a single one, so the selected entity
    /// sets out walking and the second tap makes it run.
    /// </summary>
    private void ResolveClicks()
    {
        if (IsDblClick)
        {
            CurrentBase = GetRaycast_EntityBase(ProjectConstants.EntityLayer);
            if (CurrentBase is { EntityType: EntityBase.EntityTypes.Ground } ground)
            {
                ground.CurrentPlayerController = this;
                if (PlayerControlParams.SingleEntitySelection is { } selected)
                {
                    selected.ActionMove(HitMovePosition, true);
                    Host.Log.Info($"{ground.Object.Name}Dbl Click");
                    ShowMarker();
                }
            }
        }
        if (IsClick)
        {
            // The second release sets both flags; the double tap wins, or the same tap would also
            // order a walk. Both are cleared below, so that a click is acted on once.
            if (!IsDblClick && (CurrentBase = GetRaycast_EntityBase(ProjectConstants.EntityLayer)) is { } entity)
                Tapped(entity);
            IsClick = false;
        }
        IsDblClick = false;
    }

    private void Tapped(EntityBase entity)
    {
        var selected = PlayerControlParams.SingleEntitySelection;
        switch (entity.EntityType)
        {
            case EntityBase.EntityTypes.Player:
                // A second tap on whoever is selected is passed on as action 0, which makes an
                // NPCCharacter crouch or get up.
                if (entity == selected)
                    entity.ActionCustom(0);
                else
                {
                    selected?.DeselectMe();
                    // Has to come before SelectMe, which reports the selection through this
                    // controller and would store nothing without it.
                    entity.CurrentPlayerController = this;
                    entity.SelectMe();
                    if (MainWorldCamera?.UseCameraFollowTarget == true)
                        (MainWorldCamera.FollowTargetGO, MainWorldCamera.NeedToFollowTarget) = (entity.Object, true);
                }
                Host.Log.Info(entity.Object.Name);
                break;
            case EntityBase.EntityTypes.Ground:
                entity.CurrentPlayerController = this;
                if (selected == null)
                    break;
                selected.ActionMove(HitMovePosition);
                ShowMarker();
                break;
            case EntityBase.EntityTypes.Environment:
                // -1 lets the thing choose: a door opens when closed and closes when open.
                entity.ActionCustom(-1);
                break;
            default:
                entity.CurrentPlayerController = this;
                break;
        }
    }

    private void ShowMarker()
    {
        // Placed before it is played, so that the sparks do not start at the last goal.
        PlayerControlParams.MarkerMove?.SetMeAtPosition(HitMovePosition);
        PlayerControlParams.MarkerMove?.PlayForward();
    }
}
