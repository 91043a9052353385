/*
 * Holds what the views of tiles share: a lookup of the tile's definition and saved record, and one
 * component for each ability. The constructor fills every place with a "CanNot" component, and
 * derived views replace some of them in OnInitialized. The questions asked of a tile here then go
 * by the type of the component, the record and the definition together. Definition must be set
 * before a tile is asked for its id, record or definition, and the record may be missing.
 */
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Components;
using Quarrymoor.World.Location.Objects;

namespace Quarrymoor.World.Location.Tiles;

/// <summary>
/// A tile on the screen: who it is, how it stands, and an ability in each of seven places, none at first. The view of each kind
/// gives it those that it has when its visual has arrived (<see cref="TileViews"/>).
/// </summary>
[Shows(TileTypeEnum.Walkable), Shows(TileTypeEnum.Blocker), Shows(TileTypeEnum.LinearBlocker), Shows(TileTypeEnum.Lifter)]
public class LocationTileBaseBehaviour : LocationObjectBaseBehaviour, ILocationTileBase
{
    /// <summary>
    /// Kept once found; as long as the model has no record, each call of GetTileSessionData asks
    /// again.
    /// </summary>
    private TileSessionData? _tileSessionData;
    private LocationTileDefinition? _locationTileDefinition;

    /// <summary>
    /// TileViews creates views through Activator, so a public constructor without parameters must
    /// stay. As no place is ever left empty here, Update and the getters need no null checks.
    /// </summary>
    public LocationTileBaseBehaviour()
    {
        Diggable = new LocationTileComponentDiggableCanNot(this);
        Interactable = new LocationTileComponentInteractableCanNot(this);
        Draggable = new LocationTileComponentDraggableCanNot(this);
        Openable = new LocationTileComponentOpenableCanNot(this);
        PickUp = new LocationTileComponentPickUpCanNot(this);
        Readable = new LocationTileComponentReadableCanNot(this);
        Climbable = new LocationTileComponentClimbableCanNot(this);
    }

    protected ILocationTileComponentDiggable Diggable { get; set; }
    protected ILocationTileComponentInteractable Interactable { get; set; }
    protected ILocationTileComponentDraggable Draggable { get; set; }
    protected ILocationTileComponentOpenable Openable { get; set; }
    protected ILocationTileComponentPickUp PickUp { get; set; }
    protected ILocationTileComponentReadable Readable { get; set; }
    protected ILocationTileComponentClimbable Climbable { get; set; }

    public TileId GetTileId() => Definition!.TileId!;

    public TileSessionData? GetTileSessionData() => _tileSessionData ??= LocationModel.GetTileSessionData(GetTileId());

    public LocationTileDefinition GetLocationTileDefinition() =>
        _locationTileDefinition ??= LocationModel.LocationDefinitions!.GetLocationTileDefinition(GetTileId())!;

    /// <summary>
    /// Unlike GetTileId, this can be asked before Definition is set.
    /// </summary>
    protected bool IsMine(TileSessionData record) => record.TileDefinitionId == Definition?.TileId;

    public virtual bool IsReactingToPlayerInput() => false;

    public virtual void PlayBreakableSound() { }

    /// <summary>
    /// Hands out the component of this moment; one fetched before OnInitialized may be the "CanNot"
    /// that is replaced there.
    /// </summary>
    public ILocationTileComponentDiggable GetLevelComponentDiggable() => Diggable;

    public ILocationTileComponentInteractable GetLevelComponentInteractable() => Interactable;

    public ILocationTileComponentDraggable GetLevelComponentDraggable() => Draggable;

    public ILocationTileComponentOpenable GetLevelComponentOpenable() => Openable;

    public ILocationTileComponentPickUp GetLevelComponentPickUp() => PickUp;

    public ILocationTileComponentReadable GetLevelComponentReadable() => Readable;

    public ILocationTileComponentClimbable GetLevelComponentClimbable() => Climbable;

    // ---- moving and turning

