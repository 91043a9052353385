/*
 * Checks talks with Maud from the page being written to the commands sent and the popup closing,
 * along with her passing remarks and the popup for an empty lunch box. A fresh location is built
 * for each test and its greeting heard out first. Speak then opens a talk whose end is counted in
 * _closed, and Seen reads the page as the player sees it. A tap on a page still being written only
 * completes it, so the tests wait out the writing whenever a tap is meant to turn the page.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Popups;
using Quarrymoor.Ui.Shop;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Location.Actors;
using Xunit;
using static Quarrymoor.World.Location.Rig.LocationCameraFocusController;

namespace Quarrymoor.Scenes.Speech;

public sealed class SpeechTests : IDisposable
{
    /// <summary>
    /// These must match the content letter for letter: they are compared with the page, tapped on
    /// by their text, and their length gives the time a page takes to be written.
    /// </summary>
    private const string First = "You are late.\nThe moor has not moved since Tuesday.",
        Second = "Cracked stone gives way. The number is what it costs you in lunch.",
        InGerman = "Rissiger Stein gibt nach. Die Zahl sagt, wie viele Brote er dich kostet.";

    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;
    private int _closed;

    /// <summary>
    /// The greeting sends commands of its own, so Sent is emptied after it and the counts in the
    /// tests begin at zero.
    /// </summary>
    public SpeechTests()
    {
        Art.ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _play = new(_run.Host.Create("Speech"), TestContent.Yard, materials: """{"MaterialDefinitionId":3,"Amount":0}""");
        _play.HearOut(_run);
        _play.Sent.Clear();
    }

    public void Dispose() => _run.Dispose();

    private IReadOnlyActorModel Maud => _play.Location.GetActorModelReadOnly(new("maud"))!;
    private SpeechPopupBehaviour Popup => _play.Context.PopupManager.Get<SpeechPopupBehaviour>();
    private DialogHolderBehaviour Dialog => Popup.Object.AllBelow<DialogHolderBehaviour>()[0];
    /// <summary>
    /// Progress and the part of the text already written, such as "1/3 You are". The smaller of
    /// both lengths is taken so that the slice stays valid should Shown run past the end.
    /// </summary>
    private string Seen =>
        $"{Dialog.ProgressText.Text} {Dialog.DialogText.Text[..Math.Min(Dialog.DialogText.Text.Length, Dialog.DialogText.Shown)]}";

    /// <summary>
    /// Runs only .3 seconds, so a long page is still being written when this returns.
    /// </summary>
    private void Speak(bool isResumed = false)
    {
        _play.Context.PopupManager.Open(new Talk(_play.Location, Maud, () => _closed++, ExecutedByPlayer: true, isResumed));
        _run.Run(.3);
    }

    [Fact]
    public void PagesTurnAndTheLastOneEndsTheTalkOnce()
    {
        Speak();
        Assert.StartsWith("1/3 You are", Seen);
        Assert.False(Dialog.PreviousButton.Object.Active);
        Assert.True(Dialog.DialogText.Shown < First.Length);
        _run.Tap(First);
        Assert.Equal("1/3 " + First, Seen);
        _run.Tap("icons/next");
        Assert.StartsWith("2/3", Seen);
        _run.Run(.5);
        _run.Tap("icons/next"); // still being written: this completes it
        Assert.Equal("2/3 " + Second, Seen);
        _run.Tap("icons/back");
        Assert.StartsWith("1/3", Seen);
        // Going back writes the page anew. Its full time has to pass, or the next tap would
        // complete the page instead of turning it.
        _run.Run(First.Length * DialogHolderBehaviour.DELAY_PER_CHARACTER);
        _run.Tap(First); // anywhere
        Assert.StartsWith("2/3", Seen);
        _run.Run(Second.Length * DialogHolderBehaviour.DELAY_PER_CHARACTER);
        _run.Tap("icons/next");
        _run.Run(3);
        Assert.False(_play.Context.IngameManager.IsUIVisible());
        // The talk ends with this tap; the two other ways to close it come while it is on its way
        // out and must not call back again.
        _run.Tap("icons/next");
        Popup.OnClosePopup();
        _run.Press(Key.Escape);
        _run.Run(.3);
        Assert.Equal(1, _closed);
        Assert.True(_play.Context.IngameManager.IsUIVisible());
        // Four page turns are among the five: to 2, back to 1, to 2 and to 3. The count would rise
        // if completing a page or closing a second time sent the command too.
        Assert.Equal(5, _play.Sent.Count(c => c == "Location:ChangeSpeechTextIndex"));
    }

    [Fact]
    public void WhoTapsOnAfterEscapeTurnsNoPage()
    {
        Speak();
        _run.Run(3);
        // The place is taken while the page is open, so the later tap lands on the same spot
        // although the talk is closing.
        var page = ((RectTransform)_run.Shown(First).Transform).Center;
        int told = _play.Sent.Count;
        Popup.OnBackButtonPressed();
        _run.Tap(page);
        _run.Run(1);
        Assert.Equal((1, told), (_closed, _play.Sent.Count));
    }

    /// <summary>
    /// The stored index counts from zero and there are four pages here. 1 therefore resumes at page
    /// 2, 3 is the last page, and -1 and 9 lie outside and start from page 1.
    /// </summary>
    [Theory]
    // heard to its end, it begins again, unless the game ended there
    [InlineData(-1, "1/4 You"), InlineData(1, "2/4 Cra"), InlineData(3, "1/4 You"), InlineData(9, "1/4 You"), InlineData(3, "4/4", true)]
    public void ATalkGoesOnWhereItWasCutOff(int stored, string seen, bool isResumed = false)
    {
        _play
            .Location.LocationDefinitions!.GetLocationActorStateDefinition(Maud.SessionData.State!)!
            .Payload.ActorStateSpeeches.Add(new() { ManualInput = "Shoo" });
        _play.Location.ProcessChangeSpeechTextIndexCommand(Model.GameModelContext.CommandProcessorType.Client, new("maud"), stored);
        Speak(isResumed);
        Assert.StartsWith(seen, Seen);
        // Three seconds are enough to write a page, so a tap that only completes one is followed
        // by a tap that turns it.
        for (; !Seen.StartsWith("4/4"); _run.Run(3))
            _run.Tap("icons/next");
        _run.Run(.2);
        // A line with nothing but ManualInput is shown between hash marks, and as it names no
        // speaker the portrait is hidden.
        Assert.Equal("4/4 #Shoo#", Seen);
        Assert.False(Popup.Object.Find("Portrait")!.ActiveInTree);
    }

    [Fact]
    public void AnotherLanguageIsSpokenAtOnceAndToItsEnd()
    {
        Speak();
        _run.Run(2);
        _run.Tap("icons/next");
        _run.Run(Second.Length * DialogHolderBehaviour.DELAY_PER_CHARACTER);
        _play.Context.SettingsManager.SetLanguage("DE", save: false);
        // The page was complete in English and stays complete in the longer German, with no second
        // writing.
        Assert.Equal("2/3 " + InGerman, Seen);
        Popup.OnClosePopup();
        _play.Context.SettingsManager.SetLanguage("EN", save: false);
    }

    /// <summary>A page may move the camera and turn who speaks; at the end the camera comes back to the player, however it ends.</summary>
    [Fact]
    public void APageLooksAtWhatItSpeaksOf()
    {
        // The first page is given a target for both the camera and the speaker's eyes. The payload
        // belongs to the loaded definition, so this must be done before Speak opens the talk.
        var payload = _play.Location.LocationDefinitions!.GetLocationActorStateDefinition(Maud.SessionData.State!)!.Payload;
        var gate = new LocationDecorationActionPosition { DecorationActionPositionTypeRaw = 2, TileId = new("gate") };
        (payload.ActorStateSpeeches[0], payload.FocusBackOnPlayer) = (
            new()
            {
                Version = 1,
                ManualInput = "There",
                Focus = gate,
                IsFocusTime = true,
                FocusTime = .5f,
                LookAt = gate,
            },
            true
        );
        List<OnLocationCameraFocusEvent> looks = [];
        _play.Context.EventAggregator.Register<OnLocationCameraFocusEvent>(looks.Add);
        Vector3 maud = _play.Location.GetPositionWorld(Maud.SessionData.CurrentActiveTileDefinitionId),
            there = _play.Location.GetPositionWorld(new("gate"));
        Speak();
        _run.Run(2);
        Assert.Equal((1, there, .5f, false), (looks.Count, looks[0].FocusTargetPosition, looks[0].Time, looks[0].IsSpeed));
        var ahead = ((Component)Maud.GetReferenceToActor()!).Transform.Forward;
        // The gate is brought to Maud's height so that only her turning counts. A product above
        // .95 means she looks less than about 18 degrees past it.
        Assert.True(Vector3.Dot(ahead, Vector3.Normalize(there with { Y = maud.Y } - maud)) > .95f, $"{ahead}");
        _run.Tap("icons/next");
        // The second page has no focus, so turning to it leaves the camera alone.
        Assert.Single(looks);
        // Closed on page 2 of 3, the talk still sends the camera to the tile the player stands on.
        Popup.OnClosePopup();
        Assert.Equal(
            (2, _play.Location.GetPositionWorld(_play.Location.GetPlayerActorModelReadOnly()!.SessionData.CurrentActiveTileDefinitionId)),
            (looks.Count, looks[1].FocusTargetPosition)
        );
    }

    /// <summary>
    /// What somebody says in passing makes room for the player, wherever behind them they stand, and its tail stays with who speaks.
    /// </summary>
    [Theory]
    [InlineData(1.2f, 2.2f)]
    [InlineData(0, 2.4f)]
    [InlineData(2, 1.8f)]
    public void ABubbleLeavesThePlayerFree(float aside, float behind)
    {
        var speaker = (LocationActorBehaviour)Maud.GetReferenceToActor()!;
        var player = _play.View.Player!.Transform;
        speaker.SpeechBubble!.ShowFirstText(executedByPlayer: false);
        _run.Run(.5);
        // The player is put behind the bubble only after it has opened; it must cover them at
        // first, or the later check would prove nothing.
        player.Position = speaker.Transform.Position + new Vector3(aside, 0, behind);
        Assert.True(IsCovered());
        _run.Run(1.5);
        Assert.False(IsCovered());
        var (tail, head) = (
            speaker.SpeechBubble.Object.Find("Holder")!.Find("Text")!.AllBelow<Image>()[^1].Transform.Position,
            _play.OnScreen(1, 5)
        );
        // However far the bubble has moved, its tail stays within 50 to either side of Maud's
        // place on the screen.
        Assert.InRange(tail.X - head.X, -50, 50);

        // Projects a point .7 above the player's feet onto the screen and asks the interface what
        // lies there; any hit whose path names the bubble counts as covering.
        bool IsCovered()
        {
            var seen = _play.View.Camera.ToScreen(player.Position + new Vector3(0, .7f, 0));
            return _run
                .Host.Get<InterfaceInput>()
                .HitsAt(new(seen.X, seen.Y))
                .Any(h => h.Path.Contains("SpeechBubble", StringComparison.Ordinal));
        }
    }

    [Fact]
    public void WhoeverComesSecondWaits()
    {
        Speak();
        var popups = _play.Context.Get<Model.Actions.ILocationPopups>();
        Assert.True(popups.IsSpeechOpen);
        Popup.OnClosePopup();
        Assert.True(popups.IsSpeechOpen); // still on its way out
        _run.Run(.3);
        Assert.False(popups.IsSpeechOpen);
    }

    /// <summary>
    /// Only the one call under test is counted. It is implemented explicitly, so it is reached
    /// through the interface alone.
    /// </summary>
    private sealed class Counter : IAnalytics
    {
        public int OutOfEnergy { get; private set; }

        void IAnalytics.SendOutOfEnergy() => OutOfEnergy++;
    }

    /// <summary>
    /// The tap on the stone must open the popup, leave the stone whole and be counted once. The
    /// wagon then leads to the shop, which has to be the only popup left.
    /// </summary>
    [Fact]
    public void WhoHasNoLunchLeftIsToldSo()
    {
        var counter = new Counter();
        _play.Model.Analytics = counter;
        _play.Context.UiLockManager.DEBUG_IS_ALL_UI_UNLOCKED = true; // else nobody is sent to the wagon
        _run.Tap(_play.OnScreen(5, 1, .5f));
        _run.RunUntil(_play.Context.PopupManager.IsVisible<OutOfEnergyPopupBehaviour>, 5);
        Assert.False(_play.Location.GetTileSessionData(new("stone5x1"))!.IsDestroyed);
        Assert.Equal(1, counter.OutOfEnergy);
        _run.Run(.3);
        _run.Tap("icons/wagon");
        _run.Run(.3);
        Assert.IsType<ShopPopupBehaviour>(Assert.Single(_play.Context.PopupManager.GetVisibleInstances()));
    }
}
