using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Pet;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Pet;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.Sequences;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Quests;

/// <summary>
/// Tells the panel what happens to the player's quests while it is seen, and lets the banners come: an honour can be taken, a part of the
/// interface has been reached. All of them play one after the other.
/// </summary>
public sealed class InGameScreenQuestHolderBehaviour : ThornEngineBehavior<PresentationContext>
{
    private SequenceControllerBehaviour _sequences = null!;

    /// <summary>Banners that were asked for; what nobody has seen when the player goes elsewhere is told at the next place.</summary>
    private readonly List<(string Sequence, SequenceData Data)> _asked = [];

    /// <summary>Null until the player's things are known.</summary>
    private bool? _knowsDust;

    public QuestStepHolderBehaviour QuestStepHolder { get; set; } = null!;
    public BannerBehaviour Banner { get; set; } = null!;

    protected override void OnCreate()
    {
        var pulse = new SequenceNodeAnimGraph(dataKey: QuestStepHolderBehaviour.Item);
        var talk = new SequenceNodeCallFunction(_ => QuestStepHolder.CheckHiddenTalkToObjectives());
        SequenceNode rebuild = new SequenceNodeCallFunction(_ => QuestStepHolder.RebuildUI());
        _sequences = Object
            .Add<SequenceControllerBehaviour>()
            .Has("IncrementObjective", pulse)
            .Has("DoneObjective", pulse)
            .Has("MaterialIncrementObjective", QuestStepHolderBehaviour.WaitForFinds(), pulse)
            .Has("MaterialDoneObjective", QuestStepHolderBehaviour.WaitForFinds(), pulse, talk)
            .Has(
                "QuestStepCompleted",
                new SequenceNodeDelay(.6f),
                new SequenceNodeWaitFunction(static _ => PopupQueueBehaviour.IsCalm()),
                new SequenceNodeConditionFunction(IsQuestOver, "LastQuestStepCompleted", "StepDone")
            )
            .Has("StepDone", new SequenceNodeCallFunction(_ => QuestStepHolder.SayThatStepIsDone()), new SequenceNodeDelay(2), rebuild)
            .Has("LastQuestStepCompleted", rebuild)
            .Has("AchievementCompleted", Banner.Steps(AchievementCompletedNotification.BannerOf))
            .Has("Unlocked", Banner.Steps(static data => data.Get<Banner>("Unlocked")));
        QuestStepHolder.SequenceController = _sequences;
    }

    protected override void OnEnable()
    {
        RegisterEvent<QuestObjectiveModel.QuestObjectiveChangedEvent>(QuestStepHolder.OnQuestObjectiveChanged);
        RegisterEvent<QuestStepModel.QuestStepCompletedEvent>(QuestStepHolder.OnQuestStepFinished);
        RegisterEvent<QuestsModel.QuestActiveChangedEvent>(OnQuestActiveChanged);
        RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        RegisterEvent<LootFloatManager.LootLandedEvent>(OnLanded);
        RegisterEvent<AchievementsModel.OnAchievementIncreaseProgressEvent>(OnAchievementProgressIncreased);
        RegisterEvent<UiUnlockedEvent>(OnUnlocked);
        RegisterEvent<MapIslandData.LtfEndedEvent>(OnPetDone);
        RegisterEvent<PetModel.PetActivatedEvent>(OnPetCame);
        RegisterEvent<SpiritsModel.OnSpiritAddedEvent>(OnSpiritFound);
        RegisterEvent<DailyPuzzleChallengesModel.OnDailyPuzzleChallengeClaimRewardEvent>(OnPuzzleChestTaken);
        QuestStepHolder.Object.Active = true;
        _knowsDust ??= HasDust;
        var untold = _asked.FindAll(static a => !BannerBehaviour.WasSeen(a.Data));
        _asked.Clear();
        foreach (var (sequence, data) in untold)
            Tell(sequence, data);
        TellFirstDust(); // the board in the camp may have paid it
    }

    protected override void OnDisable()
    {
        UnregisterEvent<QuestObjectiveModel.QuestObjectiveChangedEvent>(QuestStepHolder.OnQuestObjectiveChanged);
        UnregisterEvent<QuestStepModel.QuestStepCompletedEvent>(QuestStepHolder.OnQuestStepFinished);
        UnregisterEvent<QuestsModel.QuestActiveChangedEvent>(OnQuestActiveChanged);
        UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        UnregisterEvent<LootFloatManager.LootLandedEvent>(OnLanded);
        UnregisterEvent<AchievementsModel.OnAchievementIncreaseProgressEvent>(OnAchievementProgressIncreased);
        UnregisterEvent<UiUnlockedEvent>(OnUnlocked);
        UnregisterEvent<MapIslandData.LtfEndedEvent>(OnPetDone);
        UnregisterEvent<PetModel.PetActivatedEvent>(OnPetCame);
        UnregisterEvent<SpiritsModel.OnSpiritAddedEvent>(OnSpiritFound);
        UnregisterEvent<DailyPuzzleChallengesModel.OnDailyPuzzleChallengeClaimRewardEvent>(OnPuzzleChestTaken);
    }

