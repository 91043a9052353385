/*
 * Plays short stories, written as words with numbers, in a game without a backend and checks what
 * each step answers, costs and tells. InCamp builds the game from a fixed beginning and the small
 * Tables. Live then walks through the story: some words change the models directly, the others are
 * looked up in Inputs and run as commands, each giving + or -. One test compares these answers
 * with the coins and energy bar at the end, the other collects the events that were raised on the
 * way.
 */
using Quarrymoor.Model;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Gifts;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Museum;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.Model.Values;
using Quarrymoor.Rules.Player;
using Xunit;
using static Quarrymoor.Model.Values.MaterialIdEnum;

namespace Quarrymoor.Rules.Camp;

/// <summary>What the houses of the camp do and refuse, with 100 coins, 1 gem and one tuft of wool in hand.</summary>
public sealed class CampCommandTests
{
    /// <summary>
    /// Just enough rows to have, for most houses, one thing that works and one that is refused: too
    /// dear, from level 5 while the player has level 1, from another act, or without a price. The
    /// expected ends are worked out from these numbers, so changing one changes the stories that
    /// use it. For instance, box 1 costs 40 coins: two leave 20 of the 100, and the third is
    /// refused.
    /// </summary>
    private static readonly (string, string)[] Tables =
    [
        (
            "spirit",
            "- { id: 1, rarity: 1, energy_capacity: 3, energy_regeneration: 1, dusting_rewards: 5 coins }\n- { id: 2, rarity: 1, energy_capacity: 5, energy_regeneration: 2 }"
        ),
        ("spirit_box", "- { id: 1, act_id: 1, price: 40 coins }\n- { id: 2, act_id: 2, price: 1 coins }"),
        ("energy_tank_slot", "- { id: 1, price: 10 coins }\n- { id: 2, price: 10 coins, unlock_fame: 15 }\n- { id: 3, price: 500 coins }"),
        (
            "facility",
            """
            - { id: 1, type: Regen, amount: 2, max_amount: 2, purchase_price: 30 coins }
            - { id: 2, type: Capacity, amount: 6, max_amount: 1, purchase_price: 30 coins }
            - { id: 3, type: Regen, amount: 9, max_amount: 1, purchase_price: 1 coins, from_level: 5 }
            """
        ),
        ("facility_building_slot", "- { id: 1, type: Regen }\n- { id: 2, type: Capacity }\n- { id: 3, type: Regen }"),
        (
            "facility_building_slot_price",
            """
            - { id: 1, facility_building_slot_id: 1, min_level: 1, max_level: 9, gem_price: 1 gem, material_price: 1 wool }
            - { id: 2, facility_building_slot_id: 2, min_level: 1, max_level: 9, material_price: 1 wool }
            - { id: 3, facility_building_slot_id: 3, min_level: 5, max_level: 9, material_price: 1 wool }
            """
        ),
        ("laboratory_slot", "- { id: 1, min_level: 1, max_level: 9 }\n- { id: 2, min_level: 5, max_level: 9 }"),
        ("artifact", "- { id: 1, reward: 50 coins }\n- { id: 2, reward: 50 coins }"),
        ("artifact_part", "- { id: 1, artifact_id: 1 }\n- { id: 2, artifact_id: 1 }"),
        ("tutorial_sequence", "- { id: first, tutorial_id: 1, reward: 5 coins }"),
        (
            "offer_shop",
            """
            - { id: 1, offer_category_id: 7, price: 60 coins, reward: 5 coins }
            - { id: 2, offer_category_id: 7, reward: 5 coins }
            """
        ),
        ("out_of_energy_reward", "- { id: 1, reward: 20 energy }"),
        (
            "game_settings",
            "- { module: facility, name: sell_coin_amount, value: \"25\" }\n- { module: out_of_energy, name: daily_max_count, value: \"3\" }\n- { module: out_of_energy, name: cooldown_timer, value: \"600\" }"
        ),
    ];

