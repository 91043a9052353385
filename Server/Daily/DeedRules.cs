/*
 * Turns what a player does into progress on daily tasks and achievements. Add hooks into finished
 * commands and Listen into events of the player's model; both only add named counts to the
 * player's diary. Tell then takes the untold counts from the diary and pushes progress commands
 * for the tasks and achievements whose TypeName equals the deed. So a deed moves something on only
 * if its name is spelled as in the definitions.
 */
using Quarrymoor.Model;
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Museum;
using Quarrymoor.Model.Pet;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Daily;

/// <summary>
/// Counts what somebody does, by the names that tasks and honours have for it, and tells the game how far each of them has come. Nobody
/// else counts.
/// </summary>
internal static class DeedRules
{
    /// <summary>
    /// Compared with StarProgression in CountStar: claiming star 1 or 2 of an island adds nothing,
    /// star 3 adds one.
    /// </summary>
    private const int LastStar = 3;

    public static void Add(CommandRules rules)
    {
        // Adds one per command, whatever the command carries. Deeds whose amount or condition
        // depends on the input have handlers of their own below.
        void Count<T>(string deed)
            where T : ICommandInputData => rules.After<T>((player, _) => player.Diary.Add(deed));

        Count<TileDestroyInputBase>(Deeds.Dig);
        Count<ChestOpenCommandInput>(Deeds.Chest);
        Count<PremiumChestOpenCommandInput>(Deeds.Chest);
        Count<RotateInputBase>(Deeds.Turn);
        Count<ButtonPushInput>(Deeds.Lever);
        Count<LeverEnableInput>(Deeds.Lever);
        Count<LeverDisableInput>(Deeds.Lever);
        Count<SignReadInput>(Deeds.Read);
        Count<SpiritBoxPurchaseSpiritInput>(Deeds.Wake);
        Count<LaboratoryCollectRecipeInput>(Deeds.Brew);
        Count<PlayerLevelUpInput>(Deeds.Level);
        Count<PetActivateLtfInput>(Deeds.Search);
        // A drag counts by its length: a path of four cells adds 4, not 1.
        rules.After<LocationMoveDraggableBaseInput>(
            static (player, input) => player.Diary.Add(Deeds.Move, input.DraggablePath.TileDefinitionIds.Count)
        );
        rules.After<PremiumChestClaimLootCommandInput>(CountPuzzle);
        rules.After<PremiumChestClaimLootWithVideoAdCommandInput>(CountPuzzle);
        rules.After<MapIslandClaimCompletionStarRewardsInput>(
            static (player, input) => CountStar(player, input.MapCompletionStarDefinitionId)
        );
        rules.After<MapIslandClaimCompletionStarRewardsWithVideoAdInput>(
            static (player, input) => CountStar(player, input.MapCompletionStarDefinitionId)
        );
        rules.Afterwards(Tell);
    }

    /// <summary>These come about in more than one way.</summary>
    public static void Listen(PlayerSession player)
    {
        // Only a loss of energy counts, with its sign turned: a change of -5 adds 5, while a gain
        // adds nothing.
        player.EventAggregator.Register<MaterialsModel.MaterialChangedEvent>(e =>
        {
            if (e is { MaterialId: (int)MaterialIdEnum.ENERGY, Amount: < 0 })
                player.Diary.Add(Deeds.Lunch, -e.Amount);
        });
        // The event tells of the start of a talk as well as its end; counting only the end keeps
        // one talk from counting twice.
        player.EventAggregator.Register<ActorModel.ActorTalkChangedEvent>(e =>
        {
            if (!e.IsTalkToActorStarted)
                player.Diary.Add(Deeds.Talk);
        });
        player.EventAggregator.Register<ArtifactsModel.ArtifactCollectedEvent>(_ => player.Diary.Add(Deeds.Artifact));
    }

    private static void CountPuzzle(PlayerSession player, LocationTileBaseInput chest)
    {
        // The same claim is possible in other locations, so the type of the chest's location
        // decides whether a puzzle was solved.
        if (player.Model.GetLocationType(chest.LocationDefinitionId) == LocationType.DAILY_PUZZLE_CHALLENGE)
            player.Diary.Add(Deeds.Puzzle);
    }

    private static void CountStar(PlayerSession player, MapCompletionStarId star)
    {
        if (player.Model.Definitions.GetMapCompletionStarDefinition(star).StarProgression == LastStar)
            player.Diary.Add(Deeds.Star);
    }

    private static void Tell(PlayerSession player)
    {
        var (model, definitions) = (player.Model, player.Model.Definitions);
        // One deed may move several tasks and achievements at once, and each gets the full count
        // rather than a share.
        foreach (var (deed, times) in player.Diary.TakeUntold())
        {
            // Progress is cut to what the task still lacks: with 5 asked, 3 done and 4 new, 2 are
            // pushed. A finished task lacks 0 and gets no command. The loop runs over a copy, so a
            // push may change the list meanwhile.
            foreach (var task in model.DailyTaskModel.GetCurrentTasks().ToArray())
                if (
                    definitions.GetDailyTaskDefinition(task.DefinitionId) is { } asked
                    && asked.TypeName == deed
                    && Math.Min(times, asked.ProgressAmount - task.ProgressAmount) is > 0 and var more
                )
                    player.Push("DailyTask:IncreaseProgressAmount", new DailyTaskIncreaseProgressAmountData(task.DefinitionId, more));
            // Unlike for tasks, the whole count is pushed, even beyond what is still missing; only
            // completed achievements are passed over.
            foreach (var honour in model.AchievementsModel.GetSessionData().Achievements.ToArray())
                if (
                    !model.AchievementsModel.IsCompleted(honour)
                    && definitions.Get<AchievementDefinition>(honour.AchievementDefinitionId.Id).TypeName == deed
                )
                    player.Push(
                        "Achievement:IncreaseProgress",
                        new AchievementIncreaseProgressData(
                            new() { AchievementDefinitionId = honour.AchievementDefinitionId, IncreasedProgressAmount = times }
                        )
                    );
        }
    }
}
