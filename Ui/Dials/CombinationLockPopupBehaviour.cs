using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Dials;

/// <summary>A lock that waits for a number.</summary>
public sealed record DialLock(TileId Tile) : IShownBy<CombinationLockPopupBehaviour>;

/// <summary>Wheels to turn, and a handle to try. Each number that opens the lock does so once; then the popup closes by itself.</summary>
public sealed class CombinationLockPopupBehaviour : PopupOf<DialLock>
{
    private const int MostWheels = 8, UsualWheels = 4;
    private const float ShakeStrength = 10, ShakeTime = .3f, CloseDelay = 1, WidestWheel = 92, Room = 500, Gap = 8, Rim = 28;
    private static readonly System.Numerics.Vector4 Red = Tint.Of(0xDF3A00), Green = Tint.Of(0x8DC63F);

    private readonly List<NumberColumnBehaviour> _columns = [];
    private Image _lock = null!, _light = null!;
    private Label _header = null!, _footer = null!;
    private Button _confirm = null!, _close = null!;
    private TileId _tile = null!;
    private int _wheels;
    private Tween? _shake;

    private static IReadOnlyLocationModel Location => Context.GameModelContext.GetCurrentLocation()!;
    private static QueueManager? Queues => Context.LocationInitializerManagerBehaviour?.QueueManager;

    protected override void Build(UiBuilder ui) => ui.Paper(640, 540, "POPUP_COMBINATION_LOCK", p =>
    {
        _light = p.Piece("medal", Place.Top(54, 40, 40));
        _header = p.Label("", Styles.Heading, Place.Top(98, 520, 40), Align.Center);
        _lock = p.Piece("sign", Place.Top(146, 0, 212), shell => shell.Row(Place.Fill(Rim, 22, Rim, 26), Gap, row =>
        {
            for (int i = 0; i < MostWheels; i++) _columns.Add(NumberColumnBehaviour.Add(row, Place.At(0, 0, WidestWheel, 164)));
        }));
        _footer = p.Label("", Styles.Body, Place.Top(370, 540, 56), Align.Center);
        _confirm = p.Brass("LOCK_TRY", Place.Bottom(36, 260, 72), OnConfirmClick);
        _close = p.Close(Place.Corner(System.Numerics.Vector2.One, new(32, 32), new(64, 64)), OnClosePopup);
    });

    protected override void Init(DialLock content)
    {
        _tile = content.Tile;
        _wheels = Location.LocationDefinitions!.GetLocationTileDefinition(_tile)?.ValidCombinations is [var first, ..] ? Math.Min(first.Length, MostWheels) : UsualWheels;
        float wheel = MathF.Min(WidestWheel, Room / _wheels - Gap);
        for (int i = 0; i < MostWheels; i++)
        {
            (_columns[i].Object.Active, _columns[i].Rect.Width) = (i < _wheels, wheel);
            _columns[i].SetValue(Host.Random.Next(10));
        }
        _lock.Rect.Width = _wheels * (wheel + Gap) - Gap + 2 * Rim;
        Say(null, "GUI103", null);
        Lock(false);
    }

    /// <summary>Open already: nothing more can be done, and it closes by itself.</summary>
    private void Lock(bool locked)
    {
        (_confirm.Object.Active, _close.Interactable, TUTORIAL_IsClosable) = (!locked, !locked, !locked);
        foreach (var column in _columns) column.Interactable = !locked;
    }

    private void Say(string? header, string? footer, System.Numerics.Vector4? light)
    {
        LocalizationBehaviour.Handle(_header, header);
        LocalizationBehaviour.Handle(_footer, footer);
        (_light.Object.Active, _light.Color) = (light != null, light ?? default);
    }

    public void OnConfirmClick()
    {
        string code = string.Concat(_columns.Take(_wheels).Select(static c => c.GetValue()));
        int index = Location.LocationDefinitions!.GetLocationTileDefinition(_tile)?.ValidCombinations?.IndexOf(code) ?? -1;
        if (index >= 0 && Location.GetTileSessionData(_tile)?.CombinationIndexes.Contains(index) == false) Open(code);
        else Refuse();
    }

    private void Refuse()
    {
        Say("GUI105", "GUI106", Red);
        if (_shake is not { Ended: false }) _shake = _lock.Transform.Shake(ShakeStrength, ShakeTime);        // a second one would begin where the first has taken it
        Context.SoundManager.PlayOneShotUI("sounds-ui/negative_response.asset");
        Queues?.Announce(new(TriggerEventTypeEnum.CombinationLockWasUnsuccessfullyUnlocked, _tile));
    }

    private void Open(string code)
    {
        Say("GUI107", null, Green);
        Lock(true);
        Context.SoundManager.PlayOneShotUI("sounds-ui/go_click.asset");
        var player = Location.LocationPresentationModel.GetPlayerActor()!;
        Location.ProcessCombinationLockCommand(GameModelContext.CommandProcessorType.Server, player.GetLevelComponentMovable().GetTilePosition(), _tile, player.GetLevelComponentActor().GetActorId()!, code);
        Start(CloseLater());
    }

    private IEnumerator<Wait> CloseLater()
    {
        yield return Wait.For(CloseDelay);
        TUTORIAL_IsClosable = true;
        OnClosePopup();
        Queues?.TellScripts();
    }
}
