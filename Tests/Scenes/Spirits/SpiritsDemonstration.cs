/*
 * Plays one scripted evening through the spirit popups of a running game and yields a named moment
 * wherever a picture is wanted. Walk enters the game, sets the language, passes on what Evening
 * yields, then changes the act and opens two popups once more. Evening is a lazy iterator: a
 * stretch of taps runs only when the next moment is asked for, and most steps rely on the popup or
 * choice that the step before left open. TallSpiritsDemonstration repeats the walk in another size
 * and language.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Quests;
using Quarrymoor.Scenes.Camp;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Spirits;
using Quarrymoor.World.Interface.References;

namespace Quarrymoor.Scenes.Spirits;

/// <summary>An evening with spirits, by taps: open lanterns, put somebody into the kiln, take them out, dust a double.</summary>
public class SpiritsDemonstration : Demonstration
{
    protected virtual string Language => "EN";

    /// <summary>
    /// Stays empty because Walk brings up a whole game of its own instead of filling this root.
    /// </summary>
    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        // The game lives as long as the enumeration: it is disposed after the last moment, or when
        // a foreach breaks off early.
        using var game = new Playing(Run, content: RichYard.Folder);
        game.Enter();
        game.Presentation.SettingsManager.SetLanguage(Language, save: false);
        foreach (string moment in Evening(game))
            yield return moment;

        ((QuestActModel)game.Presentation.GameModelContext.QuestsModel.GetAct()).ChangeAct(new(2));
        game.Presentation.PopupManager.Open<SpiritSummoningPopupBehaviour>();
        Run.Run(3);
        yield return "the next chapter";
        game.Presentation.PopupManager.CloseAll();
        Run.Run(.5);
        // Calls the button's handler directly, so this step needs no tap to hit it.
        game.Presentation.PopupManager.Open<EnergyTankPopupBehaviour>().OnCollectionButtonClicked();
        Run.Run(1);
        yield return "twenty more";
    }

    /// <summary>Whoever begins with so much has something to celebrate first.</summary>
    internal static void TakeAllLevels(Playing game)
    {
        // Ends only once the inputs have brought Level to 12; a player who is already there sends
        // none.
        while (game.Presentation.GameModelContext.PlayerModelReadOnly.Level < 12)
            game.Presentation.GameModelContext.Process(new PlayerLevelUpInput(), GameModelContext.CommandProcessorType.Server);
        game.Run.Run(2);
        // Popups that came up during these two seconds would otherwise lie over the first steps of
        // the walk.
        game.Presentation.PopupManager.CloseAll();
        game.Run.Run(1);
    }

    internal static IEnumerable<string> Evening(Playing game)
    {
        var run = game.Run;
        // Looks for the caption in the current language, so one script serves both EN and DE.
        void Tap(string key, double wait = 1.5)
        {
            run.Tap(LocalizationProvider.Translate(key));
            run.Run(wait);
        }
        // Several objects may share a name. Inactive ones are dropped, then the largest Y wins,
        // and among equals the smallest X: of (10, 300), (200, 300) and (10, 100) the first is
        // tapped. First throws when none is active, so a walk that has lost its way stops at that
        // step.
        void TapNamed(string name, double wait = 1.5)
        {
            var named = new ReferencableSceneObject(name)
                .GetValues()
                .FindAll(static o => o.ActiveInTree)
                .OrderByDescending(static o => o.Transform.Position.Y)
                .ThenBy(static o => o.Transform.Position.X)
                .First();
            run.Tap(((RectTransform)named.Transform).Center);
            run.Run(wait);
        }

        TakeAllLevels(game);
        game.Presentation.PopupManager.Open<SpiritSummoningPopupBehaviour>();
        run.Run(1);
        yield return "the lantern ring";
        TapNamed("spirit_box_tin", .5);
        yield return "who might come";
        TapNamed("spirit_box_buy", 1);
        yield return "something stirs";
        // The popup has no fixed moment, so .45 seconds are counted from its arrival to catch the
        // doors halfway.
        run.RunUntil(game.Has<SpiritClaimPopupBehaviour>, 20);
        run.Run(.45);
        yield return "the doors open";
        run.Run(1);
        yield return "somebody came";
        TapNamed("spirit_take", .5);
        // With the spirit above this makes seven claims, so the kiln has somebody to choose from.
        for (int i = 0; i < 6; i++)
        {
            run.Tap("40");
            run.RunUntil(game.Has<SpiritClaimPopupBehaviour>, 20);
            run.Run(1);
            TapNamed("spirit_take", .5);
        }
        run.Press(Key.Escape);
        run.Run(.5);

        game.Presentation.PopupManager.Open<EnergyTankPopupBehaviour>();
        run.Run(1);
        yield return "the kiln";
        TapNamed("kiln_place");
        yield return "a place";
        TapNamed("kiln_add", .7);
        yield return "who likes it warm";
        // The waits add up: the three pictures show .2, .55 and 1.55 seconds after this tap.
        TapNamed("kiln_spirit", .2);
        yield return "on the way";
        run.Run(.35);
        yield return "what it would do";
        run.Run(1);
        yield return "chosen";
        TapNamed("kiln_put", .25);
        yield return "moves in";
        run.Run(1);
        yield return "warmer";
        run.Tap(((RectTransform)game.Host.Root.AllBelow<SpiritItemBehaviour>()[0].Transform).Center);
        run.Run(.7);
        TapNamed("kiln_take_out");
        yield return "taken out";
        TapNamed("kiln_spirit");
        TapNamed("kiln_put");

        Tap("KILN_TO_DUST", .7);
        yield return "dust";
        TapNamed("kiln_spirit");
        yield return "this one";
        TapNamed("kiln_dust", .4);
        yield return "it flies";
        run.Run(2);
        yield return "gone";
        run.Press(Key.Escape);
        run.Run(.5);

        Tap("KILN_ALL_SPIRITS", .7);
        yield return "all spirits";
        run.Tap(((RectTransform)game.Host.Root.AllBelow<CollectionSpiritBehaviour>()[0].Transform).Center);
        run.Run(.5);
        yield return "a family";
        for (int i = 0; i < 3; i++) // to the chapter, to the places, and out
        {
            run.Press(Key.Escape);
            run.Run(.5);
        }
    }
}

public sealed class TallSpiritsDemonstration : SpiritsDemonstration
{
    public override Vector2 Size => new(720, 1280);
    protected override string Language => "DE";
}
