/*
 * Switches light sources on and off and keeps, for each lamp, the list of light that has reached
 * it. A Process method of the location wraps its arguments in an input record, and the command for
 * that record runs through the steps of LocationCommandBase: check, change, then tell scripts. The
 * source commands set a flag on the tile and raise no happening. The lamp commands add to or take
 * from the tile's Activations and do raise one. Activation is checked against the beams as they
 * run at that moment, so sources must be switched before lamps are reported.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Location.Lasers;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

// Where light begins, and the lamps that it has reached. How it runs stands in Lasers.

public sealed record LaserSourceActivateInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record LaserSourceDeactivateInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record LaserSourceSwitchInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <summary>
/// The activation is a claim about the present beams and is refused when no traced beam agrees with
/// it.
/// </summary>
public sealed record ActivateLaserTargetInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    LaserTargetActivationData Activation
) : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <param name="Direction">the side by which the light came in</param>
public sealed record DeactivateLaserTargetInput(LocationId LocationDefinitionId, TileId TileDefinitionId, string Direction)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <summary>
/// Sets the flag whatever it was before. No causes are handed to the base, so scripts hear nothing
/// of it.
/// </summary>
[Command("Client:LaserSourceActivate")]
internal sealed class LaserSourceActivateCommand() : TileChangeCommandBase<LaserSourceActivateInput>(static t => t.IsActivated = true);

[Command("Client:LaserSourceDeactivate")]
internal sealed class LaserSourceDeactivateCommand() : TileChangeCommandBase<LaserSourceDeactivateInput>(static t => t.IsActivated = false);

/// <summary>
/// Depends on the present state: a dark source lights up, and a second run puts it out again.
/// </summary>
[Command("Client:LaserSourceSwitch")]
internal sealed class LaserSourceSwitchCommand()
    : TileChangeCommandBase<LaserSourceSwitchInput>(static t => t.IsActivated = !t.IsActivated);

/// <summary>A lamp burns from now on. Only light of its colour that reaches it does that.</summary>
[Command("Location:ActivateLaserTarget")]
internal sealed class ActivateLaserTargetCommand : LocationTileBaseCommand<ActivateLaserTargetInput>
{
    /// <summary>
    /// The base check comes first and makes sure that the tile has a saved state. After that the
    /// beams are traced anew, and one of them must light this tile with exactly the given
    /// activation. A report that was true before a mirror or source changed is therefore turned
    /// down.
    /// </summary>
    protected override bool CanExecute(LocationModel location, ActivateLaserTargetInput input) =>
        base.CanExecute(location, input)
        && location.LocationDefinitions!.GetLocationTileDefinition(input.TileDefinitionId)?.Kind is LaserTarget
        && LaserBeams.Trace(location).Exists(b => b.Lights(location, input.TileDefinitionId) == input.Activation);

    /// <summary>
    /// The list is made with the first light that arrives, so readers must expect null on a lamp
    /// that was never lit.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, ActivateLaserTargetInput input) =>
        location.ModifyTile(input.TileDefinitionId, t => (t.Activations ??= []).Add(input.Activation));

    protected override IEnumerable<Happening> MakesHappen(LocationModel location, ActivateLaserTargetInput input) =>
        [new(TriggerEventTypeEnum.LaserTargetWasActivated, input.TileDefinitionId)];
}

/// <summary>The light that came in by a side does so no longer.</summary>
[Command("Location:DeactivateLaserTarget")]
internal sealed class DeactivateLaserTargetCommand : LocationTileBaseCommand<DeactivateLaserTargetInput>
{
    /// <summary>
    /// No beams are traced here, unlike for activation: it is enough that the tile is a lamp.
    /// </summary>
    protected override bool CanExecute(LocationModel location, DeactivateLaserTargetInput input) =>
        base.CanExecute(location, input)
        && location.LocationDefinitions!.GetLocationTileDefinition(input.TileDefinitionId)?.Kind is LaserTarget;

    /// <summary>
    /// Removes by side alone, whatever else the entries hold. With entries from two sides, taking
    /// one away leaves the other standing. A list that is null stays null.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, DeactivateLaserTargetInput input) =>
        location.ModifyTile(input.TileDefinitionId, t => t.Activations?.RemoveAll(a => a.Direction == input.Direction));

    /// <summary>
    /// Names the tile but not the side. Light from another side may still be in the list, so
    /// whoever needs to know whether the lamp still burns must look at Activations.
    /// </summary>
    protected override IEnumerable<Happening> MakesHappen(LocationModel location, DeactivateLaserTargetInput input) =>
        [new(TriggerEventTypeEnum.LaserTargetWasDeactivated, input.TileDefinitionId)];
}

public partial interface IReadOnlyLocationModel
{
    bool ProcessLaserActivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessLaserDeactivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessLaserSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessLaserTargetActiveCommand(
        GameModelContext.CommandProcessorType processor,
        TileId tileId,
        LaserTargetActivationData activation
    );
    /// <summary>
    /// The direction is compared letter for letter with the one stored in the activation, so it
    /// must be spelled the same way.
    /// </summary>
    bool ProcessLaserTargetDeactiveCommand(GameModelContext.CommandProcessorType processor, TileId tileId, string direction);
}

public sealed partial class LocationModel
{
    /// <summary>
    /// The location puts in its own id, by which the command looks the location up again. Callers
    /// name only the tile.
    /// </summary>
    public bool ProcessLaserActivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new LaserSourceActivateInput(LocationDefinitionId, tileId));

    public bool ProcessLaserDeactivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new LaserSourceDeactivateInput(LocationDefinitionId, tileId));

    public bool ProcessLaserSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new LaserSourceSwitchInput(LocationDefinitionId, tileId));

    public bool ProcessLaserTargetActiveCommand(
        GameModelContext.CommandProcessorType processor,
        TileId tileId,
        LaserTargetActivationData activation
    ) => Process(processor, new ActivateLaserTargetInput(LocationDefinitionId, tileId, activation));

    public bool ProcessLaserTargetDeactiveCommand(GameModelContext.CommandProcessorType processor, TileId tileId, string direction) =>
        Process(processor, new DeactivateLaserTargetInput(LocationDefinitionId, tileId, direction));
}
