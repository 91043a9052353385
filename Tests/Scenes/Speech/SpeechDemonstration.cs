/*
 * Walks through the talks of the yard and takes a picture at each stage: a greeting being written,
 * completed, turned and translated, then a talk asked for by a tap, one with rewritten lines, a
 * sign and the popup for an empty lunch box. Build only keeps the root, and Walk builds the
 * location on it. The steps depend on one another: stones must be dug away before Maud and the
 * sign are tapped, and each talk is closed before the next begins.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Speech;

namespace Quarrymoor.Scenes.Speech;

/// <summary>Maud greets whoever comes for the first time; a tap on her later asks her again. A sign, and an empty lunch box.</summary>
public class SpeechDemonstration : Demonstration
{
    private SceneObject _root = null!;

    protected internal override void Build(SceneObject root) => _root = root;

    protected internal override IEnumerable<Shot> Walk()
    {
        var play = new LocationPlay(_root, TestContent.Yard);
        var popups = play.Context.PopupManager;
        Run.RunUntil(popups.IsVisible<SpeechPopupBehaviour>);
        Run.Run(.1);
        yield return "Maud begins";
        Run.Run(.6);
        yield return "in the middle of it";
        Run.Tap(new Vector2(Size.X / 2, Size.Y * .8f));
        yield return "a tap shows all";
        Run.Tap("icons/next");
        Run.Run(2);
        yield return "the second line";
        play.Context.SettingsManager.SetLanguage("DE", save: false);
        Run.Step();
        yield return "in German";
        play.Context.SettingsManager.SetLanguage("EN", save: false);
        popups.Close<SpeechPopupBehaviour>();
        Run.Run(.5);
        Dig(play, 5, 1);
        Run.Tap(play.OnScreen(1, 5, .6f));
        Run.Run(.5);
        yield return "on the way to her";
        Run.RunUntil(popups.IsVisible<SpeechPopupBehaviour>);
        Run.Run(.5);
        yield return "asked again";
        popups.Close<SpeechPopupBehaviour>();
        Run.Run(.5);
        var maud = play.Location.GetActorModelReadOnly(new("maud"))!;
        var lines = play.Location.LocationDefinitions!.GetLocationActorStateDefinition(maud.SessionData.State!)!.Payload.ActorStateSpeeches;
        // The lines are replaced inside the loaded definition itself, so the talk opened below
        // reads them without anything being reloaded.
        lines[0] = new()
        {
            NpcId = 2,
            PortraitAlignmentRaw = (int)PortraitAlignment.Right,
            LocaId = "STEPS_PELL_1",
        };
        lines[1] = new() { ManualInput = "A voice without a face" };
        // An index of -1 stands before the first line, so the talk starts at the line just
        // replaced and not where the last one was left.
        play.Location.ProcessChangeSpeechTextIndexCommand(GameModelContext.CommandProcessorType.Client, new("maud"), -1);
        popups.Open(new Talk(play.Location, maud, null, ExecutedByPlayer: false));
        Run.Run(1.5);
        yield return "Pell on the other side";
        Run.Tap("icons/next");
        Run.Run(1);
        yield return "nobody";
        popups.Close<SpeechPopupBehaviour>();
        Run.Run(.5);
        Dig(play, 7, 2);
        Run.Tap(play.OnScreen(8, 0, .5f));
        Run.RunUntil(popups.IsVisible<SignPopupBehaviour>);
        Run.Run(.5);
        yield return "a sign";
        Run.Tap(LocalizationProvider.Translate("SIGN_READ"));
        Run.Run(.5);
        popups.Open<OutOfEnergyPopupBehaviour>();
        Run.Run(.5);
        yield return "no lunch left";
    }

    /// <summary>
    /// Taps the stone at the given tile and waits until the model calls it destroyed; the stone's
    /// id is made of its place, so 5 and 1 give "stone5x1". The second after that lets the scene
    /// settle before the next tap.
    /// </summary>
    private void Dig(LocationPlay play, int x, int z)
    {
        var stone = play.Location.GetTileSessionData(new($"stone{x}x{z}"))!;
        Run.Tap(play.OnScreen(x, z, .6f));
        Run.RunUntil(() => stone.IsDestroyed);
        Run.Run(1);
    }
}

public sealed class TallSpeechDemonstration : SpeechDemonstration
{
    public override Vector2 Size => new(720, 1280);
}
