/*
 * Walks through the board with its tasks, calendar and honours, and gives a picture after each
 * step. Walk starts a game, fills its model through Fill, and then uses the board only by taps, as
 * a player would. What the backend would send is made here as commands, which Push executes on the
 * model. Fill, WinHonour and Push are internal because the tests of this namespace prepare their
 * games with them, too.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model;
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.Ui.Daily;
using Quarrymoor.Ui.Shows;

namespace Quarrymoor.Scenes.Daily;

/// <summary>The board on a good day: something is ready on each of its sides, and is taken by taps.</summary>
public class BoardDemonstration : Demonstration
{
    /// <summary>
    /// Set in the game before anything is opened; the taps translate their keys only when they
    /// happen, so the same walk works in another language.
    /// </summary>
    protected virtual string Language => "EN";

    /// <summary>
    /// Nothing to build: the game that Walk starts brings its own scene.
    /// </summary>
    protected internal override void Build(SceneObject root) { }

    /// <summary>
    /// The game lives as long as the pictures are being fetched, since the using ends only with the
    /// enumeration. Whoever takes a picture sees the state at that yield, so the waits before it
    /// decide what is in motion.
    /// </summary>
    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run).Pretend();
        game.Enter();
        game.Presentation.SettingsManager.SetLanguage(Language, save: false);
        var model = game.Presentation.GameModelContext;
        // The model is filled before the board opens, so that something is ready on it from the
        // first picture.
        Fill(model);
        Run.Run(1);
        var board = game.Presentation.PopupManager.Open<AchievementsPopupBehavior>();
        Run.Run(1);
        yield return "tasks";
        Take();
        yield return "a task taken";
        Tap("BOARD_CALENDAR");
        yield return "calendar";
        Take();
        yield return "a day taken";
        Run.Run(1);
        yield return "the week after it";
        Tap("BOARD_HONOURS");
        yield return "honours";
        Take();
        yield return "an honour taken";
        Run.Run(2);
        // Fill left honour 9 at level 2 with a progress of 4; 40 more make it 44, and its reward
        // can be taken by the next tap.
        Push(
            model,
            "Achievement:IncreaseProgress",
            new AchievementIncreaseProgressData(new() { AchievementDefinitionId = new(9), IncreasedProgressAmount = 40 })
        );
        Take();
        Run.Run(2);
        Tap("BOARD_TASKS");
        Tap("BOARD_HONOURS");
        // Found by its component and tapped in the middle of its rectangle, not by a text as the
        // other buttons are.
        Run.Tap(((RectTransform)board.Object.GetBelow<VideoButtonBehaviour>()!.Transform).Center);
        Run.RunUntil(() => !game.Has<ShadowPlayPopupBehaviour>(), 20);
        Run.Run(1.3);
        yield return "doubled by a show";
        Run.Run(3);
        // New tasks of which none is collected, because the third progress is 0 here and not 2.
        // The board is closed before the popup for expired tasks opens.
        Push(model, "DailyTasks:Generate", Tasks(model, 8, 6, 0));
        board.OnClosePopup();
        Run.Run(1);
        game.Presentation.PopupManager.Open<DailyTasksExpiredCollectRequestPopupBehaviour>();
        Run.Run(1);
        yield return "yesterday's tasks";
        Take();

        void Tap(string key)
        {
            Run.Tap(LocalizationProvider.Translate(key));
            Run.Run(1);
        }
        void Take()
        {
            // All sides share this key, so the side that is open decides what is taken. The short
            // wait leaves the picture after it close to the tap.
            Run.Tap(LocalizationProvider.Translate("TAKE_IT"));
            Run.Run(.6);
        }
    }

    internal static void Fill(GameModelContext model)
    {
        Push(model, "DailyTasks:Generate", Tasks(model, 1, 6, 2));
        Push(
            model,
            "DailyReward:Generate",
            new DailyRewardGenerateData(new() { DefinitionId = new(7), ExpireAt = model.ServerTime.Date.AddDays(1) })
        );
        // Looked up by the honour's id less one: honour 1 has 14, honour 12 has 0. The ids must
        // therefore run from 1 to 12; a definition with a higher one needs a further number here,
        // or the lookup throws.
        var progress = new[] { 14, 130, 3, 7, 1, 4, 2, 0, 4, 31, 2, 0 };
        foreach (var honour in model.Definitions.Get<AchievementDefinition>())
            Push(
                model,
                "Achievement:Generate",
                new AchievementGenerateData(
                    new()
                    {
                        AchievementDefinitionId = honour.Id,
                        Level = honour.Id.Id switch
                        {
                            4 => 1,
                            9 => 2,
                            12 => 3,
                            _ => 0,
                        },
                        ProgressAmount = progress[honour.Id.Id - 1],
                    }
                )
            );
    }

    /// <summary>
    /// The arguments are the progress of tasks 4, 1 and 8, in this order. A third progress of
    /// exactly 2 also marks that task as collected: (1, 6, 2) gives one taken task, (8, 6, 0) gives
    /// none. They expire a little over five hours from the server's time.
    /// </summary>
    private static DailyTasksGenerateData Tasks(GameModelContext model, int first, int second, int third) =>
        new(
            new()
            {
                ExpireAt = model.ServerTime.AddHours(5.2),
                DailyTasks =
                [
                    new() { DefinitionId = new(4), ProgressAmount = first },
                    new() { DefinitionId = new(1), ProgressAmount = second },
                    new()
                    {
                        DefinitionId = new(8),
                        ProgressAmount = third,
                        IsCollected = third == 2,
                    },
                ],
            }
        );

    /// <summary>The reward of an honour waits from now on.</summary>
    internal static void WinHonour(GameModelContext model)
    {
        // The honour is first set to level 0 with 50, and then moved on by one through the command
        // for progress, so the model sees the change as something just achieved and not only as a
        // state.
        Push(model, "Achievement:Generate", new AchievementGenerateData(new() { AchievementDefinitionId = new(1), ProgressAmount = 50 }));
        Push(
            model,
            "Achievement:IncreaseProgress",
            new AchievementIncreaseProgressData(new() { AchievementDefinitionId = new(1), IncreasedProgressAmount = 1 })
        );
    }

    /// <summary>
    /// Executed on the model within the call, so the next line already sees the result. Each
    /// command gets an id of its own, and the same data can be pushed again without sharing one.
    /// </summary>
    internal static void Push(GameModelContext model, string command, ICommandData data) =>
        new CommandDataEnvelope(command, Guid.NewGuid().ToString("N"), data).Execute(model);
}

public sealed class BoardTallDemonstration : BoardDemonstration
{
    /// <summary>
    /// Higher than wide: the same walk in the other shape of the board.
    /// </summary>
    public override Vector2 Size => new(720, 1280);
    protected override string Language => "DE";
}
