/*
 * Joins the model of one person to a figure in the scene. Init fixes the id, from which the model
 * and the definition are looked up on first use and then kept. OnInitialized gives the speech
 * bubble and, where there is a definition, the components that act and move. From then on Update
 * drives the acting component each frame and lets the mist show or hide everybody but the player.
 */
using Quarrymoor.Engine;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Components;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Visuals;
using Quarrymoor.World.Markers;

namespace Quarrymoor.World.Location.Actors;

/// <summary>
/// Somebody in a location: the player's own figure, or one of the people. Until the figure has come, nothing that is asked of it happens.
/// </summary>
public sealed class LocationActorBehaviour : LocationObjectBaseBehaviour, ILocationActorObject
{
    private IReadOnlyActorModel? _actorModel;
    private LocationActorDefinition? _locationActorDefinition;

    /// <summary>
    /// The empty component stands in until OnInitialized, so that Update and LookAt need not ask
    /// for null.
    /// </summary>
    public LocationActorBehaviour() => LocationActorComponent = new LocationActorComponentEmpty(this);

    public ActorId ActorId { get; private set; } = null!;
    public ILocationActorComponent LocationActorComponent { get; private set; }

    /// <summary>The player has none.</summary>
    public SpeechBubbleMarkerBehaviour? SpeechBubble { get; private set; }

    /// <summary>
    /// Looked up by ActorId, so it must not be called before Init has set that; the first answer is
    /// kept.
    /// </summary>
    public IReadOnlyActorModel GetActorModel() => _actorModel ??= LocationModel.GetActorModelReadOnly(ActorId)!;

    public ActorSessionData GetActorSessionData() => GetActorModel().SessionData;

    public LocationActorDefinition GetLocationActorDefinition() =>
        _locationActorDefinition ??= LocationModel.LocationDefinitions!.GetLocationActorDefinition(ActorId);

    public ILocationActorComponent GetLevelComponentActor() => LocationActorComponent;

    /// <summary>The tool is on its way down: what it hits holds until then.</summary>
    public bool IsSwinging =>
        GetAnimator() is { CurrentName: CharacterAnimationsConfig.DigNodeName, Progress: < CharacterAnimationsConfig.DigHits };
    private bool IsPlayer => GetLocationActorDefinition().Type == ActorTypeEnum.Player;

    public void Init(
        IReadOnlyLocationModel locationModel,
        LocationAssetDefinition? definition,
        ActorId actorId,
        Action<LocationObjectBaseBehaviour>? onInitialized
    )
    {
        // Has to come before the base Init: CreateAtOnce asks IsPlayer, which finds the definition
        // by this id.
        ActorId = actorId;
        Init(locationModel, definition, isTileTypeWalkable: false, onInitialized);
        Transform.Position = locationModel.GetPositionWorld(GetActorSessionData().CurrentActiveTileDefinitionId);
        Object.Name = "Actor: " + actorId.Id;
    }

    protected override SceneObject? CreateAtOnce(LocationAssetDefinition row) => IsPlayer ? Instantiate(ProjectConstants.Avatar) : null;

    protected override void OnInitialized()
    {
        // a voice without a body is read, too
        if (!IsPlayer)
            SpeechBubble = Context
                .MarkerManager.CreateMarker<SpeechBubbleMarkerBehaviour>(Transform, true, MarkerManager.MarkerLayer.BOTTOM)
                .Init(Transform, LocationModel, GetActorModel(), this);
        // Without a definition the empty component stays, and only the bubble made above is there.
        if (Definition == null)
            return;
        LocationActorComponent = new LocationActorComponentCharacter(this);
        LocationObjectComponentMovable = new LocationObjectComponentMovableCan(this);
        if (IsPlayer)
        {
            // Only for the player: BowUnderArch, for one, writes a single global value each frame,
            // which a second figure would overwrite.
            Object.Add<BowUnderArch>();
            Object.Add<ThinBeforeLight>();
            Object.Add<StepsAside>();
            Object.Add<StandsOut>();
            Object.Add<TurnsToUs>();
        }
    }

    protected override void OnDestroy()
    {
        SpeechBubble?.Remove();
        base.OnDestroy();
    }

    /// <summary>Turns to whom it speaks to: the player who asked, or what the line names.</summary>
    public void LookAt(ActorStateSpeech speech, bool executedByPlayer)
    {
        ILocationObjectBase? player = LocationModel.LocationPresentationModel.GetPlayerActor(),
            target = player;
        // Version 0 keeps the player as target. In other versions the line decides: with no LookAt
        // nobody is turned to.
        if (speech.Version != 0)
            target = speech.LookAt == null ? null : LocationModel.LocationPresentationModel.GetLocationObjectByPosition(speech.LookAt);
        // The player is turned to only when they asked, even where the line itself names them;
        // anybody or anything else is turned to in either case.
        if (target == null || target == player && !executedByPlayer)
            return;
        if (Context.LocationInitializerManagerBehaviour is not { Model: not null } location)
            return;
        // The turn goes through a queue of its own and is not sent to the server.
        var turn = new LocationComponentActionQueueSerial(isSendingCommandToServer: false);
        turn.AddToActionQueue(new ActorActionLookAt(location.ActionParameters, LocationActorComponent, target));
        location.QueueManager.AddAndStartActionQueue(turn);
    }

    /// <summary>People come out of the mist and go into it.</summary>
    private void HideInMist()
    {
        // Asks for the cell where the figure stands now, not the tile in its session data, so
        // somebody walking vanishes on the way.
        var (x, z) = Space.Cell(Transform.Position);
        ShowVisual(!Context.IngameManager.IsTileInFow(x, z));
    }

    protected override void Update()
    {
        base.Update();
        // Runs before the mist is asked, so that a step taken here already counts in the same
        // frame.
        LocationActorComponent.Update();
        if (!IsPlayer)
            HideInMist();
    }
}
