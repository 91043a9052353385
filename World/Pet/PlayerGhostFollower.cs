/*
 * Turns wishes for the delver into queued actions and carries them out while it follows a target.
 * Each request goes through Ask, which cancels what is scheduled and queues its own actions.
 * Update moves the follower, eases its size and hands the scheduler's current action to Apply,
 * which sets mode and targets or plays an animation. The asset of the last tile is remembered so
 * that its marks can be taken off when the delver goes elsewhere or is destroyed.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Location;
using Quarrymoor.World.Character;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.World.Pet;

/// <summary>
/// The delver on its feet. It does one small thing after another; a new wish replaces what it has not done yet. While it only walks along,
/// the player may not want to see it.
/// </summary>
public sealed class PlayerGhostFollower : TargetFollower
{
    private const float Small = 1.25f,
        Big = 1.8f,
        GrowSpeed = 2.5f;

    private readonly PetActionScheduler _actionScheduler = new();
    private Editor_AssetKeyword? _lastHighlightedAsset;
    private bool _showWhenIdle = true,
        _hide,
        _isIdle = true;

    /// <summary>Where there is ground beside the player.</summary>
    public Vector3 BesidePlayer { get; set; }

    // ---- whether it is seen

    public void UpdateVisibility()
    {
        // Idle with _showWhenIdle false means unseen; SetIdle(false) brings it back, unless _hide
        // is set, which wins over both. Only the body is switched, so queued actions still run
        // while it is hidden.
        if (RotateGo != null)
            RotateGo.Object.Active = !_hide && (!_isIdle || _showWhenIdle);
    }

    public void ShowWhenIdle(bool value)
    {
        if (_showWhenIdle == value)
            return;
        _showWhenIdle = value;
        UpdateVisibility();
    }

    public void SetIdle(bool value)
    {
        _isIdle = value;
        UpdateVisibility();
    }

    public void Hide(bool value)
    {
        _hide = value;
        UpdateVisibility();
    }

    public void SetPlayerTarget(Transform player) => TargetPlayer = player;

    /// <summary>Another coat: whatever it is doing goes on.</summary>
    public void SetSkin(Template skin)
    {
        // The old model goes first, or both would stand in the body. AnimController has to follow,
        // since the old states belonged to the removed model. RotateGo must be set before this is
        // called.
        RotateGo!.Object.DestroyChildren();
        AnimController = skin.Build(RotateGo.Object).Object.Get<States>();
    }

    // ---- what is asked of it

    public void ActivateLtf() => Ask(isBusy: true, PetActionFactory.CreateActivateAction());

    public void DeactivateLtf() => Ask(isBusy: false, PetActionFactory.CreateDeactivateAction());

    public void FollowPlayer() => Ask(isBusy: false, PetActionFactory.CreateFollowPlayerAction());

    public void Search() => Ask(isBusy: true, PetActionFactory.CreateSearchAction());

    /// <summary>
    /// The order matters: the follow action stores the tile's asset, which the highlight action
    /// then lights up. Looking at the player comes last and leaves the highlight on.
    /// </summary>
    public void DiscoverTile(ILocationObjectBase tile) =>
        Ask(
            isBusy: true,
            PetActionFactory.CreateFollowTileAction(tile),
            PetActionFactory.CreateDigAction(),
            PetActionFactory.CreateFindAction(),
            PetActionFactory.CreateHighlightTileAction(tile),
            PetActionFactory.CreateLookAtPlayerAction()
        );

    public void DiscoverPosition(Vector3 position) =>
        Ask(
            isBusy: true,
            PetActionFactory.CreateFollowPositionAction(position),
            PetActionFactory.CreateDelayAction(2),
            PetActionFactory.CreateFindAction(),
            PetActionFactory.CreateLookAtPlayerAction()
        );

    private void Ask(bool isBusy, params ReadOnlySpan<PetAction> actions)
    {
        // A busy request shows the delver at once, before its first action starts. The others
        // leave the flag alone; idle returns when a FollowPlayer action is applied.
        if (isBusy)
            SetIdle(false);
        _actionScheduler.CancelAll();
        foreach (var action in actions)
            _actionScheduler.ScheduleAction(action);
    }

    public void UnhighlightLast()
    {
        // May be called with nothing highlighted, or twice: the field is null then and nothing
        // happens.
        _lastHighlightedAsset?.Set_VisualState_Highlight_OFF();
        _lastHighlightedAsset?.GetTextHandler(false)?.SetUnderTheDelver(false);
        _lastHighlightedAsset = null;
    }

    protected override void OnDestroy()
    {
        _actionScheduler.Clear();
        UnhighlightLast();
    }

    protected override void Update()
    {
        // Set before base.Update so that this frame's move uses it. It also replaces the height
        // left over from a tile once the mode is Player again.
        if (Mode == FollowMode.Player)
            TargetPositionOffset = BesidePlayer;
        base.Update();
        // Covers a share of the remaining way each frame: at 0.02 s the share is 0.05, so from
        // 1.25 towards 1.8 the first step is 0.0275. The cap at 1 keeps a frame longer than 0.4 s
        // from overshooting.
        if (RotateGo != null)
            RotateGo.LocalScale = Vector3.Lerp(
                RotateGo.LocalScale,
                new(IsFullSize ? Big : Small),
                Math.Min(1, Host.Clock.Delta * GrowSpeed)
            );
        float now = (float)Host.Clock.Time;
        // The distance is taken after base.Update, so the scheduler gets the one that holds after
        // this frame's move. An action is applied only when its Start returns true.
        if (_actionScheduler.GetCurrentAction(now, GetTargetDistance()) is { } current && current.Start(now))
            Apply(current);
    }

    private void Apply(PetAction action)
    {
        switch (action.PetActionType)
        {
            case PetActionTypeEnum.AnimateActivate:
                SetToBig();
                break;
            case PetActionTypeEnum.AnimateDeactivate:
                SetToSmall();
                break;
            case PetActionTypeEnum.AnimateDig:
                Play_Dig();
                break;
            case PetActionTypeEnum.AnimateFind:
                Play_Find();
                break;
            case PetActionTypeEnum.FollowPlayer:
                Go(FollowMode.Player);
                TargetWaypoint = null;
                SetIdle(true);
                break;
            case PetActionTypeEnum.FollowTile:
                // Go comes before the new asset is stored: it takes the marks off the old one, and
                // afterwards it would hit the new one. A target that is no
                // LocationObjectBaseBehaviour gives no waypoint, no asset and no offset.
                Go(FollowMode.Waypoint);
                var tile = action.TileTarget as LocationObjectBaseBehaviour;
                TargetWaypoint = tile?.Object.Transform;
                _lastHighlightedAsset = tile?.GetAssetKeyword();
                _lastHighlightedAsset?.GetTextHandler(false)?.SetUnderTheDelver(true);
                TargetPositionOffset = new(0, _lastHighlightedAsset?.AssetBoundSize.Y ?? 0, 0); // it sits on what it has found
                break;
            case PetActionTypeEnum.FollowPosition:
                Go(FollowMode.Position);
                // Clears the height of an earlier tile, which would otherwise lift the delver
                // above the position.
                TargetPositionOffset = default;
                TargetPosition = action.PositionTarget;
                break;
            // Sets the mode without Go, because Go would take the highlight off the tile just
            // found.
            case PetActionTypeEnum.LookAtPlayer:
                (Mode, RotateOnly) = (FollowMode.Player, true);
                break;
            case PetActionTypeEnum.HighlightTile:
                _lastHighlightedAsset?.Set_VisualState_Highlight_ON();
                break;
        }
    }

    private void Go(FollowMode mode)
    {
        UnhighlightLast();
        (Mode, RotateOnly) = (mode, false);
    }
}
