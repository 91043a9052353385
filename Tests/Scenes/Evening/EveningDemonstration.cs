using System.Globalization;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Locks;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Scenes.Evening;

/// <summary>
/// One player from the first start to the end of the second act, by taps alone: all places in their order, with whoever wants something
/// there, the camp between them, and what to do when lunch runs out. Beside the pictures lies an account of what came when.
/// </summary>
public sealed class EveningDemonstration : Demonstration
{
    private static readonly string[] Places = ["gatehouseyard", "heathersteps", "countinghouse", "mirrorrow", "oldlift",
        "sluicecourt", "barrowlane", "dimstair", "filterhall", "pump"];

    private readonly HashSet<string> _known = [];
    /// <summary>Since the last line of the account.</summary>
    private readonly List<string> _done = [];
    /// <summary>Who was talked to before the written solution came to them.</summary>
    private readonly List<string> _heard = [];
    private Playing _game = null!;
    private EveningClock _clock = null!;
    private Person _me = null!;
    private CampVisit _camp = null!;

    private GameModelContext Model => _game.Presentation.GameModelContext;
    private int Lunch => Held(MaterialIdEnum.ENERGY);
    private int Held(MaterialIdEnum what) => Model.MaterialsModelReadOnly.GetMaterialAmount(what);

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        _clock = new EveningClock(Host, DateTime.UtcNow.Date.AddDays(-4).AddHours(18));
        using var game = _game = new Playing(Run, content: ContentSources.Built, backendClock: _clock);
        _me = new Person(game, name => Show(name)) { Answered = OnAnswered };
        _camp = new CampVisit(game, _me, name => Show(name));
        Account.Add("| min | what the player did | new | level | lunch | tallies | lampstones |");
        Account.Add("|---|---|---|---|---|---|---|");
        Run.RunUntil(game.Has<IntroPopupBehaviour>, 60);
        Listen();
        while (!game.Stands) _me.Settle();
        try
        {
            foreach (string place in Places)
            {
                _me.Until(() => _me.View?.GetLocationId().Id == place && !game.Has<LoadingPopupBehaviour>(), 60);
                Save(place);
                Show(place);
                _done.Add($"comes to {place}");
                _me.Settle();
                Note();
                Play();
            }
        }
        catch { Show("stuck"); Note(); throw; }
        Show("the end");
        Note();
        yield break;
    }

    private void Save(string place)
    {
        if (Environment.GetEnvironmentVariable("SAVES") is not { } saves) return;
        _me.Until(() => _game.Main.ThornBackend.IsEverythingSent);
        _me.Pass(1);
        string there = Path.Combine(saves, place, "quarrymoor");
        if (Directory.Exists(there)) Directory.Delete(there, true);
        _game.CopyDisk(there);
    }

    // ---- a place

    private void Play()
    {
        var view = _me.View!;
        string place = view.GetLocationId().Id;
        _heard.Clear();
        TakeAWrongWay();
        foreach (var step in _me.Place.LocationDefinitions!.GetLocationDefinition().Payload.Solution ?? [])
        {
            LookAround();
            if (step.Name == "out") BeforeLeaving();
            Do(step);
            if (_me.View?.GetLocationId().Id != place) return;
        }
    }

    private void TakeAWrongWay()
    {
        var here = Space.Cell(_me.View!.Player!.Transform.Position);
        var there = _me.Place.GetCellsInReach().MaxBy(c => Math.Abs(c.X - here.X) + Math.Abs(c.Z - here.Z));
        _me.Use(_me.Place.LocationDefinitions!.GetLocationWalkableTileByPosition(there.X, there.Z)!.Id.Id);
    }

    private void BeforeLeaving()
    {
        if (_me.Place.GetRemainingTilesLevelProgress() > 0 && _me.Named("pet_search") != null)
        {
        }
        if (_game.Presentation.UiLockManager.IsUnlocked(UiLockNameEnum.camp_button))
        {
            _camp.Go();
            _done.Add("was in the camp");
            Note();
        }
    }

    private void Do(SolutionTap step)
    {
        if (_me.Place.GetTileSessionData(new(step.Name)) is { } there && (there.IsDestroyed || there.IsOpened) || _heard.Remove(step.Name))
            return;
        if (PriceOf(step.Name) is var price && price > Lunch) FindLunch(price);
        if (step.From is { } stand) _me.Use(stand.Id);
        _me.Use(step.Name, $"{step.Dial}");
        if (step.To is { } goal) _me.Use(goal.Id);
        else if (_me.View != null && _me.Place.GetTileSessionData(new(step.Name)) is { IsDraggable: true, IsRotatable: true })
            _me.Use(step.Name);
    }

    /// <summary>Whatever can be seen and reached is dug and opened, the nearest first, and whoever wants something is heard.</summary>
    private void LookAround()
    {
        HashSet<string> tried = [];
        while (true)
        {
            var reach = _me.Place.GetCellsInReach();
            var here = Space.Cell(_me.View!.Player!.Transform.Position);
            if (_me.Place.SessionData.Actors!.Find(a => a.Active && Model.QuestsModelReadOnly.IsQuestBubbleShown(a.LocationActorDefinitionId)
                && _me.Place.GetCellsBeside(a.CurrentActiveTileDefinitionId, reach).Any())?.LocationActorDefinitionId.Id is { } somebody
                && tried.Add($"{somebody} {Model.QuestsModelReadOnly.GetActiveQuest()?.GetActiveQuestStepId()}"))
            {
                _heard.Add(somebody);
                _me.Use(somebody);
                continue;
            }
            var next = _me.Place.LocationDefinitions!.GetLocationTileDefinitions().Where(t =>
                t.TileType is TileTypeEnum.DestroyableTile or TileTypeEnum.Chest or TileTypeEnum.PremiumChest
                && !tried.Contains(t.Id.Id) && _me.Place.GetTileSessionData(t.Id) is { IsDestroyed: false, IsOpened: false }
                && _me.Place.GetCellsBeside(t.Id, reach).Any())
                .MinBy(t => Math.Abs(t.PositionX - here.X) + Math.Abs(t.PositionZ - here.Z));
            if (next == null) return;
            tried.Add(next.Id.Id);
            if (_me.Sees(next.Id.Id) && PriceOf(next.Id.Id) <= Lunch + 5) _me.Use(next.Id.Id);
        }
    }

    private int PriceOf(string tile) => _me.Place.LocationDefinitions!.GetLocationTileDefinition(new TileId(tile)) is { } there
        ? MaterialsModelExtension.GetAllInteractionPriceAmount(Model, there, MaterialIdEnum.ENERGY) : 0;

    // ---- lunch

    /// <summary>What Pell gives away, and if that is not enough, another evening.</summary>
    private void FindLunch(int price)
    {
        _done.Add("has no lunch left");
        Note();
        _clock.Sleep();
        _game.Application.Restart();
        _me.Pass(1);
        _me.Until(() => _game.Stands && _me.View != null && !_game.Has<LoadingPopupBehaviour>(), 60);
        _me.Settle();
        _done.Add("comes back the next evening");
        Note();
    }

    // ---- the account

    private void Listen()
    {
        var events = _game.Presentation.EventAggregator;
        events.Register<QuestModel.QuestCompletedEvent>(e => _done.Add($"quest {e.QuestId.Id} done"));
        events.Register<PlayerModel.PlayerModelLevelChangedEvent>(_ => _done.Add($"level {Model.PlayerModelReadOnly.Level}"));
    }

    private void OnAnswered(IReadOnlyList<string> opened)
    {
        if (Environment.GetEnvironmentVariable("SAVES") != null) Console.WriteLine($"      {Host.Clock.RealTime / 60,6:0.0} {string.Join(", ", opened)}");
        if (_done.Count > 0) Note();
    }

    private IEnumerable<string> WhatIsNew() =>
        Model.Definitions.GetUiLockDefinitions().Where(l => _game.Presentation.UiLockManager.IsUnlocked(l.Name)).Select(static l => $"{l.Name}")
        .Concat(Model.Definitions.Get<CampUnlockDefinition>().Select(static u => u.Id).Where(Model.IsCampUnlocked))
        .Where(_known.Add);

    private void Note()
    {
        string line = string.Create(CultureInfo.InvariantCulture, $"| {Host.Clock.RealTime / 60:0} | {string.Join(", ", _done)} | {string.Join(", ", WhatIsNew())} "
            + $"| {Model.PlayerModelReadOnly.Level} | {Lunch} | {Held(MaterialIdEnum.COINS)} | {Held(MaterialIdEnum.GEM)} |");
        _done.Clear();
        Account.Add(line);
        if (Environment.GetEnvironmentVariable("SAVES") != null) Console.WriteLine(line);
    }
}
