using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Pet;

/// <summary>The delver searches elsewhere already, in as many places as it can.</summary>
public sealed class PetExhaustedPopupBehaviour : PlainPopup
{
    private Label _bodyText = null!;
    private Image _coat = null!;

    protected override void Build(UiBuilder ui) => ui.Paper(580, 400, "POPUP_PET_EXHAUSTED", paper =>
    {
        _coat = paper.Icon("icons/delver", Place.Top(52, 128, 128));
        _bodyText = paper.Label("", Styles.Body, Place.Fill(48, 188, 48, 120), Align.Center);
        paper.Brass("GUI247", Place.Bottom(28, 300, 80), GoToMapButtonClick, "icons/map", main: true);
    }, OnClosePopup);

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        string? name = Context.GameModelContext.PetModelReadOnly.PetName;
        if (Context.GameModelContext.PetModelReadOnly.PetSkinId is { } coat)
            Context.AssetManager.SetCatalogSpriteAsync(_coat, Context.AssetManager.GetPetSkinSpritePath(coat));
        _bodyText.Tags = false;                                             // players think of every name
        LocalizationBehaviour.Handle(_bodyText, "GUI248", string.IsNullOrEmpty(name) ? LocalizationProvider.Translate("POPUP_PET") : name);
    }

    private void GoToMapButtonClick()
    {
        OnClosePopup();
        Context.LoadMap();
    }
}
