/*
 * Keeps a table from each popup's type to a function that opens an example of it. Plain popups are
 * found by reflection and opened by their type alone; the others get a content object, which
 * decides the popup it belongs to. Contents are made only when the function is called, and some of
 * them first put a gift, an offer, a puzzle or artifact parts into the game model. So opening an
 * example can change the game that the context belongs to.
 */
using Quarrymoor.Client.Shop;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Gifts;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Museum;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Chests;
using Quarrymoor.Ui.Comic;
using Quarrymoor.Ui.Daily;
using Quarrymoor.Ui.Dials;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Levels;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Messages;
using Quarrymoor.Ui.Museum;
using Quarrymoor.Ui.Pet;
using Quarrymoor.Ui.Popups;
using Quarrymoor.Ui.Quests;
using Quarrymoor.Ui.Settings;
using Quarrymoor.Ui.Shop;
using Quarrymoor.Ui.Shows;
using Quarrymoor.Ui.Speech;
using Quarrymoor.Ui.Spirits;
using Quarrymoor.World;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Scenes.Popups;

/// <summary>
/// One example of each popup, ready to be opened over a location: for tests that go through all of them, and for their pictures.
/// </summary>
internal static class EveryPopup
{
    /// <summary>
    /// Opens nothing itself. The functions hold on to the context and ask for the current location
    /// when they are called, so the player must be in a place with the tile and the actor named
    /// below.
    /// </summary>
    public static IReadOnlyDictionary<Type, Func<PopupBehaviour>> Of(PresentationContext context)
    {
        var popups = context.PopupManager;
        var all = new Dictionary<Type, Func<PopupBehaviour>>();
        // T follows from the content: what implements IShownBy of a popup is filed under that
        // popup. The dictionary throws on a type that is already there, so a second example for
        // one popup, or one for a plain popup, fails at once.
        void Add<T>(Func<IShownBy<T>> content)
            where T : PopupBehaviour => all.Add(typeof(T), () => popups.Open(content()));
        // Types has already left out the abstract classes, so each of these can be opened.
        foreach (var type in Types.Where(t => t.IsSubclassOf(typeof(PlainPopup))))
            all.Add(type, () => popups.Open(type));

        Add(() => new Terms(() => { }));
        Add(() => new Journey(LoadingPopupBehaviour.LoadingType.BetweenScreens, null));
        Add(() => new ServerError("The fog is thick today.", "Good", null, ShowRestartGameText: true));
        Add(() => new LostLocation(() => { }, () => { }));
        Add(() => new Sign("SIGN_YARD"));
        // Needs an actor "maud" in the current location; the exclamation marks check nothing when
        // the code runs.
        Add(() =>
            new Talk(
                context.GameModelContext.GetCurrentLocation()!,
                context.GameModelContext.GetCurrentLocation()!.GetActorModelReadOnly(new("maud"))!,
                null,
                ExecutedByPlayer: true
            )
        );
        Add(() => new MissingPrice(new RewardVO([new ItemVO(MaterialIdEnum.COINS, 120), new ItemVO(ItemType.Material, 102, 2)])));
        Add(() =>
        {
            // the game asks nothing yet
            var rows = (List<SurveyDefinition>)context.GameModelContext.Definitions.Get<SurveyDefinition>();
            if (rows.Count == 0)
                rows.Add(
                    new()
                    {
                        IdRaw = 1,
                        TitleLocaKey = "POPUP_SURVEY",
                        Body1LocaKey = "SIGN_YARD",
                        Body2LocaKey = "GUI094",
                        ActorSprite = "art/pell",
                    }
                );
            return new Survey(rows[0].Id);
        });
        Add(() => new Message("GUI094", "GUI309"));
        Add(() => new FoundPet());
        Add(static () => new Letters());
        Add(() => new LevelUp(context.GameModelContext.Definitions.GetNextPlayerLevelDefinition(2)!, static () => true));
        Add(() => new QuestInfo(new(1)));
        Add(() => new QuestCompleted(new(3)));
        Add(() => new HeavyChest(new HeavyOne(ChestOf(context), new(MaterialIdEnum.COINS, 20))));
        Add(() =>
        {
            // The parts that are missing are added first, so the model knows all three, including
            // part 3 that the chest holds. The check keeps a second opening from adding them
            // again.
            foreach (int part in new[] { 1, 2, 3 })
                if (!context.GameModelContext.ArtifactsModelReadOnly.HasArtifactPart(new(part)))
                    ((ArtifactsModel)context.GameModelContext.ArtifactsModelReadOnly).AddArtifactPart(new(part), 1);
            return new FoundPart(new Chest(ChestOf(context), new(ItemType.ArtifactPart, 3, 1)));
        });
        Add(() => new LanternInfo(new(2), static () => { }));
        Add(() => new SummonedSpirit(new(2), new(6), 1, null));
        Add(() => new DialLock(new("lever")));
        Add(() => new OpeningStory(null));
        Add(() => new ShadowPlay(static _ => { }));
        Add(() => new IslandInfo(new(2)));
        Add(() => new WonStars([new(2), new(3)]));
        Add(() => new LockedAct(new(2)));
        Add(() => new DailyPuzzle(PuzzleOf(context)));
        Add(() => new DailyPuzzleTime(PuzzleOf(context)));
        Add(() => new Gift(GiftOf(context)));
        Add(() => new Purchase(OfferOf(context)));
        Add(() => new ReceivedPack(OfferOf(context)));
        Add(() => new SpecialOffer(SpecialOfferOf(context)));
        // The store must know a product "4", as Find is expected to return one.
        Add(() => new StoreSheet(context.Host.Get<LocalStore>().Find("4")!, static _ => { }));
        Add(static () =>
            new RestoreConflict(new("conflict", null, new("4f1c0a", "here", new(3, 12, 8)), new("77b09e", "there", new(12, 140, 61)), []))
        );
        return all;
    }