    /// <summary>
    /// The first word of a step picks the command; its numbers come in the order of the story.
    /// "build 2 1" means house 2 on site 1, although the input wants the site first. An underscore
    /// marks a number that the command has no use for.
    /// </summary>
    private static readonly Dictionary<string, Func<int, int, ICommandInputData>> Inputs = new()
    {
        ["lantern"] = static (box, _) => new SpiritBoxPurchaseSpiritInput(new(box)),
        ["dust"] = static (spirit, _) => new SpiritDustInput(new(spirit)),
        ["slot"] = static (slot, _) => new EnergyTankPurchaseSlotInput(slot),
        ["warm"] = static (spirit, slot) => new EnergyTankAddSpiritToSlotInput(new(spirit), slot),
        ["free"] = static (spirit, slot) => new EnergyTankRemoveSpiritFromSlotInput(new(spirit), slot),
        ["buy"] = static (house, _) => new FacilityPurchaseInput(new(house)),
        ["sell"] = static (house, _) => new FacilitySellInput(new(house)),
        ["site"] = static (site, _) => new FacilitySlotUnlockByMaterialsInput(new(site)),
        ["gemsite"] = static (site, _) => new FacilitySlotUnlockByGemsInput(new(site)),
        ["build"] = static (house, site) => new FacilitySlotPlaceFacilityInput(new(site), new(house)),
        ["clear"] = static (site, _) => new FacilitySlotRemoveFacilityInput(new(site)),
        ["see"] = static (kettle, _) => new LaboratoryPresentRecipeInput(new(kettle)),
        ["brew"] = static (kettle, _) => new LaboratoryCollectRecipeInput(new(kettle)),
        ["artifact"] = static (artifact, _) => new ArtifactCollectInputData(new(artifact)),
        ["lesson"] = static (_, _) => new TutorialSequenceCompleteInput(new("first")),
        ["show"] = static (reward, _) => new OutOfEnergyClaimRewardsInput(reward),
        ["gift"] = static (gift, _) => new GiftClaimInput(new($"{gift}")),
        ["pack"] = static (pack, _) => new BasicShopOfferInput(pack),
    };

    /// <summary>
    /// "spirit 1", "part 1", "house 1", "word 1", "recipe 1" and "wait 10" (minutes) just happen; the rest are commands, answered with + or -.
    /// </summary>
    [Theory]
    [InlineData("lantern 1, lantern 1, lantern 1, lantern 2, lantern 9", "++---", "20 coins")]
    [InlineData("dust 1, spirit 1, dust 1, dust 1", "-+-", "105 coins")]
    [InlineData("slot 1, slot 1, slot 2, slot 3", "+---", "90 coins")]
    [InlineData("word 14, slot 2, word 1, slot 2", "-+", "90 coins")] // it opens for 15
    [InlineData("spirit 1, warm 1 1, slot 1, warm 2 1, warm 1 1, warm 1 1", "-+-+-", "90 coins, 63 lunch +31")]
    [InlineData(
        "slot 1, spirit 1, spirit 2, warm 1 1, warm 2 1, free 2 1, free 1 1, free 1 1, warm 2 1",
        "++--+-+",
        "90 coins, 65 lunch +32"
    )]
    [InlineData("buy 1, buy 1, buy 1, buy 3, buy 2", "++--+", "10 coins")]
    [InlineData("sell 1, house 1, sell 1, sell 1", "-+-", "125 coins")]
    [InlineData("site 1, site 1, gemsite 1, site 2, site 3, gemsite 2", "+-----", "100 coins")]
    [InlineData(
        "house 1, house 2, site 1, build 2 1, build 1 2, build 1 1, build 1 1, clear 1, clear 1, build 1 1",
        "+--+-+-+",
        "100 coins, 60 lunch +32"
    )]
    [InlineData("brew 1, brew 1, brew 2", "+--", "107 coins")]
    [InlineData(
        "artifact 1, part 1, artifact 1, part 2, artifact 1, artifact 1, part 1, part 2, artifact 1, artifact 2",
        "--+-+-",
        "200 coins"
    )]
    [InlineData("lesson, lesson", "+-", "105 coins")]
    [InlineData("show 1, show 1, wait 10, show 1, wait 10, show 1, wait 10, show 1, wait 900, show 1, show 2", "+-++-+-", "100 coins")]
    [InlineData("gift 1, gift 1, gift 2", "+--", "101 coins")]
    [InlineData("pack 2, pack 1, pack 1", "-+-", "45 coins")]
    public void EachHouseGivesOnceWhatItIsPaidFor(string story, string answers, string end)
    {
        using var game = InCamp();
        string given = Live(game, story);
        // Capacity and regeneration, not the lunch in hand. Spirit 1 in a slot turns 60 and +30
        // into 63 and +31, and house 1 on its site makes +32 of the +30.
        string bar =
            $", {game.Model.EnergyBarModelReadOnly.GetCapacity()} lunch +{game.Model.EnergyBarModelReadOnly.GetRegenerationRatePerHour()}";
        // The bar is named only when it differs from the beginning, so stories that leave it alone
        // give just their coins. Pack 1 shows the sum: 100 - 60 + 5 = 45, too little for a second
        // one.
        Assert.Equal((answers, end), (given, $"{game.Amount(COINS)} coins{(bar == ", 60 lunch +30" ? "" : bar)}"));
        // A refused command must not be sent, and what Live does to the models directly is not
        // counted either.
        Assert.Equal(answers.Count(static c => c == '+'), game.Sent.Count);
    }

