/*
 * Plays one round through the camp by way of a person who taps, waits and settles popups. Each
 * house is entered through the bubble over it, handled by its own method while its popup is open,
 * and closed again before the next. Money and free places are read from the model before something
 * is bought, so a visit with an empty bag only looks around. The trip starts and ends with a
 * journey, and the caller may add something just before the way back.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Camp;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Scenes.Evening;

/// <summary>What somebody does in the camp who has a little of everything in the bag: look where a window is lit, and spend.</summary>
internal sealed class CampVisit(Playing game, Person me)
{
    /// <summary>
    /// These are read anew at each use, so a check after a purchase sees what is left.
    /// </summary>
    private GameModelContext Model => game.Presentation.GameModelContext;
    private PopupBehaviour? House => game.Presentation.PopupManager.GetActualInstance();
    private int Tallies => Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS);
    private int Lampstones => Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.GEM);

    /// <param name="andThen">what they do on the way back</param>
    public void Go(Action? andThen = null)
    {
        me.Travel("GUI307", () => game.Host.Get<SceneList>().IsLoaded(SceneLoader.SceneName.CampScene));
        me.Pass(4);
        me.Remember($"camp with {game.Presentation.MarkerManager.GetMarkers<CampBuildingMarkerBehaviour>().Count} houses");
        me.Settle(); // whoever has something to teach does it now
        Visit<NoticeBoardBuildingBehaviour>(ReadBoard);
        Visit<MuseumBuildingBehaviour>(static () => { }, onlyIfLit: true);
        Visit<LaboratoryBuildingBehaviour>(Brew, onlyIfLit: true);
        // Each round needs its own check, since the one before may have used up tallies or the
        // last place. Four rounds are the limit even for the rich.
        for (int i = 0; i < 4 && CanHouseSomebody; i++)
        {
            Visit<SpiritSummoningBuildingBehaviour>(OpenLantern);
            Visit<EnergyTankBuildingBehaviour>(PlaceSomebody);
        }
        if (CanBuild(FacilityTypeEnum.Regen))
            Visit<EnergyRechargeBuildingBehaviour>(() => Build("well", FacilityTypeEnum.Regen));
        if (CanBuild(FacilityTypeEnum.Capacity))
            Visit<EnergyCapacityBuildingBehaviour>(() => Build("woodpile", FacilityTypeEnum.Capacity));
        andThen?.Invoke();
        me.Travel("GUI311", () => me.View != null && game.Stands);
    }

    /// <summary>A house that is open has a bubble over it.</summary>
    private void Visit<T>(Action inside, bool onlyIfLit = false)
        where T : CampBaseBuildingBehaviour
    {
        // A house without a bubble, or one that must be lit and has nothing waiting, is passed by
        // without a word.
        if (
            game.Presentation.MarkerManager.GetMarkers<CampBuildingMarkerBehaviour>().Find(static m => m.Building is T) is not { } bubble
            || onlyIfLit && !bubble.Building.Model.Waits
        )
            return;
        me.Tap(bubble.Object.GetBelow<Button>()!.Object);
        // What is done inside relies on an open popup, so nothing starts before there is one.
        me.Until(() => House != null);
        me.Pass(1);
        inside();
        me.Settle(); // closes it
    }

    private void ReadBoard()
    {
        foreach (string tab in (string[])["BOARD_TASKS", "BOARD_CALENDAR", "BOARD_HONOURS"])
        {
            if (Person.Button(House!.Object, tab) is not { } side)
                continue;
            me.Tap(side);
            me.Pass(.5);
            // The button is looked up again after each tap, as taking something may change the
            // board; nine takings per tab are the most, so the loop ends even if the button stays.
            for (int i = 0; i < 9 && Person.Button(House!.Object, "TAKE_IT") is { } take; i++)
            {
                me.Tap(take);
                me.Pass(1.5);
            }
        }
    }

    private void Brew()
    {
        // One slot is enough, but it must be open by level and by time, and its ingredients must
        // be in the bag.
        if (
            !Model
                .LaboratorySlotModelReadOnly.GetSlots()
                .Any(s =>
                    !Model.LaboratorySlotModelReadOnly.IsLockedByLevel(s)
                    && !Model.LaboratorySlotModelReadOnly.IsLockedByTime(s)
                    && Model.MaterialsModelReadOnly.HasEnough(s.Resources)
                )
        )
            return;
        me.TryPress("KETTLE_BREW");
        me.Pass(4);
    }

    /// <summary>
    /// With 59 tallies nobody is housed, however many places are free. A place that can be bought
    /// counts too, because it is bought on the way in.
    /// </summary>
    private bool CanHouseSomebody =>
        Tallies >= 60 && (Model.EnergyTankModelReadOnly.HasAnyFreeSlot() || Model.EnergyTankModelReadOnly.GetBuyableSpiritSlot() != null);

    private void OpenLantern()
    {
        string[] dear = ["spirit_box_green", "spirit_box_glass"],
            cheap = ["spirit_box_brick", "spirit_box_tin"];
        // From 8 lampstones on the dear lanterns are tried, below that the cheap ones. The first
        // that can be pressed ends the search, so the order within the list is the preference.
        foreach (string lantern in Lampstones >= 8 ? dear : cheap)
            if (me.TryPressNamed(lantern))
                break;
        me.TryPressNamed("spirit_box_buy");
        me.Pass(6);
    }

    private void PlaceSomebody()
    {
        // Without a free slot one has to be bought before somebody can be put into it.
        if (!Model.EnergyTankModelReadOnly.HasAnyFreeSlot())
            me.TryPressNamed("kiln_place");
        foreach (string step in (string[])["kiln_add", "kiln_spirit", "kiln_put"])
        {
            me.Pass(1);
            me.TryPressNamed(step);
        }
        me.Pass(1);
    }

    private bool CanBuild(FacilityTypeEnum type)
    {
        Model.FacilitySlotsModelReadOnly.CheckFacilitySlots(type, out _, out bool canBuySite, out _, out _);
        return canBuySite && Tallies >= 40;
    }

    /// <summary>The best that can be paid.</summary>
    private void Build(string house, FacilityTypeEnum type)
    {
        // Last goes by the order of the definitions, so the latest one that fits type, level and
        // purse wins; if none fits, it throws. The sprite's name then gives the button: "art/x"
        // becomes "shop_x".
        string what = Model
            .Definitions.Get<FacilityDefinition>()
            .Last(f =>
                f.Type == type
                && f.FromLevel <= Model.PlayerModelReadOnly.Level
                && Model.MaterialsModelReadOnly.HasEnough(f.PurchasePrice!.Value)
            )
            .FacilitySprite.Replace("art/", "shop_");
        // Site, shop, article and purchase follow one another, with time between them for the next
        // button to appear. A step that cannot be pressed does not stop the others.
        foreach (string step in (string[])[$"{house}_site", $"{house}_shop", what, "shop_buy"])
        {
            me.TryPressNamed(step);
            me.Pass(2);
        }
        me.Pass(4);
    }
}
