using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Scenes.Evening;

/// <summary>One player, from the first start to the end of the second act.</summary>
public sealed class EveningDemonstration : Demonstration
{
    private sealed class EveningClock(Host host) : TimeProvider
    {
        private static readonly DateTimeOffset Begin = DateTimeOffset.UtcNow.Date.AddDays(-2).AddHours(18);
        private double _seconds;
        public void Follow() => Volatile.Write(ref _seconds, host.Clock.RealTime + Later);
        public double Later { get; set; }
        public override DateTimeOffset GetUtcNow() => Begin.AddSeconds(Volatile.Read(ref _seconds));
    }

    private Playing _game = null!;
    /// <summary>Who was talked to before their turn.</summary>
    private readonly List<string> _heard = [];
    private Person _me = null!;

    private GameModelContext Model => _game.Presentation.GameModelContext;

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        var clock = new EveningClock(Host);
        Host.On(Phase.Start, clock.Follow);
        using var game = _game = new Playing(Run, content: ContentSources.Built, backendClock: clock);
        _me = new Person(game, name => Show(name)) { Answered = opened => Note($"  answered {string.Join(", ", opened)}") };
        Run.RunUntil(game.Has<IntroPopupBehaviour>, 60);
        _me.Until(() => { if (!game.Stands) _me.Settle(); return game.Stands; }, 60);
        foreach (string place in (string[])["gatehouseyard", "heathersteps", "countinghouse", "mirrorrow", "oldlift", "sluicecourt", "barrowlane",
            "dimstair", "filterhall", "pump"])
        {
            _me.Until(() => _me.View?.GetLocationId().Id == place && !game.Has<LoadingPopupBehaviour>(), 60);
            Save(place);
            Note($"into {place}");
            Show(place);
            _me.Settle();
            try { Play(); } catch { Show("stuck"); throw; }
            _me.Pass(5); Show($"{place} left");
        }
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

    private void Play()
    {
        var view = _me.View!;
        _heard.Clear();
        foreach (var step in _me.Place.LocationDefinitions!.GetLocationDefinition().Payload.Solution ?? [])
        {
            LookAround();
            Do(step);
            if (_me.View != view) return;
        }
        Show("end of solution");
    }

    private void Do(SolutionTap step)
    {
        if (_me.Place.GetTileSessionData(new(step.Name)) is { } there && (there.IsDestroyed || there.IsOpened)) return;
        if (_heard.Remove(step.Name)) return;
        if (step.From is { } stand) _me.Use(stand.Id);
        _me.Use(step.Name, $"{step.Dial}");
        if (step.To == null && _me.View != null && _me.Place.GetTileSessionData(new(step.Name)) is { IsDraggable: true, IsRotatable: true })
            _me.Use(step.Name);
        if (step.To is { } goal) _me.Use(goal.Id);
    }

    /// <summary>Whatever a hand gets to is dug, opened and read, and whoever wants something is heard.</summary>
    private void LookAround()
    {
        HashSet<string> tried = [];
        for (; ; )
        {
            if (Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY) < 30)
                for (int i = 0; i < 120; i++) Host.RunFrame(60);
            var reach = _me.Place.GetCellsInReach();
            if (_me.Place.SessionData.Actors!.Find(a => a.Active && Model.QuestsModelReadOnly.IsQuestBubbleShown(a.LocationActorDefinitionId)
                && _me.Place.GetCellsBeside(a.CurrentActiveTileDefinitionId, reach).Any()) is { } somebody
                && tried.Add($"{somebody.LocationActorDefinitionId.Id} {Model.QuestsModelReadOnly.GetActiveQuest()?.GetHashCode()}"))
            {
                _heard.Add(somebody.LocationActorDefinitionId.Id);
                _me.Use(somebody.LocationActorDefinitionId.Id);
                continue;
            }
            var next = _me.Place.LocationDefinitions!.GetLocationTileDefinitions().Find(t =>
                t.TileType is TileTypeEnum.DestroyableTile or TileTypeEnum.Chest or TileTypeEnum.PremiumChest
                && _me.Place.GetTileSessionData(t.Id) is { IsDestroyed: false, IsOpened: false } && !tried.Contains(t.Id.Id)
                && _me.Place.GetCellsBeside(t.Id, reach).Any());
            if (next == null) break;
            tried.Add(next.Id.Id);
            _me.Use(next.Id.Id);
        }
    }

    private void Note(string what)
    {
        int Held(MaterialIdEnum m) => Model.MaterialsModelReadOnly.GetMaterialAmount(m);
        string line = $"{Host.Clock.RealTime / 60,6:0.0} | {what} | {Held(MaterialIdEnum.ENERGY)} | {Held(MaterialIdEnum.COINS)} | {Held(MaterialIdEnum.GEM)} | {Model.PlayerModelReadOnly.Level}";
        Account.Add(line);
        if (Environment.GetEnvironmentVariable("SAVES") != null) Console.WriteLine(line);
    }
}
