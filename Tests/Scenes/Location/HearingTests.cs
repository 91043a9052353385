/*
 * Walks through one room and does there what its scripts wait for, then checks that a counter has
 * gone up for each kind of event. Use clicks a thing or the floor, TalkToMaud and TurnTheLock
 * handle what needs a popup, and Heard reads the counters, which are the values of tiles in the
 * room. The steps share one session and run in a fixed order, since each starts from what the one
 * before has left.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Chests;
using Quarrymoor.Ui.Dials;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World.Location.Input;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>
/// Somebody does all that can be done in a room, where a script waits for each event that there is. One that nobody hears would let a place
/// fall silent.
/// </summary>
public sealed class HearingTests : BothSides
{
    private Playing _play = null!;

    /// <summary>
    /// Read anew each time, because leaving and coming back in may put another view and model in
    /// place.
    /// </summary>
    private IReadOnlyLocationModel Room => _play.Presentation.LocationInitializerManagerBehaviour!.Model!;

    /// <summary>
    /// An empty name means the floor at x and z. The short run after the click lets it reach the
    /// queue, which would otherwise still be empty and end the wait at once. A popup ends the wait
    /// too, so the caller has to deal with it.
    /// </summary>
    private void Use(string thing, int x, int z)
    {
        Settle(_play);
        var view = _play.Presentation.LocationInitializerManagerBehaviour!;
        var tile = thing == "" ? Room.LocationDefinitions!.GetLocationWalkableTileByPosition(x, z)!.Id : new TileId(thing);
        InAFrame(_play, () => view.Object.Get<InputControllerBehaviour>()!.ClickOnTile(new(x, 0, z), view.QueueManager.GetTile(tile)));
        _play.Run.Run(.3);
        _play.Run.RunUntil(
            () => view.QueueManager.PlayerActionQueue.IsEmpty() || _play.Presentation.PopupManager.IsAnyVisibleInstance(),
            20
        );
        _play.Run.Run(1);
    }

    /// <summary>
    /// The counter of an event is the tile with the event's name in lower case. A missing tile
    /// counts as 0, so an event without a counter fails the test as well.
    /// </summary>
    private int Heard(TriggerEventTypeEnum what) => Room.GetTileSessionData(new($"{what}".ToLowerInvariant()))?.Value ?? 0;

    [Fact]
    public void ScriptsHearOfAllThatHappens()
    {
        _play = new Playing();
        try
        {
            _play.Enter();
            Arrive(_play, () => _play.Presentation.VisitLocation(new(TestContent.HearingRoom)));
            Use("parcel", 7, 1);
            Use("", 3, 2);
            Use("lever", 1, 6);
            Use("lever", 1, 6);
            Use("sign", 3, 6);
            _play.Presentation.PopupManager.CloseAll();
            Use("stone7x4", 7, 4);
            Use("chest", 7, 6);
            Use("mirror", 5, 3);
            Use("mirror", 5, 3);
            Use("block", 5, 2);
            Use("", 4, 2);
            TalkToMaud();
            TurnTheLock();
            Use("heavychest", 8, 6);
            // Use may have come back because of this popup; the chest is done only once its
            // contents are taken.
            _play.Run.RunUntil(_play.Has<MaterialPremiumChestPopupBehaviour>);
            _play.Run.Run(2);
            _play.Run.Tap(LocalizationProvider.Translate("TAKE_IT"));
            _play.Run.Run(3);
            Use("button", 2, 6);
            Assert.Equal(LocalizationProvider.Translate("TEST_MAUD_NINE"), TalkToMaud()); // a script changes what she says as she begins
            Arrive(_play, () => Use("out", 6, 7)); // it leads back into the room
            Settle(_play);

            Assert.All(Enum.GetValues<TriggerEventTypeEnum>(), e => Assert.True(Heard(e) > 0, $"{e}"));
            // Tiles whose names begin with "by" are counters too. Their names are gathered, so a
            // failure tells which stayed at 0.
            Assert.Empty(
                Room.SessionData.Tiles!.Where(static t => t.TileDefinitionId.Id.StartsWith("by") && t.Value == 0)
                    .Select(static t => t.TileDefinitionId.Id)
            );
            ComeBack(_play); // the backend has heard the same
        }
        finally
        {
            _play.Dispose();
        }
    }

    /// <returns>what she says first</returns>
    private string TalkToMaud()
    {
        var view = _play.Presentation.LocationInitializerManagerBehaviour!;
        var maud = Room.GetActorModelReadOnly(new("maud"))!.SessionData.ReferenceToActorInstance!;
        InAFrame(_play, () => view.Object.Get<InputControllerBehaviour>()!.ClickOnActor(maud));
        _play.Run.RunUntil(_play.Has<SpeechPopupBehaviour>, 20);
        _play.Run.Run(.5);
        string said = _play
            .Presentation.PopupManager.Get<SpeechPopupBehaviour>()
            .Object.AllBelow<DialogHolderBehaviour>()[0]
            .DialogText.Text;
        // Six seconds pass before the first look and after each tap, so a line can finish before
        // the next tap, and the popup can close before it is looked for again.
        for (_play.Run.Run(6); _play.Has<SpeechPopupBehaviour>(); _play.Run.Run(6))
            _play.Run.Tap("icons/next");
        return said;
    }

    /// <summary>
    /// Tries 0 1 and then 0 7 in the same popup, which has to stay up after the first for the
    /// second tap to find its button.
    /// </summary>
    private void TurnTheLock()
    {
        Use("lock", 8, 2);
        var wheels = _play.Presentation.PopupManager.Get<CombinationLockPopupBehaviour>().Object.AllBelow<NumberColumnBehaviour>();
        foreach (int number in new[] { 1, 7 })
        {
            wheels[0].SetValue(0);
            wheels[1].SetValue(number);
            _play.Run.Tap(LocalizationProvider.Translate("LOCK_TRY"));
            _play.Run.Run(3);
        }
    }
}
