/*
 * Sets up a thing in a location and tells its creator when it is ready. Init places it from its
 * row and asks for a visual, which comes at once or later through the factory's queue; OnVisual
 * then runs SetUp and Report. Both stages run inside Guarded, so an error ends in a report as
 * well, and OnDestroy reports if nothing has before. Until SetUp fills _graphics, the getters for
 * parts of the visual return null. Rules move the thing's own transform, while the visual hangs
 * below an asset holder that can be hidden or animated apart from it.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Components;
using Quarrymoor.World.Location.Effects;
using Quarrymoor.World.Location.Visuals;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Location.Objects;

/// <summary>
/// Everything that stands in a location: tiles, people, decorations. It takes its place from its row, asks the catalogue for its
/// visual, gives that the look which the saved state wants, and then reports: once, in every case, so that nobody waits for it.
/// Its children: "Asset Holder", below it the visual, and what is grouped with it.
/// </summary>
public abstract partial class LocationObjectBaseBehaviour : ThornEngineBehavior<PresentationContext>, ILocationObjectBase
{
    /// <summary>
    /// Slots asked for while there is no visual yet; SetUp plays them when it has come.
    /// </summary>
    private readonly List<int> _animationSlotsPlayOnBegin = [];
    /// <summary>
    /// Emptied by Report before it is called, which is what keeps the answer to a single one.
    /// </summary>
    private Action<LocationObjectBaseBehaviour>? _onInitialized;
    /// <summary>
    /// _isShown is what was last asked for, not what is seen: darkness can keep the object inactive
    /// while this stays true.
    /// </summary>
    private bool _isTileTypeWalkable,
        _isShown = true;
    private ScenePlace? _place;
    private SceneObject? _assetHolder,
        _graphics;
    private Editor_AssetKeyword? _assetKeyword;
    private States? _animator;

    /// <summary>
    /// Both abilities start as ones that cannot, so Update and the getters need no null check; a
    /// derived class puts in others.
    /// </summary>
    protected LocationObjectBaseBehaviour()
    {
        LocationObjectComponentMovable = new LocationObjectComponentMovableCanNot(this);
        LocationObjectComponentRotatable = new LocationObjectComponentRotatableCanNot(this);
    }

    public ILocationObjectComponentMovable LocationObjectComponentMovable { get; protected set; }
    public ILocationObjectComponentRotatable LocationObjectComponentRotatable { get; protected set; }
    public IReadOnlyLocationModel LocationModel { get; private set; } = null!;

    /// <summary>Its row; null for somebody who is not seen.</summary>
    public LocationAssetDefinition? Definition { get; private set; }
    protected internal SceneObject? Graphics => _graphics;

    // ---- what others ask

    ISceneTransform ILocationObjectBase.Transform => _place ??= new(Transform);

    /// <summary>
    /// The wish is stored even in the dark. SetActive(true) there leaves the object inactive, and
    /// when IsInDark turns false the setter calls this again with the stored true, and it appears.
    /// </summary>
    public void SetActive(bool isActive) => Object.Active = (_isShown = isActive) && !IsInDark;

    /// <summary>Nobody sees or touches it. Whatever shows or hides it meanwhile holds when there is light again.</summary>
    internal bool IsInDark
    {
        get;
        set
        {
            // The field must change before SetActive, which reads it.
            field = value;
            SetActive(_isShown);
        }
    }

    /// <summary>
    /// Kept once found; a search without result is repeated at the next call. SetUp clears it, so
    /// that it does not point into an earlier visual.
    /// </summary>
    public States? GetAnimator() => _animator ??= _graphics?.GetBelow<States>(inactive: true);

    public Editor_AssetKeyword? GetAssetKeyword() => _assetKeyword;

    public ILocationObjectComponentRotatable GetLevelComponentRotatable() => LocationObjectComponentRotatable;

    public ILocationObjectComponentMovable GetLevelComponentMovable() => LocationObjectComponentMovable;

    public AssetAnimationBase? GetAssetAnimationBase() => _graphics?.Get<AssetAnimationBase>();

    public AssetAnimationAdvancedHandler? GetAssetAdvancedHandler() => _graphics?.Get<AssetAnimationAdvancedHandler>();

    public ILocationAssetParticles? GetAssetFXParticleHandler() => _graphics?.Get<AssetFXParticleHandler>();

    public LocationObjectCustomColliderBehaviour? GetCustomColliderBehaviour() =>
        _graphics?.GetBelow<LocationObjectCustomColliderBehaviour>(inactive: true);

    /// <summary>
    /// Before the visual is there only the slot is remembered, not isInstant: SetUp plays it
    /// instantly, as the moment for the transition is over.
    /// </summary>
    public void PlayAnimationSlot(int slotId, bool isInstant)
    {
        if (_graphics == null)
            _animationSlotsPlayOnBegin.Add(slotId);
        else
            GetAssetAdvancedHandler()?.PlayAnimationSlot(slotId, isInstant);
    }

    /// <summary>
    /// The stack is made below the parent of the thing, so it is a neighbour and not a child. The
    /// result is null when the template or its handler is missing.
    /// </summary>
    public ILocationMovementStack? PlayMovementStack(ActionPayloadAnimationStackHandler state) =>
        Host.Get<LocationObjectFactory>().Instantiate(AnimationStackHandler.Address, Object.Parent!)?.Get<AnimationStackHandler>()
            is { } stack
            ? MovementStack.Begin(stack, Object, state)
            : null;

    public void PlayNpcAnimation(string state) => GetNpcAnimationHandler()?.Play_AnimationState(state);

    public NPCAnimationHandler? GetNpcAnimationHandler() => _graphics?.GetBelow<NPCAnimationHandler>(inactive: true);

    /// <summary>
    /// The followers need the engine transform behind the leader, so another kind of
    /// ISceneTransform than ScenePlace, or another payload, gives null.
    /// </summary>
    public ILocationAttachment? AttachTo(ISceneTransform leader, LocationDecorationActionPayloadBase state) =>
        (leader, state) switch
        {
            (ScenePlace place, ActionPayloadFollowTarget follow) => new TrailingThing(Object, place.Transform, follow),
            (ScenePlace place, ActionPayloadSyncTransformWithTarget sync) => new PacingThing(Object, place.Transform, sync),
            _ => null,
        };

    /// <summary>Hangs another thing under this one; it stays where it is.</summary>
    public void AddToAssetHolder(LocationObjectBaseBehaviour child) => child.Object.SetParent(AssetHolder);

    /// <summary>
    /// Reads the field and not the property, so it does not create a holder; a call before there is
    /// one has no effect. It is independent of SetActive, which switches the whole thing.
    /// </summary>
    protected void ShowVisual(bool value)
    {
        if (_assetHolder is { } holder && holder.Active != value)
            holder.Active = value;
    }

    /// <summary>All that is seen of it. The place and the direction of the thing itself belong to the rules.</summary>
    internal Transform Body => AssetHolder.Transform;

    /// <summary>
    /// Made on first use, by whoever comes first: the visual, a grouped child or Body.
    /// </summary>
    private SceneObject AssetHolder => _assetHolder ??= Object.Add("Asset Holder");

    // ---- how it comes to be

    /// <param name="definition">null: it is not seen, and ready at once</param>
    /// <param name="isTileTypeWalkable">ground and decorations: their kind says whether they are touched</param>
    public void Init(
        IReadOnlyLocationModel locationModel,
        LocationAssetDefinition? definition,
        bool isTileTypeWalkable,
        Action<LocationObjectBaseBehaviour>? onInitialized
    )
    {
        LocationModel = locationModel;
        Definition = definition;
        _isTileTypeWalkable = isTileTypeWalkable;
        // Stored before the guarded part begins, so that an error in placing the thing can already
        // be reported.
        _onInitialized = onInitialized;
        Object.Name = $"Asset: {definition?.IdRaw ?? GetType().Name}";
        Guarded(() =>
        {
            // Without a row no visual is requested and _graphics stays null. OnInitialized still
            // runs, and before Report, so that whoever is told meets a finished thing.
            if (definition == null)
            {
                Transform.Position = Vector3.Zero;
                Transform.Rotation = Quaternion.Identity;
                Transform.LocalScale = Vector3.One;
                OnInitialized();
                Report();
                return;
            }
            Place(definition);
            CreateVisual(definition);
        });
    }

    /// <summary>
    /// Holds for the whole location, not for one row. A location without payload counts as version
    /// 0, and its rotations are read the old way.
    /// </summary>
    private bool HasDataVersion => LocationModel.LocationDefinitions!.GetLocationDefinition().Payload is { DataVersion: not 0 };

    private void Place(LocationAssetDefinition row)
    {
        Transform.Position = new(row.x, row.y, row.z);
        // With RotationY 90 in version 0, a tile itself stays at 0 and SetUp turns its visual by
        // 90; in a newer version the tile turns by 90 and the visual takes the RotationChild
        // values. An actor turns itself in both, and in version 0 its visual keeps the rotation it
        // was built with.
        Transform.LocalEuler = HasDataVersion || row.ActorId is not null ? new(row.RotationX, row.RotationY, row.RotationZ) : Vector3.Zero;
        Transform.LocalScale = new(row.ScaleX, row.ScaleY, row.ScaleZ);
        bool isFurniture = row.TileId is null && row.ActorId is null; // the tower stays where the platform has left it
        // The position has to be set already, for HeightOfLifter finds the cell from it.
        if (!isFurniture && !row.IgnoreGridHeight)
            Transform.Position += new Vector3(0, HeightOfLifter(), 0);
    }

    /// <summary>How far the platform below has moved from where it was drawn.</summary>
    private float HeightOfLifter()
    {
        // A place outside the grid, a cell without lifter or a lifter without saved state gives 0.
        // Heights are in hundredths of a world unit: saved 150 against a drawn 50 lifts the thing
        // by 1.
        var (definitions, (x, z)) = (LocationModel.LocationDefinitions!, Space.Cell(Transform.Position));
        if (
            !definitions.IsPositionInGrid(x, z)
            || definitions.GetTile(x, z).LifterTileId is not { } lifter
            || LocationModel.GetTileSessionData(lifter) is not { } record
        )
            return 0;
        return (record.Height - definitions.GetLocationTileDefinition(lifter)!.PositionY) * .01f;
    }

    private void CreateVisual(LocationAssetDefinition row)
    {
        // A group or an empty object still gets an object as its visual, so that it passes through
        // SetUp and reports like the others.
        bool isEmpty = !row.AssetDefIdVo.IsValid() || row.GetPayload()?.AssetTypeEnum is AssetTypeEnum.Group or AssetTypeEnum.EmptyObject;
        if (isEmpty)
            OnVisual(AssetHolder.Add("EmptyAsset"));
        else if (CreateAtOnce(row) is { } visual)
            OnVisual(visual);
        else
            RequestVisual(row.AssetDefIdVo, OnVisual);
    }

    /// <summary>The player is never waited for.</summary>
    protected virtual SceneObject? CreateAtOnce(LocationAssetDefinition row) => null;

    protected SceneObject? Instantiate(string address) => Host.Get<LocationObjectFactory>().Instantiate(address, AssetHolder);

    /// <summary>What has no model shows the placeholder of its kind, else the common one.</summary>
    protected void RequestVisual(AssetDefIdVO id, Action<SceneObject> onCreated)
    {
        var factory = Host.Get<LocationObjectFactory>();
        var definitions = Context.GameModelContext.Definitions;
        // An id that the catalogue does not know is answered within this call, a known one from
        // the queue in a later slice, so a caller must be ready for both. If the holder has gone
        // by then, no answer comes from the factory.
        factory.CreateLevelObjectAsync(
            definitions,
            id,
            AssetHolder,
            made => onCreated(made ?? PlaceholderFor(definitions.GetAssetDefinition(id)?.Type)),
            silent: true
        );
    }

    private SceneObject PlaceholderFor(string? type)
    {
        var (factory, assets) = (Host.Get<LocationObjectFactory>(), Host.Get<Assets>());
        string own = ProjectConstants.PlaceholderOf(type ?? "");
        // Asks whether the template exists first, so that a kind without its own placeholder is
        // not logged as an error. If even the common one cannot be built, an empty object stands
        // in, and the caller need not expect null.
        return factory.Instantiate(assets.Exists<Template>(own) ? own : ProjectConstants.Placeholder, AssetHolder)
            ?? AssetHolder.Add("Missing");
    }

    /// <summary>
    /// Needs a guard of its own: when the visual comes from the queue, the one in Init has long
    /// returned. The factory would catch the error too, but nobody would be told that the thing is
    /// ready.
    /// </summary>
    private void OnVisual(SceneObject visual) =>
        Guarded(() =>
        {
            SetUp(visual, Definition!);
            Report();
        });

    private void SetUp(SceneObject visual, LocationAssetDefinition row)
    {
        (_graphics, _animator) = (visual, null);
        visual.Transform.LocalPosition = Vector3.Zero;
        if (HasDataVersion)
            visual.Transform.LocalEuler = new(row.RotationChildX, row.RotationChildY, row.RotationChildZ);
        else if (row.ActorId is null)
            visual.Transform.LocalEuler = new(row.RotationX, row.RotationY, row.RotationZ);
        // Works on _graphics, which therefore has to be set first.
        RefreshAssetParts();
        _assetKeyword = visual.Get<Editor_AssetKeyword>();
        if (_assetKeyword != null)
            _assetKeyword.SoundHandler = Context.SoundManager.GetAnimationSoundHandler();
        _assetKeyword?.Resolve_Asset_State(isPlayMode: true);
        SetUpColliders(visual, row);
        foreach (int slot in _animationSlotsPlayOnBegin)
            GetAssetAdvancedHandler()?.PlayAnimationSlot(slot, instant: true);
        // Comes before the look is refreshed, so that a derived class can prepare here what
        // HasTileInteractiveVisualByData answers from.
        OnInitialized();
        RefreshInteractiveVisual();
        SetAssetParameters();
        RefreshAnimatorHelperParameters();
        ProcessAssetPayloadFromDefinitions();
        // Last, so that the saved light and pathway replace those of the row.
        ProcessAssetPayloadFromSessionData();
    }

    private void SetUpColliders(SceneObject visual, LocationAssetDefinition row)
    {
        var own = visual.Get<Collider>();
        if (row.GetCustomCollider() is { } custom)
        {
            // The model's own collider is switched off, else both boxes could be hit.
            if (own != null)
                own.Enabled = false;
            var collider = visual.Add("CustomCollider").Add<LocationObjectCustomColliderBehaviour>().Create(custom);
            if (_assetKeyword != null)
                _assetKeyword.CustomCollider = collider;
        }
        else if (own != null)
        {
            // For walkable kinds the keyword settles the collider; for the others it is switched
            // on, whatever the template had.
            if (_isTileTypeWalkable)
                _assetKeyword?.Resolve_Collider();
            else
                own.Enabled = true;
        }
        // After both branches, so that the row can switch off what they have just set.
        if (row.DisableColliders)
            _assetKeyword?.Set_ColliderState(false);
    }

    /// <summary>An error of one thing is written down, and the thing counts as ready: a location never waits for it.</summary>
    private void Guarded(Action step)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            // The steps after the failed one are left out, and the thing stays as far as it had
            // come.
            Log.Error($"{this} could not be set up: {e}", "Location");
            Report();
        }
    }

    private void Report()
    {
        var tell = _onInitialized;
        // Cleared before the call: if the callback throws inside a guarded step, or destroys the
        // thing, the next Report finds null and tells nobody twice.
        _onInitialized = null;
        tell?.Invoke(this);
    }

    /// <summary>The visual is there: time for abilities, sounds and labels.</summary>
    protected virtual void OnInitialized() { }

    /// <summary>
    /// The abilities get their frame from here, so an override has to call the base or the thing
    /// stops moving and turning.
    /// </summary>
    protected override void Update()
    {
        LocationObjectComponentMovable.Update();
        LocationObjectComponentRotatable.Update();
    }

    /// <summary>
    /// Answers for a thing that is destroyed while its visual is still queued, since the factory
    /// passes over a parent that has gone. An override must keep this call.
    /// </summary>
    protected override void OnDestroy() => Report();

    public override string ToString() => $"'{Object?.Name}' [{GetType().Name}]";

    /// <summary>
    /// Reads through to the live transform, so a holder of it sees the present position; IsGone
    /// should be asked before that, as the object may have been destroyed.
    /// </summary>
    internal sealed class ScenePlace(Transform transform) : ISceneTransform
    {
        public Transform Transform => transform;
        public Vector3 Position => transform.Position;
        public bool IsGone => !transform.Object.Alive();
    }
}
