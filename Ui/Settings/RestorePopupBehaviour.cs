using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Messages;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Settings;

/// <summary>
/// The account belongs to another player already. Somebody chooses which of the two goes on; the game then begins anew as that one.
/// </summary>
public sealed class RestorePopupBehaviour : PopupOf<RestoreConflict>
{
    private RestoreResponseData? _restoreData;
    private RestorePlayerDataBehaviour _thisDeviceInfo = null!,
        _cloudInfo = null!;

    protected override void Build(UiBuilder ui) =>
        ui.Paper(
                860,
                520,
                "POPUP_RESTORE",
                p =>
                {
                    p.Text("RESTORE_ASK", Styles.Story with { Size = 28 }, Place.Top(48, 620, 44), Align.Center);
                    _thisDeviceInfo = RestorePlayerDataBehaviour.Build(
                        p,
                        Place.At(40, 108, 380, 372),
                        Place.Top(108, 576, 372),
                        "RESTORE_HERE"
                    );
                    _cloudInfo = RestorePlayerDataBehaviour.Build(
                        p,
                        Place.TopRight(40, 108, 380, 372),
                        Place.Top(500, 576, 372),
                        "RESTORE_ACCOUNT"
                    );
                },
                OnClosePopup
            )
            .Tall(Place.Center(656, 920));

    protected override void Init(RestoreConflict conflict)
    {
        _restoreData = conflict.Data;
        _thisDeviceInfo.Init(conflict.Data.CurrentPlayer!, () => Ask(RestoreAction.Replace));
        _cloudInfo.Init(conflict.Data.RestoredPlayer!, () => Ask(RestoreAction.Restore));
    }

    /// <summary>Either way one of the two stays behind.</summary>
    private void Ask(string restoreAction) =>
        Context.PopupManager.Open(
            new Message("RESTORE_SURE", "POPUP_RESTORE", () => OnRestoreSelected(restoreAction).Forget(), ShowCancelButton: true)
        );

    public async Task OnRestoreSelected(string restoreAction)
    {
        if (_restoreData is not { CurrentPlayer: { } current, RestoredPlayer: { } restored })
            return;
        SetInteraction(false);
        var main = Context.MainContext;
        var answer = await main.ThornBackend.RestoreActionAsync(restoreAction, restored.RememberMeToken).During(main.Life);
        if (!answer.Success)
        {
            SetInteraction(true);
            main.ThornBackend.HandleResponseData(answer);
            return;
        }
        OnClosePopup();
        main.TokenStorage.SaveToken(
            answer.Data is { RememberMeToken.Length: > 0 } data
                ? data.RememberMeToken
                : (restoreAction == RestoreAction.Replace ? current : restored).RememberMeToken
        );
        Context.Application.Restart();
    }

    private void SetInteraction(bool value) => _thisDeviceInfo.UseButton.Interactable = _cloudInfo.UseButton.Interactable = value;
}

/// <summary>One of the two players, with what they have reached.</summary>
public sealed class RestorePlayerDataBehaviour : ThornEngineBehavior<World.PresentationContext>
{
    private Label _playerIdText = null!,
        _levelResource = null!;
    private ResourceBehaviour _gemsResource = null!,
        _fameResource = null!;

    public Button UseButton { get; private set; } = null!;

    internal static RestorePlayerDataBehaviour Build(UiBuilder ui, Place place, Place tall, string titleKey)
    {
        RestorePlayerDataBehaviour panel = null!;
        ui.Piece("inset", place, inset =>
            {
                panel = inset.Object.Add<RestorePlayerDataBehaviour>();
                inset.Text(titleKey, Styles.Heading, Place.Top(18, 340, 40), Align.Center);
                panel._levelResource = inset.Label("", Styles.Number, Place.Top(70, 340, 40), Align.Center);
                panel._gemsResource = inset.Price(Place.Top(122, 0, 40) with { Position = new(-70, -122) }, Styles.Number);
                panel._fameResource = inset.Price(Place.Top(122, 0, 40) with { Position = new(70, -122) }, Styles.Number);
                panel._playerIdText = inset.Label(
                    "",
                    Styles.Small with
                    {
                        Size = 20,
                        Wraps = true,
                        Least = 14,
                    },
                    Place.Top(176, 330, 60),
                    Align.Center
                );
                panel.UseButton = inset.Brass("RESTORE_USE", Place.Bottom(24, 300, 80), static () => { });
            })
            .Tall(tall);
        return panel;
    }

    public void Init(RestorePlayerData data, Action onUseButtonClicked)
    {
        _playerIdText.Text = "PID:" + data.PlayerId;
        _levelResource.Text = $"{Client.Texts.LocalizationProvider.Translate("GUI121")} {data.GameData.Level}";
        _gemsResource.Init(new(MaterialIdEnum.GEM, data.GameData.Gems), showAmount: true);
        _fameResource.Init(new(MaterialIdEnum.FAME, data.GameData.Fame), showAmount: true);
        UseButton.Interactable = true;
        UseButton.SetClick(onUseButtonClicked);
    }
}
