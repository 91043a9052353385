using System.Globalization;
using System.Numerics;
using System.Text.Json;
using System.Text.RegularExpressions;
using Quarrymoor.Client.Texts;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Levels;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Quests;
using Quarrymoor.Ui.Shop;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Evening;

/// <summary>
/// One player from the first start to the end of the second act, by taps alone: all places in their order, with whoever wants something
/// there, the camp between them, and what to do when lunch runs out. Beside the pictures lies an account of what came when.
/// </summary>
public partial class EveningDemonstration : Demonstration
{
    private static readonly string[] Places =
    [
        "gatehouseyard",
        "heathersteps",
        "countinghouse",
        "mirrorrow",
        "oldlift",
        "sluicecourt",
        "barrowlane",
        "dimstair",
        "filterhall",
        "pump",
    ];

    /// <summary>If nobody had to stop before, it is late enough here.</summary>
    private const string LatePlace = "filterhall";

    private readonly HashSet<string> _known = [];

    /// <summary>Since the last line of the account.</summary>
    private readonly List<string> _done = [];

    /// <summary>Who was talked to before the written solution came to them.</summary>
    private readonly List<string> _heard = [];

    /// <summary>The minute, and the popups that followed one another then.</summary>
    private readonly List<string> _rewards = [];
    private double _tookLast;
    private Playing _game = null!;
    private EveningClock _clock = null!;
    private Person _me = null!;
    private CampVisit _camp = null!;
    private bool _hasSlept;
    private int _talks;

    /// <summary>How often a show was offered for what was won.</summary>
    private int _offers;

    /// <summary>Whoever is not digs only what lies in the way, or what a quest asks for.</summary>
    protected virtual bool IsCurious => true;

    private GameModelContext Model => _game.Presentation.GameModelContext;
    private int Lunch => Held(MaterialIdEnum.ENERGY);

    private int Held(MaterialIdEnum what) => Model.MaterialsModelReadOnly.GetMaterialAmount(what);

