/*
 * Links the survey actions of the backend and the player to SurveyModel. The backend's command
 * adds a survey; from then on the player's commands can count a showing of it or open it, and
 * opening takes it out of the data. Both player commands return null for an id that the model does
 * not hold.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Surveys;

/// <summary>The survey has opened by itself once more.</summary>
public sealed record SurveyPresentInput(SurveyId SurveyDefinitionId) : ICommandInputData;

[Command("Survey:Present")]
internal sealed class SurveyPresentCommand : CommandBase<GameModelContext, SurveyPresentInput>
{
    protected override ICommandOutputData? Execute(SurveyPresentInput data)
    {
        if (Context.SurveyModel.GetSurvey(data.SurveyDefinitionId) == null)
            return null;
        Context.SurveyModel.AddPresent(data.SurveyDefinitionId);
        return CommandOutput.Ok;
    }
}

/// <summary>The player goes to its page, and it is not offered again.</summary>
public sealed record SurveyOpenInput(SurveyId SurveyDefinitionId) : ICommandInputData;

[Command("Survey:Open", SendImmediately = true)]
internal sealed class SurveyOpenCommand : CommandBase<GameModelContext, SurveyOpenInput>
{
    protected override ICommandOutputData? Execute(SurveyOpenInput data)
    {
        // Opening the same survey twice is refused the second time, because the first call has
        // removed it.
        if (Context.SurveyModel.GetSurvey(data.SurveyDefinitionId) == null)
            return null;
        Context.SurveyModel.ClearSurvey(data.SurveyDefinitionId);
        return CommandOutput.Ok;
    }
}

public sealed record SurveyGenerateData(SurveyItemData Survey) : ICommandData;

[BackendCommand("Survey:Generate")]
internal sealed class SurveyGenerateCommand : BackendCommandBase<GameModelContext, SurveyGenerateData>
{
    protected override void Execute(SurveyGenerateData data)
    {
        Context.SurveyModel.AddSurvey(data.Survey);
        // Triggered after AddSurvey, so listeners already find the survey in the model.
        Context.EventAggregator.Trigger(new SurveyModel.OnSurveyGeneratedEvent(data.Survey.DefinitionId));
    }
}
