/*
 * Plays the pet's story as a row of named pictures. Walk is an iterator, so the steps between two
 * yields run only when the next picture is asked for. One game lives through the whole walk, and
 * each picture builds on what the taps before it left behind. The last class replays the same walk
 * with another size and language.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Scenes.Camp;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Spirits;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Pet;
using Quarrymoor.World.Pet;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Scenes.Pet;

/// <summary>It comes out of its wheel, gets a name and another coat, by taps.</summary>
public class DelverDemonstration : Demonstration
{
    protected virtual string Language => "EN";

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run, content: RichYard.Folder);
        game.Enter();
        game.Presentation.SettingsManager.SetLanguage(Language, save: false);
        SpiritsDemonstration.TakeAllLevels(game);
        // Buttons are found by their translated words, so the same keys serve whichever Language
        // is set; the second that follows gives the popup time to react.
        void Tap(string key)
        {
            Run.Tap(LocalizationProvider.Translate(key));
            Run.Run(1);
        }

        game.Presentation.PopupManager.Open(new FoundPet());
        Run.Run(1);
        yield return "found";
        Tap("GUI245");
        Tap("GUI246");
        yield return "without a name";
        Run.Type("Barnaby");
        Tap("GUI246");
        yield return "beside the surveyor";
        Tap("PET_SEARCH");
        Run.Run(.5);
        yield return "on its way";
        Run.Run(9);
        yield return "found something";
        var pet = game.Presentation.PetManager.GetPetSceneObject!;
        // Switched off before the shift, so that following cannot pull it back before the picture
        // is taken.
        pet.Get<PlayerGhostFollower>()!.Enabled = false;
        pet.Transform.Position += new Vector3(14, 0, 0);
        Run.Run(.5);
        yield return "out of the picture";
        pet.Get<PlayerGhostFollower>()!.Enabled = true;
        Run.Run(.5);
        game.Presentation.PopupManager.Open<PetPopupBehaviour>();
        Run.Run(1);
        Tap("PET_SKIN_3");
        yield return "a coat of copper";
        // The price is a number and no translation key, so it goes past the local Tap and needs
        // its own Run.
        Run.Tap("12");
        Run.Run(1);
        yield return "wearing it";
        game.Presentation.PopupManager.CloseAll();
        Run.Run(2);
        yield return "in its new coat";
        game.Presentation.LoadCamp();
        // Gives the loading popup a moment to appear; asked at once, the condition below could
        // already hold.
        Run.Run(.2);
        Run.RunUntil(() => !game.Has<LoadingPopupBehaviour>(), 30);
        Run.Run(3);
        yield return "by the fire";
    }
}

public sealed class DelverTallDemonstration : DelverDemonstration
{
    public override Vector2 Size => new(720, 1280);
    protected override string Language => "DE";
}
