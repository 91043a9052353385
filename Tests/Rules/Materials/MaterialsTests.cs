/*
 * Checks the player's materials: energy that comes back with time, prices, and rewards that are
 * spread over several models. The tests move game.Time by hand and read with game.Amount, which
 * first credits the energy for the time gone by; a reading is therefore a step of its own and not
 * just a look. Several tests depend on that, and one reads the stored data directly to get round
 * it.
 */
using Quarrymoor.Model;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Pet;
using Quarrymoor.Model.Values;
using Quarrymoor.Rules.Player;
using Xunit;
using static Quarrymoor.Model.Values.MaterialIdEnum;

namespace Quarrymoor.Rules.Materials;

public sealed class MaterialsTests
{
    /// <summary>
    /// The time is used only for the moment the bar last gave energy. The tests pass a new SetTime
    /// and not the one of the game, so both have to start at the same moment.
    /// </summary>
    private static InitialData Player(SetTime time, int energy, int rate, int capacity = 100) =>
        new()
        {
            ["material"] = new MaterialsSessionData { Materials = [new() { MaterialDefinitionId = (int)ENERGY, Amount = energy }] },
            ["energy_bar"] = new EnergyBarSessionData
            {
                Capacity = capacity,
                RegenerationRatePerHour = rate,
                LastGeneratedAt = time.Now,
            },
        };

    /// <summary>
    /// At 30 an hour a point takes 120 seconds. After 90 and 90 there are 180: one point is given
    /// and 60 seconds stay. With 61 more that is 121, just over the next point. At a rate of 0
    /// nothing comes, however long it takes.
    /// </summary>
    [Theory]
    [InlineData(5, 30, "90", "5")] // three quarters of a point: time keeps counting
    [InlineData(5, 30, "90 90 61", "5 6 7")] // the half point left over is not lost
    [InlineData(5, 60, "60 1", "5 6")] // exactly one point is not yet one
    [InlineData(98, 60, "600 3600", "100 100")]
    [InlineData(120, 60, "3600", "120")] // a reward may go beyond the bar; it does not shrink
    [InlineData(5, 0, "360000", "5")]
    public void EnergyComesBackWithTime(int energy, int rate, string seconds, string amounts)
    {
        using var game = new TestGame(Player(new SetTime(), energy, rate));
        Assert.Equal(
            amounts,
            string.Join(
                ' ',
                seconds
                    .Split(' ')
                    .Select(s =>
                    {
                        game.Time.Now = game.Time.Now.AddSeconds(int.Parse(s));
                        return game.Amount(ENERGY);
                    })
            )
        );
    }

    [Fact]
    public void AClockThatIsSetBackDoesNotStopTheEnergy()
    {
        using var game = new TestGame(Player(new SetTime(), 5, 60));
        game.Time.Now = game.Time.Now.AddDays(-300);
        // This reading matters: it makes the bar count from the earlier time. Otherwise the three
        // minutes below would give nothing until the 300 days had passed again.
        Assert.Equal(5, game.Amount(ENERGY));
        game.Time.Now = game.Time.Now.AddMinutes(3);
        Assert.Equal(8, game.Amount(ENERGY));
    }

    /// <summary>The game was a moment ahead and has spent a point that the backend does not have yet.</summary>
    [Fact]
    public void OnePointComesEarlyAndIsNotGivenTwice()
    {
        using var game = new TestGame(Player(new SetTime(), 2, 60));
        void Lend(int wanted, int then)
        {
            game.Model.MaterialsModel.LendEnergy(wanted);
            Assert.Equal(then, game.Amount(ENERGY));
        }
        Lend(4, 2); // two are missing: that is no matter of moments
        // One point is missing, so it is lent: 2 becomes 3, and the bar owes one.
        Lend(3, 3);
        // Saves and loads the player, which shows that the debt is kept in the player data; a
        // second loan is refused.
        game.Model.LoadPlayerData(game.Model.GetPlayerData()); // nor after a restart
        Lend(4, 3);
        // 110 seconds bring one whole point, which pays the debt, so the amount stays 3. With 20
        // more, 130 in all, the second point is the player's own. After that one can be lent
        // again.
        game.Time.Now = game.Time.Now.AddSeconds(110);
        Assert.Equal(3, game.Amount(ENERGY));
        game.Time.Now = game.Time.Now.AddSeconds(20);
        Assert.Equal(4, game.Amount(ENERGY));
        Lend(5, 5);
    }

    [Fact]
    public void AFullBarStoresNoTime()
    {
        using var game = new TestGame(Player(new SetTime(), 100, 60));
        game.Time.Now = game.Time.Now.AddHours(5);
        Assert.Equal(100, game.Amount(ENERGY));
        // Five hours at a full bar would be 300 points. If that time were kept, the ten taken here
        // would be back at once.
        game.Model.MaterialsModel.RemoveMaterial(ENERGY, 10, MaterialsSourceTypeEnum.TILE);
        Assert.Equal(90, game.Amount(ENERGY));
    }

