/*
 * Follows a purchase from the buy button through the store's sheet, the backend's check and the
 * player's claim until the store has nothing open any more. The tests end the game at chosen
 * points, change the content or damage the saved state, then start again on the same data folder
 * and check that the reward comes once. Open prepares the backend, Play starts and logs in a game,
 * Take claims the next payment, and CompareWithTheNextStart checks that a fresh start finds the
 * same records. Most steps wait with Until, because the answers arrive later.
 */
using System.Text.Json;
using Quarrymoor.Client.Shop;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Values;
using Quarrymoor.Rules.Backend;
using Quarrymoor.Rules.Camp;
using Quarrymoor.Rules.Client;
using Quarrymoor.Rules.Player;
using Xunit;

namespace Quarrymoor.Rules.Shop;

/// <summary>A purchase with the real backend and the store's stand-in, from the button to the reward.</summary>
public sealed class PurchaseTests
{
    /// <summary>
    /// The store and the backend are given the same key. The changes lift the level and act limits
    /// of the special offers, let offer 3 come by level, and set what a new player starts with.
    /// </summary>
    private const string Key = "only the two know it",
        Changes =
            """
                UPDATE offer_special SET min_level = 0, min_act_id = 0;
                UPDATE offer_special SET trigger_type = 'level' WHERE id = 3;
                UPDATE game_start SET rewards = '{"Items":[{"Id":1,"Value":3,"Amount":60}]}'
                """;
    /// <summary>
    /// Packs 4 and 3, which the store knows as products "4" and "3".
    /// </summary>
    private static readonly ReferenceId Rainy = new(SpecialPackDefinition.ShopReferenceIdTableName, 4, 4, 4),
        Socks = new(SpecialPackDefinition.ShopReferenceIdTableName, 3, 3, 3);

    /// <summary>The moment at which the game is killed.</summary>
    public enum Cut
    {
        /// <summary>
        /// The game is not killed. The order of these values matters, since the test asks with "cut
        /// &gt; ..." how far to go; None comes first and would fail those comparisons, so it is
        /// asked for separately.
        /// </summary>
        None,
        /// <summary>
        /// Nothing is paid yet, and the player has to buy again after the restart.
        /// </summary>
        SheetIsOpen,
        /// <summary>
        /// The store has the money, but the backend could not be reached to check it.
        /// </summary>
        Paid,
        Verified,
        Pushed,
        /// <summary>
        /// Claimed in the client, which closes without waiting until the backend has everything.
        /// </summary>
        ClaimedHere,
        /// <summary>
        /// The backend has the claim too, but the store still holds the purchase as open.
        /// </summary>
        ClaimedThere,
    }

