/*
 * Plays the lock room through the real game, from the dial lock and its door to the chest with its
 * coins. Each test creates a Playing, enters the game, visits the room and then acts by taps and
 * drags on the screen, waiting for popups in between. Reopening the game replaces the shared
 * _play, and the properties and helpers read through that field, so they follow the new game.
 * Coins are compared with an amount read before the chest is touched.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Chests;
using Quarrymoor.Ui.Dials;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World.Location;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>A dial lock, the door that it opens, and a heavy chest, in the real game.</summary>
public sealed class LockRoomTests
{
    /// <summary>
    /// Each test sets this first and disposes whatever game it holds at the end.
    /// </summary>
    private Playing _play = null!;

    /// <summary>
    /// Can be null while no location is on the screen, which is why Visit tests it before use.
    /// </summary>
    private LocationInitializerManagerBehaviour View => _play.Presentation.LocationInitializerManagerBehaviour!;
    private IReadOnlyLocationModel Room => View.Model!;
    private int Coins => _play.Presentation.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS);

    /// <summary>
    /// The view of the previous place may still be there and initialized, so the id is compared as
    /// well. Open popups would catch the taps that follow, so they have to be gone too.
    /// </summary>
    private void Visit()
    {
        _play.Presentation.VisitLocation(new(TestContent.LockRoom));
        _play.Run.RunUntil(
            () =>
                View is { } view
                && view.IsLocationInitialized()
                && view.GetLocationId().Id == TestContent.LockRoom
                && !_play.Presentation.PopupManager.IsAnyVisibleInstance(),
            30
        );
    }

    private void Tap(string tile)
    {
        // Aims a little above the tile's position, at its body and not at the ground.
        var point = View.Camera.ToScreen(Room.GetPositionWorld(new TileId(tile)) + new Vector3(0, .3f, 0));
        _play.Run.Tap(new Vector2(point.X, point.Y));
    }

    private void TapButton(string key) => _play.Run.Tap(LocalizationProvider.Translate(key));

    [Fact]
    public void TheRightNumberOpensOnceAndTheChestPaysOnce()
    {
        _play = new Playing();
        try
        {
            _play.Enter();
            Visit();
            Tap("lock");
            _play.Run.RunUntil(_play.Has<CombinationLockPopupBehaviour>);
            _play.Run.Run(.5);
            var wheels = _play.Presentation.PopupManager.Get<CombinationLockPopupBehaviour>().Object.AllBelow<NumberColumnBehaviour>();
            // Subtracting the character '0' turns each digit into its number, so the wheels show
            // 9, 4, 2 and 6, which is a wrong combination.
            for (int i = 0; i < 4; i++)
                wheels[i].SetValue("9426"[i] - '0');
            TapButton("LOCK_TRY");
            _play.Run.Run(1.5);
            // After a wrong number the popup stays open for another try.
            Assert.True(_play.Has<CombinationLockPopupBehaviour>());

            foreach (int wheel in new[] { 0, 3 }) // from 9 on to 0, and from 6 to 7
            {
                var from = wheels[wheel].Rect.Center;
                // A drag by the height of one cell moves a wheel on by one, so 9426 becomes 0427.
                _play.Run.Drag(from, from + new Vector2(0, NumberColumnBehaviour.Cell));
                _play.Run.Run(.3);
            }
            TapButton("LOCK_TRY");
            _play.Presentation.PopupManager.CloseAll(); // too late: it opens already
            Assert.True(_play.Has<CombinationLockPopupBehaviour>());
            _play.Run.RunUntil(() => Room.GetTileSessionData(new("door"))!.IsOpened);
            Assert.False(_play.Has<CombinationLockPopupBehaviour>());

            _play.Run.Run(.5);

            // Read before the chest is first opened, so the final comparison covers each time it
            // is opened and closed.
            int before = Coins;
            Tap("chest");
            _play.Run.RunUntil(_play.Has<MaterialPremiumChestPopupBehaviour>);
            _play.Run.Run(2);
            _play.Presentation.PopupManager.Close<MaterialPremiumChestPopupBehaviour>(); // not now
            _play.Run.Run(2);
            // Closing the chest without taking anything pays nothing and leaves the camera at
            // heading 0.
            Assert.Equal((before, 0f), (Coins, View.LocationCamera.Heading));
            Tap("chest"); // or yes
            _play.Run.RunUntil(_play.Has<MaterialPremiumChestPopupBehaviour>);
            _play.Run.Run(2);
            _play.Presentation.PopupManager.Close<MaterialPremiumChestPopupBehaviour>();
            _play.Run.Run(2);
            // The chest was closed again without being taken, so the offer has to outlast a
            // restart and come up without a tap.
            _play = _play.Reopen();
            _play.Enter();
            _play.Run.RunUntil(_play.Has<MaterialPremiumChestPopupBehaviour>); // it asks again
            _play.Run.Run(2);
            TapButton("TAKE_IT");
            _play.Run.Run(2);
            Assert.False(_play.Has<MaterialPremiumChestPopupBehaviour>());

            _play = _play.Reopen();
            _play.Enter();
            _play.Run.Run(3);
            Assert.False(_play.Has<MaterialPremiumChestPopupBehaviour>());
            // The chest was offered three times and paid its 50 coins once, and the door is still
            // open after two restarts.
            Assert.Equal((before + 50, true), (Coins, Room.GetTileSessionData(new("door"))!.IsOpened));
        }
        finally
        {
            _play.Dispose();
        }
    }

    /// <summary>The show has been watched: what it has doubled stays so, whatever the player does then.</summary>
    [Theory, InlineData("takes it"), InlineData("taps beside"), InlineData("is killed")]
    public void WhatAShowHasDoubledStaysDoubled(string next)
    {
        _play = new Playing();
        try
        {
            _play.Enter();
            Visit();
            int before = Coins;
            Tap("chest");
            _play.Run.RunUntil(_play.Has<MaterialPremiumChestPopupBehaviour>);
            _play.Run.Run(1.6);
            TapButton("DOUBLE_IT");
            _play.Run.RunUntil(_play.Has<ShadowPlayPopupBehaviour>);
            // The show ends by itself; the test only waits for it, up to 20.
            _play.Run.RunUntil(() => !_play.Has<ShadowPlayPopupBehaviour>(), 20);
            _play.Run.Run(.5);
            if (next == "takes it")
                TapButton("TAKE_IT");
            else if (next == "taps beside")
                _play.Run.Tap(new Vector2(300, 4));
            else
            {
                var old = _play;
                // The new game is started from the old one, which is disposed only afterwards. The
                // final block sees just the new one, so the old one has to be disposed by hand.
                _play = _play.ReopenAfterAKill();
                old.Dispose();
                _play.Enter();
            }
            _play.Run.Run(2);
            Assert.False(_play.Has<MaterialPremiumChestPopupBehaviour>());
            // Twice the 50 coins that the chest pays without the show.
            Assert.Equal(before + 100, Coins);
        }
        finally
        {
            _play.Dispose();
        }
    }
}
