/*
 * Lets the client report a tutorial sequence as finished, and lets a tester forget the finished
 * ones. The list of completed sequences in TutorialModel is the guard: an id found there is
 * refused before the reward is given.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Tutorial;

/// <summary>A scripted sequence is over, or was left. It counts and gives once.</summary>
public sealed record TutorialSequenceCompleteInput(TutorialSequenceId TutorialSequenceDefinitionId) : ICommandInputData;

[Command("Tutorial:CompleteTutorialSequence")]
internal sealed class TutorialSequenceCompleteCommand : CommandBase<GameModelContext, TutorialSequenceCompleteInput>
{
    protected override ICommandOutputData? Execute(TutorialSequenceCompleteInput data)
    {
        var id = data.TutorialSequenceDefinitionId;
        if (Context.TutorialModel.IsTutorialSequenceCompleted(id))
            return null;
        // A sequence without a definition gives nothing, but is still entered as completed below.
        if (Context.Definitions.GetTutorialSequenceDefinition(id) is { } definition)
            Context.MaterialsModel.AddMaterialsFromReward(definition.Reward, MaterialsSourceTypeEnum.TUTORIAL);
        Context.TutorialModel.CompleteTutorialSequence(id);
        return CommandOutput.Ok;
    }
}

/// <summary>All sequences may be seen again: a tester's tool.</summary>
public sealed record DEBUG_TutorialSequenceResetInput : ICommandInputData;

[Command("Tutorial:DEBUG_TutorialSequenceResetCommand")]
internal sealed class DEBUG_TutorialSequenceResetCommand : CommandBase<GameModelContext, DEBUG_TutorialSequenceResetInput>
{
    protected override ICommandOutputData Execute(DEBUG_TutorialSequenceResetInput data)
    {
        // Afterwards a sequence can be completed again and gives its reward again, since the guard
        // asks only this list.
        Context.TutorialModel.DEBUG_ResetAll();
        return CommandOutput.Ok;
    }
}
