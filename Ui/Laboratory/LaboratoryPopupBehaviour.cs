/*
 * Builds one kettle view for each laboratory slot definition and fills the views whenever the
 * popup opens. Build only lays out empty views and keeps them in a list. OnOpenPopup then hands
 * each its slot id, upon which the view reads the model and begins to listen.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Laboratory;

/// <summary>The kettle house: each kettle makes one thing out of others, and then thinks for a while.</summary>
public sealed class LaboratoryPopupBehaviour : HousePopup
{
    private readonly List<LaboratorySlotBehaviour> _laboratorySlots = [];

    protected override void Build(UiBuilder ui)
    {
        ui.Page("POPUP_LABORATORY", OnClosePopup, page => page.Wall("copper", Place.At(20, 20, 1192, 584), wall =>
                {
                    for (int i = 0; i < Context.GameModelContext.Definitions.Get<LaboratorySlotDefinition>().Count; i++)
                        _laboratorySlots.Add(
                            LaboratorySlotBehaviour.Build(wall, Place.At(24 + 394 * i, 178, 356, 378), Place.At(20, 24 + 364 * i, 608, 340))
                        );
                })
                .Tall(Place.At(20, 20, 648, 1108)));
        Counters = ui.HouseCounters((MaterialIdEnum.ENERGY, Resource.Lunch), (MaterialIdEnum.COINS, Resource.Tallies));
    }

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        // The list counts from 0 and the slot ids from 1, so the view at index 0 shows slot 1.
        for (int i = 0; i < _laboratorySlots.Count; i++)
            _laboratorySlots[i].Init(new(i + 1));
        Context.LaboratorySlotManager.SetSeenSlots();
    }
}
