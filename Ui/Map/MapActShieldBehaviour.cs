using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Map;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Map;

/// <summary>The barrier before an act. It opens once, for who has done what the act asks for.</summary>
public sealed class MapActShieldBehaviour : MapObjectBaseBehaviour
{
    private const string Open = "Open";

    private Clips _shieldAnimation = null!;
    private MapActMarkerBehaviour? _mapActMarker;

    public QuestActId ActId { get; private set; } = null!;
    private QuestActDefinition Act => Context.GameModelContext.Definitions.GetQuestActDefinition(ActId)!;

    /// <summary>The player has been shown once that it is open; later acts have no such memory and just stand open.</summary>
    private UiSeenEventId? SeenEvent =>
        ActId.Id switch
        {
            2 => UiSeenEventIdEnum.MAP_ACT_2_UNLOCKED,
            3 => UiSeenEventIdEnum.MAP_ACT_3_UNLOCKED,
            _ => null,
        };

    protected override void OnCreate()
    {
        base.OnCreate();
        // the barrier is there in any case: it has no cloud, only its bars move
        _shieldAnimation = Host.Get<Assets>().Make<Clips>(MapAddresses.Shield, TransformRoot);
    }

    public void Init(QuestActId actId, MapObjectBaseBehaviour? lastMapObject)
    {
        ActId = actId;
        SetPathTarget(lastMapObject);
    }

    /// <summary>People speak well enough of the player.</summary>
    private bool IsKnown =>
        Context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME) >= Act.RequiredFameAmount;

    public override LockStatus GetLockStatus()
    {
        var model = Context.GameModelContext;
        if (!IsKnown)
            return LockStatus.Locked;
        if (Act.RequiredQuestId is { } quest && !model.QuestsModelReadOnly.IsQuestCompleted(quest))
            return LockStatus.Locked;
        return SeenEvent is { } seen && !model.UiSeenEventModelReadOnly.IsExist(seen) ? LockStatus.UnlockAnimation : LockStatus.Unlocked;
    }

    public override void CreateLocationMarker()
    {
        if (GetLockStatus() != LockStatus.Locked)
            return;
        _mapActMarker = Context.MarkerManager.CreateMarker<MapActMarkerBehaviour>(
            Transform,
            isWorld: true,
            MarkerManager.MarkerLayer.BOTTOM,
            new(0, 2.5f, 0)
        );
        _mapActMarker.Init(Act, IsKnown, OnTapped);
    }

    public override void Unlock()
    {
        base.Unlock();
        if (_shieldAnimation.Play(Open) is { } open)
            open.Time = open.Length;
        _shieldAnimation.Sample();
    }

    public override void PlayUnlockAnimation()
    {
        UnlockInternal(isNewUnlocked: false);
        _shieldAnimation.Play(Open);
        Context.SoundManager.PlayOneShotUI("sounds-ui/find_arrive.asset");
    }

    protected override void UnlockInternal(bool isNewUnlocked)
    {
        base.UnlockInternal(isNewUnlocked);
        if (SeenEvent is { } seen && !Context.GameModelContext.UiSeenEventModelReadOnly.IsExist(seen))
            Context.GameModelContext.Process(new UiSeenEventRecordInput(seen), GameModelContext.CommandProcessorType.Server);
    }

    public override void OnTapped()
    {
        base.OnTapped();
        if (GetLockStatus() == LockStatus.Locked)
            Context.PopupManager.Open(new LockedAct(ActId));
    }

    protected override void OnDestroy()
    {
        if (_mapActMarker?.Alive() == true)
            Context?.MarkerManager.DestroyMarker(_mapActMarker);
    }
}