    private bool StateSaysWhatMoves => GetLocationTileDefinition().TileType.HasDraggabilityAndRotatabilityInSessionData();
    /// <summary>
    /// Where the record decides, a missing record means no.
    /// </summary>
    private bool MayRotate => StateSaysWhatMoves ? GetTileSessionData()?.IsRotatable == true : GetLocationTileDefinition().Rotatable;

    /// <summary>
    /// The component says that the kind of tile can be dragged at all, the second half whether this
    /// one may be now; both must agree.
    /// </summary>
    public bool IsDraggable() =>
        Draggable is LocationTileComponentDraggableCan
        && (StateSaysWhatMoves ? GetTileSessionData()?.IsDraggable == true : GetLocationTileDefinition().Draggable);

    public bool IsRotatable() => LocationObjectComponentRotatable is LocationObjectComponentRotatableCan && MayRotate;

    /// <summary>For tiles that may move or turn: they stand where they were left.</summary>
    protected void InitializeDraggableRotatableComponentsByDefinition()
    {
        var definition = GetLocationTileDefinition();
        // A tile of type Draggable gets both abilities whatever its two flags say.
        bool draggable = definition.Draggable || definition.TileType == TileTypeEnum.Draggable,
            rotatable = definition.Rotatable || definition.TileType == TileTypeEnum.Draggable;
        if (draggable || rotatable)
            LocationObjectComponentMovable = new LocationObjectComponentMovableCan(this);
        if (draggable)
        {
            Draggable = new LocationTileComponentDraggableCan(this);
            // The model knows where the tile was left; a tile that only turns keeps the position
            // it has.
            Transform.Position = LocationModel.GetPositionWorld(GetTileId());
        }
        if (!rotatable)
            return;
        // what is seen was drawn for the first side; from there it turns with its tile
        var seen = Graphics!.Transform.Rotation;
        // The turn of the graphics is taken before and put back after, so only the root takes the
        // first side. With a first side of 90 degrees and a saved one of 180, the graphics then
        // turns by 90, not by 180. Graphics must exist by now.
        Transform.Euler = definition.InitialRotation.ToEulerRotation();
        Graphics.Transform.Rotation = seen;
        // Without a record the tile stays on its first side.
        if (GetTileSessionData() is { } record)
            Transform.Euler = record.GetRotationSide().ToEulerRotation();
        LocationObjectComponentRotatable = new LocationObjectComponentRotatableCan(this, MayRotate);
    }

    protected override bool HasTileInteractiveVisualByData()
    {
        var record = GetTileSessionData();
        bool open = Openable is LocationTileComponentOpenableCan,
            interact = Interactable is LocationTileComponentInteractableCan,
            locked = record?.IsLocked == true;
        bool drag = Draggable is LocationTileComponentDraggableCan,
            rotate = LocationObjectComponentRotatable is LocationObjectComponentRotatableCan;
        // The refusals come first, as one of them outweighs all abilities asked for at the end.
        if (open && record?.IsOpened == true)
            return false;
        // A locked tile still shows as interactive if it has a dynamic requirement or if there is
        // enough to unlock it.
        if (
            interact
            && locked
            && GetLocationTileDefinition().DynamicUnlockRequirement.Count == 0
            && !LocationModel.HasEnoughToUnlock(GetTileId())
        )
            return false;
        if ((drag || rotate) && locked)
            return false;
        // Refuses only a tile that has both abilities and may use neither; a missing record counts
        // as a refusal of both.
        if (rotate && record?.IsRotatable != true && drag && record?.IsDraggable != true)
            return false;
        return interact
            || rotate
            || drag
            || open
            || Readable is LocationTileComponentReadableCan
            || PickUp is LocationTileComponentPickUpCan;
    }

    protected override void Update()
    {
        // Only these three abilities get a call in each frame; work per frame in one of the other
        // four would not run from here.
        base.Update();
        Diggable.Update();
        Interactable.Update();
        Draggable.Update();
    }
}
