/*
 * Tests letters and presents, and what is reached through them: words that are redeemed, links
 * into the game, the counters of pages, and the choice between two saved players. Each test enters
 * its own game, brings letters or gifts into the model as commands or through
 * LettersDemonstration, and opens the popups through the PopupManager. Taps go through the private
 * Tap, which finds a button by its translated text. Since popups open and close over time, the
 * code waits between an action and its check.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Gifts;
using Quarrymoor.Model.Messages;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.Ui.Bag;
using Quarrymoor.Ui.Facilities;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Laboratory;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Messages;
using Quarrymoor.Ui.Museum;
using Quarrymoor.Ui.Popups;
using Quarrymoor.Ui.Settings;
using Quarrymoor.Ui.Shop;
using Quarrymoor.World.Markers;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Daily;

public sealed class LetterTests
{
    /// <summary>
    /// Translates the key when it is called, and then waits long enough for a popup to open or
    /// close.
    /// </summary>
    private static void Tap(Playing game, string key)
    {
        game.Run.Tap(LocalizationProvider.Translate(key));
        game.Run.Run(.8);
    }

    /// <summary>Typed and tapped; the backend knows the word, and knows it once. Whoever closes the present has it, too.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void AWordThatSomebodyFoundGivesItsPresentOnce(bool isTaken)
    {
        using var game = new Playing().Pretend();
        game.Enter();
        var popups = game.Presentation.PopupManager;
        var materials = game.Presentation.GameModelContext.MaterialsModelReadOnly;
        int lunch = materials.GetMaterialAmount(MaterialIdEnum.ENERGY);
        // The order matters, because all three go to the same backend: an unknown word, a known
        // one, and the known one again, which is now as good as unknown.
        foreach (var (word, isKnown) in new[] { ("Monday", false), ("Tuesday", true), ("Tuesday", false) })
        {
            var redeem = popups.Open<GiftRedeemPopupBehaviour>();
            game.Run.Run(.5);
            game.Run.Type(word);
            Tap(game, "GIFT_SAY");
            // The buttons are locked while the backend is asked; that all of them can be pressed
            // again is the sign that the answer has come.
            game.Run.RunUntil(() => redeem.Object.AllBelow<Button>().All(static b => b.Interactable), 30);
            game.Run.Run(.2);
            // A word that is accepted puts the present on top, one that is refused leaves the
            // player where the word was typed.
            Assert.Equal(
                isKnown ? typeof(GiftClaimPopupBehaviour) : typeof(GiftRedeemPopupBehaviour),
                popups.GetActualInstance()?.GetType()
            );
            // Taking the present and leaving it with Escape must come to the same. After a refused
            // word the popup is closed here, so that the next round opens a new one.
            if (isKnown && isTaken)
                Tap(game, "TAKE_IT");
            else if (isKnown)
                game.Run.Press(Key.Escape);
            else
                redeem.OnClosePopup();
            game.Run.Run(.5);
        }
        // 20 once, although the word was said twice, and no gift is left over in the model.
        Assert.Equal(
            (lunch + 20, 0),
            (materials.GetMaterialAmount(MaterialIdEnum.ENERGY), game.Presentation.GameModelContext.GiftModelReadOnly.GetGifts().Count)
        );
    }

    [Fact]
    public void ALetterStaysOnItsPaperWhenTheWindowIsTurned()
    {
        using var game = new Playing().Pretend();
        game.Enter();
        LettersDemonstration.Fill(game.Presentation.GameModelContext);
        game.Presentation.PopupManager.Open(new Letters());
        // First higher than wide and then back again, so that the lines have to become narrower as
        // well as wider.
        foreach (var size in new Vector2[] { new(720, 1280), new(1280, 720) })
        {
            game.Host.Get<Application>().Resize(size, false);
            game.Run.Run(.5);
            // Single also demands that exactly one letter is open, otherwise the widths below
            // could belong to another.
            var body = Assert.Single(game.Host.Root.AllBelow<MessageBoardInfoBehaviour>()).Object.GetBelow<ScrollView>()!;
            Assert.All(body.Object.AllBelow<Label>(), line => Assert.Equal(body.Rect.Width, line.Rect.Width));
        }
    }

    /// <summary>Not only lunch lies on the table for whoever was away for long.</summary>
    [Fact]
    public void APresentShowsWhoSitsInIt()
    {
        using var game = new Playing().Pretend();
        game.Enter();
        BoardDemonstration.Push(
            game.Presentation.GameModelContext,
            "Gift:Create",
            new GiftCreateData(
                new(new("present"), new([new(ItemType.Material, (int)MaterialIdEnum.ENERGY, 90), new(ItemType.Spirit, 1, 1)]))
            )
        );
        game.Presentation.PopupManager.Open(new Gift(new("present")));
        game.Run.Run(.5);
        var shown = game.Presentation.PopupManager.GetActualInstance()!.Object.AllBelow<ResourceBehaviour>();
        // Compares the order, too: what is shown follows the contents of the gift.
        Assert.Equal([ItemType.Material, ItemType.Spirit], shown.Select(static r => r.ItemVO.Id));
        Tap(game, "TAKE_IT");
        game.Run.Run(2);
        // A spirit that never arrived gives null here, and the comparison fails instead of the
        // access.
        Assert.Equal(1, game.Presentation.GameModelContext.SpiritsModelReadOnly.Get(new(1))?.Amount);
    }

    /// <summary>Whichever letter opens by itself, the others wait to be read; another one may come meanwhile.</summary>
    [Fact]
    public void OnlyTheLetterThatIsShownCountsAsRead()
    {
        using var game = new Playing().Pretend();
        game.Enter();
        var model = game.Presentation.GameModelContext;
        // The id is also the subject and the title, which is why a tap on "c" finds that letter.
        // It can be read from yesterday until tomorrow.
        void Write(string id) =>
            BoardDemonstration.Push(
                model,
                "Message:Update",
                new MessageUpdateData(
                    new()
                    {
                        Id = new(id),
                        Subject = id,
                        Title = id,
                        AvailableFrom = model.ServerTime.AddDays(-1),
                        AvailableTo = model.ServerTime.AddDays(1),
                        ShowOnScreen = "map",
                    }
                )
            );
        // The ids of all unread letters in one string, in the order of the model: "ac" means that
        // a and c are unread.
        string Unread() =>
            string.Concat(model.MessageBoardModelReadOnly.GetMessages().Where(static m => !m.IsRead).Select(static m => m.Id.Id));
        Write("a");
        Write("b");
        // Opened at b although a was written first, so only b may count as read.
        game.Presentation.PopupManager.Open(new Letters(new("b")));
        game.Run.Run(1);
        Assert.Equal("a", Unread());
        // Arrives while the popup is open. It must stay unread until it is tapped, even though the
        // list already has it.
        Write("c");
        game.Run.Run(.5);
        Assert.Equal("ac", Unread());
        game.Run.Tap("c");
        game.Run.Run(.5);
        Assert.Equal("a", Unread());
    }

    [Fact]
    public void LettersLeadWhereTheySay()
    {
        using var game = new Playing().Pretend();
        game.Enter();
        var popups = game.Presentation.PopupManager;
        string? opened = null;
        // Catches the address that would be opened outside the game; the link row opens no popup
        // and is checked only by this.
        game.Host.Get<Engine.Application>().AddressOpened += address => opened = address;
        // Null in the last column means that no popup opens: for a value that is no number, a
        // place that does not exist, an address outside, or an unknown target. An achievement may
        // come with an empty value, but not with "x".
        foreach (
            var (target, value, leads) in new (string, string?, Type?)[]
            {
                ("map", "1", typeof(LocationPopupBehaviour)),
                ("map", "north", null),
                ("map", "99", null),
                ("shop", "2", typeof(ShopPopupBehaviour)),
                ("achievement", "", typeof(AchievementsPopupBehavior)),
                ("achievement", "3", typeof(AchievementsPopupBehavior)),
                ("achievement", "x", null),
                ("museum", null, typeof(MuseumPopupBehaviour)),
                ("laboratory", null, typeof(LaboratoryPopupBehaviour)),
                ("facility_capacity", null, typeof(FacilitiesCapacityPopupBehaviour)),
                ("facility_regeneration", null, typeof(FacilitiesRegenerationPopupBehaviour)),
                ("link", "https://example.org/", null),
                ("moon", "1", null),
            }
        )
        {
            MessageLinks.Follow(game.Presentation, new BoardMessageLink(target, value));
            // Target and value stand on both sides only so that a failure names its row.
            Assert.Equal((target, value, leads), (target, value, popups.GetActualInstance()?.GetType()));
            game.Run.Run(.5);
            // A popup left over from one row would spoil the next one that expects none.
            popups.CloseAll();
            game.Run.Run(.5);
        }
        Assert.Equal("https://example.org/", opened);
    }

    /// <summary>
    /// Two pages have their counters in the same corner, and what flies to others stands beside them until something opens.
    /// </summary>
    [Fact]
    public void OnlyTheUppermostPageCounts()
    {
        using var game = new Playing().Pretend();
        game.Enter();
        var popups = game.Presentation.PopupManager;
        // Read from the transparency of the group: 0 is hidden, 1 is fully there. The covered page
        // keeps its counters and only fades them.
        float Counts(PopupBehaviour page) => page.Object.GetBelow<PageCountersBehaviour>()!.Object.Get<Group>()!.Alpha;
        var letters = popups.Open(new Letters());
        var cabinet = popups.Open<MuseumPopupBehaviour>();
        game.Run.Run(1);
        Assert.Equal((0, 1), (Counts(letters), Counts(cabinet)));
        cabinet.OnClosePopup();
        game.Run.Run(1);
        Assert.Equal(1, Counts(letters));

        // Searched anew at each call, because these marks come and go; null means that nothing
        // stands ready for XP.
        LootFloatTargetBehaviour? Marks() =>
            game
                .Host.Root.AllBelow<LootFloatTargetBehaviour>()
                .Find(static t => t is { IsDefault: true, TargetType: LootFloatTargetType.XP });
        // Sends 3 XP off from the middle of the picture, which makes the marks for them appear.
        game.Presentation.MarkerManager.CreateMarker<MultiLootMarkerBehaviour>(
                new System.Numerics.Vector3(640, 300, 0),
                false,
                MarkerManager.MarkerLayer.TOP
            )
            .Init(new(MaterialIdEnum.XP, 3));
        game.Run.RunUntil(() => Marks() != null, 3);
        game.Run.Run(.5);
        Assert.InRange(Marks()!.GetUiRect().Center.X, 900, 1190);
        // Any page that opens has to clear them away; the bag stands for one here.
        popups.Open<BagPopupBehaviour>();
        game.Run.Run(.3);
        Assert.Null(Marks());
    }

    /// <summary>Nothing of what led there stands over the place.</summary>
    [Fact]
    public void WhoeverFollowsALetterToAPlaceLeavesTheLettersBehind()
    {
        using var game = new Playing().Pretend();
        game.Enter();
        // The way starts in the camp, so that a place is left and another one loaded.
        game.Presentation.LoadCamp();
        game.Run.Run(8);
        game.Presentation.PopupManager.Open(new Letters());
        MessageLinks.Follow(game.Presentation, new BoardMessageLink("map", "1"));
        game.Run.Run(1);
        Tap(game, "LOCATION_GO");
        // Both are needed: the screen may already be the new one while the loading picture still
        // covers it.
        game.Run.RunUntil(() => game.Presentation.ScreenManager.ActiveScreen == ScreenEnum.InGame && !LoadingPopupBehaviour.Covers, 30);
        game.Run.Run(1);
        Assert.Empty(game.Presentation.PopupManager.GetVisibleInstances());
    }

    /// <summary>Who chooses is asked once more, and the game begins anew as that player.</summary>
    [Fact]
    public void OneOfTwoPlayersGoesOn()
    {
        // The first choice below is refused by the backend, and the errors from that must not fail
        // the test.
        using var game = new Playing(expectsErrors: true);
        game.Enter();
        var session = game.Main.ThornBackend.GetSessionData()!;
        // No player has this token, so the choice cannot succeed: the popup has to stay and its
        // buttons have to work again.
        var popup = Open("nobody's token");
        Choose();
        game.Run.RunUntil(() => popup.Object.AllBelow<Button>().All(static b => b.Interactable), 30);
        Assert.True(popup.IsVisible);
        var before = game.Application;
        game.Run.Run(1);
        Tap(game, "GUI004");
        // The game begins anew as another Application. In between there may be none at all, hence
        // the check for null before the comparison.
        game.Run.RunUntil(() => game.Application is { } now && now != before, 30);
        game.Enter();
        // Read again, because the game has started anew since. Open uses this variable, so it must
        // be set before the second call.
        session = game.Main.ThornBackend.GetSessionData()!;
        // This time the token is the session's own and the backend knows it, so the choice goes
        // through and the same PlayerId is expected at the end.
        Open(session.RememberMeToken);
        // Must be remembered before Choose, which runs the game for some time and may already
        // bring the new Application.
        before = game.Application;
        Choose();
        game.Run.RunUntil(() => game.Application is { } now && now != before, 30);
        game.Enter();
        Assert.Equal(session.PlayerId, game.Main.ThornBackend.GetSessionData()!.PlayerId);

        RestorePopupBehaviour Open(string token)
        {
            var opened = game.Presentation.PopupManager.Open(
                new RestoreConflict(
                    new(
                        "conflict",
                        null,
                        new(session.PlayerId, session.RememberMeToken, new(1, 5, 0)),
                        new("other", token, new(9, 50, 20)),
                        []
                    )
                )
            );
            game.Run.Run(1);
            return opened;
        }
        void Choose()
        {
            // Taken from the popup on top, so Open has to come first. Two steps follow: the button
            // of the first player shown, and then the question whether that is meant.
            var here = game.Presentation.PopupManager.GetActualInstance()!.Object.AllBelow<RestorePlayerDataBehaviour>().First();
            game.Run.Tap(((RectTransform)here.UseButton.Transform).Center);
            game.Run.Run(1);
            Tap(game, "GUI010");
            game.Run.Run(1);
        }
    }
}
