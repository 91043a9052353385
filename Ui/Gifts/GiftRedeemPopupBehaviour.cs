/*
 * Asks for a code, sends it to the backend and opens a gift when the code is accepted. Both the
 * text field and the button lead to OnConfirm, which checks the input and starts Redeem without
 * waiting for it. While the request is under way field and button are locked, and that lock is
 * also what stops a second request. A refusal leaves the popup open with an error text, so the
 * player can try again.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Gifts;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Gifts;

/// <summary>Somebody has read a word somewhere, and it may be worth something. Only the backend knows.</summary>
public sealed class GiftRedeemPopupBehaviour : PlainPopup
{
    private TextField _inputField = null!;
    private Button _confirmButton = null!;
    private Label _errorText = null!;

    protected override void Build(UiBuilder ui) =>
        ui.Paper(
            600,
            400,
            "POPUP_GIFT_REDEEM",
            p =>
            {
                p.Text("GIFT_ASK", Styles.Story with { Size = 28 }, Place.Top(52, 500, 72), Align.Center);
                _inputField = p.Field(Place.Top(136, 440, 68), "", _ => OnConfirm());
                _errorText = p.Text("GIFT_REFUSED", Styles.Body with { Color = Inks.TooDear }, Place.Top(212, 500, 56), Align.Center);
                _confirmButton = p.Brass("GIFT_SAY", Place.Bottom(36, 300, 84), OnConfirm, main: true);
            },
            OnClosePopup
        );

    /// <summary>
    /// The popup may be opened again, so the old text, the old error and a lock left from last time
    /// are all cleared here.
    /// </summary>
    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        _inputField.Text = "";
        _errorText.Object.Active = false;
        SetInteraction(true);
        Host.Get<InterfaceInput>().Select(_inputField.Object);
    }

    private void SetInteraction(bool value) => _confirmButton.Interactable = _inputField.Interactable = value;

    public void OnConfirm()
    {
        // Spaces around the code do not count: " ABC " is sent as "ABC", and a text of spaces
        // alone has length 0 and sends nothing. The button is asked as well, because the text
        // field can call this too.
        if (_inputField.Text.Trim().Length > 0 && _confirmButton.Interactable)
            Redeem(_inputField.Text.Trim()).Forget();
    }

    private async Task Redeem(string code)
    {
        // Must come before the await; until the answer is here, OnConfirm finds the button locked
        // and returns.
        SetInteraction(false);
        _errorText.Object.Active = false;
        var backend = Context.MainContext.ThornBackend;
        var answer = await backend.SendApiCommandAsync<CommandResponseData>(new GiftRedeemInput(code)).During(Context.MainContext.Life);
        SetInteraction(true);
        if (!answer.Success)
        {
            // a word that nobody has heard may still be the right one
            LocalizationBehaviour.Handle(_errorText, answer.Error.Code == BackendErrorCode.Unknown ? "GIFT_REFUSED" : "GUI029");
            _errorText.Object.Active = true;
            return;
        }
        // The response is handled before the gifts are read, so that whatever it changes in the
        // model is seen below.
        backend.HandleResponseData(answer);
        OnClosePopup();
        // Takes the first gift in the list, whichever that is. With an empty list the popup just
        // closes.
        if (Context.GameModelContext.GiftModelReadOnly.GetGifts() is [var gift, ..])
            Context.PopupManager.Open(new Gift(gift.Id));
    }
}