    /// <summary>
    /// The real chest that the examples below wrap. The current location must have a tile
    /// "chestsign".
    /// </summary>
    internal static IReadOnlyTileModel ChestOf(PresentationContext context) =>
        context.GameModelContext.GetCurrentLocation()!.GetReadOnlyTileModel(new("chestsign"))!;

    /// <summary>
    /// Only reads pack 1 from the definitions and leaves the model as it is, unlike the helpers
    /// below.
    /// </summary>
    private static Offer OfferOf(PresentationContext context) => new(context.GameModelContext.Definitions.Get<PackShopDefinition>(1));

    /// <summary>
    /// Writes offer 1 into the model and reads it back by the same number, so the popup gets what
    /// the model holds. This happens at every opening, and the seven days then count from that
    /// moment.
    /// </summary>
    private static SpecialOfferSessionData SpecialOfferOf(PresentationContext context)
    {
        var now = context.ServerTime;
        ((ShopModel)context.GameModelContext.ShopModelReadOnly).UpdateSpecialOffer(
            new()
            {
                SpecialOfferDefinitionId = 1,
                ExpireAt = now.AddDays(7),
                PresentedAt = now,
                SpecialOfferPacks = [new() { DefinitionId = 1 }],
            }
        );
        return context.GameModelContext.ShopModelReadOnly.GetSpecialOffer(1)!;
    }

    /// <summary>
    /// Adds a gift only when there is none and returns the first in the list. That may be one the
    /// player already had, not the example with energy and coins. If it has been claimed and the
    /// list is empty, the next opening adds a new one.
    /// </summary>
    private static GiftId GiftOf(PresentationContext context)
    {
        var gifts = (GiftModel)context.GameModelContext.GiftModelReadOnly;
        if (gifts.GetGifts().Count == 0)
            gifts.AddGift(new(new("gift"), new([new(MaterialIdEnum.ENERGY, 30), new(MaterialIdEnum.COINS, 30)])));
        return gifts.GetGifts()[0].Id;
    }

    /// <summary>
    /// Two popups share this puzzle: whichever opens first adds it, half done with 3 of 8 stones
    /// and no chest of 2, and the other finds it there. Its five hours therefore run from the first
    /// opening and are not renewed.
    /// </summary>
    private static DailyPuzzleChallengeId PuzzleOf(PresentationContext context)
    {
        var puzzles = (DailyPuzzleChallengesModel)context.GameModelContext.DailyPuzzleChallengesModelReadOnly;
        if (puzzles.GetDpc(new(1)) == null)
            puzzles.AddDailyPuzzleChallenge(
                new()
                {
                    ChallengeDefinitionId = new(1),
                    ExpireAt = context.ServerTime.AddHours(5),
                    DestroyableTileProgressTotal = 8,
                    DestroyableTileProgressCurrent = 3,
                    ChestTileProgressTotal = 2,
                    Rewards = [new(), new()],
                }
            );
        return new(1);
    }

    /// <summary>A chest of the yard that holds something else.</summary>
    internal class Chest(IReadOnlyTileModel chest, ItemVO item) : IReadOnlyTileModel
    {
        /// <summary>
        /// What describes the tile and its place is passed on from the real chest; only the rewards
        /// are answered here. The wrapped tile is not changed.
        /// </summary>
        public LocationTileDefinition LocationTileDefinition => chest.LocationTileDefinition;
        public IReadOnlyLocationModel ReadOnlyLocationModel => chest.ReadOnlyLocationModel;
        public ILocationTileBase? ReferenceToTile => chest.ReferenceToTile;

        /// <summary>
        /// Holds just the one item, whatever is in the chest of the yard.
        /// </summary>
        public RewardVO GetRewards() => new(item);

        public RewardsTypeEnum GetRewardsType() => RewardsTypeEnum.Materials;
    }

    /// <summary>The yard has none.</summary>
    internal sealed class HeavyOne(IReadOnlyTileModel chest, ItemVO item) : Chest(chest, item), IReadOnlyPremiumChestTileModel
    {
        /// <summary>
        /// Nothing here remembers a claim, so the chest counts as unopened however often it is
        /// asked.
        /// </summary>
        public bool IsClaimed => false;
    }

    /// <summary>A popup without an example above is found by its test.</summary>
    public static IEnumerable<Type> Types =>
        new[] { typeof(ShopPopupBehaviour), typeof(PopupBehaviour) }
            .SelectMany(t => t.Assembly.GetTypes())
            .Where(t => t.IsSubclassOf(typeof(PopupBehaviour)) && !t.IsAbstract);
}
