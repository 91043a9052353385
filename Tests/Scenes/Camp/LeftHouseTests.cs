/*
 * Plays one game through a table of visits: open a popup, act in it, close it almost at once,
 * leave for the map, then open the same popup again and look for a text that proves the result.
 * One run and one model serve the whole table, so the order of its rows matters. The woodpile site
 * has to be bought before a log stack can be put on it, and that stack is there to be tapped in
 * the row after. Commands go straight to the model, taps go through the screen.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Player;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Facilities;
using Quarrymoor.Ui.Laboratory;
using Quarrymoor.Ui.Spirits;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Popups;
using Xunit;
using static Quarrymoor.Model.GameModelContext;

namespace Quarrymoor.Scenes.Camp;

/// <summary>In each house something is bought or made, and the player is on the way to the map before it was seen.</summary>
public sealed class LeftHouseTests
{
    [Fact]
    public void WhateverIsLeftForTheMapIsWholeAtTheNextVisit()
    {
        using var play = new Playing(content: RichYard.Folder);
        play.Enter();
        var (run, popups, model) = (play.Run, play.Presentation.PopupManager, play.Presentation.GameModelContext);
        void Do(ICommandInputData command) => model.Process(command, CommandProcessorType.Server);
        while (model.PlayerModelReadOnly.Level < 12)
            Do(new PlayerLevelUpInput());
        run.Run(2);
        popups.CloseAll();
        Do(new FacilityPurchaseInput(new(5)));
        void Key(string key) => run.Tap(LocalizationProvider.Translate(key));
        // Finds things that have a scene name but no text to tap. Several objects may share a
        // name, so the first one active in the tree is taken; if none is active, the lookup gives
        // null and the test stops here.
        void Named(string name) =>
            run.Tap(((RectTransform)new ReferencableSceneObject(name).GetValues().Find(static o => o.ActiveInTree)!.Transform).Center);

        foreach (
            var (house, act, seen) in new (Type, Action, string)[]
            {
                (typeof(SpiritSummoningPopupBehaviour), () => run.Tap("40"), "BOX_TIN_LANTERN"),
                (typeof(EnergyTankPopupBehaviour), () => Named("kiln_place"), "KILN_ALL_SPIRITS"),
                (
                    typeof(EnergyTankPopupBehaviour),
                    () =>
                    {
                        foreach (string step in new[] { "kiln_add", "kiln_spirit" })
                        {
                            // Named looks its object up at the moment of the call, so each step
                            // gets 1.3 seconds for the next object to become active.
                            Named(step);
                            run.Run(1.3);
                        }
                        Named("kiln_put");
                    },
                    "KILN_ALL_SPIRITS"
                ),
                (typeof(FacilitiesCapacityPopupBehaviour), () => Named("woodpile_site"), "FACILITY_EMPTY"),
                (typeof(FacilitiesCapacityPopupBehaviour), () => Key("FACILITY_PUT"), "FACILITY_LOG_STACK"),
                (
                    typeof(FacilitiesCapacityPopupBehaviour),
                    () =>
                    {
                        Key("FACILITY_LOG_STACK");
                        run.Run(.5);
                        Key("GUI291");
                    },
                    "FACILITY_PUT"
                ),
                (typeof(LaboratoryPopupBehaviour), () => Key("KETTLE_BREW"), "KETTLE_NEXT"),
            }
        )
        {
            popups.Open(house);
            run.Run(1);
            act();
            // The popup goes a tenth of a second after the act. A result that needed the popup to
            // stay open would be missing at the second visit.
            run.Run(.1);
            popups.CloseAll();
            run.Run(.1);
            play.Presentation.LoadMap();
            // Waits for the loading popup to come before waiting for it to go. The second wait
            // alone could be over at once, before loading had begun.
            run.RunUntil(() => play.Has<LoadingPopupBehaviour>());
            run.RunUntil(() => !play.Has<LoadingPopupBehaviour>(), 20);
            run.Run(1);
            popups.CloseAll();
            run.Run(1);
            popups.Open(house);
            run.Run(1);
            run.Shown(LocalizationProvider.Translate(seen));
        }
        // Amounts are summed, so an entry with amount 0 does no harm. With the used slot below,
        // this shows that the spirit is in the kiln and not in hand as well.
        Assert.Equal(0, model.SpiritsModelReadOnly.GetAll().Sum(static s => s.Amount));
        Assert.True(model.EnergyTankModelReadOnly.HasAnyUsedSlot());
    }
}
