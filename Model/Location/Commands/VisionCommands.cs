/*
 * Switches one tile's IsEnabled flag to the value that the command carries.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

/// <summary>Covers a part of a location, or shows it.</summary>
public sealed record VisionSetInput(LocationId LocationDefinitionId, TileId TileDefinitionId, bool IsEnabled)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

[Command("Client:VisionSet")]
internal sealed class VisionSetCommand : LocationTileBaseCommand<VisionSetInput>
{
    /// <summary>
    /// The value is set, not toggled, so the same input sent twice leaves the flag as it was after
    /// the first time.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, VisionSetInput input) =>
        location.ModifyTile(input.TileDefinitionId, t => t.IsEnabled = input.IsEnabled);
}