    private string? Here => _me.View?.GetLocationId().Id;

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        _clock = new EveningClock(new(2026, 3, 3, 18, 0, 0, DateTimeKind.Utc));
        _clock.Follow(Host);
        using var game = _game = new Playing(Run, content: ContentSources.Built, backendClock: _clock);
        _me = new Person(game, name => Show(name)) { Answered = OnAnswered, Looks = CountOffers };
        _camp = new CampVisit(game, _me);
        Account.Add("| min | what the player did | new | level | lunch | tallies | lampstones |");
        Account.Add("|---|---|---|---|---|---|---|");
        Run.RunUntil(game.Has<IntroPopupBehaviour>, 60);
        Listen();
        while (!game.Stands)
            _me.Settle();
        foreach (string place in Places)
        {
            _me.Until(() => Here == place && !game.Has<LoadingPopupBehaviour>(), 60);
            Show(place);
            _me.Settle();
            Note($"comes to {place}");
            if (place == LatePlace && !_hasSlept)
                ComeBackTomorrow();
            Play(place);
        }
        yield return "the end";
        Assert.NotNull(Model.MessageBoardModel.GetMessage(new("LETTER_PAGE")));
        Note("the second act is over");
        Account.Add($"{_me.Taps} taps, {_me.Words} words");
        Account.Add($"Rewards at {_rewards.Count} moments (a star: a show was offered), {_offers} offers:");
        Account.AddRange(_rewards);
        AssertBothSidesKeepTheSame();
    }

    // ---- a place

    private void Play(string place)
    {
        var solution = _me.Place.LocationDefinitions!.GetLocationDefinition().Payload.Solution!;
        _heard.Clear();
        TakeAWrongWay();
        foreach (var step in solution)
        {
            LookAround(solution);
            if (step.Name == "out")
                BeforeLeaving();
            Do(step);
        }
        // whoever has only come to the doorstep taps again
        for (int i = 0; i < 3 && place != Places[^1] && Here == place; i++)
            Do(solution[^1]);
    }

    private (int X, int Z) Cell => Space.Cell(_me.View!.Player!.Transform.Position);

    private void TakeAWrongWay() => Go(_me.Place.GetCellsInReach().MaxBy(c => Math.Abs(c.X - Cell.X) + Math.Abs(c.Z - Cell.Z)));

    private void Go(GridPosition to) => _me.Use(_me.Place.LocationDefinitions!.GetLocationWalkableTileByPosition(to.X, to.Z)!.Id.Id);

    /// <summary>With full hands nobody can do anything else: a step aside frees them.</summary>
    private void LetGo()
    {
        if (_me.View!.Player!.LocationActorComponent.DraggableData != null)
            Go(_me.Place.GetCellsInReach().First(c => c.X != Cell.X && c.Z != Cell.Z));
    }

    private void BeforeLeaving()
    {
        LetGo();
        if (IsCurious && _me.Place.GetRemainingTilesLevelProgress() > 0 && _me.TryPress("PET_SEARCH"))
        {
            _me.Pass(5);
            _me.Remember("the delver leads");
            _me.Settle();
            LookAround([]);
        }
        if (!_game.Presentation.UiLockManager.IsUnlocked(UiLockNameEnum.camp_button))
            return;
        _camp.Go();
        Note("was in the camp");
    }

    private bool IsDone(string tile) => _me.Place.GetTileSessionData(new(tile)) is { } there && (there.IsDestroyed || there.IsOpened);

    /// <param name="tries">something may have stood before it, or lunch has run out on the way</param>
    private void Do(SolutionTap step, int tries = 3)
    {
        if (IsDone(step.Name) || _heard.Remove(step.Name))
            return;
        if (PriceOf(step) is var price && price > Lunch)
        {
            Note("has no lunch left");
            if (step.To == null)
                _me.Use(step.Name); // there may be a show for it
            if (price > Lunch && !IsDone(step.Name))
                FindLunch(price);
        }
        var tile = _me.Place.GetTileSessionData(new(step.Name));
        string? side = tile?.Rotation;
        if (step.From is { } stand)
            _me.Use(stand.Id);
        _me.Use(step.Name, $"{step.Dial}");
        if (step.To is { } goal)
        {
            _me.Use(goal.Id);
            if (tries > 1 && PriceOf(step) > 0)
                Do(step, tries - 1);
        }
        // what can be moved, too, is taken with the first tap and turned with the next
        else if (tile is { IsRotatable: true })
            for (int i = 0; i < 3 && tile.Rotation == side; i++)
                _me.Use(step.Name);
    }

    /// <summary>Whatever can be seen and reached is dug and opened, the nearest first, and whoever wants something is heard.</summary>
    /// <param name="kept">what has its own turn in the written solution: the last twist of a place may hang on the order</param>
    private void LookAround(IReadOnlyList<SolutionTap> kept)
    {
        HashSet<string> tried = [];
        while (true)
        {
            var reach = _me.Place.GetCellsInReach();
            if (
                WhoWantsSomething(reach) is { } somebody
                && tried.Add($"{somebody} {Model.QuestsModelReadOnly.GetActiveQuest()?.GetActiveQuestStepId()} {IsSomethingSought}")
            )
            {
                _heard.Add(somebody);
                for (int i = 0, before = _talks; i < 3 && _talks == before; i++) // something may have opened over the tap
                    _me.Use(somebody);
                continue;
            }
            if (!IsCurious && !IsSomethingSought)
                return;
            var here = Cell;
            var next = _me
                .Place.LocationDefinitions!.GetLocationTileDefinitions()
                .Where(t =>
                    t.TileType is TileTypeEnum.DestroyableTile or TileTypeEnum.Chest or TileTypeEnum.PremiumChest
                    && _me.Place.GetTileSessionData(t.Id) is { IsDestroyed: false, IsOpened: false }
                    && !tried.Contains(t.Id.Id)
                    && !kept.Any(s => s.Name == t.Id.Id)
                    && _me.Place.GetCellsBeside(t.Id, reach).Any()
                )
                .MinBy(t => Math.Abs(t.PositionX - here.X) + Math.Abs(t.PositionZ - here.Z))
                ?.Id.Id;
            if (next == null)
                return;
            tried.Add(next);
            if (!IsCurious && PriceOf(next) > Lunch)
                FindLunch(PriceOf(next)); // a quest waits for it
            if (_me.Sees(next) && PriceOf(next) <= Lunch)
                _me.Use(next);
        }
    }

    private bool IsSomethingSought =>
        Model.QuestsModelReadOnly.GetActiveQuest()?.GetActiveQuestStepId() is { } step
        && Model
            .Definitions.Get<QuestObjectiveDefinition>()
            .Any(o =>
                o.QuestStepId.Equals(step)
                && o.RequiredMaterialId > 0
                && Model.QuestsModelReadOnly.GetQuestObjective(o.Id)?.IsObjectiveCompleted() != true
            );

    private string? WhoWantsSomething(HashSet<GridPosition> reach) =>
        _me
            .Place.SessionData.Actors!.Find(a =>
                a.Active
                && Model.QuestsModelReadOnly.IsQuestBubbleShown(a.LocationActorDefinitionId)
                && _me.Place.GetCellsBeside(a.CurrentActiveTileDefinitionId, reach).Any()
            )
            ?.LocationActorDefinitionId.Id;

    /// <summary>What is moved costs its price in each cell.</summary>
    private int PriceOf(SolutionTap step)
    {
        if (step.To is not { } goal)
            return PriceOf(step.Name);
        var (from, to) = (_me.Place.GetPositionGrid(new TileId(step.Name)), _me.Place.GetPositionGrid(goal));
        return PriceOf(step.Name) * (Math.Abs(to.X - from.X) + Math.Abs(to.Z - from.Z));
    }

    private int PriceOf(string tile) =>
        _me.Place.LocationDefinitions!.GetLocationTileDefinition(new TileId(tile)) is { } there
            ? MaterialsModelExtension.GetAllInteractionPriceAmount(Model, there, MaterialIdEnum.ENERGY)
            : 0;

    // ---- lunch

    /// <summary>What Pell gives away and shows, and if that is not enough, another evening.</summary>
    private void FindLunch(int price)
    {
        LetGo();
        for (int i = 0; i < 5 && !_game.Has<ShopPopupBehaviour>(); i++)
        {
            _me.Settle(); // Pell may have an idea just now
            _me.TryPress("GUI309");
            _me.Pass(1);
        }
        _me.Press("SHOP_TODAY");
        _me.Pass(1);
        _me.Remember("Shop");
        foreach (string offer in (string[])["GUI135", "GUI135", "SHOP_WATCH"])
        {
            if (!_me.TryPress(offer))
                continue;
            _me.Pass(1);
            _me.TryPress("TAKE_IT");
            _me.Pass(offer == "SHOP_WATCH" ? 12 : 3);
        }
        for (int i = 0; i < 3 && Lunch < price && Held(MaterialIdEnum.COINS) >= 25 && Sandwich is { } sandwich; i++)
        {
            _me.Tap(sandwich);
            _me.Pass(1);
            _me.TryPressNamed("shop_buy");
            _me.Pass(5);
        }
        _me.Settle();
        Note("was at the wagon");
        if (Lunch < price)
            ComeBackTomorrow();
    }

    /// <summary>What the wagon sells for tallies.</summary>
    private SceneObject? Sandwich =>
        _game
            .Host.Root.AllBelow<OfferItemBehaviour>()
            .Find(static o => o.Object.AllBelow<Label>().Exists(static l => l.Text == LocalizationProvider.Translate("OFFER_1")))
            ?.Object;

    private void ComeBackTomorrow()
    {
        _hasSlept = true;
        _me.Until(() => _game.Main.ThornBackend.IsEverythingSent);
        _clock.Sleep();
        _game.Application.Restart();
        _me.Pass(1);
        _me.Until(() => _game.Stands && _me.View != null && !_game.Has<LoadingPopupBehaviour>(), 60);
        Listen();
        _me.Settle();
        Note("comes back the next evening");
        _camp.Go(LookAtTheMap);
        Note("was in the camp and at the map");
    }

    private void LookAtTheMap()
    {
        _me.Travel("GUI306", () => _game.Presentation.MapManager.ActiveBehaviour?.Alive() == true);
        _me.Pass(8);
        _me.Remember("the map");
    }

    // ---- the account

    /// <summary>Each start of the game has its own events.</summary>
    private void Listen()
    {
        var events = _game.Presentation.EventAggregator;
        events.Register<QuestModel.QuestCompletedEvent>(e => _done.Add($"quest {e.QuestId.Id} done"));
        events.Register<PlayerModel.PlayerModelLevelChangedEvent>(_ => _done.Add($"level {Model.PlayerModelReadOnly.Level}"));
        events.Register<ActorModel.ActorTalkChangedEvent>(_ => _talks++);
        events.Register<OnPopupOpenedEvent>(e =>
        {
            if (IsReward(e.Popup))
                Count(e.Popup);
        });
        events.Register<PopupClosedEvent>(e =>
        {
            if (IsReward(e.Popup))
                _tookLast = Host.Clock.RealTime;
        });
    }

    private static bool IsReward(PopupBehaviour popup) =>
        popup is QuestCompletedPopupBehaviour or LevelUpPopupBehaviour or LocationCompletionPopupBehaviour;

    private void Count(PopupBehaviour popup)
    {
        double now = Host.Clock.RealTime;
        if (now - _tookLast > 1)
            _rewards.Add(string.Create(CultureInfo.InvariantCulture, $"{now / 60:0.0}"));
        _rewards[^1] += " " + popup.GetType().Name.Replace("PopupBehaviour", "");
    }

    private void CountOffers(PopupBehaviour popup)
    {
        if (!IsReward(popup) || _rewards[^1].EndsWith('*') || popup.Object.AllBelow<VideoButtonBehaviour>().Count == 0)
            return;
        _rewards[^1] += "*";
        _offers++;
    }

    private void OnAnswered(IReadOnlyList<string> opened)
    {
        if (_done.Count > 0)
            Note();
    }

    private void Note(string? what = null)
    {
        if (what != null)
            _done.Add(what);
        var news = Model
            .Definitions.GetUiLockDefinitions()
            .Where(l => _game.Presentation.UiLockManager.IsUnlocked(l.Name))
            .Select(static l => $"{l.Name}")
            .Concat(Model.Definitions.Get<CampUnlockDefinition>().Select(static u => u.Id).Where(Model.IsCampUnlocked))
            .Where(_known.Add);
        Account.Add(
            string.Create(
                CultureInfo.InvariantCulture,
                $"| {Host.Clock.RealTime / 60:0} | {string.Join(", ", _done)} "
                    + $"| {string.Join(", ", news)} | {Model.PlayerModelReadOnly.Level} | {Lunch} / {Model.EnergyBarModelReadOnly.GetCapacity()} "
                    + $"| {Held(MaterialIdEnum.COINS)} | {Held(MaterialIdEnum.GEM)} |"
            )
        );
        _done.Clear();
    }

    /// <summary>
    /// All but lunch, which grows by itself and is written down when something else happens, and the backend's own times.
    /// </summary>
    private void AssertBothSidesKeepTheSame()
    {
        _me.Until(() => _game.Main.ThornBackend.IsEverythingSent);
        var theirs = _game.Read();
        foreach (var (name, record) in Model.GetPlayerData())
            if (name != "energy_bar")
                Assert.Equal(
                    Comparable(theirs.GetValueOrDefault(name, "")),
                    Comparable(JsonSerializer.Serialize(record, record.GetType(), Json.Options))
                );
    }

    private static string Comparable(string record) => OwnOfEachSide().Replace(record, "");

    [GeneratedRegex("""{"MaterialDefinitionId":3,"Amount":\d+}|"RecordedAt":"[^"]*""")]
    private static partial Regex OwnOfEachSide();
}

public sealed class TallEveningDemonstration : EveningDemonstration
{
    public override Vector2 Size => new(720, 1280);
}

/// <summary>Digs only what lies in the way, and what quests ask for.</summary>
public sealed class StraightEveningDemonstration : EveningDemonstration
{
    protected override bool IsCurious => false;
}
