using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Xunit;
using static Quarrymoor.Model.GameModelContext;

namespace Quarrymoor.Rules.Location;

public sealed class LocationCommandTests
{
    private readonly Moor _moor = new();

    public LocationCommandTests() => _moor.Enter(TestContent.Yard);

    private bool Run(ILocationInput input) => _moor.Model.Process(input, CommandProcessorType.Server);

    private static PathData Path(params string[] tiles) => new([.. tiles.Select(t => new TileId(t))]);

    private TileDestroyInput Dig(string tile, params string[] path) => new(new(TestContent.Yard), new(tile), Path(path), _moor.Player);

    [Fact]
    public void DiggingGivesTheLootTakesThePriceAndCountsOnce()
    {
        var changed = new List<TileSessionData>();
        _moor.EventAggregator.Register<LocationModel.LocationModelTileChangedEvent>(e => changed.Add(e.Tile));
        Assert.True(Run(Dig("stone7x2", "g6x2")));
        Assert.Equal(
            (57, 3, 3),
            (_moor.Amount(MaterialIdEnum.ENERGY), _moor.Amount(MaterialIdEnum.XP), _moor.Amount(MaterialIdEnum.COINS))
        );
        Assert.Equal("stone7x2", Assert.Single(changed).TileDefinitionId.Id);
        Assert.Equal("g6x2", _moor.Location.GetPlayerActorModelReadOnly()!.SessionData.CurrentActiveTileDefinitionId.Id);
        Assert.True(
            _moor.Location.PathfindingModel.IsPositionWalkable(new(7, 0, 2), Quarrymoor.Model.Location.Definitions.ActorTypeEnum.Player)
        );

        int sent = _moor.Sent.Count;
        Assert.False(Run(Dig("stone7x2", "g5x2"))); // gone already: nothing is paid, nobody moves, nothing is sent
        Assert.False(Run(Dig("nowhere")));
        Assert.Equal((57, sent), (_moor.Amount(MaterialIdEnum.ENERGY), _moor.Sent.Count));
        Assert.Equal("g6x2", _moor.Location.GetPlayerActorModelReadOnly()!.SessionData.CurrentActiveTileDefinitionId.Id);
    }

    [Fact]
    public void NobodyDigsOnAnEmptyStomach()
    {
        _moor.Model.MaterialsModel.RemoveMaterial(MaterialIdEnum.ENERGY, 55, Quarrymoor.Model.Materials.MaterialsSourceTypeEnum.TILE);
        Assert.False(Run(Dig("stone7x1")));
        Assert.True(Run(Dig("stone7x2")));
    }

    [Fact]
    public void TheSamePlayerFindsTheSame()
    {
        List<ItemVO> Loot(string player)
        {
            var moor = new Moor(player);
            moor.Enter(TestContent.Moor);
            return
            [
                .. moor
                    .Location.LocationDefinitions!.GetLocationTileDefinitions()
                    .Where(t => t.DefinedLoot?.Contains(102) == true)
                    .SelectMany(t => ((LocationModel)moor.Location).GetLoot(t)),
            ];
        }
        Assert.Equal(Loot("a"), Loot("a"));
        Assert.Contains(Enumerable.Range(0, 20).Select(i => Loot($"player {i}")), l => !l.SequenceEqual(Loot("a")));
    }

    [Fact]
    public void ChestsOpenOnceAndLocksAskForTheWholePrice()
    {
        var opened = 0;
        _moor.EventAggregator.Register<LocationModel.ArtifactPartChestOpenedEvent>(_ => opened++);
        Assert.True(Run(new ChestOpenCommandInput(new(TestContent.Yard), new("chesttower"), PathData.Empty, _moor.Player)));
        Assert.False(Run(new ChestOpenCommandInput(new(TestContent.Yard), new("chesttower"), PathData.Empty, _moor.Player)));
        // or it could be opened once more
        Assert.False(Run(new DoorCloseInput(new(TestContent.Yard), new("chesttower"), PathData.Empty, _moor.Player)));
        Assert.Equal(1, opened);

        _moor.Enter(TestContent.Moor);
        Assert.False(Run(new DoorUnlockInput(new(TestContent.Moor), new("gate"), PathData.Empty, _moor.Player)));
        Assert.True(_moor.Location.GetTileSessionData(new("gate"))!.IsLocked);
    }

