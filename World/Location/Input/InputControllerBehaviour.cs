using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Input;
using Quarrymoor.World.Location.Actors;
using Quarrymoor.World.Location.Components;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Tiles;
using Quarrymoor.World.Location.Visuals;
using Quarrymoor.World.Workshop;

namespace Quarrymoor.World.Location.Input;

/// <summary>
/// Turns a tap into what the player's figure does: the nearest tile or person under the finger decides by the rules of
/// <see cref="TapRules"/>, and the player's queue is filled with the walk there and the work at its end. A finger that travels
/// moves the camera instead, and whatever lies under the interface is not touched.
/// </summary>
public sealed class InputControllerBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>Somebody is to be talked to as if they had been tapped.</summary>
    public readonly record struct ClickOnActorEvent(ILocationActorObject Actor) : IEvent;

    private const float FogHeight = -1.6f;

    private readonly UnderFinger _underFinger = new();

    /// <summary>What the first half of a double tap meant.</summary>
    private Action? _tapped;
    private readonly Taps _taps = new();
    private readonly NextWishes _next = new();

    private static LocationInitializerManagerBehaviour? Location => Context.LocationInitializerManagerBehaviour;

    protected override void OnEnable() => RegisterEvent<ClickOnActorEvent>(OnClickOnActor);

    protected override void OnDisable()
    {
        if (Context != null)
            UnregisterEvent<ClickOnActorEvent>(OnClickOnActor);
    }

    protected override void Update()
    {
        bool isTap = _taps.Next(Host) != null;
        if (_taps.Begun is { } at && Location?.IsLocationInitialized() == true)
        {
            _underFinger.Look(Location, Host.Get<FingerCursor>().Blur(at));
            if (!_underFinger.IsAgain)
                _tapped = null;
        }
        if (isTap)
            Tap();
        if (Location?.IsLocationInitialized() == true && !Context.IngameManager.IsLockUI && !Context.PopupManager.IsAnyVisibleInstance())
            _next.Update(Location, Host.Clock.Delta);
        if (Context.GameModelContext.IsDeveloperMode)
            TellPointer();
    }

    private void TellPointer()
    {
        if (Location?.IsLocationInitialized() != true)
            return;
        TriggerEvent(new DebugPanelCameraPositionEvent(Location.Camera.Transform.Position));
        var (from, direction) = Location.Camera.Ray(Host.Get<InputState>().Position);
        if (
            Host.Get<Colliders>().Nearest(from, direction, ~(1 << ProjectConstants.SceneryLayer)) is { } hit
            && UnderFinger.TileOf(hit) is { } tile
        )
            TriggerEvent(new DebugPanelMousePositionEvent(GetHitGridPosition(tile, hit.Point)));
    }

    private void Tap()
    {
        if (Location?.IsLocationInitialized() != true)
            return;
        if (_tapped != null)
        {
            _tapped();
            return;
        }
        _underFinger.Forget();
        if (_underFinger.Hits is [var first, ..] && IsInMist(first))
        {
            Location.Marks.ForgetRefusal();
            Location.Marks.ShowRipple(first.Point, isDark: Location.FloorInTheDark(_underFinger.From, _underFinger.Direction) != null);
            return;
        }
        if (_underFinger.Priced is { } priced)
        {
            TapOnTile(priced.LocationModel.GetPositionGrid(priced.GetTileId()), priced);
            return;
        }
        foreach (var hit in _underFinger.Hits)
            switch (hit.Collider.Object.GetAbove<LocationObjectBaseBehaviour>())
            {
                case LocationTileBaseBehaviour tile:
                    TapOnTile(GetHitGridPosition(tile, hit.Point), tile);
                    return;
                case LocationActorBehaviour actor when actor != Location.Player:
                    Mean(() => ClickOnActor(actor));
                    return;
            }
        if (PushesIntoTheDark(_underFinger.From, _underFinger.Direction))
            return;
        Location.Marks.ForgetRefusal();
        AnswerForNobody(_underFinger.From, _underFinger.Direction);
    }

    private void TapOnTile(GridPosition cell, ILocationTileBase tile) => Mean(() => ClickOnTile(cell, tile));

    /// <summary>So does the second half of a double tap, whatever lies there by then.</summary>
    private void Mean(Action wish)
    {
        _tapped = wish;
        wish();
    }

    /// <summary>What nobody sees nobody can use; the mist makes rings.</summary>
    private static bool IsInMist(in RayHit hit)
    {
        var (x, z) = Space.Cell(hit.Collider.Object.GetAbove<LocationActorBehaviour>()?.Transform.Position ?? hit.Point);
        return Context.IngameManager.IsTileInFow(x, z);
    }

    /// <summary>A lamp goes into the dark, too: where it can, its price stands on the floor that nobody sees.</summary>
    private bool PushesIntoTheDark(Vector3 from, Vector3 direction)
    {
        if (Location!.Player?.LocationActorComponent.DraggableData is not { } held || direction.Y >= 0)
            return false;
        var (paths, floor) = (Location.Model!.PathfindingModel, Location.Model.GetPositionWorld(held.DraggableTile.GetTileId()).Y);
        var (x, z) = Space.Cell(from + direction * ((floor - from.Y) / direction.Y));
        if (!paths.IsPositionInsideBoundaries(x, z))
            return false;
        var cell = new GridPosition(x, paths.GetGridHeight(x, z), z);
        if (!held.CanPushOrPullToPosition(cell))
            return false;
        TapOnTile(cell, held.DraggableTile);
        return true;
    }

    /// <summary>Furniture shakes and has a word to say, walls refuse, fog and darkness make rings: no tap goes unnoticed.</summary>
    private void AnswerForNobody(Vector3 from, Vector3 direction)
    {
        const int Scenery = 1 << ProjectConstants.SceneryLayer;
        var dark = direction.Y < 0 ? Location!.FloorInTheDark(from, direction) : null;
        if (
            Host.Get<Colliders>().Nearest(from, direction, Scenery) is { } hit
            && !(dark is { } floor && Vector3.Distance(from, floor) < hit.Distance)
        )
        {
            if (hit.Collider.Object.GetAbove<Editor_AssetKeyword>() is { } thing && thing.Is(AssetKind.Deco) && !IsGround(thing.Object))
            {
                Location!.Marks.ShowTouched(thing.Transform);
                SaysSomething(hit.Collider);
            }
            else if (!SaysSomething(hit.Collider))
                Location!.Marks.ShowNoWay(hit.Collider.Transform.Position, Scenery);
        }
        // floor on which nobody may stand
        else if (dark == null && _underFinger.Hits.Count > 0)
            Location!.Marks.ShowNoWay(_underFinger.Hits[0].Point);
        else if (direction.Y < 0)
            Location!.Marks.ShowRipple(dark ?? from + direction * ((FogHeight - from.Y) / direction.Y), isDark: dark != null);
    }

    private bool SaysSomething(Collider collider)
    {
        if (
            collider.Object.GetAbove<LocationObjectBaseBehaviour>()?.Definition is not { } row
            || Context.GameModelContext.Definitions.GetAssetDefinition(row.AssetDefIdVo) is not { } asset
            || Context.Find<ISceneryWords>()?.Say($"{asset.ThemePackage}/{asset.Graphics}") != true
        )
            return false;
        _tapped = static () => { }; // a double tap hears it once
        return true;
    }

    /// <summary>Heather and rubble grow together with what lies around them.</summary>
    private static bool IsGround(SceneObject thing) =>
        Location!.AssetsHolder.Get<ICommonGround>()?.Surfaces.Any(s => s.Object.Parent == thing) == true;

    /// <summary>
    /// The cell that is meant: on the ground the one under the finger, else that of the thing, unless its own box says otherwise.
    /// </summary>
    private static GridPosition GetHitGridPosition(LocationTileBaseBehaviour tile, Vector3 point)
    {
        var location = tile.LocationModel;
        if (tile.GetCustomColliderBehaviour()?.CustomColliderData is { UseSpecificPivot: true, SpecificPivot: var pivot })
            return location.GetPositionGrid(tile.GetTileId()) + new GridPosition((int)pivot.X, (int)pivot.Y, (int)pivot.Z);
        if (tile.GetLocationTileDefinition().TileType != TileTypeEnum.Walkable)
            return location.GetPositionGrid(tile.GetTileId());
        var (x, z) = Space.Cell(point);
        return location.PathfindingModel.IsPositionInsideBoundaries(x, z)
            ? new(x, location.PathfindingModel.GetGridHeight(x, z), z)
            : location.GetPositionGrid(tile.GetTileId());
    }

    public void ClickOnTile(GridPosition position, ILocationTileBase tile)
    {
        bool isKnocker = IsKnocker(tile);
        if (TapRules.For(Location) is not { } rules || !isKnocker && StillMoves(tile))
            return;
        int times = _next.TimesMeant(Location!, (position.X, position.Z), isKnocker, rules.CanReach(position, interacts: false));
        if (times == 0)
            return;
        Location!.Marks.ForgetRefusal();
        for (; times > 1; times--)
            Use(rules, position, tile);
        // nobody climbs a ladder behind a block, but its foot can be tapped through the rungs
        if (tile.GetLevelComponentClimbable() is LocationTileComponentClimbableCan && rules.BlockAt(position) is { } block)
            tile = block;
        if (!rules.IsClosedGround(position, tile))
            Use(rules, position, tile);
        else if (rules.WhoStandsAt(position) is { } somebody)
            GoTo(rules, somebody);
        else
            Use(rules, position, rules.WhatStandsAt(position) ?? tile);
    }

    /// <summary>Until the last knock has locked it, and unless it needs a rest of its own.</summary>
    private static bool IsKnocker(ILocationTileBase tile) =>
        tile is LocationTileButtonBehaviour button
        && button.GetTileSessionData()?.IsLocked != true
        && button.GetLocationTileDefinition().GetPayload<LocationTilePayloadBase>()?.CooldownPayload == null;

    /// <summary>A lever swings to its end before it is pulled again.</summary>
    private static bool StillMoves(ILocationTileBase tile) =>
        tile.GetLevelComponentInteractable() is LocationTileComponentInteractableCan handle && !handle.CanInteract();

    private void Use(TapRules rules, GridPosition position, ILocationTileBase tile)
    {
        // whoever closed the sheet without taking what is in there wants it now
        if (
            Location!.Model!.GetOpenedAndUnclaimedPremiumChests().FirstOrDefault(c => c.LocationTileDefinition.Id == tile.GetTileId()) is
            { } chest
        )
        {
            TriggerEvent(new LocationModel.PremiumChestOpenedEvent(chest));
            return;
        }
        if (tile is LocationTileChestBehaviour empty && !empty.IsReactingToPlayerInput() && !rules.IsHolding)
        {
            Location.Marks.ShowTouched(empty.Body);
            return;
        }
        if (BehindGate(position) is { } way)
            (position, tile) = (Location.Model.GetPositionGrid(way), Location.QueueManager.GetTile(way));
        bool isKnocker = IsKnocker(tile);
        void UseLater(TapRules then)
        {
            if (!isKnocker || IsKnocker(tile))
                Use(then, position, tile);
        }
        if (_next.Keeps(Location, rules, position, tile.IsReactingToPlayerInput(), () => Grant(UseLater)))
            return;
        rules.Queue.ClearQueue(forceCancel: false);
        rules.Fill(position, tile);
        _next.After(Location, rules.Work, rules.Takes);
        rules.Queue.Start();
    }

    /// <summary>Later, with the hands that they have then.</summary>
    private static void Grant(Action<TapRules> wish)
    {
        if (TapRules.For(Location) is { } rules)
            wish(rules);
    }

    /// <summary>Nobody wants to stand in an open gate with the way out behind it: they want to go.</summary>
    private static TileId? BehindGate(GridPosition cell)
    {
        var location = Location!.Model!;
        var definitions = location.LocationDefinitions!;
        bool isGate = location
            .GetTileSessionDataOnGridPosition(cell.X, cell.Z)
            .Exists(t => t.IsOpened && definitions.GetLocationTileDefinition(t.TileDefinitionId)?.TileType == TileTypeEnum.Door);
        return !isGate
            ? null
            : definitions
                .GetLocationTileDefinitions()
                .Find(t =>
                    t is { TileType: TileTypeEnum.Entrance, TargetLocationId: not null }
                    && Math.Abs(t.PositionX - cell.X) + Math.Abs(t.PositionZ - cell.Z) == 1
                )
                ?.Id;
    }

    public void ClickOnActor(ILocationActorObject actor)
    {
        if (TapRules.For(Location) is not { } rules || _next.TimesMeant(Location!, actor) == 0)
            return;
        Location!.Marks.ForgetRefusal();
        GoTo(rules, actor);
    }

    private void GoTo(TapRules rules, ILocationActorObject actor)
    {
        var standsOn = Location!.Model!.GetActorModelReadOnly(actor.ActorId)!.SessionData.CurrentActiveTileDefinitionId;
        if (
            !rules.IsRemote(actor)
            && _next.Keeps(Location, rules, Location.Model.GetPositionGrid(standsOn), interacts: true, () => Grant(r => GoTo(r, actor)))
        )
            return;
        bool hasTime = rules.HasTime(actor);
        rules.Queue.ClearQueue(forceCancel: false);
        rules.TalkTo(actor, hasTime);
        _next.After(Location, null);
        rules.Queue.Start();
    }

    private void OnClickOnActor(ClickOnActorEvent wish) => ClickOnActor(wish.Actor);
}
