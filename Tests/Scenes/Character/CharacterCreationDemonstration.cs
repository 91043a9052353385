/*
 * Goes from a running game to the character creation, changes head and body, and returns to the
 * camp. The shots are yielded between the steps, and an assertion that fails ends the walk. The
 * tall variant changes only the size.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.World.Character;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Character;

/// <summary>Somebody tries on heads and coats, and goes to the camp as they were before.</summary>
public class CharacterCreationDemonstration : Demonstration
{
    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run);
        game.Enter();
        game.Presentation.LoadCharacterCreation();
        Run.RunUntil(() =>
            game.Presentation.ScreenManager.ActiveScreen == ScreenEnum.CharacterCreation
            && !game.Presentation.PopupManager.IsAnyVisibleInstance()
        );
        Run.Run(.5);
        yield return "who goes there";
        var mixer = Host.Root.AllBelow<CharacterMixer>()[0];
        // Starts from a known head, so that the taps cover both ends: left from 0 wraps to the
        // last head, right wraps back to 0, and right again gives 1.
        mixer.HeadID = 0;
        foreach (var (button, head) in new[] { ("Head left", mixer.HeadCount - 1), ("Head right", 0), ("Head right", 1) })
        {
            Run.Tap(button);
            Assert.Equal(head, mixer.HeadID);
        }
        Run.Tap("Body right");
        game.Presentation.SettingsManager.SetLanguage("DE", save: false);
        Run.Run(.3);
        yield return new Shot("somebody else").Differs();
        // The language has changed by now, so the buttons are found by their German texts.
        Run.Tap("Jemand anderes");
        Run.Tap("Das bin ich");
        // The camp may be the active screen while the loading popup still covers it, so both are
        // waited for.
        Run.RunUntil(() => game.Presentation.ScreenManager.ActiveScreen == ScreenEnum.Camp && !game.Has<LoadingPopupBehaviour>());
    }
}

/// <summary>
/// Shows the same walk upright, 720 by 1280.
/// </summary>
public sealed class TallCharacterCreationDemonstration : CharacterCreationDemonstration
{
    public override Vector2 Size => new(720, 1280);
}
