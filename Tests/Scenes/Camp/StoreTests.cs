/*
 * Follows store purchases through closed popups and through a restart of the whole game. Both
 * tests play in a yard where special offer 4 is there from the start, and the player has no
 * tallies. The first goes from question to sheet to parcel and reads the buy buttons on the way;
 * the second restarts the application in the middle of a purchase and looks at which popup is
 * there afterwards.
 */
using Quarrymoor.Client.Shop;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Shop;
using Xunit;

namespace Quarrymoor.Scenes.Camp;

public sealed class StoreTests
{
    /// <summary>
    /// A purchase takes its time: buttons say so, popups may be left, the parcel comes all the same, and comes again until it is taken.
    /// </summary>
    [Fact]
    public void APurchaseGoesOnWhateverIsClosed()
    {
        using var game = new Playing(content: RichYard.Build("60 energy", hasOffer: true));
        game.Enter();
        var (run, popups, model) = (game.Run, game.Presentation.PopupManager, game.Presentation.GameModelContext);
        popups.CloseAll();
        run.Run(1);
        void Tap(string key) => run.Tap(LocalizationProvider.Translate(key));
        // Opens the question for a pack and reads its buy button, with a dot in front if it can't
        // be pressed. Offer and pack share one id. The popup stays open, so callers close it
        // themselves.
        string Button(int offer)
        {
            popups.Open(
                new Purchase(
                    new Offer(model.Definitions.Get<SpecialPackDefinition>(offer), model.Definitions.Get<OfferSpecialDefinition>(offer))
                )
            );
            run.Step(2);
            var button = popups.Get<ShopPurchaseConfirmationPopupBehaviour>().Object.GetBelow<BuyButtonBehaviour>()!;
            return (button.Object.Get<Button>()!.Interactable ? "" : ".")
                + button.Object.Get<MultiMaterialBuyButtonBehaviour>()!.Label.Text;
        }

        // Adds offer 1, so that there is a second thing to buy beside offer 4.
        ShopDemonstration.Load(model);
        Assert.Equal("Buy", Button(4));
        run.Run(.5);
        Tap("GUI012");
        run.RunUntil(popups.IsVisible<StoreSheetPopupBehaviour>);
        run.Run(.5);
        // Both are read while the store's sheet waits for its answer: 4 is the one being bought,
        // and 1 has to wait its turn.
        Assert.Equal([".Pell is writing …", ".One after the other"], [Button(4), Button(1)]);
        // From here on the purchase has to go on without the popup it began in.
        popups.Close<ShopPurchaseConfirmationPopupBehaviour>();
        run.Run(.5);
        Tap("STORE_AGREE");
        run.RunUntil(popups.IsVisible<ShopPackReceivedPopupBehaviour>, 30);
        popups.CloseAll();
        run.Run(1);
        // The parcel was closed without being taken, so it must be back, and nothing may have been
        // credited yet.
        Assert.True(popups.IsVisible<ShopPackReceivedPopupBehaviour>());
        Assert.Equal(0, model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS));

        // The place is kept for two quick taps; the 50 tallies and the one spirit below show that
        // the parcel was credited once.
        var take = ((RectTransform)run.Shown(LocalizationProvider.Translate("TAKE_IT")).Transform).Center;
        run.Tap(take);
        run.Tap(take);
        run.Run(5);
        Assert.False(popups.IsVisible<ShopPackReceivedPopupBehaviour>());
        Assert.Equal(
            (50, 1),
            (model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS), model.SpiritsModelReadOnly.GetAll().Count)
        );
        Assert.Equal([".Sold out", "Buy"], [Button(4), Button(1)]);
    }

    /// <summary>It begins anew while the backend is asked, or while it looks at the receipt: only what was paid is heard of.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void ARestartCutsAPurchaseOffWithoutAWord(bool isPaid)
    {
        using var game = new Playing(content: RichYard.Build("60 energy", hasOffer: true));
        game.Enter();
        game.Presentation.PopupManager.CloseAll();
        game.Run.Run(1);
        bool isCutOff = false;
        void Restart()
        {
            game.Application.Restart();
            isCutOff = true;
        }
        void Buy()
        {
            // Takes itself off first, so that one frame makes the purchase and later frames don't
            // repeat it. Running as an update handler puts purchase and restart inside a frame.
            game.Host.Off(Phase.Update, Buy);
            // The sheet says yes without anybody tapping and restarts right after, so the cut
            // falls behind the payment but before the parcel. In the unpaid case the restart comes
            // as soon as Buy has returned.
            if (isPaid)
                game.Host.Get<LocalStore>().Sheet = (_, say) =>
                {
                    say(StoreAnswer.Yes);
                    Restart();
                };
            game.Main.InAppPurchasesService.Buy(new(SpecialPackDefinition.ShopReferenceIdTableName, 4, 4, 4));
            if (!isPaid)
                Restart();
        }
        game.Host.On(Phase.Update, Buy);
        game.Run.RunUntil(() => isCutOff);
        game.Run.Run(1);
        game.Run.RunUntil(() => game.Stands, 60);
        if (isPaid)
            game.Run.RunUntil(game.Has<ShopPackReceivedPopupBehaviour>, 60);
        game.Run.Run(5);
        // Exactly one popup may be open. After payment it is the parcel; otherwise it is the
        // special offer, which opens by itself in this yard, and no word of the broken purchase.
        Assert.Equal(
            [isPaid ? typeof(ShopPackReceivedPopupBehaviour) : typeof(SpecialOfferPopupBehaviour)],
            game.Presentation.PopupManager.GetVisibleInstances().Select(static p => p.GetType())
        );
    }
}
