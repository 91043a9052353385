/*
 * Holds the surveys offered to the player and picks the one to show. They enter through AddSurvey
 * and leave through ClearSurvey; an expired one stays in the data and is only passed over in the
 * choice. Presents counts the showings, and the limit in the definition decides whether a survey
 * may still open by itself.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Surveys;

public interface IReadOnlySurveyModel : IReadOnlyModel
{
    /// <summary>The survey on offer, if any, and whether it may still open by itself.</summary>
    (SurveyItemData? Survey, bool MayPresent) GetActiveSurvey();
    SurveyItemData? GetSurvey(SurveyId id);
}

public sealed class SurveySessionData
{
    public List<SurveyItemData> Surveys { get; internal set; } = [];
}

public sealed class SurveyItemData
{
    public SurveyId DefinitionId { get; internal set; } = null!;
    public DateTime CreatedAt { get; internal set; }
    public DateTime ExpiredAt { get; internal set; }
    public string Link { get; internal set; } = "";
    public int Presents { get; internal set; }
}

/// <summary>Questions to the player on a page of the web.</summary>
[Model("survey")]
public sealed class SurveyModel : ModelBase<SurveySessionData>, IReadOnlySurveyModel
{
    public readonly record struct OnSurveyChangedEvent : IEvent;

    public readonly record struct OnSurveyGeneratedEvent(SurveyId SurveyId) : IEvent;

    /// <summary>Of several, the first that may still open by itself, else the first.</summary>
    public (SurveyItemData? Survey, bool MayPresent) GetActiveSurvey()
    {
        // A survey whose ExpiredAt equals the server time is already out.
        var active = Data.Surveys.FindAll(s => s.ExpiredAt > Context.ServerTime);
        return active.Find(MayPresent) is { } open ? (open, true) : (active.FirstOrDefault(), false);
    }

    public SurveyItemData? GetSurvey(SurveyId id) => Data.Surveys.Find(s => s.DefinitionId == id);

    /// <summary>
    /// Without a definition the limit is 0, so the survey does not open by itself. With a limit of
    /// 2 it may at 0 and 1 presents, but not at 2.
    /// </summary>
    private bool MayPresent(SurveyItemData survey) =>
        survey.Presents < (Context.Definitions.GetSurveyDefinition(survey.DefinitionId)?.AutoPresentLimit ?? 0);

    internal void AddSurvey(SurveyItemData survey)
    {
        Data.Surveys.Add(survey);
        Events.Trigger(new OnSurveyChangedEvent());
    }

    /// <summary>
    /// Only the count changes; no OnSurveyChangedEvent is triggered.
    /// </summary>
    internal void AddPresent(SurveyId id)
    {
        foreach (var survey in Data.Surveys)
            if (survey.DefinitionId == id)
                survey.Presents++;
    }

    internal void ClearSurvey(SurveyId id)
    {
        Data.Surveys.RemoveAll(s => s.DefinitionId == id);
        Events.Trigger(new OnSurveyChangedEvent());
    }
}
