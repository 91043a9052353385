using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World.Cinematics;
using Xunit;

namespace Quarrymoor.Scenes.Speech;

public sealed class SpeechTests : IDisposable
{
    private const string First = "Cracked stone gives way. The number is what it costs you in lunch.", Second = "The gate has a lever. The lever has neighbours.", Auf = "Das Tor hat einen Hebel. Der Hebel hat Nachbarn.";

    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;
    private int _closed;

    public SpeechTests()
    {
        Art.ArtCatalogue.AddTo(_run.Host, Content.Builder.ContentSources.Built);
        SceneObject root = null!;
        _run.Host.Create("Speech", null, r => root = r);
        _play = new(root, "gatehouseyard");
        _play.HearOut(_run);
        _play.Sent.Clear();
    }

    public void Dispose() => _run.Dispose();

    private IReadOnlyActorModel Maud => _play.Location.GetActorModelReadOnly(new("maud"))!;
    private SpeechPopupBehaviour Popup => _play.Context.PopupManager.Get<SpeechPopupBehaviour>();
    private DialogHolderBehaviour Dialog => Popup.Object.AllBelow<DialogHolderBehaviour>()[0];
    private string Seen => $"{Dialog.ProgressText.Text} {Dialog.DialogText.Text[..Math.Min(Dialog.DialogText.Text.Length, Dialog.DialogText.Shown)]}";

    private void Speak()
    {
        _play.Context.PopupManager.Open<SpeechPopupBehaviour>().Init(_play.Location, Maud, () => _closed++, executedByPlayer: true);
        _run.Run(.3);
    }

    [Fact]
    public void PagesTurnAndTheLastOneEndsTheTalkOnce()
    {
        Speak();
        Assert.StartsWith("1/2 Cracked s", Seen);
        Assert.False(Dialog.PreviousButton.Object.Active);
        Assert.True(Dialog.DialogText.Shown < First.Length);
        _run.Tap(First);
        Assert.Equal("1/2 " + First, Seen);
        _run.Tap("icons/next");
        _run.Run(Second.Length * DialogHolderBehaviour.DELAY_PER_CHARACTER);
        Assert.Equal("2/2 " + Second, Seen);
        _run.Tap("icons/back");
        Assert.StartsWith("1/2", Seen);
        _run.Tap("icons/next");
        Assert.False(_play.Context.IngameManager.IsUIVisible());
        _run.Tap("icons/next");
        Popup.OnClosePopup();
        _run.Press(Key.Escape);
        _run.Run(.3);
        Assert.Equal(1, _closed);
        Assert.True(_play.Context.IngameManager.IsUIVisible());
        Assert.Equal(4, _play.Sent.Count(c => c == "Location:ChangeSpeechTextIndex"));
    }

    [Theory]
    [InlineData(-1, "1/3 Cra"), InlineData(1, "2/3 The"), InlineData(2, "1/3 Cra"), InlineData(9, "1/3 Cra")]       // heard to its end, it begins again
    public void ATalkGoesOnWhereItWasCutOff(int stored, string seen)
    {
        _play.Location.LocationDefinitions!.GetLocationActorStateDefinition(Maud.SessionData.State!)!.Payload.ActorStateSpeeches.Add(new() { ManualInput = "Shoo" });
        _play.Location.ProcessChangeSpeechTextIndexCommand(Model.GameModelContext.CommandProcessorType.Client, new("maud"), stored);
        Speak();
        Assert.StartsWith(seen, Seen);
        while (!Seen.StartsWith("3/3")) _run.Tap("icons/next");
        _run.Run(.2);
        Assert.Equal("3/3 #Shoo#", Seen);
        Assert.False(Popup.Object.Find("Portrait")!.ActiveInTree);
    }

    [Fact]
    public void AnotherLanguageIsSpokenAtOnceAndToItsEnd()
    {
        Speak();
        _run.Tap("icons/next");
        _run.Run(Second.Length * DialogHolderBehaviour.DELAY_PER_CHARACTER);
        _play.Context.SettingsManager.SetLanguage("DE", save: false);
        Assert.Equal("2/2 " + Auf, Seen);
        Popup.OnClosePopup();
        _play.Context.SettingsManager.SetLanguage("EN", save: false);
    }

    [Fact]
    public void WhoeverComesSecondWaits()
    {
        Speak();
        var popups = _play.Context.Get<Model.Actions.ILocationPopups>();
        Assert.True(popups.IsSpeechOpen);
        Popup.OnClosePopup();
        Assert.True(popups.IsSpeechOpen);               // still on its way out
        _run.Run(.3);
        Assert.False(popups.IsSpeechOpen);
    }
}