    [Theory]
    [InlineData(Cut.None), InlineData(Cut.SheetIsOpen), InlineData(Cut.Paid), InlineData(Cut.Verified), InlineData(Cut.Pushed)]
    [InlineData(Cut.ClaimedHere), InlineData(Cut.ClaimedThere)]
    public async Task WhateverCutsItOffTheRewardComesOnce(Cut cut)
    {
        await using var backend = await Open();
        var folder = new DataFolder(Path.Combine(backend.Folder, "device"));
        string store = folder.File("store.json");
        byte[]? unconfirmed = null;

        using (var game = Play(backend, folder))
        {
            var (main, shop) = (game.Main, game.GetContext<GameModelContext>().ShopModelReadOnly);
            Action<StoreAnswer>? answer = null;
            bool isVerified = false;
            // Keeps the sheet's answer back, so that the test decides when the player agrees.
            game.Host.Get<LocalStore>().Sheet = (_, say) => answer = say;
            // Once set it stays set, whatever other results follow.
            main.InAppPurchasesService.Payments!.PaymentsResultCallback += r =>
                isVerified |= r.Code == PaymentsResult.ResultCode.WaitingForBackend;
            using var button = main.InAppPurchasesService.GetProductReference(Rainy);
            Assert.Equal(PurchaseState.Available, button.GetPurchaseState());
            game.Do(() =>
            {
                button.Buy();
                return Task.CompletedTask;
            });
            game.Until(() => answer != null);
            Assert.Equal(PurchaseState.Processing, button.GetPurchaseState());
            // The connection must go before the store says yes, or the payment could still be
            // verified in this run.
            if (cut == Cut.Paid)
                main.ThornBackend.Dispose();
            if (cut > Cut.SheetIsOpen || cut == Cut.None)
                answer!(StoreAnswer.Yes);
            if (cut > Cut.Paid || cut == Cut.None)
                game.Until(() => isVerified);
            if (cut > Cut.Verified || cut == Cut.None)
                game.Until(() => shop.GetNextVerifiedPayment() != null);
            if (cut > Cut.Pushed || cut == Cut.None)
            {
                // The store's file as it is before the claim; afterwards the purchase would be
                // confirmed and gone from it.
                unconfirmed = File.ReadAllBytes(store);
                Take(game);
            }
            if (cut is Cut.ClaimedThere or Cut.None)
                game.Until(() => main.ThornBackend.IsEverythingSent);
        }
        // Puts the file back while no game is running. The store now offers a purchase that was
        // rewarded long ago, and the next start has to close it without a second reward.
        if (cut == Cut.ClaimedThere)
            File.WriteAllBytes(store, unconfirmed!);

        using (var game = Play(backend, folder))
        {
            var (main, shop) = (game.Main, game.GetContext<GameModelContext>().ShopModelReadOnly);
            var payments = main.InAppPurchasesService.Payments!;
            // An open sheet leaves nothing pending behind, so this purchase starts from the
            // beginning, and the sheet agrees at once.
            if (cut == Cut.SheetIsOpen)
            {
                Assert.False(payments.IsAnyPendingProduct());
                game.Host.Get<LocalStore>().Sheet = static (_, say) => say(StoreAnswer.Yes);
                game.Do(() =>
                {
                    main.InAppPurchasesService.Buy(Rainy);
                    return Task.CompletedTask;
                });
            }
            // In the two cases left out, the reward was taken in the first run. In the others the
            // payment must come up without a new purchase, or from the one just made.
            if (cut is not (Cut.None or Cut.ClaimedThere))
            {
                game.Until(() => shop.GetNextVerifiedPayment() != null);
                Take(game);
            }
            // "{}" is the store's file with no purchase open, so the reward was also confirmed to
            // the store.
            game.Until(() => File.ReadAllText(store) == "{}" && !payments.IsAnyPendingProduct());
            main.ThornBackend.SendNow();
            game.Until(() => main.ThornBackend.IsEverythingSent);
            Assert.Null(shop.GetNextVerifiedPayment());

            // a second one is not for sale
            Assert.Empty(game.Shown);
            // The pack has been bought once and is used up. The refusal must come before a sheet
            // opens and leave nothing pending.
            game.Do(() =>
            {
                main.InAppPurchasesService.Buy(Rainy);
                return Task.CompletedTask;
            });
            game.Until(() => game.Shown.Count > 0);
            Assert.Equal("PURCHASE_NOT_FOR_SALE [GUI010]", Assert.Single(game.Shown));
            Assert.False(payments.IsAnyPendingProduct());

            CompareWithTheNextStart(game, backend, folder);
        }
        Assert.DoesNotContain(backend.Log.Lines, static l => l.Contains("refused") || l.Contains("failed"));
    }

    /// <summary>
    /// Sheets lie open, two of them for the same thing: one is refused, and the others are agreed to when the offer has ended and the
    /// backend does not answer any more.
    /// </summary>
    [Fact]
    public async Task PurchasesDoNotDisturbEachOther()
    {
        var time = new SetTime();
        await using var backend = await Open(time);
        var folder = new DataFolder(Path.Combine(backend.Folder, "device"));
        using (var game = Play(backend, folder))
        {
            var payments = game.Main.InAppPurchasesService.Payments!;
            var answers = new List<Action<StoreAnswer>>();
            game.Host.Get<LocalStore>().Sheet = (_, say) => answers.Add(say);
            // Waiting for each sheet before the next purchase keeps the answers in order: 0 is
            // Socks, 1 and 2 are both Rainy.
            foreach (var (i, offer) in new[] { Socks, Rainy, Rainy }.Index())
            {
                game.Do(() =>
                {
                    game.Main.InAppPurchasesService.Buy(offer);
                    return Task.CompletedTask;
                });
                game.Until(() => answers.Count > i);
            }
            game.Do(() =>
            {
                answers[0](StoreAnswer.Declined);
                return Task.CompletedTask;
            });
            Assert.Equal((false, true), (payments.IsPendingProduct("3"), payments.IsPendingProduct("4")));
            Assert.Equal("PURCHASE_DECLINED [GUI010]", Assert.Single(game.Shown));
            // Declining Socks must not erase the note about Rainy, which a restart would need.
            Assert.Contains("\"ProductId\":\"4\"", game.Host.Get<Preferences>().Text("UnfinishedPayment"));

            // Eight days later the offer is over, and without the backend the payments can't be
            // verified in this run.
            time.Now += TimeSpan.FromDays(8);
            game.Main.ThornBackend.Dispose();
            game.Do(() =>
            {
                answers[1](StoreAnswer.Yes);
                string paid = File.ReadAllText(folder.File("store.json"));
                // The second yes for the same product leaves the store's file as it is: two
                // sheets, but one payment.
                answers[2](StoreAnswer.Yes);
                Assert.Equal(paid, File.ReadAllText(folder.File("store.json")));
                return Task.CompletedTask;
            });
            game.Until(() => !payments.IsAnyPendingProduct());
            Assert.Contains("GUI029 [GUI010]", game.Shown); // and not what the network says
        }
        using (var game = Play(backend, folder))
        {
            var shop = game.GetContext<GameModelContext>().ShopModelReadOnly;
            // The offer no longer stands, yet what was paid in its time is still rewarded, and
            // only once.
            Assert.False(shop.IsSpecialOfferValid(4, time.Now));
            game.Until(() => shop.GetNextVerifiedPayment() != null);
            Take(game);
            Assert.Null(shop.GetNextVerifiedPayment());
            Assert.False(game.Main.InAppPurchasesService.Payments!.IsAnyPendingProduct());
            game.Until(() => game.Main.ThornBackend.IsEverythingSent);
            CompareWithTheNextStart(game, backend, folder);
        }
    }

