using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Quests;
using Quarrymoor.Ui.Locks;
using Quarrymoor.World;
using Quarrymoor.World.Input;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Map;

namespace Quarrymoor.Ui.Map;

/// <summary>
/// A plate with its name before each island that the player knows; a tap on it, or on the island, goes there. What nobody has found yet
/// stays in the fog.
/// </summary>
public sealed class IslandSigns : ThornEngineBehavior<PresentationContext>
{
    private const string Camp = "camp";
    /// <summary>With the number of the island: the name of its sign for lessons.</summary>
    public const string Reference = "map-island-";

    private const float LookingAround = .8f;

    private readonly List<(IMapIsland Island, Button Sign, Action Go)> _signs = [];
    private readonly Taps _taps = new();
    private int _islands;
    private double? _findsAt;
    private Tween? _shaken;

    /// <summary>Anew at every visit: the way may have become longer.</summary>
    protected override void OnEnable() => (_islands, _findsAt) = (0, null);

    protected override void LateUpdate()
    {
        var standing = Host.Get<MapIslands>().All;
        if (standing.Count != _islands) Hang(standing);
        if (Host.Get<Cameras>().Main is not { } camera) return;
        foreach (var (island, sign, _) in _signs) sign.Transform.Position = camera.ToScreen(island.Sign) with { Z = 0 };
    }

    /// <summary>An island trembles when it is tapped, also one that is not found yet; a known one is on the way then.</summary>
    protected override void Update()
    {
        FindWhatHasOpened();
        if (_taps.Next(Host) is not { } at || _shaken is { Ended: false } || Host.Get<Cameras>().Main is not { } camera) return;
        var (from, direction) = camera.Ray(at);
        if (Host.Get<Colliders>().Nearest(from, direction)?.Collider.Object.GetAbove<IMapIsland>() is not Component island) return;
        _shaken = island.Transform.Shake(.07f, .5f);
        Context.SoundManager.PlayOneShotUI("sounds-ui/universal_click.asset");
        if (_signs.Find(s => s.Island == island) is { Go: { } go }) go();
    }

    /// <summary>Where a quest has opened the way, the island comes out of its cloud, as soon as the player can see it.</summary>
    private void FindWhatHasOpened()
    {
        if (Context.PopupManager.IsAnyVisibleInstance()) return;
        _findsAt ??= Host.Clock.Time + LookingAround;
        if (Host.Clock.Time < _findsAt) return;
        _findsAt = double.MaxValue;
        var model = Context.GameModelContext;
        foreach (var island in model.Definitions.GetMapIslandDefinitions())
            if (island.IsVisibleOnMap() && model.MapModelReadOnly.GetMapIslandReadOnlyData(island.Id) == null
                && Host.Get<MapIslands>().All.Exists(i => i.Asset == island.Asset)
                && model.QuestsModelReadOnly.IsLocationAllowed(island.QuestId, model.Definitions, model.MaterialsModelReadOnly))
            {
                model.Process(new MapIslandUnlockInput(island.Id), GameModelContext.CommandProcessorType.Server);
                _islands = 0;
            }
    }

    private void Hang(List<IMapIsland> standing)
    {
        _islands = standing.Count;
        foreach (var (_, sign, _) in _signs) sign.Object.Destroy();
        _signs.Clear();
        var definitions = Context.GameModelContext.Definitions;
        var present = Context.GameModelContext.PlayerModelReadOnly.LastVisitedLocationDefinitionId is { } last
            ? Context.GameModelContext.MapModelReadOnly.GetMapIslandIdByLocationId(last) : null;
        foreach (var data in Context.GameModelContext.MapModelReadOnly.GetMapIslandsReadOnlyDatas())
            if (definitions.GetMapIslandDefinition(data.MapIslandDefinitionId) is { } definition
                && standing.Find(i => i.Asset == definition.Asset) is { } island)
            {
                (island.Known, island.HasPlayer) = (true, definition.Id == present);
                Hang(island, definition, data.IsVisited);
            }
        if (Context.UiLockManager.IsUnlocked(UiLockNameEnum.camp_button) && standing.Find(i => i.Asset == Camp) is { } camp)
            Hang(camp, "GUI307", Context.LoadCamp);
    }

    private void Hang(IMapIsland island, MapIslandDefinition definition, bool isVisited)
    {
        var model = Context.GameModelContext;
        if (model.Definitions.GetMapIslandLocationDefinitions(definition.Id) is not [var first, ..]) return;
        var location = model.MapModelReadOnly.GetLastVisitedLocationId(definition.Id) ?? first.LocationId;
        var sign = Hang(island, definition.LocationNameLocaKey, () =>
            Context.VisitLocation(location)).Named($"{Reference}{definition.Id.Id}");
        if (!isVisited) sign.Object.With(ui => ui.Mark("!"));
    }

    private Button Hang(IMapIsland island, string name, Action go)
    {
        Button sign = null!;
        Object.With(ui => sign = ui.NamePlate(name, Place.Center(0, 48), go));
        _signs.Add((island, sign, go));
        return sign;
    }
}
