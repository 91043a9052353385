/*
 * Turns requests to open or close a way into commands that change one tile. A Process method of
 * LocationModel packs its own location id and the given tile id into an input record and passes it
 * to Process together with the processor; the command class that has this record as its type
 * argument makes the change. Nine of the commands write or flip the flag IsActivated, the other
 * two set single sides through SetSidesCommandBase. The bool that comes back to the caller is the
 * answer of Process.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

// What closes and opens ways by itself: blockers on a cell, fences and ladders at its sides. Scripts switch them.

public sealed record BlockerActivateInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record BlockerDeactivateInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <summary>
/// Carries no wanted state, so the outcome depends on what the tile holds when the command runs.
/// Whoever needs a known end state sends the activate or deactivate input instead.
/// </summary>
public sealed record BlockerSwitchInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record LadderActivateInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record LadderDeactivateInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record LadderSwitchInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record LinearBlockerActivateInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record LinearBlockerDeactivateInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record LinearBlockerSwitchInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <param name="States">whether each of the named sides can be passed; the others stay as they are</param>
public abstract record SetSidesInput(LocationId LocationDefinitionId, TileId TileDefinitionId, List<LinearBlockerAndLadderStateData> States)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <summary>
/// Has the same fields as SetLinearBlockerStatesInput; the separate type ties it to
/// SetLadderStatesCommand. States is a List, which record equality compares by reference: two
/// inputs with equal entries in different lists are not equal.
/// </summary>
public sealed record SetLadderStatesInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    List<LinearBlockerAndLadderStateData> States
) : SetSidesInput(LocationDefinitionId, TileDefinitionId, States);

public sealed record SetLinearBlockerStatesInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    List<LinearBlockerAndLadderStateData> States
) : SetSidesInput(LocationDefinitionId, TileDefinitionId, States);

/// <summary>
/// Blockers, ladders and linear blockers share the flag IsActivated, so the three families differ
/// in input type and command name, not in what they write. Running this twice leaves the flag true,
/// as after the first run.
/// </summary>
[Command("Client:BlockerActivate")]
internal sealed class BlockerActivateCommand() : TileChangeCommandBase<BlockerActivateInput>(static t => t.IsActivated = true);

[Command("Client:BlockerDeactivate")]
internal sealed class BlockerDeactivateCommand() : TileChangeCommandBase<BlockerDeactivateInput>(static t => t.IsActivated = false);

/// <summary>
/// Writes the opposite of what the flag holds: false becomes true, and a second run makes it false
/// again. So unlike activate and deactivate, a repeated run undoes the first.
/// </summary>
[Command("Client:BlockerSwitch")]
internal sealed class BlockerSwitchCommand() : TileChangeCommandBase<BlockerSwitchInput>(static t => t.IsActivated = !t.IsActivated);

/// <summary>
/// As with the other flag commands here, just the change is handed to the base class. Naming a
/// happening for scripts takes a second argument, as BoolCounterEnableCommand gives.
/// </summary>
[Command("Client:LadderActivate")]
internal sealed class LadderActivateCommand() : TileChangeCommandBase<LadderActivateInput>(static t => t.IsActivated = true);

[Command("Client:LadderDeactivate")]
internal sealed class LadderDeactivateCommand() : TileChangeCommandBase<LadderDeactivateInput>(static t => t.IsActivated = false);

[Command("Client:LadderSwitch")]
internal sealed class LadderSwitchCommand() : TileChangeCommandBase<LadderSwitchInput>(static t => t.IsActivated = !t.IsActivated);

[Command("Client:LinearBlockerActivate")]
internal sealed class LinearBlockerActivateCommand() : TileChangeCommandBase<LinearBlockerActivateInput>(static t => t.IsActivated = true);

[Command("Client:LinearBlockerDeactivate")]
internal sealed class LinearBlockerDeactivateCommand()
    : TileChangeCommandBase<LinearBlockerDeactivateInput>(static t => t.IsActivated = false);

[Command("Client:LinearBlockerSwitch")]
internal sealed class LinearBlockerSwitchCommand()
    : TileChangeCommandBase<LinearBlockerSwitchInput>(static t => t.IsActivated = !t.IsActivated);

/// <summary>
/// Holds the whole work of the two side commands, whose own classes are empty. The constraint on
/// SetSidesInput gives the loop its States; a change here affects ladders and linear blockers
/// alike.
/// </summary>
internal abstract class SetSidesCommandBase<TInput> : LocationTileBaseCommand<TInput>
    where TInput : SetSidesInput
{
    /// <summary>
    /// The loop runs inside one ModifyTile call, so a list of three sides is one modification of
    /// the tile with three changes in it, not three modifications.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, TInput input) => location.ModifyTile(input.TileDefinitionId, t =>
        {
            // Entries are applied in list order, so if two name the same side, the later one is
            // applied last. An empty list changes no side but still goes through ModifyTile; a
            // null list throws here.
            foreach (var side in input.States)
                t.SetLinearBlockerAndLadderWalkability(side.TypeParsed, side.IsWalkable);
        });
}

[Command("Client:SetLadderStates")]
internal sealed class SetLadderStatesCommand : SetSidesCommandBase<SetLadderStatesInput>;

[Command("Client:SetLinearBlockerStates")]
internal sealed class SetLinearBlockerStatesCommand : SetSidesCommandBase<SetLinearBlockerStatesInput>;

public partial interface IReadOnlyLocationModel
{
    /// <summary>
    /// Declared on the read-only view, so code that holds no writable model can still ask for a
    /// change; it must bring the processor that the command goes through.
    /// </summary>
    bool ProcessBlockerActivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessBlockerDeactivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessBlockerSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessLadderActivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessLadderDeactivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessLadderSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessLinearBlockerActivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessLinearBlockerDeactivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessLinearBlockerSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId);
    bool ProcessSetLadderStatesCommand(
        GameModelContext.CommandProcessorType processor,
        TileId tileId,
        List<LinearBlockerAndLadderStateData> states
    );
    bool ProcessSetLinearBlockerStatesCommand(
        GameModelContext.CommandProcessorType processor,
        TileId tileId,
        List<LinearBlockerAndLadderStateData> states
    );
}

public sealed partial class LocationModel
{
    /// <summary>
    /// The location id comes from the model itself, so the command addresses the location on which
    /// the method was called; the caller chooses just the tile.
    /// </summary>
    public bool ProcessBlockerActivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new BlockerActivateInput(LocationDefinitionId, tileId));

    public bool ProcessBlockerDeactivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new BlockerDeactivateInput(LocationDefinitionId, tileId));

    public bool ProcessBlockerSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new BlockerSwitchInput(LocationDefinitionId, tileId));

    public bool ProcessLadderActivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new LadderActivateInput(LocationDefinitionId, tileId));

    public bool ProcessLadderDeactivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new LadderDeactivateInput(LocationDefinitionId, tileId));

    public bool ProcessLadderSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new LadderSwitchInput(LocationDefinitionId, tileId));

    public bool ProcessLinearBlockerActivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new LinearBlockerActivateInput(LocationDefinitionId, tileId));

    public bool ProcessLinearBlockerDeactivateCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new LinearBlockerDeactivateInput(LocationDefinitionId, tileId));

    public bool ProcessLinearBlockerSwitchCommand(GameModelContext.CommandProcessorType processor, TileId tileId) =>
        Process(processor, new LinearBlockerSwitchInput(LocationDefinitionId, tileId));

    /// <summary>
    /// The list goes into the input as the same object, not a copy. A caller that goes on changing
    /// it changes the input too, so hand over a list that is not reused.
    /// </summary>
    public bool ProcessSetLadderStatesCommand(
        GameModelContext.CommandProcessorType processor,
        TileId tileId,
        List<LinearBlockerAndLadderStateData> states
    ) => Process(processor, new SetLadderStatesInput(LocationDefinitionId, tileId, states));

    public bool ProcessSetLinearBlockerStatesCommand(
        GameModelContext.CommandProcessorType processor,
        TileId tileId,
        List<LinearBlockerAndLadderStateData> states
    ) => Process(processor, new SetLinearBlockerStatesInput(LocationDefinitionId, tileId, states));
}
