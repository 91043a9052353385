/*
 * Plays an evening through woodpile, well, kettles and cabinet, and names each moment at which a
 * picture is worth taking. Evening is lazy: the game goes on only when the next moment is asked
 * for, so whoever draws them sees the screen exactly as named. Walk makes shots of the moments,
 * while a test draws them for the state they leave behind. The steps build on each other, as what
 * one buys or stores is used by the next.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Player;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Facilities;
using Quarrymoor.Ui.Laboratory;
using Quarrymoor.Ui.Museum;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Popups;
using static Quarrymoor.Model.GameModelContext;

namespace Quarrymoor.Scenes.Camp;

/// <summary>An evening in the houses that make and keep things, by taps.</summary>
public class HousesDemonstration : Demonstration
{
    protected virtual string Language => "EN";

    /// <summary>
    /// Nothing to build, since the session started in the walk brings its own scene.
    /// </summary>
    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run, content: RichYard.Folder);
        game.Enter();
        // Comes before the first tap, because taps look for the translated text. The choice is not
        // saved.
        game.Presentation.SettingsManager.SetLanguage(Language, save: false);
        foreach (string moment in Evening(game))
            yield return moment;
    }

    /// <summary>Buy, put up, sell, exchange, store, brew, finish an artifact: each moment that is worth a picture.</summary>
    internal static IEnumerable<string> Evening(Playing game)
    {
        var run = game.Run;
        void Do(ICommandInputData command) => game.Presentation.GameModelContext.Process(command, CommandProcessorType.Server);
        // Finds things by their text in the current language, so the same walk works in each. The
        // wait belongs to the tap: it decides which moment the next picture shows.
        void Tap(string key, double wait = 1.5)
        {
            run.Tap(LocalizationProvider.Translate(key));
            run.Run(wait);
        }
        // For what is better found by its name than by its words. The thing must be in the scene
        // at this moment, otherwise the lookup fails.
        void TapNamed(string name, double wait = 1.5)
        {
            run.Tap(((RectTransform)new ReferencableSceneObject(name).GetValue()!.Transform).Center);
            run.Run(wait);
        }
        while (game.Presentation.GameModelContext.PlayerModelReadOnly.Level < 12)
            Do(new PlayerLevelUpInput());
        run.Run(2);
        // Closed only after some time has run, so that popups brought by the new levels have come
        // and are caught as well.
        game.Presentation.PopupManager.CloseAll();
        run.Run(1);

        // One log stack (5) and one dry shelf (6) lie in store. The shelf is sold and the stack
        // put up; later another shelf is bought, takes the place of the stack and goes into the
        // store at last.
        Do(new FacilityPurchaseInput(new(5)));
        Do(new FacilityPurchaseInput(new(6)));
        game.Presentation.PopupManager.Open<FacilitiesCapacityPopupBehaviour>();
        run.Run(1);
        yield return "a place for sale";
        TapNamed("woodpile_site", .3);
        yield return "bought";
        run.Run(2);
        yield return "an empty place";
        Tap("FACILITY_PUT");
        yield return "the store";
        run.Tap(LocalizationProvider.Translate("FACILITY_SELL"));
        run.Run(.5);
        yield return "a question";
        Tap("GUI290");
        yield return "sold";
        // The wait is kept short to catch the stack on its way; the next picture shows it
        // standing.
        TapNamed("woodpile_put", .45);
        yield return "it comes";
        run.Run(2);
        yield return "it stands";
        Do(new FacilityPurchaseInput(new(6)));
        Tap("FACILITY_LOG_STACK", .5);
        yield return "exchange it";
        // The answer does not exchange anything yet, it only opens the choice from the store.
        Tap("GUI301", 1);
        yield return "for what";
        TapNamed("woodpile_put", 2.5);
        yield return "exchanged";
        Tap("FACILITY_DRY_SHELF", .5);
        yield return "into the store";
        Tap("GUI291", .7);
        yield return "on its way";
        run.Run(2);
        yield return "empty again";
        game.Presentation.PopupManager.CloseAll();
        run.Run(.5);

        // Kept, because the popup has to be told about the bucket that is bought past it.
        var well = game.Presentation.PopupManager.Open<FacilitiesRegenerationPopupBehaviour>();
        run.Run(1);
        TapNamed("well_site", 2);
        yield return "a well without a bucket";
        Do(new FacilityPurchaseInput(new(1)));
        well.OnFacilityBought(new(1), new(1)); // as the shop does for an empty place
        run.Run(3);
        yield return "the difference";
        game.Presentation.PopupManager.CloseAll();
        run.Run(.5);

        game.Presentation.PopupManager.Open<LaboratoryPopupBehaviour>();
        run.Run(1);
        yield return "three kettles";
        // Stops while the kettle whistles; the longer run after it leads on to the thinking.
        Tap("KETTLE_BREW", .9);
        yield return "it whistles";
        run.Run(6);
        yield return "thinking";
        game.Presentation.PopupManager.CloseAll();
        run.Run(.5);

        game.Presentation.PopupManager.Open<MuseumPopupBehaviour>();
        run.Run(1);
        yield return "the cabinet";
        Tap("ARTIFACT_MOLE", 1);
        yield return "three are missing";
        // Goes from the artifact with missing parts to the one before it, which is complete and
        // can be taken.
        TapNamed("museum_previous", .5);
        yield return "whole";
        Tap("TAKE_IT", .5);
        yield return "taken";
        run.Run(2);
        yield return "under the lamp";
        // Leads from the single artifact back to the list and leaves the cabinet itself open.
        run.Press(Key.Escape);
        run.Run(.5);
        yield return "back in the list";
    }
}

/// <summary>
/// The same evening on a tall screen and in German. The taps go by translated texts and by names,
/// so no step has to be repeated here.
/// </summary>
public sealed class TallHousesDemonstration : HousesDemonstration
{
    public override Vector2 Size => new(720, 1280);
    protected override string Language => "DE";
}