    /// <summary>Screens and marks look again only when they are told.</summary>
    [Theory]
    [InlineData("see 1, brew 1, brew 1, recipe 1", "kettle kettle kettle")]
    [InlineData("spirit 1, slot 1, warm 1 1, free 1 1, free 1 1", "place 1 place 1 place 1")]
    [InlineData("site 1, site 1", "site 1")]
    public void EachChangeIsTold(string story, string changes)
    {
        using var game = InCamp();
        var told = new List<string>();
        // Registered before the story begins, so that its first change is heard as well.
        game.EventAggregator.Register<LaboratorySlotModel.LaboratorySlotChangedEvent>(_ => told.Add("kettle"));
        game.EventAggregator.Register<EnergyTankModel.ISlotChangedEvent>(e => told.Add($"place {e.SlotDefinitionId}"));
        game.EventAggregator.Register<FacilitySlotsModel.FacilitySlotUnlocked>(e => told.Add($"site {e.SlotId.Id}"));
        // The answers are dropped, as only the events matter here. In "site 1, site 1" the second
        // step is refused, and just one change may be told.
        Live(game, story);
        // These events wait until they are dispatched; without this call the list would still be
        // empty when it is compared.
        game.EventAggregator.DispatchAsyncEvents();
        Assert.Equal(changes, string.Join(' ', told));
    }

    /// <summary>
    /// Everything the stories count on: level 1, a full energy bar of 60, and a gift that brings 1
    /// coin. Both kettles hold a recipe, yet the second needs level 5, so "brew 2" is refused for
    /// all that.
    /// </summary>
    private static TestGame InCamp()
    {
        // Only stamps the energy bar; "wait" moves the game's own Time.
        var time = new SetTime();
        return new TestGame(
            new InitialData
            {
                ["player"] = new PlayerSessionData { Level = 1 },
                ["energy_bar"] = new EnergyBarSessionData
                {
                    Capacity = 60,
                    RegenerationRatePerHour = 30,
                    LastGeneratedAt = time.Now,
                },
                ["material"] = new MaterialsSessionData
                {
                    Materials = [Of(COINS, 100), Of(GEM, 1), Of((MaterialIdEnum)101, 1), Of(ENERGY, 60)],
                },
                ["gift"] = new GiftSessionData { Gifts = [new(new("1"), new(new ItemVO(COINS, 1)))] },
                ["laboratory_slot"] = new LaboratorySlotSessionData { Slots = [Kettle(1), Kettle(2)] },
            },
            Tables
        );
    }

    /// <returns>the answers</returns>
    private static string Live(TestGame game, string story)
    {
        string given = "";
        // Steps are parted by a comma and one blank, words by one blank, so further blanks would
        // shift the numbers.
        foreach (string[] words in story.Split(", ").Select(static s => s.Split(' ')))
        {
            // A missing number counts as 0, so "lesson" needs none. Anything else that is not a
            // whole number throws.
            var (first, second) = (int.Parse(words.ElementAtOrDefault(1) ?? "0"), int.Parse(words.ElementAtOrDefault(2) ?? "0"));
            switch (words[0])
            {
                // The words up to "wait" bypass the commands: they cost nothing, are not checked
                // by a house and add no answer. So "dust 1, spirit 1, dust 1" gives only "-+".
                case "spirit":
                    game.Model.SpiritsModel.AddSpirit(new(first), 1);
                    break;
                // An artifact needs both its parts and uses them up, which is why the story has to
                // bring them again before the second 50 coins.
                case "part":
                    game.Model.ArtifactsModel.AddArtifactPart(new(first), 1);
                    break;
                case "house":
                    game.Model.FacilitiesModel.AddFacility(new(first));
                    break;
                // Adds FAME. Slot 2 opens at 15, so 14 is refused and one more is enough.
                case "word":
                    game.Model.MaterialsModel.AddMaterial(FAME, first, MaterialsSourceTypeEnum.QUEST);
                    break;
                // Puts the recipe of the beginning back into the kettle, which the screens must be
                // told as well.
                case "recipe":
                    game.Model.LaboratorySlotModel.SetSlot(Kettle(first));
                    break;
                // The cooldown of a show is 600 seconds, so "wait 10" just reaches it. A fourth
                // show is still refused, as three a day are the most, and "wait 900" is the 15
                // hours after which they count anew.
                case "wait":
                    game.Time.Now = game.Time.Now.AddMinutes(first);
                    break;
                default:
                    // A word that is neither a case above nor in Inputs throws, so a misspelt
                    // story cannot pass as a refusal.
                    given += game.Run(Inputs[words[0]](first, second)) ? "+" : "-";
                    break;
            }
        }
        return given;
    }

    /// <summary>
    /// The record keeps the material as a plain number, hence the cast.
    /// </summary>
    private static MaterialSessionData Of(MaterialIdEnum material, int amount) =>
        new() { MaterialDefinitionId = (int)material, Amount = amount };

    /// <summary>
    /// The same recipe for each kettle: it takes the one wool there is and pays 7 coins, so a
    /// single brew ends at 107.
    /// </summary>
    private static LaboratorySlotData Kettle(int id) =>
        new()
        {
            DefinitionId = new(id),
            Resources = new(new ItemVO((MaterialIdEnum)101, 1)),
            Rewards = new(new ItemVO(COINS, 7)),
        };
}
