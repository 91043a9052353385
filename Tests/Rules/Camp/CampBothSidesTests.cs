/*
 * Runs camp commands through a test client against a started backend and checks that the client
 * ends with the same state that a fresh login gets. The random test draws commands from Ideas,
 * lets the client carry them out, moves the backend's clock on, and calls Compare at the end of
 * each day. Compare logs the same device in a second time and sets the records of both clients
 * side by side, after Plain has blanked what may differ. The other test changes the content
 * between two sessions and looks at the energy bar of the second.
 */
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Gifts;
using Quarrymoor.Model.Museum;
using Quarrymoor.Model.Pet;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.Model.Values;
using Quarrymoor.Rules.Backend;
using Quarrymoor.Rules.Player;
using Xunit;

namespace Quarrymoor.Rules.Camp;

/// <summary>Somebody rich does whatever comes to mind in the camp for some days; game and backend must end with the same.</summary>
public sealed class CampBothSidesTests
{
    /// <summary>
    /// A level up is tried only with at least this much XP in hand; with 229 the idea is passed
    /// over and nothing is run.
    /// </summary>
    private const int MostForALevel = 230;

    /// <summary>
    /// The upper bound of Next is exclusive: Next(1, 7) gives 1 to 6, and a pet's name gets 0 to 12
    /// letters. A seed picks ideas by their position, so adding, removing or moving one changes
    /// what the seeds play. Each entry has an input type of its own, which the count at the end of
    /// the random test relies on.
    /// </summary>
    private static readonly Func<Random, ICommandInputData>[] Ideas =
    [
        static r => new SpiritBoxPurchaseSpiritInput(new(r.Next(1, 7))),
        static r => new SpiritDustInput(new(r.Next(1, 41))),
        static r => new EnergyTankPurchaseSlotInput(r.Next(1, 13)),
        static r => new EnergyTankAddSpiritToSlotInput(new(r.Next(1, 41)), r.Next(1, 13)),
        static r => new EnergyTankRemoveSpiritFromSlotInput(new(r.Next(1, 41)), r.Next(1, 13)),
        static r => new FacilityPurchaseInput(new(r.Next(1, 9))),
        static r => new FacilitySellInput(new(r.Next(1, 9))),
        static r => new FacilitySlotUnlockByGemsInput(new(r.Next(1, 9))),
        static r => new FacilitySlotUnlockByMaterialsInput(new(r.Next(1, 9))),
        static r => new FacilitySlotPlaceFacilityInput(new(r.Next(1, 9)), new(r.Next(1, 9))),
        static r => new FacilitySlotRemoveFacilityInput(new(r.Next(1, 9))),
        static r => new LaboratoryCollectRecipeInput(new(r.Next(1, 4))),
        static r => new LaboratoryPresentRecipeInput(new(r.Next(1, 4))),
        static r => new OutOfEnergyClaimRewardsInput(r.Next(1, 5)),
        static _ => new ArtifactCollectInputData(new(1)),
        static _ => new TutorialSequenceCompleteInput(new("first_spirit")),
        static _ => new PlayerLevelUpInput(),
        static r => new PetPurchaseSkinInput(new(r.Next(1, 7))),
        static r => new PetActivateSkinInput(new(r.Next(1, 7))),
        static r => new BasicShopOfferInput(r.Next(1, 14)),
        static r => new PetRenameInput(new string('u', r.Next(0, 13))),
    ];

    /// <summary>
    /// The numbers of the game were changed: whoever comes back has the box that a new player would have, with the same spirit.
    /// </summary>
    [Fact]
    public async Task TheLunchBoxFollowsTheNumbers()
    {
        // The seed makes the box give the same spirit in each run.
        await using var backend = new TestBackend { Draw = new Random(1).Next };
        await backend.Start();
        int spirit;
        using (var client = new TestClient(backend.Server.ApiUrl, "device").Play())
        {
            Assert.True(client.Run(new SpiritBoxPurchaseSpiritInput(new(3)))); // for lampstones, which everybody begins with
            client.Settle();
            // Which spirit came out was left to Draw, so its id is read from the model.
            var guest = client.Model.SpiritsModelReadOnly.GetAll().First().DefinitionId;
            Assert.True(client.Run(new EnergyTankPurchaseSlotInput(1)));
            Assert.True(client.Run(new EnergyTankAddSpiritToSlotInput(guest, 1)));
            client.Settle();
            // Read before the content changes: the sum at the end adds the 5 itself.
            spirit = client.Model.Definitions.GetSpiritDefinition(guest)!.EnergyCapacity;
        }
        backend.ChangeContent(
            """
            UPDATE game_settings SET value = '70' WHERE name = 'default_energy_capacity';
            UPDATE game_settings SET value = '9' WHERE name = 'default_energy_regeneration';
            UPDATE spirit SET energy_capacity = energy_capacity + 5, energy_regeneration = 4
            """
        );
        await backend.Restart();
        using var again = new TestClient(backend.Server.ApiUrl, "device").Play();
        var box = again.Model.EnergyBarModelReadOnly;
        // One spirit sits in the tank, so its numbers count once: with a capacity of 3 before the
        // change, the box would hold 70 + 3 + 5 = 78 and regain 9 + 4 = 13.
        Assert.Equal((70 + spirit + 5, 9 + 4), (box.GetCapacity(), box.GetRegenerationRatePerHour()));
    }

