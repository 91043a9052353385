/*
 * Presses random buttons in the camp's popups and checks that the player's records survive leaving
 * and coming back. Each round makes sixty presses, waits until everything is sent, takes the
 * records as text, reopens the game and compares. Rounds alternate between a killed game and an
 * ordinary reopening. The seed determines the random choices, and _story collects them for the
 * message of a failure.
 */
using System.Text.RegularExpressions;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Spirits;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Facilities;
using Quarrymoor.Ui.Laboratory;
using Quarrymoor.Ui.Museum;
using Quarrymoor.Ui.Spirits;
using Xunit;

namespace Quarrymoor.Scenes.Camp;

/// <summary>
/// Somebody rich presses whatever can be pressed in the houses of the camp, quickly or slowly, leaves in the middle of it, and is gone now
/// and then. What they come back to is what they had.
/// </summary>
public sealed class CampAtRandomTests
{
    private static readonly Type[] Houses =
    [
        typeof(EnergyTankPopupBehaviour),
        typeof(SpiritSummoningPopupBehaviour),
        typeof(FacilitiesCapacityPopupBehaviour),
        typeof(FacilitiesRegenerationPopupBehaviour),
        typeof(LaboratoryPopupBehaviour),
        typeof(MuseumPopupBehaviour),
    ];
    /// <summary>
    /// Keys of the player data that are compared. The materials are added to them separately,
    /// without energy.
    /// </summary>
    private static readonly string[] Kept = ["spirit", "energy_tank", "facility", "facility_slot", "laboratory_slot", "artifact"];

    private readonly List<string> _story = [];

    [Theory, InlineData(1), InlineData(2)]
    public void WhateverIsPressedInTheHousesIsKept(int seed)
    {
        // Choices and waiting times come from this one generator, so an additional draw anywhere
        // shifts all that follow it.
        var random = new Random(seed);
        var play = new Playing(content: RichYard.Folder);
        try
        {
            play.Enter();
            SpiritsDemonstration.TakeAllLevels(play);
            for (int round = 0; round < 4; round++)
            {
                for (int i = 0; i < 60; i++)
                    Press(play, random);
                play.Run.Run(.5);
                // Must come before the records are taken: what has not been sent yet could be
                // missing after a kill, and the comparison would fail for that reason alone.
                play.Run.RunUntil(() => play.Main.ThornBackend.IsEverythingSent);
                // Records sorts its entries, so their order does not matter, and cuts the time of
                // day out of dates: "2030-05-01T10:11:12Z" becomes "2030-05-01". Materials with
                // amount 0 are left out.
                string here = Records(play);
                var next = round % 2 == 0 ? play.ReopenAfterAKill() : play.Reopen();
                // After a kill the old game is disposed only once its successor exists. The
                // variable then moves on, so that the finally block disposes the latest one.
                if (round % 2 == 0)
                    play.Dispose();
                play = next;
                play.Enter();
                Assert.True(here == Records(play), $"{string.Join(", ", _story)}\nhere:  {here}\nthere: {Records(play)}");
            }
        }
        finally
        {
            play.Dispose();
        }
    }

    private void Press(Playing play, Random random)
    {
        var popups = play.Presentation.PopupManager;
        // Without an open popup the list is empty, just as when none of its buttons can be
        // pressed; either way a house is opened next.
        var buttons = popups.GetActualInstance()?.Object.AllBelow<Button>().FindAll(static b => b.Interactable) ?? [];
        if (buttons.Count == 0)
        {
            var house = Houses[random.Next(Houses.Length)];
            _story.Add(house.Name);
            // Posted to the host instead of called here, so the popup opens when the host works
            // through its continuations.
            play.Host.Continuations.Post(_ => popups.Open(house), null);
        }
        else if (random.Next(12) == 0)
        {
            // Reached about once in twelve presses, and only while there is a button that could be
            // pressed instead.
            _story.Add("escape");
            play.Run.Press(Key.Escape);
        }
        else
        {
            var button = buttons[random.Next(buttons.Count)];
            _story.Add(button.Object.Name);
            play.Run.Tap(button.Rect.Center);
        }
        // The short waits let the next press fall into whatever the last one started, while the
        // long ones give it time to finish.
        play.Run.Run(
            random.Next(4) switch
            {
                0 => .05,
                1 => .3,
                2 => 1,
                _ => 2.5,
            }
        );
    }

    /// <summary>Energy and times come from clocks that are not quite the same.</summary>
    private static string Records(Playing play) =>
        string.Join(
            '\n',
            play.Presentation.GameModelContext.GetPlayerData()
                .Where(static r => Kept.Contains(r.Key))
                .OrderBy(static r => r.Key)
                .Select(static r =>
                    Regex.Replace(System.Text.Json.JsonSerializer.Serialize(r.Value, r.Value.GetType(), Json.Options), @"T[\d:]+Z", "")
                )
                .Append(
                    string.Join(
                        ", ",
                        play.Presentation.GameModelContext.MaterialsModelReadOnly.GetAllMaterials()
                            .Where(static m => m.Id != (int)MaterialIdEnum.ENERGY && m.Amount > 0)
                            .Select(static m => $"{m.Amount} of {m.Id}")
                            .Order()
                    )
                )
        );
}
