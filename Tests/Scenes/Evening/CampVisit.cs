using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Camp;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Scenes.Evening;

/// <summary>What somebody does in the camp who has a little of everything in the bag: look where a window is lit, and spend.</summary>
internal sealed class CampVisit(Playing game, Person me, Action<string> show)
{
    private readonly HashSet<string> _seen = [];

    private GameModelContext Model => game.Presentation.GameModelContext;
    private PopupBehaviour? House => game.Presentation.PopupManager.GetActualInstance();
    private int Tallies => Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS);

    public void Go()
    {
        me.Press("GUI307");
        me.Until(() => game.Host.Get<SceneList>().IsLoaded(SceneLoader.SceneName.CampScene) && !game.Has<LoadingPopupBehaviour>());
        me.Pass(3);
        show("camp");
        me.Settle();                                            // whoever has something to teach does it now
        Visit<NoticeBoardBuildingBehaviour>(ReadBoard);
        Visit<MuseumBuildingBehaviour>(static () => { }, onlyIfLit: true);
        Visit<LaboratoryBuildingBehaviour>(Brew, onlyIfLit: true);
        for (int i = 0; i < 4 && CanHouseSomebody; i++)
        {
            Visit<SpiritSummoningBuildingBehaviour>(OpenLantern);
            Visit<EnergyTankBuildingBehaviour>(PlaceSomebody);
        }
        if (CanBuild(FacilityTypeEnum.Regen)) Visit<EnergyRechargeBuildingBehaviour>(() => Build("well", FacilityTypeEnum.Regen));
        if (CanBuild(FacilityTypeEnum.Capacity)) Visit<EnergyCapacityBuildingBehaviour>(() => Build("woodpile", FacilityTypeEnum.Capacity));
        me.Press("GUI311");
        me.Until(() => me.View != null && game.Stands && !game.Has<LoadingPopupBehaviour>());
        me.Settle();
    }

    /// <summary>A house that is open has a bubble over it.</summary>
    private void Visit<T>(Action inside, bool onlyIfLit = false) where T : CampBaseBuildingBehaviour
    {
        if (game.Presentation.MarkerManager.GetMarkers<CampBuildingMarkerBehaviour>().Find(static m => m.Building is T) is not { } bubble
            || onlyIfLit && !bubble.Building.Model.Waits) return;
        me.Tap(bubble.Object.GetBelow<Button>()!.Object);
        me.Until(() => House != null);
        me.Pass(1);
        inside();
        if (_seen.Add(typeof(T).Name)) show(typeof(T).Name.Replace("BuildingBehaviour", ""));
        me.Settle();                                            // closes it
    }

    private void ReadBoard()
    {
        foreach (string tab in (string[])["BOARD_TASKS", "BOARD_CALENDAR", "BOARD_HONOURS"])
        {
            if (Person.Button(House!.Object, tab) is not { } side) continue;
            me.Tap(side);
            me.Pass(.5);
            for (int i = 0; i < 8 && Person.Button(House!.Object, "TAKE_IT") is { } take; i++)
            {
                me.Tap(take);
                me.Pass(1.5);
                if (i == 5) show("board stuck");
            }
        }
    }

    private void Brew()
    {
        if (!Model.LaboratorySlotModelReadOnly.GetSlots().Any(s => !Model.LaboratorySlotModelReadOnly.IsLockedByLevel(s)
            && !Model.LaboratorySlotModelReadOnly.IsLockedByTime(s) && Model.MaterialsModelReadOnly.HasEnough(s.Resources))) return;
        me.Press("KETTLE_BREW");
        me.Pass(4);
    }

    private bool CanHouseSomebody => Tallies >= 40 && (Model.EnergyTankModelReadOnly.HasAnyFreeSlot()
        || Model.EnergyTankModelReadOnly.GetBuyableSpiritSlot() is { } place && Tallies >= 100);

    private void OpenLantern()
    {
        me.TryPress("spirit_box_tin");
        me.TryPress("spirit_box_buy");
        me.Pass(6);
    }

    private void PlaceSomebody()
    {
        if (!Model.EnergyTankModelReadOnly.HasAnyFreeSlot()) me.TryPress("kiln_place");
        foreach (string step in (string[])["kiln_add", "kiln_spirit", "kiln_put"])
        {
            me.Pass(1);
            me.TryPress(step);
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
        string what = Model.Definitions.Get<FacilityDefinition>().Last(f => f.Type == type && f.FromLevel <= Model.PlayerModelReadOnly.Level
            && Model.MaterialsModelReadOnly.HasEnough(f.PurchasePrice!.Value)).FacilitySprite.Replace("art/", "shop_");
        foreach (string step in (string[])[$"{house}_site", $"{house}_shop", what, "shop_buy"])
        {
            me.TryPress(step);
            me.Pass(2);
        }
        me.Pass(4);
    }
}
