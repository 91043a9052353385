/*
 * Plays a game and stops at the moments worth a picture. Walk is an iterator: the work between two
 * yields brings the screen into the state that the next name describes. It first shows a lesson,
 * then goes through the popups in two languages, and at last finishes the first quest by way of
 * the model and its events. Open is the common way to show one popup alone, and uses the game that
 * Walk has started.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Levels;
using Quarrymoor.Ui.Quests;
using Quarrymoor.Ui.Shows;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Scenes.Quests;

/// <summary>
/// What the first hour shows beside the world: the panel of the quest, a step that is done, a quest that pays out, a new level, a shadow
/// play.
/// </summary>
public class FirstHourDemonstration : Demonstration
{
    /// <summary>
    /// Set at the start of Walk and disposed when its enumeration ends; Open works only in between.
    /// </summary>
    private Playing _game = null!;

    /// <summary>
    /// Nothing to build beforehand, as Walk starts a whole game that brings its own scene.
    /// </summary>
    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = _game = new Playing(Run).Pretend();
        game.Enter();
        Run.Run(2);
        yield return "what is asked";
        TutorialDialogBehaviour dialog = null!;
        Host.Create("Lesson").AddCanvas("Lesson", 50, ui => dialog = ui.Part<TutorialDialogBehaviour>("Dialog", Place.Fill()));
        dialog.Init(
            TutorialDialogBehaviour.ShowTypeEnum.DIALOG,
            ["LESSON_FIRST_PLACE"],
            TutorialDialogBehaviour.GraphicsAdditionalEnum.NONE,
            TutorialDialogBehaviour.BubblePositionEnum.MIDDLE_CENTER,
            default,
            0
        );
        Run.Run(.5);
        yield return "a lesson speaks";
        // The lesson fills the canvas above the game, so it goes before anything below is tapped.
        dialog.ForceCloseAll();
        foreach (string language in new[] { "EN", "DE" })
        {
            game.Presentation.SettingsManager.SetLanguage(language, save: false);
            // The button is found by its text, which is why it is translated only after the
            // language has changed.
            Run.Tap($"{LocalizationProvider.Translate("GUI121")} 1");
            Run.Run(.3);
            yield return $"the level {language}";
            game.Presentation.PopupManager.Open<OutOfEnergyPopupBehaviour>();
            Run.Run(.5);
            yield return $"no lunch left {language}";
            // Open runs before the name is handed out, so the popup already stands there when the
            // shot is taken.
            yield return Open(new QuestInfo(new(1)), $"about the quest {language}");
            yield return Open(new QuestCompleted(new(3)), $"quest completed {language}");
            // The first thanks does not close the popup but leads on to the part of the reward
            // that a show can double.
            Run.Tap(LocalizationProvider.Translate("QUEST_THANK_YOU"));
            Run.Run(.6);
            yield return $"the rest can be doubled {language}";
            yield return Open(
                new LevelUp(game.Presentation.GameModelContext.Definitions.GetNextPlayerLevelDefinition(2)!, static () => true),
                $"level up {language}"
            );
            yield return Open(new ShadowPlay(static _ => { }), $"a shadow play {language}");
            // Without this the last popup would still lie over the button that the next language
            // taps first.
            game.Presentation.PopupManager.CloseAll();
            Run.Run(.8);
        }
        // Added straight to the model, for the read-only view offers no way to do so.
        var model = (MaterialsModel)game.Presentation.GameModelContext.MaterialsModelReadOnly;
        model.AddMaterial(101, 2, MaterialsSourceTypeEnum.PICKUP);
        Run.Run(1);
        // Nobody really talks: the event alone says that the talk with Maud is over, which
        // finishes the quest once the two pieces of wool are there.
        game.Presentation.EventAggregator.Trigger(new ActorModel.ActorTalkChangedEvent(false, new("player"), new("maud")));
        Run.RunUntil(game.Has<QuestCompletedPopupBehaviour>);
        Run.Run(2);
        Run.Tap(LocalizationProvider.Translate("QUEST_THANK_YOU"));
        Run.Run(1);
        Run.Tap(LocalizationProvider.Translate("TAKE_IT"));
        Run.Run(4);
        yield return "where the story goes on";
        // Together with what the quest has just paid, 15 are enough for the next level.
        model.AddMaterial((int)MaterialIdEnum.XP, 15, MaterialsSourceTypeEnum.PICKUP);
        Run.Run(1.2);
        yield return "a new level waits";
    }

    /// <summary>
    /// Closes whatever is open, waits .4 seconds for it to go and 2.2 for the new popup to come to
    /// rest. The returned name becomes the shot.
    /// </summary>
    private Shot Open<T>(IShownBy<T> content, string name)
        where T : PopupBehaviour
    {
        _game.Presentation.PopupManager.CloseAll();
        Run.Run(.4);
        _game.Presentation.PopupManager.Open(content);
        Run.Run(2.2);
        return name;
    }
}

/// <summary>
/// The same walk in an upright window; only the size differs.
/// </summary>
public sealed class TallFirstHourDemonstration : FirstHourDemonstration
{
    public override Vector2 Size => new(720, 1280);
}
