using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Quests;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Marks;
using Quarrymoor.World;
using Quarrymoor.World.Camp;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Camp;

/// <summary>
/// What a house of the camp is for. Once it is open, a sign with its picture stands at its door; while something waits inside, its windows
/// are lit and the sign is a bubble over its roof. Before that it says what it waits for.
/// </summary>
/// <param name="house">the name of its model; the table of the camp's unlocks may name a quest for it</param>
/// <param name="opensWith">it also waits for this part of the interface</param>
/// <param name="waits">what may wait inside</param>
public abstract class CampBaseBuildingBehaviour(
    string house,
    string icon,
    UiLockNameEnum opensWith = UiLockNameEnum.none,
    params GameNotificationTypeEnum[] waits
) : ThornEngineBehavior<PresentationContext>
{
    private const float WaitingTextTime = 3;

    private CampBuildingMarkerBehaviour? _marker;

    public string House => house;
    public ICampHouse Model { get; private set; } = null!;

    public bool ComingSoon => !IsBuilt || opensWith != UiLockNameEnum.none && !Context.UiLockManager.IsUnlocked(opensWith);
    private bool IsBuilt => Context.GameModelContext.IsCampUnlocked(house);

    /// <summary>Something that belongs to it was tapped.</summary>
    public void Visit() => Object.GetAbove<CampCameraManagerBehaviour>()!.ClickedOnBuilding(this);

    /// <summary>Called when the camera has come there.</summary>
    public abstract void OnClick();

    protected override void OnCreate() => Model = Object.Get<ICampHouse>()!;

    protected override void OnStart()
    {
        foreach (var kind in waits)
            Context.GameNotificationsManager.RegisterBehaviourType(kind);
        RegisterEvent<GameNotificationsManager.GameNotificationChangeEvent>(OnWaitingChanged);
        RegisterEvent<PlayerModel.PlayerModelLevelChangedEvent>(OnLevel);
        RegisterEvent<QuestModel.QuestCompletedEvent>(OnQuest);
        Refresh();
    }

    protected override void OnDestroy()
    {
        foreach (var kind in waits)
            Context?.GameNotificationsManager.UnregisterBehaviourType(kind);
        UnregisterEvent<GameNotificationsManager.GameNotificationChangeEvent>(OnWaitingChanged);
        UnregisterEvent<PlayerModel.PlayerModelLevelChangedEvent>(OnLevel);
        UnregisterEvent<QuestModel.QuestCompletedEvent>(OnQuest);
        if (_marker?.Alive() == true)
            Context?.MarkerManager.DestroyMarker(_marker);
    }

    private void OnWaitingChanged(GameNotificationsManager.GameNotificationChangeEvent _) => Refresh();

    private void OnLevel(PlayerModel.PlayerModelLevelChangedEvent _) => Refresh();

    private void OnQuest(QuestModel.QuestCompletedEvent _) => Refresh();

    private void Refresh()
    {
        Model.IsCovered = !IsBuilt;
        if (ComingSoon)
            return;
        Model.Waits = Array.Exists(waits, Context.GameNotificationsManager.IsActiveGameNotificationType);
        if (_marker == null)
        {
            _marker = Context.MarkerManager.CreateMarker<CampBuildingMarkerBehaviour>(
                Model.Top,
                isWorld: true,
                MarkerManager.MarkerLayer.BOTTOM
            );
            _marker.Named(MarkerOf(GetType())).Init(this, icon, waits);
        }
        _marker.ShowNews(Model.Waits);
    }

    /// <summary>The name of its bubble for lessons.</summary>
    public static string MarkerOf(Type building) => $"camp_{building.Name}";

    /// <summary>What has to happen before it opens.</summary>
    public void SayWhatItWaitsFor()
    {
        var definitions = Context.GameModelContext.Definitions;
        if (!IsBuilt && definitions.GetQuestDefinition(definitions.GetCampUnlockDefinition(house)!.QuestId) is { } quest)
            FloatingNotificationTextProvider.ShowText(
                $"TARPAULIN_{house.ToUpperInvariant()}",
                WaitingTextTime,
                LocalizationProvider.Translate(quest.NameLocaKey)
            );
        else
            Context.UiLockManager.SayWhatItWaitsFor(opensWith);
    }
}