    [Fact]
    public void OthersStandInTheWay()
    {
        var maud = new ActorId("maud");
        bool Free(int x, int z) =>
            _moor.Location.PathfindingModel.IsPositionWalkable(
                _moor.Ground(x, z),
                Quarrymoor.Model.Location.Definitions.ActorTypeEnum.Player
            );
        Assert.False(Free(1, 5));
        Run(new MoveToPositionInput(new(TestContent.Yard), Path("g2x4"), maud));
        Assert.Equal((true, false), (Free(1, 5), Free(2, 4)));
        Run(new ActorDeactivateInput(new(TestContent.Yard), maud));
        Assert.True(Free(2, 4));
        Assert.False(Run(new ActorDeactivateInput(new(TestContent.Yard), new("nobody"))));
    }

    [Fact]
    public void AnActionRunsAsOftenAsItMay()
    {
        var action = _moor.Location.LocationDefinitions!.GetLocationActionsDefinitions().Find(a => a.ActionRunCount == 1)!;
        Assert.True(_moor.Location.CanRunLocationAction(action));
        Run(new ExecuteLocationAction(new(TestContent.Yard), action.Id));
        Assert.False(_moor.Location.CanRunLocationAction(action));
        var other = _moor.Location.LocationDefinitions.GetLocationActionsDefinitions().Find(a => a.ActionRunCount == 0)!;
        Run(new ActionsEnableDisableInput(new(TestContent.Yard), [other.Id, "nothing"], false));
        Assert.Equal((true, false), (_moor.Location.CanPotentiallyRunLocationAction(other), _moor.Location.CanRunLocationAction(other)));
    }

    [Fact]
    public void AStateComesBackAsItWas()
    {
        Run(Dig("stone7x2", "g6x2"));
        string saved = Json.Write(_moor.Location.SessionData);
        var read = Json.Read<LocationSessionData>(saved)!;
        Assert.Equal(saved, Json.Write(read));
        Assert.True(read.GetTile(new("stone7x2"))!.IsDestroyed);
        Assert.True(Json.Read<ActionSessionData>("""{"ActionDefinitionId":"a"}""")!.IsEnabled);
    }

    /// <summary>Between two visits a stone was taken off the map, and with it the ground that somebody stood on; a chest is new.</summary>
    [Fact]
    public void ASavedStateFollowsTheMap()
    {
        Run(Dig("stone7x2", "g6x2"));
        var saved = Json.Read<LocationSessionData>(Json.Write(_moor.Location.SessionData))!;
        saved.Tiles!.RemoveAll(t => t.TileDefinitionId.Id == "chesttower");
        saved.Tiles.Add(new() { TileDefinitionId = new("stone99x99") });
        saved.GetActor(new("maud"))!.CurrentActiveTileDefinitionId = new("g99x99");
        var renewed = LocationFirstState.Renew(saved, _moor.Definitions(TestContent.Yard));
        Assert.Equal(
            (true, false, null),
            (
                renewed.GetTile(new("stone7x2"))!.IsDestroyed,
                renewed.GetTile(new("chesttower"))!.IsOpened,
                renewed.GetTile(new("stone99x99"))
            )
        );
        Assert.Equal(
            ("g6x2", "g1x5"),
            (
                renewed.GetActor(_moor.Player)!.CurrentActiveTileDefinitionId.Id,
                renewed.GetActor(new("maud"))!.CurrentActiveTileDefinitionId.Id
            )
        );
    }
}
