using Quarrymoor.Engine;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Location.Actors;

/// <summary>A gate stands under an arch, and the arch is lower than a hat: whoever goes through makes themselves small.</summary>
public sealed class BowUnderArch : Component
{
    private const float Small = .74f,
        Left = .8f;

    private readonly HashSet<(int, int)> _arches = [];

    /// <summary>From above only its roof is seen.</summary>
    public bool IsUnder => _arches.Contains(Space.Cell(Transform.Position));

    protected override void OnCreate()
    {
        var location = Object.Get<LocationActorBehaviour>()!.LocationModel;
        var game = LocationActorBehaviour.Context.GameModelContext.Definitions;
        foreach (var tile in location.LocationDefinitions!.GetLocationTileDefinitions())
            if (
                tile.TileType == TileTypeEnum.Door
                && location
                    .LocationDefinitions.GetLocationAssetDefinitionsByTileId(tile.Id)
                    .Exists(a => a.GetAssetDefinitionCombined(game)?.Name == "gate")
            )
                // also behind it, where a hat would rise over the roof
                for (int behind = 0; behind <= 1; behind++)
                    _arches.Add((tile.PositionX, tile.PositionZ + behind));
    }

    protected override void Update()
    {
        float now = Transform.LocalScale.Y,
            wanted = IsUnder ? Small : 1;
        if (MathF.Abs(now - wanted) > .001f)
            Transform.LocalScale = new(wanted + (now - wanted) * MathF.Pow(Left, Host.Clock.Delta * 60));
    }
}