    /// <summary>The game shows the bar all the time, and the backend only looks when something happens to it.</summary>
    [Fact]
    public void WhoeverLooksSeldomHasAsMuchAsWhoeverLooksAllTheTime()
    {
        int[] Play(bool looks)
        {
            using var game = new TestGame(Player(new SetTime(), 90, 60));
            var (materials, bar) = (game.Model.MaterialsModel, game.Model.EnergyBarModel);
            // The Select is lazy, but the spread runs it to its end before the game is disposed.
            return
            [
                .. new Action[]
                {
                    () => materials.AddMaterial(ENERGY, 20, MaterialsSourceTypeEnum.GIFT),
                    () => materials.RemoveMaterial(ENERGY, 25, MaterialsSourceTypeEnum.TILE),
                    () => materials.RemoveMaterial(ENERGY, 5, MaterialsSourceTypeEnum.TILE),
                    () => bar.AddCapacity(20),
                    () => bar.AddRegeneration(60),
                    () => bar.RemoveCapacity(40),
                }.Select(happens =>
                {
                    for (int minute = 0; minute < 61; minute++)
                    {
                        game.Time.Now = game.Time.Now.AddMinutes(1);
                        if (looks)
                            game.Amount(ENERGY);
                    }
                    happens();
                    // Reads the stored number and not game.Amount, which would bring the bar up to
                    // date and hide a difference between the two ways of playing.
                    return materials.Data.Materials.Single().Amount;
                }),
            ];
        }
        // 90 fills to 100 and the gift makes 120; 25 less is 95; full again and 5 less is 95; then
        // 100, and with the larger bar 120. Making the bar smaller takes nothing away.
        Assert.Equal([120, 95, 95, 100, 120, 120], Play(looks: true));
        Assert.Equal(Play(looks: true), Play(looks: false));
    }

    [Fact]
    public void PricesAreAskedWholeAndAmountsNeverFallBelowZero()
    {
        using var game = new TestGame();
        var materials = game.Model.MaterialsModel;
        var changes = game.Listen<MaterialsModel.MaterialChangedEvent>();
        materials.AddMaterial(GEM, 10, MaterialsSourceTypeEnum.GIFT);
        // Entries of one material are added up, so 6 and 5 gems are too much for 10. Spirits, free
        // things and videos are not asked for, and an empty price can be paid.
        foreach (
            var (price, enough) in new (RewardVO, bool)[]
            {
                (new([new(GEM, 10), new(ItemType.Spirit, 4, 1)]), true),
                (new([new(GEM, 6), new(GEM, 5)]), false),
                (new([new(FREE, 1), new(VIDEO_REWARD, 99)]), true),
                (new([new(COINS, 1)]), false),
                (default, true),
            }
        )
            Assert.Equal(enough, materials.HasEnough(price));

        // A price with a spirit cannot be taken away. It throws before anything is removed: the
        // gems are still 10 below.
        Assert.Throws<InvalidDataException>(() =>
            materials.RemoveMaterials(new([new(GEM, 1), new(ItemType.Spirit, 4, 1)]), MaterialsSourceTypeEnum.OFFER)
        );
        materials.RemoveMaterial(VIDEO_REWARD, 1, MaterialsSourceTypeEnum.OFFER);
        Assert.Equal(10, game.Amount(GEM));
        materials.RemoveMaterial(GEM, 12, MaterialsSourceTypeEnum.OFFER);
        Assert.Equal(0, game.Amount(GEM));
        Assert.Single(game.Complaints);

        Assert.Empty(changes); // they are told in the next frame
        game.TickUpdate();
        // The second change is -10 and not -12: what is told is what was really taken.
        Assert.Equal([10, -10], changes.Select(c => c.Amount));
    }

    [Fact]
    public void ARewardReachesEveryModelAndAVideoDoublesMaterials()
    {
        using var game = new TestGame(tables: ("pet_skin", "- { id: 3 }"));
        var bought = game.Listen<PetModel.PetSkinBoughtEvent>();
        var reward = new RewardVO([
            new(COINS, 100),
            new(FAME, 10),
            new(ItemType.EventPass, 1, 1),
            new(ItemType.Spirit, 4, 2),
            new(ItemType.ArtifactPart, 9, 1),
            new(ItemType.PetSkin, 3, 3),
        ]);
        game.Model.RewardsHelper.AddReward(reward, withVideoAd: true, MaterialsSourceTypeEnum.CHEST);
        game.Model.RewardsHelper.AddReward(reward, withVideoAd: false, MaterialsSourceTypeEnum.CHEST);

        // Coins are 200 with the video and 100 without. Fame, spirits and parts come to twice
        // their plain amount, as the video does not double them.
        Assert.Equal((300, 20), (game.Amount(COINS), game.Amount(FAME)));
        Assert.Equal(4, game.Model.SpiritsModelReadOnly.Get(new(4))!.Amount);
        Assert.Equal(2, game.Model.ArtifactsModelReadOnly.GetArtifactPartCount(new(9)));
        // The skin is new only the first time; neither its amount of 3 nor the second reward buys
        // it again.
        Assert.Single(bought);
        Assert.Equal(2, game.Complaints.Count); // the pass that nobody keeps
    }
}