    private void OnQuestActiveChanged(QuestsModel.QuestActiveChangedEvent _) => QuestStepHolder.RebuildUI();

    private void OnLanded(LootFloatManager.LootLandedEvent landed) => QuestStepHolder.OnMaterialLanded(landed.MaterialId);

    /// <summary>Good word opens the way to the next place.</summary>
    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent change)
    {
        if (change.Amount < 0)
            QuestStepHolder.OnMaterialSpent(change.MaterialId);
        if (change.MaterialId == (int)MaterialIdEnum.FAME)
            QuestStepHolder.LookForNextPlace();
        if (change.MaterialId == (int)MaterialIdEnum.DUST)
            TellFirstDust();
    }

    private static bool HasDust => Context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.DUST) > 0;

    /// <summary>No counter on the screen says what it is for.</summary>
    private void TellFirstDust()
    {
        if (_knowsDust != false || !HasDust)
            return;
        _knowsDust = true;
        Tell("MATERIAL_DUST", "DUST_FIRST", Resource.Dust.Icon);
    }

    private void OnAchievementProgressIncreased(AchievementsModel.OnAchievementIncreaseProgressEvent evt)
    {
        if (AchievementCompletedNotification.Take(evt.AchievementDefinitionId))
            Tell("AchievementCompleted", new SequenceData().Add("AchievementId", evt.AchievementDefinitionId));
    }

    /// <summary>What came with a new level has been read there.</summary>
    private void OnUnlocked(UiUnlockedEvent evt)
    {
        if (Context.GameModelContext.Definitions.GetUiLockDefinition(evt.Name).Condition == UiLockConditionEnum.player_level)
            return;
        if (UnlockTexts.Of(evt.Name) is { } opened)
            Tell(opened.Title, opened.Text, opened.Icon);
    }

    /// <summary>With its last chest the puzzle of the day is over, and no way out says so.</summary>
    private void OnPuzzleChestTaken(DailyPuzzleChallengesModel.OnDailyPuzzleChallengeClaimRewardEvent _)
    {
        var model = Context.GameModelContext;
        if (
            model.GetCurrentLocation() is { } here
            && model.DailyPuzzleChallengesModelReadOnly.GetDailyPuzzleChallengeByLocationId(here.LocationDefinitionId) is { } puzzle
            && puzzle.IsSolved()
        )
            Tell("PUZZLE_SOLVED", "PUZZLE_SOLVED_NEXT", "icons/map", Context.LoadMap);
    }

    /// <summary>Its buttons come with it; it introduces itself when the player is asked, or on the way.</summary>
    private void OnPetCame(PetModel.PetActivatedEvent _) => Tell("GUI242", "PET_CAME", DelverPictureBehaviour.Address, static () =>
        {
            if (string.IsNullOrEmpty(Context.GameModelContext.PetModelReadOnly.PetName)) // it may have introduced itself meanwhile
                Context.PopupManager.Open(new FoundPet());
        });

    /// <summary>Who sat in a chest goes to the camp alone; a popup that brings somebody shows them itself.</summary>
    private void OnSpiritFound(SpiritsModel.OnSpiritAddedEvent found)
    {
        if (Context.PopupManager.IsAnyVisibleInstance())
            return;
        var spirit = Context.GameModelContext.Definitions.GetSpiritDefinition(found.DefinitionId)!;
        Tell(
            new("GUI133", "SPIRIT_FOUND", [PictureOf("icons/spirit")]) { TextArgs = [LocalizationProvider.Translate(spirit.NameLocaKey)] }
        );
    }

    /// <summary>What sending it out has brought, and whether it has to rest now.</summary>
    private void OnPetDone(MapIslandData.LtfEndedEvent search) =>
        Tell(
            "PET_DONE",
            search.IsBare ? "PET_DONE_BARE" : "PET_DONE_RESTS",
            DelverPictureBehaviour.Address,
            null,
            Context.GameModelContext.PetModelReadOnly.GetCallName(),
            search.Found
        );

    private void Tell(string title, string text, string icon, Action? tapped = null, params object[] titleArgs) =>
        Tell(new(title, text, [PictureOf(icon)], tapped) { TitleArgs = titleArgs });

    private void Tell(Banner banner) => Tell("Unlocked", new SequenceData().Add("Unlocked", banner));

    private Picture PictureOf(string icon) => Host.Get<Assets>().Get<Picture>(icon);

    private void Tell(string sequence, SequenceData data)
    {
        _asked.RemoveAll(static a => BannerBehaviour.WasSeen(a.Data));
        _asked.Add((sequence, data));
        if (Object.ActiveInTree)
            _sequences.RunOrScheduleSequence(sequence, data);
    }

    /// <summary>What the next step asks for was there already, and the whole quest has been celebrated.</summary>
    private static bool IsQuestOver(SequenceData data) =>
        data.Get<QuestObjectiveDefinition>($"{QuestStepHolderBehaviour.Objective}0") is { } objective
        && Context.GameModelContext.Definitions.GetQuestStepDefinition(objective.QuestStepId) is { } step
        && Context.GameModelContext.QuestsModelReadOnly.IsQuestCompleted(step.QuestId);
}
