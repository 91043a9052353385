/*
 * Shows a lock's wheels and checks the number set on them against the combinations in the tile's
 * definition. Init sizes the lock and scrambles it, and OnConfirmClick then sends each try down
 * one of two ways. A wrong number only gives feedback and tells the location's scripts; a right
 * one goes to the model as a command, and a routine closes the popup after a delay. While that
 * delay runs, _isOpening blocks both further tries and closing.
 */
using System.Globalization;
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Puzzles;

/// <summary>A lock of a location, with the number that opens it still to be found.</summary>
public sealed record DialLock(IReadOnlyLocationModel Location, TileId Tile) : IShownBy<CombinationLockPopupBehaviour>;

/// <summary>
/// Wheels to turn, and a button that tries the number. Each number of a lock works once. The right one closes the popup after a second,
/// and then the script of the lock goes on; a wrong one shakes it.
/// </summary>
public sealed class CombinationLockPopupBehaviour : PopupOf<DialLock>
{
    /// <summary>
    /// StartValues is the exclusive upper bound for the random number that scrambles the wheels;
    /// UsualWheels is how many wheels appear when the definition has no combination to measure.
    /// </summary>
    private const int StartValues = 99_999_999, UsualWheels = 4;

    private DialLock _dial = null!;
    private CombinationLockBehaviour _combinationLock = null!;
    private SceneObject _body = null!;
    private Button _confirmButton = null!, _closeButton = null!;
    private Image _headerLightImage = null!;
    private Label _answer = null!;
    private bool _isOpening;

    /// <summary>
    /// Null while there is no location initializer, hence the null-conditional calls wherever
    /// scripts are told something.
    /// </summary>
    private static QueueManager? Scripts => Context.LocationInitializerManagerBehaviour?.QueueManager;
    private LocationTileDefinition Definition => _dial.Location.LocationDefinitions!.GetLocationTileDefinition(_dial.Tile)!;

    protected override void Build(UiBuilder ui) => ui.Box("Lock", Place.Center(640, 516, 0, -74), body =>
    {
        _body = body.Object;
        body.Image("art/shackle", Place.Top(-164, 460, 260)).Catches = false;
        body.Piece("iron", Place.Fill());
        body.Piece("well-dark", Place.Top(44, 548, 280));
        // One pointer on either side of the wheels: the left one keeps its picture as drawn (x
        // scale 1), the right one is mirrored (x scale -1).
        foreach (int side in new[] { -1, 1 }) body.Image("kit/pointer", Place.Corner(new(.5f, 1), new(side * 275, -167), new(28, 34))).Rect.LocalScale = new(-side, 1, 1);
        body.Box("Wheels", Place.Top(60, 504, NumberColumnBehaviour.Height), wheels => _combinationLock = wheels.Object.Add<CombinationLockBehaviour>(c => c.Build(wheels)));
        body.Piece("card", Place.Top(338, 376, 56), slip =>
        {
            _headerLightImage = slip.Image("kit/lamp-glass", Place.Left(10, 40, 40));
            _answer = slip.Label("", Styles.Body with { Size = 23, Wraps = false, Least = 16 }, Place.Fill(60, 0, 16, 2), Align.Left);
        });
        _confirmButton = body.Brass("TRY_LOCK", Place.Top(404, 320, 84), OnConfirmClick, main: true);
        body.Sign("POPUP_COMBINATION_LOCK", Vector2.Zero);
        _closeButton = body.Close(Place.TopRight(-32, -28, 64, 64), OnClosePopup);
    });

    protected override void Init(DialLock dial)
    {
        (_dial, _isOpening) = (dial, false);
        // The first combination sets the number of wheels, at most 8; a missing list, an empty
        // list or an empty first entry gives 4.
        _combinationLock.Init(Definition.ValidCombinations is [{ Length: > 0 } first, ..] ? Math.Min(first.Length, CombinationLockBehaviour.Most) : UsualWheels);
        // Padding gives at least five digits, and the wheels take them from the left: 42 becomes
        // "00042", so four wheels show 0004. Wheels beyond the end of the text stay where they
        // were.
        _combinationLock.SetValue(Host.Random.Next(StartValues).ToString("00000", CultureInfo.InvariantCulture));
        // Succeed switches both of these off, so they must be switched on again for the next lock.
        _confirmButton.Object.Active = _closeButton.Interactable = true;
        Say(Tint.Of(0xCBBB98), "GUI103");
    }

    /// <summary>
    /// Sets the lamp's colour and replaces the answer with the translated keys, joined by single
    /// spaces.
    /// </summary>
    private void Say(Vector4 light, params ReadOnlySpan<string> keys)
    {
        _headerLightImage.Color = light;
        _answer.Text = "";
        foreach (string key in keys) _answer.Text += (_answer.Text.Length > 0 ? " " : "") + LocalizationProvider.Translate(key);
    }

    public void OnConfirmClick()
    {
        if (_isOpening) return;
        string code = _combinationLock.GetValue();
        // The text must match exactly, leading zeros included, and its place in the list is what
        // counts as used. With "1234" and "5678" and index 0 already used, 1234 is refused like a
        // wrong number while 5678 still opens.
        int at = Definition.ValidCombinations?.IndexOf(code) ?? -1;
        if (at >= 0 && !_dial.Location.GetTileSessionData(_dial.Tile)!.CombinationIndexes.Contains(at)) Succeed(code);
        else
        {
            Say(Constants.COMBINATION_LOCKUP_RED_LIGHT, "GUI105", "GUI106");
            EffectShakeBehaviour.Shake(_body, Constants.COMBINATION_LOCKUP_SHAKE_STRENGTH, Constants.COMBINATION_LOCKUP_SHAKE_TIME, EaseTypeEnum.EaseOut);
            Context.SoundManager.PlayOneShotUI("sounds-ui/negative_response.asset");
            Scripts?.Announce(new(TriggerEventTypeEnum.CombinationLockWasUnsuccessfullyUnlocked, _dial.Tile));
        }
    }

    private void Succeed(string code)
    {
        // Set before the command is processed, so that a close request coming from anywhere during
        // it is already ignored.
        _isOpening = true;
        _confirmButton.Object.Active = _closeButton.Interactable = false;
        Say(Constants.COMBINATION_LOCKUP_GREN_LIGHT, "GUI107");
        Context.SoundManager.PlayOneShotUI("sounds-ui/go_click.asset");
        var player = _dial.Location.LocationPresentationModel.GetPlayerActor()!;
        // The command carries the player's own tile as well as the lock's, and the code itself
        // rather than its index.
        _dial.Location.ProcessCombinationLockCommand(GameModelContext.CommandProcessorType.Server, player.GetLevelComponentMovable().GetTilePosition(), _dial.Tile, player.ActorId, code);
        Start(Open());
    }

    private IEnumerator<Wait> Open()
    {
        yield return Wait.For(Constants.COMBINATION_LOCKUP_SUCCESS_CLOSE_DELAY_SEC);
        // Must be cleared before OnClosePopup, which does nothing while it is set; the popup would
        // otherwise stay open.
        _isOpening = false;
        Scripts?.TellScripts();
        OnClosePopup();
    }

    /// <summary>The second after the right number belongs to the lock.</summary>
    public override void OnClosePopup()
    {
        if (!_isOpening) base.OnClosePopup();
    }
}
