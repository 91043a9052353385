/*
 * Checks lanterns, kiln, dusting and collection in two ways. SpiritTests plays in a bare location:
 * a test sets the model up, opens a popup, taps objects by name or text, and compares the screen
 * with the model. No backend answers there, so tests hand in the result of a lantern themselves.
 * SpiritEveningTests runs whole games and opens them again, to see that what was shown has also
 * been kept. Nearly every step is followed by some running time, because popups and cards move
 * before they can be tapped or read.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Quarrymoor.Art;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Camp;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Messages;
using Quarrymoor.Ui.Spirits;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;
using Xunit;

namespace Quarrymoor.Scenes.Spirits;

public sealed class SpiritTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;

    public SpiritTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _play = new LocationPlay(_run.Host.Create("Game"), TestContent.Yard);
        _play.HearOut(_run);
    }

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Half a second lets the popup arrive, so that taps and positions taken afterwards hold.
    /// </summary>
    private T Open<T>()
        where T : World.Popups.PlainPopup
    {
        var popup = _play.Context.PopupManager.Open<T>();
        _run.Run(.5);
        return popup;
    }

    /// <summary>
    /// Several active objects may share a name. The highest is taken, and the leftmost among those
    /// at the same height; First throws when none is active. The default wait outlasts the movement
    /// that follows most taps in the kiln.
    /// </summary>
    private void Tap(string name, double wait = 1.3)
    {
        var named = new ReferencableSceneObject(name)
            .GetValues()
            .FindAll(static o => o.ActiveInTree)
            .OrderByDescending(static o => o.Transform.Position.Y)
            .ThenBy(static o => o.Transform.Position.X)
            .First();
        _run.Tap(((RectTransform)named.Transform).Center);
        _run.Run(wait);
    }

    /// <summary>
    /// Strips tags for style, so "&lt;b&gt;12&lt;/b&gt; / 40" reads "12 / 40".
    /// </summary>
    private static string Plain(string text) => Regex.Replace(text, "<[^>]*>", "");

    /// <summary>
    /// Adds one of each number given; a number given twice adds two.
    /// </summary>
    private void Has(params int[] spirits)
    {
        foreach (int spirit in spirits)
            _play.Model.SpiritsModel.AddSpirit(new(spirit), 1);
    }

    /// <summary>
    /// Cards in reading order. Heights are rounded so that tiny differences do not tear a row
    /// apart, which would mix up left and right.
    /// </summary>
    private static IEnumerable<SpiritItemBehaviour> Cards(Component within) =>
        within
            .Object.AllBelow<SpiritItemBehaviour>()
            .OrderByDescending(static c => MathF.Round(c.Transform.Position.Y))
            .ThenBy(static c => c.Transform.Position.X);

    /// <summary>Both numbers on a card count: many lunches at once are worth as much as some more each hour.</summary>
    [Fact]
    public void TheStarStandsOnWhoBringsMostInAll()
    {
        const int Gust = 8,
            Kindle = 7;
        Has(Gust, Kindle);
        _play.Model.EnergyTankModel.BuySlot(1);
        var kiln = Open<EnergyTankPopupBehaviour>();
        Tap("kiln_add");
        // False sorts before true, so the card with the star comes first. Cards without data hold
        // no spirit and are left out.
        Assert.Equal(
            [Kindle, Gust],
            Cards(kiln)
                .Where(static c => c.Data != null)
                .OrderBy(static c => !c.Data!.IsStrongestSpirit)
                .Select(static c => c.Data!.SpiritDefinitionId.Id)
        );
    }

    /// <summary>Who moves in is chosen by the player, and not by a hurried second tap.</summary>
    [Fact]
    public void ADoubleTapBuysAPlaceAndNothingElse()
    {
        _play.Model.MaterialsModel.AddMaterial(MaterialIdEnum.COINS, 500, Model.Materials.MaterialsSourceTypeEnum.QUEST);
        Has(3);
        var kiln = Open<EnergyTankPopupBehaviour>();
        // Only .3 seconds pass before the second tap, which lands on the card now standing where
        // the place was bought.
        Tap("kiln_place", .3);
        _run.Tap(((RectTransform)Cards(kiln).First().Transform).Center);
        _run.Run(1);
        // The bought place must still ask for a spirit, and the next one must still be for sale.
        Assert.StartsWith("AddSpirit BuySlot Locked", string.Join(' ', Cards(kiln).Select(static c => $"{c.CurrentState}")));
        Assert.Equal(1, _play.Model.EnergyTankModel.GetSlotsCount());
    }

    /// <summary>The places from the first on: "3" holds that spirit, "-" was bought and is empty.</summary>
    [Theory]
    [InlineData(0, "", "BuySlot BuySlot"), InlineData(30, "3 -", "Spirit AddSpirit BuySlot BuySlot")]
    [InlineData(30, "3 - -", "Spirit AddSpirit FreeSlot BuySlot")]
    [InlineData(0, "- 3 - -", "AddSpirit Spirit Locked")] // the lock counts more than what was bought
    public void PlacesSayWhatCanBeDone(int word, string bought, string states)
    {
        _play.Model.MaterialsModel.AddMaterial(MaterialIdEnum.FAME, word, Model.Materials.MaterialsSourceTypeEnum.QUEST);
        int slot = 0;
        // Places count from 1. For "3 -" the first is bought and given spirit 3, and the second is
        // bought and left empty.
        foreach (string spirit in bought.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            _play.Model.EnergyTankModel.BuySlot(++slot);
            if (spirit != "-")
                _play.Model.EnergyTankModel.AddSpiritToSlot(slot, new(int.Parse(spirit)));
        }
        string seen = string.Join(' ', Cards(Open<EnergyTankPopupBehaviour>()).Select(static c => $"{c.CurrentState}"));
        // The first empty place says AddSpirit and further empty ones FreeSlot. In the last case
        // four were bought without any good word, so the third is locked all the same.
        Assert.StartsWith(states + " Locked", seen);
        // Whatever was bought, the kiln shows twelve places in all.
        Assert.Equal(12, seen.Split(' ').Length);
        _run.Shown("330");
    }

    /// <summary>The third place waits for 15, and then costs 70 tallies; whoever wakes a lantern reads it, and a lesson waits for it.</summary>
    [Theory, InlineData(14, "RING_PLACE_WAITS", 15, false), InlineData(15, "RING_PLACE_COSTS", 70, true)]
    public void APlaceIsForSaleFromExactlyItsGoodWordOn(int word, string key, int number, bool isForSale)
    {
        _play.Model.MaterialsModel.AddMaterial(MaterialIdEnum.FAME, word, Model.Materials.MaterialsSourceTypeEnum.QUEST);
        _play.Model.MaterialsModel.AddMaterial(MaterialIdEnum.COINS, 500, Model.Materials.MaterialsSourceTypeEnum.QUEST);
        // With the first two places taken, the third is the next to be sold, and its condition or
        // its price is what the lantern popup must name.
        foreach (int place in new[] { 1, 2 })
            _play.Model.EnergyTankModel.AddSpiritToSlot(place, new(place));
        Open<SpiritSummoningPopupBehaviour>();
        _run.Shown(LocalizationProvider.Translate(key, number));
        Assert.Equal(isForSale, _play.Model.EnergyTankModelReadOnly.GetBuyableSpiritSlot() != null);
    }

    /// <summary>Only who lives in the kiln can be taken out of it.</summary>
    [Theory, InlineData(true, "KILN_TAKE_OUT"), InlineData(false, "KILN_NOT_THEM")]
    public void WhoWasOnlyChosenIsNotInTheKilnYet(bool livesThere, string button)
    {
        // Somebody has to be waiting in the list, or there would be nobody to choose in the second
        // case.
        Has(6);
        _play.Model.EnergyTankModel.BuySlot(1);
        if (livesThere)
            _play.Model.EnergyTankModel.AddSpiritToSlot(1, new(1));
        var kiln = Open<EnergyTankPopupBehaviour>();
        _run.Tap(((RectTransform)Cards(kiln).First().Transform).Center);
        _run.Run(1.3);
        if (!livesThere)
            Tap("kiln_spirit");
        _run.Shown(LocalizationProvider.Translate(button));
        // The button keeps its name although its label differs. Both cases end with nobody chosen,
        // but only in the first was anybody living there.
        Tap("kiln_take_out");
        _run.Shown(LocalizationProvider.Translate("KILN_CHOOSE"));
    }

    /// <summary>The counters show first what would be, then what is; and nothing is changed that was not meant.</summary>
    [Fact]
    public void WhoMovesInIsSeenInTheLunch()
    {
        Has(1, 6, 6); // a pebble and two cinders
        _play.Model.EnergyTankModel.BuySlot(1);
        var bar = _play.Model.EnergyBarModel;
        var popup = Open<EnergyTankPopupBehaviour>();
        // The first two counters in the popup are the lunch and what comes each hour; their tags
        // are removed before comparing.
        string Lunch() => Plain(string.Join(' ', popup.Object.AllBelow<ResourceBehaviour>().Take(2).Select(static r => r.TextLabel.Text)));
        int capacity = bar.GetCapacity(),
            hour = bar.GetRegenerationRatePerHour();
        // The text expected once capacity and hourly rate have grown by so much, measured from the
        // values before anybody moved in.
        string Would(int more, int sooner) =>
            $"{_play.Model.MaterialsModel.GetMaterialAmount(MaterialIdEnum.ENERGY)} / {capacity + more} +{hour + sooner}";

        Assert.Equal(Would(0, 0), Lunch());
        Tap("kiln_add");
        // Two spirits of one kind get a card each, and the stronger kind stands first.
        Assert.Equal("6 6 1", string.Join(' ', Cards(popup).Select(static c => c.Data!.SpiritDefinitionId.Id)));
        Tap("kiln_spirit");
        // Choosing a cinder shows 11 more lunches and 4 more an hour, while the model still has
        // its old capacity.
        Assert.Equal((Would(11, 4), capacity), (Lunch(), bar.GetCapacity()));
        // No wait here: the card turns to its new state while both numbers are still flying, and
        // the flight is what is looked at next.
        Tap("kiln_put", 0);
        _run.RunUntil(() => Cards(popup).FirstOrDefault()?.CurrentState == SpiritItemBehaviour.State.Spirit, 1);
        var card = ((RectTransform)Cards(popup).First().Transform).Center;
        // Exactly two things may fly, and both have to start from within 40 of the card, wherever
        // the card has moved to.
        Assert.Equal(
            [true, true],
            popup
                .Object.AllBelow<AnimatedSpiritLayerBehaviour>()[0]
                .Object.Children.Where(static c => c.Active)
                .Select(flying => Vector2.Distance(((RectTransform)flying.Transform).Center, card) < 40)
        );
        _run.Run(1.3);
        // The text is the same as in the preview; now the model has followed.
        Assert.Equal((Would(11, 4), capacity + 11), (Lunch(), bar.GetCapacity()));

        // somebody else, then the same one again: nothing happens
        _run.Tap(((RectTransform)Cards(popup).First().Transform).Center);
        _run.Run(.5);
        _run.Tap(((RectTransform)Cards(popup).Last().Transform).Center);
        _run.Run(1.3);
        // The pebble would bring 6 and 3 in place of the cinder's 11 and 4, so the preview
        // replaces the one who lives there and does not add to them.
        Assert.Equal(Would(6, 3), Lunch());
        Tap("kiln_spirit");
        // Choosing the other cinder after the pebble has changed nothing yet, and putting it in
        // below leaves the same sums.
        Assert.Equal(new SpiritId(6), _play.Model.EnergyTankModel.GetSpiritDefinitionId(1));
        Tap("kiln_put");
        Assert.Equal((Would(11, 4), capacity + 11), (Lunch(), bar.GetCapacity()));
    }

    /// <summary>The only one there is sits in the kiln: taken out, it stands in the list, and nothing says that nobody is there.</summary>
    [Fact]
    public void TheOnlySpiritIsTakenOutIntoAnEmptyList()
    {
        _play.Model.EnergyTankModel.BuySlot(1);
        _play.Model.EnergyTankModel.AddSpiritToSlot(1, new(1));
        var popup = Open<EnergyTankPopupBehaviour>();
        _run.Tap(((RectTransform)Cards(popup).First().Transform).Center);
        _run.Run(.5);
        const string Nobody = "Nobody else is waiting.";
        // The message has to be there first, or its absence after the taking out would prove
        // nothing.
        _run.Shown(Nobody);
        Tap("kiln_take_out");
        Assert.DoesNotContain(popup.Object.AllBelow<Label>(), static l => l.Text == Nobody);
        Assert.Single(Cards(popup));
    }

    /// <summary>Dusted before it has arrived: the panel holds nobody who is gone, and the next one can be chosen at once.</summary>
    [Fact]
    public void WhoIsDustedOnTheWayNeverArrives()
    {
        Has(1, 1, 3);
        var popup = Open<EnergyTankPopupBehaviour>();
        popup.OnDustingButtonClicked();
        _run.Run(.5);
        // The dust button is tapped a tenth of a second after the choice, while the chosen one is
        // still on the way to the panel.
        Tap("kiln_spirit", .1);
        Tap("kiln_dust", 1);
        _run.Shown(LocalizationProvider.Translate("KILN_CHOOSE"));
        Tap("kiln_spirit", .1);
        Tap("kiln_dust", .1);
        // This choice is left alone for .6 seconds and must arrive in a panel that two interrupted
        // ones have used before.
        Tap("kiln_spirit", .6);
        _run.Shown("Pebble");
        // Three were there and two were dusted; the one only chosen is still owned.
        Assert.Equal(1, _play.Model.SpiritsModel.GetAll().Sum(static s => s.Amount));
    }

    /// <summary>Five hundred spirits need no more cards than fit into the window.</summary>
    [Fact]
    public void AMultitudeOfSpiritsIsAListLikeAnyOther()
    {
        // Runs through the numbers 1 to 40: twelve full rounds make 480, and the last 20 give
        // spirits 1 to 20 one more.
        for (int i = 0; i < 500; i++)
            Has(i % 40 + 1);
        var popup = Open<EnergyTankPopupBehaviour>();
        popup.OnDustingButtonClicked();
        _run.Run(.5);
        var page = popup.Object.AllBelow<DustingPageBehaviour>()[0];
        var list = page.Object.AllBelow<ScrollView>()[0];
        Assert.Equal(3, Cards(page).First().SpiritDefinitionId!.Id);
        // Scrolls in hundredths with a frame for each, so the list has to fill its cards anew all
        // the way and not just at the end.
        for (float x = 0; x <= 1; x += .01f)
        {
            list.Position = new(x, 1);
            _run.Step();
        }
        _run.Run(1);
        Assert.Contains(Cards(page).Last().SpiritDefinitionId!.Id, new[] { 7, 10, 24, 36 }); // the most in all
        // Inactive cards are counted too, since hiding hundreds of them would not be the same as
        // using a few again.
        Assert.InRange(page.Object.AllBelow<SpiritItemBehaviour>(inactive: true).Count, 5, 14);
    }

    /// <summary>Nobody answers here: the lantern shakes for a while, then it hangs there as before and can be opened again.</summary>
    [Fact]
    public void ALanternThatNobodyAnswersIsGivenUp()
    {
        _play.Model.MaterialsModel.AddMaterial(MaterialIdEnum.COINS, 100, Model.Materials.MaterialsSourceTypeEnum.QUEST);
        var popup = Open<SpiritSummoningPopupBehaviour>();
        _run.Tap("40");
        _run.Run(5);
        // A result for a different lantern arrives in the middle and must neither end the waiting
        // nor show anybody.
        _play.Model.SpiritsModel.SummoningSpiritDone(new(1), new(6)); // out of another one
        _run.Run(5);
        popup.OnBackButtonPressed();
        // Ten seconds in, the popup still refuses to close because an answer may come.
        Assert.False(popup.IsClosing);
        _run.Run(13);
        // After 23 seconds the price is back on the lantern, and from here the popup closes as
        // usual.
        _run.Shown("40");
        Assert.False(_play.Context.PopupManager.IsVisible<SpiritClaimPopupBehaviour>());
        popup.OnBackButtonPressed();
        Assert.True(popup.IsClosing);
    }

    /// <summary>Opening a lantern completes an honour: whoever came is seen first, its banner after that.</summary>
    [Fact]
    public void AnHonourDoesNotKeepASpiritWaiting()
    {
        _play.Model.MaterialsModel.AddMaterial(MaterialIdEnum.COINS, 100, Model.Materials.MaterialsSourceTypeEnum.QUEST);
        _play.Model.AchievementsModel.AchievementGenerate(new() { AchievementDefinitionId = new(1) });
        Open<SpiritSummoningPopupBehaviour>();
        _run.Tap("40");
        _run.Run(2);
        // The honour is complete before the spirit arrives, so only a deliberate order lets the
        // spirit be seen first.
        _play.Model.AchievementsModel.AchievementIncreaseProgress(new() { AchievementDefinitionId = new(1), IncreasedProgressAmount = 10 });
        _play.Model.SpiritsModel.SummoningSpiritDone(new(2), new(6));
        _run.Run(.5);
        Assert.True(_play.Context.PopupManager.IsVisible<SpiritClaimPopupBehaviour>());
        _run.Run(1);
        // The banner is looked for once the spirit has been taken and its popup has had a second
        // to leave.
        Tap("spirit_take", 1);
        _run.Shown("An honour. The board pays for it.");
    }

    /// <summary>The backend draws by weight, so the weights are what the player is told.</summary>
    [Theory, InlineData(1, "Flame: 50 %, Star: 50 %"), InlineData(2, "Spark: 65 %, Glow: 30 %, Flame: 5 %")]
    public void TheChancesOfALanternAreTrue(int lantern, string chances)
    {
        // The expected chances add up to a hundred for each lantern, as in 65, 30 and 5; they are
        // picked out of the popup by their percent sign, in the order of the tree.
        var popup = _play.Context.PopupManager.Open(new LanternInfo(new(lantern), static () => { }));
        _run.Run(.5);
        var texts = popup.Object.AllBelow<Label>().Select(static l => l.Text);
        Assert.Equal(chances, string.Join(", ", texts.Where(static t => t.Contains('%'))));
    }

    /// <summary>The next chapter brings its own lanterns: the page before turns to them, and only the first time.</summary>
    [Fact]
    public void NewLanternsAreShownToBeNewOnce()
    {
        ((QuestActModel)_play.Model.QuestsModel.GetAct()).ChangeAct(new(2));
        // The act was changed before opening, so the popup starts on the old chapter and has two
        // seconds to turn.
        var popup = Open<SpiritSummoningPopupBehaviour>();
        _run.Shown("Chapter I");
        _run.Run(2);
        _run.Shown("Chapter II");
        _run.Shown("Brick lantern");
        popup.OnClosePopup();
        _run.Run(.5);
        // The second time, chapter II has to be there after the half second Open waits, with no
        // turning from chapter I.
        Open<SpiritSummoningPopupBehaviour>();
        _run.Shown("Chapter II");
    }

    /// <summary>Of a family, the rarest that was met is seen; whoever looks at another one sees that one from then on.</summary>
    [Fact]
    public void AFamilyShowsWhoWasMet()
    {
        // Both belong to one family and slate is the rarer, so it stands for the family until
        // pebble is looked at.
        Has(1, 9); // pebble and slate
        var popup = Open<EnergyTankPopupBehaviour>();
        popup.OnCollectionButtonClicked();
        _run.Run(.5);
        _run.Shown("Slate");
        _run.Tap("Slate");
        _run.Run(.3);
        _run.Shown("Remembers everything you write on it.");
        _run.Tap("Pebble");
        _run.Shown("Sits. Glows. Sits.");
        _run.Tap("Not met");
        // A spirit added while the page is open must not throw the player off the one being looked
        // at.
        Has(3); // somebody else comes meanwhile
        _run.Run(.3);
        _run.Shown(LocalizationProvider.Translate("SPIRIT_NOT_MET_YET"));
        // Looking at one not met leaves the choice with pebble, the last one looked at that was
        // met.
        Assert.Equal(new SpiritRarityId(1), _play.Model.SpiritsModel.GetCollectionSpiritSelection(new(1)));
        // Back leaves only the single family here; the popup stays open on its collection.
        popup.OnBackButtonPressed();
        _run.Run(.3);
        _run.Shown("Pebble");
        Assert.Equal(EnergyTankPopupBehaviour.EnergyTankPopupTabEnum.COLLECTION, popup.Tab);
    }

    /// <summary>A price that can be paid at last looks like it, whoever has brought the coins, and is marked.</summary>
    [Fact]
    public void APlaceIsNotTooDearAnyMoreOnceThereAreCoins()
    {
        Has(1);
        var popup = Open<EnergyTankPopupBehaviour>();
        // The card is fetched once and read again after the payment: it has to change in place,
        // without the popup being opened anew.
        var place = Cards(popup).First();
        bool IsTooDear() => place.Object.AllBelow<MultiMaterialBuyButtonBehaviour>()[0].Prices[0].TextLabel.Style.Color == Inks.TooDear;
        bool IsMarked() => place.Object.AllBelow<Label>().Exists(static l => l.Text == "!");
        Assert.Equal((true, false), (IsTooDear(), IsMarked()));
        _play.Model.MaterialsModel.AddMaterial(MaterialIdEnum.COINS, 500, Model.Materials.MaterialsSourceTypeEnum.QUEST);
        _run.Run(.2);
        Assert.Equal((false, true), (IsTooDear(), IsMarked()));
    }

    /// <summary>Developers drag a family to another place, and what they copy is what the rows of the collection hold.</summary>
    [Fact]
    public void PlacesOfFamiliesAreDraggedCopiedAndPasted()
    {
        _play.Model.IsDeveloperMode = true;
        Open<EnergyTankPopupBehaviour>().OnCollectionButtonClicked();
        _run.Run(.5);
        // One row for each family: across, up and size. The first two are shares of the area,
        // which is why the 0.5 of the third stands in the middle.
        const string Rows = "0.102;0.349;1\n0.301;0.266;1\n0.500;0.349;1\n0.699;0.266;1\n0.898;0.349;1\n";
        _run.Tap("copy places");
        Assert.Equal(Rows, _run.Devices.Clipboard);
        var swing = (RectTransform)_run.Host.Root.AllBelow<CollectionSpiritBehaviour>()[2].Transform;
        var before = swing.Center;
        // The third row is moved left and up and enlarged; its line ends are changed as well, as
        // the clipboard may bring either kind.
        _run.Devices.Clipboard = Rows.Replace("0.500;0.349;1", "0.25;0.6;1.2").ReplaceLineEndings("\r\n");
        _run.Tap("paste places");
        _run.Step();
        Assert.Equal((1.2f, true), (swing.LocalScale.X, swing.Center.X < before.X && swing.Center.Y > before.Y));
        _run.Drag(swing.Center, swing.Center + new Vector2(100, 0));
        _run.Tap("copy places");
        // A drag of 100 to the right takes 0.25 to somewhere from 0.3 up to below 0.4, while
        // height and size stay as pasted.
        Assert.Matches(@"\n0\.3\d\d;0\.600;1\.2\n", _run.Devices.Clipboard);
    }
}

public sealed class SpiritEveningTests
{
    /// <summary>What the game has shown is what the backend has kept.</summary>
    [Fact]
    public void AnEveningWithSpiritsIsThereTheNextDay()
    {
        var play = new Playing(content: RichYard.Folder);
        play.Enter();
        // The evening happens only while its pictures are asked for, so the loop has to run to the
        // end although it uses none.
        foreach (string _ in SpiritsDemonstration.Evening(play)) { }
        string here = Records(play);
        // Two empty records would be equal too, so a spirit must have been kept before the
        // comparison means anything.
        Assert.Matches("\"SpiritDefinitionId\":\\d", here);
        using var again = play.Reopen();
        again.Enter();
        Assert.Equal(here, Records(again));
    }

    /// <summary>Paid, and half a second later the machine is off: somebody came all the same.</summary>
    [Fact]
    public void ALanternThatWasPaidIsOpenAfterAKill()
    {
        using var play = new Playing(content: RichYard.Build("60 energy, 60 coins"));
        play.Enter();
        play.Presentation.PopupManager.Open<SpiritSummoningPopupBehaviour>();
        play.Run.Run(1);
        play.Run.Tap("40");
        play.Run.Run(.5);
        // The spirit was never seen to arrive in the first run; the reopened game must have both
        // sides of the trade, 60 less 40 coins and one spirit.
        using var again = play.ReopenAfterAKill();
        again.Enter();
        var model = again.Presentation.GameModelContext;
        Assert.Equal(
            (20, 1),
            (
                model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS),
                model.SpiritsModelReadOnly.GetAll().Sum(static s => s.Amount)
            )
        );
    }

    /// <summary>
    /// Turns what should survive a restart into one text: the spirit and kiln rows, the capacity,
    /// the hourly rate and the other materials. Lunch itself is left out because it grows with
    /// time. Rows are sorted by kind and materials by their text, so the order in which kinds or
    /// materials are listed makes no difference.
    /// </summary>
    private static string Records(Playing play)
    {
        var model = play.Presentation.GameModelContext;
        return string.Join(
            '\n',
            model
                .GetPlayerData()
                .Where(static r => r.Key is "spirit" or "energy_tank")
                .OrderBy(static r => r.Key)
                .Select(static r => System.Text.Json.JsonSerializer.Serialize(r.Value, r.Value.GetType(), Json.Options))
                .Append($"{model.EnergyBarModelReadOnly.GetCapacity()}")
                .Append($"{model.EnergyBarModelReadOnly.GetRegenerationRatePerHour()}")
                .Append(
                    string.Join(
                        ", ",
                        model
                            .MaterialsModelReadOnly.GetAllMaterials()
                            .Where(static m => m.Id != (int)MaterialIdEnum.ENERGY && m.Amount > 0)
                            .Select(static m => $"{m.Amount} of {m.Id}")
                            .Order()
                    )
                )
        );
    }
}
