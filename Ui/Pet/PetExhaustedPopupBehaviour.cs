using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Pet;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Map;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Pet;

/// <summary>The delver has something to show elsewhere, in as many places as it can keep in mind. It may forget one of them.</summary>
public sealed class PetExhaustedPopupBehaviour : PlainPopup
{
    private Label _bodyText = null!;

    private static IMapIslandDataReadOnly? Elsewhere =>
        Context.GameModelContext.MapModelReadOnly.GetMapIslandsReadOnlyDatas().Find(static island => island.IsLtfActivated);

    protected override void Build(UiBuilder ui) =>
        ui.Paper(
            620,
            420,
            "POPUP_PET_EXHAUSTED",
            paper =>
            {
                paper.Icon("icons/delver", Place.Top(52, 128, 128)).WearsItsCoat();
                _bodyText = paper.Label("", Styles.Body, Place.Fill(48, 188, 48, 120), Align.Center);
                paper.Brass("GUI247", Place.BottomLeft(36, 28, 262, 80), GoToMapButtonClick, "icons/map");
                paper.Brass("PET_HERE", Place.BottomRight(36, 28, 262, 80), CallButtonClick, main: true);
            },
            OnClosePopup
        );

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        var model = Context.GameModelContext;
        _bodyText.Tags = false; // players think of every name
        var island = Elsewhere;
        string? place = island == null ? null : model.Definitions.GetMapIslandDefinition(island.MapIslandDefinitionId)!.LocationNameLocaKey;
        LocalizationBehaviour.Handle(
            _bodyText,
            "GUI248",
            model.PetModelReadOnly.GetCallName(),
            place == null ? "" : LocalizationProvider.Translate(place),
            island?.LtfCount ?? 0
        );
    }

    private void GoToMapButtonClick()
    {
        OnClosePopup();
        Context.MapManager.Sought = Elsewhere?.MapIslandDefinitionId;
        Context.LoadMap();
    }

    /// <summary>It comes at once; if it still has to rest, its button says how long.</summary>
    private void CallButtonClick()
    {
        OnClosePopup();
        if (
            Elsewhere is { } island
            && Context.Do(new PetEndLtfInput(island.MapIslandDefinitionId))
            && Context.GameModelContext.PetModelReadOnly.GetCooldownSecondsLeft() == 0
        )
            LastTileFinderButtonBehaviour.SendOut();
    }
}
