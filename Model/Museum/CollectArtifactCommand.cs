using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Museum;

/// <summary>Puts an artifact together from its parts; once more, when each has been found once more.</summary>
public sealed record ArtifactCollectInputData(ArtifactId ArtifactDefinitionId) : ICommandInputData;

[Command("Artifact:Collect")]
internal sealed class CollectArtifactCommand : CommandBase<GameModelContext, ArtifactCollectInputData>
{
    protected override ICommandOutputData? Execute(ArtifactCollectInputData data)
    {
        var id = data.ArtifactDefinitionId;
        bool hasParts = Context.Definitions.GetArtifactPartDefinitions(id).Count > 0; // one without any could be taken for ever
        if (
            Context.Definitions.GetArtifactDefinition(id) is not { } artifact
            || !hasParts
            || !Context.ArtifactsModel.CanCollectArtifact(id, Context.Definitions)
        )
            return null;
        if (artifact.RewardsJson != null)
            Context.AddReward(artifact.Reward!.Value, MaterialsSourceTypeEnum.ARTIFACT);
        Context.ArtifactsModel.CollectArtifact(id);
        return CommandOutput.Ok;
    }
}
