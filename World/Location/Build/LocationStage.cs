/*
 * Gives the actions of a location one object through which they reach popups, controls, camera,
 * marks, sounds, vision and light. The constructor makes these parts and hands the stage itself to
 * the queue manager, and Update then drives popups and queues. Leave only stops the player's own
 * plans, while End gives back what the parts have taken. Vision, light and sound changes go
 * through the behaviour in the context and do nothing when none is there.
 */
using Quarrymoor.Client.Tracking;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Effects;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Rig;

namespace Quarrymoor.World.Location;

/// <summary>What the actions of a location see of the screen. What they take of it belongs to the place and goes with it.</summary>
internal sealed class LocationStage : ILocationStage, ILocationVision
{
    private readonly PresentationContext _context;
    private readonly PlacePopups _popups;
    private readonly PlaceControls _controls;
    private readonly PlaceCamera _camera;

    public LocationStage(PresentationContext context, SceneObject root)
    {
        _context = context;
        (_popups, _controls) = (new(context), new(context.IngameManager));
        // The camera shares these controls, so its cinematic locks are counted with the others and
        // undone by the same End.
        _camera = new(context, _controls);
        // The manager receives the stage before Marks is set, so its constructor cannot use them.
        QueueManager = new(this);
        Marks = new(root, context);
    }

    public IGameModelContext GameModelContext => _context.GameModelContext;
    public QueueManager QueueManager { get; }
    public PathMarks Marks { get; }
    public ILocationMarkers Markers => Marks;
    public ILocationPopups Popups => _popups;
    public ILocationControls Controls => _controls;
    public ILocationCamera Camera => _camera;
    public ILocationVision Vision => this;
    public IActionLog? ActionLog => _context.GameModelContext.IsDeveloperMode ? _context.DebugToolsManager : null;

    public float SpeedUp => _context.SettingsManager.GetActorMoveSpeedMultiplier();

    public void PlayOneShot(string sound, ISceneTransform at)
    {
        // Without a place or a common ground the footing is stone, which leaves the name as it is.
        // Otherwise "footstep_stone" gets the footing's name in lower case, and sounds without
        // that part pass unchanged.
        var footing = _context.LocationInitializerManagerBehaviour?.AssetsHolder.Get<ICommonGround>()?.FootingAt(at.Position)
            ?? Footing.Stone;
        _context.SoundManager.PlayOneShotEmitter(
            sound.Replace("footstep_stone", "footstep_" + footing.ToString().ToLowerInvariant()),
            at.Position
        );
    }

    public void ChangeSound(ActionSoundPayload change) => _context.LocationInitializerManagerBehaviour?.ChangeSound(change);

    public void CountStep(int order, string name) => _context.MainContext.EventTracking.Send(new TutorialStepEvent(order, name));

    public void CountLesson(bool isComplete)
    {
        if (isComplete)
            _context.GameModelContext.Analytics.SendTutorialComplete();
        else
            _context.GameModelContext.Analytics.SendTutorialBegin();
    }

    public void SetVision(TileId vision, bool isEnabled) =>
        _context.LocationInitializerManagerBehaviour?.SetVision(vision, isEnabled, dispatchEvent: true);

    public void SetLight(ActionPayloadUnlit light) => _context.LocationInitializerManagerBehaviour?.SetUnlitOverride(light);

    public void Update(float delta)
    {
        // Popups go first, so scripts running in this frame already find one that has just opened.
        _popups.Update();
        QueueManager.Update(delta);
    }

    /// <summary>The player wants to be elsewhere: whatever else they were about to do, they do not do it any more.</summary>
    public void Leave()
    {
        _controls.IsLeaving = true;
        QueueManager.PlayerActionQueue.ClearQueue(forceCancel: false);
    }

    public void End()
    {
        // Closing popups calls no script back, as PlacePopups marks itself over beforehand. The
        // controls come last, so a lock taken while the others end is still released.
        _popups.End();
        _camera.End();
        _controls.End();
    }
}