    /// <summary>A new version of the game has no such pack; the one after it has it again.</summary>
    [Theory]
    [InlineData(Cut.Paid, "DELETE FROM offer_special_pack WHERE id = 4")]
    [InlineData(Cut.Pushed, "DELETE FROM offer_special_pack WHERE id = 4")]
    [InlineData(Cut.Paid, "DELETE FROM offer_special_pack WHERE id = 4; DELETE FROM in_app_purchase WHERE id = 4")]
    [InlineData(Cut.Pushed, "DELETE FROM offer_special_pack WHERE id = 4; DELETE FROM in_app_purchase WHERE id = 4")]
    public async Task APaidPackThatIsGoneIsToldOnceAndTheStoreStaysOpen(Cut cut, string change)
    {
        await using var backend = await Open();
        var folder = new DataFolder(Path.Combine(backend.Folder, "device"));
        using (var game = Play(backend, folder))
        {
            // Agrees at once. For Paid the connection is cut just before, so the payment is in the
            // store but not with the backend.
            game.Host.Get<LocalStore>().Sheet = (_, say) =>
            {
                if (cut == Cut.Paid)
                    game.Main.ThornBackend.Dispose();
                say(StoreAnswer.Yes);
            };
            game.Do(() =>
            {
                game.Main.InAppPurchasesService.Buy(Rainy);
                return Task.CompletedTask;
            });
            // The store's file appears with the payment, so from here on the purchase outlives the
            // game.
            game.Until(() => File.Exists(folder.File("store.json")));
            if (cut == Cut.Pushed)
                game.Until(() => game.GetContext<GameModelContext>().ShopModelReadOnly.GetNextVerifiedPayment() != null);
        }
        await backend.Server.DisposeAsync();
        // The first changes are given again together with the new one, because each change of
        // content begins from the unchanged tables; that is also how the pack returns further
        // down.
        backend.ChangeContent(Changes + ';' + change);
        await backend.Start();
        // The second start shows that the letter about the missing pack is not sent again and that
        // nothing is left pending.
        for (int start = 0; start < 2; start++)
        {
            using var game = Play(backend, folder);
            var (model, payments) = (game.GetContext<GameModelContext>(), game.Main.InAppPurchasesService.Payments!);
            game.Until(() => model.MessageBoardModelReadOnly.GetMessages().Exists(static m => m.Id.Id == "LETTER_PARCEL"));
            game.Until(() => !payments.IsAnyPendingProduct());
            // Another product must stay available while the paid one can't be rewarded.
            using var other = game.Main.InAppPurchasesService.GetProductReference(Socks);
            Assert.Equal((PurchaseState.Available, null), (other.GetPurchaseState(), model.ShopModelReadOnly.GetNextVerifiedPayment()));
            Assert.Empty(game.Shown);
            Assert.Single(model.MessageBoardModelReadOnly.GetMessages(), static m => m.Id.Id == "LETTER_PARCEL");
        }
        await backend.Server.DisposeAsync();
        backend.ChangeContent(Changes);
        await backend.Start();
        using (var game = Play(backend, folder))
        {
            // With the pack back, the payment that was set aside comes up again and can be
            // claimed; only then does the store's file become empty.
            game.Until(() => game.GetContext<GameModelContext>().ShopModelReadOnly.GetNextVerifiedPayment() != null);
            Take(game);
            game.Until(() => File.ReadAllText(folder.File("store.json")) == "{}");
        }
        Assert.DoesNotContain(backend.Log.Lines, static l => l.Contains("refused") || l.Contains("failed"));
    }

