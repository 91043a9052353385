/*
 * Passes small requests on to the models: the language, the agreement on data, moments seen and a
 * tester's material. Their handlers make one model call and return CommandOutput.Ok; they have no
 * refusal of their own. The wake-up command has no body and takes its behaviour from EmptyCommand.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Player;

public sealed record ChangeLanguageInput(string Language) : ICommandInputData;

[Command("Game:ChangeLanguage")]
internal sealed class ChangeLanguageCommand : CommandBase<GameModelContext, ChangeLanguageInput>
{
    protected override ICommandOutputData Execute(ChangeLanguageInput data)
    {
        Context.PlayerModel.SetLanguage(data.Language);
        return CommandOutput.Ok;
    }
}

/// <summary>The player agrees to that version of how data is handled.</summary>
public sealed record AcceptGdprInput(int Version) : ICommandInputData;

[Command("Gdpr:Accept")]
internal sealed class AcceptGdprCommand : CommandBase<GameModelContext, AcceptGdprInput>
{
    protected override ICommandOutputData Execute(AcceptGdprInput data)
    {
        // Stores the version that was sent. It counts as the latest only if it equals
        // PlayerModel.LATEST_GDPR_VERSION, so raising that constant makes earlier agreements
        // insufficient.
        Context.PlayerModel.AcceptGdpr(data.Version);
        return CommandOutput.Ok;
    }
}

public sealed record UiSeenEventRecordInput(UiSeenEventId UiSeenEventDefinitionId) : ICommandInputData;

[Command("UiSeenEvent:Record")]
internal sealed class UiSeenEventRecordCommand : CommandBase<GameModelContext, UiSeenEventRecordInput>
{
    protected override ICommandOutputData Execute(UiSeenEventRecordInput data)
    {
        // Appends an entry with each call. IsExist asks for at least one, so a repeated request
        // does not change its answer.
        Context.UiSeenEventModel.AddUiSeenEvent(data.UiSeenEventDefinitionId);
        return CommandOutput.Ok;
    }
}

/// <summary>Fifty of a material, for testers.</summary>
public sealed record DEBUG_TestInput(MaterialIdEnum MaterialIdEnum) : ICommandInputData;

[Command("Client:Test")]
internal sealed class DEBUG_TestCommand : CommandBase<GameModelContext, DEBUG_TestInput>
{
    protected override ICommandOutputData Execute(DEBUG_TestInput data)
    {
        // Booked under LOOT, so whatever goes by the source sees these fifty as loot.
        Context.MaterialsModel.AddMaterial(data.MaterialIdEnum, 50, MaterialsSourceTypeEnum.LOOT);
        return CommandOutput.Ok;
    }
}

/// <summary>The player has come back to the window: the backend brings what has changed meanwhile.</summary>
public sealed record GameWakeUpInputData : ICommandInputData;

[Command("Game:WakeUp")]
internal sealed class GameWakeUpCommand : EmptyCommand<GameModelContext, GameWakeUpInputData>;
