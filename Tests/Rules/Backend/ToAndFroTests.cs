using System.Globalization;
using System.Text.Json;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Gifts;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.Rules.Player;
using Quarrymoor.Server;
using Xunit;

namespace Quarrymoor.Rules.Backend;

/// <summary>Somebody sets the clock of the machine, plays, sets it back, and so on. Patience brings as much.</summary>
public sealed class ToAndFroTests
{
    private const int LunchOfADay = 24 * 15;
    private static readonly DateTime Evening = new(2030, 5, 1, 21, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Beside somebody whose clock is always right. Both are compared whenever their clocks agree. Nobody knows whether the machine was off
    /// for some days or its clock was set meanwhile, so each trip shows one new date. ROUNDS=100 in the environment asks for more than every
    /// day.
    /// </summary>
    /// <param name="alsoBehind">then each trip may bring a bar of lunch again, so that is not compared</param>
    [Theory, InlineData(false), InlineData(true)]
    public Task AHundredDaysGiveOneDayMoreAtMost(bool alsoBehind) => ForSomeSeeds("3", async seed =>
        {
            var (rightTime, wrongTime) = (new SetTime(), new SetTime());
            await using var right = await Player.Begin(rightTime);
            await using var wrong = await Player.Begin(wrongTime);
            var random = new Random(seed);
            for (int day = 0; day < 100; day++)
            {
                rightTime.Now = wrongTime.Now = Evening.AddDays(day);
                right.TakeEverything();
                for (int i = random.Next(5); i > 0; i--)
                {
                    wrong.TakeEverything();
                    wrongTime.Now = rightTime.Now.AddHours(
                        random.Next(random.Next(2) == 0 ? 12 : 24 * 30) * (alsoBehind && random.Next(3) == 0 ? -1 : 1)
                    );
                    wrong.TakeEverything();
                    wrongTime.Now = rightTime.Now;
                }
                wrong.TakeEverything();
                right.Compare(wrong, $"seed {seed}, day {day}", hasLunch: !alsoBehind);
            }
            Assert.Equal(99, right.Cards);
        });

    /// <summary>
    /// The machine says how long it has been running. So its clock may show any number of dates in one trip, also for days on end, and be
    /// ahead or behind; now and then the machine is off for a while.
    /// </summary>
    [Fact]
    public Task WhileTheMachineRunsItsClockBringsNothing() => ForSomeSeeds("2", async seed =>
        {
            var rightTime = new SetTime { Now = Evening };
            var machine = new TestMachine { Now = Evening };
            await using var right = await Player.Begin(rightTime);
            await using var wrong = await Player.Begin(machine);
            var random = new Random(seed);
            int wrongFor = 0;
            for (int day = 0; day < 100; day++)
            {
                if (day > 0)
                {
                    rightTime.Now = rightTime.Now.AddDays(1);
                    machine.Pass(TimeSpan.FromDays(1));
                }
                right.TakeEverything();
                if (wrongFor > 0)
                {
                    wrong.TakeEverything();
                    wrongFor--;
                    continue;
                }
                machine.Now = rightTime.Now;
                if (random.Next(4) == 0)
                    machine.StartAnew();
                wrong.TakeEverything();
                right.Compare(wrong, $"seed {seed}, day {day}");
                for (int i = random.Next(8); i > 0; i--)
                {
                    machine.Now = rightTime.Now.AddHours(random.Next(-24 * 30, 24 * 30));
                    wrong.TakeEverything();
                }
                wrongFor = random.Next(3) == 0 ? random.Next(10) : 0;
                if (wrongFor > 0)
                    continue;
                machine.Now = rightTime.Now;
                wrong.TakeEverything();
                right.Compare(wrong, $"seed {seed}, day {day}, after all trips");
            }
        });

    private static async Task ForSomeSeeds(string everyDay, Func<int, Task> play)
    {
        int rounds = int.Parse(Environment.GetEnvironmentVariable("ROUNDS") ?? everyDay, CultureInfo.InvariantCulture);
        for (int seed = 1; seed <= rounds; seed++)
            await play(seed);
    }

    /// <summary>For some days the clock was ahead or behind, and nobody noticed. The machine does not say how long it has been running.</summary>
    /// <param name="missing">when the clock was set back, it showed a day that had been there, and nobody can tell it from another</param>
    [Theory]
    [InlineData(1, 6, 0), InlineData(5, 8, 0), InlineData(3, 400, 0), InlineData(20, 6, 0), InlineData(5, 1, 1)]
    [InlineData(1, -5, 1), InlineData(10, -5, 1), InlineData(3, -400, 1)]
    public async Task WhoeverWasWrongOnceLosesNothing(int days, int ahead, int missing)
    {
        var time = new SetTime { Now = Evening };
        await using var player = await Player.Begin(time);
        player.TakeEverything();
        for (int day = 1; day <= 40; day++)
        {
            time.Now = Evening.AddDays(day + (day <= days ? ahead : 0));
            player.TakeEverything();
        }
        Assert.Equal((40 - missing, 41 - missing), (player.Cards, player.Offers));
    }

    /// <summary>Else three dates from long ago would make room for as many days as lie between.</summary>
    [Fact]
    public async Task WhoeverGoesBeforeTheFirstDayGainsOnlySoMuch()
    {
        var time = new SetTime { Now = Evening };
        await using var player = await Player.Begin(time);
        player.TakeEverything();
        for (int day = -60; day < -57; day++)
        {
            time.Now = Evening.AddDays(day);
            player.TakeEverything();
        }
        for (int trip = 1; trip <= 30; trip++)
        {
            time.Now = Evening.AddDays(trip);
            player.TakeEverything();
            time.Now = Evening;
            player.TakeEverything();
        }
        Assert.InRange(player.Cards, 1, 14);
    }

    /// <summary>Also to before the first day. The machine was started anew after that evening's day had come, and runs on for some days.</summary>
    [Theory, InlineData(-5), InlineData(-40)]
    public async Task AClockThatIsSetBackWhileTheMachineRunsCostsNothing(int behind)
    {
        var machine = new TestMachine { Now = Evening };
        await using var player = await Player.Begin(machine);
        for (int day = 0; day <= 20; day++)
        {
            player.TakeEverything();
            if (day is 10 or 15)
            {
                machine.StartAnew();
                machine.Now = Evening.AddDays(day);
                player.TakeEverything();
            }
            if (day == 10)
            {
                machine.Now = machine.Now.AddDays(behind);
                player.TakeEverything();
            }
            machine.Pass(TimeSpan.FromDays(1));
        }
        Assert.Equal((20, 21), (player.Cards, player.Offers));
    }

    /// <summary>Its battery is empty: whenever it is started it says 1970, and somebody plays before it has been told the time.</summary>
    [Fact]
    public async Task AMachineThatForgetsTheTimeCostsAndBringsNothing()
    {
        var rightTime = new SetTime { Now = Evening };
        var machine = new TestMachine { Now = Evening };
        await using var right = await Player.Begin(rightTime);
        await using var other = await Player.Begin(machine);
        for (int day = 0; day < 20; day++)
        {
            rightTime.Now = Evening.AddDays(day);
            right.TakeEverything();
            machine.StartAnew();
            foreach (var now in new[] { DateTime.UnixEpoch, rightTime.Now, DateTime.UnixEpoch, rightTime.Now })
            {
                machine.Now = now;
                other.TakeEverything();
            }
            right.Compare(other, $"day {day}");
        }
    }

    /// <summary>
    /// Each time the clock is further ahead, two weeks are played with it, and it is set right while the machine is off: by then there has been the
    /// day on which somebody was welcomed.
    /// </summary>
    [Fact]
    public async Task NobodyIsWelcomedTwiceWhoWasNeverAway()
    {
        var machine = new TestMachine { Now = Evening };
        await using var player = await Player.Begin(machine);
        player.TakeEverything();
        for (int i = 0; i < 3; i++)
        {
            var right = machine.Now;
            machine.Now += TimeSpan.FromDays(10 * (i + 1));
            for (int day = 0; day < 14; day++)
            {
                player.TakeEverything();
                machine.Pass(TimeSpan.FromDays(1));
            }
            machine.StartAnew();
            machine.Now = right.AddDays(14);
            player.TakeEverything();
        }
        Assert.Equal(1, player.Gifts);
    }

    /// <summary>
    /// Whoever comes every so many days, with a machine that is off meanwhile, sleeps, or says nothing, gets each day and each welcome. Summer
    /// time and another system on the same machine move its clock by some hours.
    /// </summary>
    [Theory]
    [InlineData(1, "off"), InlineData(1, "sleeps"), InlineData(1, "says nothing")]
    [InlineData(3, "off"), InlineData(3, "sleeps"), InlineData(7, "off"), InlineData(7, "sleeps"), InlineData(7, "says nothing")]
    public async Task WhoeverIsHonestGetsEverything(int every, string machineMeanwhile)
    {
        var machine = new TestMachine { Now = Evening };
        var silent = new SetTime { Now = Evening };
        await using var player = await Player.Begin(machineMeanwhile == "says nothing" ? silent : machine);
        for (int visit = 0; visit < 20; visit++)
        {
            player.TakeEverything();
            silent.Now += TimeSpan.FromDays(every);
            machine.Pass(TimeSpan.FromDays(every));
            if (machineMeanwhile == "off")
                machine.StartAnew();
            int drift = (visit % 4 - 1) % 2 * 2; // to and fro
            silent.Now += TimeSpan.FromHours(drift);
            machine.Now += TimeSpan.FromHours(drift);
        }
        Assert.Equal((19, 20, every < 3 ? 0 : 19), (player.Cards, player.Offers, player.Gifts));
    }

    /// <summary>It knows how long it has been running, and anybody can set its clock.</summary>
    private sealed class TestMachine : MachineClock
    {
        private TimeSpan _age = TimeSpan.FromMinutes(1);
        private int _run;

        public DateTime Now { get; set; }

        public override string Run => $"{_run}";

        public override DateTimeOffset GetUtcNow() => Now;

        public override long GetTimestamp() => _age.Ticks * (TimestampFrequency / TimeSpan.TicksPerSecond);

        public void Pass(TimeSpan time) => (Now, _age) = (Now + time, _age + time);

        public void StartAnew() => (_run, _age) = (_run + 1, TimeSpan.FromMinutes(1));
    }

    /// <summary>A kettle rests for two hours, and three shows a day bring lunch.</summary>
    [Fact]
    public async Task WhatComesSeveralTimesADayDoesNotComeMoreOften()
    {
        var time = new SetTime { Now = Evening };
        await using var player = await Player.Begin(time);
        for (int i = 0; i < 60; i++)
        {
            time.Now = Evening.Date.AddHours(i % 2 == 0 ? 8 : 20);
            player.TakeSmallThings();
        }
        Assert.Equal((24 / 2 + 1, 3), (player.Brews, player.Shows));
    }

    /// <summary>The clock goes ahead while the game runs, and back between two runs.</summary>
    [Fact]
    public async Task NeitherDoesLunchComeWhileTheGameRuns()
    {
        var time = new SetTime { Now = Evening };
        await using var backend = await ThirtyDaysTests.StartForSomebodyWhoHasSeenEverything(time, Player.SpiritsForLunch);
        int eaten = 0;
        for (int i = 0; i < 16; i++)
        {
            time.Now = Evening;
            await backend.Restart();
            using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
            client.Model.LoadDefinitionDatabase("2", Path.Combine(backend.ContentFolder, "data.sqlite"));
            Eat();
            if (i == 0)
                eaten = 0; // what everybody begins with
            time.Now = Evening.AddHours(3 + i);
            client.Backend.ForceHeartbeat();
            client.Settle();
            Eat();

            void Eat()
            {
                for (; client.Run(new SpiritBoxPurchaseSpiritInput(new(1))); eaten += 5) { }
                client.Settle();
            }
        }
        Assert.InRange(eaten, 45 * 3, LunchOfADay);
    }

    /// <summary>
    /// Somebody who has seen everything, played on the backend itself: in one transaction, so that a hundred days are short.
    /// </summary>
    private sealed class Player(TestBackend files, TimeProvider time) : IAsyncDisposable
    {
        /// <summary>Spirits take lunch, so that nobody leaves any.</summary>
        public static readonly string SpiritsForLunch =
            $$"""UPDATE spirit_box SET prices = '{"Items":[{"Id":1,"Value":{{(int)MaterialIdEnum.ENERGY}},"Amount":5}]}' WHERE id = 1;""";

        private Server.Backend _backend = Open(files, time);
        private string _id = "";
        private int _lunchLeft;

        public int Cards { get; private set; }
        public int Offers { get; private set; }
        public int Gifts { get; private set; }
        public int Brews { get; private set; }
        public int Shows { get; private set; }

        /// <summary>What came back while nobody played.</summary>
        public int Lunch { get; private set; }

        public static async Task<Player> Begin(TimeProvider time)
        {
            var files = await ThirtyDaysTests.StartForSomebodyWhoHasSeenEverything(time, SpiritsForLunch);
            await files.Server.DisposeAsync();
            return new(files, time);
        }

        /// <summary>By one day in both directions.</summary>
        public void Compare(Player other, string when, bool hasLunch = true) =>
            Assert.True(
                Math.Abs(Cards - other.Cards) <= 1
                    && Math.Abs(Offers - other.Offers) <= 1
                    && Math.Abs(Gifts - other.Gifts) <= 1
                    && (!hasLunch || Math.Abs(Lunch - other.Lunch) <= LunchOfADay),
                $"{when}: {this} beside {other}"
            );

        public void TakeEverything() =>
            Play(() =>
            {
                Lunch += Held(MaterialIdEnum.ENERGY) - _lunchLeft;
                if (Record<DailyRewardSessionData>("daily_reward") is { DefinitionId: not null, IsCollected: false })
                    Cards++;
                Do("DailyReward:Collect");
                if (Record<ShopSessionData>("shop").DailyOffer!.Items[0].PurchaseCount == 0)
                    Offers++;
                Do("DailyOffer:Purchase", new { DailyOfferDefinitionId = 1 });
                foreach (var gift in Record<GiftSessionData>("gift").Gifts.ToArray())
                {
                    Do("Gift:ClaimRewards", new { gift.Id });
                    Gifts++;
                }
                while (Held(MaterialIdEnum.ENERGY) >= 5)
                    Do("SpiritBox:PurchaseSpirit", new { SpiritBoxDefinitionId = 1 });
                _lunchLeft = Held(MaterialIdEnum.ENERGY);
            });

        public void TakeSmallThings() =>
            Play(() =>
            {
                var shows = Record<OutOfEnergySessionData>("out_of_energy");
                var last = shows.ClaimedAt;
                Do("OutOfEnergy:ClaimRewards", new { OutOfEnergyRewardDefinitionId = 1 });
                if (shows.ClaimedAt != last)
                    Shows++;
                var before = Kettle().RecipeDefinitionId;
                Do("Laboratory:CollectRecipe", new { LaboratorySlotDefinitionId = 1 });
                if (Kettle().RecipeDefinitionId != before)
                    Brews++;
            });

        /// <summary>Where the machine knows more than its clock, that must outlive the _backend.</summary>
        private void Play(Action take)
        {
            if (time is MachineClock)
            {
                _backend.Dispose();
                _backend = Open(files, time);
            }
            _backend.Do("", () =>
            {
                _id = _backend.Accounts.Login(new(LoginType.DeviceId, "device"), "device", out _).PlayerId;
                _backend.StartGame(_id);
                take();
                return 0;
            });
        }

        private static Server.Backend Open(TestBackend files, TimeProvider time) =>
            new(
                new BackendOptions(files.Folder, files.ContentFolder)
                {
                    Clock = time is MachineClock ? new SteadyClock(time) : time,
                    Draw = static _ => 0,
                }
            );

        private LaboratorySlotData Kettle() => Record<LaboratorySlotSessionData>("laboratory_slot").Slots[0];

        private int Held(MaterialIdEnum material) =>
            Record<MaterialsSessionData>("material").Materials.Find(m => m.MaterialDefinitionId == (int)material)?.Amount ?? 0;

        private T Record<T>(string name) => (T)_backend.GetInitialData(_id, profile: false).First(r => r.Type == name).InitialData!;

        private void Do(string command, object? parameters = null) =>
            _backend.Apply(
                _id,
                new() { Commands = [new() { Command = command, Parameters = JsonSerializer.SerializeToElement(parameters, Json.Options) }] }
            );

        public override string ToString() => $"{Cards} cards, {Offers} offers, {Gifts} gifts, {Lunch} lunch";

        public async ValueTask DisposeAsync()
        {
            _backend.Dispose();
            await files.DisposeAsync();
        }
    }
}