    /// <summary>What is open for one product can't be read; it blocks neither that one nor those after it.</summary>
    [Fact]
    public async Task ADamagedPurchaseBlocksNothing()
    {
        await using var backend = await Open();
        var folder = new DataFolder(Path.Combine(backend.Folder, "device"));
        // One entry is no JSON at all, the other is an object without content. The note in the
        // preferences, given to Play below, lacks its product as well.
        await File.WriteAllTextAsync(
            folder.File("store.json"),
            """{"promise1":"?","promise4":"{}"}""",
            TestContext.Current.CancellationToken
        );
        using var game = Play(backend, folder, unfinished: """{"ProductId":null,"State":"created"}""");
        game.Host.Get<LocalStore>().Sheet = static (_, say) => say(StoreAnswer.Yes);
        game.Do(() =>
        {
            game.Main.InAppPurchasesService.Buy(Rainy);
            return Task.CompletedTask;
        });
        // The new purchase of pack 4 must get through to a verified payment although an unusable
        // entry for it was there.
        game.Until(() => game.GetContext<GameModelContext>().ShopModelReadOnly.GetNextVerifiedPayment() != null);
        Assert.Empty(game.Shown);
    }

    /// <summary>
    /// Starts a second game on the same folder and player, and compares each of its records with
    /// the running one. Everything must have been sent before, or the new start would get older
    /// data.
    /// </summary>
    private static void CompareWithTheNextStart(Office game, TestBackend backend, DataFolder folder)
    {
        // Read before the second start, so that nothing it causes can slip into this side.
        var ours = Records(game);
        using var again = Play(backend, folder);
        foreach (var (name, json) in Records(again))
            Assert.True(ours[name] == json, $"{name}\nhere:  {ours[name]}\nthere: {json}");
        var model = again.GetContext<GameModelContext>();
        // A purchase count of 1 and a single spirit show that the reward was given once and not
        // lost.
        Assert.Equal(
            (50, 1, 1),
            (
                model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS),
                model.SpiritsModelReadOnly.GetAll().Count,
                model.ShopModelReadOnly.GetSpecialPack(4, 4)!.PurchasedCount
            )
        );
    }

    /// <summary>
    /// Claims the next payment and checks that a second claim for the same transaction is refused.
    /// A verified payment must be there already, so callers wait for one first.
    /// </summary>
    private static void Take(Office game) =>
        game.Do(() =>
        {
            var model = game.GetContext<GameModelContext>();
            int id = model.ShopModelReadOnly.GetNextVerifiedPayment()!.TransactionId;
            Assert.True(model.Process(new ClaimPaymentInput(id), GameModelContext.CommandProcessorType.Server));
            Assert.False(model.Process(new ClaimPaymentInput(id), GameModelContext.CommandProcessorType.Server));
            return Task.CompletedTask;
        });

    /// <summary>
    /// The content is changed before the start. Without a clock of the test's own, the backend runs
    /// on the system's time.
    /// </summary>
    private static async Task<TestBackend> Open(TimeProvider? clock = null)
    {
        var backend = new TestBackend { StoreKey = Key, Clock = clock ?? TimeProvider.System };
        backend.ChangeContent(Changes);
        await backend.Start();
        return backend;
    }

    /// <summary>
    /// Starts a game and returns only when it is logged in and its purchases are ready. The fixed
    /// device id makes each start the same player, and the folder carries over what the store and
    /// the game have saved.
    /// </summary>
    private static Office Play(TestBackend backend, DataFolder folder, string? unfinished = null)
    {
        var game = new Office(
            backend.Server.ApiUrl,
            host =>
            {
                host.Get<Secrets>().Values.Set(LocalStore.KeySetting, Key);
                host.Get<Secrets>().Values.Set("DeviceId", "device");
                // Set only when given; otherwise what an earlier run left in the preferences stays
                // as it was.
                if (unfinished != null)
                    host.Get<Preferences>().Set("UnfinishedPayment", unfinished);
            },
            folder
        );
        // These steps build on each other: the endpoints are needed for the login, and the login
        // for the rest.
        game.Do(async () =>
        {
            await game.Main.GetEndpoints();
            await game.Main.Login();
            await game.Main.Finish();
        });
        game.Until(() => game.Main.InAppPurchasesService.IsInitialized);
        return game;
    }

    /// <summary>
    /// The player's data as JSON by record name. Each value is written by its runtime type, since
    /// its declared type could leave out members, and sorting gives the comparison a fixed order.
    /// </summary>
    private static SortedDictionary<string, string> Records(Office game) =>
        new(
            game.GetContext<GameModelContext>()
                .GetPlayerData()
                .ToDictionary(
                    static r => r.Key,
                    static r => CampBothSidesTests.Plain(JsonSerializer.Serialize(r.Value, r.Value.GetType(), Json.Options))
                )
        );
}
