using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Location.Effects;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Rig;

namespace Quarrymoor.World.Location;

/// <summary>What the actions of a location see of the screen.</summary>
internal sealed class LocationStage : ILocationStage, ILocationControls, ILocationCamera, ILocationVision
{
    private sealed class Silence : ILocationPopups;
    private static readonly Silence NoPopups = new();
    private readonly PresentationContext _context;

    public LocationStage(PresentationContext context, SceneObject root)
    {
        _context = context;
        QueueManager = new(this);
        Marks = new(root, context);
    }

    public IGameModelContext GameModelContext => _context.GameModelContext;
    public QueueManager QueueManager { get; }
    public PathMarks Marks { get; }
    public ILocationMarkers Markers => Marks;
    /// <summary>Higher layers add themselves to the context under this type.</summary>
    public ILocationPopups Popups => _context.Find<ILocationPopups>() ?? NoPopups;
    public ILocationControls Controls => this;
    public ILocationCamera Camera => this;
    public ILocationVision Vision => this;

    public bool IsTiltedOnDrag => _context.SettingsManager.IsCameraTiltOnDragEnabled;
    public float SpeedUp => _context.SettingsManager.GetActorMoveSpeedMultiplier();

    public void Tilt(ActionPayloadCameraTilt.CameraTiltTypeEnum type, ActionPayloadCameraTilt.CameraTiltSpeedTypeEnum speed, float delay) =>
        _context.EventAggregator.Trigger(new OnLocationCameraTiltEvent(type, speed, Delay: delay));

    public void PlayOneShot(string sound, ISceneTransform at)
    {
        var footing = _context.LocationInitializerManagerBehaviour?.AssetsHolder.Get<ICommonGround>()?.FootingAt(at.Position) ?? Footing.Stone;
        _context.SoundManager.PlayOneShotEmitter(sound.Replace("footstep_stone", "footstep_" + footing.ToString().ToLowerInvariant()), at.Position);
    }

    public void SetVision(TileId vision, bool isEnabled) => _context.LocationInitializerManagerBehaviour?.SetVision(vision, isEnabled, dispatchEvent: true);
    public void LockUI() => _context.IngameManager.LockUI();
    public void UnlockUI() => _context.IngameManager.UnlockUI(forceReset: false);
    public void ChangeTechnicalLockUI(bool locked) => _context.IngameManager.ChangeTechnicalLockUI(locked);
    public void HideUIForDrag() => _context.IngameManager.HideUI(HideUISourceType.DRAG_ACTION, stripes: false);
    public void ShowUIAfterDrag() => _context.IngameManager.ShowUI(HideUISourceType.DRAG_ACTION);
}
