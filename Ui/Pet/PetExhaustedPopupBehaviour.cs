/*
 * Tells the player by name that the delver has something to show elsewhere, and offers the way to
 * the map. The text is filled in at each opening, so a new name shows the next time. The button
 * closes the popup, notes the island to look for and loads the map.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Ui.Map;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Pet;

/// <summary>The delver has something to show elsewhere, in as many places as it can keep in mind.</summary>
public sealed class PetExhaustedPopupBehaviour : PlainPopup
{
    private Label _bodyText = null!;

    protected override void Build(UiBuilder ui) =>
        ui.Paper(
            620,
            420,
            "POPUP_PET_EXHAUSTED",
            paper =>
            {
                paper.Icon("icons/delver", Place.Top(52, 128, 128)).WearsItsCoat();
                _bodyText = paper.Label("", Styles.Body, Place.Fill(48, 188, 48, 120), Align.Center);
                paper.Brass("GUI247", Place.Bottom(28, 300, 80), GoToMapButtonClick, "icons/map", main: true);
            },
            OnClosePopup
        );

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        _bodyText.Tags = false; // players think of every name
        LocalizationBehaviour.Handle(_bodyText, "GUI248", Context.GameModelContext.PetModelReadOnly.GetCallName());
    }

    private void GoToMapButtonClick()
    {
        OnClosePopup();
        // Takes the first island with IsLtfActivated, or null if there is none. It is set before
        // LoadMap, so that the map can find it there when it loads.
        Context.MapManager.Sought = Context
            .GameModelContext.MapModelReadOnly.GetMapIslandsReadOnlyDatas()
            .Find(static island => island.IsLtfActivated)
            ?.MapIslandDefinitionId;
        Context.LoadMap();
    }
}
