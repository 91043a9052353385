/*
 * Runs the popup for a number lock on a tile: it builds wheels, reads a code from them and tells
 * the location when the code is right. Build makes the largest set of wheels, and Init fits them
 * to the lock at hand and undoes what an earlier success left behind. OnConfirmClick decides
 * between Refuse, after which one can try again, and Open, which locks the controls, plays the
 * opening, queues the command and closes the popup after a delay. The later steps rely on the tile
 * and the wheel count set in Init.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Dials;

/// <summary>A lock that waits for a number.</summary>
public sealed record DialLock(TileId Tile) : IShownBy<CombinationLockPopupBehaviour>;

/// <summary>Wheels to turn, and a handle to try. Each number that opens the lock does so once; then the popup closes by itself.</summary>
public sealed class CombinationLockPopupBehaviour : PopupOf<DialLock>
{
    private const int MostWheels = 8,
        UsualWheels = 4;
    private const float Room = 504,
        Gap = 13;
    private static readonly System.Numerics.Vector4 Dark = Tint.Of(0xCBBB98);

    private readonly List<NumberColumnBehaviour> _columns = [];
    private Image _lock = null!,
        _light = null!,
        _shackle = null!,
        _rays = null!;
    /// <summary>
    /// Resting place of the shackle, taken from the layout in Build. Spring adds to it afresh each
    /// time, so repeated openings do not drift.
    /// </summary>
    private System.Numerics.Vector2 _closed;
    private Label _header = null!,
        _footer = null!;
    private Button _confirm = null!,
        _close = null!;
    private TileId _tile = null!;
    /// <summary>
    /// How many of the wheels are in use; the rest are inactive and must not enter the code.
    /// </summary>
    private int _wheels;

    private static IReadOnlyLocationModel Location => Context.GameModelContext.GetCurrentLocation()!;
    private static QueueManager? Queues => Context.LocationInitializerManagerBehaviour?.QueueManager;

    /// <summary>A padlock as large as the window; what it answers stands on a slip beside a lamp.</summary>
    protected override void Build(UiBuilder ui) => ui.Box("Lock", Place.Center(640, 516, 0, -74), padlock =>
        {
            _rays = padlock.Image("art/rays", Place.Center(1280, 1280));
            _shackle = padlock.Image("art/shackle", Place.Top(-164, 460, 260));
            (_rays.Color, _rays.Catches, _shackle.Catches) = (Inks.Glow, false, false);
            _closed = _shackle.Rect.AnchoredPosition;
            _lock = padlock.Piece("iron", Place.Fill(), p =>
            {
                p.Piece("well-dark", Place.Top(44, 548, 280));
                foreach (int side in new[] { -1, 1 })
                    p.Image("kit/pointer", Place.Corner(new(.5f, 1), new(side * 275, -167), new(28, 34))).Rect.LocalScale = new(
                        -side,
                        1,
                        1
                    );
                p.Row(
                    Place.Top(60, Room, NumberColumnBehaviour.Height),
                    Gap,
                    row =>
                    {
                        // All wheels are made here, since Build does not know the lock yet; Init
                        // shows the first ones that it needs.
                        for (int i = 0; i < MostWheels; i++)
                            _columns.Add(
                                NumberColumnBehaviour.Add(row, Place.At(0, 0, NumberColumnBehaviour.Width, NumberColumnBehaviour.Height))
                            );
                    },
                    row => row.Align = Align.Center
                );
                p.Piece("card", Place.Top(338, 476, 56), slip =>
                {
                    _light = slip.Image("kit/lamp-glass", Place.Left(10, 40, 40));
                    slip.Row(
                        Place.Fill(60, 0, 12, 2),
                        10,
                        words =>
                        {
                            _header = words.Label("", Styles.Strong with { Size = 22, Wraps = false }, Place.At(0, 0, 0, 54));
                            _footer = words.Label("", Styles.Body with { Size = 22, Wraps = false }, Place.At(0, 0, 0, 54));
                            foreach (var label in new[] { _header, _footer })
                                label.Object.Add<LayoutItem>();
                        },
                        row => row.Align = Align.Left
                    );
                });
                _confirm = p.Brass("LOCK_TRY", Place.Top(404, 320, 84), OnConfirmClick, main: true);
            });
            padlock.Sign("POPUP_COMBINATION_LOCK", System.Numerics.Vector2.Zero);
            _close = padlock.Close(Place.TopRight(-32, -28, 64, 64), OnClosePopup);
        });

    protected override void Init(DialLock content)
    {
        _tile = content.Tile;
        // The first valid combination sets the length, up to the number of wheels there are.
        // Without a definition, a list or an entry in it, the usual count is taken.
        _wheels = Location.LocationDefinitions!.GetLocationTileDefinition(_tile)?.ValidCombinations is [var first, ..]
            ? Math.Min(first.Length, MostWheels)
            : UsualWheels;
        // Solves n wheels + (n - 1) gaps = Room for the width of a wheel. Four wheels get 517 / 4
        // - 13 = 116.25, cut to the full width of 116; five get 90.4 and eight 51.625.
        float wheel = MathF.Min(NumberColumnBehaviour.Width, (Room + Gap) / _wheels - Gap);
        for (int i = 0; i < MostWheels; i++)
        {
            (_columns[i].Object.Active, _columns[i].Rect.Width) = (i < _wheels, wheel);
            // Comes after the width, because a wheel scales its numbers by its width when a value
            // is set.
            _columns[i].SetValue(Host.Random.Next(10));
        }
        _rays.Alpha = 0;
        Spring(0);
        Say(null, "GUI103", null);
        Lock(false);
    }

    /// <summary>Open already: nothing more can be done, and it closes by itself.</summary>
    private void Lock(bool locked)
    {
        _confirm.Object.Active = !locked;
        _close.Interactable = !locked;
        TUTORIAL_IsClosable = !locked;
        foreach (var column in _columns)
            column.Interactable = !locked;
    }

    private void Say(string? header, string? footer, System.Numerics.Vector4? light)
    {
        LocalizationBehaviour.Handle(_header, header);
        LocalizationBehaviour.Handle(_footer, footer);
        _light.Color = light ?? Dark;
    }

    /// <param name="open">0 is shut; then the shackle jumps out of the lock and leans aside</param>
    private void Spring(float open)
    {
        // At 1 the shackle is moved by (4, 28) from its place and turned by -8. The easing in Open
        // overshoots, so values a little above 1 come through here as well.
        _shackle.Rect.AnchoredPosition = _closed + new System.Numerics.Vector2(4, 28) * open;
        _shackle.Rect.LocalRotation = Space.Turn(0, 0, -8 * open);
    }

    public void OnConfirmClick()
    {
        // Digits are joined as text from the first wheel on, so leading zeros count: 0, 4, 2, 7
        // gives "0427". A wheel that still turns gives the number it is going to.
        string code = string.Concat(_columns.Take(_wheels).Select(static c => c.GetValue()));
        int index = Location.LocationDefinitions!.GetLocationTileDefinition(_tile)?.ValidCombinations?.IndexOf(code) ?? -1;
        // The code must be on the list and its index not yet among those used on this tile.
        // Without session data the comparison with false fails too, and the try is refused.
        if (index >= 0 && Location.GetTileSessionData(_tile)?.CombinationIndexes.Contains(index) == false)
            Open(code);
        else
            Refuse();
    }

    private void Refuse()
    {
        Say("GUI105", "GUI106", Constants.COMBINATION_LOCKUP_RED_LIGHT);
        EffectShakeBehaviour.Shake(
            _lock.Object,
            Constants.COMBINATION_LOCKUP_SHAKE_STRENGTH,
            Constants.COMBINATION_LOCKUP_SHAKE_TIME,
            Constants.COMBINATION_LOCKUP_SHAKE_EASE
        );
        Context.SoundManager.PlayOneShotUI("sounds-ui/negative_response.asset");
        Queues?.Announce(new(TriggerEventTypeEnum.CombinationLockWasUnsuccessfullyUnlocked, _tile));
    }

    private void Open(string code)
    {
        Say("GUI107", null, Constants.COMBINATION_LOCKUP_GREN_LIGHT);
        // Stops a second try and an early close while the queued command is still waiting.
        Lock(true);
        Context.SoundManager.PlayOneShotUI("sounds-ui/go_click.asset");
        Context.SoundManager.PlayOneShotUI("sounds-ui/arrival.asset");
        Host.Animate(0, 1, .35f, Spring, this).Ease(Ease.OutBack);
        _rays.FadeTo(.8f, .3f);
        _rays.Rect.LocalScale = new(.6f);
        _rays.Rect.ScaleTo(1, .8f).Ease(Ease.OutQuad);
        // The actor is fetched now, but its tile is read when the queued action runs, so a move in
        // between counts.
        var player = Location.LocationPresentationModel.GetPlayerActor()!;
        // what it opens is seen when the popup has gone
        Queues?.Do(Constants.COMBINATION_LOCKUP_SUCCESS_CLOSE_DELAY_SEC, () =>
            Location.ProcessCombinationLockCommand(
                GameModelContext.CommandProcessorType.Server,
                player.GetLevelComponentMovable().GetTilePosition(),
                _tile,
                player.GetLevelComponentActor().GetActorId()!,
                code
            )
        );
        // Waits for the same delay as the queued command.
        Start(CloseLater());
    }

    private IEnumerator<Wait> CloseLater()
    {
        yield return Wait.For(Constants.COMBINATION_LOCKUP_SUCCESS_CLOSE_DELAY_SEC);
        // Lock took this away; it is given back before the popup closes itself.
        TUTORIAL_IsClosable = true;
        OnClosePopup();
    }
}
