/*
 * Holds the list of artifacts and the detail of one artifact on the same page and shows one at a
 * time. Opening starts at the list, and a tap on a card leads to the detail through
 * OpenDetailScreen. Which of the two is active is also the only record of where the player is, and
 * closing goes by it.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Museum;

/// <summary>The cabinet: all artifacts of a chapter behind glass, and one of them with its parts.</summary>
public sealed class MuseumPopupBehaviour : HousePopup
{
    private ArtifactsListHolderBehaviour _artifactListHolder = null!;
    private ArtifactDetailHolderBehaviour _artifactDetailHolder = null!;

    protected override void Build(UiBuilder ui)
    {
        ui.Page("POPUP_MUSEUM", OnCloseButtonClick, page =>
        {
            // The list is handed the method and calls it only on a tap, so the detail may be built
            // after it.
            page.Box("List", Place.Fill(), list => _artifactListHolder = ArtifactsListHolderBehaviour.Build(list, OpenDetailScreen));
            page.Box("Detail", Place.Fill(), detail => _artifactDetailHolder = ArtifactDetailHolderBehaviour.Build(detail));
        });
        Counters = ui.HouseCounters((MaterialIdEnum.GEM, Resource.Lampstones), (MaterialIdEnum.FAME, Resource.Word));
    }

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        _artifactListHolder.ShowChapter();
        Show(isDetail: false);
    }

    public void OpenDetailScreen(MuseumSlotId slotId)
    {
        Show(isDetail: true);
        _artifactDetailHolder.Init(slotId);
    }

    private void Show(bool isDetail) => (_artifactListHolder.Object.Active, _artifactDetailHolder.Object.Active) = (!isDetail, isDetail);

    /// <summary>From one artifact back to all of them, and from there out.</summary>
    public void OnCloseButtonClick()
    {
        if (_artifactListHolder.Object.Active)
            OnClosePopup();
        else
        {
            // Cards hear of collected parts only while enabled, so they are built anew before the
            // list is seen again.
            _artifactListHolder.UpdateArtifactsList();
            Show(isDetail: false);
        }
    }

    public override void OnBackButtonPressed() => OnCloseButtonClick();
}