    /// <summary>
    /// The seed feeds two separate generators, one for the backend's draws and one for the ideas,
    /// so the number of draws on one side does not shift the other.
    /// </summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(5), InlineData(8)]
    public async Task WhateverIsDoneInTheCampBothSidesAgree(int seed)
    {
        var time = new SetTime();
        await using var backend = new TestBackend { Clock = time, Draw = new Random(seed).Next };
        // Pairs of material and amount, generous enough that commands seldom fail for want of
        // means.
        var rich = new JsonArray([
            .. new[]
            {
                (1, 1500),
                (2, 200),
                (3, 5000),
                (5, 400),
                (8, 30),
                (9, 30),
                (10, 30),
                (10002, 9000),
                (101, 20),
                (102, 20),
                (103, 20),
                (104, 20),
                (105, 20),
                (106, 20),
            }.Select(static m =>
                (JsonNode)
                    new JsonObject
                    {
                        ["Id"] = 1,
                        ["Value"] = m.Item1,
                        ["Amount"] = m.Item2,
                    }
            ),
        ]);
        // Must come before the first login, as the player begins with these rewards. With two
        // dollar signs only double braces are filled in, and the single ones stay part of the
        // JSON.
        backend.ChangeContent($$"""UPDATE game_start SET rewards = '{"Items":{{rich.ToJsonString()}}}'; DELETE FROM camp_unlock""");
        await backend.Start();
        var (random, done) = (new Random(seed), new HashSet<Type>());
        for (int day = 0; day < 6; day++)
        {
            using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
            // A code works once, whatever its case. The two calls run from left to right, so the
            // second meets a code that is already used.
            if (day == 1)
                Assert.Equal([true, false], [Redeem(client, "Tuesday"), Redeem(client, "TUESDAY")]);
            // Eight rounds of three hours make the 24 hours of a day.
            for (int round = 0; round < 8; round++)
            {
                for (int i = 0; i < 40; i++)
                {
                    // The idea is drawn before the check for XP, so one that is passed over still
                    // uses up one of the 40 tries.
                    var idea = Ideas[random.Next(Ideas.Length)](random);
                    if (
                        idea is PlayerLevelUpInput
                        && client.Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.XP) < MostForALevel
                    )
                        continue;
                    // False is no failure here: the client has refused the command by its own
                    // rules.
                    if (client.Run(idea))
                        done.Add(idea.GetType());
                }
                // Copied first, because claiming changes the list that is being walked.
                foreach (var gift in client.Model.GiftModelReadOnly.GetGifts().ToArray())
                    client.Run(new GiftClaimInput(gift.Id));
                // Settled before the clock jumps, so that this round's commands are not still open
                // three hours later.
                client.Settle();
                time.Now = time.Now.AddHours(3);
                client.Backend.ForceHeartbeat();
                client.Settle();
            }
            Compare(backend, client, $"day {day}");
        }
        // Whatever the client accepted, the backend must have accepted too.
        Assert.DoesNotContain(backend.Log.Lines, static l => l.Contains("refused") || l.Contains("failed"));
        // This one may not be among the three ideas that are allowed never to succeed.
        Assert.Contains(typeof(BasicShopOfferInput), done);
        Assert.InRange(done.Count, Ideas.Length - 3, Ideas.Length); // nearly every idea has worked some time
    }

    /// <summary>The player starts anew, and must find what they had.</summary>
    internal static void Compare(TestBackend backend, TestClient client, string when, string? except = null)
    {
        // Taken before the second login, which may itself change something on the backend.
        var ours = client.Records();
        using var again = new TestClient(backend.Server.ApiUrl, "device").Play();
        static int Energy(TestClient of) => of.Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY);
        // Plain sets energy to 0, so it is compared here, with one unit of room either way.
        Assert.InRange(Energy(again) - Energy(client), -1, 1);
        // The message is built for each record, also when nothing differs, so the one named by
        // except is still looked up and parsed on both sides.
        foreach (var (name, json) in again.Records())
            Assert.True(
                name == except || Plain(ours[name]) == Plain(json),
                $"{name}, {when}\nhere:  {Plain(ours[name])}\nthere: {Plain(json)}"
            );
    }

    /// <summary>
    /// Sent past Run, so the answer has to be handed to the client here, or it would not learn what
    /// the code brought.
    /// </summary>
    private static bool Redeem(TestClient client, string code)
    {
        var answer = client.Do(() => client.Backend.SendApiCommandAsync<CommandResponseData>(new GiftRedeemInput(code)));
        if (answer.Success)
            client.Backend.HandleResponseData(answer);
        return answer.Success;
    }

    /// <summary>Energy grows with a clock that is not quite the same on both sides; times are compared by their hours.</summary>
    internal static string Plain(string json)
    {
        // The record must be a JSON object; its fields are looked up by name, and those it lacks
        // are skipped.
        var record = JsonNode.Parse(json)!;
        if (record["Materials"] is JsonArray materials)
            foreach (var m in materials)
                if ((int)m!["MaterialDefinitionId"]! == (int)MaterialIdEnum.ENERGY)
                    m["Amount"] = 0;
        // The second login in Compare counts as well. The check for null keeps the field from
        // being added to records without it.
        if (record["LoginCount"] != null)
            record["LoginCount"] = 0;
        if (record["LastGeneratedAt"] != null)
            record["LastGeneratedAt"] = record["Fraction"] = null;
        // only the backend writes when something was seen
        foreach (var seen in record["UiSeenEvents"] as JsonArray ?? [])
            seen!["RecordedAt"] = null;
        // "T21:14:07Z" becomes "T21", while the date before it stays.
        return Regex.Replace(record.ToJsonString(), @"(T\d\d):\d\d:\d\dZ", "$1");
    }
}
